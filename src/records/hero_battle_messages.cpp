/*
 * Enters the messages of stages, boss fights and notices in RECORD_TABLES. hero_messages.h
 * declares the same messages, but hero_messages.cpp leaves them out of its own lists, so their
 * entries are here and must not be repeated there.
 */
#include "hero_battle_messages.h"
#include "core/record_tables.h"
#include "events.h"
#include "hero_content.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(CM_VD_Req_StartBossWave, SM_VD_Msg_ReadyBossWave, CM_VD_Req_LocalBattleStageChange);
RECORD_TABLES(SM_VD_Msg_BattleStageChange, SM_VD_Msg_PlayerPositionChange, SM_VD_Msg_FieldBossStart);
RECORD_TABLES(SM_VD_Msg_BattleStageBossClear, CM_VD_Req_StartDungeon, SM_VD_Req_StartDungeon);
RECORD_TABLES(SM_VD_Msg_BossDungeonOpen, CM_VD_Req_StartBossDungeon, SM_VD_Req_StartBossDungeon, CM_VD_Req_ClosePVP);
RECORD_TABLES(SM_VD_Req_ClosePVP, CM_VD_Msg_BossDungeonLiveInfo, SM_VD_Msg_BossDungeonLiveInfo, CM_VD_Msg_LevelUp);
RECORD_TABLES(SM_VD_Msg_LevelUp, CM_VD_Msg_SkillSlotOpen, SM_VD_Msg_SkillSlotOpen, CM_VD_Msg_PotionUse);
RECORD_TABLES(SM_VD_Msg_PotionUse, SM_VD_Msg_SytemOpenNoti, SM_VD_Msg_MercenaryOpen, SM_VD_Msg_ScrollNotice);
RECORD_TABLES(SM_VD_Msg_RegularHourAlarm);

}
