// Whole fights with real units: the road, the runs beside it, and how they look and cost meanwhile.
#include "../budget.h"
#include "app/msg_mgr.h"
#include "battle/older/impacts.h"
#include "battle/skills/skill_base.h"
#include "battle/units/unit_npc_vehicle.h"
#include "battle/units/unit_player.h"
#include "battle_rules/mission_room.h"
#include "core/dice.h"
#include "engine/motion/paths.h"
#include "fighter.h"
#include "headless/game.h"
#include "records/combat_messages.h"
#include "records/hero_content.h"
#include "records/hero_messages.h"
#include "records/hits.h"
#include "service/battle_questions.h"
#include "state/util.h"
#include "tables/items.h"
#include "tables/packer_mgr.h"
#include <ctime>
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/intersect.hpp>

using namespace K7DAzi::Util;
using Class = VDL_CHARACTER_CLASS;

// The tools for whole fights: a test begins a hero, starts a run by a request, and plays it with
// Watch, which calls Look to gather messages, damages and flaws of movement. SetUp is empty
// because every test chooses its own stage and class.
class Fights : public Fighter {
protected:
    void SetUp() override {}
    // The hero grows before Enter, so that the scene already opens with his final strength.
    void BeginStrong(int32_t nStage, Class nClass = Class::WARRIOR) {
        Begin(Int(nClass));
        Grow(nStage);
        Strengthen();
        Enter();
    }
    // Makes a player who isn't this hero. The key is 1000 plus the number, by which the tests find
    // him later: allies are 1000 to 1002, the opponent in a duel is 1007.
    static Ptr<_PCInfo> Stranger(Class nClass, int32_t nNumber, int32_t nLevel) {
        UserData stranger;
        stranger.MakeDummyCharacter(Format("Stranger{0}", nNumber), Int(nClass), 1000 + nNumber, nLevel, nLevel);
        stranger.pcinfo->nBattleStage = nLevel;
        // Comes after the level is set, as the skills are opened for the finished character.
        stranger.CheckSkillOpen();
        return stranger.pcinfo;
    }
    // Starts a boss run with three strangers, one of each class. They bring copies of the hero's
    // mercenaries, so that harm to one ally's mercenary leaves the others' health alone.
    void JoinAllies(int32_t nBossDungeonIdx, int32_t nLevel) {
        req().Send<CM_VD_Req_StartBossDungeon>([&](auto& msg) {
            msg.nBossDungeonIdx = nBossDungeonIdx;
            // The same request serves the world boss and the time boss; the index of the world
            // boss is 1 or, in the other case, -1.
            msg.nWorldBossNpcIdx = nBossDungeonIdx == my().GetWorldBossData().nDungeonIdx() ? 1 : -1;
            for (int32_t i = 0; i < 3; ++i) {
                msg.dungeonPCInfoz.push_back(Make<_VDL_DungeonPCInfo>());
                msg.dungeonPCInfoz.back()->missionPCInfo = Make<_MissionPCInfo>(*Stranger(Class(i), i, nLevel));
                for (auto& [nPos, own] : my().pcinfo->dicEquipped->dicEquippedMercenary)
                    msg.dungeonPCInfoz.back()->missionPCInfo->dicEquipped->dicEquippedMercenary[nPos] =
                        Make<_MercenaryItemInfo>(*own);
            }
        });
    }
    // Works on the room's pilots, so call it after the run has started. Pilots who aren't in the
    // room are passed over; the opponent 1007 isn't among those asked for.
    static void Harden() { // the mercenaries that are there, who would not last long against a boss
        for (int64_t nPilotIdx : {my().nPilotIdx(), int64_t{1000}, int64_t{1001}, int64_t{1002}})
            if (auto pilot = missionRoom()->GetPC(nPilotIdx))
                for (auto& [nPos, mercenary] : pilot->dicEquipped->dicEquippedMercenary)
                    mercenary->nNowHP = 1'000'000'000;
    }
    void Challenge(Class nClass, int32_t nLevel) {
        auto opponent = Make<_PVPRankPCInfo>();
        opponent->nRank = 50;
        opponent->pcinfo = Make<_PCSimpleInfo>(*Stranger(nClass, 7, nLevel));
        req().ReqVDLPVPStart(opponent);
    }
    // Units that move by a NavAgent, are working and alive. Four heroes with three mercenaries
    // each and one boss make 17.
    static std::vector<Unit_Base*> Standing() {
        std::vector<Unit_Base*> all;
        for (auto* pAgent : World::Current()->All<NavAgent>())
            if (auto* pUnit = pAgent->GetGameObject().Get<Unit_Base>(); pUnit && pUnit->Working() && pUnit->m_bIsLive)
                all.push_back(pUnit);
        return all;
    }

    // Plays, and looks at every figure in every frame.
    bool Watch(const std::function<bool()>& done, double seconds) {
        // Looks before it asks whether to stop, so that the last frame is examined as well.
        // Passing a condition that stays false simply plays for the given seconds.
        return WaitUntil(
            [&] {
                Look();
                return done();
            },
            seconds);
    }
    void Look() {
        // Empties the list while reading it, so that a message is counted once even though Look
        // runs in every frame.
        for (auto& pMsg : std::exchange(heard, {})) {
            ++count[pMsg->CMD()];
            if (auto* pHits = As<SM_K7_Req_Hit>(pMsg.get()))
                damages.insert(damages.end(), pHits->listDmgInfo.begin(), pHits->listDmgInfo.end());
        }
        const auto all = Standing();
        for (auto* pUnit : all) {
            const vec3 at = pUnit->position();
            auto& figure = figures[pUnit];
            // The exchange stores the new place and returns the old one. A figure seen for the
            // first time comes from the origin and seems far too fast, but a single frame is too
            // short to count.
            const float fSpeed = glm::distance(at, std::exchange(figure.at, at)) / float(fFrame);
            // A flaw counts when it has lasted more than a second on end; one frame without it
            // starts the time again. As flaws is a set, a unit that slides for a minute is named
            // once.
            auto lasts = [&](double& fSince, bool bIsSo, const char* szFlaw) {
                fSince = bIsSo ? fSince + fFrame : 0;
                if (fSince > 1) flaws.insert(pUnit->GetGameObject().name + szFlaw);
            };
            // A unit that was pushed by a blow may slide without running.
            const bool bIsThrown = glm::length(pUnit->m_Rigidbody->velocity) > 0.3f;
            auto isInside = [&](Unit_Base* p) { return p != pUnit && glm::distance(p->position(), at) < 1.5f; };
            lasts(figure.fSlides, fSpeed > 1.5f && !pUnit->IsRunning() && !bIsThrown, " slides");
            lasts(figure.fTreads, fSpeed < 0.3f && pUnit->IsRunning(), " runs on the spot");
            // Heights from -0.1 to 1 pass at once. Higher up the map's mesh is searched, which
            // costs more and is therefore asked last.
            lasts(figure.fSunk, at.y < -0.1f || (at.y > 1 && !StandsOnAHill(at)), " is off the ground");
            lasts(figure.fInside, std::ranges::any_of(all, isInside), " stands in another");
        }
    }
    // A map's mesh begins with its ground, and what stands there follows: the first face below or above is the ground.
    static bool StandsOnAHill(vec3 at) {
        auto& grounds = World::Current()->All<Ground>();
        // The first ground that is working belongs to the map in use; without one, nobody can be
        // on a hill.
        auto pGround = std::ranges::find_if(grounds, &Ground::Working);
        if (pGround == grounds.end()) return false;
        const Mesh& map = *(*pGround)->GetGameObject().Get<MeshRenderer>()->parts.at(0).mesh;
        // Every three entries of the index list make one face, so the loop below goes on by three.
        auto corner = [&](size_t i) { return map.vertices[map.triangles[i]].at; };
        vec2 where;
        // The distance down to the face, negative when the face lies above the feet. A unit may be
        // sunk by less than 0.1 or float by less than 1.
        float fBelow = 0;
        for (size_t i = 0; i < map.triangles.size(); i += 3)
            if (glm::intersectRayTriangle(at, -kUp, corner(i), corner(i + 1), corner(i + 2), where, fBelow))
                return fBelow > -0.1f && fBelow < 1;
        return false;
    }
    // Counts the gathered damages that fit a condition. They pile up from the start of a test
    // unless it clears them.
    size_t Blows(const std::function<bool(const _DmgInfo&)>& is) const {
        return std::ranges::count_if(damages, [&](auto& damage) { return is(*damage); });
    }
    // Follows a run that was just requested: it must begin within 5 seconds, end within 400 more,
    // and leave the hero fighting on the road. An empty picture name takes no picture. If an
    // ASSERT fails here, it leaves this helper but not the test that called it.
    void ExpectRunToItsEnd(bool (*isThere)(), const std::string& szPicture) {
        ASSERT_TRUE(Watch(isThere, 5));
        // Blows from the road before the run must not count for it.
        damages.clear();
        // Lets the fight get going before the picture is taken.
        Watch([] { return false; }, 12);
        if (!szPicture.empty()) Picture(szPicture);
        EXPECT_TRUE(Watch([&] { return !isThere(); }, 400));
        EXPECT_GT(Blows([](auto& d) { return d.fromKey->nObjKey == my().nPilotIdx(); }), 0u);
        EXPECT_EQ(Blows([](auto& d) { return d.fromKey->nTeam == d.toKey->nTeam; }), 0u);
        // Flaws aren't cleared at the start, so those from before the run are reported, too.
        EXPECT_THAT(flaws, IsEmpty());
        ASSERT_TRUE(WaitForRoad());
        Wait(1);
        EXPECT_TRUE(WaitForBlow());
        // Allies and opponents must be gone, which leaves the hero alone in the list.
        EXPECT_EQ(SceneMgr_InGame::GetUserList().size(), 1u);
    }

    // What Look remembers of a unit from one frame to the next.
    struct Figure {
        vec3 at = kZero;
        double fSlides = 0, fTreads = 0, fSunk = 0, fInside = 0; // for so many seconds
    };
    std::map<Unit_Base*, Figure> figures;
    std::set<std::string> flaws;
    std::vector<Ptr<_DmgInfo>> damages;
    std::map<int32_t, int> count; // of messages
};

// -- The road

// A new hero, tended as in the game that plays itself, whose pace it must keep.
class Road : public Fights, public testing::WithParamInterface<Class> {
protected:
    using Times = std::map<int32_t, double>; // seconds until a stage was passed
    // Whether the variable is set decides, not its value: even "0" makes the tests long.
    static inline const bool bIsLong = std::getenv("LANTERN_LONG_TESTS");
    static inline const int32_t nStages = bIsLong ? 20 : 10;
    // Mean seconds for each class and stage, computed once for the whole suite.
    static inline std::map<Class, Times> model;

    // Plays the game without its display five times for each class, until the last stage needed is
    // passed.
    static void SetUpTestSuite() {
        constexpr uint64_t kSeeds = 5;
        // The tables are shared by the whole process, so they are loaded just if no earlier test
        // has done it.
        if (InfozLib::Sheet<ItemInfo>().empty()) LoadTables(PackerMgr(CONTENT));
        for (auto nClass : {Class::WARRIOR, Class::PALADIN, Class::WIZARD})
            for (uint64_t nSeed = 1; nSeed <= kSeeds; ++nSeed) {
                headless::Game game({.nClass = nClass, .nSeed = nSeed});
                Times times;
                // A stage can be reported again; try_emplace keeps the first time.
                game.OnStage = [&](auto& report) { times.try_emplace(report.stage, double(report.time)); };
                while (!times.contains(nStages)) game.Frame();
                // Adding a fifth of each time gives the mean: 100, 110, 90, 105 and 95 seconds add
                // 20 + 22 + 18 + 21 + 19 = 100.
                for (auto [nStage, fTime] : times) model[nClass][nStage] += fTime / kSeeds;
            }
    }

    Times Play(uint64_t nSeed) {
        // Seeded before the hero is made, so that his beginning, too, depends on the seed.
        Dice::SeedAll(nSeed);
        Begin(Int(GetParam()));
        Enter();
        // Tends the hero after every 20 seconds of play. The loop gives up after three times the
        // model's time; then the last stage is lacking in the result, and the test says where he
        // got stuck.
        headless::Player player(req(), *K7DAziMgr::pData());
        Times times;
        const double fBegin = Clock::GameTime();
        auto note = [&] {
            // The hero's stage is the one he fights for, so the one before it is passed. On stage
            // 1 that gives 0, and nothing is noted.
            if (int32_t nPassed = my().nBattleStage() - 1) times.try_emplace(nPassed, Clock::GameTime() - fBegin);
            return times.contains(nStages);
        };
        while (!Watch(note, 20) && Clock::GameTime() - fBegin < 3 * model[GetParam()][nStages]) player.Look();
        return times;
    }
};

TEST_P(Road, ANewHeroKeepsThePaceOfTheModel) {
    bOnline = false;
    const uint64_t nSeeds = bIsLong ? 3 : 1;
    Times mean;
    for (uint64_t nSeed = 1; nSeed <= nSeeds; ++nSeed) {
        auto times = Play(nSeed);
        ASSERT_TRUE(times.contains(nStages)) << "stuck at stage " << my().nBattleStage();
        for (auto [nStage, fTime] : times) mean[nStage] += fTime / double(nSeeds);
        // The saved hero must go with his folder, or the next seed would continue with him instead
        // of a new one.
        Quit();
        std::filesystem::remove_all(folder);
    }
    // Every tenth stage is compared, as chance weighs too much in a single one.
    for (int32_t nStage = 10; nStage <= nStages; nStage += 10) {
        const double fModel = model[GetParam()][nStage];
        std::printf("stage %d: %.0f s, the model %.0f s\n", nStage, mean[nStage], fModel);
        // A quarter either way is allowed: if the model needs 400 seconds, 300 to 500 will do.
        EXPECT_NEAR(mean[nStage], fModel, fModel / 4);
    }
    EXPECT_THAT(flaws, IsEmpty());
    EXPECT_GT(count[SM_VD_Msg_LevelUp::_CMD], 0);
    EXPECT_GT(Blows([](auto& d) { return d.nWeaponEquipPos == ITEM_EQUIPPOS::SKILL1; }), 0u);
}
INSTANTIATE_TEST_SUITE_P(, Road, testing::Values(Class::WARRIOR, Class::PALADIN, Class::WIZARD),
                         [](auto& info) { return std::string(EnumName(info.param)); });

TEST_F(Fights, NobodyStrikesWhileThePlayerReadsTheBoardOfEvents) {
    Begin();
    Grow(30);
    Strengthen();
    // Loads the scene without Enter, because the board of events has to be open here.
    LoadScene();
    ASSERT_TRUE(IsPopupShown("UI_Event"));
    EXPECT_FALSE(WaitForBlow(60));
    // The monsters are there all the same, so the calm doesn't come from an empty road.
    EXPECT_THAT(Monsters(), testing::Not(IsEmpty()));
    UI_BaseAnyPopup::Find("UI_Event")->Hide();
    Watch([] { return false; }, 30);
    EXPECT_GT(Blows([](auto& d) { return d.fromKey->bIsNpc; }), 0u);
}

TEST_F(Fights, MercenariesFightAtTheHerosSideFromMapToMap) {
    BeginStrong(30);
    // Remembered before the stage changes, to see that stage 41 really lies on another map.
    const auto nMap = hero().m_nBattleMapIdx;
    for (int i = 1; i <= 6; ++i) {
        Watch([] { return false; }, 1.5);
        Picture(Format("road_fight_{0}", i));
    }
    GoTo(41);
    ASSERT_TRUE(Watch([&] { return hero().m_nBattleMapIdx != nMap; }, 10));
    Watch([] { return false; }, 90);
    // The mercenaries strike under the equipment positions 91 to 93, so each position must appear
    // among the blows.
    for (int32_t nPos = 91; nPos <= 93; ++nPos)
        EXPECT_GT(Blows([&](auto& d) { return Int(d.nWeaponEquipPos) == nPos; }), 0u) << nPos;
    EXPECT_THAT(flaws, IsEmpty());
}

// Falls, levels, runs, hires and gear in quick bursts, as chance and a player can bring them together.
TEST_F(Fights, WhateverComesAtOnceAFallenHeroGetsUp) {
    constexpr double kLongest = 15; // seconds on the ground
    const bool bIsLong = std::getenv("LANTERN_LONG_TESTS");
    // Long frames, as many minutes have to be played.
    fFrame = 0.1;
    for (uint64_t nSeed = 1; nSeed <= (bIsLong ? 8 : 1); ++nSeed) {
        SCOPED_TRACE(nSeed);
        Dice::SeedAll(nSeed);
        // Dice of its own for the choice of deeds, so that this choice doesn't shift with the
        // number of rolls the game makes.
        Dice any(nSeed);
        BeginStrong(12, Class(nSeed % 3));
        const std::function<void()> deeds[] = {
            [&] { Cheat("::userdie"); },
            [&] { my().AddExp(100'000'000, true); }, // one level
            [&] { req().ReqStartDungeon(1); },
            [&] {
                // A ticket first, or a hero who has used up his own couldn't go to the duel.
                my().IncPVPTicket();
                Challenge(Class(any.Roll(0, 2)), my().nLevel());
            },
            [&] { req().Send<CM_VD_Req_ClosePVP>(); }, // out of any run
            [&] { _MsgMgr::ReqStartBossWave(); },
            [&] {
                my().AddItem(1101, 3, 3, 1);
                req().ReqVDLItemFastEquip();
            },
            [&] {
                auto& all = my().mercenaryDic;
                // Picks one of the hero's mercenaries by chance; he must have at least one, or the
                // range of the roll would be empty.
                auto pWho = (all.begin() + any.Roll(0, int32_t(all.size()) - 1))->value;
                req().ReqVDLMercenaryEquip(pWho->nInfoIdx,
                                           any.Roll(0, 1) ? ITEM_EQUIPPOS::MERCENARY1 : ITEM_EQUIPPOS::NOT_EQUIPPED);
            }};
        // Seconds on the ground without a break; getting up sets it back to 0.
        double fDown = 0;
        auto play = [&](double fSeconds) {
            // Stops as soon as the limit is reached and keeps fDown as it is, so that the loops
            // around it end and the check below sees it.
            for (; fSeconds > 0 && fDown < kLongest; fSeconds -= fFrame) {
                Frame();
                fDown = hero().m_bIsLive ? 0 : fDown + fFrame;
            }
        };
        const double fEnd = Clock::GameTime() + (bIsLong ? 40 : 5) * 60;
        while (Clock::GameTime() < fEnd && fDown < kLongest) {
            // One to four deeds with at most 0.6 seconds between them, so that they fall into each
            // other's beginnings and ends; then a pause of 2 to 12 seconds to recover in.
            for (int32_t n = any.Roll(1, 4); n--; play(any.RollFloat(0, 0.6f)))
                deeds[any.Roll(0, int32_t(std::size(deeds)) - 1)]();
            play(any.Roll(2, 12));
        }
        ASSERT_LT(fDown, kLongest) << "at stage " << my().nBattleStage();
        Quit();
        std::filesystem::remove_all(folder);
    }
}

// -- Runs

TEST_F(Fights, ADungeon) {
    BeginStrong(10);
    ASSERT_EQ(req().ReqStartDungeon(1), ERRCODE::SUCCESS);
    ExpectRunToItsEnd(IsVDLDungeon, "dungeon_fight");
    // Exactly one: a result sent twice would also show here.
    EXPECT_EQ(count[SM_VD_Req_DungeonResult::_CMD], 1);
}

TEST_F(Fights, TheDragonRaid) {
    BeginStrong(60);
    ASSERT_EQ(req().ReqStartDragonRaid(), ERRCODE::SUCCESS);
    Harden();
    ExpectRunToItsEnd(IsVDLDragonRaid, "dragon_fight");
    EXPECT_GT(Blows([](auto& d) { return d.fromKey->bIsNpc; }), 0u);
    // Position 21 is the hero's own weapon, the others are his mercenaries'.
    for (int32_t nPos : {21, 91, 92, 93}) // each post is within reach of the dragon's
        EXPECT_GT(Blows([&](auto& d) { return Int(d.nWeaponEquipPos) == nPos; }), 0u) << nPos;
}

TEST_F(Fights, AWorldBossWithAllies) {
    BeginStrong(60);
    JoinAllies(my().GetWorldBossData().nDungeonIdx(), 60);
    ExpectRunToItsEnd(IsVDLWorldBoss, "world_boss_fight");
    for (int64_t nAlly : {1000, 1001, 1002}) // the wizard, too, with his own hand
        EXPECT_GT(Blows([&](auto& d) { return d.fromKey->nObjKey == nAlly && Int(d.nWeaponEquipPos) == 21; }), 0u);
}

TEST_F(Fights, TheTimeBossByItsRequest) {
    BeginStrong(60);
    Skip(5.1 * 3600);
    req().ReqStartTimeBossDungeon();
    ExpectRunToItsEnd(IsVDLTimeBoss, "time_boss_fight");
}

TEST_F(Fights, AFallenAllyComesBackWithItsMercenaries) {
    BeginStrong(60);
    JoinAllies(my().GetTimeBossData().nDungeonIdx(), 60);
    Harden();
    Ref<Unit_Hero> pAlly;
    // Assigns and tests in one step: the wait ends when the ally's unit exists and is a Unit_Hero.
    ASSERT_TRUE(WaitUntil([&] { return pAlly = dynamic_cast<Unit_Hero*>(Unit_Base::GetPlayerUnit(1000)); }, 10));
    Wait(1);
    // One mercenary is taken away before the ally falls, to see that the return brings back more
    // than those who were left.
    pAlly->m_Mercenaryz[1]->Despawn();
    Wait(5);
    EXPECT_FALSE(pAlly->m_Mercenaryz[1]);
    // Three allies with three mercenaries each would be nine; one is gone.
    EXPECT_EQ(hero().m_lstMercenaryUnit_OtherPlayerz.size(), 8u);

    auto info = pAlly->m_pMissionPCInfo();
    // Health is held by the unit and by the room's record of the pilot. Both are set to 0 before
    // the room hears of the fall.
    pAlly->SetHp(info->nNowHP = 0);
    missionRoom()->OnUserDie(info, info);
    Wait(4.5);
    EXPECT_FALSE(pAlly->m_bIsSpawn);
    // With the wait before it, the ally must come back between 4.5 and 8 seconds after the fall.
    ASSERT_TRUE(WaitUntil([&] { return pAlly->m_bIsLive; }, 3.5));
    // This includes the slot that was empty before the fall.
    for (auto& pMercenary : pAlly->m_Mercenaryz)
        EXPECT_TRUE(pMercenary && pMercenary->Working() && pMercenary->m_bIsLive);
}

TEST_F(Fights, AnOpponentOfEachClassHurtsTheHero) {
    BeginStrong(40);
    // Six duels meet every class twice. Pictures are taken of the first three, one for each class.
    for (int i = 0; i < 6; ++i) { // who gets to its post first differs from duel to duel
        const auto nClass = Class(i % 3);
        // Six duels can use up the tickets, and without one the next challenge wouldn't start.
        if (my().GetPVPTicketRemain() < 1) req().ReqVDLPVPTicketCashBuy();
        Challenge(nClass, 60);
        ExpectRunToItsEnd(IsVDLPVP, i < 3 ? Format("arena_fight_{0}", i) : "");
        EXPECT_GT(Blows([](auto& d) { return d.fromKey->nObjKey == 1007 && Int(d.nWeaponEquipPos) == 21; }), 0u);
        // Any of the four skills will do, as chance and time decide which come first.
        EXPECT_GT(Blows([](auto& d) {
                      return d.fromKey->nObjKey == 1007 && d.nWeaponEquipPos >= ITEM_EQUIPPOS::SKILL1
                             && d.nWeaponEquipPos <= ITEM_EQUIPPOS::SKILL4;
                  }),
                  0u);
        // One blow by the hero himself is enough, but each mercenary needs at least ten, so that
        // one who strikes once and then stands idle is noticed.
        for (int32_t nPos : {21, 91, 92, 93}) // each post is within reach of the opponent's
            EXPECT_GT(Blows([&](auto& d) { return d.toKey->nObjKey == 1007 && Int(d.nWeaponEquipPos) == nPos; }),
                      nPos == 21 ? 0u : 9u)
                << nPos;
    }
}

TEST_F(Fights, AllMercenariesReachTheOpponent) {
    BeginStrong(60);
    Challenge(Class::PALADIN, 60);
    ASSERT_TRUE(Watch(IsVDLPVP, 5));
    damages.clear();
    // Keeps the hero's mercenaries on their feet, so that one who doesn't strike failed to get
    // there rather than fell. The opponent's side stays as weak as it was.
    Harden();
    Watch([] { return !IsVDLPVP(); }, 30);
    for (int32_t nPos = 91; nPos <= 93; ++nPos)
        EXPECT_GT(Blows([&](auto& d) { return d.toKey->nObjKey == 1007 && Int(d.nWeaponEquipPos) == nPos; }), 0u)
            << nPos;
}

TEST_F(Fights, ABeatenOpponentExplodesAndStaysDown) {
    BeginStrong(40);
    // An opponent of level 1 falls quickly.
    Challenge(Class::PALADIN, 1);
    Ref<Unit_Base> pOpponent;
    ASSERT_TRUE(WaitUntil([&] { return pOpponent = Unit_Base::GetPlayerUnit(1007); }, 10));
    ASSERT_TRUE(WaitUntil([&] { return !pOpponent->m_bIsSpawn; }));
    EXPECT_TRUE(World::Current()->Find<Effect_Explosion>());
    // Ends in either case, whether the beaten unit is removed or gets up again; the next line
    // tells which it was.
    EXPECT_TRUE(WaitUntil([&] { return !pOpponent || pOpponent->m_bIsLive; }));
    EXPECT_FALSE(pOpponent);
    EXPECT_TRUE(Last<SM_VD_Req_PVPResult>()->bIsWin);
}

TEST_F(Fights, SkillsOfTheAirNameTheirTargetsByTheirNumber) {
    BeginStrong(60);
    JoinAllies(my().GetWorldBossData().nDungeonIdx(), 60);
    // Waits for the last of the three allies, since the lists below name all of them.
    ASSERT_TRUE(WaitUntil([] { return Unit_Base::GetPlayerUnit(1002); }, 10));
    // Skill numbers with the targets expected, in the order of the list. "nothing" means that no
    // value came back, "no list" a value whose list is null, and an empty text a list without
    // entries.
    const std::pair<int32_t, const char*> kSkills[] = {{0, "me"},
                                                       {4, "nothing"},
                                                       {11, "no list"},
                                                       {12, "nothing"},
                                                       {16, "ally ally ally me"},
                                                       {17, "ally ally ally"},
                                                       {19, ""},
                                                       {21, "ally ally ally"},
                                                       {52, "me"},
                                                       {58, "nothing"}};
    for (auto [nIdx, szExpected] : kSkills) {
        auto targets = hero().m_pSkill_Base().GetSkillTargets(nIdx);
        std::string szSent = !targets ? "nothing" : targets->isNull() ? "no list" : "";
        // Without a value an empty list takes its place, so the loop adds no names. Each name
        // brings a blank in front, which Trim removes from the first.
        for (auto& key : targets.value_or(List<Ptr<_MissionObjKey>>()))
            szSent += key->nObjKey == my().nPilotIdx() ? " me" : " ally";
        EXPECT_EQ(Trim(szSent), szExpected) << nIdx;
    }
}

TEST_F(Fights, SpeedOfFourHeroes) {
    BeginStrong(60);
    JoinAllies(my().GetWorldBossData().nDungeonIdx(), 60);
    Harden();
    // Measuring starts when everybody is there: four heroes with three mercenaries each, and the
    // boss.
    ASSERT_TRUE(WaitUntil([] { return Standing().size() == 17; }, 20));
    fFrame = 1. / 60;
    const Stopwatch watch;
    // Wait instead of Watch, so that the cost of looking at the figures isn't measured with the
    // game. These are 20 * 60 = 1200 frames; 900 ms in all would be 0.75 ms for each.
    Wait(20);
    AtMost("a frame of four heroes with their mercenaries against the world boss", watch.Ms() / (20 * 60), 1, "ms");
}
