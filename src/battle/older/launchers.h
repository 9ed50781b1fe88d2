// The weapons of the air combat: one component on the unit for each, with its magazine and its timers. How many shots it
// has and how fast, the unit says; what it fires and how it aims stands in one table (launchers.cpp).
#pragma once
#include "app/custom_behaviour.h"
#include "core/enums.h"
#include "core/values.h"
#include <span>

namespace engine {
class Collider;
}

namespace KVR7 {
class Unit_Base;
class WeaponBase;

class Launcher_Base : public Custom_Behaviour {
public:
    // Gives a unit the launcher of that position if its row has such a weapon. Null: it has not.
    static Launcher_Base* Mount(Unit_Base&, ITEM_EQUIPPOS);
    static std::vector<ITEM_EQUIPPOS> GetPositions();
    void SetAttacker(Unit_Base* pTheAttaker); // it is loaded and ready then
    void Firing_Main_4Init();                 // fills the pool, so that the first shots need not wait

    void Attack(vec3 vTheTargetPos) {
        m_vTargetPos = vTheTargetPos;
        Attack();
    }
    void Attack(); // one shot, if it can
    bool m_bIsCanAttack() const { return !m_bIsOverHeat && _nMagazineCnt > 0 && m_fInterval <= 0; }
    bool m_bAttackAgain() const { return m_nAttackAgain > 0; }

    ITEM_EQUIPPOS m_nEquipPos() const;
    int32_t m_nMagazineMax() const;
    int32_t m_nMagazineCnt() const { return _nMagazineCnt; }
    float m_fHeating() const; // the spent share of the magazine
    float fCooling() const { return m_fCoolingTime == 0 ? 0 : m_fCooling / m_fCoolingTime; } // left of this reload

    void Update() override;
    void OnDestroy() override { GetWorld().routines.Stop(*this); }

    Ref<Unit_Base> m_pAttacker;
    std::vector<Ref<Transform>> m_lstMuzzlez; // used in turn; without any, shots leave from the launcher itself
    int32_t _nMagazineMax = 0, _nMagazineCnt = 0;
    float m_fIntervalTime = 0, m_fInterval = 0; // seconds between two shots, and what is left of them
    float m_fCoolingTime = 0, m_fCooling = 0;   // the same for reloading one
    vec3 m_vTargetPos = kZero;
    bool m_bIsOverHeat = false; // it has run empty, and is locked until it is full
    bool m_bIsReady = false;

protected:
    explicit Launcher_Base(ITEM_EQUIPPOS);
    virtual void Firing_Main(int32_t nTheSkillInfoIdx) { Launch(nTheSkillInfoIdx); }
    virtual void FinishAttackSound() {}
    bool Launch(int32_t nTheSkillInfoIdx);                     // false: there was no projectile to be had
    bool Launch(vec3 from, vec3 at, int32_t nTheSkillInfoIdx); // at: the point that it faces
    vec3 Scattered(vec3) const;
    float dt() const { return float(GetWorld().delta); }

    int32_t m_nAttackAgain = 0; // frames until the burst counts as over
    float m_fSoundDelay = 0;

private:
    struct Kind;
    static std::span<const Kind> Kinds();
    static const Kind& KindOf(ITEM_EQUIPPOS);
    void ReLoad();
    bool IsShotFree() const;
    Transform& GetLaunchLocation();
    WeaponBase* TakeProjectile(bool bThePlayer) const;
    const Kind& m_kind;
    size_t m_nMuzzleIdx = 0;
};

template <ITEM_EQUIPPOS nPos> class Launcher : public Launcher_Base { // is all that its row says
public:
    Launcher() : Launcher_Base(nPos) {}
};
using Launcher_Cannon = Launcher<ITEM_EQUIPPOS::WEAPON_CANNON>;
using Launcher_Rocket = Launcher<ITEM_EQUIPPOS::WEAPON_ROCKET>;
using Launcher_Missile = Launcher<ITEM_EQUIPPOS::WEAPON_MISSILE>;
using Launcher_Airmine = Launcher<ITEM_EQUIPPOS::WEAPON_AIRMINE>;
using Launcher_Torpedo = Launcher<ITEM_EQUIPPOS::WEAPON_TORPEDO>;

class Launcher_Gun : public Launcher<ITEM_EQUIPPOS::WEAPON_GUN> { // is heard
    void Firing_Main(int32_t nTheSkillInfoIdx) override;
    void FinishAttackSound() override { Play("VULCAN-EDIT-End"); }
    void Play(const std::string& szSound);
};

// Each of its muzzles looks for a target by itself, fires a burst and rests. It needs no magazine.
class Launcher_Backgun : public Launcher<ITEM_EQUIPPOS::WEAPON_BACKGUN1> {
public:
    void Update() override;

private:
    struct Drill {
        float m_fDetectRange, m_fAttackAngle;                      // the angle as its cosine
        float m_fAttackTime, m_fAttackInterval, m_fAttackCoolTime; // seconds: a burst, between its bullets, after it
    };
    struct Gunner {
        Ref<Transform> pTarget;
        float fTime = 0, fInterval = 0, fCoolTime = 0; // what is left of each
    };
    Drill GetDrill() const;
    void Firing_Main(int32_t) override {}
    void CheckAttack(const Transform& muzzle, Gunner&);
    Transform* FindTarget(const Transform& muzzle);
    void Firing(const Transform& muzzle, Gunner&);
    std::vector<Gunner> m_lstGunnerz; // by muzzle
    std::vector<Ref<Collider>> m_pColliderz;
};

// The hero's first four shots each begin a pattern; all others drop one bomb.
class Launcher_Bomb : public Launcher<ITEM_EQUIPPOS::WEAPON_BOMB> {
    void Firing_Main(int32_t) override;
    Routine Firing_Skill(int32_t nTheSkillInfoIdx, int32_t nBombs, float fPause);
};
}
