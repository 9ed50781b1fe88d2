#include "services.h"
#include "core/cipher.h"
#include "core/clock.h"
#include "core/files.h"
#include "core/text.h"

using namespace record;

// The paths are those of the game's web services; docs/web_services.md tells what goes in and out.
static constexpr Service kServices[] = {
    {"GET", "sync", Sync},
    {"GET", "event", Events},
    {"GET", "pilot/uid", GiveNumber},
    {"PUT", "pilot/uid", TakeNumbersAlong},
    {"GET", "gamedata/*", LoadSave},
    {"PUT", "gamedata/*", StoreSave},
    {"GET", "vdl/postbox/*", PostBox},
    {"PUT", "coupon/use/*", UseCoupon},
    {"GET", "purchase/*", CheckPurchase},
    {"GET", "ranking/*", Ranking},
    {"PUT", "ranking/*/page/*", EnterRanking},
    {"GET", "vdl/pvp/target", ArenaTargets},
    {"GET", "vdl/pvp/rank", ArenaRanking},
    {"PUT", "vdl/pvp/result", ArenaResult},
    {"PUT", "vdl/timeboss/enter", EnterTimeBoss},
    {"PUT", "vdl/timeboss/attack", AttackTimeBoss},
    {"GET", "vdl/timeboss/ranking", TimeBossRanking},
    {"PUT", "vdl/worldboss/enter/*", EnterWorldBoss},
    {"PUT", "vdl/worldboss/attack/*", AttackWorldBoss},
    {"GET", "vdl/worldboss/state", WorldBosses},
};

// Accounts are login keys, so only their digests are kept. Heroes have numbers; those of account "" belong to nobody.
static constexpr const char* kTables[] = {
    "heroes(idx INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT, epoch INTEGER, banned INTEGER NOT NULL DEFAULT 0)",
    "saves(account TEXT PRIMARY KEY, userdata TEXT, ts INTEGER, epoch INTEGER)",
    "uploads(account TEXT, run TEXT, seq INTEGER, epoch INTEGER, PRIMARY KEY(account, run))", // the newest of each game
    "changes(ts INTEGER, hmac TEXT, PRIMARY KEY(ts, hmac)) WITHOUT ROWID",                    // made, and never again
    "mails(hero INTEGER, mail INTEGER, epoch INTEGER, PRIMARY KEY(hero, mail))",
    "letters(hero INTEGER, number INTEGER, mail TEXT, epoch INTEGER, PRIMARY KEY(hero, number))", // for one hero
    "coupons(hero INTEGER, code TEXT, use TEXT, PRIMARY KEY(hero, code))",
    "purchases(id TEXT PRIMARY KEY, hero INTEGER, product TEXT, epoch INTEGER)",
    "scores(ranking TEXT, hero INTEGER, score INTEGER, epoch INTEGER, userdata TEXT, PRIMARY KEY(ranking, hero))",
    "arena(hero INTEGER PRIMARY KEY, rank INTEGER, userdata TEXT)", // ranks from 1 on, without gaps
    "arenabefore(hero INTEGER PRIMARY KEY, rank INTEGER)",          // where everybody stood when his last season ended
    "contests(name TEXT PRIMARY KEY, until INTEGER)",               // not yet paid; they end by the clock on the wall
    "bosses(boss INTEGER PRIMARY KEY, back INTEGER)",
    "fighters(boss INTEGER, hero INTEGER, damage INTEGER, epoch INTEGER, userdata TEXT, PRIMARY KEY(boss, hero))",
};

World::World(const std::filesystem::path& database, const ServerSettings& theSettings)
    : settings(theSettings), content(Fields()), db(database) {
    if (!settings.content.empty()) {
        auto file = ReadFile(std::string(settings.content));
        if (!file) throw std::runtime_error("there is no " + settings.content);
        content = ParseJson(ByteView(*file).text());
    }
    db.Together([&] {
        for (auto* table : kTables) db.Do(std::string("CREATE TABLE IF NOT EXISTS ") + table);
        AddOpponents(*this);
    });
}

const Service* FindService(std::string_view method, std::string_view path, std::vector<std::string>& pieces) {
    auto asked = Split(path, '/');
    for (auto& service : kServices) {
        auto known = Split(service.path, '/');
        if (method != service.method || known.size() != asked.size()) continue;
        pieces.clear();
        bool same = true;
        for (size_t i = 0; i < known.size(); ++i)
            if (known[i] == "*")
                pieces.push_back(web::Unescape(asked[i]));
            else
                same = same && known[i] == asked[i];
        if (same) return &service;
    }
    return nullptr;
}

int64_t Call::Number(std::string_view name) const {
    int64_t n = NumberIn(body, name, -1);
    for (auto& [key, value] : query)
        if (key == name && n < 0) n = ParseNumber<int64_t>(value).value_or(-1);
    if (n < 0) throw Refusal{"fail_request", 400};
    return n;
}
std::string Call::Text(std::string_view name) const {
    auto text = TextIn(body, name);
    for (auto& [key, value] : query)
        if (key == name && text.empty()) text = value;
    return text;
}

static int Depth(const Node& node) {
    int below = 0;
    if (auto* nodes = node.as<Nodes>())
        for (auto& item : *nodes) below = std::max(below, Depth(item));
    if (auto* fields = node.as<Fields>())
        for (auto& [name, value] : *fields) below = std::max(below, Depth(value));
    return below + 1;
}
// A record goes into everybody's lists, some levels further down, and must not make them too deep to read.
std::string Call::Player(std::string_view name) const {
    auto* player = body.Find(name);
    auto text = player && player->as<Fields>() ? ToJson(*player) : TextIn(body, name);
    if (text.empty() || text.size() > 256 << 10) throw Refusal{"fail_request", 400};
    if (auto record = ParseJson(text); !record.as<Fields>() || Depth(record) > 32) throw Refusal{"fail_request", 400};
    return text;
}

// A number that is not known here, from another server or before this one's database was lost, belongs to the first
// game that shows it.
int64_t CheckHero(World& w, const Call& call, int64_t nPilotIdx) {
    constexpr int64_t kMost = 1'000'000'000'000;
    auto account = cipher::Hex(cipher::Sha256(call.account));
    if (nPilotIdx > 0 && nPilotIdx < kMost)
        w.db.Do("INSERT OR IGNORE INTO heroes(idx, account, epoch) VALUES(?, ?, ?)", {nPilotIdx, account, call.nNow});
    if (!w.db.Number("SELECT 1 FROM heroes WHERE idx = ? AND account = ?", {nPilotIdx, account}))
        throw Refusal{"fail_hero", 403};
    return nPilotIdx;
}

namespace {
int64_t HeroOfPath(World& w, const Call& call, size_t piece = 0) {
    return CheckHero(w, call, ParseNumber<int64_t>(call.pieces[piece]).value_or(0));
}
}

// With the zone of the server's wall, so that days and the hours of the bosses are the same for all.
Node Sync(World& w, const Call& call) {
    return Fields{{"time", call.nNow},
                  {"zone", Clock::ZoneSec(call.nNow)},
                  {"worldboss", Fields{{"respawnttl", SyncBosses(w, call.nNow)}}},
                  {"scrnoti", ListIn(w.content, "notices")},
                  {"limitver", w.settings.lowestVersion},
                  {"mtsch", std::string(w.settings.maintenance)}};
}
Node Events(World& w, const Call&) { return Fields{{"eventz", ListIn(w.content, "events")}}; }

Node GiveNumber(World& w, const Call& call) {
    w.db.Do("INSERT INTO heroes(account, epoch) VALUES(?, ?)", {cipher::Hex(cipher::Sha256(call.account)), call.nNow});
    return Fields{{"useridx", w.db.Number("SELECT last_insert_rowid()")}, {"regepoch", call.nNow}};
}
Node TakeNumbersAlong(World& w, const Call& call) {
    auto former = call.Text("former");
    if (former.empty()) throw Refusal{"fail_request", 400};
    w.db.Do("UPDATE heroes SET account = ? WHERE account = ?",
            {cipher::Hex(cipher::Sha256(call.account)), cipher::Hex(cipher::Sha256(former))});
    return Fields();
}

Node LoadSave(World& w, const Call& call) {
    auto rows = w.db.Ask("SELECT userdata, epoch AS lastupdateepoch FROM saves WHERE account = ?",
                         {cipher::Hex(cipher::Sha256(call.pieces[0]))});
    return rows.empty() ? Fields() : rows[0];
}
// What can't be a save never takes the place of one, nor does one that a newer one of the same running game has
// overtaken on its way. Otherwise the later arrival wins: the clocks of two games say nothing about their order. A game
// that uploads by itself names the save it knows, by its time, so that it never pushes out one of another device.
Node StoreSave(World& w, const Call& call) {
    auto save = call.Text("userdata");
    try {
        if (cipher::FromBase64(save).empty()) throw Refusal{"fail_request", 400};
    } catch (const std::runtime_error&) { throw Refusal{"fail_request", 400}; }
    auto account = cipher::Hex(cipher::Sha256(call.pieces[0])), run = call.Text("run");
    auto former = w.db.Number("SELECT epoch FROM saves WHERE account = ?", {account});
    if (former && call.body.Find("known") && NumberIn(call.body, "known") != former) throw Refusal{"fail_known"};
    auto epoch = std::max(call.nNow, former + 1); // no two have the same
    w.db.Do("DELETE FROM uploads WHERE account = ? AND epoch < ?", {account, call.nNow - 86400});
    if (run.empty()
        || w.db.Do("INSERT INTO uploads VALUES(?, ?, ?, ?) ON CONFLICT(account, run) DO UPDATE SET"
                   " seq = excluded.seq, epoch = excluded.epoch WHERE excluded.seq > seq",
                   {account, run, call.Number("seq"), call.nNow}))
        w.db.Do("INSERT OR REPLACE INTO saves VALUES(?, ?, ?, ?)", {account, save, call.Number("ts"), epoch});
    return Fields{{"lastupdateepoch", w.db.Number("SELECT epoch FROM saves WHERE account = ?", {account})}};
}

// Games remember what they opened by its number. Numbers go by the time, so even a new database repeats none.
void SendLetter(World& w, int64_t hero, int64_t nNow, const Letter& letter) {
    if (letter.rewards.empty()) return;
    auto number = std::max(nNow * 1000, w.db.Number("SELECT max(number) FROM letters WHERE hero = ?", {hero}) + 1);
    auto mail = Fields{{"nUIdx", number},
                       {"nPostTitleIdx", letter.title},
                       {"postMemo", Fields{{"nPostMemoIdx", letter.memo}, {"memoParamz", letter.values}}},
                       {"rewardz", letter.rewards}};
    w.db.Do("INSERT INTO letters VALUES(?, ?, ?, NULL)", {hero, number, ToJson(mail)});
}

// Every hero gets each mail of the content file, and his own letters. He can see them for 30 days from his first look.
Node PostBox(World& w, const Call& call) {
    auto hero = HeroOfPath(w, call), oldest = call.nNow - 30 * 86400;
    Nodes mails;
    auto offer = [&](const Node& mail, int64_t since) {
        mails.push_back(Fields{{"nUIdx", NumberIn(mail, "nUIdx")},
                               {"nPostTitleIdx", NumberIn(mail, "nPostTitleIdx")},
                               {"szPostData", ToJson(mail)},
                               {"RegDate", ToText(DateTime{since})}});
    };
    for (auto& mail : ListIn(w.content, "mails")) {
        auto number = NumberIn(mail, "nUIdx");
        w.db.Do("INSERT OR IGNORE INTO mails VALUES(?, ?, ?)", {hero, number, call.nNow});
        auto since = w.db.Number("SELECT epoch FROM mails WHERE hero = ? AND mail = ?", {hero, number});
        if (since > oldest) offer(mail, since);
    }
    w.db.Do("UPDATE letters SET epoch = ? WHERE hero = ? AND epoch IS NULL", {call.nNow, hero});
    for (auto& row :
         w.db.Ask("SELECT mail, epoch FROM letters WHERE hero = ? AND epoch > ? ORDER BY number", {hero, oldest}))
        offer(ParseJson(TextIn(row, "mail")), NumberIn(row, "epoch"));
    return Fields{{"postdata", mails}};
}

Node UseCoupon(World& w, const Call& call) {
    auto hero = HeroOfPath(w, call);
    auto code = ToLower(call.Text("coupon"));
    for (auto& coupon : ListIn(w.content, "coupons")) {
        if (ToLower(TextIn(coupon, "code")) != code || code.empty()) continue;
        auto from = TextIn(coupon, "from"), to = TextIn(coupon, "to"), now = ToText(DateTime{call.nNow});
        if (now < from || (!to.empty() && now >= to)) throw Refusal{"fail_date"};
        // The same use can be asked for again, as its answer may have been lost.
        auto use = call.Text("use");
        if (!w.db.Do("INSERT OR IGNORE INTO coupons VALUES(?, ?, ?)", {hero, code, use})
            && !w.db.Number("SELECT use != '' AND use = ? FROM coupons WHERE hero = ? AND code = ?", {use, hero, code}))
            throw Refusal{"fail_coupon_used"};
        return Fields{{"couponinfo", Fields{{"rewarddata", ListIn(coupon, "rewarddata")}}}};
    }
    throw Refusal{"fail_coupon"};
}

// A purchase belongs to the first account that reports it and counts each time that account asks: the answer may have
// been lost, and the hero with it. The game remembers what it has credited.
Node CheckPurchase(World& w, const Call& call) {
    auto hero = CheckHero(w, call, call.Number("userkey"));
    auto id = call.Text("purchaseId"), key = std::string(w.settings.storeKey);
    std::string product, token;
    try {
        auto receipt = ParseJson(call.Text("receipt"));
        product = TextIn(receipt, "productId");
        token = TextIn(receipt, "purchaseToken");
    } catch (const Error&) {} // an empty token never counts
    if (key.empty() || id.empty() || token != SignPurchase(key, id, product))
        return Fields{{"result", false}, {"result_message", "error_receipt"}};
    w.db.Do("INSERT OR IGNORE INTO purchases VALUES(?, ?, ?, ?)", {id, hero, product, call.nNow});
    if (!w.db.Number("SELECT 1 FROM purchases JOIN heroes ON idx = hero WHERE id = ? "
                     "AND account = (SELECT account FROM heroes WHERE idx = ?)",
                     {id, hero}))
        return Fields{{"result", false}, {"result_message", "error_needconsume"}};
    return Fields{{"result", true}, {"result_message", ""}};
}

std::string SignPurchase(std::string_view storeKey, std::string_view orderId, std::string_view productId) {
    return cipher::Hex(cipher::HmacSha256(storeKey, std::string(orderId) + "\n" + std::string(productId)));
}
