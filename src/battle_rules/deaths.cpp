// Who dies, what that earns, how the wave goes on, and who comes back.
#include "core/codes.h"
#include "core/dice.h"
#include "core/util.h"
#include "linker.h"
#include "state/lanterns.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/missions.h"

using namespace InfozLib;

namespace _MissionLib {

// -- Monsters

void MissionRoom::OnNPCDie(const Monster& monster, const Pilot& killer) {
    SendBroadcast_NpcDie({Make<_MissionObjKey>(*monster)});
    if (isVDLFieldBattle()) SendStageNotices(*monster);
    // Nothing is sent from here: the next OnTimer_BossDungeonRefresh finds the timer expired and
    // reports.
    if (isVDLBossDungeon()) timerBossDungeonRefresh.SetExpire();
    auto step = GetWaveStep(*monster);
    // Without its step a monster's death has been announced, but counts for no record, reward or
    // wave.
    if (!step) return;

    // The killer is null when fire from OnTimer_SkillEffect ends a monster. Then nobody gets the
    // kill or its reward.
    if (killer) {
        if (IsMe(killer->nPilotIdx)) Link::_::OnNpcKill();
        auto record = GetRecord(killer->nPilotIdx);
        ++record->nTotalKillCnt;
        if (!record->killRecord) record->killRecord = Make<_MissionKillRecord>();
        // A plane that is neither bomber nor fighter adds to the total only.
        if (step->Is(MISSION_OBJECT::PLANE) && PLANE_CLASS::isBomber(step->nClass))
            ++record->killRecord->nBomber;
        else if (step->Is(MISSION_OBJECT::PLANE) && PLANE_CLASS::isFighter(step->nClass))
            ++record->killRecord->nFighter;
        if (step->Is(MISSION_OBJECT::TANK)) ++record->killRecord->nTank;
        if (step->Is(MISSION_OBJECT::BATTLESHIP)) ++record->killRecord->nShip;
        if (step->Is(MISSION_OBJECT::BUILDING)) ++record->killRecord->nBuilding;
    }
    // All who hit it get an assist except the killer, who has the kill. Without a killer nobody is
    // left out.
    for (auto& [nPilotIdx, nDmg] : monster->dicHitUserz)
        if (!killer || nPilotIdx != killer->nPilotIdx) ++GetRecord(nPilotIdx)->nAssist;
    HPChangeTrigger(*step, monster);
    monster->nDieTick = Global::GetTickCount();
    step->DieObjList.push_back(monster);
    SetMissionBoard(step->nGroupIdx, -1, false);

    // The reward depends on the stage and wave of the moment, so it is settled before
    // OnWaveStepDie, which can move both on.
    if (killer && isVDLFieldBattle()) OnFieldKill(step, *monster, killer);
    if (killer && isVDLDungeon() && !IsGoingBack()) OnDungeonKill(killer);
    if (IsMakeObjAllDie(*step)) OnWaveStepDie(*step, killer);
}

// What the game tells the player at certain stages, when the first monster of the stage falls: once, though the waves go
// round while a boss waits and begin anew after each defeat.
void MissionRoom::SendStageNotices(const _MissionMakeObj& monster) {
    auto* req = Link::_::req;
    auto* me = Link::_::mydata;
    // Passes only in the stage's first wave, which is 6 when the waves run backwards, and only for
    // object keys that end in 0. Going forwards, wave 21 with key 40 passes; wave 22 or key 41
    // does not.
    if (!req || !me || monster.nWaveIdx() % 10 != (bIsFieldBackTurn ? 6 : 1) || monster.nObjKey % 10) return;
    auto nStage = GetNowbattleStage();
    // Stores the current stage and compares the one before it, so a second call in the same stage
    // ends here. OnWaveStepDie sets the field to 0 to let a repeated stage speak again.
    if (std::exchange(m_nToldStage, nStage) == nStage) return;
    if (nStage == 1) req->SendLocalSystemOpenNoti(1);
    // The stored stage rises with each offer. With 15 stored, coming through 5 or 15 again offers
    // nothing.
    for (auto nOffer : {5, 15, 30, 50, 70, 90, 100, 120, 140, 160})
        if (nStage == nOffer && me->nLastRecommendPopupViewStage < nStage) {
            req->SendLocalSimpleNoti(SIMPLENOTI::RECOMMEND_PACKAGE_POPUP);
            me->nLastRecommendPopupViewStage = nStage;
        }
    const bool bIsFarther = nStage > me->nStartBattleStageOnCurrentRun || me->notiFlagData->bIsRoadWalked;
    if (bIsFarther && !me->bRecommendPopViewByEvent) {
        req->SendLocalSimpleNoti(SIMPLENOTI::RECOMMEND_PACKAGE_POPUP);
        me->bRecommendPopViewByEvent = true;
    }
    if (K7DAzi::Util::GetLamplighterVisit()) req->SendLocalSimpleNoti(SIMPLENOTI::GODDESS_SHOUT);
    if (nStage == 10 && !me->IsAutoSave()) req->SendLocalSimpleNoti(SIMPLENOTI::AUTOSAVE_CHECK);
}

void MissionRoom::OnFieldKill(const WaveStep& step, const _MissionMakeObj& monster, const Pilot& killer) {
    // If the tables don't know the stage, the kill is still counted and reported, with rewards of
    // 0, and no item drops.
    auto* stage = Infoz<BattleStageInfo>(GetNowbattleStage());
    // Decided by the wave, not by the monster: whatever falls in a boss wave pays the boss's
    // reward.
    bool bIsBoss = MISSION_WAVEIDX::IsFieldBossWave(monster.nWaveIdx());
    m_RoomInfo->AddNpcKillCnt(killer->nPilotIdx, step->nObjectIdx, 1);
    Tell(m_Host.NpcKillHandler, NpcKill{.room = m_RoomInfo,
                                        .nPilotIdx = killer->nPilotIdx,
                                        .waveInfo = step,
                                        .nObjectIdx = step->nObjectIdx,
                                        .nKillCnt = 1,
                                        .nRewardGhem = !stage    ? 0
                                                       : bIsBoss ? stage->nBossRewardGhem
                                                                 : stage->nNPCRewardGhem,
                                        .nRewardExp = !stage    ? 0
                                                      : bIsBoss ? stage->nBossRewardExp
                                                                : stage->nNPCRewardExp});
    auto* me = Link::_::mydata;
    // The chance is in ten-thousandths: a value of 250 drops an item in about 2.5 percent of the
    // kills. A full inventory ends this before the dice are rolled.
    if (!me || !stage || me->isInventoryFull() || Dice::Battle().Roll(1, 10000) > stage->nNPCItemDropPercent) return;
    if (auto item = K7DAzi::Util::GetRandEquipItem(stage->nIdx))
        me->AddItem(item->nInfoIdx, item->nQuality, item->nGrade, 1);
}

void MissionRoom::OnDungeonKill(const Pilot& killer) {
    auto& record = *m_currentDungeonRecord;
    ++record.nKillCnt;
    int32_t nInfoIdx, nCnt;
    // Both numbers have no value until this call succeeds, so they must not be read before. The
    // kill above counts even without a reward.
    if (!K7DAzi::Util::TryGetVDLDungeonItemReward(GetDungeonIdx(), nInfoIdx, nCnt)) return;
    auto* item = Infoz<ItemInfo>(nInfoIdx);
    if (!item) return;
    if (!m_RoomInfo->IsIntro()) m_Host.DropItemHandler(m_RoomInfo, killer->nPilotIdx, *item, nCnt);
    // Keeps one entry for each item: 3 and later 2 of the same make one entry of 5. The intro
    // fills this list as well, although its drops are not passed to the handler.
    for (auto& reward : record.rewardz)
        if (reward->nInfoIdx == nInfoIdx) {
            reward->nCnt += nCnt;
            return;
        }
    record.rewardz.push_back(Make<_EventRewardInfo>(POST_TYPE::ITEM, nInfoIdx, nCnt, 1, 1));
}

bool MissionRoom::IsMakeObjAllDie(const _MissionWaveInfo& step) {
    // A total of -1 means without limit, and such a step is never finished. With a total of 6,
    // five made and none alive is not the end, as one is still to come; six made and none alive
    // is.
    return step.nTotalMakeCnt != -1 && step.nRespwanCnt >= step.nTotalMakeCnt && !step.GetAliveCount();
}

void MissionRoom::OnWaveStepDie(const _MissionWaveInfo& step, const Pilot& killer) {
    OnLastDeath(step, killer);
    if (isVDLFieldBattle() && step.HasMark("FB")) {
        m_bIsFieldBossFail = false;
        // KnownStage gives back the present stage when there is none after it: the end of the
        // road.
        if (auto* me = Link::_::mydata; me && KnownStage(GetNowbattleStage() + 1) == GetNowbattleStage()) {
            me->notiFlagData->bIsRoadWalked = true;
            m_nToldStage = 0; // the same stage begins anew, and has news this time
        }
        SetVDLNextStageTimer(5);
        Link::_::OnStageClear();
        SendBroadcast_BattleStageBossClear();
    }
    // True while another step that matters to the caller is unfinished. The step that has just
    // ended is left out.
    auto waiting = [&](auto isNeeded) { // for others to die
        return std::ranges::any_of(GetWaveInfo(), [&](auto& other) {
            return other.get() != &step && isNeeded(*other) && !IsMakeObjAllDie(*other);
        });
    };
    if (step.nIsNextWaveKey > 0) {
        // The wave ends when all steps that lead to the same next key are done; timers don't hold
        // it up. If three monster steps lead to 12, the first two to end change nothing and the
        // third sets the timer.
        if (!waiting([&](auto& other) {
                return !other.Is(MISSION_OBJECT::TIMER) && other.nIsNextWaveKey == step.nIsNextWaveKey;
            }))
            SetVDLNextWaveTimer(0, GetNextWaveIdx(step));
    } else if (!step.szNextMakeStepIdxz.empty() && step.szNextMakeStepIdxz != "-") {
        // The text lists steps of the same wave, such as "4,5". A step that others list, too,
        // waits for all of them: if step 3 also names 5, the end of this one makes 4 at once, and
        // 5 only when 3 is finished.
        List<Monster> spawned;
        for (auto& part : Split(step.szNextMakeStepIdxz, ',')) {
            // A part that is no number, or names no step of this wave, is logged, and the rest of
            // the list goes on.
            auto nStep = ParseNumber<int32_t>(Trim(part));
            auto next = nStep ? GetWaveStep(nWaveIdx(), *nStep) : nullptr;
            if (!next)
                m_Host.OutputLog("Unknown StepIdx : {0}, {1}", part, step.szClassifiedObjectIdx);
            else if (!waiting([&](auto& other) { return Util::InSplitString(other.szNextMakeStepIdxz, *nStep, ','); }))
                MakeObj(next, spawned);
        }
        SendBroadcast_MissionRespawn(spawned);
    }
}

// A stage has nFieldWaveCnt waves and then its boss, unless the hero has lost to it: then the waves go round until the
// boss is called.
int32_t MissionRoom::GetNextWaveIdx(const _MissionWaveInfo& step) const {
    using namespace MISSION_WAVEIDX;
    if (!isVDLFieldBattle()) return step.nIsNextWaveKey;
    auto nCnt = GlobalValue::nFieldWaveCnt;
    // The waves run upwards from 1, or downwards from 6 on the way back. With a count of 4 the
    // last one is 4 going up and 3 going down (6, 5, 4, 3), so both ways have four waves. The
    // limits keep it between 1 and 6 for larger counts.
    auto nLast = bIsFieldBackTurn ? std::max(1, 7 - nCnt) : std::min(6, nCnt);
    if (GetFieldBattleStep(nWaveIdx()) == nLast && !m_bIsFieldBossFail) return GetBossWaveIdx(nWaveIdx());
    return bIsFieldBackTurn ? GetFieldBeforeWaveIdx(nWaveIdx()) : step.nIsNextWaveKey;
}

// -- Players

void MissionRoom::OnUserDie(const Pilot& pilot, const Pilot& killer) {
    ++GetRecord(pilot->nPilotIdx)->nTotalDeath;
    for (auto& [nPilotIdx, nDmg] : pilot->dicHitUserz)
        if (!killer || nPilotIdx != killer->nPilotIdx) ++GetRecord(nPilotIdx)->nAssist;
    // Whoever brings about his own death gets no kill for it.
    if (killer && killer != pilot) {
        m_RoomInfo->AddUserKillCnt(killer->nPilotIdx, 1);
        ++GetRecord(killer->nPilotIdx)->nTotalKillCnt;
        ++killer->nKillCnt;
        SendBroadcast_MissionUserRefresh(killer);
    }
    ClearSkillEffect(pilot);
    OnDefeat(pilot, killer);
}

void MissionRoom::OnDefeat(const Pilot& pilot, const Pilot&) {
    // The arena leaves before the time of death is noted, and OnTimer_UserRespawn passes over
    // pilots without one.
    if (isVDLPVPBattle()) return EndPVP(pilot);
    bool bGoesOn = isVDLBossDungeon() && !IsMe(pilot->nPilotIdx); // without them, until they come back
    // This time is what the respawn timer counts from.
    if (bGoesOn || isVDLFieldBattle()) pilot->nDieTick = Global::GetTickCount();
    if (!bGoesOn) SetVDLStageBackTimer(5);
    if (isVDLFieldBoss() && m_nNextStageTimer < 1) m_bIsFieldBossFail = true; // unless the boss fell first
}

// What was decided first counts: in the seconds that are left, others can fall and the clock can run out.
void MissionRoom::EndPVP(const Pilot& loser) {
    if (IsGoingBack()) return;
    SetVDLStageBackTimer(5);
    // A null loser counts as a defeat of the hero, like his own death.
    if (!loser || IsMe(loser->nPilotIdx))
        Link::_::OnPVPLose();
    else
        Link::_::OnPVPWin(loser->nPilotIdx);
}

// A living pilot is only filled up and refreshed, and his respawn count stays. A dead one returns
// with his mercenaries restored and is announced as a respawn.
void MissionRoom::UserRespawn(const Pilot& pilot) {
    if (!pilot->isDie()) {
        UserHPReset(*pilot);
        return SendBroadcast_MissionUserRefresh(pilot);
    }
    ComeBack(*pilot);
    AllMercenaryHPReset(*pilot);
    SendBroadCast_MissionUserRespawn({pilot});
}

void MissionRoom::ComeBack(_MissionPCInfo& pilot) {
    pilot.nNowHP = pilot.nMaxHP;
    pilot.nNowDef = pilot.nMaxDef;
    // Must go back to 0, or the old time of death would still stand at his next one. The count
    // below is what lets OnTimer_UserRespawn bring an arena enemy in only once.
    pilot.nDieTick = 0;
    ++pilot.nRespawnCnt;
}

// In the fight against a boss others come back after every death, in the arena only the enemy, who comes in this way.
void MissionRoom::OnTimer_UserRespawn() {
    auto now = Global::GetTickCount();
    // It looks round at most every two seconds, so a pilot who may return after five can have to
    // wait about seven.
    if (!(isVDLBossDungeon() || isVDLPVPBattle()) || now - m_nLastUserRespawnTimer < 2000) return;
    m_nLastUserRespawnTimer = now;
    List<Pilot> back;
    for (auto& pilot : GetPCz())
        if (pilot->isDie() && pilot->nDieTick && now - pilot->nDieTick > 5000
            && !(isVDLPVPBattle() && pilot->nRespawnCnt > 0)) {
            ComeBack(*pilot);
            back.push_back(pilot);
        }
    SendBroadCast_MissionUserRespawn(back);
}

// -- Mercenaries

void MissionRoom::OnMercenaryDie(const Pilot& owner, const Mercenary& mercenary) {
    if (IsMe(owner->nPilotIdx)) mercenary->nDieTick = Global::GetTickCount(); // those of others stay dead
}

void MissionRoom::OnTimer_MercenaryRespawn(int64_t now) {
    auto me = Me();
    // While the hero is dead his mercenaries don't return from here, though their time runs on.
    if (!me || me->isDie() || !me->dicEquipped) return;
    List<Mercenary> back;
    for (auto& [pos, mercenary] : me->dicEquipped->dicEquippedMercenary)
        if (mercenary->isDie() && mercenary->nDieTick > 0
            && now - mercenary->nDieTick > int64_t{1000} * K7DAzi::Util::GetMercenaryRespawnSec()) {
            MercenaryHPReset(mercenary);
            back.push_back(mercenary);
        }
    if (back.empty()) return;
    SendBroadCast_MercenaryRespawn(me->nPilotIdx, back);
    // Paid afterwards and by the number that came back: two mercenaries use two potions.
    if (Link::_::mydata->IsMercenaryRespawnPotionAuto()
        && K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::MERCENARY_RESPAWN_POTION))
        Link::_::mydata->UseItemCntByInfoIdx(Int(ITEMIDX::MERCENARY_RESPAWN_POTION), static_cast<int32_t>(back.size()));
}
}
