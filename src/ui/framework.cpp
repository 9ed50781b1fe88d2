/*
 * Drives the small widgets that windows are built from: buttons, titles, page buttons and the
 * notice mark. Setters store the state and then bring labels, textures and buttons in line with
 * it. Taps go to a callback; a page turn without one redraws the owner instead. The notice mark is
 * either told its icon or works it out from its type when a check message comes.
 */
#include "framework.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/scenes.h"
#include "app/messages/windows.h"

namespace KVR7 {
WINDOW(UI_FrameWork_Button)
WINDOW(UI_FrameWork_Close)
WINDOW(UI_FrameWork_Tip)
WINDOW(UI_FrameWork_Title)
WINDOW(UI_FrameWork_PopupTitle)
WINDOW(UI_FrameWork_PopupBack)
WINDOW(UI_FrameWork_PageButton)
WINDOW(UI_Common_Notice)

// -- The button

void UI_FrameWork_Button::InitSetting() {
    SetButtonColor();
    SetEnabled(false);
    SetSelected(false);
    SetPrice("");
    SetAbledTexture("");
    SetBackTexture("");
}

// Takes colour, disabled colour and sprite from the parent widget that marks the button's place.
// Without such a widget the button keeps its own look.
void UI_FrameWork_Button::SetButtonColor() {
    auto* pPlace = GetTransform().Parent()->GetGameObject().Get<UIWidget>();
    if (!pPlace) return;
    for (auto* pWidget : GetGameObject().GetInChildren<UIWidget>(true)) {
        auto& object = pWidget->GetGameObject();
        // The part of the name before the first underscore decides: btn_Close gives btn and is
        // coloured, lbl_Price gives lbl and is passed over.
        const std::string szKind = ToLower(Split(object.name, '_')[0]);
        if (szKind != "clr" && szKind != "btn") continue;
        pWidget->color = Color(vec3(*pPlace->color), pWidget->Alpha());
        if (auto* pButton = object.Get<UIButton>()) {
            pButton->defaultColor = pWidget->color;
            pButton->disabledColor = pPlace->szButtonDisabledColor;
        }
    }
    if (auto* pLook = dynamic_cast<UISprite*>(pPlace)) {
        SetSprite(btn_FrameWork_Button->GetGameObject().Get<UISprite>(), pLook->spriteName);
        // The place gives its sprite away so that it is not drawn twice. A second call would find
        // the name empty, so this belongs in InitSetting alone.
        pLook->spriteName = "";
    }
}

void UI_FrameWork_Button::Set(Wording label, Dele_VoidCallback callback) {
    SetButtonLabel(std::move(label));
    SetCallBack(std::move(callback));
    SetEnabled(true);
}
void UI_FrameWork_Button::SetButtonLabel(Wording label) {
    m_label = std::move(label);
    UpdateView_Main();
}
void UI_FrameWork_Button::SetPrice(std::string_view szTheIcon, int64_t nPrice, int64_t nOwned) {
    m_bHasPrice = !szTheIcon.empty();
    SetTexture(txr_Price, szTheIcon);
    SetLabelText(lbl_Price, m_bHasPrice ? Price(nPrice, nOwned) : "");
    if (m_bHasPrice && txr_Price && lbl_Price) { // the coin stands right before its number, however long that is
        constexpr int kCoin = 28, kGap = 6;
        // For a printed width of 80, nEnd is -40 - 6 = -46, and the coin reaches from -74 to -46,
        // measured from the label's middle.
        const int nEnd = -int(lbl_Price->PrintedSize().x / 2) - kGap;
        txr_Price->leftAnchor = Anchor{&lbl_Price->GetTransform(), 0.5f, nEnd - kCoin};
        txr_Price->rightAnchor = Anchor{&lbl_Price->GetTransform(), 0.5f, nEnd};
    }
    UpdateView_Main();
}
void UI_FrameWork_Button::SetEnabled(bool bTheValue) {
    m_bEnabled = bTheValue;
    SetButtonEnable(btn_FrameWork_Button, trn_FrameWork_Button_Abled, bTheValue);
    // Both labels are dimmed, whichever holds the text now, so the alpha is still right when a
    // price moves the text to the other.
    for (UILabel* pLabel : {lbl_FrameWork_Button_Text.get(), lbl_Price_Text.get()})
        if (pLabel) pLabel->SetAlpha(bTheValue ? 1 : 0.55f);
}
void UI_FrameWork_Button::SetObstacle(std::string szTheText) {
    m_szObstacle = std::move(szTheText);
    SetEnabled(m_szObstacle.empty());
    // UpdateView_Main shows an obstacle only on a button without a price. Lifting the obstacle
    // does not bring the price back; that takes another SetPrice.
    if (!m_szObstacle.empty()) SetPrice("");
    UpdateView_Main();
}
void UI_FrameWork_Button::SetQuiet(bool bTheValue) {
    SetSprite(btn_FrameWork_Button->GetGameObject().Get<UISprite>(), bTheValue ? "button_quiet" : "button");
}
void UI_FrameWork_Button::UpdateView_Main() {
    const auto szLabel = m_szObstacle.empty() ? m_label.str() : m_szObstacle;
    SetLabelText(lbl_FrameWork_Button_Text, m_bHasPrice ? "" : szLabel);
    SetLabelText(lbl_Price_Text, m_bHasPrice ? m_label.str() : "");
}

// -- Close, tip, title

void UI_FrameWork_Close::InitSetting() {
    SetCallBack([this] { m_pOwner->Hide(); });
    if (auto* pLook = GetTransform().Parent()->GetGameObject().Get<UISprite>())
        pLook->spriteName = ""; // it has its own
}
void UI_FrameWork_Close::SetCallBack(Dele_VoidCallback callback) {
    SetButtonEvent(btn_Close, std::move(callback));
    SetEnabled(true);
}

void UI_FrameWork_Tip::Set(int32_t nTheTitleIdx, int32_t nTheTextIdx) {
    // Only the numbers are captured. The texts are looked up at the tap, in the language of that
    // moment.
    SetCallBack([=] {
        Post<_Msg4Client_UI_Tip_Popup>([&](auto& msg) {
            msg.szTitle = Lang(nTheTitleIdx);
            msg.szContext = Lang(nTheTextIdx);
        });
    });
}
void UI_FrameWork_Tip::SetCallBack(Dele_VoidCallback callback) {
    SetButtonEvent(btn_Tip, std::move(callback));
    SetEnabled(true);
}

void UI_FrameWork_PopupTitle::SetTitle(Wording title) {
    m_title = std::move(title);
    UpdateView_Main();
}

// -- Pages

void UI_FrameWork_PageButton::InitSetting() {
    SetButtonEvent(btn_PageUp, [this] { SetNowPage(nNowPage - 1, true); });
    SetButtonEvent(btn_PageDown, [this] { SetNowPage(nNowPage + 1, true); });
}
void UI_FrameWork_PageButton::OnShow() {
    // The callback runs on showing too, not just on a turn; UI_RankingPages relies on this to ask
    // for its page.
    if (m_deleCallback) m_deleCallback(nNowPage);
}
void UI_FrameWork_PageButton::SetPageInfo(int32_t nItemsPerPage, int32_t nItemCnt, bool bRefresh) {
    // Rounds up: 21 items at 10 a page give 30 / 10 = 3 pages, 20 give 2. A page size of 0 gives
    // none instead of dividing by it.
    nMaxPage = nItemsPerPage > 0 ? (nItemCnt + nItemsPerPage - 1) / nItemsPerPage : 0;
    SetNowPage(bRefresh ? 0 : nNowPage, bRefresh);
}
void UI_FrameWork_PageButton::SetPageInfo(int32_t nCurrentPage, bool bNextEnabled) {
    // Page 2 with more to come gives 4, and 3 < 4 leaves the way down open. With nothing more it
    // gives 3, and the button goes off.
    nMaxPage = nCurrentPage + 1 + bNextEnabled;
    SetNowPage(nCurrentPage, false);
}
void UI_FrameWork_PageButton::SetNowPage(int32_t nPage, bool bRefresh) {
    // A list that has shrunk lands on its new last page. The inner max keeps the upper bound at 0
    // for an empty list, since clamp needs bounds in order.
    nNowPage = std::clamp(nPage, 0, std::max(nMaxPage - 1, 0));
    RefreshUI();
    // Fill depends on this return: it runs while the owner draws, and telling the owner from there
    // would start the drawing over again.
    if (!bRefresh) return;
    if (m_deleCallback)
        m_deleCallback(nNowPage);
    else if (m_pOwner)
        m_pOwner->RefreshUI(true);
}
void UI_FrameWork_PageButton::UpdateView_Main() {
    SetLabelText(lbl_PageButton_PageNumber, nNowPage + 1);
    SetButtonEnable(btn_PageUp, trn_PageUp_Abled, nNowPage > 0);
    SetButtonEnable(btn_PageDown, trn_PageDown_Abled, nNowPage + 1 < nMaxPage);
}

// -- The mark

void UI_Common_Notice::SetNoticeIcon(int32_t nTheIconType) {
    constexpr const char* kIcons[] = {"Notice_Dot", "QuestionMark", "Exclamation"};
    if (!m_bIsReady) return;
    // Set before SetViewState, which reads it to decide whether the mark may be seen.
    m_nIconType = nTheIconType;
    SetViewState(true);
    if (m_bIsShow) SetTexture(txr_Notice, kIcons[m_nIconType - DOT]);
}
void UI_Common_Notice::SetViewState(bool bTheValue) {
    UI_Base::SetViewState(bTheValue && m_nIconType >= DOT && m_nIconType <= EXCLAMATION);
}

void UI_Common_Notice::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_CheckNotice>(pThePacket) && m_nUINotiType != -1) CheckNotiMain();
}
void UI_Common_Notice::CheckNotiMain() {
    // m_nUINotiType is an index into this list, so a key put in the middle would shift the numbers
    // of those behind it.
    const std::string_view keys[] = {
        UINOTI::EVENT,           UINOTI::FLEET,     UINOTI::FLEET_SUPPLY,    UINOTI::FLEET_SUPPLY_VIP,
        UINOTI::POSTBOX,         UINOTI::QUEST,     UINOTI::QUEST_COMMANDER, UINOTI::QUEST_HEADQUARTERS,
        UINOTI::QUEST_OFFICER,   UINOTI::QUEST_PUB, UINOTI::QUEST_PUBMASTER, UINOTI::QUEST_PUBOFFICER,
        UINOTI::QUEST_PUBSINGER, UINOTI::RVR};
    if (m_nUINotiType < -1 || m_nUINotiType >= std::ssize(keys))
        DebugEx::LogError("Err~~~!!! CheckNotiMain : {0}", m_nUINotiType);
    if (m_nUINotiType < 0 || m_nUINotiType >= std::ssize(keys)) return SetNoticeIcon(NONE);
    const auto szKey = keys[m_nUINotiType];
    // A quest key that has nothing to report still gets the question mark; other keys get no icon.
    SetNoticeIcon(K7DAziMgr::CheckUINoti(szKey) ? DOT : szKey.starts_with(UINOTI::QUEST) ? QUESTION : NONE);
}
}
