/*
 * Checks the binary form that stores records under their class and member names. A hero with many
 * kinds of member is written and read back; after that, streams put together by hand show what the
 * reader forgives and what it refuses. Begin supplies the header and one library, and the tests
 * append tagged pieces whose ids, counts and order have to agree. A value that does not fit its
 * member leaves the default there, while a stream broken in its structure raises record::Error.
 */
#include "core/by_name.h"
#include "core/enumeration.h"
#include "core/message.h"
#include "core/nrbf.h"
#include "core/record_forms.h"
#include "core/record_registry.h"
#include "core/record_tables.h"
#include <gtest/gtest.h>

namespace _Preset {
ENUM(COLOUR, RED = 1, BLUE = 7);

RECORD(Item) {
    int32_t FIELD(nIdx);
    Text FIELD(szName);
};
RECORD(Sword, Item) { float FIELD(fSharp); };
RECORD(Hero) {
    bool FIELD(bAlive);
    uint8_t FIELD(nByte);
    int16_t FIELD(nShort);
    int64_t FIELD(nLong);
    COLOUR FIELD(colour);
    DateTime FIELD(born);
    Decimal FIELD(price);
    Text FIELDS(szName, szTitle);
    Ptr<Item> FIELDS(worn, spare);
    List<Ptr<Item>> FIELD(bag);
    List<int32_t> FIELDS(numbers, none);
    List<Text> FIELD(words);
    List<uint8_t> FIELD(bytes);
    List<bool> FIELD(flags);
    Dict<COLOUR, List<int32_t>> FIELD(byColour);
    Dict<Text, Ptr<Item>> FIELD(byName);
    int32_t FIELD(nLevel);
    // Declared without FIELD, so it is not part of the member table: the test sets it to 1 and
    // finds 0 after reading.
    int32_t nNotStored = 0;
};
MESSAGE(Greeting, 999000) { Text FIELD(szText); };
RECORD_TABLES(Item, Sword, Hero, Greeting);
}
using namespace _Preset;

// Passed to the writer and to the reader, as both need it to handle a Sword held through a
// Ptr<Item>.
static const record::Registry kDerived{record::InfoOf<Sword>};

TEST(ByName, EverythingComesBack) {
    auto hero = Make<Hero>();
    hero->bAlive = true;
    hero->nByte = 200;
    hero->nShort = -3;
    hero->nLong = INT64_MIN;
    hero->colour = COLOUR::BLUE;
    // Seconds and nanoseconds. The fraction is a multiple of 100 because dates in this format
    // count in steps of 100 ns; a finer one could not come back equal.
    hero->born = {1'706'688'000, 123'456'700};
    hero->price = record::ParseDecimal("-12.50");
    hero->szName = "Zoë 한";
    hero->szTitle = nullptr;
    auto sword = Make<Sword>();
    sword->nIdx = 5;
    sword->fSharp = 0.25f;
    hero->worn = sword;
    // The same sword sits in worn, in bag and in byName, so the checks below can tell a shared
    // object from equal copies.
    hero->bag = {Ptr<Item>(sword), nullptr, Make<Item>()};
    hero->numbers = {3, 1, 2};
    hero->none.clear();
    // 300 characters need a length of more than one byte, as each length byte carries seven bits
    // and so ends at 127.
    hero->words = {"", nullptr, std::string(300, 'x')};
    hero->bytes = {0, 255};
    hero->flags = {true, false};
    // The empty list is spelled out because a bare {} would give a default list, and that is null,
    // not empty.
    hero->byColour = {{COLOUR::BLUE, {7}}, {COLOUR::RED, List<int32_t>(std::initializer_list<int32_t>{})}};
    hero->byName = {{"b", sword}, {"a", nullptr}};
    hero->nLevel = 9;
    hero->nNotStored = 1;

    auto back = Util::FromBinary<Hero>(Util::ToBinary(hero, &kDerived), &kDerived);
    ASSERT_TRUE(back);
    EXPECT_EQ(record::ToText(*back), record::ToText(*hero));
    EXPECT_EQ(back->born, hero->born);
    // A null text and an empty one are different values and must stay so, in a member as well as
    // in a list.
    EXPECT_TRUE(back->szTitle.isNull() && back->words[1].isNull() && !back->words[0].isNull());
    EXPECT_EQ(back->nNotStored, 0);
    ASSERT_TRUE(Cast<Sword>(back->worn));
    EXPECT_EQ(Cast<Sword>(back->worn)->fSharp, 0.25f);
    EXPECT_EQ(back->bag[0], back->worn); // still one object
    EXPECT_EQ(back->byName.get("b"), back->worn);

    // Without the list of derived classes they are neither written nor made.
    EXPECT_FALSE(Cast<Sword>(Util::FromBinary<Hero>(Util::ToBinary(hero), &kDerived)->worn));
    // The stream does hold the Sword here, but a reader that does not know the class leaves worn
    // null; it does not cut the object down to an Item.
    EXPECT_FALSE(Util::FromBinary<Hero>(Util::ToBinary(hero, &kDerived))->worn);
    // A root of another class than the one asked for gives null and no exception.
    EXPECT_FALSE(Util::FromBinary<Item>(Util::ToBinary(hero)));
    EXPECT_THROW(Util::ToBinary(Ptr<Hero>()), record::Error);

    auto greeting = Make<Greeting>();
    greeting->szText = "hi";
    auto bytes = Util::ToBinary(greeting);
    // The stored name has "Packet" between namespace and class, which the C++ name of a message
    // lacks.
    EXPECT_NE(ByteView(bytes).text().find("_Preset.Packet.Greeting"), std::string::npos);
    EXPECT_EQ(Util::FromBinary<Greeting>(bytes)->szText, "hi");
}

// Streams as other writers make them.
namespace {
// Collects the bytes of a stream written by hand. The type of each operand decides its width: 1
// takes four bytes, uint8_t(2) one, 1.5 eight. Bytes go out in the order of the machine, which
// must be little-endian to match the format.
struct Stream {
    Bytes bytes;
    template <class T> Stream& operator<<(T value) {
        auto* from = reinterpret_cast<const uint8_t*>(&value);
        bytes.insert(bytes.end(), from, from + sizeof value);
        return *this;
    }
    // Preferred over the template for literals, which would otherwise store the pointer itself.
    // The length is a single byte, so texts must stay below 128 bytes; from there on its top bit
    // announces a further length byte.
    Stream& operator<<(const char* text) {
        *this << static_cast<uint8_t>(strlen(text));
        bytes.insert(bytes.end(), text, text + strlen(text));
        return *this;
    }
};
using nrbf::MemberKind, nrbf::Plain, nrbf::Tag;

Stream Begin(int32_t root) {
    Stream s;
    // After the header tag come the id of the root object, the header id and the version 1.0.
    // Library 100 is declared here because the classes below name it as theirs.
    s << Tag::Header << root << -1 << 1 << 0 << Tag::Library << 100 << "Game";
    return s;
}
}

TEST(ByName, LenientWithEveryMember) {
    auto s = Begin(1);
    // Only the last part of the class name has to match: this is read as Hero in spite of the
    // foreign namespace. The 9 must equal the number of names that follow.
    s << Tag::Class << 1 << "Other.Space.Hero" << 9;
    // Names wrapped as backing fields, with or without a base class in front, still find szName
    // and worn. The member "unknown" has no counterpart, so its value is read and dropped.
    for (auto* name : {"unknown", "bAlive", "nShort", "nLong", "<szName>k__BackingField", "Base+<worn>k__BackingField",
                       "numbers", "words", "colour"})
        s << name;
    // One kind for each name, in the same order; the values further down follow that order too.
    s << MemberKind::Class << MemberKind::Plain << MemberKind::Plain << MemberKind::Text << MemberKind::Plain;
    s << MemberKind::Object << MemberKind::SystemClass << MemberKind::TextArray << MemberKind::Class;
    // Only some kinds carry more detail: a class gives name and library, a plain value its type, a
    // system class its name. Text, Object and TextArray add nothing. The last 100 is the library
    // of the Hero itself.
    s << "Game.Secret" << 100 << Plain::Int32 << Plain::Int32 << Plain::Double << "List`1"
      << "Game.COLOUR" << 100 << 100;
    s << Tag::Class << -7 << "Game.Secret" << 1 << "x" << MemberKind::Text << 100 << Tag::Null;
    s << 2;                      // a number for a truth
    s << 40000;                  // does not fit
    s << Tag::Text << 3 << "12"; // a text for a number
    s << 1.5;                    // a number for a text
    s << Tag::Reference << 20;   // comes later
    s << Tag::Reference << 10;
    // Three elements from two entries: a reference to text 3, which is "12", and one entry that
    // stands for two nulls.
    s << Tag::TextArray << 4 << 3 << Tag::Reference << 3 << Tag::FewNulls << uint8_t(2);
    // An enum value travels as a small class with the one member value__; its 7 becomes
    // COLOUR::BLUE.
    s << Tag::Class << -8 << "Game.COLOUR" << 1 << "value__" << MemberKind::Plain << Plain::Int32 << 100 << 7;
    // A list is a class of its own with an array and a count. System classes carry no library id,
    // so none follows the member kinds.
    s << Tag::SystemClass << 10 << "System.Collections.Generic.List`1[[System.Int32, mscorlib]]" << 2 << "_items"
      << "_size";
    s << MemberKind::PlainArray << MemberKind::Plain << Plain::Int32 << Plain::Int32 << Tag::Reference << 11 << 2;
    // The array has four elements, but _size is 2, so numbers ends up as 8 and 9 only.
    s << Tag::PlainArray << 11 << 4 << Plain::Int32 << 8 << 9 << 0 << 0; // with room to spare
    s << Tag::Class << 20 << "Game.Item" << 2 << "nIdx"
      << "szName" << MemberKind::Text << MemberKind::Text << 100;
    // "abc" is no number, so nIdx stays 0, yet the text keeps its id 21 and serves szName through
    // the reference.
    s << Tag::Text << 21 << "abc" << Tag::Reference << 21;
    s << Tag::End;

    auto hero = Util::FromBinary<Hero>(s.bytes);
    ASSERT_TRUE(hero);
    EXPECT_TRUE(hero->bAlive);
    EXPECT_EQ(hero->nShort, 0);
    EXPECT_EQ(hero->nLong, 12);
    EXPECT_EQ(hero->szName, "1.5");
    EXPECT_EQ(hero->numbers, (List<int32_t>{8, 9}));
    EXPECT_EQ(hero->words, (List<Text>{"12", nullptr, nullptr}));
    EXPECT_EQ(hero->colour, COLOUR::BLUE);
    ASSERT_TRUE(hero->worn);
    EXPECT_EQ(hero->worn->nIdx, 0); // "abc"
    EXPECT_EQ(hero->worn->szName, "abc");
    EXPECT_TRUE(hero->bag.isNull()); // not in the stream
}

// Object 1 has array 2 as its bag, and the only element of array 2 is object 1 again. Reading must
// come to an end, and it does so with a null bag instead of an error.
TEST(ByName, CirclesAreCut) {
    auto s = Begin(1);
    s << Tag::Class << 1 << "Hero" << 1 << "bag" << MemberKind::Object << 100 << Tag::Reference << 2;
    s << Tag::ObjectArray << 2 << 1 << Tag::Reference << 1 << Tag::End;
    EXPECT_TRUE(Util::FromBinary<Hero>(s.bytes)->bag.isNull());
}

TEST(ByName, Sheets) {
    std::vector<record::Row> rows;
    for (int32_t i = 0; i < 300; ++i) {
        auto sword = Make<Sword>();
        sword->nIdx = i;
        sword->szName = "sword";
        rows.push_back({"nIdx" + std::to_string(i), sword});
    }
    auto bytes = record::WriteRows(rows, record::InfoOf<Sword>());
    auto back = record::ReadRows(bytes, record::InfoOf<Sword>());
    ASSERT_EQ(back.size(), 300);
    EXPECT_EQ(back[299].key, "nIdx299");
    auto* sword = dynamic_cast<Sword*>(back[299].row.record());
    ASSERT_TRUE(sword);
    EXPECT_TRUE(sword->nIdx == 299 && sword->szName == "sword");

    EXPECT_EQ(record::ReadRows(record::WriteRows({}, record::InfoOf<Sword>()), record::InfoOf<Sword>()).size(), 0);
    // The rows are Swords. Asking for the base class Item is refused, and so is a single record
    // that is not a sheet, as the next line shows.
    EXPECT_THROW(record::ReadRows(bytes, record::InfoOf<Item>()), record::Error);
    EXPECT_THROW(record::ReadRows(Util::ToBinary(Make<Item>()), record::InfoOf<Item>()), record::Error);
    // The same bytes can also be read as a plain dictionary from row key to record.
    Dict<Text, Ptr<Sword>> sheet;
    EXPECT_TRUE(record::ReadByName(bytes, record::TypeOf<Dict<Text, Ptr<Sword>>>(), &sheet));
    EXPECT_EQ(sheet.size(), 300);
}

TEST(ByName, DamagedStreams) {
    auto hero = Make<Hero>();
    hero->szName = "name";
    hero->worn = Make<Item>();
    hero->bag = {hero->worn};
    hero->numbers = {1, 2};
    hero->words = {"a"};
    hero->byName = {{"a", hero->worn}};
    auto bytes = Util::ToBinary(hero);
    // Every shorter prefix must throw, even the one that lacks just the last byte, so a stream
    // without its end mark is not accepted.
    for (size_t size = 0; size < bytes.size(); ++size)
        EXPECT_THROW(Util::FromBinary<Hero>(ByteView(bytes.data(), size)), record::Error) << size;
    // Any other byte is an error or another value, never a crash or a large allocation.
    for (size_t i = 0; i < bytes.size(); ++i)
        for (int change : {0x01, 0x02, 0x08, 0x80, 0xff}) {
            auto damaged = bytes;
            damaged[i] ^= static_cast<uint8_t>(change);
            // Success and record::Error are both fine here; an exception of any other type leaves
            // the block and fails the test.
            try {
                Util::FromBinary<Hero>(damaged);
            } catch (const record::Error&) {}
        }

    auto refused = [](const char* what, const Stream& s) {
        EXPECT_THROW(Util::FromBinary<Hero>(s.bytes), record::Error) << what;
    };
    refused("missing root", Begin(1) << Tag::End);
    refused("missing object", Begin(1) << Tag::ObjectArray << 1 << 1 << Tag::Reference << 5 << Tag::End);
    refused("missing class", Begin(1) << Tag::SameClass << 1 << 3 << Tag::End);
    refused("one id twice", Begin(1) << Tag::Text << 1 << "a" << Tag::Text << 1 << "a" << Tag::End);
    // The count claims 16 GiB of numbers and none follow, so it must be refused with record::Error
    // and not by running out of memory.
    refused("huge array", Begin(1) << Tag::PlainArray << 1 << INT32_MAX << Plain::Int64 << Tag::End);
    refused("huge class", Begin(1) << Tag::ClassUntyped << 1 << "Hero" << INT32_MAX << Tag::End);
    // Here count and content agree: one short entry really stands for INT32_MAX nulls. Comparing
    // the count with the bytes that are left is therefore not enough.
    auto nulls = Begin(1);
    nulls << Tag::Class << 1 << "Hero" << 1 << "bag" << MemberKind::Object << 100;
    nulls << Tag::ObjectArray << 2 << INT32_MAX << Tag::ManyNulls << INT32_MAX << Tag::End;
    refused("nulls", nulls);
    refused("no such record", Begin(1) << uint8_t(21) << Tag::End);

    // 99,999 arrays, each the only element of the one before, closed by a null. A reader that
    // calls itself for each level without a limit would run out of stack.
    auto deep = Begin(1);
    for (int32_t i = 1; i < 100'000; ++i) deep << Tag::ObjectArray << i << 1;
    refused("nested", deep << Tag::Null << Tag::End);

    // One list of 1,000 texts, and 1,000 lists that refer to it, and so on.
    auto laughs = Begin(1);
    laughs << Tag::Class << 1 << "Hero" << 1 << "words" << MemberKind::Object << 100 << Tag::Reference << 2;
    laughs << Tag::ObjectArray << 2 << 200'000;
    for (int i = 0; i < 200'000; ++i) laughs << Tag::Reference << 3;
    laughs << Tag::Text << 3 << uint8_t(0x80) << uint8_t(0x80) << uint8_t(4);
    laughs.bytes.erase(laughs.bytes.end() - 4); // the count of the empty text
    laughs.bytes.resize(laughs.bytes.size() + 65536, 'x');
    refused("one long text again and again", laughs << Tag::End);
}
