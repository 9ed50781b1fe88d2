// What records are made of. Text, List and Dict are used like std::string, std::vector and a map that keeps its order;
// each can also be null ("never given"), which differs from empty in the stored forms and nowhere else. Ptr shares a
// record. What does not depend on the item type is compiled once, in values.cpp: std::vector and std::shared_ptr
// members would cost every source file seconds.
#pragma once
#include <atomic>
#include <compare>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <new>
#include <string>
#include <utility>

namespace record {
struct Type;
template <class T> constexpr const Type& TypeOf();
}

class Text : public std::string {
public:
    constexpr Text(std::nullptr_t = nullptr) {}
    Text(const char* s) : std::string(s ? s : ""), m_bGiven(s) {}
    Text(std::string s) : std::string(std::move(s)), m_bGiven(true) {}
    Text(std::string_view s) : std::string(s), m_bGiven(true) {}
    bool isNull() const { return !m_bGiven && empty(); }
    void clear() { // empty, not null
        std::string::clear();
        m_bGiven = true;
    }

private:
    bool m_bGiven = false;
};
template <> struct std::hash<Text> : std::hash<std::string> {};

class Record { // base of all records
public:
    Record() = default;
    Record(const Record&) {}
    Record& operator=(const Record&) { return *this; }
    virtual ~Record() = default;

private:
    friend class PtrBase;
    std::atomic<int> m_nOwners = 0;
};

class PtrBase {
public:
    constexpr PtrBase() = default;
    explicit PtrBase(Record* r) : m_p(r) {
        if (m_p) m_p->m_nOwners.fetch_add(1, std::memory_order_relaxed);
    }
    PtrBase(const PtrBase& o) : PtrBase(o.m_p) {}
    PtrBase(PtrBase&& o) noexcept : m_p(std::exchange(o.m_p, nullptr)) {}
    PtrBase& operator=(PtrBase o) noexcept {
        std::swap(m_p, o.m_p);
        return *this;
    }
    ~PtrBase() {
        if (m_p) drop();
    }
    Record* record() const { return m_p; }
    explicit operator bool() const { return m_p; }
    bool operator==(const PtrBase& o) const { return m_p == o.m_p; } // the same object
    bool operator==(const Record* o) const { return m_p == o; }      // ... or null

private:
    void drop();
    Record* m_p = nullptr;
};

template <class T> class Ptr : public PtrBase { // a shared record, or null
public:
    using Target = T;
    constexpr Ptr(std::nullptr_t = nullptr) {}
    explicit Ptr(T* r) : PtrBase(r) {} // only of a record made with Make
    template <std::derived_from<T> U> Ptr(const Ptr<U>& o) : PtrBase(o) {}
    template <std::derived_from<T> U> Ptr(Ptr<U>&& o) : PtrBase(std::move(o)) {}
    T* get() const { return static_cast<T*>(record()); }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
};
template <class T, class... A> Ptr<T> Make(A&&... a) { return Ptr<T>(new T(std::forward<A>(a)...)); }
template <class T, class U> Ptr<T> Cast(const Ptr<U>& r) { return Ptr<T>(dynamic_cast<T*>(r.get())); } // or null

class ListBase {
public:
    constexpr ListBase() = default;
    ListBase(const ListBase&);
    ListBase(ListBase&& o) noexcept : m_pData(std::exchange(o.m_pData, nullptr)) {}
    ListBase& operator=(ListBase o) noexcept {
        std::swap(m_pData, o.m_pData);
        return *this;
    }
    ~ListBase() {
        if (m_pData) drop();
    }
    size_t size() const { return m_pData ? head().size : 0; }
    bool empty() const { return !size(); }
    bool isNull() const { return !m_pData; }
    void reset() { *this = {}; } // null

    // For code that knows the type of the items only at run time:
    void* data() const { return m_pData; }
    void reserve(const record::Type&, size_t room);
    void resize(const record::Type&, size_t size);
    void* open(const record::Type&, size_t at); // room for one more item, which the caller makes at once
    void cut(size_t at, size_t count);
    bool link(size_t at);           // of a dictionary: makes the key at this place known; false: an earlier item has it
    size_t find(int64_t key) const; // the place of a key, or size()
    size_t find(std::string_view key) const;

protected:
    void* openEnd(const record::Type& t, size_t itemSize) { // the same for the end
        if (m_pData && head().size < head().room) return static_cast<char*>(m_pData) + itemSize * head().size++;
        return open(t, size());
    }

private:
    struct Head { // lies before the items; the hash table of a dictionary lies behind them
        const record::Type* type;
        uint32_t size, room;
    };
    static Head s_Empty; // of all lists that are empty and never had an item
    Head& head() const { return static_cast<Head*>(m_pData)[-1]; }
    template <class K> size_t search(K) const;
    template <class K> uint32_t& slot(K) const;
    uint32_t* slots() const;
    void index();
    void drop();
    void* m_pData = nullptr;
};

template <class T> class List : public ListBase {
    using ListBase::find, ListBase::link, ListBase::open, ListBase::cut; // only for dictionaries and for code above

public:
    using Item = T;
    using value_type = T;
    constexpr List() = default;
    List(std::initializer_list<T> l) : List(l.begin(), l.end()) {}
    template <class I> List(I from, I to) { // empty, not null, if nothing is there
        clear();
        for (; from != to; ++from) push_back(*from);
    }
    T* data() { return begin(); }
    const T* data() const { return begin(); }
    T* begin() { return static_cast<T*>(ListBase::data()); }
    T* end() { return begin() + size(); }
    const T* begin() const { return static_cast<T*>(ListBase::data()); }
    const T* end() const { return begin() + size(); }
    T& operator[](size_t i) { return begin()[i]; }
    const T& operator[](size_t i) const { return begin()[i]; }
    T& front() { return begin()[0]; }
    const T& front() const { return begin()[0]; }
    T& back() { return end()[-1]; }
    const T& back() const { return end()[-1]; }
    void push_back(T x) { new (openEnd(record::TypeOf<T>(), sizeof(T))) T(std::move(x)); }
    void pop_back() { cut(size() - 1, 1); }
    T* insert(const T* at, T x) {
        auto i = size_t(at - begin());
        return new (open(record::TypeOf<T>(), i)) T(std::move(x));
    }
    T* erase(const T* from, const T* to) {
        auto i = size_t(from - begin());
        cut(i, size_t(to - from));
        return begin() + i;
    }
    T* erase(const T* at) { return erase(at, at + 1); }
    void reserve(size_t n) { ListBase::reserve(record::TypeOf<T>(), n); }
    void resize(size_t n) { ListBase::resize(record::TypeOf<T>(), n); } // new ones are zero or null
    void clear() { resize(0); }                                         // empty, not null
    bool contains(const T& x) const {
        for (auto& i : *this)
            if (i == x) return true;
        return false;
    }
    friend bool operator==(const List& a, const List& b) {
        if (a.size() != b.size()) return false;
        for (size_t i = 0; i < a.size(); ++i)
            if (!(a[i] == b[i])) return false;
        return true;
    }
};

template <class K, class V> struct Pair {
    K key;
    V value;
    bool operator==(const Pair&) const = default;
};

// In order of insertion; replacing keeps the place. Values move when another key comes or goes. Walking it gives the
// pairs themselves: change their values, never their keys or their order.
template <class K, class V> class Dict : private List<Pair<K, V>> {
    static_assert(std::is_same_v<K, Text> || sizeof(K) == 4 || sizeof(K) == 8,
                  "keys are texts, numbers or enumerations");
    using Base = List<Pair<K, V>>;
    static auto plain(const auto& k) {
        if constexpr (std::is_same_v<K, Text>)
            return std::string_view(k);
        else
            return int64_t(k);
    }
    static const V& none() {
        static const V value{};
        return value;
    }

public:
    using Key = std::conditional_t<std::is_same_v<K, Text>, std::string_view, K>;
    using Base::begin, Base::end, Base::size, Base::empty, Base::isNull, Base::clear, Base::reset, Base::reserve;
    using typename Base::Item, typename Base::value_type;
    constexpr Dict() = default;
    Dict(std::initializer_list<Item> l) {
        clear();
        for (auto& x : l) (*this)[x.key] = x.value;
    }
    Item* find(const Key& k) { return begin() + ListBase::find(plain(k)); } // end() if missing
    const Item* find(const Key& k) const { return begin() + ListBase::find(plain(k)); }
    bool contains(const Key& k) const { return ListBase::find(plain(k)) != size(); }
    const V& get(const Key& k) const { // zero or null if missing
        auto* i = find(k);
        return i != end() ? i->value : none();
    }
    V& operator[](const Key& k) {
        auto i = ListBase::find(plain(k));
        if (i == size()) {
            this->push_back({K(k), V()});
            ListBase::link(i);
        }
        return begin()[i].value;
    }
    bool erase(const Key& k) {
        auto* i = find(k);
        return i != end() && (Base::erase(i), true);
    }
    Item* erase(const Item* from, const Item* to) { return Base::erase(from, to); }
    Item* erase(const Item* at) { return Base::erase(at); }
    friend bool operator==(const Dict& a, const Dict& b) { // with the same order
        return static_cast<const Base&>(a) == static_cast<const Base&>(b);
    }
};

// Removes what `unwanted(item)` says, in one pass; returns how many.
template <class L> size_t EraseIf(L& list, auto unwanted) {
    size_t before = list.size();
    auto* kept = list.begin();
    for (auto& x : list)
        if (!unwanted(std::as_const(x))) {
            if (kept != &x) *kept = std::move(x);
            ++kept;
        }
    list.erase(kept, list.end());
    return before - list.size();
}

struct DateTime {        // UTC
    int64_t seconds = 0; // since 1970
    int32_t nanoseconds = 0;
    auto operator<=>(const DateTime&) const = default;
};
struct Decimal {
    uint32_t flags = 0, high = 0, low = 0, middle = 0;
    bool operator==(const Decimal&) const = default;
};
