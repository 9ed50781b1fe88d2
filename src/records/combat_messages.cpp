/*
 * Lists the messages of combat_messages.h for RECORD_TABLES, in groups that follow the header's
 * order. The header only forward-declares the records that its messages point to, so the includes
 * here bring in their definitions before the tables are made.
 */
#include "combat_messages.h"
#include "battle_participants.h"
#include "battle_results.h"
#include "battle_room.h"
#include "core/record_tables.h"
#include "equipment.h"
#include "hits.h"
#include "items.h"
#include "older/quests.h"

namespace _Preset {

RECORD_TABLES(CM_K7_Req_Hit, SM_K7_Req_Hit, SM_VD_Msg_NpcDie, SM_K7_Msg_Heal, CM_K7_Req_Bump, SM_K7_Req_Bump);
RECORD_TABLES(CM_VD_Msg_MercenaryRespawn, SM_VD_Msg_MercenaryRespawn, CM_K7_Req_SkillUse, SM_K7_Req_SkillUse);
RECORD_TABLES(CM_K7_Msg_SkillEffectAdd, SM_K7_Msg_SkillEffectAdd, CM_K7_Msg_SkillEffectDel, SM_K7_Msg_SkillEffectDel);
RECORD_TABLES(SM_VD_Msg_RecommendEquipItem, SM_VD_Msg_PowerUp, CM_K7_Msg_ItemDropInfo, SM_K7_Msg_ItemDropInfo);
RECORD_TABLES(CM_K7_Req_LocalDropItem, SM_K7_Req_LocalDropItem, CM_K7_Req_DropItemCheck, CM_K7_Req_EquipDropItem);
RECORD_TABLES(SM_K7_Req_EquipDropItem, SM_K7_Msg_EquipDropItem, CM_K7_Req_LocalMissionEnd, SM_K7_Req_LocalMissionEnd);
RECORD_TABLES(CM_K7_Req_LocalQuestDoInfoUpdate, SM_K7_Req_LocalQuestDoInfoUpdate, CM_K7_Msg_MovingInfo);
RECORD_TABLES(CM_K7_Msg_NpcState, CM_K7_Req_NpcAIRange, CM_K7_Msg_NpcAIControl, SM_K7_Msg_NpcAIControl);
RECORD_TABLES(CM_K7_Req_AttackUser2NPC, SM_K7_Req_AttackUser2NPC, CM_K7_Req_AttackNPC2User, SM_K7_Req_AttackNPC2User);
// A message added to the header goes into one of these lists too. How the lists are split has no
// bearing on the message numbers, which stand in the MESSAGE lines.
RECORD_TABLES(CM_K7_Req_AttackNPC2NPC, SM_K7_Req_AttackNPC2NPC, CM_K7_Req_AttackUser2User, SM_K7_Req_AttackUser2User);

}
