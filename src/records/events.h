// Events and rewards.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EventAttendReward;
struct _EventAttendStep;
struct _EventCommonInfo;
struct _EventConnectReward;
struct _EventExchangeReward;
struct _EventSaleItem;
struct _EventSchedule;

RECORD(_EventInfoBase) { Ptr<_EventCommonInfo> FIELD(commonInfo); };

const record::Cases& cases_(_EventInfoBase**); // events keep their class where they are stored

RECORD(_EventCommonInfo) {
    int64_t FIELD(nEventIdx);
    EVENT_SCHEDULE_TYPE FIELD(nEventType);
    EVENT_SCHEDULE_STATE FIELD(nEventState);
    Ptr<_EventSchedule> FIELD(eventSchedule);
    Text FIELDS(szLinkURL, szImgBaseUrl, szBannerImgURL, szMainImgURL);
    int32_t FIELDS(nOrder, nTitleStringIdx, nManualKey, nTargetNationCode);
};

RECORD(_EventSchedule) {
    DateTime FIELDS(StartDT, EndDT);
    List<int32_t> FIELD(nWeekFilterz);
};

RECORD(_EventAttend, _EventInfoBase) {
    int32_t FIELDS(nIsRepeat, nEndRewardType, nEndRewardInfoIdx, nEndRewardCnt);
    int64_t FIELD(nRewardIdx);
    List<Ptr<_EventAttendReward>> FIELD(attendRewardz);
    Ptr<_EventAttendStep> FIELD(attendStep);
};

RECORD(_EventAttendReward) { int32_t FIELDS(nStep, nRewardType, nInfoIdx, nCnt); };

RECORD(_EventAttendStep) {
    int64_t FIELD(nEvtIdx);
    int32_t FIELDS(nStep, nLastRecvLocalEpoch);
    GAP(1);
    int32_t FIELD(nLastYYMMDD);
};

RECORD(_EventBoost, _EventInfoBase) {
    List<int32_t> FIELD(nBattleTypez);
    float FIELDS(fGhem, fExp, fDrop, fUpgrade);
    List<float> FIELD(fDungeonRewardz);
};

RECORD(_EventConnect, _EventInfoBase) { List<Ptr<_EventConnectReward>> FIELD(eventReward); };

RECORD(_EventExchange, _EventInfoBase) {
    int32_t FIELDS(nNeedInfoIdx, nDropPercent, nDropMaxPercent, nRewardGroup);
    List<Ptr<_EventExchangeReward>> FIELD(rewardz);
};

RECORD(_EventExchangeReward) {
    int32_t FIELDS(nRewardIdx, nNeedCnt);
    int64_t FIELD(nCoolTimeSec);
    int32_t FIELDS(nRewardType, nInfoIdx, nCnt);
};

RECORD(_EventExtraClearReward, _EventInfoBase) {
    int32_t FIELDS(nAct, nArea, nStage, nExtraRewardInfoIdx, nPercent, nMaxPercent);
};

RECORD(_EventSale, _EventInfoBase) { Dict<int32_t, Ptr<_EventSaleItem>> FIELD(saleItemz); };

RECORD(_EventShop, _EventInfoBase) { int32_t FIELDS(nShopInfoIdx, nShopInfoIdx2); };

RECORD(_EventUnknown, _EventInfoBase){};

RECORD(_EventRewardInfo) {
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt, nGrade, nQuality);
};

RECORD(_EventConnectReward) {
    int32_t FIELD(nConnectMin);
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt);
};

RECORD(_EventSaleItem) { int32_t FIELDS(nShopInfoIdx, nUse, nOnePlusOne, nPrice); };

RECORD(_EventConnectStep) {
    int32_t FIELD(nConnectMin);
    int64_t FIELD(nRecvTimeEpoch);
};

RECORD(_EventExchangeRecord) {
    int64_t FIELD(nEventIdx);
    int32_t FIELDS(nRewardIdx, nRecvCnt);
    int64_t FIELD(nLastRecvUT);
};

}
