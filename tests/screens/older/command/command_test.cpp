// The lobby's shops and headquarters.
#include "app/messages/older_lobby.h"
#include "lobby.h"
#include "older_parts.h"
#include "records/item_messages.h"
#include "records/older/profile_messages.h"
#include "records/shop_messages.h"
#include "screens/older/command/shops.h"
#include "screens/older/command/sky_gacha.h"
#include "screens/older/command/spare_stores.h"
#include "state/older_user_data.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/shop.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/roles.h"
#include "ui/ui_mgr.h"

namespace {

// The helpers fill the static tables and play the server's part, so a test sets up its rows first,
// then loads a screen, taps, and checks what was sent or shown. The order matters where a screen
// reads its rows while it is being loaded or selected.
class Command : public OlderParts {
protected:
    static constexpr int32_t kPotion = 17022, kOil = 17002, kTactician = 90001;
    InfozMgr& Tables() { return InfozMgr::Instance(); }

    // One offer lives in two tables: as a row under nIdx and as an entry of the group nGroup, made
    // from that same row's address. Offers that share nGroup are collected in one group, as 9200
    // to 9203 are in the box test. The row is returned so that a caller can still set its price or
    // kind.
    ShopListInfo& AddOffer(int32_t nIdx, int32_t nGroup, SHOP_TYPE nShop, SHOPLIST_TYPE nList,
                           int32_t nItem = kPotion) {
        auto& row = Tables().Add<ShopListInfo>(nIdx);
        row.nShopInfoIdx = nGroup;
        row.bUse = true;
        row.nShopType = Int(nShop);
        row.nListType = Int(nList);
        row.nItemInfoIdx = nItem;
        // The index of the name follows from the item: 17002 becomes 2117002.
        row.nItemNameIdx = 2100000 + nItem;
        row.nCnt = 1;
        row.nIAPIdx = -1;
        row.nPriceType = Int(PRICE_TYPE::GHEM);
        row.nPrice = 100;
        row.szItemType = "00-00-01";
        // The first offer of a group finds none and adds it; later ones must extend the group that
        // is there, or the earlier offers would be lost from it.
        auto* pGroup = Tables().Edit<After_ShopListInfoz>(nGroup);
        (pGroup ? *pGroup : Tables().Add<After_ShopListInfoz>(std::to_string(nGroup)))._data[nIdx] =
            Ptr<ShopListInfo>(&row);
        return row;
    }
    void AddTacticians() { // six of two kinds, numbered from 1; only the last is at his highest level
        for (int32_t nKind : {0, 1}) {
            auto& item = Tables().Add<ItemInfo>(kTactician + nKind);
            item.nName_Idx = Say::Advisers;
            item.nItemUpgradeInfoIdx = 7;
            item.bIsTactician = true;
            item.szIconName = nKind ? "Portrait_Adviser_Smith" : "Portrait_Adviser_Clerk";
        }
        for (int32_t nLevel : {1, 2, 3}) {
            auto& row = Tables().Add<TacticianUpgrade>(nLevel);
            row.nItemAttributeUpgradeIdx = 7;
            row.nBuildUp = nLevel;
            // The cost belongs to the level that is reached, so the step from level 2 to 3 costs
            // 3000. The three effects below grow by 0.05 a level, from 1.05 to 1.15, while the
            // other three stay at 1 and so add nothing.
            row.nUpgradeGhem = 1000 * nLevel;
            row.fEffect_Attack = row.fEffect_HP = row.fEffect_Ghem = 1 + 0.05f * float(nLevel);
            row.fEffect_Deffence = row.fEffect_EXP = row.fEffect_DropProbability = 1;
        }
        Tables().Prepare();
        for (int32_t n = 1; n <= 6; ++n) my().UpdateTactician(Tactician(n, n == 6 ? 3 : 1));
    }
    static Ptr<_TacticianItemInfo> Tactician(int64_t nDBIdx, int32_t nLevel) {
        auto p = Make<_TacticianItemInfo>();
        p->Init();
        p->nDBIdx = nDBIdx;
        // The comparison adds 0 or 1: numbers 1 and 2 are of kind 90001, numbers 3 to 6 of kind
        // 90002. The tests count on exactly two of the first kind.
        p->nInfoIdx = kTactician + (nDBIdx > 2);
        p->nUpgrade = nLevel;
        p->nState = ITEM_STATE::OK;
        return p;
    }
    // Plays the server's consent to an appointment. The answer carries the player's present
    // equipment with just the tactician's place changed, so the other places keep what they hold.
    // The storage test passes -1, a number that AddTacticians gives to nobody, to leave the post
    // empty.
    void Appoint(int64_t nDBIdx) {
        Answer<SM_K7_Req_TacticianEquip>([&](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            msg.dicEquipped = my().pcinfo->dicEquipped;
            msg.dicEquipped->tacticianItem = my().older->tacticianDic.get(nDBIdx);
        });
    }
    // Rows count from 0, so Row(1, ...) is the second in the list, which is tactician 2 while
    // nobody is appointed.
    static std::string Row(int n, const std::string& szWhat) {
        return Format("pref_Command_EmployList_ListItem{0}/{1}", n, szWhat);
    }
    // Asks for the button inside the named part and whether it is enabled, not whether it is seen.
    // The result of the search is used at once, so the part must exist.
    bool CanTap(const std::string& szPlace) {
        return Find(szPlace + "/btn_FrameWork_Button").Get<UIButton>()->IsEnabled();
    }
    // The path names no screen, so a test should have a single screen with cards standing when it
    // counts them.
    size_t Cards() { return FindAll("UI_Sales_ListItem").size(); }
};

// The part of the lobby that hands out popups.
struct PopupHost : UI_BaseLobbyFrame {
    // The callback runs at once and also when nothing is to be shown, so whoever waits for it goes
    // on. The popup is looked up and used directly, which means that a test has to load it before
    // anything asks for it.
    void OpenLobbyPopup(const std::string& szName, Dele_VoidCallback onFinished, bool bShow) override {
        if (bShow) UI_BaseAnyPopup::Find(szName)->Show();
        if (onFinished) onFinished();
    }
    // The box test needs popups alone, so the other requests to the lobby are taken and dropped;
    // the callback given here is not run.
    void OpenLobbyUI(const std::string&, Dele_VoidCallback, bool, bool) override {}
    void Main_Town_RTT_Active(bool) override {}
    void SetEnableSpinner(bool) override {}
    void ShowLobby() override {}
};

// Takes the screens one by one through their tabs, with no offers added by the test, and looks for
// flaws in the layout after each step.
TEST_F(Command, EveryScreenStandsOnTheShippedTables) {
    for (std::string szName : {"UI_Shop", "UI_Trafficker", "UI_SkyGacha", "UI_Command", "UI_AirplaneStorage_Tactician",
                               "UI_Resource_Purchase_Popup", "UI_AirplaneStorage_SkillLab", "UI_Buy_Popup"}) {
        SCOPED_TRACE(szName);
        Ref<UI_Base> pScreen = &Put(szName);
        // A flaw is accepted if its path runs through the grid of cards, where cards may lie
        // outside the view. A screen without flaws passes, since the loop then has nothing to
        // check.
        auto look = [&] {
            for (auto& szFlaw : Flaws(szName))
                EXPECT_THAT(szFlaw, HasSubstr("/Cards_Grid/")) << "only cards scroll away";
        };
        look();
        // The tabs are tried upwards from 0 until one is not seen. A screen without tabs is
        // therefore looked at just once, and a gap in the numbers would end the walk.
        for (int i = 0; Sees(Format("btn_Tab{0}", i)); ++i) {
            Tap(Format("btn_Tab{0}", i));
            Wait();
            look();
        }
        Picture("older_empty_" + szName);
        // The screen has to be gone before the next is put up, because names such as btn_Tab0 are
        // searched without the screen's name.
        pScreen->Hide();
        Wait();
        EXPECT_FALSE(Sees(szName));
    }
    // An empty log passes as well; a line that does not name this table fails the test.
    EXPECT_THAT(TakeLog(), testing::Each(HasSubstr("TempAfter_ShopListInfoz"))) << "products that are no package";
}

TEST_F(Command, TheShopListsEachTabAndTellsOfRefusals) {
    // Each price equals the offer's index, so a price read from the screen tells which card is
    // there: 9,001 is the first card and 9,014 lies beyond the right edge.
    for (int32_t n = 9001; n <= 9020; ++n)
        AddOffer(n, n, SHOP_TYPE::NORMAL_RECOMMAND, SHOPLIST_TYPE::NORMAL, kOil).nPrice = n;
    // This single offer of another shop type is what the second sub tab of tab 4 is expected to
    // list.
    AddOffer(9100, 9100, SHOP_TYPE(1), SHOPLIST_TYPE::NORMAL, kOil);
    // The popup must be loaded before the buy button is tapped, as the tap is expected to show it.
    Load("UI_Purchase_Popup");
    auto& shop = Load<UI_Shop>();
    shop.Show();
    shop.SelectMainTab(0);
    Wait(0.5);
    EXPECT_THAT(TextOf("UI_Shop/Cards"), HasSubstr("9,001"));
    EXPECT_THAT(TextOf("UI_Shop/Cards"), Not(HasSubstr("9,014")));
    Picture("older_shop");
    // One drag does not reach the fourteenth card. The pause after each lets the list come to rest
    // before it is pulled again.
    for (int i = 0; i < 3; ++i) {
        Drag("UI_Shop/Cards", {-500, 0});
        Wait(1);
    }
    EXPECT_THAT(TextOf("UI_Shop/Cards"), HasSubstr("9,014"));

    Tap("btn_Tab4");
    Tap("btn_SubTab1");
    Wait();
    EXPECT_EQ(Cards(), 1u);
    Tap("btn_Tab5");
    Wait(); // which has no list of its own
    // The count stays at 1: the card from the tab before is still there.
    EXPECT_EQ(Cards(), 1u);
    ExpectFlawless("UI_Shop", "older_shop_tabs");
    Tap("UI_Shop/pref_FrameWork_Button_Buy");
    EXPECT_TRUE(Sees("UI_Purchase_Popup"));
    Tap("UI_Purchase_Popup/btn_Close");

    // The refusals are posted without a purchase before them, so it is the error code alone that
    // picks the text. The first two codes have texts of their own, the third gets the one for a
    // failed purchase.
    for (auto [nCode, nText] : {std::pair{ERRCODE::SHOPBUY_FAIL_DUPLICATE, Say::BoughtAlready},
                                {ERRCODE::FAIL_INVENTORYFULL, Say::PackFull},
                                {ERRCODE::SHOPBUY_FAIL_LISTIDX, Say::PurchaseFailed}}) {
        Post<SM_K7_Req_ShopBuy>([n = nCode](auto& msg) { msg.nErrCode = n; });
        Wait();
        EXPECT_EQ(Message(), Lang(nText));
    }
    // The shop is closed while tab 5 is chosen, so finding 9,001 afterwards proves that showing it
    // again goes back to the first tab.
    Tap("UI_Shop/btn_Close");
    shop.Show();
    Wait();
    Wait();
    EXPECT_THAT(TextOf("UI_Shop/Cards"), HasSubstr("9,001")) << "it is back at its first tab";
}

// A purchase from the card to the paid goods: with 150 in hand and a price of 100, 50 must be left
// and one more oil be in the pack.
TEST_F(Command, TheTraffickerSellsTheRowThatItShows) {
    AddOffer(9300, 9300, SHOP_TYPE::BLACKMARKET, SHOPLIST_TYPE::NORMAL, kOil);
    my().pcinfo->nGhem = 150;
    // The player may own some oil already, so the count is compared with the one before and not
    // with 1.
    const auto nOil = my().GetItemCnt(kOil);
    Load("UI_Trafficker_Popup");
    auto& market = Load<UI_Trafficker>();
    // The shelf is laid by hand and has to be filled before the tab is selected, since the
    // selection builds the cards from it.
    market.m_lstShopListInfoz = {Infoz<After_ShopListInfoz>(9300)};
    market.SelectMainTab(0);
    Wait();
    ExpectFlawless("UI_Trafficker", "older_trafficker");
    Tap("UI_Trafficker/pref_FrameWork_Button_Buy");
    ExpectFlawless("UI_Trafficker_Popup", "older_trafficker_offer");
    Tap("UI_Trafficker_Popup/pref_FrameWork_Button_TypeD_Confirm");
    EXPECT_FALSE(Sees("UI_Trafficker_Popup"));
    EXPECT_EQ(my().GetItemCnt(kOil), nOil + 1);
    EXPECT_EQ(my().pcinfo->nGhem, 50);
}

// Follows a box from its card through the purchase to its opening, then opens the popup a second
// time to see that it starts afresh.
TEST_F(Command, ABoxOpensOnlyWhenItWasBoughtAndShowsWhatElseWasInIt) {
    // Makes the offers 9200 to 9203 in one group: two potions, an oil and a prize of ghem. The 0
    // marks that last one; its row still names the oil as its item, but its kind is GHEM.
    for (int32_t n = 0; int32_t nItem : {kPotion, kPotion, kOil, 0})
        AddOffer(9200 + n++, 9200, SHOP_TYPE::GACHA, SHOPLIST_TYPE::GACHA, nItem ? nItem : kOil).nItemType =
            nItem ? GACHAITEM_TYPE::ITEM : GACHAITEM_TYPE::GHEM;
    for (int32_t nItem : {kPotion, kOil}) Tables().Edit<ItemInfo>(nItem)->szStar = "3";
    Load("UI_Purchase_Popup");
    Load("UI_SkyGacha_Popup");
    // The box screen asks the lobby for its popup, so an object must stand in for the lobby, and
    // it must be there before the purchase is answered.
    client->engine.world.Create("Host").Add<PopupHost>();
    auto& screen = Load<UI_SkyGacha>();
    ExpectFlawless("UI_SkyGacha", "older_gacha");
    // A first offer is chosen and given up, so that the purchase below starts from a screen that
    // has already remembered another choice.
    screen.SelectedListItem(0);
    Wait();
    Tap("UI_Purchase_Popup/btn_Close");
    Tap(Format("pref_Sales_ListItem0{0}/pref_FrameWork_Button_Buy", Cards() - 1)); // this one is bought
    Tap("UI_Purchase_Popup/btn_Close");

    // The answer brings the same potion whatever the code is. If the box stays shut after a
    // refusal, that is due to the code and not to an answer without goods.
    auto answer = [&](ERRCODE nCode) {
        Post<SM_K7_Req_ShopBuy>([&](auto& msg) {
            msg.nErrCode = nCode;
            msg.itemInfoList = Make<_List_ItemBase>();
            msg.itemInfoList->Add(ItemData::Create(kPotion, 1).itemInfo);
        });
        Wait(1);
    };
    answer(ERRCODE::SHOPBUY_FAIL_LISTIDX);
    EXPECT_FALSE(Sees("UI_SkyGacha_Popup"));
    answer(ERRCODE::SUCCESS);
    // The purchase may also bring up its own result, which would cover the box; it is put away if
    // it is there.
    if (Sees("UI_BuyResult_Popup")) {
        UI_BaseAnyPopup::Find("UI_BuyResult_Popup")->Hide();
        Wait();
    }
    ExpectFlawless("UI_SkyGacha_Popup", "older_gacha_choice");
    Tap("btn_Position2");
    Wait(0.3);
    Picture("older_gacha_open");
    // Shortly after the tap on place 2 the marks 2 and 4 are gone, while 0, 1 and 3 still hide
    // what lies under them.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(Sees(Format("txr_QuestionMark0{0}", i)), i != 2 && i != 4) << i;
    // Without a further tap the popup closes by itself, within about three seconds of the choice.
    Wait(2.5);
    EXPECT_FALSE(Sees("UI_SkyGacha_Popup"));

    // The popup was left with two marks lifted. Mark 2 must be back now, so opening has to reset
    // them, and the skip button must close it without a choice.
    Open("UI_SkyGacha_Popup");
    Wait(1);
    EXPECT_TRUE(Sees("txr_QuestionMark02"));
    Tap("UI_SkyGacha_Popup/btn_Skip");
    EXPECT_FALSE(Sees("UI_SkyGacha_Popup"));
}

// Walks through the two uses of the headquarters: growing by a level for ghem, and collecting
// supplies that the server lists.
TEST_F(Command, TheHeadquartersGrowAndListTheirSupplies) {
    // Level 1 yields 1500 ghem and a potion, level 2 yields 3000, a potion and an oil. A place
    // without an item holds -1.
    for (int32_t nLevel : {1, 2}) {
        auto& row = Tables().Add<HeadquartersUpgrade>(nLevel);
        row.nUpgradeGhem = 2000;
        row.nRewardGhem = 1500 * nLevel;
        row.nRewardItemInfoIdx_0 = kPotion;
        row.nRewardItemInfoIdx_1 = nLevel == 2 ? kOil : -1;
        row.nRewardItemInfoIdx_2 = -1;
    }
    my().pcinfo->nHeadquartersUpgrade = 1;
    // One short of the 2000 that the next level costs, so the button for it must be off; further
    // down 2000 exactly is enough.
    my().pcinfo->nGhem = 1999;
    Load("UI_Command");
    EXPECT_TRUE(Sees("UI_Command_Tactician"));
    // Loading may have sent requests already; they are cleared so that the one found next must
    // come from the tab.
    sent.clear();
    Tap("btn_Tab0");
    EXPECT_TRUE(Sent<CM_K7_Req_HeadquartersRewardList>());
    EXPECT_FALSE(CanTap("pref_FrameWork_Button_BaseUpgrade"));
    // Before the server has listed supplies there is nothing to collect.
    EXPECT_FALSE(CanTap("pref_FrameWork_Button_BaseReceive"));

    my().pcinfo->nGhem = 2000;
    Answer<SM_K7_Req_HeadquartersRewardList>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.nRewardGhem = 4500;
        // Potions and oils take turns, and the times lie 61 seconds apart, so that minutes and
        // seconds both differ from one entry to the next.
        for (int i = 0; i < 8; ++i) {
            msg.listRewardItemz.push_back(Make<_HeadquartersReward>());
            msg.listRewardItemz[i]->nItemInfoIdx = i % 2 ? kOil : kPotion;
            msg.listRewardItemz[i]->nRecvUnixTime = 61 * i;
        }
    });
    ExpectFlawless("UI_Command", "older_headquarters");
    EXPECT_EQ(TextOf("lbl_Command_Infor_SuppliesLimit"), "8/99");
    Tap("UI_Command_CommandBase/btn_PageDown");
    // Eight entries fill one page of six and leave two for the second.
    EXPECT_EQ(FindAll("UI_Command_Supplies_ItemList").size(), 2u);
    // The second entry of this page is the last of the eight, at 7 * 61 = 427 seconds, or 7
    // minutes and 7 seconds after the epoch. The text is local time, eight hours behind UTC, so
    // the expectation depends on the time zone of the run.
    EXPECT_THAT(TextOf("pref_Command_Supplies_ItemList1"), HasSubstr("1969-12-31 16:07:07"));
    Tap("pref_FrameWork_Button_BaseReceive");
    EXPECT_TRUE(Sent<CM_K7_Req_HeadquartersRewardRecv>());

    // A failed upgrade must not play the effect, even when its answer comes before any request.
    Answer<SM_K7_Req_HeadquartersUpgrade>([](auto& msg) { msg.nErrCode = ERRCODE::HEADQUARTERS_UPGRADE_FAIL; });
    EXPECT_FALSE(Sees("pref_Command_Upgrade_Effect/trn_Effect"));
    Tap("pref_FrameWork_Button_BaseUpgrade");
    ASSERT_TRUE(Sent<CM_K7_Req_HeadquartersUpgrade>());
    // The request names the level that is wanted, not the present one: 1 + 1 = 2.
    EXPECT_EQ(Sent<CM_K7_Req_HeadquartersUpgrade>()->nUpgrade, 2);
    Answer<SM_K7_Req_HeadquartersUpgrade>([](auto& msg) { msg.nErrCode = ERRCODE::SUCCESS; });
    EXPECT_TRUE(Sees("pref_Command_Upgrade_Effect/trn_Effect"));
    // Emptied so that a second request, sent during the effect, could not be mistaken for the
    // first.
    sent.clear();
    Tap("pref_FrameWork_Button_BaseUpgrade");
    EXPECT_FALSE(Sent<CM_K7_Req_HeadquartersUpgrade>()) << "not while the effect plays";
    Wait(1);
    EXPECT_FALSE(Sees("pref_Command_Upgrade_Effect/trn_Effect"));
}

// Here an appointment counts only once the server has agreed, unlike in the storage below, where
// the choice is shown at once.
TEST_F(Command, ATacticianIsAppointedAndPromoted) {
    AddTacticians();
    Load("UI_Command");
    // Nobody is appointed yet, so there is nobody to promote.
    EXPECT_FALSE(CanTap("pref_FrameWork_Button_Promote"));
    Tap(Row(1, "pref_FrameWork_Button_Mandate"));
    ASSERT_TRUE(Sent<CM_K7_Req_TacticianEquip>());
    EXPECT_EQ(Sent<CM_K7_Req_TacticianEquip>()->nTacticianDBIdx, 2);
    EXPECT_EQ(Sent<CM_K7_Req_TacticianEquip>()->nEquipPos, ITEM_EQUIPPOS::TACTICIAN);
    // The request alone must not mark a row; the marks come with the answer.
    EXPECT_FALSE(Sees("trn_SelectList"));
    Appoint(2);
    // Tacticians 1 and 2 share kind 90001, and the mark goes by kind, so the one appointment marks
    // two rows.
    EXPECT_EQ(FindAll("trn_SelectList").size(), 2u) << "both of his kind";
    EXPECT_EQ(TextOf("pref_Tactician_Effects_Next/pref_FrameWork_Gauge0"), "37.5 + 12");
    ExpectFlawless("UI_Command", "older_tacticians");

    // An attempt that fails by chance passes without effect and without a message on this screen.
    // The storage answers the same code with a text.
    Answer<SM_K7_Req_TacticianUpgrade>([](auto& msg) { msg.nErrCode = ERRCODE::TACTICIAN_UPGRADE_FAIL_PERCENT; });
    EXPECT_FALSE(Sees("pref_Command_Upgrade_Effect/trn_Effect"));
    EXPECT_EQ(Message(), "");
    Tap("pref_FrameWork_Button_Promote");
    ASSERT_TRUE(Sent<CM_K7_Req_TacticianUpgrade>());
    EXPECT_EQ(Sent<CM_K7_Req_TacticianUpgrade>()->nTacticianDBIdx, 2);
    // The answer brings tactician 2 at level 2. The next level shown is then 3, and its cost is 3
    // * 1000.
    Answer<SM_K7_Req_TacticianUpgrade>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.tacticianItemInfo = Tactician(2, 2);
    });
    EXPECT_TRUE(Sees("pref_Command_Upgrade_Effect/trn_Effect"));
    EXPECT_EQ(TextOf("lbl_Tactician_Next_LV"), "Lv3");
    EXPECT_THAT(TextOf("pref_FrameWork_Button_Promote"), HasSubstr("3,000"));

    Tap(Row(1, "pref_FrameWork_Button_UnMandate"));
    // Dismissal uses the same request as appointment; the place NOT_EQUIPPED makes the difference.
    EXPECT_EQ(Sent<CM_K7_Req_TacticianEquip>()->nEquipPos, ITEM_EQUIPPOS::NOT_EQUIPPED);
    Tap("btn_PageDown");
    // Six tacticians at four to a page leave two for the second.
    EXPECT_EQ(FindAll("UI_Command_EmployList_ListItem").size(), 2u);
    // Number 6 is already at level 3, the last row of the upgrades, so the screen has to show his
    // level without a next one to compare with.
    Appoint(6);
    EXPECT_EQ(TextOf("lbl_Tactician_Now_LV"), "Lv3") << "also when there is no next one";
}

// The storage lets the player look at a tactician before he is appointed, so tapping a row fills
// the panel without waiting for the server.
TEST_F(Command, TheStorageShowsTheChosenTacticianBeforeAnyAnswer) {
    AddTacticians();
    Put("UI_AirplaneStorage_Tactician");
    // A dash stands for the name as long as nobody is chosen.
    EXPECT_EQ(TextOf("lbl_Tactician_Portrait_Name"), "-");
    Tap(Row(1, "pref_FrameWork_Button_Mandate"));
    // Just the tapped row is marked, though another of the same kind is in the list.
    EXPECT_EQ(FindAll("trn_SelectList").size(), 1u);
    EXPECT_EQ(TextOf("lbl_Tactician_Now_LV"), "Lv1");
    ExpectFlawless("UI_AirplaneStorage_Tactician", "older_storage_tacticians");
    Answer<SM_K7_Req_TacticianUpgrade>([](auto& msg) { msg.nErrCode = ERRCODE::TACTICIAN_UPGRADE_FAIL_PERCENT; });
    EXPECT_EQ(Message(), Lang(Say::AdviserNeedsMoreTime));
    // With the post empty again the earlier choice must not keep the promotion open.
    Appoint(-1);
    EXPECT_FALSE(CanTap("pref_FrameWork_Button_Promote"));
}

TEST_F(Command, ATacticianBowsOnceOrIsSkipped) {
    const std::string szPopup = "UI_Command_Tactician_Popup";
    Load(szPopup);
    // The second round starts the bow again in the same popup, so it also checks that the first
    // one left nothing behind that would stop it.
    for (bool bSkips : {false, true}) {
        Post<_Msgz4Client_UI_Command_Tactician_RTT>([](auto& msg) { msg.nRTTAnimationPhase = 1; });
        Wait(1);
        ASSERT_TRUE(Sees(szPopup));
        Picture("older_tactician_bow");
        if (bSkips)
            Tap("btn_Skip");
        else
            Wait(2);
        EXPECT_FALSE(Sees(szPopup));
    }
}

TEST_F(Command, PotionsAreCountedUpToWhatIsLeft) {
    Open("UI_EXP_Potion_Popup");
    for (int i = 0; i < 2; ++i) Tap("btn_EXP_Potion_Quantity_UP");
    EXPECT_EQ(TextOf("lbl_Cash_Price_Value_Total"), "376");
    ExpectFlawless("UI_EXP_Potion_Popup", "older_potions");
    // With a quantity above 0 the purchase is tried and refused with a text; at 0 the same button
    // must stay silent.
    Tap("UI_EXP_Potion_Popup/pref_FrameWork_Button_TypeD");
    EXPECT_EQ(Message(), Lang(Say::TeaPurchaseFailed));
    for (int i = 0; i < 3; ++i) Tap("btn_EXP_Potion_Quantity_Down");
    EXPECT_EQ(TextOf("lbl_EXP_Potion_Quantity_Value"), "0");
    Tap("UI_EXP_Potion_Popup/pref_FrameWork_Button_TypeD");
    EXPECT_EQ(Message(), "");
    // The number is exact, so one more logged line anywhere on this path would fail the test.
    EXPECT_EQ(TakeLog().size(), 5u);
}

TEST_F(Command, ACardsSparePartsKnowTheirAirplaneAndTheirColour) {
    auto& view = Load<UI_Sales_ListItem_RTT>();
    view.SetAirplaneInfo(41);
    // The flag is read and cleared in one step. Otherwise the second call for the same airplane
    // could not be seen to leave it alone.
    EXPECT_TRUE(std::exchange(view.m_bRefreshModel, false));
    view.SetAirplaneInfo(41);
    EXPECT_FALSE(view.m_bRefreshModel);
    // Two looks are driven by the same class, so both go through the same checks.
    for (auto* szLook : {"UI_Sales_ListItem_BG00", "UI_Sales_ListItem_BG02"}) {
        auto& background = static_cast<UI_Sales_ListItem_BG00&>(
            *ResourceMgr::LoadWindow(_UIMgr::GetTransform(), szLook, "UI_Sales_ListItem_BG00"));
        // Showing and switching wait until the window reports that it is ready, for two seconds at
        // the most.
        ASSERT_TRUE(WaitUntil([&] { return background.m_bIsReady; }, 2));
        background.Show();
        for (bool bIsOn : {true, false}) {
            background.SetBGActive(bIsOn);
            EXPECT_EQ(Sees(Format("{0}/trn_Sales_List_Item_BG", szLook)), bIsOn);
        }
        background.m_bNeedRefresh = false;
        // -1 is no airplane and must not ask for a new picture, while 41 must. The flag is lowered
        // by hand first so that a raised one can only come from these calls.
        background.SetData(-1);
        EXPECT_FALSE(background.m_bNeedRefresh);
        background.SetData(41);
        EXPECT_TRUE(background.m_bNeedRefresh);
    }
}

TEST_F(Command, TheAirplaneViewGivesWayToOtherViews) {
    auto& view = Load<UI_Gatcha_Airplane_RTT>();
    view.SetAirplaneInfo(41);
    EXPECT_TRUE(view.m_bRefreshModel);
    view.SetAirplaneInfo(41);
    // Here the second call with the same airplane lowers the flag itself; the card's view above
    // leaves it as it is.
    EXPECT_FALSE(view.m_bRefreshModel);
    const std::string szOwn = "UI_Gatcha_Airplane_RTT";
    struct Case {
        bool bIsEnable;
        std::string szName;
        bool bIsOn;
    };
    // The cases run on one view and build on each other. The name decides and not bIsEnable: its
    // own name shows the view even with false, another name hides it even with true, and an empty
    // name leaves it standing.
    for (auto& c : {Case{false, "", true},
                    {false, szOwn, true},
                    {false, "Other", false},
                    {true, "Other", false},
                    {true, szOwn, true}}) {
        Post<_Msg4Client_RTT_SetActive>([&](auto& msg) {
            msg.bIsEnable = c.bIsEnable;
            msg.szRTTName = c.szName;
        });
        Wait();
        EXPECT_EQ(Sees(szOwn), c.bIsOn) << c.bIsEnable << c.szName;
    }
}
}

// These two tests run in a whole lobby, so the shops show what that lobby gives them and not rows
// laid out by the test.
TEST_F(InLobby, TheShopsOpenOnTheAskedTabAndSayWhenTheyHaveNothing) {
    OpenScreen("UI_Shop", 2);
    // The second argument of OpenScreen is the tab. The name of offer 3001 among the cards shows
    // that tab 2 was opened.
    EXPECT_THAT(TextOf("UI_Shop/Cards"), HasSubstr(Lang(Infoz<ShopListInfo>(3001)->nItemNameIdx)));
    EXPECT_FALSE(Sees("UI_Shop/lbl_Empty"));
    Tap("UI_Shop/btn_Close");
    WaitForFrame();

    OpenScreen("UI_Trafficker");
    // A shelf without goods must say so, and must show no card.
    EXPECT_EQ(TextOf("UI_Trafficker/lbl_Empty"), Lang(Say::NothingOnShelfToday));
    EXPECT_FALSE(Sees("UI_Sales_ListItem"));
    Picture("older_trafficker_bare");
    Tap("UI_Trafficker/pref_FrameWork_Tip");
    WaitForFrame();
    EXPECT_THAT(TextOf("UI_Tip_Popup"), HasSubstr(Lang(Say::AboutTrader)));
}

TEST_F(InLobby, SuppliesThatHaveComeAreShownOverTheHeadquarters) {
    OpenScreen("UI_Command");
    Tap("UI_Command/btn_Tab0");
    // Plays a delivery of nine stacks of three crates. Their numbers 7001 to 7009 differ so that
    // each is an item of its own, and each is entered in the player's pack as well as in the
    // answer.
    auto receive = [&](ERRCODE nCode) {
        Answer<SM_K7_Req_HeadquartersRewardRecv>([&](auto& msg) {
            msg.nErrCode = nCode;
            msg.nRewardGhem = 1500;
            msg.listRewardItemz = Make<_List_ItemBase>();
            for (int64_t nDBIdx = 7001; nDBIdx <= 7009; ++nDBIdx) {
                auto pItem = ItemData::Create(90010, 3).itemInfo;
                pItem->nDBIdx = nDBIdx;
                msg.listRewardItemz->Add(my().itemdic[nDBIdx] = pItem);
            }
        });
    };
    // The crate's row has to be in the table before the first delivery makes items of that kind.
    auto& crate = InfozMgr::Instance().Add<ItemInfo>(90010);
    crate.bIsSpecial = true;
    crate.nName_Idx = Say::CommandPostSupplies;
    crate.szIconName = "Icon_Chest";
    // The refused delivery carries the same goods, so it is the code that keeps the popup shut.
    receive(ERRCODE::FAIL);
    EXPECT_FALSE(Sees("UI_Command_Supplies_Popup"));
    receive(ERRCODE::SUCCESS);
    ExpectFlawless("UI_Command_Supplies_Popup", "older_supplies");
    EXPECT_THAT(TextOf("lbl_Command_Supplies_Info"), HasSubstr("1,500"));
    Tap("UI_Command_Supplies_Popup/btn_PageDown");
    // Nine stacks at eight to a page leave one for the second.
    EXPECT_EQ(FindAll("UI_Inventory_SellItem_ListItem").size(), 1u);
    // A new delivery arrives while the second page is open and must start at the first page again,
    // or its first eight stacks would go unseen.
    receive(ERRCODE::SUCCESS);
    EXPECT_EQ(FindAll("UI_Inventory_SellItem_ListItem").size(), 8u) << "from its first page again";

    // Cleared because the confirmation has to ask for the list of supplies anew, so that the
    // headquarters behind it are up to date.
    sent.clear();
    Tap("UI_Command_Supplies_Popup/pref_FrameWork_Button_TypeD_Confirm");
    EXPECT_TRUE(Sent<CM_K7_Req_HeadquartersRewardList>());
    Tap("UI_Command/btn_Close");
    EXPECT_FALSE(Sees("UI_Command"));
}
