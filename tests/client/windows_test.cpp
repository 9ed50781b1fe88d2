// What all windows share: the stack, the blind, the back key, the message box.
#include "app/messages/battle.h"
#include "player.h"
#include "service/settings.h"
#include "texts/common.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

using Windows = Hero;

TEST_F(Windows, TheMessageBoxAsksOrTells) {
    std::string szTrace;
    // Makes a callback that adds its word to the trace. The word is captured by copy because the
    // parameter is gone when a button is pressed later; the trace is captured by reference so that
    // all callbacks write into the same string.
    auto note = [&](const char* szWhat) { return [=, &szTrace] { szTrace += szWhat; }; };
    UI_Common_Popup::SetPopup(Say::Lanternguard, "lost", note("first "));
    // This box takes the place of the one before. One tap clears the screen, and "first " never
    // gets into the trace.
    UI_Common_Popup::SetPopup(Say::Lanternguard, Say::NotEnoughGlimmer, note("yes "), note("no "));
    Wait();
    ExpectFlawless("UI_Common_Popup", "message_box");
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    EXPECT_FALSE(Sees("UI_Common_Popup") || Sees("trn_Common_Panel_Blind"));

    UI_Common_Popup::SetPopup(Say::Lanternguard, Say::NotEnoughGlimmer, note("yes "), note("no "));
    Back(); // a question stays unanswered
    UI_Common_Popup::SetPopup(Say::Lanternguard, Say::NotEnoughGlimmer, {}, note("good "));
    Back(); // the only button is pressed
    EXPECT_EQ(szTrace, "yes good ");
    // Both back keys so far were used up by a box. With none open, the next one asks for the
    // pause.
    EXPECT_FALSE(Last<_Msg4Client_InGame_DoPause>());
    Back();
    EXPECT_TRUE(Last<_Msg4Client_InGame_DoPause>());

    UI_Common_Popup::Choose("left or right", {"Left", note("left ")}, {"Right", note("right ")});
    Wait();
    EXPECT_THAT(TextOf("UI_Common_Popup"), testing::AllOf(HasSubstr("Left"), HasSubstr("Right"), Not(HasSubstr("OK"))));
    // Unlike a second SetPopup, Tell does not discard the open choice but goes in front of it
    // until it is closed.
    UI_Common_Popup::Tell("something else");
    Wait();
    EXPECT_EQ(Message(), "something else");
    Back(); // the choice has come back, and this is its first answer
    EXPECT_EQ(szTrace, "yes good left ");

    // The address is there in both rounds, so bIsQuit alone decides whether the button shows.
    World::Current()->Service<ServiceSettings>()->moreGamesAddress = "https://more.example";
    for (bool bIsQuit : {true, false}) {
        UI_Common_Popup::SetPopup(Say::Lanternguard, "that was it", note("quit "), {}, bIsQuit);
        Wait();
        EXPECT_EQ(Sees("btn_Common_MoreGame"), bIsQuit);
        Back();
    }

    UI_Common_Popup::SetErrorPopup(ERRCODE::SUCCESS);
    Wait();
    EXPECT_EQ(Message(), "");
    UI_Common_Popup::SetErrorPopup(ERRCODE::FAIL_CASH);
    Wait();
    EXPECT_NE(Message(), "");
}
