// A scene that plays by itself, in a picture as large as the screen. Its template (assets/objects/story.json) brings
// its camera and its clips; each object with a tag gets the template that the tag names, and the state behind that.
#pragma once
#include "ui/render_model.h"

namespace KVR7 {

class UI_Intro_Scene_RTT : public UI_BaseRenderModel {
    BOUND(UITexture, txr_Intro_Scene_RenderTexture);

public:
    Routine DoAnimation(std::string szTemplate); // from its beginning until all its clips have ended
    void OnDestroy() override;

private:
    int32_t m_nTextureWidth() const override { return int32_t(GetWorld().screen.x); }
    int32_t m_nTextureHeight() const override { return int32_t(GetWorld().screen.y); }
    void Build(const std::string& szTemplate);
    void FitTexture();
    void FollowTheSun();
    void OnHide() override;
    Ref<GameObject> trn_Intro_Animation;
};
}
