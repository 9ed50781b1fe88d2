// A player: the hero with all that is theirs, and the rules that change it. Everything a save holds is here or, with a
// content of its own, in Data.
//
// A rule checks everything, then changes everything, then reports; a refused one changes nothing. What it changed waits
// in itemRefreshRepo for the next item refresh. Only the game's own player reports: opponents in the arena are players
// too, and nobody hears of what they do.
#pragma once
#include "boss_dungeon_data.h"
#include "core/clock.h"
#include "dungeon_data.h"
#include "formulas/item_calc_vdl.h"
#include "item_data.h"
#include "records/battle_participants.h"
#include "records/battle_results.h"
#include "records/save.h"
#include "seven_day_challenge.h"
#include <map>

namespace InfozLib {
struct MovieAdRewardInfo;
struct PVPMissionInfo;
}

namespace Link {

class OlderUserData;

class UserData {
public:
    UserData();
    UserData(const UserData&) = delete;
    ~UserData();

    // Tells the game how the player is now, with what has changed, and saves. So ends nearly every rule.
    void Report(const ItemList& changed = {});

    // -- user_data.cpp: who the player is ------------------------------------------------------------------------
    // These records are never null.
    Ptr<_PCInfo> pcinfo;
    Ptr<_MissionPCInfo> missionpcinfo; // as the battle host knows the player
    Ptr<_VDL_Record> mainRecord;
    Ptr<_VDL_BattleRecord> battleRecord;
    Ptr<_VDL_PVPSaveData> pvpSaveData;
    Ptr<_MovieADRewardStep> movieAdRewardStep;
    Ptr<_VDL_NotiFlagData> notiFlagData;
    Ptr<_VDL_PotionSaveData> potionSaveData;
    Ptr<_VDL_ConfigSaveData> configSaveData;
    bool bIsLogin = false; // there is a hero
    int32_t nStartBattleStageOnCurrentRun = 1;
    int32_t nLastRecommendPopupViewStage = 0;
    bool bRecommendPopViewByEvent = false;
    Text lastest_mission_id; // the battle room

    // What the player owns, in the order in which it came.
    Dict<int64_t, Ptr<_ItemInfo>> itemdic;
    Dict<int64_t, Ptr<_PlaneItemInfo>> planedic; // the hero: row 41, 42 or 43
    Dict<int64_t, Ptr<_SkillItemInfo>> skilldic; // these two by table row
    Dict<int64_t, Ptr<_MercenaryItemInfo>> mercenaryDic;
    ItemList itemRefreshRepo; // changed since the last item refresh

    std::string _id() const; // channel, application and login key in one
    int64_t nPilotIdx() const { return pcinfo->nPilotIdx; }
    int32_t nLevel() const { return pcinfo->nLevel; }
    int64_t nGhem() const { return pcinfo->nGhem; }
    int64_t nCash() const { return pcinfo->nCash; }
    int32_t nPromotion() const { return pcinfo->nPromotion; }
    int32_t nVIPGrade() const { return pcinfo->nVIPGrade; }
    int32_t nVIPPoint() const { return pcinfo->nVIPPoint; }
    int32_t nSystemOpenRewardRecv() const { return pcinfo->nSystemOpenRewardRecv; }
    int32_t nGuardianLevel() const { return std::max(pcinfo->nGuardianLevel, 1); }
    int32_t nBattleStage() const { return std::max(pcinfo->nBattleStage, 1); }
    bool IsAutoSave() const { return configSaveData->bIsAutoSave; }
    VDL_CHARACTER_CLASS GetCharacterClass() const;
    std::string szPromotionClassName() const;

    // Makes a hero in an empty slot. The save has it from the next time on.
    ERRCODE MakeNewLocalCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx);
    void MakeDummyCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx, int64_t nThePilotIdx,
                            int32_t nTheLevel, int32_t nTheBaseBattleStage);

    // None of these finds a thing that isn't there: the result is false then.
    ItemData TryGetItemData(int64_t nTheDBIdx) const { return ItemData(itemdic.get(nTheDBIdx)); }
    ItemData TryGetItemByInfoIdx(int32_t nTheInfoIdx) const; // usable, the first one
    SkillData TryGetSkillData(int64_t nTheDBIdx) const { return SkillData(skilldic.get(nTheDBIdx)); }
    SkillData GetEquippedSkill(ITEM_EQUIPPOS) const; // SKILL1 to SKILL4
    MercenaryData TryGetMercenaryData(int32_t nTheInfoIdx) const {
        return MercenaryData(mercenaryDic.get(nTheInfoIdx));
    }
    Ptr<_PlaneItemInfo> GetPlaneItemInfoByInfoIdx(int32_t nTheInfoIdx) const;

    // Records from a save or a server. What can't be used any more leaves.
    void SetPCInfo(Ptr<_PCInfo>);
    void SetItemList(const List<Ptr<_ItemInfo>>&);
    void SetPlaneList(const List<Ptr<_PlaneItemInfo>>&);
    void SetSkillList(const List<Ptr<_SkillItemInfo>>&);
    void SetMercenaryList(const List<Ptr<_MercenaryItemInfo>>&);
    void SetTacticianList(const List<Ptr<_TacticianItemInfo>>&);
    void SetMedalList(const List<Ptr<_MedalItemInfo>>&);
    void UpdateBaseItem(const Ptr<_BaseItemInfo>&); // whatever it is
    void UpdateItem(const Ptr<_ItemInfo>&);
    void UpdatePlane(const Ptr<_PlaneItemInfo>&);
    void UpdateSkill(const Ptr<_SkillItemInfo>&);
    void UpdateMercenary(const Ptr<_MercenaryItemInfo>&);
    void UpdateTactician(const Ptr<_TacticianItemInfo>&);
    void UpdateMedal(const Ptr<_MedalItemInfo>&);
    void UpdateGhem(int64_t nTheGhem) { pcinfo->nGhem = nTheGhem; }

    // The server's clock. A day is a day of its year.
    DateTime GetVDLServerDateTime() const;
    int64_t GetVDLServerTimeEpoch() const;
    DateTime GetVDLServerTimeEpochToDateTime(int64_t nTheEpoch) const; // the year 1970 without one

    // The battle that the player is in.
    bool IsVDLPVPMode() const;
    VDL_BATTLE_MODE GetVDLCurrentBattleMode() const;
    int32_t GetVDLCurrentDungeonIdx() const; // -1: none
    int32_t GetRemainMissionTimerSec() const;
    Ptr<_VDL_DungeonCurrentRecord> GetVDLCurrentDungeonRecordData() const; // or null

    // -- user_data_save.cpp: the slot in the save file -----------------------------------------------------------
    Ptr<_VDL_SaveFileData> _saveFileData;
    SevenDayChallengeData sevenDayChallengeData;
    std::map<int32_t, DungeonData> dungeonPlayDataz;

    const Ptr<_VDL_SaveFileData>& TryGetSaveData(); // with the hero as they are now
    bool ApplySaveData(const Ptr<_VDL_SaveData>&);  // false: there is no hero in it
    void SetDungeonPlayData(const Dict<int32_t, Ptr<_VDL_DungeonPlayData>>&);
    DungeonData* TryGetVDLDungeonPlayData(int32_t nTheDungeonIdx); // null: no such dungeon
    std::vector<DungeonData*> TryGetDungeonDataList();             // all, in order
    WorldBossDungeonData& GetWorldBossData() { return m_worldBoss; }
    TimeBossDungeonData& GetTimeBossData() { return m_timeBoss; }
    DragonRaidData& GetDragonRaidData() { return m_dragonRaid; }
    LootBossDungeonData& GetLootBossData() { return m_lootBoss; }

    // -- user_data_equipment.cpp ---------------------------------------------------------------------------------
    _MissionLib::OptPowerz itemOptPowerSumz; // of all that is worn

    // Puts on what the things themselves say they are at. Of two at one place, the later stays. Ends with the battle
    // copy. Things that were taken off join the list.
    void SettingEquipment(ItemList& changed);
    // Swaps what is in a slot, without the rest of SettingEquipment.
    ERRCODE EquipItem(int64_t nTheDBIdx, ITEM_EQUIPPOS, ItemList& changed);
    void OnEquipChange(ItemList& changed); // after EquipItem: everything that follows from it
    ItemList ItemFastEquip();              // the best for each place, as EquipItem does; returns what changed
    bool IsFastEquipNoti() const;
    static bool IsDefaultPlane(int32_t nThePlaneInfoIdx);
    static void CalcSetItem(_EquippedItem&); // the bonuses of item sets
    void RefreshMissionPCInfo();
    void RefreshEquippedOptPowerSum();
    void RefreshIntroPCInfo();
    int32_t GetItemOptPowerSum(InfozLib::IDX_ITEMSUBOPT nTheOptIdx) const { return itemOptPowerSumz.get(nTheOptIdx); }
    float GetCritialPercent() const;
    float GetAvoidPercent() const;

    void AddRecommendAutoEquip(int64_t nTheDBIdx); // put on by itself, unless the player is faster
    void CheckRecommendAutoEquipWait();            // each frame

    ERRCODE EquipMercenary(int32_t nTheInfoIdx, ITEM_EQUIPPOS); // MERCENARY1 to 3; NOT_EQUIPPED takes one off
    int32_t GetMercenarySlotCnt() const;
    int32_t GetMercenarySlotFreeSec() const;         // the first slot is free for a time
    int32_t GetMercenarySlotExtendCashPrice() const; // -1: no more
    bool IsMercenarySlotExtendNoti() const;
    bool MercenarySlotExtend();
    bool IsMercenaryGhemBonus() const;
    bool IsMercenaryExpBonus() const;

    void CheckSkillOpen(); // learns what the stage has opened

    // -- user_data_items.cpp: things, money, rewards -------------------------------------------------------------
    int32_t nInventoryTotalCnt() const;
    int32_t nInventoryUseCnt() const;
    int32_t nInventoryRemainSlotCnt() const { return std::max(nInventoryTotalCnt() - nInventoryUseCnt(), 0); }
    bool isInventoryFull() const { return nInventoryUseCnt() >= nInventoryTotalCnt(); }
    int32_t GetInventoryExtendCashPrice() const; // -1: no more
    bool IsInventoryNoti() const { return isInventoryFull(); }
    bool IsInventoryExtendNoti() const;
    bool IsInventoryDisassembleNoti() const { return isInventoryFull(); }
    int32_t GetItemCnt(int32_t nTheInfoIdx) const;
    int32_t PlacesFor(int32_t nTheInfoIdx, int32_t nTheCnt) const; // that AddItem would fill in the bag

    // What stacks joins its stack, and only the rest needs room. A null list of options stands for random ones.
    bool AddItem(int32_t nTheInfoIdx, int32_t nTheQuality, int32_t nTheGrade, int32_t nTheCnt,
                 const List<int32_t>& nTheOptIdxz = {}, bool bIsCheckInventory = true,
                 Ptr<_ItemInfo>* pOutItem = nullptr);
    void AddDefaultItem(VDL_CHARACTER_CLASS);
    void AddPlane(int32_t nThePlaneInfoIdx, ITEM_EQUIPPOS);
    MercenaryData AddMercenary(int32_t nTheInfoIdx);
    MercenaryData AddMercenaryPiece(int32_t nTheInfoIdx, int32_t nTheCnt);
    bool AddGuardianItem(int32_t nTheInfoIdx, Ptr<_SkillItemInfo>* pOutSkill = nullptr); // false: had it already
    bool UseItemCnt(const Ptr<_ItemInfo>&, int32_t nTheCnt);        // false, and nothing used: too few
    bool UseItemCntByInfoIdx(int32_t nTheInfoIdx, int32_t nTheCnt); // the same, from all stacks
    int64_t MakeItemUniqIdx();
    int64_t MakePostUniqIdx();

    int64_t BoostedGhem(int64_t nTheGhem) const; // by mercenaries and events
    void AddGhem(int64_t nTheGhem, bool bIsApplyBoost);
    void AddCash(int64_t nTheCash);
    bool UseGhem(int64_t nTheGhem); // false, and nothing used: too little
    bool UseCash(int64_t nTheCash); // gives VIP points, too
    void AddVIPPoint(int32_t nThePoint);
    ERRCODE AddEventRewardz(const RewardList&, bool bIsCheckInventory = true); // all or nothing
    ERRCODE AddEventReward(const Ptr<_EventRewardInfo>&);
    bool IsBuyAbleShpoList(int32_t nTheShopListIdx) const;

    // -- user_data_growth.cpp ------------------------------------------------------------------------------------
    int32_t BoostedExp(int32_t nTheExp) const; // by mercenaries and events
    void AddExpApplyBoost(int32_t nTheExp, bool bIsLevelUpCut, bool bIsApplyBoost);
    void AddExpOfManyLevels(int32_t nTheExp);         // boosted; nothing of it is lost
    void AddExp(int32_t nTheExp, bool bIsLevelUpCut); // cut: one level at a time, and what is left over is lost
    bool TryGetMinExp(int32_t nTheLevel, int64_t& nOutMinExp) const;
    bool CheckLevelUp(bool bIsLevelUpCut);
    void AddMercenaryExp(int32_t nTheExp); // to those who fight
    void OnBattleStageChange(int32_t nTheBattleStage);
    int32_t GetMercenaryCnt() const;
    int64_t GetVDLTotalPower() const;
    void CheckPowerUpMsgStart(); // before something that may make the hero stronger
    void CheckPowerUpMsgEnd();   // and after it

    // The weapon lab. The marks say which slots can be improved now.
    void CheckEquipSlotUpgradeAble();
    bool IsEquipSlotUpgradeAble(ITEM_EQUIPPOS nThePos) const { return m_equipSlotUpgradeAble.get(nThePos); }
    // What all slots together earn by the lowest of them, and what they earn next. Each ten levels are a tier. Both
    // values are percent: of more critical blows, and of less damage taken.
    struct EquipSlotTier {
        int32_t nMinUpgrade, nSlotCnt; // its level, and how many slots have come there
        int32_t nCriticalValue, nAntiDemageValue;
    };
    EquipSlotTier GetEquipSlotMinUpgradeSubOption() const;
    static bool GetEquipSlotMinUpgradeSubOption(int32_t nTheTier, int32_t& nOutCriticalValue,
                                                int32_t& nOutAntiDemageValue);
    EquipSlotTier GetNextEquipSlotMinUpgradeSubOption() const;

    bool IsGuardianUpgradeAble() const;
    ERRCODE IsGuardianUpgradeAble(const SkillData&) const;
    bool CheckSkillUpgradeAble() const; // any of the four
    bool CheckSkillUpgradeAble(ITEM_EQUIPPOS) const;
    SkillData RecommendUpgradeSkill() const;
    SkillData FindStrongerSkill(ITEM_EQUIPPOS) const;  // than the one that is worn there; none: that is the best
    int64_t GetNowGoalCnt(int32_t nTheGoalType) const; // a VDL_QUEST_TYPE: how much of it in all the hero's life

    // -- user_data_timers.cpp: potions, advertisements, the arena, daily things ----------------------------------
    int32_t GetExpPotionRemainSec() const;
    int32_t GetAtkBuffPotionRemainSec() const;
    int32_t GetExpPotionRemainCnt() const { return 2; }
    int32_t GetExpPotionCashPrice() const { return 188; }
    bool IsExpPotionAuto() const { return potionSaveData->bIsExpPotionAuto; }
    bool IsAtkBuffPotionAuto() const { return potionSaveData->bIsAtkBuffPotionAuto; }
    bool IsMercenaryRespawnPotionAuto() const { return potionSaveData->bIsMercenaryRespawnPotionAuto; }
    int32_t GetHPPotionAutoUseHPCfg() const { return pcinfo->nPotionAutoUseHPCfg; } // percent of life; 0: never
    int32_t GetItemEffectRemainSec(int32_t nTheEffectIdx) const;
    bool IsAutoPremium() const;

    struct MovieAdBuff {
        int32_t nBuffSec, nCoolTimeSec;
        bool bIsCanClick;
    };
    MovieAdBuff GetMovieAdAttackBuffRemainSec() const;
    MovieAdBuff GetMovieAdGhemBuffRemainSec() const;
    void SetMovieAdAttackBuffCoolTime();
    void SetMovieAdGhemBuffCoolTime();
    struct MovieAdReward {
        const InfozLib::MovieAdRewardInfo* infoReward = nullptr; // null: no more today
        int32_t nRemainSec = -1, nCoolTimeSec = 1;
    };
    MovieAdReward GetNextMovieAdReward();
    void SetMovieAdView();

    void CheckPVPData();
    void CheckPVPTicketRefresh();
    void UsePVPTicket();
    void IncPVPTicket(); // bought
    int32_t GetPVPTicketRemain();
    int32_t GetPVPTicketTotal() const;
    int32_t GetPVPTicketBuyCnt(); // today
    int32_t GetPVPTicketCashPrice() { return 5 + GetPVPTicketBuyCnt(); }
    int32_t GetPVPTicketFreeChargeRemainSec();
    int32_t GetPVPDailyRewardRemainSec(); // until there is another; 0: one waits
    int32_t GetPVPTimeRewardRemainSec();  // ... and of those that come every three hours of the day
    int32_t GetPVPSeasonRemainSec() const;
    int32_t nPVPAttackBuffLevel() const { return pvpSaveData->nAttackBuffLevel; }
    int32_t GetPVPAttackBuffLevelUpCashPrice() const { return 15; }
    float GetPVPAttackBuffValue() const;
    float GetNextPVPAttackBuffValue() const;
    void IncPVPAttackBuffLevel() { ++pvpSaveData->nAttackBuffLevel; }
    bool IsPVPBuffNoti() const { return nCash() >= GetPVPAttackBuffLevelUpCashPrice(); }
    int32_t nPVPMissionInfoIdx() const { return pvpSaveData->nPVPMissionInfoIdx; }
    int32_t nPVPMissionDoneCnt() const { return pvpSaveData->nPVPMissionDoneCnt; }
    const InfozLib::PVPMissionInfo* GetPVPMissionInfo() const;

    // Of the dungeon run that goes on; without one there is nothing to improve.
    int32_t nDungeonAttackBuffLevel() const;
    int32_t GetDungeonAttackBuffLevelUpCashPrice() const { return 5 + 5 * nDungeonAttackBuffLevel(); }
    float GetDungeonAttackBuffValue() const;
    float GetNextDungeonAttackBuffValue() const;
    bool IncDungeonAttackBuffLevel();

    int32_t GetVDLGuardianAutoRemainSec() const;
    int32_t GetVDLGuardianAutoCashPrice() const;
    ERRCODE ReqVDLGuardianAutoBuy();

    void CheckMembershipReward(); // each frame
    void InitStayConnectData();
    int32_t GetConnectStaySec() const;
    int32_t GetNextStayConnectRewardRemainSec() const;
    bool GetNextStayConnectReward(int32_t& nOutGroupIdx, int32_t& nOutRemainSec) const;

    bool IsEventPopupDailyClose() const;
    void SetEventPopupDailyClose(bool bIsClose);
    bool IsReviewConfirm() const { return pcinfo->bIsReviewConfirm; }
    void SetReviewConfirm() { pcinfo->bIsReviewConfirm = true; }
    int32_t GetRecommendIAPPopupBuyStep() const { return notiFlagData->GetRecommendIAPBuyStep(); }
    bool IsBuyRecommendIAPPopup(int32_t nTheStep) const { return GetRecommendIAPPopupBuyStep() >= nTheStep; }

    void InitActionTimer() { m_actionTimerz.clear(); }
    void SetActionTimer(int32_t nTheActionIdx, int32_t nThePeriodSec, int32_t nTheCoolTimeSec);
    void GetActionTimerPeriodRemainSec(int32_t nTheActionIdx, int32_t& nOutPeriodSec, int32_t& nOutCoolTimeSec) const;
    void DelActionTimer(int32_t nTheActionIdx) { m_actionTimerz.erase(nTheActionIdx); }

    const std::unique_ptr<OlderUserData> older; // what servers of the older game told

private:
    RequestBase* Reporter() const { return _::mydata == this ? _::req : nullptr; }
    Ptr<_PCInfo> MakePCInfo(const Text& szTheNickName, int64_t nThePilotIdx, int32_t nTheLevel) const;
    void OnNewBattleStage(int32_t nTheBattleStage);
    void CheckFirstMercenary(); // comes to everybody from his stage on
    Ptr<_SkillItemInfo> MakeSkill(int32_t nTheInfoIdx, int32_t nTheUpgrade) const;
    void RecommendEquip(const Ptr<_ItemInfo>&, bool bIsOnlyBetter);

    WorldBossDungeonData m_worldBoss;
    TimeBossDungeonData m_timeBoss;
    DragonRaidData m_dragonRaid;
    LootBossDungeonData m_lootBoss; // never saved

    List<Ptr<_VDL_RecommendAutoEquipWaitInfo>> m_recommendAutoEquipz;
    Timer m_recommendAutoEquipTimer{1000};
    Dict<ITEM_EQUIPPOS, bool> m_equipSlotUpgradeAble;
    int64_t m_nTempCheckStartPower = 0;
    Timer m_movieAdBuffAttackCoolTime, m_movieAdBuffGhemCoolTime, m_membershipTimer;
    struct _ActionTimer {
        Timer period, cooltime;
    };
    std::map<int32_t, _ActionTimer> m_actionTimerz;
};
}
