// A guild at a glance: its sign, name, level and members, and how far its points go towards the next level.
#pragma once
#include "records/older/guild.h"
#include "ui/ui_base.h"

namespace KVR7 {

std::string WingMarkIcon(int32_t nTheMarkIdx); // "": the tables have no such sign

class UI_WingHeader : public UI_Base {
    BOUND(UILabel, lbl_Wing_Title_Name, lbl_Wing_Title_Population, lbl_Wing_Level_Text, lbl_Wing_Level_Point);
    BOUND(UITexture, txr_Wing_Insignia_Texture);
    BOUND(UISprite, spr_Wing_Graph_GraphBar);
    BOUND(Transform, trn_Wing_Graph);

public:
    const char* m_szLevelFormat = nullptr;    // in place of "Level 3"
    void SetWing(const Ptr<_FleetInfo>&);     // null: no name, and zeros
    void SetWing(const Ptr<_FleetBaseInfo>&); // one whose points are not known

private:
    void UpdateView_Main() override;
    Ptr<_FleetBaseInfo> m_pWing;
    std::optional<int64_t> m_nFleetPoint = 0;
};
}
