// The small scripts through which a unit talks to its figure and to the scene: clips, their events, reach, drops.
#pragma once
#include "app/client.h"
#include "engine/motion/animation.h"

namespace InfozLib {
struct SkillInfo;
}

namespace KVR7 {
class Unit_Base;

// Gives each command to all animators of a figure.
class Move_AnimatorController : public Component {
public:
    std::vector<Ref<Animator>> m_Animatorz;
    std::string m_szLast_Triggerkey; // of the last trigger, reset or play

    void SetBool(std::string_view szKey, bool);
    void SetTrigger(std::string_view szKey, bool bIsStop);
    void ResetTrigger(std::string_view szKey, bool bIsStop);
    void Play(std::string_view szState);

    // For templates and clips: "Run,true" or "Speed;0.5". What can't be read changes nothing.
    void SetFloat(std::string_view parameter);
    void SetInt(std::string_view parameter);
    void SetBool(std::string_view parameter);
    void SetTrigger(std::string_view parameter);
    static void SwapVisibility(GameObject& o) { o.SetActive(!o.Active()); }
    void OnAnimationEvent(const AnimationEvent&) override; // blows are not meant for it, and it says so

private:
    void SetValue(std::string_view szKey, float);
    void Each(auto command);
    static std::pair<std::string_view, std::string_view> KeyAndValue(std::string_view parameter);
};

// Beside an animator: hands the events of its clips to the unit.
class AnimEvent : public Component {
public:
    static constexpr const char *kAttack = "Attack_AnimationEvent", *kEffect = "FX_AnimationEvent";
    using AnimEvent_Delegate = std::function<void(int32_t)>;
    void SetAnimEvent_Attack_Dele(AnimEvent_Delegate f) { m_AnimEvent_Attack_Delegate = std::move(f); }
    void SetAnimEvent_FX_Dele(AnimEvent_Delegate f) { m_AnimEvent_FX_Delegate = std::move(f); }
    void OnAnimationEvent(const AnimationEvent&) override;

private:
    AnimEvent_Delegate m_AnimEvent_Attack_Delegate, m_AnimEvent_FX_Delegate;
};

class AnimEventMsg : public Component { // what the events carry that a skill puts into its clip
public:
    Ref<Unit_Base> m_FromUnit;
    const SkillInfo* pSkillInfo = nullptr;
};

// A coin or a star: springs out of a monster, lies beside it, flies to the hero, and pays.
class DropItem : public Component {
public:
    Routine DoMoveItem(bool bIsGold, vec3 TheFromPos, Ref<Transform> trnTheEffect, bool bIsBonusMercenary);
    void OnDestroy() override { GetWorld().routines.Stop("DoMoveItem"); }

private:
    Routine Hop(vec3 from, vec3 to, float fHeight, float fSeconds);
};
class IGetDropItem : public Component {};

// Beside a trigger: knows who is in it.
class ColliderCheck : public Component {
public:
    std::vector<Ref<Unit_Base>> m_lstTargetz; // in the order of their coming
    void OnTriggerEnter(Collider&) override;
    void OnTriggerExit(Collider&) override;

private:
    void Tell() const;
};
}
