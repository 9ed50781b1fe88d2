// What the player does, told to the quests that count it and noted in the hero's records.
#include "daily_quest.h"
#include "main_quest.h"
#include "user_data.h"

namespace Link {
using enum VDL_QUEST_TYPE;

static void Tell(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt = 1) {
    if (!_::data) return;
    VDLQuestData::OnDone(nTheDeed, nTheCnt);
    VDLDailyQuestDataMgr::Instance().OnDone(nTheDeed, nTheCnt);
    VDLPVPMissionData::OnDone(nTheDeed, nTheCnt);
}

void _::OnNpcKill() {
    Tell(NPCKILL);
    ++mydata->battleRecord->nKillMonster;
}
void _::OnForgingDone() {
    Tell(FORGINGCNT);
    ++mydata->mainRecord->nForgingCnt;
}
void _::OnItemDisassembleDone(int32_t nTheCnt) {
    Tell(ITEMDISASSEMBLECNT, nTheCnt);
    mydata->mainRecord->nDisassembleCnt += nTheCnt;
}
void _::OnStageClear() { Tell(BATTLESTATE); }
void _::OnEquipSlotUpgrade(int32_t nTheCnt) { Tell(ITEMUPGRADECNT, nTheCnt); }
void _::OnSkillUpgrade() { Tell(SKILLLEVELUP); }
void _::OnDungeonPlay() {
    Tell(DUNGEONCLEAR);
    ++mydata->battleRecord->nDungeonPlay;
}
void _::OnTimeBossPlay() {
    Tell(TIMEBOSSJOIN);
    ++mydata->battleRecord->nBossDungeonPlay;
}
void _::OnPVPPlay() { Tell(PVPCNT); }
void _::OnPVPWin(int64_t nTheEnemyIdx) {
    Tell(PVPWIN);
    ++mydata->battleRecord->nPVPWin;
    req->ReqVDLPVPApplyWinResult(nTheEnemyIdx);
}
void _::OnPVPLose() {
    ++mydata->battleRecord->nPVPLose;
    req->SendVDLPVPResult(false);
}
void _::OnMercenarySkillLevelUp() { Tell(MERCENARYSKILLUP); }
void _::OnFastCombatDone() {
    Tell(FASTCHALLENGECNT);
    ++mydata->mainRecord->nFastChallengeCnt;
}
void _::OnGuardianLevelUp() { Tell(GUARDIANLEVELUP); }
void _::OnShopBuy() { Tell(SHOPBUYCNT); }
}
