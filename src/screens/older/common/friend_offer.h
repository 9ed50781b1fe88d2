// Somebody who was met in a battle, with a button to follow him.
#pragma once
#include "records/battle_participants.h"
#include "ui/ui_base.h"

namespace KVR7 {

class UI_Friend_Recommand_ListItem : public UI_Base {
    BOUND(Transform, trn_Friend_Recommand_Add_Frame);
    BOUND(UILabel, lbl_Player_Name, lbl_Player_Level);
    BOUND(UIButton, btn_Friend_Recommand_Add);
    BOUND(UITexture, txr_Player_Airplane);

public:
    void SetRecommand_ListItem(const Ptr<_MissionPCInfo>&); // and shows it; null hides it

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    Ptr<_MissionPCInfo> m_p_MissionPCInfo;
};
}
