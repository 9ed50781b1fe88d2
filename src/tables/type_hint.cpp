/*
 * Lists the classes of rows that there are tables for, each as a dictionary keyed by text.
 * TypeHint has one for each sheet, After_TypeHint one for each table made of other sheets. The
 * header leaves both structs undefined, so code elsewhere reaches their fields through the record
 * information. A new sheet needs its record, its place in a RECORD_TABLES and its name in the list
 * here.
 */
#include "type_hint.h"
#include "airplanes.h"
#include "animations.h"
#include "areas.h"
#include "core/record_tables.h"
#include "dungeons.h"
#include "events.h"
#include "guides.h"
#include "guild.h"
#include "items.h"
#include "missions.h"
#include "progress.h"
#include "pvp.h"
#include "quests.h"
#include "realm_war.h"
#include "rewards.h"
#include "settings.h"
#include "shop.h"
#include "skills.h"
#include "strings.h"

namespace InfozLib {

// Dict<Text, Ptr<ItemInfo>> _dic_ItemInfo; and so on
#define SHEETS(...) EACH_(SHEET_, __VA_ARGS__) static_assert(true)
// Pastes the class into the name of the field, so the two cannot drift apart. With struct in
// front, a class can be named before its definition is seen; in return, a misspelled name is no
// error by itself but declares a new, incomplete class in InfozLib.
#define SHEET_(Row) Dict<Text, Ptr<struct Row>> FIELD(_dic_##Row);
// Each field already ends with its own semicolon; static_assert(true) is there to take the one
// written after the call.
#define DERIVED(...) EACH_(DERIVED_, __VA_ARGS__) static_assert(true)
// Takes the whole name, After_ included, as these classes follow no single pattern:
// After_SkillUpgradez, After_GlobalInfo and After_ItemInfoz_Medal stand side by side.
#define DERIVED_(Row) Dict<Text, Ptr<struct Row>> FIELD(_##Row);

// Sheets in a stream are matched by the class name alone, after its namespace is cut off.
// ReadTableStream skips a class it cannot find without an error, so a name missing here shows up
// as an absent table. A name listed twice would declare the same field twice and not compile.
RECORD(TypeHint) {
    SHEETS(StageInfo, AirplaneInfo, gInfo_EventInfo, DungeonInfo, MissionSetupInfo, ShopListNameStringInfo);
    SHEETS(AirplaneSkillInfoz_S01, PVPRoomInfo, MissionName, ItemGradeInfo, RTT_MapInfo, DragonRaidRewardInfo);
    SHEETS(RewardInfo, BannerInfo, gInfo_RaidInfo, VDLInventoryExtendInfo, ChallengeInfo, gInfo_GachaInfo);
    SHEETS(IdleRewardInfo, gInfo_TriggerPopUp, SevenDayChallengeInfo, TipInfo, gInfo_CouponInfo_OneStore);
    SHEETS(DropItemPercentInfo, GuildUpgrade, MissionStringInfo, PromotionInfo, AirplaneRemodelTechPointInfo);
    // Text sheets with the same columns still have a class each, since the class is what says
    // which sheet a row came from.
    SHEETS(AssetBundleInfo, RaidNameStringInfo, MissionStringEffectInfo, ItemPieceInfo, ChallengeInfoStringInfo);
    SHEETS(VDLTimeRewardInfo, GlobalInfo4Ser, UIGuideInfo, GlobalInfo, RVRNodeInfo, ShopListInfo, TacticianUpgrade);
    SHEETS(StoreAchievementInfo, RVRNodeBonusInfo, gInfo_RVRInfo, gInfo_ShopEventInfo, TimeBossNpcInfo);
    SHEETS(AirplaneTreeInfoz_S01, ProhibitionChat, TimeBossRankRewardInfo, AnimSkillInfo, TacticianUpgradePercentInfo);
    SHEETS(MercenaryUpgradeInfo, ShopListInfoStringInfo, ContentOpenInfo, VDLPVPTimeRewardInfo, WorldBossNpcInfo);
    SHEETS(SkillUIInfo, RaidInfoStringInfo, RVRNodeNameStringInfo, ItemTypeWeightInfo, MonsterInfo, PVPMissionInfo);
    SHEETS(ItemQualityValueInfo, MovieAdRewardInfo, ReturnValueInfo, RaidSetupInfo, gInfo_BoostEventInfo, SetItemInfo);
    // BaseStringInfo is listed as a sheet of its own although others derive from it; IsText does
    // not count it.
    SHEETS(GuideChat, NationalFlagInfo, RVRSetupInfo, MembershipDailyRewardInfo, BaseStringInfo, ItemInfo);
    SHEETS(AirplaneTreeInfo, FleetWarSetupInfo, VDLDailyQuestInfo, AirplaneTreeUIInfo, AirplaneRemodelInfo);
    SHEETS(BattleStageRewardInfo, gInfo_SpecialMissionInfo, BattleStageInfo, IntroSettingInfo, HeadquartersUpgrade);
    SHEETS(IAP4GhemInfo, HotTimeRewardInfo, EquipSlotUpgradePriceInfo, gInfo_LoginEventInfo, FleetWarRewardInfo);
    SHEETS(LevelInfo, AttackWeightInfo, RVRScheduleInfo, VDLDailyQuestAchieveRewardInfo, VDLIntroInfo, ItemSubOptInfo);
    SHEETS(FleetSupplyScheduleInfo, LanguageInfo, MissionInfoStringInfo, EffectInfo, gInfo_LoginFristCome);
    // OfferInLobby looks for its row in GuidePopupInfo and refuses when there is none.
    SHEETS(RVRRewardInfo, GuidePopupInfo, BaseBattleSetupInfo, ItemUpgrade, PatchViewStringInfo, BaseMapInfo);
    SHEETS(ChallengeStageInfo, SkillWeightInfo, gInfo_CouponInfoSheetList, gInfo_AttendEventInfo, UIStringInfo);
    SHEETS(VDLMercenarySlotInfo, BossDungeonInfo, QuestGoalMsgPatternInfo, QuestGoalMsgPatternStringInfo);
    SHEETS(ItemSubOptUpgradeInfo, VDLPVPDailyRewardInfo, FleetWarNodeInfo, BattleMapInfo, gInfo_EventBaseInfo);
    SHEETS(MercenaryInfo, gInfo_CheckPatchTime, VIPRewardInfo, PVPSetupInfo, EquipSlotMinUpgradeSubOptInfo);
    SHEETS(VDLQuestInfo, RewardProbabilityInfo, ProhibitionName, AreaMissionButtonPosInfo, gInfo_AttendEventRewardInfo);
    SHEETS(GachaInfoStringInfo, VDLIntroSFXInfo, AnimInfo, gInfo_PatchNoteEventInfo, SoundInfo);
    SHEETS(AirplaneRemodelSuccessPercent, LootBossDungeonNpcInfo, FirstChargeRewardInfo, QuestNameStringInfo);
    // SkillInfo refers to other sheets by number, not by pointer: nSkillWeightIdx to
    // SkillWeightInfo, nSkillUpgradeInfoIdx to a group of SkillUpgrade. Renumbering those sheets
    // means changing SkillInfo with them.
    SHEETS(IAP4CashInfo, gInfo_DailyAchievementInfo, SkillInfo, QuestSetupInfo, NpcGradeInfo, AirplaneAbility_S01);
    SHEETS(gInfo_ChallengeInfo, QuestFinishMsgStringInfo, PVPRewardInfo, RewardStayConnectedInfo, MissionInfo);
    SHEETS(MercenarySkillLevelUpInfo, VDLQuestTypeInfo, ServerInfo, RaidInfo, AreaInfoz_Origin, ItemAirplaneWeightInfo);
    SHEETS(AchievementInfoz_S01, MercenaryLevelInfo, LastNameStringInfo, VDLMercenarySkillSlotInfo, AnimStateInfo);
    SHEETS(SkillUpgrade, ItemUpgradeInfo, NpcRenderTextureInfo, PromotionMissionInfo, SystemOpenRewardInfo);
    SHEETS(gInfo_WeeklyAchievementInfo, gInfo_Noti, BoxItemInfo, SkillUpgradePercentInfo, GuildInitMark, AreaInfoz_S01);
    SHEETS(NickNameStringInfo, Limited_ItemInfo, GuardianLevelUpInfo, StringInfo, QuestMsgStringInfo);
    SHEETS(MedalAchievementInfo, ChallengeNameStringInfo, gInfo_ShopInfo, VDLSkillUpgradeInfo, GachaNameStringInfo);
    SHEETS(ItemBuildupAttributeInfo);
};

// Entries come in different shapes. Some give their columns directly, as After_ReturnValueInfoz
// does with nTitleIdx; others hold an inner dictionary, _data, for a second key, as
// After_SkillUpgradez does.
RECORD(After_TypeHint) {
    DERIVED(After_BaseBattleSetupInfoz, After_MissionSetupInfoz_S01, After_MissionSetupInfoz);
    DERIVED(After_MissionStringInfoz, After_MissionDataInfoz, After_RaidSetupInfoz, After_RVRSetupInfoz);
    DERIVED(After_FleetWarSetupInfoz, After_ItemAirplaneWeightInfoz, After_ItemUpgradeInfoz);
    DERIVED(After_ItemBuildupAttributeInfoz, After_ServerInfoz, After_AirplaneAbility_S01, After_AreaInfoz_S01);
    DERIVED(After_AreaInfoz_Origin, After_ShopListInfoz, After_ChallengeStageInfoz, After_AirplaneTreeUIInfoz);
    DERIVED(After_GlobalInfo, After_AirplaneTreeInfoz, After_TacticianUpgradez, After_SkillUIInfoz);
    // After_SkillUpgradez takes the group as text and then the level as a number: level 3 of group
    // 12 is under "12", then under 3 in its _data.
    DERIVED(After_GuideChatz, After_SkillUpgradez, After_RVRNodeInfoz, After_AirplaneRemodelTechPointInfoz);
    // SetErrorPopup finds the row of a result code in After_ReturnValueInfoz, by the code written
    // as text.
    DERIVED(After_ReturnValueInfoz, After_AssetBundleList, After_DropItemPercentInfoz);
    DERIVED(After_ItemStarGroupForDropInfoz, After_IntroSettingInfoz, After_RewardProbabilityInfoz);
    DERIVED(After_RewardInfoz, After_ItemInfoz_Medal, After_MedalAchievementInfoz_ClearType);
    DERIVED(After_AreaInfoz_Origin_Stage, After_AreaMissionButtonPosInfoz, After_UIGuideInfoz);
    // After_AttackWeightInfoz has text for both keys, the attacker's class outside and the type of
    // the item inside.
    DERIVED(After_QuestSetupInfoz, After_RVRScheduleInfoz, After_AttackWeightInfoz);
    // Written out because DERIVED would name the field exactly like its class, with a z at the end
    // that this field lacks.
    Dict<Text, Ptr<struct After_RewardStayConnectedInfoz>> FIELD(_After_RewardStayConnectedInfo);
    DERIVED(After_BoxItemInfoz);
    // Written out for the same reason: the class ends in z, the field does not.
    Dict<Text, Ptr<struct After_IdleRewardInfoz>> FIELD(_After_IdleRewardInfo);
    DERIVED(After_ItemSubOptUpgradeInfoz, After_SetItemInfoz, After_PVPSetupInfoz);
};

RECORD_TABLES(TypeHint, After_TypeHint);

}
