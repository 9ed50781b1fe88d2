/*
 * Adds up an airplane's four values from its table row and its remodels, then shows them as
 * gauges. Base and bonus stay apart in PlaneStats, because a gauge takes both the plain value and
 * the sum.
 */
#include "plane_gauges.h"
#include "tables/airplanes.h"
#include "tables/infoz_mgr.h"

namespace KVR7 {
WINDOW(UI_Plane_Gauges)

PlaneStats::PlaneStats(const AirplaneInfo* pRow, const _PlaneItemInfo* pTheRemodelled) {
    if (pRow) {
        ATK = {pRow->nTreeAttack};
        DEF = {pRow->nTreeHP};
        SPIN = {pRow->nTreeTurning};
        SPEED = {pRow->nTreeSpeed};
    }
    // Without a row the bases stay 0, but remodels still count. Empty slots and remodels missing
    // from the table add nothing.
    if (!pTheRemodelled) return;
    for (auto& [nSlot, pSlot] : pTheRemodelled->PlaneRemodelSlotz)
        if (auto* pRemodel = pSlot ? Sheet<AirplaneRemodelInfo>().Find(pSlot->nPlaneRemodelInfoIdx) : nullptr)
            Add(*pRemodel);
}
void PlaneStats::Add(const AirplaneRemodelInfo& remodel) {
    ATK.nBonus += remodel.nPlusTreePower;
    DEF.nBonus += remodel.nPlusTreeGuard;
    SPIN.nBonus += remodel.nPlusTreeTurning;
    SPEED.nBonus += remodel.nPlusTreeSpeed;
}
void PlaneStats::Stat::ShowOn(UI_FrameWork_Gauge& gauge) const {
    constexpr float kShareOfPoint = 0.07f;
    // A base of 100 with a bonus of 20 gives 7 and 8.4.
    gauge.SetGaugeValue(float(nBase) * kShareOfPoint, float(nBase + nBonus) * kShareOfPoint);
}

void UI_Plane_Gauges::Set(const PlaneStats& stats) {
    stats.ATK.ShowOn(*m_pFrameWork_Gauge_ATK);
    stats.DEF.ShowOn(*m_pFrameWork_Gauge_DEF);
    stats.SPIN.ShowOn(*m_pFrameWork_Gauge_SPIN);
    stats.SPEED.ShowOn(*m_pFrameWork_Gauge_SPEED);
}
void UI_Plane_Gauges::UpdateView_Main() {
    // The names are bound by place, so m_nCaptionz must keep the order attack, defence, spin,
    // speed.
    auto [nATK, nDEF, nSPIN, nSPEED] = m_nCaptionz;
    SetTexts({{lbl_Status_ATK, nATK}, {lbl_Status_DEF, nDEF}, {lbl_Status_SPIN, nSPIN}, {lbl_Status_SPEED, nSPEED}});
}
}
