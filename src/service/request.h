// Everything the game can ask for. The rules of growth, shop, dungeons and the arena answer here, as a server would:
// with a result code, and with messages that tell what has changed. The battle host answers requests about battles.
//
// A rule checks everything, then changes everything, then reports; a refused one changes nothing.
//
// Requests that no server answers any more have no function of their own: Send<CM_K7_Req_FleetList>() builds any. The
// client's _MsgMgr names those that its screens make.
#pragma once
#include "event_handler.h"
#include "fast_req_blocker.h"
#include "records/battle_participants.h"
#include "records/hero_content.h"
#include "records/hits.h"
#include "save_cipher.h"
#include "second_copy.h"
#include "state/data.h"
#include "tables/enums.h"
#include "web_client.h"

namespace _Preset {
struct SM_VD_Req_PVPResult;
struct _TownInfo;
}
namespace _MissionLib {
class Linker;
}
namespace InfozLib {
struct IAP4CashInfo;
}

namespace Link {
class BossDungeonData;

class Request final : public RequestBase {
public:
    Request(IEventHandler&, _MissionLib::Linker& host, Data&, const ServiceSettings&);
    Request(const Request&) = delete;

    // -- request.cpp: how messages travel, battles, the service's own talk with the web --------------------------
    void SendMsg(const Ptr<BasePacket>&);       // to the battle host, if it is one for it; others are only logged
    void SendToLogic(Ptr<BasePacket>) override; // to the game, which takes it for a server's
    template <class M> void Send(auto fill) {
        auto msg = Make<M>();
        fill(*msg);
        SendMsg(msg);
    }
    template <class M> void Send() { SendMsg(Make<M>()); }
    template <class M> void Answer(ERRCODE nErrCode, auto fill) {
        auto msg = Make<M>();
        msg->nErrCode = nErrCode;
        fill(*msg);
        SendToLogic(msg);
    }
    template <class M> void Answer(ERRCODE nErrCode) {
        Answer<M>(nErrCode, [](M&) {});
    }
    void OnTimer();         // each frame
    void Guard(auto part) { // what goes wrong in it is reported, and ends there
        try {
            part();
        } catch (const std::exception& e) { evt.OnException(e); }
    }
    void SetMyVersion(int32_t nTheVersion); // of the newest patch that the game has
    void SetStore(STORE nTheStore) { _::nStore = nTheStore; }
    void Connect(const std::string& strTheIP, int32_t nThePort); // the web services are there; "": they stay
    bool m_bIsMissionSoloPlay = false;                           // the battle has no server

    // Battles, by the id of their room
    void ReqIntroMissionStart();
    void ReqIntroMissionEnd();
    void ReqMissionPCInfoRefresh2MissionLib(const Ptr<_MissionPCInfo>&) override;
    void ReqHit(const Text& szTheRoom_id, const List<Ptr<_HitInfo>>&);
    void ReqSkillUse(const Text& szTheRoom_id, int32_t nTheSkillInfoIdx, const List<Ptr<_MissionObjKey>>& targetz);
    void ReqSkillEffectPassiveStop(const Text& szTheRoom_id, int32_t nTheSkillEffectIdx);

    bool IsWaitingForWeb() const { return web.IsBusy(); }
    void ReqVDLSync();                           // the web's clock, world bosses and news
    void ReqLogSave(const Text& szTheLog);       // a report, if the player agrees to send them
    void ReqExceptionSave(const Text& szTheLog); // only its beginning

    // -- request_older.cpp: what the older game asks, and the service still answers ------------------------------
    void Login(const Text& strTheAppName, const Text& strTheChannelName, const Text& strTheLoginKey,
               const Bytes& image); // of one hero, in the by-name form
    void ReqTownChange(const _TownInfo&);

    // -- request_growth.cpp: equipment, skills, the guardian, potions --------------------------------------------
    ERRCODE ReqVDLItemEquip(int64_t nTheDBIdx, ITEM_EQUIPPOS);
    ERRCODE ReqVDLItemEquip(int64_t nTheDBIdx); // where things of its kind go
    void ReqVDLItemFastEquip();                 // the best of everything
    ERRCODE ReqVDLItemDisassemble(const List<int64_t>& nTheDBIdxz, int32_t& nOutMaterialCnt);
    ERRCODE ReqVDLEquipSlotUpgrade(ITEM_EQUIPPOS);
    ERRCODE ReqVDLEquipSlotUpgradeAll(); // each slot once
    ERRCODE ReqVDLEquipSlotBuildUp(ITEM_EQUIPPOS);
    ERRCODE ReqInventoryExtend();
    ERRCODE ReqVDLSkillUpgrade(int64_t nTheDBIdx, SkillData& OutSkill);
    void ReqSkillUpgrade(int64_t nTheDBIdx); // answers with a message
    ERRCODE ReqSkillEquip(int64_t nTheDBIdx, ITEM_EQUIPPOS);
    ERRCODE ReqVDLGuardianUpgrade();
    ERRCODE ReqVDLGuardianEquip(int64_t nTheDBIdx);
    void ReqVDLPotionUse() override; // heals; answers only if it could
    ERRCODE ReqVDLExpPotionUse();
    ERRCODE ReqVDLAtkBuffPotionUse();
    ERRCODE ReqVDLExpPotionCashBuy(int32_t nTheCnt); // no rule sells them
    void ReqVDLAutoPostionSetting(bool bIsOn, int32_t nTheHPPercent);
    void ReqVDLAutoExpPostionSetting(bool bIsOn);
    void ReqVDLAutoAtkBuffPostionSetting(bool bIsOn);
    void ReqVDLAutoMercenaryRespawnSetting(bool bIsOn);

    // -- request_mercenaries.cpp: each by its row ----------------------------------------------------------------
    ERRCODE ReqVDLMercenaryEquip(int32_t nTheInfoIdx, ITEM_EQUIPPOS); // NOT_EQUIPPED takes it off
    ERRCODE ReqVDLMercenarySlotBuy();
    ERRCODE ReqVDLMercenaryUpgarde(int32_t nTheInfoIdx);      // a star more
    ERRCODE ReqVDLMercenaryExpUpItemUse(int32_t nTheInfoIdx); // a level more
    ERRCODE ReqVDLMercenarySkillLevelUp(int32_t nTheInfoIdx, int32_t nTheSlot);
    ERRCODE ReqVDLMercenarySkillInit(int32_t nTheInfoIdx); // gives back what the levels have cost
    ERRCODE ReqVDLMercenarySkillSlotBuy(int32_t nTheInfoIdx);

    // -- request_shop.cpp: buying, for game money and for real money ---------------------------------------------
    void ReqShopBuy(int32_t nTheShopListIdx, int32_t nTheShopItemIdx, int32_t nThePrice = -1,
                    bool bTheIsOnePlusOne = false);
    // An app store has taken money. The receipt is safe from here on: it is reported until the web has answered.
    void ReqIAP_Google(const Text& szReceipt) { ReqIAP(STORE::GOOGLE, szReceipt); }
    void ReqIAP_Apple(const Text& szReceipt) { ReqIAP(STORE::APPLE, szReceipt); }
    void ReqIAP_OneStore(const Text& szReceipt) { ReqIAP(STORE::ONESTORE, szReceipt); }
    // Of the store at home, where nobody pays. Only the game's own web services accept it.
    Text MakeReceipt(STORE, const Text& szProductId) const;
    void CheckLazyReqReceipt() override;               // reports those that wait
    void AddBuyIAPItem(const InfozLib::IAP4CashInfo&); // what was paid for
    ERRCODE ReqMovieAdReward();
    void ReqMovieAdCashReward();
    void ReqMovieAdAttackBuff();
    void ReqMovieAdGhemBuff();
    void ReqReviewConfirm();

    // -- request_rewards.cpp: gifts, events, mail, coupons -------------------------------------------------------
    ERRCODE ReqVDLSystemOpenRewardRecv();
    // What the First Lamplighter brings with her next visit. With FAIL_INVENTORYFULL it has gone by post.
    ERRCODE ReqVDLGoddessShoutRewardRecv();
    void ReqUINotiChecked(VDL_UINOTI_POS); // the player has seen it
    void ReqEventPopupDailyClose(bool bIsClose);
    void ReqAliveCheck(float fTheTick); // by the lobby, each frame: a sign of life, and rewards for staying
    void ReqEventList();
    void ReqPostBox();
    void ReqPostBoxOpen(int64_t nThePostIdx);
    void ReqPostBoxOpenAll();
    void ReqCouponUse(std::string_view szTheCode);

    // -- request_dungeons.cpp: dungeons, and bosses that many players fight together -----------------------------
    ERRCODE ReqStartDungeon(int32_t nTheDungeonIdx);
    ERRCODE ReqBuyDungeonTicket(int32_t nTheDungeonIdx);
    ERRCODE ReqUseDungeonClearItem(int32_t nTheDungeonIdx, RewardList& OutRewardz);
    ERRCODE ReqVDLDungeonAttackBuffLevelUpBuy();
    void ReqStartBossWave(); // the field's, once more
    void ReqCloseDungeon();  // also leaves bosses and the arena
    void ReqVDLUpdateDungeonResult(int32_t nTheDungeonIdx, const _VDL_DungeonCurrentRecord&);
    void ReqVDLUpdateDragonRaidResult(const _VDL_DungeonCurrentRecord&);
    void UploadRunScore(const std::string& szRanking, int64_t nScore, int32_t nTheDungeonIdx); // answered with the best
    ERRCODE ReqStartDragonRaid();
    void ReqStartTimeBossDungeon(); // these two ask the web first, and answer with a message
    void ReqStartWorldBossDungeon(int32_t nTheBossIdx);
    void ReqBossDungeonAttack(int32_t nTheWorldBossIdx, int64_t nTheAtkDmg,
                              std::function<void(const BossFight&)>) override;
    void ReqVDLWorldBossState();

    // -- request_arena.cpp: the arena, and rankings. Lists come as messages --------------------------------------
    void ReqVDLPVPList();
    void ReqVDLPVPTop10List();
    void ReqVDLPVPStart(const Ptr<_PVPRankPCInfo>&);
    void SendVDLPVPResult(bool bIsWin) override;
    void ReqVDLPVPApplyWinResult(int64_t nTheEnemyIdx) override;
    ERRCODE ReqVDLPVPTicketCashBuy();
    ERRCODE ReqVDLPVPAttackBuffLevelUpBuy();
    ERRCODE ReqVDLPVPMissionReward();
    ERRCODE ReqVDLPVPMissionRefresh();
    void ReqVDLPVPDailyRewardRecv();
    void ReqVDLPVPTimeRewardRecv();
    void ReqVDLRanking(VDL_RANKING_TYPE, int32_t nThePage, int32_t nTheCntPerPage);
    ERRCODE ReqVDLDragonRaidRanking(int32_t nThePage);
    void ReqVDLTimeBossRanking(int32_t nThePage);
    void ReqRankingUpdate(VDL_RANKING_TYPE, int64_t nTheScore) override;

    // -- request_chat.cpp ----------------------------------------------------------------------------------------
    void ReqChat(std::string_view szTheChat, CHAT_TYPE);
    void ReqBattleChat(std::string_view szTheChat);
    void ReqWhisperList(const Ptr<_MicroPCInfo>& partner); // answered at once, if the game has heard some

    // -- request_save.cpp: signing in, heroes, the save on the device --------------------------------------------
    // The save of this login, from its file's image; without a file there are no heroes yet. FAIL: the image can't be
    // read (nor can one of no bytes), or is somebody else's. The game then goes on without heroes, and keeps the image
    // (see IEventHandler::OnSaveRefused).
    ERRCODE ReqVDLSaveDataLoad(const Text& strTheAppName, const Text& strTheChannelName, const Text& strTheLoginKey,
                               const std::optional<Bytes>& image, Ptr<_VDL_SaveFileData>& OutSave);
    ERRCODE ReqVDLSelectCharacter(const Ptr<_VDL_SaveData>&);
    ERRCODE ReqVDLMakeCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx);
    void ReqVDLGetPilotIdx() override;
    int64_t nHeroNumber() const; // by which the web knows the hero; below 1: it has not given one yet
    ERRCODE ReqNickNameChange(const Text& szTheNickName);
    // FAIL: the save can't be written, and the login stays as it was.
    ERRCODE ReqAccountLink(const Text& strTheChannelName, const Text& strTheAppName, const Text& strTheLoginKey);
    void LocalSave() override;
    bool SaveDataWrite();       // at once: when the game pauses or ends
    bool IsSaveFailing() const; // what was done last will be lost

    // -- request_cloud.cpp: the save's second copy, in the cloud -------------------------------------------------
    bool IsCopyOurs() const { return m_copy.IsOurs(); } // false: it may hold another game
    bool IsCopyLost() const;                            // it was damaged, and put aside
    Text ClosedHome() const; // the folder, if the services at home can't start as the game may not write there
    void ReqVDLAutoSaveSetting(bool bIsOn);
    void ReqVDLSaveUserData(bool bIsAuto) override; // by hand: over whatever lies there
    void ReqVDLSaveOver(int64_t nTheCopyEpoch);     // by hand, over the copy that the player has seen; 0: he saw none
    void ReqVDLLoadUserDataFromServer(const Text& strTheAppName, const Text& strTheChannelName,
                                      const Text& strTheLoginKey, bool bIsLoginStep);
    ERRCODE ReqVDLApplyUserDataFromServer(const Ptr<_VDL_SaveFileData>&); // the player then chooses a hero anew

private:
    ERRCODE UpgradeSlot(ITEM_EQUIPPOS);
    ERRCODE UpgradeSlots(const std::vector<ITEM_EQUIPPOS>&);
    ERRCODE UseTimedPotion(VDL_UINOTI_POS, int32_t nTheItemInfoIdx, int64_t& nEndEpoch);
    void OnTimer_AutoPotion();
    void OnTimer_Season();

    void ReqIAP(STORE, const Text& szReceipt);
    void ReportReceipt(const Ptr<_Receipt>&);
    void FinishPurchase(const Ptr<_Receipt>&, ERRCODE, const InfozLib::IAP4CashInfo*);

    bool GetEventList(); // false: it is too early
    void SendLocalPostBoxData();
    void NoteOpened(const _PostBoxInfo&);

    void EnterBoss(const std::string& path, BossDungeonData&, int32_t nTheWorldBossIdx);
    void SetWorldBosses(const record::Node& reply);
    void UploadScore(const std::string& szRanking, int64_t nScore, WebClient::Callback);
    bool GetRanking(VDL_RANKING_TYPE, int32_t nThePage, int32_t nTheCntPerPage, auto answer);
    List<Ptr<_RankPCInfo>> ReadRanks(const record::Nodes&) const;
    List<Ptr<_PVPRankPCInfo>> ReadOpponents(const record::Nodes&) const;
    void SetOpponents(const record::Node& reply);
    void SendOpponents();
    Ptr<SM_VD_Req_PVPResult> MakePVPResult(bool bIsWin) const;

    bool IsOnline() const { return web.HasAddress(); }
    bool IsDeveloperWord(const std::string& szChat); // then it is done
    _SaveFile& SaveFile() const;
    bool WriteSave();
    void OnLogin();
    void WriteCopy(bool bIsAuto, std::optional<int64_t> nKnown); // refused if another one lies there; none: never
    void LookAtCopy(bool bIsAuto, const Text& szUpload);
    void AnswerSave(ERRCODE, bool bIsAuto);
    void TakeNumber();
    void CheckNumber();
    void SetNumber(int64_t);
    void MoveFormerAccounts();

    // other_players.cpp. The record in a row of a list, null if it is not sound; and the hero's for others to read.
    template <class R> Ptr<R> ReadPlayer(const record::Node& row) const;
    template <class R> record::Node ForOthers(R hero) const {
        hero.nPilotIdx = nHeroNumber();
        return record::ToNode(record::InfoOf<R>(), hero);
    }

    IEventHandler& evt;
    _MissionLib::Linker& host;
    Data& data;
    UserData& my;
    const ServiceSettings settings;
    WebClient web;
    FastReqBlocker blocker;
    int32_t m_nVersion = 0;
    std::string m_szNews; // of the web, as last told
    Timer m_autoPotionTimer;

    List<Ptr<_PVPRankPCInfo>> m_opponentz, m_pvpTop10;
    int64_t m_nPVPSeason = 0;

    std::optional<SaveCipher> m_cipher; // of this login
    Timer m_saveTimer;
    bool m_bSaveWaits = false;
    bool m_bSaveFails = false; // since the last time
    SecondCopy m_copy;
};
}
