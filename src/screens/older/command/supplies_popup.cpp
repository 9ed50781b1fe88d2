/*
 * Shows the items and the ghem that supplies have brought. Both the message from SetPopup and a
 * successful reward reply lead to Open, which stores the rewards, and UpdateView_Main spreads them
 * over the rows.
 */
#include "supplies_popup.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/older/profile_messages.h"
#include "texts/common.h"
#include "texts/town.h"

namespace KVR7 {
WINDOW(UI_Command_Supplies_Popup)

void UI_Command_Supplies_Popup::SetPopup(const List<Ptr<_BaseItemInfo>>& lstTheItemz, int64_t nTheGhem) {
    if (!CheckInstance()) return;
    Post<_Msg4Client_UI_Command_Supplies_Popup>([&](auto& msg) {
        msg.lstRewardItemz = lstTheItemz;
        msg.nRewardGhem = nTheGhem;
    });
}
void UI_Command_Supplies_Popup::FrameWorkInit() {
    SetTitle(Say::SuppliesHaveCome);
    m_pFrameWork_Button_TypeD_Confirm->Set(Say::OK, [this] {
        // The reward list is asked for anew once the player has seen what came.
        _MsgMgr::ReqHeadquartersRewardList();
        Hide();
    });
}

void UI_Command_Supplies_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Command_Supplies_Popup>(pThePacket)) Open(p->lstRewardItemz, p->nRewardGhem);
    if (auto* p = As<SM_K7_Req_HeadquartersRewardRecv>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        Open(p->listRewardItemz ? p->listRewardItemz->ToList() : List<Ptr<_BaseItemInfo>>(), p->nRewardGhem);
}
void UI_Command_Supplies_Popup::Open(const List<Ptr<_BaseItemInfo>>& lstTheItemz, int64_t nTheGhem) {
    // Rewards that arrive before the popup is ready are not kept for later.
    if (!m_bIsReady) return;
    m_lstRewardItemz = lstTheItemz;
    m_nRewardGhem = nTheGhem;
    // A longer list before this one may have been left on a later page.
    m_pFrameWork_PageButton->SetNowPage(0, false);
    Show();
}

void UI_Command_Supplies_Popup::UpdateView_Main() {
    SetLabelText(lbl_Command_Supplies_Info, Lang(Say::GlimmerCameWithCart, Amount(m_nRewardGhem)));
    // A missing item gives its row -1 instead of an index.
    m_pFrameWork_PageButton->Fill(m_lstInventory_SellItem_ListItemz, m_lstRewardItemz,
                                  [](auto& row, auto& pItem) { row.SetItemData(pItem ? pItem->nDBIdx : -1); });
}
}
