// What the lobby tells a new player.
#pragma once
#include "screens/older/common/guide_arrow.h"
#include "ui/widgets/item_slots.h"

namespace KVR7 {

class UI_Lobby_GuideMission : public UI_Base {
    BOUND(UILabel, lbl_Lobby_GuideMission_Context, lbl_Lobby_GuideMission_NPCName);
    void UpdateView_Main() override;
};

// A layer over the lobby with an arrow and a backdrop for each guided control, and two speakers. No screen places it.
class UI_Lobby_Tutorial_Guide_Base : public UI_Base {
    BOUND_LIST(Transform, m_lstBackz, "trn_Tutorial_Guide_Back01..42 trn_Tutorial_Npc_Left trn_Tutorial_Npc_Right");
    BOUND(Transform, trn_Tutorial_Speaker_Left, trn_Tutorial_Speaker_Right);
    BOUND(UILabel, lbl_Tutorial_Left, lbl_Tutorial_Right, lbl_Tutorial_Guide_Name_Left, lbl_Tutorial_Guide_Name_Right,
          lbl_InGame_IntroSkip);
    BOUND(UIButton, btn_Tutorial_Skip);
    SUB_LIST(UI_Lobby_Tutorial_Guide, m_lstArrowz, "pref_Lobby_Tutorial_Guide_01..42");
    SUB(UI_FrameWork_EquipSlot, m_pFrameWork_EquipSlot10);
    SUB(UI_FrameWork_MyItemSlot, m_pFrameWork_MyItemSlot00);

public:
    UI_Lobby_Tutorial_Guide* Arrow(std::string_view szTheControl) const; // "Hangar"; null: it has none
    void SetETCData(int32_t nTheUIGuideIdx);                             // one of the speakers says this step's line
    int32_t nPhase = 0;

private:
    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};
}
