// Which answers and pushes of the service the game knows, by their numbers.
#include "k7dazi_mgr.h"
#include "records/account_messages.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/event_messages.h"
#include "records/hero_messages.h"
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
#include <array>

namespace KVR7 {

// Sifts what the service sends before it goes to the message bus. NumbersOf turns a list of
// message classes into an array of their _CMD numbers at compile time, and AddBasePacket looks up
// the number of each box in it. A listed number with a fitting message is passed on; otherwise a
// null may be posted in its place. The lookup is a binary search, so kAnswers must stay in
// ascending order: a new class goes where its number belongs, whatever the headings say, or the
// assert below stops the build. Two equal numbers side by side would pass that assert.
template <class... M> static constexpr std::array<int32_t, sizeof...(M)> NumbersOf() { return {M::_CMD...}; }

// clang-format off
static constexpr auto kAnswers = NumbersOf<
    // Signing in and the account
    CM_K7_PING_PONG, SM_K7_Req_ServerList, SM_K7_Login, SM_K7_Req_VersionCheck, SM_K7_Req_AccountLink,
    SM_K7_CreateUserInfo, SM_K7_Msg_PilotRefresh, SM_K7_Req_NickNameCheck, SM_K7_Msg_RecordRefresh,
    SM_K7_Msg_StoreAchievementCheck, SM_K7_Req_MedalRecv,
    // Items, equipment, skills
    SM_K7_Req_ItemList, SM_K7_Msg_ItemRefresh, SM_K7_Req_ItemEquip, SM_K7_Req_ItemUpgrade, SM_K7_Req_ItemBuildUp,
    SM_K7_Req_ShopBuy, SM_K7_Req_PlaneEquip, SM_K7_Req_PlaneRemodel, SM_K7_Req_PlaneRemodelReset,
    SM_K7_Req_PlaneTreeMake, SM_K7_Req_SkillUpgrade, SM_K7_Req_SkillEquip, SM_K7_Req_SkillInit, SM_K7_Req_PlaneTreeInit,
    SM_K7_Req_TacticianUpgrade, SM_K7_Req_TacticianEquip, SM_K7_Req_MedalEquip, SM_K7_Req_ItemSell,
    // Mail and gifts
    SM_K7_Req_PostBox, SM_K7_Req_PostBoxOpen, SM_K7_Req_PostBoxAllOpen, SM_K7_Req_PostBoxDrop, SM_K7_Req_GiftSend,
    // Battles
    SM_K7_Req_MissionStart, SM_K7_Msg_BattleServerInfo, SM_K7_Req_MissionJoin, SM_K7_Req_MissionReady,
    SM_K7_Req_SelectMissionBranch, SM_K7_Msg_MissionRespawn, SM_K7_Msg_MissionUserRefresh, SM_K7_Msg_MissionMessage,
    SM_K7_Msg_MissionBoard, SM_K7_Msg_MissionTimer, SM_K7_Msg_MissionUserRespawn, SM_K7_Msg_FlagUser,
    SM_K7_Msg_WaveChange, SM_VD_Msg_MercenaryRespawn, CM_K7_Msg_MovingInfo, SM_K7_Req_MissionClearInfo,
    CM_K7_Msg_NpcState, SM_K7_Req_AttackUser2NPC, SM_K7_Req_AttackNPC2User, SM_K7_Req_AttackNPC2NPC,
    SM_K7_Req_AttackUser2User, SM_K7_Req_Hit, SM_VD_Msg_NpcDie, SM_K7_Msg_ItemDropInfo, SM_K7_Req_EquipDropItem,
    SM_VD_Msg_RecommendEquipItem, SM_K7_Req_LocalQuestDoInfoUpdate, SM_K7_Msg_BattleEndSync, SM_K7_Msg_MissionEnd,
    SM_K7_Req_MissionClose, SM_K7_Msg_SkillEffectAdd, SM_K7_Msg_SkillEffectDel, SM_K7_Msg_Heal,
    // The hero in battle
    SM_VD_Msg_ReadyBossWave, SM_VD_Msg_BattleStageChange, SM_VD_Msg_PlayerPositionChange, SM_VD_Req_StartBossDungeon,
    SM_VD_Req_TimeBossRanking, SM_VD_Req_StartPVP, SM_VD_Req_DungeonResult, SM_VD_Req_DungeonTopRank,
    SM_VD_Req_PVPResult, SM_VD_Msg_BossDungeonLiveInfo, SM_VD_Req_DragonRaidRanking, SM_VD_Msg_BattleStageBossClear,
    SM_VD_Msg_LevelUp, SM_VD_Msg_SkillSlotOpen, SM_VD_Msg_PotionUse, SM_VD_Msg_SytemOpenNoti,
    SM_VD_Req_PVPDailyRewardRecv, SM_VD_Req_PVPTimeRewardRecv, SM_VD_Msg_MercenaryOpen, SM_VD_Msg_FieldBossStart,
    SM_VD_Msg_ScrollNotice, SM_VD_Req_MovieAdCashReward, SM_K7_Msg_NpcAIControl, SM_K7_Msg_BattleWaitStep,
    SM_VD_Msg_PowerUp,
    // The arena, rankings
    SM_VD_Req_PVPRankList, SM_VD_Req_PVPTop10RankList, SM_VD_Req_Ranking, CM_K7_Req_Cheat_MissionEnd, CM_K7_Msg_Relay,
    // Realm war
    SM_K7_Req_RVRNodeList, SM_K7_Req_RVREnter, SM_K7_Msg_RVRNodeRefresh, SM_K7_Req_RVRNodeBattleInfo, SM_K7_Msg_RVRNoti,
    // Challenges
    SM_K7_Req_ChallengeStart, SM_K7_Req_ChallengeReset, SM_K7_Req_ChallengePlayState,
    // Quests
    SM_K7_Req_QuestRecv, SM_K7_Req_QuestMyList, SM_K7_Msg_QuestClear, SM_K7_Req_QuestReward, SM_K7_Req_QuestClose,
    // Arena rooms
    SM_K7_Req_PVPEnter, SM_K7_Req_PVPRoomList, SM_K7_Msg_PVPRoomRefresh,
    // Raids
    SM_K7_Req_RaidStart,
    // Local saves
    SM_K7_Local_Load, SM_K7_Local_Save, SM_K7_Local_LoadList,
    // The cloud
    SM_VD_Req_SaveUserDataToServer, SM_VD_Req_LoadUserData, SM_VD_Req_LoadUserDataInLoginStep,
    // Guilds
    SM_K7_Req_FleetMake, SM_K7_Req_FleetJoin, SM_K7_Req_FleetList, SM_K7_Req_FleetMemberList, SM_K7_Req_FleetInfo,
    SM_K7_Req_FleetMemberTypeSet, SM_K7_Req_FleetLeave, SM_K7_Req_FleetInfoEdit, SM_K7_Req_FleetSupplyList,
    SM_K7_Req_FleetSupplyRecv, SM_K7_Req_FleetLevelUp, SM_K7_Req_FleetMonthlyFee, SM_K7_Req_FleetSkillUpgrade,
    SM_K7_Req_FleetSkillEquip, SM_K7_Req_FleetWarRequest, SM_K7_Req_FleetWarNodeOwner, SM_K7_Req_FleetWarEnter,
    SM_K7_Msg_FleetWarNodeRefresh,
    // Friends
    SM_K7_Req_FriendList, SM_K7_Req_FriendFollow, SM_K7_Req_FriendFollowEnd, SM_K7_Req_FriendSearch,
    SM_K7_Req_RecommendFriend, SM_K7_Req_FriendFuelSend,
    // Parties
    SM_K7_Req_FormationInvite, SM_K7_Msg_FormationInvite, SM_K7_Msg_FormationPilotRefresh,
    SM_K7_Req_FormationInviteAccept,
    // Special items, names
    SM_K7_Req_SpecialItemUse, SM_K7_Req_AutoPremium, SM_K7_Req_NickNameChange, SM_K7_Req_CountryCodeChange,
    SM_K7_Req_InventoryExtend,
    // Headquarters
    SM_K7_Req_HeadquartersRewardList, SM_K7_Req_HeadquartersUpgrade, SM_K7_Req_HeadquartersRewardRecv,
    // Town
    SM_K7_Req_TownEnter, SM_K7_Req_TownMove, SM_K7_Req_TownExit, SM_K7_Msg_TownUserChange, SM_K7_Msg_TownPosSync,
    SM_K7_Req_TownList, SM_K7_Req_TownChange, SM_K7_Req_GloryBallonDonation, SM_K7_Req_GloryBallonData,
    SM_K7_Msg_GloryBalloonState, SM_K7_Req_UserShopRegist, SM_K7_Req_UserShopClose, SM_K7_Req_UserShopView,
    SM_K7_Req_UserShopBuy,
    // Profiles
    SM_K7_Req_TaxInfo, SM_K7_Req_UserSimpleInfo, SM_K7_Req_UserWarRecord, SM_K7_Req_UserMedalList,
    // Events
    SM_K7_Req_EventList, SM_K7_Req_SaleEventList, SM_K7_Req_AttendEventReward, SM_K7_Req_ExchangeEventReward,
    SM_K7_Msg_StayConnectReward, SM_K7_Req_MovieAdReward, SM_K7_Req_MovieAdBuff, SM_K7_Req_LinkShareReward,
    SM_K7_Req_IdleRewardStep,
    // Invitations
    SM_K7_Msg_InviteRecentPlayer, SM_K7_Req_TotalRanking,
    // Purchases
    SM_K7_Req_IAP, SM_K7_Req_IAPGhem, SM_K7_Req_CouponUse,
    // Chat
    SM_K7_Req_Chat, SM_K7_Req_BattleChat, SM_K7_Req_Whisper, SM_K7_Msg_ChatList, SM_K7_Req_NotiCheck,
    // Notices
    SM_K7_Msg_SimpleNoti, SM_K7_Msg_UserGachaNoti, SM_K7_Msg_RankerConnect, SM_K7_Msg_GloryBallonEventSync,
    SM_K7_Msg_UIGuide, SM_K7_Req_UIGuideViewSync, SM_K7_Msg_ConnectError>();
// clang-format on
static_assert(std::ranges::is_sorted(kAnswers), "they go by their numbers");

// The box must not be null, as its packet and number are read without a test, but the packet in it
// may be. The branches only decide what message becomes; posting is left to the last line, so that
// an unknown number, a wrong class and an empty box all end the same way.
void K7DAziMgr::AddBasePacket(const Ptr<_PacketBox>& pThePacket) {
    // What comes while there is no bridge is dropped, not kept for later.
    if (!CheckInstance()) return;
    // A pointer of its own: setting it to null or to the inner message below leaves the box as it
    // was.
    auto message = pThePacket->packet;
    // Goes by the number on the box, not by the message's CMD(), so it also works when the box is
    // empty. A message class that is missing from kAnswers ends here even if its packet was read
    // well.
    if (!std::ranges::binary_search(kAnswers, pThePacket->nCmd)) {
        // Unlisted numbers above 990000 are passed over without a log entry: 990000 is still
        // reported, 990001 is not. Both lose their message all the same.
        if (pThePacket->nCmd <= 990000) DebugEx::LogError("ERR~~!! Unknown Message Recieve : {0}", pThePacket->nCmd);
        message = nullptr;
    } else if (message && message->CMD() != pThePacket->nCmd) {
        // The box says one number and the message another. Receivers would get a class that does
        // not belong to the announced number, so it is treated like no message. Nothing is logged
        // for this.
        message = nullptr;
    } else if (auto relay = Cast<CM_K7_Msg_Relay>(message)) {
        // The relay is only a wrapper, and receivers get the move itself. This has to come after
        // the comparison above, since the box bears the relay's number while the move inside has
        // its own. If nothing comes out of the relay, message is null from here on.
        message = relay->GetData<CM_K7_Msg_MovingInfo>(); // other players' moves come as bytes
    }
    // A real message is posted whatever the log option says. A null is posted too, except when
    // that option is ENFORCE: then unknown, mismatched and empty answers end here without a trace
    // on the bus.
    if (message || !bPreOption_Log_Enforce()) AddPacketReceive(message); // null makes windows redraw
}
}
