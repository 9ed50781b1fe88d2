// Two scripts of the missions of the older game.
#pragma once
#include "app/custom_behaviour.h"
#include <map>

namespace InfozLib {
struct BaseBattleSetupInfo;
}

namespace KVR7 {

// Offers the two ways on from a wave, once, when that wave begins.
class MissionBranch : public Custom_Behaviour {
public:
    void SetInfoz(const BaseBattleSetupInfo&); // a row that is one of the two
    bool isReady() const;                      // each wave has both

    void Awake() override { Add_Dele(); }
    void DoMsg(const BasePacket*) override;

private:
    struct Choice {
        int32_t nKey = -1; // the wave that follows
        std::string szMsg;
        bool bSet = false;
    };
    struct BranchStruct {
        Choice A, B;
    };
    void OpenSelectPopup(int32_t nWaveIdx);
    std::map<int32_t, BranchStruct> missionBranch; // by wave
};

class MissionObject : public Custom_Behaviour {
public:
    int32_t layer() const { return GetGameObject().layer; }
    uint32_t layerMask() const { return 1u << layer() % 32; }
    using Custom_Behaviour::SetParent;
    void SetParent(Transform* parent, bool initLocal); // initLocal: it takes the parent's pose and size
    void SetName(std::string szTheName) { GetGameObject().name = std::move(szTheName); }
};
}
