// What the player does, told to the quests that count it and noted in the hero's records.
#include "daily_quest.h"
#include "main_quest.h"
#include "user_data.h"

namespace Link {
using enum VDL_QUEST_TYPE;

// Tells the deed to the main quest, the daily quests and the PVP missions, then adds it to the
// hero's records. Taking apart 5 items at once counts 5 in each of them and raises nDisassembleCnt
// by 5.
static void Done(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt = 1) {
    if (!_::data) return; // a battle by itself, without a player
    VDLQuestData::OnDone(nTheDeed, nTheCnt);
    VDLDailyQuestDataMgr::Instance().OnDone(nTheDeed, nTheCnt);
    VDLPVPMissionData::OnDone(nTheDeed, nTheCnt);

    auto& battles = *_::mydata->battleRecord;
    auto& others = *_::mydata->mainRecord;
    // A deed without a case here, such as SHOPBUYCNT or SKILLLEVELUP, counts for the quests alone
    // and leaves the records as they are.
    switch (nTheDeed) {
    case NPCKILL: battles.nKillMonster += nTheCnt; break;
    case PVPWIN: battles.nPVPWin += nTheCnt; break;
    case DUNGEONCLEAR: battles.nDungeonPlay += nTheCnt; break;
    case TIMEBOSSJOIN: battles.nBossDungeonPlay += nTheCnt; break;
    case FORGINGCNT: others.nForgingCnt += nTheCnt; break;
    case ITEMDISASSEMBLECNT: others.nDisassembleCnt += nTheCnt; break;
    case FASTCHALLENGECNT: others.nFastChallengeCnt += nTheCnt; break;
    default: break;
    }
}

void _::OnNpcKill() { Done(NPCKILL); }
void _::OnForgingDone() { Done(FORGINGCNT); }
void _::OnItemDisassembleDone(int32_t nTheCnt) { Done(ITEMDISASSEMBLECNT, nTheCnt); }
void _::OnStageClear() { Done(BATTLESTATE); }
void _::OnEquipSlotUpgrade(int32_t nTheCnt) { Done(ITEMUPGRADECNT, nTheCnt); }
void _::OnSkillUpgrade() { Done(SKILLLEVELUP); }
void _::OnDungeonPlay() { Done(DUNGEONCLEAR); }
void _::OnTimeBossPlay() { Done(TIMEBOSSJOIN); }
void _::OnMercenarySkillLevelUp() { Done(MERCENARYSKILLUP); }
void _::OnFastCombatDone() { Done(FASTCHALLENGECNT); }
void _::OnGuardianLevelUp() { Done(GUARDIANLEVELUP); }
void _::OnShopBuy() { Done(SHOPBUYCNT); }

void _::OnPVPPlay() { Done(PVPCNT); }
// The win is counted here first; the request that carries the enemy's index goes out only where
// there is a req.
void _::OnPVPWin(int64_t nTheEnemyIdx) {
    Done(PVPWIN);
    if (req) req->ReqVDLPVPApplyWinResult(nTheEnemyIdx);
}
// A loss is no deed for the quests, so it goes around Done and has to check mydata itself.
void _::OnPVPLose() {
    if (mydata) ++mydata->battleRecord->nPVPLose;
    if (req) req->SendVDLPVPResult(false);
}
}
