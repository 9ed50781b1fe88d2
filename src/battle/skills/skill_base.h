// A unit's skills: what they look like on the map, and whom they hit. When one is used, the unit decides.
#pragma once
#include "app/custom_behaviour.h"
#include "app/messages/battle.h"
#include <map>
#include <set>

namespace _Preset {
struct _MissionObjKey;
struct _SkillEffect;
}
namespace InfozLib {
struct SkillUpgrade;
}
namespace engine {
class ClipPlayer;
}

namespace KVR7 {
class SpecialMotion;

class Skill_Base : public Custom_Behaviour {
public:
    // -- skill_base.cpp
    void SetSkillInfo(Unit_Base* pTheUnit);

    // An effect on the caster and one on the target; all around that are hit at each of the skill's moments.
    void DoSkillFx_To(int32_t nTheSkillInfoIdx, Unit_Base& TheToUnit, ITEM_EQUIPPOS);
    void DoSkillFx_From(const SkillInfo&, const Unit_Base& TheToUnit);
    // A projectile that follows its target, and hits all within the radius when it arrives.
    void DoSkillFx_Fire(int32_t nTheSkillInfoIdx, Transform& trnTheFrom, Unit_Base& TheToUnit, float fTheRadius);

    // Lasting effects, as the room reports them. The end of one starts the cooldown of its slot.
    void AddSkillState(int32_t nTheSkillIdx, const Ptr<_SkillEffect>&);
    void DelSkillState(int32_t nTheSkillIdx);
    bool IsSlotOn(ITEM_EQUIPPOS) const; // its skill is at work, or of the active kind
    bool IsSkillUse(int32_t nTheSkillIdx) const { return m_dicSkillEffectz.contains(nTheSkillIdx); }
    void AddSkillDoing(int32_t nTheSkillIdx) { m_dicSkillEffectDoingz.insert(nTheSkillIdx); }
    void DelSkillDoing(int32_t nTheSkillIdx) { m_dicSkillEffectDoingz.erase(nTheSkillIdx); }
    bool IsSkillDoing(int32_t nTheSkillIdx) const { return m_dicSkillEffectDoingz.contains(nTheSkillIdx); }

    // What is left of a cooldown, in seconds (below 0 once it is over) and as a share. Both are 1 for an empty slot.
    float fSkill1_CoolTimer() const { return GetCoolTimer(ITEM_EQUIPPOS::SKILL1); }
    float fSkill2_CoolTimer() const { return GetCoolTimer(ITEM_EQUIPPOS::SKILL2); }
    float fSkill1_CoolTime() const { return GetCoolTime(ITEM_EQUIPPOS::SKILL1); }
    float fSkill2_CoolTime() const { return GetCoolTime(ITEM_EQUIPPOS::SKILL2); }

    void OnDestroy() override;

    // -- older/skill_use.cpp: in the air combat of the older game, a skill is a request to the room
    Routine LoadSpecialMotions(); // then it is ready
    void SkillUse(ITEM_EQUIPPOS nTheSkillEquipPos);
    Routine SendMsgSkillMain(const SkillInfo* pTheSkillInfo);
    std::optional<List<Ptr<_MissionObjKey>>> GetSkillTargets(int32_t nTheSkillIdx) const; // none: nothing is asked
    void GetPlayerAllMap(List<Ptr<_MissionObjKey>>& lstTheObjKeyz, bool bIsMyTeam) const; // but for the hero; appends
    void SetAnimationEvent(const SkillInfo&);

    static constexpr int32_t FX_SPECIALMOTION_RESULT_FLIGHT_MVP_BOMBER = 10001;
    static constexpr int32_t FX_SPECIALMOTION_RESULT_FLIGHT_MVP_FIGHTER = 10002;
    bool m_bIsReady = false, m_bCoolingRemove4Test = false;
    std::map<int32_t, Ref<SpecialMotion>> m_dicSpecialMotionz; // by skill, or one of the two above
    Ref<ClipPlayer> m_Animation;

private:
    struct Slot {
        const SkillInfo* pSkill;
        const SkillUpgrade* pUpgrade; // null: there is no row for its level
        double fCoolTimeEnd = 0;
        bool bIsUse = false;
    };
    float GetCoolTimer(ITEM_EQUIPPOS) const;
    float GetCoolTime(ITEM_EQUIPPOS) const;
    Routine Cast(int32_t nTheSkillInfoIdx, Ref<Unit_Base> TheToUnit, ITEM_EQUIPPOS);
    Routine Fire(int32_t nTheSkillInfoIdx, Ref<Transform> trnTheFrom, Ref<Unit_Base> TheToUnit, float fTheRadius);
    std::vector<Ref<Unit_Base>> GetVictims(vec3 center, float fRadius, ITEM_EQUIPPOS) const;
    void AttackCheck(ITEM_EQUIPPOS, const std::vector<Ref<Unit_Base>>& victims) const;
    Routine LoadSpecialMotion(int32_t nKey, std::string szName);

    Ref<Unit_Base> m_pUnit;
    std::map<ITEM_EQUIPPOS, Slot> m_slots; // the first two only
    std::map<int32_t, Ptr<_SkillEffect>> m_dicSkillEffectz;
    std::set<int32_t> m_dicSkillEffectDoingz;
};

class Skill_MainPlayer : public Skill_Base {
public:
    static void SendMsg_CameraView(InGameCamera_ViewType, bool bThePosFixed, const Transform* trnTheFixedPos);
    static void SendMsg_CrosshairActive(bool bTheActive);
    static void SendMsg_MainPlayerState(bool bTheSkillStart);
};
}
