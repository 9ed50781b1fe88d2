// The older game's offer to fly by itself, for cash or for a ticket. No frame loads it, and no service answers it.
#include "app/k7dazi_mgr.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/shop_messages.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "tables/shop.h"
#include "texts/battle.h"
#include "texts/common.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "ui/common_popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// Offers two ways to pay, of which m_bIsCash tells the one in view. A message names the offer, the
// two item buttons switch between the ways and redraw, and confirming sends the request, whose
// answer arrives in DoMsg.
class UI_InGame_AutoPremium_Popup : public UI_BasePopup<UI_InGame_AutoPremium_Popup> {
    BOUND(Transform, trn_Common_Reset_Item, trn_Common_Reset_Cash, trn_Reset_Effect);
    BOUND(UILabel, lbl_Common_Reset_Item_Context, lbl_Common_Reset_Item_Cost, lbl_Common_Reset_Item_Cost_Cash);
    BOUND(UITexture, txr_IconSlot_Icon);
    BOUND(UIButton, btn_Common_Reset_Item_Item, btn_Common_Reset_Item_Cost);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Cancel);

    static constexpr int32_t kOffer = 5070, kTicket = 14082; // rows of the shop's list and of the items
    bool m_bIsCash = true;
    // Stays -1 until one of the two opening messages names a row.
    int32_t m_nShopListInfoIdx = -1;

    void FrameWorkInit() override {
        SetTitle(Say::WalkingByItself);
        SetButtonEvent(btn_Common_Reset_Item_Item, [this] {
            m_bIsCash = false;
            RefreshUI();
        });
        SetButtonEvent(btn_Common_Reset_Item_Cost, [this] {
            m_bIsCash = true;
            RefreshUI();
        });
        m_pFrameWork_Button_TypeC_Confirm->Set(Say::OK, [this] { OnCallback_FrameWork_Button_TypeC_Confirm(); });
        m_pFrameWork_Button_TypeC_Cancel->Set(Say::Cancel, [this] { Hide(); });
    }

    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        // Kept before the base class handles the message, so that whatever it draws already uses
        // the new offer.
        m_nShopListInfoIdx = msg.nValue_0;
        UI_BasePopup::MSG_Msg4Client_UI_Lobby_OpenPopup(msg);
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // This message opens the popup as well, but not by way of the base class's handler, so
        // Show is called here.
        if (auto* p = As<_Msg4Client_UI_FrameWork_Item_Buy_InGame_Popup>(pThePacket)) {
            m_nShopListInfoIdx = p->nShopListInfoIdx;
            Show();
        }
        if (auto* p = As<SM_K7_Req_AutoPremium>(pThePacket)) {
            DoFx(trn_Reset_Effect);
            if (p->nErrCode == ERRCODE::SUCCESS) return;
            UI_Common_Popup::Tell(p->nErrCode == ERRCODE::PREMIUMAUTO_FAIL_ITEM   ? Say::TicketNeededToWalk
                                  : p->nErrCode == ERRCODE::PREMIUMAUTO_FAIL_CASH ? Say::NoAmberToWalk
                                                                                  : Say::YouWalkByYourselfNow);
            Hide();
        }
    }

    void UpdateView_Main() override {
        SetActive(trn_Common_Reset_Cash, m_bIsCash);
        SetActive(trn_Common_Reset_Item, !m_bIsCash);
        // The text, the ticket's icon and the count of tickets belong to this one offer. The price
        // and picture below come from the tables, whatever the offer.
        if (m_nShopListInfoIdx == kOffer) {
            SetTexts({{lbl_Common_Reset_Item_Context, Say::LetYourFeetWalk}});
            m_pFrameWork_IconSlot->SetItemIcon(Infoz<ItemInfo>(kTicket));
            SetLabelText(lbl_Common_Reset_Item_Cost_Cash, K7DAziMgr::pUserData()->GetItemCnt(kTicket));
        }
        // Either lookup may find nothing: without an offer the price is blank, and without an item
        // so is the picture.
        auto* pOffer = Infoz<ShopListInfo>(m_nShopListInfoIdx);
        auto* pItem = pOffer ? Infoz<ItemInfo>(pOffer->nItemInfoIdx) : nullptr;
        SetLabelText(lbl_Common_Reset_Item_Cost, pOffer ? Price(pOffer->nPrice, K7DAziMgr::GetMyCash()) : "");
        SetTexture(txr_IconSlot_Icon, pItem ? pItem->szIconName : Text());
    }

    void OnCallback_FrameWork_Button_TypeC_Confirm() {
        auto* pOffer = Infoz<ShopListInfo>(m_nShopListInfoIdx);
        // A ticket has no price to look up, so a missing offer stops only the payment in cash.
        // This must come before nPrice is read below.
        if (m_bIsCash && !pOffer) return;
        // A shortage is told at once, without a request. Holding exactly the price is enough: 100
        // against 100 goes through.
        if (m_bIsCash && K7DAziMgr::GetMyCash() < pOffer->nPrice)
            return TellShortage(Currency::CASH, Say::NotEnoughAmber);
        // The argument is true for a ticket, the reverse of m_bIsCash. Tickets are not counted
        // here; their lack comes back as PREMIUMAUTO_FAIL_ITEM.
        _MsgMgr::ReqAutoPremium(!m_bIsCash);
    }
};
WINDOW(UI_InGame_AutoPremium_Popup)
}
