/*
 * Answers questions about the running battle by asking for the mission room at each call, so no
 * answer is kept beyond the battle. missionRoom finds the room, IsRoom puts a yes-or-no question
 * to it, and the other queries build on these two. Where no room is found they give false, -1, 0
 * or null, but IsVDLDungeonOver gives true. Monsters are reached from a key through wave and step,
 * and the goal board tries written lines before the names of targets.
 */
#include "battle_questions.h"
#include "battle_rules/linker.h"
#include "core/util.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "tables/strings.h"

namespace K7DAzi::Util {
using namespace InfozLib;
using Link::_;
using Room = _MissionLib::MissionRoom;

std::shared_ptr<Room> missionRoom() {
    // The cast gives null both without a linker and with one of another kind, so either case means
    // no room.
    auto* host = dynamic_cast<_MissionLib::Linker*>(_::boxlinker);
    return host ? host->GetMissionRoom() : nullptr;
}

// Takes the room's method as a template argument. The local shared pointer keeps the room alive
// for the length of the call.
template <bool (Room::*is)() const> static bool IsRoom() {
    auto room = missionRoom();
    return room && (room.get()->*is)();
}
bool IsVDLFieldBattle() { return IsRoom<&Room::isVDLFieldBattle>(); }
bool IsVDLDungeon() { return IsRoom<&Room::isVDLDungeon>(); }
// The order of the tests matters: outside a dungeon the first one ends the expression, before the
// room is read without a null test.
bool IsVDLDungeonOver() {
    // In the last second its clock shows 0 already: nothing is sold for a run that seems to be over.
    return !IsVDLDungeon() || missionRoom()->IsGoingBack() || missionRoom()->GetRemainTimerSec() < 1;
}
bool IsVDLTimeBoss() { return IsRoom<&Room::isVDLTimeBossDungeon>(); }
bool IsVDLWorldBoss() { return IsRoom<&Room::isVDLWorldBossDungeon>(); }
bool IsVDLDragonRaid() { return IsRoom<&Room::isVDLDragonRaid>(); }
bool IsVDLPVP() { return IsRoom<&Room::isVDLPVPBattle>(); }
bool IsVDLPlaceOver() { return IsRoom<&Room::IsPlaceOver>(); }

// The question before "?" also proves that there is a room, which is why it is read without a
// further test.
int32_t GetVDLDungeonIdx() { return IsVDLDungeon() ? missionRoom()->GetDungeonIdx() : -1; }
int32_t GetVDLBossDungeonIdx() { return IsRoom<&Room::isVDLBossDungeon>() ? missionRoom()->GetDungeonIdx() : -1; }

// True only in a field battle that is not the boss fight itself, and only with the room's
// m_bIsFieldBossFail set.
bool IsFieldBossWaveStartAble() {
    return IsVDLFieldBattle() && !IsRoom<&Room::isVDLFieldBoss>() && missionRoom()->m_bIsFieldBossFail;
}

Ptr<_MissionPCInfo> GetVDLPVPEnemyPCInfo() {
    // IsVDLPVP guards the access to the room. The opponent is the first pilot found in team 2.
    if (IsVDLPVP())
        for (auto& [nPilotIdx, pilot] : missionRoom()->RoomInfo()->MissionPCInfoz)
            if (pilot->nTeam == 2) return pilot;
    return nullptr;
}

int32_t GetRemainMercenaryRespawnSec(ITEM_EQUIPPOS nThePos) {
    auto mercenary =
        missionRoom() && _::mydata ? _::mydata->missionpcinfo->dicEquipped->dicEquippedMercenary.get(nThePos) : nullptr;
    if (!mercenary || !mercenary->isDie()) return -1;
    // Ticks are milliseconds: with a respawn time of 30 seconds and death 12500 ticks ago, 12
    // whole seconds have passed and 18 remain. An overdue respawn is held at -1, the same answer
    // as for a living one.
    auto nSince = (Global::GetTickCount() - mercenary->nDieTick) / 1000;
    return std::max(GetMercenaryRespawnSec() - static_cast<int32_t>(nSince), -1);
}

bool GetDragonRaidBossRemainHP(int32_t& nOutNowHP, int32_t& nOutMaxHP) {
    // Cleared first, so the caller reads 0 and not old numbers when there is no room.
    nOutNowHP = nOutMaxHP = 0;
    auto room = missionRoom();
    return room && room->GetBossDungeonBossRemainHP(nOutNowHP, nOutMaxHP);
}

int64_t GetDragonRaidTotalDamage() {
    return IsVDLDragonRaid() ? missionRoom()->m_currentDungeonRecord->nTotalAttackDemage : 0;
}

using Steps = Dict<Text, Ptr<_MissionWaveInfo>>;
static const Steps& GetWave(const _MissionRoomInfo& room, int32_t nTheWaveIdx) {
    // A reference is returned, so a missing wave needs an empty dictionary that lives on after the
    // call. A wave that is found belongs to the room, which the caller must keep alive.
    static const Steps none;
    auto* wave = room.SetupInfoz.find("nWaveIdx" + std::to_string(nTheWaveIdx));
    return wave != room.SetupInfoz.end() ? wave->value : none;
}
static Ptr<_MissionMakeObj> GetMonster(const _MissionObjKey& key) {
    // Only keys of NPCs lead to a monster; for others the answer is null without a search.
    auto room = key.bIsNpc ? missionRoom() : nullptr;
    if (!room) return nullptr;
    // Both levels are keyed by text: wave 3 and step 2 are looked up as "nWaveIdx3" and then
    // "nIdx2".
    auto step = GetWave(*room->RoomInfo(), key.nWaveIdx()).get("nIdx" + std::to_string(key.nMissionStepIdx()));
    return step ? step->MakeObjz.get(key.nObjKey) : nullptr;
}
bool IsBoss(const _MissionObjKey& key) {
    auto monster = GetMonster(key);
    return monster && monster->IsBoss();
}
// Goes by the wave number alone, unlike the overload above: wave 199 leaves 99 and is a boss, wave
// 200 leaves 0 and is not.
bool IsBoss(const _MissionMakeObj& monster) { return monster.nWaveIdx() % 100 == 99; }
bool IsNotMovedBackNpc(const _MissionObjKey& key) {
    auto monster = GetMonster(key);
    return monster && monster->IsNotMovedBackNpc();
}

// The lines point into the loaded table and are not owned by the caller. An unknown mission or
// group gives an empty list.
std::vector<const MissionStringInfo*> GetMissionStringInfoz(const _MissionRoomInfo& room, int32_t nTheGroupIdx) {
    std::vector<const MissionStringInfo*> lines;
    if (auto* mission = Sheet<After_MissionStringInfoz>().Find(room.szBattleSetupIdx))
        if (auto* group = mission->_data.find(std::to_string(nTheGroupIdx)); group != mission->_data.end())
            for (auto& [nIdx, line] : group->value) lines.push_back(line.get());
    // The dictionary is keyed by text, so its order is not relied on and the lines are sorted by
    // number.
    std::ranges::sort(lines, {}, &MissionStringInfo::nIdx);
    return lines;
}

// The first source that has something wins: the two fixed marks as they are, then the first
// mission line, then the name of a target in the wave. The "Unknown" texts tell which lookup came
// to nothing.
std::string GetBoardString(const _MissionRoomInfo& room, int32_t nTheWaveIdx, const _MissionBoardInfo& board) {
    if (board.szTargetGroup == "TK1" || board.szTargetGroup == "TK2") return board.szTargetGroup;
    if (auto lines = GetMissionStringInfoz(room, board.nMissionStringIdx); !lines.empty())
        return InfozMgr::Instance().GetLangString(lines[0]);
    auto& wave = GetWave(room, nTheWaveIdx);
    if (wave.empty()) return Format("Unknown Wave : {0}", nTheWaveIdx);
    // The target group is a list split at commas: "A,B" fits a step of group "B". A fitting step
    // whose object has no table row is passed over and the search goes on.
    for (auto& [key, step] : wave)
        if (_Preset::Util::InSplitString(board.szTargetGroup, step->nGroupIdx, ','))
            if (auto* npc = Infoz<AirplaneInfo>(step->nObjectIdx)) return LangString(npc->nAirplaneNameIdx);
    return Format("Unknown Target : {0}", board.szTargetGroup);
}
}
