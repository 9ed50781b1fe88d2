/*
 * Lists the messages of item_messages.h for the record tables and holds no other logic. The header
 * only forward-declares the records that its messages point to, so items.h and equipment.h are
 * included here, ahead of the tables. Each message declared in that header has its entry in one of
 * these lines, and a new one needs the same.
 */
#include "item_messages.h"
#include "core/record_tables.h"
#include "equipment.h"
#include "items.h"

namespace _Preset {

RECORD_TABLES(SM_K7_Msg_ItemRefresh, SM_K7_Req_InventoryExtend, SM_K7_Req_SkillUpgrade, SM_K7_Req_SkillEquip);
RECORD_TABLES(CM_K7_Req_InventoryExtend, CM_K7_Req_SkillUpgrade, CM_K7_Req_SkillEquip, CM_K7_Req_SkillInit);
RECORD_TABLES(SM_K7_Req_SkillInit, CM_K7_Req_ItemList, SM_K7_Req_ItemList, CM_K7_Req_ItemEquip, SM_K7_Req_ItemEquip);
RECORD_TABLES(CM_K7_Req_ItemSell, SM_K7_Req_ItemSell, CM_K7_Req_SpecialItemUse, SM_K7_Req_SpecialItemUse);
RECORD_TABLES(SM_K7_Msg_BoxItemOpen, CM_K7_Req_ItemUpgrade, SM_K7_Req_ItemUpgrade, CM_K7_Req_ItemBuildUp);
RECORD_TABLES(SM_K7_Req_ItemBuildUp, CM_K7_Req_ItemSubOptUpgrade, SM_K7_Req_ItemSubOptUpgrade);
RECORD_TABLES(CM_K7_Req_ItemSubOptRenew, SM_K7_Req_ItemSubOptRenew, CM_K7_Req_PlaneEquip, SM_K7_Req_PlaneEquip);
RECORD_TABLES(CM_K7_Req_PlaneRemodel, SM_K7_Req_PlaneRemodel, CM_K7_Req_PlaneRemodelReset, SM_K7_Req_PlaneRemodelReset);
RECORD_TABLES(CM_K7_Req_PlaneTreeMake, SM_K7_Req_PlaneTreeMake, CM_K7_Req_PlaneTreeInit, SM_K7_Req_PlaneTreeInit);
RECORD_TABLES(CM_K7_Req_TacticianUpgrade, SM_K7_Req_TacticianUpgrade, CM_K7_Req_TacticianEquip);
RECORD_TABLES(SM_K7_Req_TacticianEquip, CM_K7_Req_MedalEquip, SM_K7_Req_MedalEquip, CM_K7_Req_UserMedalList);
RECORD_TABLES(SM_K7_Req_UserMedalList);
}
