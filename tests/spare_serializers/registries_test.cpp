/*
 * Checks how messages and single values are turned into bytes and back with the registered
 * records. A message is wrapped in an envelope and must come out with its type and content. The
 * formatters write at a given place in a shared buffer and report how many bytes they used, which
 * tells the caller where the next value begins.
 */
#include "core/by_name.h"
#include "core/enums.h"
#include "core/envelope.h"
#include "records/account_messages.h"
#include "spare_serializers/formatter.h"
#include "spare_serializers/registries.h"
#include <gtest/gtest.h>

namespace {
using namespace _Preset;

TEST(Registries, AnEnvelopeKeepsItsMessage) {
    auto& records = FormatterInitializer::Register();
    auto request = Make<CM_K7_Req_NickNameCheck>();
    request->szNickName = "abc";
    auto bytes = Util::ToBinary(Make<_PacketBox>(request), &records);
    auto back = Util::FromBinary<_PacketBox>(bytes, &records);
    ASSERT_TRUE(back && back->GetData<CM_K7_Req_NickNameCheck>());
    EXPECT_EQ(back->GetData<CM_K7_Req_NickNameCheck>()->szNickName, "abc");

    EXPECT_TRUE(InfozLib::FormatterInitializer::Register().Find("ItemInfo"));
    EXPECT_FALSE(records.Find("ItemInfo")); // no list can make what is in another
}

TEST(Formatter, ValuesInALargerBuffer) {
    Bytes buffer(12, 7);
    // Four bytes from position 10 don't fit into 12, so two are overwritten and the buffer grows
    // to 14. -2 is stored lowest byte first, as FE FF FF FF.
    EXPECT_EQ(Formatter<NATION>::Serialize(buffer, 10, NATION(-2)), 4u);
    EXPECT_EQ(buffer, (Bytes{7, 7, 7, 7, 7, 7, 7, 7, 7, 7, 0xFE, 0xFF, 0xFF, 0xFF}));
    EXPECT_EQ(Formatter<NATION>::GetLength(), 4u);

    auto at = buffer.size();
    auto request = Make<CM_K7_Req_NickNameCheck>();
    request->szNickName = "abc";
    auto size = Formatter<CM_K7_Req_NickNameCheck>::Serialize(buffer, at, request);
    EXPECT_EQ(buffer.size(), at + size);
    // A message has no fixed length, as its text can vary.
    EXPECT_FALSE(Formatter<CM_K7_Req_NickNameCheck>::GetLength());

    buffer.push_back(7); // what comes next
    size_t taken = 0;
    EXPECT_EQ(Formatter<CM_K7_Req_NickNameCheck>::Deserialize(buffer, at, taken)->szNickName, "abc");
    // The size counts only the message, not the extra byte behind it.
    EXPECT_EQ(taken, size);
    EXPECT_EQ(Formatter<NATION>::Deserialize(buffer, 10, taken), NATION(-2));
    EXPECT_THROW(Formatter<NATION>::Deserialize(buffer, buffer.size() + 5, taken), record::Error);
}
}
