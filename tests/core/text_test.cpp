/*
 * Checks the text helpers: filling patterns, naming enum values, splitting, parsing numbers and
 * decoding UTF-8. None of them throws on the bad input tried here. Format leaves a slot it cannot
 * fill in the text, ParseNumber returns no value, and TakeChar yields a replacement mark.
 */
#include "core/text.h"
#include <gtest/gtest.h>

namespace game {
// CASH follows GHEM without a value of its own and so is 2, the same as MONEY.
ENUM(PRICE, GHEM = 1, CASH, IAP = 10, MONEY = 2, DEBT = -1);
}
using game::PRICE;

TEST(Text, FormatNumbers) {
    // D pads with zeros but does not cut, so 123 stays 123 under D2. A value that rounds to zero
    // loses its minus, as -0.4 shows.
    struct {
        const char* pattern;
        FormatArg arg;
        const char* expected;
    } cases[] = {
        {"{0}", 1234567, "1234567"},
        {"{0}", INT64_MIN, "-9223372036854775808"},
        {"Lv.{0:D2}", 7, "Lv.07"},
        {"{0:D2}", 123, "123"},
        {"{0:D4}", -5, "-0005"},
        {"{0:00}", 5, "05"},
        {"{0:#,##0}", 0, "0"},
        {"{0:#,##0}", 999, "999"},
        {"{0:#,##0}", -1234567, "-1,234,567"},
        {"{0:#,##0}", 1234.5, "1,235"},
        {"{0:n0}", 12345, "12,345"},
        {"{0:N2}", 1234.5f, "1,234.50"},
        {"{0:n0}", -0.4, "0"},
        {"{0:0.0}%", 12.25, "12.3%"}, // halves go away from zero
        {"{0:0.0}%", 99.96f, "100.0%"},
        {"{0:0.0}", 3, "3.0"},
        {"{0:0.##}", 1.5f, "1.5"},
        {"{0:0.##}", 0.005, "0.01"},
        {"{0:0.##}", 0.004, "0"},
        {"{0:#.##}", 0.5, ".5"},
        {"{0:#.##}", 0, ""},
        {"{0:#.##}", 12.0, "12"},
        {"{0}", 0.1f, "0.1"},
        {"{0}", -1.0, "-1"},
        {"{0}", 1234567.9f, "1234568"},
        {"{0}", 1e10f, "1E+10"},
        {"{0}", 0.0001, "0.0001"},
        {"{0}", -0.0000125, "-1.25E-05"},
        {"{0:0.0}", std::nan(""), "NaN"},
    };
    for (auto& c : cases) EXPECT_EQ(Format(c.pattern, c.arg), c.expected) << c.pattern;
}

TEST(Text, FormatPatterns) {
    // Slots go by index, in any order and more than once, and a "%s" in an argument is plain text.
    EXPECT_EQ(Format("{1:D2}:{0:D2} {2} {3}{3}", 5, 12, true, std::string("%s")), "12:05 True %s%s");
    // An enum value appears as its name, but as its number once a digit pattern is given.
    EXPECT_EQ(Format("{0} {1:D2}", PRICE::IAP, PRICE::CASH), "IAP 02");
    EXPECT_EQ(Format("{0}", PRICE(77)), "77");
    EXPECT_EQ(Format("{{{0}}}", 1), "{1}");
    EXPECT_EQ(Format("[{0}]", static_cast<const char*>(nullptr)), "[]");
    // What can't be filled in stays.
    for (auto* broken : {"{", "a{", "{}", "{x}", "{1}", "{-1}", "{0", "{0:", "{0:D", "{0x}", "{0:yy}", "{0:0.0.0}",
                         "{0:D99999999999}", "{99999999999999999999}", "}"})
        EXPECT_EQ(Format(broken, 5), broken);
    // D2 does not apply to a fraction and there is no argument 9, yet the last slot is still
    // filled.
    EXPECT_EQ(Format("{0:D2} {9} {0}", 1.5), "{0:D2} {9} 1.5");
}

TEST(Text, EnumNames) {
    EXPECT_EQ(EnumName(PRICE::GHEM), "GHEM");
    EXPECT_EQ(EnumName(PRICE::MONEY), "CASH"); // the first of two names
    EXPECT_EQ(EnumName(PRICE::DEBT), "DEBT");
    EXPECT_EQ(EnumName(PRICE(0)), "");
}

TEST(Text, SplitAndParse) {
    EXPECT_EQ(Split("1,,3", ','), (std::vector<std::string>{"1", "", "3"}));
    // Empty input gives one empty part, not none.
    EXPECT_EQ(Split("", ','), std::vector<std::string>{""});
    EXPECT_EQ(Split("a,", ','), (std::vector<std::string>{"a", ""}));
    // Only ASCII letters are lowered; the umlaut keeps its case.
    EXPECT_EQ(ToLower("Dir/ÄFile.TXT"), "dir/Äfile.txt");

    EXPECT_EQ(ParseNumber<int32_t>(" -12 "), -12);
    EXPECT_EQ(ParseNumber<int32_t>("+7"), 7);
    EXPECT_EQ(ParseNumber<float>("1.5"), 1.5f);
    EXPECT_EQ(ParseNumber<int64_t>("9223372036854775807"), INT64_MAX);
    // The whole text must be one number within the range of the type; 2147483648 is one above
    // INT32_MAX.
    for (auto* text : {"", " ", "+", "+-1", "1x", "1 2", "abc", "1.5", "2147483648"})
        EXPECT_EQ(ParseNumber<int32_t>(text), std::nullopt) << text;
}

TEST(Text, TakeChar) {
    // TakeChar removes what it read from the front of the view, so even broken bytes must be
    // consumed for this loop to end.
    auto walk = [](std::string_view text) {
        std::u32string out;
        while (!text.empty()) out += TakeChar(text);
        return out;
    };
    EXPECT_EQ(walk("aé한😀"), U"aé한😀");
    EXPECT_EQ(walk("a\xff"
                   "b"),
              U"a\ufffdb");
    EXPECT_EQ(walk("\xed\x95"), U"\ufffd"); // cut off
    // The cut-off character must not swallow the letter after it.
    EXPECT_EQ(walk("\xed\x95"
                   "a"),
              U"\ufffda");
    EXPECT_EQ(walk("\xc0\x80"), U"\ufffd\ufffd");           // longer than need be
    EXPECT_EQ(walk("\xed\xa0\x80"), U"\ufffd\ufffd\ufffd"); // half a pair
}
