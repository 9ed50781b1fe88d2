// Answers of the older game's servers.
#include "core/by_name.h"
#include "core/codes.h"
#include "core/text.h"
#include "core/util.h"
#include "packet_handlers.h"
#include "records/account_messages.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/event_messages.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "records/older/friends.h"
#include "records/older/guild.h"
#include "records/older/guild_messages.h"
#include "records/older/profile_messages.h"
#include "records/older/quests.h"
#include "records/older/realm_war.h"
#include "records/older/town.h"
#include "records/shop_messages.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/areas.h"
#include "tables/infoz_mgr.h"

namespace Link {

// -- The account

// A stage of the campaign that names service groups is there only for them.
static void NarrowAreas(std::string_view szServiceGroup) {
    using namespace InfozLib;
    // True for a stage to be taken out. An empty list or "-" is for everybody; "A,B" keeps the
    // stage for the groups A and B only.
    auto isForOthers = [&](auto& stage) {
        auto& szGroupz = stage.value->szOpenServiceGroupz;
        auto groups = Split(szGroupz, ',');
        return !szGroupz.empty() && szGroupz != "-" && std::ranges::find(groups, szServiceGroup) == groups.end();
    };
    // Erases from the loaded sheet itself, so whoever reads the areas afterwards sees only those
    // of this group. A later list can narrow them further but doesn't bring any back.
    for (auto& act : InfozMgr::Instance().SheetOf(record::InfoOf<After_AreaInfoz_Origin_Stage>()).items())
        for (auto& [nArea, stages] : Cast<After_AreaInfoz_Origin_Stage>(act.row)->_data) EraseIf(stages, isForOthers);
}
void OnRecv(R& r, const SM_K7_Req_ServerList& msg) {
    // Without servers there is no key to take the group from; the group and the areas stay as they
    // were. Otherwise the first server decides.
    if (msg.serverListInfoz.empty()) return;
    r.data.strServiceGroup = Data::ConvertServerKey2ServiceGroup(msg.serverListInfoz.begin()->key);
    NarrowAreas(r.data.strServiceGroup);
}
// The common end of login and of making a hero. The game hears of the login first, then the items
// are asked for; a refusal does neither.
static void OnHero(R& r, ERRCODE nErrCode, const Ptr<_PCInfo>& pc) {
    if (!IsDone(nErrCode)) return;
    r.evt.OnLoginDone(nErrCode, pc);
    r.req.Send<CM_K7_Req_ItemList>();
}
void OnRecv(R& r, const SM_K7_Login& msg) {
    // Stored before the check below, which asks the player's data and not the message for the
    // pilot.
    r.my.SetPCInfo(msg.PCInfo);
    r.my.older->nEventJoinz = msg.nEventJoinz;
    r.data.nServerGMT = msg.nServerGMT;
    // A login that succeeds without a pilot number of at least 1 has no hero yet. The game is
    // asked to make one, and OnHero waits for the answer to that.
    if (IsDone(msg.nErrCode) && r.my.nPilotIdx() < 1) return r.evt.OnPilotMakeReq();
    OnHero(r, msg.nErrCode, msg.PCInfo);
}
void OnRecv(R& r, const SM_K7_CreateUserInfo& msg) {
    r.my.SetPCInfo(msg.PCInfo);
    // The game hears how it ended in either case; only a success goes on to OnLoginDone.
    r.evt.OnPilotMakeDone(msg.nErrCode, msg.PCInfo);
    OnHero(r, msg.nErrCode, msg.PCInfo);
}
void OnRecv(R& r, const SM_K7_Msg_PilotRefresh& msg) {
    r.my.SetPCInfo(msg.PCInfo);
    // Passes on the player's stored record, not the one in the message.
    r.evt.OnPilotRefresh(r.my.pcinfo);
}
void OnRecv(R& r, const SM_K7_Req_NickNameChange& msg) {
    if (IsDone(msg.nErrCode)) r.my.pcinfo->szNickName = msg.szNewNickName;
}
void OnRecv(R& r, const SM_K7_Req_CountryCodeChange& msg) {
    if (IsDone(msg.nErrCode)) r.my.pcinfo->nCountryCode = msg.nCountryCode;
}

// Asks for the medals that have become due, if there are any. The medals themselves come with the
// answer, SM_K7_Req_MedalRecv, which puts them into the player's data.
static void ClaimNewMedals(R& r) {
    List<int32_t> medals;
    r.my.older->MedalCheck(medals);
    if (!medals.empty()) r.req.Send<CM_K7_Req_MedalRecv>([&](auto& claim) { claim.newMedalIdxz = medals; });
}

// The store's achievements go by counters; each row names the value that earns it.
void OnRecv(R& r, const SM_K7_Msg_RecordRefresh& msg) {
    using enum MEDAL_CLEARTYPE;
    // Lists the counters in a fixed order, so that two lists can be compared place by place. A
    // part of the record that is null counts as zero.
    auto counters = [](const _Record_PilotBattle& battles, const _Record_Pilot& record) {
        auto plays = [](auto& battle) { return battle ? battle->nPlayCnt() : 0; };
        auto& missions = battles.missionRecord;
        return std::vector<std::pair<MEDAL_CLEARTYPE, int64_t>>{
            {MISSION_NO_HIT_CLEAR, missions ? missions->nNoHitWin : 0},
            {NPC_KILL, missions ? missions->nKill : 0},
            {MISSION_CLEAR, missions ? missions->nWin : 0},
            {PVP_PLAY, plays(battles.pvpRecord)},
            {CHALLENGE_PLAY, plays(battles.challengeRecord)},
            {RVR_PLAY, plays(battles.rvrRecord)},
            {SHOP_BUY, record.nShopBuyCnt},
            {GACHA_BUY, record.nGachaBuyCnt},
            {BLACKMARKET_BUY, record.nBlackMarketBuyCnt},
            {ITEM_UPGRADE_FAIL, record.nUpgradeFail},
            {ITEM_UPGRADE_SUCCESS, record.nTotalUpgrade()},
            {ITEM_UPGRADE_SUCCESS_6UP, record.GetUpgradeSuccessBiggerThen(7)},
            {ITEM_UPGRADE_SUCCESS_9UP, record.GetUpgradeSuccessBiggerThen(10)},
            {TREE_PLANE_MAKE, record.nTreePlaneMakeCnt},
            {USERSHOP_BUY, record.nUserShopBuyCnt},
            {USERSHOP_SELL, record.nUserShopSellCnt}};
    };
    // A null record is replaced by a fresh one, so counting can start from nothing and the code
    // below needs no checks.
    auto orNew = []<class T>(const Ptr<T>& record) { return record ? record : Make<T>(); };
    // Must be taken before the new records replace the old ones; afterwards there would be no
    // difference left to find.
    auto before = counters(*orNew(r.my.older->recordPilotBattle), *orNew(r.my.older->recordPilot));
    r.my.older->recordPilotBattle = orNew(msg.recordPilotBattlez);
    r.my.older->recordPilot = orNew(msg.recordPilot);

    // After the new records are in place, so that medals are judged by them.
    ClaimNewMedals(r);

    auto earned = Make<SM_K7_Msg_StoreAchievementCheck>();
    earned->nErrCode = ERRCODE::SUCCESS;
    auto now = counters(*r.my.older->recordPilotBattle, *r.my.older->recordPilot);
    // Only counters that moved are checked. If the wins go from 9 to 10, MISSION_CLEAR is checked
    // with 10; the same record sent twice checks nothing and ends at the next line.
    for (size_t i = 0; i < now.size(); ++i)
        if (now[i] != before[i])
            r.my.older->StoreAchievementCheck(now[i].first, now[i].second, earned->nStoreAchievementInfoIdxz);
    if (earned->nStoreAchievementInfoIdxz.empty()) return;
    auto box = Make<_PacketBox>(); // the one message that travels as bytes
    // With bytes inside, the box needs the command number to say which message they are.
    box->nCmd = earned->CMD();
    auto bytes = Util::ToBinary(earned);
    box->packetBuffer = {bytes.begin(), bytes.end()};
    r.evt.OnRecvUnhandledMsg(box);
}
void OnRecv(R& r, const SM_K7_Req_MedalRecv& msg) {
    if (IsDone(msg.nErrCode))
        for (auto& medal : msg.medalItemInfoz) r.my.UpdateMedal(medal);
}

// -- What the player owns

void OnRecv(R& r, const SM_K7_Req_ItemList& msg) {
    // All five lists are in place before the game is told once, so it never sees new items beside
    // old skills.
    r.my.SetItemList(msg.ItemList);
    r.my.SetPlaneList(msg.PlaneList);
    r.my.SetSkillList(msg.SkillList);
    r.my.SetTacticianList(msg.TacticianList);
    r.my.SetMedalList(msg.MedalList);
    r.evt.OnInventoryList();
}
static void UpdateItems(R& r, const Ptr<_List_ItemBase>& items) {
    // Null means that the message brought no items, and what the player has stays untouched. Those
    // it brings are updated one by one; the others are kept.
    if (items)
        for (auto& item : items->ToList()) r.my.UpdateBaseItem(item);
}
void OnRecv(R& r, const SM_K7_Msg_ItemRefresh& msg) { UpdateItems(r, msg.ItemList); }
void OnRecv(R& r, const SM_K7_Req_FleetSupplyRecv& msg) { UpdateItems(r, msg.listSupplyItem); }
void OnRecv(R& r, const SM_K7_Req_ShopBuy& msg) {
    // The same message also answers other requests, so the count of failed draws is taken only if
    // it was a shop purchase that was asked for.
    if (msg.nFromCMD == CM_K7_Req_ShopBuy::_CMD) r.data.nGachaFailCntz[msg.nShopListIdx] = msg.nGachaFailCnt;
    // The game always gets a list, an empty one if the answer has none.
    r.evt.OnShopBuyDone(msg.nErrCode, msg.itemInfoList ? msg.itemInfoList->listItemInfo : List<Ptr<_ItemInfo>>());
}
void OnRecv(R& r, const SM_K7_Req_PlaneEquip& msg) {
    // The equipment is stored before both events, so a game that redraws on them reads the new
    // state.
    SetEquipped(r, msg.dicEquipped);
    r.evt.OnPlaneEquipDone(msg.nErrCode);
    r.evt.OnPilotRefresh(r.my.pcinfo);
}
void OnRecv(R& r, const SM_K7_Req_PlaneTreeMake& msg) {
    ClaimNewMedals(r); // some are for the number of airplanes
    r.evt.OnPlaneTreeMakeDone(msg.nErrCode);
    r.evt.OnPilotRefresh(r.my.pcinfo);
}
void OnRecv(R& r, const SM_K7_Req_SkillUpgrade& msg) {
    r.evt.OnSkillUpgradeDone(msg.nErrCode);
    r.evt.OnPilotRefresh(r.my.pcinfo);
}
void OnRecv(R& r, const SM_K7_Req_TacticianUpgrade& msg) {
    r.my.UpdateTactician(msg.tacticianItemInfo);
    // The refresh goes out before the result here, so the pilot is up to date when the game learns
    // how the upgrade ended.
    r.evt.OnPilotRefresh(r.my.pcinfo);
    r.evt.OnTacticianUpgradeDone(msg.nErrCode);
}
void OnRecv(R& r, const SM_K7_Req_TacticianEquip& msg) {
    SetEquipped(r, msg.dicEquipped);
    r.evt.OnTacticianEquipDone(msg.nErrCode);
}

// -- Challenges and quests

void OnRecv(R& r, const SM_K7_Req_ChallengeStart& msg) { r.evt.OnChallengeStart(msg.nErrCode, msg.MissionRoomInfo); }
void OnRecv(R& r, const SM_K7_Req_ChallengeReset& msg) {
    // A reset that worked clears the challenge. After a refusal the state that the message brought
    // is taken over instead.
    if (IsDone(msg.nErrCode))
        r.my.older->ResetChallengePlay(msg.nChallengeIdx);
    else
        r.my.older->UpdateChallengePlay(msg.challengePlay);
    r.evt.OnChallengeReset(msg.nErrCode, msg.challengePlay);
}
void OnRecv(R& r, const SM_K7_Req_ChallengePlayState& msg) {
    r.my.older->UpdateChallengePlay(msg.challengePlayList);
    // Hands over the whole stored dictionary after the update, not only the entries that came.
    r.evt.OnChallengePlayState(msg.nErrCode, r.my.older->challengedic);
}
void OnRecv(R& r, const SM_K7_Req_QuestRecv& msg) {
    r.my.older->UpdateQuestDoList(msg.listQuestDoInfo);
    r.evt.OnQuestRecvDone(msg.nErrCode);
}
void OnRecv(R& r, const SM_K7_Req_QuestMyList& msg) {
    // Accepted, cleared and completed quests are kept apart; all three are renewed before the game
    // hears of it.
    r.my.older->UpdateQuestDoList(msg.listQuestDo);
    r.my.older->UpdateQuestClearList(msg.listQuestClear);
    r.my.older->UpdateQuestCompleteList(msg.listQuestComplete);
    r.evt.OnQuestMyListDone(msg.nErrCode);
}
void OnRecv(R& r, const SM_K7_Msg_QuestClear& msg) {
    // The quest moves on only if the server agreed, but the game is told either way.
    if (IsDone(msg.nErrCode)) r.my.older->OnQuestClear(msg.questClearInfo);
    r.evt.OnQuestClear(msg.questClearInfo);
}
void OnRecv(R& r, const SM_K7_Req_QuestReward& msg) {
    if (IsDone(msg.nErrCode)) r.my.older->OnQuestComplete(msg.questCompleteInfo);
    r.evt.OnQuestRewardDone(msg.nErrCode);
}
void OnRecv(R& r, const SM_K7_Req_QuestClose& msg) {
    // Once erased, the quest is out of the list that CountQuestKills and ReportMissionEnd go
    // through.
    if (IsDone(msg.nErrCode)) r.my.older->questdodic.erase(msg.nQuestIdx);
}
void OnRecv(R& r, const SM_K7_Req_HeadquartersRewardList& msg) {
    r.evt.OnHeadQuartersRewardListDone(msg.nErrCode, msg.listRewardItemz);
}

// -- Lists of places and rooms

void OnRecv(R& r, const SM_K7_Req_RVRNodeList& msg) {
    auto& nodes = r.data.rvrlistdata;
    nodes.UpdateNodeState(msg.rvrNodeList);
    nodes.nBaseUpdateTime = msg.nBaseUpdateTime;
    // The bonus is optional: without a new one the last one stays in force.
    if (msg.rvrBonusStat) nodes.rvrBonusStat = msg.rvrBonusStat;
    r.my.older->pilotMonthlyData = msg.pilotMonthlyData;
    r.evt.OnRVRNodeList(msg.nErrCode, msg.rvrNodeList);
}
// A push for the places that changed. Unlike the full list it raises no event of its own; only the
// stored states and their base time are renewed.
void OnRecv(R& r, const SM_K7_Msg_RVRNodeRefresh& msg) {
    r.data.rvrlistdata.UpdateNodeState(msg.listRVRNodeInfo);
    r.data.rvrlistdata.nBaseUpdateTime = msg.nBaseUpdateTime;
}
void OnRecv(R& r, const SM_K7_Req_RVREnter& msg) {
    // Cleared before the event, so that anything the game asks for from within it no longer counts
    // as solo play.
    r.req.m_bIsMissionSoloPlay = false;
    r.evt.OnRVREnter(msg.nErrCode, msg.MissionRoomInfo);
}
// For the full list and the push alike. The base time has to be stored along with the rooms that
// came with it.
static void UpdateRooms(R& r, const List<Ptr<_PVPRoomInfo>>& rooms, int64_t nBaseUpdateTime) {
    r.data.pvplistdata.UpdateRoomList(rooms);
    r.data.pvplistdata.nBaseUpdateTime = nBaseUpdateTime;
}
void OnRecv(R& r, const SM_K7_Req_PVPRoomList& msg) { UpdateRooms(r, msg.roomList, msg.nBaseUpdateTime); }
void OnRecv(R& r, const SM_K7_Msg_PVPRoomRefresh& msg) { UpdateRooms(r, msg.listPVPRoom, msg.nBaseUpdateTime); }
static void SetWarOwners(R& r, const Dict<int32_t, Ptr<_FleetWarNodeInfo>>& owners) { // a refusal brings none
    // Null and empty differ: null leaves the known owners alone, while an empty dictionary is
    // passed on.
    if (!owners.isNull()) r.data.fleetwarlistdata.SetOwner(owners);
}
void OnRecv(R& r, const SM_K7_Req_FleetWarRequest& msg) { SetWarOwners(r, msg.dicOwnerFleetInfoz); }
void OnRecv(R& r, const SM_K7_Req_FleetWarNodeOwner& msg) { SetWarOwners(r, msg.dicOwnerFleetInfoz); }
void OnRecv(R& r, const SM_K7_Msg_FleetWarNodeRefresh& msg) {
    r.data.fleetwarlistdata.UpdateOwner(msg.dicOwnerFleetInfoz);
}

// -- Guild, friends and party

void OnRecv(R& r, SM_K7_Req_FleetInfo& msg) {
    // Turned around within the message, which is why this one isn't const: whoever reads it
    // afterwards gets the history in the new order.
    std::ranges::reverse(msg.listFleetHistory);
    // The message may be about somebody else's guild; only the skills of the player's own are
    // taken over.
    if (msg.fleetInfo && msg.fleetInfo->fleetInfo().nFleetIdx == r.my.pcinfo->nFleetIdx)
        r.my.older->UpdateFleetSkillInfo(msg.fleetInfo->dicFleetSkillz);
}
void OnRecv(R& r, const SM_K7_Req_FleetMonthlyFee& msg) {
    if (!IsDone(msg.nErrCode)) return;
    // The server sends what is left, not what was paid, so the number is set and nothing is
    // subtracted.
    r.my.pcinfo->nCash = msg.nRemainCash;
    r.my.pcinfo->nFleetVIPExpire = msg.nFleetVIPExpire;
}
void OnRecv(R& r, const SM_K7_Req_FleetSkillEquip& msg) {
    if (IsDone(msg.nErrCode)) r.my.pcinfo->dicEquipped->fleetSkill = msg.fleetSkillInfo;
}
void OnRecv(R&, const SM_K7_Req_FriendList& msg) {
    // For pilots who stand in both lists, the time of the last fuel sent is copied from the one to
    // the other, so that both show the same. Followers whom the player doesn't follow keep what
    // they had.
    for (auto& follower : msg.listFollower)
        for (auto& follow : msg.listFollow)
            if (follow->nPilotIdx == follower->nPilotIdx) follower->nLastFuelSendEpoch = follow->nLastFuelSendEpoch;
}
void OnRecv(R& r, const SM_K7_Msg_FormationPilotRefresh& msg) {
    auto& party = r.data.formationdata;
    party.nFormationIdx = msg.nFormationIdx;
    // LEAVE takes the named members out; every other action adds or renews them.
    for (auto& member : msg.simplePCInfoz)
        if (msg.nAction == FORMATION_ACTION::LEAVE)
            party.DelMember(member->nPilotIdx);
        else
            party.UpdateMember(member);
    // The server's list may leave out the player himself. If there is a party and he isn't in it,
    // he is put into a free slot, so this has to come after the members were updated.
    if (party.isFormation() && !party.GetMember(r.my.nPilotIdx()))
        party.AddMemberToEmptySlot(Make<_PCSimpleInfo>(*r.my.pcinfo));
}
void OnRecv(R& r, const SM_K7_Req_FormationInviteAccept& msg) {
    if (IsDone(msg.nErrCode)) r.data.formationdata.nFormationIdx = msg.nFormationIdx;
    // A refusal empties the list of members.
    r.data.formationdata.SetMemberz(IsDone(msg.nErrCode) ? msg.formationMemberz : List<Ptr<_PCSimpleInfo>>());
}

// -- Town

void OnRecv(R& r, const SM_K7_Req_TownEnter& msg) { r.my.older->nTownNum = msg.nTownIdx; }
void OnRecv(R& r, const SM_K7_Req_TownChange& msg) {
    // Takes the name of the next server and clears it in one step, so that a refused change leaves
    // nothing behind for a later answer to pick up.
    const Text szServer = std::exchange(r.my.older->szNextTownServer, {});
    if (!IsDone(msg.nErrCode) || szServer.empty()) return;
    r.req.Send<CM_K7_Req_TownChangeDisconnect>(); // still to the old one
    // Only now does the new server become the current one; set any sooner, the goodbye above would
    // have gone to it.
    r.my.older->szTownServer = szServer;
}
void OnRecv(R& r, const SM_K7_Req_GloryBallonDonation& msg) {
    if (!IsDone(msg.nErrCode)) return;
    // The remaining ghem is stored first, as the refresh hands the pilot's record to the game. The
    // state of the event is then asked for anew, since this answer only brings the player's side.
    r.my.UpdateGhem(msg.nRemainGhem);
    r.evt.OnPilotRefresh(r.my.pcinfo);
    r.req.Send<CM_K7_Req_GloryBallonData>();
}
void OnRecv(R& r, const SM_K7_Req_UserShopRegist& msg) { r.my.older->myUserShopInfo = msg.userShopInfo; }
void OnRecv(R& r, const SM_K7_Req_UserShopClose&) { r.my.older->myUserShopInfo = nullptr; }

// -- Events

void OnRecv(R& r, const SM_K7_Req_EventList& msg) {
    EventListData::Eventz eventz;
    // The dictionary's keys are dropped; each event carries its own number.
    for (auto& [nIdx, event] : msg.eventz) eventz.push_back(event);
    r.data.eventlistdata.Update(eventz);
}
void OnRecv(R& r, const SM_K7_Req_SaleEventList& msg) {
    EventListData::Eventz eventz;
    for (auto& event : msg.saleEvnetz) eventz.push_back(event);
    r.data.eventlistdata.Replace(eventz);
    // Replaces all the counts at once; a later SM_K7_Req_ShopBuy changes single entries.
    r.data.nGachaFailCntz = msg.nGachaFailCntz;
}
void OnRecv(R& r, const SM_K7_Msg_GloryBallonEventSync& msg) {
    // The push may come without a boost, and then the events stay as they are.
    if (msg.eventBoost) r.data.eventlistdata.Replace({msg.eventBoost});
}
void OnRecv(R& r, const SM_K7_Req_AttendEventReward& msg) {
    if (!IsDone(msg.nErrCode)) return;
    for (auto& event : r.data.eventlistdata.eventDataz())
        if (auto attend = event.As<_EventAttend>(); attend && event.nEventIdx() == msg.nEventIdx) {
            // At the first attendance there is no step yet, so one is made to be filled in.
            if (!attend->attendStep) attend->attendStep = Make<_EventAttendStep>();
            // The day is the server's, so a clock set differently on the device doesn't shift the
            // attendance.
            attend->attendStep->nLastYYMMDD = r.data.GetServerYYMMDD();
            attend->attendStep->nStep = msg.nStep;
        }
}
void OnRecv(R& r, const SM_K7_Req_MovieAdReward& msg) {
    // Null leaves the step that is already known.
    if (msg.movieAdRewardStep) r.my.movieAdRewardStep = msg.movieAdRewardStep;
}
void OnRecv(R& r, const SM_K7_Req_IdleRewardStep& msg) { r.my.older->idleRewardStep = msg.idleRewardStep; }
void OnRecv(R& r, const SM_K7_Req_LinkShareReward& msg) {
    // Added by hand to the list that the login brought, so the reward counts as taken without
    // another login.
    if (IsDone(msg.nErrCode)) r.my.older->nEventJoinz.push_back(Int(EVENT_ETC_IDX::LINKSHARE));
}

// -- Chat

void OnRecv(R& r, const SM_K7_Req_Chat& msg) {
    auto line = Make<_Chatting_Info>();
    line->fromPCinfo = msg.pcinfo;
    line->szChat = msg.szChat;
    line->nChatType = msg.nChatType;
    // Stamped with the time of arrival here. The line is stored before the game is told, so it is
    // already in the history then.
    line->nRegTimeEpoch = Util::NowUnixTime();
    r.data.chattingData.AddChattingData(line);
    r.evt.OnChatRecv(msg.nPilotIdx(), msg.szNickName(), msg.szChat);
}
void OnRecv(R& r, const SM_K7_Req_Whisper& msg) {
    // A refused whisper, or one without content, leaves no trace in the history.
    if (IsDone(msg.nErrCode) && msg.whisperInfo) r.data.chattingData.AddWhisperData(msg.fromPCInfo, msg.whisperInfo);
}
void OnRecv(R& r, const SM_K7_Req_WhisperList& msg) {
    if (!msg.toPilotInfo) return;
    // A copy, since the message is const; reversed, the oldest come first.
    auto lines = msg.whisperz; // the newest come first
    std::ranges::reverse(lines);
    r.data.chattingData.AddWhisperList(msg.toPilotInfo, lines);
}
void OnRecv(R& r, const SM_K7_Msg_ChatList& msg) {
    auto lines = msg.chatz;
    // Oldest first by time, and stable, so that lines of the same second keep the order in which
    // the server sent them.
    std::ranges::stable_sort(lines, {}, [](auto& line) { return line->nRegTimeEpoch; });
    for (auto& line : lines) r.data.chattingData.AddChattingData(line);
}

// -- Guides

void OnRecv(R& r, const SM_K7_Req_UIGuideViewSync& msg) {
    // From here on OnViewChange passes these guides over, and whatever waits for them in IsViewed
    // can open.
    for (int32_t nGuideIdx : msg.viewIdxz) r.uiguide.SetViewed(nGuideIdx);
}

// Ties each message to its handler. Handles leads to the OnRecv for that type; Reports is for
// answers that change nothing here and only pass their result to one event. Equipping a medal
// reports through the same event as equipping an item.
static constexpr Handler kHandlers[] = {
    Handles<SM_K7_Req_ServerList>(),
    Handles<SM_K7_Login>(),
    Handles<SM_K7_CreateUserInfo>(),
    Handles<SM_K7_Msg_PilotRefresh>(),
    Handles<SM_K7_Req_NickNameChange>(),
    Handles<SM_K7_Req_CountryCodeChange>(),
    Handles<SM_K7_Msg_RecordRefresh>(),
    Handles<SM_K7_Req_MedalRecv>(),

    Handles<SM_K7_Req_ItemList>(),
    Handles<SM_K7_Msg_ItemRefresh>(),
    Handles<SM_K7_Req_FleetSupplyRecv>(),
    Handles<SM_K7_Req_ShopBuy>(),
    Handles<SM_K7_Req_PlaneEquip>(),
    Handles<SM_K7_Req_PlaneTreeMake>(),
    Handles<SM_K7_Req_SkillUpgrade>(),
    Handles<SM_K7_Req_TacticianUpgrade>(),
    Handles<SM_K7_Req_TacticianEquip>(),
    Reports<SM_K7_Req_ItemEquip, &IEventHandler::OnItemEquipDone>(),
    Reports<SM_K7_Req_ItemUpgrade, &IEventHandler::OnItemUpgradeDone>(),
    Reports<SM_K7_Req_ItemBuildUp, &IEventHandler::OnItemBuildUpDone>(),
    Reports<SM_K7_Req_PlaneRemodel, &IEventHandler::OnPlaneRemodelDone>(),
    Reports<SM_K7_Req_PlaneRemodelReset, &IEventHandler::OnPlaneRemodelResetDone>(),
    Reports<SM_K7_Req_SkillEquip, &IEventHandler::OnSkillEquipDone>(),
    Reports<SM_K7_Req_MedalEquip, &IEventHandler::OnItemEquipDone>(),

    Handles<SM_K7_Req_ChallengeStart>(),
    Handles<SM_K7_Req_ChallengeReset>(),
    Handles<SM_K7_Req_ChallengePlayState>(),
    Handles<SM_K7_Req_QuestRecv>(),
    Handles<SM_K7_Req_QuestMyList>(),
    Handles<SM_K7_Msg_QuestClear>(),
    Handles<SM_K7_Req_QuestReward>(),
    Handles<SM_K7_Req_QuestClose>(),
    Handles<SM_K7_Req_HeadquartersRewardList>(),
    Reports<SM_K7_Req_HeadquartersUpgrade, &IEventHandler::OnHeadQuartersUpgradeDone>(),

    Handles<SM_K7_Req_RVRNodeList>(),
    Handles<SM_K7_Msg_RVRNodeRefresh>(),
    Handles<SM_K7_Req_RVREnter>(),
    Handles<SM_K7_Req_PVPRoomList>(),
    Handles<SM_K7_Msg_PVPRoomRefresh>(),
    Handles<SM_K7_Req_FleetWarRequest>(),
    Handles<SM_K7_Req_FleetWarNodeOwner>(),
    Handles<SM_K7_Msg_FleetWarNodeRefresh>(),

    Handles<SM_K7_Req_FleetInfo>(),
    Handles<SM_K7_Req_FleetMonthlyFee>(),
    Handles<SM_K7_Req_FleetSkillEquip>(),
    Handles<SM_K7_Req_FriendList>(),
    Handles<SM_K7_Msg_FormationPilotRefresh>(),
    Handles<SM_K7_Req_FormationInviteAccept>(),

    Handles<SM_K7_Req_TownEnter>(),
    Handles<SM_K7_Req_TownChange>(),
    Handles<SM_K7_Req_GloryBallonDonation>(),
    Handles<SM_K7_Req_UserShopRegist>(),
    Handles<SM_K7_Req_UserShopClose>(),

    Handles<SM_K7_Req_EventList>(),
    Handles<SM_K7_Req_SaleEventList>(),
    Handles<SM_K7_Msg_GloryBallonEventSync>(),
    Handles<SM_K7_Req_AttendEventReward>(),
    Handles<SM_K7_Req_MovieAdReward>(),
    Handles<SM_K7_Req_IdleRewardStep>(),
    Handles<SM_K7_Req_LinkShareReward>(),

    Handles<SM_K7_Req_Chat>(),
    Handles<SM_K7_Req_Whisper>(),
    Handles<SM_K7_Req_WhisperList>(),
    Handles<SM_K7_Msg_ChatList>(),

    Handles<SM_K7_Req_UIGuideViewSync>(),
};
// The table is static, so the span stays valid for as long as the program runs.
std::span<const Handler> OlderHandlers() { return kHandlers; }
}
