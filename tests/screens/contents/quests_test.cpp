/*
 * Plays the main quest, the daily quests and the seven day challenge from progress to reward.
 * Progress is made by calling the game's own event hooks or by raising the hero, and rewards are
 * then taken by tapping in the windows. Amounts are compared before and after with what the tables
 * promise, so a changed table does not break the tests. Restarts in the middle check that progress
 * and taken rewards are saved, and a skipped day that the daily quests begin anew.
 */
#include "player.h"
#include "state/daily_quest.h"
#include "state/main_quest.h"
#include "tables/infoz_mgr.h"
#include "tables/quests.h"
#include "texts/contents.h"
#include "texts/quests.h"
#include "texts/shop.h"

class Quests : public Hero {
protected:
    // Calls the hook once per monster. The count must not be negative, as the loop ends only at 0.
    void Kill(int nMonsters) {
        while (nMonsters--) _::OnNpcKill();
    }
    void Take(const std::string& szRow) {
        Tap(szRow + "/pref_FrameWork_Button_TypeD_Receipt");
        Wait(1.1); // what comes next is shown when the sparks are over
    }
    // Takes a row of whichever table has nRewardInfoIdx, so that quests and gifts are counted the
    // same way.
    template <class Row> int32_t Count(const Row& row) { return my().GetItemCnt(row.nRewardInfoIdx); }
    // Opens the daily quests, turns to the page of the given one and returns the path of its
    // button without tapping it. The place comes from the same sorted list, four rows to a page:
    // place 6 is one page down, in ListItem02. The quest must be in that list, as a missing one
    // would give the place after its end.
    std::string ShortcutTo(VDL_QUEST_TYPE nDailyQuest) {
        Open("UI_DailyQuest_Popup");
        const auto quests = VDLDailyQuestDataMgr::Instance().GetSortedDailyQuestDataz();
        const auto n = std::ranges::find(quests, nDailyQuest, &VDLBaseQuestData::nQuestType) - quests.begin();
        for (int i = 0; i < n / 4; ++i) Tap("UI_DailyQuest_Popup/btn_PageDown");
        return Format("pref_DailyQuest_ListItem0{0}/pref_FrameWork_Button_TypeD_Shortcut", n % 4);
    }
    void Follow(VDL_QUEST_TYPE nDailyQuest) {
        Tap(ShortcutTo(nDailyQuest));
        EXPECT_FALSE(Sees("UI_DailyQuest_Popup"));
    }
};

TEST_F(Quests, TheMainQuestPaysAndMovesOn) {
    Open("UI_Quest_Popup");
    ExpectFlawless("UI_Quest_Popup", "quest_main_open");
    Kill(3);
    Wait(1.1);
    ExpectFlawless("UI_Quest_Popup", "quest_main");
    const int64_t nGhem = K7DAziMgr::GetMyGhem();
    Take("UI_Quest_Popup");
    EXPECT_EQ(K7DAziMgr::GetMyGhem(), nGhem + Infoz<VDLQuestInfo>(1)->nRewardCnt1);
    EXPECT_EQ(VDLQuestData::Instance().nQuestIdx(), 2);
    // The next quest is not done yet, so the window has nothing more to pay and closes by itself.
    Wait(1.1);
    EXPECT_FALSE(Sees("UI_Quest_Popup"));
}

TEST_F(Quests, TheMainQuestStaysForOneThatIsDoneAndEndsWithTheLast) {
    // Kills and growth come first, so that the second quest is already done when the first is
    // paid. The window must then stay open and offer the next receipt.
    Kill(3);
    Grow(5);
    Open("UI_Quest_Popup");
    Take("UI_Quest_Popup");
    Wait(2);
    EXPECT_TRUE(Sees("UI_Quest_Popup/trn_Receipt"));

    // An index beyond the last quest stands for having finished them; there must be no button left
    // to tap.
    my().pcinfo->nQuestIdx = 9999;
    Wait(1.1);
    EXPECT_FALSE(Sees("UI_Quest_Popup/btn_FrameWork_Button"));
    ExpectFlawless("UI_Quest_Popup");
}

TEST_F(Quests, DailyOnesBringPointsAndPointsOpenSteps) {
    Kill(200);
    for (int i = 0; i < 3; ++i) _::OnStageClear();
    Open("UI_DailyQuest_Popup");
    auto& kills = *Infoz<VDLDailyQuestInfo>(1);
    auto& firstGift = *Infoz<VDLDailyQuestAchieveRewardInfo>(0);
    const int32_t nBefore = Count(kills);
    EXPECT_EQ(FindAll("trn_Receipt").size(), 2u);
    Tap("btn_Activity_Reward_00");
    EXPECT_EQ(Message(), Lang(Say::GatherMoreStarsFirst));
    // The same row twice: a taken quest moves to the end of the list, and the second finished one
    // moves up into row 00.
    Take("pref_DailyQuest_ListItem00");
    Take("pref_DailyQuest_ListItem00");
    EXPECT_EQ(Count(kills), nBefore + kills.nRewardCnt);
    // Counted only now, since the quests just taken may have paid the same item.
    const int32_t nBeforeGift = Count(firstGift);
    EXPECT_EQ(TextOf("lbl_DailyQuest_Activity"), Lang(Say::StarsToGain, 20));
    EXPECT_TRUE(Sees("trn_Activity_Clear_00"));
    Tap("btn_Activity_Reward_00");
    // The second tap must not pay again, so the count below rises by one gift only.
    Tap("btn_Activity_Reward_00");
    EXPECT_TRUE(Sees("trn_Activity_Complete_00"));
    EXPECT_EQ(Count(firstGift), nBeforeGift + firstGift.nRewardCnt);

    // Done before the restart, so that the two receipts after it exist only if the progress was
    // saved.
    _::OnEquipSlotUpgrade(20);
    _::OnItemDisassembleDone(5);
    _::OnForgingDone();
    _::OnSkillUpgrade();
    Restart();
    Open("UI_DailyQuest_Popup");
    Take("pref_DailyQuest_ListItem00");
    Take("pref_DailyQuest_ListItem00");
    Wait(1);
    ExpectFlawless("UI_DailyQuest_Popup", "quests_daily");
    Tap("UI_DailyQuest_Popup/btn_PageDown");
    Tap("UI_DailyQuest_Popup/btn_PageDown");
    EXPECT_EQ(FindAll("trn_Clear").size(), 4u); // what was taken goes last
    Skip(86400);
    Wait(1.1);
    EXPECT_EQ(FindAll("trn_Clear").size(), 0u) << "midnight came while it was open";
}

TEST_F(Quests, AShortcutOpensItsWindowOrNamesTheStage) {
    // While the quest's window is locked, the shortcut shows the stage it needs in place of its
    // usual text.
    EXPECT_EQ(TextOf(ShortcutTo(VDL_QUEST_TYPE::DUNGEONCLEAR)), Lang(Say::NeedsStage, 8));
    ExpectFlawless("UI_DailyQuest_Popup", "daily_quests_locked");
    Back();
    Grow(8);
    Follow(VDL_QUEST_TYPE::DUNGEONCLEAR);
    EXPECT_TRUE(Sees("UI_Dungeon"));
}

TEST_F(Quests, EveryDailyShortcutLeadsToItsWindow) {
    using enum VDL_QUEST_TYPE;
    const std::pair<VDL_QUEST_TYPE, const char*> kWays[] = {{ITEMUPGRADECNT, "UI_WeaponLab_Popup"},
                                                            {SKILLLEVELUP, "UI_InGame_SkillLab_Popup"},
                                                            {ITEMDISASSEMBLECNT, "UI_Inventory_Popup"},
                                                            {FORGINGCNT, "UI_Forging_Popup"},
                                                            {PVPCNT, "UI_PVP_Popup"},
                                                            {GUARDIANLEVELUP, "UI_SpecialSkill_Upgrade_Popup"},
                                                            {FASTCHALLENGECNT, "UI_InGame_QuickClear_Popup"},
                                                            {SHOPBUYCNT, "UI_Shop_Popup"},
                                                            {MERCENARYSKILLUP, "UI_Mercenary_Popup"}};
    Grow(30);
    for (auto [nType, szPopup] : kWays) {
        // Loaded beforehand to have a handle for Hide, which clears the screen for the next
        // shortcut.
        auto& popup = Load(szPopup);
        Follow(nType);
        EXPECT_TRUE(Sees(szPopup)) << szPopup;
        popup.Hide();
    }
}

TEST_F(Quests, ThreeGoalsEarnTheParcelOfTheDay) {
    // Row 101 is the first goal of day one; one stage beyond its count makes sure that it is
    // reached.
    Grow(Infoz<SevenDayChallengeInfo>(101)->nGoalCnt + 1);
    // Brings the equipment slots up to the hero's level directly, without paying for upgrades, to
    // meet another goal.
    for (auto& [code, bit, pos] : VDL_ITEM_TYPE::posz) my().pcinfo->GetEquipSlot(pos)->nUpgrade = my().pcinfo->nLevel;
    Open("UI_7Day_Challenge");
    EXPECT_TRUE(Sees("pref_7Day_Challenge_Reward_ListItem01/pref_FrameWork_IconSlot02"));
    Take("pref_7Day_Challenge_Reward_ListItem01");
    Wait(1);
    ExpectFlawless("UI_7Day_Challenge", "quests_seven_days");
    Take("pref_7Day_Challenge_Reward_ListItem02");
    Take("pref_7Day_Challenge_Reward_ListItem03");
    auto& parcel = *Infoz<SevenDayChallengeInfo>(199);
    // Both counts are taken before the parcel is opened, and serve again after the restart.
    const int64_t nCash = my().nCash(), nThings = my().GetItemCnt(parcel.nRewardInfoIdx1);
    Tap("UI_7Day_Challenge/pref_FrameWork_Button_TypeD_Reward");
    EXPECT_FALSE(Sees("pref_Common_Notice_Reward/txr_Notice"));

    Restart();
    Open("UI_7Day_Challenge");
    EXPECT_TRUE(Sees("trn_7Day_Challenge_Complete_01"));
    // A tap on a parcel already taken. The sums below still allow for one parcel only, so it must
    // neither pay twice nor be lost by the restart.
    TapAt("UI_7Day_Challenge/pref_FrameWork_Button_TypeD_Reward");
    EXPECT_EQ(my().nCash(), nCash + parcel.nRewardCnt0);
    EXPECT_EQ(my().GetItemCnt(parcel.nRewardInfoIdx1), nThings + parcel.nRewardCnt1);
    // Nothing has been taken on the other six days, so no mark of day one may show up there.
    for (int nDay = 2; nDay <= 7; ++nDay) {
        Tap(Format("pref_FrameWork_Button_TypeD_Day0{0}", nDay));
        EXPECT_FALSE(Sees("trn_Clear"));
        ExpectFlawless("UI_7Day_Challenge");
    }
}
