// Owned things: items, planes, skills, mercenaries, medals.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _CashItemInfo;
struct _GhemInfo;
struct _ItemInfo;
struct _ItemSubOpt;
struct _MedalItemInfo;
struct _MercenaryItemInfo;
struct _PlaneItemInfo;
struct _PlaneRemodelSlot;
struct _PointItemInfo;
struct _SkillItemInfo;
struct _TacticianItemInfo;

RECORD(_BaseItemInfo) {
    int64_t FIELD(nDBIdx, "di");
    int64_t FIELD(nPilotIdx, "pi");
    int32_t FIELD(nInfoIdx, "ii");
    ITEM_EQUIPPOS FIELD(nEquipPos, "ep");
    int32_t FIELD(nState, "st");
    int64_t FIELD(nRegUnixTimeStamp, "rt");
    int64_t FIELD(nExpireTimeEpoch, "et");
};

RECORD(_ItemInfo, _BaseItemInfo) {
    int32_t FIELD(nUpgrade, "up");
    int32_t FIELD(nBuildUp, "bu");
    List<Ptr<_ItemSubOpt>> FIELD(SubOptz, "so");
    int32_t FIELD(nCnt, "cn");
    int64_t FIELD(nEquippedPlaneDBIdx, "epi");
    int32_t FIELD(nQuality, "qt");
    int32_t FIELD(nGrade, "grd");
};

RECORD(_PlaneItemInfo, _BaseItemInfo) {
    int32_t FIELD(nUpgrade, "up");
    Dict<int32_t, Ptr<_PlaneRemodelSlot>> FIELD(PlaneRemodelSlotz, "re");
    int32_t FIELD(nSkillInfoIdx0, "si0");
    int32_t FIELD(nSkillInfoIdx1, "si1");
    int32_t FIELD(nSkillInfoIdx2, "si2");
    int32_t FIELD(nSkillInfoIdx3, "si3");
};

RECORD(_SkillItemInfo, _BaseItemInfo) {
    int32_t FIELD(nExp, "xp");
    int32_t FIELD(nUpgrade, "up");
};

RECORD(_TacticianItemInfo, _BaseItemInfo) { int32_t FIELD(nUpgrade, "up"); };

RECORD(_MedalItemInfo, _BaseItemInfo){};

RECORD(_MercenaryItemInfo, _BaseItemInfo) {
    int32_t FIELD(nUpgrade, "up");
    int64_t FIELD(nExp, "xp");
    List<int32_t> FIELD(nSkillUpgradez, "su");
    int32_t FIELD(nPieceCnt, "pe");
    int32_t FIELD(nLevel, "lv");
    int32_t FIELD(nNowHP, "nowhp");
    int32_t FIELD(nNowDef, "nowdef");
    int32_t FIELD(nMaxHp, "maxhp");
    int32_t FIELD(nMaxDef, "maxdef");
    int32_t FIELD(nSkillSlotBuyCnt, "sbc");
    int64_t nDieTick = 0; // not stored
};

RECORD(_CashItemInfo, _BaseItemInfo) { int32_t FIELD(nCash); };

RECORD(_GhemInfo, _BaseItemInfo) { int32_t FIELD(nGhem); };

RECORD(_PointItemInfo, _BaseItemInfo) {
    int32_t FIELD(nCnt);
    POST_TYPE FIELD(nPointType);
};

RECORD(_ItemSubOpt) {
    int32_t FIELD(nOptIdx, "oi");
    int32_t FIELD(nOptVal, "ov");
};

RECORD(_ItemEffect) {
    int32_t FIELD(nEffectIdx, "ei");
    int64_t FIELD(nExpireEpoch, "ee");
};

RECORD(_ItemSetInfo) {
    int32_t FIELD(nSetIdx, "si");
    List<int32_t> FIELD(equippedSetItemInfoIdxz, "cn");
    List<Ptr<_ItemSubOpt>> FIELD(SubOptz, "oz");
};

RECORD(_PlaneRemodelSlot) { int32_t FIELD(nPlaneRemodelInfoIdx, "i"); };

RECORD(_ItemSellResult) {
    Ptr<_ItemInfo> FIELD(itemInfo);
    int32_t FIELD(nGhem);
    ERRCODE FIELD(nErrCode);
};

RECORD(_ItemLog) {
    Text FIELD(szLogType);
    int64_t FIELD(nLogGroupIdx);
    Text FIELD(szLogin_id);
    int64_t FIELD(nPilotIdx);
    Text FIELD(szLogin_id2);
    int64_t FIELDS(nPilotIdx2, nItemDBIdx);
    Text FIELDS(szBeforeInfo, szAfterInfo, szEtcInfo, szErrCode);
    int64_t FIELDS(nGhem, nCash);
    Text FIELD(szGroupType);
    int32_t FIELD(nItemDBType);
};

RECORD(_ShopLog) {
    int64_t FIELD(nDBIdx);
    Text FIELDS(szLogin_id, szPilotName);
    int64_t FIELD(nPilotIdx);
    Text FIELD(szLogType);
    int32_t FIELDS(nShopListIdx, nShopItemIdx, nPriceType, nPrice, nResult);
};

RECORD(_List_ItemBase) {
    List<Ptr<_PlaneItemInfo>> FIELD(listPlaneItemInfo);
    List<Ptr<_ItemInfo>> FIELD(listItemInfo);
    List<Ptr<_SkillItemInfo>> FIELD(listSkillItemInfo);
    List<Ptr<_TacticianItemInfo>> FIELD(listTacticianInfo);
    List<Ptr<_GhemInfo>> FIELD(listGhemInfo);
    List<Ptr<_MedalItemInfo>> FIELD(listMedalInfo);
    List<Ptr<_CashItemInfo>> FIELD(listCashInfo);
    List<Ptr<_PointItemInfo>> FIELD(listPointInfo);
    List<Ptr<_MercenaryItemInfo>> FIELD(listMercenaryInfo);
};

}
