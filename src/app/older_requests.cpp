/*
 * Packs the arguments of a call into a message and hands it to Send. Messages with fields are
 * written as pairs of a member pointer and its value, and the pointers carry the message's type;
 * messages without fields are named as a template argument. Saving and loading go through
 * SendLogin, which adds the login. A few calls also keep a number in K7DAziMgr, reset local state
 * or look up a table row, and send nothing if that row is missing. No function returns a result or
 * waits for one.
 */
#include "older_requests.h"
#include "core/older_enums.h"
#include "k7dazi_mgr.h"
#include "msg_mgr.h"
#include "records/account_messages.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/event_messages.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "records/older/friends.h"
#include "records/older/guild_messages.h"
#include "records/older/profile_messages.h"
#include "records/older/quests.h"
#include "records/older/realm_war.h"
#include "records/older/town.h"
#include "records/post.h"
#include "records/shop_messages.h"
#include "sending.h"
#include "tables/realm_war.h"
#include "tables/shop.h"

namespace KVR7 {

// M is an empty message passed only for its type. The caller's own fields come in pairs after the
// three login fields, and may be left out altogether.
static void SendLogin(auto M, const auto&... more) {
    using Msg = decltype(M);
    // The channel, app and login key live in _MsgMgr, so without it nothing is sent and the caller
    // isn't told.
    if (auto* p = _MsgMgr::Instance())
        Send(&Msg::strChannelName, p->m_szChannelName, &Msg::strAppName, p->m_szAppName, &Msg::strLoginKey,
             p->m_szUserID, more...);
}
void OlderRequests::Send_CM_K7_Local_Save(const Text& szTitle, const Text& szData) {
    using M = CM_K7_Local_Save;
    SendLogin(M(), &M::strTitle, szTitle, &M::strData, szData);
}
void OlderRequests::Send_CM_K7_Local_Load(int64_t n) { SendLogin(CM_K7_Local_Load(), &CM_K7_Local_Load::nDBIdx, n); }
// With no fields of its own the message still carries the login, which is why it doesn't use the
// plain form of Send.
void OlderRequests::Send_CM_K7_Local_LoadList() { SendLogin(CM_K7_Local_LoadList()); }

void OlderRequests::ReqItemList() { Send<CM_K7_Req_ItemList>(); }
void OlderRequests::ReqItemEquip(int64_t n, ITEM_EQUIPPOS pos) {
    using M = CM_K7_Req_ItemEquip;
    Send(&M::nItemDBIdx, n, &M::nEquipPos, pos);
}
void OlderRequests::ReqItemUpgrade(int64_t n, int32_t nProtect, int32_t nStabilizer) {
    using M = CM_K7_Req_ItemUpgrade;
    Send(&M::nItemDBIdx, n, &M::nUseProtectItemCnt, nProtect, &M::nUseStabilizerItemCnt, nStabilizer);
}
void OlderRequests::ReqItemSell(const List<int64_t>& l) {
    // With nothing to sell no message goes out.
    if (!l.empty()) Send(&CM_K7_Req_ItemSell::listSellItemDBIdxz, l);
}
void OlderRequests::ReqEquipDropItem(int64_t n, ITEM_EQUIPPOS pos) {
    using M = CM_K7_Req_EquipDropItem;
    Send(&M::nItemDBIdx, n, &M::nEquipPos, pos);
}
void OlderRequests::ReqSpecialItemUse(int64_t n) { Send(&CM_K7_Req_SpecialItemUse::nDBIdx, n); }
void OlderRequests::ReqAutoPremium(bool b) { Send(&CM_K7_Req_AutoPremium::bIsUseItem, b); }
void OlderRequests::ReqPlaneEquip(int64_t n) { Send(&CM_K7_Req_PlaneEquip::nDBIdx, n); }
void OlderRequests::ReqPlaneRemodel(int64_t n, int32_t nSlot) {
    using M = CM_K7_Req_PlaneRemodel;
    Send(&M::nDBIdx, n, &M::nRemodelSlotIdx, nSlot);
}
void OlderRequests::ReqPlaneRemodelReset(int64_t n, int32_t nSlot, bool b) {
    using M = CM_K7_Req_PlaneRemodelReset;
    Send(&M::nDBIdx, n, &M::nSlotIdx, nSlot, &M::bIsUseItem, b);
}
// Slot -1 stands for all slots here, and the use of an item is fixed to true.
void OlderRequests::ReqPlaneRemodelResetAll(int64_t n) { ReqPlaneRemodelReset(n, -1, true); }
void OlderRequests::ReqPlaneTreeMake(int32_t n) { Send(&CM_K7_Req_PlaneTreeMake::nPlaneInfoIdx, n); }
void OlderRequests::ReqPlaneTreeInit(PLANE_TREE_TAB nTab, bool b) {
    using M = CM_K7_Req_PlaneTreeInit;
    Send(&M::nTreeTab, nTab, &M::bIsUseItem, b);
}
void OlderRequests::ReqSkillInit(SKILL_TAB_TYPE nTab, bool b) {
    using M = CM_K7_Req_SkillInit;
    Send(&M::nSkillTapType, nTab, &M::bIsUseItem, b);
}
void OlderRequests::ReqTacticianUpgrade(int64_t n) { Send(&CM_K7_Req_TacticianUpgrade::nTacticianDBIdx, n); }
void OlderRequests::ReqTicticianEquip(int64_t n, ITEM_EQUIPPOS pos) {
    using M = CM_K7_Req_TacticianEquip;
    Send(&M::nTacticianDBIdx, n, &M::nEquipPos, pos);
}
void OlderRequests::ReqMedalEquip(int32_t n, ITEM_EQUIPPOS pos) {
    using M = CM_K7_Req_MedalEquip;
    Send(&M::nInfoIdx, n, &M::nEquipPos, pos);
}
void OlderRequests::ReqHeadquartersRewardList() { Send<CM_K7_Req_HeadquartersRewardList>(); }
void OlderRequests::ReqHeadquartersRewardRecv() { Send<CM_K7_Req_HeadquartersRewardRecv>(); }
void OlderRequests::ReqHeadquartersUpgrade(int32_t n) { Send(&CM_K7_Req_HeadquartersUpgrade::nUpgrade, n); }

void OlderRequests::ReqMissionClearInfo() { Send<CM_K7_Req_MissionClearInfo>(); }
void OlderRequests::ReqRaidStart(const Text& s, bool b) {
    using M = CM_K7_Req_RaidStart;
    Send(&M::szClassifiedMissionIdx, s, &M::bIsSoloPlay, b);
}
void OlderRequests::ReqChallengePlayState() { Send<CM_K7_Req_ChallengePlayState>(); }
void OlderRequests::ReqChallengeReset(int32_t n) { Send(&CM_K7_Req_ChallengeReset::nChallengeIdx, n); }
void OlderRequests::ReqChallengeStart(int32_t n, int32_t nStage, bool b) {
    using M = CM_K7_Req_ChallengeStart;
    // Kept before the message is sent, so the number is already in place for whatever reads it
    // afterwards.
    K7DAziMgr::nChallengeIdx(n);
    Send(&M::nChallengeIdx, n, &M::nStage, nStage, &M::bIsSoloPlay, b);
}
void OlderRequests::ReqPVPRoomList(bool b) {
    using M = CM_K7_Req_PVPRoomList;
    // The lambda ignores what Ask hands it. The time of the list is read inside, when the lambda
    // runs, and pData() has to be there by then.
    Ask([&](auto&) { Send(&M::nBaseUpdateTime, K7DAziMgr::pData()->pvplistdata.nBaseUpdateTime, &M::bIsView, b); });
}
void OlderRequests::ReqPVPRoomEnter(int32_t n) {
    // The solo flag may still be set from an earlier mission, so it is cleared before the room is
    // asked for.
    Ask([&](auto& r) { r.m_bIsMissionSoloPlay = false; });
    Send(&CM_K7_Req_PVPEnter::nRoomIdx, n);
}
void OlderRequests::ReqRVRNodeList(bool b) {
    using M = CM_K7_Req_RVRNodeList;
    // Works like ReqPVPRoomList, but with the time kept for this list: the two are updated apart,
    // and mixing their times would ask from the wrong moment.
    Ask([&](auto&) { Send(&M::nBaseUpdateTime, K7DAziMgr::pData()->rvrlistdata.nBaseUpdateTime, &M::bIsView, b); });
}
void OlderRequests::ReqRVRNodeBattleInfo(int32_t n) { Send(&CM_K7_Req_RVRNodeBattleInfo::nNodeIdx, n); }
void OlderRequests::ReqRVREnter(int32_t n) {
    using M = CM_K7_Req_RVREnter;
    // Stored even when the node turns out to have no row below and no request follows.
    K7DAziMgr::nRVRIdx(n);
    // The row supplies both parts of the room's name, padded to two digits: a war type of 3 and a
    // base war type of 12 give "RVR-00-03-12".
    if (auto* node = K7DAziMgr::GetInfozData<RVRNodeInfo>("RVRNodeInfo", n))
        Send(&M::szClassfiedIdx, Format("RVR-00-{0:D2}-{1:D2}", node->nWarType, node->nBaseWarType), &M::nNodeIdx, n);
}
void OlderRequests::ReqBattleServerAuth(const _BattleServerConnInfo& i) {
    using M = CM_K7_Req_BattleServerAuth;
    // The pilot number is the player's own, taken from K7DAziMgr; the other fields are copied from
    // the connection info unchanged.
    Send(&M::nPilotIdx, K7DAziMgr::GetMyPilotIdx(), &M::szRoom_id, i.szRoom_id, &M::szClassfiedIdx, i.szClassfiedIdx,
         &M::nBattleType, i.nBattleType, &M::bIsSoloPlay, i.bIsSoloPlay, &M::bIsNewRoom, i.bIsNewRoom);
}
void OlderRequests::ReqAcceptInvite(BATTLE_TYPE nType, const Text& szRoom) {
    using M = CM_K7_Req_AcceptInvite;
    Send(&M::nBattleType, nType, &M::szRoom_id, szRoom);
}
void OlderRequests::ReqQuestMyList() { Send<CM_K7_Req_QuestMyList>(); }
// The quest lists in the player's data are not touched here, so GetQuestList gives the same order
// after this call as before it.
void OlderRequests::ReqQuestRecv(int32_t n) { Send(&CM_K7_Req_QuestRecv::nQuestIdx, n); }
void OlderRequests::ReqQuestClose(int32_t n) { Send(&CM_K7_Req_QuestClose::nQuestIdx, n); }
void OlderRequests::ReqQuestReward(int32_t n) { Send(&CM_K7_Req_QuestReward::nQuestIdx, n); }

void OlderRequests::ReqFleetList(int32_t n) {
    using M = CM_K7_Req_FleetList;
    // This request has no search word to pass on, so the field is filled with an empty one.
    Send(&M::nPage, n, &M::szKeyword, "");
}
void OlderRequests::ReqFleetMake(const Text& szName, const Text& szInfo, int32_t nMark, int32_t nAuto) {
    using M = CM_K7_Req_FleetMake;
    Send(&M::szName, szName, &M::szInfo, szInfo, &M::nMarkIdx, nMark, &M::nIsAutoJoin, nAuto);
}
void OlderRequests::ReqFleetJoin(int64_t n) { Send(&CM_K7_Req_FleetJoin::nFleetIdx, n); }
void OlderRequests::ReqFleetMemberList(int64_t n) { Send(&CM_K7_Req_FleetMemberList::nFleetIdx, n); }
void OlderRequests::ReqFleetInfo(int64_t n) { Send(&CM_K7_Req_FleetInfo::nFleetIdx, n); }
void OlderRequests::ReqFleetInfoEdit(const Text& szGreeting, const Text& szNotice, int32_t nMark, int32_t nAuto) {
    using M = CM_K7_Req_FleetInfoEdit;
    // All four values go out every time and nothing marks which one changed, so a caller who edits
    // one passes the present values of the others.
    Send(&M::szGreeting, szGreeting, &M::szNotice, szNotice, &M::nMarkIdx, nMark, &M::nIsAutoJoin, nAuto);
}
void OlderRequests::ReqFleetMemberTypeSet(int64_t n, FLEET_MEMBERTYPE nType) {
    using M = CM_K7_Req_FleetMemberTypeSet;
    Send(&M::nPilotIdx, n, &M::nMemberType, nType);
}
// Only asks: unlike ReqFormationLeave it clears no local data.
void OlderRequests::ReqFleetLeave() { Send<CM_K7_Req_FleetLeave>(); }
void OlderRequests::ReqFleetSupplyList() { Send<CM_K7_Req_FleetSupplyList>(); }
void OlderRequests::ReqFleetSupplyRecv(bool b) { Send(&CM_K7_Req_FleetSupplyRecv::bIsVipSupply, b); }
void OlderRequests::ReqFleetLevelUp() { Send<CM_K7_Req_FleetLevelUp>(); }
void OlderRequests::ReqFleetMonthlyFee() { Send<CM_K7_Req_FleetMonthlyFee>(); }
void OlderRequests::ReqFleetSkillUpgrade(int32_t n) { Send(&CM_K7_Req_FleetSkillUpgrade::nSkillInfoIdx, n); }
void OlderRequests::ReqFleetSkillEquip(int32_t n) { Send(&CM_K7_Req_FleetSkillEquip::nFleetSkillInfoIdx, n); }
void OlderRequests::ReqFleetWarNodeOwner(bool b) { Send(&CM_K7_Req_FleetWarNodeOwner::bIsOpen, b); }
void OlderRequests::ReqFleetWarRequest(int32_t n) { Send(&CM_K7_Req_FleetWarRequest::nFleetWarNodeIdx, n); }
void OlderRequests::ReqFleetWarAccept(int32_t n) { Send(&CM_K7_Req_FleetWarAccept::nFleetWarNodeIdx, n); }
void OlderRequests::ReqFleetWarEnter(int32_t n) { Send(&CM_K7_Req_FleetWarEnter::nFleetWarNodeIdx, n); }

void OlderRequests::ReqFriendList() { Send<CM_K7_Req_FriendList>(); }
// Does not put the pilot in the follow list; that is done apart, through K7DAziMgr.
void OlderRequests::ReqFriendFollow(int64_t n) { Send(&CM_K7_Req_FriendFollow::nFollowPilotIdx, n); }
void OlderRequests::ReqFriendFollowEnd(int64_t n) { Send(&CM_K7_Req_FriendFollowEnd::nFollowEndPilotIdx, n); }
void OlderRequests::ReqFriendSearch(const Text& s) { Send(&CM_K7_Req_FriendSearch::szSearchNickName, s); }
// Leaves the friend's nLastFuelSendEpoch alone. K7DAziMgr::SetFriendFuelSendTime sets it and has
// to be called separately.
void OlderRequests::ReqFriendFuelSend(int64_t n) { Send(&CM_K7_Req_FriendFuelSend::nToPilotIdx, n); }
void OlderRequests::ReqRecommendFriend() { Send<CM_K7_Req_RecommendFriend>(); }
void OlderRequests::ReqGiftSend(int64_t nTo, const Text& s, int64_t nItem, int32_t nCnt) {
    using M = CM_K7_Req_GiftSend;
    Send(&M::nToPilotIdx, nTo, &M::szMessage, s, &M::nItemDBIdx, nItem, &M::nCnt, nCnt);
}
void OlderRequests::ReqWhisper(const Text& s, const Text& szTo, int64_t nTo, int32_t nNation) {
    using M = CM_K7_Req_Whisper;
    // -1 means that the caller knows only the name, which is then looked up in the chat data.
    // Without chat data the -1 goes out as it is, next to the name; any other number is left
    // alone.
    if (auto* pChat = K7DAziMgr::pChattingData(); pChat && nTo == -1) nTo = pChat->GetPilotIdx(szTo);
    Send(&M::szChat, s, &M::szToNickName, szTo, &M::nToPilotIdx, nTo, &M::nToNationCode, nNation);
}
void OlderRequests::ReqPostBoxDrop(int64_t n) { Send(&CM_K7_Req_PostBoxDrop::nPostIdx, n); }
void OlderRequests::ReqFormationInvite(const _PCSimpleInfo& pc) {
    // The message holds the smaller record, so one is built from the simple info for this request.
    Send(&CM_K7_Req_FormationInvite::ToPCInfo, Make<_MicroPCInfo>(pc));
}
void OlderRequests::ReqFormationInviteAccept(int64_t n, int64_t nFrom) {
    using M = CM_K7_Req_FormationInviteAccept;
    Send(&M::nFormationIdx, n, &M::nFromPilotIdx, nFrom);
}
void OlderRequests::ReqFormationLeave() {
    Send<CM_K7_Req_FormationLeave>();
    // Comes after sending and doesn't depend on it. Assigning an empty value resets every field of
    // the formation at once, and is skipped while there is no data.
    if (auto* pData = K7DAziMgr::pData()) pData->formationdata = {};
}
void OlderRequests::ReqUserSimplePCInfo(int64_t n) { Send(&CM_K7_Req_UserSimpleInfo::nPilotIdx, n); }
void OlderRequests::ReqUserWarRecord(int64_t n) { Send(&CM_K7_Req_UserWarRecord::nPilotIdx, n); }
void OlderRequests::ReqUserMedalList(int64_t n) { Send(&CM_K7_Req_UserMedalList::nPilotIdx, n); }
void OlderRequests::ReqTotalRanking(RANKING_TAB nTab, int32_t nPage) {
    using M = CM_K7_Req_TotalRanking;
    Send(&M::nRankingTab, nTab, &M::nPage, nPage);
}

void OlderRequests::ReqTownList() { Send<CM_K7_Req_TownList>(); }
// Builds no message itself: Ask is given the member function of Request together with the town.
void OlderRequests::ReqTownChange(const _TownInfo& i) { Ask(&Request::ReqTownChange, i); }
void OlderRequests::ReqTownEnter(bool b) { Send(&CM_K7_Req_TownEnter::bIsPublicTown, b); }
void OlderRequests::ReqTownExit() { Send<CM_K7_Req_TownExit>(); }
void OlderRequests::ReqTownMove(int32_t nX, int32_t nY) {
    auto pos = Make<_TownPos>();
    // The message has 16 bits for each coordinate, so both must lie between -32768 and 32767. An x
    // of 40000 would arrive as -25536.
    pos->x = static_cast<int16_t>(nX);
    pos->y = static_cast<int16_t>(nY);
    Send(&CM_K7_Req_TownMove::pos, pos);
}
void OlderRequests::ReqGloryBallonData() { Send<CM_K7_Req_GloryBallonData>(); }
void OlderRequests::ReqGloryBallonDonation(int64_t n, bool b) {
    using M = CM_K7_Req_GloryBallonDonation;
    // Zero and negative amounts are dropped without a word, also when the donation comes from a
    // movie.
    if (n > 0) Send(&M::nDonationGhem, n, &M::bIsMovieADDonation, b);
}
void OlderRequests::ReqUserShopRegist(const Text& s, const List<Ptr<_UserShopItemRegist>>& l) {
    using M = CM_K7_Req_UserShopRegist;
    // Sent as given: an empty list goes out too, unlike in ReqItemSell.
    Send(&M::szShopName, s, &M::listItemRegistz, l);
}
void OlderRequests::ReqUserShopClose() { Send<CM_K7_Req_UserShopClose>(); }
void OlderRequests::ReqUserShopView(int64_t n) { Send(&CM_K7_Req_UserShopView::nPilotIdx, n); }
// Names the shop's owner, while the overload without a number sends ReqUserShopClose instead.
void OlderRequests::ReqUserShopViewClose(int64_t n) { Send(&CM_K7_Req_UserShopViewClose::nPilotIdx, n); }
void OlderRequests::ReqUserShopBuy(int64_t nShop, int64_t nPilot, int64_t nItem, int64_t nPrice) {
    using M = CM_K7_Req_UserShopBuy;
    // The price is the caller's and is not compared here with the goods that K7DAziMgr holds.
    Send(&M::nShopUID, nShop, &M::nPilotIdx, nPilot, &M::nBuyItemDBIdx, nItem, &M::nPrice, nPrice);
}
void OlderRequests::ReqTaxInfo() { Send<CM_K7_Req_TaxInfo>(); }

void OlderRequests::ReqSaleEventList() { Send<CM_K7_Req_SaleEventList>(); }
void OlderRequests::ReqExchangeEventReward(int64_t n, int32_t nReward) {
    using M = CM_K7_Req_ExchangeEventReward;
    Send(&M::nEventIdx, n, &M::nRewardIdx, nReward);
}
void OlderRequests::ReqAttendEventReward(int64_t n) {
    using M = CM_K7_Req_AttendEventReward;
    // The local time is read at the moment of the call, so the caller passes only the event.
    Send(&M::nEventIdx, n, &M::nLocalTimeEpoch, _Preset::Global::NowLocalEpoch());
}
void OlderRequests::ReqIdleRewardStep() { Send<CM_K7_Req_IdleRewardStep>(); }
void OlderRequests::ReqLinkShareReward() { Send<CM_K7_Req_LinkShareReward>(); }
void OlderRequests::ReqIAPGhem(int32_t n) { Send(&CM_K7_Req_IAPGhem::nIAPGhemInfoIdx, n); }
void OlderRequests::ReqSteamPurchase(int32_t n, IAP_SHEET nSheet) {
    using M = CM_K7_Req_SteamPurchase;
    // Any sheet but GHEM is looked up as cash. The row is needed for its description and price,
    // which go out as texts and not as row numbers; without a row nothing is sent.
    if (auto* product = nSheet == IAP_SHEET::GHEM ? Infoz<IAP4GhemInfo>(n) : Infoz<IAP4CashInfo>(n))
        Send(&M::nIAPInfoIdx, n, &M::nIAPSheetType, nSheet, &M::szItemDesc, LangString(product->nIAPDescIdx),
             &M::szPrice, LangString(product->nPriceStringIdx));
}
void OlderRequests::ReqIAP_Steam(uint64_t n) {
    using M = CM_K7_Req_IAP;
    _IAPReceiptSteam receipt;
    // The order number travels as decimal text, so 123 becomes "123", and the receipt around it as
    // JSON.
    receipt.Payload = std::to_string(n);
    // This call knows only the order and not the product, so the product number is -1; the sheet
    // is always cash.
    Send(&M::szReceipt, record::ToJson(receipt), &M::nIAPInfoIdx, -1, &M::nStore, IAP_STORE::STEAM, &M::nIAPSheetType,
         IAP_SHEET::CASH);
}
}
