// What screens, scenes and units ask of the service. Each function asks the one of the same name there, if there is a
// bridge; battles get the id of their room. Answers come as messages, and result codes are dropped: who needs one asks
// K7DAziMgr::pRequest() itself, as for all that begins with ReqVDL.
#pragma once
#include "core/bytes.h"
#include "core/enums.h"
#include "singleton.h"

namespace _Preset {
struct _BattleServerConnInfo;
struct _HitInfo;
struct _MissionDmgInfo;
struct _MissionObjKey;
struct _MovingInfo;
struct _PCSimpleInfo;
struct _ServerListInfo;
struct _TownInfo;
struct _UserShopItemRegist;
struct _VDL_SaveFileData;
}

namespace KVR7 {

class _MsgMgr : public Static_Singleton_GameObj<_MsgMgr> {
public:
    // Who the player is to the service. The last one is kept for the next start.
    static constexpr const char *LOGIN_KEY_APPNAME = "002VDL.Login.AppName",
                                *LOGIN_KEY_CHANNELNAME = "002VDL.Login.ChannelName",
                                *LOGIN_KEY_USERID = "002VDL.Login.UserID";
    std::string m_szAppName, m_szChannelName, m_szUserID;
    std::string m_szNickName; // that the player wants
    std::string m_szNatnion = "1";

    // -- Signing in
    // The web services are there; without a word: where the patch list says. Waits for the bridge.
    static void Connect();
    static void Connect(const std::string& szTheServerIP, int32_t nTheServerPort);
    static void Connect(const _ServerListInfo&);
    // FAIL: the save was refused, and OutData is an empty one.
    static ERRCODE ReqVDLSaveDataLoad(const std::string& szTheUserID, const std::optional<Bytes>& TheSavedData,
                                      Ptr<_VDL_SaveFileData>& OutData); // null: there is no bridge
    static void ReqNickNameCheck(const std::string& strTheNickName);
    static void ReqNickNameChange(const std::string& strTheNickName);
    static void MakePilot(NATION); // with the name that was checked; heroes of today take no side
    static void ReqServerList(const std::string& strTheLoginKey);
    static ERRCODE ReqAccountLink(const Text& strTheChannelName, const Text& strTheAppName, const Text& strTheLoginKey);
    static void ReqAccountLinkOverWrite(const Text& strTheChannelName, const Text& strTheAppName,
                                        const Text& strTheLoginKey);

    // -- Battles
    static void Send_CM_K7_Req_MissionStart(const Text& szClassifiedMissionIdx, bool bTheSoloPlay);
    static void Send_CM_K7_Req_MissionJoin(const Text& _id);
    static void Send_CM_K7_Req_MissionReady(const Text& _id);
    static void Send_CM_K7_Req_SelectMissionBranch(int32_t nSelectBranch);
    static void Send_CM_K7_Req_Cheat_MissionEnd();
    static void Send_CM_K7_Msg_MovingInfo(const Dict<int64_t, Ptr<_MovingInfo>>&);
    static void Send_CM_K7_Req_AttackUser2NPC(const List<Ptr<_MissionDmgInfo>>&);
    static void Send_CM_K7_Req_AttackNPC2NPC(const Text& szClassifiedObjectPerIdx, const List<Ptr<_MissionDmgInfo>>&);
    static void ReqHit(const List<Ptr<_HitInfo>>&);
    static void ReqSkillUse(int32_t nTheSkillInfoIdx, const List<Ptr<_MissionObjKey>>&);
    static void ReqSkillEffectPassiveStop(int32_t nTheSkillEffectIdx);
    static void ReqSkillEffectPassiveStop_Squadron();
    static void ReqNpcAIRange(const List<int64_t>& listTheRangeIn, const List<int64_t>& listTheRangeOut);
    static void ReqIntroMissionStart();
    static void ReqIntroMissionEnd();
    static void ReqMissionClose();
    static void ReqStartBossWave();
    static void ReqStartDungeon(int32_t nTheDungeonIdx);

    // -- Things, growth, the shop
    static void ReqShopBuy(int32_t nTheShopListIdx, int32_t nTheShopItemIdx, int32_t nThePrice, bool bTheIsOnePlusOne);
    static void ReqInventoryExtend(bool bTheIsUseItem = false); // for cash: no item does it
    static void ReqSkillEquip(int64_t nTheSkillDBIdx, ITEM_EQUIPPOS);
    static void ReqSkillUpgrade(int64_t nTheSkillDBIdx);
    static void ReqMovieAdReward();
    static void ReqMovieAdAttackBuff();
    static void ReqMovieAdGhemBuff();
    static void ReqReviewConfirm();
    static void ReqCouponUse(const Text& strTheCoupon);

    // -- Mail, events, chat
    static void ReqPostBox();
    static void ReqPostBoxOpen(int64_t nThePostIdx);
    static void ReqPostBoxOpenAll();
    static void ReqEventList();
    static void ReqEventPopupDailyClose(bool bIsClose);
    static void ReqChat(const Text& szChat, CHAT_TYPE);
    static void ReqBattleChat(const Text& szChat);

    // -- A report with a description of the device, if the player agrees to send them
    static void ReqExceptionSave(std::string_view szLog);
    static void ReqLogSave(std::string_view szLog); // uncut
    static std::string MakeReport(std::string_view szLog);

    // -- Requests of the older game. No server answers them any more: they end in the service's log
    static void Login(const std::string& szTheUserID, const Bytes& TheSavedData); // this one is answered: SM_K7_Login
    static void Send_CM_K7_Local_Save(const Text& szTitle, const Text& szData);
    static void Send_CM_K7_Local_Load(int64_t nDBIdx);
    static void Send_CM_K7_Local_LoadList();
    static void ReqItemList();
    static void ReqItemEquip(int64_t nTheItemDBIdx, ITEM_EQUIPPOS);
    static void ReqItemUpgrade(int64_t nTheItemDBIdx, int32_t nTheUseProtectItemCnt, int32_t nTheUseStabilizerItemCnt);
    static void ReqItemSell(const List<int64_t>& listTheItemSellDBIdxz);
    static void ReqEquipDropItem(int64_t nTheDBIdx, ITEM_EQUIPPOS);
    static void ReqSpecialItemUse(int64_t nTheDBIdx);
    static void ReqAutoPremium(bool bTheIsUseItem);
    static void ReqPlaneEquip(int64_t nThePlaneDBIdx);
    static void ReqPlaneRemodel(int64_t nThePlaneDBIdx, int32_t nTheRemodelSlotIdx);
    static void ReqPlaneRemodelReset(int64_t nThePlaneDBIdx, int32_t nTheSlotIdx, bool bTheUseItem);
    static void ReqPlaneRemodelResetAll(int64_t nThePlaneDBIdx);
    static void ReqPlaneTreeMake(int32_t nThePlaneInfoIdx);
    static void ReqPlaneTreeInit(PLANE_TREE_TAB, bool bTheIsUseItem);
    static void ReqSkillInit(SKILL_TAB_TYPE, bool bTheIsUseItem);
    static void ReqTacticianUpgrade(int64_t nTheTacticianDBIdx);
    static void ReqTicticianEquip(int64_t nTheTacticianDBIdx, ITEM_EQUIPPOS);
    static void ReqMedalEquip(int32_t nTheMedalInfoIdx, ITEM_EQUIPPOS);
    static void ReqHeadquartersRewardList();
    static void ReqHeadquartersRewardRecv();
    static void ReqHeadquartersUpgrade(int32_t nTheUpgrade);

    static void ReqMissionClearInfo();
    static void ReqRaidStart(const Text& szTheClassifiedObjectIdx, bool bTheIsSoloPlay);
    static void ReqChallengePlayState();
    static void ReqChallengeReset(int32_t nTheChallengeIdx);
    static void ReqChallengeStart(int32_t nTheChallengeIdx, int32_t nTheStage, bool bTheIsSoloPlay);
    static void ReqPVPRoomList(bool bTheIsView);
    static void ReqPVPRoomEnter(int32_t nTheIdx);
    static void ReqRVRNodeList(bool bTheIsView);
    static void ReqRVRNodeBattleInfo(int32_t nTheNodeIdx);
    static void ReqRVREnter(int32_t nTheNodeIdx);
    // Armies no longer march: these three send nothing.
    static void ReqRVRDieMenuSelect(int32_t /*nTheAreaIdx*/, int32_t /*nTheSelectMenu*/) {}
    static void ReqRVRMoveArrival(bool /*bIsArrival*/, int32_t /*nFrom*/, int32_t /*nTo*/, int32_t /*nGoal*/,
                                  int64_t /*nUseTick*/) {}
    static void ReqRVRMovePathCheck(const List<int32_t>&) {}
    static void ReqBattleServerAuth(const _BattleServerConnInfo&);
    static void ReqAcceptInvite(BATTLE_TYPE, const Text& szRoom_id);
    static void ReqQuestMyList();
    static void ReqQuestRecv(int32_t nTheQuestIdx);
    static void ReqQuestClose(int32_t nTheQuestIdx);
    static void ReqQuestReward(int32_t nTheQuestIdx);

    static void ReqFleetList(int32_t nThePage);
    static void ReqFleetMake(const Text& strTheName, const Text& strTheInfo, int32_t nTheMarkIdx,
                             int32_t nTheIsAutoJoin);
    static void ReqFleetJoin(int64_t nTheFleetIdx);
    static void ReqFleetMemberList(int64_t nTheFleetIdx);
    static void ReqFleetInfo(int64_t nTheFleetIdx);
    static void ReqFleetInfoEdit(const Text& strTheGreeting, const Text& strTheNotice, int32_t nTheMarkIdx,
                                 int32_t nTheIsAutoJoin);
    static void ReqFleetMemberTypeSet(int64_t nThePilotIdx, FLEET_MEMBERTYPE);
    static void ReqFleetLeave();
    static void ReqFleetSupplyList();
    static void ReqFleetSupplyRecv(bool bTheIsVipSupply);
    static void ReqFleetLevelUp();
    static void ReqFleetMonthlyFee();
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
    static void ReqWhisper(const Text& szTheChat, const Text& szTheToNickName, int64_t nTheToPilotIdx,
                           int32_t nTheToNationCode);
    static void ReqPostBoxDrop(int64_t nThePostIdx);
    static void ReqFormationInvite(const _PCSimpleInfo&);
    static void ReqFormationInviteAccept(int64_t nTheFormationIdx, int64_t nTheFromPilotIdx);
    static void ReqFormationLeave(); // at once, whatever the answer
    static void ReqUserSimplePCInfo(int64_t nThePilotIdx);
    static void ReqUserWarRecord(int64_t nThePilotIdx);
    static void ReqUserMedalList(int64_t nThePilotIdx);
    static void ReqTotalRanking(RANKING_TAB, int32_t nThePage);

    static void ReqTownList();
    static void ReqTownChange(const _TownInfo&);
    static void ReqTownEnter(bool bTheIsPublicTown);
    static void ReqTownExit();
    static void ReqTownMove(int32_t nTheX, int32_t nTheY);
    static void ReqGloryBallonData();
    static void ReqGloryBallonDonation(int64_t nTheDonationGhem, bool bTheIsMovieAD);
    static void ReqUserShopRegist(const Text& szTheShopName, const List<Ptr<_UserShopItemRegist>>&);
    static void ReqUserShopClose();
    static void ReqUserShopView(int64_t nThePilotIdx);
    static void ReqUserShopViewClose() { ReqUserShopClose(); } // the player's own
    static void ReqUserShopViewClose(int64_t nThePilotIdx);
    static void ReqUserShopBuy(int64_t nTheShopUID, int64_t nThePilotIdx, int64_t nTheItemDBIdx, int64_t nThePrice);
    static void ReqTaxInfo();

    static void ReqSaleEventList();
    static void ReqExchangeEventReward(int64_t nTheEventIdx, int32_t nTheRewardIdx);
    static void ReqAttendEventReward(int64_t nTheEventIdx);
    static void ReqIdleRewardStep();
    static void ReqLinkShareReward();
    static void ReqIAPGhem(int32_t nTheIAPGhemInfoIdx);
    static void ReqSteamPurchase(int32_t nTheIAPInfoIdx, IAP_SHEET);
    static void ReqIAP_Steam(uint64_t nTheOrderId);

protected:
    void Init() override;
};
}
