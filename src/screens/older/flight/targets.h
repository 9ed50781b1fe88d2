// What there is to shoot at: who is in range, and what the mission asks for.
#pragma once
#include "cockpit.h"
#include "gun_sights.h"
#include "records/battle_results.h"
#include "screens/older/common/mission_timer.h"

namespace KVR7 {

class UI_InGame_Marker : public UI_Base { // the layer of the aiming mark
    SUB(UI_InGame_AimingMark, m_pInGame_AimingMark);

public:
    std::vector<Ref<Unit_Base>> m_lstTargetUnitz; // the living enemies in range

private:
    void DoMsg(const BasePacket*) override;
};

class UI_InGame_SidePoint : public UI_Base {}; // a layer for the pointers, which the units bring themselves

class UI_TargetList_Check : public UI_BaseCockpit {};

class UI_InGame_TargetList_ListItem : public UI_Base {
    BOUND(Transform, trn_TaregetList_Enemy, trn_TaregetList_Ally);
    BOUND(UILabel, lbl_Target_Name, lbl_Target_Value);
    BOUND(UISprite, spr_Target_Gauge);
    SUB(UI_TargetList_Check, m_pTargetList_Check);

public:
    void SetTargetInfo(const Ptr<_MissionBoardInfo>&); // null: it hides
    void SetTargetInfo(double fTheTimeSec);            // it is the countdown

private:
    void Redraw();
    void UpdateView_Main() override;
    std::string TargetName() const;
    Ptr<_MissionBoardInfo> m_pMissionBoardInfo;
    std::optional<double> m_fTheTimeSec;
};

// A running countdown takes the first row. The others move only with the next board.
class UI_InGame_TargetList : public UI_BaseMissionPanel {
    BOUND(UILabel, lbl_TargetList_Title);
    SUB_LIST(UI_InGame_TargetList_ListItem, m_lstTargetListz, "pref_InGame_TargetList_ListItem0..4");

    void DoMsg(const BasePacket*) override;
    void OnShow() override;
    void UpdateView_Main() override;
    void TimerUpdate();
    List<Ptr<_MissionBoardInfo>> m_lstTargetInfoz;
    bool m_bUpdateList_Target = false, m_bUseTimer = false;
    MissionTimer m_timer;
};
}
