/*
 * Lists the friend, gift, formation and invitation records for RECORD_TABLES and works out how
 * long a player must wait before sending a friend fuel again.
 */
#include "friends.h"
#include "core/clock.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(_FriendInfo, CM_K7_Req_GiftSend, SM_K7_Req_GiftSend, CM_K7_Req_FriendList, SM_K7_Req_FriendList);
RECORD_TABLES(CM_K7_Req_FriendFollow, SM_K7_Req_FriendFollow, CM_K7_Req_FriendFollowEnd, SM_K7_Req_FriendFollowEnd);
RECORD_TABLES(CM_K7_Req_FriendSearch, SM_K7_Req_FriendSearch, CM_K7_Req_RecommendFriend, SM_K7_Req_RecommendFriend);
RECORD_TABLES(CM_K7_Req_FriendFuelSend, SM_K7_Req_FriendFuelSend, CM_K7_Req_FormationInvite, SM_K7_Req_FormationInvite);
RECORD_TABLES(SM_K7_Msg_FormationInvite, SM_K7_Msg_FormationPilotRefresh, CM_K7_Req_FormationInviteAccept);
RECORD_TABLES(SM_K7_Req_FormationInviteAccept, SM_K7_Msg_FormationInviteAccept, SM_K7_S2S_FormationPilotRefresh);
RECORD_TABLES(CM_K7_Req_FormationLeave, SM_K7_Req_FormationLeave, SM_K7_S2S_InviteRecentPlayer);
RECORD_TABLES(SM_K7_Msg_InviteRecentPlayer, CM_K7_Req_AcceptInvite);

// Adds the interval to the last send and subtracts the present, with 0 as the floor: last send
// 1000, interval 600, now 1200 gives 400; now 1700 gives 0.
int32_t _FriendInfo::GetNextFuelSendRemainSec(int32_t nTheInterval) const {
    // Widened before adding, since 2000000000 + 200000000 no longer fits 32 bits.
    return int32_t(std::max<int64_t>(0, int64_t(nLastFuelSendEpoch) + nTheInterval - Global::NowUnixTime()));
}
}
