// Bosses that many heroes fight at once. A hero's game reports all the damage that its hero has done so far; together
// they bring the boss down.
#include "core/clock.h"
#include "core/text.h"
#include "services.h"

using namespace record;

namespace {

constexpr int64_t kTimeBoss = 0;       // the world bosses have their numbers from the tables
constexpr int64_t kLastFight = 5 * 60; // seconds; who entered in the last minute of the time boss fights to the end
constexpr int64_t kBetweenBlows = 15;  // seconds: games report every five
constexpr size_t kLongestName = 64;    // bytes
constexpr int64_t kDay = 86400;

// Who has fought the time boss, and the opponents of the content file, who take places but do it no harm.
const std::string kTimeBossRanking = "(SELECT *, row_number() OVER (ORDER BY score DESC, hero) AS rank FROM"
                                     " (SELECT hero, damage AS score, userdata FROM fighters WHERE boss = 0"
                                     " UNION ALL SELECT hero, score, userdata FROM scores WHERE ranking = 'timeboss'))";

int64_t Today() { return Clock::Local().seconds / kDay; }

const Node& TimeBoss(World& w) {
    auto* boss = w.content.Find("timeboss");
    if (!boss) throw Refusal{"fail_boss"};
    return *boss;
}
const Node& WorldBoss(World& w, const Call& call) {
    for (auto& boss : ListIn(w.content, "worldbosses"))
        if (std::to_string(NumberIn(boss, "idx")) == call.pieces[0]) return boss;
    throw Refusal{"fail_boss"};
}

void Revive(World& w, int64_t boss, int64_t back) {
    w.db.Do("DELETE FROM fighters WHERE boss = ?", {boss});
    w.db.Do("INSERT OR REPLACE INTO bosses VALUES(?, ?)", {boss, back});
}
int64_t SecondsAway(const Node& boss) { return NumberIn(boss, "backsec", 3600); }
int64_t SecondsUntilBack(World& w, const Node& boss, int64_t nNow) { // -1: it is there
    auto idx = NumberIn(boss, "idx"), back = w.db.Number("SELECT back FROM bosses WHERE boss = ?", {idx});
    // It fell while the date was ahead if it seems to stay away for longer than any does.
    if (back > nNow && back <= nNow + SecondsAway(boss)) return back - nNow;
    if (back) Revive(w, idx, 0);
    return -1;
}

// How the fight stands. The game reads hit points as 32-bit numbers.
Fields Fight(World& w, int64_t boss, int64_t nMaxHP, const std::string& others, const Nodes& values) {
    auto damage = w.db.Number("SELECT sum(damage) FROM fighters WHERE boss = ?", {boss});
    return {{"bossmaxhp", nMaxHP},
            {"bossdmg", std::min<int64_t>(damage, INT32_MAX)},
            {"userz",
             w.db.Ask("SELECT damage AS score, userdata AS userData FROM fighters WHERE boss = ?" + others, values)}};
}

Node Enter(World& w, const Call& call, int64_t boss, int64_t nMaxHP) {
    auto hero = CheckHero(w, call, call.Number("userkey"));
    if (w.db.Number("SELECT banned FROM heroes WHERE idx = ?", {hero})) throw Refusal{"fail_banned"};
    w.db.Do("INSERT INTO fighters VALUES(?, ?, 0, ?, ?) ON CONFLICT(boss, hero) DO UPDATE SET"
            " epoch = excluded.epoch, userdata = excluded.userdata",
            {boss, hero, call.nNow, call.Player("userdata")});
    // Three others stand beside the hero: those who were there last.
    auto fight = Fight(w, boss, nMaxHP, " AND hero != ? ORDER BY epoch DESC, hero LIMIT 3", {boss, hero});
    fight.emplace_back("myscore", w.db.Number("SELECT damage FROM fighters WHERE boss = ? AND hero = ?", {boss, hero}));
    return fight;
}

Fields Attack(World& w, const Call& call, int64_t boss, int64_t nMaxHP) {
    auto hero = CheckHero(w, call, call.Number("useridx"));
    if (!w.db.Do("UPDATE fighters SET damage = max(damage, min(?, ?)), epoch = ? WHERE boss = ? AND hero = ?",
                 {call.Number("atkdmg"), nMaxHP, call.nNow, boss, hero}))
        throw Refusal{"fail_enter"};
    return Fight(w, boss, nMaxHP, " ORDER BY damage DESC, hero LIMIT 10", {boss});
}

// -- What they pay

// Everybody who hurt it gets a share. Who struck the last blow finds more in the same letter.
void PayWorldBoss(World& w, const Call& call, const Node& boss) {
    auto* texts = w.content.Find("worldbossmail");
    if (!texts) return;
    auto idx = NumberIn(boss, "idx"), slayer = call.Number("useridx");
    auto name = call.Text("nickname");
    if (name.size() > kLongestName) name = "?";
    for (auto& fighter : w.db.Ask("SELECT hero FROM fighters WHERE boss = ? AND damage > 0", {idx})) {
        auto hero = NumberIn(fighter, "hero");
        Letter letter{NumberIn(*texts, hero == slayer ? "lastblowtitle" : "title"), NumberIn(*texts, "memo"),
                      Nodes{name, std::to_string(idx)}, ListIn(boss, "share")};
        if (hero == slayer) std::ranges::copy(ListIn(boss, "lastblow"), std::back_inserter(letter.rewards));
        SendLetter(w, hero, call.nNow, letter);
    }
}
}

void StartContest(World& w, const char* name, int64_t until) {
    w.db.Do("INSERT OR IGNORE INTO contests VALUES(?, ?)", {name, until});
}
// One that seems to end later than any does began while the date was ahead.
bool EndContest(World& w, const char* name, int64_t wall, int64_t nDays) {
    return w.db.Do("DELETE FROM contests WHERE name = ? AND (until <= ? OR until > ?)",
                   {name, wall, (Today() + 1 + nDays) * kDay});
}

// Each of the places has its rewards, or all from one number in "upto" to the next share theirs. The last are for
// everyone behind. The opponents of the content file take places, but get no post.
void PayPlaces(World& w, const char* name, const Nodes& ranking, int64_t nNow) {
    auto* contest = w.content.Find(name);
    if (!contest || ListIn(*contest, "places").empty()) return;
    auto& places = ListIn(*contest, "places");
    auto& upto = ListIn(*contest, "upto");
    for (size_t i = 0; i < ranking.size(); ++i) {
        auto hero = NumberIn(ranking[i], "hero");
        auto isAhead = [i](const Node& last) { return *last.as<int64_t>() <= int64_t(i); };
        auto band = upto.empty() ? i : size_t(std::ranges::count_if(upto, isAhead));
        auto* rewards = places[std::min(band, places.size() - 1)].as<Nodes>();
        if (rewards && w.db.Number("SELECT account != '' FROM heroes WHERE idx = ?", {hero}))
            SendLetter(
                w, hero, nNow,
                {NumberIn(*contest, "title"), NumberIn(*contest, "memo"), Nodes{std::to_string(i + 1)}, *rewards});
    }
}

static void PayTimeBoss(World& w, int64_t wall, int64_t nNow) {
    if (!EndContest(w, "timeboss", wall)) return;
    PayPlaces(w, "timeboss", w.db.Ask("SELECT hero FROM " + kTimeBossRanking + " WHERE score > 0 ORDER BY rank"), nNow);
}
static void PayDragonRaid(World& w, int64_t wall, int64_t nNow) {
    if (!EndContest(w, "dragonraid", wall)) return;
    PayPlaces(
        w, "dragonraid",
        w.db.Ask("SELECT hero FROM scores WHERE ranking = 'dragonraid' AND score > 0 ORDER BY score DESC, epoch, hero"),
        nNow);
    w.db.Do("DELETE FROM scores WHERE ranking = 'dragonraid' AND hero IN (SELECT idx FROM heroes WHERE account != '')");
}

void JoinDragonRaid(World& w) { StartContest(w, "dragonraid", (Today() + 1) * kDay); }

void PayContests(World& w, int64_t nNow) {
    PayTimeBoss(w, Clock::Local().seconds, nNow);
    PayDragonRaid(w, Clock::Local().seconds, nNow);
    PaySeason(w, Clock::Local().seconds, nNow);
}

// The boss of the hour stands from one hour to another, each day anew. Its ranking stays until then.
Node EnterTimeBoss(World& w, const Call& call) {
    auto& boss = TimeBoss(w);
    auto hour = Clock::Local().seconds / 3600 % 24;
    if (hour < NumberIn(boss, "fromhour") || hour >= NumberIn(boss, "tohour", 24)) throw Refusal{"fail_time"};
    if (w.db.Number("SELECT back FROM bosses WHERE boss = ?", {kTimeBoss}) != Today()) {
        PayTimeBoss(w, INT64_MAX, call.nNow); // whatever the clock says: the ranking is about to go
        Revive(w, kTimeBoss, Today());
        StartContest(w, "timeboss", Today() * kDay + NumberIn(boss, "tohour", 24) * 3600 + kLastFight);
    }
    return Enter(w, call, kTimeBoss, NumberIn(boss, "maxhp"));
}
Node AttackTimeBoss(World& w, const Call& call) {
    auto fight = Attack(w, call, kTimeBoss, NumberIn(TimeBoss(w), "maxhp"));
    fight.emplace_back("isdie", false);
    return fight;
}
Node TimeBossRanking(World& w, const Call& call) {
    auto count = std::min<int64_t>(call.Number("cntperpage"), 100),
         page = std::min<int64_t>(call.Number("page"), 1 << 20);
    auto mine = w.db.Ask("SELECT rank, score FROM " + kTimeBossRanking + " WHERE hero = ?", {call.Number("userkey")});
    return Fields{{"myrank", mine.empty() ? Fields{{"rank", -1}, {"score", 0}} : mine[0]},
                  {"nowpage", page},
                  {"rankz", w.db.Ask("SELECT rank, score, userdata AS userData FROM " + kTimeBossRanking
                                         + " ORDER BY rank LIMIT ? OFFSET ?",
                                     {count, page * count})}};
}

Node EnterWorldBoss(World& w, const Call& call) {
    auto& boss = WorldBoss(w, call);
    if (SecondsUntilBack(w, boss, call.nNow) >= 0) throw Refusal{"fail_die"};
    return Enter(w, call, NumberIn(boss, "idx"), NumberIn(boss, "maxhp"));
}
Node AttackWorldBoss(World& w, const Call& call) {
    auto& boss = WorldBoss(w, call);
    auto idx = NumberIn(boss, "idx"), hp = NumberIn(boss, "maxhp");
    bool bIsDie = SecondsUntilBack(w, boss, call.nNow) >= 0;
    auto fight = Attack(w, call, idx, hp);
    if (!bIsDie && std::get<int64_t>(fight[1].second) >= hp) {
        bIsDie = true;
        w.db.Do("INSERT OR REPLACE INTO bosses VALUES(?, ?)", {idx, call.nNow + SecondsAway(boss)});
        PayWorldBoss(w, call, boss);
    }
    fight.emplace_back("isdie", bIsDie);
    return fight;
}

Node SyncBosses(World& w, int64_t nNow) {
    Fields seconds;
    for (auto& boss : ListIn(w.content, "worldbosses")) {
        auto idx = NumberIn(boss, "idx"), away = SecondsUntilBack(w, boss, nNow);
        auto fighters =
            w.db.Number("SELECT count(*) FROM fighters WHERE boss = ? AND damage > 0 AND epoch BETWEEN ? AND ?",
                        {idx, nNow - kBetweenBlows, nNow});
        seconds.emplace_back(std::to_string(idx), away < 0 && fighters ? 0 : away);
    }
    return seconds;
}
Node WorldBosses(World& w, const Call& call) { return Fields{{"respawnttl", SyncBosses(w, call.nNow)}}; }
