// Scripts name the parts of their object that they work with. To declare one is to register it:
//     class UI_Tip_Popup : public Component, public Bindable {
//         BOUND(UILabel, lbl_Title, lbl_Text);
//         BOUND(UIButton, btn_Close);
//         BOUND_LIST(UILabel, m_lstLinez, "lbl_Line01..03 lbl_Last");
// BindFields fills them from the objects of these names. The prefix tells the kind, and one that does not suit the type
// is no C++. A build tool reads the same declarations (docs/layouts.md).
#pragma once
#include "core/record.h"
#include "core/text.h"
#include "widgets.h"

namespace engine {

template <class T> inline constexpr std::string_view kPrefix = "none";
template <> inline constexpr std::string_view kPrefix<UILabel> = "lbl_";
template <> inline constexpr std::string_view kPrefix<UIButton> = "btn_";
template <> inline constexpr std::string_view kPrefix<UISprite> = "spr_";
template <> inline constexpr std::string_view kPrefix<UITexture> = "txr_";
template <> inline constexpr std::string_view kPrefix<UIWidget> = "pref_"; // a place for another window
template <> inline constexpr std::string_view kPrefix<Transform> = "trn_";

class Bindable {
public:
    struct Field {
        std::string name;
        void* ref; // a Ref of the type that the name tells
    };
    const std::vector<Field>& Fields() const { return m_fields; } // until they are bound

    template <class T> void AddField(std::string name, Ref<T>& ref) {
        if (!name.starts_with(kPrefix<T>)) throw std::logic_error(name + ": this prefix belongs to another type");
        m_fields.push_back({std::move(name), &ref});
    }

    // Gives each field the first object of its name at or below this one, parents before children, inactive ones too.
    // Letter case does not count. What is not there stays null. An object that lacks the component which its prefix
    // promises gets it, whether a field wants it or not.
    void BindFields(GameObject&);

private:
    template <class> friend class Bound;
    std::vector<Field> m_fields;
};

template <class T> class Bound : public Ref<T> {
public:
    struct Name {
        template <size_t N> consteval Name(const char (&text)[N]) : text(text) {
            if (!std::string_view(text).starts_with(kPrefix<T>)) throw "this prefix belongs to another type";
        }
        const char* text;
    };
    Bound(Bindable& owner, Name name) { owner.m_fields.push_back({name.text, static_cast<Ref<T>*>(this)}); }
    Bound(const Bound&) = delete;
    using Ref<T>::operator=;
};

template <class T> class BoundList : public std::vector<Ref<T>> {
public:
    BoundList(Bindable& owner, std::string_view names) {
        auto all = NumberedNames(names);
        this->resize(all.size());
        for (size_t i = 0; i < all.size(); ++i) owner.AddField(std::move(all[i]), (*this)[i]);
    }
};

// Takes "(Clone)" off the name of an object; what is left names its template.
const std::string& TemplateName(GameObject&);
}

#define BOUND(Type, first, ...) ::engine::Bound<Type> BOUND_(first) __VA_OPT__(EACH_(ALSO_BOUND_, __VA_ARGS__))
#define BOUND_LIST(Type, list, names)                                                                                  \
    ::engine::BoundList<Type> list { *this, names }
#define BOUND_(name)                                                                                                   \
    name { *this, #name }
#define ALSO_BOUND_(name) , BOUND_(name)
