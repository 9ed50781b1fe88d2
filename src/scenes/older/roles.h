// Windows of the guild and of the lobby that those of this folder load by name: each derives from its role here.
#pragma once
#include "ui/render_model.h"

namespace _Preset {
struct _EquippedItem;
struct _FleetMemberInfo;
}
namespace InfozLib {
struct AirplaneInfo;
}

namespace KVR7 {

class UI_BaseMemberPart : public UI_Base { // what can be done with another member of the guild
public:
    virtual void SetData_Guild(const AirplaneInfo*, const Ptr<_FleetMemberInfo>&) = 0;
    virtual void OnOpened() {} // by the player: one with tabs goes to its first
};

class UI_BasePortraitModel : public UI_BaseRenderModel {
public:
    virtual void SetAirplaneInfo(const AirplaneInfo*) = 0;
    virtual void SetEquippedItem(const Ptr<_EquippedItem>&) = 0;
};
}
