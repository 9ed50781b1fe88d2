// The player's own stall: he picks items from his pack, puts each into a slot with a price, and opens it.
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/messages/older_town.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "screens/older/common/item_panels.h"
#include "screens/older/common/text_field.h"
#include "stall_slot.h"
#include "tables/global_value.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/town.h"
#include "town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"
#include "ui/widgets/item_slots.h"

namespace KVR7 {

// -- A price for one slot. It is asked, and answers, by message

class UI_AirField_Sales_Display_Popup : public UI_BasePopup<UI_AirField_Sales_Display_Popup> {
    BOUND(Transform, trn_Sales_Price_Input, trn_Sales_Count_Input, trn_SalesDisplay_Count);
    BOUND(UILabel, lbl_Sales_Display, lbl_Sales_Price_Value, lbl_Sales_Display_Count, lbl_Sales_Count_Value);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Register);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Unregister);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);
    Ref<UIInput> m_pSales_Price_Input, m_pSales_Count_Input;
    // A slot index of -1 means that the popup serves no slot; the closing message puts it back to
    // this state.
    int32_t m_nSlotIdx = -1, m_nCount = 1;
    Ptr<_ItemInfo> m_pItemInfo;
    // m_nInitPrice keeps the price the popup was opened with, while m_nPrice follows the typing.
    // UpdateView_Main compares the two to decide which buttons can be pressed.
    int64_t m_nInitPrice = 0, m_nPrice = 0;

    void FrameWorkInit() override {
        SetTitle(Say::PriceOnStall);
        m_pSales_Price_Input =
            &NumberInput(trn_Sales_Price_Input->GetGameObject(), lbl_Sales_Price_Value, [this] { ReadPrice(); });
        m_pSales_Count_Input = &NumberInput(trn_Sales_Count_Input->GetGameObject(), lbl_Sales_Count_Value, [this] {
            // Text that does not parse leaves the last count standing, and a negative number
            // becomes 0.
            if (auto n = ParseNumber<int32_t>(m_pSales_Count_Input->Value())) m_nCount = std::max(*n, 0);
        });
        m_pFrameWork_Button_TypeD_Register->Set(Say::PutOut, [this] { Answer(m_pItemInfo, m_nPrice, m_nCount); });
        // A null item in the answer tells the slot to empty itself.
        m_pFrameWork_Button_TypeD_Unregister->Set(Say::TakeBack, [this] { Answer(nullptr, 0, 1); });
        m_pFrameWork_Button_TypeD_Cancel->Set(Say::Cancel, [this] { Hide(); });
    }

    void ReadPrice() { // an empty field is no price, or its first digit could never be deleted
        std::string szDigits = m_pSales_Price_Input->Value();
        // Commas go before parsing, so "1,500" is read as 1500. The result is held between 0 and
        // nMaxUserShopSellPrice, and text that does not parse keeps the former price. The refresh
        // then writes the kept price back into the field, so a price above the limit turns into
        // the limit before the player's eyes.
        std::erase(szDigits, ',');
        if (auto n = szDigits.empty() ? 0 : ParseNumber<int64_t>(szDigits))
            m_nPrice = std::max<int64_t>(std::min<int64_t>(*n, GlobalValue::nMaxUserShopSellPrice), 0);
        RefreshUI();
    }

    void Answer(const Ptr<_ItemInfo>& pItem, int64_t nPrice, int32_t nCount) {
        // From the Register button pItem is a reference to m_pItemInfo, which this popup clears
        // when it receives the very message posted here. The message must therefore be filled
        // first, and pItem not read after the post.
        Post<_Msg4Client_UI_AirField_Display_Sales_Close>([&](auto& msg) {
            msg.nSlotIdx = m_nSlotIdx;
            msg.pItemInfo = pItem;
            msg.nPrice = nPrice;
            msg.nCount = nCount;
        });
        Hide();
    }

    void Set(int32_t nSlotIdx, const Ptr<_ItemInfo>& pItem, int64_t nPrice, int32_t nCount) {
        m_nSlotIdx = nSlotIdx;
        m_pItemInfo = pItem;
        m_nInitPrice = m_nPrice = nPrice;
        m_nCount = nCount;
        m_pSales_Count_Input->Set(std::to_string(nCount), false);
        m_bNeedRefresh = true;
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (!m_bIsReady) return;
        // The popup hears its own answer too, and forgets the slot and the item, so nothing of
        // them is left for the next opening.
        if (As<_Msg4Client_UI_AirField_Display_Sales_Close>(pThePacket)) Set(-1, nullptr, 0, 1);
        if (auto* p = As<_Msg4Client_UI_AirField_Display_Sales_Open>(pThePacket)) {
            Set(p->nSlotIdx, p->pItemInfo, p->nPrice, p->nCount);
            Show();
        }
        // Only a view of the player's own stall matters; looking at another's leaves the popup
        // open. sellItemz is keyed by the item's nDBIdx, so one lookup settles it.
        if (auto* p = As<SM_K7_Req_UserShopView>(pThePacket); p && p->userShopInfo) // has the item left the stall?
            if (auto& stall = *p->userShopInfo; Town::IsMine(stall.nPilotIdx))
                if (!m_pItemInfo || !stall.sellItemz.get(m_pItemInfo->nDBIdx)) Hide();
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_Sales_Display, Say::PriceInGlimmer}, {lbl_Sales_Display_Count, Say::HowManyOnStall}});
        m_pFrameWork_IconSlot->SetItemIcon(m_pItemInfo);
        // nCnt is the size of the stack in the pack or, for an item already on the stall, the
        // number for sale that Offered wrote into its copy.
        SetActive(trn_SalesDisplay_Count, m_pItemInfo && m_pItemInfo->nCnt > 1);
        m_pSales_Price_Input->Set(Amount(m_nPrice), false);
        // The price must be at least 1 and differ from the one at opening: opened at 500, the
        // button is dead at 0 and at 500 and alive at 600.
        m_pFrameWork_Button_TypeD_Register->SetEnabled(m_nPrice >= 1 && m_nPrice != m_nInitPrice);
        // An opening price of 0 means that the item has not been priced yet, so there is nothing
        // to take back.
        m_pFrameWork_Button_TypeD_Unregister->SetEnabled(m_nInitPrice != 0);
    }
};
WINDOW(UI_AirField_Sales_Display_Popup)

// -- A slot

class UI_AirField_Sales_Popup_ListItem : public UI_BaseStallSlot {
public:
    // -1 stands for an empty slot.
    int64_t nDBIdx() const { return m_pGoods ? m_pGoods->itemInfo->nDBIdx : -1; }
    // OpenStall collects these from the slots and sends them to the server; the slot index in them
    // is what GoodsAt later matches to bring the goods back to the same place.
    Ptr<_UserShopItemRegist> GetUserShopItemRegist() const { // null: it is empty
        if (!m_pGoods) return nullptr;
        auto p = Make<_UserShopItemRegist>();
        p->nItemDBIdx = nDBIdx();
        p->nSlotIdx = m_nListItemIdx;
        p->nPrice = m_pGoods->nPrice;
        p->nSellCnt = m_pGoods->nSellCnt;
        return p;
    }

private:
    static constexpr const char* kPricePopup = "UI_AirField_Sales_Display_Popup";
    Ptr<_UserShopItem> m_pGoods;        // its own copy
    Ptr<_ItemInfo> m_pSelectedItemInfo; // in the pack

    void InitSetting() override {
        SetButtonEvent(btn_Sales_Slot, [this] { OnClick_Btn_Sales_Slot(); });
    }

    void OnClick_Btn_Sales_Slot() {
        // An empty slot takes the item last selected in the pack, and goods not yet sold have
        // their price asked again. For sold goods the closing message is posted with only the slot
        // index in it; TakePrice finds no item there and empties the slot.
        if (!m_pGoods) return Place(m_pSelectedItemInfo);
        if (!IsSold(m_pGoods)) return AskPrice(Offered(*m_pGoods));
        _UIMgr::LoadLobbyPopup(kPricePopup, [nSlotIdx = m_nListItemIdx] {
            Post<_Msg4Client_UI_AirField_Display_Sales_Close>([&](auto& msg) { msg.nSlotIdx = nSlotIdx; });
        });
    }
    void Place(const Ptr<_ItemInfo>& pItem) {
        // A tap on an empty slot with nothing selected in the pack ends here.
        if (!pItem) return;
        if (pItem->isEquipped()) return UI_Common_Popup::SetPopup(Say::AMessage, Say::TakeOffBeforeSelling);
        // The price popup drops messages until it is ready, so the question is posted from the
        // callback and not right after the load call.
        _UIMgr::LoadLobbyPopup(kPricePopup, WhileAlive([this, pItem] { AskPrice(pItem); }));
    }
    void AskPrice(const Ptr<_ItemInfo>& pItem) {
        Post<_Msg4Client_UI_AirField_Display_Sales_Open>([&](auto& msg) {
            msg.nSlotIdx = m_nListItemIdx;
            msg.pItemInfo = pItem;
            // Only when the item asked about is the one already lying here do its price and count
            // go along. Another item dragged onto a filled slot does not inherit them.
            if (m_pGoods && pItem->nDBIdx == nDBIdx()) {
                msg.nPrice = m_pGoods->nPrice;
                msg.nCount = m_pGoods->nSellCnt;
            }
        });
    }

    void TakePrice(const _Msg4Client_UI_AirField_Display_Sales_Close& msg) {
        // Every slot forgets the selection once a price is answered, or a tap on the next empty
        // slot would offer the same item again.
        m_pSelectedItemInfo = nullptr;
        const bool bIsForThis = msg.nSlotIdx == m_nListItemIdx;
        // All the slots hear the same answer. If item 77 moves from slot 2 to slot 5, slot 2 knows
        // it by its nDBIdx and empties itself, while slot 5 matches by index and goes on to take
        // it.
        if (bIsForThis || msg.nDBIdx() == nDBIdx()) m_pGoods = nullptr; // an item lies in one slot only
        if (!bIsForThis || !msg.pItemInfo) return;
        m_pGoods = Make<_UserShopItem>();
        m_pGoods->itemInfo = msg.pItemInfo;
        m_pGoods->nState = ITEM_STATE::OK;
        m_pGoods->nPrice = msg.nPrice;
        m_pGoods->nSellCnt = msg.nCount;
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // The selection is not drawn on the slot, so this message goes on to the last branch below
        // and returns without a redraw.
        if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket); p && m_bIsShow)
            m_pSelectedItemInfo = p->p_ItemInfo;
        // Only the slot under the drop reacts, and only to an item dragged from the pack; the cast
        // gives null for any other kind.
        if (auto* p = As<_Msg4Client_DragDropItem>(pThePacket); p && p->pDropItem == this)
            if (auto* pFrom = dynamic_cast<UI_FrameWork_MyItemSlot*>(p->pDragItem.get())) Place(pFrom->p_ItemInfo);

        if (auto* pPrice = As<_Msg4Client_UI_AirField_Display_Sales_Close>(pThePacket)) {
            TakePrice(*pPrice);
        } else if (auto* pAnswer = As<SM_K7_Req_UserShopRegist>(pThePacket)) {
            // The slot takes over what the answer lists at its place. If nothing is listed there,
            // it keeps what it has.
            if (auto pListed = GoodsAt(pAnswer->userShopInfo, m_nListItemIdx)) m_pGoods = Make<_UserShopItem>(*pListed);
        } else if (As<SM_K7_Msg_ItemRefresh>(pThePacket)) {
            // Goods whose item is no longer in the pack are marked as sold, which shows the mark
            // and lets a tap clear the slot. The state is written into the slot's own copy, so the
            // stall kept by K7DAziMgr is not altered.
            if (m_pGoods && !K7DAziMgr::GetMyItemData(nDBIdx())) m_pGoods->nState = ITEM_STATE::SELL;
        } else if (As<_Msg4Client_AirField_Sales_Close>(pThePacket)) {
            m_pGoods = nullptr;
            m_pSelectedItemInfo = nullptr;
        } else {
            return;
        }
        m_bNeedRefresh = true;
    }
    void UpdateView_Main() override { Draw(m_pGoods); }
};
WINDOW(UI_AirField_Sales_Popup_ListItem)

// -- The stall

class UI_AirField_Sales_Popup : public UI_BasePopup<UI_AirField_Sales_Popup> {
    BOUND(Transform, trn_Sales_Title_Input);
    BOUND(UILabel, lbl_Sales_Title_Text, lbl_Sales_Title_Value, lbl_Sales_Item_Text, lbl_Sales_Hint, lbl_NoItem);
    BOUND_LIST(UIButton, m_lstFilterz, "btn_ItemList_Filter0..2"); // weapons, equipment, special items
    BOUND_LIST(UILabel, m_lstFilterNamez, "lbl_ItemList_Filter0..2");
    BOUND_LIST(Transform, m_lstFilterMarkz, "trn_ItemList_Filter_Abled0..2");
    SUB_LIST(UI_AirField_Sales_Popup_ListItem, m_lstListItemz, "pref_AirField_Sales_Popup_ListItem0..9");
    SUB_LIST(UI_FrameWork_MyItemSlot, m_lstFrameWork_MyItemSlotz, "pref_FrameWork_MyItemSlot00..05");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_ItemInfo, m_pFrameWork_ItemInfo);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_SalesStop);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);
    Ref<UIInput> m_pSales_Title_Input;
    int32_t m_nFilter = 0;
    std::map<int32_t, int64_t> m_dicUserShopListz; // by slot: the items that the pack does not offer

    void FrameWorkInit() override {
        SetTitle(Say::MyStall);
        m_pSales_Title_Input = &PlainInput(trn_Sales_Title_Input->GetGameObject(), lbl_Sales_Title_Value);
        // The position in the list, 0 to 9, becomes the slot index by which messages, the request
        // to the server and its answer find the slot.
        for (int32_t i = 0; auto& slot : m_lstListItemz) slot->SetListItemIdx(i++);
        for (auto& slot : m_lstFrameWork_MyItemSlotz) slot->SetDragable(true, true, DragRestriction::Horizontal);
        for (int32_t i = 0; i < std::ssize(m_lstFilterz); ++i)
            SetButtonEvent(m_lstFilterz[i], [this, i] {
                m_nFilter = i;
                // The new kind may fill fewer pages than the old one, so paging starts again from
                // the first.
                m_pFrameWork_PageButton->SetNowPage(0, true);
            });
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::OpenStall, [this] { OpenStall(); });
        m_pFrameWork_Button_TypeD_SalesStop->Set(Say::CloseStall, [this] { CloseStall(); });
        m_pFrameWork_Button_TypeD_Cancel->Set(Say::AllRight, [this] { Hide(); });
    }
    void OnShow() override { m_pFrameWork_PageButton->SetNowPage(0, false); }

    void OpenStall() {
        List<Ptr<_UserShopItemRegist>> goodz;
        for (auto& slot : m_lstListItemz)
            if (auto pGoods = slot->GetUserShopItemRegist()) goodz.push_back(pGoods);
        if (m_pSales_Title_Input->Value().empty()) m_pSales_Title_Input->Set(Lang(Say::OddsAndEnds));
        // With ten empty slots nothing is sent, though the popup still closes.
        if (!goodz.empty()) _MsgMgr::ReqUserShopRegist(m_pSales_Title_Input->Value(), goodz);
        Hide();
    }
    void CloseStall() {
        // The slots are told to empty themselves and the local list is dropped before the server
        // is asked. The record of items held back from the pack is cleared only when its answer
        // arrives.
        Post<_Msg4Client_AirField_Sales_Close>();
        K7DAziMgr::SetUserShopList(nullptr);
        _MsgMgr::ReqUserShopClose();
        Hide();
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (!m_bIsReady) return;
        if (auto* pPrice = As<_Msg4Client_UI_AirField_Display_Sales_Close>(pThePacket)) {
            // The item is first struck from whatever slot held it, then entered under the new one:
            // {2: 77} becomes {5: 77}. Writing to a filled slot overwrites its former item, which
            // the pack then offers again.
            std::erase_if(m_dicUserShopListz, [&](auto& slot) { return slot.second == pPrice->nDBIdx(); });
            m_dicUserShopListz[pPrice->nSlotIdx] = pPrice->nDBIdx();
        } else if (auto* pAnswer = As<SM_K7_Req_UserShopRegist>(pThePacket)) {
            // On failure the player is told, and the list kept by K7DAziMgr and the record of held
            // back items stay as they were.
            if (pAnswer->nErrCode != ERRCODE::SUCCESS) return UI_Common_Popup::Tell(Say::StallNotOpened);
            K7DAziMgr::SetUserShopList(pAnswer->userShopInfo);
            // The record is rebuilt from the stall as the server confirmed it, skipping goods
            // without item data.
            m_dicUserShopListz.clear();
            for (auto& [nSlotIdx, pGoods] : K7DAziMgr::GetUserShopItemList())
                if (pGoods->itemInfo) m_dicUserShopListz[nSlotIdx] = pGoods->itemInfo->nDBIdx;
        } else if (As<SM_K7_Req_UserShopClose>(pThePacket)) {
            m_dicUserShopListz.clear();
        } else if (As<SM_K7_Msg_ItemRefresh>(pThePacket)) {
            m_pFrameWork_PageButton->SetNowPage(0, false);
        } else if (auto* pChange = As<SM_K7_Msg_TownUserChange>(pThePacket)) {
            const auto pMine = Town::Find(pChange->listTownChangePC, K7DAziMgr::GetMyPilotIdx());
            // Changes that do not name the player, or that show his stall still standing, need no
            // redraw.
            if (!pMine || Town::HasStall(pMine)) return;
        } else {
            return;
        }
        m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_Sales_Title_Text, Say::NameOfTheStall},
                  {lbl_Sales_Item_Text, Say::OnTheStall},
                  {lbl_Sales_Hint, Say::ChooseThingThenPlace}});
        m_pSales_Title_Input->SetDefaultText(Lang(Say::WhatDoYouCallIt));
        for (int32_t i = 0; i < std::ssize(m_lstFilterz); ++i) {
            // The three captions are taken by adding the index to Say::Gear, so their texts must
            // follow one another in this order.
            SetTexts({{m_lstFilterNamez[i], Say::Gear + i}});
            SetButtonEnable(m_lstFilterz[i], i != m_nFilter, m_lstFilterMarkz[i], i == m_nFilter);
        }
        std::vector<int64_t> itemz;
        // Exactly one of the three flags is true, as m_nFilter is 0, 1 or 2. From the items
        // returned, those already on the stall are left out: with 11, 12 and 13 in the pack and 12
        // in slot 3, the pages show 11 and 13.
        for (int64_t nDBIdx : K7DAziMgr::GetMyItemList(m_nFilter == 0, m_nFilter == 1, m_nFilter == 2))
            if (std::ranges::none_of(m_dicUserShopListz, [&](auto& slot) { return slot.second == nDBIdx; }))
                itemz.push_back(nDBIdx);
        SetLabelText(lbl_NoItem, itemz.empty() ? Lang(Say::NothingToPutOut) : "");
        m_pFrameWork_PageButton->Fill(m_lstFrameWork_MyItemSlotz, itemz, [](auto& slot, int64_t nDBIdx) {
            if (slot.nDBIdx() != nDBIdx) slot.m_bSelect = false; // the mark belongs to the item that was there
            slot.SetItemData(nDBIdx);
        });
    }
};
WINDOW(UI_AirField_Sales_Popup)
}
