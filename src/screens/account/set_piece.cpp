/*
 * Loads a template as a scene of its own, plays its clips and has its cameras draw into a texture
 * as large as the screen. DoAnimation drives it: Build puts the scene together, then FitTexture
 * and FollowTheSun run each frame until no clip plays or the scene is gone. All of them work on
 * trn_Intro_Animation, which must be set before the last two are called. OnHide destroys the scene
 * and resets the world's sky and fog, and Build calls it first, so a new scene replaces the old
 * one.
 */
#include "set_piece.h"
#include "engine/drawing/stage.h"
#include "engine/motion/animation.h"
#include "ui/resource_mgr.h"

namespace KVR7 {
WINDOW(UI_Intro_Scene_RTT)

Routine UI_Intro_Scene_RTT::DoAnimation(std::string szTemplate) {
    Build(szTemplate);
    if (!trn_Intro_Animation) co_return;
    for (auto* pClip : trn_Intro_Animation->GetInChildren<ClipPlayer>()) pClip->Play();
    // The scene may be hidden during the wait for the next frame, so the loop tests
    // trn_Intro_Animation again before it asks for clips. A template without clips still gets one
    // frame.
    do {
        FitTexture();
        FollowTheSun();
        co_await NextFrame();
    } while (trn_Intro_Animation
             && std::ranges::any_of(trn_Intro_Animation->GetInChildren<ClipPlayer>(), &ClipPlayer::IsPlaying));
}

void UI_Intro_Scene_RTT::Build(const std::string& szTemplate) {
    OnHide();
    trn_Intro_Animation = ResourceMgr::LoadPrefab(nullptr, szTemplate);
    if (!trn_Intro_Animation) return;
    for (auto* pPlace : trn_Intro_Animation->GetInChildren<Transform>()) {
        const auto& szTag = pPlace->GetGameObject().tag;
        // A tag "A B" loads template A under the tagged object and sets the bool B on the
        // animators in it. With "A" alone the animators are left as they are.
        const auto words = Split(szTag, ' ');
        auto* pActor = szTag.empty() ? nullptr : ResourceMgr::LoadPrefab(pPlace, std::string(words[0]));
        if (!pActor) continue;
        if (auto* pMarker = pActor->transform.Find("Trn_InGame_Pointer")) pMarker->GetGameObject().SetActive(false);
        if (words.size() < 2) continue;
        for (auto* pAnimator : pActor->GetInChildren<Animator>()) pAnimator->SetBool(words[1], true);
    }
    // This comes after the loop, when the actors already hang below the scene. FitTexture makes
    // the cameras' mask from the same layer, so layer 5 would give 1 << 5 = 32.
    trn_Intro_Animation->SetLayer(GetWorld().Layer("Story"), true);
}

void UI_Intro_Scene_RTT::FitTexture() {
    auto& pTexture = m_pRenderTexture;
    // While the size still fits, nothing is done. A resized screen or a texture dropped by OnHide
    // leads to a new one, and then the cameras need it as their target again.
    if (pTexture && pTexture->width == m_nTextureWidth() && pTexture->height == m_nTextureHeight()) return;
    SettingRenderTexture();
    SetTexture(txr_Intro_Scene_RenderTexture, pTexture);
    for (auto* pCamera : trn_Intro_Animation->GetInChildren<Camera>()) {
        pCamera->target = pTexture;
        pCamera->cullingMask = 1u << trn_Intro_Animation->layer;
    }
}

// Clips can only move things. So where a set piece has a sun of its own, night falls as that sinks.
void UI_Intro_Scene_RTT::FollowTheSun() {
    auto* pSun = trn_Intro_Animation->transform.Find("Sun");
    if (!pSun) return;
    // The steeper the sunlight falls, the larger fDay is: a downward part of 0.6 or more gives 1
    // (dusk), 0.375 gives 0.5, and 0.15 or less gives 0 (night).
    const float fDay = std::clamp((-pSun->Forward().y - 0.15f) / 0.45f, 0.f, 1.f);
    auto between = [&](vec3 night, vec3 dusk) { return Color(glm::mix(night, dusk, fDay), 1); };
    const Color top = between({0.03f, 0.03f, 0.10f}, {0.12f, 0.09f, 0.26f}),
                horizon = between({0.16f, 0.14f, 0.32f}, {0.72f, 0.38f, 0.38f});
    auto& light = *pSun->GetGameObject().Get<Sunlight>();
    light.color = between({0.30f, 0.34f, 0.56f}, {1, 0.81f, 0.60f});
    light.ambient = between({0.24f, 0.24f, 0.42f}, {0.42f, 0.42f, 0.58f});
    auto& stage = Stage::Of(GetWorld());
    stage.sky = std::make_shared<Material>();
    stage.sky->sky = {top, horizon, horizon};
    stage.fog = {true, glm::mix(top, horizon, 0.5f), 26, 110};
}

void UI_Intro_Scene_RTT::OnHide() {
    if (!trn_Intro_Animation) return;
    trn_Intro_Animation->SetActive(false);
    // The member is already null when Destroy runs, and a DoAnimation that is still waiting ends
    // on finding it so.
    GetWorld().Destroy(std::exchange(trn_Intro_Animation, nullptr));
    m_pRenderTexture = nullptr;
    Stage::Of(GetWorld()).sky = nullptr;
    Stage::Of(GetWorld()).fog = {};
}
void UI_Intro_Scene_RTT::OnDestroy() {
    if (trn_Intro_Animation) GetWorld().Destroy(trn_Intro_Animation);
    UI_BaseRenderModel::OnDestroy();
}
}
