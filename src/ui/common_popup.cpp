/*
 * Shows one message box at a time, fed by posted messages. The static functions fill in a message,
 * DoMsg keeps it and shows the box, UpdateView_Main draws it, and Answer runs the callback that
 * belongs to the button. Which callbacks and captions are set decides how many buttons there are,
 * what the back key does and whether the message returns after being covered. The functions at the
 * end send a player who is short of money to the store, or to an offer in the lobby.
 */
#include "common_popup.h"
#include "app/messages/contents.h"
#include "app/value_mgr.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "engine/platform/window.h"
#include "service/settings.h"
#include "tables/guides.h"
#include "tables/infoz_mgr.h"
#include "tables/settings.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/town.h"
#include "ui_mgr.h"

namespace KVR7 {
WINDOW(UI_Common_Popup)

void UI_Common_Popup::SetPopup(const Wording& title, const Wording& context, Dele_VoidCallback deleTheCallback_Apply,
                               Dele_VoidCallback deleTheCallback_Cancel, bool bIsQuit) {
    // Without an instance the request is dropped, and neither callback will run.
    if (!CheckInstance()) return;
    Post<_Msg4Client_UI_Common_Popup>([&](auto& msg) {
        msg.szTitle = title.str();
        msg.szContext = context.str();
        // The usual question about quitting is known by its text, so its callers need not pass
        // bIsQuit.
        msg.bIsQuit = bIsQuit || context.nStringIdx == kQuitQuestion;
        msg.deleCallback_Apply = std::move(deleTheCallback_Apply);
        msg.deleCallback_Cancel = std::move(deleTheCallback_Cancel);
    });
}
void UI_Common_Popup::Refuse(const Wording& context) {
    PlaySound("UI_Refuse");
    Tell(context);
}
// The caption of the first choice does more than label a button: a message with szApply set must
// be answered and gives the back key the first answer. It should therefore not be empty.
void UI_Common_Popup::Choose(const Wording& context, Choice first, Choice second) {
    if (!CheckInstance()) return;
    Post<_Msg4Client_UI_Common_Popup>([&](auto& msg) {
        msg.szTitle = Lang(kUsualTitle);
        msg.szContext = context.str();
        msg.szApply = first.caption.str();
        msg.szCancel = second.caption.str();
        msg.deleCallback_Apply = std::move(first.act);
        msg.deleCallback_Cancel = std::move(second.act);
    });
}
void UI_Common_Popup::SetErrorPopup(ERRCODE nTheERRCODE, Dele_VoidCallback deleTheCallback_Apply,
                                    Dele_VoidCallback deleTheCallback_Cancel) {
    // Success shows nothing and runs neither callback, so a caller cannot rely on them to go on.
    if (nTheERRCODE == ERRCODE::SUCCESS) return;
    PlaySound("UI_Refuse");
    Sheet<After_ReturnValueInfoz> sheet;
    auto* pRow = sheet.Find(Format("{0}", Int(nTheERRCODE)));
    if (!pRow) pRow = sheet.Find(Format("{0}", Int(ERRCODE::FAIL))); // an empty box would tell nothing
    // A title of -1 in the row stands for the usual one. If even the row for FAIL is absent, the
    // box still opens, with the usual title and -1 for its text.
    SetPopup(pRow && pRow->nTitleIdx != -1 ? pRow->nTitleIdx : Say::PopupTitle, pRow ? pRow->nDescIdx : -1,
             std::move(deleTheCallback_Apply), std::move(deleTheCallback_Cancel));
}
// Runs the cancel callback if a message is waiting, so it is more than closing the window.
void UI_Common_Popup::SetHide() {
    if (Instance()) Instance()->Answer(false);
}

void UI_Common_Popup::FrameWorkInit() {
    m_pFrameWork_Button_TypeD_Apply->Set(Say::OK, [this] { Answer(true); });
    m_pFrameWork_Button_TypeD_Cancel->Set(Say::Cancel, [this] { Answer(false); });
    // The single button answers false, which is why a notice has its action in the cancel
    // callback.
    m_pFrameWork_Button_TypeD_Confirm->Set(Say::AllRight, [this] { Answer(false); });
    SetButtonEvent(btn_Common_MoreGame, [this] { OpenUrl(GetWorld().Service<ServiceSettings>()->moreGamesAddress); });
}

// True for a choice, and for a notice whose one button does something. A plain Tell has no
// callbacks and gives false, and so does a question from SetPopup with something to apply.
static bool MustBeAnswered(const _Msg4Client_UI_Common_Popup& msg) {
    return !msg.szApply.empty() || (!msg.deleCallback_Apply && msg.deleCallback_Cancel);
}

void UI_Common_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Common_Popup>(pThePacket)) {
        // Sets the current notice aside for later. Only one is held, and the first one stays. The
        // same text again just replaces the message, or the notice would come back after its own
        // answer.
        if (m_pMessage && MustBeAnswered(*m_pMessage) && !m_pCovered && m_pMessage->szContext != p->szContext)
            m_pCovered = m_pMessage;
        m_pMessage = Keep(*p);
        Show();
    }
}

void UI_Common_Popup::UpdateView_Main() {
    if (!m_pMessage) return;
    SetTitle(m_pMessage->szTitle);
    SetLabelText(lbl_ContextBar_Text, m_pMessage->szContext);
    // The apply callback alone decides between two buttons and one; a cancel callback without it
    // still gives one.
    const bool bAsks = bool(m_pMessage->deleCallback_Apply);
    m_pFrameWork_Button_TypeD_Apply->SetViewState(bAsks);
    m_pFrameWork_Button_TypeD_Cancel->SetViewState(bAsks);
    m_pFrameWork_Button_TypeD_Confirm->SetViewState(!bAsks);
    auto caption = [](const std::string& szOwn, int32_t nUsual) { return szOwn.empty() ? Wording(nUsual) : szOwn; };
    // Set anew each time, because the buttons may still carry the captions of an earlier choice.
    m_pFrameWork_Button_TypeD_Apply->SetButtonLabel(caption(m_pMessage->szApply, Say::OK));
    m_pFrameWork_Button_TypeD_Cancel->SetButtonLabel(caption(m_pMessage->szCancel, Say::Cancel));
    auto* pSettings = GetWorld().Service<ServiceSettings>();
    SetActive(trn_Common_MoreGame, m_pMessage->bIsQuit && pSettings && !pSettings->moreGamesAddress.empty());
    SetTexts({{lbl_Common_MoreGame, Say::MoreGames}});
}

void UI_Common_Popup::OnHide() {
    // Posting leads back to DoMsg, which shows the box again. The exchange clears the member
    // first, so the notice returns once and not at every later hide.
    if (m_pCovered) Bus().Post(std::exchange(m_pCovered, nullptr));
}

// The message is taken out and the box hidden before the callback runs, since a callback may open
// the next message and a later Hide would close that one. The local pointer keeps the callback
// alive meanwhile. A second call finds no message and runs nothing.
void UI_Common_Popup::Answer(bool bIsApply) {
    auto pMessage = std::exchange(m_pMessage, nullptr);
    Hide();
    if (!pMessage) return;
    if (auto& callback = bIsApply ? pMessage->deleCallback_Apply : pMessage->deleCallback_Cancel) callback();
}

// A notice whose only button quits or tries again must not leave the player on a dead screen, nor may a choice.
void UI_Common_Popup::OnBackKey() {
    // A choice takes its first answer, and a notice acts as if its button were pressed. An
    // ordinary question is only hidden, and neither of its callbacks runs.
    if (m_pMessage && !m_pMessage->szApply.empty())
        Answer(true);
    else if (m_pMessage && !m_pMessage->deleCallback_Apply)
        Answer(false);
    else
        Hide();
}

// Each currency has its own count, raised before the test. Up to the third time the message always
// comes and no dice are rolled. From the fourth on chance decides: a roll of 0.3 opens the store,
// 0.7 gives the message.
void TellShortage(Currency currency, int32_t nTheTextIdx) {
    auto& values = *_gValueMgr::Instance();
    const int32_t nTimes = ++(currency == Currency::GHEM ? values.m_nNeedGhemCnt : values.m_nNeedCashCnt);
    if (nTimes >= 4 && Dice::Show().RollFloat(0, 1) < 0.5f) return OpenStore(currency, true);
    UI_Common_Popup::Refuse(nTheTextIdx);
}
void OpenStore(Currency currency, bool bIsNotMuch) {
    OpenPopup(currency == Currency::GHEM ? "UI_Ghem_Popup" : "UI_Cash_Popup", {.bOption = bIsNotMuch});
}
void OfferInLobby(int32_t nTheGuidePopupInfoIdx) {
    if (!Sheet<GuidePopupInfo>().Find(nTheGuidePopupInfoIdx)) return UI_Common_Popup::Refuse(Say::SomethingIsMissing);
    // Handed to the loader instead of being called here, so it captures the index by value.
    auto offer = [=] {
        Post<_Msg4Client_UI_Sales_Popup_Open>([&](auto& msg) { msg.nGuidePopupInfoIdx = nTheGuidePopupInfoIdx; });
    };
    _UIMgr::LoadLobbyPopup("UI_Sales_Popup", offer, false); // it shows itself, if there is something to offer
}
}
