/*
 * Manages the memory behind the pointers and lists in records, for items known only by their Type.
 * A list is one block: a head, the items and, for a dictionary with room for more than kLinear, a
 * hash table. m_pData points at the items, with the head right before them. reserve makes the
 * block, open and resize add to it, cut takes out, and find and link look up keys. The table holds
 * places of items, so it is made anew when the block is replaced or items close up.
 */
#include "values.h"
#include "record.h"
#include <algorithm>
#include <bit>
#include <cstdlib>
#include <cstring>

using record::Kind, record::Type;

void PtrBase::drop() {
    // The last owner must see what the others wrote before it deletes, hence both acquire and
    // release.
    if (m_p->m_nOwners.fetch_sub(1, std::memory_order_acq_rel) == 1) delete m_p;
}

// Items in memory. Their bits are copied or zeroed in one go; only what owns something then needs a step of its own.
namespace {

constexpr size_t kLinear = 8; // dictionaries up to this size are searched from the front and have no hash table

// Calls f(part, address) for the texts, pointers and lists among `count` items that lie `step` bytes apart.
template <class F> void EachOwner(const Type& t, char* at, size_t count, size_t step, F f) {
    // The key lies at the front of a pair, its item valueAt bytes behind. Both are visited with
    // the stride of the whole pair.
    if (t.kind == Kind::Pair) {
        EachOwner(*t.key, at, count, step, f);
        EachOwner(*t.item, at + t.valueAt, count, step, f);
    } else if (t.kind >= Kind::Text) {
        // Kinds from Text on own something, so the order of the values in Kind matters here.
        for (size_t i = 0; i < count; ++i) f(t.kind, at + i * step);
    }
}

void MakeItems(const Type& t, char* at, size_t count) {
    // Zero bits already are a zero, a null pointer and a null list. Only a Text has to be
    // constructed.
    std::memset(at, 0, count * t.size);
    EachOwner(t, at, count, t.size, [](Kind kind, char* p) {
        if (kind == Kind::Text) new (p) Text;
    });
}

void CopyItems(const Type& t, char* to, const char* from, size_t count) {
    // The copied bits own nothing yet. The step below constructs real copies over them and
    // destroys nothing, as the originals still belong to the source.
    std::memcpy(to, from, count * t.size);
    EachOwner(t, to, count, t.size, [&](Kind kind, char* p) {
        auto* source = from + (p - to);
        if (kind == Kind::Text)
            new (p) Text(*reinterpret_cast<const Text*>(source));
        else if (kind == Kind::Record || kind == Kind::Union)
            new (p) PtrBase(*reinterpret_cast<const PtrBase*>(source));
        else
            new (p) ListBase(*reinterpret_cast<const ListBase*>(source));
    });
}

void DropItems(const Type& t, char* at, size_t count) {
    EachOwner(t, at, count, t.size, [](Kind kind, char* p) {
        if (kind == Kind::Text)
            reinterpret_cast<Text*>(p)->~Text();
        else if (kind == Kind::Record || kind == Kind::Union)
            reinterpret_cast<PtrBase*>(p)->~PtrBase();
        else
            reinterpret_cast<ListBase*>(p)->~ListBase();
    });
}

bool HasText(const Type& t) {
    return t.kind == Kind::Text || (t.kind == Kind::Pair && (HasText(*t.key) || HasText(*t.item)));
}

// To a place that can overlap the old one. A text can point into itself, so it moves by its own rules.
void MoveItems(const Type& t, char* to, char* from, size_t count, size_t step) {
    // Pointers and lists work wherever their bits lie, so they move in one go. A part of a pair
    // has a step larger than its size and moves item by item.
    if (!HasText(t) && step == t.size) {
        std::memmove(to, from, count * step);
    } else if (t.kind == Kind::Pair) {
        MoveItems(*t.key, to, from, count, step);
        MoveItems(*t.item, to + t.valueAt, from + t.valueAt, count, step);
    } else {
        for (size_t n = 0; n < count; ++n) {
            // Towards the front the first item goes first, towards the back the last one, so none
            // is overwritten before it has moved.
            auto i = (to < from ? n : count - 1 - n) * step;
            if (t.kind == Kind::Text) {
                auto* old = reinterpret_cast<Text*>(from + i);
                new (to + i) Text(std::move(*old));
                old->~Text();
            } else {
                std::memcpy(to + i, from + i, t.size);
            }
        }
    }
}

size_t Slots(const Type& t, size_t room) {
    // Room for 9 gives 32 slots, and so does room for 16. At most half are ever taken, so the
    // search in slot() ends.
    return t.kind == Kind::Pair && room > kLinear ? std::bit_ceil(room) * 2 : 0;
}
// Rounded up to a multiple of four for the uint32_t slots: 81 bytes of items put the table at 84.
size_t SlotsAt(const Type& t, size_t room) { return (room * t.size + 3) / 4 * 4; }

uint64_t Hash(int64_t key) { return uint64_t(key) * 0x9E3779B97F4A7C15; }
uint64_t Hash(std::string_view key) { return std::hash<std::string_view>()(key) * 0x9E3779B97F4A7C15; }
}

// An empty list that isn't null points behind this shared head. Its room of 0 keeps drop and
// reserve from freeing it.
constinit ListBase::Head ListBase::s_Empty{nullptr, 0, 0};

ListBase::ListBase(const ListBase& o) {
    if (o.empty()) {
        m_pData = o.isNull() ? nullptr : &s_Empty + 1;
        return;
    }
    auto& from = o.head();
    reserve(*from.type, from.size);
    CopyItems(*from.type, static_cast<char*>(m_pData), static_cast<char*>(o.m_pData), from.size);
    // reserve made the table while size was 0, so it is made again once size counts the copied
    // items.
    head().size = from.size;
    index();
}

void ListBase::drop() {
    auto& h = head();
    if (!h.room) return;
    if (h.size) DropItems(*h.type, static_cast<char*>(m_pData), h.size);
    std::free(&h);
}

void ListBase::reserve(const Type& t, size_t room) {
    if (m_pData && room <= head().room) return;
    // There are fewer than four slots for each place of room, so slot numbers and places plus one
    // fit in 32 bits.
    if (room > UINT32_MAX / 4) throw std::length_error("a list cannot hold " + std::to_string(room) + " items");
    auto* h = static_cast<Head*>(std::malloc(sizeof(Head) + SlotsAt(t, room) + Slots(t, room) * 4));
    if (!h) throw std::bad_alloc();
    *h = {&t, uint32_t(size()), uint32_t(room)};
    if (h->size) MoveItems(t, reinterpret_cast<char*>(h + 1), static_cast<char*>(m_pData), h->size, t.size);
    // The items have moved out, so the old block is freed without DropItems.
    if (m_pData && head().room) std::free(&head());
    m_pData = h + 1;
    index();
}

void ListBase::resize(const Type& t, size_t count) {
    // A null list becomes an empty one, even for a count of 0.
    if (!m_pData) m_pData = &s_Empty + 1;
    if (size_t old = size(); count < old) {
        cut(count, old - count);
    } else if (count > old) {
        // Doubling keeps the moves few when a list grows in small steps.
        if (count > head().room) reserve(t, std::max(count, old * 2));
        MakeItems(t, static_cast<char*>(m_pData) + old * t.size, count - old);
        head().size = uint32_t(count);
    }
}

// Returns a gap of raw memory that size already counts, so the caller must construct the item
// before the list is used again. The hash table doesn't follow the moved items: where there is
// one, the gap belongs at the end, and link enters the new item.
void* ListBase::open(const Type& t, size_t at) {
    if (!m_pData || head().size == head().room) reserve(t, size() < 4 ? 4 : size() * 2);
    auto& h = head();
    auto* p = static_cast<char*>(m_pData) + at * t.size;
    if (at < h.size) MoveItems(t, p + t.size, p, h.size - at, t.size);
    ++h.size;
    return p;
}

void ListBase::cut(size_t at, size_t count) {
    if (!count) return;
    auto& h = head();
    auto* p = static_cast<char*>(m_pData) + at * h.type->size;
    DropItems(*h.type, p, count);
    MoveItems(*h.type, p, p + count * h.type->size, h.size - at - count, h.type->size);
    h.size -= uint32_t(count);
    // The items behind the cut have new places now.
    index();
}

// The hash table of a dictionary: each slot holds the place of an item plus one, or 0. A key that finds its slot taken
// goes to the next free one.
uint32_t* ListBase::slots() const {
    auto& h = head();
    return reinterpret_cast<uint32_t*>(static_cast<char*>(m_pData) + SlotsAt(*h.type, h.room));
}

template <class K> uint32_t& ListBase::slot(K key) const { // of this key, or the free one where it belongs
    auto& h = head();
    auto* items = static_cast<const char*>(m_pData);
    auto* table = slots();
    size_t step = h.type->size, count = Slots(*h.type, h.room);
    // With 32 slots the shift is 65 - 6 = 59, which leaves the top five bits, 0 to 31. The mask
    // leads from the last slot back to the first.
    for (size_t i = Hash(key) >> (65 - std::bit_width(count));; i = (i + 1) & (count - 1)) {
        if (!table[i]) return table[i];
        auto* at = items + (table[i] - 1) * step;
        if constexpr (std::is_same_v<K, std::string_view>) {
            if (*reinterpret_cast<const Text*>(at) == key) return table[i];
        } else {
            if ((h.type->key->size == 4 ? *reinterpret_cast<const int32_t*>(at) : *reinterpret_cast<const int64_t*>(at))
                == key)
                return table[i];
        }
    }
}

template <class K> size_t ListBase::search(K key) const {
    if (!size()) return 0;
    auto& h = head();
    if (h.room > kLinear) {
        // 0 means that the key is missing, which is reported as the size, a place no item has.
        auto at = slot(key);
        return at ? at - 1 : h.size;
    }
    auto* at = static_cast<const char*>(m_pData);
    auto find = [&]<class Stored>(Stored wanted) {
        for (size_t i = 0; i < h.size; ++i, at += h.type->size)
            if (*reinterpret_cast<const Stored*>(at) == wanted) return i;
        return size_t(h.size);
    };
    if constexpr (std::is_same_v<K, std::string_view>) {
        for (size_t i = 0; i < h.size; ++i, at += h.type->size)
            if (*reinterpret_cast<const Text*>(at) == key) return i;
        return h.size;
    } else {
        return h.type->key->size == 4 ? find(int32_t(key)) : find(key);
    }
}
size_t ListBase::find(int64_t key) const { return search(key); }
size_t ListBase::find(std::string_view key) const { return search(key); }

bool ListBase::link(size_t at) {
    auto& h = head();
    auto* item = static_cast<const char*>(m_pData) + at * h.type->size;
    auto enter = [&](auto key) {
        // The item is in the list already, so an earlier one with the same key is found first, and
        // the result is false.
        if (h.room <= kLinear) return search(key) == at;
        auto& place = slot(key);
        // Taken by another item, this key is a duplicate, and the table stays as it is.
        if (place) return place == at + 1;
        place = uint32_t(at + 1);
        return true;
    };
    if (h.type->key->kind == Kind::Text) return enter(std::string_view(*reinterpret_cast<const Text*>(item)));
    return enter(h.type->key->size == 4 ? int64_t(*reinterpret_cast<const int32_t*>(item))
                                        : *reinterpret_cast<const int64_t*>(item));
}

void ListBase::index() { // makes the hash table anew
    auto& h = head();
    auto count = Slots(*h.type, h.room);
    if (!count) return;
    std::memset(slots(), 0, count * 4);
    // Among equal keys the first item keeps the slot.
    for (size_t i = 0; i < h.size; ++i) link(i);
}
