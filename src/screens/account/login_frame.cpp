// The title, and the road from it to the battle: signing in, on the first run terms and story, then the choice of a
// hero. The screens on it hand over to each other by messages.
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/dice.h"
#include "heroes.h"
#include "login_form.h"
#include "platform/login_mgr.h"
#include "records/account_messages.h"
#include "service/request.h"
#include "tables/global_value.h"
#include "texts/account.h"
#include "texts/common.h"
#include "ui/common_popup.h"
#include "ui/safe_area.h"

namespace KVR7 {

// The button and the field's submit lead to the same handler. The login part stays hidden until
// SetStep opens it.
void UI_BaseLoginForm::InitSetting() {
    SetButtonEvent(btn_Login, [this] { OnClick_Btn_Login(); });
    Field().SetLabel(lbl_Login_Text);
    SetInputSubmit(&Field(), [this] { OnClick_Btn_Login(); });
    SetActive(trn_Login_Button, false);
}
void UI_BaseLoginForm::SetStep(LoginStep nStep) {
    // Stores the new step and compares it in one go.
    const bool bIsID = (m_nLoginStep = nStep) == LoginStep::Login;
    Field().inputType = bIsID ? InputType::Password : InputType::Standard; // it opens the save
    Field().Set(bIsID ? _MsgMgr::Instance()->m_szUserID : "");
    SetActive(trn_Login_Button, true);
    // Needed at each step, because OnClick_Btn_Login switches the button off once it has sent
    // something.
    SetActive(btn_Login, true);
    m_bNeedRefresh = true;
}
void UI_BaseLoginForm::OnClick_Btn_Login() {
    // The text is copied before anything is sent. A refused name returns early and leaves the
    // button on, so the player can correct it at once.
    const std::string szText = Field().Value();
    if (m_nLoginStep == LoginStep::None) return;
    if (m_nLoginStep == LoginStep::Login)
        LogIn(szText);
    else if (const int32_t nRefusal = NameRefusal(szText, false))
        return UI_Common_Popup::Refuse(nRefusal);
    else
        _MsgMgr::ReqNickNameCheck(szText);
    // Off while the answer is awaited, so that a second tap sends nothing twice; the next SetStep
    // turns it on again.
    SetActive(btn_Login, false);
}
void UI_BaseLoginForm::UpdateView_Main() {
    // Both texts are found by adding the step, 0 to 2, so the three texts of each group must stand
    // in the order of LoginStep.
    SetTexts({{lbl_Login_State, Say::LightingTheLantern + int32_t(m_nLoginStep)},
              {lbl_Login, Say::StartButton + int32_t(m_nLoginStep)}});
}

// Signs in by itself, a second after the title has come up.
class UI_Account_Login : public UI_BaseLoginForm {
    BOUND(UIButton, btn_Login_Google, btn_Login_Guest);

    Routine Initialize() override {
        co_await UI_Base::Initialize();
        SetButtonEvent(btn_Login_Google, [] { _LoginMgr::Instance()->LoginStart_Google_Apple(false); });
        SetButtonEvent(btn_Login_Guest, [] { _LoginMgr::Instance()->Login_Guest(); });
        co_await Seconds(1);
        // The frame around this panel drops messages until it is ready, so an answer to an earlier
        // sign-in could be lost.
        co_await Until([this] { return m_pOwner && m_pOwner->m_bIsReady; }); // however slow the machine is
        if (_gValueMgr::Instance()->m_bServerSelectView) co_return;          // he has typed his id meanwhile
        SetActive(trn_Login_Button, false);
        _gValueMgr::Instance()->m_nLoginType = ENUM_LOGIN_TYPE::GOOGLE;
        // Only a stored guest signs in as one; any other stored value takes the other way in.
        if (_LoginMgr::StoredAutoCheck() == _LoginMgr::kGuest)
            _LoginMgr::Instance()->Login_Guest();
        else
            _LoginMgr::Instance()->LoginStart_Google_Apple(false);
    }
    void OnClick_Btn_Login() override {
        int32_t nLetters = 0;
        for (std::string_view rest = Field().Value(); !rest.empty(); TakeChar(rest)) ++nLetters;
        // Refused before the base runs, so the button stays on and the player can go on typing.
        if (nLetters < GlobalValue::nMinLoginKeyLen) return UI_Common_Popup::Refuse(Say::ALittleLongerPlease);
        UI_BaseLoginForm::OnClick_Btn_Login();
    }
    void LogIn(const std::string& szUserID) override { _LoginMgr::EnterGame(szUserID); }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_Show_UI_AccountLogin>(pThePacket)) SetStep(LoginStep::Login);
    }
};
WINDOW(UI_Account_Login)

// The stage of a player who is signed in. Each of its screens comes when a message calls it.
class UI_Server_Select : public UI_Base {
    POPUPS(m_pCharacter_Select, m_pCharacter_Create, m_pIntro_Scene);
    // An entry may be null while its popup is not there yet, which is why OnShow checks each one.
    std::array<UI_Base*, 3> Screens() const { return {m_pIntro_Scene, m_pCharacter_Select, m_pCharacter_Create}; }

    Routine Initialize() override {
        co_await UI_Base::Initialize();
        // Held back until all three screens have been waited for, so whoever waits for this panel
        // to be ready waits for them too.
        m_bIsReady = false;
        for (size_t i = 0; i < Screens().size(); ++i) co_await WaitFor(Screens()[i]);
        m_bIsReady = true;
        _gValueMgr::AdInit();
    }
    void OnShow() override {
        // The stage starts empty; the message that follows brings up the screen it is meant for.
        for (auto* pScreen : Screens())
            if (pScreen) pScreen->Hide();
    }
};
WINDOW(UI_Server_Select)

class UI_Login_Frame : public UI_Base {
    BOUND(UILabel, lbl_Game_Name, lbl_Game_Motto);
    SUB(UI_Account_Login, m_pAccount_Login);
    SUB(UI_Server_Select, m_pServer_Select);

    Routine Initialize() override {
        GetGameObject().Add<UtilSafeArea>();
        co_await UI_Base::Initialize();
        auto& values = *_gValueMgr::Instance();
        // The server and the store are set before Show, so both are in place when the first panel
        // comes up.
        _MsgMgr::Connect(values.m_szServerIP, values.m_nServerPort);
        // It is enough that the patch type contains this word somewhere; all other types count as
        // GOOGLE.
        const bool bIsOneStore = values.m_szPatchType.find("OneStore") != std::string::npos;
        K7DAziMgr::pRequest()->SetStore(bIsOneStore ? STORE::ONESTORE : STORE::GOOGLE);
        Show();
        Bus().PostRefresh();
    }
    // The side follows the shared flag, so a player who is already signed in comes back to the
    // heroes and not to the login.
    void OnShow() override { ShowSide(_gValueMgr::Instance()->m_bServerSelectView); }
    // Shows one of the two panels and hides the other, so they are never up together by this call.
    void ShowSide(bool bIsSignedIn) {
        m_pAccount_Login->SetViewState(!bIsSignedIn);
        m_pServer_Select->SetViewState(bIsSignedIn);
    }
    void DoMsg(const BasePacket* pThePacket) override { // hears each message before the screens in it
        // Messages that come before the frame is ready are dropped here; the automatic sign-in
        // waits for that reason.
        if (!m_bIsReady) return;
        // The order matters: showing the frame may clear the stage of its screens, and only then
        // does the selection screen hear the same message and show itself. The other way round, it
        // could be hidden again at once.
        if (auto* p = As<_Msg4Client_UI_Character_Select>(pThePacket); p && p->bIsHaveData) Show();
        if (As<SM_K7_Req_NickNameCheck>(pThePacket)) ShowSide(true);
        if (auto* p = As<SM_K7_Req_ServerList>(pThePacket)) {
            _gValueMgr::Instance()->m_dicServerListInfoNormalz = p->serverListInfoz;
            // Set before Show, because OnShow reads the flag to pick the side; otherwise the login
            // would stay up.
            _gValueMgr::Instance()->m_bServerSelectView = true;
            Show();
        }
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Game_Name, Say::Lanternguard}, {lbl_Game_Motto, Say::GameMotto}});
    }

public:
    // The older title's noises. Nothing starts them.
    static Routine Timer_PlaySFX_SelectServer() {
        // The wait sits in the loop's step, so the first sound comes at once and each later one
        // after a newly rolled pause.
        for (;; co_await Seconds(Dice::Show().Roll(4, 7))) PlaySound("ui_warstart");
    }
    static Routine Timer_PlaySFX_SelectServer_2() {
        for (;; co_await Seconds(25)) PlaySound("tuto_exodus");
    }
};
WINDOW(UI_Login_Frame)
}
