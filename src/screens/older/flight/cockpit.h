// What the windows over an air combat share. The battle of the road loads none of them; most wait to be shown by
// whoever has.
#pragma once
#include "ui/ui_base.h"

namespace InfozLib {
struct AirplaneInfo;
}

namespace KVR7 {
class Unit_Base;

class UI_BaseCockpit : public UI_Base {
public:
    void SetData(int32_t nTheAirplaneInfoIdx);
    const AirplaneInfo* m_pAirplaneInfo = nullptr;

protected:
    void RedrawEveryFrame(); // until it hides
};

class UI_BaseMissionPanel : public UI_BaseCockpit { // hides when the mission ends
protected:
    void Receive(const BasePacket*) override;
};

bool IsVictoryWave(int32_t nTheEndWaveIdx, int32_t nTheTeam);
std::string CurrentMissionName();                 // as the player's nation calls it; "" outside of the campaign
Unit_Base* AnyOf(const std::vector<Unit_Base*>&); // for the camera, by chance; null: there is none
}
