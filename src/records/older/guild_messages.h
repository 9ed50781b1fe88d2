// Messages about guilds and their wars, all of the older game.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Defines the traffic about guilds: founding and joining, members, supplies, skills, and wars over
// places. A request and its answer have neighbouring numbers, such as 500001 and 500002, and the
// answer starts with nErrCode. Requests mostly carry ids or settings, while answers return whole
// records where the client has something to show. The records are used only through Ptr, so these
// forward declarations are enough.
struct _FleetBaseInfo;
struct _FleetHistory;
struct _FleetInfo;
struct _FleetMemberInfo;
struct _FleetSupply;
struct _FleetWarNodeInfo;
struct _List_ItemBase;
struct _SkillItemInfo;

// nIsAutoJoin is a number and not a bool, as in _FleetBaseInfo, where 1 lets anybody in.
MESSAGE(CM_K7_Req_FleetMake, 500001) {
    Text FIELDS(szName, szInfo);
    int32_t FIELDS(nMarkIdx, nIsAutoJoin);
};
MESSAGE(SM_K7_Req_FleetMake, 500002) {
    ERRCODE FIELD(nErrCode);
    Ptr<_FleetInfo> FIELD(fleetInfo);
};

MESSAGE(CM_K7_Req_FleetJoin, 500003) { int64_t FIELD(nFleetIdx); };
// Tells only whether it worked; the guild itself has to be fetched with CM_K7_Req_FleetInfo.
MESSAGE(SM_K7_Req_FleetJoin, 500004) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_FleetList, 500005) {
    int32_t FIELD(nPage);
    Text FIELD(szKeyword);
};
MESSAGE(SM_K7_Req_FleetList, 500006) {
    ERRCODE FIELD(nErrCode);
    // Sent back with the guilds, so the answer shows which page it belongs to.
    int32_t FIELD(nPage);
    List<Ptr<_FleetInfo>> FIELD(listFleetInfo);
};
MESSAGE(CM_K7_Req_FleetMemberList, 500007) { int64_t FIELD(nFleetIdx); };
MESSAGE(SM_K7_Req_FleetMemberList, 500008) {
    ERRCODE FIELD(nErrCode);
    // Lets a late answer be matched to the guild it was asked for.
    int64_t FIELD(nFleetIdx);
    List<Ptr<_FleetMemberInfo>> FIELD(listFleetMember);
};

MESSAGE(CM_K7_Req_FleetInfo, 500009) { int64_t FIELD(nFleetIdx); };
MESSAGE(SM_K7_Req_FleetInfo, 500010) {
    ERRCODE FIELD(nErrCode);
    Ptr<_FleetInfo> FIELD(fleetInfo);
    // The diary travels only with this answer; the other messages that carry a _FleetInfo leave it
    // out.
    List<Ptr<_FleetHistory>> FIELD(listFleetHistory);
};
MESSAGE(CM_K7_Req_FleetMemberTypeSet, 500011) {
    int64_t FIELD(nPilotIdx);
    FLEET_MEMBERTYPE FIELD(nMemberType);
};
MESSAGE(SM_K7_Req_FleetMemberTypeSet, 500012) {
    ERRCODE FIELD(nErrCode);
    // The whole member and not just the new type, so an entry of the member list can be replaced
    // by it.
    Ptr<_FleetMemberInfo> FIELD(fleetMemberInfo);
};
MESSAGE(CM_K7_Req_FleetLeave, 500013){};
MESSAGE(SM_K7_Req_FleetLeave, 500014) { ERRCODE FIELD(nErrCode); };
// Has no name field, so a guild can't be renamed this way. The text called szInfo when founding
// has no field of that name here; greeting and notice are separate.
MESSAGE(CM_K7_Req_FleetInfoEdit, 500021) {
    Text FIELDS(szGreeting, szNotice);
    int32_t FIELDS(nMarkIdx, nIsAutoJoin);
};
MESSAGE(SM_K7_Req_FleetInfoEdit, 500022) {
    ERRCODE FIELD(nErrCode);
    Ptr<_FleetInfo> FIELD(fleetInfo);
};

MESSAGE(CM_K7_Req_FleetSupplyList, 500049){};
MESSAGE(SM_K7_Req_FleetSupplyList, 500050) {
    ERRCODE FIELD(nErrCode);
    // Two lists for the two kinds of supply; bIsVipSupply in the next request chooses between
    // them.
    List<Ptr<_FleetSupply>> FIELDS(normalRewardz, vipRewardz);
};
MESSAGE(CM_K7_Req_FleetSupplyRecv, 500051) { bool FIELD(bIsVipSupply); };
MESSAGE(SM_K7_Req_FleetSupplyRecv, 500052) {
    ERRCODE FIELD(nErrCode);
    // One record that holds the items, unlike the lists of _FleetSupply above, which give only an
    // index and a count.
    Ptr<_List_ItemBase> FIELD(listSupplyItem);
};
MESSAGE(CM_K7_Req_FleetLevelUp, 500053){};
MESSAGE(SM_K7_Req_FleetLevelUp, 500054) {
    ERRCODE FIELD(nErrCode);
    Ptr<_FleetInfo> FIELD(fleetInfo);
};
MESSAGE(CM_K7_Req_FleetMonthlyFee, 500055){};
MESSAGE(SM_K7_Req_FleetMonthlyFee, 500056) {
    ERRCODE FIELD(nErrCode);
    // Both values a payment changes: the cash that is left and the end of the guild's VIP time.
    int64_t FIELDS(nRemainCash, nFleetVIPExpire);
};
MESSAGE(CM_K7_Req_FleetDonation, 500057) { int64_t FIELD(nDonation); };
MESSAGE(SM_K7_Req_FleetDonation, 500058) {
    ERRCODE FIELD(nErrCode);
    // The sum of the player's donations, not the amount just given.
    int64_t FIELD(nMyTotalDonation);
};

MESSAGE(CM_K7_Req_FleetSkillUpgrade, 500061) { int32_t FIELD(nSkillInfoIdx); };
MESSAGE(SM_K7_Req_FleetSkillUpgrade, 500062) {
    ERRCODE FIELD(nErrCode);
    // An upgrade returns the guild with all its skills, whereas equipping below returns the one
    // skill.
    Ptr<_FleetInfo> FIELD(fleetInfo);
};
MESSAGE(CM_K7_Req_FleetSkillEquip, 500063) { int32_t FIELD(nFleetSkillInfoIdx); };
MESSAGE(SM_K7_Req_FleetSkillEquip, 500064) {
    ERRCODE FIELD(nErrCode);
    Ptr<_SkillItemInfo> FIELD(fleetSkillInfo);
};

// From server to server.
MESSAGE(SM_K7_S2S_FleetMemberTypeSet, 500091) {
    int64_t FIELD(nPilotIdx);
    FLEET_MEMBERTYPE FIELD(nFleetMemberType);
};
MESSAGE(SM_K7_S2S_FleetWarNoti, 500092) {
    int32_t FIELD(nFleetWarNodeIdx);
    Ptr<_FleetBaseInfo> FIELDS(ownerFleetINfo, challengeFleetInfo);
    // The pilots to be told. SM_K7_Msg_FleetWarNoti has the same place and guilds but no
    // recipients, and starts with nErrCode.
    List<int64_t> FIELD(toPilotIdxz);
};

// Wars.
MESSAGE(CM_K7_Req_FleetWarRequest, 500101) { int32_t FIELD(nFleetWarNodeIdx); };
MESSAGE(SM_K7_Req_FleetWarRequest, 500102) {
    ERRCODE FIELD(nErrCode);
    // The same dictionary of places as in the answers to NodeOwner and NodeRefresh, so one handler
    // can serve the three.
    Dict<int32_t, Ptr<_FleetWarNodeInfo>> FIELD(dicOwnerFleetInfoz);
};
MESSAGE(CM_K7_Req_FleetWarAccept, 500103) { int32_t FIELD(nFleetWarNodeIdx); };
MESSAGE(SM_K7_Req_FleetWarAccept, 500104) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_FleetWarNodeOwner, 500105) { bool FIELD(bIsOpen); };
MESSAGE(SM_K7_Req_FleetWarNodeOwner, 500106) {
    ERRCODE FIELD(nErrCode);
    Dict<int32_t, Ptr<_FleetWarNodeInfo>> FIELD(dicOwnerFleetInfoz);
};
MESSAGE(CM_K7_Req_FleetWarEnter, 500107) { int32_t FIELD(nFleetWarNodeIdx); };
MESSAGE(SM_K7_Req_FleetWarEnter, 500108) {
    ERRCODE FIELD(nErrCode);
    Text FIELD(_id);
};
// Empty, and numbered as a pair with the next message although both are Msg and not Req.
MESSAGE(CM_K7_Msg_FleetWarNodeRefresh, 500109){};
MESSAGE(SM_K7_Msg_FleetWarNodeRefresh, 500110) {
    ERRCODE FIELD(nErrCode);
    Dict<int32_t, Ptr<_FleetWarNodeInfo>> FIELD(dicOwnerFleetInfoz);
};
MESSAGE(SM_K7_Msg_FleetWarNoti, 500112) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nFleetWarNodeIdx);
    Ptr<_FleetBaseInfo> FIELDS(ownerFleetInfo, challengeFleetInfo);
};
}
