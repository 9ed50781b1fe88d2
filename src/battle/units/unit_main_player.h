// The player's hero. It fights by itself; the player only asks for skills and the guardian.
#pragma once
#include "engine/motion/bodies.h"
#include "tables/enums.h"
#include "unit_hero.h"

namespace _Preset {
struct _MovingInfo;
struct _SkillItemInfo;
struct SM_VD_Msg_MercenaryRespawn;
struct SM_VD_Msg_PlayerPositionChange;
}

namespace KVR7 {
class Move_MainPlayer;
class Skill_MainPlayer;

class Unit_MainPlayer : public Unit_Hero {
public:
    static Unit_MainPlayer* Instance() { return m_pInstance; } // null outside of a battle

    // -- unit_main_player.cpp
    bool bIsMainPlayer() const override { return true; }
    std::string m_szUnitName() const override;
    Skill_MainPlayer* m_pSkill_MainPlayer() const;
    void SetMissionPCInfo(const Ptr<_MissionPCInfo>&) override;
    void Spawn() override;
    void SetDamaged(int32_t nTheDamage, ITEM_EQUIPPOS, bool bIsCritical) override;
    void SetDamaged(const Ptr<_MissionObjKey>& pTheAttacker, int32_t nTheDamage, ITEM_EQUIPPOS, bool) override;
    void DoVibrate();
    void ChangeUnitState(UNIT_STATE) override;
    void DoAnimEvent_Attack(int32_t nTheintParameter) override;
    void FrameMove_Wizard_Old(Unit_Base* TheUnit_Base); // skills only
    void Awake() override;
    void DoMsg(const BasePacket*) override;

    bool m_bIsFisrtEnter = true;      // it waits until the board of events has been closed once
    bool m_bIsGuardianAttack = false; // the player has called the guardian
    bool m_bIsWarpStop = false;       // it has just come to a new place
    int32_t m_nBattleMapIdx = -1;
    int32_t m_nDmg = 0; // of the last hit
    std::vector<Ref<Unit_Base>> m_lstMercenaryUnit_MainPlayerz, m_lstMercenaryUnit_OtherPlayerz;

    // Cooldowns during which it does nothing
    static constexpr const char* m_szCoolTime_WarpStop = "m_szCoolTime_WarpStop";
    static constexpr const char* m_szCoolTime_Skill_Attack = "m_szCoolTime_Skill_Attack";
    static constexpr const char* m_szCoolTime_LevelUP = "m_szCoolTime_LevelUP";

    // -- older/unit_flight.cpp: for the air combat of the older game
    Ptr<_SkillItemInfo> GetEquipped_SkillItemInfo(ITEM_EQUIPPOS) const; // of the first two slots
    const SkillInfo* GetEquippedSkillInfo(ITEM_EQUIPPOS) const;
    int32_t GetWeaponDamage(ITEM_EQUIPPOS) const;
    void SetWeapon();         // a launcher for each that its plane carries and it has equipped
    float m_fHeating() const; // of its gun, 0 to 1
    bool m_bIsOverHeat() const;
    static float GetSubOptValue(IDX_ITEMSUBOPT);       // a factor, from its equipment; 1 without a hero
    static float GetCappedSubOptValue(IDX_ITEMSUBOPT); // 1 to 1.5
    static bool RollSubOpt(IDX_ITEMSUBOPT);            // whether an option that acts now and then does so now
    void SetBoost(bool bTheValue);
    void CheckState_Stol() override;
    void SendMovingInfo();
    bool GroundingCheck();
    void CheckCroundCrash();
    void Movement_Auto_Bomber();
    void Movement_Auto_4_Squadron_Flight();
    void EnableRVRFlag(bool bEnabled);

    Ref<Move_MainPlayer> m_pMainPlayerMove;
    Ref<Unit_Base> m_pTargetUnit, m_pTargetUnit4_Squadron_Flight;
    vec3 m_vTargetPos = kZero, m_v3GroundCrashPos = kZero;
    bool m_bDoAutoPlay = false, m_bDoAutoMoving = false, m_bPressBoost = false, m_bViewBomber = false,
         m_bSendNow = false;
    int32_t m_nPressButton = 0;
    float m_fHeightFromLand = 10000;

private:
    Routine Initialize() override;
    Routine TickCoolTimes();
    void SetSkillGauge(ITEM_EQUIPPOS, bool bIsFull);
    void FrameMove() override;
    bool DoSkillAttack(Unit_Base& TheToUnit) override;
    void DoGuardianAttack(Unit_Base& TheToUnit);
    void OnHit(const _DmgInfo&) override;
    void Pose(const std::string& szTrigger, const char* szPause);
    void MSGSM_VD_Msg_PlayerPositionChange(const SM_VD_Msg_PlayerPositionChange&);
    void MSGSM_VD_Msg_MercenaryRespawn(const SM_VD_Msg_MercenaryRespawn&);
    ENUM_POOL_TYPE GetPoolType() const override { return ENUM_POOL_TYPE::MINE; }
    Ptr<_EquippedItem> GetEquipment() const override;
    std::optional<vec3> GetMercenaryPlace(size_t nSlot) const override;
    std::vector<Ref<Unit_Base>>* GetMercenaryList() override { return &m_lstMercenaryUnit_MainPlayerz; }
    bool IsMercenaryDown(ITEM_EQUIPPOS) const override;
    void OnMercenaryLoaded(Unit_Npc_Vehicle&) override;

    static inline Ref<Unit_MainPlayer> m_pInstance;
    bool m_bIsFirstSpawn = true;
    double m_fTime_Vibrate = 0;

    Weapon GetWeapon(ITEM_EQUIPPOS) const override;
    void DoFlightMsg(const BasePacket*);
    void SendMsg_Event(bool bIsBoost) const;
    Routine AvoidFinish();
    void DoEffect_GroundCrash(const RayHit&);
    bool IsTargetRefreshDue();
    void FlyToTargetPos();
    UNIT_STATE m_nUnitState4SendedMsg = UNIT_STATE::None;
    double m_fMovingInfoInterval = 0, m_fGroundingInterval = 0, m_fGroundCrashInterval = 0, m_fAutoTargetRefresh = 0;
    int32_t nCheckTargetRefresh = 0;
};
}
