/*
 * Covers the screen with a picture, a spinner and a tip while something loads. Initialize shows it
 * for the first time; each Show that goes through sets the gauge to zero, picks a tip and has it
 * changed at intervals.
 */
#include "fade_screen.h"
#include "core/dice.h"
#include "tables/guides.h"
#include "tables/infoz_mgr.h"

namespace KVR7 {
WINDOW(UI_Common_FadeScreen)

Routine UI_Common_FadeScreen::Initialize() {
    co_await UI_Base::Initialize();
    m_pLoading_Spinner->SetTargetIdx(1);
    Show();
}

void UI_Common_FadeScreen::Show(bool bTheShowTip, bool bIsViewLobbyRTT) {
    if (!m_bIsReady) return;
    UI_Base::Show(bIsViewLobbyRTT);
    SetActive(txr_BackGround, bTheShowTip);
    for (auto* pPlace : {m_pLoading_Spinner.pref(), m_pLoading_Tip.pref()}) {
        DoFx(&pPlace->GetTransform());
        SetActive(pPlace, bTheShowTip);
    }
    // Zero also resets the count of notices, so the next step begins with the first one.
    m_pLoading_Tip->SetProgress_Gauge(0);
    ChangeText();
    Every(
        2, [this] { ChangeText(); }, "ChangeText");
}

void UI_Common_FadeScreen::ShowAnyOf(int32_t nImages) {
    // With 5 images the bounds are 0 and 4, and a 4 becomes Loading_Img_04.
    ChangeFadeImage(Dice::Show().Roll(0, nImages - 1));
    Show();
}

void UI_Common_FadeScreen::ChangeFadeImage(std::string szTheImageName) {
    if (szTheImageName.empty() || szTheImageName == "-") {
        DebugEx::LogError("ERR~~!! ChangeFadeImage szTheImageName : {0}", szTheImageName);
        szTheImageName = "BlackTile";
    }
    SetTexture(txr_BackGround, szTheImageName);
}

void UI_Common_FadeScreen::ChangeText() {
    std::vector<std::string> tips;
    // Tips without a text are logged and left out; if none remains, the old tip stays.
    for (auto* pTip : Sheet<TipInfo>())
        if (auto szText = Lang(pTip->nStringInfozIdx); szText.empty())
            DebugEx::LogWarning("Log Err Loading Tip [{0}]", pTip->nStringInfozIdx);
        else
            tips.push_back(std::move(szText));
    if (!tips.empty()) m_pLoading_Tip->SetTipText(tips[Dice::Show().Roll(0, int32_t(tips.size()) - 1)]);
}
}
