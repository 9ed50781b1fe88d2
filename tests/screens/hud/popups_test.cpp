/*
 * Drives the HUD and its windows by taps, posted messages and direct changes to the hero, then
 * compares what the screen says with the state behind my(). Most tests stand on HudPopups, which
 * loads the HUD with no battle running, so a difference in gold, cash or power comes from the step
 * under test. The usual order is to note a value, act, let time pass with Wait or WaitUntil, and
 * read the texts. The last test uses Fighter instead, because a boss banner and a change of stage
 * need a real fight.
 */
#include "app/messages/windows.h"
#include "engine/ui/widgets.h"
#include "fighter.h"
#include "platform/iap_mgr.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "records/shop_messages.h"
#include "state/fast_combat.h"
#include "state/post_data.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "tables/rewards.h"
#include "tables/shop.h"
#include "tables/skills.h"
#include "texts/battle.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/hud.h"

namespace {

// The HUD without a battle under it: nothing is earned meanwhile.
class HudPopups : public Hero {
protected:
    void SetUp() override {
        Begin();
        Load("UI_InGame_Base").Show();
        Load("UI_InGame_Item_Gain").Show();
        Wait(0.5);
    }
    // Adds one piece with the same nInfoIdx as the weapon in hand, so two calls differ by nQuality
    // alone. The pointer comes back through the last argument of AddItem, and the Wait lets the
    // HUD react before the caller looks at it.
    Ptr<_ItemInfo> Loot(int32_t nQuality) { // of the kind that he wields
        Ptr<_ItemInfo> pItem;
        my().AddItem(Weapon()->nInfoIdx, nQuality, 1, 1, {}, true, &pItem);
        Wait();
        return pItem;
    }
    // Looks the slot up anew on each call, so it follows a change of gear. Loot dereferences the
    // result and therefore needs a weapon to be worn.
    static Ptr<_ItemInfo> Weapon() { return my().pcinfo->GetEquipSlot(VDL_ITEM_TYPE::posz[0].pos)->equippedItem; }
};
}

TEST_F(HudPopups, BetterGearIsOfferedAndPutOnAfterFiveSeconds) {
    EXPECT_FALSE(Sees("trn_InGame_Item_Gain"));
    // Must be read before the loot arrives: the promised gain is checked later against the rise
    // from this total.
    const int64_t nBefore = my().GetVDLTotalPower();
    const auto pItem = Loot(20);
    // Kept now because the offer and its text are gone by the time the weapon has changed hands.
    const std::string szPromised = TextOf("lbl_ItemGain_Stat_My_Plus");
    ExpectFlawless("UI_InGame_Item_Gain", "item_gain");
    ASSERT_TRUE(WaitUntil([&] { return !Sees("trn_InGame_Item_Gain"); }, 5));
    EXPECT_EQ(Weapon(), pItem);
    EXPECT_EQ(szPromised, Amount(my().GetVDLTotalPower() - nBefore));
    EXPECT_EQ(TextOf("lbl_BattlePower_Up_value"), szPromised);
    Picture("power_toast");

    const auto pBetter = Loot(30);
    // The second offer is taken by hand. Its five seconds must then not put the piece on again, so
    // the check below watches for six seconds, longer than the offer would have lasted.
    Tap("UI_InGame_Item_Gain/btn_FrameWork_Button");
    EXPECT_EQ(Weapon(), pBetter);
    Wait(2);
    EXPECT_FALSE(WaitUntil([&] { return Sees("UI_BattlePower_UP"); }, 6)) << "one toast for one thing";
}

TEST_F(HudPopups, AWeakerOfferDoesNotReplaceAStrongerOne) {
    const auto pStrong = Loot(40);
    Wait(2);
    // Comes two seconds after the stronger piece, while that offer is still open. The ten seconds
    // that follow outlast both offers, so whichever wins has been put on by then.
    Loot(10);
    Wait(10);
    EXPECT_EQ(Weapon(), pStrong);
}

TEST_F(HudPopups, PowerCountsUpToItsNewTotal) {
    // The second gain does not fit into 32 bits, so a total or difference cut short on its way to
    // the label would show here. With the first, the toast must say 7 and count up to 1007.
    for (int64_t nGain : {7LL, 5'000'000'000LL}) {
        Post<SM_VD_Msg_PowerUp>([=](auto& msg) {
            msg.nFromPower = 1000;
            msg.nToPower = 1000 + nGain;
        });
        Wait();
        EXPECT_THAT(Flaws("UI_BattlePower_UP"), IsEmpty());
        EXPECT_EQ(TextOf("lbl_BattlePower_Up_value"), Amount(nGain));
        std::string szLast;
        // The text is read before each frame is run, so szLast holds the last total shown while
        // the toast was up. The limit of 60 frames keeps a toast that never leaves from hanging
        // the test; the check after the loop then fails.
        for (int i = 0; i < 60 && Sees("UI_BattlePower_UP"); ++i) {
            szLast = TextOf("lbl_BattlePower_Value");
            Frame();
        }
        EXPECT_EQ(szLast, Amount(1000 + nGain));
        EXPECT_FALSE(Sees("UI_BattlePower_UP"));
    }
}

TEST_F(HudPopups, TheNoticeOfAFallStaysFiveSecondsAfterTheLast) {
    Grow(5);
    Open("UI_InGame_Death_Notice_Popup");
    ExpectFlawless("UI_InGame_Death_Notice_Popup", "death_notice");
    // Opened a second time while it is still up, which has to restart the five seconds. Counted
    // from here, the window must stand at 4.5 seconds and be gone at 5.1.
    OpenPopup("UI_InGame_Death_Notice_Popup");
    Wait(4.5);
    Tap("btn_Notice_Forging"); // locked
    EXPECT_TRUE(Sees("UI_InGame_Death_Notice_Popup"));
    Wait(0.6);
    EXPECT_FALSE(Sees("UI_InGame_Death_Notice_Popup"));

    Open("UI_InGame_Death_Notice_Popup");
    Tap("btn_Notice_QuickClear");
    EXPECT_FALSE(Sees("UI_InGame_Death_Notice_Popup"));
    EXPECT_TRUE(Sees("UI_InGame_QuickClear_Popup"));
}

TEST_F(HudPopups, SkillsAreChosenAndPractised) {
    Tap("btn_InGame_SkillLab");
    ExpectFlawless("UI_InGame_SkillLab_Popup", "skill_lab_new");
    TapAt("btn_SkillLab_Upgrade");
    EXPECT_EQ(Message(), "");
    Back();

    my().SetReviewConfirm();
    Grow(12);
    // Forgets what was sent before, so that the check for SM_K7_Req_SkillEquip below speaks of the
    // taps from here on.
    heard.clear();
    Tap("btn_InGame_SkillLab");
    Tap("btn_SkillLab_Bottom02");
    TapAt("btn_SkillLab_Bottom03");
    EXPECT_TRUE(Sees("pref_SkillLab_Slot02/UI_SkillLab_Slot")) << "the third hook is still covered";
    Tap("btn_SkillLab_Bottom01");
    EXPECT_FALSE(Last<SM_K7_Req_SkillEquip>()) << "who only looks puts nothing on, which would start a cooldown";
    const std::string szSecond = TextOf("pref_SlotItem_Skill02/lbl_SlotItem_Skill_Name");
    Tap("pref_SlotItem_Skill02/btn_SlotIem_Skill");
    EXPECT_EQ(TextOf("lbl_SkillLab_Info_Header_Title"), szSecond);
    EXPECT_EQ(TextOf("UI_InGame_Base/lbl_Skill_Name_01"), szSecond);

    // A lambda rather than a stored value, so that the skill put on by the tap above is the one
    // asked about.
    auto skill = [] { return my().GetEquippedSkill(ITEM_EQUIPPOS::SKILL1); };
    // The stock is emptied first and then filled with just what one upgrade needs. That is why the
    // count reads 0 after the first upgrade, and why the second tap leads to the sales window.
    my().UseItemCntByInfoIdx(17010, my().GetItemCnt(17010));
    my().AddItem(17010, 1, 1, skill().nNeedUpgradeItemCnt());
    my().Report();
    ExpectFlawless("UI_InGame_SkillLab_Popup", "skill_lab");
    Tap("btn_SkillLab_Upgrade");
    EXPECT_EQ(TextOf("lbl_SkillLab_Info_SkillLevel_Text"), Lang(Say::SkillLevel, 2));
    EXPECT_EQ(TextOf("lbl_SkillLab_Info_SkillPoint_NowPointValue"), "0");
    EXPECT_TRUE(Sees("UI_BattlePower_UP"));

    Tap("btn_SkillLab_Upgrade");
    EXPECT_TRUE(IsPopupShown("UI_Sales_Popup"));
    Back();

    my().AddItem(17010, 1, 1, 10'000);
    Tap("btn_SkillLab_Bottom02"); // the dot is that of the skill in sight
    EXPECT_TRUE(Sees("UI_InGame_SkillLab_Popup/pref_Common_Notice_Upgrade/txr_Notice"));
    Tap("btn_SkillLab_Bottom01");
    EXPECT_EQ(FindAll("UI_SlotItem_Skill/txr_Notice").size(), 1u) << "a tap on another would hang that up";
    EXPECT_TRUE(Sees("pref_SlotItem_Skill02/txr_Notice"));
    // The index counts from 0, so 3 is the skill shown in pref_SlotItem_Skill04.
    EXPECT_EQ(TextOf("pref_SlotItem_Skill04/lbl_SkillSlotBlock"),
              Lang(Say::SkillFromStage, K7DAziMgr::GetSkillInfo_VDL(0, 0, 3)->nOpenAtBattleStage))
        << "the rank that it wants, too, comes long before";
    // Eleven taps, starting at skill level 2. Afterwards the button names level 13 as the hero's
    // next requirement, so the dot of this skill goes out while that of the second slot stays.
    for (int i = 2; i <= 12; ++i) Tap("btn_SkillLab_Upgrade");
    EXPECT_EQ(Message(), "");
    EXPECT_EQ(TextOf("btn_SkillLab_Upgrade"), Lang(Say::FromYourLevel, 13));
    EXPECT_FALSE(Sees("UI_InGame_SkillLab_Popup/pref_Common_Notice_Upgrade/txr_Notice"));
    EXPECT_TRUE(Sees("pref_Common_Notice_SkillSlot_02/txr_Notice"));
    ExpectFlawless("UI_InGame_SkillLab_Popup", "skill_lab_full");
}

TEST_F(HudPopups, AQuickMarchPaysOnceADay) {
    const char* szMarch = "UI_InGame_QuickClear_Popup/btn_FrameWork_Button";
    // nCash is already the balance expected after one march. It is compared twice, the second time
    // to show that a further tap on the same day costs nothing.
    const int64_t nGhem = my().nGhem(), nCash = my().nCash() - GlobalValue::nFastCombatCashPrice;
    Tap("btn_InGame_QuickClear");
    ExpectFlawless("UI_InGame_QuickClear_Popup", "quick_clear");
    Tap(szMarch);
    EXPECT_EQ(my().nCash(), nCash);
    EXPECT_EQ(TextOf("lbl_QuickClear_Result_Time_Value"), Lang(Say::TwoStages));
    EXPECT_EQ(TextOf("lbl_QuickClear_Ghem_Value"), Amount(my().nGhem() - nGhem));
    ExpectFlawless("UI_InGame_QuickClear_Result_Popup", "quick_clear_result");
    Tap("UI_InGame_QuickClear_Result_Popup/btn_FrameWork_Button");

    Open("UI_InGame_QuickClear_Popup");
    Tap(szMarch);
    EXPECT_EQ(TextOf(szMarch), Lang(Say::AgainTomorrow));
    EXPECT_EQ(my().nCash(), nCash);
    // A whole day in seconds passes with the window left open, so the button has to renew its text
    // by itself.
    Skip(86400);
    Wait(0.5);
    EXPECT_THAT(TextOf(szMarch), HasSubstr(Lang(Say::QuickMarch))) << "the window has been open since";
}

TEST_F(HudPopups, AQuickMarchBringsMoreThanTwoStagesOfRoad) {
    std::map<int32_t, int32_t> nMonsterz; // of a stage on each map, without the boss
    // nWaveIdx holds the map in its thousands and the wave in the rest: 2003 is wave 3 of map 2.
    // Waves 1 to 6 are added up per map.
    for (auto* pStep : InfozLib::Sheet<MissionSetupInfo>())
        if (const int32_t nWave = pStep->nWaveIdx % 1000; nWave >= 1 && nWave <= 6)
            nMonsterz[pStep->nWaveIdx / 1000] += pStep->nTotalMakeCnt;
    auto& march = FastCombatData::Instance();
    // Stops at 99 because each round also reads the stage after it, so the last pair is 99 and
    // 100.
    for (int32_t nStage = 1; nStage < 100; ++nStage) {
        int64_t nGhem = 0, nExp = 0;
        for (int32_t n : {nStage, nStage + 1}) {
            auto& stage = *Infoz<BattleStageInfo>(n);
            nGhem += stage.nNPCRewardGhem * nMonsterz[stage.nMapStageIdx] + stage.nBossRewardGhem;
            nExp += stage.nNPCRewardExp * nMonsterz[stage.nMapStageIdx] + stage.nBossRewardExp;
        }
        // Set directly, without playing, and before the rewards are asked for, since they are to
        // be those of this stage.
        my().pcinfo->nBattleStage = nStage;
        EXPECT_GT(march.nRewardGhem(), nGhem) << nStage;
        EXPECT_GT(march.nRewardExp(), nExp) << nStage;
    }
}

TEST_F(HudPopups, APassIsBought) {
    const int64_t nCash = my().nCash();
    Tap("btn_InGame_MemberShip");
    ExpectFlawless("UI_InGame_MemberShip", "membership");
    EXPECT_EQ(FindAll("trn_MemberShip_Resource01").size(), 3u);
    EXPECT_FALSE(Sees("trn_MemberShip_Resource02"));
    // Entry 1 of the reward table belongs to ListItem02, not to ListItem01. The same row is bought
    // below, and its neighbour must stay without the effect.
    auto& product = *Infoz<IAP4CashInfo>(Infoz<MembershipDailyRewardInfo>(1)->nIAPInfoIdx);
    EXPECT_EQ(TextOf("pref_InGame_MemberShip_ListItem02/lbl_MemberShip_Price"), _IAPMgr::PriceText(product));
    Tap("pref_InGame_MemberShip_ListItem02/btn_MemberShip_Purchase");
    Wait(1.1);
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply"); // the store asks
    // The cash may arrive some time after the answer to the store, so the test polls for up to ten
    // seconds.
    EXPECT_TRUE(WaitUntil([&] { return my().nCash() >= nCash + 250; }, 10));
    Wait();
    EXPECT_TRUE(Sees("pref_InGame_MemberShip_ListItem02/trn_MemberShip_Effect"));
    EXPECT_FALSE(Sees("pref_InGame_MemberShip_ListItem01/trn_MemberShip_Effect"));
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("SM_K7_Req_IAP"))); // each purchase is logged
}

TEST_F(HudPopups, TheFirstParcelLeadsToTheStore) {
    Tap("btn_InGame_FirstCharge");
    ExpectFlawless("UI_InGame_FirstCharge_Popup", "first_charge");
    RewardList rewardz;
    ASSERT_TRUE(K7DAzi::Util::TryGetFirstChargeRewardz(rewardz));
    EXPECT_EQ(FindAll("UI_InGame_FirstCharge_Popup/txr_Thumbnail").size(), rewardz.size());
    Tap("UI_InGame_FirstCharge_Popup/btn_FrameWork_Button");
    EXPECT_FALSE(Sees("UI_InGame_FirstCharge_Popup"));
    EXPECT_TRUE(IsPopupShown("UI_Cash_Popup"));

    // Marks the parcel as received without a purchase, then opens the window again to see its
    // other text.
    my().notiFlagData->bIsFirstChargeReward = true;
    Open("UI_InGame_FirstCharge_Popup");
    EXPECT_EQ(TextOf("lbl_First_Charge_Context"), Lang(Say::ParcelWasOnlyOne)) << "it is not promised twice";
}

TEST_F(HudPopups, TheLamplighterGivesHoweverOneLeaves) {
    const auto pGift = K7DAzi::Util::GetGoddessShoutSystemOpenData().rewardz()[0];
    // One case for each way out: the button, the closing cross and the back key. The third name is
    // never tapped, since stage 29 takes the branch that calls Back.
    for (auto [nStage, szButton, nTale] :
         {std::tuple(9, "UI_Guardian_Help_Popup/btn_FrameWork_Button", Say::FirstLamplighterPassesBy),
          {19, "UI_Guardian_Help_Popup/btn_Close", Say::DoorstepBurns},
          {29, "the back key", Say::DoorstepBurns + 1}}) {
        Grow(nStage);
        // Counted after Grow and before the message, so that the difference is the gift alone.
        const int32_t nBefore = my().GetItemCnt(pGift->nInfoIdx);
        Post<SM_K7_Msg_SimpleNoti>([](auto& msg) { msg.nNotiCode = SIMPLENOTI::GODDESS_SHOUT; });
        ASSERT_TRUE(WaitForNotice("UI_Guardian_Help_Popup"));
        EXPECT_EQ(TextOf("lbl_Guardian_Help_Context"), Lang(nTale));
        ExpectFlawless("UI_Guardian_Help_Popup", "guardian_help");
        if (nStage == 29)
            Back();
        else
            Tap(szButton);
        EXPECT_EQ(my().GetItemCnt(pGift->nInfoIdx), nBefore + pGift->nCnt);
        EXPECT_FALSE(Sees("UI_Guardian_Help_Popup"));
    }
}

TEST_F(HudPopups, TheLastBossEndsTheTale) {
    // Flags and stage are in place before the message goes out, so the window it brings finds them
    // set.
    my().notiFlagData->nGoddessShoutStage = 99;
    my().notiFlagData->bIsRoadWalked = true;
    Grow(100);
    Post<SM_K7_Msg_SimpleNoti>([](auto& msg) { msg.nNotiCode = SIMPLENOTI::GODDESS_SHOUT; });
    ASSERT_TRUE(WaitForNotice("UI_Guardian_Help_Popup"));
    EXPECT_EQ(TextOf("lbl_Guardian_Help_Context"), Lang(2780410));
    ExpectFlawless("UI_Guardian_Help_Popup", "guardian_help_end");
}

TEST_F(HudPopups, WhatFindsNoRoomTheLamplighterLeavesAtThePost) {
    Grow(9);
    const int32_t nGift = K7DAzi::Util::GetGoddessShoutSystemOpenData().rewardz()[0]->nInfoIdx;
    my().itemdic.erase(K7DAziMgr::FindItemData(nGift).itemInfo->nDBIdx); // there it would fit in
    // Fills each slot that is left with a weapon. It has to follow the erase, which could
    // otherwise open a slot again for the gift.
    my().AddItem(Weapon()->nInfoIdx, 1, 1, my().nInventoryRemainSlotCnt());
    Open("UI_Guardian_Help_Popup");
    Tap("UI_Guardian_Help_Popup/btn_Close");
    EXPECT_EQ(Message(), Lang(Say::GiftWaitsInPost));
    EXPECT_EQ(PostDataMgr::Instance().postBoxz().back()->nTitleIdx, Say::LightAtWindow);
}

TEST_F(HudPopups, EachHookHasFourSkillsToChooseFrom) {
    Open("UI_InGame_SkillLab");
    EXPECT_EQ(FindAll("UI_InGame_SkillLab/UI_SlotItem_Skill").size(), 4u);
}

TEST_F(Fighter, TheBossOfAStageHasHisBannerAndTheNextStageItsToast) {
    Strengthen();
    // The boss appears after a stretch of real fighting, hence the long limit of 300 seconds.
    ASSERT_TRUE(WaitUntil([&] { return Sees("UI_InGame_Boss_Entrance"); }, 300));
    Wait(0.5);
    EXPECT_EQ(TextOf("lbl_Boss_Stage"), Lang(Say::BossOfStage, 1)) << "it covers the plate that says so";
    ExpectFlawless("UI_InGame_Boss_Entrance", "boss_entrance");
    EXPECT_TRUE(WaitUntil([&] { return !Sees("UI_InGame_Boss_Entrance"); }, 4.5));
    ASSERT_TRUE(WaitForStage(2));
    Wait();
    // Exactly one notice may be up after the change of stage; a second would mean the toast was
    // raised twice or an older one had stayed.
    EXPECT_EQ(FindAll("UI_System_Notice").size(), 1u);
    Picture("hud_toast");
}
