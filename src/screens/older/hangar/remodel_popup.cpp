/*
 * Lets the player remodel the five slots of an airplane, and clear them one by one or all
 * together. The popup holds the airplane and, on each redraw, hands it with a slot number to every
 * row; the row looks up its slot and cost from these. Clicks send requests and change nothing
 * here. The answers set m_bNeedRefresh, and the redraw first fetches the current record, so rows
 * and model show the new state.
 */
#include "remodel_popup.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "factory_tab.h"
#include "records/item_messages.h"
#include "records/shop_messages.h"
#include "tables/airplanes.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/gear.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_AirplaneStorage_Factory_Popup_ListItem)
WINDOW(UI_AirplaneStorage_Factory_Popup)
using RemodelRow = UI_AirplaneStorage_Factory_Popup_ListItem;

// -- One slot

void RemodelRow::SetPlaneRemodelSlot(const PlaneData& plane, int32_t nTheSlotIdx) {
    m_pPlaneData = plane;
    m_nSlotIdx = nTheSlotIdx;
    RefreshUI();
}
Ptr<_PlaneRemodelSlot> RemodelRow::m_pPlaneRemodelSlot() const {
    return m_pPlaneData ? m_pPlaneData.planeInfo->PlaneRemodelSlotz.get(m_nSlotIdx) : nullptr;
}
bool RemodelRow::HasFailed() const {
    const auto pSlot = m_pPlaneRemodelSlot();
    // A failed remodel still fills its slot: it is stored as row kFailedRemodel, so "has a slot"
    // does not mean that it worked.
    return pSlot && pSlot->nPlaneRemodelInfoIdx == kFailedRemodel;
}
auto RemodelRow::GetCost() const -> Cost {
    for (auto* p : Sheet<AirplaneRemodelTechPointInfo>()) {
        // The cost depends on the airplane's stars and the slot number. The first row with the
        // same stars decides; without an airplane every row is skipped and the cost is zero.
        if (!m_pPlaneData.infoAirplane || p->szStar != m_pPlaneData.infoAirplane->szStar) continue;
        const Cost costs[] = {{p->nRemodelGhem0, p->nRemodelTP0},
                              {p->nRemodelGhem1, p->nRemodelTP1},
                              {p->nRemodelGhem2, p->nRemodelTP2},
                              {p->nRemodelGhem3, p->nRemodelTP3},
                              {p->nRemodelGhem4, p->nRemodelTP4}};
        // The cast turns a negative number into a huge one, so a single test covers both ends:
        // slot 2 gets nRemodelGhem2 and nRemodelTP2, while -1 or 5 gets a zero cost.
        return size_t(m_nSlotIdx) < std::size(costs) ? costs[m_nSlotIdx] : Cost();
    }
    return {};
}

void RemodelRow::UpdateView_Main() {
    const auto pSlot = m_pPlaneRemodelSlot();
    auto* pRemodel = Sheet<AirplaneRemodelInfo>().Find(pSlot ? pSlot->nPlaneRemodelInfoIdx : kNoRemodel);
    SetActive(trn_Remodeling_Before_Info, !pSlot);
    SetActive(trn_Remodeling_After_Info, bool(pSlot));
    SetTexture(txr_Remodeling_Icon, pRemodel ? std::string_view(pRemodel->szIconFile) : "");
    SetLabelText(lbl_Remodeling_Ghem, Price(GetCost().nGhem, K7DAziMgr::GetMyGhem()));
    SetLabelText(lbl_Remodeling_TechPoint, Amount(GetCost().nTechPoint));
    // Name and failure text exclude each other, with -1 for the one not wanted. The button offers
    // to forget only after a failure; an empty slot and a remodel that worked both offer training.
    SetTexts({{lbl_Remodeling_Info_Text, pRemodel && !HasFailed() ? pRemodel->nRemodelNameIdx : -1},
              {lbl_Remodeling_Failed_Text, HasFailed() ? Say::DidNotWorkOut : -1},
              {lbl_Remodeling, HasFailed() ? Say::ForgetTraining : Say::TrainHero}});
}

void RemodelRow::InitSetting() {
    SetButtonEvent(btn_Remodeling, [this] { OnClick_Btn_Remodeling(); });
}
void RemodelRow::OnClick_Btn_Remodeling() {
    constexpr int32_t kResetItem = 14007, kItsOffer = 2;
    // The tick is tested last, so a press during an animation or without an airplane does not use
    // it up.
    if (_gValueMgr::IsUIAnimationPlaying() || !m_pPlaneData
        || !DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_Remodeling"))
        return;
    // The order matters: a failed slot has to be cleared first, and that takes the reset item, not
    // ghem. Only then is the price looked at: with a cost of 500, 499 ghem opens the store and 500
    // sends the request. Tech points are not checked here.
    if (HasFailed() && K7DAziMgr::FindItemData(kResetItem).nCnt() == 0)
        OfferInLobby(kItsOffer);
    else if (HasFailed())
        _MsgMgr::ReqPlaneRemodelReset(m_pPlaneData.nDBIdx(), m_nSlotIdx, true);
    else if (K7DAziMgr::GetMyGhem() < GetCost().nGhem)
        OpenStore(Currency::GHEM, true);
    else
        _MsgMgr::ReqPlaneRemodel(m_pPlaneData.nDBIdx(), m_nSlotIdx);
}

// -- All of them

void UI_AirplaneStorage_Factory_Popup::SetPopup() {
    if (CheckInstance()) Post<_Msg4Client_UI_AirplaneStorage_Factory_Popup>();
}
void UI_AirplaneStorage_Factory_Popup::InitSetting() {
    m_pPlaneData = K7DAziMgr::GetMyPlane(-1);
    SetButtonEvent(btn_Remodeling_ALL, [this] { OnClick_Btn_Remodeling_ALL(); });
}
void UI_AirplaneStorage_Factory_Popup::OnClick_Btn_Remodeling_ALL() {
    constexpr int32_t kResetItem = 14008, kItsOffer = 1;
    auto isUsed = [](auto& pRow) { return bool(pRow->m_pPlaneRemodelSlot()); };
    // One filled slot is enough to go on, and a failed remodel counts as filled. This is asked
    // before the item, so nobody is offered a reset with nothing to forget.
    if (std::ranges::none_of(m_lstAirplaneStorage_Factory_Popup_ListItemz, isUsed))
        UI_Common_Popup::SetPopup(Say::OneMoment, Say::NothingToForget);
    else if (K7DAziMgr::FindItemData(kResetItem).nCnt() < 1)
        OfferInLobby(kItsOffer);
    else
        _MsgMgr::ReqPlaneRemodelResetAll(m_pPlaneData.nDBIdx());
}

void UI_AirplaneStorage_Factory_Popup::DoMsg(const BasePacket* pThePacket) {
    using enum ERRCODE;
    if (!m_bIsReady) return;
    if (As<_Msg4Client_UI_AirplaneStorage_Factory_Popup>(pThePacket)) Show();
    if (auto* p = As<_Msg4Client_AirplaneStorage_Factory_SelectListItem>(pThePacket)) {
        m_pPlaneData = p->pPlaneData;
        m_bNeedRefresh = true;
    }
    // Goes through the row's own click handler, so the checks of a real press apply here too.
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket); p && p->nButtonIdx == 2210)
        m_lstAirplaneStorage_Factory_Popup_ListItemz[0]->OnClick_Btn_Remodeling();

    if (auto* p = As<SM_K7_Req_PlaneTreeMake>(pThePacket)) {
        if (!m_pPlaneData) m_pPlaneData = MadePlane(*p); // else the player looks at another by now
        m_bNeedRefresh = true;
    }
    if (As<SM_K7_Req_PlaneRemodel>(pThePacket) || As<SM_K7_Msg_ItemRefresh>(pThePacket)) m_bNeedRefresh = true;
    if (auto* p = As<SM_K7_Req_PlaneRemodelReset>(pThePacket)) {
        if (p->nErrCode == SUCCESS)
            m_bNeedRefresh = true;
        else
            UI_Common_Popup::Tell(Say::TrainingDidNotWork);
    }
    // Other screens can buy as well, so a failed purchase is reported only while this popup is
    // shown.
    if (auto* p = As<SM_K7_Req_ShopBuy>(pThePacket); p && m_bIsShow && p->nErrCode != SUCCESS)
        UI_Common_Popup::Tell(Say::EventPurchaseFailed);
}
void UI_AirplaneStorage_Factory_Popup::UpdateView_Main() {
    // Must come first, since all that follows, the rows included, draws from this record.
    m_pPlaneData = CurrentRecordOf(m_pPlaneData);
    SetTitle(std::string(m_pPlaneData.szName()));
    SetLabelText(lbl_Remodeling_Header_PlaneType, K7DAziMgr::GetAirplaneTypeString(m_pPlaneData.infoAirplane));
    SetTexts({{lbl_Remodeling_ALL, Say::ForgetItAll}});
    m_pPlane_Gauges->Set(PlaneStats(m_pPlaneData));
    m_pAirplaneStorage_Upgrade_RTT->SetPlaneData(m_pPlaneData);
    // The position in the list becomes the slot number, 0 to 4, which GetCost() and the requests
    // rely on.
    for (int32_t i = 0; auto& pRow : m_lstAirplaneStorage_Factory_Popup_ListItemz)
        pRow->SetPlaneRemodelSlot(m_pPlaneData, i++);
}
}
