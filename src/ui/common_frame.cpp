/*
 * Starts the shared window and keeps its blind one step below the top window. It counts as ready
 * only when the waits for the fade screen, the common popup and the condition popup are over. A
 * message brings the order of the top window, and the next refresh moves the blind.
 */
#include "common_frame.h"
#include "app/messages/windows.h"

namespace KVR7 {
WINDOW(UI_Common_Frame)

Routine UI_Common_Frame::Initialize() {
    co_await UI_Base::Initialize();
    m_bIsReady = false; // the first scene may ask for these at once
    co_await WaitFor(m_pCommon_FadeScreen.get());
    co_await WaitFor(m_pCommon_Popup.get());
    co_await WaitFor(m_pCondition_Popup.get());
    m_bIsReady = true;
    Show();
    RefreshUI();
}

void UI_Common_Frame::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Set_UI_Blind>(pThePacket)) {
        m_nSortOrder = p->nSortOrder;
        m_bNeedRefresh = true;
    }
}

// An order of 25 puts the blind at 24 with depth 2, as the cast cuts 2.5 down. At 0 or below the
// blind is off.
void UI_Common_Frame::UpdateView_Main() {
    SetActive(trn_Common_Panel_Blind, m_nSortOrder > 0);
    auto* pPanel = trn_Common_Panel_Blind->GetGameObject().Get<UIPanel>();
    pPanel->sortingOrder = m_nSortOrder - 1;
    pPanel->depth = int32_t(float(m_nSortOrder) * 0.1f);
}
}
