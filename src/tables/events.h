// Events and what servers announce.
#pragma once
#include "row.h"

namespace InfozLib {

// What every event has.
RECORD(gInfo_EventBaseInfo) {
    int32_t FIELD(nOrder);
    // Start and end are one text each here, while the records of the older game have a number for
    // each part of a date.
    Text FIELD(szStartDT);
    int32_t FIELD(nEvtState);
    Text FIELD(szEndDT);
    int32_t FIELD(nTitleStringIdx);
    Text FIELD(szMainSubUrlz); // sz...z: lists
    int32_t FIELD(nManualKey);
    Text FIELD(szBlockStorez);
    int32_t FIELD(nIdx);
    Text FIELDS(szWeekFilterz, szBannerSubUrlz);
};

// More of everything for a while.
RECORD(gInfo_BoostEventInfo, gInfo_EventBaseInfo) {
    float FIELD(fGhemBoost);      // factors
    Text FIELD(szDungeonRewardz); // one for each dungeon
    float FIELDS(fDropBoost, fExpBoost);
};

// Gifts for coming back.
RECORD(gInfo_AttendEventInfo, gInfo_EventBaseInfo) { int32_t FIELD(nIsRepeat); };

// Derive looks up nEventIdx by its name to group these rows, and throws if the column is gone, so
// rename it in both places.
RECORD(gInfo_AttendEventRewardInfo) {
    // Many rows share an nEventIdx. Derive lists them in the order of the sheet and does not sort
    // them by nStep, so code that wants a certain step has to look at nStep.
    int32_t FIELDS(nEventIdx, nRewardType, nRewardInfoIdx, nRewardCnt, nIdx, nStep);
};
// By event.
RECORD(After_gInfo_AttendEventRewardInfoz) { List<Ptr<gInfo_AttendEventRewardInfo>> FIELD(_data); };

// A shop list that is open for a while.
RECORD(gInfo_ShopEventInfo, gInfo_EventBaseInfo) { int32_t FIELD(nShopInfoIdx); };
// Adds no column to the common ones, but as a class of its own it has its own sheet.
RECORD(gInfo_PatchNoteEventInfo, gInfo_EventBaseInfo){};

// Does not build on gInfo_EventBaseInfo, so it has no start, end or state. Its title and
// description are text keys, where the events have a number for the title.
RECORD(gInfo_TriggerPopUp) {
    Text FIELD(szPopupDescStringKey);
    int32_t FIELDS(nUseItemIdx, nGachaInfoIdx, nMaxBuyPerDay, nType, nShopInfoIdx, nApply);
    Text FIELD(szPopupTitleStringKey);
    int32_t FIELDS(nProbability, nMaxShowPerDay);
    Text FIELDS(szKey, szGirlTexture, szName);
    int32_t FIELD(nIdx);
};

// The older game

RECORD(gInfo_EventInfo) {
    // Start and end are six numbers each, from year to second, scattered among the other columns;
    // a comparison needs all twelve.
    int32_t FIELDS(nStart_Hour, nStart_Day, nNotiRewardBoxIdx, nStart_Second, nStart_Month);
    Text FIELD(szName_kr);
    int32_t FIELDS(nStart_Minute, nEnd_Hour, nEnd_Minute, nRewardItemAmount, nRewardItemInfoIdx, nEvent_type, nIdx);
    Text FIELDS(szPush_title, szEventValue_Comment, szEnd_system_msg);
    int32_t FIELDS(nRewardItemDate, nFromUserName_idx, nStart_Year, nEnd_Year, nIsApply);
    Text FIELDS(szGiftKey, szFromUserName, szStart_system_msg);
    int32_t FIELD(nEnd_Second);
    Text FIELD(szPush_msg);
    int32_t FIELDS(nRewardType, nEnd_Day, nEventValue, nEnd_Month);
    // A column apart from nEventValue. Numbers convert silently between the two types, so taking
    // the wrong one still compiles.
    float FIELD(fEventValue);
};

// Shares the value and reward columns of gInfo_EventInfo by name only: the two are unrelated
// classes, and this one has no start or end.
RECORD(gInfo_LoginEventInfo) {
    int32_t FIELDS(nGiftDescIdx, nEff, nVipLevel);
    Text FIELD(szEventValue_Comment);
    int32_t FIELDS(nRewardItemDate, nRewardItemAmount, nRewardItemInfoIdx);
    Text FIELD(szName_kr);
    int32_t FIELD(nRewardType);
    float FIELD(fEventValue);
    int32_t FIELDS(nEventValue, nVipValue, nEvent_type, nIdx, nIsApply, nGiftTitleIdx);
    Text FIELD(szGiftKey);
};

RECORD(gInfo_LoginFristCome) {
    int32_t FIELDS(nIsApply, nIdx);
    Text FIELD(szName_kr);
};

// Has a start down to the second but no end, so it gives a moment and not a span.
RECORD(gInfo_Noti) {
    int32_t FIELDS(nStart_Hour, nNotiRewardItemIdx, nNotiRewardItemCount);
    Text FIELDS(szPush_title, szPush_picture, szPush_msg);
    int32_t FIELDS(nStart_Second, nStart_Day, nStart_Month, nPush_msgSize, nStart_Year, nStart_Minute, nPush_titleSize);
    Text FIELDS(szPush_longText, szPush_titleColor);
    int32_t FIELDS(nIsApply, nIdx);
    Text FIELDS(szPush_type, szPush_msgColor);
};

// Start and end go down to the day only. Stages 1 to 15 have a column each with two digits, so
// stage 3 is nStage03.
RECORD(gInfo_ChallengeInfo) {
    int32_t FIELD(nEndDay);
    Text FIELD(szLeaderBoardKey);
    int32_t FIELDS(nEndYear, nStage15, nStage14, nStage13, nStage12, nStage11, nStage10, nIdx);
    Text FIELD(szKey);
    int32_t FIELD(nStage03);
    Text FIELD(szPrevLeaderBoardKey);
    int32_t FIELDS(nStartDay, nEndMonth, nStage04, nStage05, nStage06, nStage07, nStage01, nStage02, nStartMonth);
    int32_t FIELDS(nStage08, nStage09, nStartYear);
};

RECORD(gInfo_CheckPatchTime) {
    int32_t FIELDS(nPatchTime, nIdx);
    Text FIELD(szComment);
};

// Has a start date alone, while gInfo_WeeklyAchievementInfo has an end date too.
RECORD(gInfo_DailyAchievementInfo) {
    int32_t FIELDS(nDailyAchievementInfozIdx, nStart_Day, nStart_Month, nStart_Year, nIsApply, nIdx);
};

RECORD(gInfo_WeeklyAchievementInfo) {
    int32_t FIELDS(nStart_Day, nStart_Month, nStart_Year, nEnd_Year, nWeeklyAchievementInfozIdx, nEnd_Month, nIsApply);
    int32_t FIELDS(nIdx, nEnd_Day);
};

RECORD(gInfo_ShopInfo) {
    int32_t FIELD(nIdx);
    Text FIELD(sz_Desc);
    int32_t FIELD(nRaidInfoIdx);
};

// The same columns as gInfo_ShopInfo, yet a separate class with its own sheet.
RECORD(gInfo_GachaInfo) {
    int32_t FIELD(nIdx);
    Text FIELD(sz_Desc);
    int32_t FIELD(nRaidInfoIdx);
};

// A span between two full dates, each down to the second.
RECORD(gInfo_RaidInfo) {
    int32_t FIELDS(nStart_Hour, nStart_Day);
    Text FIELD(sz_Desc);
    int32_t FIELDS(nEnd_Second, nStart_Second, nEnd_Minute, nStart_Month, nStart_Year, nStart_Minute, nEnd_Year);
    int32_t FIELDS(nEnd_Hour, nEnd_Month, nIdx, nEnd_Day, nRaidInfoIdx);
};

// Hours and minutes without a date: the row alone does not tell on which day it holds.
RECORD(gInfo_RVRInfo) { int32_t FIELDS(nStart_Hour, nIdx, nEnd_Hour, nEnd_Minute, nStart_Minute); };

// Times of day down to the second. In place of a date there are nDayWeek and nRepeatDay.
RECORD(gInfo_SpecialMissionInfo) {
    int32_t FIELDS(nStart_Hour, nStart_Minute, nDayWeek, nEnd_Second, nStart_Second, nEnd_Minute, nMissionType);
    int32_t FIELDS(nEnd_Hour, nRepeatDay);
    Text FIELD(szDesc);
    int32_t FIELDS(nIdx, nStageNum);
};

}
