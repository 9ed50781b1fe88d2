// The balloon of one side, which floats in the town and also draws itself into a texture.
#pragma once
#include "ui/render_model.h"

namespace KVR7 {

// ResourceMgr::LoadPrefab<UI_Object_GloryBallon>(place, "UI_Object_GloryBallon_Axis"), or "..._Allies".
class UI_Object_GloryBallon : public UI_BaseRenderModel {
public:
    void SetNationCode(int32_t nTheNationCode) { m_nNationCode = nTheNationCode; }
    int32_t GetNationCode() const { return m_nNationCode; }
    void Awake() override { // before its camera sees the screen
        UI_BaseRenderModel::Awake();
        SettingRenderTexture();
    }

private:
    int32_t m_nTextureWidth() const override { return 230; }
    int32_t m_nTextureHeight() const override { return 230; }
    int32_t m_nNationCode = 0;
};
}
