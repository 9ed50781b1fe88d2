/*
 * Checks the other forms of a record: JSON, readable text, copies by member name, and the text of
 * decimals and times. Filled supplies a record with every kind of member, and where two records
 * must be equal their binary bytes are compared, which covers all stored members at once. JSON
 * goes by the keys in the member table, so members without a key have to be handled apart.
 */
#include "core/record_forms.h"
#include "record_samples.h"
#include <gtest/gtest.h>

namespace {
using namespace samples;
using record::Error, record::FromJson, record::InfoOf, record::ToJson, record::ToText;

TEST(RecordJson, HoldsEveryMemberUnderItsKey) {
    Slot slot;
    slot.szName = "a\"ä\n";
    // Slot does not store nCnt, so "c" is absent, while a null record is still written out. Only
    // the quote and the line break are escaped; the umlaut stays as it is.
    EXPECT_EQ(ToJson(slot), R"({"n":"a\"ä\n","part":null})");

    auto all = Filled();
    auto json = ToJson(*all);
    // The long number keeps its last digit, which a double would lose. Enum keys become numbers in
    // quotes, so Colour::Red is "1", and the entries of counts keep the order they were given in.
    for (auto part : {R"("nLong":9007199254740993,"fFloat":0.1,"when":"2024-01-31T09:00:00.500000000Z","price":-12.5)",
                      R"("bytes":[1,2,255],"flags":[true,false],"numbers":[3,-1,2],"texts":["a",null,""])",
                      R"("counts":{"1099511627776":1,"-5":2},"shelves":{"low":{"1":{"c":3,"n":"three"}},"high":null})"})
        EXPECT_NE(json.find(part), std::string::npos) << part << "\n" << json;
    EXPECT_EQ(json.find("szOwn"), std::string::npos);

    all->shapes = {}; // JSON has no place for a class
    auto back = FromJson<Everything>(ToJson(*all));
    EXPECT_TRUE(back->szOwn.isNull());
    // szOwn has no key and is lost on the way, so it is put back by hand before the bytes are
    // compared.
    back->szOwn = all->szOwn;
    all->price.low = 125;
    all->price.flags = 0x80010000; // -12.5: JSON drops the last zero
    EXPECT_EQ(record::ToBytes(*back), record::ToBytes(*all));
}

TEST(RecordJson, ReadsWhatFits) {
    auto part = FromJson<Part>(R"({"unknown":[{}],"n":"x","c":"12"})"); // services send numbers as texts, too
    EXPECT_EQ(part->nCnt, 12);
    EXPECT_EQ(part->szName, "x");
    // Reads into a record that already has values: an explicit null clears the text, an absent key
    // changes nothing.
    record::FromNode(InfoOf<Part>(), *part, record::ParseJson(R"({"n":null})"));
    EXPECT_EQ(part->nCnt, 12); // a missing member stays
    EXPECT_TRUE(part->szName.isNull());
    // The digits without their sign exceed INT64_MAX, so reading them first and negating
    // afterwards would fail.
    EXPECT_EQ(FromJson<Everything>(R"({"nLong":-9223372036854775808})")->nLong, INT64_MIN);

    for (auto broken : {"", "{", "[1,]", R"({"c":1}x)", "[]", R"({"c":3000000000})", R"({"c":"abc"})", R"({"c":[]})",
                        "{\"n\":\"\xFF\"}"})
        EXPECT_THROW(FromJson<Part>(broken), Error) << broken;
    for (auto broken : {R"({"counts":{"x":1}})", R"({"counts":{"1":1,"1":2}})", R"({"numbers":5})", R"({"part":5})",
                        R"({"when":"soon"})", R"({"price":"1,5"})"})
        EXPECT_THROW(FromJson<Everything>(broken), Error) << broken;
    // A million open brackets must end in an error, not in an exhausted stack.
    EXPECT_THROW(record::ParseJson(std::string(1'000'000, '[')), Error);
}

TEST(RecordText, LeavesSecretsOut) {
    auto all = Filled();
    auto text = ToText(*all);
    EXPECT_TRUE(text.starts_with("* Everything *\n"));
    EXPECT_EQ(text.find("hidden"), std::string::npos);
    EXPECT_NE(text.find("bFlag : True\n"), std::string::npos);
    EXPECT_NE(text.find("parts : [{nCnt : 2, szName : two}, null]\n"), std::string::npos) << text;
    // A message prints its number from the MESSAGE line as CMD, ahead of its own members.
    SM_Ask answer;
    answer.nAnswer = 42;
    EXPECT_EQ(ToText(answer), "SM_Ask\nCMD : 410101\nnAnswer : 42\n");
}

TEST(RecordForms, CopyByNameAndReset) {
    Wheel wheel;
    wheel.nCnt = 5;
    wheel.szName = "w";
    wheel.fSize = 1;
    Part part;
    // Part has no fSize, so that member of the wheel is passed over.
    record::CopyByName(part, wheel);
    EXPECT_EQ(record::ToBytes(part), record::ToBytes(*NewPart(5, "w")));
    Slot slot, other;
    slot.part = Make<Part>();
    record::CopyByName(other, slot);
    EXPECT_EQ(other.part, slot.part); // records are shared
    record::Reset(InfoOf<Wheel>(), wheel);
    EXPECT_EQ(record::ToBytes(wheel), record::ToBytes(Wheel()));
}

TEST(RecordForms, DecimalsAndTimes) {
    // The last value is 2^96 - 1, the largest a 96-bit decimal holds; one more is refused below.
    for (auto text : {"0", "-12.50", "0.05", "79228162514264337593543950335"})
        EXPECT_EQ(ToText(record::ParseDecimal(text)), text);
    // The top bit of the flags is the sign and the 2 in 0x80020000 the number of decimal places:
    // 1250 with two places is 12.50.
    EXPECT_EQ(record::ParseDecimal("-12.50"), (Decimal{0x80020000, 0, 1250, 0}));
    for (auto text : {"", "-", "1e5", "1.2.3", "79228162514264337593543950336"})
        EXPECT_THROW(record::ParseDecimal(text), Error) << text;

    // A time without a zone is taken as UTC.
    EXPECT_EQ(record::ParseDateTime("2024-01-31 09:00:00"), (DateTime{1'706'691'600, 0}));
    EXPECT_EQ(record::ParseDateTime("1970-01-01"), DateTime());
    for (auto text : {"0001-01-01T00:00:00Z", "2024-02-29T23:59:59.000000100Z"})
        EXPECT_EQ(ToText(record::ParseDateTime(text)), text);
    for (auto text : {"", "2024-13-01", "2024-01-31T09:00:00 x"})
        EXPECT_THROW(record::ParseDateTime(text), Error) << text;
}
}
