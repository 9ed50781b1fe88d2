// Tabs, counters, inputs and the cells of pack and skills.
#include "app/messages/battle.h"
#include "app/messages/contents.h"
#include "app/messages/items.h"
#include "app/messages/older_guild.h"
#include "bench.h"
#include "records/item_messages.h"
#include "records/pilot.h"
#include "tables/skills.h"
#include "texts/gear.h"
#include "texts/shop.h"
#include "ui/widgets/counters.h"
#include "ui/widgets/inputs.h"
#include "ui/widgets/inventory_room.h"
#include "ui/widgets/item_slots.h"
#include "ui/widgets/skill_slot.h"
#include "ui/widgets/tabs.h"

using Widgets = Bench;

TEST_F(Widgets, TabsShareTheirBarAndTellOfChoices) {
    auto& main = Put<UI_FrameWork_MainTab>({0, 100}, {900, 68});
    auto& sub = Put<UI_FrameWork_SubTab>({0, 0}, {600, 58});
    // The bar is 900 wide. Three slots give 900 / 3 = 300; twelve would give 75 but stop at 90,
    // and a single one would give 900 but stops at 300.
    for (auto [nUsed, nSlots, nWidth] : {std::tuple(2, 3, 300), {4, 12, 90}, {3, 1, 300}}) {
        main.SetActiveCount(nUsed, nSlots);
        Wait();
        EXPECT_EQ(*Find("btn_Tab1").Get<UIWidget>()->width, nWidth);
        // Tab names count from 0, so with two tabs in use btn_Tab2 is the first that must be
        // hidden.
        EXPECT_FALSE(Sees(Format("btn_Tab{0}", nUsed)));
    }
    std::vector<int32_t> told;
    main.SetCallBack([&](int32_t n) { told.push_back(n); });
    // Both bars write into one list, and the added 100 keeps them apart: sub tab 9 is noted as
    // 109, main tab 1 as 1.
    sub.SetCallBack([&](int32_t n) { told.push_back(100 + n); });
    main.SetMainTabLabel({Say::Amber, Say::Glimmer, "Third"});
    main.SetLockTab(2, true);
    main.SetEnable(2);
    sub.SetSubTabActive(3);
    sub.SetSubTabLabel({Say::Amber, Say::Glimmer, Say::Fuel});
    main.Show();
    Wait();
    for (auto* szTab : {"btn_Tab1", "btn_Tab1", "btn_Tab2", "btn_SubTab1", "btn_SubTab1"}) Tap(szTab);
    ExpectFlawless("Bench", "tabs");
    for (int32_t n : {9, 10}) Post<_Msg4Client_Mission_MoveNextPreviousSubTab>([&](auto& msg) { msg.nSubTabIdx = n; });
    Wait();
    sub.SelectSubTab(-3, true);
    sub.SelectSubTab(15, false);
    // The repeated tap on a sub tab is told again as 101, while the main bar has no entry after
    // its 1, although the locked tab 2 was tapped last. Message 9 gives 109 and message 10 adds
    // nothing. The choice of -3 is drawn up to 0 and told as 100; 15 is drawn down to 9 and stays
    // untold because of its false.
    EXPECT_THAT(told, ElementsAre(-1, 1, 101, 101, 109, 100));
    EXPECT_EQ(sub.nSelectedIdx, 9);
}

TEST_F(Widgets, CountersFollowThePurse) {
    Put<UI_MyResources_N>({-400, 100}, {510, 294});
    Put<UI_FrameWork_MyResource>({100, 200}, {250, 60}).SetResourceType(UI_FrameWork_MyResource::CASH);
    Put<UI_FrameWork_Item_Quantity>({400, 200}, {250, 56});
    // This writes straight into the record. The refresh posted next is the counters' cue to show
    // the new sum.
    K7DAziMgr::pPCInfo()->nCash = 1234567;
    Post<_Msg4Client_Resource_Refresh>();
    Wait();
    EXPECT_EQ(TextOf("pref_MyResources_Cash"), "1,234,567");
    EXPECT_EQ(TextOf("lbl_Resource_Value"), "1,234,567");
    EXPECT_FALSE(Sees("pref_MyResources_Fuel/btn_Slot"));

    auto& gauge = Put<UI_FrameWork_Gauge>({100, 80}, {300, 34});
    // The second number is the level to be reached, not the amount on top. From 0.333 to 0.5 are
    // 16.7 points, shown as 16 because the gain is cut to whole points. From 0.5 to 0.51f is a
    // hair under one point in floats, so no gain is shown, and neither is one for a level that is
    // equal or lower.
    for (auto [fValue, fAdded, szText] : {std::tuple(0.5f, 0.5f, "50"),
                                          {0.5f, 0.4f, "50"},
                                          {0.5f, 0.51f, "50"},
                                          {0.333f, 0.5f, "33.3 + 16"},
                                          {0.5f, 0.6f, "50 + 10"}}) {
        gauge.SetGaugeValue(fValue, fAdded);
        EXPECT_EQ(TextOf("lbl_Gauge_Value"), szText);
    }
    ExpectFlawless("Bench", "counters");
}

TEST_F(Widgets, SliderPadAndSearchTakeInput) {
    auto& slider = Put<UI_FrameWork_Slider>({-400, 150}, {440, 56});
    std::vector<float> changes, ends;
    slider.SetCallback_OnChange([&](float f) { changes.push_back(f); });
    slider.SetCallback_DragFinish([&](float f) { ends.push_back(f); });
    slider.SetSliderValue(0.25f);
    // A value set by code is not reported back. A listener that sets the slider in turn therefore
    // starts no circle.
    EXPECT_THAT(changes, IsEmpty());
    Drag("trn_FrameWork_Slider", {100, 0});
    EXPECT_GT(changes.size(), 2u);
    // The drag reports several changes on its way but one end, with the value it stopped at.
    EXPECT_THAT(ends, ElementsAre(testing::FloatNear(0.75f, 0.01f)));

    auto& pad = Put<UI_FrameWork_NumberPad>({400, 0}, {340, 424});
    // The keys build the number digit by digit: 123, then 12 after the backspace, then 120 and
    // 1204.
    for (auto* szKey :
         {"btn_Number_1", "btn_Number_2", "btn_Number_3", "btn_Backspace", "btn_Number_0", "btn_Number_4"})
        Tap(szKey);
    EXPECT_EQ(TextOf("lbl_InputValue"), "1,204");
    // Six of the ten nines fit. A seventh would make 12,049,999,999, beyond the 2,147,483,647 of a
    // 32-bit number, so the digit is refused and the value stays as it was instead of jumping to
    // the limit.
    for (int i = 0; i < 10; ++i) pad.AddNumber(9);
    EXPECT_EQ(pad.m_nInputValue, 1'204'999'999);

    Put<UI_FrameWork_SearchView>({-400, 0}, {600, 64});
    Type("trn_FrameWork_Search", "Moths");
    Tap("btn_FrameWork_Search");
    EXPECT_EQ(Last<_Msg4Client_FleetSearch>()->szFleetSearchText, "Moths");
    ExpectFlawless("Bench", "inputs");
}

TEST_F(Widgets, CellsOfThePackAreChosenAloneOrTogether) {
    // The item goes into itemdic under the same number that it carries itself. The cells below are
    // given just that number, so the record has to be there before SetItemData.
    auto give = [&](int64_t nDBIdx) {
        auto pItem = Make<_ItemInfo>();
        pItem->Init();
        pItem->nDBIdx = nDBIdx;
        pItem->nInfoIdx = Gear().nIdx;
        pItem->nGrade = 3;
        pItem->nQuality = 5;
        return my().itemdic[nDBIdx] = pItem;
    };
    auto pWorn = give(9001);
    give(9002);
    auto& pEquipped = K7DAziMgr::pPCInfo()->dicEquipped;
    // The place is cleared first, so that the Add below does not meet an item already worn there.
    pEquipped->Remove(ITEM_EQUIPPOS::WEAPON01);
    // The assignment inside the call gives the item the same place as the entry it is filed under,
    // so that item and dictionary agree.
    ASSERT_TRUE(pEquipped->Add(pWorn->nEquipPos = ITEM_EQUIPPOS::WEAPON01, pWorn));
    auto &worn = Put<UI_FrameWork_MyItemSlot>({-400, 0}, {104, 104}),
         &spare = Put<UI_FrameWork_MyItemSlot>({-280, 0}, {104, 104});
    // Both cells contain a btn_MyItemSlot. Names of their own let the taps below say which one is
    // meant.
    worn.GetGameObject().name = "Worn_Cell";
    spare.GetGameObject().name = "Spare_Cell";
    worn.SetItemData(9001);
    spare.SetItemData(9002);
    auto &hand = Put<UI_FrameWork_EquipSlot>({0, 0}, {104, 104}),
         &third = Put<UI_FrameWork_EquipSlot>({120, 0}, {104, 104});
    hand.SetEquipPos(ITEM_EQUIPPOS::WEAPON01);
    third.SetEquipPos(ITEM_EQUIPPOS::SKILL3);
    hand.SetEquippedInfo(pEquipped);
    third.SetEquippedInfo(pEquipped);
    EXPECT_FALSE(third.m_bIsShow);
    Wait();
    Tap("btn_EquipSlot");
    EXPECT_EQ(Last<_Msg4Client_EquipSlot_Select>()->nDBIdx(), 9001);
    EXPECT_TRUE(Sees("trn_EquipSlot_Select"));

    Tap("Worn_Cell/btn_MyItemSlot");
    Tap("Spare_Cell/btn_MyItemSlot");
    // Outside the multiple choice a new cell takes the mark from the one before.
    EXPECT_TRUE(spare.m_bSelect && !worn.m_bSelect);
    Post<_Msg4Client_MutiSelect_On>([](auto& msg) { msg.bIsOn = true; });
    Tap("Spare_Cell/btn_MyItemSlot");
    Tap("Worn_Cell/btn_MyItemSlot");
    // The worn cell was tapped last, yet the last message is still about 9002: a worn item can be
    // chosen alone, as above, but not together with others.
    EXPECT_EQ(Last<_Msg4Client_MutiSelect>()->nDBIdx, 9002);
    EXPECT_TRUE(spare.m_bMultiSelect && !worn.m_bMultiSelect);

    for (int32_t i = 0; i < 4; ++i)
        Put<UI_SlotItem_Skill>({-300 + 150 * i, 200}, {132, 172}).SetSkillInfo(K7DAziMgr::GetSkillInfo_VDL(0, 0, i));
    ExpectFlawless("Bench", "cells");

    my().itemdic.erase(9002);
    Post<SM_K7_Msg_ItemRefresh>();
    Wait();
    // The cell keeps a number, not a claim on the item. Once the record is gone, the refresh sets
    // it back to -1.
    EXPECT_EQ(spare.nDBIdx(), -1);
}

TEST_F(Widgets, ASkillIsPutOnByATap) {
    Grow(20);
    auto* pSkill = K7DAziMgr::GetSkillInfo_VDL(0, 2, 0);
    Put<UI_SlotItem_Skill>({0, 0}, {132, 172}).SetSkillInfo(pSkill);
    // The place is emptied so that the skill found there at the end must have come from the tap.
    K7DAziMgr::pPCInfo()->dicEquipped->Remove(ITEM_EQUIPPOS::SKILL3);
    Wait();
    Tap("btn_SlotIem_Skill");
    EXPECT_EQ(Last<_Msg4Client_VDL_SkillSlot_Select>()->m_SkillInfo, pSkill);
    EXPECT_TRUE(Sees("trn_SlotItem_Select"));
    EXPECT_EQ(K7DAziMgr::pPCInfo()->slotSkill3()->nInfoIdx(), pSkill->nIdx);
}

TEST_F(Widgets, MoreRoomCostsItsPrice) {
    const int32_t nRoom = my().nInventoryTotalCnt(), nPrice = my().GetInventoryExtendCashPrice();
    // Exactly the price, the smallest purse that is enough; it has to end at 0.
    K7DAziMgr::pPCInfo()->nCash = nPrice;
    Open("UI_FrameWork_Item_Buy_Popup");
    ExpectFlawless("UI_FrameWork_Item_Buy_Popup", "more_room");
    Tap("pref_FrameWork_Button_TypeC_Confirm");
    EXPECT_EQ(TextOf("lbl_Inventory_Value_Now"), std::to_string(nRoom + 10));
    EXPECT_EQ(K7DAziMgr::GetMyCash(), 0);

    // Forgets the messages of the first purchase. Otherwise Last below would find that request and
    // the check would fail.
    heard.clear();
    // One less than the price, which is asked for anew because the purchase may have changed it.
    K7DAziMgr::pPCInfo()->nCash = my().GetInventoryExtendCashPrice() - 1;
    Tap("pref_FrameWork_Button_TypeC_Confirm");
    EXPECT_FALSE(Last<SM_K7_Req_InventoryExtend>());
    TakeLog(); // nobody has loaded the store

    // Request and answer share one type, so the test posts the request's own type with an error
    // code to play a refusal. The refusal has to close the window and leave a message.
    Post<SM_K7_Req_InventoryExtend>([](auto& msg) { msg.nErrCode = ERRCODE::FAIL; });
    Wait();
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::NoMorePocketsFit)));
    EXPECT_FALSE(UI_FrameWork_Item_Buy_Popup::CheckIsShow());
}
