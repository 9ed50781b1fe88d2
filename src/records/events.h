// Live events: what all have in common, one record for each kind, and how far a player has come in them.
#pragma once
#include "rewards.h"

namespace _Preset {

RECORD(_EventSchedule) {
    DateTime FIELDS(StartDT, EndDT);
    List<int32_t> FIELD(nWeekFilterz); // days from 0, Sunday, between the hours of start and end; none: always
    bool bIsUniversal = false;         // else all of it is by the clock on the server's wall

    // Times like "2024-01-31T09:00:00", with a Z at their end if they are universal; days like "0,6". Throws record::Error.
    static Ptr<_EventSchedule> Read(std::string_view szStart, std::string_view szEnd, std::string_view szWeekdayz);
};

RECORD(_EventCommonInfo) {
    int64_t FIELD(nEventIdx);
    EVENT_SCHEDULE_TYPE FIELD(nEventType);
    EVENT_SCHEDULE_STATE FIELD(nEventState);
    Ptr<_EventSchedule> FIELD(eventSchedule);
    Text FIELDS(szLinkURL, szImgBaseUrl); // images come from the web, or else from the game's own
    Text FIELDS(szBannerImgURL, szMainImgURL);
    int32_t FIELD(nOrder); // in lists
    int32_t FIELD(nTitleStringIdx);
    int32_t FIELD(nManualKey);        // by which a screen opens this event; -1: none
    int32_t FIELD(nTargetNationCode); // 2: everyone
};

// Any event. Where one is stored as an _EventInfoBase, its class goes with it.
RECORD(_EventInfoBase) {
    Ptr<_EventCommonInfo> FIELD(commonInfo);

    int64_t nEventIdx() const { return commonInfo ? commonInfo->nEventIdx : -1; }
    int32_t nManualKey() const { return commonInfo ? commonInfo->nManualKey : -1; }
    int32_t nOrder() const { return commonInfo ? commonInfo->nOrder : -1; }
    EVENT_SCHEDULE_TYPE nEventType() const { return commonInfo ? commonInfo->nEventType : EVENT_SCHEDULE_TYPE(); }
    bool CheckNationCode(int32_t nTheNationCode) const;
    const char* szClassType() const;   // its class, which tells the kinds apart where they are stored
    virtual void InitPersonalData() {} // forgets how far the player has come
};
const record::Cases& cases_(_EventInfoBase**);

// Better rewards for a time.
RECORD(_EventBoost, _EventInfoBase) {
    List<int32_t> FIELD(nBattleTypez);
    float FIELDS(fGhem, fExp, fDrop, fUpgrade);
    List<float> FIELD(fDungeonRewardz); // by dungeon, from 1 on; the others have 1

    bool CheckBattleType(int32_t nTheBattleType) const { return nBattleTypez.contains(nTheBattleType); }
};

// A reward a day.
RECORD(_EventAttendReward) {
    int32_t FIELD(nStep); // -1: for the last one
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt);

    int32_t nPoint() const { return nRewardType == POST_TYPE::GHEM || nRewardType == POST_TYPE::CASH ? nCnt : 0; }
    Ptr<_EventRewardInfo> ToEventRewardInfo() const; // null for an unknown kind
};
RECORD(_EventAttendStep) {
    int64_t FIELD(nEvtIdx);
    int32_t FIELDS(nStep, nLastRecvLocalEpoch);
    GAP(1);
    int32_t FIELD(nLastYYMMDD);
};
RECORD(_EventAttend, _EventInfoBase) {
    int32_t FIELD(nIsRepeat); // 1: starts again after the last step
    int32_t FIELDS(nEndRewardType, nEndRewardInfoIdx, nEndRewardCnt);
    int64_t FIELD(nRewardIdx);
    List<Ptr<_EventAttendReward>> FIELD(attendRewardz); // in order of the steps
    Ptr<_EventAttendStep> FIELD(attendStep);            // the player's

    void InitPersonalData() override { attendStep = nullptr; }
    bool isRepeat() const { return nIsRepeat == 1; }
    Ptr<_EventAttendReward> GetStepReward(int32_t nTheStep) const; // null past the last one
    Ptr<_EventAttendReward> GetEndReward() const;                  // or null
    bool IsEndStep(int32_t nTheStep) const;                        // so many steps complete a round
};

// Monsters drop tokens, which buy rewards.
RECORD(_EventExchangeReward) {
    int32_t FIELDS(nRewardIdx, nNeedCnt);
    int64_t FIELD(nCoolTimeSec);
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt);

    int32_t nPoint() const { return nRewardType == POST_TYPE::GHEM || nRewardType == POST_TYPE::CASH ? nCnt : 0; }
};
RECORD(_EventExchangeRecord) {
    int64_t FIELD(nEventIdx);
    int32_t FIELDS(nRewardIdx, nRecvCnt);
    int64_t FIELD(nLastRecvUT);
};
RECORD(_EventExchange, _EventInfoBase) {
    int32_t FIELD(nNeedInfoIdx);                   // the token
    int32_t FIELDS(nDropPercent, nDropMaxPercent); // it drops so many times out of so many
    int32_t FIELD(nRewardGroup);
    List<Ptr<_EventExchangeReward>> FIELD(rewardz);
};

// More rewards for clearing a stage.
RECORD(_EventExtraClearReward, _EventInfoBase) {
    int32_t FIELDS(nAct, nArea, nStage); // -1: any
    int32_t FIELDS(nExtraRewardInfoIdx, nPercent, nMaxPercent);
};

// Lower prices.
RECORD(_EventSaleItem) {
    int32_t FIELD(nShopInfoIdx);
    int32_t FIELD(nUse);        // 1: can be bought, whatever the shop says
    int32_t FIELD(nOnePlusOne); // 1: two for one
    int32_t FIELD(nPrice);
};
RECORD(_EventSale, _EventInfoBase) {
    Dict<int32_t, Ptr<_EventSaleItem>> FIELD(saleItemz); // by shop row
};

// Offers of the shop that an event shows.
RECORD(_EventShop, _EventInfoBase) { int32_t FIELDS(nShopInfoIdx, nShopInfoIdx2); };

// Rewards for staying in the game, by minutes.
RECORD(_EventConnectReward) {
    int32_t FIELD(nConnectMin);
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt);
};
RECORD(_EventConnectStep) {
    int32_t FIELD(nConnectMin);
    int64_t FIELD(nRecvTimeEpoch);
};
RECORD(_EventConnect, _EventInfoBase) { List<Ptr<_EventConnectReward>> FIELD(eventReward); };

RECORD(_EventUnknown, _EventInfoBase){};
}
