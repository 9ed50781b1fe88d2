/*
 * Makes sure that there is a camera under trn_Bombing_Camera, either one found there or a new one,
 * and gives it a black background and a picture of its own.
 */
#include "bombing_camera.h"
#include "engine/drawing/stage.h"

namespace KVR7 {

WINDOW(Object_InGame_Camera_Bombing)

Camera* Object_InGame_Camera_Bombing::m_Camera() const {
    const auto cameras = trn_Bombing_Camera->GetGameObject().GetInChildren<Camera>(true);
    return cameras.empty() ? nullptr : cameras[0];
}

void Object_InGame_Camera_Bombing::InitSetting() {
    auto& camera = m_Camera() ? *m_Camera() : trn_Bombing_Camera->GetGameObject().Add<Camera>();
    camera.background = Color(0, 0, 0, 1);
    camera.target = std::make_shared<Texture>(1, 1); // whoever shows it gives it a larger one
}
}
