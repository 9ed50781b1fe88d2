// The countdown before a duel. It only shows, and starts nothing.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

class UI_InGame_PVP_Ready : public UI_Base {
    BOUND(Transform, trn_PVP_Ready_CountDown);
    BOUND(UILabel, lbl_PVP_Ready);
    BOUND(UITexture, txr_PVP_Ready_CountDown);

public:
    static UI_InGame_PVP_Ready* Instance() { return m_pInstance; }
    void StartCountDown(); // from 5, also if it counts already; hiding ends it

private:
    Routine Do_Timer_Show_UI_InGame_PVP_Ready();
    void InitSetting() override { m_pInstance = this; }
    void UpdateView_Main() override;
    void OnHide() override;
    static inline Ref<UI_InGame_PVP_Ready> m_pInstance;
    std::string m_szPicture; // empty: it does not count
};
}
