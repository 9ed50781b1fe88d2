/*
 * Plays another player's hero in this battle, as the room's records and messages describe it.
 * Initialize builds the figure, Spawn brings it in with its mercenaries, and FrameMove picks a
 * target and hands it to Fight with rules that suit the battle and the class. Its skills depend on
 * cool times kept in the shared manager under slot and pilot: SetMissionPCInfo adds them,
 * DoSkillAttack starts them, and Despawn or a change of stage deletes them. The record has to be
 * there before it fights, since the class and the skills are read from it.
 */
#include "unit_player.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/map_mgr.h"
#include "battle/markers.h"
#include "battle/older/impacts.h"
#include "battle/older/movement.h"
#include "core/clock.h"
#include "engine/motion/paths.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"
#include "service/battle_questions.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/skills.h"
#include "ui/resource_mgr.h"
#include "unit_main_player.h"
#include "unit_npc_vehicle.h"

namespace KVR7 {

std::string Unit_Player::m_szUnitName() const { return _pMissionPCInfo ? _pMissionPCInfo->szNickName : Text(); }
int32_t Unit_Player::nUserLevel() const { return _pMissionPCInfo ? _pMissionPCInfo->nLevel : 0; }

// -- Coming and going

void Unit_Player::SetMissionPCInfo(const Ptr<_MissionPCInfo>& pTheMissionPCInfo) {
    Unit_Hero::SetMissionPCInfo(pTheMissionPCInfo);
    if (!_pMissionPCInfo) return;
    if (m_pInGame_Pointer) m_pInGame_Pointer->SetTarget(_pMissionPCInfo);
    // Comes after the base has taken the record, because GetSkill reads the skill slots from it.
    AddCoolTime();
}

// It is out of sight until the room lets it in.
Routine Unit_Player::Initialize() {
    co_await SetUpFigure("[Player]{0}");
    m_pInGame_Pointer =
        ResourceMgr::LoadPrefab<Part_InGame_Pointer>(trn_InGame_Pointer, "Part_InGame_Pointer", GetPoolName());
    SetActive(m_pInGame_Pointer, false);
    // A record that arrived before the pointer was loaded could not be shown on it by
    // SetMissionPCInfo, so it is handed over here.
    if (m_pInGame_Pointer) m_pInGame_Pointer->SetTarget(_pMissionPCInfo);
    m_pPlayerMove = &GetOrAdd<Move_Player>(GetGameObject());
    m_pPlayerMove->SetUnit(this);
    _bIsReady = m_bGameStart = true;
    // Setting up takes time, and Spawn may have come in between; then the unit is shown at once.
    SetActive(m_bIsSpawn);
}

void Unit_Player::Spawn() {
    using namespace K7DAzi::Util;
    if (m_bIsSpawn && m_bIsLive) return;
    m_fSpawnTime = Clock::GameTime();
    m_bIsSpawn = true;
    SetHp(m_nMaxHp);
    Show();
    Enter(IsVDLPVP()         ? GetPVPEnemySpawnPosition()
          : IsVDLWorldBoss() ? GetWorldBossPlayerSpawnPosition()
          : IsVDLTimeBoss()  ? GetTimeBossPlayerSpawnPosition()
                             : "",
          1.5f, 10);
    PlayIdle();
    // Left alone, the DoKill of a falling mercenary would release the same number later, when
    // LoadMercenary has already run.
    for (auto& pMercenary : m_Mercenaryz) // the room has revived them all, also one who is still falling
        if (pMercenary && pMercenary->IsDying()) ReleaseMercenary(pMercenary->m_nMercenaryNum);
    LoadMercenary();
    SetFlag(false);
}

// It stays in its last pose, and the others walk over it.
void Unit_Player::Despawn() {
    m_bIsLive = m_bIsSpawn = false;
    m_fSpawnTime = 0;
    StandStill();
    if (m_Agent) m_Agent->enabled = false;
    DelCoolTime();
}

void Unit_Player::Kill(bool bTheImmediately) {
    if (!_bIsReady || !m_bIsSpawn) return;
    if (!bTheImmediately) ShowExplosion(*this);
    Despawn();
}

std::optional<vec3> Unit_Player::GetMercenaryPlace(size_t nSlot) const {
    // Slot 0 stands 1 to the right, slot 2 stands 3. The line follows the fixed direction kRight
    // and does not turn with the hero.
    return position() + kRight * float(nSlot + 1);
}

std::vector<Ref<Unit_Base>>* Unit_Player::GetMercenaryList() {
    auto* pHero = Unit_MainPlayer::Instance();
    // The mercenaries of the other players are listed with the main hero, so without one there is
    // no list.
    return pHero ? &pHero->m_lstMercenaryUnit_OtherPlayerz : nullptr;
}

// -- Fighting

void Unit_Player::FrameMove() {
    if (!m_bIsSpawn || !m_bIsLive) return;
    // In PVP the main hero is the only opponent it takes; elsewhere it is the next target unit.
    m_UnitTarget = K7DAziMgr::pUserData()->IsVDLPVPMode() ? Unit_MainPlayer::Instance() : GetNextNearestTargetUnit();
    const bool bIsWizard = IsWizard(_pMissionPCInfo->GetCharacterClass());
    // The PVP rule comes first, so there a wizard differs only in always facing its target.
    // Elsewhere a wizard keeps a cadence of 1.5, uses no skills and stops when it has no target,
    // while the others strike at 0.8.
    if (auto* pMap = InGameMapMgr::Instance(); pMap && K7DAzi::Util::IsVDLPVP())
        Fight(m_UnitTarget, {.bAlwaysFaces = bIsWizard}, pMap->m_trn_Player_Battle_Position_PVP_Enemy);
    else if (bIsWizard)
        Fight(
            m_UnitTarget,
            {.fCadence = 1.5, .fFarSpeed = 12, .bUsesSkills = false, .bAlwaysFaces = true, .bStopsWithoutTarget = true},
            nullptr);
    else
        Fight(m_UnitTarget, {.fCadence = 0.8, .fFarSpeed = 0}, nullptr);
}

std::string Unit_Player::m_szCoolTime_Skill_Gauge(size_t nSlot) const {
    // Slots count from 0 in the code and from 1 in the key: slot 0 of pilot 7 becomes
    // m_szCoolTime_Skill_1_Player_7.
    return Format("m_szCoolTime_Skill_{0}_Player_{1}", nSlot + 1, m_nPilotIdx());
}

const SkillInfo* Unit_Player::GetSkill(size_t nSlot) const {
    // An empty slot gives null, which the callers take as a slot to pass over.
    auto slot = _pMissionPCInfo->GetSkillSlot(SkillPos(nSlot));
    return slot && slot->equippedSkill ? Infoz<SkillInfo>(slot->equippedSkill->nInfoIdx) : nullptr;
}

void Unit_Player::AddCoolTime() {
    for (size_t nSlot = 0; nSlot < kSkillSlots; ++nSlot)
        if (auto* pSkill = GetSkill(nSlot))
            _CoolTimeMgr::Instance()->AddCoolTime(m_szCoolTime_Skill_Gauge(nSlot),
                                                  SkillData::Create(pSkill->nIdx).nCoolTimeSec(), true);
}
void Unit_Player::DelCoolTime() {
    // Goes through all the slots without asking for a skill, because the record may have changed
    // since the entries were added.
    for (size_t nSlot = 0; nSlot < kSkillSlots; ++nSlot)
        _CoolTimeMgr::Instance()->DelCoolTime(m_szCoolTime_Skill_Gauge(nSlot));
}

bool Unit_Player::DoSkillAttack(Unit_Base& TheToUnit) {
    for (size_t nSlot = 0; nSlot < kSkillSlots; ++nSlot) {
        auto* pSkill = GetSkill(nSlot);
        // Lower slots go first, and one call casts one skill at most. If slot 0 is still cooling
        // and slot 1 is full, slot 1 is cast and those after it wait for a later call.
        if (!pSkill || !IsCoolTimeFull(m_szCoolTime_Skill_Gauge(nSlot))) continue;
        CastSkill(nSlot, *pSkill, TheToUnit);
        _CoolTimeMgr::Instance()->StartCoolTime(m_szCoolTime_Skill_Gauge(nSlot));
        return true;
    }
    return false;
}

// -- What the room says

void Unit_Player::OnSkillEffectDel(int32_t nInfoIdx) {
    if (nInfoIdx == Int(IDX_SKILLINFO::RADAR_JAMMER)) Show();
}

void Unit_Player::DoMsg(const BasePacket* pThePacket) {
    if (!pThePacket) return;
    Unit_Hero::DoMsg(pThePacket);
    DoFlightMsg(pThePacket);

    if (auto info = FindReadyRecord(pThePacket, m_nPilotIdx())) {
        SetMissionPCInfo(info);
        m_bGameStart = true;
    } else if (auto* pRefresh = As<SM_K7_Msg_MissionUserRefresh>(pThePacket)) {
        // Before Initialize is through, a refresh is dropped; a ready record, in contrast, is
        // taken at any time.
        if (!_bIsReady || !IsMe(pRefresh->missionPCInfo)) return;
        SetMissionPCInfo(pRefresh->missionPCInfo);
        m_bGameStart = true;
    } else if (auto* pClose = As<SM_K7_Req_MissionClose>(pThePacket)) {
        // Leaving the mission only lays the unit down; the object stays until the stage changes.
        if (_bIsReady && IsMe(pClose->missionPCInfo)) Despawn();
    } else if (As<SM_VD_Msg_BattleStageChange>(pThePacket)) { // its mercenaries go with their pool
        // The entries live in the manager and not in this unit, so they would outlast it if they
        // were not deleted before it is destroyed.
        DelCoolTime();
        Del_Dele(); // what follows in this frame is meant for a new copy
        DestroyScript(this);
    } else if (As<_Msg4Client_Side_Pointer>(pThePacket)) {
        SetActive(m_pInGame_Pointer, true);
    }
}
}
