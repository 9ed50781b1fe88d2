#include "msg_mgr.h"
#include "device.h"
#include "k7dazi_mgr.h"
#include "records/account_messages.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/event_messages.h"
#include "records/friends.h"
#include "records/guild_messages.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "records/post.h"
#include "records/profile_messages.h"
#include "records/quests.h"
#include "records/realm_war.h"
#include "records/shop_messages.h"
#include "records/town.h"
#include "service/request.h"
#include "tables/realm_war.h"
#include "tables/shop.h"
#include "tables/strings.h"
#include "value_mgr.h"

namespace KVR7 {
namespace {

// Ask(&Request::ReqPostBoxOpen, nThePostIdx): if there is a service.
void Ask(auto question, const auto&... args) {
    if (auto* pRequest = K7DAziMgr::pRequest()) std::invoke(question, *pRequest, args...);
}

// Send(&CM_K7_Req_FleetList::nPage, 1, &CM_K7_Req_FleetList::szKeyword, "owls"): a message with these members.
void Fill(auto&) {}
template <class M, class T> void Fill(M& msg, T M::*member, const auto& value, const auto&... more) {
    msg.*member = value;
    Fill(msg, more...);
}
template <class M, class T> void Send(T M::*member, const auto& value, const auto&... more) {
    Ask([&](Request& r) { r.Send<M>([&](M& msg) { Fill(msg, member, value, more...); }); });
}
template <class M> void Send() {
    Ask([](Request& r) { r.Send<M>(); });
}
Text Room() { return K7DAziMgr::GetMissionRoomID(); }
}

void _MsgMgr::Init() {
    auto& settings = StoredSettings();
    m_szAppName = settings.GetString(LOGIN_KEY_APPNAME, "002Vdl_");
    m_szChannelName = settings.GetString(LOGIN_KEY_CHANNELNAME, "QORV_");
    m_szUserID = settings.GetString(LOGIN_KEY_USERID);
    DebugEx::ReqExceptionSave = [](auto& szText) { ReqExceptionSave(szText); };
    m_bIsReady = true;
}

// -- Signing in

static void OnceReady(Dele_VoidCallback connect) { // one after the other: the last call wins
    auto wait = [](Dele_VoidCallback then) -> Routine {
        while (!K7DAziMgr::CheckIsReady()) co_await NextFrame();
        then();
    };
    if (auto* pWorld = World::Current()) pWorld->routines.StartSingle(_MsgMgr::Instance(), wait(connect), "_MsgMgr");
}
void _MsgMgr::Connect() {
    OnceReady(
        [] { Ask(&Request::Connect, _gValueMgr::Instance()->m_szServerIP, _gValueMgr::Instance()->m_nServerPort); });
}
void _MsgMgr::Connect(const std::string& szIP, int32_t nPort) {
    OnceReady([=] { Ask(&Request::Connect, szIP, nPort); });
}
void _MsgMgr::Connect(const _ServerListInfo& i) { Connect(i.szIP, i.nPort); }

static void SignIn(const std::string& szTheUserID, auto ask) { // the next start offers the same user
    auto* p = _MsgMgr::Instance();
    if (!p || !K7DAziMgr::pRequest()) return;
    p->m_szUserID = szTheUserID;
    ask(p->m_szAppName, p->m_szChannelName);
    StoredSettings().SetString(_MsgMgr::LOGIN_KEY_USERID, szTheUserID);
    StoredSettings().Save();
}
ERRCODE _MsgMgr::ReqVDLSaveDataLoad(const std::string& szTheUserID, const std::optional<Bytes>& TheSavedData,
                                    Ptr<_VDL_SaveFileData>& OutData) {
    OutData = nullptr;
    auto result = ERRCODE::FAIL;
    SignIn(szTheUserID, [&](auto& szApp, auto& szChannel) {
        result = K7DAziMgr::ReqVDLSaveDataLoad(szApp, szChannel, szTheUserID, TheSavedData, OutData);
    });
    return result;
}
void _MsgMgr::ReqNickNameCheck(const std::string& s) {
    Ask([&](auto&) { Instance()->m_szNickName = s; });
}
void _MsgMgr::ReqNickNameChange(const std::string& s) {
    ReqNickNameCheck(s);
    Ask(&Request::ReqNickNameChange, s);
}
void _MsgMgr::MakePilot(NATION) {
    Ask([](auto& r) { r.ReqVDLMakeCharacter(Instance()->m_szNickName, 1); });
}
void _MsgMgr::ReqServerList(const std::string& s) {
    using M = CM_K7_Req_ServerList;
    if (!K7DAziMgr::bIsConnect_ListSer()) return;
    auto& my = *Instance();
    my.m_szUserID = s;
    Send(&M::szAppName, my.m_szAppName, &M::szChannelName, my.m_szChannelName, &M::szLoginKey, s);
}
ERRCODE _MsgMgr::ReqAccountLink(const Text& c, const Text& a, const Text& l) {
    auto result = ERRCODE::FAIL;
    Ask([&](auto& r) { result = r.ReqAccountLink(c, a, l); });
    if (result == ERRCODE::SUCCESS && Instance()) Instance()->m_szUserID = l;
    return result;
}
void _MsgMgr::ReqAccountLinkOverWrite(const Text& c, const Text& a, const Text& l) {
    using M = CM_K7_Req_AccountLink;
    if (c.empty() || a.empty() || l.empty()) return;
    Send(&M::szChannelName, c, &M::szAppName, a, &M::szLoginKey, l, &M::bIsOverwrite, true);
}

// -- Battles

void _MsgMgr::Send_CM_K7_Req_MissionStart(const Text& s, bool b) {
    using M = CM_K7_Req_MissionStart;
    Send(&M::szClassifiedMissionIdx, s, &M::bIsSoloPlay, b);
}
void _MsgMgr::Send_CM_K7_Req_MissionJoin(const Text& _id) { Send(&CM_K7_Req_MissionJoin::_id, _id); }
void _MsgMgr::Send_CM_K7_Req_MissionReady(const Text& _id) { Send(&CM_K7_Req_MissionReady::_id, _id); }
void _MsgMgr::Send_CM_K7_Req_SelectMissionBranch(int32_t n) {
    using M = CM_K7_Req_SelectMissionBranch;
    Send(&M::_id, Room(), &M::nSelectBranch, n);
}
void _MsgMgr::Send_CM_K7_Req_Cheat_MissionEnd() { Send(&CM_K7_Req_Cheat_MissionEnd::_id, Room()); }
void _MsgMgr::Send_CM_K7_Msg_MovingInfo(const Dict<int64_t, Ptr<_MovingInfo>>& d) {
    using M = CM_K7_Msg_MovingInfo;
    Ask([&](auto&) { Send(&M::_id, K7DAziMgr::pPCInfo()->_id, &M::MovingInfo, d); });
}
void _MsgMgr::Send_CM_K7_Req_AttackUser2NPC(const List<Ptr<_MissionDmgInfo>>& l) {
    using M = CM_K7_Req_AttackUser2NPC;
    Send(&M::_id, Room(), &M::NPCDmgInfoz, l);
}
void _MsgMgr::Send_CM_K7_Req_AttackNPC2NPC(const Text& s, const List<Ptr<_MissionDmgInfo>>& l) {
    using M = CM_K7_Req_AttackNPC2NPC;
    Send(&M::_id, Room(), &M::szClassifiedObjectPerIdx, s, &M::NPCDmgInfoz, l);
}
void _MsgMgr::ReqHit(const List<Ptr<_HitInfo>>& l) { Ask(&Request::ReqHit, Room(), l); }
void _MsgMgr::ReqSkillUse(int32_t n, const List<Ptr<_MissionObjKey>>& l) { Ask(&Request::ReqSkillUse, Room(), n, l); }
void _MsgMgr::ReqSkillEffectPassiveStop(int32_t n) { Ask(&Request::ReqSkillEffectPassiveStop, Room(), n); }
void _MsgMgr::ReqSkillEffectPassiveStop_Squadron() { ReqSkillEffectPassiveStop(Int(IDX_SKILLINFO::SQUADRON_FLIGHT)); }
void _MsgMgr::ReqNpcAIRange(const List<int64_t>& in, const List<int64_t>& out) {
    using M = CM_K7_Req_NpcAIRange;
    Send(&M::listRangeIn, in, &M::listRangeOut, out);
}
void _MsgMgr::ReqIntroMissionStart() { Ask(&Request::ReqIntroMissionStart); }
void _MsgMgr::ReqIntroMissionEnd() { Ask(&Request::ReqIntroMissionEnd); }
void _MsgMgr::ReqMissionClose() { Send<CM_K7_Req_MissionClose>(); }
void _MsgMgr::ReqStartBossWave() { Ask(&Request::ReqStartBossWave); }
void _MsgMgr::ReqStartDungeon(int32_t n) { Ask(&Request::ReqStartDungeon, n); }

// -- Things, growth, the shop

void _MsgMgr::ReqShopBuy(int32_t nList, int32_t nItem, int32_t nPrice, bool bOnePlusOne) {
    Ask(&Request::ReqShopBuy, nList, nItem, nPrice, bOnePlusOne);
}
void _MsgMgr::ReqInventoryExtend(bool) { Ask(&Request::ReqInventoryExtend); }
void _MsgMgr::ReqSkillEquip(int64_t n, ITEM_EQUIPPOS pos) { Ask(&Request::ReqSkillEquip, n, pos); }
void _MsgMgr::ReqSkillUpgrade(int64_t n) { Ask(&Request::ReqSkillUpgrade, n); }
void _MsgMgr::ReqMovieAdReward() { Ask(&Request::ReqMovieAdReward); }
void _MsgMgr::ReqMovieAdAttackBuff() { Ask(&Request::ReqMovieAdAttackBuff); }
void _MsgMgr::ReqMovieAdGhemBuff() { Ask(&Request::ReqMovieAdGhemBuff); }
void _MsgMgr::ReqReviewConfirm() { Ask(&Request::ReqReviewConfirm); }
void _MsgMgr::ReqCouponUse(const Text& s) { Ask(&Request::ReqCouponUse, s); }

// -- Mail, events, chat

void _MsgMgr::ReqPostBox() { Ask(&Request::ReqPostBox); }
void _MsgMgr::ReqPostBoxOpen(int64_t n) { Ask(&Request::ReqPostBoxOpen, n); }
void _MsgMgr::ReqPostBoxOpenAll() { Ask(&Request::ReqPostBoxOpenAll); }
void _MsgMgr::ReqEventList() { Ask(&Request::ReqEventList); }
void _MsgMgr::ReqEventPopupDailyClose(bool b) { Ask(&Request::ReqEventPopupDailyClose, b); }
void _MsgMgr::ReqChat(const Text& s, CHAT_TYPE nType) { Ask(&Request::ReqChat, s, nType); }
void _MsgMgr::ReqBattleChat(const Text& s) { Ask(&Request::ReqBattleChat, s); }

// -- Requests of the older game

void _MsgMgr::Login(const std::string& szTheUserID, const Bytes& TheSavedData) {
    SignIn(szTheUserID,
           [&](auto& szApp, auto& szChannel) { Ask(&Request::Login, szApp, szChannel, szTheUserID, TheSavedData); });
}

static void SendLogin(auto M, const auto&... more) {
    using Msg = decltype(M);
    if (auto* p = _MsgMgr::Instance())
        Send(&Msg::strChannelName, p->m_szChannelName, &Msg::strAppName, p->m_szAppName, &Msg::strLoginKey,
             p->m_szUserID, more...);
}
void _MsgMgr::Send_CM_K7_Local_Save(const Text& szTitle, const Text& szData) {
    using M = CM_K7_Local_Save;
    SendLogin(M(), &M::strTitle, szTitle, &M::strData, szData);
}
void _MsgMgr::Send_CM_K7_Local_Load(int64_t n) { SendLogin(CM_K7_Local_Load(), &CM_K7_Local_Load::nDBIdx, n); }
void _MsgMgr::Send_CM_K7_Local_LoadList() { SendLogin(CM_K7_Local_LoadList()); }

void _MsgMgr::ReqItemList() { Send<CM_K7_Req_ItemList>(); }
void _MsgMgr::ReqItemEquip(int64_t n, ITEM_EQUIPPOS pos) {
    using M = CM_K7_Req_ItemEquip;
    Send(&M::nItemDBIdx, n, &M::nEquipPos, pos);
}
void _MsgMgr::ReqItemUpgrade(int64_t n, int32_t nProtect, int32_t nStabilizer) {
    using M = CM_K7_Req_ItemUpgrade;
    Send(&M::nItemDBIdx, n, &M::nUseProtectItemCnt, nProtect, &M::nUseStabilizerItemCnt, nStabilizer);
}
void _MsgMgr::ReqItemSell(const List<int64_t>& l) {
    if (!l.empty()) Send(&CM_K7_Req_ItemSell::listSellItemDBIdxz, l);
}
void _MsgMgr::ReqEquipDropItem(int64_t n, ITEM_EQUIPPOS pos) {
    using M = CM_K7_Req_EquipDropItem;
    Send(&M::nItemDBIdx, n, &M::nEquipPos, pos);
}
void _MsgMgr::ReqSpecialItemUse(int64_t n) { Send(&CM_K7_Req_SpecialItemUse::nDBIdx, n); }
void _MsgMgr::ReqAutoPremium(bool b) { Send(&CM_K7_Req_AutoPremium::bIsUseItem, b); }
void _MsgMgr::ReqPlaneEquip(int64_t n) { Send(&CM_K7_Req_PlaneEquip::nDBIdx, n); }
void _MsgMgr::ReqPlaneRemodel(int64_t n, int32_t nSlot) {
    using M = CM_K7_Req_PlaneRemodel;
    Send(&M::nDBIdx, n, &M::nRemodelSlotIdx, nSlot);
}
void _MsgMgr::ReqPlaneRemodelReset(int64_t n, int32_t nSlot, bool b) {
    using M = CM_K7_Req_PlaneRemodelReset;
    Send(&M::nDBIdx, n, &M::nSlotIdx, nSlot, &M::bIsUseItem, b);
}
void _MsgMgr::ReqPlaneRemodelResetAll(int64_t n) { ReqPlaneRemodelReset(n, -1, true); }
void _MsgMgr::ReqPlaneTreeMake(int32_t n) { Send(&CM_K7_Req_PlaneTreeMake::nPlaneInfoIdx, n); }
void _MsgMgr::ReqPlaneTreeInit(PLANE_TREE_TAB nTab, bool b) {
    using M = CM_K7_Req_PlaneTreeInit;
    Send(&M::nTreeTab, nTab, &M::bIsUseItem, b);
}
void _MsgMgr::ReqSkillInit(SKILL_TAB_TYPE nTab, bool b) {
    using M = CM_K7_Req_SkillInit;
    Send(&M::nSkillTapType, nTab, &M::bIsUseItem, b);
}
void _MsgMgr::ReqTacticianUpgrade(int64_t n) { Send(&CM_K7_Req_TacticianUpgrade::nTacticianDBIdx, n); }
void _MsgMgr::ReqTicticianEquip(int64_t n, ITEM_EQUIPPOS pos) {
    using M = CM_K7_Req_TacticianEquip;
    Send(&M::nTacticianDBIdx, n, &M::nEquipPos, pos);
}
void _MsgMgr::ReqMedalEquip(int32_t n, ITEM_EQUIPPOS pos) {
    using M = CM_K7_Req_MedalEquip;
    Send(&M::nInfoIdx, n, &M::nEquipPos, pos);
}
void _MsgMgr::ReqHeadquartersRewardList() { Send<CM_K7_Req_HeadquartersRewardList>(); }
void _MsgMgr::ReqHeadquartersRewardRecv() { Send<CM_K7_Req_HeadquartersRewardRecv>(); }
void _MsgMgr::ReqHeadquartersUpgrade(int32_t n) { Send(&CM_K7_Req_HeadquartersUpgrade::nUpgrade, n); }

void _MsgMgr::ReqMissionClearInfo() { Send<CM_K7_Req_MissionClearInfo>(); }
void _MsgMgr::ReqRaidStart(const Text& s, bool b) {
    using M = CM_K7_Req_RaidStart;
    Send(&M::szClassifiedMissionIdx, s, &M::bIsSoloPlay, b);
}
void _MsgMgr::ReqChallengePlayState() { Send<CM_K7_Req_ChallengePlayState>(); }
void _MsgMgr::ReqChallengeReset(int32_t n) { Send(&CM_K7_Req_ChallengeReset::nChallengeIdx, n); }
void _MsgMgr::ReqChallengeStart(int32_t n, int32_t nStage, bool b) {
    using M = CM_K7_Req_ChallengeStart;
    K7DAziMgr::nChallengeIdx(n);
    Send(&M::nChallengeIdx, n, &M::nStage, nStage, &M::bIsSoloPlay, b);
}
void _MsgMgr::ReqPVPRoomList(bool b) {
    using M = CM_K7_Req_PVPRoomList;
    Ask([&](auto&) { Send(&M::nBaseUpdateTime, K7DAziMgr::pData()->pvplistdata.nBaseUpdateTime, &M::bIsView, b); });
}
void _MsgMgr::ReqPVPRoomEnter(int32_t n) {
    Ask([&](auto& r) { r.m_bIsMissionSoloPlay = false; });
    Send(&CM_K7_Req_PVPEnter::nRoomIdx, n);
}
void _MsgMgr::ReqRVRNodeList(bool b) {
    using M = CM_K7_Req_RVRNodeList;
    Ask([&](auto&) { Send(&M::nBaseUpdateTime, K7DAziMgr::pData()->rvrlistdata.nBaseUpdateTime, &M::bIsView, b); });
}
void _MsgMgr::ReqRVRNodeBattleInfo(int32_t n) { Send(&CM_K7_Req_RVRNodeBattleInfo::nNodeIdx, n); }
void _MsgMgr::ReqRVREnter(int32_t n) {
    using M = CM_K7_Req_RVREnter;
    K7DAziMgr::nRVRIdx(n);
    if (auto* node = K7DAziMgr::GetInfozData<RVRNodeInfo>("RVRNodeInfo", n))
        Send(&M::szClassfiedIdx, Format("RVR-00-{0:D2}-{1:D2}", node->nWarType, node->nBaseWarType), &M::nNodeIdx, n);
}
void _MsgMgr::ReqBattleServerAuth(const _BattleServerConnInfo& i) {
    using M = CM_K7_Req_BattleServerAuth;
    Send(&M::nPilotIdx, K7DAziMgr::GetMyPilotIdx(), &M::szRoom_id, i.szRoom_id, &M::szClassfiedIdx, i.szClassfiedIdx,
         &M::nBattleType, i.nBattleType, &M::bIsSoloPlay, i.bIsSoloPlay, &M::bIsNewRoom, i.bIsNewRoom);
}
void _MsgMgr::ReqAcceptInvite(BATTLE_TYPE nType, const Text& szRoom) {
    using M = CM_K7_Req_AcceptInvite;
    Send(&M::nBattleType, nType, &M::szRoom_id, szRoom);
}
void _MsgMgr::ReqQuestMyList() { Send<CM_K7_Req_QuestMyList>(); }
void _MsgMgr::ReqQuestRecv(int32_t n) { Send(&CM_K7_Req_QuestRecv::nQuestIdx, n); }
void _MsgMgr::ReqQuestClose(int32_t n) { Send(&CM_K7_Req_QuestClose::nQuestIdx, n); }
void _MsgMgr::ReqQuestReward(int32_t n) { Send(&CM_K7_Req_QuestReward::nQuestIdx, n); }

void _MsgMgr::ReqFleetList(int32_t n) {
    using M = CM_K7_Req_FleetList;
    Send(&M::nPage, n, &M::szKeyword, "");
}
void _MsgMgr::ReqFleetMake(const Text& szName, const Text& szInfo, int32_t nMark, int32_t nAuto) {
    using M = CM_K7_Req_FleetMake;
    Send(&M::szName, szName, &M::szInfo, szInfo, &M::nMarkIdx, nMark, &M::nIsAutoJoin, nAuto);
}
void _MsgMgr::ReqFleetJoin(int64_t n) { Send(&CM_K7_Req_FleetJoin::nFleetIdx, n); }
void _MsgMgr::ReqFleetMemberList(int64_t n) { Send(&CM_K7_Req_FleetMemberList::nFleetIdx, n); }
void _MsgMgr::ReqFleetInfo(int64_t n) { Send(&CM_K7_Req_FleetInfo::nFleetIdx, n); }
void _MsgMgr::ReqFleetInfoEdit(const Text& szGreeting, const Text& szNotice, int32_t nMark, int32_t nAuto) {
    using M = CM_K7_Req_FleetInfoEdit;
    Send(&M::szGreeting, szGreeting, &M::szNotice, szNotice, &M::nMarkIdx, nMark, &M::nIsAutoJoin, nAuto);
}
void _MsgMgr::ReqFleetMemberTypeSet(int64_t n, FLEET_MEMBERTYPE nType) {
    using M = CM_K7_Req_FleetMemberTypeSet;
    Send(&M::nPilotIdx, n, &M::nMemberType, nType);
}
void _MsgMgr::ReqFleetLeave() { Send<CM_K7_Req_FleetLeave>(); }
void _MsgMgr::ReqFleetSupplyList() { Send<CM_K7_Req_FleetSupplyList>(); }
void _MsgMgr::ReqFleetSupplyRecv(bool b) { Send(&CM_K7_Req_FleetSupplyRecv::bIsVipSupply, b); }
void _MsgMgr::ReqFleetLevelUp() { Send<CM_K7_Req_FleetLevelUp>(); }
void _MsgMgr::ReqFleetMonthlyFee() { Send<CM_K7_Req_FleetMonthlyFee>(); }
void _MsgMgr::ReqFleetSkillUpgrade(int32_t n) { Send(&CM_K7_Req_FleetSkillUpgrade::nSkillInfoIdx, n); }
void _MsgMgr::ReqFleetSkillEquip(int32_t n) { Send(&CM_K7_Req_FleetSkillEquip::nFleetSkillInfoIdx, n); }
void _MsgMgr::ReqFleetWarNodeOwner(bool b) { Send(&CM_K7_Req_FleetWarNodeOwner::bIsOpen, b); }
void _MsgMgr::ReqFleetWarRequest(int32_t n) { Send(&CM_K7_Req_FleetWarRequest::nFleetWarNodeIdx, n); }
void _MsgMgr::ReqFleetWarAccept(int32_t n) { Send(&CM_K7_Req_FleetWarAccept::nFleetWarNodeIdx, n); }
void _MsgMgr::ReqFleetWarEnter(int32_t n) { Send(&CM_K7_Req_FleetWarEnter::nFleetWarNodeIdx, n); }

void _MsgMgr::ReqFriendList() { Send<CM_K7_Req_FriendList>(); }
void _MsgMgr::ReqFriendFollow(int64_t n) { Send(&CM_K7_Req_FriendFollow::nFollowPilotIdx, n); }
void _MsgMgr::ReqFriendFollowEnd(int64_t n) { Send(&CM_K7_Req_FriendFollowEnd::nFollowEndPilotIdx, n); }
void _MsgMgr::ReqFriendSearch(const Text& s) { Send(&CM_K7_Req_FriendSearch::szSearchNickName, s); }
void _MsgMgr::ReqFriendFuelSend(int64_t n) { Send(&CM_K7_Req_FriendFuelSend::nToPilotIdx, n); }
void _MsgMgr::ReqRecommendFriend() { Send<CM_K7_Req_RecommendFriend>(); }
void _MsgMgr::ReqGiftSend(int64_t nTo, const Text& s, int64_t nItem, int32_t nCnt) {
    using M = CM_K7_Req_GiftSend;
    Send(&M::nToPilotIdx, nTo, &M::szMessage, s, &M::nItemDBIdx, nItem, &M::nCnt, nCnt);
}
void _MsgMgr::ReqWhisper(const Text& s, const Text& szTo, int64_t nTo, int32_t nNation) {
    using M = CM_K7_Req_Whisper;
    if (auto* pChat = K7DAziMgr::pChattingData(); pChat && nTo == -1) nTo = pChat->GetPilotIdx(szTo);
    Send(&M::szChat, s, &M::szToNickName, szTo, &M::nToPilotIdx, nTo, &M::nToNationCode, nNation);
}
void _MsgMgr::ReqPostBoxDrop(int64_t n) { Send(&CM_K7_Req_PostBoxDrop::nPostIdx, n); }
void _MsgMgr::ReqFormationInvite(const _PCSimpleInfo& pc) {
    Send(&CM_K7_Req_FormationInvite::ToPCInfo, Make<_MicroPCInfo>(pc));
}
void _MsgMgr::ReqFormationInviteAccept(int64_t n, int64_t nFrom) {
    using M = CM_K7_Req_FormationInviteAccept;
    Send(&M::nFormationIdx, n, &M::nFromPilotIdx, nFrom);
}
void _MsgMgr::ReqFormationLeave() {
    Send<CM_K7_Req_FormationLeave>();
    if (auto* pData = K7DAziMgr::pData()) pData->formationdata = {};
}
void _MsgMgr::ReqUserSimplePCInfo(int64_t n) { Send(&CM_K7_Req_UserSimpleInfo::nPilotIdx, n); }
void _MsgMgr::ReqUserWarRecord(int64_t n) { Send(&CM_K7_Req_UserWarRecord::nPilotIdx, n); }
void _MsgMgr::ReqUserMedalList(int64_t n) { Send(&CM_K7_Req_UserMedalList::nPilotIdx, n); }
void _MsgMgr::ReqTotalRanking(RANKING_TAB nTab, int32_t nPage) {
    using M = CM_K7_Req_TotalRanking;
    Send(&M::nRankingTab, nTab, &M::nPage, nPage);
}

void _MsgMgr::ReqTownList() { Send<CM_K7_Req_TownList>(); }
void _MsgMgr::ReqTownChange(const _TownInfo& i) { Ask(&Request::ReqTownChange, i); }
void _MsgMgr::ReqTownEnter(bool b) { Send(&CM_K7_Req_TownEnter::bIsPublicTown, b); }
void _MsgMgr::ReqTownExit() { Send<CM_K7_Req_TownExit>(); }
void _MsgMgr::ReqTownMove(int32_t nX, int32_t nY) {
    auto pos = Make<_TownPos>();
    pos->x = static_cast<int16_t>(nX);
    pos->y = static_cast<int16_t>(nY);
    Send(&CM_K7_Req_TownMove::pos, pos);
}
void _MsgMgr::ReqGloryBallonData() { Send<CM_K7_Req_GloryBallonData>(); }
void _MsgMgr::ReqGloryBallonDonation(int64_t n, bool b) {
    using M = CM_K7_Req_GloryBallonDonation;
    if (n > 0) Send(&M::nDonationGhem, n, &M::bIsMovieADDonation, b);
}
void _MsgMgr::ReqUserShopRegist(const Text& s, const List<Ptr<_UserShopItemRegist>>& l) {
    using M = CM_K7_Req_UserShopRegist;
    Send(&M::szShopName, s, &M::listItemRegistz, l);
}
void _MsgMgr::ReqUserShopClose() { Send<CM_K7_Req_UserShopClose>(); }
void _MsgMgr::ReqUserShopView(int64_t n) { Send(&CM_K7_Req_UserShopView::nPilotIdx, n); }
void _MsgMgr::ReqUserShopViewClose(int64_t n) { Send(&CM_K7_Req_UserShopViewClose::nPilotIdx, n); }
void _MsgMgr::ReqUserShopBuy(int64_t nShop, int64_t nPilot, int64_t nItem, int64_t nPrice) {
    using M = CM_K7_Req_UserShopBuy;
    Send(&M::nShopUID, nShop, &M::nPilotIdx, nPilot, &M::nBuyItemDBIdx, nItem, &M::nPrice, nPrice);
}
void _MsgMgr::ReqTaxInfo() { Send<CM_K7_Req_TaxInfo>(); }

void _MsgMgr::ReqSaleEventList() { Send<CM_K7_Req_SaleEventList>(); }
void _MsgMgr::ReqExchangeEventReward(int64_t n, int32_t nReward) {
    using M = CM_K7_Req_ExchangeEventReward;
    Send(&M::nEventIdx, n, &M::nRewardIdx, nReward);
}
void _MsgMgr::ReqAttendEventReward(int64_t n) {
    using M = CM_K7_Req_AttendEventReward;
    Send(&M::nEventIdx, n, &M::nLocalTimeEpoch, _Preset::Global::NowLocalEpoch());
}
void _MsgMgr::ReqIdleRewardStep() { Send<CM_K7_Req_IdleRewardStep>(); }
void _MsgMgr::ReqLinkShareReward() { Send<CM_K7_Req_LinkShareReward>(); }
void _MsgMgr::ReqIAPGhem(int32_t n) { Send(&CM_K7_Req_IAPGhem::nIAPGhemInfoIdx, n); }
void _MsgMgr::ReqSteamPurchase(int32_t n, IAP_SHEET nSheet) {
    using M = CM_K7_Req_SteamPurchase;
    if (auto* product = nSheet == IAP_SHEET::GHEM ? Infoz<IAP4GhemInfo>(n) : Infoz<IAP4CashInfo>(n))
        Send(&M::nIAPInfoIdx, n, &M::nIAPSheetType, nSheet, &M::szItemDesc, LangString(product->nIAPDescIdx),
             &M::szPrice, LangString(product->nPriceStringIdx));
}
void _MsgMgr::ReqIAP_Steam(uint64_t n) {
    using M = CM_K7_Req_IAP;
    _IAPReceiptSteam receipt;
    receipt.Payload = std::to_string(n);
    Send(&M::szReceipt, record::ToJson(receipt), &M::nIAPInfoIdx, -1, &M::nStore, IAP_STORE::STEAM, &M::nIAPSheetType,
         IAP_SHEET::CASH);
}

// -- Reports

void _MsgMgr::ReqExceptionSave(std::string_view szLog) {
    Ask([&](auto& r) { r.ReqExceptionSave(MakeReport(szLog)); });
}
void _MsgMgr::ReqLogSave(std::string_view szLog) {
    Ask([&](auto& r) { r.ReqLogSave(MakeReport(szLog)); });
}

std::string _MsgMgr::MakeReport(std::string_view szLog) {
    auto& d = GetDevice();
    auto& settings = StoredSettings();
    const auto screen = World::Current()->screen;
    auto orNone = [](bool bIsKnown, const std::string& s) { return bIsKnown ? s : "N/A"; };
    auto szReport = Format("{0}\n\n", szLog);
    szReport += Format("OS: {0} [{1}]\n", d.szSystem, d.szPlatform);
    szReport += Format("CPU: {0} [{1} cores]\n", d.szProcessor, d.nCores);
    szReport += Format("GPU: {0}\nGPU: {1}\n [{2}]\n", d.szGraphics, d.szGraphicsVersion, d.szGraphicsApi);
    szReport += Format("GPU: SM: {0}, VRAM: {1}\n",
                       orNone(d.nShaderLevel >= 10 && d.nShaderLevel <= 99,
                              Format("{0}.{1}", d.nShaderLevel / 10, d.nShaderLevel % 10)),
                       orNone(d.nGraphicsMemory > 0, Format("{0} MB", d.nGraphicsMemory)));
    if (d.nMemory > 0) szReport += Format("RAM: {0} MB\n", d.nMemory);
    szReport += Format("SCR: {0}x{1}@{2}Hz [window size: {3}x{4}{5}]\n", d.nWidth, d.nHeight, d.nRefreshRate, screen.x,
                       screen.y, d.fDPI > 0 ? Format(", DPI: {0}", d.fDPI) : "");
    return szReport
           + Format("APK : {0} [Patch : {1}]\n", settings.GetInt("002VDL.REVISION"), settings.GetInt("002VDL.PATCH"));
}
}
