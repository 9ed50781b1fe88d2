/*
 * Holds what the units on the battle map have in common: who they are, whether they live, and how
 * their body is put together. Identity rests on a key that is built on first use, and the team and
 * its layer masks follow from it. SetUpBody and SetUpAgent attach the parts that the moving and
 * striking code works with. In each frame Update lets the subclass act through FrameMove, then has
 * a spawned unit without life killed.
 */
#include "unit_base.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/markers.h"
#include "battle/relays.h"
#include "battle/skills/skill_base.h"
#include "engine/motion/paths.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "tables/airplanes.h"
#include "unit_main_player.h"

namespace KVR7 {

// -- Who it is

Ptr<_MissionPCInfo> Unit_Base::m_pMissionPCInfo() const { return nullptr; }

// Built once from the room's object and then kept, so m_MissionMakeObj and m_nMakeIdx must be set
// before the first call; later changes to them don't reach the key. Null while there is neither a
// key nor such an object.
const Ptr<_MissionObjKey>& Unit_Base::m_pMissionObjKey() const {
    if (auto& obj = m_MissionMakeObj; obj && !_pMissionObjKey)
        _pMissionObjKey = Make<_MissionObjKey>(obj->nWaveIdx(), obj->nMissionStepIdx(), m_nMakeIdx, obj->nTeam);
    return _pMissionObjKey;
}
// The call fills _pMissionObjKey, which is why the member can be read right after it.
int64_t Unit_Base::nObjKey() const { return m_pMissionObjKey() ? _pMissionObjKey->nObjKey : -1; }
int32_t Unit_Base::m_nTeam() const { return m_pMissionObjKey() ? _pMissionObjKey->nTeam : -1; }

bool Unit_Base::IsOnMySide() const {
    auto* pHero = Unit_MainPlayer::Instance();
    // Compares with nSide, so a mercenary counts for the team it fights for. While there is no
    // hero, nobody is on the player's side.
    return pHero && pHero->m_nTeam() == nSide();
}

uint32_t Unit_Base::TeamMask(int32_t nTheTeam) const {
    return nTheTeam == 1 || nTheTeam == 2 ? 1u << GetWorld().Layer(Format("Team{0}", nTheTeam)) : 0;
}
uint32_t Unit_Base::nMyTeamLayer() const { return TeamMask(m_nTeam()); }
// 3 - 1 is 2 and 3 - 2 is 1. A unit without a key has team -1, which gives 4, and TeamMask turns
// that into an empty mask.
uint32_t Unit_Base::nTargetLayer() const { return TeamMask(3 - m_nTeam()); }

bool Unit_Base::HasSubOption(std::string_view szCode) const {
    return std::ranges::find(m_lstSubOptionz, szCode) != m_lstSubOptionz.end();
}

const AirplaneInfo* Unit_Base::m_pAirplaneInfo() const { return Infoz<AirplaneInfo>(m_nAirplaneInfoIdx); }

// A player's record goes before the unit's own counters. With those, 30 of 120 gives 0.25, 150 of
// 120 is held at 1, and a maximum of 0 gives 0.
float Unit_Base::m_fRemainHp() const {
    if (auto info = m_pMissionPCInfo()) return info->fNowHpRatio();
    return m_nMaxHp > 0 ? std::clamp(float(m_nNowHp) / float(m_nMaxHp), 0.f, 1.f) : 0;
}

Skill_Base& Unit_Base::m_pSkill_Base() {
    if (!_pSkill_Base) {
        _pSkill_Base = &GetGameObject().Add<Skill_Base>();
        _pSkill_Base->SetSkillInfo(this);
    }
    return *_pSkill_Base;
}

// -- Its life

void Unit_Base::Awake() {
    ScriptMatching::Awake();
    Add_Dele();
}
void Unit_Base::OnDestroy() {
    Del_Dele();
    ScriptMatching::OnDestroy();
}
void Unit_Base::Update() {
    if (!m_bGameStart || !_bIsReady) return;
    FrameMove();
    // This repeats for as long as both conditions hold, so an override has to clear m_bIsSpawn or
    // bear being called again.
    if (!m_bIsLive && m_bIsSpawn) Kill(false);
}

// Only marks the unit as dead. Its death is played out from Update.
void Unit_Base::SetHp(int32_t nTheHp) {
    m_nNowHp = nTheHp;
    m_bIsLive = nTheHp > 0;
}

void Unit_Base::ChangeUnitState(UNIT_STATE nTheState) {
    // Setting the same state again must not overwrite the previous one: after Idle, Chase, Chase,
    // m_nPreState is still Idle.
    if (nTheState != m_nUnitState) m_nPreState = std::exchange(m_nUnitState, nTheState);
}

void Unit_Base::SendMsg_UnitState(bool bIsLive) {
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_UnitState>([&](auto& msg) {
        msg.pUnit = this;
        msg.bIsLive = bIsLive;
        msg.bIsTarget = m_bIsTarget();
    });
}

bool Unit_Base::IsCoolTimeFull(const std::string& szTheName) {
    auto* pCoolTime = _CoolTimeMgr::Instance()->GetCoolTime(szTheName);
    return pCoolTime && pCoolTime->m_fFillRate() == 1;
}

// Takes any packet. Null if it is of another kind, has no room info or doesn't list the pilot, or
// if the pilot isn't ready.
Ptr<_MissionPCInfo> Unit_Base::FindReadyRecord(const BasePacket* pThePacket, int64_t nThePilotIdx) {
    auto* pMsg = As<SM_K7_Req_MissionReady>(pThePacket);
    auto info = pMsg && pMsg->MissionRoomInfo ? pMsg->MissionRoomInfo->MissionPCInfoz.get(nThePilotIdx) : nullptr;
    return info && info->isReady ? info : nullptr;
}

// -- Its body

std::vector<Transform*> Unit_Base::FindActive(Transform& root, std::string_view szName) {
    auto all = root.GetGameObject().GetInChildren<Transform>();
    std::erase_if(all, [&](Transform* p) { return p->GetGameObject().name != szName; });
    return all;
}

void Unit_Base::SetFlag(bool bIsTheMercenary) {
    if (!m_pInGame_Pointer) m_pInGame_Pointer = &GetGameObject().Add<Part_InGame_Pointer>();
    auto& pointer = *m_pInGame_Pointer;
    // Where nothing is found, the earlier binding stays. That matters on a second call, as the
    // point switched off below is no longer among the active ones.
    auto bind = [&](Ref<Transform>& part, std::string_view szName) {
        if (auto all = FindActive(GetTransform(), szName); !all.empty()) part = all.front();
    };
    bind(pointer.trn_Point, "Trn_Point");
    bind(pointer.trn_Point_Blue, "Trn_Point_Blue");
    bind(pointer.trn_Point_Red, "Trn_Point_Red");

    auto* pHero = Unit_MainPlayer::Instance();
    // The argument decides which team counts, not m_bIsMercenary. Without a hero the marker is
    // red.
    const bool bIsAlly = pHero && pHero->m_nTeam() == (bIsTheMercenary ? m_nTeam4Mercenary : m_nTeam());
    SetActive(pointer.trn_Point_Blue, bIsAlly);
    SetActive(pointer.trn_Point_Red, !bIsAlly);
}

void Unit_Base::SetTrnProjectile() {
    // If several match, the last one wins; if none does, the old one stays.
    for (auto* pOrigin : FindActive(GetTransform(), "Trn_Wizard_Projectile")) m_trnProjectile = pOrigin;
}

// What a unit from a pool has already, it keeps.
void Unit_Base::SetUpBody(Transform* pModel) {
    if (!m_pAttackRangeCheck) {
        if (auto* pReach = pModel ? pModel->Find("Trn_InGame_Pointer/Part_AttackRangeCheck") : nullptr) {
            m_pAttackRangeCheck = &pReach->GetGameObject().Add<Part_AttackRangeCheck>();
            auto volumes = FindActive(*pReach, "CollisionCheck");
            // The volume belongs on the last "CollisionCheck" below the reach, or on the reach
            // itself if there is none.
            m_ColliderCheck = &(volumes.empty() ? pReach : volumes.back())->GetGameObject().Add<ColliderCheck>();
            ForgetReach();
        } else {
            DebugEx::LogWarning("ERR!! Part_AttackRangeCheck [{0}]", GetGameObject().name);
        }
    }
    SetTrnProjectile();

    m_SphereCollider = &GetOrAdd<SphereCollider>(GetGameObject());
    m_SphereCollider->trigger = true;
    // One that reaches far is large, and is met from as far.
    auto* pVolume = m_pAttackRangeCheck ? m_pAttackRangeCheck->GetGameObject().Get<SphereCollider>() : nullptr;
    // A reach of 12 gives 12, while a reach of 3 or none at all gives 5.
    m_SphereCollider->radius = std::max(5.f, pVolume ? pVolume->radius : 0);

    if (m_AnimCont = GetGameObject().Get<Move_AnimatorController>(); !m_AnimCont) {
        m_AnimCont = &GetGameObject().Add<Move_AnimatorController>();
        auto animators = GetGameObject().GetInChildren<Animator>(true);
        m_AnimCont->m_Animatorz.assign(animators.begin(), animators.end());
        if (animators.empty()) {
            DebugEx::LogWarning("ERR~~!! m_AnimCont.m_Animatorz == null [{0}]", m_nAirplaneInfoIdx);
        } else {
            // SetAnimationEvent reads m_Animator and m_nAirplaneInfoIdx, so both must be set by
            // now.
            m_Animator = animators.front();
            SetAnimationEvent();
        }
    }
    for (auto* pAnim : FindActive(GetTransform(), "Anim")) {
        auto& receiver = GetOrAdd<AnimEvent>(pAnim->GetGameObject());
        receiver.SetAnimEvent_Attack_Dele([this](int32_t nCode) {
            // The blow has landed, so RunTo may move the unit again. A clip without events holds
            // it for the full second that PlayAction sets.
            m_fStrikeEnd = 0;
            DoAnimEvent_Attack(nCode);
        });
        receiver.SetAnimEvent_FX_Dele([this](int32_t nCode) {
            m_fStrikeEnd = 0;
            DoAnimEvent_FX(nCode);
        });
    }
}

void Unit_Base::SetUpAgent(float fSpeed, float fRadius, int32_t nPriority) {
    m_Agent = &GetOrAdd<NavAgent>(GetGameObject());
    m_Agent->speed = fSpeed;
    m_Agent->radius = fRadius;
    // Remembered as well, because FindWayRound sets a stuck hero's priority to 0 and SetRunning
    // needs the old value to restore it.
    m_Agent->priority = m_way.nPriority = nPriority;
    m_Agent->enabled = true;
    for (auto* pCollider : GetGameObject().GetInChildren<Collider>()) pCollider->trigger = true;
    m_Rigidbody = &GetOrAdd<Rigidbody>(GetGameObject());
    m_Rigidbody->drag = 3;
}

void Unit_Base::PlaceAt(vec3 place) {
    // The position comes first: StandStill makes the current place the agent's goal, and would
    // otherwise send it back to where it was. The reach comes last, so that it notices who is near
    // the new place.
    position(place);
    if (m_Rigidbody) m_Rigidbody->velocity = kZero;
    StandStill();
    ForgetReach();
}

// Switched off and on, the volume notices anew whoever is still inside.
void Unit_Base::ForgetReach() {
    if (!m_ColliderCheck) return;
    m_ColliderCheck->m_lstTargetz.clear();
    SetActive(m_ColliderCheck, false);
    SetActive(m_ColliderCheck, true);
}

void Unit_Base::PlayIdle() {
    StandStill();
    if (!m_AnimCont) return;
    // A death still pending would otherwise pull the figure out of its idle pose.
    m_AnimCont->ResetTrigger("Dead_01", false);
    m_AnimCont->Play("Idle_Eqip_01");
}
void Unit_Base::PlayDeath() {
    // Stops the unit and clears the trigger, so it has to come before the trigger is set.
    PlayIdle();
    if (m_AnimCont) m_AnimCont->SetTrigger("Dead_01", false);
}
}
