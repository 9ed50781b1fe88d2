// What screens show of an airplane's strength: four values, each with what its remodels add.
#pragma once
#include "state/item_data.h"
#include "texts/town.h"
#include "ui/widgets/counters.h"

namespace InfozLib {
struct AirplaneRemodelInfo;
}

namespace KVR7 {

struct PlaneStats {
    struct Stat {
        int32_t nBase = 0, nBonus = 0;
        void ShowOn(UI_FrameWork_Gauge&) const;
    };
    Stat ATK, DEF, SPIN, SPEED;

    explicit PlaneStats(const AirplaneInfo*, const _PlaneItemInfo* pTheRemodelled = nullptr); // null: zero
    explicit PlaneStats(const PlaneData& plane) : PlaneStats(plane.infoAirplane, plane.planeInfo.get()) {}
    void Add(const AirplaneRemodelInfo&);
};

// The four as gauges, each behind its caption.
class UI_Plane_Gauges : public UI_Base {
    BOUND(UILabel, lbl_Status_ATK, lbl_Status_DEF, lbl_Status_SPIN, lbl_Status_SPEED);
    SUB(UI_FrameWork_Gauge, m_pFrameWork_Gauge_ATK);
    SUB(UI_FrameWork_Gauge, m_pFrameWork_Gauge_DEF);
    SUB(UI_FrameWork_Gauge, m_pFrameWork_Gauge_SPIN);
    SUB(UI_FrameWork_Gauge, m_pFrameWork_Gauge_SPEED);

public:
    std::array<int32_t, 4> m_nCaptionz{Say::GaugeAttack, Say::GaugeDefence, Say::GaugeNimbleness,
                                       Say::GaugePace}; // in the order above
    void Set(const PlaneStats&);

private:
    void UpdateView_Main() override;
};
}
