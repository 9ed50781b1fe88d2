// The player: account and hero, what little others get to see of them, and the statistics kept of them.
#pragma once
#include "core/enums.h"
#include "core/message.h"
#include "equipment.h"
#include "equipment_getters.h"

namespace _Preset {

struct _BattleMissionRecord;
struct _BattleRecord;
struct _MissionKillRecord;
struct _MissionPCInfo;
struct _Record_PilotBattle;

// The player's own account and hero, as the save keeps it. "Epoch" is server time in seconds since 1970.
RECORD(_PCInfo, WearsEquipment<_PCInfo>) {
    int64_t FIELD(nIdx, "ai");
    Text FIELD(_id, "id", record::Secret); // channel, application and login key in one
    Text FIELD(szChannelName, nullptr);
    Text FIELD(szAppName, nullptr);
    Text FIELD(szLoginKey, nullptr, record::Secret);
    int64_t FIELD(nRegEpoch, "rd");
    int64_t FIELD(nLoginIdx, "lidx");
    int64_t FIELD(nPilotIdx, "pidx"); // below 1 until the web service has given one
    Text FIELD(szNickName, "nn");
    int32_t FIELD(nNationCode, "nc"); // a NATION
    int32_t FIELD(nCountryCode, "cc");
    int32_t FIELD(nLevel, "lv");
    int64_t FIELD(nExp, "xp"); // in total; nLvExp: since the last level
    int64_t FIELD(nGhem, "bp");
    int64_t FIELD(nCash, "cp");
    int64_t FIELD(nTotalCash, "tcp");
    int32_t FIELD(nTotalPlaySec, "tps");
    int32_t FIELD(nTotalScore, "ts");
    int32_t FIELD(nTechPoint, "tp");
    int32_t FIELD(nSkillPoint, "sp");
    Ptr<_EquippedItem> FIELD(dicEquipped, "eq");
    int32_t FIELD(nHeadquartersUpgrade, "hqu");

    int64_t FIELD(nFleetIdx, "fi"); // the guild; -1: none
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
    int64_t FIELD(nTotalChargeCash, "tccp"); // bought for money
    int32_t FIELD(nInventoryBuyCnt, "ivbc");
    int64_t FIELD(nStayConnectStartEpoch, "scs"); // in spite of its name a Global::GetTickCount
    int32_t FIELD(nStayConnectRewardIdx, "scri");
    int32_t FIELD(nLastHotTimeRewardKey, "lht");
    bool FIELD(bIsReviewConfirm, "rvc");
    int32_t FIELD(nEventPopupDailyClose, "epdc"); // the day, as yyMMdd
    int32_t FIELD(nFuelChargeStartEpoch, "fcs");

    int32_t FIELD(nBattleStage, "bs");
    int64_t FIELD(nItemUniqIdxInc, "iuii"); // the next item's number
    int64_t FIELD(nForgingChargeStartEpoch);
    int32_t FIELDS(nForgingFreeRefreshRemainCnt, nPromotion);
    int32_t FIELDS(nQuestIdx, nQuestNowCnt); // the main quest
    int32_t FIELD(nVIPGrade);
    int32_t FIELD(nSpecialSkillAutoBuyCnt); // the guardian fights by itself: bought so often on that day, until
    int64_t FIELD(nSpecialSkillAutoEndEpoch);
    int32_t FIELD(nSpeicalSkillAutoBuyDayOfYear);
    int32_t FIELDS(nGuardianLevel, nVIPPoint, nPotionAutoUseHPCfg, nSystemOpenRewardRecv);
    int64_t FIELD(nExpPotionEndEpoch);
    bool FIELD(bIsExpPotionAuto);
    int32_t FIELD(nMercenarySlotBuyCnt);
    int64_t FIELD(nPostUniqIdxInc, "puii"); // the next mail's number
    int64_t FIELD(nLvExp, "lex");
    int64_t nLastUpdateEpoch = 0;

    bool bIsFirstCashCharge() const { return nTotalChargeCash == 0; }
    bool isNewbieFleet() const { return nFleetIdx == -1; }
    bool isFleetVIP() const;
    bool isMembership() const;
    int32_t nRemainMembershipSec() const;
    int32_t nRemainFleetVIPSec() const; // negative once it is over
    int64_t nStayConnectSec() const;
    std::string ToString() const;
};

// Another player in lists, rooms and towns.
RECORD(_PCSimpleInfo, WearsEquipment<_PCSimpleInfo>) {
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

    _PCSimpleInfo() = default;
    explicit _PCSimpleInfo(const _PCInfo&);
    explicit _PCSimpleInfo(const _MissionPCInfo&);
    Ptr<_PCInfo> ToPCInfo() const;
    int64_t nRecentLoginSec() const; // since the player was last there
};

// Another player in a line of chat, an invitation or a ranking.
RECORD(_MicroPCInfo) {
    int64_t FIELD(nPilotIdx, "i");
    Text FIELD(szNickName, "n");
    int32_t FIELD(nLevel, "l");
    NATION FIELD(nNationCode, "c");
    int32_t FIELD(nCountryCode, "f");
    int32_t FIELD(nPlaneInfoIdx, "p"); // the hero's item; -1: none

    _MicroPCInfo() = default;
    explicit _MicroPCInfo(const _PCInfo&);
    explicit _MicroPCInfo(const _PCSimpleInfo&);
    explicit _MicroPCInfo(const _MissionPCInfo&);
};

// A line of a ranking. Mind "f" and "c": _MicroPCInfo has them swapped.
RECORD(_RankPCInfo) {
    int32_t FIELD(nRanking, "r");
    int64_t FIELD(nPilotIdx, "i");
    Text FIELD(szNickName, "n");
    int32_t FIELD(nLevel, "l");
    int32_t FIELD(nPlaneInfoIdx, "p"); // the hero's item; 0: none
    int32_t FIELD(nNationCode, "f");
    int32_t FIELD(nCountryCode, "c");
    int64_t FIELD(nPoint, "t");
    int64_t FIELD(nTotalPower, "tp");

    _RankPCInfo() = default;
    _RankPCInfo(const _PCInfo&, int64_t nTheTotalPower);
    _RankPCInfo(const _MissionPCInfo&, int64_t nTheTotalPower);
    _RankPCInfo(int64_t nThePilotIdx, Text szTheNickName, int64_t nTheTotalPower);
};

// A line of the older total ranking.
RECORD(_TotalRankPCInfo) {
    int32_t FIELD(nRanking, "r");
    Ptr<_MicroPCInfo> FIELD(microPCInfo, "p");
    GAP(5);
    Ptr<_Record_PilotBattle> FIELD(battleRecord, "s");
    int64_t FIELD(nExp, "e");

    _TotalRankPCInfo() = default;
    explicit _TotalRankPCInfo(const _PCInfo&);
    _TotalRankPCInfo(const _PCInfo&, const Ptr<_Record_PilotBattle>&); // with the experience too
    _TotalRankPCInfo(int64_t nThePilotIdx, Text szTheNickName);
    int64_t nPilotIdx() const { return microPCInfo ? microPCInfo->nPilotIdx : -1; }
};

RECORD(_PVPRankPCInfo) {
    int32_t FIELD(nRank);
    Ptr<_PCSimpleInfo> FIELD(pcinfo);
};

// What the player has bought, upgraded and sold.
RECORD(_Record_Pilot) {
    int32_t FIELD(nShopBuyCnt, "sbc");
    int64_t FIELD(nShopUseGhem, "sug");
    int64_t FIELD(nShopUseCash, "suc");
    int32_t FIELD(nGachaBuyCnt, "gbc");
    int32_t FIELD(nBlackMarketBuyCnt, "bbc");
    int64_t FIELD(nBlackMarketUseCash, "buc");
    int64_t FIELD(nBallonDonationGhem, "bdg");
    int32_t FIELD(nTreePlaneMakeCnt, "tmc");
    List<int32_t> FIELD(nUpgradeSuccessz, "us"); // by level
    int32_t FIELD(nUpgradeFail, "uf");
    int32_t FIELD(nUserShopSellCnt, "usc");
    int64_t FIELD(nUserShopSellGhem, "usg");
    int32_t FIELD(nUserShopBuyCnt, "ubc");
    int64_t FIELD(nUserShopBuyGhem, "ubg");
    int64_t FIELD(nIAPKRW, "iapkrw");
    int64_t FIELD(nForgingCnt, "forgingcnt");

    void Init(); // the counters up to nUpgradeFail; the others go on
    int32_t GetUpgradeSuccess(int32_t nTheUpgrade) const;
    int32_t GetUpgradeSuccessBiggerThen(int32_t nTheMinUpgrade) const; // that level included
    int32_t nTotalUpgrade() const { return GetUpgradeSuccessBiggerThen(0); }
};

// The player's battles.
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

    void Init(); // the time and the six kinds of battle; acts, kills by target and medals stay
    int64_t nRVRJoin() const;
    int64_t nTotalKill() const;
    int64_t nTotalDeath() const;
    int64_t nTotalAssist() const;
    float fTotalKDRatio() const;   // in whole numbers: 5 kills and 2 deaths make 2
    int64_t nTotalKDRatio() const; // ... in ten thousandths
};

// The player's month in the realm war.
RECORD(_PilotMonthlyData) {
    int32_t FIELDS(nYYMM, nLoginDayCnt, nLastCheckLoginDay, nRVRDayCnt, nLastCheckRVRDay);
    int64_t FIELD(nContributeRank);
};

// Who a player is, from one form to another, with a copy of the equipment set. The copy refers to the same items.
template <class To, class From> void CopyPlayer(To& to, const From& from) {
    to.nPilotIdx = from.nPilotIdx;
    to.szNickName = from.szNickName;
    to.nLevel = from.nLevel;
    to.nNationCode = from.nNationCode;
    to.nCountryCode = from.nCountryCode;
    to.nFleetIdx = from.nFleetIdx;
    to.nFormationIdx = from.nFormationIdx;
    to.dicEquipped = from.dicEquipped ? Make<_EquippedItem>(*from.dicEquipped) : Make<_EquippedItem>();
}

}
