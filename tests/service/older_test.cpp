// What the service asks of the older game's servers, and what it does with their answers.
#include "core/older_enums.h"
#include "game.h"
#include "records/account_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/event_messages.h"
#include "records/hero_messages.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "records/older/friends.h"
#include "records/older/quests.h"
#include "records/older/town.h"
#include "state/older_user_data.h"
#include "tables/areas.h"
#include "tables/quests.h"

// Puts answers into the service as if a server had sent them and checks which commands the service
// sends in return. Receive makes a message, lets the test fill it and passes it boxed to
// recv.OnRecv, so its effects can be checked on the next line. TakeSent hands over the command
// numbers and empties the handler's list, so each call covers only what was sent since the one
// before; some tests call it just to drop earlier commands. The hero made in the constructor gives
// the answers a player to act on.
class OlderServers : public Game {
protected:
    OlderServers() { MakeHero(); }

    template <class M> void Receive(auto fill) {
        auto msg = Make<M>();
        fill(*msg);
        service->recv.OnRecv(Make<_PacketBox>(msg));
    }
    std::vector<int32_t> TakeSent() {
        std::vector<int32_t> commands;
        for (auto& msg : std::exchange(handler.sent, {})) commands.push_back(msg->CMD());
        return commands;
    }
};

TEST_F(OlderServers, HearFromTheLobbyTwiceAMinute) {
    my().pcinfo->nFuel = 1'000'000;
    // The clock moves after each call, so the calls fall on seconds 0 to 69. One message per half
    // minute gives those at 0, 30 and 60, three in all.
    for (int i = 0; i < 70; ++i, clock.Advance(1)) req().ReqAliveCheck(0);
    EXPECT_THAT(TakeSent(), SizeIs(3));
}

TEST_F(OlderServers, AreAskedForTheDropsOfOwnKillsOnly) {
    // Reports a hit that may drop an item, with the attacker known by pilot number, and returns
    // what the service asked for because of it.
    auto kill = [&](int64_t nPilotIdx) {
        _MissionPCInfo killer;
        killer.nPilotIdx = nPilotIdx;
        auto dmg = Make<_DmgInfo>();
        dmg->fromKey = Make<_MissionObjKey>(killer);
        dmg->bItemDrop = true;
        Receive<SM_K7_Req_Hit>([&](auto& msg) { msg.listDmgInfo = {dmg}; });
        return TakeSent();
    };
    my().pcinfo->nPilotIdx = 7;
    EXPECT_THAT(kill(8), IsEmpty());
    EXPECT_THAT(kill(7), ElementsAre(CM_K7_Req_DropItemCheck::_CMD));
    req().m_bIsMissionSoloPlay = true;
    EXPECT_THAT(kill(7), IsEmpty());
}

TEST_F(OlderServers, SeeThePlayerLeaveTheTownAndComeBack) {
    Receive<SM_K7_Req_MissionReady>([](auto& msg) { msg.MissionRoomInfo = Make<_MissionRoomInfo>(); });
    EXPECT_THAT(TakeSent(), ElementsAre(CM_K7_Req_TownExit::_CMD));
    Receive<SM_K7_Msg_MissionEnd>([](auto& msg) { msg.nBattleType = BATTLE_TYPE::CHALLENGE; });
    // The order counts: the state of the challenge is asked for before the town is entered again.
    EXPECT_THAT(TakeSent(), ElementsAre(CM_K7_Req_ChallengePlayState::_CMD, CM_K7_Req_TownEnter::_CMD));
}

TEST_F(OlderServers, AreAskedOnlyForWhispersThatAreNotHeld) {
    auto partner = Make<_MicroPCInfo>();
    partner->nPilotIdx = 8;
    req().ReqWhisperList(partner);
    EXPECT_THAT(TakeSent(), ElementsAre(CM_K7_Req_WhisperList::_CMD));
    auto older = Make<_Whisper_Info>(), newer = Make<_Whisper_Info>();
    Receive<SM_K7_Req_WhisperList>([&](auto& msg) {
        msg.toPilotInfo = partner;
        msg.whisperz = {newer, older};
    });
    // The second request is answered from what is held, so nothing is sent, yet the handler still
    // gets a message. The server lists the newer whisper first and the held list runs the other
    // way.
    req().ReqWhisperList(partner);
    EXPECT_THAT(TakeSent(), IsEmpty());
    EXPECT_THAT(handler.Last<SM_K7_Req_WhisperList>()->whisperz, ElementsAre(older, newer));
}

TEST_F(OlderServers, MayLeaveRecordsOut) {
    auto line = Make<_Chatting_Info>();
    line->szChat = "still here";
    auto pFriend = Make<_FriendInfo>();
    // Success with nothing but the code set. This answer and those that follow have nulls or
    // defaults where records belong, and none of them may stop the service.
    Receive<SM_K7_Req_Whisper>([](auto& msg) { msg.nErrCode = ERRCODE::SUCCESS; });
    Receive<SM_K7_Req_WhisperList>([](auto& msg) { msg.whisperz = {nullptr, Make<_Whisper_Info>()}; });
    Receive<SM_K7_Req_WhisperList>([](auto& msg) {
        msg.toPilotInfo = Make<_MicroPCInfo>();
        msg.whisperz = {nullptr, Make<_Whisper_Info>()};
    });
    Receive<SM_K7_Msg_ChatList>([&](auto& msg) { msg.chatz = {nullptr, line}; });
    Receive<SM_K7_Req_FriendList>([&](auto& msg) {
        msg.listFollow = {nullptr, pFriend};
        msg.listFollower = {pFriend, nullptr};
    });
    Receive<SM_K7_Msg_FormationPilotRefresh>([](auto& msg) { msg.simplePCInfoz = {nullptr}; });
    Receive<SM_K7_Req_MissionClearInfo>([](auto& msg) { msg.listMissionClear = {nullptr}; });
    Receive<SM_K7_Req_EventList>([](auto& msg) { msg.eventz[1] = nullptr; });

    auto& chat = service->data.chattingData;
    EXPECT_THAT(chat.GetChattingData(CHAT_TYPE::ALL, true), ElementsAre(line));
    // The partner was made with default values, so his whispers are found under number 0. The null
    // beside the one whisper is not kept.
    EXPECT_THAT(*chat.GetWhisperData(0), SizeIs(1));
    EXPECT_THAT(handler.Last<SM_K7_Req_FriendList>()->listFollow, ElementsAre(pFriend)) << "as the windows hear it";
}

TEST_F(OlderServers, TellWhichGuidesWereSeen) {
    Receive<SM_K7_Req_UIGuideViewSync>([](auto& msg) { msg.viewIdxz = {3, 5}; });
    EXPECT_TRUE(service->uiguide.IsViewed("3,5"));
    EXPECT_FALSE(service->uiguide.IsViewed("4"));
}

TEST_F(OlderServers, TellWhichQuestsAreTakenOn) {
    auto& older = *my().older;
    auto doing = Make<_QuestDoInfo>();
    doing->nQuestIdx = 1;
    auto done = Make<_QuestClearInfo>();
    done->nQuestIdx = 1;
    Receive<SM_K7_Req_QuestRecv>([&](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.listQuestDoInfo = {doing};
    });
    EXPECT_TRUE(older.questdodic.contains(1));

    // Refusals change nothing.
    Receive<SM_K7_Req_QuestRecv>([](auto& msg) { msg.nErrCode = ERRCODE::FAIL; });
    Receive<SM_K7_Req_QuestMyList>([](auto& msg) { msg.nErrCode = ERRCODE::FAIL; });
    // The check runs before the message in each round. So the second round proves that the refusal
    // in the first moved nothing, and only the success then takes quest 1 from the one dictionary
    // to the other.
    for (auto nCode : {ERRCODE::FAIL, ERRCODE::SUCCESS}) {
        EXPECT_TRUE(older.questdodic.contains(1) && older.questcleardic.empty());
        Receive<SM_K7_Msg_QuestClear>([&](auto& msg) {
            msg.nErrCode = nCode;
            msg.questClearInfo = done;
        });
    }
    EXPECT_TRUE(older.questdodic.empty() && older.questcleardic.contains(1));
}

TEST_F(OlderServers, AreLeftForTheTownOfAnother) {
    // Asks for a town, gives the server's answer and returns the commands of both steps. If the
    // request sent nothing there is nothing to answer, and the list stays empty.
    auto go = [&](int32_t nTown, const char* szServer, ERRCODE nAnswer = ERRCODE::SUCCESS) {
        _TownInfo town;
        town.nTownNum = nTown;
        town.szServerConnInfo = szServer;
        req().ReqTownChange(town);
        auto commands = TakeSent();
        if (commands.empty()) return commands;
        Receive<SM_K7_Req_TownChange>([&](auto& msg) { msg.nErrCode = nAnswer; });
        std::ranges::copy(TakeSent(), std::back_inserter(commands));
        return commands;
    };
    constexpr int32_t kChange = CM_K7_Req_TownChange::_CMD, kLeave = CM_K7_Req_TownChangeDisconnect::_CMD;
    TakeSent();
    // None of these is a host and a port: the port is missing, is no number, has no host before
    // it, or follows a second colon.
    for (auto* szNowhere : {"town.example", "town.example:gate", ":7000", "a:b:7000"})
        EXPECT_THAT(go(0, szNowhere), IsEmpty()) << szNowhere;
    EXPECT_THAT(go(5, ""), ElementsAre(kChange));
    // A refused change must not cut the connection to the present town, so no disconnect follows.
    EXPECT_THAT(go(0, "town.example:7000", ERRCODE::TOWNCHANGE_FAIL), ElementsAre(kChange));
    EXPECT_THAT(go(0, "town.example:7000"), ElementsAre(kChange, kLeave));
    EXPECT_THAT(go(5, "town.example:7000"), ElementsAre(kChange)) << "he is there already";
}

TEST_F(OlderServers, AreAskedForAMedalAsSoonAsItIsEarned) {
    auto& medal = InfozMgr::Instance().Add<MedalAchievementInfo>(990); // no other test asks for it
    medal.nMedalInfoIdx = 990;
    medal.nClearType = 6; // owned airplanes
    medal.nCount = 1;
    my().older->recordPilotBattle = Make<_Record_PilotBattle>();
    TakeSent();
    // The answer carries only a code. The medal's count of 1 is met while it is handled, and the
    // claim goes out without a request by the player.
    Receive<SM_K7_Req_PlaneTreeMake>([](auto& msg) { msg.nErrCode = ERRCODE::SUCCESS; });
    EXPECT_THAT(TakeSent(), ElementsAre(CM_K7_Req_MedalRecv::_CMD));
}

TEST_F(OlderServers, OpenTheStagesOfTheirGroup) {
    auto& stages = InfozMgr::Instance().Add<After_AreaInfoz_Origin_Stage>("990")._data[0]; // no other test asks for it
    auto szGroup = std::string(Data::ConvertServerKey2ServiceGroup("KR_1"));
    int32_t nStage = 0;
    // Stage 0 names no group and is open to everyone, stage 1 names only another and is removed,
    // and stage 2 stays because the group is one of those in its list.
    for (auto& szGroupz : std::vector<std::string>{"", "elsewhere", "elsewhere," + szGroup})
        (stages[nStage++] = Make<AreaInfoz_Origin>())->szOpenServiceGroupz = szGroupz;
    Receive<SM_K7_Req_ServerList>([](auto& msg) { msg.serverListInfoz["KR_1"] = Make<_ServerListInfo>(); });
    EXPECT_TRUE(stages.contains(0) && !stages.contains(1) && stages.contains(2));
}

TEST_F(OlderServers, APlaceIsToldOnceWhenItsTruceEnds) {
    auto node = service->data.rvrlistdata.rvrNodeDataDic[990].rvrNodeInfo = Make<_RVRNode>();
    node->nState = RVR_STATE::SAFE;
    handler.messages.clear();
    service->OnRVRViewTimer();
    // The second pass finds the same place and must not report it again.
    service->OnRVRViewTimer();
    ASSERT_THAT(handler.messages, SizeIs(1));
    EXPECT_THAT(handler.Last<SM_K7_Msg_RVRNodeRefresh>()->listRVRNodeInfo, ElementsAre(node));
}
