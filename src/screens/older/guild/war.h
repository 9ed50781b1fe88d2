// The rows of the guild war for screens that list its places, and the older guild screen's tab with three of them.
#pragma once
#include "screens/older/realm/fighters.h"

namespace InfozLib {
struct FleetWarNodeInfo;
}
namespace Link {
struct FleetWarNodeData;
}

namespace KVR7 {

// A place with both its sides. Its button enters the battle, or declares war where there is none.
class UI_Wing_Base_War_ListItem_M : public UI_BaseItem {
    BOUND(UILabel, lbl_Wing_Base_War_Header_Title, lbl_Wing_Base_War_Map_LV, lbl_Wing_Base_War_Map_Name);
    BOUND(UILabel, lbl_EnterWar_Text);
    BOUND(UIButton, btn_EnterWar);
    BOUND(UITexture, txr_Wing_Base_War_Map_Texture);
    SUB(UI_BattleSide, m_pAllyTeam);
    SUB(UI_BattleSide, m_pEnemyTeam);

public:
    void SetFleetWarNodeInfo(const InfozLib::FleetWarNodeInfo* p) {
        m_WarNodeInfo = p;
        RefreshUI(true);
    }
    void SetFleetWarNodeData(const Link::FleetWarNodeData* p) {
        m_pFleetWarNodeData = p;
        RefreshUI(true);
    }

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    const InfozLib::FleetWarNodeInfo* m_WarNodeInfo = nullptr;
    const Link::FleetWarNodeData* m_pFleetWarNodeData = nullptr; // in the shared list
};

class UI_Wing_Base_War_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_Wing_Title_Text, lbl_Wing_Middle_Date, lbl_Wing_WarType, lbl_Wing_WarLimit_Text);
    BOUND(UILabel, lbl_EnterWar_Text);

public:
    void SetFleetWarNodeInfo(const InfozLib::FleetWarNodeInfo* pTheRow) { m_WarNodeInfo = pTheRow; }

private:
    void UpdateView_Main() override;
    const InfozLib::FleetWarNodeInfo* m_WarNodeInfo = nullptr;
};

class UI_Wing_Base_War : public UI_Base {
public:
    SUB_LIST(UI_Wing_Base_War_ListItem, m_pListItemz, "pref_Wing_Base_War_ListItem0..2");
    int32_t m_nSelectedListItemIdx = 0;

private:
    void FrameWorkInit() override;
};
}
