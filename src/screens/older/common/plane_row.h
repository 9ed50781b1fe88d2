// An airplane in a list or a tree.
#pragma once
#include "state/item_data.h"
#include "ui/ui_base.h"

namespace KVR7 {

std::vector<PlaneData> MyReadyPlanes(); // those that the player owns and can use
bool IsEquippedPlane(const PlaneData&);
std::string AirplaneName(const AirplaneInfo*); // null: ""

class UI_Plane_Card : public UI_Base { // picture, flag, name and class; a mark on the one in use
    BOUND(UILabel, lbl_Airplane_Class, lbl_Airplane_Name);
    BOUND(UITexture, txr_ListItem_Flag, txr_ListItem_AirplaneIcon, txr_ListItem_BoardingIcon);

public:
    static std::string GetFlagSpriteName(const AirplaneInfo*); // of its nation, or else of the player's side
    void Set(const AirplaneInfo*, bool bIsOwned, bool bIsBoarded);
};

// An owned one. A tap asks to use it, and selects it in the factory.
class UI_Bottom_AirplaneList_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_AirplaneTree_ListItem_Select);
    BOUND(UIButton, btn_Bottom_AirplaneList_ListItem);
    SUB(UI_Plane_Card, m_pPlane_Card);

public:
    PlaneData m_pPlaneData;
    void SetData(const PlaneData&); // and shows it

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};
}
