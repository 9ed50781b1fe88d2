// The indexed binary layout, value by value, for record_bytes.cpp and record_view.cpp. All numbers are little-endian
// and nothing is aligned:
//     a record          int32 size of the whole, int32 last index, int32 offset of each value (0: none), the values
//     a union           int32 size of the whole, the key as a text, the record
//     a text            int32 count, UTF-8 bytes
//     a list            int32 count, the items
//     a dictionary      int32 count, each key and its value
//     any of them null  int32 -1
//     all others        their bytes
#pragma once
#include "record.h"
#include <algorithm>
#include <cstring>

namespace record {

class Writer {
public:
    explicit Writer(Bytes& out) : m_out(out) {}
    ~Writer() { m_out.resize(m_at); }
    void Value(const Type&, const void*);
    void Object(const Info&, const Record&);

    // The same by hand: Begin, then Offset before each value, then End.
    size_t Begin(int last);
    void Offset(size_t start, int index) { Put(start + 8 + 4 * size_t(index), int32_t(m_at - start)); }
    void End(size_t start);
    void Null() { Int(-1); }
    void Copy(const void* from, size_t count) { std::memcpy(Room(count), from, count); }

private:
    uint8_t* Room(size_t count) {
        if (m_at + count > m_out.size()) m_out.resize(std::max({m_at + count, m_out.size() * 2, size_t(256)}));
        m_at += count;
        return &m_out[m_at - count];
    }
    void Put(size_t at, int32_t n) { std::memcpy(&m_out[at], &n, 4); }
    void Int(int32_t n) { std::memcpy(Room(4), &n, 4); }
    void Count(size_t n);
    Bytes& m_out;
    size_t m_at = 0;
};

// Reading trusts nothing: every size, offset and count is held against the bytes that are there, and no value reaches
// into the next one, or a few bytes could stand for millions of records.
using Input = const uint8_t*;
constexpr int kMaxDepth = 100; // of records in records

inline int32_t ReadInt(Input from) {
    int32_t n;
    std::memcpy(&n, from, 4);
    return n;
}

struct StoredObject { // with a checked header
    StoredObject(const Info&, Input from, Input end);
    Input Find(int index) const { // null if it has no such value
        auto offset = index <= last ? ReadInt(begin + 8 + 4 * index) : 0;
        if (!offset) return nullptr;
        if (offset < values - begin || offset > end - begin) Outside();
        return begin + offset;
    }
    Input begin, end, values;
    int last;

private:
    [[noreturn]] static void Outside();
};
Input ReadValue(const Type&, void* to, Input from, Input end, int depth = 0); // returns the end of the value

inline size_t LeastSize(const Type& t) { // of any stored value of this type
    return t.stored ? t.stored : t.kind == Kind::Pair ? LeastSize(*t.key) + LeastSize(*t.item) : 4;
}
}
