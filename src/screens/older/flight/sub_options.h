// A fighter's extra properties.
#pragma once
#include "ui/ui_base.h"

namespace _Preset {
struct _MissionPCInfo;
}

namespace KVR7 {

// The first ten extra properties that a fighter's equipment gives him, as icons.
class UI_BaseSubOptRow : public UI_Base {
    BOUND_LIST(UITexture, m_lstIconz, "txr_UserInfo_SubOpt_Icon_00..09");

public:
    void SetPlayer(const Ptr<_MissionPCInfo>&); // a unit's record; null hides the row
    UI_BaseSubOptRow();
    ~UI_BaseSubOptRow() override;

private:
    void DoMsg(const BasePacket*) override;
    void SetSubOptIconz();
    Ptr<_MissionPCInfo> m_pPlayer;
};
class UI_UserInfo_SubOpt_PVE : public UI_BaseSubOptRow {};
class UI_UserInfo_SubOpt_PVP : public UI_BaseSubOptRow {};
}
