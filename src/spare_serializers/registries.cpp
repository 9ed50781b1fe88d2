/*
 * Builds two registries of record types, each once and on its first use, and hands them out by
 * const reference. The first is settled when the program is compiled: its types are spelled out as
 * template arguments, so the headers that declare them have to be included here. The second begins
 * with a few types named the same way and then takes in the sheets that InfozMgr holds when it is
 * first asked for, so it depends on what ran before that call. Neither is built from the other:
 * code that needs types of both lists has to ask both.
 */
#include "registries.h"
#include "core/envelope.h"
#include "records/account_messages.h"
#include "records/battle_participants.h"
#include "records/battle_results.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/equipment.h"
#include "records/event_messages.h"
#include "records/events.h"
#include "records/hero_content.h"
#include "records/hero_messages.h"
#include "records/hits.h"
#include "records/item_messages.h"
#include "records/items.h"
#include "records/notices.h"
#include "records/older/friends.h"
#include "records/older/guild.h"
#include "records/older/guild_messages.h"
#include "records/older/profile_messages.h"
#include "records/older/quests.h"
#include "records/older/realm_war.h"
#include "records/older/town.h"
#include "records/pilot.h"
#include "records/post.h"
#include "records/rewards.h"
#include "records/save.h"
#include "records/shop_messages.h"
#include "tables/infoz_mgr.h"
#include "tables/table_stream.h"
#include "tables/type_hint.h"

// A type gets into this registry only by being named in the list below; nothing here compares the
// list with the headers. A record that is added to a header and forgotten here still compiles, and
// is simply not among the types handed to Of. The other way round the compiler helps: a name that
// its header no longer declares stops the build at this list. So whoever adds a record changes two
// places, and whoever renames one is led here by the error.
const record::Registry& _Preset::FormatterInitializer::Register() {
    // The groups from records/ go by file name in alphabetical order, and the folder older/
    // doesn't count: older/friends.h stands between events.h and older/guild.h. A new record of
    // chat.h goes under that heading, with a comma after it. Only the last name of all,
    // SM_K7_Req_TaxInfo, has none, as a template argument list can't end in a comma; a type put
    // after it needs one between the two. Not every CM_ name has its SM_ counterpart:
    // CM_K7_Msg_Relay and SM_K7_Msg_WaveChange stand alone, so a missing partner is not in itself
    // a forgotten line.
    static const auto all = record::Registry::Of<
        // core/message.h
        BasePacket,
        // core/envelope.h
        _PacketBox, _MSGHeader, Test_Msg_Packet,
        // records/account_messages.h
        CM_K7_PING_PONG, CM_K7_Req_AliveCheck, SM_K7_Msg_ConnectError, CM_K7_Req_LogSave, CM_K7_Req_ExceptionSave,
        CM_K7_Req_DevPacket, SM_K7_Req_DevPacket, CM_K7_Req_DevSpecialRequest, SM_K7_Req_DevSpecialRequest,
        _ServerListInfo, CM_K7_Req_ServerList, SM_K7_Req_ServerList, CM_K7_Req_SelectServer, SM_K7_Req_SelectServer,
        CM_K7_Req_VersionCheck, SM_K7_Req_VersionCheck, CM_K7_Login, SM_K7_Login, CM_K7_Req_Reconnect,
        SM_K7_Req_Reconnect, CM_K7_Req_AccountLink, SM_K7_Req_AccountLink, CM_K7_CreateUserInfo, SM_K7_CreateUserInfo,
        CM_K7_Msg_PilotRefresh, SM_K7_Msg_PilotRefresh, CM_K7_Req_NickNameCheck, SM_K7_Req_NickNameCheck,
        CM_K7_Req_NickNameChange, SM_K7_Req_NickNameChange, CM_K7_Req_CountryCodeChange, SM_K7_Req_CountryCodeChange,
        SM_K7_Msg_RecordRefresh, CM_K7_Msg_StoreAchievementCheck, SM_K7_Msg_StoreAchievementCheck, CM_K7_Req_MedalRecv,
        SM_K7_Req_MedalRecv, _Local_SaveListInfo, CM_K7_Local_Load, SM_K7_Local_Load, CM_K7_Local_Save,
        SM_K7_Local_Save, CM_K7_Local_LoadList, SM_K7_Local_LoadList, CM_K7_Req_EmailRegist, SM_K7_Req_EmailRegist,
        CM_K7_Req_EmailRegistConfirmCode, SM_K7_Req_EmailRegistConfirmCode, CM_K7_Req_CouponUse, SM_K7_Req_CouponUse,
        _CouponRewrd,
        // records/battle_participants.h
        _MissionPCInfo, _PCInfo_MissionRoomInfo, _MovingInfo, _NpcState, _NpcAIMaster, _AggroData,
        // records/battle_results.h
        _MissionKillRecord, _MissionRecord, _BattleReward, _MissionNpcKillInfo, _MissionUserPlayInfo,
        _MissionClearRankInfo, _BattleEndSync, _MissionBoardInfo, _MissionDmgInfo, _MissionUserDmgInfo,
        _BattleEventSync, _BattleRecord, _BattleMissionRecord, _MissionClearInfo, _RaidClearInfo, _ChallengePlay,
        _BattleRoomTicket,
        // records/battle_room.h
        _MissionObjKey, _MissionMakeObj, _MissionWaveInfo, _MissionWavePlayInfo, _MissionClassifiedIdx,
        _MissionRoomInfo,
        // records/battle_room_messages.h
        CM_K7_Req_MissionStart, SM_K7_Req_MissionStart, CM_K7_Req_MissionJoin, SM_K7_Req_MissionJoin,
        CM_K7_Req_MissionReady, SM_K7_Req_MissionReady, CM_K7_Req_SelectMissionBranch, SM_K7_Req_SelectMissionBranch,
        CM_K7_Req_MissionClose, SM_K7_Req_MissionClose, CM_K7_Req_Cheat_MissionEnd, SM_K7_Msg_WaveChange,
        SM_K7_Msg_MissionRespawn, SM_K7_Msg_MissionUserRefresh, SM_K7_Msg_MissionUserRespawn, SM_K7_Msg_MissionMessage,
        SM_K7_Msg_MissionBoard, SM_K7_Msg_MissionTimer, SM_K7_Msg_FlagUser, SM_K7_Msg_BattleWaitStep,
        SM_K7_Msg_MissionEnd, SM_K7_Msg_BattleEndSync, CM_K7_Msg_BattleEndSync, CM_K7_Req_MissionClearInfo,
        SM_K7_Req_MissionClearInfo, CM_K7_Msg_Relay, _BattleServerConnInfo, _PVPRoomInfo, CM_K7_Msg_BattleServerInfo,
        SM_K7_Msg_BattleServerInfo, CM_K7_Req_BattleServerAuth, SM_K7_Req_BattleServerAuth, CM_K7_Req_PVPEnter,
        SM_K7_Req_PVPEnter, CM_K7_Req_PVPRoomList, SM_K7_Req_PVPRoomList, CM_K7_Msg_PVPRoomRefresh,
        SM_K7_Msg_PVPRoomRefresh, CM_K7_Req_RaidStart, SM_K7_Req_RaidStart,
        // records/chat.h
        _Chatting_Info, _Whisper_Info, CM_K7_Req_Chat, SM_K7_Req_Chat, CM_K7_Req_BattleChat, SM_K7_Req_BattleChat,
        CM_K7_Req_Whisper, SM_K7_Req_Whisper, CM_K7_Req_WhisperList, SM_K7_Req_WhisperList, CM_K7_Msg_ChatList,
        SM_K7_Msg_ChatList,
        // records/combat_messages.h
        CM_K7_Req_Hit, SM_K7_Req_Hit, SM_VD_Msg_NpcDie, SM_K7_Msg_Heal, CM_K7_Req_Bump, SM_K7_Req_Bump,
        CM_VD_Msg_MercenaryRespawn, SM_VD_Msg_MercenaryRespawn, CM_K7_Req_SkillUse, SM_K7_Req_SkillUse,
        CM_K7_Msg_SkillEffectAdd, SM_K7_Msg_SkillEffectAdd, CM_K7_Msg_SkillEffectDel, SM_K7_Msg_SkillEffectDel,
        SM_VD_Msg_RecommendEquipItem, SM_VD_Msg_PowerUp, CM_K7_Msg_ItemDropInfo, SM_K7_Msg_ItemDropInfo,
        CM_K7_Req_LocalDropItem, SM_K7_Req_LocalDropItem, CM_K7_Req_DropItemCheck, CM_K7_Req_EquipDropItem,
        SM_K7_Req_EquipDropItem, SM_K7_Msg_EquipDropItem, CM_K7_Req_LocalMissionEnd, SM_K7_Req_LocalMissionEnd,
        CM_K7_Req_LocalQuestDoInfoUpdate, SM_K7_Req_LocalQuestDoInfoUpdate, CM_K7_Msg_MovingInfo, CM_K7_Msg_NpcState,
        CM_K7_Req_NpcAIRange, CM_K7_Msg_NpcAIControl, SM_K7_Msg_NpcAIControl, CM_K7_Req_AttackUser2NPC,
        SM_K7_Req_AttackUser2NPC, CM_K7_Req_AttackNPC2User, SM_K7_Req_AttackNPC2User, CM_K7_Req_AttackNPC2NPC,
        SM_K7_Req_AttackNPC2NPC, CM_K7_Req_AttackUser2User, SM_K7_Req_AttackUser2User,
        // records/equipment.h
        _VDLEquipSlot, _VDLSkillSlot, _EquippedItem,
        // records/event_messages.h
        CM_K7_Req_EventList, SM_K7_Req_EventList, CM_K7_Req_SaleEventList, SM_K7_Req_SaleEventList,
        CM_K7_Req_AttendEventReward, SM_K7_Req_AttendEventReward, CM_K7_Req_ExchangeEventReward,
        SM_K7_Req_ExchangeEventReward, CM_K7_Req_StayConnectReward, SM_K7_Msg_StayConnectReward,
        CM_K7_Req_LinkShareReward, SM_K7_Req_LinkShareReward, CM_K7_Req_ReviewConfirm, CM_K7_Req_EventPopupDailyClose,
        // records/events.h
        _EventSchedule, _EventCommonInfo, _EventInfoBase, _EventBoost, _EventAttendReward, _EventAttendStep,
        _EventAttend, _EventExchangeReward, _EventExchangeRecord, _EventExchange, _EventExtraClearReward,
        _EventSaleItem, _EventSale, _EventShop, _EventConnectReward, _EventConnectStep, _EventConnect, _EventUnknown,
        // records/older/friends.h
        _FriendInfo, CM_K7_Req_GiftSend, SM_K7_Req_GiftSend, CM_K7_Req_FriendList, SM_K7_Req_FriendList,
        CM_K7_Req_FriendFollow, SM_K7_Req_FriendFollow, CM_K7_Req_FriendFollowEnd, SM_K7_Req_FriendFollowEnd,
        CM_K7_Req_FriendSearch, SM_K7_Req_FriendSearch, CM_K7_Req_RecommendFriend, SM_K7_Req_RecommendFriend,
        CM_K7_Req_FriendFuelSend, SM_K7_Req_FriendFuelSend, CM_K7_Req_FormationInvite, SM_K7_Req_FormationInvite,
        SM_K7_Msg_FormationInvite, SM_K7_Msg_FormationPilotRefresh, CM_K7_Req_FormationInviteAccept,
        SM_K7_Req_FormationInviteAccept, SM_K7_Msg_FormationInviteAccept, SM_K7_S2S_FormationPilotRefresh,
        CM_K7_Req_FormationLeave, SM_K7_Req_FormationLeave, SM_K7_S2S_InviteRecentPlayer, SM_K7_Msg_InviteRecentPlayer,
        CM_K7_Req_AcceptInvite,
        // records/older/guild.h
        _FleetBaseInfo, _FleetPointInfo, _FleetInfo, _FleetMemberInfo, _FleetHistory, _FleetSupply, _FleetWarNodeInfo,
        _FleetWarRequest,
        // records/older/guild_messages.h
        CM_K7_Req_FleetMake, SM_K7_Req_FleetMake, CM_K7_Req_FleetJoin, SM_K7_Req_FleetJoin, CM_K7_Req_FleetList,
        SM_K7_Req_FleetList, CM_K7_Req_FleetMemberList, SM_K7_Req_FleetMemberList, CM_K7_Req_FleetInfo,
        SM_K7_Req_FleetInfo, CM_K7_Req_FleetMemberTypeSet, SM_K7_Req_FleetMemberTypeSet, CM_K7_Req_FleetLeave,
        SM_K7_Req_FleetLeave, CM_K7_Req_FleetInfoEdit, SM_K7_Req_FleetInfoEdit, CM_K7_Req_FleetSupplyList,
        SM_K7_Req_FleetSupplyList, CM_K7_Req_FleetSupplyRecv, SM_K7_Req_FleetSupplyRecv, CM_K7_Req_FleetLevelUp,
        SM_K7_Req_FleetLevelUp, CM_K7_Req_FleetMonthlyFee, SM_K7_Req_FleetMonthlyFee, CM_K7_Req_FleetDonation,
        SM_K7_Req_FleetDonation, CM_K7_Req_FleetSkillUpgrade, SM_K7_Req_FleetSkillUpgrade, CM_K7_Req_FleetSkillEquip,
        SM_K7_Req_FleetSkillEquip, SM_K7_S2S_FleetMemberTypeSet, SM_K7_S2S_FleetWarNoti, CM_K7_Req_FleetWarRequest,
        SM_K7_Req_FleetWarRequest, CM_K7_Req_FleetWarAccept, SM_K7_Req_FleetWarAccept, CM_K7_Req_FleetWarNodeOwner,
        SM_K7_Req_FleetWarNodeOwner, CM_K7_Req_FleetWarEnter, SM_K7_Req_FleetWarEnter, CM_K7_Msg_FleetWarNodeRefresh,
        SM_K7_Msg_FleetWarNodeRefresh, SM_K7_Msg_FleetWarNoti,
        // records/hero_content.h
        _VDL_DungeonPlayData, _VDL_Record, _VDL_BattleRecord, _VDL_QuestInfo, _VDL_DailyQuest,
        _VDL_SevenDayChallengeState, _VDL_TimeRewardSaveData, _VDL_BattleStageRewardSaveData, _VDL_PVPSaveData,
        _VDL_NotiFlagData, _VDL_PostBoxSaveData, _VDL_ForgingItemSaveData, _VDL_ForgingSaveData, _VDL_PotionSaveData,
        _VDL_FastCombatSaveData, _MovieADRewardStep, _VDL_ConfigSaveData, _VDL_RecommendAutoEquipWaitInfo,
        VDL_FastCombatResult, _VDL_PVPRecord, _VDL_DungeonCurrentRecord, _VDL_DungeonPCInfo, _VDL_WorldBossState,
        // records/hero_messages.h
        CM_VD_Req_StartBossWave, SM_VD_Msg_ReadyBossWave, CM_VD_Req_LocalBattleStageChange, SM_VD_Msg_BattleStageChange,
        SM_VD_Msg_PlayerPositionChange, SM_VD_Msg_FieldBossStart, SM_VD_Msg_BattleStageBossClear,
        CM_VD_Req_StartDungeon, SM_VD_Req_StartDungeon, CM_VD_Req_DungeonResult, SM_VD_Req_DungeonResult,
        CM_VD_Req_DungeonTopRank, SM_VD_Req_DungeonTopRank, SM_VD_Msg_BossDungeonOpen, CM_VD_Req_StartBossDungeon,
        SM_VD_Req_StartBossDungeon, CM_VD_Msg_BossDungeonLiveInfo, SM_VD_Msg_BossDungeonLiveInfo,
        CM_VD_Req_TimeBossRanking, SM_VD_Req_TimeBossRanking, SM_VD_Req_DragonRaidRanking, CM_VD_Req_WorldBossState,
        SM_VD_Req_WorldBossState, CM_VD_Req_PVPRankList, SM_VD_Req_PVPRankList, CM_VD_Req_PVPTop10RankList,
        SM_VD_Req_PVPTop10RankList, CM_VD_Req_StartPVP, SM_VD_Req_StartPVP, CM_VD_Req_PVPResult, SM_VD_Req_PVPResult,
        CM_VD_Req_ClosePVP, SM_VD_Req_ClosePVP, CM_VD_Req_PVPTimerReward, SM_VD_Req_PVPTimerReward,
        CM_VD_Req_PVPDailyReward, SM_VD_Req_PVPDailyReward, CM_VD_Req_PVPMissionReward, SM_VD_Req_PVPMissionReward,
        SM_VD_Req_PVPDailyRewardRecv, SM_VD_Req_PVPTimeRewardRecv, CM_VD_Req_Ranking, SM_VD_Req_Ranking,
        CM_VD_Req_SaveUserDataToServer, SM_VD_Req_SaveUserDataToServer, CM_VD_Req_LoadUserData, SM_VD_Req_LoadUserData,
        CM_VD_Req_LoadUserDataInLoginStep, SM_VD_Req_LoadUserDataInLoginStep, CM_VD_Msg_LevelUp, SM_VD_Msg_LevelUp,
        CM_VD_Msg_SkillSlotOpen, SM_VD_Msg_SkillSlotOpen, SM_VD_Msg_SytemOpenNoti, SM_VD_Msg_MercenaryOpen,
        CM_VD_Msg_PotionUse, SM_VD_Msg_PotionUse, CM_VD_Req_MovieAdCashReward, SM_VD_Req_MovieAdCashReward,
        SM_VD_Msg_ScrollNotice, SM_VD_Msg_RegularHourAlarm,
        // records/hits.h
        _HitInfo, _DmgInfo, _HealInfo, _SkillEffect,
        // records/item_messages.h
        SM_K7_Msg_ItemRefresh, SM_K7_Req_InventoryExtend, SM_K7_Req_SkillUpgrade, SM_K7_Req_SkillEquip,
        CM_K7_Req_InventoryExtend, CM_K7_Req_SkillUpgrade, CM_K7_Req_SkillEquip, CM_K7_Req_SkillInit,
        SM_K7_Req_SkillInit, CM_K7_Req_ItemList, SM_K7_Req_ItemList, CM_K7_Req_ItemEquip, SM_K7_Req_ItemEquip,
        CM_K7_Req_ItemSell, SM_K7_Req_ItemSell, CM_K7_Req_SpecialItemUse, SM_K7_Req_SpecialItemUse,
        SM_K7_Msg_BoxItemOpen, CM_K7_Req_ItemUpgrade, SM_K7_Req_ItemUpgrade, CM_K7_Req_ItemBuildUp,
        SM_K7_Req_ItemBuildUp, CM_K7_Req_ItemSubOptUpgrade, SM_K7_Req_ItemSubOptUpgrade, CM_K7_Req_ItemSubOptRenew,
        SM_K7_Req_ItemSubOptRenew, CM_K7_Req_PlaneEquip, SM_K7_Req_PlaneEquip, CM_K7_Req_PlaneRemodel,
        SM_K7_Req_PlaneRemodel, CM_K7_Req_PlaneRemodelReset, SM_K7_Req_PlaneRemodelReset, CM_K7_Req_PlaneTreeMake,
        SM_K7_Req_PlaneTreeMake, CM_K7_Req_PlaneTreeInit, SM_K7_Req_PlaneTreeInit, CM_K7_Req_TacticianUpgrade,
        SM_K7_Req_TacticianUpgrade, CM_K7_Req_TacticianEquip, SM_K7_Req_TacticianEquip, CM_K7_Req_MedalEquip,
        SM_K7_Req_MedalEquip, CM_K7_Req_UserMedalList, SM_K7_Req_UserMedalList,
        // records/items.h
        _BaseItemInfo, _ItemSubOpt, _ItemInfo, _PlaneRemodelSlot, _PlaneItemInfo, _SkillItemInfo, _MercenaryItemInfo,
        _TacticianItemInfo, _MedalItemInfo, _CashItemInfo, _GhemInfo, _PointItemInfo, _List_ItemBase, _ItemEffect,
        _ItemSetInfo, _ItemSellResult, _ItemLog, _ShopLog,
        // records/notices.h
        SM_K7_Msg_SimpleNoti, CM_K7_Req_NotiCheck, SM_K7_Req_NotiCheck, SM_K7_Msg_UserGachaNoti,
        SM_K7_Msg_RankerConnect, SM_K7_Msg_UIGuide, CM_K7_Req_UIGuideViewSet, CM_K7_Req_UIGuideViewSync,
        SM_K7_Req_UIGuideViewSync, CM_K7_Req_TotalRanking, SM_K7_Req_TotalRanking,
        // records/pilot.h
        _PCInfo, _PCSimpleInfo, _MicroPCInfo, _RankPCInfo, _TotalRankPCInfo, _PVPRankPCInfo, _Record_Pilot,
        _Record_PilotBattle, _PilotMonthlyData,
        // records/post.h
        _PostMemoData, _PostBoxInfo, CM_K7_Req_PostBox, SM_K7_Req_PostBox, CM_K7_Req_PostBoxOpen, SM_K7_Req_PostBoxOpen,
        CM_K7_Req_PostBoxAllOpen, SM_K7_Req_PostBoxAllOpen, CM_K7_Req_PostBoxDrop, SM_K7_Req_PostBoxDrop, _BasePostBox,
        _PostBoxItemInfo, _PostBoxFollowerNoti,
        // records/older/profile_messages.h
        _HeadquartersReward, CM_K7_Req_HeadquartersRewardList, SM_K7_Req_HeadquartersRewardList,
        CM_K7_Req_HeadquartersUpgrade, SM_K7_Req_HeadquartersUpgrade, CM_K7_Req_HeadquartersRewardRecv,
        SM_K7_Req_HeadquartersRewardRecv, CM_K7_Req_UserSimpleInfo, SM_K7_Req_UserSimpleInfo, CM_K7_Req_UserWarRecord,
        SM_K7_Req_UserWarRecord,
        // records/older/quests.h
        _BaseQuestInfo, _QuestDoInfo, _QuestClearInfo, CM_K7_Req_QuestRecv, SM_K7_Req_QuestRecv, CM_K7_Req_QuestMyList,
        SM_K7_Req_QuestMyList, SM_K7_Msg_QuestClear, CM_K7_Req_QuestReward, SM_K7_Req_QuestReward, CM_K7_Req_QuestClose,
        SM_K7_Req_QuestClose, CM_K7_Req_QuestSlotExtend, SM_K7_Req_QuestSlotExtend, CM_K7_Req_ChallengeStart,
        SM_K7_Req_ChallengeStart, CM_K7_Req_ChallengeReset, SM_K7_Req_ChallengeReset, CM_K7_Req_ChallengePlayState,
        SM_K7_Req_ChallengePlayState,
        // records/older/realm_war.h
        _RVRNode, _RVRBonusStat, _RVRScore, CM_K7_Req_RVRNodeList, SM_K7_Req_RVRNodeList, CM_K7_Req_RVREnter,
        SM_K7_Req_RVREnter, SM_K7_Msg_RVRNodeRefresh, CM_K7_Req_RVRNodeBattleInfo, SM_K7_Req_RVRNodeBattleInfo,
        SM_K7_Msg_RVRNoti,
        // records/rewards.h
        _EventRewardInfo,
        // records/save.h
        _VDL_SaveData, _VDL_SaveFileData,
        // records/shop_messages.h
        CM_K7_Req_ShopBuy, SM_K7_Req_ShopBuy, CM_K7_Req_IAP, SM_K7_Req_IAP, CM_K7_Req_IAPGhem, SM_K7_Req_IAPGhem,
        CM_K7_Req_SteamPurchase, SM_K7_Req_SteamPurchase, CM_K7_Req_MovieAdReward, SM_K7_Req_MovieAdReward,
        CM_K7_Req_MovieAdBuff, SM_K7_Req_MovieAdBuff, _IdleRewardStep, CM_K7_Req_IdleRewardStep,
        SM_K7_Req_IdleRewardStep, CM_K7_Req_AutoPremium, SM_K7_Req_AutoPremium,
        // records/older/town.h
        _TownInfo, _TownPos, _TownPosWithPilotIdx, _TownPCInfo, CM_K7_Req_TownEnter, SM_K7_Req_TownEnter,
        CM_K7_Req_TownMove, SM_K7_Req_TownMove, CM_K7_Req_TownExit, SM_K7_Req_TownExit, CM_K7_Msg_TownUserChange,
        SM_K7_Msg_TownUserChange, CM_K7_Msg_TownPosSync, SM_K7_Msg_TownPosSync, CM_K7_Req_TownList, SM_K7_Req_TownList,
        CM_K7_Req_TownChange, SM_K7_Req_TownChange, CM_K7_Req_TownChangeDisconnect, SM_K7_Req_TownChangeDisconnect,
        _GloryBallonDonateRank, _GloryBallonDonateData, CM_K7_Req_GloryBallonDonation, SM_K7_Req_GloryBallonDonation,
        CM_K7_Req_GloryBallonData, SM_K7_Req_GloryBallonData, SM_K7_Msg_GloryBalloonState,
        SM_K7_Msg_GloryBallonEventSync, _UserShopItemRegist, _UserShopItem, _UserShopInfo, CM_K7_Req_UserShopRegist,
        SM_K7_Req_UserShopRegist, CM_K7_Req_UserShopClose, SM_K7_Req_UserShopClose, CM_K7_Req_UserShopView,
        SM_K7_Req_UserShopView, CM_K7_Req_UserShopViewClose, CM_K7_Req_UserShopBuy, SM_K7_Req_UserShopBuy,
        CM_K7_Req_TaxInfo, SM_K7_Req_TaxInfo>();
    // The same object on each call, so a caller may keep the reference instead of copying hundreds
    // of entries. It is built by the first call; threads that come meanwhile wait until it is
    // whole, and later calls go straight to this line. It lasts until the program's statics are
    // destroyed, which happens in the reverse order of their completion. A static that was
    // completed before this one is destroyed after it, so its destructor must not use the registry
    // any more.
    return all;
}

// Here the time of the first call matters, as the manager's sheets are read then and not again.
// Say it lists 40 sheets at that moment: the registry is made of the three types named below and
// 40 calls of Add. If a 41st sheet is listed afterwards, the next call still returns the registry
// made from 40. So whatever lists sheets has to be finished before anyone calls this; a call that
// came too early is not mended by calling again.
const record::Registry& InfozLib::FormatterInitializer::Register() {
    // The lambda is called on the spot, by the brackets at its end. That lets a loop fill the
    // registry while the static itself stays const. If anything in it throws, the static counts as
    // not built: the exception reaches the caller, and the next call begins again with a new r, so
    // nobody gets a half-filled registry. Nothing that runs inside may call this Register again,
    // not even by way of the manager: entering the initialization of a static a second time on the
    // same thread is undefined behaviour.
    static const auto all = [] {
        // These can be named as types because they are known when this is compiled, while the
        // sheets are only found at run time. None of the three is in the _Preset list above, so
        // this is the one place in these two registries where they are named. The local is not
        // const, as the loop still has to add to it.
        auto r = record::Registry::Of<TypeHint, After_TypeHint, _InfozBinaryHeader>();
        // Taken by reference, so no sheet is copied on the way; only its info is passed on. No
        // sheet is left out, and the loop doesn't ask whether one has any rows. If the manager
        // lists none, the loop does nothing and the registry is left with the three types above,
        // without any error to tell the caller so. The wait that the static imposes holds back
        // other callers of this method, but not code that changes the manager's sheets: that must
        // not run on another thread during this loop.
        for (auto& sheet : InfozMgr::Instance().sheets()) r.Add(sheet.info);
        // By value, since r ends with the lambda and a reference to it would be left hanging. The
        // static is complete only once it has received this value, and only then do waiting
        // threads go on, so they see the registry with its sheets and never a stage of the loop.
        return r;
    }();
    // After the first call this is all that happens: the lambda is skipped and the manager is not
    // asked again, so it costs little to call this wherever the registry is needed. The const
    // keeps callers from adding to what they all share. A further type that is not a sheet
    // therefore belongs in the lambda, beside the three that are named there.
    return all;
}
