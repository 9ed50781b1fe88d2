// RecordView<R>: a record that is still bytes. Numbers are read and set in the caller's buffer, which must outlive the
// view; all else is decoded when first asked for.
//     record::RecordView<_PCInfo> view(bytes);
//     if (view.get<&_PCInfo::nLevel>() < 5) view.set<&_PCInfo::szNickName>("abc");
//     bytes = view.ToBytes(); // a copy of what was there, unless something changed
// A record that is set is taken as it is now: later changes to it don't reach the view. The records of a list or
// dictionary, set or read, are shared with it.
// A record can be set as a view of it, too. Then all its bytes are kept, those of a derived class and of a newer version
// with them:
//     envelope.set<&_PacketBox::packet>(message);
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
    void place(int slot, Bytes stored); // a record
    View* inner(int slot) const { return m_slots[size_t(slot)].inner.get(); }

private:
    struct Slot {
        uint32_t at = 0, end = 0;    // in m_bytes; 0: there is no such value
        bool held = false;           // m_values has it
        std::unique_ptr<View> inner; // of a record
    };
    View(const Info&, std::span<uint8_t> stored, View* outer);
    void* value(int slot) const;
    void mark() {
        for (auto* v = this; v; v = v->m_pOuter) v->m_bChanged = true;
    }
    const Info& m_info;
    std::span<uint8_t> m_bytes;
    View* m_pOuter;
    int m_nDepth;
    Bytes m_own;              // in place of the caller's, of a record that was set
    mutable PtrBase m_values; // what was decoded or set; made on first need
    std::vector<Slot> m_slots;
    std::vector<std::unique_ptr<View>> m_replaced; // inner views that somebody may still hold
    bool m_bChanged = false, m_bIncomplete;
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
    Bytes ToBytes() const { return m_view ? record::ToBytes(*m_view) : record::ToBytes(Ptr<R>()); }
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
    template <auto M, std::derived_from<typename Value<M>::Target> S> void set(const RecordView<S>& v) const {
        m_view->place(slot<M>(), v.ToBytes());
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
