#include "item_messages.h"
#include "core/record_tables.h"
#include "equipment.h"
#include "items.h"

namespace _Preset {

RECORD_TABLES(CM_K7_Req_ItemList, SM_K7_Req_ItemList, SM_K7_Msg_ItemRefresh, CM_K7_Req_ItemEquip);
RECORD_TABLES(SM_K7_Req_ItemEquip, CM_K7_Req_ItemSell, SM_K7_Req_ItemSell, CM_K7_Req_InventoryExtend);
RECORD_TABLES(SM_K7_Req_InventoryExtend, CM_K7_Req_SpecialItemUse, SM_K7_Req_SpecialItemUse, SM_K7_Msg_BoxItemOpen);
RECORD_TABLES(CM_K7_Req_ItemUpgrade, SM_K7_Req_ItemUpgrade, CM_K7_Req_ItemBuildUp, SM_K7_Req_ItemBuildUp);
RECORD_TABLES(CM_K7_Req_ItemSubOptUpgrade, SM_K7_Req_ItemSubOptUpgrade, CM_K7_Req_ItemSubOptRenew);
RECORD_TABLES(SM_K7_Req_ItemSubOptRenew, CM_K7_Req_PlaneEquip, SM_K7_Req_PlaneEquip, CM_K7_Req_PlaneRemodel);
RECORD_TABLES(SM_K7_Req_PlaneRemodel, CM_K7_Req_PlaneRemodelReset, SM_K7_Req_PlaneRemodelReset);
RECORD_TABLES(CM_K7_Req_PlaneTreeMake, SM_K7_Req_PlaneTreeMake, CM_K7_Req_PlaneTreeInit, SM_K7_Req_PlaneTreeInit);
RECORD_TABLES(CM_K7_Req_SkillUpgrade, SM_K7_Req_SkillUpgrade, CM_K7_Req_SkillEquip, SM_K7_Req_SkillEquip);
RECORD_TABLES(CM_K7_Req_SkillInit, SM_K7_Req_SkillInit, CM_K7_Req_TacticianUpgrade, SM_K7_Req_TacticianUpgrade);
RECORD_TABLES(CM_K7_Req_TacticianEquip, SM_K7_Req_TacticianEquip, CM_K7_Req_MedalEquip, SM_K7_Req_MedalEquip);
RECORD_TABLES(CM_K7_Req_UserMedalList, SM_K7_Req_UserMedalList);

}
