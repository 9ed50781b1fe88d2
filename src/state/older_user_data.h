// The player in the older game's lobby. Servers told it; nothing of it is saved.
#pragma once
#include "core/older_enums.h"
#include "item_data.h"
#include "records/battle_results.h"
#include "records/hits.h"
#include "records/older/quests.h"

namespace _Preset {
// Forward declarations are enough here because these types appear only behind Ptr or a raw
// pointer; code that reads their fields must include the full definitions.
struct _IdleRewardStep;
struct _UserShopInfo;
}
namespace InfozLib {
struct After_IdleRewardInfoz;
}

namespace Link {

// Keeps the lobby's records in dictionaries by number, so the inline getters are plain lookups and
// the Update, On and Del methods change the entries. The medal lookup takes a table row, not an
// item's own number. Questions that also concern the player's ordinary data can go through the
// UserData handed in at construction.
class OlderUserData {
public:
    // Only a reference is kept, so the UserData must outlive this object.
    explicit OlderUserData(const UserData& theMy) : my(theMy) {}

    Dict<int64_t, Ptr<_TacticianItemInfo>> tacticianDic;
    Dict<int32_t, Ptr<_MedalItemInfo>> medalDic; // by table row
    Dict<int32_t, Ptr<_SkillItemInfo>> fleetSkillDic;
    Dict<int32_t, Ptr<_QuestDoInfo>> questdodic;                         // to be done
    Dict<int32_t, Ptr<_QuestClearInfo>> questcleardic, questcompletedic; // done, without and with the reward
    Dict<int32_t, Ptr<_ChallengePlay>> challengedic;
    Dict<int32_t, Ptr<_MissionClearInfo>> missionClearDic;
    Dict<int32_t, Ptr<_SkillEffect>> skilleffectdic;
    Ptr<_PilotMonthlyData> pilotMonthlyData;
    Ptr<_Record_PilotBattle> recordPilotBattle;
    Ptr<_Record_Pilot> recordPilot;
    Ptr<_IdleRewardStep> idleRewardStep;
    Ptr<_UserShopInfo> myUserShopInfo;
    List<int32_t> nEventJoinz;
    int32_t nTownNum = 0;
    Text szTownServer, szNextTownServer; // where he is, "" for that of the game; where he asked to go, if to another
    List<Text> uiNotiz;                  // these two: what the guides mark as new
    Dict<Text, bool> questNotiz;

    Ptr<_MedalItemInfo> GetMedalData(int32_t nTheMedalInfoIdx) const { return medalDic.get(nTheMedalInfoIdx); }
    void UpdateQuestDoList(const List<Ptr<_QuestDoInfo>>&);
    void UpdateQuestClearList(const List<Ptr<_QuestClearInfo>>&);
    void UpdateQuestCompleteList(const List<Ptr<_QuestClearInfo>>&);
    void OnQuestDo(const Ptr<_QuestDoInfo>&);
    void OnQuestClear(const Ptr<_QuestClearInfo>&);
    void OnQuestComplete(const Ptr<_QuestClearInfo>&);
    bool IsInMyQuestList(int32_t nTheQuestIdx) const;
    int32_t GetMaxQuestRecvCnt() const;
    int32_t GetQuestRecvCnt() const;
    void QuestNotiCheck(Dict<int32_t, bool>& notiz) const; // by the place of the quest
    // Removes the whole entry instead of zeroing it, so afterwards the challenge looks the same as
    // one that has no record at all.
    void ResetChallengePlay(int32_t nTheChallengeIdx) { challengedic.erase(nTheChallengeIdx); }
    void UpdateChallengePlay(const List<Ptr<_ChallengePlay>>&);
    void UpdateChallengePlay(const Ptr<_ChallengePlay>&);

    void UpdateMissionClear(int32_t nTheMissionIdx, int32_t nTheClearRank);
    void UpdateMissionClear(std::string_view szTheClassifiedIdx, int32_t nTheClearRank);
    // Static, so it has no access to missionClearDic: it can turn the text into a mission number,
    // but cannot tell whether that mission was cleared.
    static int32_t GetMissionIdxInClassfiedIdx(std::string_view szTheClassifiedIdx);
    Ptr<_MissionClearInfo> GetMissionClearInfo(int32_t nTheMissionIdx) const {
        return missionClearDic.get(nTheMissionIdx);
    }
    Ptr<_MissionClearInfo> GetMissionClearInfo(std::string_view szTheClassifiedIdx) const;
    Ptr<_MissionClearInfo> GetMissionClearInfo(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const;
    bool IsMissionClear(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const;
    bool IsMissionPlay(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const;

    void UpdateSkillEffect(const Ptr<_SkillEffect>&);
    void UpdateSkillEffect(const List<Ptr<_SkillEffect>>&);
    Ptr<_SkillEffect> GetSkillEffect(int32_t nTheSkillInfoIdx) const { return skilleffectdic.get(nTheSkillInfoIdx); }
    void DelSkillEffect(int32_t nTheSkillInfoIdx) { skilleffectdic.erase(nTheSkillInfoIdx); }
    void DelSkillEffect(const List<int32_t>& nTheSkillInfoIdxz);
    void ClearSkillEffect() { skilleffectdic.clear(); }
    // Drops every effect, whatever time it may have left; an effect that should outlast a respawn
    // has to be put back by UpdateSkillEffect afterwards.
    void OnRespawn() { ClearSkillEffect(); }

    // Replaces the dictionary as a whole and merges nothing: a skill absent from skillz is gone
    // afterwards, and an empty skillz leaves none.
    void UpdateFleetSkillInfo(const Dict<int32_t, Ptr<_SkillItemInfo>>& skillz) { fleetSkillDic = skillz; }
    bool FleetSupplyTimeCheck(bool bIsVIP, int32_t nTheServerGMT) const;
    void MedalCheck(List<int32_t>& newMedalIdxz) const;
    void StoreAchievementCheck(MEDAL_CLEARTYPE, int64_t nTheValue, List<int32_t>& achievementIdxz) const;
    bool IsUserShopRegistedItem(int64_t nTheDBIdx) const;
    bool IsUserShopRegistedUpgradeStabilizer() const;
    bool IsUserShopRegistedUpgradeProtect() const;
    void GetUpgradeItemCnt(int32_t& nOutStabilizerCnt, int32_t& nOutProtectCnt) const;
    ItemData RecommendUpgradeItem() const;
    bool IsFullFuel() const;
    int32_t GetRemainFuelChargeSec() const;
    int32_t GetRemainFuelChargeTimes() const;
    // True as long as the list lacks the number of LINKSHARE, so an empty list, as at the start,
    // also gives true.
    bool IsAbleLinkShareReward() const { return !nEventJoinz.contains(Int(EVENT_ETC_IDX::LINKSHARE)); }
    // A default-made state has zeros and a null infoRewardz, so test that pointer before reading
    // the table row. The row is only pointed to, not owned.
    struct IdleRewardState {
        int32_t nLevel = 0, nStep = 0, nMaxStep = 0;
        const InfozLib::After_IdleRewardInfoz* infoRewardz = nullptr; // of that level
    };
    IdleRewardState GetIdleRewardState() const;

private:
    // Const, so the player's ordinary data can be read but not changed through it. Being a
    // reference, it can't be bound again, which also rules out assigning one OlderUserData to
    // another.
    const UserData& my;
};
}
