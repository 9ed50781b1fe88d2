// Where several players shared a battle, the game of one of them moved each monster: of the one whom it minded.
#include "core/codes.h"
#include "linker.h"
#include "older_room.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"

namespace _MissionLib {

static constexpr int32_t kRangePoints = 100;

// Each number is looked up as a monster, and those that are gone or hold no aggro entry for the
// pilot are passed over. Coming in adds 100 points and going out takes 100 away, so a plain visit
// leaves the points given by other causes as they were.
void OlderRoom::SetRange(const _MissionPCInfo& pilot, const List<int64_t>& nTheObjKeyz, bool bIsIn) {
    for (auto nKey : nTheObjKeyz) {
        auto monster = GetNPCInfo({nKey, 0, true});
        auto aggro = monster ? GetAggroData(*monster, pilot.nPilotIdx) : nullptr;
        if (!aggro) continue;
        aggro->bIsRangeIn = bIsIn;
        if (bIsIn)
            aggro->AddAggroPoint(kRangePoints);
        else
            aggro->MinusAggroPoint(kRangePoints);
    }
}

// Of those that are near and matter at all, the one whom it met last.
Ptr<_AggroData> OlderRoom::BestAggroData(const _MissionMakeObj& monster) {
    Ptr<_AggroData> best;
    // Points only decide whether a player counts at all, not who wins: an entry with 1 point later
    // in the dictionary beats one with 500 before it, since each match overwrites the last.
    for (auto& [nPilotIdx, aggro] : monster.dicAggroData)
        if (aggro->bIsRangeIn && aggro->nAggroPoint > 0) best = aggro;
    return best;
}

void OlderRoom::OnTimer_NpcAIControl(int64_t now) {
    // With one player there is nothing to share out, and the rest runs at most once in 1000 ticks.
    if (m_RoomInfo->bIsSoloPlay || IsEnd() || now - m_nLastAITimer < 1000) return;
    m_nLastAITimer = now;
    auto msg = Answer<SM_K7_Msg_NpcAIControl>();
    for (auto& monster : GetAllNPCInfoInWave()) {
        auto step = GetWaveStep(*monster);
        if (!step || step->nTeam != 2 || !step->Is(MISSION_OBJECT::PLANE)) continue;
        auto best = BestAggroData(*monster);
        auto nMaster = best ? best->nPilotIdx : -1;
        // The exchange stores the new master and compares the old one in the same step, so only
        // monsters that change hands go into the message. A master of -1 means that nobody minds
        // the monster now, and that is sent too.
        if (std::exchange(monster->nAIMaster, nMaster) == nMaster) continue;
        auto change = Make<_NpcAIMaster>();
        change->nNpcIdx = monster->nObjKey;
        change->nPilotIdx = nMaster;
        msg->listNpcAIMaster.push_back(change);
    }
    if (!msg->listNpcAIMaster.empty()) SendBroadcast(msg);
}

void OlderRoom::OnTimer_DummyMoving() {
    if (!dummyMoveingTimer.isExpire()) return;
    dummyMoveingTimer.Set();
    auto msg = Make<CM_K7_Msg_MovingInfo>();
    msg->_id = _id();
    msg->MovingInfo.clear();
    for (auto& pilot : GetPCz()) {
        if (pilot->nPilotIdx > 0) continue;
        auto move = Make<_MovingInfo>();
        move->bIsPlayer = true;
        move->nPilotIdx = pilot->nPilotIdx;
        // The size is read before the insert, so the keys run 0, 1, 2 without gaps.
        auto nNext = static_cast<int64_t>(msg->MovingInfo.size());
        msg->MovingInfo[nNext] = move;
    }
    SendBroadcast(msg);
}
}
