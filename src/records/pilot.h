// The player: account, pilot, and how other players see both.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _BattleMissionRecord;
struct _BattleRecord;
struct _EquippedItem;
struct _ItemEffect;
struct _MicroPCInfo;
struct _MissionKillRecord;
struct _PCSimpleInfo;
struct _Record_PilotBattle;

RECORD(_PCInfo) {
    int64_t FIELD(nIdx, "ai");
    Text FIELD(_id, "id");
    Text FIELD(szChannelName, nullptr);
    Text FIELD(szAppName, nullptr);
    Text FIELD(szLoginKey, nullptr);
    int64_t FIELD(nRegEpoch, "rd");
    int64_t FIELD(nLoginIdx, "lidx");
    int64_t FIELD(nPilotIdx, "pidx");
    Text FIELD(szNickName, "nn");
    int32_t FIELD(nNationCode, "nc");
    int32_t FIELD(nCountryCode, "cc");
    int32_t FIELD(nLevel, "lv");
    int64_t FIELD(nExp, "xp");
    int64_t FIELD(nGhem, "bp");
    int64_t FIELD(nCash, "cp");
    int64_t FIELD(nTotalCash, "tcp");
    int32_t FIELD(nTotalPlaySec, "tps");
    int32_t FIELD(nTotalScore, "ts");
    int32_t FIELD(nTechPoint, "tp");
    int32_t FIELD(nSkillPoint, "sp");
    Ptr<_EquippedItem> FIELD(dicEquipped, "eq");
    int32_t FIELD(nHeadquartersUpgrade, "hqu");
    int64_t FIELD(nFleetIdx, "fi");
    Text FIELD(szFleetName, "fn");
    FLEET_MEMBERTYPE FIELD(nFleetMemberType, "fmt");
    int64_t FIELD(nLastFleetSupplyRecv, "supr");
    int64_t FIELD(nLastFleetVIPSupplyRecv, "fvsr");
    int64_t FIELD(nFleetVIPExpire, "fve");
    int32_t FIELD(nLastNickNameChangeEpoch, "nnc");
    Dict<int32_t, Ptr<_ItemEffect>> FIELD(dicItemEffect, "ieff");
    int32_t FIELD(nFuel, "fp");
    int64_t FIELD(nFormationIdx, "fmi");
    int64_t FIELD(nMembershipExpireEpoch, "meme");
    int64_t FIELD(nLastMembershipSupplyEpoch, "memsup");
    int64_t FIELD(nLastFuelRecvEpoch, "fpr");
    int64_t FIELD(nTotalChargeCash, "tccp");
    int32_t FIELD(nInventoryBuyCnt, "ivbc");
    int64_t FIELD(nStayConnectStartEpoch, "scs");
    int32_t FIELD(nStayConnectRewardIdx, "scri");
    int32_t FIELD(nLastHotTimeRewardKey, "lht");
    bool FIELD(bIsReviewConfirm, "rvc");
    int32_t FIELD(nEventPopupDailyClose, "epdc");
    int32_t FIELD(nFuelChargeStartEpoch, "fcs");
    int32_t FIELD(nBattleStage, "bs");
    int64_t FIELD(nItemUniqIdxInc, "iuii");
    int64_t FIELD(nForgingChargeStartEpoch);
    int32_t FIELDS(nForgingFreeRefreshRemainCnt, nPromotion, nQuestIdx, nQuestNowCnt, nVIPGrade);
    int32_t FIELD(nSpecialSkillAutoBuyCnt);
    int64_t FIELD(nSpecialSkillAutoEndEpoch);
    int32_t FIELDS(nSpeicalSkillAutoBuyDayOfYear, nGuardianLevel, nVIPPoint, nPotionAutoUseHPCfg);
    int32_t FIELD(nSystemOpenRewardRecv);
    int64_t FIELD(nExpPotionEndEpoch);
    bool FIELD(bIsExpPotionAuto);
    int32_t FIELD(nMercenarySlotBuyCnt);
    int64_t FIELD(nPostUniqIdxInc, "puii");
    int64_t FIELD(nLvExp, "lex");
    int64_t nLastUpdateEpoch = 0; // not stored
};

RECORD(_PCSimpleInfo) {
    int64_t FIELD(nPilotIdx, "pi");
    Text FIELD(szNickName, "nn");
    int32_t FIELD(nNationCode, "nc");
    int32_t FIELD(nCountryCode, "cc");
    int32_t FIELD(nLevel, "lv");
    Ptr<_EquippedItem> FIELD(dicEquipped, "eq");
    int64_t FIELD(nLastUpdateUnixEpoch, "lu");
    int64_t FIELD(nFleetIdx, "fi");
    int64_t FIELD(nFormationIdx, "fm");
    bool FIELD(bIsLogin, nullptr);
};

RECORD(_MicroPCInfo) {
    int64_t FIELD(nPilotIdx, "i");
    Text FIELD(szNickName, "n");
    int32_t FIELD(nLevel, "l");
    NATION FIELD(nNationCode, "c");
    int32_t FIELD(nCountryCode, "f");
    int32_t FIELD(nPlaneInfoIdx, "p");
};

RECORD(_RankPCInfo) {
    int32_t FIELD(nRanking, "r");
    int64_t FIELD(nPilotIdx, "i");
    Text FIELD(szNickName, "n");
    int32_t FIELD(nLevel, "l");
    int32_t FIELD(nPlaneInfoIdx, "p");
    int32_t FIELD(nNationCode, "f");
    int32_t FIELD(nCountryCode, "c");
    int64_t FIELD(nPoint, "t");
    int64_t FIELD(nTotalPower, "tp");
};

RECORD(_TotalRankPCInfo) {
    int32_t FIELD(nRanking, "r");
    Ptr<_MicroPCInfo> FIELD(microPCInfo, "p");
    GAP(5);
    Ptr<_Record_PilotBattle> FIELD(battleRecord, "s");
    int64_t FIELD(nExp, "e");
};

RECORD(_PVPRankPCInfo) {
    int32_t FIELD(nRank);
    Ptr<_PCSimpleInfo> FIELD(pcinfo);
};

RECORD(_Record_Pilot) {
    int32_t FIELD(nShopBuyCnt, "sbc");
    int64_t FIELD(nShopUseGhem, "sug");
    int64_t FIELD(nShopUseCash, "suc");
    int32_t FIELD(nGachaBuyCnt, "gbc");
    int32_t FIELD(nBlackMarketBuyCnt, "bbc");
    int64_t FIELD(nBlackMarketUseCash, "buc");
    int64_t FIELD(nBallonDonationGhem, "bdg");
    int32_t FIELD(nTreePlaneMakeCnt, "tmc");
    List<int32_t> FIELD(nUpgradeSuccessz, "us");
    int32_t FIELD(nUpgradeFail, "uf");
    int32_t FIELD(nUserShopSellCnt, "usc");
    int64_t FIELD(nUserShopSellGhem, "usg");
    int32_t FIELD(nUserShopBuyCnt, "ubc");
    int64_t FIELD(nUserShopBuyGhem, "ubg");
    int64_t FIELD(nIAPKRW, "iapkrw");
    int64_t FIELD(nForgingCnt, "forgingcnt");
};

RECORD(_Record_PilotBattle) {
    int64_t FIELD(nTotalPlaySec, "s");
    Ptr<_BattleMissionRecord> FIELD(missionRecord, "m");
    Ptr<_BattleRecord> FIELD(challengeRecord, "c");
    Ptr<_BattleRecord> FIELD(raidRecord, "r");
    Ptr<_BattleRecord> FIELD(pvpRecord, "p");
    Ptr<_BattleRecord> FIELD(rvrRecord, "v");
    Ptr<_BattleRecord> FIELD(fleetWarRecord, "f");
    Dict<int32_t, Ptr<_BattleRecord>> FIELD(actRecordz, "a");
    Ptr<_MissionKillRecord> FIELD(missionKill, "k");
    int32_t FIELD(nMedalCnt, "md");
};

RECORD(_PilotMonthlyData) {
    int32_t FIELDS(nYYMM, nLoginDayCnt, nLastCheckLoginDay, nRVRDayCnt, nLastCheckRVRDay);
    int64_t FIELD(nContributeRank);
};

RECORD(_ServerListInfo) {
    Text FIELDS(szServerKey, szIP);
    int32_t FIELDS(nPort, nUserRatio);
    Ptr<_MicroPCInfo> FIELD(myPCInfo);
};

RECORD(_Local_SaveListInfo) {
    int64_t FIELD(nDBIdx);
    Text FIELDS(szTitle, szSaveDate);
};

RECORD(_CouponRewrd) {
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt, nPeriodMinute);
};

RECORD(_BattleServerConnInfo) {
    Text FIELDS(szServerConnInfo, szRoom_id, szClassfiedIdx);
    bool FIELDS(bIsNewRoom, bIsSoloPlay);
    BATTLE_TYPE FIELD(nBattleType);
};

RECORD(_PVPRoomInfo) {
    int32_t FIELD(nIdx);
    PVP_STATE FIELD(nState);
    List<Ptr<_PCSimpleInfo>> FIELD(listMissionPCInfo);
};

}
