// Somebody to fight, as the arena and its top ten list them.
#pragma once
#include "ui/ranking.h"

namespace _Preset {
struct _PlaneItemInfo;
struct _PVPRankPCInfo;
}

namespace KVR7 {

class UI_PVP_Member_ListItem : public UI_Base {
    BOUND(Transform, trn_Mine);
    BOUND(UILabel, lbl_PVP_BattlePower, lbl_PVP_Mercynary_BattlePower, lbl_PVP_BattlePower_Value,
          lbl_PVP_Mercy_BattlePower_Value, lbl_PVP_NickName);
    BOUND(UITexture, txr_PVP_Portrait);
    SUB(UI_PlaceMark, m_pPlaceMark);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

public:
    void SetPVPRankPCInfo(const Ptr<_PVPRankPCInfo>&);

private:
    void FrameWorkInit() override;
    void UpdateView_Main() override;
    Ptr<_PVPRankPCInfo> m_PVPRankPCInfo;
};

std::string PortraitOf(const Ptr<_PlaneItemInfo>&); // of a hero; empty without one
}
