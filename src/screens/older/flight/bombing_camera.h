// A second camera with a picture of its own, for an inset. It draws while this is shown.
#pragma once
#include "ui/ui_base.h"

namespace engine {
class Camera;
}

namespace KVR7 {

class Object_InGame_Camera_Bombing : public UI_Base {
    BOUND(Transform, trn_Bombing_Camera);

public:
    Camera* m_Camera() const; // null until it is ready

private:
    void InitSetting() override;
};
}
