/*
 * Walks the road from the title to the battle with the real sign-in: terms, notice, story, choice
 * and creation of a hero. The helpers of Road do the steps that a test takes for granted, and a
 * restart on the same folder shows what was saved. Most tests end where the battle would begin;
 * one lets the hero really fight.
 */
#include "road.h"
#include "tables/guides.h"
#include "texts/account.h"
#include "texts/hud.h"

TEST_F(Road, FromAnEmptyFolderToAHeroAndBackToHim) {
    Start();
    ASSERT_TRUE(Comes("UI_Account_Login"));
    Picture("title");
    EXPECT_THAT(Flaws("UI_Login_Frame"), IsEmpty());
    AcceptTerms();
    ExpectFlawless("UI_Save_Notice_Popup", "save_notice");
    TapAt("UI_Save_Notice_Popup/pref_FrameWork_Button_TypeD_Apply");
    Back();
    ASSERT_TRUE(Sees("UI_Save_Notice_Popup")) << "it wants its tick";
    AcceptNotice();
    Tap("btn_IntroSkip");
    ExpectFlawless("UI_Character_Select", "hero_select_empty");

    // With no hero in the save, the button to go on opens the creation of one.
    Tap("UI_Character_Select/pref_FrameWork_Button_TypeD");
    EXPECT_NE(TextOf("lbl_Nickname_Text"), "") << "a name is offered";
    Tap("btn_Character_Create_Back");
    EXPECT_FALSE(Sees("UI_Condition_Popup") || Sees("UI_Character_Create"));
    Tap("btn_Character_Create01");
    Tap("btn_Character_Wizard");
    Wait(1);
    ExpectFlawless("UI_Character_Create", "hero_create");
    // A single letter is too short for a name: a message comes and nobody is logged in.
    Type("spr_NicKname_Bar", "M");
    Tap("UI_Character_Create/pref_FrameWork_Button_TypeD");
    EXPECT_NE(Message(), "");
    EXPECT_FALSE(my().bIsLogin);
    // The brackets must survive as plain letters of the name, both in the list of heroes and in
    // the hero's data.
    Type("spr_NicKname_Bar", "Mira [b]");
    Tap("UI_Character_Create/pref_FrameWork_Button_TypeD");
    Wait(1);
    EXPECT_EQ(Last<_Msg4Client_SceneChange>()->nSceneIdx, ENUM_SCENE_MGR::SCENE_MGR_IN_GAME);
    EXPECT_FALSE(Sees("UI_Login_Frame"));
    EXPECT_EQ(my().pcinfo->dicEquipped->equippedPlaneItem()->nInfoIdx, 43);
    EXPECT_GT(req().nHeroNumber(), 0);
    EXPECT_EQ(AutoCheck(), 3);
    EXPECT_GE(my().pcinfo->szLoginKey.size(), 32u);

    // The second start goes straight to the choice of a hero, so neither the terms nor the notice
    // may be asked for again.
    Restart();
    EXPECT_EQ(TextOf("btn_Character_01"), "Mira [b] | " + Lang(Say::LevelOfHero, 1));
    EXPECT_THAT(TextOf("trn_Character_Info"), HasSubstr(Format("{0} | {1} | 0 | {2}", Lang(Say::Wizard),
                                                               Lang(Say::StageOfHero), Lang(Say::HeroPower))));
    GoOn();
    EXPECT_EQ(my().pcinfo->szNickName, "Mira [b]");
    EXPECT_EQ(Last<_Msg4Client_SceneChange>()->nSceneIdx, ENUM_SCENE_MGR::SCENE_MGR_IN_GAME);
}

TEST_F(Road, TapsAloneLeadToAFightingHeroAndOneTapBackToHim) {
    bWithBattle = true;
    bOnline = false; // without even the home services
    // Proves a fight by its yield: once the event window is out of the way, the amount must rise
    // without another tap. The starting amount is read after that window is closed, so only a
    // later gain counts.
    auto fights = [&] {
        if (Comes("UI_Event")) Tap("UI_Event/btn_Close");
        const auto nGhem = K7DAziMgr::GetMyGhem();
        return WaitUntil([&] { return K7DAziMgr::GetMyGhem() > nGhem; });
    };
    FirstStart();
    Create("Anna");
    EXPECT_TRUE(fights());
    Picture("first_battle");
    Restart();
    GoOn();
    EXPECT_TRUE(fights());
}

TEST_F(Road, ADoubleClickOnGoOnLeavesTheChoiceOfAHeroOpen) {
    FirstStart();
    // The pixel is worked out while the button can still be found, because the later touches hit
    // the same spot with another window on top.
    const vec2 at = PixelOf(Find("UI_Character_Select/pref_FrameWork_Button_TypeD"));
    Touch(at, at);
    // The first touch opens the creation, and this one lands where its own button appears. It must
    // not create a hero; the touch a second later does.
    Touch(at, at);
    Wait(1);
    EXPECT_TRUE(Sees("UI_Character_Create"));
    Touch(at, at); // "Set out" lies there
    Wait(1);
    EXPECT_FALSE(Sees("UI_Character_Create"));
}

TEST_F(Road, WhoQuitsAtTheTermsIsAskedAgain) {
    Start();
    ASSERT_TRUE(Comes("UI_Condition_Popup"));
    // Quitting with the terms unanswered must not be saved as consent.
    Quit();
    Start();
    EXPECT_TRUE(Comes("UI_Condition_Popup"));
}

TEST_F(Road, TheStoryTellsItsLinesInStepAndEndsByItself) {
    Start();
    AcceptTerms();
    AcceptNotice();
    const double fBegin = Clock::GameTime();
    for (auto* pRow : InfozLib::Sheet<VDLIntroInfo>()) {
        // Waits for the middle of each line, counted from the beginning of the story. A line from
        // 4 to 8 is read at 6, and the time already gone is taken off, so small delays do not add
        // up.
        Wait(fBegin + (pRow->fScriptStart + pRow->fScriptEnd) / 2 - Clock::GameTime());
        EXPECT_EQ(TextOf("lbl_Intro_Script"), Lang(pRow->nScriptIdx));
        EXPECT_THAT(Flaws("UI_Intro_Scene"), IsEmpty());
        Picture(Format("story_{0:D2}", pRow->nIdx));
    }
    ASSERT_TRUE(Comes("UI_Character_Select"));
    // Left alone, the whole story takes 51 seconds, give or take half a second.
    EXPECT_NEAR(Clock::GameTime() - fBegin, 51, 0.5);
    EXPECT_FALSE(Sees("UI_Intro_Scene") || Sees("Story_SetPiece(Clone)"));
}

TEST_F(Road, ThreeHeroesFillTheSave) {
    FirstStart();
    for (auto* szClass : {"Warrior", "Paladin", "Wizard"}) {
        Create(Format("Old {0}", szClass).c_str(), szClass);
        // Each new hero enters the game, so the restart is needed to get back to the choice.
        Restart();
    }
    // With three heroes the save is full, and the place for a new one is gone.
    EXPECT_FALSE(Sees("btn_Character_Create03"));
    // The places follow the order of creation, so the Paladin, made second, stands at 02.
    Tap("btn_Character_02");
    EXPECT_TRUE(Sees("UI_Character_Select/Hero_Paladin"));
    ExpectFlawless("UI_Character_Select", "hero_select");
    GoOn();
    EXPECT_EQ(my().pcinfo->szNickName, "Old Paladin");
}
