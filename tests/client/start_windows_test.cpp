// Fade screen, tip, terms and the popup of a lost connection.
#include "player.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/tips.h"
#include "ui/disconnect_popup.h"
#include "ui/fade_screen.h"
#include "ui/tip_popup.h"

TEST_F(Hero, TheFadeScreenCountsItsStepsAndChangesItsTip) {
    auto& fade = *UI_Common_FadeScreen::Instance();
    for (int32_t n = 0; n < 10; ++n) fade.ChangeFadeImage(n); // a missing one would be in the log
    // The second round shows that Show starts afresh: the gauge was left at 0.68 by the first
    // round and must be out of sight again until progress is set.
    for (int nRound = 0; nRound < 2; ++nRound) {
        fade.Show();
        Wait(0.5);
        EXPECT_FALSE(Sees("trn_ProgressBar_Gauge_Bakground"));
        UI_Loading_Tip::Instance()->SetProgress_Gauge(0.45f);
        EXPECT_EQ(TextOf("trn_ProgressBar_Gauge_Bakground"), Lang(Say::FillingTheOil) + " | 45 %");
        UI_Loading_Tip::Instance()->SetProgress_Gauge(0.68f);
        EXPECT_EQ(TextOf("lbl_Loding_Notice"), Lang(Say::TrimmingTheWick));
    }
    std::set<std::string> tips;
    // Five readings, two seconds apart, have to bring at least three different tips. The set
    // swallows repeats, so a tip may come twice without failing the test.
    for (int i = 0; i < 5; ++i) {
        Wait(2);
        tips.insert(TextOf("lbl_LodingTip_Text"));
    }
    EXPECT_GT(tips.size(), 2u);
    ExpectFlawless("UI_Common_FadeScreen", "fade_screen");

    // The value 1 comes last because it hides the spinner that 2 has brought up. The other way
    // round, a message that hides nothing would go unnoticed.
    for (int32_t nIdx : {2, 1}) {
        Post<_Msg4Client_Loading_Spinner_SetActive>([&](auto& msg) { msg.nTargetIdx = nIdx; });
        Wait();
        EXPECT_EQ(Sees("UI_Loading_Spinner"), nIdx != 1);
    }
}

TEST_F(Hero, ALongTipScrollsAndTheNextBeginsAtItsTop) {
    Load<UI_Tip_Popup>();
    UI_Tip_Popup::SetPopup(Say::TipTitleSomethingNew, Say::TipSomethingNew);
    Wait();
    ExpectFlawless("UI_Tip_Popup", "tip");
    auto height = [this] { return Find("lbl_Tip_Text_01").transform.LocalPosition().y; };
    Drag("UI_Tip_Popup/Touch", {0, 100});
    // A text that fits has nowhere to go, so the same drag that moves the long text below must
    // leave this one at 0.
    EXPECT_EQ(height(), 0);

    std::string szLong;
    for (int i = 0; i < 30; ++i) szLong += Format("Line {0}\n", i);
    UI_Tip_Popup::SetPopup("Long", szLong);
    Wait();
    Drag("UI_Tip_Popup/Touch", {0, 100});
    EXPECT_GT(height(), 50);
    Picture("tip_long");
    // The text is replaced while the old one is still scrolled by more than 50. Without a reset
    // the new tip would open somewhere in its middle.
    UI_Tip_Popup::SetPopup("Longer", szLong + "The end");
    Wait();
    EXPECT_EQ(height(), 0);
    Tap("UI_Tip_Popup/btn_FrameWork_Button");
    EXPECT_FALSE(Sees("UI_Tip_Popup"));
}

TEST_F(Hero, TheTermsWantBothTicks) {
    const char* szApply = "UI_Condition_Popup/pref_FrameWork_Button_TypeD_Apply";
    Open("UI_Condition_Popup");
    Tap("btn_Condition_Context_ShortCut_02");
    ExpectFlawless("UI_Common_Popup", "terms_data");
    EXPECT_EQ(Message(), Lang(Say::PrivacyText)) << "what is agreed to can be read";
    Tap("btn_Condition_Context_Check_01");
    ExpectFlawless("UI_Condition_Popup", "terms");
    Resize(2400, 600);
    EXPECT_THAT(Flaws("UI_Condition_Popup"), IsEmpty()) << "in a very flat window";
    // Just the first box is ticked here, so the button answers with a message and the terms stay
    // open.
    Tap(szApply);
    EXPECT_EQ(Message(), Lang(Say::TwoTicksNeeded));
    // Closes the message, which would otherwise lie over the second box.
    Back();
    Tap("btn_Condition_Context_Check_02");
    Tap(szApply);
    EXPECT_FALSE(Sees("UI_Condition_Popup"));
    EXPECT_TRUE(Sees("UI_Save_Notice_Popup"));
}

TEST_F(Hero, ALostConnectionEndsTheGameHoweverItIsClosed) {
    // Two things change together: the first round has the disconnect type and the button, the
    // second the closed server and the back key. In the second the given text gives way to
    // LampHouseClosed and the callback is not run, yet the game ends in both.
    for (bool bByButton : {true, false}) {
        bool bCalled = false;
        const auto nType = bByButton ? ENUM_VACATION_TYPE::VACATION_TYPE_DISCONNECT
                                     : ENUM_VACATION_TYPE::VACATION_TYPE_SERVER_NOT_OPEN;
        UI_Disconnect_Popup::SetPopup(Say::Lanternguard, Say::LineGoneQuiet, nType, [&] { bCalled = true; });
        Wait();
        EXPECT_THAT(TextOf("UI_Disconnect_Popup"),
                    HasSubstr(Lang(bByButton ? Say::LineGoneQuiet : Say::LampHouseClosed)));
        ExpectFlawless("UI_Disconnect_Popup", bByButton ? "disconnect" : "");
        EXPECT_FALSE(client->engine.world.quit);
        if (bByButton)
            Tap("UI_Disconnect_Popup/btn_FrameWork_Button");
        else
            Back();
        // Reads the flag and puts it back to false in one step. Without that, the check before the
        // closing would fail in the second round.
        EXPECT_TRUE(std::exchange(client->engine.world.quit, false));
        EXPECT_EQ(bCalled, bByButton);
    }
}
