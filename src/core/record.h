// Records are plain structs whose members say, where they are declared, how they are stored:
//     RECORD(_MicroPCInfo) {
//         int64_t FIELD(nPilotIdx, "i");                  // index 0; "i" in JSON
//         int32_t FIELDS(nLevel, nCountryCode);           // indices 1 and 2; their own names in JSON
//         Text FIELD(szLoginKey, nullptr, record::Secret); // index 3; not in JSON, never printed
//         int64_t nSeen = 0;                              // not stored; needs a start value
//     };
//     RECORD(_FriendInfo, _MicroPCInfo) { ... };          // derived: the base's members come first
// RECORD_TABLES (record_tables.h) makes their member tables. Every form (binary, JSON, by name ...) is a function that
// walks a table. Members are numbers, enumerations and the types of values.h: standard containers would cost every
// source file seconds.
#pragma once
#include "bytes.h"
#include "values.h"
#include <cstddef>
#include <stdexcept>
#include <typeinfo>

namespace record {
struct Info;
struct Cases;
enum class Kind : uint8_t {
    Bool,
    Byte,
    Int16,
    Int32,
    Int64,
    Float,
    DateTime,
    Decimal,
    Text,
    Record,
    Union,
    List,
    Dict,
    Pair
};
struct Type { // one per C++ type
    Kind kind;
    uint16_t size, stored = 0;                  // bytes in memory; in the binary form, if always the same
    const Type *item = nullptr, *key = nullptr; // of lists and dictionaries (their items are pairs); of pairs
    uint16_t valueAt = 0;                       // of pairs
    const Info& (*info)() = nullptr;            // of records
    const Cases& (*cases)() = nullptr;          // of unions
    const char* enumeration = nullptr;          // its name, of an enumeration declared with ENUM
};
constexpr bool Secret = true;
struct Member {
    const char* name = nullptr;
    const Type* type = nullptr;
    size_t offset = 0;
    const char* key = name; // in JSON; null: left out
    bool secret = false;    // never printed: FIELD(szPW, "pw", record::Secret)
    int index = 0;
};
struct Info { // one per record class
    Info(const char* name, const std::type_info&, const Info* base, const Member* own, Record* (*create)());
    const Member* Find(std::string_view name) const;
    bool Is(const Info& kind) const; // this class, or one that it derives from
    const char* name;
    const std::type_info& type;
    const Info* base;            // null without one
    std::vector<Member> members; // the stored ones by index, the base's first
    int last = 0;                // last index
    Record* (*create)();
};
struct Case {
    const Info& (*info)();
    bool (*holds)(const Record&);
};
struct Cases {             // of a union: a base class whose Ptr members keep the object's class, stored under a key
    std::vector<Case> all; // derived classes before their bases; a class of no case is cut to its first
    const Info* other = nullptr;            // made, still empty, for an unknown key; null: refused
    std::string (*key)(const Record&) = {}; // an object's own key; without it, the name of its case

    const Info& Of(const Record&) const;          // throws Error
    const Info* Find(std::string_view key) const; // null if unknown
};
template <class R> const Info& InfoOf() { return info_(static_cast<const R*>(nullptr)); }
template <class R> const Cases& CasesOf() { return cases_(static_cast<R**>(nullptr)); }
template <class... R> std::vector<Case> CaseList() {
    return {{InfoOf<R>, [](const Record& r) { return dynamic_cast<const R*>(&r) != nullptr; }}...};
}

template <class T> consteval Type Describe();
template <class T> inline constexpr Type type = Describe<T>();
template <class T> constexpr const Type& TypeOf() { return type<T>; }
template <class T> consteval Type Describe() {
    constexpr uint16_t size = sizeof(T);
    if constexpr (std::is_same_v<T, bool>)
        return {Kind::Bool, size, size};
    else if constexpr (std::is_same_v<T, uint8_t>)
        return {Kind::Byte, size, size};
    else if constexpr (std::is_same_v<T, int16_t>)
        return {Kind::Int16, size, size};
    else if constexpr (requires(T e) { enum_(e); })
        return {.kind = Kind::Int32, .size = size, .stored = size, .enumeration = enum_(T())};
    else if constexpr (std::is_same_v<T, int32_t> || (std::is_enum_v<T> && size == 4))
        return {Kind::Int32, size, size};
    else if constexpr (std::is_same_v<T, int64_t>)
        return {Kind::Int64, size, size};
    else if constexpr (std::is_same_v<T, float>)
        return {Kind::Float, size, size};
    else if constexpr (std::is_same_v<T, DateTime>)
        return {Kind::DateTime, size, 12};
    else if constexpr (std::is_same_v<T, Decimal>)
        return {Kind::Decimal, size, size};
    else if constexpr (std::is_same_v<T, Text>)
        return {Kind::Text, size};
    else if constexpr (requires { typename T::Target; }) {
        using R = typename T::Target;
        if constexpr (requires { cases_(static_cast<R**>(nullptr)); })
            return {.kind = Kind::Union, .size = size, .cases = CasesOf<R>};
        else
            return {.kind = Kind::Record, .size = size, .info = InfoOf<R>};
    } else if constexpr (requires { typename T::Key; })
        return {Kind::Dict, size, 0, &type<typename T::Item>};
    else if constexpr (requires { typename T::Item; })
        return {Kind::List, size, 0, &type<typename T::Item>};
    else if constexpr (requires { &T::key; })
        return {Kind::Pair, size, 0, &type<decltype(T::value)>, &type<decltype(T::key)>, offsetof(T, value)};
    else
        static_assert(!size, "a record cannot store a member of this type");
}

struct Error : std::runtime_error { // broken input, or a value that cannot be stored
    using std::runtime_error::runtime_error;
};

// The indexed binary layout (record_bytes.cpp), of a record or of any value that a record could have as a member.
void Write(Bytes& out, const Type&, const void* value); // replaces out
void Write(Bytes& out, const Info&, const Record&);
void Read(ByteView, const Type&, void* value); // throws Error
void Read(ByteView, const Info&, Record&);

template <class T> Bytes ToBytes(const T& value) {
    Bytes b;
    if constexpr (std::derived_from<T, Record>)
        Write(b, InfoOf<T>(), value);
    else
        Write(b, TypeOf<T>(), &value);
    return b;
}
// A T that stands by itself. A record then has its own form, also where members of its type are unions: those are a
// Ptr<T> here.
template <class T> struct Alone {
    using Value = T;
    static constexpr const Type& form = type<T>;
};
template <std::derived_from<Record> R> struct Alone<R> {
    using Value = Ptr<R>;
    static constexpr Type form = {.kind = Kind::Record, .size = sizeof(Value), .info = InfoOf<R>};
};
template <class T> auto FromBytes(ByteView b) { // what ToBytes wrote; null if a null record was written
    typename Alone<T>::Value value{};
    Read(b, Alone<T>::form, &value);
    return value;
}

// Values whose type is known only at run time.
void Assign(const Type&, void* to, const void* from);
void Reset(const Type&, void* value); // to zero or null
inline void* At(Record& r, const Member& m) { return reinterpret_cast<char*>(&r) + m.offset; }
inline const void* At(const Record& r, const Member& m) { return reinterpret_cast<const char*>(&r) + m.offset; }

template <class B = ::Record> struct Head {
    const char* name;
    int place;
    using Base = B;
};
template <class R, int I> using Place = R* (*)[I]; // numbers the entries of R
}

// clang-format off
#define RECORD(Name, ...) \
    struct Name; \
    const ::record::Info& info_(const Name*); \
    consteval ::record::Head<__VA_ARGS__> head_(const Name*) { return {#Name, __COUNTER__}; } \
    struct Name : ::record::Head<__VA_ARGS__>::Base
#define FIELD(name, ...) name{}; STORED_(name __VA_OPT__(, __VA_ARGS__)) static_assert(true)
#define FIELDS(name, ...) \
    name{} __VA_OPT__(EACH_(ALSO_, __VA_ARGS__)); EACH_(STORED_, name __VA_OPT__(, __VA_ARGS__)) static_assert(true)
#define GAP(count) ENTRY_(nullptr, nullptr, count) static_assert(true)               // indices without a member
#define UNSTORED(name) ENTRY_(#name, nullptr, offsetof(S, name)) static_assert(true) // an inherited member, left out

#define STORED_(name, ...) \
    ENTRY_(#name, &::record::type<decltype(S::name)>, offsetof(S, name) __VA_OPT__(, __VA_ARGS__))
#define ENTRY_(...) \
    template <class S> static constexpr ::record::Member member_(::record::Place<S, __COUNTER__>) { \
        return {__VA_ARGS__}; \
    }
#define ALSO_(name) , name{}

// EACH_(macro, a, b, ...) is macro(a) macro(b) ... for up to 16 of them: a macro can't call itself, but scanning the
// text again lets it go on.
#define EACH_(macro, ...) SCAN_(NEXT_(macro, __VA_ARGS__))
#define NEXT_(macro, x, ...) macro(x) __VA_OPT__(AGAIN_ NONE_ (macro, __VA_ARGS__))
#define AGAIN_() NEXT_
#define NONE_ ()
#define SCAN_(...) SCAN4_(SCAN4_(SCAN4_(SCAN4_(__VA_ARGS__))))
#define SCAN4_(...) SCAN1_(SCAN1_(SCAN1_(SCAN1_(__VA_ARGS__))))
#define SCAN1_(...) __VA_ARGS__
// clang-format on
