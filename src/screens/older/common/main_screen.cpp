/*
 * Takes a lobby screen from opening to closing and feeds its recycled lists. Hide sets
 * m_bAnimationPlaying and starts CloseAnim, which hides the view, clears the flag a frame later
 * and destroys the script unless its object's name is in a fixed list. MakeScrollView holds back
 * while that flag is set or the screen isn't ready; then it builds the list kept for the chosen
 * tab, whose rows come back through SetupListItem. UI_PopupScrollViewMain takes the same path, but
 * a message starts it.
 */
#include "main_screen.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/messages/scenes.h"
#include "app/value_mgr.h"
#include "core/older_enums.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

// -- Opening and closing

void UI_BaseMain::SetViewState(bool bTheValue) {
    UI_Base::SetViewState(bTheValue);
    Bus().PostRefresh();
}
void UI_BaseMain::SetAnimationPlaying(bool bTheValue) {
    m_bAnimationPlaying = bTheValue;
    // _gValueMgr holds a copy of the flag, so change it through this method; assigning the member
    // alone would let the two drift apart.
    if (auto* pValues = _gValueMgr::Instance()) pValues->m_bAnimationPlaying = bTheValue;
}

void UI_BaseMain::Show(bool bIsViewLobbyRTT) {
    SetViewState(true);
    if (m_bAnimationPlaying) return;
    localScale(kOne);
    m_bIsViewLobbyRTT = bIsViewLobbyRTT;
    SetAnimationPlaying(false);
    Post<_Msg4Client_Managed_UI>([this](auto& msg) { msg.pTargetUI = this; });
    Post<_Msg4Client_TurnOffLight_Lobby>();
}

void UI_BaseMain::Hide() {
    K7DAziMgr::OnViewChangeMain(UIVIEW::LOBBY, false);
    Post<_Msg4Client_CheckNotice>();
    Post<_Msg4Client_Move_Lobby>();
    // A second Hide during the closing repeats the posts above but doesn't start the coroutine
    // again.
    if (m_bAnimationPlaying) return;
    SetAnimationPlaying(true);
    Restart("CloseAnim", CloseAnim());
}
Routine UI_BaseMain::CloseAnim() {
    static constexpr std::string_view kKept[] = {
        "UI_AirplaneStorage", "UI_Mission", "UI_Shop",       "UI_Challenge", "UI_Raid", "UI_PVP",    "UI_RVR",
        "UI_WeaponLab",       "UI_Quest",   "UI_Trafficker", "UI_Wing_M",    "UI_Gift", "UI_Ranking"};
    SetViewState(false);
    co_await NextFrame();
    SetAnimationPlaying(false);
    if (std::ranges::find(kKept, GetGameObject().name) == std::end(kKept)) DestroyScript(this);
}

void UI_BaseMain::OnDestroy() {
    if (m_bAnimationPlaying) SetAnimationPlaying(false); // or no tap would ever count again
    if (m_bIsViewLobbyRTT) Post<_Msg4Client_RTT_SetActive>();
    UI_Base::OnDestroy();
}

UI_Base* UI_BaseMain::LoadPage(UIWidget* pTheParent, const std::string& szTemplateName, std::string_view szClass,
                               int32_t nTheSpinnerIdx) {
    auto* pPage = ResourceMgr::LoadUIPrefab(pTheParent, szTemplateName, szClass);
    AddSubUI(pPage, szTemplateName);
    if (pPage)
        Post<_Msg4Client_Loading_Spinner_SetActive>([&](auto& msg) { msg.nTargetIdx = nTheSpinnerIdx; });
    else
        DebugEx::LogWarning("Load SubUI Failed : {0}", szTemplateName);
    return pPage;
}

// -- Lists

UI_ScrollViewInfo* UI_BaseMain::m_ScrollView() const {
    // Looked up with find, since [] would add an empty entry for a tab without a list.
    auto found = m_ScrollViewz.find(m_nCurMainTabIdx);
    return found == m_ScrollViewz.end() ? nullptr : found->second.get();
}
Routine UI_BaseMain::MakeScrollView(UI_ScrollViewSetupInfo setup, Ref<Transform> pTheTrn) {
    while (!m_bIsReady || m_bAnimationPlaying) co_await NextFrame();
    // Set after the wait, so until then m_ScrollView() still answers for the former tab.
    m_nCurMainTabIdx = setup.m_nSelectedMainTabIdx;
    if (pTheTrn)
        setup.m_onSetupFinished = [pTheTrn, onFinished = std::move(setup.m_onSetupFinished)] {
            if (pTheTrn)
                for (auto* pWidget : pTheTrn->GetGameObject().GetAll<UIWidget>()) pWidget->SetAnchor(nullptr);
            if (onFinished) onFinished();
        };
    auto& pView = m_ScrollViewz[m_nCurMainTabIdx];
    // Later calls for the same tab reuse its view. Where Make gave null, the entry stays null and
    // the next call tries again.
    if (!pView) pView = UI_ScrollViewInfo::Make(setup);
    if (pView) pView->Build(std::move(setup), [this](UI_BaseItem& row, int32_t i) { SetupListItem(row, i); });
}

Routine UI_PopupScrollViewMain::Initialize() {
    m_bIsReady = true;
    co_return;
}
void UI_PopupScrollViewMain::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_Make_ScrollView_Popup>(pThePacket);
    // The flag is exchanged last, so a message for another popup type doesn't use it up.
    if (!p || p->pType != m_PopupType || !std::exchange(m_bListenMsg, false)) return;
    const int32_t nPerLine = m_PopupType == PopupType::GuildMark ? 4 : m_PopupType == PopupType::AIRFIELDMEDAL ? 3 : 1;
    Restart("MakeScrollView", MakeScrollView({m_rows, m_count(), p->onFinished, nPerLine}));
}
void UI_PopupScrollViewMain::SetupListItem(UI_BaseItem& row, int32_t nInfoOrderIdx) {
    if (nInfoOrderIdx < m_count()) m_fill(row, nInfoOrderIdx); // the popup's list may have shrunk meanwhile
}
}
