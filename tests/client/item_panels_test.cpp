// Items in words, the guide, the older game's slots, and what answers a touch.
#include "app/cool_time_mgr.h"
#include "app/value_mgr.h"
#include "battle/hud_role.h"
#include "bench.h"
#include "records/pilot.h"
#include "scenes/older/npc_standing.h"
#include "screens/older/common/airplane_slots.h"
#include "screens/older/common/item_panels.h"
#include "screens/older/common/small_widgets.h"
#include "screens/older/flight/sub_options.h"
#include "tables/airplanes.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "ui/widgets/item_popups.h"
#include "ui/widgets/item_slots.h"

// Puts item windows, slots and popups on the bench, feeds them made-up items and reads back what
// they show. Weapon makes the gear for the tests of comparing, upgrading and equipping; other
// tests add table rows of their own so that the item types are known. Records are shared by
// pointer between the hero's data and the windows, so a test can change one and show it again.
// Most checks need a Wait between giving the data and reading the labels.
class Panels : public Bench {
protected:
    // Every weapon comes from the same table row and has the same quality, so two of them differ
    // only by grade and by the options rolled at the end.
    static ItemData Weapon(int32_t nGrade) {
        auto item = ItemData::Create(Gear().nIdx, 1);
        item.itemInfo->nGrade = nGrade;
        item.itemInfo->nQuality = 20;
        item.SetRandomOption();
        return item;
    }
};

TEST_F(Panels, AnItemIsComparedWithTheWornOneWhileItIsHeld) {
    auto& popup = *UI_Common_Item_Compare_Popup::Instance();
    // Tells whether the popup is up once the item has been handed over; the Wait gives it time to
    // open or close.
    auto compare = [&](const ItemData& item) {
        UI_Common_Item_Compare_Popup::SetCompareItem(item);
        Wait();
        return popup.m_bIsShow;
    };
    auto& pEquipped = K7DAziMgr::pPCInfo()->dicEquipped;
    pEquipped->Remove(ITEM_EQUIPPOS::WEAPON01);
    EXPECT_FALSE(compare(Weapon(5)));
    // The bag and the equipment hold this one record under the same index, 9001, so what is
    // changed through pWorn below changes the worn weapon too.
    auto pWorn = my().itemdic[9001] = Weapon(3).itemInfo;
    pWorn->nDBIdx = 9001;
    pEquipped->Add(ITEM_EQUIPPOS::WEAPON01, pWorn);
    EXPECT_TRUE(compare(Weapon(5)));
    EXPECT_TRUE(Sees("pref_Item_Compare_Side_Other/trn_BattlePower_UP"));
    EXPECT_TRUE(Sees("pref_Item_Compare_Side_My/trn_BattlePower_Down"));
    EXPECT_FALSE(Sees("pref_Item_Compare_Side_My/lbl_Text03"));
    ExpectFlawless("UI_Common_Item_Compare_Popup", "item_compare");
    // An empty item means that nothing is held any more, and the popup closes.
    EXPECT_FALSE(compare(ItemData()));

    pWorn->SubOptz.clear();
    // The upgrade belongs to the slot and not to the weapon in it, so it has to count for both
    // sides. Grade 4 then still beats grade 3; if only the worn one gained by it, the order could
    // turn round.
    pEquipped->GetEquipSlot(ITEM_EQUIPPOS::WEAPON01)->nUpgrade = 60;
    auto better = Weapon(4);
    compare(better);
    EXPECT_TRUE(Sees("pref_Item_Compare_Side_Other/trn_Basic_UP"));
    auto basicsOf = [&](const std::string& szSide) {
        std::string szFigure = TextOf("pref_Item_Compare_Side_" + szSide + "/lbl_Value_Basic");
        // std::stoi stops at the first comma and would read 12,345 as 12.
        std::erase(szFigure, ',');
        return std::stoi(szFigure);
    };
    EXPECT_GT(basicsOf("Other"), basicsOf("My")) << "both are seen in the light of the slot's lamp";
    // The loop does not stop at a match, so the last row of this item type with equip type 1 is
    // taken. Without a match the index would stay as it was.
    for (auto* pRow : InfozLib::Sheet<ItemInfo>())
        if (pRow->nItemEquipType == 1 && pRow->szItemType == better.szItemType())
            better.itemInfo->nInfoIdx = pRow->nIdx;
    compare(ItemData(better.itemInfo));
    EXPECT_FALSE(Sees("trn_BattlePower_UP") || Sees("trn_Basic_UP")) << "he can't wear it";
}

TEST_F(Panels, TheNextLevelRaisesOptionsAndMayAddOne) {
    // The item stands at upgrade 4, and the row for 4 allows three options. That makes the next
    // level one that adds an option.
    InfozMgr::Instance().Add<ItemUpgradeInfo>(4).nSubOptCnt = 3;
    auto item = Weapon(3);
    item.itemInfo->nUpgrade = 4;
    // Rolled values would differ from run to run. With 2 everywhere the preview must read +3 for
    // an option he has, and +1 for the new third one.
    for (auto& pOption : item.itemInfo->SubOptz) pOption->nOptVal = 2;
    auto& detail = Put<UI_FrameWork_ItemInfo>({-520, 0}, {480, 640});
    detail.SetItemInfo(item.itemInfo);
    detail.RefreshUI();
    auto& options = Put<UI_FrameWork_ItemOptions>({260, 0}, {980, 490});
    options.SetItemInfo(item);
    Wait();
    EXPECT_EQ(TextOf("pref_Item_Properties_After/lbl_Option_Level02"), "[+3]");
    EXPECT_EQ(TextOf("pref_Item_Properties_After/Option3"), "[+1] | " + Lang(Say::NewExtra));
    EXPECT_TRUE(Sees("trn_Item_Option_Noti"));
    ExpectFlawless("Bench", "item_panels");
    // At 9 there is no next level to show: the After side empties and the notice goes, although
    // the same panel was filled a moment ago.
    item.itemInfo->nUpgrade = 9;
    options.SetItemInfo(item);
    EXPECT_EQ(TextOf("pref_Item_Properties_After"), "");
    EXPECT_FALSE(Sees("trn_Item_Option_Noti"));
}

TEST_F(Panels, TheGuideStandsAndTalks) {
    auto& panel = Put<UI_FrameWork_NpcStanding>({-400, 0}, {520, 700});
    panel.SetViewInfo(13);
    Put<UI_FrameWork_Item_AutoEquip>({300, 0}, {600, 440});
    ExpectFlawless("Bench", "guide");
    // Twelve rounds of 2.6 seconds cover some 31 seconds of talk. The set drops repeats, so more
    // than one entry proves that the guide changed his line.
    std::set<std::string> lines;
    for (int i = 0; i < 12; ++i) {
        Skip(2.6);
        Wait();
        lines.insert(TextOf("lbl_GuideChat"));
    }
    EXPECT_GT(lines.size(), 1u);

    auto& view = *UI_NPC_RTT::Instance();
    view.SetNpcActive(UI_NPC_RTT::Common_Pilot, true);
    view.SetNpcActive(UI_NPC_RTT::Dummy, true);
    // One step back leads to Common_Engineer and not to Common_Pilot, although the pilot was the
    // one called just before Dummy.
    view.RevertToPreNpc();
    EXPECT_EQ(view.m_nNowNpcIdx, UI_NPC_RTT::Common_Engineer);
    panel.Hide();
    EXPECT_FALSE(view.Model());
}

TEST_F(Panels, MountsGetTheirOwnKindOnce) {
    InfozMgr::Instance().Add<ItemInfo>(90001).szItemType = "00-00-00";
    InfozMgr::Instance().Add<ItemInfo>(90002).szItemType = "00-00-01";
    std::vector<ItemData> owned;
    for (int32_t nInfoIdx : {90002, 90001, 90001, 90001}) {
        owned.push_back(ItemData::Create(nInfoIdx, 1));
        // The size after the push serves as index, so the items are numbered 1 to 4 in the order
        // they are owned.
        owned.back().itemInfo->nDBIdx = std::ssize(owned);
    }
    AirplaneInfo plane;
    // Only these two mounts are open. Item 1 is of the other type and is passed over, 2 goes to
    // the gun and 3 to the second back gun; 4 is left over, and none is used twice.
    plane.bIsGun = plane.bIsBackGun2 = true;
    EXPECT_THAT(
        UI_FrameWork_Item_AutoEquip::Choose(plane, owned),
        ElementsAre(testing::Pair(2, ITEM_EQUIPPOS::WEAPON_GUN), testing::Pair(3, ITEM_EQUIPPOS::WEAPON_BACKGUN2)));
    // Each pair lies on both sides of a border: 7000 is the first index past the named nations,
    // and -1000 the first below them.
    for (auto [nIdx, szNation] : {std::pair(6999, "FRA"), {7000, "ETC"}, {-1000, "ETC"}, {-999, "UK"}})
        EXPECT_THAT(UI_SlotItem::GetAirplaneNationPath(nIdx), testing::EndsWith(szNation));
}

TEST_F(Panels, AWeaponThatTheAirplaneCannotCarrySaysSo) {
    InfozMgr::Instance().Add<ItemInfo>(90003).szItemType = "00-00-08";
    Put<UI_FrameWork_MyItemSlot>({0, 0}, {104, 104}).SetItemData(ItemData::Create(90003, 1), true, true);
    Wait();
    EXPECT_EQ(TextOf("trn_ItemSlot_NotAttach"), Lang(Say::WontFit));
    ExpectFlawless("Bench", "wont_fit");
}

TEST_F(Panels, WhatNothingReachesStillComesUp) {
    auto& slot = Put<UI_SlotItem>({-500, 0}, {84, 84});
    // A slot that has been given nothing stays hidden; an empty slot must be asked for to be seen.
    EXPECT_FALSE(slot.m_bIsShow);
    slot.SetEmptySlot(3);
    EXPECT_TRUE(Sees("txr_Thumbnail_BlankSlot"));
    Put<UI_Slot_Equip>({-400, 0}, {96, 96}).SetItemData(Weapon(2));
    Put<UI_FrameWork_Button_TypeA>({0, 0}, {240, 76}, "UI_FrameWork_Button_TypeA_Fixed").SetCallBack([] {});
    Put<UI_UserInfo_SubOpt_PVE>({0, 100}, {300, 30}).SetPlayer(nullptr);
    ExpectFlawless("Bench");
    Open("UI_Common_ItemInfo_Popup");
    // No item was handed over, so the label still has the text it was built with, which is its own
    // name.
    EXPECT_EQ(TextOf("lbl_Common_ItemExplain"), "lbl_Common_ItemExplain");
    Load<UI_Common_Reset_Item_Popup>().SetPopup(false, false, SKILL_TAB_TYPE::DUMMY, PLANE_TREE_TAB::UK);
    Wait();
    EXPECT_EQ(TextOf("lbl_Common_Reset_Item_Context"), Lang(Say::UnlearnThisPage));
    ExpectFlawless("UI_Common_Reset_Item_Popup", "unlearn");
}

TEST_F(Panels, ATouchOnTheOpenBattleChargesTheGuardian) {
    const std::string szKey = UI_BaseInGameHud::m_szCoolTime_SpecialSkill_Gauge;
    Top();
    // As long as no target is set, a touch leaves no effect behind.
    TapAt("Bench/Back");
    EXPECT_FALSE(Sees("GodPower_FX"));

    auto& coolTimes = *_CoolTimeMgr::Instance();
    coolTimes.AddCoolTime(szKey, 100, false);
    const double fBegin = Clock::GameTime();
    _gValueMgr::Instance()->m_trnTarget4SpecialSkill = &Top();
    TapAt("Bench/Back");
    TapAt("Bench/Back"); // too soon after each other to count twice
    Wait(0.5);
    Picture("touch");
    // Both touches are seen, but only the first one counts.
    EXPECT_EQ(FindAll("GodPower_FX").size(), 2u);
    EXPECT_TRUE(WaitUntil([&] { return !Sees("GodPower_FX"); }, 5));
    coolTimes.Update();
    // One touch takes a second off the 100, and the game time since fBegin takes the rest. Had the
    // second touch counted too, the figure would be 98 and miss the tolerance of 0.1.
    EXPECT_NEAR(coolTimes.GetCoolTime(szKey)->m_fRemainTick(), 99 - (Clock::GameTime() - fBegin), 0.1);
}
