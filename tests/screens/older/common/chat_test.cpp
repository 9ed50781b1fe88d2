/*
 * Feeds chat lines to the strip and the popup as answers from the room, and checks what they show
 * and what they send. Lines are kept outside the windows, so one that opens later still shows what
 * was heard before.
 */
#include "older.h"
#include "screens/older/common/chat.h"
#include "tables/infoz_mgr.h"
#include "tables/strings.h"
#include "texts/account.h"

class OlderChat : public Older {
protected:
    // Plays a line from the room. The speaker's name begins with a markup tag, which must appear
    // as plain text.
    void Hear(const std::string& szChat, CHAT_TYPE nType = CHAT_TYPE::NORMAL, ERRCODE nCode = ERRCODE::SUCCESS) {
        Answer<SM_K7_Req_Chat>([&](auto& msg) {
            msg.nErrCode = nCode;
            msg.szChat = szChat;
            msg.nChatType = nType;
            msg.pcinfo = Make<_MicroPCInfo>();
            msg.pcinfo->szNickName = "[b]Ada";
        });
    }
    void Say(const char* szChat) {
        Type("trn_Chatting_Input", szChat);
        Tap("btn_Chatting_Send");
    }
};

TEST_F(OlderChat, TheStripShowsTheLastFiveAsTheyWereWritten) {
    Load<UI_AirField_ChattingList>().Show();
    for (auto* szChat : {"one", "two", "three"}) Hear(szChat);
    EXPECT_EQ(FindAll("lbl_Chatting_Message").size(), 3);
    for (auto* szChat : {"four", "five", "[ff0000]six"}) Hear(szChat, CHAT_TYPE::FLEET);
    // A refused line must not take one of the five places.
    Hear("refused", CHAT_TYPE::NORMAL, ERRCODE::FAIL_CASH);
    EXPECT_EQ(TextOf("pref_AirField_Chatting_ListItem0"), "[b]Ada | [ff0000]six");
    // Here the newest line is on top; the popup below puts it last.
    EXPECT_EQ(TextOf("pref_AirField_Chatting_ListItem4"), "[b]Ada | two");
    EXPECT_THAT(*Find("pref_AirField_Chatting_ListItem0/lbl_Chatting_Message").Get<UILabel>()->text,
                testing::StartsWith("[9AD0A0]"));
}

TEST_F(OlderChat, ThePopupShowsAndSpeaksInTheChosenChannel) {
    for (int i = 0; i < 10; ++i) Hear(Format("Line {0}", i), i == 9 ? CHAT_TYPE::FLEET : CHAT_TYPE::NORMAL);
    Open("UI_Chatting_Popup");
    EXPECT_EQ(TextOf("pref_Chatting_Popup_ListItem00"), "[b]Ada | Line 2");
    ExpectFlawless("UI_Chatting_Popup", "older_chat");

    Tap("btn_SubTab2");
    EXPECT_EQ(TextOf("lbl_Chatting_Message"), "Line 9");
    InfozMgr::Instance().Add<ProhibitionChat>(9001).szPohibChat = "turnip";
    // A space inside the forbidden word does not get it past the check.
    Say("tur nip");
    EXPECT_EQ(Message(), Lang(Say::NotInFrontOfLanterns));
    EXPECT_FALSE(Sent<CM_K7_Req_Chat>());
    Say("Hello");
    ASSERT_TRUE(Sent<CM_K7_Req_Chat>());
    EXPECT_EQ(Sent<CM_K7_Req_Chat>()->nChatType, CHAT_TYPE::FLEET);

    Tap("btn_SubTab3");
    // Channel 3 can be read but offers no input.
    EXPECT_FALSE(Sees("trn_Chatting_Input"));
    Back();
    Open("UI_Chatting_Popup");
    EXPECT_EQ(FindAll("lbl_Chatting_Message").size(), 8);
}

TEST_F(OlderChat, AWhisperGoesToItsPartner) {
    Open("UI_Chatting_Popup");
    auto& bar = *Find("UI_AirField_Chatting").Get<UI_AirField_Chatting>();
    auto pPartner = Make<_PCSimpleInfo>();
    pPartner->nPilotIdx = 7;
    // The partner must be set first, as the whisper is addressed to his index.
    bar.SetPCSimpleInfo(pPartner, ENUM_CHAT_TYPE::CHAT_TYPE_WHISPER);
    Say("Psst");
    ASSERT_TRUE(Sent<CM_K7_Req_Whisper>());
    EXPECT_EQ(Sent<CM_K7_Req_Whisper>()->nToPilotIdx, 7);
}
