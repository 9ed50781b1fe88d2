/*
 * These tests drive the airplane storage, with its tabs for items, airplanes and medals, and the
 * weapon lab by taps, drags and guide messages, and compare the requests sent with the ones
 * expected. The fixture adds its own rows to the tables and things to the player's data before it
 * enters the lobby and opens the storage. The tests play the server: they change the player's data
 * themselves where needed and then post the answer, so the data must be right before the answer
 * arrives. Many expectations rest on the fixture's prices, levels and costs, so a change there
 * reaches several tests.
 */
#include "app/messages/items.h"
#include "app/messages/older_lobby.h"
#include "lobby.h"
#include "records/item_messages.h"
#include "screens/older/hangar/factory_tab.h"
#include "screens/older/hangar/hangar_tab.h"
#include "screens/older/hangar/lab_panels.h"
#include "screens/older/hangar/medal_tab.h"
#include "screens/older/hangar/weapon_lab.h"
#include "state/older_user_data.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "texts/town.h"
#include "ui/resource_mgr.h"
#include "ui/widgets/item_popups.h"

using enum ERRCODE;

// On the tables that are shipped.
TEST_F(InLobby, TheStorageAndTheLabOpenWithoutRowsOfTheirOwn) {
    OpenScreen("UI_AirplaneStorage");
    // Tab 0 comes last, so that it is reached by returning from another tab and not just found
    // open.
    for (int i : {1, 2, 3, 0}) {
        Tap(Format("UI_AirplaneStorage/pref_FrameWork_MainTab/btn_Tab{0}", i));
        EXPECT_EQ(Sees("btn_ItemSell"), i == 0);
        EXPECT_EQ(Sees("btn_PlaneRemodeling"), i == 1);
        EXPECT_EQ(Sees("lbl_Medal_List_Header"), i == 2);
        // The count runs down to zero: the item tab gets its sub tabs 3, 2, 1, 0, the airplane tab
        // 7 down to 0, and the other two tabs none.
        for (int n = i == 0 ? 4 : i == 1 ? 8 : 0; n--;) Tap(Format("UI_AirplaneStorage/btn_SubTab{0}", n));
    }
    Tap("UI_AirplaneStorage/btn_Close");
    EXPECT_FALSE(Sees("btn_ItemSell"));

    OpenScreen("UI_WeaponLab");
    for (ERRCODE nCode : {SUCCESS, ITEMBUILDUP_FAIL_PERCENT_ITEM_DESTORY}) { // with nothing selected
        Answer<SM_K7_Req_ItemUpgrade>([&](auto& msg) { msg.nErrCode = nCode; });
        Tap("UI_WeaponLabResult_Popup/pref_FrameWork_Button_TypeD_Confirm");
    }
    Tap("UI_WeaponLab/btn_Close");
    EXPECT_FALSE(IsPopupShown("UI_WeaponLab"));
}

// With three guns, a box, two medals and a tree of three airplanes.
class Hangar : public InLobby {
protected:
    // kGun and kMedal are the first of a run: the guns are 900001 to 900003 and the medals 900020
    // and 900021.
    static constexpr int32_t kGun = 900001, kBox = 900010, kMedal = 900020, kRemodel = 2;
    static constexpr int64_t kOwned = 9000; // the first of the things

    void SetUp() override {
        // The rows and belongings go in between Begin and Enter, so the lobby starts with them in
        // place.
        Begin();
        auto& tables = InfozMgr::Instance();
        const ItemInfo &weapon = *Infoz<ItemInfo>(1101), &stew = *Infoz<ItemInfo>(17022);
        // Copies only the type, icon, stars and texts from a shipped row, so that the new one has
        // something to show. It returns the row it was given, which lets a caller go on setting
        // fields in the same expression.
        auto like = [&]<class T>(T& row, const ItemInfo& other) -> T& {
            row.szItemType = other.szItemType;
            row.szIconName = other.szIconName;
            row.szStar = other.szStar;
            row.nName_Idx = other.nName_Idx;
            row.nDesc_Idx = other.nDesc_Idx;
            return row;
        };
        for (int32_t i = 0; i < 3; ++i) {
            auto& gun = like(tables.Add<ItemInfo>(kGun + i), weapon);
            gun.bIsMachineGun = true;
            // The guns sell for 1500, 250 and 250. The first and third together make the 1,750
            // that the sale test expects.
            gun.nSell_Ghem = i ? 250 : 1500;
            gun.szStar = std::to_string(3 - i);
            // Upgrade rows 1 to 3 match the levels the guns are given below. Only row 2 destroys
            // the item on failure, which concerns the second gun alone.
            auto& attempt = tables.Add<ItemUpgradeInfo>(i + 1);
            attempt.nGhem = 100;
            attempt.nIsFailDelete = i == 1;
        }
        auto& box = like(tables.Add<ItemInfo>(kBox), stew);
        box.bIsSpecial = true;
        // This must come after the copy, which has just set the type of the shipped row.
        box.szItemType = std::string(ITEM_TYPE::SPECIAL);
        tables.Add<After_BoxItemInfoz>(kBox);
        for (int32_t i = 0; i < 2; ++i) {
            // The same number stands in two tables with different effects, so a test can tell
            // which was read. WearsAMedal expects a pace of 20, which comes from the 1.2 in
            // ItemInfo and not from the 1.05 here.
            Plain(like(tables.Add<After_ItemInfoz_Medal>(kMedal + i), stew)).fEffect_HP = 1.05f;
            Plain(like(tables.Add<ItemInfo>(kMedal + i), stew)).fEffect_Speed = 1.2f;
        }

        // The tree has six steps of five columns, and -1 leaves a column empty. Airplane 41 stands
        // in column 2 of step 0, and 42 and 43 in columns 2 and 3 of step 1. The tests address
        // them as Cell0_2, Cell1_2 and Cell1_3.
        auto& steps = tables.Add<After_AirplaneTreeUIInfoz>("10")._data;
        for (int32_t i = 0; i < 6; ++i) {
            auto& step = *(steps[i] = Make<AirplaneTreeUIInfo>());
            step.nStepIdx = i;
            step.nAirplaneTreeInfoInIdx0 = step.nAirplaneTreeInfoInIdx1 = step.nAirplaneTreeInfoInIdx4 = -1;
            step.nAirplaneTreeInfoInIdx2 = i < 2 ? 41 + i : -1;
            step.nAirplaneTreeInfoInIdx3 = i == 1 ? 43 : -1;
        }
        // One entry is not a number. The tree test still expects this cell to draw its bottom
        // line.
        steps[0]->szLine2 = "6,x,5";
        steps[1]->szLine2 = "12,3";
        steps[1]->szLine3 = "9";
        for (int32_t nIdx : {41, 42, 43}) {
            auto& node = tables.Add<AirplaneTreeInfo>(nIdx);
            node.nAirplaneInfoIdx = nIdx;
            // Airplane 43 keeps its cell in the tree but cannot be chosen.
            node.bIsUse = nIdx != 43;
            node.nTechPoint = 1200;
            // The airplanes are shipped rows that are edited, not added, so they keep the names
            // and model files that PanelFigureAndRemodelsMeanTheSameAirplane compares.
            auto& plane = *tables.Edit<AirplaneInfo>(nIdx);
            plane.nTreeAttack = 10;
            plane.nTreeHP = 8;
            plane.nTreeSpeed = 5;
            plane.nTreeTurning = 3;
            plane.bIsGun = plane.bIsBackGun1 = true;
            plane.nMachineGunCount = 2;
        }
        // Row 1 keeps its default values. RemodelsSlotBySlot puts it in slot 0, next to the real
        // remodel in slot 2, and expects the text for an attempt that did not work out.
        tables.Add<AirplaneRemodelInfo>(1);
        auto& remodel = tables.Add<AirplaneRemodelInfo>(kRemodel);
        remodel.nPlusTreePower = 3;
        remodel.nRemodelNameIdx = Say::MedalAttack;
        remodel.szIconFile = "Icon_Power";
        auto& costs = tables.Add<AirplaneRemodelTechPointInfo>(1);
        // The cost row is tied to an airplane by its stars, so it has to carry those of airplane
        // 41, the one being flown.
        costs.szStar = Infoz<AirplaneInfo>(41)->szStar;
        // The purse below holds 500, so slot 2 can just be paid for and slot 3 is one short.
        costs.nRemodelGhem2 = 500;
        costs.nRemodelGhem3 = 501;

        my().pcinfo->nGhem = 500;
        // The tests count slots and tap them by position, so nothing that the player had before
        // may remain.
        my().itemdic.clear();
        for (int32_t i = 0; i < 3; ++i) Own(kOwned + i, kGun + i).nUpgrade = i + 1;
        Own(kOwned + 3, kBox);
        Enter();
        OpenScreen("UI_AirplaneStorage");
    }
    // A factor of 1 means no effect, and the effect text leaves such factors out. Starting from
    // here, a medal shows only what a test sets afterwards. It is a template because both medal
    // rows have the same fields without sharing a type here.
    template <class T> static T& Plain(T& medal) {
        medal.fEffect_Attack = medal.fEffect_Deffence = medal.fEffect_EXP = medal.fEffect_DropProbability = 1;
        medal.fEffect_UpgradeProbability = medal.fEffect_HP = medal.fEffect_Ghem = medal.fEffect_Speed = 1;
        medal.fEffect_Turning = medal.fEffect_AttackRange = medal.fEffect_SplashRange = 1;
        return medal;
    }
    // The player's dictionary and the returned reference share one record, so a caller can still
    // change the level or count of what was added. The table row for nInfoIdx must exist first,
    // since the item is created from it. A number already in use is replaced.
    static _ItemInfo& Own(int64_t nDBIdx, int32_t nInfoIdx) {
        const auto pItem = ItemData::Create(nInfoIdx, 1).itemInfo;
        pItem->nDBIdx = nDBIdx;
        pItem->nEquipPos = ITEM_EQUIPPOS::NOT_EQUIPPED;
        return *(my().itemdic[nDBIdx] = pItem);
    }
    // Gives the player airplane 42 under the number 77. The two differ so that a request naming
    // the kind of airplane instead of the owned one is noticed.
    static Ptr<_PlaneItemInfo> OwnSecondPlane() {
        auto pPlane = Make<_PlaneItemInfo>();
        pPlane->Init();
        pPlane->nDBIdx = 77;
        pPlane->nInfoIdx = 42;
        my().UpdatePlane(pPlane);
        return pPlane;
    }
    // Stands in for a tap on a button that the tutorial points at. The screens must react to the
    // message as they would to the button itself.
    void Guide(int32_t nButtonIdx) {
        Post<_Msg4Client_Tutorial_Guide_ButtonClicked>([&](auto& msg) { msg.nButtonIdx = nButtonIdx; });
        WaitForFrame();
    }
    void TapItem(int i) { Tap(Format("pref_FrameWork_MyItemSlot{0:D2}/btn_MyItemSlot", i)); }
    void Press(std::string_view szButton) { // and waits out the guard against double presses
        Tap(szButton);
        WaitForFrame();
        Wait(2);
    }
    // Gives the item and place of the equip request, or -1 for both if none was sent. Taking an
    // item off also has the place -1 but still names the item, so the two cannot be mixed up.
    auto SentEquip() {
        auto* p = Sent<CM_K7_Req_ItemEquip>();
        return p ? std::pair{p->nItemDBIdx, Int(p->nEquipPos)} : std::pair{int64_t(-1), -1};
    }
    // Does what the server would: it marks the item and the matching place among the worn things,
    // then posts the answer so that the screen looks again. Both entries have to be set, or the
    // item and the equipment would disagree.
    static void Wear(int64_t nDBIdx, ITEM_EQUIPPOS nPos) {
        my().itemdic[nDBIdx]->nEquipPos = nPos;
        my().pcinfo->dicEquipped->dicEquippedItem[nPos] = my().itemdic[nDBIdx];
        Post<SM_K7_Req_ItemEquip>();
    }
};

TEST_F(Hangar, SellsEachChosenItemOnce) {
    ExpectFlawless("UI_AirplaneStorage", "older_hangar_planes");
    Tap("btn_SubTab1");
    Press("btn_ItemSell");
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::ChooseWhatToSellFirst)));

    TapItem(0);
    Press("btn_ItemSell");
    Tap("UI_ItemSell_Popup/pref_FrameWork_Button_TypeD_Cancel");
    // The sale is asked for a second time after a cancel. The choice must still stand and count
    // once, giving 1,500 and not 3,000.
    Press("btn_ItemSell");
    EXPECT_THAT(TextOf("lbl_ItemSell_Popup_Price_Info"), HasSubstr("1,500"));
    Tap("UI_ItemSell_Popup/pref_FrameWork_Button_TypeD_Cancel");

    Tap("btn_ItemSell_MultiSelect");
    TapItem(0);
    TapItem(1);
    TapItem(2);
    // The second tap on item 1 takes it out again. Items 0 and 2 remain, worth 1500 + 250 = 1,750.
    TapItem(1);
    ExpectFlawless("UI_AirplaneStorage", "older_hangar_items");
    Press("btn_ItemSell");
    EXPECT_THAT(TextOf("lbl_ItemSell_Popup_Price_Info"), HasSubstr("1,750"));
    ExpectFlawless("UI_ItemSell_Popup", "older_sale");
    Tap("UI_ItemSell_Popup/pref_FrameWork_Button_TypeD_Confirm");
    ASSERT_TRUE(Sent<CM_K7_Req_ItemSell>());
    EXPECT_THAT(Sent<CM_K7_Req_ItemSell>()->listSellItemDBIdxz, ElementsAre(kOwned, kOwned + 2));
    Answer<SM_K7_Req_ItemSell>([](auto& msg) { msg.nErrCode = FAIL_GHEM; });
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::ThatDidNotSell)));

    Tap("btn_ItemSell_MultiSelect");
    // The first gun is now worn, so trying to sell it has to bring up the notice.
    Wear(kOwned, ITEM_EQUIPPOS::WEAPON_GUN);
    TapItem(0);
    Press("btn_ItemSell");
    ExpectFlawless("UI_ItemSell_Notice_Popup", "older_sale_notice");
}

TEST_F(Hangar, EquipsByButtonAndByDragging) {
    Tap("btn_SubTab1");
    TapItem(0);
    Press("btn_ItemUse");
    EXPECT_EQ(SentEquip(), std::pair(kOwned, 10));
    // The request alone changes nothing in the player's data. The gun counts as worn in place 10
    // only after this, and the next gun must then go to 11.
    Wear(kOwned, ITEM_EQUIPPOS::WEAPON_GUN);
    TapItem(1);
    EXPECT_FALSE(Sees("lbl_TypeString10"));
    Press("btn_ItemUse");
    EXPECT_EQ(SentEquip(), std::pair(kOwned + 1, 11)) << "the gun's place is taken";

    // The offsets decide where the finger lets go: this one ends on place 12, while the next ends
    // away from the places and takes the gun off.
    Drag("pref_FrameWork_EquipSlot10/btn_EquipSlot", {232, 0});
    EXPECT_EQ(SentEquip(), std::pair(kOwned, 12));
    Drag("pref_FrameWork_EquipSlot10/btn_EquipSlot", {100, -340});
    EXPECT_EQ(SentEquip(), std::pair(kOwned, -1));
    // The request expected next equals the one just checked, so the old one has to be forgotten or
    // the test would pass without a new one.
    sent.clear();
    Press("btn_Auto_UnequipAll");
    EXPECT_EQ(SentEquip(), std::pair(kOwned, -1));

    sent.clear();
    TapItem(2);
    Tap("pref_FrameWork_EquipSlot11/btn_EquipSlot");
    EXPECT_THAT(sent, IsEmpty()) << "it is not of that type";
    TapItem(2);
    // Changing the type in the table is all that differs from the attempt before, so it must be
    // the type that held the item back.
    InfozMgr::Instance().Edit<ItemInfo>(kGun + 2)->szItemType = "00-00-00";
    Tap("pref_FrameWork_EquipSlot11/btn_EquipSlot");
    EXPECT_EQ(SentEquip(), std::pair(kOwned + 2, 11));
    // Place 10 is used although the first gun is still worn there, unlike with the single button,
    // which looked for a free place.
    Press("btn_Auto_EquipAll");
    EXPECT_EQ(SentEquip(), std::pair(kOwned + 2, 10));
}

TEST_F(Hangar, AsksBeforeItOpensABox) {
    Tap("btn_SubTab3");
    TapItem(0);
    Press("btn_ItemUse");
    // Nothing may be sent before the question is answered, so the check stands between the button
    // and the confirmation.
    EXPECT_FALSE(Sent<CM_K7_Req_SpecialItemUse>());
    ExpectFlawless("UI_RandomBox_Popup", "older_box");
    Tap("UI_RandomBox_Popup/pref_FrameWork_Button_TypeD_Confirm");
    ASSERT_TRUE(Sent<CM_K7_Req_SpecialItemUse>());
    EXPECT_EQ(Sent<CM_K7_Req_SpecialItemUse>()->nDBIdx, kOwned + 3);
    Answer<SM_K7_Req_SpecialItemUse>([](auto& msg) { msg.nErrCode = ITEMUSE_FAIL_NOT_IN_HANGAR; });
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::OnlyUsedAtHome)));
}

TEST_F(Hangar, ResearchesAnAirplaneInTheTree) {
    Tap("UI_AirplaneStorage/btn_Tab1");
    EXPECT_EQ(FindAll("btn_AirplaneTree_ListItem").size(), 3u);
    EXPECT_TRUE(Sees("Cell0_2/spr_Line_Bottom") && Sees("Cell1_2/spr_Line_Right") && !Sees("Cell0_2/spr_Line_Top"));
    EXPECT_TRUE(Sees("Cell0_2/txr_ListItem_BoardingIcon") && Sees("Cell1_2/trn_AirplaneTree_ListItem_Block"));

    Tap("Cell1_2/btn_AirplaneTree_ListItem");
    // The tap on 43 must not move the choice: the cost shown and the request below still belong to
    // 42.
    Tap("Cell1_3/btn_AirplaneTree_ListItem"); // out of use
    EXPECT_EQ(TextOf("lbl_Remodeling_NeedPoint"), "1,200");
    ExpectFlawless("UI_AirplaneStorage", "older_factory");
    Press("btn_PlaneRemodeling");
    ASSERT_TRUE(Sent<CM_K7_Req_PlaneTreeMake>());
    EXPECT_EQ(Sent<CM_K7_Req_PlaneTreeMake>()->nPlaneInfoIdx, 42);
    Answer<SM_K7_Req_PlaneTreeMake>([](auto& msg) { msg.nErrCode = PLANETREEMAKE_FAIL_TP; });
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::TooFewLorePoints)));

    // The airplane joins the player's own before the answer that carries the same record, so the
    // screen finds it owned when it draws the cell anew.
    const auto pMade = OwnSecondPlane();
    Answer<SM_K7_Req_PlaneTreeMake>([&](auto& msg) {
        msg.nErrCode = SUCCESS;
        msg.planeItem = pMade;
    });
    EXPECT_TRUE(Sees("Cell1_2/trn_AirplaneTree_Effect") && !Sees("Cell1_2/trn_AirplaneTree_ListItem_Block"));
    Press("btn_PlaneExchange");
    ASSERT_TRUE(Sent<CM_K7_Req_PlaneEquip>());
    // An exchange names the owned airplane, 77, whereas making one named its kind, 42.
    EXPECT_EQ(Sent<CM_K7_Req_PlaneEquip>()->nDBIdx, 77);

    // The drag target is read from the component itself, as it cannot be told from what is seen.
    auto& tree = *Find("UI_AirplaneStorage_Factory_AirplaneTree").Get<UI_AirplaneStorage_Factory_AirplaneTree>();
    Drag("Cell1_2/btn_AirplaneTree_ListItem", {90, 200});
    EXPECT_EQ(tree.m_vTarget.x, 0) << "its outer columns are empty";
    EXPECT_GT(tree.m_vTarget.y, 100);
    // A push far beyond the end has to stop at the limit and not run on to 5000.
    tree.Move({0, 5000});
    EXPECT_EQ(tree.m_vTarget.y, tree.m_fLimitMaxY);

    Press("btn_PlaneReSet_Tab");
    EXPECT_TRUE(IsPopupShown("UI_Common_Reset_Item_Popup"));
    Back();
    Tap("btn_SubTab7");
    EXPECT_EQ(FindAll("UI_AirplaneStorage/btn_Bottom_AirplaneList_ListItem").size(), 2u);
    ExpectFlawless("UI_AirplaneStorage", "older_factory_list");
    auto& spareList =
        *Find("UI_AirplaneStorage_Factory_AirplaneAll").Get<UI_AirplaneStorage_Factory_AirplaneAll_ScrollView>();
    EXPECT_EQ(spareList.m_lstMyPlanez().size(), 2u);
    // Leaving the list must empty it as well as hide it, so both the screen and the list behind it
    // are checked.
    Tap("btn_SubTab6");
    EXPECT_FALSE(Sees("UI_AirplaneStorage/btn_Bottom_AirplaneList_ListItem"));
    EXPECT_TRUE(spareList.m_lstMyPlanez().empty());
}

TEST_F(Hangar, PanelFigureAndRemodelsMeanTheSameAirplane) {
    // Checks that the name in the panel, the figure beside it, the figure in the remodel window
    // and the request sent from there all belong to airplane nIdx. It closes the remodel window
    // again, so it can be called repeatedly from the airplane tab.
    auto expectAll = [&](int32_t nIdx) {
        auto& row = *Infoz<AirplaneInfo>(nIdx);
        const std::string szFigure(row.szModelFileName);
        EXPECT_EQ(TextOf("UI_AirplaneStorage_Factory/lbl_PlaneName"), Lang(row.nAirplaneNameIdx));
        EXPECT_TRUE(Sees("UI_AirplaneStorage_Factory_RTT/" + szFigure));
        Press("btn_PlaneRemodeling");
        EXPECT_TRUE(Sees("UI_AirplaneStorage_Upgrade_RTT/" + szFigure));
        Press("pref_AirplaneStorage_Factory_Popup_ListItem0/btn_Remodeling");
        ASSERT_TRUE(Sent<CM_K7_Req_PlaneRemodel>());
        EXPECT_EQ(Sent<CM_K7_Req_PlaneRemodel>()->nDBIdx, K7DAziMgr::GetMyPlane(nIdx).nDBIdx());
        Tap("UI_AirplaneStorage_Factory_Popup/btn_Close");
    };
    OwnSecondPlane();
    Tap("UI_AirplaneStorage/btn_Tab1");
    expectAll(41);
    Tap("Cell1_2/btn_AirplaneTree_ListItem");
    expectAll(42);
    Press("btn_PlaneExchange");
    // The exchange was refused, so everything has to go back to 41, the airplane still being
    // flown.
    Answer<SM_K7_Req_PlaneEquip>([](auto& msg) { msg.nErrCode = FAIL_GHEM; });
    expectAll(41);
    Answer<SM_K7_Req_PlaneTreeMake>([](auto& msg) { // asked for before the player looked at this one
        msg.nErrCode = SUCCESS;
        msg.planeItem = K7DAziMgr::GetMyPlane(42).planeInfo;
    });
    // A late answer about 42 must not pull the panel away from the airplane now on view.
    expectAll(41);

    for (auto [nCode, nTextIdx] :
         {std::pair{PLANETREE_INIT_FAIL_ITEM, Say::TicketNeededToForget}, {SUCCESS, Say::ForgottenAndPointsBack}}) {
        Answer<SM_K7_Req_PlaneTreeInit>([nErrCode = nCode](auto& msg) { msg.nErrCode = nErrCode; });
        EXPECT_THAT(Message(), HasSubstr(Lang(nTextIdx)));
    }
}

TEST_F(Hangar, PagesItsItemsAndGivesThemToADrag) {
    // These make 23 guns with the three from the fixture. The box is not in this list, so the
    // pages hold 20 and 3.
    for (int i = 0; i < 20; ++i) Own(kOwned + 10 + i, kGun + 2);
    Guide(2000);
    EXPECT_EQ(FindAll("UI_AirplaneStorage/btn_MyItemSlot").size(), 20u);
    // The touch goes from the second item straight onto place 13. That place must be sent as it
    // is, although lower ones are free.
    Touch(PixelOf(Find("pref_FrameWork_MyItemSlot01/btn_MyItemSlot")),
          PixelOf(Find("pref_FrameWork_EquipSlot13/btn_EquipSlot")));
    EXPECT_EQ(SentEquip(), std::pair(kOwned + 1, 13));
    Tap("UI_AirplaneStorage/btn_PageDown");
    EXPECT_EQ(FindAll("UI_AirplaneStorage/btn_MyItemSlot").size(), 3u);

    Guide(1009);
    EXPECT_TRUE(Sees("lbl_Medal_List_Header"));
    Tap("UI_AirplaneStorage/btn_Tab0");
    EXPECT_TRUE(Sees("UI_AirplaneStorage/btn_Bottom_AirplaneList_ListItem"));
    Tap("btn_SubTab1");
    // After a visit to another tab the list starts at its first page again, with 20 slots and not
    // the 3 of the page that was left.
    EXPECT_EQ(FindAll("UI_AirplaneStorage/btn_MyItemSlot").size(), 20u);
}

TEST_F(Hangar, TheLabRecommendsAnItemAndFollowsTheGuide) {
    for (int32_t i = 0; i < 3; ++i) InfozMgr::Instance().Edit<ItemInfo>(kGun + i)->nMaxUpgrade = 9;
    Tap("UI_AirplaneStorage/btn_Close");
    OpenScreen("UI_WeaponLab");
    // The level shown is 3, which is that of the third gun. The guide then picks for itself, and
    // the request names the first gun.
    UI_WeaponLab::Instance()->SelectItem4Default();
    Wait();
    EXPECT_EQ(TextOf("lbl_Weaponlab_Item_UpgradeStep"), Lang(Say::PieceLevel, 3));
    EXPECT_EQ(TextOf("lbl_ItemInfo_Value_Status_Before"), "-") << "the tables have no weights";
    Guide(2301);
    Guide(2302);
    ASSERT_TRUE(Sent<CM_K7_Req_ItemUpgrade>());
    EXPECT_EQ(Sent<CM_K7_Req_ItemUpgrade>()->nItemDBIdx, kOwned);

    Open("UI_WeaponLab_Upgrade_Popup");
    // The scene follows the kind of the chosen item, which the fixture marks as a machine gun.
    EXPECT_TRUE(Sees("trn_item_upgrade_gun") && !Sees("trn_item_upgrade_Engine"));
    ExpectFlawless("UI_WeaponLab_Upgrade_Popup", "older_lab_scene");
    Tap("UI_WeaponLab_Upgrade_Popup/pref_FrameWork_Button_TypeE");
    EXPECT_FALSE(IsPopupShown("UI_WeaponLab_Upgrade_Popup"));
}

TEST_F(Hangar, RemodelsSlotBySlot) {
    Tap("UI_AirplaneStorage/btn_Tab1");
    Press("btn_PlaneRemodeling");
    Tap("btn_Remodeling_ALL");
    // No slot has been filled yet, so there is nothing that a reset of all slots could undo.
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::NothingToForget)));

    Press("pref_AirplaneStorage_Factory_Popup_ListItem2/btn_Remodeling");
    ASSERT_TRUE(Sent<CM_K7_Req_PlaneRemodel>()) << "the purse holds just enough";
    EXPECT_EQ(Sent<CM_K7_Req_PlaneRemodel>()->nRemodelSlotIdx, 2);
    // The answer brings only a code, so the slots are filled by hand before it is posted. The
    // screen then reads them from the airplane.
    auto& slots = K7DAziMgr::GetMyPlane(-1).planeInfo->PlaneRemodelSlotz;
    (slots[2] = Make<_PlaneRemodelSlot>())->nPlaneRemodelInfoIdx = kRemodel;
    (slots[0] = Make<_PlaneRemodelSlot>())->nPlaneRemodelInfoIdx = 1;
    Answer<SM_K7_Req_PlaneRemodel>([](auto& msg) { msg.nErrCode = SUCCESS; });
    EXPECT_EQ(TextOf("lbl_Remodeling_Failed_Text"), Lang(Say::DidNotWorkOut));
    EXPECT_THAT(TextOf("UI_AirplaneStorage_Factory_Popup/pref_FrameWork_Gauge_ATK"), HasSubstr("70 + 2"));
    ExpectFlawless("UI_AirplaneStorage_Factory_Popup", "older_remodel");

    // Slot 0 is filled now, so its button asks for a reset and no longer for a remodel.
    Press("pref_AirplaneStorage_Factory_Popup_ListItem0/btn_Remodeling");
    EXPECT_FALSE(Sent<CM_K7_Req_PlaneRemodelReset>()) << "without the item for it";
    EXPECT_EQ(Message(), Lang(Say::SomethingIsMissing));
    for (int32_t nIdx : {14007, 14008}) {
        // The row has to be there before Own creates the item from it.
        InfozMgr::Instance().Add<ItemInfo>(nIdx);
        Own(nIdx, nIdx);
    }
    Wait();
    Press("pref_AirplaneStorage_Factory_Popup_ListItem0/btn_Remodeling");
    ASSERT_TRUE(Sent<CM_K7_Req_PlaneRemodelReset>());
    EXPECT_EQ(Sent<CM_K7_Req_PlaneRemodelReset>()->nSlotIdx, 0);
    Tap("btn_Remodeling_ALL");
    // A slot of -1 stands for all of them.
    EXPECT_EQ(Sent<CM_K7_Req_PlaneRemodelReset>()->nSlotIdx, -1);

    Press("pref_AirplaneStorage_Factory_Popup_ListItem3/btn_Remodeling");
    // Slot 3 costs 501 and the purse holds 500. The last remodel request is therefore still the
    // one for slot 2, and the offer of more money opens instead.
    EXPECT_EQ(Sent<CM_K7_Req_PlaneRemodel>()->nRemodelSlotIdx, 2);
    EXPECT_TRUE(IsPopupShown("UI_Ghem_Popup"));
}

TEST_F(Hangar, WearsAMedal) {
    Tap("UI_AirplaneStorage/btn_Tab2");
    Press("UI_AirplaneStorage_Medal/pref_FrameWork_Button_TypeB_Use");
    // With no medal chosen the button must send nothing.
    EXPECT_FALSE(Sent<CM_K7_Req_MedalEquip>());
    Tap("pref_AirplaneStorage_Medal_ListItem01/btn_Medal");
    Press("UI_AirplaneStorage_Medal/pref_FrameWork_Button_TypeB_Use");
    ASSERT_TRUE(Sent<CM_K7_Req_MedalEquip>());
    EXPECT_EQ(Sent<CM_K7_Req_MedalEquip>()->nInfoIdx, kMedal + 1);

    auto pMedal = Make<_MedalItemInfo>();
    pMedal->Init();
    pMedal->nInfoIdx = kMedal + 1;
    // One record serves both as the owned medal and as the worn one. It is in place before the
    // answer, since that carries only a code.
    my().older->medalDic[kMedal + 1] = my().pcinfo->dicEquipped->medalItem = pMedal;
    Answer<SM_K7_Req_MedalEquip>([](auto& msg) { msg.nErrCode = SUCCESS; });
    EXPECT_THAT(TextOf("pref_Medal_Panel_Equip"), HasSubstr(Lang(Say::MedalPace) + " : 20"));
    ExpectFlawless("UI_AirplaneStorage", "older_medals");

    ItemInfo medal;
    // Each factor is shown as its distance from 1 in percent: 1.125 gives 12.5, 0.9 gives -10, and
    // 1.004 gives .4 without a leading zero. The lines come in the text's own order, not the order
    // set here.
    Plain(medal).fEffect_HP = 1.004f;
    medal.fEffect_UpgradeProbability = 0.9f;
    medal.fEffect_Attack = 1.125f;
    EXPECT_EQ(UI_Medal_Panel::EffectLines(medal), Format("{0} : 12.5\n{1} : -10\n{2} : .4\n", Lang(Say::MedalAttack),
                                                         Lang(Say::MedalForgeLuck), Lang(Say::MedalLife)));
}

TEST_F(Hangar, RaisesAnItemInTheLab) {
    Tap("UI_AirplaneStorage/btn_Close");
    OpenScreen("UI_WeaponLab");
    TapItem(0);
    ExpectFlawless("UI_WeaponLab", "older_lab");
    // Both taps are plain ones, because Press would wait out the guard that is being tested. The
    // count below must be exactly one.
    Tap("btn_Execution");
    Tap("btn_Execution");
    ASSERT_EQ(std::ranges::count_if(sent, [](auto& p) { return As<CM_K7_Req_ItemUpgrade>(p.get()); }), 1);
    EXPECT_EQ(Sent<CM_K7_Req_ItemUpgrade>()->nItemDBIdx, kOwned);

    Answer<SM_K7_Req_ItemUpgrade>([](auto& msg) { msg.nErrCode = SUCCESS; });
    Wait(2);
    EXPECT_FALSE(IsPopupShown("UI_WeaponLab_Upgrade_Popup"));
    EXPECT_TRUE(Sees("trn_UpGrade_Effect"));
    ExpectFlawless("UI_WeaponLabResult_Popup", "older_lab_result");
    Answer<SM_K7_Req_ItemUpgrade>([](auto& msg) { msg.nErrCode = ITEMBUILDUP_FAIL_PERCENT_ITEM_DESTORY; });
    // The second answer arrives while the first result is still open, so the old effect has to
    // give way to the new one.
    EXPECT_TRUE(Sees("trn_Upgrade_Broken_Effect") && !Sees("trn_UpGrade_Effect"));
    EXPECT_THAT(TextOf("UI_WeaponLabResult_Popup"), HasSubstr(Lang(Say::ItWentOut)));
    Tap("UI_WeaponLabResult_Popup/pref_FrameWork_Button_TypeD_Confirm");
    // The item is gone after the failure, so closing the result must also clear it from the lab.
    EXPECT_FALSE(Sees("lbl_Weaponlab_Item_UpgradeStep"));

    sent.clear();
    TapItem(1); // at its level a failure breaks it
    Press("btn_Execution");
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::TryWithoutPadding)));
    // A request left over from before would spoil the check that none is sent without padding.
    sent.clear();
    Tap("pref_WeaponLab_Extra_Protectant/btn_Extra");
    Press("btn_Execution");
    EXPECT_FALSE(Sent<CM_K7_Req_ItemUpgrade>()) << "it owns no padding";
    EXPECT_EQ(Message(), Lang(Say::SomethingIsMissing));
    InfozMgr::Instance().Add<ItemInfo>(14028);
    Own(14028, 14028).nCnt = 2;
    Wait();
    Press("btn_Execution");
    ASSERT_TRUE(Sent<CM_K7_Req_ItemUpgrade>());
    // Both pieces owned are offered at once. The other extra was never ticked, so its count stays
    // 0.
    EXPECT_EQ(Sent<CM_K7_Req_ItemUpgrade>()->nUseProtectItemCnt, 2);
    EXPECT_EQ(Sent<CM_K7_Req_ItemUpgrade>()->nUseStabilizerItemCnt, 0);
}

TEST_F(Hangar, WhatNoScreenPlacesWorksToo) {
    // Loads a window by its class name onto a new widget under the storage, for classes that have
    // no button leading to them. The holder's name drops the leading "UI_", so a search by the
    // full name does not stop at the holder.
    auto put = [&](const char* szClass, vec2 at, vec2 size) {
        auto& place =
            Find("UI_AirplaneStorage").transform.GetWorld().Create(szClass + 3, &Find("UI_AirplaneStorage").transform);
        place.layer = Find("UI_AirplaneStorage").layer;
        auto& widget = place.Add<UIWidget>();
        widget.width = int(size.x);
        widget.height = int(size.y);
        place.transform.SetLocalPosition({at, 0});
        Ref<UI_Base> pWindow = ResourceMgr::LoadUIPrefab(&widget, szClass);
        // A loaded window may need some frames before it is ready, and showing it must wait for
        // that.
        EXPECT_TRUE(WaitUntil([&] { return pWindow->m_bIsReady; }, 2));
        pWindow->Show();
        Wait();
    };
    Tap("UI_AirplaneStorage/btn_Tab3");
    // Measured from their middles the three lie side by side: -620 to 20, 132 to 468, and 520 to
    // 720. No window covers the buttons of another.
    put("UI_WeaponLab_CenterFrame", {-300, 0}, {640, 690});
    put("UI_Airplanestorage_Hangar_SpecialList", {300, 0}, {336, 440});
    put("UI_Weaponlab_Effect", {620, 0}, {200, 200});
    EXPECT_EQ(FindAll("UI_Airplanestorage_Hangar_SpecialList/btn_MyItemSlot").size(), 1u);
    Tap("UI_Airplanestorage_Hangar_SpecialList/btn_MyItemSlot");
    EXPECT_EQ(Last<_Msg4Client_MyItemSlot_Select>()->nDBIdx, kOwned + 3);

    // The window learns of the choice only through this message, which is posted here with the
    // third gun.
    Post<_Msg4Client_MyItemSlot_Select>([](auto& msg) { msg.p_ItemInfo = my().itemdic[kOwned + 2]; });
    Wait();
    ExpectFlawless("UI_WeaponLab_CenterFrame", "older_lab_center");
    Tap("UI_WeaponLab_CenterFrame/btn_Execution");
    ASSERT_TRUE(Sent<CM_K7_Req_ItemUpgrade>());
    EXPECT_EQ(Sent<CM_K7_Req_ItemUpgrade>()->nUseStabilizerItemCnt, 3);
    // This is a different answer from the one the other lab tests use, and the window must put its
    // error into words too.
    Answer<SM_K7_Req_ItemBuildUp>([](auto& msg) { msg.nErrCode = ITEMBUILDUP_FAIL_AIDITEM; });
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::HelperIsMissing)));
}
