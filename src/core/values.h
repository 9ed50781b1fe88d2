// What records are made of. Text, List and Dict are used like std::string, std::vector and a map that keeps its order;
// each can also be null ("never given"), which differs from empty. Ptr shares a record. What does not depend on the
// item type is compiled once, in values.cpp: std::vector and std::shared_ptr members would cost every source file
// seconds.
#pragma once
#include <atomic>
#include <concepts>
#include <cstdint>
#include <string>
#include <utility>

namespace record {
struct Type;
template <class T> constexpr const Type& TypeOf();
}

class Text : public std::string {
public:
    Text(std::nullptr_t = nullptr) {}
    Text(const char* s) : std::string(s), m_bGiven(true) {}
    Text(std::string s) : std::string(std::move(s)), m_bGiven(true) {}
    Text(std::string_view s) : std::string(s), m_bGiven(true) {}
    bool isNull() const { return !m_bGiven && empty(); }
    void clear() {
        std::string::clear();
        m_bGiven = true;
    } // empty, not null
private:
    bool m_bGiven = false;
};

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
    explicit PtrBase(Record* r = nullptr) : m_p(r) {
        if (m_p) ++m_p->m_nOwners;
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
    bool operator==(const PtrBase&) const = default; // the same object
private:
    void drop();
    Record* m_p;
};
template <class T> class Ptr : public PtrBase { // a shared record, or null
public:
    using Target = T;
    Ptr(std::nullptr_t = nullptr) {}
    explicit Ptr(T* r) : PtrBase(r) {} // only of a record made with new
    template <std::derived_from<T> U> Ptr(const Ptr<U>& o) : PtrBase(o) {}
    T* get() const { return static_cast<T*>(record()); }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
};
template <class T, class... A> Ptr<T> Make(A&&... a) { return Ptr<T>(new T(std::forward<A>(a)...)); }
template <class T, class U> Ptr<T> Cast(const Ptr<U>& r) { return Ptr<T>(dynamic_cast<T*>(r.get())); } // or null

class ListBase {
public:
    ListBase() = default;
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
    // for code that knows the type of the items only at run time:
    void* data() const { return m_pData; }
    void* open(const record::Type&, size_t at); // room for one more item, not yet made
    void* resize(const record::Type&, size_t);
    void cut(size_t at, size_t count);
    bool link(size_t at);           // of a dictionary: enters a new key; false: it was there
    size_t find(int64_t key) const; // position, or size()
    size_t find(std::string_view key) const;

private:
    struct Head {
        const record::Type* type;
        uint32_t size, room;
    }; // before the items; the hash table is behind them
    Head& head() const { return static_cast<Head*>(m_pData)[-1]; }
    uint32_t* slots() const;
    template <class K> uint32_t& slot(K) const;
    template <class K> size_t search(K) const;
    void grow(const record::Type&, size_t room);
    void drop();
    void* m_pData = nullptr;
};
template <class T> class List : public ListBase {
public:
    using Item = T;
    List() = default;
    List(std::initializer_list<T> l) {
        clear();
        for (auto& x : l) push_back(x);
    }
    T* begin() { return static_cast<T*>(data()); }
    T* end() { return begin() + size(); }
    const T* begin() const { return static_cast<T*>(data()); }
    const T* end() const { return begin() + size(); }
    T& operator[](size_t i) { return begin()[i]; }
    const T& operator[](size_t i) const { return begin()[i]; }
    void push_back(T x) { insert(end(), std::move(x)); }
    void insert(const T* at, T x) { new (open(record::TypeOf<T>(), size_t(at - begin()))) T(std::move(x)); }
    T* erase(const T* at, size_t count = 1) {
        auto i = size_t(at - begin());
        cut(i, count);
        return begin() + i;
    }
    void resize(size_t n) { ListBase::resize(record::TypeOf<T>(), n); }
    void clear() { resize(0); } // empty, not null
};
template <class K, class V> struct Pair {
    K key;
    V value;
};
template <class K, class V> class Dict : private List<Pair<K, V>> { // replaces in place; values move when it grows
    using Base = List<Pair<K, V>>;
    static auto plain(const auto& k) {
        if constexpr (std::is_same_v<K, Text>)
            return std::string_view(k);
        else
            return int64_t(k);
    }

public:
    using Key = std::conditional_t<std::is_same_v<K, Text>, std::string_view, K>;
    using Base::begin, Base::end, Base::size, Base::empty, Base::isNull, Base::clear, Base::reset;
    using typename Base::Item;
    auto* find(const Key& k) { return begin() + ListBase::find(plain(k)); } // end() if missing
    auto* find(const Key& k) const { return begin() + ListBase::find(plain(k)); }
    bool contains(const Key& k) const { return find(k) != end(); }
    V get(const Key& k) const {
        auto* i = find(k);
        return i != end() ? i->value : V();
    } // zero or null if missing
    V& operator[](const Key& k) {
        auto i = ListBase::find(plain(k));
        if (i == size()) this->push_back({K(k), V()}), this->link(i);
        return begin()[i].value;
    }
    bool erase(const Key& k) {
        auto* i = find(k);
        return i != end() && (Base::erase(i), true);
    }
};
struct DateTime {
    int64_t seconds = 0;
    int32_t nanoseconds = 0;
};
struct Decimal {
    uint32_t flags = 0, high = 0, low = 0, middle = 0;
};
