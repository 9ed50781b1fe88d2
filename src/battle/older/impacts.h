// Where things end in the air combat: the ground, and what is seen of a crash. Effects come from the battle's pool and
// return to it by themselves.
#pragma once
#include "engine/motion/bodies.h"
#include "ui/render_model.h"

namespace KVR7 {
class Unit_Base;

RayHit FindGround(const Ray&, float fReach);
enum class Surface { Other = -1, Ground, Water };
Surface SurfaceOf(const RayHit& ground);

bool ShowSplash(Surface, vec3 place); // with its sound. False: there is no such effect
void ShowExplosion(const Unit_Base&); // its own or a plane's, with the sound of its fall

class Effect_Explosion : public ScriptMatching { // beside the clip that it plays, if there is one
public:
    Ref<Transform> m_pExplosion; // all of it, as it came from the pool
    void ActiveEffect();         // for 10 seconds
    void CallTrigger();          // an event of this name in the clip ends it earlier
    void OnAnimationEvent(const AnimationEvent&) override;
};

class EffectBase : public ScriptMatching { // one look on land and one on water
    BOUND(Transform, trn_Ground, trn_Water);

public:
    void ActiveEffect(Surface nTheType);
    virtual float m_fEffectLife() const = 0; // seconds
};
class Effect_GroundSplash : public EffectBase {
    float m_fEffectLife() const override { return 2; }
};
class Effect_GroundDust : public EffectBase {
    float m_fEffectLife() const override { return 3; }
};

class BrokenAirplane : public Component { // clears a wreck away
public:
    static constexpr float LIVE_TICK = 30; // seconds
    void SetStartPos(vec3, Transform* trnTheBrokenObj);
    void Update() override;

private:
    double m_fStartTick = 0;
    Ref<Transform> m_trnBorkenObj;
};

// What projectiles ask of the inset that shows where they struck, which lives in a folder above.
class UI_BaseBombingView : public UI_BaseRenderModel {
public:
    virtual void StartShowMain(vec3 v3ThePos, bool bIsBomb) = 0;
};
}
