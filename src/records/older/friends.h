// Friends, gifts, groups that fight together (formations) and invitations, all of the older game.
#pragma once
#include "core/enums.h"
#include "core/message.h"
#include "records/pilot.h"

namespace _Preset {

// Describes friends, gifts and shared fights as one record with a wait calculation and a set of
// messages. A request and its answer have neighbouring numbers, and those answers start with
// nErrCode. An invitation to a formation passes the formation's id to the invited player, who
// sends it back to accept. _FriendInfo extends _PCSimpleInfo, so pilot.h has to be included here
// rather than forward-declared.
RECORD(_FriendInfo, _PCSimpleInfo) {
    int32_t FIELD(nLastFuelSendEpoch); // 0: never

    // Has to be spelled out, because the constructor below suppresses the implicit one.
    _FriendInfo() = default;
    // Copies only the general player data; the time of the last fuel isn't part of pc and has to
    // be set separately.
    explicit _FriendInfo(const _PCSimpleInfo& pc) : _PCSimpleInfo(pc) {}
    // The interval is in seconds, like the stored epoch, and comes from the caller.
    int32_t GetNextFuelSendRemainSec(int32_t nTheInterval) const; // 0: now
};
MESSAGE(CM_K7_Req_GiftSend, 412101) {
    int64_t FIELD(nToPilotIdx);
    Text FIELD(szMessage);
    int64_t FIELD(nItemDBIdx);
    int32_t FIELD(nCnt);
};
MESSAGE(SM_K7_Req_GiftSend, 412102) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_K7_Req_FriendList, 501101){};
MESSAGE(SM_K7_Req_FriendList, 501102) {
    ERRCODE FIELD(nErrCode);
    // Two separate lists, so a pair who follow each other can stand in both.
    List<Ptr<_FriendInfo>> FIELDS(listFollow, listFollower);
};
MESSAGE(CM_K7_Req_FriendFollow, 501103) { int64_t FIELD(nFollowPilotIdx); };
MESSAGE(SM_K7_Req_FriendFollow, 501104) {
    ERRCODE FIELD(nErrCode);
    Ptr<_FriendInfo> FIELD(friendInfo);
};
MESSAGE(CM_K7_Req_FriendFollowEnd, 501105) { int64_t FIELD(nFollowEndPilotIdx); };
MESSAGE(SM_K7_Req_FriendFollowEnd, 501106) {
    ERRCODE FIELD(nErrCode);
    // Repeats the id from the request, so the entry to drop can be found from the answer alone.
    int64_t FIELD(nFollowEndPilotIdx);
};
MESSAGE(CM_K7_Req_FriendSearch, 501107) { Text FIELD(szSearchNickName); };
MESSAGE(SM_K7_Req_FriendSearch, 501108) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_FriendInfo>> FIELD(listSearchList);
};
MESSAGE(CM_K7_Req_RecommendFriend, 501109){};
MESSAGE(SM_K7_Req_RecommendFriend, 501110) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_FriendInfo>> FIELD(recommendFriendz);
};
MESSAGE(CM_K7_Req_FriendFuelSend, 501111) { int64_t FIELD(nToPilotIdx); };
MESSAGE(SM_K7_Req_FriendFuelSend, 501112) {
    ERRCODE FIELD(nErrCode);
    // The request names one pilot, but the answer is a list of ids and has to be read as one.
    List<int64_t> FIELD(nSuccessPilotIdxz);
};

MESSAGE(CM_K7_Req_FormationInvite, 501201) { Ptr<_MicroPCInfo> FIELD(ToPCInfo); };
MESSAGE(SM_K7_Req_FormationInvite, 501202) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELDS(nFormationIdx, nFromPilotIdx);
    Ptr<_MicroPCInfo> FIELD(ToPCInfo);
};
// Brings what an acceptance needs: nFormationIdx, and in FromPCInfo the player who invites.
MESSAGE(SM_K7_Msg_FormationInvite, 501203) {
    int64_t FIELD(nFormationIdx);
    Ptr<_MicroPCInfo> FIELDS(FromPCInfo, ToPCInfo);
};
MESSAGE(SM_K7_Msg_FormationPilotRefresh, 501204) {
    List<Ptr<_PCSimpleInfo>> FIELD(simplePCInfoz);
    FORMATION_ACTION FIELD(nAction);
    int64_t FIELD(nFormationIdx);
};
MESSAGE(CM_K7_Req_FormationInviteAccept, 501205) { int64_t FIELDS(nFormationIdx, nFromPilotIdx); };
MESSAGE(SM_K7_Req_FormationInviteAccept, 501206) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nFormationIdx);
    List<Ptr<_PCSimpleInfo>> FIELD(formationMemberz);
};
MESSAGE(SM_K7_Msg_FormationInviteAccept, 501207) {
    // Stands where the answer above has nErrCode; the two fields after it are the same in both.
    GAP(1);
    int64_t FIELD(nFormationIdx);
    List<Ptr<_PCSimpleInfo>> FIELD(formationMemberz);
};
// The fields of SM_K7_Msg_FormationPilotRefresh in the same order, followed by the pilots it is
// meant for.
MESSAGE(SM_K7_S2S_FormationPilotRefresh, 501208) {
    List<Ptr<_PCSimpleInfo>> FIELD(simplePCInfoz);
    FORMATION_ACTION FIELD(nAction);
    int64_t FIELD(nFormationIdx);
    List<int64_t> FIELD(toPilotIdxz);
};
MESSAGE(CM_K7_Req_FormationLeave, 501211){};
MESSAGE(SM_K7_Req_FormationLeave, 501212) { ERRCODE FIELD(nErrCode); };

MESSAGE(SM_K7_S2S_InviteRecentPlayer, 830001) {
    Ptr<_MicroPCInfo> FIELD(fromPCInfo);
    // The recipients are named only between servers; the message to the player below leaves them
    // out.
    List<int64_t> FIELD(nToPilotIdxz);
    Text FIELD(szRoom_id);
    BATTLE_TYPE FIELD(nBattleType);
    bool FIELD(bIsFomrationInvite);
};
MESSAGE(SM_K7_Msg_InviteRecentPlayer, 830002) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MicroPCInfo> FIELD(fromPCInfo);
    Text FIELD(szRoom_id);
    BATTLE_TYPE FIELD(nBattleType);
    bool FIELD(bIsFomrationInvite);

    // Cuts the room id at its first underscore: "12_3_4" gives "12". Without an underscore the
    // whole id comes back.
    std::string szClassifiedIdx() const { return szRoom_id.substr(0, szRoom_id.find('_')); } // which battle
};
MESSAGE(CM_K7_Req_AcceptInvite, 830003) {
    Text FIELD(szRoom_id);
    BATTLE_TYPE FIELD(nBattleType);
};
}
