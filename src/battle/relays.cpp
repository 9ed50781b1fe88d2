/*
 * Carries small signals between a unit and its scene. Animator commands fan out to every living
 * animator of a figure, whether they come from code or as text from a clip event, which is parsed
 * first. Drops run as one routine from the monster to the hero. The trigger script keeps a list of
 * the units inside and sends it out whenever it changes.
 */
#include "relays.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/sound_mgr.h"
#include "core/clock.h"
#include "core/dice.h"
#include "service/battle_questions.h"
#include "state/user_data.h"
#include "units/unit_main_player.h"

namespace KVR7 {

// -- Animators

void Move_AnimatorController::Each(auto command) {
    // Destroyed animators stay in the list as null and are passed over.
    for (auto& pAnimator : m_Animatorz)
        if (pAnimator) command(*pAnimator);
}

void Move_AnimatorController::SetBool(std::string_view szKey, bool bValue) {
    Each([&](Animator& a) { a.SetBool(szKey, bValue); });
}
void Move_AnimatorController::SetTrigger(std::string_view szKey, bool) {
    m_szLast_Triggerkey = szKey;
    Each([&](Animator& a) { a.SetTrigger(szKey); });
}
void Move_AnimatorController::ResetTrigger(std::string_view szKey, bool) {
    m_szLast_Triggerkey = szKey;
    Each([&](Animator& a) { a.ResetTrigger(szKey); });
}
void Move_AnimatorController::Play(std::string_view szState) {
    m_szLast_Triggerkey = szState;
    Each([&](Animator& a) { a.Play(szState); });
}

std::pair<std::string_view, std::string_view> Move_AnimatorController::KeyAndValue(std::string_view parameter) {
    // "Speed;0.5" gives {"Speed", "0.5"}. Without a separator the whole text is the key and the
    // value is empty, which is how a bare trigger name is read. The views point into the parameter
    // and must not outlive it.
    const size_t nAt = parameter.find_first_of(",;");
    return {parameter.substr(0, nAt), nAt == parameter.npos ? "" : Trim(parameter.substr(nAt + 1))};
}
void Move_AnimatorController::SetValue(std::string_view szKey, float fValue) {
    Log::Info(Format("{0} {1}", szKey, fValue));
    // Whole numbers are stored here as floats too, since SetInt converts before it calls.
    Each([&](Animator& a) { a.values[std::string(szKey)] = fValue; });
}
void Move_AnimatorController::SetFloat(std::string_view parameter) {
    auto [szKey, szValue] = KeyAndValue(parameter);
    if (auto fValue = ParseNumber<float>(szValue)) SetValue(szKey, *fValue);
}
void Move_AnimatorController::SetInt(std::string_view parameter) {
    auto [szKey, szValue] = KeyAndValue(parameter);
    if (auto nValue = ParseNumber<int32_t>(szValue)) SetValue(szKey, float(*nValue));
}
void Move_AnimatorController::SetBool(std::string_view parameter) {
    auto [szKey, szValue] = KeyAndValue(parameter);
    const std::string szWord = ToLower(szValue);
    // "True" and "TRUE" pass as well; another word, or none, leaves the animators untouched.
    if (szWord != "true" && szWord != "false") return;
    Log::Info(Format("{0} {1}", szKey, szWord == "true"));
    SetBool(szKey, szWord == "true");
}
void Move_AnimatorController::SetTrigger(std::string_view parameter) {
    const auto szKey = KeyAndValue(parameter).first;
    Log::Info(szKey);
    Each([&](Animator& a) { a.SetTrigger(szKey); });
}

void Move_AnimatorController::OnAnimationEvent(const AnimationEvent& event) {
    if (event.function == AnimEvent::kAttack) DebugEx::LogWarning("Attack_AnimationEvent !!!!!!! [{0}]", event.value);
    if (event.function == "SetFloat") SetFloat(event.text);
    if (event.function == "SetInt") SetInt(event.text);
    if (event.function == "SetBool") SetBool(event.text);
    if (event.function == "SetTrigger") SetTrigger(event.text);
}

void AnimEvent::OnAnimationEvent(const AnimationEvent& event) {
    // Tested first because calling an empty std::function throws, and a unit need not have set
    // both delegates.
    if (event.function == kAttack && m_AnimEvent_Attack_Delegate) m_AnimEvent_Attack_Delegate(event.value);
    if (event.function == kEffect && m_AnimEvent_FX_Delegate) m_AnimEvent_FX_Delegate(event.value);
}

// -- Drops

Routine DropItem::Hop(vec3 from, vec3 to, float fHeight, float fSeconds) {
    // The clamp makes t end on exactly 1, so the item is set down on the end point before the loop
    // breaks.
    for (float t = 0; Alive(); t = std::min(1.f, t + float(GetWorld().delta) / fSeconds)) {
        // The term 4t(1 - t) is 0 at both ends and 1 at t = 0.5, so fHeight is the peak above the
        // straight line.
        GetTransform().SetPosition(Lerp(from, to, t) + kUp * (fHeight * 4 * t * (1 - t)));
        if (t == 1) break;
        co_await NextFrame();
    }
}

// Runs in three stages: a hop out of the monster, a rest, and a chase that ends in the payment. If
// the item or the hero vanishes during the chase, the routine ends without paying.
Routine DropItem::DoMoveItem(bool bIsGold, vec3 TheFromPos, Ref<Transform> trnTheEffect, bool bIsBonusMercenary) {
    constexpr float kLift = 1.3f, kReach = 3.5f;
    auto anyOffset = [] {
        constexpr vec3 kOffsets[] = {{1, 0, 0}, {0, 0, 1}, {1, 0, 1}};
        return kOffsets[Dice::Show().Roll(0, 2)];
    };
    const float fWay = bIsBonusMercenary ? 1.f : float(Dice::Show().Roll(3, 7));
    // A way of 5 along one axis rests 5 units off and peaks 1 + 5 * 0.3 = 2.5 above the line. The
    // second offset keeps the item aiming beside the hero instead of at the centre.
    const vec3 vStart = TheFromPos + kUp * kLift, vRest = vStart + anyOffset() * fWay, vBesideHero = anyOffset();
    // Taken before the hop, so the four seconds include its 0.45.
    const double fLeaves = Clock::GameTime() + 4;
    co_await Hop(vStart, vRest, 1 + fWay * 0.3f, 0.45f);
    co_await Until([=] { return Clock::GameTime() >= fLeaves || K7DAzi::Util::IsVDLPlaceOver(); }); // or it is lost

    for (bool bArrived = false; !bArrived;) {
        co_await NextFrame();
        // Looked up anew each frame, since the hero can disappear while the routine waits.
        auto* pHero = Unit_MainPlayer::Instance();
        if (!Alive() || !pHero) co_return;
        const vec3 vTarget = pHero->position() + vBesideHero;
        // Covers a share of the remaining way: at a frame of 0.05 seconds a tenth of it. The item
        // slows as it nears, so kReach ends the chase and a quick hop does the rest.
        GetTransform().SetPosition(Lerp(GetTransform().Position(), vTarget, 2 * float(GetWorld().delta)));
        bArrived = glm::distance(GetTransform().Position(), vTarget) <= kReach;
        if (bArrived) co_await Hop(GetTransform().Position(), pHero->position() + kUp * 2.f, 0.5f, 0.15f);
    }
    if (bIsGold) {
        SoundMgr::PlaySoundEffect("ITEM_Pickup_coin", kZero, 0.25f * SoundMgr::Instance()->SoundEffectVolume);
        K7DAziMgr::pUserData()->AddGhem(1, true);
    } else {
        K7DAziMgr::pUserData()->AddExp(1, true);
    }
    SpawnPoolMgr::DespawnItem(SpawnPoolMgr::m_szPoolName_InGame(), trnTheEffect);
}

// -- Reach

void ColliderCheck::OnTriggerEnter(Collider& other) {
    // The collider may sit on a child of the unit, hence the search upwards. A unit already listed
    // is not added again.
    auto* pUnit = other.GetGameObject().GetInParents<Unit_Base>();
    if (!pUnit || std::ranges::count(m_lstTargetz, pUnit, &Ref<Unit_Base>::get)) return;
    std::erase(m_lstTargetz, nullptr);
    m_lstTargetz.push_back(pUnit);
    Tell();
}
void ColliderCheck::OnTriggerExit(Collider& other) {
    auto* pUnit = other.GetGameObject().GetInParents<Unit_Base>();
    // A unit that was not listed causes no message.
    if (pUnit && std::erase(m_lstTargetz, pUnit)) Tell();
}
void ColliderCheck::Tell() const {
    // Hands over the whole list, not the change, so a receiver can replace what it had.
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_AttackRangeCheck>([&](auto& msg) { msg.lstTargetz = m_lstTargetz; });
}
}
