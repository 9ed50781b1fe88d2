/*
 * Builds the keys that name everybody in a room, makes monsters from the entries of a wave, and
 * counts kills. A monster's wave, step and number are packed into one key and unpacked again
 * whenever they are asked for, so they are not stored apart. Kill counts go through PlayInfo,
 * which makes a pilot's entry at the first kill.
 */
#include "battle_room.h"
#include "battle_participants.h"
#include "battle_results.h"
#include "core/codes.h"
#include "core/numbers.h"
#include "core/record_tables.h"
#include "core/util.h"
#include "hits.h"

namespace _Preset {

RECORD_TABLES(_MissionObjKey, _MissionMakeObj, _MissionWaveInfo, _MissionWavePlayInfo, _MissionClassifiedIdx);
RECORD_TABLES(_MissionRoomInfo);

_MissionObjKey::_MissionObjKey(const _MissionPCInfo& pc) : _MissionObjKey(pc.nPilotIdx, pc.nTeam, false) {}

_MissionObjKey::_MissionObjKey(int64_t nTheObjKey, int32_t nTheTeam, bool bTheIsNpc) {
    nObjKey = nTheObjKey;
    bIsNpc = bTheIsNpc;
    nTeam = nTheTeam;
}

// Wave 1001, step 2, number 5 become the key 10,010,002,005, which is why keys need 64 bits.
_MissionObjKey::_MissionObjKey(int32_t nTheWaveIdx, int32_t nTheStepIdx, int32_t nTheMakeIdx, int32_t nTheTeam)
    : _MissionObjKey(MakeKey(nTheWaveIdx, nTheStepIdx, nTheMakeIdx), nTheTeam, true) {}

std::string _MissionObjKey::ToString() const { return Format("{0}-{1}", bIsNpc ? "NPC" : "USER", nObjKey); }
std::string _MissionObjKey::ToKeyString() const {
    return Format("WI{0},SI{1},MI{2}", nWaveIdx(), nMissionStepIdx(), nMakeIdx());
}

// Team, path and szSubKeyOption are not taken from the wave here. IsBoss reads the marks in
// szSubKeyOption, so it can't tell a boss until they are set.
_MissionMakeObj::_MissionMakeObj(const _MissionWaveInfo& wave, int32_t nTheMakeIdx) {
    nObjKey = MakeKey(wave.nWaveIdx, wave.nMissionStepIdx, nTheMakeIdx);
    bIsNpc = true;
    // The weight scales the hit points of the entry: 1,000 with a weight of 1.5 give 1,500, and
    // the monster starts with all of them.
    nMaxHP = nNowHP = Trunc(wave.fHpWeight * static_cast<float>(wave.nMaxHP));
    nGroupIdx = wave.nGroupIdx;
    nObjectIdx = wave.nObjectIdx;
    nNPCGradeInfoIdx = wave.nNPCGradeInfoIdx;
}

// The key and maximum stay, but damage and aggro from the former life must go, or they would count
// towards the new one.
void _MissionMakeObj::Init4Reuse() {
    nNowHP = nMaxHP;
    nAIState = NPC_AI_STATE::IDLE;
    dicAggroData.clear();
    dicHitUserz.clear();
}

bool _MissionMakeObj::IsFieldBoss() const { return Util::InSplitString(szSubKeyOption, "FB", ','); }
bool _MissionMakeObj::IsBossDungeonBoss() const { return Util::InSplitString(szSubKeyOption, "BDB", ','); }
bool _MissionMakeObj::bIsBoss() const { return bIsNpc && Util::IsBossWaveIdx(nWaveIdx()); }
bool _MissionMakeObj::IsNotMovedBackNpc() const { return Util::InSplitString(szSubKeyOption, "NMB", ','); }

bool _MissionWaveInfo::HasMark(const FormatArg& mark) const { return Util::InSplitString(szSubKeyOption, mark, ','); }
int32_t _MissionWaveInfo::GetAliveCount() const {
    return static_cast<int32_t>(
        std::count_if(MakeObjz.begin(), MakeObjz.end(), [](auto& obj) { return obj.value->IsAlive(); }));
}

_MissionClassifiedIdx::_MissionClassifiedIdx(std::string_view szTheClassifiedIdx) {
    // Cuts off what follows the first underscore, so a room id reads like the mission's name;
    // without one the whole text is used.
    auto parts = Split(szTheClassifiedIdx.substr(0, szTheClassifiedIdx.find('_')), '-'); // the first is the kind
    int32_t* members[] = {&nNationCode, &nActIdx, &nStageIdx, &nMissionIdx, &nWaveIdx, &nIdx, &nMakeIdx};
    // Starts at 1 to skip the kind. "Mission-01-00-00-0001" gives nation 1, act 0, stage 0 and
    // mission 1; members without a part keep their defaults, and parts after the seventh are
    // ignored.
    for (size_t i = 1; i < parts.size() && i <= std::size(members); ++i) {
        auto number = ParseNumber<int32_t>(Trim(parts[i]));
        if (!number) throw record::Error("Not a classified index: " + std::string(szTheClassifiedIdx));
        *members[i - 1] = *number;
    }
}

void _MissionRoomInfo::Init() {
    MissionPCInfoz.clear();
    SetupInfoz.clear();
    // Uses -1 rather than the members' initial 0, as 0 is a number that a mission's name can hold.
    // The kill counts and the challenge numbers are not reset here.
    nNodeIdx = nPVPRoomIdx = -1;
    nSelectedBranch = 0;
}

static _MissionUserPlayInfo& PlayInfo(_MissionRoomInfo& room, int64_t nThePilotIdx) {
    auto& info = room.dicUserPlayInfo[nThePilotIdx];
    if (!info) {
        info = Make<_MissionUserPlayInfo>();
        info->nPilotIdx = nThePilotIdx;
        info->dicKillInfo.clear();
    }
    return *info;
}

void _MissionRoomInfo::AddNpcKillCnt(int64_t nThePilotIdx, int32_t nTheObjectIdx, int32_t nTheCnt) {
    PlayInfo(*this, nThePilotIdx).AddNpcKill(nTheObjectIdx, nTheCnt);
}

void _MissionRoomInfo::AddUserKillCnt(int64_t nThePilotIdx, int32_t nTheCnt) {
    PlayInfo(*this, nThePilotIdx).nUserKillCnt += nTheCnt;
}

}
