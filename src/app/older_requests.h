// What the older game asks of its servers. None answers any more: the requests end in the service's log. _MsgMgr has them.
#pragma once
#include "core/enums.h"
#include "core/values.h"

namespace _Preset {
// Naming these types is enough here, as they are used only by reference or inside a Ptr. Whoever
// builds one has to include the header of its record.
struct _BattleServerConnInfo;
struct _PCSimpleInfo;
struct _TownInfo;
struct _UserShopItemRegist;
}

namespace KVR7 {
using namespace _Preset;

// Holds no state of its own: every function is static and returns nothing, so a caller can't tell
// from the call whether a message went out. What a function remembers goes to K7DAziMgr or to the
// object behind Ask.
struct OlderRequests {
    // These three need _MsgMgr to exist, because the login is read from it.
    static void Send_CM_K7_Local_Save(const Text& szTitle, const Text& szData);
    static void Send_CM_K7_Local_Load(int64_t nDBIdx);
    static void Send_CM_K7_Local_LoadList();
    static void ReqItemList();
    static void ReqItemEquip(int64_t nTheItemDBIdx, ITEM_EQUIPPOS);
    // Both counts are passed on unchecked; whether the player owns that many is for the caller to
    // know.
    static void ReqItemUpgrade(int64_t nTheItemDBIdx, int32_t nTheUseProtectItemCnt, int32_t nTheUseStabilizerItemCnt);
    // May be empty, in which case the call does nothing.
    static void ReqItemSell(const List<int64_t>& listTheItemSellDBIdxz);
    static void ReqEquipDropItem(int64_t nTheDBIdx, ITEM_EQUIPPOS);
    static void ReqSpecialItemUse(int64_t nTheDBIdx);
    static void ReqAutoPremium(bool bTheIsUseItem);
    static void ReqPlaneEquip(int64_t nThePlaneDBIdx);
    static void ReqPlaneRemodel(int64_t nThePlaneDBIdx, int32_t nTheRemodelSlotIdx);
    // One slot of one plane; the flag is the caller's choice, which ReqPlaneRemodelResetAll
    // doesn't offer.
    static void ReqPlaneRemodelReset(int64_t nThePlaneDBIdx, int32_t nTheSlotIdx, bool bTheUseItem);
    // Call it only after the player has agreed to spend an item, since it leaves no way to say no.
    static void ReqPlaneRemodelResetAll(int64_t nThePlaneDBIdx);
    static void ReqPlaneTreeMake(int32_t nThePlaneInfoIdx);
    static void ReqPlaneTreeInit(PLANE_TREE_TAB, bool bTheIsUseItem);
    static void ReqSkillInit(SKILL_TAB_TYPE, bool bTheIsUseItem);
    static void ReqTacticianUpgrade(int64_t nTheTacticianDBIdx);
    static void ReqTicticianEquip(int64_t nTheTacticianDBIdx, ITEM_EQUIPPOS);
    // A medal goes by its info number in 32 bits, not by a 64-bit DB number as items and
    // tacticians do.
    static void ReqMedalEquip(int32_t nTheMedalInfoIdx, ITEM_EQUIPPOS);
    static void ReqHeadquartersRewardList();
    static void ReqHeadquartersRewardRecv();
    static void ReqHeadquartersUpgrade(int32_t nTheUpgrade);

    static void ReqMissionClearInfo();
    static void ReqRaidStart(const Text& szTheClassifiedObjectIdx, bool bTheIsSoloPlay);
    static void ReqChallengePlayState();
    static void ReqChallengeReset(int32_t nTheChallengeIdx);
    // Has a side effect: the challenge becomes the current one in K7DAziMgr.
    static void ReqChallengeStart(int32_t nTheChallengeIdx, int32_t nTheStage, bool bTheIsSoloPlay);
    // Needs the data of K7DAziMgr, as the request carries the time of the list held there.
    static void ReqPVPRoomList(bool bTheIsView);
    // Entering also marks the coming fight as not solo, whatever was chosen before.
    static void ReqPVPRoomEnter(int32_t nTheIdx);
    static void ReqRVRNodeList(bool bTheIsView);
    static void ReqRVRNodeBattleInfo(int32_t nTheNodeIdx);
    // Also makes the node the current one in K7DAziMgr. A node without a row in the table is
    // remembered but not asked for.
    static void ReqRVREnter(int32_t nTheNodeIdx);
    // Armies no longer march: these three send nothing.
    static void ReqRVRDieMenuSelect(int32_t /*nTheAreaIdx*/, int32_t /*nTheSelectMenu*/) {}
    // The empty body lets existing calls stand, and the names are commented out because no
    // parameter is used.
    static void ReqRVRMoveArrival(bool /*bIsArrival*/, int32_t /*nFrom*/, int32_t /*nTo*/, int32_t /*nGoal*/,
                                  int64_t /*nUseTick*/) {}
    static void ReqRVRMovePathCheck(const List<int32_t>&) {}
    // Takes no pilot number, since it speaks for the player.
    static void ReqBattleServerAuth(const _BattleServerConnInfo&);
    static void ReqAcceptInvite(BATTLE_TYPE, const Text& szRoom_id);
    static void ReqQuestMyList();
    static void ReqQuestRecv(int32_t nTheQuestIdx);
    static void ReqQuestClose(int32_t nTheQuestIdx);
    static void ReqQuestReward(int32_t nTheQuestIdx);

    // Lists by page only; there is no parameter for a search word.
    static void ReqFleetList(int32_t nThePage);
    static void ReqFleetMake(const Text& strTheName, const Text& strTheInfo, int32_t nTheMarkIdx,
                             int32_t nTheIsAutoJoin);
    static void ReqFleetJoin(int64_t nTheFleetIdx);
    static void ReqFleetMemberList(int64_t nTheFleetIdx);
    static void ReqFleetInfo(int64_t nTheFleetIdx);
    // Replaces the whole set of values, so read the present ones before changing a single one.
    static void ReqFleetInfoEdit(const Text& strTheGreeting, const Text& strTheNotice, int32_t nTheMarkIdx,
                                 int32_t nTheIsAutoJoin);
    static void ReqFleetMemberTypeSet(int64_t nThePilotIdx, FLEET_MEMBERTYPE);
    static void ReqFleetLeave();
    static void ReqFleetSupplyList();
    static void ReqFleetSupplyRecv(bool bTheIsVipSupply);
    static void ReqFleetLevelUp();
    static void ReqFleetMonthlyFee();
    // Takes the number of the skill's info, as does ReqFleetSkillEquip, and not a DB number.
    static void ReqFleetSkillUpgrade(int32_t nTheInfoIdx);
    static void ReqFleetSkillEquip(int32_t nTheInfoIdx);
    static void ReqFleetWarNodeOwner(bool bTheOpen);
    static void ReqFleetWarRequest(int32_t nTheNodeIdx);
    static void ReqFleetWarAccept(int32_t nTheNodeIdx);
    static void ReqFleetWarEnter(int32_t nTheNodeIdx);

    static void ReqFriendList();
    static void ReqFriendFollow(int64_t nThePilotIdx);
    static void ReqFriendFollowEnd(int64_t nThePilotIdx);
    static void ReqFriendSearch(const Text& strTheSearchNickName);
    static void ReqFriendFuelSend(int64_t nTheToPilotIdx);
    static void ReqRecommendFriend();
    static void ReqGiftSend(int64_t nTheToPilotIdx, const Text& strTheMessage, int64_t nTheItemDBIdx,
                            int32_t nTheItemCnt);
    // Pass -1 as the pilot number if only the name is known; the chat data is then asked for it.
    static void ReqWhisper(const Text& szTheChat, const Text& szTheToNickName, int64_t nTheToPilotIdx,
                           int32_t nTheToNationCode);
    static void ReqPostBoxDrop(int64_t nThePostIdx);
    // The info is only read during the call, to build a smaller record, so it need not outlive it.
    static void ReqFormationInvite(const _PCSimpleInfo&);
    static void ReqFormationInviteAccept(int64_t nTheFormationIdx, int64_t nTheFromPilotIdx);
    static void ReqFormationLeave(); // at once, whatever the answer
    static void ReqUserSimplePCInfo(int64_t nThePilotIdx);
    static void ReqUserWarRecord(int64_t nThePilotIdx);
    static void ReqUserMedalList(int64_t nThePilotIdx);
    static void ReqTotalRanking(RANKING_TAB, int32_t nThePage);

    static void ReqTownList();
    // The town must be complete enough for Request::ReqTownChange, which takes over from here.
    static void ReqTownChange(const _TownInfo&);
    static void ReqTownEnter(bool bTheIsPublicTown);
    static void ReqTownExit();
    // Takes 32 bits but sends 16, so keep both coordinates within the range of int16_t.
    static void ReqTownMove(int32_t nTheX, int32_t nTheY);
    static void ReqGloryBallonData();
    // The amount has to be above 0, or nothing is sent.
    static void ReqGloryBallonDonation(int64_t nTheDonationGhem, bool bTheIsMovieAD);
    static void ReqUserShopRegist(const Text& szTheShopName, const List<Ptr<_UserShopItemRegist>>&);
    static void ReqUserShopClose();
    static void ReqUserShopView(int64_t nThePilotIdx);
    // Easy to confuse with the next one: leaving out the number closes the player's shop instead
    // of the view of another's.
    static void ReqUserShopViewClose() { ReqUserShopClose(); } // the player's own
    static void ReqUserShopViewClose(int64_t nThePilotIdx);
    // Needs the shop, its owner, the item and the price together; all four come from the caller.
    static void ReqUserShopBuy(int64_t nTheShopUID, int64_t nThePilotIdx, int64_t nTheItemDBIdx, int64_t nThePrice);
    static void ReqTaxInfo();

    static void ReqSaleEventList();
    static void ReqExchangeEventReward(int64_t nTheEventIdx, int32_t nTheRewardIdx);
    static void ReqAttendEventReward(int64_t nTheEventIdx);
    static void ReqIdleRewardStep();
    static void ReqLinkShareReward();
    static void ReqIAPGhem(int32_t nTheIAPGhemInfoIdx);
    // The sheet decides in which table the number is looked up, so the two have to belong
    // together: the same number can mean another product in the other sheet.
    static void ReqSteamPurchase(int32_t nTheIAPInfoIdx, IAP_SHEET);
    // Takes the number of an order and not of a product, unlike ReqSteamPurchase.
    static void ReqIAP_Steam(uint64_t nTheOrderId);
};
}
