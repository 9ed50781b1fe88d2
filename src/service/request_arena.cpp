// The arena, where places are won from other players, and rankings.
#include "battle_rules/linker.h"
#include "core/numbers.h"
#include "game_server/json.h"
#include "records/hero_messages.h"
#include "request.h"
#include "state/main_quest.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/global_value.h"

namespace Link {

// -- Opponents

List<Ptr<_PVPRankPCInfo>> Request::ReadOpponents(const record::Nodes& nodes) const {
    List<Ptr<_PVPRankPCInfo>> all;
    all.clear();
    for (auto& node : nodes) {
        auto opponent = Make<_PVPRankPCInfo>();
        // A row without a rank gets -1 and is still kept; only the record of the player decides
        // below whether the row counts.
        opponent->nRank = static_cast<int32_t>(NumberIn(node, "rank", -1));
        opponent->pcinfo = ReadPlayer<_PCSimpleInfo>(node);
        // ReadPlayer gives null for a record that is not sound, and such a row is dropped. So each
        // entry of the list has its pcinfo, and SetOpponents reads through it without a check.
        if (opponent->pcinfo) all.push_back(opponent);
    }
    return all;
}

// Sets the rank in every case, to -1 if the reply names none. That is why SendOpponents and the
// win result may read nMyPVPRank right after this call.
void Request::SetOpponents(const record::Node& reply) {
    data.nMyPVPRank = static_cast<int32_t>(NumberIn(reply, "myrank", -1));
    // A reply without a list leaves the opponents known so far, so a new rank alone does not empty
    // the choice.
    if (reply.Find("ranking")) m_opponentz = ReadOpponents(ListIn(reply, "ranking"));
    // Nobody may be offered himself as an opponent; ReqVDLPVPStart refuses such a fight too. This
    // also goes over a list that was kept from before.
    EraseIf(m_opponentz, [&](auto& opponent) { return opponent->pcinfo->nPilotIdx == my.nPilotIdx(); });
}

static constexpr size_t kShown = 3; // opponents to choose from

// Needs a known rank, as it reads nMyPVPRank unchecked: call it after SetOpponents has run.
void Request::SendOpponents() {
    Answer<SM_VD_Req_PVPRankList>(ERRCODE::SUCCESS, [&](auto& msg) {
        msg.nMyRank = *data.nMyPVPRank;
        msg.rankz = m_opponentz;
        // Takes out random entries until kShown are left: of 10 opponents, 7 go. A list of three
        // or fewer is sent whole.
        while (msg.rankz.size() > kShown)
            msg.rankz.erase(msg.rankz.begin() + K7DAzi::Util::GetRandomArrayIdx(msg.rankz.size()));
        // The lowest rank number comes first, and equal ranks keep their order. An opponent with
        // the rank -1 thus stands at the top.
        std::ranges::stable_sort(msg.rankz, {}, [](auto& opponent) { return opponent->nRank; });
    });
}

void Request::ReqVDLPVPList() {
    // While this key is held, a repeated request gets no answer at all. The second key lasts
    // longer and answers from the opponents already here; with none here, the web is asked all the
    // same.
    if (!blocker.Set("ReqVDLPVPList", 1000)) return;
    if (!blocker.Set("ReqVDLPVPListCache", 30'000) && !m_opponentz.empty()) return SendOpponents();
    web.Get("vdl/pvp/target", {{"useridx", nHeroNumber()}}, [this, pc = my.pcinfo](const WebReply& reply) {
        // The reply comes later, and another hero may be playing by then. The hero who asked is
        // remembered in pc, so that a rank and opponents meant for him do not reach the next one.
        // A failure sends no message.
        if (!reply.isSuccess() || pc != my.pcinfo) return;
        SetOpponents(reply.res);
        SendOpponents();
    });
}

void Request::ReqVDLPVPTop10List() {
    auto send = [this] {
        Answer<SM_VD_Req_PVPTop10RankList>(ERRCODE::SUCCESS, [&](auto& msg) { msg.rankz = m_pvpTop10; });
    };
    if (!blocker.Set("ReqVDLPVPTop10List", 1000)) return;
    // Works as in ReqVDLPVPList. After a failed request the old list stays, and it answers again
    // while this key is held; an empty list never counts as an answer.
    if (!blocker.Set("ReqVDLPVPTop10ListCache", 30'000) && !m_pvpTop10.empty()) return send();
    web.Get("vdl/pvp/rank", {{"startrank", 1}, {"endrank", 10}}, [this, send](const WebReply& reply) {
        if (!reply.isSuccess()) return;
        m_pvpTop10 = ReadOpponents(ListIn(reply.res, "ranking"));
        send();
    });
}

// Everybody's place is another when a season has begun, also for whoever is looking at it.
void Request::OnTimer_Season() {
    const int64_t nSeason = K7DAzi::Util::GetVDLPVPSeason();
    // The new season is stored before anything is decided, so a change is noticed once and not on
    // each frame. Without a rank no list of opponents has been read, and there is nothing to
    // renew.
    if (std::exchange(m_nPVPSeason, nSeason) == nSeason || !data.nMyPVPRank) return;
    // With these keys still held, the two requests below would be dropped or answered with the
    // lists of the season before.
    for (auto* szKey : {"ReqVDLPVPList", "ReqVDLPVPListCache", "ReqVDLPVPTop10List", "ReqVDLPVPTop10ListCache"})
        blocker.Release(szKey);
    ReqVDLPVPList();
    ReqVDLPVPTop10List();
}

// -- Fights

void Request::ReqVDLPVPStart(const Ptr<_PVPRankPCInfo>& opponent) {
    bool bIsAnother = opponent && opponent->pcinfo && opponent->pcinfo->nPilotIdx != my.nPilotIdx();
    // The first case that fits is the answer: without a ticket it is FAIL_TICKET, even if the
    // opponent would not do either.
    auto refusal = my.GetPVPTicketRemain() < 1          ? ERRCODE::PVPSTART_FAIL_TICKET
                   : !host.CanStartRun() || !bIsAnother ? ERRCODE::FAIL
                                                        : ERRCODE::SUCCESS;
    if (refusal != ERRCODE::SUCCESS) return Answer<SM_VD_Req_StartPVP>(refusal);
    // All checks are done by now, so a refused start costs no ticket. From here it is spent,
    // however the fight ends. Success is not answered here: the request goes on to the battle
    // host.
    my.UsePVPTicket();
    Send<CM_VD_Req_StartPVP>([&](auto& msg) { msg.rankPCInfo = opponent; });
    LocalSave();
}

// The result as it is now; only the web can give another rank.
Ptr<SM_VD_Req_PVPResult> Request::MakePVPResult(bool bIsWin) const {
    auto result = Make<SM_VD_Req_PVPResult>();
    result->nErrCode = ERRCODE::SUCCESS;
    result->bIsWin = bIsWin;
    // Both ranks begin equal, -1 if none is known. ReqVDLPVPApplyWinResult later replaces nMyRank
    // alone.
    result->nMyRank = result->nMyBeforeRank = data.nMyPVPRank.value_or(-1);
    result->rewardz.clear();
    result->myMissionPCInfo = my.missionpcinfo;
    // Without a room there are no figures of the fight to copy, and the result goes out without
    // them.
    if (auto room = host.GetMissionRoom()) {
        auto& fight = *room->m_currendPVPRecord;
        result->nMyAttackDemagez = fight.nMyAtkz;
        result->nMyHealz = fight.nMyHealz;
        result->nEnemyAttackDemagez = fight.nEnemyAtkz;
        result->nEnemyHealz = fight.nEnemyHealz;
        result->enemyMissionPCInfo = fight.enemyPCInfo;
    }
    return result;
}

// Does not ask the web, so the rank before and after is the same in this message.
void Request::SendVDLPVPResult(bool bIsWin) { SendToLogic(MakePVPResult(bIsWin)); }

void Request::ReqVDLPVPApplyWinResult(int64_t nTheEnemyIdx) {
    // ForOthers puts the hero's web number into a copy; my.pcinfo keeps its own nPilotIdx.
    auto me = ForOthers(_PCSimpleInfo(*my.pcinfo));
    auto body = record::Fields{{"useridx", nHeroNumber()}, {"enemyidx", nTheEnemyIdx}, {"userdata", me}};
    // The result is made now, not when the reply comes: SetOpponents will overwrite the rank that
    // nMyBeforeRank needs. From rank 40 to 25, the message says 40 before and 25 now.
    web.Put("vdl/pvp/result", {}, body, [this, result = MakePVPResult(true)](const WebReply& reply) {
        if (reply.isSuccess()) {
            SetOpponents(reply.res);
            SendOpponents();
            result->nMyRank = *data.nMyPVPRank;
        }
        // Sent after a failure too, with the rank unchanged, so that the game always learns how
        // the fight ended once the reply is here.
        SendToLogic(result);
    });
}

// -- What can be bought and earned there

ERRCODE Request::ReqVDLPVPTicketCashBuy() {
    // Comes first, so that the price and the added ticket both go by the state that it leaves.
    my.CheckPVPTicketRefresh();
    if (!my.UseCash(my.GetPVPTicketCashPrice())) return ERRCODE::FAIL_CASH;
    my.IncPVPTicket();
    my.Report();
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLPVPAttackBuffLevelUpBuy() {
    // The price is read before the level rises, so the player pays that of the present level. A
    // refusal is FAIL here, not FAIL_CASH as for tickets.
    if (!my.UseCash(my.GetPVPAttackBuffLevelUpCashPrice())) return ERRCODE::FAIL;
    my.IncPVPAttackBuffLevel();
    my.Report();
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLPVPMissionReward() {
    auto mission = VDLPVPMissionData::Instance();
    // MissionChange is handed over, not called: PayOut decides whether the next mission comes, and
    // its code is the answer.
    return mission.isClear() ? PayOut(mission.rewardz(), VDLPVPMissionData::MissionChange) : ERRCODE::FAIL;
}
ERRCODE Request::ReqVDLPVPMissionRefresh() {
    if (!my.UseCash(InfozLib::GlobalValue::nPVPMissionChangeCashPrice)) return ERRCODE::FAIL_CASH;
    VDLPVPMissionData::MissionChange();
    my.Report();
    return ERRCODE::SUCCESS;
}

void Request::ReqVDLPVPDailyRewardRecv() {
    RewardList rewardz;
    // The order matters: the rank is read only after the case that finds it missing. A rank of -1
    // counts as known and goes on to the look-up of rewards.
    auto result = my.GetPVPDailyRewardRemainSec() > 0 ? ERRCODE::FAIL_ALREADY
                  : !data.nMyPVPRank                  ? ERRCODE::FAIL
                  : !K7DAzi::Util::TryGetVDLPVPDailyReward(*data.nMyPVPRank, rewardz)
                      ? ERRCODE::PVPREWARD_FAIL
                      : PayOut(rewardz, [&] { my.pvpSaveData->bIsDailyRewardRecv = true; });
    Answer<SM_VD_Req_PVPDailyRewardRecv>(result);
}

void Request::ReqVDLPVPTimeRewardRecv() {
    Calendar now(my.GetVDLServerDateTime());
    RewardList rewardz;
    // The same order of cases as for the daily reward. What is noted is the time of day as one
    // number: 14:05 becomes 1405, and 00:07 becomes 7.
    auto result = my.GetPVPTimeRewardRemainSec() > 0 ? ERRCODE::FAIL_ALREADY
                  : !data.nMyPVPRank                 ? ERRCODE::FAIL
                  : !K7DAzi::Util::TryGetVDLPVPTimeReward(*data.nMyPVPRank, rewardz)
                      ? ERRCODE::PVPREWARD_FAIL
                      : PayOut(rewardz, [&] { my.pvpSaveData->nTimeRewardRecvHHMM = now.hour * 100 + now.minute; });
    Answer<SM_VD_Req_PVPTimeRewardRecv>(result, [&](auto& msg) {
        msg.rewardz.clear();
        // The look-up may have filled rewardz although PayOut then refused; the message lists only
        // what was really given.
        if (result == ERRCODE::SUCCESS) msg.rewardz = rewardz;
    });
}

// -- Rankings

static std::string RankingName(VDL_RANKING_TYPE type) {
    // Counts from DUNGEON_1 as 1, so a type two above it gives "dungeon_3". Any type without a
    // ranking gives "", which UploadScore and GetRanking take as a reason not to ask.
    auto nDungeonIdx = Int(type) - Int(VDL_RANKING_TYPE::DUNGEON_1) + 1;
    return type == VDL_RANKING_TYPE::POWER_WORLD    ? "power_world"
           : type == VDL_RANKING_TYPE::BATTLE_STAGE ? "stage"
           : type == VDL_RANKING_TYPE::DRAGONRAID   ? "dragonraid"
           : nDungeonIdx >= 1 && nDungeonIdx <= 5   ? "dungeon_" + std::to_string(nDungeonIdx)
                                                    : "";
}

List<Ptr<_RankPCInfo>> Request::ReadRanks(const record::Nodes& nodes) const {
    List<Ptr<_RankPCInfo>> ranks;
    ranks.clear();
    for (auto& node : nodes)
        if (auto rank = ReadPlayer<_RankPCInfo>(node)) {
            rank->nRanking = static_cast<int32_t>(NumberIn(node, "rank"));
            rank->nPoint = NumberIn(node, "score");
            ranks.push_back(rank);
        }
    return ranks;
}

void Request::UploadScore(const std::string& szRanking, int64_t nScore, WebClient::Callback callback) {
    // Without a number from the web there is no page to write to. The callback is then never
    // called, so nothing may depend on it.
    if (szRanking.empty() || nHeroNumber() < 1) return;
    auto me = ForOthers(_RankPCInfo(*my.pcinfo, my.GetVDLTotalPower()));
    web.Put("ranking/" + szRanking + "/page/" + std::to_string(nHeroNumber()), {{"page", 0}, {"cnt", 5}},
            record::Fields{{"score", nScore}, {"userdata", me}}, std::move(callback));
}
void Request::ReqRankingUpdate(VDL_RANKING_TYPE type, int64_t nScore) {
    UploadScore(RankingName(type), nScore, [](const WebReply&) {});
}

bool Request::GetRanking(VDL_RANKING_TYPE type, int32_t nThePage, int32_t nTheCntPerPage, auto answer) {
    auto szRanking = RankingName(type), szKey = "ReqVDLRanking_" + szRanking;
    // One key for each ranking, so that looking at one does not block another. On false, answer
    // never runs.
    if (szRanking.empty() || !blocker.Set(szKey, 1000)) return false;
    web.Get("ranking/" + szRanking, {{"page", nThePage}, {"cnt", nTheCntPerPage}, {"userkey", nHeroNumber()}},
            [=, this](const WebReply& reply) {
                // A reply that could not be read gives no answer, and the key stays until it runs
                // out. One that was read but reports a failure is answered with an empty record:
                // the callers then send SUCCESS with no rows and the rank -1.
                if (!reply.isRead()) return;
                blocker.Release(szKey);
                answer(reply.isSuccess() ? reply.res : record::Node());
            });
    return true;
}

void Request::ReqVDLRanking(VDL_RANKING_TYPE type, int32_t nThePage, int32_t nTheCntPerPage) {
    GetRanking(type, nThePage, nTheCntPerPage, [=, this](const record::Node& res) {
        Answer<SM_VD_Req_Ranking>(ERRCODE::SUCCESS, [&](auto& msg) {
            msg.nRankingType = type;
            msg.nPage = nThePage;
            msg.rankingz = ReadRanks(ListIn(res, "ranking"));
            msg.nMyRank = static_cast<int32_t>(NumberIn(res, "myrank", -1));
            msg.nMyPoint = NumberIn(res, "myscore");
        });
    });
}

ERRCODE Request::ReqVDLDragonRaidRanking(int32_t nThePage) {
    bool bIsAsked = GetRanking(VDL_RANKING_TYPE::DRAGONRAID, nThePage, 4, [=, this](const record::Node& res) {
        Answer<SM_VD_Req_DragonRaidRanking>(ERRCODE::SUCCESS, [&](auto& msg) {
            msg.rankPCInfoz = ReadRanks(ListIn(res, "ranking"));
            msg.nMyRanking = static_cast<int32_t>(NumberIn(res, "myrank", -1));
            msg.nMyRankPoint = Trunc(static_cast<double>(NumberIn(res, "myscore")));
            msg.nMyTotalPower = my.GetVDLTotalPower();
            msg.nNowPage = nThePage;
        });
    });
    // SUCCESS only says that the web has been asked; the ranks follow as a message.
    return bIsAsked ? ERRCODE::SUCCESS : ERRCODE::FAIL;
}

void Request::ReqVDLTimeBossRanking(int32_t nThePage) {
    if (!blocker.Set("ReqVDLTimeBossRanking", 1000)) return;
    web.Get("vdl/timeboss/ranking", {{"page", nThePage}, {"cntperpage", 7}, {"userkey", nHeroNumber()}},
            [this](const WebReply& reply) {
                // Released whatever the reply is, and the game is answered in each case, with FAIL
                // too, unlike in GetRanking.
                blocker.Release("ReqVDLTimeBossRanking");
                Answer<SM_VD_Req_TimeBossRanking>(
                    reply.nStatus == 200 ? ERRCODE::SUCCESS : ERRCODE::FAIL, [&](auto& msg) {
                        static const record::Node none;
                        // Here "myrank" is a record with a rank and a score of its own, not a
                        // number as in the other rankings. If it is missing, the empty record
                        // gives the rank -1.
                        auto* mine = reply.res.Find("myrank");
                        msg.nMyRanking = static_cast<int32_t>(NumberIn(mine ? *mine : none, "rank", -1));
                        msg.nMyRankPoint = Trunc(static_cast<double>(NumberIn(mine ? *mine : none, "score")));
                        msg.nNowPage = static_cast<int32_t>(NumberIn(reply.res, "nowpage"));
                        msg.rankPCInfoz.clear();
                        for (auto& row : ListIn(reply.res, "rankz"))
                            if (auto pc = ReadPlayer<_MissionPCInfo>(row)) {
                                // These rows hold a _MissionPCInfo, which is turned into the form
                                // that the message needs. The 0 stands where UploadScore gives the
                                // total power.
                                auto rank = Make<_RankPCInfo>(*pc, 0);
                                rank->nRanking = static_cast<int32_t>(NumberIn(row, "rank"));
                                rank->nPoint = NumberIn(row, "score");
                                msg.rankPCInfoz.push_back(rank);
                            }
                    });
            });
}
}
