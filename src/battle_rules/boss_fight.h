// What the web knows of a fight against a boss that many players share.
#pragma once
#include "records/battle_participants.h"
#include <optional>

namespace Link {
using namespace _Preset;

constexpr int32_t kTimeBoss = -1; // where the number of a world boss is asked for

struct BossFight {
    std::optional<int32_t> bossmaxhp, bossdmg; // none: the web has sent no such number
    struct Fighter {
        Ptr<_MissionPCInfo> userData; // null: can't be read
        int64_t score = 0;
    };
    std::vector<Fighter> userz; // the best first
    bool isdie = false;
};
}
