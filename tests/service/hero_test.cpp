// A hero's life through requests only.
#include "game.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/item_messages.h"
#include "service/battle_questions.h"

// Plays a hero from creation through fighting, upgrading and reloading, then checks how messages
// and typed commands are routed. State is read back through my() after requests, and signing in
// again and selecting the slot shows what was saved rather than what was still in memory. The
// message test builds a linker with its own listener beside the fixture's service, and the last
// test gives the same commands before and after the developer setting is on.
TEST_F(Game, AHeroIsMadeFightsGrowsAndComesBack) {
    EXPECT_THAT(slots, IsEmpty());
    ASSERT_EQ(MakeHero(), ERRCODE::SUCCESS);
    EXPECT_EQ(handler.nSaves, 1);
    EXPECT_GT(my().GetVDLTotalPower(), 0);

    auto nGhem = my().nGhem();
    StartBattle();
    Fight(60);
    EXPECT_GT(my().nGhem(), nGhem);
    EXPECT_GT(my().nLevel(), 1);
    EXPECT_GT(my().nBattleStage(), 1);

    req().ReqVDLItemFastEquip();
    EXPECT_EQ(req().ReqVDLEquipSlotUpgrade(Pos::WEAPON01), ERRCODE::SUCCESS);
    EXPECT_EQ(req().ReqVDLEquipSlotUpgradeAll(), ERRCODE::SUCCESS);
    req().SaveDataWrite();
    // Taken after the upgrades, so the comparison after reloading covers equipment too. One auto
    // for two variables must deduce one type, hence int64_t{} around the level.
    auto nPower = my().GetVDLTotalPower(), nLevel = int64_t{my().nLevel()};

    EXPECT_EQ(SignIn(), ERRCODE::SUCCESS);
    ASSERT_THAT(slots, SizeIs(1));
    EXPECT_EQ(req().ReqVDLSelectCharacter(slots[0]), ERRCODE::SUCCESS);
    EXPECT_EQ(my().GetVDLTotalPower(), nPower);
    EXPECT_EQ(my().nLevel(), nLevel);
    EXPECT_THAT(handler.exceptions, IsEmpty());
}

TEST_F(Game, MessagesFindTheirWay) {
    struct Listener : Handler {
        void PacketLog(bool bIsSend, const Ptr<_PacketBox>& box) override {
            if (bIsSend) sent.push_back(box->nCmd);
        }
        void OnLog(std::string_view line) override { lines.emplace_back(line); }
        std::vector<int32_t> sent;
        std::vector<std::string> lines;
    } listener;
    Linker other(listener);
    std::vector<size_t> hits;
    other.boxlinker.SetHandler(CM_K7_Req_Hit::_CMD, [&](auto&, const BasePacket& msg) {
        hits.push_back(As<CM_K7_Req_Hit>(&msg)->listHitInfo.size());
    });
    List<Ptr<_HitInfo>> many;
    many.resize(120);
    other.req.ReqHit("room", many);
    other.req.ReqHit("room", {});
    // The 120 hits are split into messages of at most 50, and the request with an empty list
    // delivers none.
    EXPECT_THAT(hits, ElementsAre(50, 50, 20));

    other.req.Send<CM_K7_Req_ItemEquip>(); // for a server that isn't there
    other.req.Send<CM_K7_Req_Chat>();      // for other players, though the battle has a handler for it
    // The hit messages went to the handler registered above and are not logged as sent.
    EXPECT_THAT(listener.sent, ElementsAre(411010, 900001));
    EXPECT_THAT(listener.messages, IsEmpty());
    other.req.Send<CM_K7_Req_NpcAIRange>(); // for a room that doesn't ask for it
    EXPECT_THAT(listener.lines, ElementsAre("[_MissionLib] Input() Unknown CMD : 415301"));
}

TEST_F(Game, DevelopersHaveWords) {
    MakeHero();
    StartBattle();
    auto nCash = my().nCash();
    req().ReqBattleChat("::cash 500 ");
    EXPECT_EQ(my().nCash(), nCash);
    // The mission id is read when win is called, so the same lambda serves the first battle and
    // the later one.
    auto win = [&] { req().Send<CM_K7_Req_Cheat_MissionEnd>([&](auto& msg) { msg._id = my().lastest_mission_id; }); };
    win();
    EXPECT_TRUE(K7DAzi::Util::IsVDLFieldBattle());
    EXPECT_EQ(handler.Last<SM_K7_Req_BattleChat>()->szChat, "::cash 500"); // a line like any other

    settings.bDeveloper = true;
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    StartBattle();
    handler.messages.clear();
    for (auto* szChat : {"::cash 500", "::cash", "::cash x", "::stage 9", "::materialset 17010 3"})
        req().ReqBattleChat(szChat);
    // The line without a number and the one with x leave the cash as the first line made it.
    EXPECT_EQ(my().nCash(), 500);
    EXPECT_EQ(Cnt(ITEMIDX::SKILL_POINT), 3);
    const auto nItems = my().itemdic.size();
    req().ReqBattleChat("::dummyitemmake");
    EXPECT_GE(my().itemdic.size(), nItems + 10);
    EXPECT_EQ(handler.Last<SM_K7_Req_BattleChat>()->szChat, "::dummyitemmake"); // said all the same
    Play(3);
    EXPECT_EQ(my().nBattleStage(), 9);
    win();
    EXPECT_EQ(K7DAzi::Util::missionRoom()->nWaveIdx(), 100);
}
