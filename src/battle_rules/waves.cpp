// How a room moves: from wave to wave, from stage to stage, into dungeons and the arena and back.
#include "core/codes.h"
#include "core/dice.h"
#include "formulas/npc_calc.h"
#include "linker.h"
#include "records/hero_messages.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"

namespace _MissionLib {

// "nWaveIdx1001" and "nIdx1": the setup's names for a wave and a step. Short enough to need no memory of their own.
static std::string WaveKey(int32_t n) { return "nWaveIdx" + std::to_string(n); }
static std::string StepKey(int32_t n) { return "nIdx" + std::to_string(n); }

// Only waves that pass this are logged when the setup lacks them; end waves and the waiting wave
// may be absent without a word.
static bool HasSteps(int32_t n) { // or should have
    return !Util::IsEndWaveIdx(n) && !Util::IsMissionWaiting(n);
}

// The order matters: everything that concerns the old wave comes before m_RoomInfo->nWaveIdx is
// overwritten, and everything that resets, spawns or announces the new one comes after. A request
// for the wave that is already running changes nothing.
void MissionRoom::StartWave(int32_t nTheWaveIdx) {
    auto nOld = nWaveIdx();
    if (nTheWaveIdx == nOld) return m_Host.OutputLog("Already start wave : {0}", nOld);
    // Gets the wave that was asked for, before DecideWave has its say, and needs the old wave's
    // play count as it stands.
    ChangeContent(nOld, nTheWaveIdx);
    nTheWaveIdx = DecideWave(nTheWaveIdx);

    // Works on the steps of the current wave, so it has to run while the room still holds the old
    // index.
    ClearWaveNpc();
    SendBroadcast_MissionBoard(true);
    m_nSelectedBranchIdx = nOld;
    m_RoomInfo->nWaveIdx = nTheWaveIdx;
    m_RoomInfo->nWaveStartTime = Global::GetTickCount();
    m_Boardz.clear();
    InitTimer();
    // Steps live in the room's setup and keep their counters from the last time this wave was
    // played, so the new wave's steps are reset as well.
    for (auto& step : GetWaveInfo()) InitWaveInfo(*step);
    ++m_WavePlayCntz[nTheWaveIdx];
    m_Intervalz.clear();

    SendBroadCast_WaveChange();
    // Only logged: the wave starts all the same, just without steps.
    if (nTheWaveIdx > 0 && HasSteps(nTheWaveIdx) && !FindWave(nTheWaveIdx))
        m_Host.OutputLog("CheckSpawn() Wrong WaveKey - {0}, WaveKey : {1}", m_RoomInfo->szClassifiedMissionIdx,
                         WaveKey(nTheWaveIdx));
    List<Monster> spawned;
    CheckSpawn(spawned);
    SendBroadcast_MissionRespawn(spawned);
    SendBroadcast_MissionBoard(false);
    if (Util::IsSuccessWaveIdx(nTheWaveIdx)) OnMissionOver(MISSION_WAVEIDX::SUCCESS);
    if (Util::IsFailWaveIdx(nTheWaveIdx)) OnMissionOver(MISSION_WAVEIDX::FAIL);
    WaveChangeHandler(*this, nTheWaveIdx);
    OnWaveStart();
    if (isVDLFieldBoss()) SendBroadcast_BattleStageBossStart();
}

// Compares the kind of the old wave with that of the new one. The first kind that differs decides,
// in the order arena, boss dungeon, dungeon, so a move that changes two of them at once runs only
// the earlier branch.
void MissionRoom::ChangeContent(int32_t nTheOldWaveIdx, int32_t nTheWaveIdx) {
    using namespace MISSION_WAVEIDX;
    auto changes = [&](auto content) { return content(nTheOldWaveIdx) != content(nTheWaveIdx); };
    if (changes(IsPVP)) {
        for (auto& pilot : GetPCz())
            if (pilot->nTeam == 2) DelPC(pilot, true);
        if (IsPVP(nTheWaveIdx)) Link::_::OnPVPPlay();
    } else if (changes(IsBossDungeonWave)) {
        for (auto& pilot : GetPCz())
            if (!IsMe(pilot->nPilotIdx)) DelPC(pilot, true);
        if (IsTimeBossDungeon(nTheWaveIdx)) Link::_::OnTimeBossPlay();
    } else if (changes(IsDungeonWave) && IsDungeonWave(nTheWaveIdx))
        Link::_::OnDungeonPlay();

    // Independent of the chain above: step 0 of a field wave restores the hero, also when the wave
    // before it was a field wave.
    if (IsFieldBattleWave(nTheWaveIdx) && GetFieldBattleStep(nTheWaveIdx) == 0)
        RefreshMe();
    else if (IsDungeonWave(nTheOldWaveIdx)) {
        // The record only rises: if this wave comes out as stage 3 and the record says 5, it stays
        // 5.
        auto& nStage = m_currentDungeonRecord->nStage;
        nStage = std::max(nStage, NpcCalc_VDL::GetDungeonStage(nTheOldWaveIdx, m_WavePlayCntz.get(nTheOldWaveIdx)));
    }
}

// A stage begins with the hero and all mercenaries at their best.
void MissionRoom::RefreshMe() {
    // A dead hero is respawned, a living one gets a single heal of nMaxHP plus nMaxDef, added in
    // 64 bits so that two large values can't overflow. Without a hero nothing is sent.
    auto me = Me();
    if (!me) return;
    if (me->isDie())
        UserRespawn(me);
    else
        UserHeal(me, int64_t{me->nMaxHP} + me->nMaxDef, Make<_MissionObjKey>(*me));
    SendBroadCast_MercenaryRespawn(me->nPilotIdx, AllMercenaryHPReset(*me));
    SendBroadcast_MissionUserRefresh(me);
}

// Clears only what playing has left in a step. What the setup says, such as nTotalMakeCnt or
// nIsNextWaveKey, stays for the next time.
void MissionRoom::InitWaveInfo(_MissionWaveInfo& step) {
    step.nRespwanCnt = 0;
    step.nLastRespawnTime = 0;
    step.MakeObjz.clear();
    step.DieObjList.clear();
    step.szStar = Text();
}

// The keys of the living are collected first, because InitWaveInfo empties MakeObjz and nobody
// could be named afterwards.
void MissionRoom::ClearWaveNpc() {
    List<Key> gone;
    for (auto& monster : GetAllNPCInfoInWave()) gone.push_back(Make<_MissionObjKey>(*monster));
    for (auto& step : GetWaveInfo()) InitWaveInfo(*step);
    SendBroadcast_NpcDie(gone);
}

// The first result stands: while the end timer is set, later calls change nothing. The timer is in
// milliseconds, so the mission ends four seconds from now.
void MissionRoom::OnMissionOver(int32_t nTheWaveIdx) {
    if (m_nMissionEndTimer) return;
    if (!IsTeamBattle() || nTheWaveIdx == MISSION_WAVEIDX::FAIL) m_RoomInfo->nWaveIdx = nTheWaveIdx; // else: who won
    m_nMissionEndTimer = Global::GetTickCount() + 4000;
}

// Accepts only a wave that some step of the current wave names as its next; any other number is
// ignored. It returns right after the first match, so two steps leading to the same wave start it
// once.
void MissionRoom::SelectBranch(int32_t nTheWaveIdx) {
    for (auto& step : GetWaveInfo())
        if (step->nIsNextWaveKey == nTheWaveIdx) {
            StartWave(nTheWaveIdx);
            m_RoomInfo->nSelectedBranch = nTheWaveIdx;
            return;
        }
}

// -- Stages

int32_t MissionRoom::GetNowbattleStage() const {
    // The room's stage is that of its first pilot. An empty room, or a pilot with a stage below 1,
    // counts as stage 1.
    auto first = FirstPC();
    return first ? std::max(1, first->nBattleStage) : 1;
}

// Falls back to the nearest lower stage in the table. With stages 1, 2, 3 and 5, a 4 becomes 3 and
// a 9 becomes 5; if nothing lies below, the result is 1. An empty table lets each number through.
int32_t MissionRoom::KnownStage(int32_t nTheStage) {
    InfozLib::Sheet<InfozLib::BattleStageInfo> stages;
    if (stages.empty() || stages.Find(nTheStage)) return nTheStage;
    int32_t nLast = 1;
    for (auto* stage : stages)
        if (stage->nIdx < nTheStage) nLast = std::max(nLast, stage->nIdx);
    return nLast;
}

// Returns the stage that was really set, which may be lower than the one asked for. Without a
// pilot nothing is stored and the answer is 1.
int32_t MissionRoom::SetBattleStage(int32_t nTheBattleStage) {
    auto first = FirstPC();
    if (!first) return 1;
    return first->nBattleStage = KnownStage(std::max(1, nTheBattleStage));
}

// At the end of the table the stage stands still: if 50 is the last, 50 + 1 is brought back to 50.
int32_t MissionRoom::IncreseBattleStage(int32_t nTheCnt) { return SetBattleStage(GetNowbattleStage() + nTheCnt); }

void MissionRoom::StartBattleStage(int32_t nTheBattleStage) {
    // Compared before the stage is overwritten: starting the same stage again keeps the failed
    // boss in mind, which StartFieldBossAgain asks for.
    if (nTheBattleStage != m_RoomInfo->nBattleStage) m_bIsFieldBossFail = false;
    m_RoomInfo->nBattleStage = nTheBattleStage;
    Tell(m_Host.m_fnOnBattleStageChange, m_RoomInfo, nTheBattleStage);
    auto* stage = InfozLib::Infoz<InfozLib::BattleStageInfo>(nTheBattleStage);
    // For a stage without a row the number is stored and the host told, but the wave stays as it
    // is.
    if (!stage) return;
    SendBroadCast_PlayerPositionChange(stage->nMapStageIdx);
    bIsFieldBackTurn = Dice::Battle().Roll(0, 1) == 0;
    // Each map has its own thousand: nMapStageIdx 7 begins at wave 7000. If the room is in that
    // very wave already, StartWave leaves it alone.
    StartWave(stage->nMapStageIdx * 1000);
}

void MissionRoom::OnBattleStageChangeAfter() {
    m_WavePlayCntz.clear();
    m_RoomInfo->nBattleStage = GetNowbattleStage();
}

void MissionRoom::StartFieldBossAgain() {
    if (isVDLFieldBattle() && !isVDLFieldBoss() && m_bIsFieldBossFail)
        StartWave(MISSION_WAVEIDX::GetBossWaveIdx(nWaveIdx()));
}

// -- What the room will do next. What was decided first counts.

static int64_t After(int32_t nTheSec) { return nTheSec < 0 ? -1 : Global::GetTickCount() + int64_t{1000} * nTheSec; }

// Going back outranks the next stage, and the next stage outranks both a next wave and a later
// wish to go back. Three seconds at tick 10000 give 13000; a negative time gives -1, which the
// checks for > 0 take as no timer, so it cancels.
void MissionRoom::SetVDLNextStageTimer(int32_t nTheSec) {
    if (IsGoingBack()) return;
    InitNextTimer();
    m_nNextStageTimer = After(nTheSec);
}

// A later call replaces an earlier wave timer. With a negative time the wave is forgotten too, not
// just the moment.
void MissionRoom::SetVDLNextWaveTimer(int32_t nTheSec, int32_t nTheWaveIdx) {
    if (IsGoingBack() || m_nNextStageTimer > 0) return;
    InitNextTimer();
    m_nNextWaveTimer = After(nTheSec);
    m_nNextWave = nTheSec < 0 ? -1 : nTheWaveIdx;
}

void MissionRoom::SetVDLStageBackTimer(int32_t nTheSec) {
    // Stands before the result handlers, so a call that is refused reports no result.
    if (IsGoingBack() || m_nNextStageTimer > 0) return;
    if (isVDLDungeon()) m_Host.VDLDungeonResultHandler(m_RoomInfo, GetDungeonIdx(), m_currentDungeonRecord);
    if (isVDLDragonRaid()) m_Host.VDLBossDungeonResultHandler(m_RoomInfo, GetDungeonIdx(), m_currentDungeonRecord);
    InitNextTimer();
    m_nStageBackTimer = After(nTheSec);
}

// The call reports the result, then the timer is moved to tick 1, which has long passed, so the
// second isn't waited for. The timer is set even if the call returned early.
void MissionRoom::GoBackNow() {
    SetVDLStageBackTimer(1);
    m_nStageBackTimer = 1;
}

// -- Dungeons, bosses and the arena

// A run that has ended lasts until the room is back on the road.
bool MissionRoom::CanStartRun() const { return isVDLFieldBattle(); }

// A beaten boss counts, even if the player is off before the next stage begins.
void MissionRoom::LeaveStage() {
    // The host hears what IncreseBattleStage returns, so after the last stage it gets the capped
    // number.
    if (m_nNextStageTimer > 0) Tell(m_Host.m_fnOnBattleStageChange, m_RoomInfo, IncreseBattleStage(1));
    SendBroadCast_BattleStageChange();
}

// Whoever joins a fight comes in a little later.
void MissionRoom::AddLatePC(const Pilot& pilot, int32_t nTheTeam) {
    // The pilot joins as one who has just died: no HP, no respawns yet, and a death tick of now
    // from which the wait can be counted.
    pilot->nTeam = nTheTeam;
    AddPC(pilot);
    pilot->nNowHP = pilot->nRespawnCnt = 0;
    pilot->nDieTick = Global::GetTickCount();
}

// Unlike RefreshMe this respawns the hero even when alive, so a run begins the same way whatever
// the road has done to them.
void MissionRoom::EnterMe() {
    auto me = Me();
    if (!me) return;
    UserRespawn(me);
    SendBroadCast_MercenaryRespawn(me->nPilotIdx, AllMercenaryHPReset(*me));
}

void MissionRoom::StartDungeon(int32_t nTheDungeonIdx) {
    if (!CanStartRun()) return;
    LeaveStage();
    StartWave(MISSION_WAVEIDX::GetDungeonStartWaveIdx(nTheDungeonIdx));
    InitDungeonRewardInfo();
    // Done after StartWave, so the count it has just made for a dungeon's first wave goes as well
    // and the run begins with none.
    EraseIf(m_WavePlayCntz, [](auto& wave) { return MISSION_WAVEIDX::IsDungeonWave(wave.key); });
    // Positions are numbered by content: dungeon 3 is 103, boss dungeon 3 is 203, and the arena is
    // 301.
    SendBroadCast_PlayerPositionChange(100 + nTheDungeonIdx);
    EnterMe();
}

void MissionRoom::StartBossDungeon(int32_t nTheBossDungeonIdx, const List<Ptr<_VDL_DungeonPCInfo>>& otherz,
                                   int32_t nTheWorldBossNpcIdx, int64_t nTheMyAtkDmg, int64_t nTheBossTotalDmg) {
    // The client waits for an answer here, so a refusal is sent, while StartDungeon and StartPVP
    // just return.
    if (!CanStartRun()) return SendBroadcast(Answer<SM_VD_Req_StartBossDungeon>(ERRCODE::BOSSDUNGEONSTART_FAIL));
    LeaveStage();
    _nWorldBossNpcIdx = nTheWorldBossNpcIdx; // the wave needs these
    _nBossDmgSync = std::max<int64_t>(0, nTheBossTotalDmg);
    _nBossDungeonAtk = std::clamp<int64_t>(nTheMyAtkDmg, 0, INT64_MAX / 2); // blows are added to it
    timerBossDungeonRefresh.Set();
    m_currentDungeonRecord->Init();
    StartWave(MISSION_WAVEIDX::GetBossDungeonStartWaveIdx(nTheBossDungeonIdx));
    UpdateTimeBossRemainHP(_nBossDmgSync);
    for (auto& other : otherz) {
        auto pilot = other ? other->missionPCInfo : nullptr;
        if (!pilot || IsMe(pilot->nPilotIdx)) continue;
        // The limit counts everybody in the room, the hero included. Empty entries and the hero's
        // own were skipped before, so they take up no place.
        if (m_RoomInfo->MissionPCInfoz.size() >= 4) break;
        AddLatePC(pilot, 1);
        SendBroadcast_MissionUserRefresh(pilot);
    }
    SendBroadCast_PlayerPositionChange(200 + nTheBossDungeonIdx);
    EnterMe();
    SendBroadcast(Answer<SM_VD_Req_StartBossDungeon>());
}

void MissionRoom::StartPVP(const Pilot& enemy) {
    if (!CanStartRun()) return;
    LeaveStage();
    StartWave(MISSION_WAVEIDX::PVP_WAITING);
    // Must follow StartWave: on the way into the arena ChangeContent removes everyone of team 2,
    // and an enemy added earlier would be gone again.
    AddLatePC(enemy, 2);
    m_currendPVPRecord->Init();
    m_currendPVPRecord->enemyPCInfo = enemy;
    EnterMe();
    SendBroadcast_MissionUserRefresh(enemy);
    SendBroadCast_PlayerPositionChange(301);
    SendBroadCast_MercenaryRespawn(enemy->nPilotIdx, AllMercenaryHPReset(*enemy));
    SendBroadcast(Answer<SM_VD_Req_StartPVP>());
}

// -- Who is where

const MissionRoom::Steps* MissionRoom::FindWave(int32_t nTheWaveIdx) const {
    if (Util::IsMissionWaiting(nTheWaveIdx)) return nullptr; // whatever the table has for it
    auto& waves = m_RoomInfo->SetupInfoz;
    auto* wave = waves.find(WaveKey(nTheWaveIdx));
    // Points into the room's setup, so it holds only as long as SetupInfoz isn't changed. Null
    // means that the wave is unknown.
    return wave != waves.end() ? &wave->value : nullptr;
}

// FindWave with a complaint: for callers who expect the wave to exist.
const MissionRoom::Steps* MissionRoom::GetWaveInfo(int32_t nTheWaveIdx) const {
    auto* wave = FindWave(nTheWaveIdx);
    if (!wave && HasSteps(nTheWaveIdx))
        m_Host.OutputLog("GetWaveInfo() Wrong WaveKey - {0}, WaveKey : {1}", m_RoomInfo->szClassifiedMissionIdx,
                         WaveKey(nTheWaveIdx));
    return wave;
}

// A list of its own, but the steps in it are the room's: a caller can reset them through it, and
// can start another wave in the middle of the loop, as SelectBranch does. An unknown wave gives an
// empty list.
std::vector<WaveStep> MissionRoom::GetWaveInfo() const {
    std::vector<WaveStep> steps;
    if (auto* wave = FindWave(nWaveIdx()))
        for (auto& [key, step] : *wave) steps.push_back(step);
    return steps;
}

WaveStep MissionRoom::GetWaveStep(int32_t nTheWaveIdx, int32_t nTheStepIdx) const {
    auto* wave = FindWave(nTheWaveIdx);
    return wave ? wave->get(StepKey(nTheStepIdx)) : nullptr;
}

// The text names wave and step itself, so this also finds steps of waves that aren't running.
WaveStep MissionRoom::GetWaveObjInfo(const Text& szTheClassifiedObjectIdx) const {
    _MissionClassifiedIdx idx(szTheClassifiedObjectIdx);
    auto* wave = GetWaveInfo(idx.nWaveIdx);
    return wave ? wave->get(StepKey(idx.nIdx)) : nullptr;
}

WaveStep MissionRoom::GetWaveObjInfoByGroupIdx(int32_t nTheGroupIdx) const {
    for (auto& step : GetWaveInfo())
        if (step->nGroupIdx == nTheGroupIdx) return step;
    return nullptr;
}

// The result points into the step, and InitWaveInfo empties it when the wave is cleared or
// started. The second lookup only finds out which message fits.
const Dict<int64_t, Monster>* MissionRoom::GetMakeObjz(int32_t nTheWaveIdx, int32_t nTheStepIdx) const {
    if (auto step = GetWaveStep(nTheWaveIdx, nTheStepIdx)) return &step->MakeObjz;
    if (FindWave(nTheWaveIdx))
        m_Host.OutputLog("Wrong ObjKey : {0}", StepKey(nTheStepIdx));
    else
        m_Host.OutputLog("GetMakeObjz() Wrong WaveKey - {0}, WaveKey : {1}", m_RoomInfo->szClassifiedMissionIdx,
                         WaveKey(nTheWaveIdx));
    return nullptr;
}

Monster MissionRoom::GetNPCInfo(const _MissionObjKey& key) const {
    // A key of a pilot is no mistake, so it gets null without a log entry.
    if (!key.bIsNpc) return nullptr;
    auto* monsters = GetMakeObjz(key.nWaveIdx(), key.nMissionStepIdx());
    auto monster = monsters ? monsters->get(key.nObjKey) : nullptr;
    if (!monster) m_Host.OutputLog(monsters ? "Wrong Objectidx {0}" : "GetMakeObjz fail", key.nObjKey);
    return monster;
}

// Those alive plus those still to come: with 10 in all, 6 made and 2 of them alive, 2 + 10 - 6 = 6
// are left to beat.
int32_t MissionRoom::GetMakeObjTotalRemainCnt(const _MissionWaveInfo& step) {
    return step.GetAliveCount() + step.nTotalMakeCnt - step.nRespwanCnt;
}

// The dead stay in MakeObjz until the step is reset, so they have to be left out here.
std::vector<Monster> MissionRoom::GetAllNPCInfoInWave() const {
    std::vector<Monster> monsters;
    for (auto& step : GetWaveInfo())
        for (auto& [key, monster] : step->MakeObjz)
            if (monster->IsAlive()) monsters.push_back(monster);
    return monsters;
}
}
