/*
 * Names the records of events.h for RECORD_TABLES, among them the common gInfo_EventBaseInfo, the
 * events that build on it, and the older records that spell out their own dates.
 */
#include "events.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(gInfo_EventBaseInfo, gInfo_BoostEventInfo, gInfo_AttendEventInfo, gInfo_AttendEventRewardInfo);
RECORD_TABLES(After_gInfo_AttendEventRewardInfoz, gInfo_ShopEventInfo, gInfo_PatchNoteEventInfo, gInfo_TriggerPopUp);
RECORD_TABLES(gInfo_EventInfo, gInfo_LoginEventInfo, gInfo_LoginFristCome, gInfo_Noti, gInfo_ChallengeInfo);
RECORD_TABLES(gInfo_CheckPatchTime, gInfo_DailyAchievementInfo, gInfo_WeeklyAchievementInfo, gInfo_ShopInfo);
RECORD_TABLES(gInfo_GachaInfo, gInfo_RaidInfo, gInfo_RVRInfo, gInfo_SpecialMissionInfo);

}
