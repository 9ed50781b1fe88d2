/*
 * Pins down the exact answers of the text, bit, enum, record and JSON helpers, above all for
 * empty, null and malformed input.
 */
#include "core/enums.h"
#include "core/util.h"
#include "record_samples.h"
#include <gtest/gtest.h>

using namespace _Preset;

TEST(Util, QueryString) {
    using Map = std::map<std::string, std::string>;
    // Parsing starts after the '?'. A piece without exactly one '=' keeps its key and gets an
    // empty value: "z=2=3" gives z with "".
    EXPECT_EQ(Util::ParseQueryString("a?x=1&y&z=2=3"), (Map{{"x", "1"}, {"y", ""}, {"z", ""}}));
    // Nothing follows the '?', which still yields one entry with an empty key.
    EXPECT_EQ(Util::ParseQueryString("x=1%20?"), (Map{{"", ""}}));
}

TEST(Util, Bits) {
    EXPECT_TRUE(Util::CheckBitAnd(5, {1, 4}));
    EXPECT_FALSE(Util::CheckBitAnd(5, {1, 2}));
    EXPECT_TRUE(Util::CheckBitOr(5, {2, 4}));
    // With no bits listed there is nothing to match, so the answer is false.
    EXPECT_FALSE(Util::CheckBitOr(0, {}));
}

TEST(Util, NamesAndPieces) {
    EXPECT_EQ(Util::GetByteCount("ab"), 2);
    EXPECT_EQ(Util::GetByteCount("한글"), 4);
    // 2 for é and 4 for the emoji: two for each UTF-16 unit outside ASCII.
    EXPECT_EQ(Util::GetByteCount("é😀"), 6);

    EXPECT_TRUE(Util::InSplitString("FM,HT", "HT", ','));
    EXPECT_FALSE(Util::InSplitString("FM,HTX", "HT", ','));
    EXPECT_TRUE(Util::InSplitString("1,12", 12, ','));
    EXPECT_TRUE(Util::InSplitString("APPLE,ONESTORE", STORE::ONESTORE, ','));
    EXPECT_TRUE(Util::InSplitString("", "", ','));
    // A null string has no pieces, while the empty one above has one empty piece.
    EXPECT_FALSE(Util::InSplitString(nullptr, "", ','));

    auto type = POST_TYPE::MSG;
    EXPECT_TRUE(Util::TryEnumConvert(20, type));
    EXPECT_EQ(type, POST_TYPE::GHEM);
    EXPECT_FALSE(Util::TryEnumConvert(19, type));
    // A failed conversion overwrites the output too: GHEM has become 0.
    EXPECT_EQ(Int(type), 0);
}

TEST(Util, ValuesByName) {
    auto part = samples::NewPart(3, "abc");
    EXPECT_EQ(Global::GetValue(*part, "nCnt", 7), 3);
    EXPECT_EQ(Global::GetValue(*part, "nNothing", 7), 7);
    // The fallback serves unknown names; a known one that can't be read as a number throws.
    EXPECT_THROW(Global::GetValue(*part, "szName", 7), record::Error);
}

TEST(Util, Json) {
    EXPECT_EQ(Util::MakeSystemChat(7, {3, 4}), "[7,3,4]");
    EXPECT_EQ(Util::MakeSystemChat(7, {"a \"b\"", true}), R"([7,"a \"b\"",true])");
    EXPECT_EQ(Util::GetGooglePurchaseToken(R"({"orderId":"x","purchaseToken":"abc"})"), "abc");
    EXPECT_EQ(Util::GetGooglePurchaseToken("{}"), "");
    EXPECT_THROW(Util::GetGooglePurchaseToken("{"), record::Error);
}
