/*
 * Answers what a room is playing from its wave index alone, and runs the clocks that move it on.
 * OnTimer first serves the pending moves (back, next stage, next wave, end of the mission), and
 * only a tick without one goes on to the wave clock, spawning, messages and effects. The wave
 * clock lives in the room's record as an end time with the step that set it; SetTimer starts it,
 * and CheckTimer acts once it has run out.
 */
#include "mission_room.h"
#include "core/codes.h"
#include "linker.h"

namespace _MissionLib {

MissionRoom::MissionRoom(Linker& host, Ptr<_MissionRoomInfo> record) : m_Host(host), m_RoomInfo(std::move(record)) {
    // The parameter has been moved from by now, so the body has to use the member.
    if (m_RoomInfo->bIsSoloPlay) m_RoomInfo->MissionPCInfoz.clear(); // they come in one by one
}

bool MissionRoom::isVDLFieldBattle() const { return MISSION_WAVEIDX::IsFieldBattleWave(nWaveIdx()); }
bool MissionRoom::isVDLFieldBoss() const {
    return isVDLFieldBattle() && MISSION_WAVEIDX::IsFieldBossWave(nWaveIdx()) && !Util::IsMissionWaiting(nWaveIdx());
}
bool MissionRoom::isVDLPVPBattle() const { return MISSION_WAVEIDX::IsPVP(nWaveIdx()); }
bool MissionRoom::isVDLDungeon() const { return MISSION_WAVEIDX::IsDungeonWave(nWaveIdx()); }
bool MissionRoom::isVDLBossDungeon() const { return MISSION_WAVEIDX::IsBossDungeonWave(nWaveIdx()); }
bool MissionRoom::isVDLTimeBossDungeon() const { return MISSION_WAVEIDX::IsTimeBossDungeon(nWaveIdx()); }
bool MissionRoom::isVDLWorldBossDungeon() const { return MISSION_WAVEIDX::IsWorldBossDungeon(nWaveIdx()); }
bool MissionRoom::isVDLDragonRaid() const { return MISSION_WAVEIDX::IsDragonRaid(nWaveIdx()); }
int32_t MissionRoom::GetDungeonIdx() const { return MISSION_WAVEIDX::GetDungeonIdx(nWaveIdx()); }

bool MissionRoom::IsEnd() const {
    return nWaveIdx() == MISSION_WAVEIDX::SUCCESS || nWaveIdx() == MISSION_WAVEIDX::FAIL;
}
// The end timer keeps a finished room ticking, otherwise OnTimer would return before it reached
// OnMissionEnd.
bool MissionRoom::IsDoing() const { return (nWaveIdx() >= 0 && !IsEnd()) || m_nMissionEndTimer; }
bool MissionRoom::isAttackBlock() const { return isMission() && Util::IsMissionWaiting(nWaveIdx()); }
int64_t MissionRoom::nPlaySec() const {
    // Whole seconds, rounded down: 2999 ms count as 2. A start time in the future gives 0.
    return std::max<int64_t>(0, Global::GetTickCount() - m_RoomInfo->nStartTime) / 1000;
}

void MissionRoom::OnTimer() {
    auto now = Global::GetTickCount();
    if (now - m_nLastTimer < 100) return;
    m_nLastTimer = now;
    if (!IsDoing()) return;

    // A new stage or wave is all that happens in its tick.
    if (m_nStageBackTimer > 0 && now > m_nStageBackTimer) return ChangeStage(0);
    // A count of 1 moves one stage on, while the 0 above starts the current stage again.
    if (m_nNextStageTimer > 0 && now >= m_nNextStageTimer) return ChangeStage(1);
    if (m_nNextWaveTimer > 0 && now >= m_nNextWaveTimer && m_nNextWave > 0) {
        StartWave(m_nNextWave);
        // Comes after the start, so the timer that has just fired can't fire again at the next
        // tick.
        return InitNextTimer();
    }
    if (m_nMissionEndTimer && now > m_nMissionEndTimer) {
        OnMissionEnd();
        m_nMissionEndTimer = 0;
        return;
    }

    CheckTimer(now);
    for (auto& step : std::vector(m_Intervalz)) HPChangeTrigger(*step, nullptr);
    OnTimer_MercenaryRespawn(now);
    List<Monster> spawned;
    // Asked again because the wave clock or a trigger above may have ended the battle within this
    // tick.
    if (IsDoing()) CheckSpawn(spawned);
    OnTimer_Potion();
    SendBroadcast_MissionRespawn(spawned);
    SendBroadcast_MissionBoard(true);
    OnTimer_SkillEffect(now);
    OnTimer_NpcAIControl(now);
    OnTimer_BossDungeonRefresh();
    OnTimer_UserRespawn();
}

void MissionRoom::ChangeStage(int32_t nTheCnt) {
    // Has to come before the stage changes, while the wave index still names the dungeon being
    // left.
    ReportBossDungeon(); // the last blows
    auto nStage = IncreseBattleStage(nTheCnt);
    OnBattleStageChangeBefore();
    StartBattleStage(nStage);
    OnBattleStageChangeAfter();
    InitNextTimer();
}

void MissionRoom::InitNextTimer() {
    InitStageBackTimer();
    InitNextStageTimer();
    InitNextWaveTimer();
}

// -- The clock of a wave. What it ends, its entry says: FBT the calm before a stage, DGT a dungeon, PVPT a fight in the
// arena; other clocks lead to the next wave.

void MissionRoom::SetTimer(const WaveStep& step) {
    // For a clock step nMakeCnt holds seconds: 90 puts the end 90000 ms from now. The 64-bit
    // factor keeps long clocks from overflowing.
    m_RoomInfo->nTimerEndTime = Global::GetTickCount() + int64_t{1000} * step->nMakeCnt;
    m_RoomInfo->timerInfo = step;
    // A clock marked HT runs without being announced to the game.
    if (!step->HasMark("HT")) SendBroadcast_MissionTimer(step->nMakeCnt);
}

void MissionRoom::InitTimer() {
    auto& clock = m_RoomInfo->timerInfo;
    // A clock can list wave indexes among its marks, and it survives a change to one of those
    // waves.
    if (clock && clock->HasMark(nWaveIdx())) return; // it runs on in this wave
    auto me = Me();
    // Pending moves are called off, except on the field while the player is dead: the timer that
    // takes them back must stay.
    if (!isVDLFieldBattle() || !me || !me->isDie()) InitNextTimer(); // a dead hero still goes back
    DelTimer();
}

void MissionRoom::DelTimer() {
    m_RoomInfo->nTimerEndTime = 0;
    m_RoomInfo->timerInfo = nullptr;
    SendBroadcast_MissionTimer(0);
}

int32_t MissionRoom::GetRemainTimerSec() const {
    if (!m_RoomInfo->nTimerEndTime || !m_RoomInfo->timerInfo) return 0;
    return static_cast<int32_t>((m_RoomInfo->nTimerEndTime - Global::GetTickCount()) / 1000);
}

void MissionRoom::CheckTimer(int64_t now) {
    // Holds the step, since StartWave may replace the record's clock while it is still in use
    // here.
    auto clock = m_RoomInfo->timerInfo;
    if (!clock || !m_RoomInfo->nTimerEndTime || now <= m_RoomInfo->nTimerEndTime) return;
    // A mark counts only in its own kind of content; elsewhere the clock falls through to its next
    // wave, and a negative key means none. An expired dungeon clock doesn't leave at once: it sets
    // the back timer to 5 seconds, and OnTimer then calls ChangeStage(0).
    if (isVDLFieldBattle() && clock->HasMark("FBT"))
        StartWave(bIsFieldBackTurn ? MISSION_WAVEIDX::GetFieldBeforeWaveIdx(nWaveIdx()) : clock->nIsNextWaveKey);
    else if ((isVDLDungeon() || isVDLBossDungeon()) && clock->HasMark("DGT"))
        SetVDLStageBackTimer(5);
    else if (isVDLPVPBattle() && clock->HasMark("PVPT"))
        EndPVP(nullptr);
    else if (clock->nIsNextWaveKey >= 0)
        StartWave(clock->nIsNextWaveKey);
    m_RoomInfo->nTimerEndTime = 0;
    m_RoomInfo->timerInfo = nullptr;
}
}
