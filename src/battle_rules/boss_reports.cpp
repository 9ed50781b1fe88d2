// Bosses that many players fight: the web adds up what all do to them. The room reports every five seconds, at once when
// something dies, and when the hero leaves, and shows the boss as the web has it.
#include "boss_fight.h"
#include "core/numbers.h"
#include "linker.h"
#include "records/hero_messages.h"
#include "state/user_data.h"

namespace _MissionLib {

void MissionRoom::OnTimer_BossDungeonRefresh() {
    if (timerBossDungeonRefresh.isExpire()) ReportBossDungeon();
}
void MissionRoom::ReportBossDungeon() {
    if (!(isVDLTimeBossDungeon() || isVDLWorldBossDungeon())) return;
    // Set before the check below, so a room that can't report also waits a full period until its
    // next try.
    timerBossDungeonRefresh.Set();
    if (!Link::_::req) return;
    // The answer can arrive after the room has gone or has turned to another boss. The weak
    // pointer covers the first case, the number remembered from the time of asking the second.
    auto onFight = [weak = weak_from_this(), nBoss = GetSharedBoss()](const Link::BossFight& fight) {
        if (auto room = weak.lock(); room && room->GetSharedBoss() == nBoss) room->OnBossFight(fight); // else too late
    };
    // Sends the hero's damage as it has added up so far; nothing here sets it back after a report.
    // OnBossFight shows the same sum as his points.
    Link::_::req->ReqBossDungeonAttack(GetSharedBoss(), _nBossDungeonAtk, onFight);
}
int32_t MissionRoom::GetSharedBoss() const { return isVDLWorldBossDungeon() ? _nWorldBossNpcIdx : Link::kTimeBoss; }

void MissionRoom::OnBossFight(const Link::BossFight& fight) {
    auto* me = Link::_::mydata;
    if (!isVDLBossDungeon() || !me) return; // too late
    // Health changes only when both numbers came. The ranks below go out in either case.
    if (fight.bossmaxhp && fight.bossdmg) {
        // A negative sum would lift the boss above its maximum.
        auto nTotalDmg = std::max(0, *fight.bossdmg);
        UpdateWorldBossRemainHP(*fight.bossmaxhp, nTotalDmg);
        UpdateTimeBossRemainHP(nTotalDmg);
    }

    auto live = Answer<SM_VD_Msg_BossDungeonLiveInfo>();
    live->myRank = Make<_RankPCInfo>(*me->pcinfo, 0);
    live->myRank->nPoint = _nBossDungeonAtk;
    live->myRank->nRanking = 99;
    live->liveRankz.clear();
    auto result = Answer<SM_VD_Req_DungeonTopRank>();
    result->bIsBossDungeon = true;
    result->nDungeonIdx = GetDungeonIdx();
    result->nMyRank = -1;
    result->rankz.clear();
    int32_t nPlace = 0; // counts those who can't be read, too
    for (auto& fighter : fight.userz) {
        ++nPlace;
        if (!fighter.userData) continue;
        auto add = [&](List<Ptr<_RankPCInfo>>& ranks, int32_t nRanking) {
            ranks.push_back(Make<_RankPCInfo>(*fighter.userData, 0));
            ranks.back()->nPoint = fighter.score;
            ranks.back()->nRanking = nRanking;
        };
        // The two lists count differently. If the second of three fighters can't be read, the live
        // list numbers the others 1 and 2, the result list 1 and 3.
        add(live->liveRankz, static_cast<int32_t>(live->liveRankz.size()) + 1);
        add(result->rankz, nPlace);
        if (!IsMe(fighter.userData->nPilotIdx)) continue;
        result->nMyRank = nPlace;
        result->nMyBestScore = fighter.score;
    }

    // Answers keep coming after the defeat. The stage-back timer, set at the end of this block,
    // keeps the reward from going out again with the next one.
    if (fight.isdie && isVDLWorldBossDungeon() && m_nStageBackTimer == 0) {
        auto reward = Answer<SM_VD_Req_DungeonResult>();
        reward->bIsBossDungeon = true;
        reward->nDungeonIdx = GetDungeonIdx();
        reward->rewardz.clear();
        if (auto boss = me->GetWorldBossData().GetBossNpc(_nWorldBossNpcIdx)) reward->rewardz = boss->rewardz();
        reward->plusRewardz.clear();
        reward->nTotalAttackDemage = _nBossDungeonAtk;
        SendBroadcast(reward);
        SendBroadcast(result);
        SetVDLStageBackTimer(5);
    }
    SendBroadcast(live);
}

std::vector<WaveStep> MissionRoom::GetBossSteps() const {
    auto steps = GetWaveInfo();
    std::erase_if(steps, [](auto& step) { return !step->HasMark("BDB"); });
    return steps;
}

void MissionRoom::UpdateWorldBossRemainHP(int32_t nTheMaxHP, int64_t nTheTotalDmg) {
    if (!isVDLWorldBossDungeon()) return;
    for (auto& step : GetBossSteps())
        for (auto& [key, boss] : step->MakeObjz) {
            boss->nMaxHP = nTheMaxHP;
            // Stops at 0: a maximum of 1000 and a damage of 1200 leave 0, not -200.
            boss->nNowHP = static_cast<int32_t>(std::max<int64_t>(0, nTheMaxHP - nTheTotalDmg));
        }
}

// The time boss is a chain: who falls makes room for the next. The damage of all players together tells who stands.
void MissionRoom::UpdateTimeBossRemainHP(int64_t nTheTotalDmg) {
    if (!isVDLTimeBossDungeon()) return;
    WaveStep now; // null: all are beaten
    for (int32_t nStep : {1, 3, 5, 7, 9}) {
        auto step = GetWaveStep(nWaveIdx(), nStep);
        if (!step || !step->HasMark("BDB")) continue;
        // With maxima of 100, 200 and 300 and a damage of 250, the first step leaves 150 and the
        // second -50: the second boss stands, with 50 left. A remainder of exactly 0 means that
        // this boss is beaten, too.
        nTheTotalDmg -= step->nMaxHP;
        if (nTheTotalDmg >= 0) continue;
        now = step;
        break;
    }
    for (auto& step : GetBossSteps()) {
        if (step == now) {
            List<Monster> spawned;
            if (!step->GetAliveCount()) {
                // A step that has reached nTotalMakeCnt counts as used up in IsMakeObjAllDie, so
                // its count starts again before the boss is made.
                step->nRespwanCnt = 0;
                MakeObj(step, spawned);
            }
            for (auto& [key, boss] : step->MakeObjz)
                if (boss->IsAlive()) {
                    // The remainder is negative here, and turned round it is the health that is
                    // left. Only the first living boss of the step gets it.
                    boss->nNowHP = static_cast<int32_t>(-nTheTotalDmg);
                    break;
                }
            SendBroadcast_MissionRespawn(spawned);
            continue;
        }
        // Bosses that no longer stand go without OnNPCDie, so nobody earns a kill or moves the
        // wave on. The players learn of it from a blow that each boss deals to itself.
        List<Ptr<_DmgInfo>> gone;
        for (auto& [key, boss] : step->MakeObjz) {
            if (!boss->IsAlive()) continue;
            boss->nNowHP = 0;
            gone.push_back(Make<_DmgInfo>());
            gone.back()->fromKey = gone.back()->toKey = Make<_MissionObjKey>(*boss);
        }
        step->MakeObjz.clear();
        SendBroadcast_DmgInfo(gone);
    }
}

bool MissionRoom::GetBossDungeonBossRemainHP(int32_t& nOutNowHP, int32_t& nOutMaxHP) const {
    // Both are 0 before the first return, so the caller gets defined values even with false. True
    // with two zeros means that no boss has been made.
    nOutNowHP = nOutMaxHP = 0;
    if (!isVDLBossDungeon()) return false;
    for (auto& step : GetBossSteps())
        for (auto& [key, boss] : step->MakeObjz) {
            nOutNowHP = Sum(nOutNowHP, boss->nNowHP);
            nOutMaxHP = Sum(nOutMaxHP, boss->nMaxHP);
        }
    return true;
}
}
