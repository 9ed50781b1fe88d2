/*
 * Keeps the model views of the factory in step with the airplane that is selected. The factory
 * view takes its airplane from the selection message and redraws later, through m_bNeedRefresh;
 * the upgrade view is handed a PlaneData and draws at once. Both end in Draw(), which settles the
 * model, while two flags in the base class mark whether model and decal are out of date. When the
 * upgrade view is switched off, it posts a message that brings the factory view back.
 */
#include "landing_views.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/messages/windows.h"
#include "records/item_messages.h"
#include "tables/airplanes.h"
#include "ui/resource_mgr.h"

namespace KVR7 {
WINDOW(UI_AirplaneStorage_Factory_RTT)
WINDOW(UI_AirplaneStorage_Upgrade_RTT)

void UI_BaseLandingView::Draw(const AirplaneInfo* pRow) {
    const std::string szFigure = pRow ? std::string(pRow->szModelFileName) : "";
    SetModel(!szFigure.empty() && ResourceMgr::GetResource(szFigure, false) ? szFigure : "");
}
void UI_BaseLandingView::SetViewState(bool bTheValue) {
    UI_ModelView::SetViewState(bTheValue);
    if (m_bIsReady) SetActive(bTheValue);
}
void UI_BaseLandingView::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Req_ItemEquip>(pThePacket)) m_bRefreshDecal = m_bNeedRefresh = true;
}

void UI_AirplaneStorage_Factory_RTT::DoMsg(const BasePacket* pThePacket) {
    UI_BaseLandingView::DoMsg(pThePacket);
    // Enabling concerns only the view that is named, disabling all but that one. True with its own
    // name gives true == true and shows it; false with another's name gives false == false and
    // hides it; the two mixed cases change nothing.
    if (auto* p = As<_Msg4Client_RTT_SetActive>(pThePacket); p && m_bIsReady && !p->szRTTName.empty())
        if (p->bIsEnable == (p->szRTTName == GetGameObject().name)) SetActive(p->bIsEnable);
    if (auto* p = As<_Msg4Client_AirplaneStorage_Factory_SelectListItem>(pThePacket))
        if (!m_pAirplaneInfo || m_pAirplaneInfo != p->pAirplaneInfo) {
            SetAirplane(p->pAirplaneInfo);
            m_bNeedRefresh = true;
        }
}
void UI_AirplaneStorage_Factory_RTT::UpdateView_Main() {
    if (!m_pAirplaneInfo) SetAirplane(K7DAziMgr::GetMyPlane(-1).infoAirplane);
    Draw(m_pAirplaneInfo);
}
void UI_AirplaneStorage_Factory_RTT::SetAirplane(const AirplaneInfo* pRow) {
    m_pAirplaneInfo = pRow;
    m_bRefreshModel = m_bRefreshDecal = true;
}

void UI_AirplaneStorage_Upgrade_RTT::SetViewState(bool bTheValue) {
    UI_BaseLandingView::SetViewState(bTheValue);
    if (!m_bIsReady) return;
    Post<_Msg4Client_RTT_SetActive>([&](auto& msg) {
        msg.bIsEnable = !bTheValue;
        msg.szRTTName = bTheValue ? "" : "UI_AirplaneStorage_Factory_RTT";
    });
}
void UI_AirplaneStorage_Upgrade_RTT::SetPlaneData(const PlaneData& plane) {
    // Must be compared before m_pPlaneData is overwritten below. The same airplane with changed
    // data keeps its model and renews the decal only.
    m_bRefreshModel = !plane || plane.nInfoIdx() != m_pPlaneData.nInfoIdx();
    m_bRefreshDecal = true;
    m_pPlaneData = plane;
    Draw(plane.infoAirplane);
}
}
