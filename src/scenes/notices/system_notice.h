// The toast that tells of a part of the game which a stage has opened. The HUD has one for each.
#pragma once
#include "ui/framework.h"

namespace InfozLib {
struct SystemOpenRewardInfo;
}

namespace KVR7 {

class UI_System_Notice : public UI_Base {
    BOUND(Transform, trn_Notice_NPC_Left, trn_Notice_NPC_Right);
    BOUND(UILabel, lbl_System_Notice, lbl_System_Notice_Context);
    BOUND(UITexture, txr_System_Notice_NPC_Left, txr_System_Notice_NPC_Right);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

public:
    void SetData(int32_t nTheSystemOpenRewardInfoIdx);
    void SetViewState(bool) override; // only its stage shows it, not its host

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    const SystemOpenRewardInfo* m_SystemOpenRewardInfo = nullptr;
};
}
