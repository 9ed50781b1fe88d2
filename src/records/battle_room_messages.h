// Messages by which the game opens, joins and leaves battle rooms, and by which a room tells how it goes on.
#pragma once
#include "core/by_name.h"
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _BattleEventSync;
struct _MissionBoardInfo;
struct _MissionClearInfo;
struct _MissionClearRankInfo;
struct _MissionMakeObj;
struct _MissionPCInfo;
struct _MissionRoomInfo;
struct _PCInfo_MissionRoomInfo;
struct _PCSimpleInfo;
struct _QuestDoInfo;

// A room's life: start, join, ready (from then on it runs), close. `_id` is the room's.
MESSAGE(CM_K7_Req_MissionStart, 415000) {
    Text FIELD(szClassifiedMissionIdx);
    bool FIELD(bIsSoloPlay);
};
MESSAGE(SM_K7_Req_MissionStart, 415001) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo);
    bool FIELD(bIsSoloPlay);
    List<Ptr<_QuestDoInfo>> FIELD(listQuestDo);
    Ptr<_BattleEventSync> FIELD(eventSync);
};
MESSAGE(CM_K7_Req_MissionJoin, 415014) { Text FIELD(_id); };
MESSAGE(SM_K7_Req_MissionJoin, 415015) {
    ERRCODE FIELD(nErrCode);
    Ptr<_PCInfo_MissionRoomInfo> FIELD(PCInfo_MissionRoomInfo);
    Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo);
};
MESSAGE(CM_K7_Req_MissionReady, 415016) { Text FIELD(_id); };
MESSAGE(SM_K7_Req_MissionReady, 415017) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo);
};
MESSAGE(CM_K7_Req_SelectMissionBranch, 415018) {
    Text FIELD(_id);
    int32_t FIELD(nSelectBranch); // its wave
};
MESSAGE(SM_K7_Req_SelectMissionBranch, 415019) { Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo); };
MESSAGE(CM_K7_Req_MissionClose, 415198){};
MESSAGE(SM_K7_Req_MissionClose, 415199) { Ptr<_MissionPCInfo> FIELD(missionPCInfo); };
MESSAGE(CM_K7_Req_Cheat_MissionEnd, 415800) { Text FIELD(_id); };

// What a room tells everybody in it
MESSAGE(SM_K7_Msg_WaveChange, 415035) { int32_t FIELDS(nWaveIdx, nBattleStage); };
MESSAGE(SM_K7_Msg_MissionRespawn, 415021) { // monsters that came or came back
    int32_t FIELD(nWaveIdx);
    List<Ptr<_MissionMakeObj>> FIELD(NPCInfoz);
    int32_t FIELD(nBattleStage);
};
MESSAGE(SM_K7_Msg_MissionUserRefresh, 415023) { Ptr<_MissionPCInfo> FIELD(missionPCInfo); }; // also into the room
MESSAGE(SM_K7_Msg_MissionUserRespawn, 415031) { List<Ptr<_MissionPCInfo>> FIELD(missionPCInfoz); };
MESSAGE(SM_K7_Msg_MissionMessage, 415025) { int32_t FIELD(nMissionMsgInfoIdx); };
MESSAGE(SM_K7_Msg_MissionBoard, 415027) { List<Ptr<_MissionBoardInfo>> FIELD(MissionBoardInfoz); };
MESSAGE(SM_K7_Msg_MissionTimer, 415029) { int32_t FIELD(nTimerSec); }; // 0: none runs any more
MESSAGE(SM_K7_Msg_FlagUser, 415033) { int64_t FIELD(nFlatHavePilotIdx); };
MESSAGE(SM_K7_Msg_BattleWaitStep, 415367) {
    ERRCODE FIELD(nErrCode);
    BATTLE_WAIT_STEP FIELD(nBattleWaitStep);
};

// The end
MESSAGE(SM_K7_Msg_MissionEnd, 415197) {
    int32_t FIELD(nWaveIdx); // tells whether it was won
    int32_t FIELDS(nRewardGhem, nRewardExp, nRewardItemInfoIdx);
    Ptr<_MissionClearRankInfo> FIELD(missionClearRankInfo);
    BATTLE_TYPE FIELD(nBattleType);
};
MESSAGE(SM_K7_Msg_BattleEndSync, 415196) {
    ERRCODE FIELD(nErrCode);
    Text FIELD(szRoom_id);
    BATTLE_TYPE FIELD(nBattleType);
};
MESSAGE(CM_K7_Msg_BattleEndSync, 415195) {
    Text FIELD(szRoom_id);
    BATTLE_TYPE FIELD(nBattleType);
};
MESSAGE(CM_K7_Req_MissionClearInfo, 415101){};
MESSAGE(SM_K7_Req_MissionClearInfo, 415102) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_MissionClearInfo>> FIELD(listMissionClear);
};

// Another message, passed on from player to player as bytes in the by-name form.
MESSAGE(CM_K7_Msg_Relay, 415999) {
    List<uint8_t> FIELD(packetBuffer);

    template <class T> void SetData(const Ptr<T>& thePacket) {
        auto bytes = Util::ToBinary(thePacket);
        packetBuffer = {bytes.begin(), bytes.end()};
    }
    template <class T> Ptr<T> GetData() const { // null: another one; throws record::Error for damaged bytes
        return Util::FromBinary<T>({packetBuffer.begin(), packetBuffer.size()});
    }
};

// The battle servers, PVP rooms and raids of the older game
RECORD(_BattleServerConnInfo) {
    Text FIELDS(szServerConnInfo, szRoom_id, szClassfiedIdx);
    bool FIELDS(bIsNewRoom, bIsSoloPlay);
    BATTLE_TYPE FIELD(nBattleType);
};
RECORD(_PVPRoomInfo) {
    int32_t FIELD(nIdx);
    PVP_STATE FIELD(nState);
    List<Ptr<_PCSimpleInfo>> FIELD(listMissionPCInfo);
};
MESSAGE(CM_K7_Msg_BattleServerInfo, 415002){};
MESSAGE(SM_K7_Msg_BattleServerInfo, 415003) {
    ERRCODE FIELD(nErrCode);
    Ptr<_BattleServerConnInfo> FIELD(battleServerConnInfo);
};
MESSAGE(CM_K7_Req_BattleServerAuth, 415004) {
    int64_t FIELD(nPilotIdx);
    Text FIELDS(szRoom_id, szClassfiedIdx);
    bool FIELDS(bIsNewRoom, bIsSoloPlay);
    BATTLE_TYPE FIELD(nBattleType);
};
MESSAGE(SM_K7_Req_BattleServerAuth, 415005) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_PVPEnter, 417001) { int32_t FIELD(nRoomIdx); };
MESSAGE(SM_K7_Req_PVPEnter, 417002) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo);
};
MESSAGE(CM_K7_Req_PVPRoomList, 417003) {
    int64_t FIELD(nBaseUpdateTime); // of the list that the game has
    bool FIELD(bIsView);
};
MESSAGE(SM_K7_Req_PVPRoomList, 417004) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nBaseUpdateTime);
    List<Ptr<_PVPRoomInfo>> FIELD(roomList);
};
MESSAGE(CM_K7_Msg_PVPRoomRefresh, 417005){};
MESSAGE(SM_K7_Msg_PVPRoomRefresh, 417006) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_PVPRoomInfo>> FIELD(listPVPRoom);
    int64_t FIELD(nBaseUpdateTime);
};
MESSAGE(CM_K7_Req_RaidStart, 418001) {
    Text FIELD(szClassifiedMissionIdx);
    bool FIELD(bIsSoloPlay);
};
MESSAGE(SM_K7_Req_RaidStart, 418002) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo);
    bool FIELD(bIsSoloPlay);
    Ptr<_BattleEventSync> FIELD(eventSync);
};

}
