/*
 * Asks the player to accept the terms before the game goes on. The ticks live in m_bIsCheckBox; a
 * tap flips one and refreshes the view. Either button ends in Agree, which opens the next popup
 * and closes this one, but only the plain one tests the ticks.
 */
#include "condition_popup.h"
#include "app/device.h"
#include "common_popup.h"
#include "engine/platform/window.h"
#include "service/settings.h"
#include "texts/account.h"

namespace KVR7 {
WINDOW(UI_Condition_Popup)

void UI_Condition_Popup::InitSetting() {
    const std::string szPolicy = GetWorld().Service<ServiceSettings>()->policyAddress;
    // Titles and texts alternate in the numbering, hence the step of two: link 1 shows TermsOfUse
    // + 2 and TermsOfUseText + 2. With an address set, every link opens that same page.
    for (int32_t i = 0; i < std::ssize(m_lstLinkz); ++i) // without a publisher's page, our own few words
        SetButtonEvent(m_lstLinkz[i], [szPolicy, i] {
            if (szPolicy.empty())
                UI_Common_Popup::SetPopup(Say::TermsOfUse + 2 * i, Say::TermsOfUseText + 2 * i);
            else
                OpenUrl(szPolicy);
        });
    for (size_t i = 0; i < m_lstCheckz.size(); ++i)
        SetButtonEvent(m_lstCheckz[i], [this, i] {
            m_bIsCheckBox[i] = !m_bIsCheckBox[i];
            RefreshUI();
        });
    SetActive(trn_Condition_Context_03, false);
}

void UI_Condition_Popup::FrameWorkInit() {
    SetTitle(Say::BeforeWeStart);
    m_pFrameWork_Button_TypeD_Apply_All->Set(Say::AgreeToAll, [this] { Restart("Do_Apply_All", Do_Apply_All()); });
    m_pFrameWork_Button_TypeD_Apply->Set(Say::Agree, [this] {
        // Only the first two ticks are required; the third never holds the player back.
        if (m_bIsCheckBox[0] && m_bIsCheckBox[1])
            Agree();
        else
            UI_Common_Popup::SetPopup(Say::OneMoreThing, Say::TwoTicksNeeded);
    });
}

void UI_Condition_Popup::UpdateView_Main() {
    for (int32_t i = 0; i < 3; ++i) {
        SetLabelText(m_lstTextz[i], Lang(Say::IAgreeToTerms + i));
        SetActive(m_lstMarkz[i], m_bIsCheckBox[i]);
    }
}

// Sets every tick, the third included, and lets two frames pass so that the ticks can be seen
// before the window closes.
Routine UI_Condition_Popup::Do_Apply_All() {
    m_bIsCheckBox.fill(true);
    RefreshUI();
    co_await NextFrame();
    co_await NextFrame();
    Agree();
}

void UI_Condition_Popup::Agree() {
    OpenPopup("UI_Save_Notice_Popup");
    Hide();
}
}
