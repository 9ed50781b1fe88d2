// Rewards.
#pragma once
#include "row.h"

namespace InfozLib {

struct IdleRewardInfo;
struct RewardInfo;
struct RewardProbabilityInfo;
struct RewardStayConnectedInfo;

RECORD(RewardInfo) { int32_t FIELDS(nItemInfoIdx, nRewardBoxIdx, nIdx); };

RECORD(RewardProbabilityInfo) {
    float FIELDS(fRewardProbability_5, fRewardProbability_4, fRewardProbability_6, fRewardProbability_1);
    float FIELDS(fRewardProbability_3, fRewardProbability_2);
    Text FIELDS(szNPCStar, szMissionStar);
    float FIELD(fRewardProbability_5s);
    int32_t FIELD(nIdx);
};

RECORD(RewardStayConnectedInfo) {
    int32_t FIELDS(nIdx, nCnt, nPercent, nRewardType, nSecond, nGroupIdx, nListIdx, nInfoIdx);
};

RECORD(IdleRewardInfo) { int32_t FIELDS(nIdx, nCnt, nPercent, nRewardType, nGroupIdx, nListIdx, nStep, nInfoIdx); };

RECORD(After_RewardInfoz) { List<Ptr<RewardInfo>> FIELD(_data); };

RECORD(After_RewardProbabilityInfoz) { Dict<Text, Ptr<RewardProbabilityInfo>> FIELD(_data); };

RECORD(After_RewardStayConnectedInfoz) { Dict<int32_t, Dict<int32_t, Ptr<RewardStayConnectedInfo>>> FIELD(_data); };

RECORD(After_IdleRewardInfoz) { Dict<int32_t, Dict<int32_t, Ptr<IdleRewardInfo>>> FIELD(_data); };

RECORD(VDLTimeRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardCnt1, nRewardCnt0, nRewardInfoIdx1, nRewardInfoIdx0);
    int32_t FIELDS(nCoolTimeSec, nIdx);
};

RECORD(HotTimeRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nEndHour, nRewardCnt3, nRewardCnt2, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nRewardType2, nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0);
    int32_t FIELDS(nStartHour, nIdx);
};

RECORD(MembershipDailyRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nIAPInfoIdx, nRewardInfoIdx3);
    int32_t FIELDS(nRewardInfoIdx2, nRewardInfoIdx1);
    Text FIELDS(szIconThumb, szIconName0);
    int32_t FIELDS(nIdx, nRewardInfoIdx0, nCashValue, nPriceStringIdx, nRewardCnt3, nRewardCnt2, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nNameIdx);
    Text FIELDS(szIconName1, szIconName2, szIconName3);
};

RECORD(VIPRewardInfo) {
    int32_t FIELDS(nDesc_Idx, nDungeonMaxCnt, nPensionCnt, nFastBattleCnt);
    float FIELD(fAutoBattleBonus);
    int32_t FIELD(nIdx);
    float FIELD(fGuardianChargeSPDBonus);
    int32_t FIELD(nNeedPoint);
};

RECORD(FirstChargeRewardInfo) { int32_t FIELDS(nClass, nRewardType, nRewardInfoIdx, nGrade, nRewardCnt, nIdx); };

RECORD(MovieAdRewardInfo) {
    Text FIELD(szUnit);
    int32_t FIELDS(nCnt, nRewardType, nCoolTimeSec, nIdx, nInfoIdx);
};

}
