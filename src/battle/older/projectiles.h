// What launchers fire. A projectile comes from the battle's pool, flies, looks for the other team, and goes back by itself.
// Only the hero's hits are reported to the room. The numbers of all kinds stand in one table (projectiles.cpp).
//
//     WeaponBase
//       GunshotBase   ends at the first unit that it meets: Bullet, BackgunBullet, Cannon
//       Explosive     hits all around its explosion: Rocket, Missile, Bomb, Airmine, Torpedo
#pragma once
#include "battle/scene_in_game.h"
#include "core/enums.h"
#include "impacts.h"
#include <array>

namespace KVR7 {

enum class WeaponState : int32_t { None = -1, Shot, Explosion };

class WeaponBase : public ScriptMatching {
public:
    virtual void Fire(Unit_Base* pTheAttacker); // from where it stands, the way it faces. A new one needs a moment
    void Update() override;

    float m_fSpeed() const;
    virtual float m_fHitRange() const { return Reduced(m_kind.m_fHitRange); }
    virtual float m_fExplosionRange() const { return Reduced(m_kind.m_fExplosionRange); }
    int32_t m_nDamage() const; // drawn anew each time

    BOUND(Transform, trn_Projectile, trn_Effect); // what is seen in flight; of the explosion
    WeaponState m_nWeaponState = WeaponState::None;
    Ref<Unit_Base> m_pAttacker;
    int32_t m_nSkillInfoIdx = -1; // on whose behalf it was fired
    int32_t m_nDamageBase = 0;
    float m_fAdditionalSpeed = 0;
    bool m_bIsReady = false;

protected:
    struct Kind {
        WeaponKind nKind;
        ITEM_EQUIPPOS m_nEquipPos;
        float m_fBaseSpeed, m_fMaxSpeed;
        float m_fLifeTime, m_fEffectTime; // seconds: of its flight at most; of its explosion
        float m_fHitRange, m_fExplosionRange;
        const float* pSplashWeight; // share of the damage at the rim of the explosion
    };
    explicit WeaponBase(WeaponKind);

    virtual void FrameMove_Shot() = 0;
    virtual void FrameMove_Explosion();
    virtual void CheckTarget(vec3 center, float fRange) = 0;
    virtual void GroundCrash(const RayHit&) = 0;
    virtual void Explode(bool bCrash) = 0; // false: its time is up, or it is a dud
    void BeginExplosion(bool bIsSeen = true);
    void Despawn();

    float dt() const { return float(GetWorld().delta); }
    void Advance(float fSpeed) { position(position() + forward() * fSpeed * dt()); }
    float GetSpeedFlown() const { return std::min(m_fSpeed(), m_kind.m_fMaxSpeed); }
    float Reduced(float fRange) const;

    float Widened(float fRange) const;                         // by the hero's equipment
    std::span<Ref<Collider>> Scan(vec3 center, float fRadius); // the other team's
    Unit_Base* Meet(Collider*);                                // null: it is no unit's, or was met before
    bool IsHeros() const;
    static bool RollCritical();
    void ReportHit(const Unit_Base& to, int32_t nDistance, bool bIsCritical) const;

    const Kind& m_kind;
    float m_fTimeChecker = 0; // seconds in its state

private:
    static constexpr float m_fPVPReduceRange = 0.5f, m_fNpcReduceRange = 0.75f;
    static const Kind& KindOf(WeaponKind);
    Routine Initialize() override;
    Routine Firing();
    void CheckGroundCrash();
    std::array<Ref<Collider>, 10> m_pColliderz;
    std::vector<Ref<Collider>> m_lstHitList;
    vec3 m_vCheckedPos = kZero; // up to here there was no ground in its way
};

class GunshotBase : public WeaponBase {
protected:
    using WeaponBase::WeaponBase;

private:
    void FrameMove_Shot() override;
    void CheckTarget(vec3 center, float fRange) override;
    void GroundCrash(const RayHit&) override;
    void Explode(bool bCrash) override;
    bool RollPiercing() const;
};
template <WeaponKind nKind> class Gunshot : public GunshotBase {
public:
    Gunshot() : GunshotBase(nKind) {}
};
using Bullet = Gunshot<WeaponKind::Bullet>;
using BackgunBullet = Gunshot<WeaponKind::BackgunBullet>;
using Cannon = Gunshot<WeaponKind::Cannon>;

class Explosive : public WeaponBase {
public:
    void Fire(Unit_Base* pTheAttacker) override;
    void SetTarget(Transform* pTheTarget) { m_TMTarget = pTheTarget; } // after Fire; for those that seek
    Ref<Transform> m_TMTarget;

protected:
    using WeaponBase::WeaponBase;
    void FrameMove_Explosion() override;
    void CheckTarget(vec3 center, float fRange) override;
    void GroundCrash(const RayHit&) override;
    virtual float GetBlastRange() const { return m_fExplosionRange(); }
    virtual void OnContact(vec3 center);
    virtual void OnSplash(Unit_Base&, float /*fWeight*/, bool /*bIsCritical*/) {}
    void ShowImpact(vec3 place) const;

    void Seek(bool bIsLevel); // level: it pays no heed to heights
    void Fall(vec3 towards, float fSpeed);
    void Pitch(float fAngle) { rotation(glm::normalize(rotation() * glm::angleAxis(fAngle, kRight))); }

    float m_fExplosionTime = 0; // seconds in which the explosion still hits

private:
    static constexpr float m_fTargetingRange = 50, m_fTraceAngle = 0.8f, m_fTraceWeight = 2;
    static float FloatRound(float fValue); // cuts off after three decimals
    void FindTarget();
    void TraceTarget(bool bIsLevel);
    float m_fAccel = 1; // speed gained by falling
};

class Rocket : public Explosive {
public:
    explicit Rocket(WeaponKind nKind = WeaponKind::Rocket) : Explosive(nKind) {}

protected:
    void FrameMove_Shot() override;
    float m_fExplosionCrash = 1;

private:
    void OnContact(vec3 center) override;
    void Explode(bool bCrash) override;
};

class Missile : public Rocket { // seeks a target ahead
public:
    Missile() : Rocket(WeaponKind::Missile) {}

private:
    void FrameMove_Shot() override {
        Seek(false);
        Rocket::FrameMove_Shot();
    }
    float GetBlastRange() const override { return m_fExplosionRange() * m_fExplosionCrash; }
};

class Bomb : public Explosive {
public:
    Bomb() : Explosive(WeaponKind::Bomb) {}
    void SetTargetPosition(vec3 vTheTargetPos) { m_vTargetPos = vTheTargetPos; } // instead of straight down
    float m_fHitRange() const override;

private:
    void FrameMove_Shot() override;
    void GroundCrash(const RayHit&) override;
    void Explode(bool) override;
    float GetBlastRange() const override { return std::max(m_fExplosionRange(), m_fHitRange()); } // who set it off, too
    std::optional<vec3> m_vTargetPos;
};

class Airmine : public Explosive {
public:
    Airmine() : Explosive(WeaponKind::Airmine) {}

private:
    static constexpr float m_fDownSpeed = -0.1f;
    void FrameMove_Shot() override;
    void OnContact(vec3) override { Explode(true); }
    void OnSplash(Unit_Base&, float fWeight, bool bIsCritical) override;
    void Explode(bool) override;
};

class Torpedo : public Explosive { // falls like a bomb, and seeks in the water, which begins at the height 0
public:
    Torpedo() : Explosive(WeaponKind::Torpedo) {}
    void Fire(Unit_Base* pTheAttacker) override;
    float m_fExplosionRange() const override { return Explosive::m_fExplosionRange() * (m_pAttacker ? 10 : 1); }
    bool m_bIsWaterMoving = false; // it has pulled up and runs level

private:
    static constexpr float m_fwaterRotSpeed = -3;
    void FrameMove_Shot() override;
    void WaterRotation();
    void LevelOut();
    void GroundCrash(const RayHit&) override;
    void Explode(bool bCrash) override;
};
}
