// The player on the road from the title, with the real sign-in.
#pragma once
#include "app/neighbours.h"
#include "player.h"
#include "ui/fade_screen.h"

// The steps are to be called in the order of the road: Start, AcceptTerms, AcceptNotice, the
// skipped story, then Create or GoOn. The helpers wait for what they open, so the next step finds
// its window.
class Road : public Player {
protected:
    bool bWithBattle = false; // else the road ends where the battle's scene would begin

    // Set bWithBattle before this call. Without it the battle's scene is replaced by one that just
    // lifts the fade and turns the escape button on again.
    void Start() {
        Launch([this](Client&) {
            if (!bWithBattle)
                neighbours.scenes[ENUM_SCENE_MGR::SCENE_MGR_IN_GAME] = [](int32_t, int32_t) {
                    UI_Common_FadeScreen::Instance()->Hide();
                    Post<_Msg4Client_Enable_EscapeButton>([](auto& msg) { msg.bEnabled = true; });
                };
        });
    }
    // Looks for the path for up to the given seconds and returns false if it never came. The extra
    // Wait lets a window that has just appeared settle before it is tapped.
    bool Comes(const char* szPath, double seconds = 10) {
        const bool bCame = WaitUntil([&] { return Sees(szPath); }, seconds);
        Wait();
        return bCame;
    }
    // Expects a save whose terms are already accepted, since it waits for the choice of a hero and
    // accepts nothing on the way. A failed ASSERT leaves this method only; the calling test runs
    // on.
    void Restart() {
        Quit();
        Start();
        ASSERT_TRUE(Comes("UI_Character_Select"));
    }
    void AcceptTerms() {
        ASSERT_TRUE(Comes("UI_Condition_Popup"));
        Tap("UI_Condition_Popup/pref_FrameWork_Button_TypeD_Apply_All");
        ASSERT_TRUE(Comes("UI_Save_Notice_Popup"));
    }
    void AcceptNotice() {
        Tap("UI_Save_Notice_Popup/btn_Check");
        Tap("UI_Save_Notice_Popup/pref_FrameWork_Button_TypeD_Apply");
    }
    void FirstStart() { // as far as the choice of a hero
        Start();
        AcceptTerms();
        AcceptNotice();
        Tap("btn_IntroSkip");
    }
    // Uses the third place, so that place must still be free. It stays free until the save holds
    // three heroes.
    void Create(const char* szName, const char* szClass = "Warrior") {
        Tap("btn_Character_Create03");
        Tap(Format("btn_Character_{0}", szClass));
        Type("spr_NicKname_Bar", szName);
        Tap("UI_Character_Create/pref_FrameWork_Button_TypeD");
        Wait(1);
    }
    void GoOn() {
        Tap("UI_Character_Select/pref_FrameWork_Button_TypeD");
        Wait(1);
    }
    void Yes() {
        Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
        Wait();
    }
    int32_t AutoCheck() const { return client->settings.GetInt("KVR7.Login.AutoCheck"); }
};
