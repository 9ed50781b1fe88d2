#include "linker.h"
#include "core/codes.h"

namespace _MissionLib {

void Linker::Input(const Pilot& sender, const Ptr<BasePacket>& packet) {
    auto i = m_msgmap.find(packet->CMD());
    if (i == m_msgmap.end()) return OutputLog("[_MissionLib] Input() Unknown CMD : {0}", packet->CMD());
    auto start = Global::GetTickCount();
    i->second(sender, *packet);
    auto used = Global::GetTickCount() - start;
    if (used > 100) OutputLog("[_MissionLib] Input() long working time : {0}, cmd : {1}", used, packet->CMD());
}

void Linker::OnTimer() {
    auto now = Global::GetTickCount();
    if (now - m_lBeforeTimerTick <= 500) return;
    missionMgr.OnTimer();
    m_lBeforeTimerTick = now;
}

std::shared_ptr<MissionRoom> Linker::AddMissionRoom(const Ptr<_MissionRoomInfo>& record, bool bIsLocalPlay) {
    missionMgr.ClearMissionRoom();
    if (bIsLocalPlay && record->nBattleType == BATTLE_TYPE::MISSION) {
        record->SetupInfoz = MissionMgr::ConvertMissionSetupInfoz(record->szClassifiedMissionIdx);
        OutputLog("[_MissionLib] AddMissionRoom() {0} missionSetupinfoz {1}", record->szClassifiedMissionIdx,
                  record->SetupInfoz.empty() ? "== null" : "ok");
    }
    return missionMgr.AddMissionRoom(record);
}

bool Linker::IsVDLPVPBattle() const {
    auto room = GetMissionRoom();
    return room && room->isVDLPVPBattle();
}

VDL_BATTLE_MODE Linker::GetVDLCurrentBattleMode() const {
    auto room = GetMissionRoom();
    if (!room) return VDL_BATTLE_MODE::FIELDBATTLE;
    if (room->isVDLPVPBattle()) return VDL_BATTLE_MODE::PVP_NORMAL;
    auto dungeon = room->GetDungeonIdx();
    if (dungeon < 2 || dungeon > 4) dungeon = 1; // the first one stands for all others
    return room->isVDLDungeon()       ? VDL_BATTLE_MODE(100 + dungeon)
           : room->isVDLBossDungeon() ? VDL_BATTLE_MODE(200 + dungeon)
                                      : VDL_BATTLE_MODE::FIELDBATTLE;
}

int32_t Linker::GetVDLCurrentDungeonIdx() const {
    auto room = GetMissionRoom();
    return room && room->isVDLDungeon() ? room->GetDungeonIdx() : -1;
}

int32_t Linker::GetRemainMissionTimerSec() const {
    auto room = GetMissionRoom();
    return room ? room->GetRemainTimerSec() : 0;
}

Ptr<_VDL_DungeonCurrentRecord> Linker::GetCurrentDungeonRecord() const {
    auto room = GetMissionRoom();
    return room && room->isVDLDungeon() ? room->m_currentDungeonRecord : nullptr;
}

void Linker::OnLevelUp(int64_t nThePilotIdx) {
    if (auto room = GetMissionRoom()) room->OnLevelUp(nThePilotIdx);
}

bool Linker::GetBossDungeonBossRemainHP(int32_t& nOutNowHP, int32_t& nOutMaxHP) const {
    nOutNowHP = nOutMaxHP = 0;
    auto room = GetMissionRoom();
    return room && room->GetBossDungeonBossRemainHP(nOutNowHP, nOutMaxHP);
}
}
