// Harness, pack, forge, guardian and companions, by taps.
#include "app/messages/contents.h"
#include "app/messages/items.h"
#include "app/sound_mgr.h"
#include "customer.h"
#include "engine/drawing/font.h"
#include "fighter.h"
#include "screens/growth/mercenary_views.h"
#include "screens/shop/refills.h"
#include "service/ui_noti.h"
#include "state/forging_data.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "tables/shop.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/growth.h"
#include "texts/hud.h"

using Growing = Customer;
using enum ITEM_EQUIPPOS;

namespace {
int32_t LevelOf(ITEM_EQUIPPOS nPos) { return K7DAziMgr::pPCInfo()->GetEquipSlot(nPos)->nUpgrade; }
// New pieces come at the end; the tests rely on it when they take back() for the latest find.
std::vector<ItemData> Gear() { return K7DAziMgr::GetMyItemDataList(true, false, false); }
// Find(3) passes 5, 6 and 7 as the second argument. The tests call it as ::Find, because plain
// Find is the fixture's search for an object on the screen.
void Find(int nTimes) { // swords, each better than the one before
    for (int i = 0; i < nTimes; ++i) K7DAziMgr::pUserData()->AddItem(1101, 5 + i, 2, 1);
}
}

TEST_F(Growing, ASlotRisesForWhatItShows) {
    Grow(3);
    Purse(500, 50);
    Open("UI_WeaponLab_Popup");
    ExpectFlawless("UI_WeaponLab_Popup", "weapon_lab_new");
    const auto nPower = K7DAzi::Util::GetVDLCharacterPower(K7DAziMgr::pPCInfo());
    const auto pSlot = my().pcinfo->GetEquipSlot(WEAPON01);
    // Asked before the tap, because both answers depend on the slot, and the tap raises it.
    const int32_t nPrice = K7DAzi::Util::GetEquipSlotUpgradeGhemPrice(pSlot), nOil = Count(ITEMIDX::SLOT_UPGRADE),
                  nNeeded = K7DAzi::Util::GetEquipSlotUpgradeMaterialCnt(pSlot);
    EXPECT_THAT(TextOf("pref_Execution"), HasSubstr(Amount(nPrice)));
    Tap("pref_Execution");
    EXPECT_EQ(LevelOf(WEAPON01), 2);
    EXPECT_EQ(Ghem(), 500 - nPrice);
    EXPECT_EQ(Count(ITEMIDX::SLOT_UPGRADE), nOil - nNeeded);
    EXPECT_GT(K7DAzi::Util::GetVDLCharacterPower(K7DAziMgr::pPCInfo()), nPower);
    // The first of these taps brings the slot from 2 to 3. The second must change nothing, as
    // level 4 waits for the hero's own level, and it must do so without a message.
    Tap("pref_Execution");
    Tap("pref_Execution");
    EXPECT_EQ(Message(), "");
    EXPECT_EQ(LevelOf(WEAPON01), 3);
    EXPECT_EQ(TextOf("pref_Execution"), Lang(Say::FromYourLevel, 4)) << "it says so instead of refusing";

    Tap("pref_FrameWork_EquipSlot120"); // nothing fits it, so nothing is taken for it
    EXPECT_EQ(TextOf("pref_Execution"), Lang(Say::RaiseLamp)) << "and no level opens it";
    // The button names no price for this slot, so a tap on it must leave the purse as it was.
    const auto nGhem = Ghem();
    Tap("pref_Execution");
    EXPECT_EQ(Ghem(), nGhem);
}

TEST_F(Growing, RaiseAllHasItsDotOnceItCanBePaid) {
    Grow(3);
    Have(ITEMIDX::SLOT_UPGRADE, 9);
    // Nine oils are held and the sum is nine times the price of the weapon's slot. One glimmer
    // less must leave the dot out; the exact sum must show it.
    const int32_t nAll = 9 * K7DAzi::Util::GetEquipSlotUpgradeGhemPrice(my().pcinfo->GetEquipSlot(WEAPON01));
    for (int32_t nGhem : {nAll - 1, nAll}) {
        Purse(nGhem, 0);
        // The window is opened again for each purse, so that the dot is judged afresh.
        Open("UI_WeaponLab_Popup");
        EXPECT_EQ(Sees("pref_Common_Notice_Upgrade_All/txr_Notice"), nGhem == nAll);
    }
}

TEST_F(Growing, EveryTenthLevelWantsABuildUp) {
    Grow(30);
    Cheat("::dummyitemmake");
    req().ReqVDLItemFastEquip();
    Have(ITEMIDX::SLOT_BUILDUP, 2);
    Have(ITEMIDX::SLOT_UPGRADE, 300);
    Open("UI_WeaponLab_Popup");
    // The slots start at 1, and each tap raises them by one: 1 + 9 = 10, where the next step wants
    // glass instead of oil.
    for (int i = 0; i < 9; ++i) Tap("pref_Execution_All");
    EXPECT_EQ(LevelOf(BELT), 10);
    EXPECT_TRUE(Sees("trn_Equip_Promotion111"));
    EXPECT_EQ(TextOf("pref_Execution_All"), Lang(Say::NewGlassFirst));
    EXPECT_FALSE(Sees("pref_Common_Notice_Upgrade_All/txr_Notice"));
    ExpectFlawless("UI_WeaponLab_Popup", "weapon_lab");
    EXPECT_THAT(TextOf("pref_WeaponLab_ItemOptions"), Not(HasSubstr("→"))) << "glass adds nothing";
    // Each tap spends one of the two glasses, the second on another slot, as the window moves on
    // by itself.
    Tap("pref_Execution");
    Tap("pref_Execution"); // the next lamp is at hand
    EXPECT_EQ(Count(ITEMIDX::SLOT_BUILDUP), 0);
    const auto nOil = Count(ITEMIDX::SLOT_UPGRADE);
    // Back to the weapon's slot, which has its glass by now. Its next raise costs oil again, two
    // this time, and ends at 11.
    Tap("pref_FrameWork_EquipSlot111");
    Tap("pref_Execution");
    EXPECT_EQ(LevelOf(WEAPON01), 11);
    EXPECT_EQ(Count(ITEMIDX::SLOT_UPGRADE), nOil - 2);
}

TEST_F(Growing, WhatRunsOutIsOffered) {
    Grow(5);
    auto* pOil = Infoz<ShopListInfo>(2);
    // Enough amber for the offer and 20 over, so the purse tells whether exactly the listed price
    // was taken.
    Purse(500, pOil->nPrice + 20);
    Have(ITEMIDX::SLOT_UPGRADE, 0);
    Open("UI_WeaponLab_Popup");
    // With glimmer but no oil, the tap brings the shop's offer for oil instead of a refusal.
    Tap("pref_Execution");
    EXPECT_TRUE(Sees("UI_Sales_Popup/btn_Tip"));
    ExpectFlawless("UI_Sales_Popup", "shop_offer");
    Confirm("UI_Sales_Popup");
    EXPECT_EQ(Cash(), 20);
    EXPECT_EQ(Count(ITEMIDX::SLOT_UPGRADE), pOil->nCnt);
    Confirm("UI_BuyResult_Popup");
    // Opened directly, without a shortage behind it: the oil has just been bought, so the tip must
    // stay away.
    Offers::kOfGrowth[0].Open();
    Wait();
    EXPECT_FALSE(Sees("UI_Sales_Popup/btn_Tip")) << "it is not used up now";
    Offers::kMercenarySlot.Open();
    Wait();
    EXPECT_FALSE(Sees("UI_Sales_Popup/btn_Tip")) << "a place is not used up";
    Back();

    // Without amber there is nothing to offer, so each tap ends in a refusal that is both heard
    // and read.
    Purse(0, 0);
    for (int i = 0; i < 3; ++i) {
        Tap("pref_Execution");
        auto isRefusal = [](auto& effect) { return effect.source.clip->name == "UI_Refuse"; };
        EXPECT_TRUE(std::ranges::any_of(SoundMgr::Instance()->soundEffectList, isRefusal));
        EXPECT_EQ(Message(), Lang(Say::NotEnoughGlimmer));
    }
    // After enough refusals the window that sells glimmer opens by itself. How many it takes is
    // left open: up to twenty more taps are tried.
    for (int i = 0; i < 20 && !Sees("UI_Ghem_Popup"); ++i) {
        Tap("pref_Execution");
        Message();
    }
    EXPECT_TRUE(Sees("UI_Ghem_Popup"));
}

TEST_F(Growing, GearIsWornByTwoTapsOrAllAtOnce) {
    Open("UI_Inventory_Popup");
    ExpectFlawless("UI_Inventory_Popup", "inventory_new");
    ::Find(3);
    Report();
    const auto gear = Gear();
    // Asks for the database index of the worn piece, since the found swords share one table index
    // and could not be told apart by it. It needs a piece in the slot.
    auto worn = [] { return my().pcinfo->GetEquipSlot(WEAPON01)->equippedItem->nDBIdx; };
    // The three swords are the last three slots: with five pieces in all they stand at 02, 03 and
    // 04, and this taps the first and weakest.
    Tap(Format("pref_FrameWork_MyItemSlot{0:D2}", gear.size() - 3));
    ExpectFlawless("UI_Inventory_Popup", "inventory");
    Tap("UI_Inventory_Popup/pref_FrameWork_EquipSlot111");
    EXPECT_EQ(worn(), gear[gear.size() - 3].nDBIdx());
    // Wearing all at once must pass over the sword chosen by hand and take the last one, the best
    // of the three.
    Tap("btn_Auto_EquipAll");
    EXPECT_EQ(worn(), gear.back().nDBIdx());

    Purse(0, my().GetInventoryExtendCashPrice() + 30);
    Tap("btn_Inventory_Exetend");
    Tap("UI_FrameWork_Item_Buy_Popup/pref_FrameWork_Button_TypeC_Confirm");
    EXPECT_EQ(Cash(), 30);
}

TEST_F(Growing, OnlyThePageInSightIsTakenApart) {
    ::Find(30);
    Open("UI_Inventory_Popup");
    // The second page is brought into sight before the next find arrives; the refresh that follows
    // must not turn back to the first.
    Tap("UI_Inventory_Popup/btn_PageDown");
    ::Find(1); // as by a drop in the battle behind
    Report();
    EXPECT_EQ(TextOf("UI_Inventory_Popup/lbl_PageButton_PageNumber"), "2");
    // Read after the new find, so the promise has to cover that piece too.
    const auto szPromised = TextOf("pref_ItemSell/lbl_Price");
    const auto nBefore = Count(ITEMIDX::FORGING);
    Tap("pref_ItemSell");
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply"); // better ones, too
    // A second press on the same spot must not go on to the first page: the twenty pieces still
    // there and the exact count of filings prove it.
    TapAt("pref_ItemSell");
    EXPECT_THAT(Gear(), testing::SizeIs(20));
    EXPECT_EQ(Amount(Count(ITEMIDX::FORGING) - nBefore), szPromised);

    my().AddItem(17022, 1, 1, 3); // broth
    Tap("UI_Inventory_Popup/btn_SubTab2");
    EXPECT_TRUE(Sees("pref_FrameWork_MyItemSlot00"));
    ExpectFlawless("UI_Inventory_Popup", "inventory_other");
    Tap("UI_Inventory_Popup/btn_SubTab1");
    Tap("pref_FrameWork_MyItemSlot00");
    Wait(2);
    ExpectFlawless("UI_Inventory_Popup", "inventory_materials");
    // Loaded by itself, without an item chosen in the pack.
    Load("UI_ItemUse_Popup");
    Tap("btn_Show_UsingItem");
    ExpectFlawless("UI_ItemUse_Popup", "inventory_effects");
}

TEST_F(Growing, AFullPackIsTidiedPageByPage) {
    while (!my().isInventoryFull()) my().AddItem(1101, 1, 1, 1);
    // What is worn cannot be taken apart, so the hero is dressed first and the pages are judged
    // with what is left.
    req().ReqVDLItemFastEquip();
    Open("UI_Inventory_Popup");
    // The dot has to be there before each press, so after one page has gone the next must offer
    // something too. A single press must already leave the pack no longer full.
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(Sees("pref_Common_Notice_Decomposition/txr_Notice")) << i;
        Tap("pref_ItemSell");
        Wait(2);
        EXPECT_FALSE(my().isInventoryFull());
    }
}

TEST_F(Growing, BetterGearIsTakenApartOnlyAfterAQuestion) {
    ::Find(3);
    Report();
    Open("UI_Inventory_Popup");
    const auto nPieces = Gear().size();
    Tap("pref_ItemSell");
    ExpectFlawless("UI_Common_Popup", "inventory_question");
    // Cancelling must leave the number of pieces as it was.
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Cancel");
    EXPECT_EQ(Gear().size(), nPieces);

    // Once the best pieces are worn, nothing left is better than what the hero wears, so the next
    // press goes through without a question.
    Tap("btn_Auto_EquipAll");
    Tap("pref_ItemSell");
    EXPECT_EQ(Message(), "");
    EXPECT_LT(Gear().size(), nPieces);
    Wait(2);
    EXPECT_FALSE(Find("pref_ItemSell/btn_FrameWork_Button").Get<UIButton>()->IsEnabled()) << "all the rest is worn";
}

TEST_F(Growing, WhatDropsWhileTheQuestionStandsIsKept) {
    ::Find(3);
    Report();
    Open("UI_Inventory_Popup");
    const auto nPieces = Gear().size();
    // This press only raises the question. What it will take apart is settled here, not when the
    // answer is given.
    Tap("pref_ItemSell");
    Ptr<_ItemInfo> pDrop;
    // The last argument hands back the new piece, so that this very one can be looked up after the
    // answer.
    my().AddItem(1101, 9, 2, 1, {}, true, &pDrop);
    Report();
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    EXPECT_LT(Gear().size(), nPieces) << "the others are filings";
    EXPECT_TRUE(my().itemdic.get(pDrop->nDBIdx));
}

TEST_F(Growing, TheForgeSellsWhatItShows) {
    Grow(12);
    Have(ITEMIDX::FORGING, 5000);
    Open("UI_Forging_Popup");
    ExpectFlawless("UI_Forging_Popup", "forge");
    // A copy, because the forge replaces the offer once it is sold. The list on the screen counts
    // from 1, so index 1 is the row ending in 02.
    const auto offered = ForgingDataMgr::Instance().forgingz()[1].itemData;
    const std::string szOffer = TextOf("pref_Forging_ListItem02");
    Tap("pref_Forging_ListItem02/pref_FrameWork_Button_TypeD");
    EXPECT_EQ(Gear().back().nInfoIdx(), offered.nInfoIdx());
    EXPECT_EQ(Gear().back().GetVDLPower(), offered.GetVDLPower());
    EXPECT_EQ(TextOf("pref_Forging_ListItem02"), szOffer) << "it stays under its sparks";
    // The sold row keeps its old text for a moment and then shows a new offer, within two seconds.
    EXPECT_TRUE(WaitUntil([&] { return TextOf("pref_Forging_ListItem02") != szOffer; }, 2));

    Purse(0, GlobalValue::nForgingRefreshCashPrice + 2);
    const int64_t nFull = Cash();
    // Three changes cost nothing, the fourth takes the price and leaves 2, and the fifth cannot be
    // paid, so 2 stays and the refusal is read.
    for (int64_t nCash : {nFull, nFull, nFull, int64_t{2}, int64_t{2}}) { // the first three are free
        Tap("pref_Forging_Item_Change");
        EXPECT_EQ(Cash(), nCash);
    }
    EXPECT_EQ(Message(), Lang(Say::NotEnoughAmber));
}

TEST_F(Growing, AGuardianRisesIsBoughtAndTakesOver) {
    Grow(12);
    Have(ITEMIDX::GUARDIAN_UPGRADE, 10);
    Open("UI_SpecialSkill_Upgrade_Popup");
    const auto nGhem = Ghem();
    int32_t nPrice, nNeeded;
    // Fills both numbers from the guardian as he stands before the rise. It is asserted, since
    // they would be without a value otherwise.
    ASSERT_TRUE(K7DAzi::Util::TryGetVDLGuardianUpgradePrice(nPrice, nNeeded));
    Tap("pref_FrameWork_Button_TypeD_Upgrade");
    EXPECT_EQ(Ghem(), nGhem - nPrice);
    // The rows count from 00, so this is the second guardian, who is not yet owned. The first one
    // is in use until the end.
    Tap("pref_SpecialSkill_ListItem01");
    EXPECT_THAT(TextOf("lbl_SpecialSkill_Context"), testing::EndsWith("+25%"));
    ExpectFlawless("UI_SpecialSkill_Upgrade_Popup", "guardian");
    Tap("trn_SpecialSkill_Buy/btn_FrameWork_Button");
    Confirm("UI_Purchase_Popup");
    Confirm("UI_BuyResult_Popup");
    Tap("trn_SpecialSkill_Equip/btn_FrameWork_Button");
    // Only one guardian serves at a time: the mark must have moved from the first row to the
    // second.
    EXPECT_TRUE(Sees("pref_SpecialSkill_ListItem01/trn_SpecialSkill_Use"));
    EXPECT_FALSE(Sees("pref_SpecialSkill_ListItem00/trn_SpecialSkill_Use"));
}

TEST_F(Growing, TheGuardiansHoursAddUpAndLast) {
    Grow(12);
    Purse(0, 50);
    const auto nBefore = my().GetVDLGuardianAutoRemainSec();
    Open("UI_Special_Skill_QuickUse_Popup");
    // The first hour is free and the next ones cost 1, 3 and 5: 50, 49, 46, 41.
    for (int nCash : {50, 49, 46, 41}) {
        Tap("UI_Special_Skill_QuickUse_Popup/pref_FrameWork_Button_TypeD");
        EXPECT_EQ(Cash(), nCash);
    }
    ExpectFlawless("UI_Special_Skill_QuickUse_Popup", "guardian_hours");
    Restart();
    // Four uses of one hour each, the free one included. Half a minute is allowed for the time
    // that passed meanwhile.
    EXPECT_NEAR(my().GetVDLGuardianAutoRemainSec(), nBefore + 4 * 3600, 30);
}

TEST_F(Growing, ACompanionRisesAndAnotherIsBought) {
    Grow(6);
    Have(ITEMIDX::MERCENARY_EXPUP, 3);
    Purse(30000, 500);
    Open("UI_Mercenary_Popup");
    ExpectFlawless("UI_Mercenary_Popup", "companions");
    Tap("pref_Mecenary_LevelUP");
    EXPECT_EQ(Ghem(), 30000 - GlobalValue::nMercenaryExpUpItemGhem);
    EXPECT_EQ(Count(ITEMIDX::MERCENARY_EXPUP), 2);

    // Asked before the purchase, as the price may be another once the place is bought.
    const auto nPlace = my().GetMercenarySlotExtendCashPrice();
    Tap("pref_Mercenary_Employ_ListItem00/pref_Mercenary_Slot_Buy");
    EXPECT_EQ(Cash(), 500 - nPlace);
    // A tap on the next place, with no purchase confirmed; the window then goes on to the
    // companion in the list.
    Tap("pref_Mercenary_Employ_ListItem01/pref_Mercenary_Slot_Buy");
    Tap("pref_Mercenary_ListItem02");
    ExpectFlawless("UI_Mercenary_Popup", "companions_for_sale");
    EXPECT_TRUE(Sees("pref_Mercenary_ListItem02/txr_Notice"));
    Tap("pref_Mercenary_Buy");
    // Leaves the purchase without buying. Having looked is enough to clear the dot, though the
    // companion is still for sale.
    Back();
    EXPECT_FALSE(Sees("pref_Mercenary_ListItem02/txr_Notice")) << "who was looked at is no news";
    Tap("pref_Mercenary_Buy");
    Confirm("UI_Purchase_Popup");
    Confirm("UI_BuyResult_Popup");
    // The bought companion must stand in the second place at once, without being put there by
    // hand. The pointer is asserted because the next line reads through it.
    auto pSecond = K7DAziMgr::GetEquippedItem<_MercenaryItemInfo>(MERCENARY2);
    ASSERT_TRUE(pSecond);
    EXPECT_EQ(pSecond->nInfoIdx, 100002);
    EXPECT_FALSE(Sees("pref_Mercenary_Buy"));

    Load("UI_Mercenary_Promotion").Show(); // no window holds it
    Tap("pref_Mercenary_ListItem01");
    EXPECT_THAT(TextOf("UI_Mercenary_Promotion"), HasSubstr("184"));
}

TEST_F(Growing, WhatACompanionIsWorthIsToldBeforeAndAfterHeIsTakenOn) {
    Grow(80);
    Open("UI_Mercenary_Popup");
    // Posts the message that a choice in the list sends, with data made from the table alone. So
    // any companion can be shown, wherever his row is and whether or not the hero has him.
    auto choose = [](int32_t nInfoIdx) {
        Post<_Msg4Client_VDL_Select_MercenarySlot>(
            [=](auto& msg) { msg.m_SelectedMercenaryData = MercenaryData::Create(nInfoIdx); });
    };
    // Goes through the whole table, so a new row is checked here without a change to the test.
    for (auto* pRow : InfozLib::Sheet<InfozLib::MercenaryInfo>()) {
        choose(pRow->nIdx);
        Wait();
        EXPECT_THAT(TextOf("lbl_Mercenary_Info"), HasSubstr("%")) << pRow->nIdx;
        ExpectFlawless("UI_Mercenary_Popup", Format("companion_{0}", pRow->nIdx));
    }
    choose(100015); // Nib and Blot
    Wait();
    // The pattern accepts any three grouped numbers, so the test does not depend on the figures in
    // the tables.
    const auto itsWorth = testing::ContainsRegex(Lang(Say::FightsAtYourLevel, "[0-9,]+", "[0-9,]+", "[0-9,]+"));
    EXPECT_THAT(TextOf("lbl_Mercenary_Info"), itsWorth);
    // Puts a no-break space for each plain one, as the label is expected to have them. The loop
    // ends because the new character is not found again.
    auto unbroken = [](std::string szText) { // no line ends between a fact and its figure
        for (size_t i; (i = szText.find(' ')) != szText.npos;) szText.replace(i, 1, "\u00a0");
        return WithoutMarkup(szText);
    };
    EXPECT_THAT(TextOf("lbl_Mercenary_Info"),
                testing::EndsWith(unbroken(Lang(Say::MoreExperienceBy, 5)) + "    "
                                  + unbroken(Lang(Say::MoreFromDungeon, 20, Lang(Say::Dungeons)))));
    // With the companion taken on, the sentence about what he would be worth must give way to what
    // he has now.
    my().AddMercenary(100015);
    choose(100015);
    Wait();
    EXPECT_THAT(TextOf("lbl_Mercenary_Info"), Not(itsWorth));
}

TEST_F(Growing, CompanionsOpenOnThePageWhoseDotLedThere) {
    Grow(6);
    Purse(300000, 500);
    while (my().GetMercenarySlotCnt() < 2) ASSERT_EQ(req().ReqVDLMercenarySlotBuy(), ERRCODE::SUCCESS);
    // Counts the first page's offers as seen, so the dot on the road can only come from a
    // companion on another page.
    K7DAziMgr::pData()->mercenaryOffersSeen = {100002, 100011}; // the first page's
    ASSERT_TRUE(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::MERCENARY));
    Open("UI_Mercenary_Popup");
    // The page that opens must itself show a row with a dot, or the player would have to search
    // for what called him.
    EXPECT_TRUE(Sees("UI_Mercenary_ListItem/txr_Notice"));
}

TEST_F(Fighter, GearUnderARestingFingerIsComparedWithWhatIsWorn) {
    GoTo(6);
    ::Find(2);
    Open("UI_Inventory_Popup");
    // The newest piece is the last: with seven in the pack it lies in slot 06.
    const auto szSlot = Format("pref_FrameWork_MyItemSlot{0:D2}", Gear().size() - 1);
    const auto nDBIdx = Gear().back().nDBIdx();
    const vec2 at = PixelOf(Find(szSlot));
    auto& input = client->engine.input;
    auto compares = [&] { return Sees("pref_Item_Compare_Side_Other/lbl_Item_Name"); };

    // A short press must not open the comparison, neither under the finger nor half a second after
    // it is lifted.
    input.Press(at);
    Wait();
    EXPECT_FALSE(compares()) << "a tap flashes nothing";
    input.Release(at);
    Wait(0.5);
    EXPECT_FALSE(compares());

    // Forgets the messages so far, so that a choice found later can only come from this press.
    heard.clear();
    input.Press(at);
    Wait(0.5);
    EXPECT_TRUE(compares());
    Picture("inventory_compare");
    input.Release(at);
    Wait();
    EXPECT_FALSE(compares());
    EXPECT_FALSE(Last<_Msg4Client_MyItemSlot_Select>()) << "who compares has not chosen";
    // A plain tap on the same slot still chooses it, so the long press has not used up the next
    // touch.
    Tap(szSlot);
    EXPECT_EQ(Last<_Msg4Client_MyItemSlot_Select>()->nDBIdx, nDBIdx);

    // With every slot empty there is nothing to compare with, yet a long press must still not turn
    // into a choice when the finger is lifted.
    for (auto& kind : VDL_ITEM_TYPE::posz) my().pcinfo->GetEquipSlot(kind.pos)->equippedItem = nullptr;
    heard.clear();
    input.Press(at);
    Wait(0.5);
    input.Release(at);
    Wait();
    EXPECT_FALSE(Last<_Msg4Client_MyItemSlot_Select>()) << "nor has who found nothing to compare with";

    input.Press(at);
    Wait(0.5);
    // The window closes while the finger is down, so the release meets no slot. The comparison
    // must be gone all the same.
    OpenPopup("UI_Inventory_Popup", {.bIsOpen = false});
    Wait(); // the slot goes from under the finger
    input.Release(at);
    Wait();
    EXPECT_FALSE(compares());
}

TEST_F(Fighter, CompanionsComeAndGoWhileTheBattleGoesOn) {
    GoTo(6);
    auto walks = [] { return hero().GetMercenary(ITEM_EQUIPPOS::MERCENARY1) != nullptr; };
    ASSERT_TRUE(WaitUntil(walks, 10));
    Tap("btn_InGame_Mercenary");
    // Taking the companion off in the window must also remove him from the running battle, and
    // choosing him again must bring him back.
    Tap("pref_Mercenary_Employ_ListItem00/btn_Mercenary_Reset01");
    EXPECT_TRUE(WaitUntil([&] { return !walks(); }, 5));
    Tap("pref_Mercenary_ListItem01");
    EXPECT_TRUE(WaitUntil(walks, 5));

    Tap("pref_Mercenary_ListItem03");
    ASSERT_TRUE(WaitForBlow());
    // The fight goes on for twenty seconds behind the open window; the row chosen before it must
    // still be marked.
    Wait(20);
    EXPECT_TRUE(Sees("pref_Mercenary_ListItem03/trn_Mercenary_Select"));
    Picture("companions_in_battle");
}
