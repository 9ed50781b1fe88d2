/*
 * Lists the mercenaries page by page and keeps the one choice that the whole window follows.
 * Opening the window, a click on a row, a successful purchase and the refresh message all lead to
 * Select. It takes an owned mercenary along if he is not yet equipped, turns the list to his page
 * and posts the choice; the views beside the list learn of it from that message alone. Drawing
 * then fills the rows from the sorted sheet, which is fetched anew each time because its order
 * changes with what the player owns.
 */
#include "mercenary_popup.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "battle/units/unit_main_player.h"
#include "core/result_codes.h"
#include "mercenary_views.h"
#include "records/shop_messages.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "tables/progress.h"
#include "texts/battle.h"
#include "texts/contents.h"
#include "texts/tips.h"
#include "ui/widgets/counters.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

// The popup hands a row its mercenary at each drawing, so one row serves different ones as the
// pages turn; its buttons read m_nInfoIdx at the click.
class UI_Mercenary_ListItem : public UI_BaseMercenary {
    BOUND(Transform, trn_Mercenary_Select, trn_Mercenary_Unlock, trn_Mercenary_Buy, trn_Mercenary_Activation,
          trn_Mercenary_Employ);
    BOUND(UILabel, lbl_Mercenary_Name, lbl_Mercenary_Level, lbl_Mercenary_Unlock, lbl_Mercenary_Buy,
          lbl_Mercenary_Employ);
    BOUND(UIButton, btn_Mercenary_Select, btn_Mercenary_Buy);
    BOUND(UITexture, txr_Mercenary_Portrait);
    SUB(UI_Common_Notice, m_pCommon_Notice);

public:
    void SetMercenaryInfo(const MercenaryInfo& info, bool bTheSelected) {
        // Set first: the lookups and the tests below all go by this index.
        m_nInfoIdx = info.nIdx;
        const auto shown = m_SelectedMercenaryData(), mine = m_HaveMercenaryData();
        SetTexts({{lbl_Mercenary_Buy, Say::UnlockCompanion},
                  {lbl_Mercenary_Employ, Say::CompanionWithYou},
                  {lbl_Mercenary_Unlock, Say::NotMetYet}});
        SetLabelText(lbl_Mercenary_Name, shown.szName());
        SetLabelText(lbl_Mercenary_Level, Lang(Say::CompanionLevel, mine.nLevel()));
        SetTexture(txr_Mercenary_Portrait, shown.szIconName());
        SetActive(trn_Mercenary_Select, bTheSelected);
        // Just one of three holds: locked, owned, or ready to open. One with 10 of 10 pieces who
        // is not yet open is neither locked nor owned, and the buy part shows.
        SetActive(trn_Mercenary_Unlock, IsLocked());
        SetActive(trn_Mercenary_Activation, IsOwned());
        SetActive(trn_Mercenary_Buy, !IsLocked() && !IsOwned());
        SetActive(trn_Mercenary_Employ, mine.isEquipped());
        m_pCommon_Notice->SetDot(K7DAzi::Util::IsMercenaryNoti(info));
    }

private:
    void InitSetting() override {
        SetButtonEvent(btn_Mercenary_Select, [this] { UI_Mercenary_Popup::Instance()->Select(m_nInfoIdx); });
        SetButtonEvent(btn_Mercenary_Buy, [this] { Promote(); });
    }
};

WINDOW(UI_Mercenary_ListItem)
WINDOW(UI_Mercenary_Popup)

void UI_Mercenary_Popup::FrameWorkInit() {
    SetTitle(Say::Companions);
    m_pMercenary_Tip->Set(Say::Companions, Say::TipCompanions);
    m_pMyResources_Ghem->SetShowResources(ENUM_MY_RESOURCES::Ghem);
    m_pMyResources_Cash->SetShowResources(ENUM_MY_RESOURCES::Cash);
}

void UI_Mercenary_Popup::OnShow() {
    if (!K7DAziMgr::pPCInfo()) return;
    const auto all = K7DAzi::Util::GetMercenarySortedSheet();
    if (all.empty()) return;
    Select(all.front()->nIdx);
    // Comes after Select, which turns to the page of the first one and would undo this turn.
    const auto news = std::ranges::find_if(all, [](auto* pInfo) { return K7DAzi::Util::IsMercenaryNoti(*pInfo); });
    if (news != all.end()) TurnTo((*news)->nIdx); // whose dot led here
}

void UI_Mercenary_Popup::Select(int32_t nTheInfoIdx) {
    using enum ITEM_EQUIPPOS;
    auto& my = *K7DAziMgr::pUserData();
    const auto mine = my.TryGetMercenaryData(m_nSelectedInfoIdx = nTheInfoIdx);
    for (auto nPos : {MERCENARY1, MERCENARY2, MERCENARY3}) {
        if (!mine || !mine.IsOpen() || mine.isEquipped()) break;
        // The first empty place is the one tried, whatever the answer: with the first taken and
        // the second empty, MERCENARY2 is asked for and the third is left alone.
        if (K7DAziMgr::GetEquippedItem<_MercenaryItemInfo>(nPos)) continue;
        K7DAziMgr::pRequest()->ReqVDLMercenaryEquip(nTheInfoIdx, nPos); // refused where the place is not bought
        if (auto* pHero = Unit_MainPlayer::Instance()) pHero->LoadMercenary();
        break;
    }
    // Looked up after the request, as the order of the list may have changed with it.
    TurnTo(nTheInfoIdx);
    Post<_Msg4Client_VDL_Select_MercenarySlot>([&](auto& msg) {
        msg.m_SelectedMercenaryData = MercenaryData::Create(nTheInfoIdx);
        msg.m_HaveMercenaryData = mine;
        msg.m_MercenaryInfo = msg.m_SelectedMercenaryData.infoMercenary;
    });
}

void UI_Mercenary_Popup::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsShow) return;
    auto* pPurchase = As<SM_K7_Req_ShopBuy>(pThePacket);
    // Choosing again takes along a mercenary just bought. Select posts a different message, so
    // this does not run in a circle.
    if ((pPurchase && pPurchase->nErrCode == ERRCODE::SUCCESS) || As<_Msg4Client_UI_MercenaryUI_Reflesh>(pThePacket))
        Select(m_nSelectedInfoIdx);
    if (IsNewsOfPlayer(pThePacket) || As<_Msg4Client_VDL_Select_MercenarySlot>(pThePacket)) m_bNeedRefresh = true;
}

// One who was bought or taken along moves to the front of the list.
void UI_Mercenary_Popup::TurnTo(int32_t nTheInfoIdx) {
    const auto all = K7DAzi::Util::GetMercenarySortedSheet();
    // Whole division gives a page counted from 0: with five rows, place 7 is on page 1.
    const auto nPlace = std::ranges::find(all, nTheInfoIdx, &MercenaryInfo::nIdx) - all.begin();
    m_pFrameWork_PageButton->SetNowPage(int32_t(nPlace / std::ssize(m_lstMercenary_ListItemz)), false);
}

void UI_Mercenary_Popup::UpdateView_Main() {
    if (!K7DAziMgr::pPCInfo()) return;
    m_pFrameWork_PageButton->Fill(
        m_lstMercenary_ListItemz, K7DAzi::Util::GetMercenarySortedSheet(),
        [&](auto& row, auto* pInfo) { row.SetMercenaryInfo(*pInfo, pInfo->nIdx == m_nSelectedInfoIdx); });
    auto* pModel = MercenaryData::Create(m_nSelectedInfoIdx).infoAirplane;
    m_pMercenary_RTT->SetModel(pModel ? std::string(pModel->szModelFileName) : "");
}
}
