/*
 * Sets up the record tables for everything about towns: the positions and players in them, the
 * balloon donations, the shops that players open, and the requests, answers and broadcasts that go
 * with these. It has no logic of its own; the message classes are declared in the header. The
 * names are spread over several lists, and each stands in just one of them.
 */
#include "town.h"
#include "core/record_tables.h"
#include "events.h"
#include "items.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(_TownInfo, _TownPos, _TownPosWithPilotIdx, _TownPCInfo, _GloryBallonDonateRank, _GloryBallonDonateData);
RECORD_TABLES(_UserShopItemRegist, _UserShopItem, _UserShopInfo, CM_K7_Req_TownEnter, SM_K7_Req_TownEnter);
RECORD_TABLES(CM_K7_Req_TownMove, SM_K7_Req_TownMove, CM_K7_Req_TownExit, SM_K7_Req_TownExit);
RECORD_TABLES(CM_K7_Msg_TownUserChange, SM_K7_Msg_TownUserChange, CM_K7_Msg_TownPosSync, SM_K7_Msg_TownPosSync);
RECORD_TABLES(CM_K7_Req_TownList, SM_K7_Req_TownList, CM_K7_Req_TownChange, SM_K7_Req_TownChange);
RECORD_TABLES(CM_K7_Req_TownChangeDisconnect, SM_K7_Req_TownChangeDisconnect, CM_K7_Req_GloryBallonDonation);
RECORD_TABLES(SM_K7_Req_GloryBallonDonation, CM_K7_Req_GloryBallonData, SM_K7_Req_GloryBallonData);
RECORD_TABLES(SM_K7_Msg_GloryBalloonState, SM_K7_Msg_GloryBallonEventSync, CM_K7_Req_UserShopRegist);
RECORD_TABLES(SM_K7_Req_UserShopRegist, CM_K7_Req_UserShopClose, SM_K7_Req_UserShopClose, CM_K7_Req_UserShopView);
RECORD_TABLES(SM_K7_Req_UserShopView, CM_K7_Req_UserShopViewClose, CM_K7_Req_UserShopBuy, SM_K7_Req_UserShopBuy);
RECORD_TABLES(CM_K7_Req_TaxInfo, SM_K7_Req_TaxInfo);

}
