/*
 * Posts a title and a text on the bus and shows the popup when its own DoMsg receives them, so
 * that a caller of OpenTipPopup needs no window in hand.
 */
#include "tip_popup.h"
#include "app/messages/windows.h"
#include "scroll_text.h"
#include "texts/common.h"

namespace KVR7 {
WINDOW(UI_Tip_Popup)

void UI_Tip_Popup::SetPopup(const Wording& title, const Wording& context) {
    if (CheckInstance()) OpenTipPopup(title.str(), context.str());
}
void UI_Tip_Popup::OpenTipPopup(std::string szTheTitle, std::string szTheContext) {
    Post<_Msg4Client_UI_Tip_Popup>([&](auto& msg) {
        msg.szTitle = szTheTitle;
        msg.szContext = szTheContext;
    });
}

void UI_Tip_Popup::FrameWorkInit() {
    m_pFrameWork_Button_TypeD->Set(Say::OK, [this] { Hide(); });
}
void UI_Tip_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Tip_Popup>(pThePacket)) {
        // Both must be kept before Show: UpdateView_Main reads them from here, also at any later
        // redraw.
        m_szTitle = p->szTitle;
        m_szContext = p->szContext;
        Show();
    }
}
void UI_Tip_Popup::UpdateView_Main() {
    SetTitle(m_szTitle);
    SetLabelText(lbl_Tip_Text_01, m_szContext);
    CheckScrollText(trn_UIScrollText, true);
}
}
