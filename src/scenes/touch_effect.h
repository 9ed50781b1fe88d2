// What answers every touch, over all windows: sparks, or in the open battle a light that flies to the guardian and
// charges it.
#pragma once
#include "ui/popup.h"

namespace KVR7 {

class UI_Common_TouchEffect : public UI_BaseSingleObject<UI_Common_TouchEffect> {
    BOUND(Transform, trn_Effect_Spark, trn_Effect_Circle);

public:
    static void Load(); // once, when the game begins
    void LateUpdate() override;

private:
    Routine Initialize() override;
    void OnTouch(vec3 at);
    void Fly();

    struct Light {
        Ref<GameObject> pObject;
        double fFxTick; // game time before which it does not count as arrived
    };
    std::vector<Light> m_lstFXz;
    double m_fLastGodPowerClickTime = -1;
};
}
