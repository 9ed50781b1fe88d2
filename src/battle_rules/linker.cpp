/*
 * Takes in requests, drives the rooms by a timer and answers questions about the current room. A
 * packet goes from Input to the handler stored under its command number. The questions first fetch
 * the current room and fall back to a default, such as 0, -1 or null, when there is none. Apart
 * from the rooms, one pointer for the whole program names the host that hears of uncaught
 * exceptions.
 */
#include "linker.h"
#include "core/codes.h"
#include <atomic>
#include <exception>

namespace _MissionLib {

static std::atomic<const Linker*> s_pListening; // to the exceptions of the whole program

Linker::~Linker() {
    // A host that has registered later keeps its place; this one gives up just its own.
    if (s_pListening == this) s_pListening = nullptr;
}

void Linker::SetExceptionHandler(std::function<void(const std::exception&)> handler) {
    m_fnOnExceptionHandler = std::move(handler);
    s_pListening = this;
    // Being static, this runs once for the program, and later calls merely change the host.
    // Installed twice, the handler would find itself in before and call itself without end.
    static const std::terminate_handler before = std::set_terminate([] {
        auto* host = s_pListening.exchange(nullptr); // once, also if the handler fails in its turn
        try {
            // A terminate handler gets no argument; throwing the current exception again is how
            // its type and text are reached.
            if (host && std::current_exception()) std::rethrow_exception(std::current_exception());
        } catch (const std::exception& e) { Tell(host->m_fnOnExceptionHandler, e); } catch (...) {
        } // it has nothing to tell
        before();
    });
}

void Linker::OutputMsg(const Pilot& receiver, const Ptr<BasePacket>& msg) const { Tell(m_fnOutput, receiver, msg); }
void Linker::OutputBinary(const Pilot& receiver, int32_t nTheCMD, const Bytes& bytes) const {
    Tell(m_fnOutputBinary, receiver, nTheCMD, bytes);
}
void Linker::OnAddExp(int32_t nTheExp) const { Tell(m_fnOnAddExp, nTheExp); }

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
    // A late call is not made up for: after 1600 ticks the rooms still get one OnTimer, and the
    // count starts anew from now.
    if (now - m_lBeforeTimerTick <= 500) return;
    missionMgr.OnTimer();
    m_lBeforeTimerTick = now;
}

std::shared_ptr<MissionRoom> Linker::AddMissionRoom(const Ptr<_MissionRoomInfo>& record, bool bIsLocalPlay) {
    missionMgr.ClearMissionRoom();
    if (bIsLocalPlay && record->nBattleType == BATTLE_TYPE::MISSION) {
        // Written into the caller's own record, and before the room is made from it.
        record->SetupInfoz = MissionMgr::ConvertMissionSetupInfoz(record->szClassifiedMissionIdx);
        OutputLog("[_MissionLib] AddMissionRoom() {0} missionSetupinfoz {1}", record->szClassifiedMissionIdx,
                  record->SetupInfoz.empty() ? "== null" : "ok");
    }
    return missionMgr.AddMissionRoom(record);
}

bool Linker::CanStartRun() const {
    auto room = GetMissionRoom();
    return room && room->CanStartRun();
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
    // Dungeon 3 gives mode 103, or 203 for a boss dungeon; dungeon 7 gives 101 or 201.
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
    // Set first, so that both numbers are defined when the answer is false.
    nOutNowHP = nOutMaxHP = 0;
    auto room = GetMissionRoom();
    return room && room->GetBossDungeonBossRemainHP(nOutNowHP, nOutMaxHP);
}
}
