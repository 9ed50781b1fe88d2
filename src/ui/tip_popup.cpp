#include "tip_popup.h"
#include "app/messages/windows.h"

namespace KVR7 {
WINDOW(UI_Tip_Popup)

void UI_Tip_Popup::SetPopup(const Wording& title, const Wording& context) {
    if (CheckInstance()) OpenTipPopup(title.str(), context.str());
}
void UI_Tip_Popup::OpenTipPopup(std::string szTheTitle, std::string szTheContext) {
    Post<_Msg4Client_UI_Tip_Popup>([&](auto& msg) { msg.szTitle = szTheTitle, msg.szContext = szTheContext; });
}

// The text hangs from its holder's origin, and the holder shows what lies below that.
void UI_Tip_Popup::InitSetting() {
    auto& holder = trn_UIScrollText->GetGameObject();
    const Rect view = holder.GetInChildren<UIBoxCollider>(true).at(0)->GetGameObject().Get<UIWidget>()->Area();
    auto& panel = *holder.Get<UIPanel>();
    panel.clipping = Clipping::SoftClip;
    panel.baseClipRegion = vec4(0, kMargin - view.height / 2, view.width, view.height);
    lbl_Tip_Text_01->pivot = Pivot::Top;
    lbl_Tip_Text_01->overflowMethod = Overflow::Height;
    holder.Add<UIScrollText>();
}
void UI_Tip_Popup::FrameWorkInit() {
    m_pFrameWork_Button_TypeD->Set(1000022, [this] { Hide(); });
}
void UI_Tip_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Tip_Popup>(pThePacket)) {
        m_szTitle = p->szTitle, m_szContext = p->szContext;
        Show();
    }
}
void UI_Tip_Popup::UpdateView_Main() {
    SetTitle(m_szTitle);
    SetLabelText(lbl_Tip_Text_01, m_szContext);
    trn_UIScrollText->GetGameObject().Get<UIScrollText>()->CheckScroll(true, kMargin, kMargin);
}
}
