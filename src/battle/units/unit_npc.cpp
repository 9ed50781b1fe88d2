/*
 * Turns the record that a battle room keeps of an NPC into working state: its options, its target
 * groups, its spawn place and its patrol round. SetNpcInfoz splits the record's comma lists, and
 * TakePath asks the path manager for the place and the round. Both read m_MissionMakeObj, so it
 * has to be set before they are called. SetHp hands the figure to the base and, in a realm war,
 * reports it to the gauge as well.
 */
#include "unit_npc.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/markers.h"
#include "battle/path_mgr.h"
#include "battle/scene_in_game.h"
#include "core/clock.h"
#include "core/numbers.h"
#include "records/battle_room.h"
#include "tables/airplanes.h"

namespace KVR7 {

int32_t Unit_Npc::nGroupIdx() const { return m_MissionMakeObj ? m_MissionMakeObj->nGroupIdx : -10; }
bool Unit_Npc::IsOfType(int32_t n) const { return m_MissionMakeObj && m_MissionMakeObj->nObjectType == n; }
std::string Unit_Npc::m_szUnitName() const {
    auto* pInfo = m_pAirplaneInfo();
    return pInfo ? LangString(pInfo->nAirplaneNameIdx) : Text();
}

void Unit_Npc::SetNpcInfoz(const Ptr<_MissionMakeObj>&, int32_t nTheMakeIdx) {
    m_nMakeIdx = nTheMakeIdx;
    if (!m_MissionMakeObj) return;
    _pMissionObjKey = nullptr; // the next who asks gets a new one

    m_lstSubOptionz.clear();
    for (auto& szOption : Split(m_MissionMakeObj->szSubKeyOption, ',')) {
        // Options are asked for in capitals, such as "NA" or "R1", so the record's spelling is
        // levelled before it is compared.
        for (char& c : szOption) c = char(std::toupper(static_cast<unsigned char>(c)));
        if (!HasSubOption(szOption)) m_lstSubOptionz.push_back(szOption);
    }
    m_lstTargetGroup.clear();
    for (auto& szGroup : Split(m_MissionMakeObj->szTargetGroup, ',')) {
        // The list "p,3,x,3" gives {-1, 3}: text without a number is passed over, and so is a
        // repeat.
        auto nGroup = ToLower(szGroup) == "p" ? -1 : ParseNumber<int32_t>(szGroup);
        if (nGroup && !std::ranges::count(m_lstTargetGroup, *nGroup)) m_lstTargetGroup.push_back(*nGroup);
    }
}

void Unit_Npc::CheckAttackTarget() {
    // The order of the record decides: the first group that yields a unit wins, and a target it
    // already has is kept.
    for (int32_t nGroup : m_lstTargetGroup)
        if (!m_pAttackTarget) m_pAttackTarget = SceneMgr_InGame::GetTargetUnit(nGroup);
}

void Unit_Npc::Spawn(int32_t nTheWavePlayCnt) {
    m_nWavePlayCnt = nTheWavePlayCnt;
    Spawn();
}

void Unit_Npc::Spawn() {
    if (!_bIsReady || (m_bIsSpawn && m_bIsLive)) return;
    m_fSpawnTime = Clock::GameTime();
    m_bIsSpawn = true;
    SetHp(m_nMaxHp);
    m_nUnitState = UNIT_STATE::Idle;
    SendMsg_UnitState();
    Show();
    SetActive(m_pInGame_Pointer, true);
}

void Unit_Npc::Despawn() {
    m_bIsLive = m_bIsSpawn = false;
    m_fSpawnTime = 0;
    _pMissionObjKey = nullptr;
    Hide();
    SendMsg_UnitState(false);
}

void Unit_Npc::SetHp(int32_t nTheHp) {
    Unit_Base::SetHp(nTheHp);
    if (K7DAziMgr::bIsRVR()) SendMsg_BombingTargetGuage();
}

// The targets of a realm war count down together: R1 from 300 %, R2 from 200 %, the last from 100 %.
void Unit_Npc::SendMsg_BombingTargetGuage() const {
    static constexpr std::pair<const char*, int32_t> kBehind[] = {{"R0", 0}, {"R1", 200}, {"R2", 100}, {"R3", 0}};
    auto msg = Make<_Msg4Client_SetBombingTargetGuage>();
    const float fRemain = msg->fGuageFillAmount = m_fRemainHp();
    auto* pKind = std::ranges::find_if(kBehind, [&](auto& kind) { return HasSubOption(kind.first); });
    if (pKind != std::end(kBehind)) {
        // An emptied R1 or R2 shows a full bar again, because the targets behind it still stand.
        // R1 at half health reads 250%, and at nothing 200% with the bar at 1. A fallen R3 has
        // nothing behind it and sends no text.
        if (fRemain == 0 && pKind->second) msg->fGuageFillAmount = 1;
        if (m_bIsLive || msg->fGuageFillAmount > 0)
            msg->szGuageValue = Format("{0}%", Trunc(fRemain * 100) + pKind->second);
    }
    if (m_nTeam() == 1) msg->nNation = NATION::AXIS;
    if (m_nTeam() == 2) msg->nNation = NATION::ALLI;
    if (m_nTeam() == 3) msg->nNation = K7DAziMgr::nRVROwnerNation();
    K7DAziMgr::AddPacketReceive(msg);
}

Routine Unit_Npc::SpawnPositionSetting() {
    while (!InGamePathMgr::CheckIsReady()) co_await NextFrame();
    // Without a round of at least two points the flag stays as it was.
    if (TakePath()) m_bSpawnPosSetting = true;
}

bool Unit_Npc::TakePath() {
    const int32_t nPathIdx = m_MissionMakeObj ? m_MissionMakeObj->nPathIdx : -1;
    auto* pPoint = InGamePathMgr::GetPath(nPathIdx, m_nMakeIdx);
    if (!pPoint) return false;
    m_vSpawnPos = pPoint->Position();
    m_qSpawnRot = pPoint->Rotation();

    std::vector<vec3> round;
    InGamePathMgr::GetPatrolPath(nPathIdx, round);
    m_nPatrolIdx = 0;
    m_dicPatrolPosz = {m_vSpawnPos};
    // The round keeps its shape and is shifted as a whole: with points at 10 and 20 and a spawn
    // place at 12, the patrol runs from 12 to 22.
    for (size_t i = 1; i < round.size(); ++i) m_dicPatrolPosz.push_back(m_vSpawnPos + round[i] - round[0]);
    return round.size() > 1;
}
}
