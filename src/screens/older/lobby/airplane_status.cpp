/*
 * Shows an airplane's class, gauges and arms. The SetAirplane overloads store a table row and the
 * player's plane, then refresh, and UpdateView_Main draws from both.
 */
#include "airplane_status.h"
#include "app/k7dazi_mgr.h"
#include "tables/airplanes.h"
#include "texts/town.h"

namespace KVR7 {
WINDOW(UI_Airplane_Status)

void UI_Airplane_Status::SetAirplane(int32_t nTheAirplaneInfoIdx) {
    // An empty PlaneData goes along, so nothing of a plane shown before remains.
    SetAirplane(Infoz<AirplaneInfo>(nTheAirplaneInfoIdx), PlaneData());
}
void UI_Airplane_Status::SetAirplane(const AirplaneInfo* pTheRow, const PlaneData& plane) {
    // The given row wins over the plane's own; only if both are null does the view hide.
    m_pAirplaneInfo = pTheRow ? pTheRow : plane.infoAirplane;
    m_pPlaneData = plane;
    RefreshUI(true);
}

void UI_Airplane_Status::UpdateView_Main() {
    if (!m_pAirplaneInfo) return Hide();
    auto& row = *m_pAirplaneInfo;
    m_pPlane_Gauges->Set(PlaneStats(&row, m_pPlaneData.planeInfo.get()));
    SetLabelText(lbl_Airplane_ClassType, K7DAziMgr::GetAirplaneTypeString(&row));

    constexpr auto has = [](bool bHas) { return Lang(bHas ? Say::Yes : Say::No); };
    constexpr auto count = [](int32_t n) { return n >= 1 ? Lang(Say::HeroSlotCount, n) : Lang(Say::No); };
    for (size_t i = 0; int32_t nTextIdx : {Say::SlotWeapon, Say::SlotSecondWeapon, Say::SlotOffHand, Say::SlotHoming,
                                           Say::SlotThrown, Say::SlotFire, Say::SlotArmour})
        SetTexts({{m_lstEquip_Textz[i++], nTextIdx}});
    // Same order as the captions above: value 0 belongs to SlotWeapon. A count of 0 reads as No, 2
    // as the text with its number.
    for (size_t i = 0; auto& szValue : {count(row.nMachineGunCount), count(row.nBackGunCount), has(row.bIsCannon),
                                        has(row.bIsMissile), has(row.bIsRocket), has(row.bIsBomb)})
        SetLabelText(m_lstEquip_Valuez[i++], szValue);
}
}
