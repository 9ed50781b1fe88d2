// The five remodels of an owned airplane. It follows what is selected in the factory, also while it is hidden.
#pragma once
#include "landing_views.h"
#include "screens/older/common/plane_gauges.h"

namespace KVR7 {

// An empty slot has no record at all; kNoRemodel only serves as the number to look up in that
// case. kFailedRemodel is really stored in a slot.
inline constexpr int32_t kNoRemodel = 0, kFailedRemodel = 1; // rows of "AirplaneRemodelInfo"

// One slot of the airplane, with its price and its button. It stores the airplane and a slot
// number and looks the slot up at each use, so it is right only as long as the popup hands it the
// current record.
class UI_AirplaneStorage_Factory_Popup_ListItem : public UI_Base {
    BOUND(Transform, trn_Remodeling_Before_Info, trn_Remodeling_After_Info);
    BOUND(UILabel, lbl_Remodeling_TechPoint, lbl_Remodeling_Ghem, lbl_Remodeling_Info_Text, lbl_Remodeling_Failed_Text,
          lbl_Remodeling);
    BOUND(UITexture, txr_Remodeling_Icon);
    BOUND(UIButton, btn_Remodeling);

public:
    void SetPlaneRemodelSlot(const PlaneData&, int32_t nTheSlotIdx);
    Ptr<_PlaneRemodelSlot> m_pPlaneRemodelSlot() const; // null: the slot is empty
    void OnClick_Btn_Remodeling();

private:
    struct Cost {
        int32_t nGhem = 0, nTechPoint = 0;
    };
    // Zero for both parts if no price fits the airplane or the slot.
    Cost GetCost() const;
    bool HasFailed() const;
    void InitSetting() override;
    void UpdateView_Main() override;
    PlaneData m_pPlaneData;
    int32_t m_nSlotIdx = 0;
};

class UI_AirplaneStorage_Factory_Popup : public UI_BasePopup<UI_AirplaneStorage_Factory_Popup> {
    BOUND(UILabel, lbl_Remodeling_Header_PlaneType, lbl_Remodeling_ALL);
    BOUND(UIButton, btn_Remodeling_ALL);
    // The five rows stand for slots 0 to 4 in this order; GetCost() has prices for just these
    // five.
    SUB_LIST(UI_AirplaneStorage_Factory_Popup_ListItem, m_lstAirplaneStorage_Factory_Popup_ListItemz,
             "pref_AirplaneStorage_Factory_Popup_ListItem0..4");
    SUB(UI_Plane_Gauges, m_pPlane_Gauges);
    SUB(UI_MyResources_N, m_pMyResources_N);
    SUB(UI_AirplaneStorage_Upgrade_RTT, m_pAirplaneStorage_Upgrade_RTT);

public:
    static void SetPopup();

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnClick_Btn_Remodeling_ALL();
    // Starts as GetMyPlane(-1) and then follows the selection; the rows and the model view get
    // their airplane from here.
    PlaneData m_pPlaneData;
};
}
