// Runs and missions as the service sees them: what they cost, what the web says of them, and how they end.
#include "battle_rules/boss_fight.h"
#include "game.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/older/quests.h"
#include "service/battle_questions.h"
#include "service/http.h"
#include "state/older_user_data.h"
#include "tables/quests.h"
#include <thread>

using enum ERRCODE;

// Drives whole battles through the service and checks what is left afterwards: tickets, raid
// damage, replies and reports. Begin puts a signed-in hero into a running battle, and each test
// then sends requests and lets time pass with Fight, Play or Until. Until serves answers that come
// from another thread, here a local web server, by running the service's timer until a condition
// holds.
class Runs : public Game {
protected:
    void Begin() {
        SignIn();
        MakeHero();
        // The stage is set before the refresh and the start of the battle, so both find 50 already
        // in place.
        my().pcinfo->nBattleStage = 50;
        my().RefreshMissionPCInfo();
        StartBattle();
    }
    _MissionLib::MissionRoom& room() { return *service->boxlinker.GetMissionRoom(); }
    void Until(auto done) {
        // The sleeps alone add up to at least 20 seconds (100,000 times 200 microseconds) before
        // this gives up.
        for (int i = 0; i < 100'000 && !done(); ++i) {
            service->OnTimer();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        // A failed ASSERT leaves only this helper, not the test that called it, so callers must
        // still cope with a missing result.
        ASSERT_TRUE(done());
    }
};

TEST_F(Runs, ASecondOneTakesNoTicket) {
    Begin();
    auto& raid = my().GetDragonRaidData();
    // The tuple holds copies, so a result kept from one call can be compared with a later one.
    auto tickets = [&] {
        return std::tuple(raid.nRemainTicket(), my().TryGetVDLDungeonPlayData(1)->nRemainTicket(),
                          my().GetPVPTicketRemain());
    };
    ASSERT_EQ(req().ReqStartDragonRaid(), SUCCESS);
    Fight(2);
    const auto nDamage = K7DAzi::Util::GetDragonRaidTotalDamage();
    EXPECT_GT(nDamage, 0);
    // Taken after the raid has started, so whatever the first start cost is already in these
    // numbers and only the refused ones are measured.
    const auto before = tickets();
    room().SetVDLStageBackTimer(5); // it is over, but the hero is still there
    EXPECT_EQ(req().ReqStartDragonRaid(), BOSSDUNGEONSTART_FAIL);
    EXPECT_EQ(req().ReqStartDungeon(1), DUNGEONSTART_FAIL);
    auto opponent = Make<_PVPRankPCInfo>();
    opponent->pcinfo = Make<_PCSimpleInfo>(*my().missionpcinfo);
    opponent->pcinfo->nPilotIdx = 99;
    req().ReqVDLPVPStart(opponent);
    EXPECT_EQ(handler.Last<SM_VD_Req_StartPVP>()->nErrCode, FAIL);
    EXPECT_EQ(tickets(), before);
    EXPECT_EQ(K7DAzi::Util::GetDragonRaidTotalDamage(), nDamage);

    // Seven outlasts the back timer of 5 set above, so the raid is left: its damage is back to 0
    // and a dungeon may start.
    Play(7);
    EXPECT_EQ(K7DAzi::Util::GetDragonRaidTotalDamage(), 0);
    EXPECT_EQ(req().ReqStartDungeon(1), SUCCESS);
}

TEST_F(Runs, WhatTheWebSaysOfABossMayBeLateOrNonsense) {
    httplib::Server web;
    // The last number is 2^32 + 100, which would pass for 100 if cut to 32 bits; only boss 0, with
    // its quoted 100, may yield a value.
    const char* kLife[] = {"\"100\"", "null", "\"many\"", "4294967396"}; // by the number of the boss
    web.Put(R"(.*/worldboss/attack/(\d))", [&](auto& request, auto& reply) {
        std::string szLife = kLife[std::stoi(request.matches[1])];
        reply.set_content(R"({"ret": "success", "res": {"userz": [{"score": 9}], "bossdmg": 1, "bossmaxhp": )" + szLife
                              + "}}",
                          "text/json");
    });
    web.Put(".*/timeboss/enter",
            [](auto&, auto& reply) { reply.set_content(R"({"ret": "success", "res": {}})", "text/json"); });
    // Binding comes before the thread starts, because the port is known only then and the address
    // must be set before requests go out.
    settings.webAddress = "http://127.0.0.1:" + std::to_string(web.bind_to_any_port("127.0.0.1"));
    std::jthread thread([&] { web.listen_after_bind(); });
    Begin();
    for (int32_t nBoss = 0; nBoss < std::ssize(kLife); ++nBoss) {
        // Fresh for each boss, so that Until can't be satisfied by the previous answer.
        std::optional<BossFight> fight;
        req().ReqBossDungeonAttack(nBoss, 1, [&](auto& told) { fight = told; });
        Until([&] { return bool(fight); });
        EXPECT_EQ(fight.value_or(BossFight()).bossmaxhp, nBoss ? std::nullopt : std::optional(100)) << kLife[nBoss];
        EXPECT_THAT(fight.value_or(BossFight()).userz, SizeIs(1)) << "one who can't be read keeps his place";
    }

    req().ReqStartTimeBossDungeon();
    EXPECT_EQ(req().ReqStartDungeon(1), SUCCESS); // before the answer
    // The boss answer arrives with the dungeon already running, and must not replace it in the
    // room.
    Until([&] { return handler.Last<SM_VD_Req_StartBossDungeon>(); });
    EXPECT_TRUE(room().isVDLDungeon());
    // Without this the thread would stay in its listening loop, and the jthread's destructor would
    // wait for it forever.
    web.stop();
}

TEST_F(Runs, TheEndOfAMissionIsReportedWithItsQuests) {
    auto& goal = InfozMgr::Instance().Add<QuestSetupInfo>(990001); // no other test asks for it
    goal.nQuestType = QUEST_TYPE::KILL;
    goal.szKillObjectIdxz = "5,6";
    goal.nDoCnt = 3;
    settings.bDeveloper = true;
    Begin();
    auto quest = Make<_QuestDoInfo>();
    quest->nQuestIdx = goal.nIdx;
    my().older->UpdateQuestDoList({quest});
    auto kill = [&](int32_t nObjectIdx) {
        service->boxlinker.NpcKillHandler({.nPilotIdx = my().nPilotIdx(), .nObjectIdx = nObjectIdx, .nKillCnt = 2});
        return std::pair(quest->nDoCnt, quest->nState);
    };
    EXPECT_EQ(kill(7), std::pair(0, QUEST_STATE::RECV));
    EXPECT_EQ(kill(6), std::pair(2, QUEST_STATE::RECV));
    // Kills of 5 and 6 share one count: 2 + 2 would be 4, but it stops at the goal of 3 and clears
    // the quest.
    EXPECT_EQ(kill(5), std::pair(3, QUEST_STATE::CLEAR));

    auto word = Make<CM_K7_Req_Chat>();
    word->szChat = "::missionwin";
    service->boxlinker.Input(my().missionpcinfo, word);
    // Drops earlier messages, so the two counted below are the mission's end and then its quests,
    // in that order.
    handler.sent.clear();
    Play(6);
    ASSERT_THAT(handler.sent, SizeIs(2));
    auto* end = As<CM_K7_Req_LocalMissionEnd>(handler.sent[0].get());
    auto* quests = As<CM_K7_Req_LocalQuestDoInfoUpdate>(handler.sent[1].get());
    ASSERT_TRUE(end && quests);
    EXPECT_EQ(end->battleEndSync->nEndWaveIdx, 100);
    EXPECT_THAT(quests->listQuestDo, ElementsAre(quest));
}
