/*
 * Shows how many places of the pack are used and sells more of them. The counter's button opens
 * the popup, whose Confirm sends a request; the answer comes back through DoMsg, which plays an
 * effect or closes the popup. Neither class keeps figures: a refresh message only marks it stale,
 * and UpdateView_Main reads the user data again.
 */
#include "inventory_room.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/account_messages.h"
#include "records/item_messages.h"
#include "state/user_data.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/shop.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_FrameWork_Item_Quantity)
WINDOW(UI_FrameWork_Item_Buy_Popup)

void UI_FrameWork_Item_Quantity::InitSetting() {
    SetButtonEvent(btn_Item_Quantity_Exetend, [] { UI_FrameWork_Item_Buy_Popup::SetPopup(); });
}
void UI_FrameWork_Item_Quantity::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Msg_PilotRefresh>(pThePacket) || As<SM_K7_Msg_ItemRefresh>(pThePacket)) m_bNeedRefresh = true;
}
void UI_FrameWork_Item_Quantity::UpdateView_Main() {
    auto* pMy = K7DAziMgr::pUserData();
    if (!pMy) return;
    // The colour ends before the slash, so in a full pack only the used count turns red.
    SetLabelText(lbl_Item_Quantity_Now, Format(pMy->isInventoryFull() ? "[ff7060]{0}[-] / {1}" : "{0} / {1}",
                                               pMy->nInventoryUseCnt(), pMy->nInventoryTotalCnt()));
}

void UI_FrameWork_Item_Buy_Popup::FrameWorkInit() {
    SetTitle(Say::MoreRoom);
    m_pFrameWork_Button_TypeC_Cancel->Set(Say::NotToday, [this] { Hide(); });
    m_pFrameWork_Button_TypeC_Confirm->Set(Say::Buy, [] {
        auto* pMy = K7DAziMgr::pUserData();
        // Too little cash opens the store and sends no request. The answer can still report a lack
        // of cash, which DoMsg handles in the same way.
        if (pMy && K7DAziMgr::GetMyCash() < pMy->GetInventoryExtendCashPrice()) return OpenStore(Currency::CASH, true);
        _MsgMgr::ReqInventoryExtend(false);
    });
}

void UI_FrameWork_Item_Buy_Popup::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Msg_PilotRefresh>(pThePacket)) m_bNeedRefresh = true;
    auto* p = As<SM_K7_Req_InventoryExtend>(pThePacket);
    if (!p) return;
    m_bNeedRefresh = true;
    if (p->nErrCode == ERRCODE::SUCCESS) return DoFx(trn_Reset_Effect);
    if (p->nErrCode == ERRCODE::INVENTORY_EXTEND_FAIL_CASH)
        OpenStore(Currency::CASH, true);
    else
        UI_Common_Popup::Tell(p->nErrCode == ERRCODE::INVENTORY_EXTEND_FAIL_ITEM ? Say::SomethingIsMissing
                                                                                 : Say::NoMorePocketsFit);
    // Reached only after a refusal, since success has returned above and leaves the popup open.
    Hide();
}

void UI_FrameWork_Item_Buy_Popup::UpdateView_Main() {
    // Used for display only and not passed with the request, so it must match what a purchase
    // really adds. A total of 50 shows 60 as the next, or 50 again when the price is -1.
    constexpr int32_t kMoreRoom = 10;
    auto* pMy = K7DAziMgr::pUserData();
    if (!pMy) return;
    const int32_t nPrice = pMy->GetInventoryExtendCashPrice(); // -1: no more is to be had
    SetTexts({{lbl_Common_Reset_Item_Context, nPrice < 0 ? Say::NoMorePocketsFit : Say::MorePocketsSewnOn},
              {lbl_Inventory_Now, Say::RoomNow},
              {lbl_Inventory_Next, Say::RoomThen},
              {lbl_Inventory_Buy_Price, Say::PriceOfRoom}});
    SetLabelText(lbl_Inventory_Value_Now, pMy->nInventoryTotalCnt());
    SetLabelText(lbl_Inventory_Value_Next, pMy->nInventoryTotalCnt() + (nPrice < 0 ? 0 : kMoreRoom));
    SetLabelText(lbl_Common_Reset_Item_Cost_Cash, nPrice < 0 ? "-" : Price(nPrice, K7DAziMgr::GetMyCash()));
}
}
