/*
 * Turns records in memory into a binary object stream, guided by Type and Info descriptions
 * instead of code for each class. Root or Sheet puts the first job in a queue and Finish works
 * through it; writing one object may queue more, which the stream mentions by id before their turn
 * comes. InfoFor picks the class, NameOf spells it, Head describes it, and PutValue and PutItems
 * write what follows. All ids come from one counter. Jobs hold bare pointers into the caller's
 * data, so that data must stay unchanged until Finish is done.
 */
#include "by_name.h"
#include "message.h"
#include "nrbf.h"
#include "record_forms.h"
#include "record_registry.h"
#include <unordered_map>

namespace record {
namespace {

using nrbf::MemberKind;
using nrbf::Plain;
using nrbf::Tag;

constexpr const char* kVersion = ", Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";
constexpr const char* kSystem = ", mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
// The header names the root's id before any object exists, so the first object queued has to get
// kRootId. That is why m_nextId starts there, just past the library's id.
constexpr int32_t kLibraryId = 1, kRootId = 2;

// The types of a sheet whose rows have a class that is known only at run time.
const Type kRow{.kind = Kind::Record, .size = sizeof(PtrBase)};
// PutValue reads a pair's key at offset 0 and its value at valueAt, so key must stay the first
// member of Row.
const Type kRowPair{
    .kind = Kind::Pair, .size = sizeof(Row), .item = &kRow, .key = &TypeOf<Text>(), .valueAt = offsetof(Row, row)};
const Type kSheet{.kind = Kind::Dict, .item = &kRowPair};

struct PlainType {
    Plain type;
    const char* name;
};
// Enumerations are turned away first, whatever their kind, since the stream holds them as small
// objects and not as bare numbers. Text isn't plain either and has forms of its own.
PlainType PlainOf(const Type& type) {
    if (type.enumeration) return {Plain::None, nullptr};
    switch (type.kind) {
    case Kind::Bool: return {Plain::Bool, "System.Boolean"};
    case Kind::Byte: return {Plain::Byte, "System.Byte"};
    case Kind::Int16: return {Plain::Int16, "System.Int16"};
    case Kind::Int32: return {Plain::Int32, "System.Int32"};
    case Kind::Int64: return {Plain::Int64, "System.Int64"};
    case Kind::Float: return {Plain::Float, "System.Single"};
    case Kind::DateTime: return {Plain::DateTime, "System.DateTime"};
    case Kind::Decimal: return {Plain::Decimal, "System.Decimal"};
    default: return {Plain::None, nullptr};
    }
}

// Records, lists and dictionaries are written one after the other and refer to each other by their ids; everything else
// stands where it belongs.
class ObjectWriter {
public:
    ObjectWriter(const Registry* derived, const Info* row) : m_derived(derived), m_row(row) {
        Put(Tag::Header);
        Put(kRootId);
        Put(-1);
        Put(1);
        Put(0);
        Put(Tag::Library);
        Put(kLibraryId);
        PutText((row ? "InfozLib" : "_Preset") + std::string(kVersion));
    }

    Bytes Finish() {
        // Write can add to the queue while it runs. Hence the index, and the copy of the job: a
        // growing vector would leave an iterator or reference dangling.
        for (size_t i = 0; i < m_queue.size(); ++i) Write(Job(m_queue[i]));
        Put(Tag::End);
        return std::move(m_out);
    }
    // A null root would leave the header pointing at an object that never comes, so it is an
    // error.
    void Root(const Type& type, const void* value) {
        if (!Enqueue(type, value)) throw Error("nothing to write");
    }
    // The rows come in a std::vector, which Enqueue can't read as a ListBase, so the job is made
    // here. It gets the root id only if nothing was queued before it.
    void Sheet(const std::vector<Row>& rows) { m_queue.push_back({m_nextId++, &kSheet, rows.data(), rows.size()}); }

private:
    struct Job {
        int32_t id;
        const Type* type; // of a record, list or dictionary; of the items of one
        const void* value;
        size_t count = 0;
        bool items = false;
    };
    struct Field {
        const char* name;
        const Type* type; // null: some object
    };

    template <class T> void Put(T value) {
        auto* bytes = reinterpret_cast<const uint8_t*>(&value);
        m_out.insert(m_out.end(), bytes, bytes + sizeof value);
    }
    // The length goes first, in groups of 7 bits with the lowest ahead, and the top bit says that
    // another byte follows. A text of 300 bytes starts with AC 02.
    void PutText(std::string_view text) {
        auto size = text.size();
        for (; size >= 0x80; size >>= 7) Put(static_cast<uint8_t>(size | 0x80));
        Put(static_cast<uint8_t>(size));
        m_out.insert(m_out.end(), text.begin(), text.end());
    }
    void Refer(int32_t id) {
        Put(Tag::Reference);
        Put(id);
    }

    // A sheet's row type is known by the address of kRow, a union asks its cases, and otherwise
    // the registry may find a derived class. Without a record, or if the registry finds none, the
    // declared class is used.
    const Info& InfoFor(const Type& type, const Record* r) const {
        if (&type == &kRow) return *m_row;
        if (type.kind == Kind::Union && r) return type.cases().Of(*r);
        auto* derived = r && m_derived ? m_derived->Find(*r) : nullptr;
        return derived ? *derived : type.info();
    }

    std::string NameOf(const Info& info) const {
        if (m_row) return std::string("InfozLib.Preset.Infoz.") + info.name;
        return (info.Is(InfoOf<_Preset::BasePacket>()) ? "_Preset.Packet." : "_Preset.Struct.")
               + std::string(info.name);
    }
    // A dictionary's item is its pair type, so the types of key and value are found one level
    // down. Records are named by their declared class here, as there is no object to look at.
    std::string NameOf(const Type& type) const {
        if (auto* name = PlainOf(type).name) return name;
        if (type.enumeration) return std::string("_Preset.Enum.") + type.enumeration;
        switch (type.kind) {
        case Kind::Text: return "System.String";
        case Kind::List: return "System.Collections.Generic.List`1" + Arguments({type.item});
        case Kind::Dict:
            return "System.Collections.Generic.Dictionary`2" + Arguments({type.item->key, type.item->item});
        case Kind::Pair: return "System.Collections.Generic.KeyValuePair`2" + Arguments({type.key, type.item});
        case Kind::Union: return "System.Object";
        default: return NameOf(InfoFor(type, nullptr));
        }
    }
    // Each argument names its own library and so needs its own brackets inside the outer ones: two
    // types give [[A, library],[B, library]].
    std::string Arguments(std::initializer_list<const Type*> types) const {
        std::string out;
        for (auto* type : types) {
            out += out.empty() ? "[[" : ",[";
            auto name = NameOf(*type);
            out += name
                   + (name.starts_with("System.") ? kSystem
                                                  : (m_row ? ", InfozLib" : ", _Preset") + std::string(kVersion));
            out += "]";
        }
        return out + "]";
    }

    // The head of an object; its values follow. Only the first one of a class describes it.
    void Head(int32_t id, const std::string& className, const std::vector<Field>& fields) {
        // emplace keeps the first id stored for a name, so known->second is the object that
        // carries the description. Later ones point to it and go straight on to their values,
        // which therefore must have the same fields in the same order.
        auto [known, fresh] = m_described.emplace(className, id);
        if (!fresh) {
            Put(Tag::SameClass);
            Put(id);
            Put(known->second);
            return;
        }
        bool system = className.starts_with("System.");
        Put(system ? Tag::SystemClass : Tag::Class);
        Put(id);
        PutText(className);
        Put(int32_t(fields.size()));
        // Names, kinds and plain types are three separate runs, matched by position; the last has
        // entries for plain fields only. Enumerations count as objects here, which is why PutValue
        // gives them a head.
        for (auto& field : fields) PutText(field.name);
        for (auto& [name, type] : fields)
            Put(!type                                ? MemberKind::Object
                : type->kind == Kind::Text           ? MemberKind::Text
                : PlainOf(*type).type != Plain::None ? MemberKind::Plain
                                                     : MemberKind::Object);
        for (auto& [name, type] : fields)
            if (type && PlainOf(*type).type != Plain::None) Put(PlainOf(*type).type);
        if (!system) Put(kLibraryId);
    }

    void PutPlain(const Type& type, const void* v) {
        if (type.kind == Kind::DateTime) {
            auto& time = *static_cast<const DateTime*>(v);
            // Counted in steps of 100 nanoseconds; anything smaller is cut off, so 1999
            // nanoseconds add 19.
            Put((time.seconds + nrbf::kYear1ToUnix) * nrbf::kSecond + time.nanoseconds / 100);
        } else if (type.kind == Kind::Decimal) {
            PutText(ToText(*static_cast<const Decimal*>(v)));
        } else {
            auto* bytes = static_cast<const uint8_t*>(v);
            m_out.insert(m_out.end(), bytes, bytes + type.size);
        }
    }

    // Plain values go out bare, because the head of the object or array has already told their
    // type. Anything else begins with a tag. Enumerations and pairs are written in place, each
    // with a fresh id.
    void PutValue(const Type& type, const void* v) {
        if (PlainOf(type).type != Plain::None) {
            PutPlain(type, v);
        } else if (type.enumeration) {
            Head(m_nextId++, NameOf(type), {{"value__", &TypeOf<int32_t>()}});
            Put(*static_cast<const int32_t*>(v));
        } else if (type.kind == Kind::Pair) {
            Head(m_nextId++, NameOf(type), {{"key", type.key}, {"value", type.item}});
            PutValue(*type.key, v);
            PutValue(*type.item, static_cast<const char*>(v) + type.valueAt);
        } else if (type.kind == Kind::Text && !static_cast<const Text*>(v)->isNull()) {
            Put(Tag::Text);
            Put(m_nextId++);
            PutText(*static_cast<const Text*>(v));
        } else if (auto id = type.kind == Kind::Text ? 0 : Enqueue(type, v)) {
            Refer(id);
        } else {
            // A null text ends up here as well. It must not reach Enqueue, which would take it for
            // a pointer to a record.
            Put(Tag::Null);
        }
    }

    // The id under which it will stand in the stream; 0 for null.
    int32_t Enqueue(const Type& type, const void* v) {
        if (type.kind == Kind::List || type.kind == Kind::Dict) {
            // Lists aren't looked up by address: one that is met twice is written twice. A null
            // list gives 0, while an empty one still gets an id and an object.
            auto& list = *static_cast<const ListBase*>(v);
            if (list.isNull()) return 0;
            m_queue.push_back({m_nextId, &type, list.data(), list.size()});
            return m_nextId++;
        }
        auto* r = static_cast<const PtrBase*>(v)->record();
        if (!r) return 0;
        // A record that is shared, or that leads back to itself, is queued once and mentioned by
        // its first id afterwards. This is what brings the walk over a cycle to an end.
        auto [known, fresh] = m_ids.emplace(r, m_nextId);
        if (fresh) m_queue.push_back({m_nextId++, &type, r});
        return known->second;
    }

    void Write(const Job& job) {
        auto& type = *job.type;
        if (job.items) return PutItems(job);
        // A list of bytes becomes a bare array under the list's own id, with no list object around
        // it.
        if (type.kind == Kind::List && type.item->kind == Kind::Byte)
            return PutItems({job.id, type.item, job.value, job.count});
        auto count = static_cast<int32_t>(job.count);
        if (type.kind == Kind::List || type.kind == Kind::Dict) {
            auto* number = &TypeOf<int32_t>();
            // The id of the array is reserved now, so that the list can refer to it before it is
            // written. A root list of three numbers has id 2 and its array id 3.
            auto items = m_nextId++;
            if (type.kind == Kind::List) {
                Head(job.id, NameOf(type), {{"_items", nullptr}, {"_size", number}, {"_version", number}});
                Refer(items);
                Put(count);
                Put(0);
            } else {
                Head(job.id, NameOf(type),
                     {{"Version", number}, {"Comparer", nullptr}, {"HashSize", number}, {"KeyValuePairs", nullptr}});
                Put(0);
                // The comparer stands in place as an object without fields, so no values follow
                // its head.
                Head(m_nextId++, "System.Collections.Generic.GenericEqualityComparer`1" + Arguments({type.item->key}),
                     {});
                Put(count);
                Refer(items);
            }
            m_queue.push_back({items, type.item, job.value, job.count, true});
            return;
        }
        auto& r = *static_cast<const Record*>(job.value);
        auto& info = InfoFor(type, &r);
        std::vector<Field> fields;
        // The head and the loop over the values both follow info.members, which keeps each value
        // under its name.
        for (auto& m : info.members) fields.push_back({m.name, m.type});
        Head(job.id, NameOf(info), fields);
        for (auto& m : info.members) {
            bool list = m.type->kind == Kind::List || m.type->kind == Kind::Dict;
            if (list && static_cast<const ListBase*>(At(r, m))->empty())
                Put(Tag::Null); // a member's empty list is stored as null
            else
                PutValue(*m.type, At(r, m));
        }
    }
    void PutItems(const Job& job) {
        auto& type = *job.type;
        auto count = static_cast<int32_t>(job.count);
        if (auto plain = PlainOf(type).type; plain != Plain::None) {
            Put(Tag::PlainArray);
            Put(job.id);
            Put(count);
            Put(plain);
        } else if (type.kind == Kind::Text) {
            Put(Tag::TextArray);
            Put(job.id);
            Put(count);
        } else {
            auto name = NameOf(type);
            bool system = name.starts_with("System.");
            Put(Tag::Array);
            Put(job.id);
            // The form of the array, its number of dimensions and then its length.
            Put(uint8_t(0));
            Put(1);
            Put(count);
            Put(system ? MemberKind::SystemClass : MemberKind::Class);
            PutText(name);
            if (!system) Put(kLibraryId);
        }
        // Items lie type.size apart; for a pair that spans both key and value.
        for (size_t i = 0; i < job.count; ++i) PutValue(type, static_cast<const char*>(job.value) + i * type.size);
    }

    Bytes m_out;
    const Registry* m_derived;
    const Info* m_row; // of a sheet: the class of its rows
    int32_t m_nextId = kRootId;
    std::vector<Job> m_queue;
    std::unordered_map<const Record*, int32_t> m_ids;
    std::unordered_map<std::string, int32_t> m_described;
};
}

Bytes WriteByName(const Type& type, const void* value, const Registry* derived) {
    ObjectWriter writer(derived, nullptr);
    writer.Root(type, value);
    return writer.Finish();
}

// No registry is handed in: each row is written with the members of info.
Bytes WriteRows(const std::vector<Row>& rows, const Info& info) {
    ObjectWriter writer(nullptr, &info);
    writer.Sheet(rows);
    return writer.Finish();
}
}
