/*
 * Changes settings in the options window by taps and checks them at three places: in the window,
 * in the game's live values and, after a restart, in what was saved. Each test starts with the
 * window open, and Reopen restarts the game to tell a saved value from one that merely lives in
 * memory. Volumes need the confirm button to last, while switches and the language are kept
 * without it. Codes and the guest's sign-in are judged by the message that they bring up.
 */
#include "app/option_value_mgr.h"
#include "app/sound_mgr.h"
#include "player.h"
#include "texts/account.h"
#include "texts/shop.h"

class Options : public Hero {
protected:
    void SetUp() override {
        Begin();
        Open("UI_Option_Popup");
    }
    void Reopen() {
        Restart();
        Open("UI_Option_Popup");
    }
    void Press(const char* szRow, const char* szButton) {
        Tap(Format("pref_Option_Popup_ListItem{0}/pref_FrameWork_Button_TypeC_{1}", szRow, szButton));
    }
    // Gives back the message that the code brings up, after a wait of 1.1 seconds for the answer.
    // The result is empty if no message came.
    std::string Redeem(const char* szCode) {
        Type("spr_Coupon_Input", szCode);
        Tap("btn_Coupon_Confirm");
        Wait(1.1);
        return Message();
    }
};

TEST_F(Options, AVolumeActsAtOnceAndLastsOnlyWithOK) {
    ExpectFlawless("UI_Option_Popup", "options");
    EXPECT_THAT(TextOf("UI_Option_Popup"), Not(HasSubstr("a test's key")));
    // The order of the two rounds matters. Closing comes first and must bring back the 0.3 of the
    // start; had OK come first, the louder value would be the saved one and the check for 0.3
    // would fail.
    for (auto [szLeave, bLasts] : {std::pair{"btn_Close", false}, {"pref_FrameWork_Button_TypeD_Confirm", true}}) {
        Drag("pref_Option_Popup_ListItem00/trn_FrameWork_Slider", {90, 0});
        const float fLoud = OptionValueMgr::fBGMVolume();
        EXPECT_NEAR(fLoud, 0.8f, 0.1f);
        EXPECT_EQ(SoundMgr::Instance()->BackGroundMusicVolume, fLoud);
        // Muting and unmuting must return to the dragged value, because the round with OK expects
        // exactly that value after the restart.
        Press("00", "Toggle");
        EXPECT_EQ(OptionValueMgr::fBGMVolume(), 0);
        Press("00", "Toggle");
        Tap(Format("UI_Option_Popup/{0}", szLeave));
        Reopen();
        EXPECT_EQ(OptionValueMgr::fBGMVolume(), bLasts ? fLoud : 0.3f);
    }
    Press("01", "Toggle");
    Tap("pref_FrameWork_Button_TypeD_Confirm");
    Reopen();
    Press("01", "Toggle");
    // After a restart with the volume saved as 0, the earlier level is no longer known, so the
    // check asks for any sound at all and not for a certain value.
    EXPECT_GT(OptionValueMgr::fEffectVolume(), 0) << "it comes back though its place is forgotten";
}

TEST_F(Options, SwitchesShowAndChangeTheHerosSave) {
    // Pairs the name of a row with the state in the hero's save that it switches. Row 07 stands
    // for a number, not a flag: it counts as on when the limit is 30.
    const std::pair<const char*, std::function<bool()>> rows[] = {
        {"06", [] { return my().IsMercenaryRespawnPotionAuto(); }},
        {"07", [] { return my().GetHPPotionAutoUseHPCfg() == 30; }},
        {"08", [] { return my().IsExpPotionAuto(); }},
        {"09", [] { return my().IsAtkBuffPotionAuto(); }},
        {"_AutoSave", [] { return my().IsAutoSave(); }}};
    for (auto& [szRow, isOn] : rows) {
        SCOPED_TRACE(szRow);
        // The row's name is captured as a copy of its own because C++17 does not let a lambda
        // capture a structured binding by name.
        auto showsOn = [&, szRow = szRow] {
            return Sees(Format(
                "pref_Option_Popup_ListItem{0}/pref_FrameWork_Button_TypeC_On/trn_FrameWork_Button_Select", szRow));
        };
        // The first comparison takes the state as it finds it, on or off; what matters is that
        // window and save agree.
        EXPECT_EQ(showsOn(), isOn());
        Press(szRow, "Off");
        EXPECT_FALSE(isOn() || showsOn());
        Press(szRow, "On");
        Reopen();
        // On is checked after a restart, so it has to come from the save, whereas off was checked
        // in the running game.
        EXPECT_TRUE(isOn() && showsOn());
    }
}

TEST_F(Options, ALanguageComesAtOnceAndStays) {
    Press("05", "Toggle");
    EXPECT_THAT(TextOf("UI_Option_Nation_Select/Rows"), testing::StartsWith("English | Deutsch"));
    // The list of languages must fit a wide, low window as well as a higher one.
    for (int nHeight : {720, 900}) {
        Resize(1600, nHeight);
        EXPECT_THAT(Flaws("UI_Option_Nation_Select"), testing::IsEmpty()) << nHeight;
    }
    Picture("options_language");
    // Rows count from 00, so 01 is the second language, Deutsch.
    Tap("pref_NationSelect_FlagIcon_ListItem01");
    // The window behind the list must change its words at once, without being opened again.
    EXPECT_THAT(TextOf("trn_Option_OptionList"), HasSubstr("Sprache | Deutsch"));
    Reopen();
    EXPECT_THAT(TextOf("UI_Option_Popup"), HasSubstr("Einlösen"));
}

TEST_F(Options, CodesAreAnswered) {
    Skip(100 * 86400); // into the year in which the codes begin
    EXPECT_EQ(Redeem("  "), "");
    // The blanks around the code are dropped: the bare "lantern" that follows is refused as used,
    // so both count as the same code.
    EXPECT_EQ(Redeem(" lantern "), Lang(Say::CodeWasGood));
    EXPECT_EQ(Redeem("lantern"), Lang(Say::CodeHasBeenUsed));
    // A code that exists but is not valid at this time gets a different answer from one that
    // nobody knows.
    EXPECT_EQ(Redeem("FIRSTFROST"), Lang(Say::CodeNotGoodNow));
    EXPECT_EQ(Redeem("x"), Lang(Say::NobodyKnowsThatCode));
}

TEST_F(Options, AGuestSignsInHereAndHearsThatThereAreNoAchievements) {
    Tap("btn_Option_Shortcuts_Achievemnets");
    EXPECT_EQ(Message(), Lang(Say::NoServiceForAchievements));
    Tap("btn_Option_Account_Linked_Google");
    Wait();
    EXPECT_EQ(Message(), Lang(Say::YourAccountIsLinked));
    // Once the account is linked, the button for linking it has to go.
    EXPECT_FALSE(Sees("btn_Option_Account_Linked_Google"));
    Tap("UI_Option_Popup/pref_FrameWork_Button_TypeD_Save");
    EXPECT_TRUE(Sees("UI_Save_Popup/pref_FrameWork_Button_TypeD_Save/btn_FrameWork_Button"));
}
