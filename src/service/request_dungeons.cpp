// Dungeons, and bosses that many players fight together.
#include "battle_rules/boss_fight.h"
#include "battle_rules/linker.h"
#include "game_server/json.h"
#include "records/hero_messages.h"
#include "request.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/dungeons.h"

namespace Link {

// -- Dungeons

ERRCODE Request::ReqStartDungeon(int32_t nTheDungeonIdx) {
    // A repeat while the blocker still holds is answered with SUCCESS, yet it takes no ticket and
    // sends no start message, so a double tap costs the player nothing and shows no error.
    if (!blocker.Set("ReqStartDungeon", 1000)) return ERRCODE::SUCCESS;
    auto* dungeon = my.TryGetVDLDungeonPlayData(nTheDungeonIdx);
    if (!dungeon) return ERRCODE::DUNGEONSTART_FAIL;
    // Tickets are tested before the stage limit, so a player who lacks both hears of the ticket.
    if (dungeon->nRemainTicket() < 1) return ERRCODE::DUNGEONSTART_FAIL_TICKET;
    if (my.nBattleStage() < dungeon->infoDungeon->nLimitBattleStage || !host.CanStartRun())
        return ERRCODE::DUNGEONSTART_FAIL;
    // The ticket goes only after the last check that can refuse. LocalSave comes at the end so
    // that the spent ticket is in the save.
    dungeon->UseTicket();
    Send<CM_VD_Req_StartDungeon>([&](auto& msg) { msg.nDungeonIdx = nTheDungeonIdx; });
    LocalSave();
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqBuyDungeonTicket(int32_t nTheDungeonIdx) {
    auto* dungeon = my.TryGetVDLDungeonPlayData(nTheDungeonIdx);
    return dungeon ? dungeon->ReqBuyTicket() : ERRCODE::DUNGEONTICKETBUY_FAIL;
}

ERRCODE Request::ReqUseDungeonClearItem(int32_t nTheDungeonIdx, RewardList& OutRewardz) {
    // Emptied first, so that a failed lookup leaves no rewards of an earlier call in the caller's
    // list.
    OutRewardz.clear();
    auto* dungeon = my.TryGetVDLDungeonPlayData(nTheDungeonIdx);
    return dungeon ? dungeon->UseClearItem(OutRewardz) : ERRCODE::USEDUNGEONCLEARITEM_FAIL;
}

ERRCODE Request::ReqVDLDungeonAttackBuffLevelUpBuy() {
    auto room = host.GetMissionRoom();
    bool bIsOver = !my.GetVDLCurrentDungeonRecordData() || (room && room->IsGoingBack()); // no blow counts any more
    // UseCash both tests and pays, so it has to be the last condition: once the run is over it
    // isn't reached, and no cash is taken for a buff that could do nothing.
    if (bIsOver || !my.UseCash(my.GetDungeonAttackBuffLevelUpCashPrice())) return ERRCODE::FAIL;
    my.IncDungeonAttackBuffLevel();
    my.Report();
    return ERRCODE::SUCCESS;
}

void Request::ReqStartBossWave() { Send<CM_VD_Req_StartBossWave>(); }
void Request::ReqCloseDungeon() { Send<CM_VD_Req_ClosePVP>(); }

// -- How a run ended

void Request::ReqVDLUpdateDungeonResult(int32_t nTheDungeonIdx, const _VDL_DungeonCurrentRecord& run) {
    auto* dungeon = my.TryGetVDLDungeonPlayData(nTheDungeonIdx);
    if (!dungeon) return;
    // The dungeon's own score type picks what counts; whatever is neither ATKDMG nor STAGE counts
    // kills. A run with 5000 damage, stage 12 and 40 kills scores 12 in a STAGE dungeon and 40 in
    // one that counts kills.
    auto type = VDL_DUNGEON_SCORETYPE(dungeon->infoDungeon->nScoreType);
    auto nScore = type == VDL_DUNGEON_SCORETYPE::ATKDMG  ? run.nTotalAttackDemage
                  : type == VDL_DUNGEON_SCORETYPE::STAGE ? run.nStage
                                                         : run.nKillCnt;
    // Bests only rise, and kills are kept whatever the score type is. With a best of 15, a run of
    // 12 leaves 15 here.
    auto& best = *dungeon->playData;
    best.nBastScore = std::max(best.nBastScore, nScore);
    best.nBestKill = std::max(best.nBestKill, static_cast<int32_t>(run.nKillCnt));
    my.Report();
    Answer<SM_VD_Req_DungeonResult>(ERRCODE::SUCCESS, [&](auto& msg) {
        msg.nDungeonIdx = nTheDungeonIdx;
        msg.rewardz = run.rewardz;
        msg.plusRewardz.clear();
        msg.nKillCnt = run.nKillCnt;
        msg.nTotalAttackDemage = run.nTotalAttackDemage;
    });
    // What goes up is this run's score, not the best one. The "dungeon_" in front matters:
    // UploadRunScore tells by it that this is no boss.
    UploadRunScore("dungeon_" + std::to_string(nTheDungeonIdx), nScore, nTheDungeonIdx);
}

void Request::ReqVDLUpdateDragonRaidResult(const _VDL_DungeonCurrentRecord& run) {
    // The result and the ranking that follows it must carry the same index, or they couldn't be
    // matched.
    static constexpr int32_t kDragonRaid = 4;
    Answer<SM_VD_Req_DungeonResult>(ERRCODE::SUCCESS, [&](auto& msg) {
        msg.bIsDragonRaid = true;
        msg.nDungeonIdx = kDragonRaid;
        msg.rewardz.clear();
        msg.plusRewardz.clear();
        msg.nTotalAttackDemage = run.nTotalAttackDemage;
    });
    UploadRunScore("dragonraid", run.nTotalAttackDemage, kDragonRaid);
}

void Request::UploadRunScore(const std::string& szRanking, int64_t nScore, int32_t nTheDungeonIdx) {
    // The name, score and index are caught by value, because the caller's string may be gone by
    // the time the reply comes. A failed upload stays silent: the player has had the result of the
    // run already.
    UploadScore(szRanking, nScore, [=, this](const WebReply& reply) {
        if (!reply.isSuccess()) return;
        Answer<SM_VD_Req_DungeonTopRank>(ERRCODE::SUCCESS, [&](auto& msg) {
            // "dungeon_3" gives false, "dragonraid" gives true. A new ranking for an ordinary
            // dungeon therefore has to start with the same prefix.
            msg.bIsBossDungeon = !szRanking.starts_with("dungeon_");
            msg.nDungeonIdx = nTheDungeonIdx;
            // A reply without a rank gives -1, which can't be mistaken for a place in the list.
            msg.nMyRank = static_cast<int32_t>(NumberIn(reply.res, "userrank", -1));
            msg.nMyBestScore = NumberIn(reply.res, "bestscore");
            msg.rankz = ReadRanks(ListIn(reply.res, "ranking"));
        });
    });
}

// -- Bosses

ERRCODE Request::ReqStartDragonRaid() {
    auto& raid = my.GetDragonRaidData();
    // Unlike in ReqStartDungeon, a repeat is a failure here. The blocker is set before the other
    // checks, so a call refused for want of a ticket holds it as well.
    if (!blocker.Set("ReqStartDragonRaid", 1000) || !host.CanStartRun()) return ERRCODE::BOSSDUNGEONSTART_FAIL;
    if (raid.nRemainTicket() < 1) return ERRCODE::BOSSDUNGEONSTART_FAIL_TICKET;
    raid.UseTicket();
    Send<CM_VD_Req_StartBossDungeon>([&](auto& msg) { msg.nBossDungeonIdx = raid.nDungeonIdx(); });
    LocalSave();
    return ERRCODE::SUCCESS;
}

void Request::ReqStartTimeBossDungeon() {
    // A repeat is dropped without an answer; the first call gets its own from EnterBoss.
    if (!blocker.Set("ReqStartTimeBossDungeon", 5000)) return;
    EnterBoss("vdl/timeboss/enter", my.GetTimeBossData(), kTimeBoss);
}

void Request::ReqStartWorldBossDungeon(int32_t nTheBossIdx) {
    if (!blocker.Set("ReqStartWorldBossDungeon", 5000)) return;
    auto& dungeon = my.GetWorldBossData();
    auto boss = dungeon.GetBossNpc(nTheBossIdx);
    // An unknown boss counts as away, like a closed or a dead one. With a dead boss and no ticket
    // the next test lets the call through, and EnterBoss then answers with the ticket failure.
    bool bIsAway =
        !boss || boss->nState() == BOSSDUNGEON_BOSS_STATE::CLOSE || boss->nState() == BOSSDUNGEON_BOSS_STATE::DIE;
    if (bIsAway && dungeon.nRemainTicket() > 0) // without one the player hears of the ticket
        return Answer<SM_VD_Req_StartBossDungeon>(ERRCODE::BOSSDUNGEONSTART_FAIL);
    EnterBoss("vdl/worldboss/enter/" + std::to_string(nTheBossIdx), dungeon, nTheBossIdx);
}

// Within bounds in which the room can add and subtract.
static int64_t DamageIn(const record::Node& node, std::string_view name) {
    // A negative number becomes 0, and the upper bound is 9,223,372,036,854,775, so even a
    // thousand such values add up without overflow.
    return std::clamp<int64_t>(NumberIn(node, name), 0, INT64_MAX / 1000);
}

// The time boss needs a ticket but takes none: it can be fought as often as its hours allow.
void Request::EnterBoss(const std::string& path, BossDungeonData& dungeon, int32_t nTheWorldBossIdx) {
    if (dungeon.nRemainTicket() < 1) return Answer<SM_VD_Req_StartBossDungeon>(ERRCODE::BOSSDUNGEONSTART_FAIL_TICKET);
    if (!host.CanStartRun()) return Answer<SM_VD_Req_StartBossDungeon>(ERRCODE::BOSSDUNGEONSTART_FAIL);
    auto body = record::Fields{{"userkey", nHeroNumber()}, {"userdata", ForOthers(*my.missionpcinfo)}};
    // The dungeon is caught by reference, so it must still exist when the reply comes.
    web.Put(path, {}, body, [this, &dungeon, nTheWorldBossIdx](const WebReply& reply) {
        if (reply.ret == "fail_banned") return SendLocalSimpleNoti(SIMPLENOTI::DISCONNECT_BANNED);
        // CanStartRun is asked again because the state may have changed while the request was
        // under way. A status other than 200 gives the plain FAIL, "fail_time" has its own code,
        // and the rest, including a good reply that finds the host busy, gives
        // BOSSDUNGEONSTART_FAIL.
        if (!reply.isSuccess() || !host.CanStartRun())
            return Answer<SM_VD_Req_StartBossDungeon>(reply.nStatus != 200       ? ERRCODE::FAIL
                                                      : reply.ret == "fail_time" ? ERRCODE::BOSSDUNGEONSTART_FAIL_TIME
                                                                                 : ERRCODE::BOSSDUNGEONSTART_FAIL);
        // Taken only now that the server has let the player in, so a refused or lost request costs
        // no ticket.
        if (nTheWorldBossIdx != kTimeBoss) dungeon.UseTicket();
        Send<CM_VD_Req_StartBossDungeon>([&](auto& msg) {
            msg.nBossDungeonIdx = dungeon.nDungeonIdx();
            msg.nWorldBossNpcIdx = nTheWorldBossIdx;
            msg.nMyAtkDmg = DamageIn(reply.res, "myscore");
            msg.nBossTotalDmg = DamageIn(reply.res, "bossdmg");
            for (auto& user : ListIn(reply.res, "userz")) {
                auto fighter = Make<_VDL_DungeonPCInfo>();
                fighter->missionPCInfo = ReadPlayer<_MissionPCInfo>(user);
                fighter->nAtkDmg = DamageIn(user, "score");
                // A fighter whose player data can't be read is left out, so the room gets no entry
                // without a player.
                if (fighter->missionPCInfo) msg.dungeonPCInfoz.push_back(fighter);
            }
        });
        LocalSave();
    });
}

static std::optional<int32_t> Int32In(const record::Node& node, std::string_view name) { // none: it is no such number
    // A missing field is read as INT64_MAX, which doesn't fit, so it ends as no value, just as
    // 3,000,000,000 does. A real 0 stays 0 and can be told from a missing one.
    auto n = NumberIn(node, name, INT64_MAX);
    return std::in_range<int32_t>(n) ? std::optional(static_cast<int32_t>(n)) : std::nullopt;
}

void Request::ReqBossDungeonAttack(int32_t nTheWorldBossIdx, int64_t nTheAtkDmg,
                                   std::function<void(const BossFight&)> answer) {
    auto path = nTheWorldBossIdx != kTimeBoss ? "vdl/worldboss/attack/" + std::to_string(nTheWorldBossIdx)
                                              : "vdl/timeboss/attack";
    auto body = record::Fields{
        {"useridx", nHeroNumber()}, {"nickname", std::string(my.pcinfo->szNickName)}, {"atkdmg", nTheAtkDmg}};
    web.Put(path, {}, body, [this, answer = std::move(answer)](const WebReply& reply) {
        // After a failed request the callback isn't called, so the caller mustn't wait for it.
        if (!reply.isSuccess()) return;
        BossFight fight{Int32In(reply.res, "bossmaxhp"), Int32In(reply.res, "bossdmg")};
        for (auto& user : ListIn(reply.res, "userz"))
            fight.userz.push_back({ReadPlayer<_MissionPCInfo>(user), DamageIn(user, "score")});
        auto* isdie = reply.res.Find("isdie");
        // A missing field, one that is no boolean, and false all mean that the boss lives; the
        // value is read only once the first two are ruled out.
        fight.isdie = isdie && isdie->as<bool>() && *isdie->as<bool>();
        answer(fight);
        if (!fight.isdie) return;
        blocker.Release("CheckPostBoxDataFromServer"); // the hero's share is in the post by now
        ReqPostBox();
    });
}

void Request::ReqVDLWorldBossState() {
    web.Get("vdl/worldboss/state", {}, [this](const WebReply& reply) {
        if (!reply.isSuccess()) return;
        // Set before the answer goes out, so that whoever receives it finds the new times.
        SetWorldBosses(reply.res);
        Answer<SM_VD_Req_WorldBossState>(ERRCODE::SUCCESS);
    });
}

void Request::SetWorldBosses(const record::Node& reply) {
    // Maps a boss index to seconds. Entries whose key is no number or whose value is no integer
    // are skipped: {"3": 120, "x": 50} gives only 3 with 120. Without the field the map stays
    // empty and is still handed on.
    Dict<int32_t, int32_t> nSecz;
    auto* bosses = reply.Find("respawnttl");
    if (bosses && bosses->as<record::Fields>())
        for (auto& [szBossIdx, nSec] : *bosses->as<record::Fields>())
            if (auto nBossIdx = ParseNumber<int32_t>(szBossIdx); nBossIdx && nSec.as<int64_t>())
                nSecz[*nBossIdx] = static_cast<int32_t>(*nSec.as<int64_t>());
    my.GetWorldBossData().SetRespawn(nSecz);
}
}
