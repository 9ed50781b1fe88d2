/*
 * Tells the player that the connection is over, and ends the game once the window is closed.
 * SetPopup only posts a message; DoMsg keeps it and shows the window, and UpdateView_Main chooses
 * the texts by its kind. The kept message is also what the button's callback and OnHide depend on.
 */
#include "disconnect_popup.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/gear.h"

namespace KVR7 {
WINDOW(UI_Disconnect_Popup)

void UI_Disconnect_Popup::SetPopup(int32_t nTheTitleIdx, int32_t nTheContextIdx, ENUM_VACATION_TYPE nType,
                                   Dele_VoidCallback deleTheCallback_Apply) {
    if (!CheckInstance()) return;
    Post<_Msg4Client_UI_Disconnect_Popup>([&](auto& msg) {
        msg.deleTheCallback_Apply = std::move(deleTheCallback_Apply);
        msg.m_Vacation_Type = nType;
        msg.m_nTempTitle = nTheTitleIdx;
        msg.m_nTempContext = nTheContextIdx;
    });
}

void UI_Disconnect_Popup::FrameWorkInit() {
    m_pFrameWork_Button_TypeD->Set(Say::AllRight, [this] {
        // The caller's callback runs before Hide, so it is done before OnHide sets the quit flag.
        if (m_pMessage && m_pMessage->deleTheCallback_Apply) m_pMessage->deleTheCallback_Apply();
        Hide();
    });
}

void UI_Disconnect_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Disconnect_Popup>(pThePacket)) {
        m_pMessage = Keep(*p);
        Show();
    }
}

void UI_Disconnect_Popup::UpdateView_Main() {
    auto say = [this](int32_t nTitle, int32_t nDescription, int32_t nInfo) {
        SetTitle(nTitle);
        SetTexts({{lbl_Disconnect_Description, nDescription}, {lbl_Disconnect_Info, nInfo}});
    };
    if (!m_pMessage) return say(Say::QuestionTitle, -1, -1);
    switch (m_pMessage->m_Vacation_Type) {
    case ENUM_VACATION_TYPE::VACATION_TYPE_DOUBLE_LOGIN:
        return say(Say::TwoOfYou, Say::OpenedOnAnotherDevice, Say::ThisOneClosesNow);
    case ENUM_VACATION_TYPE::VACATION_TYPE_SERVER_NOT_OPEN: return say(Say::LampsOut, Say::LampHouseClosed, -1);
    // The caller's title fills the description and his context the info line; the heading stays
    // the general one.
    default: return say(Say::QuestionTitle, m_pMessage->m_nTempTitle, m_pMessage->m_nTempContext);
    }
}

void UI_Disconnect_Popup::OnHide() {
    // A hide before the first message does not end the game.
    if (m_pMessage) GetWorld().quit = true;
}
}
