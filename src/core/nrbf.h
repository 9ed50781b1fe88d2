// The object stream (MS-NRBF) that table packs and saves of the older form are written in: a header, then objects with
// ids that may refer to each other, earlier or later. by_name.h turns such streams into records and back.
#pragma once
#include "bytes.h"
#include <memory>
#include <unordered_map>

namespace nrbf {

enum class Tag : uint8_t { // what comes next in the stream
    Header,
    SameClass, // an object of a class that was described before
    SystemClassUntyped,
    ClassUntyped,
    SystemClass,
    Class,
    Text,
    Array,
    Plain,
    Reference,
    Null,
    End,
    Library,
    FewNulls,
    ManyNulls,
    PlainArray,
    ObjectArray,
    TextArray
};
enum class MemberKind : uint8_t { Plain, Text, Object, SystemClass, Class, ObjectArray, TextArray, PlainArray };
enum class Plain : uint8_t {
    None,
    Bool,
    Byte,
    Char,
    Decimal = 5, // a text
    Double,
    Int16,
    Int32,
    Int64,
    Int8,
    Float,
    TimeSpan,
    DateTime, // 62 bits of 100 ns since year 1
    UInt16,
    UInt32,
    UInt64,
    Text = 18
};

// How a date-time counts.
constexpr int64_t kSecond = 10'000'000;          // steps of 100 ns
constexpr int64_t kYear1ToUnix = 62'135'596'800; // seconds from the start of year 1 to that of 1970

struct Value {
    enum class Kind : uint8_t { Null, Bool, Whole, Fraction, Time, Text, Object, Array };
    Kind kind = Kind::Null;
    uint32_t size = 0; // bytes of a text, items of an array
    union {
        int64_t whole = 0; // of an object or array: its number
        double fraction;
        const char* bytes; // of a text, in the stream
    };
    std::string_view text() const { return {bytes, size}; }
};

struct MemberType {
    MemberKind kind;
    Plain plain; // None if it is not plain
};
struct Class {
    std::string_view name;                 // with its namespace
    std::vector<std::string_view> members; // without the decoration of a property's own field
    std::vector<MemberType> types;
};

// Takes values off a stream. What reaches beyond its end is a record::Error, like all other damage.
struct Input {
    Input(const uint8_t* at, const uint8_t* end) : m_at(at), m_end(end) {}
    const uint8_t* Take(size_t size);
    template <class T> T Take();
    std::string_view TakeText();
    Value TakePlain(Plain);
    Tag TakeTag(); // passes over libraries, which say nothing that matters here
    const uint8_t *m_at, *m_end;
};

// A stream that was walked through once: it is sound as a whole, and every object can be found by its id. Values stay
// in the stream until they are asked for, since fresh memory is what loading large tables would spend most of its time
// on.
class Graph {
public:
    explicit Graph(ByteView stream); // which must live as long as the graph
    Value root() const { return Find(m_root); }
    const std::vector<Class>& classes() const { return m_classes; }
    size_t objects() const { return m_objects.size(); }
    size_t ClassOf(const Value& object) const { return m_objects[static_cast<size_t>(object.whole)].type; }

private:
    friend class Scanner;
    friend class Items;
    struct Object { // or array
        uint32_t begin, end, type, count = 0;
    };
    Value Find(int32_t id) const;

    ByteView m_stream;
    int32_t m_root;
    std::vector<Class> m_classes;
    std::vector<Object> m_objects;
    // Where an object or text is, by its id. Writers count up from 1, for some objects down from -1.
    std::vector<uint32_t> m_ids[2];
    std::unordered_map<int32_t, uint32_t> m_farIds; // of writers that don't
};

// The members of an object or the items of an array, one after the other.
class Items : Input {
public:
    Items(const Graph&, const Value&);
    Value Next();

private:
    const Graph& m_graph;
    const MemberType* m_type;
    MemberType m_arrayType;
    bool m_bArray;
    uint32_t m_nulls = 0; // still to come
};

// The part of a class's name that tells it: "ItemInfo" of "InfozLib.Preset.Infoz.ItemInfo".
std::string_view ShortName(std::string_view className);
}
