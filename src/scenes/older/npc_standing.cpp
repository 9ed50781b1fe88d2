/*
 * One shared UI_NPC_RTT draws the adviser into a texture, and each panel shows that texture with
 * its own background and lines. Shown panels stand in m_lstPanelz, the topmost last. When one
 * hides, the last of those left runs OnShow() again and gets its own figure back. A panel loads
 * the shared view if there is none, and waits for it before taking the texture.
 */
#include "npc_standing.h"
#include "app/k7dazi_mgr.h"
#include "core/dice.h"
#include "tables/guides.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_NPC_RTT)
WINDOW(UI_FrameWork_NpcStanding)

void UI_NPC_RTT::InitSetting() {
    m_nNationCode = Int(K7DAziMgr::GetNationCode());
    SettingRenderTexture();
}
const char* UI_NPC_RTT::FigureOf(int32_t nIdx) const {
    static constexpr const char* kOfNations[] = {"Adviser_Keeper", "Adviser_Herald", "Adviser_Clerk", "Adviser_Trader",
                                                 "Adviser_Smith"};
    static constexpr const char* kCommon[] = {"Adviser_Trader", "Adviser_Keeper", "Adviser_Smith", "Adviser_Herald",
                                              "Adviser_Clerk",  "Adviser_Trader", "Adviser_Herald"};
    // Common figures are found by their distance from Common_Traffiker, so kCommon must keep the
    // order of those values.
    if (nIdx >= Common_Traffiker && nIdx <= Common_Officer_Pub) return kCommon[nIdx - Common_Traffiker];
    const bool bAllied = m_nNationCode == Int(NATION::ALLI);
    // The other figures belong to a nation; for a nation other than these two there is none, and
    // the caller gets null.
    if (nIdx < General_00 || nIdx > Assist || (!bAllied && m_nNationCode != Int(NATION::AXIS))) return nullptr;
    return nIdx == General_00 && bAllied ? "Adviser_Lamplighter" : kOfNations[nIdx];
}
void UI_NPC_RTT::SetNpcActive(int32_t nTheNpcIdx, bool bTheActive) {
    if (!m_bIsReady || !FigureOf(nTheNpcIdx)) return;
    // If 3 stands there and 5 is set, 3 becomes the previous one. Switching 5 off then makes 5 the
    // previous one and Dummy the current.
    m_nPreNpcIdx = std::exchange(m_nNowNpcIdx, bTheActive ? nTheNpcIdx : Dummy);
    SetModel(bTheActive ? FigureOf(nTheNpcIdx) : "");
}
void UI_NPC_RTT::RevertToPreNpc() {
    // Must be saved first, because switching off the current figure overwrites m_nPreNpcIdx with
    // it.
    const int32_t nBefore = m_nPreNpcIdx;
    SetNpcActive(m_nNowNpcIdx, false);
    SetNpcActive(nBefore, true);
}

Routine UI_FrameWork_NpcStanding::Initialize() {
    if (!UI_NPC_RTT::Instance()) ResourceMgr::LoadWindow<UI_NPC_RTT>(_UIMgr::GetTransform());
    co_await WaitFor(UI_NPC_RTT::Instance());
    auto* pView = UI_NPC_RTT::Instance();
    SetTexture(txr_NpcRenderTexture, pView ? pView->GetRenderTexture() : nullptr);
    co_await UI_Base::Initialize();
}
void UI_FrameWork_NpcStanding::OnDestroy() {
    // A panel destroyed while shown still has to leave the list and give the figure back to the
    // panel under it.
    if (m_bIsShow) OnHide();
    UI_Base::OnDestroy();
}

void UI_FrameWork_NpcStanding::SetViewInfo(int32_t nTheGuideIdx) {
    // The same guide again changes nothing. A new one on a visible panel runs OnShow() to swap the
    // figure and the line.
    if (std::exchange(m_nInfozIdx, nTheGuideIdx) == nTheGuideIdx) return;
    if (auto* pGuide = Infoz<NpcRenderTextureInfo>(m_nInfozIdx)) SetTexture(txr_Background, pGuide->szBackground);
    if (m_bIsShow) OnShow();
}
void UI_FrameWork_NpcStanding::RequestModelSetActive(bool bTheValue) {
    auto* pGuide = Sheet<NpcRenderTextureInfo>().Find(m_nInfozIdx);
    if (auto* pView = UI_NPC_RTT::Instance(); pView && pGuide) pView->SetNpcActive(pGuide->nNpcIdx, bTheValue);
}

void UI_FrameWork_NpcStanding::OnShow() {
    constexpr double kSecondsOfLine = 2.5;
    if (auto* pView = UI_NPC_RTT::Instance()) {
        // OnShow() can run again for a panel already listed; erasing first keeps it there once and
        // moves it to the end, the topmost place.
        std::erase(pView->m_lstPanelz, this);
        pView->m_lstPanelz.push_back(this);
        pView->Show();
    }
    RequestModelSetActive(true);
    // The first line appears at once, as the timer brings one only after its interval.
    NextLine();
    Every(kSecondsOfLine, [this] { NextLine(); });
}
void UI_FrameWork_NpcStanding::OnHide() {
    // The figure goes before the panel beneath is shown again; the other way round, this call
    // would remove that panel's figure.
    RequestModelSetActive(false);
    auto* pView = UI_NPC_RTT::Instance();
    if (!pView) return;
    std::erase_if(pView->m_lstPanelz, [this](auto& pPanel) { return !pPanel || pPanel == this; });
    if (pView->m_lstPanelz.empty())
        pView->Hide();
    else
        pView->m_lstPanelz.back()->OnShow(); // a screen under this one
}
void UI_FrameWork_NpcStanding::NextLine() {
    constexpr int32_t kLines = 7;
    // The cast cuts 6.9 down to 6, and the remainder turns a roll of exactly 7 into 0, so the
    // index stays within 0 to 6. The same line may come twice in a row.
    m_nGuideMsgIdx = int32_t(Dice::Show().RollFloat(0, kLines)) % kLines;
    RefreshUI(true);
}
void UI_FrameWork_NpcStanding::UpdateView_Main() {
    auto* pLines = Sheet<After_GuideChatz>().Find(m_nInfozIdx);
    // Where the guide has no line at this index, the previous text stays.
    if (auto pLine = pLines ? pLines->_data.get(m_nGuideMsgIdx) : nullptr)
        SetTexts({{lbl_GuideChat, pLine->nGuideChatIdx}});
}
}
