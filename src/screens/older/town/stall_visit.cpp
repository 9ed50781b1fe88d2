// Another player's stall: what lies on it, the chosen item in words, and a button to buy that.
#include "app/messages/older_town.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "screens/older/common/item_panels.h"
#include "stall_slot.h"
#include "texts/common.h"
#include "texts/town.h"
#include "town.h"
#include "ui/common_popup.h"
#include "ui/widgets/counters.h"

namespace KVR7 {

// One slot of the stall. SetStall in the popup puts the goods into m_pUserShopItem. A click
// chooses nothing by itself: it posts the slot's index with its item, and the popup's DoMsg
// decides whether that still holds.
class UI_AirField_UserShop_ListItem : public UI_BaseStallSlot {
    BOUND(Transform, trn_UserShop_ListItem_Select);

public:
    Ptr<_UserShopItem> m_pUserShopItem;

    void OnClick_Btn_Sales_Slot() {
        if (!m_pUserShopItem) return;
        if (IsSold(m_pUserShopItem)) UI_Common_Popup::SetPopup(Say::AMessage, Say::SoldAlready);
        Post<_Msg4Client_UI_AirField_UserShop_SelectItem>([this](auto& msg) {
            msg.nSlotIdx = m_nListItemIdx;
            msg.pUserShopItem = m_pUserShopItem;
        });
    }

private:
    void InitSetting() override {
        SetButtonEvent(btn_Sales_Slot, [this] { OnClick_Btn_Sales_Slot(); });
    }
    void UpdateView_Main() override {
        // The null test comes first because an empty slot has no item to ask about. The mark
        // depends on this too, so a chosen item loses it once sold.
        const bool bForSale = m_pUserShopItem && !IsSold(m_pUserShopItem);
        SetButtonEnable(btn_Sales_Slot, bForSale, trn_UserShop_ListItem_Select, bForSale && m_bSelected);
        Draw(m_pUserShopItem);
    }
};
WINDOW(UI_AirField_UserShop_ListItem)

class UI_AirField_UserShop_Popup : public UI_BasePopup<UI_AirField_UserShop_Popup> {
    BOUND(UILabel, lbl_UserShop_Name, lbl_AirField_UserShop_Explain);
    SUB_LIST(UI_AirField_UserShop_ListItem, m_lstListItemz, "pref_AirField_UserShop_ListItem00..09");
    SUB(UI_MyResources, m_pMyResources);
    SUB(UI_FrameWork_ItemInfo, m_pFrameWork_ItemInfo);
    SUB(UI_FrameWork_ItemOptions, m_pFrameWork_ItemOptions);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);
    Ptr<_UserShopInfo> m_pUserShopInfo;
    Ptr<_UserShopItem> m_pUserShopItem; // chosen, of this stall

public:
    std::optional<int64_t> m_nAwaitedOwner; // the player has asked for this one's stall

private:
    void FrameWorkInit() override {
        for (int32_t i = 0; auto& slot : m_lstListItemz) slot->SetListItemIdx(i++);
        m_pMyResources->SetShowResources(ENUM_MY_RESOURCES::Ghem);
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::BuyFromStall, [this] { Buy(); });
        m_pFrameWork_Button_TypeD_Cancel->Set(Say::AllRight, [this] { OnBackKey(); });
        m_pFrameWork_Close->SetCallBack([this] { OnBackKey(); });
    }
    // Chooses the first slot as if it had been tapped. If that slot is empty, nothing is posted
    // and the choice stays as SetStall left it.
    void OnShow() override { m_lstListItemz[0]->OnClick_Btn_Sales_Slot(); }
    void OnBackKey() override {
        if (m_pUserShopInfo) _MsgMgr::ReqUserShopViewClose(m_pUserShopInfo->nPilotIdx);
        Hide();
    }

    void Buy() {
        if (!m_pUserShopInfo || !m_pUserShopItem) return;
        _MsgMgr::ReqUserShopBuy(m_pUserShopInfo->nShopUID, m_pUserShopInfo->nPilotIdx,
                                m_pUserShopItem->itemInfo->nDBIdx, m_pUserShopItem->nPrice);
    }

    // The choice outlasts news of the same stall, as long as its item lies there.
    void SetStall(const Ptr<_UserShopInfo>& pStall) {
        // The old stall and, below, the old choice are taken out before the slots are refilled.
        // The choice is null by then and survives only if the loop finds its item again.
        const auto pOld = std::exchange(m_pUserShopInfo, pStall);
        const bool bIsSame =
            pOld && pStall && pOld->nShopUID == pStall->nShopUID && pOld->nPilotIdx == pStall->nPilotIdx;
        const auto pChosen = std::exchange(m_pUserShopItem, nullptr);
        for (auto& slot : m_lstListItemz) {
            auto& pGoods = slot->m_pUserShopItem = UI_BaseStallSlot::GoodsAt(pStall, slot->m_nListItemIdx);
            // Compared by database index, not by pointer, since an answer may bring new records
            // for the same goods. If item 7 was chosen in slot 2 and now lies in slot 4, the
            // choice becomes the record in slot 4.
            if (bIsSame && pChosen && pGoods && pGoods->itemInfo->nDBIdx == pChosen->itemInfo->nDBIdx)
                m_pUserShopItem = pGoods;
        }
        m_bNeedRefresh = true;
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (!m_bIsReady) return;
        if (auto* p = As<SM_K7_Req_UserShopView>(pThePacket)) {
            SetStall(p->userShopInfo);
            // An empty m_nAwaitedOwner equals no number, so an answer nobody waits for renews the
            // contents without opening the window. SetStall has to come before Show, because
            // OnShow taps the first slot and that needs its goods.
            if (p->userShopInfo && p->userShopInfo->nPilotIdx == m_nAwaitedOwner) {
                m_nAwaitedOwner.reset();
                Show();
            }
        }
        if (auto* p = As<_Msg4Client_UI_AirField_UserShop_SelectItem>(pThePacket)) {
            m_pUserShopItem = UI_BaseStallSlot::GoodsAt(m_pUserShopInfo, p->nSlotIdx);
            if (m_pUserShopItem != p->pUserShopItem) m_pUserShopItem = nullptr; // an answer has overtaken the tap
            m_bNeedRefresh = true;
        }
        if (auto* p = As<SM_K7_Req_UserShopBuy>(pThePacket); p && p->nErrCode != ERRCODE::SUCCESS)
            UI_Common_Popup::Tell(Say::PurchaseFailed);
        if (auto* p = As<SM_K7_Msg_TownUserChange>(pThePacket); p && m_pUserShopInfo && m_bIsShow) {
            const int64_t nOwner = m_pUserShopInfo->nPilotIdx;
            const auto pOwner = Town::Find(p->listTownChangePC, nOwner);
            // Nothing to do as long as the owner hasn't left and is either absent from the changes
            // or listed with a shop name. If he is listed without one, his stall has closed even
            // though he is still on the square.
            if (!p->listTownExitPC.contains(nOwner) && (!pOwner || Town::HasStall(pOwner))) return;
            UI_Common_Popup::SetPopup(Say::AMessage, Say::StallHasClosed);
            // The refresh this requests finds no stall, and UpdateView_Main hides the window.
            // OnBackKey is not called on this way, so it sends no close request.
            SetStall(nullptr);
        }
    }

    void UpdateView_Main() override {
        if (!m_pUserShopInfo) return Hide();
        SetPlainText(lbl_UserShop_Name, m_pUserShopInfo->szShopName);
        for (auto& slot : m_lstListItemz) {
            // Without a choice, an empty slot compares null with null and counts as selected. It
            // still shows no mark, because the slot also demands goods that are for sale.
            slot->SetItemSelected(slot->m_pUserShopItem == m_pUserShopItem);
            slot->RefreshUI();
        }
        const auto pItem = m_pUserShopItem ? UI_BaseStallSlot::Offered(*m_pUserShopItem) : nullptr;
        SetLabelText(lbl_AirField_UserShop_Explain, ItemData(pItem).szDesc());
        m_pFrameWork_ItemInfo->SetViewState(bool(pItem));
        m_pFrameWork_ItemOptions->SetViewState(bool(pItem));
        m_pFrameWork_ItemInfo->SetItemInfo(pItem);
        m_pFrameWork_ItemInfo->RefreshUI();
        m_pFrameWork_ItemOptions->SetItemInfo(pItem);
    }
};
WINDOW(UI_AirField_UserShop_Popup)

void Town::VisitStall(int64_t nThePilotIdx) {
    // Noted before the request goes out, so that the answer finds it. After visits to pilots 5 and
    // then 8, only the answer for 8 opens the window.
    if (auto* pPopup = UI_AirField_UserShop_Popup::Instance()) pPopup->m_nAwaitedOwner = nThePilotIdx;
    _MsgMgr::ReqUserShopView(nThePilotIdx);
}
}
