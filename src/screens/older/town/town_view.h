// The square itself, drawn into a texture: the cameras that follow the player, the balloons, and what a tap meets.
#pragma once
#include "engine/drawing/stage.h"
#include "town.h"
#include "ui/render_model.h"

namespace KVR7 {
class UI_Object_GloryBallon;

class UI_AirField_Base_RTT : public UI_BaseRenderModel {
    BOUND(Transform, trn_Camera, trn_AirField_Camera_BG, trn_AirField_Camera_Player, trn_MovePointer,
          trn_Object_GloryBallon_Axis, trn_Object_GloryBallon_Allies);

public:
    bool m_bUserInfoView = false; // a profile is open
    Camera* GetPlayerCamera() const { return m_pModel_Camera; }
    void ShowOn(UITexture*); // from now on, also when the screen changes its size

    void SetViewState(bool) override;
    void Update() override;
    void OnDestroy() override;

private:
    int32_t m_nTextureWidth() const override { return int32_t(GetWorld().screen.x); }
    int32_t m_nTextureHeight() const override { return int32_t(GetWorld().screen.y); }
    Routine Initialize() override;
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    UI_Object_GloryBallon* LoadBalloon(Transform*, const char* szTemplate, NATION);
    UI_Object_GloryBallon* MyBalloon() const;
    void SetRenderSetting();
    void PutSkyBack();
    void FitTexture();
    void PlaceCameras(float z);
    void Touch(vec2 vViewport);
    void TouchMyBalloon();

    static constexpr float kCameraReach = 100; // along z, to both sides
    Ref<Camera> m_pModel_Camera;
    Ref<UITexture> m_pPicture;
    Ref<UI_Object_GloryBallon> m_pGloryBallon_Axis, m_pGloryBallon_Allies;
    std::optional<MaterialPtr> m_skyBefore; // while the town's is up
    vec3 m_vCameraTargetPos = kZero;
    bool m_bInitPosition = false;
};
}
