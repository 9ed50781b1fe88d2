// The skills of the air combat of the older game. Nothing on the road calls them.
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "battle/relays.h"
#include "battle/scene_in_game.h"
#include "battle/skills/skill_base.h"
#include "battle/units/unit_main_player.h"
#include "records/battle_room.h"
#include "special_motion.h"
#include "tables/skills.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

// -- Cut-ins

Routine Skill_Base::LoadSpecialMotions() {
    // A copy, because the loop waits between its steps, and a change to m_slots in the meantime
    // would invalidate an iterator into it.
    const auto slots = m_slots;
    for (auto& [nPos, slot] : slots)
        if (slot.pSkill->nSkillType != 1)
            co_await LoadSpecialMotion(slot.pSkill->nIdx, slot.pSkill->szSpecialMotionPrefabName);
    // Asked in this order, so a unit that counts as both gets the bomber's; one that is none of
    // these gets no result motion.
    if (m_pUnit->IsBomber() || m_pUnit->IsAWACS())
        co_await LoadSpecialMotion(FX_SPECIALMOTION_RESULT_FLIGHT_MVP_BOMBER, "Result_Flight_MVP_BOMBER");
    else if (m_pUnit->IsFighter())
        co_await LoadSpecialMotion(FX_SPECIALMOTION_RESULT_FLIGHT_MVP_FIGHTER, "Result_Flight_MVP_Fighter");
    // Opens SkillUse, which ignores requests until all the motions have been gone through.
    m_bIsReady = true;
}

// The name is taken by value, so the routine owns it while it waits.
Routine Skill_Base::LoadSpecialMotion(int32_t nKey, std::string szName) {
    Ref<SpecialMotion> pMotion =
        ResourceMgr::LoadPrefab<SpecialMotion>(nullptr, szName, SpawnPoolMgr::m_szPoolName_InGame());
    while (pMotion && !pMotion->m_bIsReady) co_await NextFrame();
    // Reached if loading failed or the motion vanished during the wait; the key then gets no
    // entry, and loading goes on with the next.
    if (!pMotion) co_return;
    m_dicSpecialMotionz[nKey] = pMotion;
    pMotion->Despawn();
}

void Skill_Base::SetAnimationEvent(const SkillInfo& skill) {
    if (!m_Animation || !m_Animation->animations)
        return DebugEx::LogWarning("ERR~!! m_Animation == null [{0}]", skill.nIdx);
    auto& clip = *m_Animation->animations->clips.front();
    // The event belongs to the attack clip alone, so nothing is spawned while another clip stands
    // first. The list of clips must not be empty.
    if (clip.name != skill.szAnimName_Attack01) return;
    const auto szPool = SpawnPoolMgr::m_szPoolName_Normal();
    auto& carrier = SpawnPoolMgr::SpawnItem_EmptyGO(szPool)->GetGameObject();
    carrier.name = "AnimEventMsg";
    // The carrier comes from a pool and may already have such a message, whose fields are then
    // overwritten.
    auto& msg = GetOrAdd<AnimEventMsg>(carrier);
    msg.m_FromUnit = Unit_MainPlayer::Instance();
    // A pointer to the caller's record, which must outlive the event.
    msg.pSkillInfo = &skill;
    // On success the carrier has to stay, for the event points to the message on it; on failure
    // nothing refers to it, and it goes back.
    if (!Unit_Base::AddClipEvents(clip, skill.szTime_Attack01, {.function = AnimEvent::kAttack, .object = &msg}))
        SpawnPoolMgr::DespawnItem(szPool, &carrier.transform);
}

// -- Asking the room

// The room's answer marks the slot, and later starts its cooldown.
void Skill_Base::SkillUse(ITEM_EQUIPPOS nTheSkillEquipPos) {
    auto i = m_slots.find(nTheSkillEquipPos);
    if (m_bIsReady && i != m_slots.end() && GetCoolTime(nTheSkillEquipPos) == 0 && !i->second.bIsUse)
        StartRoutine(SendMsgSkillMain(i->second.pSkill));
}

// The low four bits say who is listed as a target, the others set conditions for sending; a row
// combines them.
struct SkillSender {
    enum : uint8_t {
        kCaster = 1,
        kTeamNear = 2, // other players within 150
        kTeam = 4,
        kEnemies = 8,
        kAWACSOnly = 16,
        kNextFrame = 32,
        kNothing = 64
    };
    static uint8_t Of(int32_t nTheSkillIdx) {
        static const std::pair<uint8_t, std::vector<int32_t>> kKinds[] = {{kCaster | kNextFrame, {3, 5, 6, 22}},
                                                                          {kCaster | kAWACSOnly, {10, 14, 23}},
                                                                          {0, {11}},
                                                                          {kAWACSOnly, {15}},
                                                                          {kTeamNear | kCaster | kAWACSOnly, {12, 13}},
                                                                          {kTeamNear | kCaster, {16, 40, 41, 54}},
                                                                          {kTeamNear, {18, 49, 53, 55}},
                                                                          {kTeamNear | kNextFrame, {17}},
                                                                          {kEnemies, {19}},
                                                                          {kTeam, {21}},
                                                                          {kNothing, {4, 9, 38, 50, 56, 57}}};
        for (auto& [nKind, skills] : kKinds)
            if (std::ranges::count(skills, nTheSkillIdx)) return nKind;
        // Numbers from 0 to 57 without a row target the caster: 7 gives kCaster, while -1 and 58
        // give kNothing and send no request.
        return nTheSkillIdx >= 0 && nTheSkillIdx <= 57 ? kCaster : kNothing;
    }
};

Routine Skill_Base::SendMsgSkillMain(const SkillInfo* pTheSkillInfo) {
    if (!pTheSkillInfo) co_return;
    // The targets are gathered after the wait, so they match the moment of sending.
    if (SkillSender::Of(pTheSkillInfo->nIdx) & SkillSender::kNextFrame) co_await NextFrame();
    if (auto targets = GetSkillTargets(pTheSkillInfo->nIdx)) _MsgMgr::ReqSkillUse(pTheSkillInfo->nIdx, *targets);
}

// No value means that no request goes out; an empty list still does. Skill 12 yields nothing
// unless the unit is an AWACS, and then the team nearby followed by the caster.
std::optional<List<Ptr<_MissionObjKey>>> Skill_Base::GetSkillTargets(int32_t nTheSkillIdx) const {
    const uint8_t nKind = SkillSender::Of(nTheSkillIdx);
    if (nKind & SkillSender::kNothing || (nKind & SkillSender::kAWACSOnly && !m_pUnit->IsAWACS())) return {};
    List<Ptr<_MissionObjKey>> targets;
    // Skills 11 and 15 have no other bits, so their list stays as it was constructed.
    if (nKind & ~SkillSender::kAWACSOnly) targets.clear(); // an empty list, where the others send none
    if (nKind & SkillSender::kTeamNear) m_pUnit->GetPlayerInCollision(targets, true);
    // The flag picks the side: skill 21 passes true for its own team, skill 19 false for the
    // enemies. A row with both bits would get the team alone.
    if (nKind & (SkillSender::kTeam | SkillSender::kEnemies)) GetPlayerAllMap(targets, nKind & SkillSender::kTeam);
    if (nKind & SkillSender::kCaster) targets.push_back(m_pUnit->m_pMissionObjKey());
    return targets;
}

// Covers the whole map without a limit of distance. The hero is left out, so a skill that includes
// him needs kCaster as well.
void Skill_Base::GetPlayerAllMap(List<Ptr<_MissionObjKey>>& lstTheObjKeyz, bool bIsMyTeam) const {
    for (auto* pUnit : SceneMgr_InGame::GetUserList())
        if (!pUnit->bIsMainPlayer() && pUnit->IsOnMySide() == bIsMyTeam)
            lstTheObjKeyz.push_back(pUnit->m_pMissionObjKey());
}

// -- Telling camera, crosshair and hero

void Skill_MainPlayer::SendMsg_CameraView(InGameCamera_ViewType nTheCameraView, bool bThePosFixed,
                                          const Transform* trnTheFixedPos) {
    // The lambda captures by reference, so it must have run before this function returns; the same
    // holds for the two senders below.
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_CameraView>([&](auto& msg) {
        msg.nViewType = nTheCameraView;
        msg.bPosFixed = bThePosFixed;
        // Without a transform the message keeps its own default position.
        if (trnTheFixedPos) msg.vFixedPos = trnTheFixedPos->Position();
        msg.nPilotIdx = K7DAziMgr::GetMyPilotIdx();
    });
}
void Skill_MainPlayer::SendMsg_CrosshairActive(bool bTheActive) {
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_Crosshair_Active>([&](auto& msg) { msg.bActive = bTheActive; });
}
void Skill_MainPlayer::SendMsg_MainPlayerState(bool bTheSkillStart) {
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_MainPlayer_SkillUse>(
        [&](auto& msg) { msg.bSkillStart = bTheSkillStart; });
}
}
