// Whoever fights on the battle map. A unit decides where it goes and when it strikes, and reports whom its blow met; what
// a blow does is the battle room's to say, and the unit shows the answer.
//
//     Unit_Base
//       Unit_Hero            a player's figure, with a class, skills and mercenaries
//         Unit_MainPlayer    the player's own
//         Unit_Player        another's: the arena's opponent, allies against a boss
//       Unit_Npc             made by the room
//         Unit_Npc_Vehicle   every monster and every mercenary
#pragma once
#include "battle/get_or_add.h"
#include "core/enums.h"
#include "core/values.h"
#include "ui/script_matching.h"
#include <map>

namespace _Preset {
struct _DmgInfo;
struct _MissionMakeObj;
struct _MissionObjKey;
struct _MissionPCInfo;
}
namespace InfozLib {
struct AirplaneInfo;
struct SkillInfo;
}
namespace engine {
struct AnimationClip;
class Animator;
class NavAgent;
class Rigidbody;
class SphereCollider;
}

namespace KVR7 {
class ColliderCheck;
class Launcher_Base;
class Model_Base;
class Move_AnimatorController;
class Part_AttackRangeCheck;
class Part_InGame_Pointer;
class Skill_Base;

class Unit_Base : public ScriptMatching {
public:
    enum class UNIT_STATE : int32_t { None = -1, Idle, MapOut, Stol, SpecialMove, Chase, Message, Finish };

    // -- unit_base.cpp: who it is ----------------------------------------------------------------------------------
    virtual bool bIsMainPlayer() const { return false; }
    virtual bool bIsPilot() const { return false; } // another player
    virtual bool bIsNpc() const { return false; }
    virtual bool bIsCheckPoint() const { return false; }
    virtual std::string m_szUnitName() const { return {}; }
    virtual int32_t nUserLevel() const { return 0; }
    virtual int32_t nGroupIdx() const { return -1; }
    virtual Ptr<_MissionPCInfo> m_pMissionPCInfo() const;
    virtual vec3 vGuidTargetPos() const { return position(); }

    const Ptr<_MissionObjKey>& m_pMissionObjKey() const; // a mercenary has none, and -1 for the next three
    int64_t nObjKey() const;
    int64_t m_nPilotIdx() const { return nObjKey(); }
    int32_t m_nTeam() const;
    int32_t nSide() const { return m_bIsMercenary ? m_nTeam4Mercenary : m_nTeam(); } // the team it fights for
    bool IsOnMySide() const;                                                         // on that of the player's hero
    uint32_t nTargetLayer() const; // masks; empty outside of teams 1 and 2
    uint32_t nMyTeamLayer() const;
    bool HasSubOption(std::string_view szCode) const;
    bool m_bIsTarget() const { return HasSubOption("GT"); } // the guide arrow points at it
    const AirplaneInfo* m_pAirplaneInfo() const;
    float m_fRemainHp() const; // 0 to 1
    Skill_Base& m_pSkill_Base();

    BOUND(Transform, trn_InGame_Pointer, trn_Model_Airplane);
    int32_t m_nAirplaneInfoIdx = -1;
    Ptr<_MissionMakeObj> m_MissionMakeObj; // of a monster
    int32_t m_nMakeIdx = 0;
    std::vector<std::string> m_lstSubOptionz;

    bool m_bIsMercenary = false;
    int32_t m_nTeam4Mercenary = -1;
    ITEM_EQUIPPOS m_MercenaryPos{};
    Ref<Unit_Base> m_OwnerUnit4Mercenary;

    // -- Its life
    bool _bIsReady = false; // it has set itself up
    const bool& m_bIsReady = _bIsReady;
    bool m_bGameStart = false; // with both, it acts
    bool m_bIsSpawn = false, m_bIsLive = false;
    int32_t m_nMaxHp = 0, m_nNowHp = 0;
    double m_fSpawnTime = 0;
    vec3 m_vSpawnPos = kZero;
    quat m_qSpawnRot = kNoRotation;
    UNIT_STATE m_nUnitState = UNIT_STATE::None, m_nPreState = UNIT_STATE::None;

    virtual void Spawn() = 0;
    virtual void Despawn() {}
    virtual void Kill(bool /*bTheImmediately*/) {} // in each frame in which it is spawned and not alive
    virtual void SetHp(int32_t nTheHp);
    virtual void ChangeUnitState(UNIT_STATE);
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void SetFlag(bool bIsTheMercenary); // the marker above it: blue on the player's side, else red
    void SendMsg_UnitState(bool bIsLive = true);

    void Awake() override;
    void Update() override;
    void OnDestroy() override;

    // -- Its body
    Ref<Model_Base> m_pModel;
    Ref<Part_InGame_Pointer> m_pInGame_Pointer;
    Ref<Part_AttackRangeCheck> m_pAttackRangeCheck;
    Ref<ColliderCheck> m_ColliderCheck; // knows who is within its reach
    Ref<SphereCollider> m_SphereCollider;
    Ref<NavAgent> m_Agent;
    Ref<Rigidbody> m_Rigidbody;
    Ref<Move_AnimatorController> m_AnimCont;
    Ref<Animator> m_Animator;
    Ref<Transform> m_trnProjectile; // where a wizard's fireballs start
    void SetTrnProjectile();
    void PlaceAt(vec3); // at once, standing, with nobody in reach

    // -- unit_search.cpp: the others -------------------------------------------------------------------------------
    Unit_Base* GetNextNearestTargetUnit(); // of the enemy's monsters and mercenaries
    Unit_Base* GetNextNearestPlayerUnit(int32_t nTheMyTeam, vec3 TheMyPos);
    static Unit_Base* GetNPCUnit(int64_t nTheObjKey); // these three: only while it lives
    static Unit_Base* GetPlayerUnit(int64_t nTheObjKey);
    static Unit_Base* GetUnit(const Ptr<_MissionObjKey>&);
    std::vector<Ref<Unit_Base>> GetUnitsInSphere(vec3 center, float fRadius, uint32_t nLayers = ~0u) const;
    // They append the keys of other players.
    void GetPlayerInCollision(vec3 ThePos, float fTheRadius, List<Ptr<_MissionObjKey>>&, bool bIsMyTeam) const;
    void GetPlayerInCollision(List<Ptr<_MissionObjKey>>& lstTheObjKeyz, bool bIsMyTeam) const {
        GetPlayerInCollision(position(), 150, lstTheObjKeyz, bIsMyTeam);
    }
    static void DespawnNPC4NextStage();

    Ref<Unit_Base> m_UnitTarget;      // whom it is after
    Ref<Unit_Base> m_TargetUnit_Base; // what the last search found

    // -- unit_attack.cpp: moving up and striking -------------------------------------------------------------------
    virtual void DoAnimEvent_Attack(int32_t nTheintParameter) = 0; // a clip has come to its blow
    virtual void DoAnimEvent_FX(int32_t) {}
    void SetAnimationEvent(); // puts the moments of its row of "AnimInfo" into its clips
    static bool AddClipEvents(AnimationClip&, std::string_view szTimes, AnimationEvent); // false: it had them all
    void ReportHit(const Unit_Base& to, ITEM_EQUIPPOS nWith, bool bIsCritical) const;
    bool IsRunning() const { return m_bRuns; }

    std::string m_szCurrentAnimKey;
    double m_fAnimTick = 0; // game time of its next attack

    // -- unit_reactions.cpp: being struck --------------------------------------------------------------------------
    virtual void SetDamaged(int32_t /*nTheDamage*/, ITEM_EQUIPPOS, bool /*bIsCritical*/) {}
    virtual void SetDamaged(const Ptr<_MissionObjKey>& pTheAttacker, int32_t nTheDamage, ITEM_EQUIPPOS,
                            bool bIsCritical);
    void DoAttacked(Unit_Base* TheFromUnit, bool bIsAddForce); // thrown back, and a flash
    void InitChangeMaterial();
    void DoShowDamage(const Ptr<_DmgInfo>&, bool bIsMainPlayer);
    void Do_Fx(const std::string& szTheFXName); // an effect that goes with it for 5 seconds

    bool m_bAttacked = false;
    ITEM_EQUIPPOS m_nLastDamagedType{};

    // -- older/unit_flight.cpp: for the air combat of the older game -----------------------------------------------
    bool IsFighter() const;
    bool IsBomber() const;
    bool IsAWACS() const;
    void CheckState_MapOut();
    virtual void CheckState_Stol();
    int32_t GetWeaponMagazine(ITEM_EQUIPPOS nThePos) const { return GetWeapon(nThePos).nMagazine; }
    float GetWeaponInterval(ITEM_EQUIPPOS nThePos) const { return GetWeapon(nThePos).fInterval; }
    float GetWeaponCooling(ITEM_EQUIPPOS nThePos) const { return GetWeapon(nThePos).fCooling; }
    Ref<Launcher_Base> GetWeaponLauncher(ITEM_EQUIPPOS) const;
    Ref<Launcher_Base> GetWeaponLauncherz(ITEM_EQUIPPOS nThePos) const { return GetWeaponLauncher(nThePos); }
    bool CheckWeaponEquiped(ITEM_EQUIPPOS) const;
    void AddSkillState(int64_t nTheState) { m_nSkillState += nTheState; }
    void DelSkillState(int64_t nTheState) { m_nSkillState -= nTheState; }

    std::map<ITEM_EQUIPPOS, Ref<Launcher_Base>> m_dicWeaponLauncherz;
    bool m_bIsBoost = false, m_bAvoid = false; // m_bAvoid: shots miss it
    int64_t m_nSkillState = 0;

    struct Weapon {
        int32_t nMagazine = 0;
        float fInterval = 0, fCooling = 0; // seconds
    };

protected:
    virtual void FrameMove() = 0;
    virtual Weapon GetWeapon(ITEM_EQUIPPOS) const { return {}; }

    // unit_base.cpp
    void SetUpBody(Transform* pModel); // reach, collider, animators and their events
    void SetUpAgent(float fSpeed, float fRadius, int32_t nPriority);
    void ForgetReach();
    void PlayIdle();
    void PlayDeath();
    static bool IsCoolTimeFull(const std::string& szTheName);
    static Ptr<_MissionPCInfo> FindReadyRecord(const BasePacket*, int64_t nThePilotIdx); // in the battle's start

    // unit_attack.cpp
    float DistanceTo(const Unit_Base& other) const;
    void RunTo(vec3 place, float fFarSpeed = 0); // with a speed, it hurries while the place is far
    void StandStill();
    void FinishRun(); // it goes on to where it wanted, and stands there
    void Face(vec3 place, bool bAtOnce = false);
    bool IsAttackDue(double fCadence); // true once in that many seconds
    void PlayAttack(int32_t nNumber);  // 1 to 3
    void PlayAction(const std::string& szTrigger);
    std::vector<Ref<Unit_Base>> GetEnemiesInReach() const;

    // unit_reactions.cpp
    void StartFlash();
    Routine ChangeMaterial();
    void SetMaterialValue(std::string_view szMaterial, const std::string& szValue, float);
    void DoDamageFX(const _DmgInfo&);

    mutable Ptr<_MissionObjKey> _pMissionObjKey;
    Ref<Skill_Base> _pSkill_Base;
    Task m_CrtChangeMaterial;

private:
    static std::vector<Transform*> FindActive(Transform& root, std::string_view szName);
    uint32_t TeamMask(int32_t nTheTeam) const;
    void SetRunning(bool);
    vec3 FindWayRound(vec3 place);
    struct {
        vec3 from = kZero; // where it stood at the last look
        double fNextLook = 0;
        std::optional<vec3> detour;
        float fSide = 1;
        int32_t nPriority = 50; // of its agent, while it is polite
    } m_way;
    bool m_bRuns = false;
    double m_fStrikeEnd = 0; // game time until which it waits for its blow to land
};
}
