// The last word of a broken connection: however it is closed, the game ends.
#pragma once
#include "app/messages/windows.h"
#include "popup.h"

namespace KVR7 {

class UI_Disconnect_Popup : public UI_BasePopup<UI_Disconnect_Popup> {
    BOUND(UILabel, lbl_Disconnect_Description, lbl_Disconnect_Info);
    BOUND(UITexture, txr_Npc_BG);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

public:
    // The two texts are for the kinds that have none of their own.
    static void SetPopup(int32_t nTheTitleIdx, int32_t nTheContextIdx, ENUM_VACATION_TYPE,
                         Dele_VoidCallback deleTheCallback_Apply);

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnHide() override;
    Ptr<_Msg4Client_UI_Disconnect_Popup> m_pMessage;
};
}
