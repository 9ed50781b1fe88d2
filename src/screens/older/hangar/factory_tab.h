// The storage's second tab: airplanes are researched, remodelled and taken into use.
#pragma once
#include "factory_views.h"
#include "landing_views.h"
#include "screens/older/common/plane_gauges.h"
#include "ui/widgets/tabs.h"

namespace _Preset {
struct SM_K7_Req_PlaneTreeMake;
}

namespace KVR7 {

PlaneData MadePlane(const SM_K7_Req_PlaneTreeMake&); // the one in use, if the answer names none
PlaneData CurrentRecordOf(const PlaneData&);         // answers replace the record; empty once it is gone

class UI_AirplaneStorage_Factory : public UI_Base {
    BOUND(Transform, trn_Abled_PlaneExchange, trn_Airplane_Tree, trn_Airplane_All);
    BOUND(UILabel, lbl_PlaneName, lbl_PlaneType, lbl_Remodeling_Text, lbl_Exchange_Text, lbl_Remodeling_NeedPoint,
          lbl_Remodeling_Context, lbl_Remodeling_MyPoint, lbl_Remodeling_Context_MyInfo, lbl_PlaneReSet_Tab_Text,
          lbl_Reset_All_Text);
    BOUND_LIST(UILabel, m_lstWeaponNamez, "lbl_Factory_List_Weapon0..6");
    BOUND_LIST(UILabel, m_lstWeaponValuez, "lbl_Factory_List_Value0..6");
    BOUND(UIButton, btn_PlaneRemodeling, btn_PlaneExchange, btn_PlaneReSet_Tab, btn_PlaneReset_All);
    BOUND(UITexture, txr_Factory_AirPlaneTree_Back);
    BOUND_LIST(UITexture, m_lstRemodelingIconz, "txr_Factory_Render_RemodelingIcon0..4");
    SUB(UI_AirplaneStorage_Factory_AirplaneTree, m_pAirplaneStorage_Factory_AirplaneTree);
    SUB(UI_AirplaneStorage_Factory_AirplaneAll, m_pAirplaneStorage_Factory_AirplaneAll);
    SUB(UI_AirplaneStorage_Factory_RTT, m_pAirplaneStorage_Factory_RTT);
    SUB(UI_Plane_Gauges, m_pPlane_Gauges);
    SUB(UI_FrameWork_SubTab, m_pFrameWork_SubTab);

public:
    int32_t m_nAirPlane_Cnt() const; // how many of the airplanes before the selected one the player still lacks

private:
    struct Nation {
        int32_t nTextIdx;
        const char* szName; // in those of its flag and its background
    };
    static Nation NationOf(int32_t nTheSubTab);

    void InitSetting() override;
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void FrameWorkSetting() override;
    void UpdateView_Main() override;
    void UpdateView_Stats();
    void UpdateView_Weapons();
    void OnCallback_FrameWork_SubTab(int32_t nSelectTab);
    void OnClick_Btn_PlaneRemodeling();
    void MSG_SM_K7_Req_PlaneTreeInit(ERRCODE);
    static void AskToReset(PLANE_TREE_TAB);

    int32_t m_nSelectedTabIdx = -1;
    const AirplaneInfo* m_pAirplaneInfo = nullptr; // the selection
    const AirplaneTreeInfo* m_pAirplaneTreeInfo = nullptr;
    PlaneData m_pPlaneData;
};
}
