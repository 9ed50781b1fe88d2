/*
 * Turns each new press of the pointer into an effect at that spot, and in the open battle into a
 * light that charges the guardian's skill. LateUpdate drives it all: it hands a press to OnTouch,
 * which replays the sparks or adds a light to m_lstFXz, and it calls Fly while that list holds
 * anything. The button the lights fly to is read afresh from the shared values in each frame, so
 * it may vanish while lights are still under way.
 */
#include "touch_effect.h"
#include "app/cool_time_mgr.h"
#include "app/value_mgr.h"
#include "battle/hud_role.h"
#include "core/clock.h"
#include "engine/drawing/particles.h"
#include "platform/ad_mgr.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_Common_TouchEffect)

void UI_Common_TouchEffect::Load() { ResourceMgr::LoadWindow<UI_Common_TouchEffect>(_UIMgr::GetTransform()); }
Routine UI_Common_TouchEffect::Initialize() {
    co_await UI_Base::Initialize();
    Show();
}

void UI_Common_TouchEffect::LateUpdate() {
    auto& world = GetWorld();
    auto* pInput = world.Service<Input>();
    auto* pCamera = UICamera::ForLayer(world, GetGameObject().layer);
    if (!m_bIsShow || !pInput || !pCamera) return;
    if (pInput->down) OnTouch({vec2(pCamera->ToWorld(pInput->pointer)), 0});
    // With a real frame of 0.02 s, a game step of up to 0.0002 s counts as standing still, zero
    // included.
    if (world.delta <= 0.01 * world.realDelta) // sparks also fade while the game stands still
        for (Transform* pEffect : {trn_Effect_Spark.get(), trn_Effect_Circle.get()})
            pEffect->GetGameObject().Get<ParticleSystem>()->Step(float(world.realDelta));
    if (!m_lstFXz.empty()) Fly();
}

void UI_Common_TouchEffect::OnTouch(vec3 at) {
    constexpr double kShortestFlight = 2;
    auto& values = *_gValueMgr::Instance();
    values.m_fScreenClickTime = Clock::GameTime();
    if (auto* pAds = AdMobMgr::Instance(); pAds && pAds->m_bIsBannerShow) pAds->HideBannerAd();

    for (Transform* pEffect : {trn_Effect_Spark.get(), trn_Effect_Circle.get()}) pEffect->SetPosition(at);
    DoFx(trn_Effect_Circle);
    Transform* pButton = values.m_trnTarget4SpecialSkill; // the guardian's, who comes at a later stage
    // Without a button, with a hidden one or outside the plain battle view, a touch gives sparks
    // and charges nothing.
    if (!pButton || !pButton->GetGameObject().ActiveInHierarchy() || !values.m_bIsViewInGameBase())
        return DoFx(trn_Effect_Spark);
    if (auto* pLight = ResourceMgr::LoadPrefab(trn_Effect_Spark->Parent(), "GodPower_FX")) {
        pLight->name = "GodPower_FX";
        pLight->transform.SetPosition(at);
        DoFx(&pLight->transform);
        m_lstFXz.push_back({pLight, Clock::GameTime() + kShortestFlight});
    }
}

void UI_Common_TouchEffect::Fly() {
    constexpr float kNear = 0.2f; // in halves of the screen's height
    constexpr double kRest = 0.5; // seconds in which a second light gives nothing
    auto& world = GetWorld();
    Transform* pButton = _gValueMgr::Instance()->m_trnTarget4SpecialSkill; // the guardian's
    const bool bHasGoal = pButton;
    const vec3 goal(pButton ? vec2(pButton->Position()) : vec2(0), 0);
    const double fNow = Clock::GameTime();
    bool bCharged = false;
    // The test also destroys the object, so that entry and object go together and no later frame
    // moves a light that is gone.
    std::erase_if(m_lstFXz, [&](const Light& light) {
        auto& place = light.pObject->transform;
        // At a step of 0.02 s a light covers 2% of what is left, so it slows as it nears; the cap
        // at 1 keeps a long frame from carrying it past the goal.
        place.SetPosition(glm::mix(place.Position(), goal, std::min(float(world.delta), 1.f)));
        const bool bArrived = glm::length(place.Position() - goal) < kNear && light.fFxTick < fNow;
        if (bHasGoal && !bArrived) return false;
        bCharged |= bHasGoal; // without a battle it only goes out
        world.Destroy(light.pObject);
        return true;
    });
    // Lights that arrive in the same frame count once, and one that comes 0.3 s after the last
    // charge is used up for nothing.
    if (!bCharged || fNow - m_fLastGodPowerClickTime <= kRest) return;
    m_fLastGodPowerClickTime = fNow;
    _CoolTimeMgr::Instance()->SubtractCoolTime(UI_BaseInGameHud::m_szCoolTime_SpecialSkill_Gauge, 1);
}
}
