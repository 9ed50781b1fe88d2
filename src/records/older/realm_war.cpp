/*
 * Hands the realm war records to RECORD_TABLES and writes the node list messages as text.
 */
#include "realm_war.h"
#include "core/older_enums.h"
#include "core/record_tables.h"
#include "core/text.h"
#include "records/battle_room.h"
#include "records/pilot.h"

namespace _Preset {

RECORD_TABLES(_RVRNode, _RVRBonusStat, _RVRScore, CM_K7_Req_RVRNodeList, SM_K7_Req_RVRNodeList, CM_K7_Req_RVREnter);
RECORD_TABLES(SM_K7_Req_RVREnter, SM_K7_Msg_RVRNodeRefresh, CM_K7_Req_RVRNodeBattleInfo, SM_K7_Req_RVRNodeBattleInfo);
RECORD_TABLES(SM_K7_Msg_RVRNoti);

std::string CM_K7_Req_RVRNodeList::ToString() const { return Format("CM_K7_Req_RVRNodeList\nCMD : {0}\n", CMD()); }

std::string SM_K7_Req_RVRNodeList::ToString() const {
    auto text = Format("SM_K7_Req_RVRNodeList\nCMD : {0}\n", CMD());
    // Empty pointers in the list are skipped, so there can be fewer lines than entries; an empty
    // list leaves just the name and number.
    for (auto& node : rvrNodeList)
        if (node) text += Format("> {0} : {1}, {2}\n", node->nIdx, node->nOwnerNation, node->nState);
    return text;
}
}
