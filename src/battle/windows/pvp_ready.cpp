/*
 * Runs the count as one named routine: each step sets the picture name, redraws and plays the
 * effect. Hiding, at the end or from outside, stops the routine and clears the name, so the next
 * showing begins without a picture.
 */
#include "pvp_ready.h"
#include "texts/battle.h"
#include "texts/hud.h"

namespace KVR7 {
WINDOW(UI_InGame_PVP_Ready)

void UI_InGame_PVP_Ready::StartCountDown() {
    Restart("Do_Timer_Show_UI_InGame_PVP_Ready", Do_Timer_Show_UI_InGame_PVP_Ready());
}

Routine UI_InGame_PVP_Ready::Do_Timer_Show_UI_InGame_PVP_Ready() {
    Show();
    // Five numbers of one second each, then 0 shows the start picture for two: seven seconds in
    // all.
    for (int32_t n = 5; n >= 0; --n) {
        m_szPicture = n ? Format("RVR_Reward_Number_{0}", n) : "PVP_GameStart";
        RefreshUI();
        DoFx(trn_PVP_Ready_CountDown);
        co_await Seconds(n ? 1 : 2);
    }
    Hide();
}

void UI_InGame_PVP_Ready::UpdateView_Main() {
    SetLabelText(lbl_PVP_Ready, Lang(m_szPicture.empty() ? Say::Ready : Say::GetReady));
    SetTexture(txr_PVP_Ready_CountDown, m_szPicture);
}

void UI_InGame_PVP_Ready::OnHide() {
    StopRoutine("Do_Timer_Show_UI_InGame_PVP_Ready");
    m_szPicture.clear();
}
}
