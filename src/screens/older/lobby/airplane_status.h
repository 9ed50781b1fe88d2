// What an airplane is made of: class, strength and arms. No screen places it.
#pragma once
#include "screens/older/common/plane_gauges.h"
#include "texts/town.h"

namespace KVR7 {

class UI_Airplane_Status : public UI_Base {
    BOUND(UILabel, lbl_Airplane_ClassType);
    BOUND_LIST(UILabel, m_lstEquip_Textz, "lbl_Equip_Text1..7");
    BOUND_LIST(UILabel, m_lstEquip_Valuez, "lbl_Equip_Value1..6"); // the armour has none
    SUB(UI_Plane_Gauges, m_pPlane_Gauges);

public:
    void SetAirplane(int32_t nTheAirplaneInfoIdx);
    void SetAirplane(const PlaneData& plane) { SetAirplane(plane.infoAirplane, plane); }
    void SetAirplane(const AirplaneInfo*, const PlaneData&); // without a row it hides

private:
    void FrameWorkInit() override {
        m_pPlane_Gauges->m_nCaptionz = {Say::HeroGaugeAttack, Say::HeroGaugeLife, Say::HeroGaugeNimbleness,
                                        Say::HeroGaugePace};
    }
    void UpdateView_Main() override;
    const AirplaneInfo* m_pAirplaneInfo = nullptr;
    PlaneData m_pPlaneData;
};
}
