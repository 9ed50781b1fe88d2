/*
 * Drives two bars of tabs with common helpers: Spread sets which tabs show and how wide they are,
 * Mark shows the marker of the chosen one, and Tell calls the window back. InitSetting ties each
 * button to the selection of its index. A selection stores and marks the index first and then
 * tells it if asked to. The wordings are kept, so that UpdateView_Main can write the labels again.
 */
#include "tabs.h"
#include "app/messages/contents.h"
#include "app/value_mgr.h"

namespace KVR7 {
WINDOW(UI_FrameWork_MainTab)
WINDOW(UI_FrameWork_SubTab)

void UI_BaseTabs::Spread(const BoundList<UIButton>& buttons, int32_t nTheUsed, int32_t nTheSlots) {
    for (int32_t i = 0; i < kTabs; ++i) {
        SetActive(buttons[i], i < nTheUsed);
        if (i >= nTheUsed) continue;
        auto& widget = *buttons[i]->GetGameObject().Get<UIWidget>();
        Transform* pBar = widget.GetTransform().Parent();
        widget.leftAnchor = {pBar, float(i) / float(nTheSlots)};
        widget.rightAnchor = {pBar, float(i + 1) / float(nTheSlots)};
    }
}
// An index that no marker has, such as -1, hides them all.
void UI_BaseTabs::Mark(const BoundList<Transform>& markers, int32_t nTheIdx) {
    for (int32_t i = 0; i < kTabs; ++i) SetActive(markers[i], i == nTheIdx);
}
void UI_BaseTabs::Tell(int32_t nTheIdx) const {
    if (m_deleCallback) m_deleCallback(nTheIdx);
}

// -- The main bar

void UI_FrameWork_MainTab::InitSetting() {
    for (int32_t i = 0; i < kTabs; ++i) {
        SetButtonEvent(m_lstButtonz[i], [this, i] {
            if (i != m_nSelectedIdx) SelectMainTab(i, true);
        });
        SetLockTab(i, false);
    }
    // The count is 0 unless it was set before, so the bar starts without tabs.
    SetActiveCount(m_nUsed);
    // With none chosen, the first tap on any tab counts as a change and is told.
    SelectMainTab(-1, false);
}
void UI_FrameWork_MainTab::SetActiveCount(int32_t nTheUsed, int32_t nTheSlots) {
    // The count is limited first, because it is the lower bound for the slots: 12 tabs in 4 slots
    // become 10 in 10.
    m_nUsed = std::clamp(nTheUsed, 0, kTabs);
    Spread(m_lstButtonz, m_nUsed, std::clamp(nTheSlots, m_nUsed, kTabs));
}
void UI_FrameWork_MainTab::SetMainTabLabel(std::vector<Wording> labels) {
    // Replaces the whole list, so tabs without a new wording go blank.
    m_lstWordingz = std::move(labels);
    UpdateView_Main();
}
void UI_FrameWork_MainTab::UpdateView_Main() {
    // Ensures an entry for each label, as the loop reads all ten.
    m_lstWordingz.resize(kTabs);
    for (int32_t i = 0; i < kTabs; ++i) SetLabelText(m_lstLabelz[i], m_lstWordingz[i].str());
}
void UI_FrameWork_MainTab::SetEnable(const std::vector<bool>& flags) {
    // With three tabs in use and the flags {true, false}, the first is enabled and the other two
    // are disabled. Hidden tabs aren't touched.
    for (int32_t i = 0; i < m_nUsed; ++i) SetButtonEnable(m_lstButtonz[i], i < std::ssize(flags) && flags[i]);
}
void UI_FrameWork_MainTab::SetEnable(int32_t nTheFirstFew) {
    // 0 disables all tabs in use; a negative number changes nothing.
    if (nTheFirstFew >= 0) SetEnable(std::vector<bool>(size_t(nTheFirstFew), true));
}
void UI_FrameWork_MainTab::SetMainTabUINotiType(const std::vector<int32_t>& types) {
    for (int32_t i = 0; i < kTabs && i < std::ssize(types); ++i)
        m_lstCommon_Notice_MainTabz[i]->SetUINotiType(types[i]);
}
void UI_FrameWork_MainTab::SetLockTab(int32_t nTheIdx, bool bTheLock) {
    if (nTheIdx >= 0 && nTheIdx < kTabs) SetActive(m_lstLockz[nTheIdx], bTheLock);
}
void UI_FrameWork_MainTab::SelectMainTab(int32_t nTheIdx, bool bTheRefresh) {
    // The index is stored before Tell, so a callback that reads m_nSelectedIdx finds the new one.
    Mark(m_lstTransformz, m_nSelectedIdx = nTheIdx);
    if (bTheRefresh) Tell(nTheIdx);
}

// -- The bar under it

void UI_FrameWork_SubTab::InitSetting() {
    for (int32_t i = 0; i < kTabs; ++i) SetButtonEvent(m_lstSubTab_Buttonz[i], [this, i] { SelectSubTab(i, true); });
    SetSubTabActive(kTabs);
    SelectSubTab(nSelectedIdx, false);
}
void UI_FrameWork_SubTab::SetSubTabActive(int32_t nTheCount) {
    // Slots equal tabs here, so the tabs in use fill the whole width.
    nTheCount = std::clamp(nTheCount, 0, kTabs);
    Spread(m_lstSubTab_Buttonz, nTheCount, nTheCount);
}
void UI_FrameWork_SubTab::SetSubTabLabel(std::vector<Wording> labels) {
    // The list must be long enough before the move, which writes over existing entries only.
    m_lstWordingz.resize(std::max(labels.size(), m_lstWordingz.size())); // those beyond keep theirs
    std::ranges::move(labels, m_lstWordingz.begin());
    UpdateView_Main();
}
void UI_FrameWork_SubTab::UpdateView_Main() {
    m_lstWordingz.resize(kTabs);
    for (int32_t i = 0; i < kTabs; ++i) SetLabelText(m_lstSubTab_Textz[i], m_lstWordingz[i].str());
}
void UI_FrameWork_SubTab::SetSubTabTexture(const std::vector<std::string>& szTheNamez) {
    for (int32_t i = 0; i < kTabs && i < std::ssize(szTheNamez); ++i)
        SetTexture(m_lstSubTab_Texturez[i], szTheNamez[i]);
}
void UI_FrameWork_SubTab::SetSubTabEnable(const std::vector<bool>& flags) {
    // Tabs beyond the flags keep their state, unlike in the main bar, where they are disabled.
    for (int32_t i = 0; i < kTabs && i < std::ssize(flags); ++i) SetButtonEnable(m_lstSubTab_Buttonz[i], flags[i]);
}
void UI_FrameWork_SubTab::SelectSubTab(int32_t nTheIdx, bool bTheRefresh) {
    // Some tab is always chosen here: -1 becomes 0, and 12 becomes 9.
    Mark(m_lstSubTab_Selectz, nSelectedIdx = std::clamp(nTheIdx, 0, kTabs - 1));
    if (bTheRefresh) Tell(nSelectedIdx);
}
void UI_FrameWork_SubTab::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_Mission_MoveNextPreviousSubTab>(pThePacket);
    // A request from elsewhere is dropped, not kept for later, while the bar isn't ready or an
    // animation of the interface plays.
    if (p && m_bIsReady && p->nSubTabIdx >= 0 && p->nSubTabIdx < kTabs && !_gValueMgr::IsUIAnimationPlaying())
        SelectSubTab(p->nSubTabIdx, true);
}
}
