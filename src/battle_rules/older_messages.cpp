// What a server of the older game told single players who came late, and what it told of a battle's end.
#include "linker.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"

namespace _MissionLib {

// The one to leave out is found by number, so a number that nobody in the room has sends the
// message to all.
void MissionRoom::SendBroadcastEx(const Ptr<BasePacket>& msg, int64_t nTheExPilotIdx) {
    for (auto& pilot : GetPCz())
        if (pilot->nPilotIdx != nTheExPilotIdx) SendMsg(pilot, msg);
}

void MissionRoom::SendMissionTimer(const Pilot& pilot) {
    // No message goes out for a wave without a clock, rather than one that says zero.
    if (!m_RoomInfo->timerInfo) return;
    auto msg = Make<SM_K7_Msg_MissionTimer>();
    // The seconds left are worked out at the moment of sending, so one who comes late gets the
    // rest of the time and not its full length.
    msg->nTimerSec = GetRemainTimerSec();
    SendMsg(pilot, msg);
}

void MissionRoom::SendMissionRespawn(const Pilot& pilot, const List<Monster>& monsters) {
    SendMsg(pilot, MakeMissionRespawn(monsters));
}

void MissionRoom::SendMissionMsg(const Pilot& pilot, int32_t nTheMissionMsgInfoIdx) {
    auto msg = Make<SM_K7_Msg_MissionMessage>();
    msg->nMissionMsgInfoIdx = nTheMissionMsgInfoIdx;
    SendMsg(pilot, msg);
}

void MissionRoom::SendBroadCast_BattleWaitStep(BATTLE_WAIT_STEP nTheStep) {
    auto msg = Make<SM_K7_Msg_BattleWaitStep>();
    msg->nBattleWaitStep = nTheStep;
    SendBroadcast(msg);
}

// The wave index carries the outcome, since the ends of a battle are themselves wave numbers, such
// as MISSION_WAVEIDX::FAIL. The ranks are passed on as the caller built them.
void MissionRoom::SendBroadcast_MissionEnd(BATTLE_TYPE nTheType, int32_t nTheWaveIdx,
                                           const Ptr<_MissionClearRankInfo>& result) {
    auto msg = Make<SM_K7_Msg_MissionEnd>();
    msg->nBattleType = nTheType;
    msg->nWaveIdx = nTheWaveIdx;
    msg->missionClearRankInfo = result;
    SendBroadcast(msg);
}

// No field is filled in here: the arrival of the message is the whole news.
void MissionRoom::SendBroadcast_ReadyBossWave() { SendBroadcast(Answer<SM_VD_Msg_ReadyBossWave>()); }
}
