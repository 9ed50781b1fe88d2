/*
 * Shows the tutorial's finger and turns a press on it into a message with the number of the button
 * it stands for, which screens test with IsGuidedPress. SetData must come before the window is
 * shown, because OnShow picks the finger from that step. A tap reports once and hides the finger;
 * a held control reports its press, then 0 on release.
 */
#include "guide_arrow.h"
#include "app/messages/items.h"
#include "app/messages/scenes.h"
#include "app/value_mgr.h"
#include "records/notices.h"
#include "tables/guides.h"
#include "tables/infoz_mgr.h"
#include "ui/widgets/drag_item.h"

namespace KVR7 {
WINDOW(UI_Lobby_Tutorial_Guide)

void PointGuideAt(int32_t nPhase) {
    Post<_Msg4Client_UI_Lobby_Tutorial_GuideDirection>([&](auto& msg) { msg.nPhase = nPhase; });
}
bool IsGuidedPress(const BasePacket* pThePacket, int32_t nButtonIdx) {
    auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket);
    return p && p->nButtonIdx == nButtonIdx && !_gValueMgr::IsUIAnimationPlaying();
}

void UI_Lobby_Tutorial_Guide::InitSetting() {
    SetButtonEvent(btn_Tutorial_GuideArrow, [this] {
        // Held steps are reported by OnPress instead.
        if (m_bInGame) return;
        if (m_pUIGuideInfo) Tell(m_pUIGuideInfo->nButtonClicked);
        Hide();
    });
    btn_Tutorial_GuideArrow->GetGameObject().Add<DragableItem>().enabled = false;
}

void UI_Lobby_Tutorial_Guide::SetData(int32_t nTheUIGuideInfoIdx) {
    m_pUIGuideInfo = Sheet<UIGuideInfo>().Find(nTheUIGuideInfoIdx);
    // Steps 29 to 33 are the held ones; an unknown step leaves the flag as it was.
    if (m_pUIGuideInfo) m_bInGame = nTheUIGuideInfoIdx >= 29 && nTheUIGuideInfoIdx <= 33;
}

void UI_Lobby_Tutorial_Guide::OnShow() {
    // Directions count from 1, so 3 shows the third finger and 0 none.
    for (int32_t nDirection = 1; auto& pFinger : m_lstFingerz)
        SetActive(pFinger, m_pUIGuideInfo && m_pUIGuideInfo->nFingerDirection == nDirection++);
}

void UI_Lobby_Tutorial_Guide::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_DragableItem_ButtonOnPress>(pThePacket); p && m_bInGame && m_bIsShow)
        OnPress(p->bOnPress);
    if (auto* p = As<_Msg4Client_Tutorial_Guide_SubUI>(pThePacket)) {
        m_bTutorial_Guide_SubUI = true;
        m_stkSubUIIdxz = p->stkSubUIIdxz;
    }
    if (As<SM_K7_Msg_UIGuide>(pThePacket)) m_bTutorial_Guide_SubUI = false;
}

void UI_Lobby_Tutorial_Guide::OnPress(bool bIsPressed) {
    if (bIsPressed) {
        if (m_pUIGuideInfo) Tell(m_pUIGuideInfo->nButtonClicked);
        m_bButtonClick = true;
        return;
    }
    if (m_pUIGuideInfo || m_bButtonClick) Tell(0);
    if (m_bButtonClick) {
        Hide();
        m_bInGame = false;
    }
}

void UI_Lobby_Tutorial_Guide::Tell(int32_t nTheButtonIdx) {
    Post<_Msg4Client_Tutorial_Guide_ButtonClicked>([&](auto& msg) { msg.nButtonIdx = nTheButtonIdx; });
}
}
