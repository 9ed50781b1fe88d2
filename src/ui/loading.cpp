/*
 * Shows a busy mark on request and draws the panel with tip, gauge and notices. The spinner obeys
 * messages that carry its number, while both gauge setters end in Step.
 */
#include "loading.h"
#include "app/messages/windows.h"
#include "core/numbers.h"

namespace KVR7 {
WINDOW(UI_Loading_Spinner)
WINDOW(UI_Loading_Tip)

void UI_Loading_Spinner::Show(bool bIsViewLobbyRTT) {
    UI_Base::Show(bIsViewLobbyRTT);
    Post<_Msg4Client_Managed_UI>([this](auto& msg) { msg.pTargetUI = this; });
}
void UI_Loading_Spinner::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Loading_Spinner_SetActive>(pThePacket); p && p->nTargetIdx == m_nTargetIdx) {
        if (p->bActive)
            Show();
        else
            Hide();
    }
}

void UI_Loading_Tip::SetTipText(const std::string& strTheTipText) {
    if (m_bIsReady) SetLabelText(lbl_LodingTip_Text, strTheTipText);
}
void UI_Loading_Tip::Step(float fTheGauge, int32_t nTheFirstNotice) {
    SetGauge(spr_Loading_Progress_Gauge, fTheGauge, 1);
    SetLabelText(lbl_Loading_Gauge, Format("{0} %", Round(fTheGauge * 100)));
    // Counts calls, not progress: after a 0 the first call shows nTheFirstNotice, the second the
    // one after it, however far the gauge moved.
    m_nLoadingTipIdx = fTheGauge == 0 ? -1 : m_nLoadingTipIdx + 1;
    if (fTheGauge == 0) return;
    SetActive(trn_ProgressBar_Gauge_Bakground, true);
    SetLabelText(lbl_Loding_Notice, Lang(nTheFirstNotice + m_nLoadingTipIdx));
}
}
