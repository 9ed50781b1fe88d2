/*
 * Carries battles over into the older game's quests and missions. Kills are added to the accepted
 * quests as they happen, and at the end of a mission the result and the state of the quests are
 * sent off.
 */
#include "older_missions.h"
#include "core/codes.h"
#include "core/util.h"
#include "records/battle_results.h"
#include "records/combat_messages.h"
#include "records/older/quests.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/infoz_mgr.h"
#include "tables/quests.h"

namespace Link {

void CountQuestKills(UserData& my, int32_t nTheObjectIdx, int32_t nTheKillCnt) {
    for (auto& [nQuestIdx, quest] : my.older->questdodic) {
        // Only accepted quests are looked up; the others get no goal and are skipped.
        auto* goal =
            quest->nState == QUEST_STATE::RECV ? InfozLib::Infoz<InfozLib::QuestSetupInfo>(nQuestIdx) : nullptr;
        if (!goal || goal->nQuestType != QUEST_TYPE::KILL) continue;
        // A list that starts with "-" takes any kill.
        bool bIsAnybody = Split(goal->szKillObjectIdxz, ',')[0] == "-";
        if (!bIsAnybody && !_Preset::Util::InSplitString(goal->szKillObjectIdxz, nTheObjectIdx, ',')) continue;
        // Held at the goal: 8 done and 5 more against 10 gives 10, and the quest is cleared. From
        // then on it is no longer RECV, so later kills pass it by.
        quest->nDoCnt = std::min(quest->nDoCnt + nTheKillCnt, goal->nDoCnt);
        if (quest->nDoCnt == goal->nDoCnt) quest->nState = QUEST_STATE::CLEAR;
    }
}

void ReportMissionEnd(Request& req, const UserData& my, const Ptr<_BattleEndSync>& end) {
    req.Send<CM_K7_Req_LocalMissionEnd>([&](auto& msg) {
        msg._id = end->_id;
        msg.battleEndSync = end;
    });
    // Sends all quests, not only the changed ones.
    req.Send<CM_K7_Req_LocalQuestDoInfoUpdate>([&](auto& msg) {
        msg.listQuestDo.clear();
        for (auto& [nQuestIdx, quest] : my.older->questdodic) msg.listQuestDo.push_back(quest);
    });
}
}
