// The town of the older game: players who walk about, the balloon that two sides fill with ghem, players' stalls,
// taxes.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Describes a town that players share. Entering returns everybody present with their places; from
// then on one message reports who came, left or changed, and another reports positions alone.
// Around this stand the donations to the balloon, the stalls with their goods, and the monthly
// tax. Most answers start with nErrCode, but not the one for a step.
struct _EventBoost;
struct _ItemInfo;
struct _PCSimpleInfo;

RECORD(_TownInfo) {
    int32_t FIELD(nTownNum, "tn");
    GAP(1);
    Text FIELD(szServerConnInfo, "ci");
    int32_t FIELD(nFullRatio, "r"); // per cent

    // Converted before dividing, as 75 / 100 in whole numbers would be 0 instead of 0.75.
    float fFullRatio() const { return float(nFullRatio) / 100; }
};
RECORD(_TownPos) {
    int16_t FIELDS(x, y);

    _TownPos() = default;
    // Takes 32 bits for the caller's convenience, but the values must lie between -32768 and
    // 32767. The casts don't clamp: 40000 would become -25536.
    _TownPos(int32_t nTheX, int32_t nTheY) : x(int16_t(nTheX)), y(int16_t(nTheY)) {}
};
RECORD(_TownPosWithPilotIdx) {
    int64_t FIELD(nPilotIdx);
    Ptr<_TownPos> FIELD(pos);

    // Needed beside the other constructor, which would otherwise leave the record without a
    // default one.
    _TownPosWithPilotIdx() = default;
    _TownPosWithPilotIdx(int64_t nThePilotIdx, const _TownPos& thePos) // keeps a copy: the player walks on
        : nPilotIdx(nThePilotIdx), pos(Make<_TownPos>(thePos)) {}
};
RECORD(_TownPCInfo) {
    Ptr<_PCSimpleInfo> FIELD(pcinfo);
    Ptr<_TownPos> FIELD(pos);
    Text FIELD(szShopName); // of the player's stall; the next two are what its sign shows
    Text FIELD(szShopMarkItemType);
    GAP(2);
    int32_t FIELD(nShopMarkItemGrade);
};

MESSAGE(CM_K7_Req_TownEnter, 810001) { bool FIELD(bIsPublicTown); };
MESSAGE(SM_K7_Req_TownEnter, 810002) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nTownIdx);
    List<Ptr<_TownPCInfo>> FIELD(listTownPC);
    Ptr<_TownPos> FIELD(myTownPos);
};
MESSAGE(CM_K7_Req_TownMove, 810003) { Ptr<_TownPos> FIELD(pos); };
// Names the pilot and has no error code, so it can describe the step of any player.
MESSAGE(SM_K7_Req_TownMove, 810004) {
    int64_t FIELD(nPilotIdx);
    Ptr<_TownPos> FIELD(pos);
};
MESSAGE(CM_K7_Req_TownExit, 810005){};
MESSAGE(SM_K7_Req_TownExit, 810006) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Msg_TownUserChange, 810007){};
MESSAGE(SM_K7_Msg_TownUserChange, 810008) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_TownPCInfo>> FIELD(listTownEnterPC);
    // Ids are enough for those who left; the other two lists need the full records to draw or
    // redraw a player.
    List<int64_t> FIELD(listTownExitPC);
    List<Ptr<_TownPCInfo>> FIELD(listTownChangePC);
};
MESSAGE(CM_K7_Msg_TownPosSync, 810009){};
MESSAGE(SM_K7_Msg_TownPosSync, 810010) {
    ERRCODE FIELD(nErrCode);
    // Only ids and positions, without the player data that _TownPCInfo carries, which keeps a
    // frequent update small.
    List<Ptr<_TownPosWithPilotIdx>> FIELD(listTownPosz);
};
MESSAGE(CM_K7_Req_TownList, 810011){};
MESSAGE(SM_K7_Req_TownList, 810012) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_TownInfo>> FIELD(townInfoz);
};
MESSAGE(CM_K7_Req_TownChange, 810013) {
    int32_t FIELD(nTownIdx);
    Text FIELDS(szChannelName, szAppName);
    // The name is written out because the mark record::Secret comes after it; keep the mark, since
    // this is a login key.
    Text FIELD(szLoginKey, "szLoginKey", record::Secret);
    int64_t FIELD(nFormationIdx);
};
MESSAGE(SM_K7_Req_TownChange, 810014) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_TownChangeDisconnect, 810015){};
MESSAGE(SM_K7_Req_TownChangeDisconnect, 810016) { ERRCODE FIELD(nErrCode); };

// The balloon.
RECORD(_GloryBallonDonateRank) {
    int64_t FIELD(nPilotIdx);
    Text FIELD(szNickName);
    // nNationCode is a plain number here and not a NATION, so it needs a cast before it is
    // compared with one.
    int32_t FIELDS(nLevel, nCountryCode, nNationCode, nRank);
    int64_t FIELD(nDonate);
};
RECORD(_GloryBallonDonateData) {
    int64_t FIELD(nTotalDonation);
    List<Ptr<_GloryBallonDonateRank>> FIELD(listDonateRankz);
};
MESSAGE(CM_K7_Req_GloryBallonDonation, 810051) {
    int64_t FIELD(nDonationGhem);
    bool FIELD(bIsMovieADDonation);
};
MESSAGE(SM_K7_Req_GloryBallonDonation, 810052) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nRemainGhem);
};
MESSAGE(CM_K7_Req_GloryBallonData, 810053){};
MESSAGE(SM_K7_Req_GloryBallonData, 810054) {
    ERRCODE FIELD(nErrCode);
    // The player's own standing is sent apart from the ranks, so it is known even to somebody who
    // isn't in them.
    int64_t FIELDS(nMyRank, nMyDonation);
    List<Ptr<_GloryBallonDonateData>> FIELD(donateDataz); // by NATION
};
MESSAGE(SM_K7_Msg_GloryBalloonState, 810056) {
    ERRCODE FIELD(nErrCode);
    // The two sides as named fields, while donateDataz above finds them by position.
    int64_t FIELDS(nAlliTotalDonation, nAxisTotalDonation);
};
MESSAGE(SM_K7_Msg_GloryBallonEventSync, 980008) {
    ERRCODE FIELD(nErrCode);
    Ptr<_EventBoost> FIELD(eventBoost);
};

// Stalls.
RECORD(_UserShopItemRegist) {
    // What the seller states: an item by its id, with price, slot and count. _UserShopItem is the
    // shown counterpart, with the whole item and a state.
    int64_t FIELDS(nItemDBIdx, nPrice);
    int32_t FIELDS(nSlotIdx, nSellCnt);
};
RECORD(_UserShopItem) {
    Ptr<_ItemInfo> FIELD(itemInfo);
    int64_t FIELD(nPrice);
    int32_t FIELDS(nSlotIdx, nSellCnt);
    ITEM_STATE FIELD(nState);
};
RECORD(_UserShopInfo) {
    int64_t FIELDS(nShopUID, nPilotIdx);
    Text FIELD(szShopName);
    // Keyed by a 64-bit id, so the item of a purchase is found without a search through the slots.
    Dict<int64_t, Ptr<_UserShopItem>> FIELD(sellItemz); // by item
    Text FIELD(szMarkItemType);
    int32_t FIELD(nMarkItemGrade);
};
MESSAGE(CM_K7_Req_UserShopRegist, 810061) {
    Text FIELD(szShopName);
    // No marks for the sign are sent; they appear only in the _UserShopInfo that comes back.
    List<Ptr<_UserShopItemRegist>> FIELD(listItemRegistz);
};
MESSAGE(SM_K7_Req_UserShopRegist, 810062) {
    ERRCODE FIELD(nErrCode);
    Ptr<_UserShopInfo> FIELD(userShopInfo);
};
MESSAGE(CM_K7_Req_UserShopClose, 810063){};
MESSAGE(SM_K7_Req_UserShopClose, 810064) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_UserShopView, 810065) { int64_t FIELD(nPilotIdx); };
MESSAGE(SM_K7_Req_UserShopView, 810066) {
    ERRCODE FIELD(nErrCode);
    Ptr<_UserShopInfo> FIELD(userShopInfo);
};
// Has no answer here, unlike the requests to open, close or view a stall.
MESSAGE(CM_K7_Req_UserShopViewClose, 810067) { int64_t FIELD(nPilotIdx); };
// Names the stall, its owner and the item, along with the price, so the request itself says what
// the buyer agreed to pay.
MESSAGE(CM_K7_Req_UserShopBuy, 810069) { int64_t FIELDS(nShopUID, nPilotIdx, nBuyItemDBIdx, nPrice); };
MESSAGE(SM_K7_Req_UserShopBuy, 810070) {
    ERRCODE FIELD(nErrCode);
    Ptr<_ItemInfo> FIELD(buyItemInfo);
};

// What the sides take from trade in a month.
MESSAGE(CM_K7_Req_TaxInfo, 811001) { int32_t FIELD(nYYMM); };
MESSAGE(SM_K7_Req_TaxInfo, 811002) {
    ERRCODE FIELD(nErrCode);
    // The month from the request, so answers for several months can be told apart.
    int32_t FIELD(nYYMM);
    int64_t FIELD(nTax);
};
}
