/*
 * Hands the town's records to RECORD_TABLES: walking, the balloon, stalls and taxes. Boosts, items
 * and players are only forward-declared in town.h, so their headers are included here first.
 */
#include "town.h"
#include "core/record_tables.h"
#include "records/events.h"
#include "records/items.h"
#include "records/pilot.h"

namespace _Preset {

// Helper records such as _TownPos are listed along with the messages that contain them. Every type
// town.h defines stands in these lists once, in the header's order, so a new one belongs here as
// well.
RECORD_TABLES(_TownInfo, _TownPos, _TownPosWithPilotIdx, _TownPCInfo, CM_K7_Req_TownEnter, SM_K7_Req_TownEnter);
RECORD_TABLES(CM_K7_Req_TownMove, SM_K7_Req_TownMove, CM_K7_Req_TownExit, SM_K7_Req_TownExit, CM_K7_Msg_TownUserChange);
RECORD_TABLES(SM_K7_Msg_TownUserChange, CM_K7_Msg_TownPosSync, SM_K7_Msg_TownPosSync, CM_K7_Req_TownList);
RECORD_TABLES(SM_K7_Req_TownList, CM_K7_Req_TownChange, SM_K7_Req_TownChange, CM_K7_Req_TownChangeDisconnect);
RECORD_TABLES(SM_K7_Req_TownChangeDisconnect, _GloryBallonDonateRank, _GloryBallonDonateData);
RECORD_TABLES(CM_K7_Req_GloryBallonDonation, SM_K7_Req_GloryBallonDonation, CM_K7_Req_GloryBallonData);
RECORD_TABLES(SM_K7_Req_GloryBallonData, SM_K7_Msg_GloryBalloonState, SM_K7_Msg_GloryBallonEventSync);
RECORD_TABLES(_UserShopItemRegist, _UserShopItem, _UserShopInfo, CM_K7_Req_UserShopRegist, SM_K7_Req_UserShopRegist);
RECORD_TABLES(CM_K7_Req_UserShopClose, SM_K7_Req_UserShopClose, CM_K7_Req_UserShopView, SM_K7_Req_UserShopView);
RECORD_TABLES(CM_K7_Req_UserShopViewClose, CM_K7_Req_UserShopBuy, SM_K7_Req_UserShopBuy, CM_K7_Req_TaxInfo);
RECORD_TABLES(SM_K7_Req_TaxInfo);
}
