// RecordView<R>: a record that is still bytes. Numbers are read and set in the caller's buffer, which must outlive the
// view; all else is decoded when first asked for.
//     record::RecordView<_PCInfo> view(bytes);
//     if (view.get<&_PCInfo::nLevel>() < 5) view.set<&_PCInfo::szNickName>("abc");
//     bytes = view.ToBytes(); // a copy of what was there, unless something changed
#pragma once
#include "record.h"
#include <bit>
#include <memory>

namespace record {

class Writer;

class View {
public:
    // Null if the stored record is.
    static std::unique_ptr<View> Open(const Info&, std::span<uint8_t> stored, View* outer = nullptr);
    bool changed() const { return m_bChanged; } // the stored bytes no longer hold all values
    void Write(Writer&) const;
    int slot(size_t offset) const; // place of a member in the table
    void get(int slot, void* fixed) const;
    void set(int slot, const void* fixed);
    const void* decoded(int slot); // a text, list or dictionary
    void assign(int slot, const void* value);
    View* inner(int slot) const { return m_slots[size_t(slot)].inner.get(); }

private:
    struct Slot {
        uint32_t at = 0, end = 0;    // in m_bytes; 0: there is no such value
        bool held = false;           // m_values has it
        std::unique_ptr<View> inner; // of a record
    };
    View(const Info&, std::span<uint8_t> stored, View* outer);
    void* value(int slot) const { return At(*m_values.record(), m_info.members[size_t(slot)]); }
    void mark() {
        for (auto* v = this; v; v = v->m_pOuter) v->m_bChanged = true;
    }
    const Info& m_info;
    std::span<uint8_t> m_bytes;
    View* m_pOuter;
    int m_nDepth;
    Bytes m_own;      // in place of the caller's, of a record that was set
    PtrBase m_values; // what was decoded or set
    std::vector<Slot> m_slots;
    std::vector<std::unique_ptr<View>> m_replaced; // inner views that somebody may still hold
    bool m_bChanged, m_bIncomplete;
};

Bytes ToBytes(const View&);

template <class M> struct MemberOf;
template <class R, class T> struct MemberOf<T R::*> { using Type = T; };
template <auto M> using Value = typename MemberOf<decltype(M)>::Type;

template <class R> class RecordView {
public:
    explicit RecordView(std::span<uint8_t> stored) : m_owner(View::Open(InfoOf<R>(), stored)), m_view(m_owner.get()) {}
    RecordView(std::shared_ptr<View> owner, View* view) : m_owner(std::move(owner)), m_view(view) {}
    explicit operator bool() const { return m_view; }
    bool changed() const { return m_view->changed(); }
    Bytes ToBytes() const { return record::ToBytes(*m_view); }
    Ptr<R> Copy() const { return FromBytes<R>(ToBytes()); } // as a plain record

    template <auto M> decltype(auto) get() const { // a number, a view of a record, or a const reference to all else
        using T = Value<M>;
        if constexpr (type<T>.kind == Kind::Record) {
            return RecordView<typename T::Target>(m_owner, m_view->inner(slot<M>()));
        } else if constexpr (type<T>.stored) {
            T v{};
            m_view->get(slot<M>(), &v);
            return v;
        } else {
            return *static_cast<const T*>(m_view->decoded(slot<M>()));
        }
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
    std::shared_ptr<View> m_owner; // of the outermost view
    View* m_view;
};
}
