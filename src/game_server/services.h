// What the web services know and answer. game_server.cpp brings the requests here once their signature is checked.
#pragma once
#include "database.h"
#include "game_server.h"
#include "json.h"
#include "signature.h"

// The answer is another verdict than "success", or an HTTP error. What the call had changed until then is undone.
struct Refusal {
    std::string ret; // "fail_date"
    int32_t nStatus = 200;
};

struct Call {
    std::string account;             // the game that asks, as "_id"
    std::vector<std::string> pieces; // of the path, where the table of services has a star
    web::Query query;
    record::Node body;
    int64_t nNow; // seconds since 1970

    // Values of the body or the query. One that is missing, negative or no number is refused.
    int64_t Number(std::string_view name) const;
    std::string Text(std::string_view name) const;
    std::string Player(std::string_view name) const; // a player's record, as JSON text
};

struct World {
    World(const std::filesystem::path& database, const ServerSettings&);

    ServerSettings settings;
    record::Node content; // of the content file
    Database db;
};

struct Service {
    const char* method;
    const char* path; // after "/inapp/<game id>/"
    record::Node (*answer)(World&, const Call&);
};
// The path as it was sent, still escaped.
const Service* FindService(std::string_view method, std::string_view path, std::vector<std::string>& pieces);

// The hero of this number, if it belongs to the game that asks.
int64_t CheckHero(World&, const Call&, int64_t nPilotIdx);

record::Node SyncBosses(World&, int64_t nNow); // seconds until each is back; -1: it waits, 0: it is being fought
void AddOpponents(World&); // of the content file: to the rankings, and to the arena if nobody is there

struct Letter {
    int64_t title, memo;  // rows of the game's texts
    record::Nodes values; // that the memo is filled with
    record::Nodes rewards;
};
void SendLetter(World&, int64_t hero, int64_t nNow, const Letter&); // none without rewards

// Contests, whose places are paid by post. The time boss and the dragon raid last for a day, the arena's season for a
// week. They end by the clock on the wall, in seconds.
void StartContest(World&, const char* name, int64_t until);
bool EndContest(World&, const char* name, int64_t wall, int64_t nDays = 1); // false: it goes on, or there is none
void PayPlaces(World&, const char* name, const record::Nodes& ranking, int64_t nNow);
void JoinDragonRaid(World&);
void PaySeason(World&, int64_t wall, int64_t nNow);
void PayContests(World&, int64_t nNow); // those that are over; before every call

#define SERVICE(name) record::Node name(World&, const Call&)
SERVICE(Sync);
SERVICE(Events);
SERVICE(GiveNumber);
SERVICE(TakeNumbersAlong);
SERVICE(LoadSave);
SERVICE(StoreSave);
SERVICE(PostBox);
SERVICE(UseCoupon);
SERVICE(CheckPurchase);
SERVICE(Ranking);
SERVICE(EnterRanking);
SERVICE(ArenaTargets);
SERVICE(ArenaRanking);
SERVICE(ArenaResult);
SERVICE(EnterTimeBoss);
SERVICE(AttackTimeBoss);
SERVICE(TimeBossRanking);
SERVICE(EnterWorldBoss);
SERVICE(AttackWorldBoss);
SERVICE(WorldBosses);
#undef SERVICE
