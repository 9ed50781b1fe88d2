/*
 * Checks the popups around a hero's progress: VIP grade, promotion, change of name, level-up and
 * medals. The tests bring the hero into a state by cheats, edited table rows or posted messages,
 * then tap and compare the window's text with the hero's data. Several taps are meant to do
 * nothing, and those are checked by an unchanged title or an empty message.
 */
#include "player.h"
#include "records/account_messages.h"
#include "records/hero_messages.h"
#include "records/items.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/quests.h"
#include "texts/account.h"
#include "texts/quests.h"

class AccountPopups : public Hero {};

TEST_F(AccountPopups, VIPShowsTheWayToTheNextGradeAndPagesWithinBounds) {
    Cheat("::cash 100");
    // The gauge counts what is spent, not what is owned: 50 of the 100 are used, which shows as 50
    // / 200 and fills 0.25 of the bar.
    my().UseCash(50);
    Open("UI_VIP_Popup");
    EXPECT_EQ(TextOf("lbl_VIP_Level_Now"), Lang(Say::PresentVIPRank, 1));
    EXPECT_EQ(TextOf("lbl_VIP_Gague"), "50 / 200");
    EXPECT_FLOAT_EQ(Find("spr_VIP_GraphBar").Get<UISprite>()->fillAmount, 0.25f);
    ExpectFlawless("UI_VIP_Popup", "vip");
    // There is no page before grade 1, so this tap must leave the title as it is.
    TapAt("btn_VIP_Next_Previous");
    EXPECT_EQ(TextOf("lbl_Context_Title"), Lang(Say::WhatVIPBrings, 1));

    Cheat("::vip 20");
    Back();
    Open("UI_VIP_Popup");
    TapAt("btn_VIP_Next_Page");
    EXPECT_EQ(TextOf("lbl_Context_Title"), Lang(Say::WhatVIPBrings, 20));
    // From the last page, 20, the way back still works and leads to 19.
    Tap("btn_VIP_Next_Previous");
    EXPECT_EQ(TextOf("lbl_Context_Title"), Lang(Say::WhatVIPBrings, 19));
}

TEST_F(AccountPopups, PromotionWantsItsGoalsAndThenShowsTheNext) {
    const char* szOath = "pref_FrameWork_Button_TypeD_Promotion";
    Grow(20);
    // A goal of 0 counts as reached. With one of three goals met, the oath must do nothing, not
    // even bring up a message.
    InfozMgr::Instance().Edit<PromotionMissionInfo>(1)->nGoalCnt = 0;
    Open("UI_Character_Promotion_Popup");
    ExpectFlawless("UI_Character_Promotion_Popup", "promotion");
    EXPECT_EQ(FindAll("UI_Promotion_ListItem").size(), 3u);
    Tap(szOath);
    EXPECT_EQ(Message(), "");
    EXPECT_EQ(my().pcinfo->nPromotion, 0);

    // Now rows 0 and 2 are met as well, so all three goals are, and the same tap promotes him.
    for (int32_t n : {0, 2}) InfozMgr::Instance().Edit<PromotionMissionInfo>(n)->nGoalCnt = 0;
    Wait(1.1);
    Tap(szOath);
    EXPECT_EQ(my().pcinfo->nPromotion, 1);
    EXPECT_EQ(FindAll("UI_Promotion_ListItem").size(), 4u);
    EXPECT_THAT(TextOf("pref_Promotion_ListItem03"), HasSubstr(Lang(Say::ReachLevel + 1, 26))) << "reached, not passed";

    // At the last promotion no goals are left to list, and the oath must stay without effect.
    Cheat("::promotion 10");
    Wait(1);
    EXPECT_FALSE(Sees("UI_Promotion_ListItem"));
    ExpectFlawless("UI_Character_Promotion_Popup", "promotion_last");
    TapAt(szOath);
    EXPECT_EQ(Message(), "");
}

TEST_F(AccountPopups, AGoalOfALaterPromotionLeadsToItsWindow) {
    Grow(30);
    Cheat("::promotion 1");
    Open("UI_Character_Promotion_Popup");
    // The button of a goal closes this window and opens the one where the goal can be worked on.
    Tap("pref_Promotion_ListItem01/pref_FrameWork_Button_TypeD");
    EXPECT_FALSE(Sees("UI_Character_Promotion_Popup"));
    EXPECT_TRUE(Sees("UI_InGame_SkillLab_Popup"));
}

TEST_F(AccountPopups, ANewNameCostsOneInkAndABadOneNone) {
    const char* szApply = "UI_Name_Change_Popup/pref_FrameWork_Button_TypeD_Apply";
    Cheat("::itemadd 17023 1");
    Open("UI_Name_Change_Popup");
    // Three blanks are refused as a bad length, and the ink must still be there for the next try.
    Type("spr_Name_Bar", "   ");
    Tap(szApply);
    EXPECT_EQ(Message(), Lang(Say::NameTooShortOrLong));
    Type("spr_Name_Bar", " Berta ");
    Tap("pref_FrameWork_Button_TypeC_Check");
    EXPECT_EQ(TextOf("lbl_Name_State"), Lang(Say::ThatNameWillDo));
    ExpectFlawless("UI_Name_Change_Popup", "name_change");
    Tap(szApply);
    EXPECT_EQ(Message(), Lang(Say::AGoodName));
    // The one ink paid for the good name. The check by button before it and the refused name cost
    // nothing.
    EXPECT_EQ(my().GetItemCnt(17023), 0);

    Open("UI_Name_Change_Popup");
    EXPECT_EQ(TextOf("spr_Name_Bar"), "");
    Type("spr_Name_Bar", "Carla");
    Tap(szApply);
    // With no ink left, Carla is refused with a message, and the restart shows that Berta is the
    // saved name, without the blanks typed around it.
    EXPECT_NE(Message(), "");
    Restart();
    EXPECT_EQ(my().pcinfo->szNickName, "Berta");
}

TEST_F(AccountPopups, LevelsShareOneShowingAndMedalsWaitForIt) {
    Load("UI_Common_GetMedal");
    // Waits only half a second after each level, so the second one arrives while the first is
    // still on show.
    auto reach = [&](int32_t nLevel) {
        Post<SM_VD_Msg_LevelUp>([&](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            msg.nLevel = nLevel;
        });
        Wait(0.5);
    };
    reach(2);
    Picture("level_up");
    reach(3);
    // The running display takes over the newer level; it does not queue level 3 behind level 2.
    EXPECT_EQ(TextOf("UI_Common_LevelUp"), "LV 3");
    Post<SM_K7_Req_MedalRecv>([](auto& msg) {
        for (int32_t nInfoIdx : {17002, 17023}) {
            msg.medalItemInfoz.push_back(Make<_MedalItemInfo>());
            msg.medalItemInfoz.back()->nInfoIdx = nInfoIdx;
        }
    });
    Wait();
    // The medals have arrived, but they must not cover the level-up that is still showing.
    EXPECT_FALSE(Sees("UI_Common_GetMedal"));
    Wait(1.5);
    EXPECT_FALSE(Sees("UI_Common_LevelUp"));
    // The two medals follow each other in the order of the message, and each is gone after two
    // seconds.
    for (int32_t nInfoIdx : {17002, 17023}) {
        EXPECT_EQ(TextOf("UI_Common_GetMedal"), Lang(Infoz<ItemInfo>(nInfoIdx)->nName_Idx));
        Wait(2);
    }
    EXPECT_FALSE(Sees("UI_Common_GetMedal"));
}
