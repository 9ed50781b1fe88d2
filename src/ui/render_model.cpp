/*
 * Points the cameras below a window at one new texture of the window's size, and drops it on
 * destruction.
 */
#include "render_model.h"
#include "engine/drawing/stage.h"

namespace KVR7 {

void UI_BaseRenderModel::SettingRenderTexture() {
    m_pRenderTexture = std::make_shared<Texture>(m_nTextureWidth(), m_nTextureHeight());
    for (auto* pCamera : GetGameObject().GetInChildren<Camera>(true)) pCamera->target = m_pRenderTexture;
}
void UI_BaseRenderModel::OnDestroy() {
    m_pRenderTexture = nullptr;
    UI_Base::OnDestroy();
}
}
