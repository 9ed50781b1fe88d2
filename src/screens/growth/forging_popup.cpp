/*
 * Sells the current offers of the forge and swaps them for others. ForgingDataMgr holds the
 * offers, prices and counts; the window and its rows keep no copies and read them afresh at each
 * redraw. A row finds its offer by its place in the list, which the window assigns once at the
 * start. After a purchase the row marks itself and has the window redraw, since cash or material
 * has changed for the other rows too.
 */
#include "forging_popup.h"
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "growing.h"
#include "state/forging_data.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "texts/hud.h"
#include "texts/tips.h"
#include "ui/widgets/counters.h"

namespace KVR7 {

// One offer with its price and button. It gets no data from the window except m_SlotIdx, which
// must be set before the row draws or buys.
class UI_Forging_ListItem : public UI_Base {
    BOUND(Transform, trn_Forging_Buy_Effect, trn_Forging_Item_Effect, trn_Item_Battle_Power_UP,
          trn_Item_Battle_Power_Down);
    BOUND(UILabel, lbl_Forging_ItemName, lbl_Forging_ItemClass, lbl_Item_Grade, lbl_Item_Grade_Value,
          lbl_Item_Battle_Power, lbl_Item_Battle_Power_Value);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_ItemOption_Rows, m_pItemOption_Rows);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);
    SUB(UI_Common_Notice, m_pCommon_Notice);

public:
    size_t m_SlotIdx = 0; // the offers are replaced, their places stay

private:
    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeD->Set(Say::TakeOffer, [this] { OnCallback_FrameWork_Button_TypeD(); });
    }
    void UpdateView_Main() override {
        auto& offers = ForgingDataMgr::Instance().forgingz();
        // There may be fewer offers than rows, so the place is checked here and again at the
        // click, when the list may have changed.
        if (m_SlotIdx >= offers.size()) return;
        auto& offer = offers[m_SlotIdx];
        auto& item = offer.itemData;
        m_pFrameWork_IconSlot->SetItemIcon(item);
        m_pItemOption_Rows->Set(item);
        SetTexts({{lbl_Item_Grade, Say::QualityOfOffer}, {lbl_Item_Battle_Power, Say::PowerOfPiece}});
        SetLabelText(lbl_Forging_ItemName, item.szOneLineName());
        SetLabelText(lbl_Forging_ItemClass, item.szClassName());
        SetLabelText(lbl_Item_Grade_Value, item.GetVDLQuality());
        SetLabelText(lbl_Item_Battle_Power_Value, Amount(item.GetVDLPower()));
        SetActive(trn_Forging_Item_Effect, item.bIsLegendEffectOn());
        // Compares the offer with the piece worn: above zero shows the up mark, below zero the
        // down mark, and equal power shows neither.
        SetActive(trn_Item_Battle_Power_UP, offer.DiffEquippedItemPower() > 0);
        SetActive(trn_Item_Battle_Power_Down, offer.DiffEquippedItemPower() < 0);
        m_pCommon_Notice->SetDot(offer.IsNoti());
        // A purchase turned the button off; the row opens it again when it next draws an offer.
        m_pFrameWork_Button_TypeD->SetEnabled(true);
        if (offer.nPriceType == POST_TYPE::CASH)
            m_pFrameWork_Button_TypeD->SetPrice(kCashIcon, offer.nPrice, K7DAziMgr::GetMyCash());
        else
            m_pFrameWork_Button_TypeD->SetPrice(ItemData::Create(Int(ITEMIDX::FORGING), 1).szIconName(), offer.nPrice,
                                                ForgingDataMgr::Instance().nMaterialCnt());
    }
    void OnCallback_FrameWork_Button_TypeD() {
        using enum ERRCODE;
        auto& offers = ForgingDataMgr::Instance().forgingz();
        if (m_SlotIdx >= offers.size()) return;
        // Buy is called once and its code decides the rest. On failure the row returns early, so
        // the effect does not play and the button stays usable for another try.
        if (!Succeeded(offers[m_SlotIdx].Buy(), {{FAIL_CASH, Say::NotEnoughAmber, true},
                                                 {FAIL_INVENTORYFULL, Say::PackFullAtForge},
                                                 {FAIL, Say::SmithShakesHerHead},
                                                 {FORGINGBUY_FAIL, Say::SmithShakesHerHead},
                                                 {FORGINGBUY_FAIL_PRICE, Say::TooFewFilings}}))
            return;
        Celebrate(trn_Forging_Buy_Effect);
        // Turned off at once, so that the same offer cannot be bought again from this row by a
        // second click.
        m_pFrameWork_Button_TypeD->SetEnabled(false);
        m_pCommon_Notice->SetDot(false);
        KeepView();
        m_pOwner->RefreshUI(); // the others may cost too much now
    }
};

WINDOW(UI_Forging_ListItem)
WINDOW(UI_Forging_Popup)

void UI_Forging_Popup::FrameWorkInit() {
    SetTitle(Say::Forge);
    m_pForging_Tip->Set(Say::TipTitleForge, Say::TipForge);
    m_pMyResources_Cash->SetShowResources(ENUM_MY_RESOURCES::Cash);
    m_pForging_Item_Change->SetCallBack([this] { OnClick_Btn_Forging_Item_Change(); });
    m_pForging_Item_Change->SetEnabled(true);
    // The places follow the order of the rows: the first gets 0, the third 2. They match the
    // indexes into forgingz() and are not set again.
    for (size_t i = 0; auto& row : m_lstForging_ListItemz) row->m_SlotIdx = i++;
}
void UI_Forging_Popup::OnShow() {
    // The clock for the next free look runs down by the second, so the window redraws at that pace
    // while it is shown.
    Every(1, [this] { RefreshUI(); });
}
void UI_Forging_Popup::DoMsg(const BasePacket* pThePacket) {
    if (IsNewsOfPlayer(pThePacket)) m_bNeedRefresh = true;
}

void UI_Forging_Popup::UpdateView_Main() {
    // Timer and messages can both ask for a redraw, so the view does nothing while there is no
    // player record.
    if (!K7DAziMgr::pPCInfo()) return;
    auto& forge = ForgingDataMgr::Instance();
    // The function for each row is empty because a row reads its own offer through m_SlotIdx.
    m_lstForging_ListItemz.Fill(forge.forgingz(), [](auto&, auto&) {});
    SetTexts({{lbl_Free_Renewal, Say::FreeLooks},
              {lbl_Forging_Change, Say::ShowMeOthers},
              {lbl_Forging_Material, Say::Filings}});
    SetLabelText(lbl_Free_Renewal_Value, Lang(Say::FreeLooksLeft, forge.nFreeRefreshCnt()));
    const int32_t nNextSec = forge.nFreeRefreshChargeRemainSec(); // 0: all are there
    SetLabelText(lbl_Free_Renewal_Time, nNextSec > 0 ? Lang(Say::NextOneIn) : "");
    SetLabelText(lbl_Free_Renewal_Time_Value, nNextSec > 0 ? HoursMinutesSeconds(nNextSec) : "");
    SetLabelText(lbl_Forging_Material_Value, Amount(forge.nMaterialCnt()));
    // A price of zero means the next change is free: the label says so and the price gets no icon.
    // Any other price shows the cash icon beside what the player holds.
    const int32_t nPrice = forge.nRefreshCashPrice();
    m_pForging_Item_Change->SetButtonLabel(nPrice ? Say::ShowOthersOnceMore : Say::Free);
    m_pForging_Item_Change->SetPrice(nPrice ? kCashIcon : "", nPrice, K7DAziMgr::GetMyCash());
    m_pCommon_Notice->SetDot(forge.IsRefreshNoti() && !forge.IsNoti()); // a better piece would go with the others
}

void UI_Forging_Popup::OnClick_Btn_Forging_Item_Change() {
    // Redraws at once on success instead of leaving the old offers up until the next tick.
    if (Succeeded(ForgingDataMgr::Instance().ReqRefresh(), {{ERRCODE::FORGINGREFREHS_FAIL_PRICE, Say::NotEnoughAmber}}))
        RefreshUI();
}
}
