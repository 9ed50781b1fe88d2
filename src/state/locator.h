// The one place through which rules find each other at run time: the player's state, and what state and battle rooms
// ask of the layers above them. The service fills it when it starts; a test puts in its own.
#pragma once
#include "records/items.h"
#include "records/pilot.h"
#include <functional>

namespace _Preset {
struct _VDL_DungeonCurrentRecord;
}

namespace Link {
using namespace _Preset;
class UserData;
class Data;
using ItemList = List<Ptr<_BaseItemInfo>>;
struct BossFight; // battle_rules/boss_fight.h

// What the rules ask of the service above them. `Request` is the real one.
class RequestBase {
public:
    virtual ~RequestBase() = default;
    virtual void SendToLogic(Ptr<BasePacket>) = 0;       // an answer made here, delivered as if a server had sent it
    virtual void LocalSave() = 0;                        // now, or at the next tick when the last save is too fresh
    virtual void ReqVDLSaveUserData(bool /*bIsAuto*/) {} // to the cloud; an automatic one only if the player wants it
    virtual void ReqVDLGetPilotIdx() {}                  // asks the web for the number that names this hero there
    virtual void ReqMissionPCInfoRefresh2MissionLib(const Ptr<_MissionPCInfo>&) {} // the battle host learns of a change
    virtual void ReqRankingUpdate(VDL_RANKING_TYPE, int64_t /*score*/) {}
    virtual void CheckLazyReqReceipt() {}             // reports purchases held back until the pilot's number was known
    virtual void SendVDLPVPResult(bool /*bIsWin*/) {} // reports a fight in the arena
    virtual void ReqVDLPVPApplyWinResult(int64_t /*nTheEnemyIdx*/) {}
    virtual void ReqVDLPotionUse() {} // a healing potion for the player, if one is there and of use
    // Reports what the player has done to a world boss, or with -1 to the time boss. The web tells how the fight stands,
    // later or never.
    virtual void ReqBossDungeonAttack(int32_t /*nTheWorldBossIdx*/, int64_t /*nTheAtkDmg*/,
                                      std::function<void(const BossFight&)>) {}

    // Local answers, built on SendToLogic.
    void SendLocalPilotRefresh();
    void SendLocalItemRefresh(const List<Ptr<_BaseItemInfo>>& listTheItem = {}); // with all that waits in the state
    void SendLocalItemRefresh(const Ptr<_BaseItemInfo>&);
    void SendLocalPowerUp(int64_t nTheFrom, int64_t nTheTo);
    void SendLocalSimpleNoti(SIMPLENOTI, const Text& szTheValue = "");
    void SendLocalSystemOpenNoti(int32_t nTheStage);
    void SendLocalMercenaryOpen(); // companions who are not beside the hero yet come
    void SendLocalScrollNotice(const List<Text>& szTheNoticez);
};

// What the player's state asks of the running battle. `_MissionLib::Linker` is the real one.
class BattleHost {
public:
    virtual ~BattleHost() = default;
    virtual bool IsVDLPVPBattle() const = 0;
    virtual VDL_BATTLE_MODE GetVDLCurrentBattleMode() const = 0;
    virtual int32_t GetVDLCurrentDungeonIdx() const = 0; // -1: none
    virtual int32_t GetRemainMissionTimerSec() const = 0;
    virtual Ptr<_VDL_DungeonCurrentRecord> GetCurrentDungeonRecord() const = 0; // or null
    virtual void OnLevelUp(int64_t nThePilotIdx) = 0;
};

struct _ {
    static inline UserData* mydata = nullptr; // the player; null before the service starts
    static inline Data* data = nullptr;
    static inline RequestBase* req = nullptr;
    static inline BattleHost* boxlinker = nullptr;
    static inline STORE nStore{};  // the app store that the game was built for
    static _PCInfo* mypcinfo();    // null without a player
    static int32_t nBattleStage(); // 0 without a player

    // What the player did. The quests hear of it, and the hero's records count it.
    static void OnNpcKill();
    static void OnForgingDone();
    static void OnItemDisassembleDone(int32_t nTheCnt);
    static void OnStageClear();
    static void OnEquipSlotUpgrade(int32_t nTheCnt);
    static void OnSkillUpgrade();
    static void OnDungeonPlay();
    static void OnTimeBossPlay();
    static void OnPVPPlay();
    static void OnPVPWin(int64_t nTheEnemyIdx);
    static void OnPVPLose();
    static void OnMercenarySkillLevelUp();
    static void OnFastCombatDone();
    static void OnGuardianLevelUp();
    static void OnShopBuy();
};
}
