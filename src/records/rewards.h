// The reward that everything pays in: events, mails, quests, dungeons, the arena.
#pragma once
#include "core/enums.h"
#include "core/record.h"

namespace _Preset {

// A number from a table or a peer as a kind of reward; NONE if it is no such kind.
POST_TYPE ToRewardType(int32_t);

RECORD(_EventRewardInfo) {
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt, nGrade, nQuality); // which item, how many

    _EventRewardInfo() = default;
    _EventRewardInfo(POST_TYPE nTheType, int32_t nTheInfoIdx, int32_t nTheCnt, int32_t nTheGrade = 0,
                     int32_t nTheQuality = 0)
        : nRewardType(nTheType), nInfoIdx(nTheInfoIdx), nCnt(nTheCnt), nGrade(nTheGrade), nQuality(nTheQuality) {}
    std::string ToString() const;
};
}
