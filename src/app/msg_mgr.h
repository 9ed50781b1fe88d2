// What screens, scenes and units ask of the service. Each function asks the one of the same name there, if there is a
// bridge; battles get the id of their room. Answers come as messages, and result codes are dropped: who needs one asks
// K7DAziMgr::pRequest() itself, as for all that begins with ReqVDL.
#pragma once
#include "core/bytes.h"
#include "core/enums.h"
#include "older_requests.h"
#include "singleton.h"

namespace _Preset {
struct _HitInfo;
struct _MissionDmgInfo;
struct _MissionObjKey;
struct _MovingInfo;
struct _ServerListInfo;
struct _VDL_SaveFileData;
}

namespace KVR7 {

class _MsgMgr : public Static_Singleton_GameObj<_MsgMgr>, public OlderRequests {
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
                                      Ptr<_VDL_SaveFileData>& OutData);           // null: there is no bridge
    static void Login(const std::string& szTheUserID, const Bytes& TheSavedData); // in the older game: SM_K7_Login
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

protected:
    void Init() override;
};
}
