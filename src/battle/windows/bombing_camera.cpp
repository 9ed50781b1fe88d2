// A second camera with a picture of its own, for an inset.
#include "engine/drawing/stage.h"
#include "ui/ui_base.h"

namespace KVR7 {

class Object_InGame_Camera_Bombing : public UI_Base {
    BOUND(Transform, trn_Bombing_Camera);

    void InitSetting() override {
        auto& holder = trn_Bombing_Camera->GetGameObject();
        const auto cameras = holder.GetInChildren<Camera>(true);
        auto& camera = cameras.empty() ? holder.Add<Camera>() : *cameras[0];
        camera.background = Color(0, 0, 0, 1);
        camera.target = std::make_shared<Texture>(1, 1); // whoever shows it gives it a larger one
    }
};

WINDOW(Object_InGame_Camera_Bombing)
}
