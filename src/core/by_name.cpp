/*
 * Turns a stored object stream into records by matching the names of stored classes and members
 * with the type descriptions, so the order of members may differ and unknown ones are skipped.
 * ReadByName reads a single value, ReadRows a whole sheet, each with a Mapper of its own. Set
 * picks a conversion by the wanted type, and for lists, dictionaries, pairs and records it comes
 * back to itself, through Make and Fill for the members of a record. A value that doesn't fit
 * gives false up to the nearest record member, which is then reset while reading goes on. A stream
 * that breaks a limit throws Error and ends the whole reading.
 */
#include "by_name.h"
#include "nrbf.h"
#include "record_forms.h"
#include "record_registry.h"
#include "text.h"
#include <cmath>

namespace record {
namespace {

using nrbf::Value;
using Stored = Value::Kind;

constexpr size_t kMaxDepth = 100;      // of records in records
// 268435456 bytes, that is 256 MiB, shared by everything one Mapper unpacks.
constexpr size_t kMostBytes = 1 << 28; // that the records of a stream may fill

template <class T> std::optional<T> ToNumber(const Value& from) {
    switch (from.kind) {
    case Stored::Bool:
    case Stored::Whole: return static_cast<T>(from.whole);
    case Stored::Fraction:
        if constexpr (std::is_integral_v<T>) {
            // In the usual rounding mode halves go to the even neighbour: 2.5 becomes 2, 3.5
            // becomes 4.
            auto rounded = std::nearbyint(from.fraction);
            // Beyond this range the cast would be undefined. NaN fails the comparison too and so
            // gives no number.
            return std::abs(rounded) < 0x1p63 ? std::optional(static_cast<T>(rounded)) : std::nullopt;
        }
        return static_cast<T>(from.fraction);
    case Stored::Text: return ParseNumber<T>(from.text());
    default: return std::nullopt;
    }
}
// Goes through 64 bits and back to see whether the number fits: 300 as a byte would be 44, which
// isn't 300, so it is refused instead of cut.
template <class T> bool SetWhole(void* to, const Value& from) {
    auto n = ToNumber<int64_t>(from);
    if (!n || *n != static_cast<T>(*n)) return false;
    *static_cast<T*>(to) = static_cast<T>(*n);
    return true;
}
bool SetFloat(float& to, const Value& from) {
    auto f = ToNumber<double>(from);
    if (f) to = static_cast<float>(*f);
    return f.has_value();
}
// As text only "true" and "false" count, in any case and with blanks around them; "1" is refused.
// As a number all but 0 is true.
bool SetBool(bool& to, const Value& from) {
    if (from.kind == Stored::Text) {
        auto word = ToLower(Trim(from.text()));
        to = word == "true";
        return to || word == "false";
    }
    auto f = ToNumber<double>(from);
    to = f && *f != 0;
    return f.has_value();
}
// Turns the parser's Error into false, so a badly written text costs one value and not the whole
// stream.
template <class T> bool Parse(T (*parse)(std::string_view), T& to, std::string_view text) {
    try {
        to = parse(text);
        return true;
    } catch (const Error&) { return false; }
}
bool SetTime(DateTime& to, const Value& from) {
    if (from.kind == Stored::Text) return Parse(ParseDateTime, to, from.text());
    // Stored time counts steps of 100 nanoseconds from the year 1. The full seconds are moved to
    // the Unix epoch, and the rest becomes nanoseconds: 5000000 steps are 500000000, half a
    // second.
    to = {from.whole / nrbf::kSecond - nrbf::kYear1ToUnix, static_cast<int32_t>(from.whole % nrbf::kSecond * 100)};
    // The kind is checked last, so on false the target holds nothing of use; callers reset it.
    return from.kind == Stored::Time;
}
bool SetText(Text& to, const Value& from) {
    switch (from.kind) {
    // Null is a valid text and stays null, apart from an empty one.
    case Stored::Null: to = nullptr; return true;
    case Stored::Text: to = Utf8(from.text()); return true;
    case Stored::Bool: to = Format("{0}", from.whole != 0); return true;
    case Stored::Whole: to = Format("{0}", from.whole); return true;
    case Stored::Fraction: to = Format("{0}", from.fraction); return true;
    default: return false;
    }
}
// Takes the way over text, so numbers and texts end in the same parser.
bool SetDecimal(Decimal& to, const Value& from) {
    Text number;
    return SetText(number, from) && Parse(ParseDecimal, to, number);
}

class Mapper {
public:
    Mapper(ByteView stream, const Registry* derived)
        : m_graph(stream), m_derived(derived), m_plans(m_graph.classes().size()), m_made(m_graph.objects()) {}

    Value root() const { return m_graph.root(); }

    // False: the value doesn't fit.
    bool Set(const Type& type, void* to, const Value& stored) {
        // Enumerations are unwrapped before the choice, so they fit wherever their number would.
        auto from = Bare(stored);
        switch (type.kind) {
        case Kind::Bool: return SetBool(*static_cast<bool*>(to), from);
        case Kind::Byte: return SetWhole<uint8_t>(to, from);
        case Kind::Int16: return SetWhole<int16_t>(to, from);
        case Kind::Int32: return SetWhole<int32_t>(to, from);
        case Kind::Int64: return SetWhole<int64_t>(to, from);
        case Kind::Float: return SetFloat(*static_cast<float*>(to), from);
        case Kind::DateTime: return SetTime(*static_cast<DateTime*>(to), from);
        case Kind::Decimal: return SetDecimal(*static_cast<Decimal*>(to), from);
        // The room is charged before the text is copied.
        case Kind::Text: Spend(from.size); return SetText(*static_cast<Text*>(to), from);
        case Kind::Record:
        case Kind::Union: return SetRecord(type, *static_cast<PtrBase*>(to), from);
        case Kind::List: return SetList(type, *static_cast<ListBase*>(to), from);
        case Kind::Dict: return SetDict(type, *static_cast<ListBase*>(to), from);
        case Kind::Pair: return SetPair(type, to, from);
        }
        return false;
    }

    // Stricter than Set: a row of another class or with an unfit key throws instead of being left
    // out, as a sheet with gaps would go unnoticed.
    std::vector<Row> Rows(const Info& info) {
        std::vector<Row> rows;
        auto pairs = Container(root(), "Dictionary");
        if (!pairs) throw Error(std::string("no sheet of ") + info.name);
        // The size comes from the stream, so it is charged before memory is reserved for it.
        Spend(pairs->size * sizeof(Row));
        rows.reserve(pairs->size);
        nrbf::Items items(m_graph, *pairs);
        for (uint32_t i = 0; i < pairs->size; ++i) {
            auto pair = items.Next();
            auto key = Find(pair, "key"), row = Find(pair, "value");
            Text name;
            // The kind is tested before ClassName, which needs an object to look up its class.
            if (!key || !row || !Set(TypeOf<Text>(), &name, *key) || row->kind != Stored::Object
                || ClassName(*row) != info.name)
                throw Error(std::string("a row that is no ") + info.name);
            rows.push_back({std::move(name), Ptr<::Record>(Make(*row, info).record())});
        }
        return rows;
    }

private:
    struct Plan { // how objects of a stored class become records
        const Info* info = nullptr;
        std::vector<const Member*> members; // in stored order; null: unknown
    };

    // Few bytes can refer to one long text or list again and again.
    void Spend(size_t bytes) {
        // Compared before subtracting, since an unsigned remainder would wrap round to a huge one.
        // Nothing is ever given back.
        if (bytes > m_room) throw Error("an object stream that unpacks to more than is allowed");
        m_room -= bytes;
    }

    std::string_view ClassName(const Value& object) const {
        return nrbf::ShortName(m_graph.classes()[m_graph.ClassOf(object)].name);
    }
    // A member of a container or of a pair, which have but a few.
    std::optional<Value> Find(const Value& object, std::string_view member) const {
        if (object.kind != Stored::Object) return std::nullopt;
        auto& names = m_graph.classes()[m_graph.ClassOf(object)].members;
        // Values can only be read one after another up to the one wanted; this keeps that walk
        // short.
        if (names.size() > 8) return std::nullopt;
        nrbf::Items members(m_graph, object);
        for (auto& name : names) {
            auto value = members.Next();
            if (name == member) return value;
        }
        return std::nullopt;
    }
    // An enumeration's value is an object that holds the number.
    Value Bare(const Value& from) const {
        // .NET calls the only field of an enumeration "value__". Anything else comes back
        // unchanged.
        if (from.kind != Stored::Object) return from;
        auto& members = m_graph.classes()[m_graph.ClassOf(from)].members;
        return members.size() == 1 && members[0] == "value__" ? nrbf::Items(m_graph, from).Next() : from;
    }

    // The array behind a list or dictionary, cut to the items that count; none if it is something else.
    std::optional<Value> Container(const Value& from, std::string_view name) const {
        if (from.kind != Stored::Object || !ClassName(from).starts_with(name)) return std::nullopt;
        auto items = Find(from, name == "List" ? "_items" : "KeyValuePairs"), size = Find(from, "_size");
        if (!items || items->kind == Stored::Null) return Value{.kind = Stored::Array}; // an empty dictionary
        if (items->kind != Stored::Array) return std::nullopt;
        // A list's array is usually longer than the list: with room for 8 and a _size of 5, only 5
        // items count. A size below zero or beyond the array is refused.
        if (size && (size->kind != Stored::Whole || size->whole < 0 || size->whole > items->size)) return std::nullopt;
        if (size) items->size = static_cast<uint32_t>(size->whole);
        return items;
    }

    // A stored null leaves the list null, which differs from an empty one. If a single item
    // doesn't fit, the list as a whole doesn't.
    bool SetList(const Type& type, ListBase& list, const Value& from) {
        list.reset();
        if (from.kind == Stored::Null) return true;
        auto array = from.kind == Stored::Array ? from : Container(from, "List");
        if (!array) return false;
        Spend(array->size * size_t(type.item->size));
        list.resize(*type.item, array->size);
        nrbf::Items items(m_graph, *array);
        for (uint32_t i = 0; i < array->size; ++i)
            if (!Set(*type.item, static_cast<char*>(list.data()) + i * type.item->size, items.Next())) return false;
        return true;
    }
    // Grows entry by entry, because link may only take an entry once its key has been read. The
    // space is reserved beforehand. If link refuses one, the dictionary fails.
    bool SetDict(const Type& type, ListBase& list, const Value& from) {
        list.reset();
        if (from.kind == Stored::Null) return true;
        auto array = Container(from, "Dictionary");
        if (!array) return false;
        Spend(array->size * size_t(type.item->size));
        list.resize(*type.item, 0);
        list.reserve(*type.item, array->size);
        nrbf::Items items(m_graph, *array);
        for (uint32_t i = 0; i < array->size; ++i) {
            list.resize(*type.item, i + 1);
            if (!SetPair(*type.item, static_cast<char*>(list.data()) + i * type.item->size, items.Next())
                || !list.link(i))
                return false;
        }
        return true;
    }
    bool SetPair(const Type& type, void* to, const Value& from) {
        auto key = Find(from, "key"), value = Find(from, "value");
        // The key lies at the start of the pair, the value valueAt bytes further on.
        return key && value && Set(*type.key, to, *key)
               && Set(*type.item, static_cast<char*>(to) + type.valueAt, *value);
    }

    // Null fits each record type. A class that Choose doesn't know, or a record that contains
    // itself, leaves the pointer empty and gives false.
    bool SetRecord(const Type& type, PtrBase& to, const Value& from) {
        to = {};
        if (from.kind == Stored::Null) return true;
        if (from.kind != Stored::Object) return false;
        auto* info = Choose(type, ClassName(from));
        if (info) to = Make(from, *info);
        return static_cast<bool>(to);
    }
    // A union knows its own cases. Elsewhere the stored class has to be the wanted one or, if
    // there is a registry, one derived from it; without the Is check a pointer could end up
    // holding an unrelated record.
    const Info* Choose(const Type& type, std::string_view name) const {
        if (type.kind == Kind::Union) return type.cases().Find(name);
        if (name == type.info().name) return &type.info();
        auto* info = m_derived ? m_derived->Find(name) : nullptr;
        return info && info->Is(type.info()) ? info : nullptr;
    }

    // The same record each time. Null within itself: records hold no circles.
    PtrBase Make(const Value& object, const Info& info) {
        auto& plan = m_plans[m_graph.ClassOf(object)];
        // The names are looked up for the first object of a class only; all later ones reuse the
        // plan.
        if (!plan.info) {
            plan.info = &info;
            for (auto& name : m_graph.classes()[m_graph.ClassOf(object)].members)
                plan.members.push_back(info.Find(name));
        }
        // A reference into m_made, which never changes its size, so it stays good while nested
        // calls fill other entries.
        auto& made = m_made[static_cast<size_t>(object.whole)];
        // The search among open records must come before the next line: a record is entered in
        // m_made before its members are read, so a circle would find it there, half filled. A
        // class planned for another type is turned away as well.
        if (plan.info != &info || std::find(m_open.begin(), m_open.end(), made.record()) != m_open.end()) return {};
        if (made) return made;
        if (m_open.size() == kMaxDepth) throw Error("records nested too deeply");
        Spend(info.members.size() * sizeof(Text)); // about as large as it is
        made = PtrBase(info.create());
        m_open.push_back(made.record());
        nrbf::Items members(m_graph, object);
        for (auto* member : plan.members) {
            // Read for unknown members too, or each one after them would get its neighbour's
            // value.
            auto value = members.Next();
            if (member) Fill(*member->type, At(*made.record(), *member), value);
        }
        m_open.pop_back();
        return made;
    }
    // Here a misfit ends: the member gets its default and its siblings are still read.
    void Fill(const Type& type, void* to, const Value& from) {
        bool list = type.kind == Kind::List || type.kind == Kind::Dict;
        if (list && from.kind == Stored::Null) { // stored for an empty one
            static_cast<ListBase*>(to)->reset();
            static_cast<ListBase*>(to)->resize(*type.item, 0);
        } else if (!Set(type, to, from)) {
            Reset(type, to);
        }
    }

    // Stands before m_plans and m_made, whose sizes are taken from it; members are initialized in
    // the order they are declared.
    const nrbf::Graph m_graph;
    const Registry* m_derived;
    std::vector<Plan> m_plans;         // by class
    std::vector<PtrBase> m_made;       // by object
    std::vector<const Record*> m_open; // those that are still being read
    size_t m_room = kMostBytes;
};
}

// False means that the outermost value didn't fit, and it is reset then. Misfits further inside a
// record don't show in the result.
bool ReadByName(ByteView stream, const Type& type, void* value, const Registry* derived) {
    Mapper mapper(stream, derived);
    if (mapper.Set(type, value, mapper.root())) return true;
    Reset(type, value);
    return false;
}

// Without a registry a record member takes just its declared class or a case of its union, not a
// derived one.
std::vector<Row> ReadRows(ByteView stream, const Info& info) { return Mapper(stream, nullptr).Rows(info); }
}
