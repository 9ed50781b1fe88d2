// What a wave brings, and when: monsters, clocks, messages and the objectives on the board.
#include "core/codes.h"
#include "core/numbers.h"
#include "formulas/npc_calc.h"
#include "linker.h"
#include "records/battle_room_messages.h"
#include "tables/dungeons.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"

using namespace InfozLib;

namespace _MissionLib {

// Fills the current wave and keeps its boards. CheckSpawn decides by counts and clocks which of
// the wave's steps are due, MakeObj acts on the kind of step, and new or returning monsters are
// added to the list the caller passes in. GetKind settles their looks and life from the battle
// stage, the world boss or the step itself. The step carries the state from one check to the next,
// above all in nRespwanCnt, which serves both the limits and the timing.
static bool HasFixedHP(const _MissionWaveInfo& step) { return step.nObjectIdx == -1 || step.HasMark("FH"); }
// Whole seconds, rounded down: 7.9 seconds count as 7, which the comparisons below rely on.
static int64_t ElapsedSec(int64_t nTheTick) { return (Global::GetTickCount() - nTheTick) / 1000; }

void MissionRoom::CheckSpawn(List<Monster>& spawned) {
    for (auto& step : GetWaveInfo()) {
        if (isVDLTimeBossDungeon() && step->HasMark("BDB")) continue; // UpdateTimeBossRemainHP brings the right one
        // Two limits: how many may come in all, where 0 or less means no limit, and how many may
        // be alive at once.
        if (step->nTotalMakeCnt > 0 && step->nRespwanCnt >= step->nTotalMakeCnt) continue;
        if (step->GetAliveCount() >= step->nMakeCnt) continue;
        if (step->nRespwanCnt) { // the later ones come at whole periods after the first
            auto nPeriod = step->nRespawnDelaySec > 0 ? step->nRespawnDelaySec : 5;
            // Passes only during the seconds that are multiples of the period. With a period of 5,
            // a monster killed at second 12 is replaced at 15. A check must therefore come at
            // least once a second, or the chance is lost until the next multiple. nLastRespawnTime
            // is not moved on here, so the rhythm stays tied to the first spawn.
            if (ElapsedSec(step->nLastRespawnTime) % nPeriod) continue;
        } else {
            // With a negative delay the step doesn't start from here at all; with 0 it may start
            // together with the wave.
            if (step->nMakeDelay < 0 || ElapsedSec(m_RoomInfo->nWaveStartTime) < step->nMakeDelay) continue;
            step->nLastRespawnTime = Global::GetTickCount();
        }
        MakeObj(step, spawned);
    }
}

void MissionRoom::MakeObj(const WaveStep& step, List<Monster>& spawned) {
    switch (MISSION_OBJECT(step->nObjectType)) {
    case MISSION_OBJECT::TIMER: {
        if (IsGoingBack() && !isVDLFieldBattle()) break; // the run is over: its clock is not wound again
        auto& clock = m_RoomInfo->timerInfo;
        // This case doesn't raise nRespwanCnt itself, so the step can come by again at later
        // checks; comparing the ids keeps a clock that is already running from being set anew.
        if (!clock || clock->szClassifiedObjectIdx != step->szClassifiedObjectIdx) SetTimer(step);
        break;
    }
    case MISSION_OBJECT::INTERVAL:
        // The search keeps a step that comes by again from being listed twice.
        if (step->nTotalMakeCnt >= 0 && std::ranges::find(m_Intervalz, step) == m_Intervalz.end())
            m_Intervalz.push_back(step);
        break;
    case MISSION_OBJECT::MESSAGE:
        // Raised on the first pass even if the message turns out to belong to another branch, so
        // the choice is not looked at again later.
        if (step->nRespwanCnt++) break;
        if (step->szSubKeyOption.empty() || step->szSubKeyOption == "-"
            || step->HasMark(m_nSelectedBranchIdx)) { // the waves it belongs to
            auto msg = Make<SM_K7_Msg_MissionMessage>();
            msg->nMissionMsgInfoIdx = step->nObjectIdx;
            SendBroadcast(msg);
        }
        break;
    case MISSION_OBJECT::BOARD:
        if (step->nRespwanCnt++) break;
        MakeBoard(*step);
        m_bIsBoardChange = true;
        break;
    case MISSION_OBJECT::PLANE:
    case MISSION_OBJECT::TANK:
    case MISSION_OBJECT::BATTLESHIP:
    case MISSION_OBJECT::BUILDING:
    case MISSION_OBJECT::PARACHUTE:
    case MISSION_OBJECT::CHECKPONT: {
        if (step->szStar.empty()) step->szStar = "1";
        auto nMissing = step->nMakeCnt - step->GetAliveCount();
        // Once as many objects exist as may live at once, the dead ones are used again: with
        // nMakeCnt 3, the first pass makes 3, and after a death 1 is missing and comes from
        // DieObjList.
        if (static_cast<int32_t>(step->MakeObjz.size()) >= step->nMakeCnt)
            ReuseObj(*step, nMissing, spawned);
        else
            MakeNewObj(*step, nMissing, spawned);
        break;
    }
    case MISSION_OBJECT::SELECT_BRANCH: break; // only offers its next wave
    }
}

static int32_t SpawnHP(const _MissionWaveInfo& step, int32_t nTheMaxHP) {
    auto fRatio = step.fSpawnHPRatio;
    // 0 stands for no ratio and gives full life, as 1 does; 0.5 of 800 gives 400. Full life skips
    // the float, which can't hold every large int32_t exactly.
    return fRatio == 0 || fRatio == 1 ? nTheMaxHP : Trunc(fRatio * static_cast<float>(nTheMaxHP));
}

// The dead come back as themselves, eight seconds after their death at the earliest.
void MissionRoom::ReuseObj(_MissionWaveInfo& step, int32_t nTheCnt, List<Monster>& spawned) {
    List<Monster> waiting;
    while (nTheCnt > 0 && !step.DieObjList.empty()) {
        if (step.nTotalMakeCnt > 0 && step.nRespwanCnt >= step.nTotalMakeCnt) break;
        auto monster = step.DieObjList.front();
        step.DieObjList.erase(step.DieObjList.begin());
        // Those dead too recently are set aside until the loop is over. Put straight back into
        // DieObjList, they would keep it from ever becoming empty.
        if (ElapsedSec(monster->nDieTick) <= 7) {
            waiting.push_back(monster);
            continue;
        }
        monster->Init4Reuse();
        // Life, defence and team are set after Init4Reuse, so that these values are the ones that
        // hold.
        monster->nNowHP = SpawnHP(step, monster->nMaxHP);
        monster->nNowDef = monster->nMaxDef;
        monster->nTeam = GetTeam(step);
        if (auto first = FirstPC()) monster->nAIMaster = first->nPilotIdx;
        monster->dicSkillEffect.reset();
        spawned.push_back(monster);
        ++step.nRespwanCnt;
        --nTheCnt;
    }
    for (auto& monster : waiting) step.DieObjList.push_back(monster);
}

void MissionRoom::MakeNewObj(_MissionWaveInfo& step, int32_t nTheCnt, List<Monster>& spawned) {
    auto kind = GetKind(step);
    if (kind.nMaxHP < 1) m_Host.OutputLog("MakeObj() HP is 0 : {0}, {1}", step.szClassifiedObjectIdx, step.nIdx);
    for (; nTheCnt > 0; --nTheCnt) {
        if (step.nTotalMakeCnt > 0 && step.nRespwanCnt >= step.nTotalMakeCnt) break;
        // The second argument is the number made so far, read anew for each monster because the
        // map grows at the end of every round.
        auto monster = Make<_MissionMakeObj>(step, static_cast<int32_t>(step.MakeObjz.size()));
        monster->nObjectIdx = kind.nObjectIdx;
        monster->nNPCGradeInfoIdx = kind.nGradeIdx;
        monster->nMaxHP = kind.nMaxHP;
        monster->nNowHP = kind.nNowHP;
        monster->nMaxDef = monster->nNowDef = kind.nMaxDef;
        monster->nTeam = GetTeam(step);
        if (auto first = FirstPC()) monster->nAIMaster = first->nPilotIdx;
        monster->nWavePlayCnt = m_WavePlayCntz.get(nWaveIdx());
        monster->nPathIdx = step.nPathIdx;
        monster->nObjectType = step.nObjectType;
        monster->szTargetGroup = step.szTargetGroup;
        monster->szSubKeyOption = step.szSubKeyOption;
        monster->bIsHiddinObj = step.HasMark("HD");
        step.MakeObjz[monster->nObjKey] = monster;
        spawned.push_back(monster);
        ++step.nRespwanCnt;
    }
}

// What a step stands for: stages and dungeons put in monsters of their own, and so do world bosses.
MissionRoom::Kind MissionRoom::GetKind(const _MissionWaveInfo& step) const {
    // Starts with the step's own values; the branches below replace only what they know better.
    Kind kind{step.nObjectIdx, step.nNPCGradeInfoIdx, step.nMaxHP, step.nMaxHP, 0};
    if (isVDLBossDungeon() && step.HasMark("BDB")) {
        if (!isVDLWorldBossDungeon()) return kind;
        auto* boss = Infoz<WorldBossNpcInfo>(_nWorldBossNpcIdx);
        if (auto* stage = boss ? Infoz<BattleStageInfo>(boss->nOpenBattleStage) : nullptr) {
            kind.nObjectIdx = boss->nBossInfoIdx;
            kind.nGradeIdx = stage->nBossNPCGradeInfoIdx;
        }
        if (boss) kind.nMaxHP = boss->nMaxHP;
        // A world boss starts with the damage already synced taken off: 1000 life and 300 damage
        // leave 700, and more damage than life leaves 0, not a negative number.
        kind.nNowHP = static_cast<int32_t>(std::max<int64_t>(0, kind.nMaxHP - _nBossDmgSync));
        return kind;
    }

    bool bIsDungeonBoss = isVDLDungeon() && step.HasMark("DGB");
    bool bIsDungeonNpc = isVDLDungeon() && step.HasMark("DGM");
    int32_t nStage = 0;
    if (isVDLFieldBattle()) nStage = GetNowbattleStage();
    if (bIsDungeonBoss || bIsDungeonNpc)
        nStage = KnownStage(NpcCalc_VDL::GetDungeonNpcBaseStageIdx(nWaveIdx(), m_WavePlayCntz.get(nWaveIdx())));
    auto* stage = nStage ? Infoz<BattleStageInfo>(nStage) : nullptr;
    if (stage) {
        // Looks follow the room, while life further down follows the step's own mark. In a field
        // boss fight a step without "FB" thus gets the boss's looks but the life of a common
        // monster.
        bool bLooksLikeBoss = isVDLFieldBoss() || bIsDungeonBoss;
        kind.nObjectIdx = bLooksLikeBoss ? stage->nBossNPCInfoIdx : stage->nNPCInfoIdx;
        kind.nGradeIdx = bLooksLikeBoss ? stage->nBossNPCGradeInfoIdx : stage->nNPCGradeInfoIdx;
    }

    // Leaves before SpawnHP, so these start with the full life of their step, whatever its ratio.
    if (step.Is(MISSION_OBJECT::CHECKPONT)) return kind;
    if (stage && !HasFixedHP(step)) {
        bool bLivesLikeBoss = step.HasMark("FB") || bIsDungeonBoss;
        kind.nMaxHP = bLivesLikeBoss ? stage->nBossNPC_HP : stage->nNPC_HP;
        kind.nMaxDef = bLivesLikeBoss ? stage->nBossNPC_Def : stage->nNPC_Def;
    } else if (!isVDLFieldBattle() && !isVDLDungeon())
        kind.nMaxHP = GetHP(step);
    kind.nNowHP = SpawnHP(step, kind.nMaxHP);
    return kind;
}

// The life of what belongs to no stage.
int32_t MissionRoom::GetHP(const _MissionWaveInfo& step) const {
    if (HasFixedHP(step)) return step.nMaxHP;
    auto nUsers = static_cast<int32_t>(m_RoomInfo->MissionPCInfoz.size());
    return NpcCalc::GetHP(step.nObjectIdx, step.nNPCGradeInfoIdx, step.nTeam, nBattleType(), nUsers,
                          m_WavePlayCntz.get(nWaveIdx()));
}

// -- The board shows what is left of groups of monsters, as heads or as hit points, or what a team has killed.

void MissionRoom::MakeBoard(const _MissionWaveInfo& step) {
    auto board = Make<_MissionBoardInfo>();
    board->szBoard_id = step.szClassifiedObjectIdx;
    board->szTargetGroup = step.szTargetGroup;
    board->nMissionStringIdx = step.nObjectIdx;
    board->bUseHpValue = step.HasMark("BH");
    board->nIsNextWaveKey = step.nIsNextWaveKey;
    if (step.szTargetGroup == "TK1" || step.szTargetGroup == "TK2") {
        board->nTeam = step.szTargetGroup == "TK1" ? 1 : 2;
        // The PVP maximum is meant to be out of reach, so that the kills don't end the battle.
        board->nMax = nBattleType() == BATTLE_TYPE::PVP ? 99'999'999 : step.nMakeCnt; // there the time decides
        m_Boardz[step.szTargetGroup] = board;
        return;
    }
    for (auto& part : Split(step.szTargetGroup, ',')) {
        if (part.empty() || part == "-") continue;
        auto nGroup = ParseNumber<int32_t>(Trim(part));
        if (!nGroup) {
            m_Host.OutputLog("MissionBoard target group parsing failed, nIdx: {0}, szTargetGroup : {1}", step.nIdx,
                             step.szTargetGroup);
            continue;
        }
        auto group = GetWaveObjInfoByGroupIdx(*nGroup);
        if (!group) {
            m_Host.OutputLog("MissionBoard target group find failed, nIdx: {0}, szTargetGroup : {1}", step.nIdx, part);
            continue;
        }
        board->nTeam = group->nTeam;
        auto nEach = board->bUseHpValue ? GetHP(*group) : 1;
        // Adds up over the groups: 10 heads and 5 heads make 15; by hit points, 10 of 200 and 5 of
        // 500 make 4500. The double keeps the product from overflowing an int32_t before Trunc.
        board->nMax = Trunc(board->nMax + static_cast<double>(nEach) * group->nTotalMakeCnt);
        // With several groups the same board is stored under each number, so a change in any of
        // them reaches the one shared count.
        auto key = std::to_string(*nGroup);
        if (m_Boardz.contains(key))
            m_Host.OutputLog("MissionBoard target group duplicate : {0}, {1}", step.szClassifiedObjectIdx, key);
        else
            m_Boardz[key] = board;
    }
    board->nNow = board->nMax;
}

void MissionRoom::SetMissionBoard(std::string_view szTheBoardIdx, int32_t nTheValue, bool bTheIsUseHpValue) {
    auto board = m_Boardz.get(szTheBoardIdx);
    // A value in the other unit is ignored, so a caller can report both heads and hit points and
    // the board takes the one it shows.
    if (!board || board->bUseHpValue != bTheIsUseHpValue) return;
    board->nNow = Sum(board->nNow, nTheValue);
    m_bIsBoardChange = true;
    // For a kill board that counts up to 20 with key 4, the twentieth kill starts wave 4. A key of
    // 0 or less starts nothing.
    if (board->nIsNextWaveKey > 0 && board->nNow >= board->nMax) StartWave(board->nIsNextWaveKey);
}
}
