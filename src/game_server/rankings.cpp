// Rankings of scores, and the arena, where places are won from each other.
#include "core/text.h"
#include "records/battle_participants.h"
#include "records/equipment.h"
#include "records/pilot.h"
#include "services.h"

using namespace record;
using namespace _Preset;

namespace {

constexpr int64_t kMostRows = 100; // of a reply

// Players' records go out as objects.
Nodes Unpack(Nodes rows) {
    for (auto& row : rows)
        for (auto& [name, value] : *std::get_if<Fields>(&row))
            if (name == "userData") value = ParseJson(std::get<std::string>(value));
    return rows;
}

#define RANKED                                                                                                         \
    "(SELECT hero, score, userdata, row_number() OVER (ORDER BY score DESC, epoch, hero) AS rank"                      \
    " FROM scores WHERE ranking = ?)"

Nodes Page(World& w, const Call& call, const std::string& ranking) {
    auto count = std::min(call.Number("cnt"), kMostRows);
    auto page = std::min<int64_t>(call.Number("page"), 1 << 20);
    return Unpack(w.db.Ask("SELECT rank, score, userdata AS userData FROM " RANKED " ORDER BY rank LIMIT ? OFFSET ?",
                           {ranking, count, page * count}));
}
}

Node Ranking(World& w, const Call& call) {
    auto& name = call.pieces[0];
    auto mine = w.db.Ask("SELECT rank, score FROM " RANKED " WHERE hero = ?", {name, call.Number("userkey")});
    Node me = mine.empty() ? Node() : mine[0];
    return Fields{
        {"ranking", Page(w, call, name)}, {"myrank", NumberIn(me, "rank", -1)}, {"myscore", NumberIn(me, "score")}};
}

Node EnterRanking(World& w, const Call& call) {
    static const std::string_view kNames[] = {"power_world", "stage",     "dungeon_1",  "dungeon_2",    "dungeon_3",
                                              "dungeon_4",   "dungeon_5", "dragonraid", "bossdungeon_1"};
    auto& name = call.pieces[0];
    if (std::find(std::begin(kNames), std::end(kNames), name) == std::end(kNames)) throw Refusal{"fail_request", 404};
    auto hero = CheckHero(w, call, ParseNumber<int64_t>(call.pieces[1]).value_or(0));
    w.db.Do(
        "INSERT INTO scores VALUES(?, ?, ?, ?, ?) ON CONFLICT(ranking, hero) DO UPDATE SET"
        " score = excluded.score, epoch = excluded.epoch, userdata = excluded.userdata WHERE excluded.score > score",
        {name, hero, call.Number("score"), call.nNow, call.Player("userdata")});
    if (name == "dragonraid") JoinDragonRaid(w);
    auto mine = w.db.Ask("SELECT rank, score FROM " RANKED " WHERE hero = ?", {name, hero})[0];
    return Fields{
        {"userrank", NumberIn(mine, "rank")}, {"bestscore", NumberIn(mine, "score")}, {"ranking", Page(w, call, name)}};
}

// The arena.
namespace {

// Seven places up to three fifths of the way ahead, close together near by, and three behind him: now and then one of them
// is too strong as yet. Near the top, places behind him stand in for those that are missing.
std::string PlacesToFight(int64_t mine) {
    std::string places;
    for (int64_t n = -3; n <= 7; ++n) {
        auto place = mine - (n > 0 ? std::max(n, n * n * mine / 80) : n);
        if (n) places += (places.empty() ? "" : ",") + std::to_string(place > 0 ? place : mine + 1 - place);
    }
    return places;
}

// Whoever has no place yet begins behind everybody, or half as far again from the top as he was in his last season: there
// are opponents of his own strength.
int64_t Beginning(World& w, int64_t hero) {
    auto last = w.db.Number("SELECT count(*) FROM arena") + 1;
    auto before = w.db.Number("SELECT rank FROM arenabefore WHERE hero = ?", {hero}, last);
    return std::min(before + (before + 1) / 2, last);
}

Node Targets(World& w, int64_t hero) {
    auto mine = w.db.Number("SELECT rank FROM arena WHERE hero = ?", {hero}, -1);
    return Fields{
        {"myrank", mine},
        {"ranking", Unpack(w.db.Ask("SELECT rank, userdata AS userData FROM arena WHERE hero != ? AND rank IN ("
                                        + PlacesToFight(mine < 0 ? Beginning(w, hero) : mine) + ") ORDER BY rank",
                                    {hero}))}};
}
}

Node ArenaTargets(World& w, const Call& call) { return Targets(w, call.Number("useridx")); }

Node ArenaRanking(World& w, const Call& call) {
    auto from = std::min<int64_t>(call.Number("startrank"), INT32_MAX),
         to = std::min(call.Number("endrank"), from + kMostRows);
    return Fields{{"ranking", Unpack(w.db.Ask("SELECT rank, userdata AS userData FROM arena"
                                              " WHERE rank BETWEEN ? AND ? ORDER BY rank",
                                              {from, to}))}};
}

// Who beats somebody ahead takes that place; everybody in between moves back by one.
Node ArenaResult(World& w, const Call& call) {
    auto hero = CheckHero(w, call, call.Number("useridx"));
    auto player = call.Player("userdata");
    auto place = w.db.Number("SELECT rank FROM arena WHERE hero = ?", {call.Number("enemyidx")});
    if (!place) throw Refusal{"fail_enemy"};
    auto mine = w.db.Number("SELECT rank FROM arena WHERE hero = ?", {hero}, INT64_MAX);
    if (place < mine) {
        w.db.Do("UPDATE arena SET rank = rank + 1 WHERE rank >= ? AND rank < ?", {place, mine});
        mine = place;
    }
    w.db.Do("INSERT OR REPLACE INTO arena VALUES(?, ?, ?)", {hero, mine, player});
    return Targets(w, hero);
}

namespace {

// An opponent of the content file: a name, a class and a level. What is worn goes by class. It is as good as that of a
// hero who has come to this level and raised everything on the way.
_PCSimpleInfo MakeOpponent(const Node& opponent, const Nodes& outfit, int64_t number) {
    auto level = int32_t(NumberIn(opponent, "level", 1));
    _PCSimpleInfo pc;
    pc.nPilotIdx = number;
    pc.szNickName = TextIn(opponent, "name");
    pc.nLevel = level;
    pc.nNationCode = 1;
    pc.dicEquipped = Make<_EquippedItem>();
    for (auto& worn : outfit) {
        if (level < NumberIn(worn, "fromlevel")) continue;
        auto pos = ITEM_EQUIPPOS(NumberIn(worn, "pos"));
        auto put = [&](auto thing) {
            thing->Init();
            thing->nDBIdx = int64_t(pos);
            thing->nPilotIdx = number;
            thing->nInfoIdx = int32_t(NumberIn(worn, "row"));
            thing->nEquipPos = pos;
            if (auto slot = pc.dicEquipped->GetEquipSlot(pos)) slot->nUpgrade = level;
            if (auto slot = pc.dicEquipped->GetSkillSlot(pos)) slot->nUpgrade = std::max(level / 2, 1);
            pc.dicEquipped->Add(pos, thing);
            return thing;
        };
        if (pos == ITEM_EQUIPPOS::AIRPLANE) {
            put(Make<_PlaneItemInfo>());
        } else if (pc.dicEquipped->GetSkillSlot(pos)) {
            put(Make<_SkillItemInfo>());
        } else if (pos >= ITEM_EQUIPPOS::MERCENARY1 && pos <= ITEM_EQUIPPOS::MERCENARY3) {
            auto mercenary = put(Make<_MercenaryItemInfo>());
            mercenary->nUpgrade = 1;
            mercenary->nLevel = level;
        } else {
            auto item = put(Make<_ItemInfo>());
            item->nCnt = 1;
            item->nQuality = std::clamp(level / 5, 1, 11);
            item->nGrade = std::min(1 + level / 16, 5);
        }
    }
    return pc;
}

// A curve is a list of points, each a level and its score, joined by straight lines.
int64_t ScoreAt(const Nodes& curve, int64_t level) {
    int64_t fromLevel = 0, fromScore = 0;
    for (auto& point : curve) {
        auto toLevel = NumberIn(point, "level"), toScore = NumberIn(point, "score");
        if (level > fromLevel && level <= toLevel)
            return fromScore + (toScore - fromScore) * (level - fromLevel) / (toLevel - fromLevel);
        fromLevel = toLevel;
        fromScore = toScore;
    }
    return fromScore;
}

void AddScores(World& w, const _PCSimpleInfo& pc) {
    auto* curves = w.content.Find("scores");
    if (!curves || !curves->as<Fields>()) return;
    auto score = [&](const std::string& ranking) { return ScoreAt(ListIn(*curves, ranking), pc.nLevel); };
    _RankPCInfo row(pc.nPilotIdx, pc.szNickName, score("power_world"));
    row.nLevel = pc.nLevel;
    row.nNationCode = pc.nNationCode;
    if (auto plane = pc.equippedPlaneItem()) row.nPlaneInfoIdx = plane->nInfoIdx;
    for (auto& [ranking, curve] : *curves->as<Fields>()) // the time boss lists its fighters as they came to it
        w.db.Do(
            "INSERT OR REPLACE INTO scores VALUES(?, ?, ?, 0, ?)",
            {ranking, pc.nPilotIdx, score(ranking), ranking == "timeboss" ? ToJson(_MissionPCInfo(pc)) : ToJson(row)});
}
}

void AddOpponents(World& w) {
    bool bIsArenaEmpty = !w.db.Number("SELECT count(*) FROM arena");
    auto* outfits = w.content.Find("outfits");
    int64_t rank = 0, number = 1000;
    for (auto& opponent : ListIn(w.content, "opponents")) {
        auto* outfit = outfits ? outfits->Find(TextIn(opponent, "class")) : nullptr;
        if (!outfit || !outfit->as<Nodes>()) throw std::runtime_error("no outfit for " + TextIn(opponent, "name"));
        w.db.Do("INSERT OR IGNORE INTO heroes(idx, account) VALUES(?, '')", {++number});
        if (w.db.Number("SELECT account != '' FROM heroes WHERE idx = ?", {number})) continue; // a player was first
        auto pc = MakeOpponent(opponent, *outfit->as<Nodes>(), number);
        if (bIsArenaEmpty) w.db.Do("INSERT INTO arena VALUES(?, ?, ?)", {number, ++rank, ToJson(pc)});
        AddScores(w, pc);
    }
}

// A season ends on Monday at midnight. Places are won anew then; Beginning() says where one starts.
void PaySeason(World& w, int64_t wall, int64_t nNow) {
    constexpr int64_t kDay = 86400, kWeek = 7 * kDay, kFirstMonday = 4 * kDay; // since 1970
    if (EndContest(w, "arena", wall, 7)) {
        PayPlaces(w, "arena", w.db.Ask("SELECT hero FROM arena ORDER BY rank"), nNow);
        w.db.Do("INSERT OR REPLACE INTO arenabefore SELECT hero, rank FROM arena");
        w.db.Do("DELETE FROM arena");
        AddOpponents(w);
    }
    StartContest(w, "arena", wall - (wall - kFirstMonday) % kWeek + kWeek);
}
