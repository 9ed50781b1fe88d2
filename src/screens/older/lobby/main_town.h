// The town from above, for buttons that sit on its buildings. No scene places it.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

// Flies each target along the path of its number. Its templates: UI_Object_Airborn, _Airplane and _AirplaneShadow.
class UI_Object_Flying : public UI_Base {
    BOUND_LIST(Transform, m_lstPathz, "trn_Path0..3");
    BOUND_LIST(Transform, m_lstTargetz, "trn_Target0..3");
    Routine Initialize() override;
};

class UI_Main_Town : public UI_Base {
    BOUND(Transform, trn_Main_Town_Camera, trn_Airborn, trn_Airplane, trn_AirplaneShadow);
    BOUND_LIST(Transform, m_lstBtnPositionz,
               "trn_BtnPosition_Hangar_00 trn_BtnPosition_Shop_01 trn_BtnPosition_AirField_02 "
               "trn_BtnPosition_WeaponLab_03 trn_BtnPosition_Wing_04 trn_BtnPosition_Quest_05 "
               "trn_BtnPosition_OperationBase_06 trn_BtnPosition_Traifficker_07");

public:
    static UI_Main_Town* Load();
    enum Building { Hangar, Shop, AirField, WeaponLab, Wing, Quest, OperationBase, Traifficker };
    vec3 GetButtonPosition(Building nWhich) const { return GetButtonPosition(m_lstBtnPositionz[nWhich]->Position()); }
    vec3 GetButtonPosition(vec3 vThePosition) const; // among the windows; what is out of view lies on their edge
    float m_fScreenRatio = 0;                        // height by width

private:
    Routine Initialize() override;
};
}
