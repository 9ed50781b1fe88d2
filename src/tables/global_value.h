// The game's named constants, from the sheet "GlobalInfo": GlobalValue::nDefaultCash. The value of a name that the
// sheet lacks is 0 or "".
#pragma once
#include "core/record.h"
#include <string_view>

// clang-format off
#define CONSTANTS(name, ...) \
    name{} __VA_OPT__(EACH_(ALSO_, __VA_ARGS__)); EACH_(CONSTANT_, name __VA_OPT__(, __VA_ARGS__)) static_assert(true)
// For each constant this adds an overload of constant_ that differs from the others by the number
// in record::Place, so the constants can be walked by counting up from kFirst. #name turns the
// member's own spelling into its key, so renaming a member also changes the name it is known by.
// The type of &S::name picks the constructor of Constant. One name uses up one __COUNTER__ value;
// a second use in this macro would leave gaps in the numbers.
#define CONSTANT_(name) \
    template <class S> static constexpr Constant constant_(record::Place<S, __COUNTER__>) { return {#name, &S::name}; }
// clang-format on

namespace InfozLib {

// Ties a name to the place of its value, so that the value can be written by name. A named
// constant has one of the three pointers set, chosen by overload: &nDefaultCash is an int32_t*, so
// it fills pWhole, while pFraction and pText stay null. A member of a further type, such as bool,
// matches no constructor and doesn't compile until a pointer and a constructor for it are added
// here.
struct Constant {
    // Leaves the name empty and all three pointers null, so code that may meet such an entry has
    // to test the pointers before it writes.
    constexpr Constant() = default;
    constexpr Constant(std::string_view name, int32_t* n) : name(name), pWhole(n) {}
    constexpr Constant(std::string_view name, float* f) : name(name), pFraction(f) {}
    constexpr Constant(std::string_view name, std::string_view* sz) : name(name), pText(sz) {}
    // For entries made by CONSTANT_ this refers to a string literal, which lasts as long as the
    // program, so nobody has to own it.
    std::string_view name;
    int32_t* pWhole = nullptr;
    float* pFraction = nullptr;
    std::string_view* pText = nullptr;
};

// The constants are static: there is one set for the whole process, not one for each InfozMgr.
// They start as zero or empty through the {} in CONSTANTS. Tables that are loaded into a manager
// other than the live one leave them alone until that manager is installed or its rows are taken
// over.
struct GlobalValue {
    // The base of the numbering. It has to stand before the first CONSTANTS line, and __COUNTER__
    // must not be used for anything else between the constants. If the counter gives 7 here,
    // kFirst is 8, nMajorVersion gets 8, nMinNickNameLen 9 and nMaxNickNameLen 10.
    static constexpr int kFirst = __COUNTER__ + 1;

    // InfozMgr calls this from SetInstance, and from Prepare and ApplyReloadInfoz if the manager
    // is the live one. A value copied before such a call stays the old one.
    static void Init(); // takes the values from the tables in memory
    // The list is const, but its entries point to values that are not: whoever walks it can write
    // the constants.
    static const std::vector<Constant>& All();

    // Signing in, names and chat
    static inline int32_t CONSTANTS(nMajorVersion);
    static inline int32_t CONSTANTS(nMinNickNameLen, nMaxNickNameLen); // bytes
    static inline int32_t CONSTANTS(nMinLoginKeyLen);
    static inline int32_t CONSTANTS(nMaxChatInputLength); // characters
    static inline int32_t CONSTANTS(nMaxFleetInfoLength); // bytes of a guild notice
    // A string_view owns no characters, so whoever needs a text beyond the next Init should copy
    // it into a std::string.
    static inline std::string_view CONSTANTS(szColor_NORMAL, szColor_FLEET, szColor_WHISPER, szColor_RVR,
                                             szColor_FORMATION, szColor_SYSTEM);

    // What a new hero starts with. The items are lists, "17001,17002".
    static inline int32_t CONSTANTS(nDefaultGhem, nDefaultCash, nInventoryDefaultCnt);
    static inline int32_t CONSTANTS(nIntroPlaneInfoIdx, nDefaultPlaneInfoIdxAlli, nDefaultPlaneInfoIdxAxis);
    // InfozMgr::TryStingToIntList takes such a list apart; its default separator is the comma.
    static inline std::string_view CONSTANTS(szDefaultItem_Warrior, szDefaultItem_Paladin, szDefaultItem_Wizard);
    static inline int32_t CONSTANTS(nDefaultMaterial_Upgrade, nDefaultMaterial_Buildup, nDefaultMaterial_GuardianUp,
                                    nDefaultMaterial_MercenaryExpItem, nDefaultMaterial_SkillPoint,
                                    nDefaultMaterial_ItemDisassemble);
    // The spelling is the key for the sheet. Changed here alone, the name would no longer be found
    // and the value would be 0.
    static inline int32_t CONSTANTS(nDungeon1ClearItemDeafult, nDungeon2ClearItemDeafult, nDungeon3ClearItemDeafult);
    static inline float CONSTANTS(fMakeStat0Atk, fMakeStat0Def, fMakeStat0Hp, fMakeStat1Atk, fMakeStat1Def,
                                  fMakeStat1Hp, fMakeStat2Atk, fMakeStat2Def, fMakeStat2Hp); // gauges, by class

    // Hero and monster formulas
    static inline float CONSTANTS(fVDLAttackDivideValue);
    static inline float CONSTANTS(fWarriorHpWeight, fWarriorDefWeight, fWarriorAtkWeight);
    static inline float CONSTANTS(fPaladinHpWeight, fPaladinDefWeight, fPaladinAtkWeight);
    static inline float CONSTANTS(fWizardHpWeight, fWizardDefWeight, fWizardAtkWeight);
    static inline int32_t CONSTANTS(nCriticalBaseMin, nCriticalBaseMax); // percent
    static inline int32_t CONSTANTS(nDungeon1NpcPowerStageTerm, nDungeon2NpcPowerStageTerm, nDungeon3NpcPowerStageTerm);

    // Waves, drops and quick battles
    static inline int32_t CONSTANTS(nFieldWaveCnt, nMissionDropPercent);
    static inline float CONSTANTS(fDropRewardProbability);
    static inline int32_t CONSTANTS(nFastCombatCashPrice, nFastCombatGhem, nFastCombatExp, nFastCombatItemCnt);
    static inline int32_t CONSTANTS(nSkillSlotOpenBattleStage0, nSkillSlotOpenBattleStage1, nSkillSlotOpenBattleStage2,
                                    nSkillSlotOpenBattleStage3);

    // Guardian, potions and mercenaries
    static inline int32_t CONSTANTS(nDefaultGuardianAutoSec);
    static inline int32_t CONSTANTS(nGuardianAutoBuyMin); // minutes a purchase
    static inline int32_t CONSTANTS(nHPPotionDefaultCnt, nExpPotionDefaultCnt, nAtkBuffPotionDefaultCnt,
                                    nMercenaryRespawnPotionDefaultCnt);
    static inline int32_t CONSTANTS(nPotionPeriodSec);
    static inline float CONSTANTS(fPotionHealPercentSec); // share of the full life a tick
    static inline int32_t CONSTANTS(nMercenarySlotFreeSec, nMercenaryRespawnSec, nMercenaryExpUpItemGhem);

    // Forge, arena, shop, advertisements and rewards
    static inline int32_t CONSTANTS(nForgingCashPrice, nForgingCashPricePercent, nForgingRefreshCashPrice,
                                    nForgingFreeRefreshCnt, nForgingFreeRefreshChargeTermSec);
    static inline int32_t CONSTANTS(nPVPTicketDefault, nPVPTicketFreeChargeTermSec, nPVPMissionChangeCashPrice);
    static inline int32_t CONSTANTS(nMovieAdBuffPeriodMin, nMovieAdBuffCoolTimeMin);
    static inline int32_t CONSTANTS(nMembershipDailyCashSupply, nReviewRewardDia, nReviewRewardGhem, nBoxOpenPrice);
    static inline int32_t CONSTANTS(nMaxQuestRecvCnt);

    // Lobby
    static inline std::string_view CONSTANTS(szBannerImgz, szBannerUrl, szSFX_01z);
    static inline int32_t CONSTANTS(nBannerCount, nIdleModeTouchGaugeMax);
    static inline std::string_view CONSTANTS(szNPC_PlaneIdx4Pool); // units made ready early, a list

    // Guild and town
    static inline int32_t CONSTANTS(nGuild_CreateCost, nFleet_Monthly_FeeCash, nFleet_VIP_Reward_0_InfoIdx,
                                    nFleet_VIP_Reward_1_InfoIdx, nFleet_VIP_Reward_2_InfoIdx);
    static inline int32_t CONSTANTS(nGloryBalloon_TotalGhemMax, nMaxUserShopSellPrice);
    static inline std::string_view CONSTANTS(szGloryBalloon_1st_Rewardz, szGloryBalloon_2nd_Rewardz,
                                             szGloryBalloon_3rd_Rewardz);

    // Fuel
    static inline int32_t CONSTANTS(nUseFuel_Mission, nUseFuel_RVR, nUseFuel_Challenge, nUseFuel_Raid, nUseFuel_PVP,
                                    nFuelChargeSec, nFriend_Gift_Fuel_Interval);

    // Realm war: rewards for even sides (2), the favoured one (3) and the other (1), rank points
    static inline int32_t CONSTANTS(nSuccessExp_1, nSuccessExp_2, nSuccessExp_3, nSuccessGhem_1, nSuccessGhem_2,
                                    nSuccessGhem_3);
    static inline int32_t CONSTANTS(nFailExp_1, nFailExp_2, nFailExp_3, nFailGhem_1, nFailGhem_2, nFailGhem_3);
    static inline int32_t CONSTANTS(nWeight_PVP_RVR_PC_Shoot_EXP);
    static inline int32_t CONSTANTS(nRVRRankPoint_Win, nRVRRankPoint_Lose, nRVRRankPoint_Assist,
                                    nRVRRankPoint_AirWar_Kill, nRVRRankPoint_Flag_Kill, nRVRRankPoint_Flag_FlagKill,
                                    nRVRRankPoint_Bomb_Kill);

    // Flight layer
    static inline float CONSTANTS(fPlayer_SpeedLowerLimit, fPlayer_SpeedUpperLimit, fPlayer_BasicSpeedWeight,
                                  fPlayer_AddedSpeedWeight, fPlayer_TurningWeight, fPlayer_TurningSpeedMin,
                                  fPlayer_TurningSpeedMax);
    static inline float CONSTANTS(fControl_Vertical_Boundary, fControl_Vertical_Boundary_Value,
                                  fControl_Horizontal_Boundary, fControl_Horizontal_Boundary_Value);
    static inline float CONSTANTS(fCriticalWeight, fSplashDamageWeight_AIRMINE, fSplashDamageWeight_BOMB,
                                  fSplashDamageWeight_Missile, fSplashDamageWeight_ROCKET, fSplashDamageWeight_Torpedo);
    // A new constant needs no entry in a second list: its CONSTANTS line both declares it and
    // gives it the next number.
    static inline int32_t CONSTANTS(nCriticalProbability);
};

}
#undef CONSTANTS
#undef CONSTANT_
