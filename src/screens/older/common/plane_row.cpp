/*
 * Lists the player's usable airplanes and draws them as cards and rows. A row keeps a PlaneData
 * from SetData and passes its table entry to the card when it redraws. A tap sends the equip
 * request and posts the selection; the mark for the plane in use is worked out anew in
 * UpdateView_Main, after one of two messages has flagged the row for a refresh.
 */
#include "plane_row.h"
#include "app/debug_ex.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "records/item_messages.h"
#include "state/user_data.h"
#include "tables/airplanes.h"

namespace KVR7 {
WINDOW(UI_Plane_Card)
WINDOW(UI_Bottom_AirplaneList_ListItem)

std::string AirplaneName(const AirplaneInfo* pTheInfo) { return pTheInfo ? Lang(pTheInfo->nAirplaneNameIdx) : ""; }

std::vector<PlaneData> MyReadyPlanes() {
    std::vector<PlaneData> planes;
    // Without user data the result is an empty list.
    if (auto* pMy = K7DAziMgr::pUserData())
        for (auto& [nDBIdx, pPlane] : pMy->planedic)
            if (PlaneData plane(pPlane); plane.isOk()) planes.push_back(plane);
    return planes;
}
bool IsEquippedPlane(const PlaneData& plane) {
    auto* pMe = K7DAziMgr::pPCInfo();
    const auto pEquipped = pMe ? pMe->equippedPlaneItem() : nullptr;
    // False as well when the given plane is empty or none is equipped.
    return plane && pEquipped && pEquipped->nDBIdx == plane.nDBIdx();
}

std::string UI_Plane_Card::GetFlagSpriteName(const AirplaneInfo* pRow) {
    static constexpr std::pair<bool AirplaneInfo::*, const char*> kFlags[] = {
        {&AirplaneInfo::bIsUK, "Flag_UK"},        {&AirplaneInfo::bIsUSA, "Flag_USA"},
        {&AirplaneInfo::bIsUSSR, "Flag_USSR"},    {&AirplaneInfo::bIsGER, "Flag_Germany"},
        {&AirplaneInfo::bIsJPN, "Flag_Japan"},    {&AirplaneInfo::bIsITA, "Flag_Italy"},
        {&AirplaneInfo::bIsFrance, "Flag_France"}};
    if (!pRow) return {};
    // The first flag that is set wins, so the order of the table decides for a row with several.
    // With none set, the player's side gives the flag, and "" is left if he has no side.
    for (auto [bIsOf, szFlag] : kFlags)
        if (pRow->*bIsOf) return szFlag;
    return K7DAziMgr::bIsAxis() ? "Flag_Axis" : K7DAziMgr::bIsAlli() ? "Flag_Allies" : "";
}
void UI_Plane_Card::Set(const AirplaneInfo* pRow, bool bIsOwned, bool bIsBoarded) {
    const std::string szFlag = GetFlagSpriteName(pRow);
    SetLabelText(lbl_Airplane_Class, K7DAziMgr::GetAirplaneTypeString(pRow));
    SetLabelText(lbl_Airplane_Name, AirplaneName(pRow));
    // A plane that isn't owned gets the picture with the suffix, such as "Flag_UK_disable". An
    // empty name stays empty, as the suffix alone would no longer mean "no flag".
    SetTexture(txr_ListItem_Flag, bIsOwned || szFlag.empty() ? szFlag : szFlag + "_disable");
    SetTexture(txr_ListItem_AirplaneIcon, K7DAziMgr::GetAirplaneIconPath(pRow));
    SetTexture(txr_ListItem_BoardingIcon, bIsBoarded ? "Icon_Boarding" : "");
}

void UI_Bottom_AirplaneList_ListItem::InitSetting() {
    SetButtonEvent(btn_Bottom_AirplaneList_ListItem, [this] {
        // An empty row or the plane already equipped sends neither the request nor the selection.
        if (!m_pPlaneData || IsEquippedPlane(m_pPlaneData)) return;
        _MsgMgr::ReqPlaneEquip(m_pPlaneData.nDBIdx());
        // Posted right after the request, without waiting for its answer.
        Post<_Msg4Client_AirplaneStorage_Factory_SelectListItem>([&](auto& msg) {
            msg.pAirplaneInfo = m_pPlaneData.infoAirplane;
            msg.pPlaneData = m_pPlaneData;
        });
    });
}
void UI_Bottom_AirplaneList_ListItem::SetData(const PlaneData& plane) {
    // Stored before the check, so an empty plane replaces the old one and a later tap does
    // nothing.
    m_pPlaneData = plane;
    if (!plane) return DebugEx::LogError("ERR~~!! UI_Bottom_AirplaneList_ListItem m_pPlaneData == null");
    Show();
    RefreshUI();
}
void UI_Bottom_AirplaneList_ListItem::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Req_PlaneEquip>(pThePacket) || As<_Msg4Lobby_ChangePlane>(pThePacket)) m_bNeedRefresh = true;
}
void UI_Bottom_AirplaneList_ListItem::UpdateView_Main() {
    const bool bInUse = m_pPlaneData && m_pPlaneData.nInfoIdx() == K7DAziMgr::GetMyPlane(-1).nInfoIdx();
    SetActive(trn_AirplaneTree_ListItem_Select, bInUse);
    // These rows hold owned planes, hence the fixed true: the flag never gets its "_disable" form
    // here.
    m_pPlane_Card->Set(m_pPlaneData.infoAirplane, true, bInUse);
}
}
