// One battle room. It does what a battle server would do for the player: it keeps the hit points, brings the monsters
// of each wave, decides what a blow does, and tells the game with the messages of a server. The wave index of its
// record says what is being played (see MISSION_WAVEIDX): stages, dungeons, bosses and the arena all run in one room.
//
// Each subject has a source file of its own, named in the sections below.
//
// Anything can change the wave, and with it all monsters: a death, a request, an answer to a message. So whoever walks
// over monsters, players or effects walks over a copy, and holds what it works on.
#pragma once
#include "core/clock.h"
#include "core/text.h"
#include "event.h"
#include "records/battle_participants.h"
#include "records/battle_results.h"
#include "records/hero_content.h"
#include "records/hits.h"
#include "tables/enums.h"

namespace InfozLib {
struct AirplaneInfo;
struct AreaInfoz_Origin;
struct ItemInfo;
struct RewardProbabilityInfo;
struct SkillUpgrade;
}

namespace Link {
struct BossFight;
}

namespace _MissionLib {
using namespace _Preset;
using InfozLib::IDX_SKILLINFO;

class Linker;
struct Blow;

using Pilot = Ptr<_MissionPCInfo>; // a player
using Monster = Ptr<_MissionMakeObj>;
using Mercenary = Ptr<_MercenaryItemInfo>;
using WaveStep = Ptr<_MissionWaveInfo>; // one thing that a wave brings: monsters, a clock, a message ...
using Key = Ptr<_MissionObjKey>;

class MissionRoom : public std::enable_shared_from_this<MissionRoom> {
public:
    MissionRoom(Linker&, Ptr<_MissionRoomInfo>);
    MissionRoom(const MissionRoom&) = delete;
    virtual ~MissionRoom() = default;

    // -- mission_room.cpp: what is being played, clocks, the tick ------------------------------------------------
    const Ptr<_MissionRoomInfo>& RoomInfo() const { return m_RoomInfo; } // answers carry it: the game sees it live
    const Text& _id() const { return m_RoomInfo->_id; }
    int32_t nWaveIdx() const { return m_RoomInfo->nWaveIdx; }
    BATTLE_TYPE nBattleType() const { return m_RoomInfo->nBattleType; }
    bool isMission() const { return nBattleType() == BATTLE_TYPE::MISSION; }
    bool isVDLFieldBattle() const;
    bool isVDLFieldBoss() const;
    bool isVDLPVPBattle() const;
    bool isVDLDungeon() const;
    bool isVDLBossDungeon() const;
    bool isVDLTimeBossDungeon() const;
    bool isVDLWorldBossDungeon() const;
    bool isVDLDragonRaid() const;
    int32_t GetDungeonIdx() const; // also of a boss dungeon

    bool IsReadyWait() const { return nWaveIdx() == -1; } // nobody is ready yet
    bool IsEnd() const;
    bool IsDoing() const; // also for a moment after the end, until the result is reported
    virtual bool isAttackBlock() const;
    int64_t nPlaySec() const;
    int32_t GetRemainTimerSec() const; // 0 without a clock
    void DelTimer();
    void OnTimer();
    // What the room would do next is called off: all of it, or one thing.
    void InitNextTimer();
    void InitNextWaveTimer() { m_nNextWaveTimer = m_nNextWave = 0; }
    void InitNextStageTimer() { m_nNextStageTimer = 0; }
    void InitStageBackTimer() { m_nStageBackTimer = 0; }

    // -- participants.cpp: players and their hit points ----------------------------------------------------------
    // The first player is the game's own. Their stage is the room's.
    int32_t AddPC(const Pilot&); // how many there are now; -1: this one is in already, or can't come in
    void DelPC(const Pilot&, bool bIsSendBroadcast);
    Pilot GetPC(int64_t nThePilotIdx) const; // or null
    bool SetReadyPCInfo(int64_t nThePilotIdx);
    void UpdateMissionPCInfo(int64_t nThePilotIdx, const Pilot&); // a new battle copy in the place of the old one
    Pilot UpdateEquippedItem(int64_t nThePilotIdx, const Ptr<_EquippedItem>&);
    Ptr<_MissionRecord> GetRecord(int64_t nThePilotIdx); // never null
    void OnLevelUp(int64_t nThePilotIdx);

    // -- waves.cpp -----------------------------------------------------------------------------------------------
    void StartWave(int32_t nTheWaveIdx);
    void StartBattleStage(int32_t nTheBattleStage);
    void SelectBranch(int32_t nTheWaveIdx); // one of those that the current wave offers
    int32_t GetNowbattleStage() const;
    int32_t IncreseBattleStage(int32_t nTheCnt);     // as far as there are stages
    int32_t SetBattleStage(int32_t nTheBattleStage); // likewise
    void OnBattleStageChangeBefore() { SendBroadCast_BattleStageChange(); }
    void OnBattleStageChangeAfter();
    void SetVDLNextWaveTimer(int32_t nTheSec, int32_t nTheWaveIdx); // this and the next one: never, with -1 seconds
    void SetVDLStageBackTimer(int32_t nTheSec); // out of a dungeon or the arena, or back to the start of the stage
    void GoBackNow();                           // ... at the next tick
    bool IsPlaceOver() const { return IsGoingBack() || m_nNextStageTimer > 0; } // in a few seconds all move on
    bool IsGoingBack() const { return m_nStageBackTimer > 0; } // the run has its result, and nothing more counts
    void StartFieldBossAgain();                                // after a defeat
    bool CanStartRun() const;                                  // the next three begin on the road, never in one another
    void StartDungeon(int32_t nTheDungeonIdx);
    void StartBossDungeon(int32_t nTheBossDungeonIdx, const List<Ptr<_VDL_DungeonPCInfo>>& otherz,
                          int32_t nTheWorldBossNpcIdx, int64_t nTheMyAtkDmg, int64_t nTheBossTotalDmg);
    void StartPVP(const Pilot& enemy);
    std::vector<Monster> GetAllNPCInfoInWave() const; // the living ones
    using Steps = Dict<Text, WaveStep>;
    const Steps* GetWaveInfo(int32_t nTheWaveIdx) const; // this and the next ones: null, and logged, if there is none
    const Dict<int64_t, Monster>* GetMakeObjz(int32_t nTheWaveIdx, int32_t nTheStepIdx) const;
    Monster GetNPCInfo(const _MissionObjKey&) const;
    WaveStep GetWaveObjInfo(const Text& szTheClassifiedObjectIdx) const; // or null
    static int32_t GetMakeObjTotalRemainCnt(const _MissionWaveInfo&);    // the living ones and those to come
    static bool IsVDLFieldNpc(const _MissionWaveInfo& step) { return step.HasMark("FM"); }

    // -- hits.cpp ------------------------------------------------------------------------------------------------
    List<Ptr<_DmgInfo>> Hit(const List<Ptr<_HitInfo>>&); // what they did; a blow that did nothing is left out
    // Null: it did nothing. What an airplane does to a monster depends on the kinds of both.
    Ptr<_DmgInfo> Hit(const _HitInfo&, const InfozLib::AirplaneInfo* attacking = nullptr);

    // -- effects.cpp ---------------------------------------------------------------------------------------------
    void SkillUse(int64_t nThePilotIdx, int32_t nTheSkillInfoIdx, const List<Key>& targetz);
    void SkillEffectPassiveStop(int64_t nThePilotIdx, int32_t nTheSkillEffectIdx);
    void VDLSkillUse(int64_t nThePilotIdx, ITEM_EQUIPPOS nTheSlotPos);

    // -- deaths.cpp ----------------------------------------------------------------------------------------------
    void OnUserDie(const Pilot&, const Pilot& killer); // killer: null for a monster
    void OnMercenaryDie(const Pilot& owner, const Mercenary&);

    // -- rewards.cpp ---------------------------------------------------------------------------------------------
    void SendBroadcast_BattleStageBossClear(); // pays for a beaten boss, and tells what

    // -- older_attacks.cpp: blows whose damage the attacker's game has worked out --------------------------------
    Monster Attack2NPC(const _MissionDmgInfo&, const Pilot& attacker); // this and the next ones: null if nothing is hit
    Pilot AttackNpc2User(const _MissionUserDmgInfo&);
    Pilot AttackUser2User(const _MissionUserDmgInfo&, const Pilot& attacker);

    // -- older_effects.cpp: effects that work on players for as long as they last --------------------------------
    void OnTimer_UserInGameSkillEffect();                                               // no part of the tick
    bool SkillEffectCheck(int64_t nThePilotIdx, IDX_SKILLINFO, float& fOutValue) const; // also if its time is over

    // -- older_rewards.cpp: what missions cost and drop. Items: null or -1 for none ------------------------------
    virtual int32_t m_nGrade() const;           // the stars of the mission
    int32_t GetUseFuel() const;                 // -1: this kind of battle has no price
    int32_t GetRandExchangeItemInfoIdx() const; // the token of an event
    const InfozLib::ItemInfo* CalcDropItemPercent(const Text& szTheNpcStar, float fTheDropBonus) const;
    const InfozLib::ItemInfo* CalcDropItemPercent(const Text& szTheMissionStar, const Text& szTheNpcStar,
                                                  float fTheDropBonus) const;
    const InfozLib::ItemInfo* CalcDropItemPercent_OLD(const Text& szTheMissionStar) const;
    const InfozLib::ItemInfo* CalcClearItemPercent() const;
    Ptr<_BattleReward> GetPilotBattleEndReward(int64_t nThePilotIdx); // never null
    void OnLocalMissionEnd(const Ptr<_BattleEndSync>&);               // as a player's game has worked it out

    // -- older_messages.cpp: what a server told single players, and what it told of the end ----------------------
    void SendBroadcastEx(const Ptr<BasePacket>&, int64_t nTheExPilotIdx); // to each player but this one
    void SendMissionTimer(const Pilot&);                                  // if a clock runs
    void SendMissionRespawn(const Pilot&, const List<Monster>&);
    void SendMissionMsg(const Pilot&, int32_t nTheMissionMsgInfoIdx);
    void SendBroadCast_BattleWaitStep(BATTLE_WAIT_STEP);
    void SendBroadcast_MissionEnd(BATTLE_TYPE, int32_t nTheWaveIdx, const Ptr<_MissionClearRankInfo>&);
    void SendBroadcast_ReadyBossWave();

    // -- potions.cpp ---------------------------------------------------------------------------------------------
    bool AddPotionUseStack(int64_t nThePilotIdx, int32_t nTheHealCnt); // false: it would do nothing

    // -- boss_reports.cpp ----------------------------------------------------------------------------------------
    bool GetBossDungeonBossRemainHP(int32_t& nOutNowHP, int32_t& nOutMaxHP) const; // false: there is no such boss

    // -- messages.cpp --------------------------------------------------------------------------------------------
    void SendBroadcast(const Ptr<BasePacket>&); // to the game, past the handlers of the service
    void SendBroadcast_MissionBoard(bool bIsCheckChanged);

    Event<MissionRoom&, int32_t /*nWaveIdx*/> WaveChangeHandler;
    // Somebody has come or gone. Without players and pilot: the room is over.
    Event<MissionRoom&, const Dict<int64_t, Pilot>*, bool /*bIsAdded*/, const Pilot&> UserCountChangeHandler;

    Ptr<_MissionClearRankInfo> m_MissionClearRankInfo; // null until the end
    const Ptr<_VDL_DungeonCurrentRecord> m_currentDungeonRecord = Make<_VDL_DungeonCurrentRecord>();
    const Ptr<_VDL_PVPRecord> m_currendPVPRecord = Make<_VDL_PVPRecord>();
    Ptr<_BattleEventSync> m_eventSync; // events that better the rewards at the end of a mission
    bool m_bIsFieldBossFail = false;   // lost to the boss of this stage, which now waits until it is called
    bool m_bIsNoHit = false;           // for developers: nobody hurts players, and one blow is enough for a monster
    bool m_bIsDelWaiting = false;      // over: to be removed

protected:
    // What the rooms of the older game do in their own way
    struct EndReward {
        int32_t nGhem = 0, nExp = 0, nItemInfoIdx = -1;
    };
    virtual bool IsTeamBattle() const { return false; }
    virtual bool OnJoin(_MissionPCInfo&) { return true; } // false: they stay outside
    virtual void OnLeave(const _MissionPCInfo&);
    virtual int32_t DecideWave(int32_t nTheWaveIdx) { return nTheWaveIdx; } // before it starts
    virtual void OnWaveStart() {}
    virtual void OnTimer_NpcAIControl(int64_t /*now*/) {}
    virtual void OnDefeat(const Pilot&, const Pilot& killer);
    virtual void OnLastDeath(const _MissionWaveInfo&, const Pilot& /*killer*/) {} // of a step
    virtual int32_t GetTeam(const _MissionWaveInfo& step) const { return step.nTeam; }
    virtual void SetRanks();
    virtual EndReward GetEndReward(const _MissionPCInfo&, bool bIsWin);

    // -- mission_room.cpp
    void ChangeStage(int32_t nTheCnt);
    void SetTimer(const WaveStep&);
    void InitTimer();
    void CheckTimer(int64_t now);

    // -- participants.cpp
    static bool IsMe(int64_t nThePilotIdx); // the game's own player
    Pilot Me() const;                       // null: not in this room
    std::vector<Pilot> GetPCz() const;
    Pilot FirstPC() const; // or null
    static void SetMaxHP(_MissionPCInfo&);
    static void SetMaxHP(const Mercenary&);
    static void UserHPReset(_MissionPCInfo&);
    static void MercenaryHPReset(const Mercenary&);
    static List<Mercenary> AllMercenaryHPReset(const _MissionPCInfo&);
    Ptr<_HealInfo> UserHeal(const Pilot&, int64_t nTheHeal, const Key& from); // null: there was nothing to heal
    Ptr<_HealInfo> NpcHeal(const Monster&, int32_t nTheHeal, const Key& from);
    void MercenaryHeal(const _MissionPCInfo&, int32_t nTheHeal, List<Ptr<_HealInfo>>& heals);

    // -- waves.cpp
    void ChangeContent(int32_t nTheOldWaveIdx, int32_t nTheWaveIdx);
    void RefreshMe();
    void ClearWaveNpc();
    static void InitWaveInfo(_MissionWaveInfo&);
    static int32_t KnownStage(int32_t); // beyond the end of the road: its last one
    void OnMissionOver(int32_t nTheWaveIdx);
    void SetVDLNextStageTimer(int32_t nTheSec);
    void LeaveStage();
    void AddLatePC(const Pilot&, int32_t nTheTeam);
    void EnterMe();
    std::vector<WaveStep> GetWaveInfo() const;                            // all steps of this wave
    WaveStep GetWaveStep(int32_t nTheWaveIdx, int32_t nTheStepIdx) const; // or null
    WaveStep GetWaveStep(const _MissionObjKey& key) const {               // that a monster belongs to
        return GetWaveStep(key.nWaveIdx(), key.nMissionStepIdx());
    }
    WaveStep GetWaveObjInfoByGroupIdx(int32_t nTheGroupIdx) const;
    const Steps* FindWave(int32_t nTheWaveIdx) const; // or null

    // -- spawning.cpp
    void CheckSpawn(List<Monster>& spawned);
    void MakeObj(const WaveStep&, List<Monster>& spawned);
    void ReuseObj(_MissionWaveInfo&, int32_t nTheCnt, List<Monster>& spawned);
    void MakeNewObj(_MissionWaveInfo&, int32_t nTheCnt, List<Monster>& spawned);
    struct Kind {
        int32_t nObjectIdx, nGradeIdx, nMaxHP, nNowHP, nMaxDef;
    };
    Kind GetKind(const _MissionWaveInfo&) const;
    int32_t GetHP(const _MissionWaveInfo&) const;
    void MakeBoard(const _MissionWaveInfo&);
    void SetMissionBoard(std::string_view szTheBoardIdx, int32_t nTheValue, bool bTheIsUseHpValue);
    void SetMissionBoard(int32_t nTheGroupIdx, int32_t nTheValue, bool bTheIsUseHpValue) {
        if (!m_Boardz.empty()) SetMissionBoard(std::to_string(nTheGroupIdx), nTheValue, bTheIsUseHpValue);
    }

    // -- messages.cpp
    void SendMsg(const Pilot&, const Ptr<BasePacket>&); // to the service, whose handlers see it first
    void SendBroadcast_MissionTimer(int32_t nTheSec);
    void SendBroadCast_WaveChange();
    void SendBroadCast_BattleStageChange();
    void SendBroadCast_PlayerPositionChange(int32_t nTheMapIdx);
    void SendBroadcast_BattleStageBossStart();
    Ptr<BasePacket> MakeBattleEndSync() const;
    Ptr<BasePacket> MakeMissionRespawn(const List<Monster>&) const;
    void SendBroadcast_MissionRespawn(const List<Monster>&); // this and the next ones: nothing for nobody
    void SendBroadcast_NpcDie(const List<Key>&);
    void SendBroadcast_DmgInfo(const List<Ptr<_DmgInfo>>&);
    void SendBroadcast_HealInfo(const List<Ptr<_HealInfo>>&);
    void SendBroadCast_MissionUserRespawn(const List<Pilot>&);
    void SendBroadCast_MercenaryRespawn(int64_t nThePilotIdx, const List<Mercenary>&);
    void SendBroadcast_MissionUserRefresh(const Pilot&);

    // -- hits.cpp
    void UserPower(Blow&);
    void NpcPower(Blow&, const _MissionMakeObj&);
    static float CalcDefenceBoost(const _MissionPCInfo&); // the share of a blow that gets through
    static void ApplyDemage(int32_t nThePower, int32_t& nHP, int32_t& nDef);
    void Hit2Npc(Blow&);
    void Hit2User(Blow&);
    void Hit2Mercenary(Blow&);
    void AddPVPRecord(const Blow&);
    void CheckSurvivalSkill(const Pilot&);
    void HitStates(const Blow&);
    static Ptr<_AggroData> GetAggroData(_MissionMakeObj&, int64_t nThePilotIdx); // null: it is dead
    void HPChangeTrigger(const _MissionWaveInfo&, const Monster& hit);
    Pilot AttackUser(const _MissionUserDmgInfo&, const Pilot& attacker, float fLess);

    // -- effects.cpp
    using Effects = Dict<int32_t, Ptr<_SkillEffect>>;
    static const InfozLib::SkillUpgrade* GetSkillInfo(int32_t nTheSkillInfoIdx, int32_t nTheUpgrade); // or null
    void SkillEffectAdd(Effects&, const Key&, const Key& from, IDX_SKILLINFO, float fTheValue, int32_t nThePeriodSec);
    void SkillEffectAdd(const Pilot&, int64_t nTheFromPilotIdx, IDX_SKILLINFO, float fTheValue, int32_t nThePeriodSec);
    static Ptr<_SkillEffect> SkillEffectGet(const Pilot&, IDX_SKILLINFO, bool bIsSelfUse);
    void SkillEffectDel(const Pilot&, IDX_SKILLINFO, bool bIsSelfUse);
    void SendSkillEffectDel(const Key&, const List<int32_t>& nTheIdxz);
    void ClearSkillEffect(const Pilot&);
    void OnTimer_SkillEffect(int64_t now);

    // -- deaths.cpp
    void OnNPCDie(const Monster&, const Pilot& killer); // killer: null if nobody was it
    void SendStageNotices(const _MissionMakeObj&);
    void OnFieldKill(const WaveStep&, const _MissionMakeObj&, const Pilot& killer);
    void OnDungeonKill(const Pilot& killer);
    static bool IsMakeObjAllDie(const _MissionWaveInfo&); // and no more will come
    void OnWaveStepDie(const _MissionWaveInfo&, const Pilot& killer);
    int32_t GetNextWaveIdx(const _MissionWaveInfo&) const;
    void EndPVP(const Pilot& loser); // null: the time is over, which the player has lost
    void UserRespawn(const Pilot&);  // full again; who was dead, with the mercenaries
    static void ComeBack(_MissionPCInfo&);
    void OnTimer_UserRespawn();
    void OnTimer_MercenaryRespawn(int64_t now);

    // -- rewards.cpp
    void InitDungeonRewardInfo();
    void OnMissionEnd();
    static void RankRecords(std::vector<Ptr<_MissionRecord>>&);
    Ptr<_BattleReward> CalcEndReward(const _MissionPCInfo&, bool bIsWin);
    const InfozLib::AreaInfoz_Origin* GetArea() const;                                                // or null
    int32_t GetClearItem(const InfozLib::AreaInfoz_Origin&) const;                                    // -1: none
    int32_t DrawTierItem(const InfozLib::RewardProbabilityInfo&, std::string_view szTheCaller) const; // likewise

    // -- potions.cpp
    void OnTimer_Potion();
    void CheckPotionAutoUse(const _MissionPCInfo&);

    // -- boss_reports.cpp
    void OnTimer_BossDungeonRefresh();
    void ReportBossDungeon();
    int32_t GetSharedBoss() const; // by its number on the web
    void OnBossFight(const Link::BossFight&);
    std::vector<WaveStep> GetBossSteps() const;
    void UpdateWorldBossRemainHP(int32_t nTheMaxHP, int64_t nTheTotalDmg);
    void UpdateTimeBossRemainHP(int64_t nTheTotalDmg);

    Linker& m_Host;
    const Ptr<_MissionRoomInfo> m_RoomInfo;
    Dict<int64_t, Ptr<_MissionRecord>> m_Recordz;
    Dict<int64_t, Ptr<_BattleReward>> m_EndRewardz;
    int64_t m_nLastTimer = 0;

    // When the room moves on; 0 or -1: it doesn't. Only one of the first three is set at a time.
    int64_t m_nStageBackTimer = 0, m_nNextStageTimer = 0, m_nNextWaveTimer = 0;
    int32_t m_nNextWave = 0;
    int64_t m_nMissionEndTimer = 0;

    bool bIsFieldBackTurn = false;               // this stage runs from the last wave to the first
    int32_t m_nToldStage = 0;                    // whose notices the player has had
    int32_t m_nSelectedBranchIdx = -1;           // the wave before this one
    Dict<int32_t, int32_t> m_WavePlayCntz;       // how often each wave was started in this stage
    std::vector<WaveStep> m_Intervalz;           // what happens at each tick of this wave
    Dict<Text, Ptr<_MissionBoardInfo>> m_Boardz; // by the group of monsters that it counts
    bool m_bIsBoardChange = false;

    Timer potionTimer{500};
    int64_t m_nLastUserRespawnTimer = 0;

    // The boss that many players fight
    Timer timerBossDungeonRefresh{5000};
    int32_t _nWorldBossNpcIdx = 0;
    int64_t _nBossDmgSync = 0;    // what all had done to it when we came
    int64_t _nBossDungeonAtk = 0; // what we have
};
}
