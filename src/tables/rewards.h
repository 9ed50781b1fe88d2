// Gifts. A reward is a kind (POST_TYPE, -1 for none), a row and a count; slots are numbered from 0.
#pragma once
#include "row.h"

namespace InfozLib {

// For playing: one after the other.
RECORD(VDLTimeRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardCnt1, nRewardCnt0, nRewardInfoIdx1, nRewardInfoIdx0);
    int32_t FIELD(nCoolTimeSec); // since the one before
    int32_t FIELD(nIdx);
};

// By the hour of the day; both hours belong to the window.
RECORD(HotTimeRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nEndHour, nRewardCnt3, nRewardCnt2, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nRewardType2, nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0);
    int32_t FIELDS(nStartHour, nIdx);
};

// VIP grades.
RECORD(VIPRewardInfo) {
    int32_t FIELDS(nDesc_Idx, nDungeonMaxCnt, nPensionCnt);
    int32_t FIELD(nFastBattleCnt); // quick battles a day
    float FIELD(fAutoBattleBonus);
    int32_t FIELD(nIdx);
    float FIELD(fGuardianChargeSPDBonus);
    int32_t FIELD(nNeedPoint); // points that lead to this grade
};

// For the first purchase.
RECORD(FirstChargeRewardInfo) {
    int32_t FIELD(nClass); // -1: every class
    int32_t FIELDS(nRewardType, nRewardInfoIdx, nGrade, nRewardCnt, nIdx);
};

// For watching advertisements, step by step through the day.
RECORD(MovieAdRewardInfo) {
    Text FIELD(szUnit);
    int32_t FIELDS(nCnt, nRewardType);
    int32_t FIELD(nCoolTimeSec); // before this step
    int32_t FIELDS(nIdx, nInfoIdx);
};

// What the list of memberships shows.
RECORD(MembershipDailyRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2);
    int32_t FIELD(nIAPInfoIdx); // IAP4CashInfo
    int32_t FIELDS(nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1);
    Text FIELDS(szIconThumb, szIconName0);
    int32_t FIELDS(nIdx, nRewardInfoIdx0, nCashValue, nPriceStringIdx, nRewardCnt3, nRewardCnt2, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nNameIdx);
    Text FIELDS(szIconName1, szIconName2, szIconName3);
};

// For staying: steps that repeat.
RECORD(RewardStayConnectedInfo) {
    int32_t FIELDS(nIdx, nCnt, nPercent, nRewardType);
    int32_t FIELD(nSecond);   // when it is due
    int32_t FIELD(nGroupIdx); // the step, from 0
    int32_t FIELDS(nListIdx, nInfoIdx);
};
// By step, then list, then row.
RECORD(After_RewardStayConnectedInfoz) { Dict<int32_t, Dict<int32_t, Ptr<RewardStayConnectedInfo>>> FIELD(_data); };

// Drops of the older game

// An item of a reward box.
RECORD(RewardInfo) { int32_t FIELDS(nItemInfoIdx, nRewardBoxIdx, nIdx); };
// By box.
RECORD(After_RewardInfoz) { List<Ptr<RewardInfo>> FIELD(_data); };

// Chances of boxes 100 to 500, 600 (5s) and 700 (6), as fractions.
RECORD(RewardProbabilityInfo) {
    float FIELDS(fRewardProbability_5, fRewardProbability_4, fRewardProbability_6, fRewardProbability_1);
    float FIELDS(fRewardProbability_3, fRewardProbability_2);
    Text FIELD(szNPCStar); // "clear" for the end of a mission
    Text FIELD(szMissionStar);
    float FIELD(fRewardProbability_5s);
    int32_t FIELD(nIdx);
};
// By star of the mission, then star of the monster.
RECORD(After_RewardProbabilityInfoz) { Dict<Text, Ptr<RewardProbabilityInfo>> FIELD(_data); };

RECORD(IdleRewardInfo) {
    int32_t FIELDS(nIdx, nCnt, nPercent, nRewardType, nGroupIdx, nListIdx);
    int32_t FIELD(nStep); // of the first row: how many steps there are
    int32_t FIELD(nInfoIdx);
};
// By level, then list, then row.
RECORD(After_IdleRewardInfoz) { Dict<int32_t, Dict<int32_t, Ptr<IdleRewardInfo>>> FIELD(_data); };

}
