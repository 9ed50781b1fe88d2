// RecordView<R>: a record that is still bytes. Fixed-size members are read and set in the caller's
// buffer, all others are decoded when first asked for.
#pragma once
#include "record.h"
#include <bit>
#include <memory>

namespace record {

class View {
public:
    View(const Info&, std::span<uint8_t> stored, View* outer = nullptr);
    bool changed() const { return m_bChanged; } // the stored bytes no longer hold all values
    void Write(Bytes& out);
    int slot(size_t offset) const; // place of a member in the table
    void get(int slot, void* fixed) const;
    void set(int slot, const void* fixed);
    void* decoded(int slot); // text, list or dictionary
    void assign(int slot, const void* value);
    View* inner(int slot) const { return m_inner[size_t(slot)].get(); }
    Record& all(); // with every member decoded
private:
    friend class Writer;
    const uint8_t* stored(int slot) const; // null if missing
    void load(int slot);
    void mark() {
        for (auto* v = this; v; v = v->m_pOuter) v->m_bChanged = true;
    }
    const Info& m_info;
    std::span<uint8_t> m_bytes;
    View* m_pOuter;
    Bytes m_own;              // of a nested record that was set
    PtrBase m_values;         // what was decoded or set
    std::vector<bool> m_held; // whether m_values has it
    std::vector<std::unique_ptr<View>> m_inner;
    bool m_bChanged, m_bMissing;
};

template <class M> struct MemberOf;
template <class R, class T> struct MemberOf<T R::*> { using Type = T; };
template <auto M> using Value = typename MemberOf<decltype(M)>::Type;
template <class T> struct IsPtr : std::false_type {};
template <class R> struct IsPtr<Ptr<R>> : std::true_type { using Target = R; };

template <class R> class RecordView {
public:
    explicit RecordView(std::span<uint8_t> stored)
        : m_owner(std::make_shared<View>(InfoOf<R>(), stored)), m_view(m_owner.get()) {}
    RecordView(std::shared_ptr<View> owner, View* view) : m_owner(std::move(owner)), m_view(view) {}
    explicit operator bool() const { return m_view; }
    bool changed() const { return m_view->changed(); }
    Bytes ToBytes() const {
        Bytes b;
        m_view->Write(b);
        return b;
    }
    const R& all() const { return static_cast<R&>(m_view->all()); }

    template <auto M> decltype(auto) get() const { // view.get<&R::nLevel>()
        using T = Value<M>;
        auto i = slot<M>();
        if constexpr (IsPtr<T>::value)
            return RecordView<typename IsPtr<T>::Target>(m_owner, m_view->inner(i));
        else if constexpr (type<T>.stored) {
            T v{};
            m_view->get(i, &v);
            return v;
        } else
            return *static_cast<const T*>(m_view->decoded(i));
    }
    template <auto M> void set(const Value<M>& v) const {
        if constexpr (type<Value<M>>.stored)
            m_view->set(slot<M>(), &v);
        else
            m_view->assign(slot<M>(), &v);
    }

private:
    template <auto M> int slot() const {
        static const int i = m_view->slot(std::bit_cast<size_t>(static_cast<Value<M> R::*>(M)));
        return i;
    }
    std::shared_ptr<View> m_owner;
    View* m_view;
};
}
