#include "events.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(After_gInfo_AttendEventRewardInfoz, gInfo_TriggerPopUp, gInfo_WeeklyAchievementInfo);
RECORD_TABLES(gInfo_EventBaseInfo, gInfo_AttendEventInfo, gInfo_AttendEventRewardInfo, gInfo_BoostEventInfo);
RECORD_TABLES(gInfo_ChallengeInfo, gInfo_CheckPatchTime, gInfo_ShopEventInfo, gInfo_EventInfo, gInfo_LoginEventInfo);
RECORD_TABLES(gInfo_LoginFristCome, gInfo_Noti, gInfo_DailyAchievementInfo, gInfo_PatchNoteEventInfo, gInfo_ShopInfo);
RECORD_TABLES(gInfo_GachaInfo, gInfo_RaidInfo, gInfo_RVRInfo, gInfo_SpecialMissionInfo);

}
