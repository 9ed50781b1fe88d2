// Every record of record_vectors.json, written, read, viewed and refused as the vectors say.
#include "core/cipher.h"
#include "core/record_forms.h"
#include "core/record_view.h"
#include "records/events.h"
#include "spare_serializers/registries.h"
#include "ui_templates/templates.h"
#include <fstream>
#include <gtest/gtest.h>

namespace {
using namespace _Preset;
using namespace InfozLib;
using namespace UITemplate;
using record::Fields, record::Info, record::Kind, record::Node, record::Nodes, record::Type;

const Nodes& Vectors(std::string_view section) {
    // Parsed once, at the first call, and kept until the program ends, so the references handed
    // out stay valid in all tests.
    static const Node all = [] {
        std::ifstream in(TEST_DATA "/record_vectors.json");
        return record::ParseJson(std::string(std::istreambuf_iterator<char>(in), {}));
    }();
    return std::get<Nodes>(*all.Find(section));
}

const std::string& TextIn(const Node& n, std::string_view key) { return std::get<std::string>(*n.Find(key)); }
const Fields& FieldsAt(const Node& n, std::string_view key) { return std::get<Fields>(*n.Find(key)); }
const Info& InfoNamed(std::string_view name) {
    // Drops all up to the last colon. Without one, rfind gives npos, and npos + 1 wraps round to
    // 0, so the name stays whole.
    name.remove_prefix(name.rfind(':') + 1);
    // The three lists are searched in this order and the first hit wins.
    for (auto* records : {&_Preset::FormatterInitializer::Register(), &InfozLib::FormatterInitializer::Register(),
                          &UITemplate::RecordFormatterInitializer::Register()})
        if (auto* info = records->Find(name)) return *info;
    throw std::runtime_error("no record " + std::string(name));
}

// Declared ahead because the two forms call each other: a record sets its members by their types,
// and a member's type may be a record again.
void Set(const Info&, Record&, const Fields&);

// The vectors write a dictionary as its pairs, a time as its two numbers, a decimal as its four and bytes as hex text.
void Set(const Type& t, void* to, const Node& n) {
    // Null unless the node is a list. Only the kinds that are written as lists use it.
    auto* nodes = n.as<Nodes>();
    // The parser keeps whole numbers and fractions as different types, so a float written as 2
    // arrives as an integer and is converted here.
    auto number = [](const Node& x) { return x.as<double>() ? *x.as<double>() : double(std::get<int64_t>(x)); };
    // Comes before the check for null, so a null in the vectors means the type's empty value and
    // nothing of an older value is left.
    record::Reset(t, to);
    if (n.as<std::nullptr_t>()) return;
    switch (t.kind) {
    case Kind::Bool: *static_cast<bool*>(to) = std::get<bool>(n); break;
    case Kind::Byte: *static_cast<uint8_t*>(to) = uint8_t(std::get<int64_t>(n)); break;
    case Kind::Int16: *static_cast<int16_t*>(to) = int16_t(std::get<int64_t>(n)); break;
    case Kind::Int32: *static_cast<int32_t*>(to) = int32_t(std::get<int64_t>(n)); break;
    case Kind::Int64: *static_cast<int64_t*>(to) = std::get<int64_t>(n); break;
    case Kind::Float: *static_cast<float*>(to) = float(number(n)); break;
    case Kind::Text: *static_cast<Text*>(to) = std::get<std::string>(n); break;
    case Kind::DateTime:
        *static_cast<DateTime*>(to) = {int64_t(number((*nodes)[0])), int32_t(number((*nodes)[1]))};
        break;
    case Kind::Decimal:
        // A decimal is filled as four raw 32-bit words, in the order in which the vectors list
        // them.
        for (size_t i = 0; i < 4; ++i) static_cast<uint32_t*>(to)[i] = uint32_t(std::get<int64_t>((*nodes)[i]));
        break;
    case Kind::Record:
    case Kind::Union: {
        // A union has to name the record it holds. A plain record member may leave the name out
        // and then gets its declared type.
        auto* type = n.Find("$record");
        auto& info = type ? InfoNamed(std::get<std::string>(*type)) : t.info();
        PtrBase r(info.create());
        Set(info, *r.record(), std::get<Fields>(n));
        *static_cast<PtrBase*>(to) = r;
        break;
    }
    case Kind::Pair:
        Set(*t.key, to, (*nodes)[0]);
        // A pair lies in one block, the key at its start and the value valueAt bytes further on.
        Set(*t.item, static_cast<char*>(to) + t.valueAt, (*nodes)[1]);
        break;
    default: {
        // Lists, dictionaries and bytes all end up here. A text node can only mean bytes, which
        // fill a list of uint8_t.
        if (auto* hex = n.as<std::string>()) {
            auto bytes = cipher::FromHex(*hex);
            *static_cast<List<uint8_t>*>(to) = {bytes.begin(), bytes.end()};
            break;
        }
        auto& list = *static_cast<ListBase*>(to);
        // All places are made before the first is filled, because growing later could move those
        // already set. Items then lie size bytes apart: with a size of 8, the item at i = 2 starts
        // at byte 16.
        list.resize(*t.item, nodes->size());
        for (size_t i = 0; i < nodes->size(); ++i) {
            Set(*t.item, static_cast<char*>(list.data()) + i * t.item->size, (*nodes)[i]);
            // An entry joins the dictionary's lookup only after its pair has been set, since that
            // needs the finished key.
            if (t.kind == Kind::Dict) list.link(i);
        }
    }
    }
}
void Set(const Info& info, Record& r, const Fields& values) {
    for (auto& [name, value] : values) {
        // This entry names the type and has been used by the caller; it is no member.
        if (name == "$record") continue;
        auto* m = info.Find(name);
        // A name in the vectors that no member has is an error, so a misspelt one can't be passed
        // over in silence.
        if (!m) throw std::runtime_error(std::string(info.name) + " has no " + name);
        Set(*m->type, record::At(r, *m), value);
    }
}

PtrBase NewRecord(const Info& info, const Fields& values) {
    PtrBase r(info.create());
    Set(info, *r.record(), values);
    return r;
}
std::string Written(const Info& info, const Record& r) {
    Bytes b;
    record::Write(b, info, r);
    return cipher::Hex(b);
}
std::string Written(const record::View& v) { return cipher::Hex(record::ToBytes(v)); }

// Changes a view by the names and values of the vectors. Types marked as stored go through set,
// which writes into the bytes beneath the view; the others go through assign, which gives the slot
// a new value for the next writing.
void SetOnView(record::View& view, const Info& info, const Fields& values) {
    for (auto& [name, value] : values) {
        auto& m = *info.Find(name);
        // A record with just this one member set serves to turn the node into a typed value. It
        // must live until the view has taken the value, as v points into it.
        auto holder = NewRecord(info, {{name, value}});
        auto* v = record::At(*holder.record(), m);
        if (m.type->stored)
            view.set(view.slot(m.offset), v);
        else
            view.assign(view.slot(m.offset), v);
    }
}

TEST(RecordVectors, WriteAndReadBack) {
    for (auto& v : Vectors("encode")) {
        auto& info = InfoNamed(TextIn(v, "record"));
        SCOPED_TRACE(info.name);
        auto& hex = TextIn(v, "hex");
        auto r = NewRecord(info, FieldsAt(v, "values"));
        EXPECT_EQ(Written(info, *r.record()), hex);

        // Records are compared by what they write, so reading is proved by getting the same hex
        // again.
        PtrBase back(info.create());
        record::Read(cipher::FromHex(hex), info, *back.record());
        EXPECT_EQ(Written(info, *back.record()), hex);

        // A view that is made to write itself anew writes the same.
        auto bytes = cipher::FromHex(hex);
        // The view works on these bytes, so they have to outlive it.
        auto view = record::View::Open(info, bytes);
        EXPECT_EQ(Written(*view), hex);
        // Gives each such slot its own decoded value back. The view must then build these members
        // from values, where before it could pass on the bytes it had.
        for (auto& m : info.members)
            if (!m.type->stored && m.type->kind != Kind::Record)
                view->assign(view->slot(m.offset), view->decoded(view->slot(m.offset)));
        EXPECT_EQ(Written(*view), hex);

        // JSON holds every member that has a key.
        bool whole = true;
        for (auto& m : info.members) whole &= m.key != nullptr;
        if (!whole) continue;
        PtrBase fromJson(info.create());
        record::FromNode(info, *fromJson.record(),
                         record::ParseJson(record::ToJson(record::ToNode(info, *r.record()))));
        EXPECT_EQ(Written(info, *fromJson.record()), hex);
    }
}

TEST(RecordVectors, BytesOfOlderWriters) {
    for (auto& v : Vectors("upgrade")) {
        auto& info = InfoNamed(TextIn(v, "record"));
        SCOPED_TRACE(info.name);
        auto stored = cipher::FromHex(TextIn(v, "stored"));
        PtrBase r(info.create());
        record::Read(stored, info, *r.record());
        // The expected record is built from the named values and written too, so both sides are
        // compared in today's form.
        EXPECT_EQ(Written(info, *r.record()), Written(info, *NewRecord(info, FieldsAt(v, "values")).record()));

        auto view = record::View::Open(info, stored);
        // The view starts from the old bytes, not from the record read above, and must write the
        // expected form after its changes.
        SetOnView(*view, info, FieldsAt(v, "set"));
        EXPECT_EQ(Written(*view), TextIn(v, "written"));
    }
}

TEST(RecordVectors, BytesOfNewerWriters) {
    for (auto& v : Vectors("newer")) {
        auto& info = InfoNamed(TextIn(v, "record"));
        SCOPED_TRACE(info.name);
        auto stored = cipher::FromHex(TextIn(v, "stored"));
        auto view = record::View::Open(info, stored);
        // Written before anything is set: the same view gives both results, and the changes below
        // can't be taken back.
        EXPECT_EQ(Written(*view), TextIn(v, "writtenClean"));
        SetOnView(*view, info, FieldsAt(v, "set"));
        EXPECT_EQ(Written(*view), TextIn(v, "writtenChanged"));
    }
}

TEST(RecordVectors, NumbersSetInPlace) {
    for (auto& v : Vectors("viewSet")) {
        auto& info = InfoNamed(TextIn(v, "record"));
        SCOPED_TRACE(info.name);
        // The copy is taken before the view opens, because setting a number changes stored itself.
        auto stored = cipher::FromHex(TextIn(v, "stored")), before = stored;
        auto view = record::View::Open(info, stored);
        SetOnView(*view, info, FieldsAt(v, "set"));
        // Collects the positions of the bytes that differ. If only bytes 4 and 5 did, the list
        // would read [4,5]; a byte changed elsewhere fails the test.
        Nodes changed;
        for (size_t i = 0; i < stored.size(); ++i)
            if (stored[i] != before[i]) changed.emplace_back(int64_t(i));
        EXPECT_EQ(record::ToJson(changed), record::ToJson(*v.Find("changedBytes")));
        // A number set in place doesn't count as a change that needs a new writing, yet the bytes
        // written below contain it.
        EXPECT_FALSE(view->changed());
        EXPECT_EQ(Written(*view), TextIn(v, "written"));
    }
}

TEST(RecordVectors, Unions) {
    for (auto& v : Vectors("union")) {
        auto& type =
            TextIn(v, "union") == "UIScript" ? record::TypeOf<Ptr<UIScript>>() : record::TypeOf<Ptr<_EventInfoBase>>();
        PtrBase r;
        // The type is the pointer to the common base, so Set needs the $record name to know what
        // to create.
        Set(type, &r, *v.Find("value"));
        Bytes bytes;
        record::Write(bytes, type, &r);
        EXPECT_EQ(cipher::Hex(bytes), TextIn(v, "hex"));
        // Reads into the pointer that still holds the written record, which must be replaced, or
        // emptied if the bytes give none.
        record::Read(bytes, type, &r);
        // Null if the vector has no text here, which means that nothing may come back.
        auto* back = v.Find("readsBackAs")->as<std::string>();
        ASSERT_EQ(r.record() != nullptr, back != nullptr);
        // The name ends at the first blank, so text after it is ignored; without a blank the whole
        // text is the name. typeid sees the real type behind the base.
        if (auto* read = r.record()) { EXPECT_EQ(InfoNamed(back->substr(0, back->find(' '))).type, typeid(*read)); }
    }
}

TEST(RecordVectors, BrokenBytesAreRefused) {
    for (auto& v : Vectors("refuse")) {
        auto& info = InfoNamed(TextIn(v, "record"));
        PtrBase r(info.create());
        // Only record::Error counts as a refusal; any other exception fails the test.
        EXPECT_THROW(record::Read(cipher::FromHex(TextIn(v, "hex")), info, *r.record()), record::Error)
            << TextIn(v, "why");
    }
}

TEST(RecordVectors, RecordsOfOneLayout) {
    for (auto& v : Vectors("sameBytes")) {
        auto& names = std::get<Nodes>(*v.Find("records"));
        auto& first = InfoNamed(std::get<std::string>(names[0]));
        for (auto& n : names) {
            auto& info = InfoNamed(std::get<std::string>(n));
            SCOPED_TRACE(info.name);
            // Stops here if the counts differ, since the loop below uses one index for both lists.
            ASSERT_EQ(info.members.size(), first.members.size());
            for (size_t i = 0; i < info.members.size(); ++i) {
                EXPECT_EQ(info.members[i].type->kind, first.members[i].type->kind);
                EXPECT_EQ(info.members[i].index, first.members[i].index);
                // Records can share their bytes and still name their members differently, so the
                // names are compared only where the vector says so.
                if (std::get<bool>(*v.Find("sameMemberNames"))) {
                    EXPECT_STREQ(info.members[i].name, first.members[i].name);
                }
            }
        }
    }
}
}
