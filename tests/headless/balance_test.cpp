// The pace of the world, as a hero lives through it: all numbers of assets/tables together.
#include "../budget.h"
#include "core/files.h"
#include "core/text.h"
#include "formulas/item_calc_vdl.h"
#include "game_server/json.h"
#include "headless/game.h"
#include "records/hero_messages.h"
#include "state/user_data.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/missions.h"
#include "tables/packer_mgr.h"
#include "tables/progress.h"
#include "tables/quests.h"
#include "tables/skills.h"
#include <ctime>
#include <gmock/gmock.h>

using namespace headless;
using namespace InfozLib;

class Balance : public testing::Test {
protected:
    static void SetUpTestSuite() {
        if (InfozLib::Sheet<InfozLib::ItemInfo>().empty()) InfozLib::LoadTables(PackerMgr(CONTENT));
    }
    struct Pace {
        int32_t nStages = 0;
        int64_t nTenStages = 0, nSlowest = 0, nLast = 0; // seconds
        double fHalfHourGear = 0, fTwoHoursGear = 0;     // what was found, as a share of all power
        int32_t nOil = 0, nPages = 0;                    // not used after four hours
        int64_t nCompanions = 0, nLying = 0; // looked at on every frame: how many there are, and have fallen
    };
    static double GearShare(Link::UserData& my) {
        _MissionLib::OptPowerz powerz;
        _MissionLib::ItemCalc_VDL::TryGetPureOptPowerz(my.pcinfo->dicEquipped, powerz);
        double fGear = 0;
        for (auto& [nOptIdx, nPower] : powerz) fGear += nPower;
        return fGear / static_cast<double>(my.GetVDLTotalPower());
    }
    static Pace Play(Game& game, double fHours) {
        Pace pace;
        auto next = [&](int64_t nTime) {
            pace.nSlowest = std::max(pace.nSlowest, nTime - pace.nLast);
            pace.nLast = nTime;
        };
        game.OnStage = [&](const Report& report) {
            if (++pace.nStages == 10) pace.nTenStages = report.time;
            next(report.time);
        };
        auto playUntil = [&](double fHour) {
            while (static_cast<double>(game.nPlayedSec()) < fHour * 3600) {
                game.Frame();
                for (auto& [pos, companion] : game.my().missionpcinfo->dicEquipped->dicEquippedMercenary) {
                    ++pace.nCompanions;
                    pace.nLying += companion->isDie();
                }
            }
            return GearShare(game.my());
        };
        pace.fHalfHourGear = playUntil(0.5);
        pace.fTwoHoursGear = playUntil(2);
        playUntil(std::min(fHours, 4.0));
        pace.nOil = game.my().GetItemCnt(17002);
        pace.nPages = game.my().GetItemCnt(17010);
        playUntil(fHours);
        next(game.nPlayedSec()); // the stage that is still going on counts, too
        return pace;
    }
};

// A day for each class takes seconds; the short form stops when the road has become hard.
TEST_F(Balance, EveryHeroGetsOnAndNobodyStandsStill) {
    bool bIsLong = std::getenv("LANTERN_LONG_TESTS");
    for (auto nClass : {VDL_CHARACTER_CLASS::WARRIOR, VDL_CHARACTER_CLASS::PALADIN, VDL_CHARACTER_CLASS::WIZARD})
        for (uint64_t nSeed = 1; nSeed <= (bIsLong ? 5 : 1); ++nSeed) {
            SCOPED_TRACE(testing::Message() << EnumName(nClass) << ", seed " << nSeed);
            Settings settings;
            settings.nClass = nClass;
            settings.nSeed = nSeed;
            Game game(settings);
            auto pace = Play(game, bIsLong ? 24 : 4);
            EXPECT_GE(pace.nTenStages, 5 * 60);
            EXPECT_LE(pace.nTenStages, 15 * 60);
            EXPECT_GE(pace.nStages, 30);
            if (bIsLong)
                EXPECT_GE(pace.nStages, 80); // without great bosses he stands on the last maps for hours
            else
                EXPECT_LE(pace.nSlowest, 2 * 3600);
            EXPECT_GE(pace.fHalfHourGear, 0.05); // about a tenth, and a fifth: finds count, and luck does not decide
            EXPECT_GE(pace.fTwoHoursGear, 0.12);
            EXPECT_LE(pace.fTwoHoursGear, 0.45);
            EXPECT_GT(pace.nCompanions, 0);
            EXPECT_LE(pace.nLying * 10, pace.nCompanions * 3); // a fifth in four hours, a quarter in a day
            EXPECT_LE(pace.nOil, 600); // who has more of everything than he can spend has nothing to choose
            EXPECT_LE(pace.nPages, 300);
        }
}

// Who has few companions may stand before a boss for a quarter of an hour, so the middle one of several heroes counts.
TEST_F(Balance, NoStageOfTheFirstTwoHoursTakesLong) {
    for (auto nClass : {VDL_CHARACTER_CLASS::WARRIOR, VDL_CHARACTER_CLASS::PALADIN, VDL_CHARACTER_CLASS::WIZARD}) {
        std::vector<int64_t> slowest;
        for (uint64_t nSeed = 1; nSeed <= 7; ++nSeed) {
            Settings settings;
            settings.nClass = nClass;
            settings.nSeed = nSeed;
            Game game(settings);
            slowest.push_back(Play(game, 2).nSlowest);
        }
        std::ranges::sort(slowest);
        EXPECT_LE(slowest[3], 12 * 60) << EnumName(nClass) << ": " << testing::PrintToString(slowest);
    }
}

// Power counts an extra by its amount. So its amount must do something in a fight.
TEST_F(Balance, EveryExtraThatIsFoundMakesStronger) {
    using namespace _MissionLib::ItemCalc_VDL;
    Game game(Settings{});
    auto& worn = game.my().pcinfo->dicEquipped;
    auto item = worn->GetEquipSlot(ITEM_EQUIPPOS::WEAPON01)->equippedItem;
    auto strength = [&] {
        _MissionLib::OptPowerz powerz;
        TryGetOptPowerz(worn, powerz);
        return std::tuple(GetMaxHP(worn), GetMaxDef(worn), GetAtk(powerz), GetDirectAtk(powerz));
    };
    item->nQuality = 10;
    for (auto* option : Sheet<ItemSubOptInfo>()) {
        if (option->nIsUse != 1) continue;
        item->SubOptz.clear();
        const auto without = strength();
        item->AddSubOpt(option->nIdx, 0);
        EXPECT_NE(strength(), without) << option->nIdx;
    }
}

// Who looks at a place's four skills compares their power, which is that of one blow.
TEST_F(Balance, ANewerSkillShowsMorePower) {
    std::map<std::pair<int32_t, int32_t>, std::map<int32_t, const SkillInfo*>> places;
    for (auto* skill : Sheet<SkillInfo>())
        if (skill->nClass <= 2) places[{skill->nClass, skill->nUIGroupIdx}][skill->nUIGroup_SubIdx] = skill;
    EXPECT_EQ(places.size(), 12u);
    for (auto& [place, skills] : places) {
        const SkillInfo* older = nullptr;
        for (auto& [n, skill] : skills) {
            SCOPED_TRACE(skill->nIdx);
            if (older) {
                EXPECT_GT(skill->nOpenAtBattleStage, older->nOpenAtBattleStage);
                EXPECT_GT(Infoz<SkillWeightInfo>(skill->nSkillWeightIdx)->fAtkWeight,
                          Infoz<SkillWeightInfo>(older->nSkillWeightIdx)->fAtkWeight);
                EXPECT_EQ(Split(skill->szTime_Attack01, ',').size(), Split(older->szTime_Attack01, ',').size());
            }
            older = skill;
        }
    }
}

TEST_F(Balance, NoBossStandsThereAllEvening) {
    int32_t nSame = 0;
    const BattleStageInfo* last = nullptr;
    for (auto* stage : Sheet<BattleStageInfo>()) {
        nSame = last && last->nBossNPCInfoIdx == stage->nBossNPCInfoIdx ? nSame + 1 : 1;
        EXPECT_LE(stage->nMapStageIdx == 1 ? 0 : nSame, 4) << "stage " << stage->nIdx;
        last = stage;
    }
    std::map<int32_t, std::set<int32_t>> monsters;
    for (auto* stage : Sheet<BattleStageInfo>()) monsters[stage->nMapStageIdx].insert(stage->nNPCInfoIdx);
    for (auto& [nMap, kinds] : monsters) EXPECT_GE(kinds.size(), nMap == 1 ? 2u : 4u) << "map " << nMap;
}

// Whoever buys nothing gets on, and a day asks for no more than a hero's level lets him have.
TEST_F(Balance, GoalsAreWithinReach) {
    for (auto* quest : Sheet<VDLQuestInfo>())
        EXPECT_THAT(quest->nQuestType, testing::AllOf(testing::Ne(Int(VDL_QUEST_TYPE::SHOPBUYCNT)),
                                                      testing::Ne(Int(VDL_QUEST_TYPE::CASHCHARGECNT))))
            << quest->nIdx;
    std::map<int32_t, std::map<int32_t, int32_t>> days;
    for (auto* goal : Sheet<SevenDayChallengeInfo>()) days[goal->nDay][goal->nGoalType] = goal->nGoalCnt;
    for (auto& [nDay, goals] : days)
        if (auto nLevel = goals[Int(VDL_QUEST_TYPE::LEVELUP)]) {
            EXPECT_LE(goals[Int(VDL_QUEST_TYPE::SKILLLEVELUP)], 4 * nLevel) << "day " << nDay;
            EXPECT_LE(goals[Int(VDL_QUEST_TYPE::EQUIPSLOTUPGRADESUM)], 9 * nLevel) << "day " << nDay;
        }

    // What an hour each evening reached in four weeks: lamps, pieces from the forge, monsters, stages.
    auto atMost = [](const auto* goal, int32_t nMost) { EXPECT_LE(goal->nGoalCnt, nMost) << goal->nIdx; };
    const std::map<int32_t, int32_t> ranks{{18, 8}, {19, 418}, {23, 438}, {27, 449}, {31, 457}, {35, 466}};
    for (auto [nRow, nMost] : ranks) atMost(Infoz<PromotionMissionInfo>(nRow), nMost);
    atMost(Infoz<SevenDayChallengeInfo>(503), 8);
    atMost(Infoz<VDLDailyQuestInfo>(3), 2);
    atMost(Infoz<VDLQuestInfo>(157), 3000);
    for (auto* quest : Sheet<VDLQuestInfo>())
        if (quest->nQuestType == Int(VDL_QUEST_TYPE::BATTLESTATE)) atMost(quest, std::min(quest->nIdx + 13, 100));
    auto server = record::ParseJson(ByteView(*ReadFile(CONTENT "/server.json")).text());
    for (auto& hunter : ListIn(*server.Find("scores"), "dragonraid")) EXPECT_LE(NumberIn(hunter, "score"), 3'000'000);
}

TEST_F(Balance, TheSameSeedGivesTheSameGame) {
    auto play = [](uint64_t nSeed) {
        Settings settings;
        settings.nSeed = nSeed;
        Game game(settings);
        std::string lines;
        game.OnStage = [&](const Report& report) { lines += record::ToJson(report); };
        while (game.nPlayedSec() < 1200) game.Frame();
        return lines;
    };
    auto lines = play(7);
    EXPECT_EQ(play(7), lines);
    EXPECT_NE(play(8), lines);
}

TEST_F(Balance, BossesPayAHeroWhoseBagIsAlwaysFull) {
    struct Hoarder : Game {
        using Game::Game;
        void OnRecvUnhandledMsg(const Ptr<_PacketBox>& box) override {
            if (auto* clear = As<SM_VD_Msg_BattleStageBossClear>(box->packet.get()))
                nRewards.push_back(clear->rewardz.size());
            Game::OnRecvUnhandledMsg(box);
        }
        std::vector<size_t> nRewards;
    } game(Settings{});
    auto& my = game.my();
    auto nSword = my.pcinfo->GetEquipSlot(ITEM_EQUIPPOS::WEAPON01)->nInfoIdx();
    const int32_t nStacks[] = {17001, 17002, 17004, 17010, 17022};
    for (int32_t nStack : nStacks) my.AddItem(nStack, 1, 1, 1);
    while (game.nPlayedSec() < 1200) {
        my.UseItemCntByInfoIdx(17004, my.GetItemCnt(17004)); // a stack that is used up needs no new place either
        my.AddItem(nSword, 1, 1, my.nInventoryRemainSlotCnt());
        game.Frame();
    }
    EXPECT_GE(game.nRewards.size(), 5u);
    EXPECT_THAT(game.nRewards, testing::Each(4u));
}

TEST_F(Balance, SpeedOfAnHourHeadless) {
    Game game(Settings{});
    game.my().pcinfo->nCash = 1000;
    game.my().pcinfo->nGhem = 1'000'000;
    while (game.my().pcinfo->dicEquipped->dicEquippedMercenary.size() < 3) {
        ASSERT_LT(game.nPlayedSec(), 3600);
        game.Frame();
    }
    auto nEnd = game.nPlayedSec() + 3600;
    const Stopwatch watch;
    while (game.nPlayedSec() < nEnd) game.Frame();
    AtMost("an hour of the headless game, with three mercenaries", watch.Ms(), 1000, "ms");
}
