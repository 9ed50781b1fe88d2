// A value of a widget: used like a plain member, and whoever assigns another value makes the widget lay itself out and
// draw itself anew. Assigning the same one costs nothing.
//     lbl_Gold->text = Format("{0:#,##0}", nGold);
//     spr_Gauge->color = Color(vec3(*spr_Gauge->color), 0.5f);     * where a template needs the value itself
#pragma once
#include <type_traits>
#include <utility>

namespace engine {
class UIRect;
void Changed(UIRect&);

template <class T> class Property {
public:
    using Value = T;
    explicit Property(UIRect* owner, T value = {}) : m_owner(*owner), m_value(std::move(value)) {}
    Property(const Property&) = delete;
    Property& operator=(T value) {
        if (!(value == m_value)) {
            m_value = std::move(value);
            Changed(m_owner);
        }
        return *this;
    }
    Property& operator=(const Property& o) { return *this = o.m_value; }

    operator const T&() const { return m_value; }
    const T& operator*() const { return m_value; }
    const T* operator->() const { return &m_value; }
    friend bool operator==(const Property& a, const T& b) requires std::is_class_v<T> { return a.m_value == b; }

private:
    UIRect& m_owner;
    T m_value;
};
}
