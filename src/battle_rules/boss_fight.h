// What the web knows of a fight against a boss that many players share.
#pragma once
#include "records/battle_participants.h"
#include <optional>

namespace Link {
using namespace _Preset;

struct BossFight {
    std::optional<int32_t> bossmaxhp, bossdmg;
    struct Fighter {
        Ptr<_MissionPCInfo> userData; // null: can't be read
        int64_t score = 0;
    };
    std::vector<Fighter> userz; // the best first
    bool isdie = false;
};
}
