// Another way to move an airplane over the square: it eases towards what lies ahead, and curves to what lies behind.
#pragma once
#include "battle/models.h"
#include "curve.h"

namespace KVR7 {

class AirField_User_Infoz : public Custom_Behaviour {
public:
    Ref<Model_Airplane_Flying> model_Air;
    vec3 vecTargetPosition = kZero;
    float m_fAirplanNormalSpeed = 2;    // share of the way that is left, in a second
    float m_fAirplanBezierSpeed = 0.3f; // share of the curve
    bool m_bAirplaneNormalMove = false, m_bAirplaneBezierMove = false;

    Routine Set_Airplane_Model();
    void MoveStart(vec3 vecPos); // in place of the move that runs
    void SetAirPlanePostion(vec3 vecPos) { position(vecPos); }
    void SetGradYPos(float fGy) { m_fGrid_PosY = fGy; }
    void Update() override;

private:
    BezierCurve m_AirBezierspling;
    float m_fBezierValue = 0, m_fGrid_PosY = 0;
};
}
