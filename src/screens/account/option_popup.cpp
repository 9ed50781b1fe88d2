// The options. Each row acts at once; only the OK button keeps the volumes and saving by itself for the next start.
#include "app/device.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "app/option_value_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "engine/platform/window.h"
#include "platform/achievements.h"
#include "platform/login_mgr.h"
#include "records/account_messages.h"
#include "service/request.h"
#include "state/user_data.h"
#include "tables/strings.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "ui/common_popup.h"
#include "ui/roles.h"
#include "ui/widgets/inputs.h"

namespace KVR7 {

// Shows the game's options and acts on them. The table kRowz describes the rows, and
// UI_Option_Popup hands its entries to the list items by position. A list item reads and sets its
// option through OptionValueMgr, and also through the hero's data and a request where the entry
// has Read and Write. The language row opens a picker by message, and the picker closes the same
// way. The popup also holds a coupon form, links, and the step from guest to linked account.
struct OptionRow {
    const char* szKey;
    enum Kind { SWITCH, VOLUME, LANGUAGE } kind;
    int32_t nTitleIdx;
    // Of a switch that lives in the hero's save, where the rules turn it too.
    bool (*Read)(const UserData&) = nullptr;
    // Sends the new state to the hero's save. In kRowz an entry has both Read and Write or
    // neither, and without them OptionValueMgr alone holds the value.
    void (*Write)(Request&, bool) = nullptr;
};

class UI_Option_Popup_ListItem : public UI_Base {
    BOUND(Transform, trn_Option_Popup_ListItem_Switch, trn_Option_Popup_ListItem_Slider,
          trn_Option_Popup_ListItem_SliderBar);
    BOUND(UILabel, lbl_Option_Popup_ListItem_Title, lbl_Option_Popup_ListItem_Value);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_On);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Off);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Toggle);
    SUB(UI_FrameWork_Slider, m_pFrameWork_Slider);

public:
    // Given by UI_Option_Popup. Drawing waits while it is null, but the button and slider
    // callbacks use it unchecked, so it has to be set before they can run.
    const OptionRow* m_pOption = nullptr;

private:
    float m_fBackupSliderValue = 0.3f; // where a volume comes back to

    // Read comes first because the hero's save can change without this row, which would leave the
    // stored option behind. A switch read this way gives 1 or 0.
    float Value() const {
        return m_pOption->Read ? m_pOption->Read(*K7DAziMgr::pUserData())
                               : OptionValueMgr::GetOptionValue(m_pOption->szKey);
    }
    // The option is stored under its key for every kind of row, and Write adds the hero's save
    // where there is one. The limit of 0.5 turns the number into a switch state: On sends 1, which
    // is true, and Off sends 0, which is false. The refresh comes last so that the row is drawn
    // after the change.
    void SetOptionValue(float fValue) {
        OptionValueMgr::SetOptionValue(m_pOption->szKey, fValue);
        if (m_pOption->Write) m_pOption->Write(*K7DAziMgr::pRequest(), fValue > 0.5f);
        RefreshUI();
    }
    void Toggle() {
        if (m_pOption->kind == OptionRow::LANGUAGE) return Post<_Msg4Client_UI_Option_Nation_Select_Open>();
        // Kept before the change, because the backup below needs the old number. A volume of 0.8
        // goes to 0 and leaves 0.8 in the backup, and the next press brings 0.8 back. A volume
        // already at 0 when first pressed comes back at 0.3. Dragging the slider does not touch
        // the backup.
        const float fWas = Value();
        SetOptionValue(fWas > 0 ? 0 : m_fBackupSliderValue);
        // A value of 0 is not kept, or this button could no longer turn the row up again.
        if (fWas > 0) m_fBackupSliderValue = fWas;
    }
    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeC_On->Set(Say::SwitchedOn, [this] { SetOptionValue(1); });
        m_pFrameWork_Button_TypeC_Off->Set(Say::SwitchedOff, [this] { SetOptionValue(0); });
        m_pFrameWork_Button_TypeC_Toggle->Set(Say::SwitchedOn, [this] { Toggle(); });
        m_pFrameWork_Slider->SetCallback_OnChange([this](float fValue) { SetOptionValue(fValue); });
    }
    void UpdateView_Main() override {
        if (!m_pOption) return;
        const auto kind = m_pOption->kind;
        const bool bIsOn = Value() > 0, bIsLanguage = kind == OptionRow::LANGUAGE;
        SetTexts({{lbl_Option_Popup_ListItem_Title, m_pOption->nTitleIdx}});
        SetActive(trn_Option_Popup_ListItem_Switch, kind == OptionRow::SWITCH);
        // The language row borrows the slider group but leaves out the bar, and its toggle button
        // serves as the chooser.
        SetActive(trn_Option_Popup_ListItem_Slider, kind != OptionRow::SWITCH);
        SetActive(trn_Option_Popup_ListItem_SliderBar, kind == OptionRow::VOLUME);
        m_pFrameWork_Button_TypeC_On->SetSelected(bIsOn);
        m_pFrameWork_Button_TypeC_Off->SetSelected(!bIsOn);
        m_pFrameWork_Button_TypeC_Toggle->SetButtonLabel(bIsLanguage ? Say::ChooseLanguage
                                                         : bIsOn     ? Say::SwitchedOn
                                                                     : Say::SwitchedOff);
        m_pFrameWork_Slider->SetSliderValue(Value());
        auto* pLanguage =
            bIsLanguage ? Sheet<LanguageInfo>().Find(_gValueMgr::Instance()->m_nLanguageInfoIdx) : nullptr;
        SetLabelText(lbl_Option_Popup_ListItem_Value, pLanguage ? pLanguage->szImgName : Text());
    }
};
WINDOW(UI_Option_Popup_ListItem)

class UI_NationSelect_FlagIcon_ListItem : public UI_Base {
    BOUND(Transform, trn_Nation_Select);
    BOUND(UILabel, lbl_NationSelect_Name);
    BOUND(UIButton, btn_Nation_Flag);

public:
    const LanguageInfo* m_pLanguageInfo = nullptr;

private:
    void InitSetting() override {
        SetButtonEvent(btn_Nation_Flag, [this] {
            // Asks for the language file and leaves the change itself to the receiver; the picker
            // closes when _Msg4Client_Change_Lan comes.
            Post<_Msg4Client_Load_LanInfoz>([this](auto& msg) {
                msg.szLanInfozFileName = m_pLanguageInfo->szLangFileName;
                msg.nLang = m_pLanguageInfo->nIdx;
            });
        });
    }
    void UpdateView_Main() override {
        if (!m_pLanguageInfo) return;
        SetLabelText(lbl_NationSelect_Name, m_pLanguageInfo->szImgName);
        SetActive(trn_Nation_Select, InfozMgr::Instance().GetCountry() == m_pLanguageInfo->nIdx);
    }
};
WINDOW(UI_NationSelect_FlagIcon_ListItem)

class UI_Option_Nation_Select : public UI_Base {
    BOUND(UILabel, lbl_Title);
    SUB_LIST(UI_NationSelect_FlagIcon_ListItem, m_lstNationSelect_FlagIcon_ListItemz,
             "pref_NationSelect_FlagIcon_ListItem00..29");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

    void FrameWorkInit() override {
        // Pressing a flag has already sent the request, so OK just closes the picker.
        m_pFrameWork_Button_TypeD->Set(Say::OK, [] { Post<_Msg4Client_UI_Option_Nation_Select_Close>(); });
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Title, Say::Language}});
        m_lstNationSelect_FlagIcon_ListItemz.Fill(Sheet<LanguageInfo>(),
                                                  [](auto& row, auto* p) { row.m_pLanguageInfo = p; });
    }
};
WINDOW(UI_Option_Nation_Select)

class UI_Option_Popup_Coupon : public UI_Base {
    BOUND(UILabel, lbl_Coupon_Text, lbl_Option_Popup_Coupon, lbl_Coupon_Button_Text);
    BOUND(UISprite, spr_Coupon_Input);
    BOUND(UIButton, btn_Coupon_Confirm);

    void InitSetting() override {
        // Looked up once and kept as a plain pointer in the button's callback, so the input has to
        // live as long as the button.
        auto* pField = spr_Coupon_Input->GetGameObject().Get<UIInput>();
        pField->SetLabel(lbl_Coupon_Text);
        SetButtonEvent(btn_Coupon_Confirm, [pField] { _MsgMgr::ReqCouponUse(pField->Value()); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_CouponUse>(pThePacket);
        if (!p) return;
        const int32_t nCode = Int(p->nErrCode); // from 9130: unknown, out of date, used
        // The code is used as an offset: 9131 gives NobodyKnowsThatCode + 1. The three texts
        // therefore have to follow each other in the order of the codes 9130 to 9132. Any other
        // code but 1 gets the general answer.
        UI_Common_Popup::Tell(nCode == 1                       ? Say::CodeWasGood
                              : nCode >= 9130 && nCode <= 9132 ? Say::NobodyKnowsThatCode + nCode - 9130
                                                               : Say::CodeDidNotWork);
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Option_Popup_Coupon, Say::CouponCode}, {lbl_Coupon_Button_Text, Say::RedeemCode}});
    }
};
WINDOW(UI_Option_Popup_Coupon)

class UI_Option_Popup : public UI_BasePopup<UI_Option_Popup> {
    BOUND(Transform, trn_Option_Nation_Select, trn_Option_OptionList);
    BOUND(UILabel, lbl_Option_MemberID, lbl_Option_MemberID_Context, lbl_Option_Popup_CS_Email,
          lbl_Option_Version_Value, lbl_Option_Account_Linked, lbl_Option_Account_State, lbl_Option_Achievements,
          lbl_Option_Keep_Hint);
    BOUND(UIButton, btn_Option_Shortcuts_Achievemnets, btn_Option_Account_Linked_Google);
    BOUND_LIST(UIButton, m_lstLinkz,
               "btn_Option_MoreGame btn_Option_Shortcuts_NaverCafe btn_Option_Shortcuts_Facebook");
    SUB_LIST(UI_Option_Popup_ListItem, m_lstOption_Popup_ListItemz,
             "pref_Option_Popup_ListItem00..09 pref_Option_Popup_ListItem_AutoSave");
    SUB(UI_Option_Nation_Select, m_pOption_Nation_Select);
    SUB(UI_Option_Popup_Coupon, m_pOption_Popup_Coupon);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Save);

    using O = OptionValueMgr;
    // The order is fixed from two sides: the list items take entries by position, and OnShow picks
    // rows 3 and 6 by number. A new entry needs a list item at the same place, and one put before
    // those rows moves their numbers. The broth row reads a number from the save, so above 0
    // counts as on. The lambdas capture nothing, as they have to fit plain function pointers.
    static inline const OptionRow kRowz[] = {
        {O::OPTION_KEY_VOLUME_BGM, OptionRow::VOLUME, Say::Music},
        {O::OPTION_KEY_VOLUME_EFFECT, OptionRow::VOLUME, Say::Sounds},
        {O::OPTION_KEY_CONTROL_REVERSE, OptionRow::SWITCH, Say::UpsideDownControls},
        {O::OPTION_KEY_CONTROL_LEVELING, OptionRow::SWITCH, Say::KeepLevel},
        {O::OPTION_KEY_ETC_VIBRATION, OptionRow::SWITCH, Say::Vibration},
        {O::OPTION_KEY_ETC_LANGUAGE, OptionRow::LANGUAGE, Say::Language},
        {O::OPTION_KEY_ETC_MERCENARY_RESURRECTION_POTION_AUTO_USE, OptionRow::SWITCH, Say::SmellingSaltsByThemselves,
         [](auto& my) { return my.IsMercenaryRespawnPotionAuto(); },
         [](auto& req, bool bIsOn) { req.ReqVDLAutoMercenaryRespawnSetting(bIsOn); }},
        {O::OPTION_KEY_ETC_HP_PORTION_AUTO_USE, OptionRow::SWITCH, Say::HearthBrothByItself,
         [](auto& my) { return my.GetHPPotionAutoUseHPCfg() > 0; },
         [](auto& req, bool bIsOn) { req.ReqVDLAutoPostionSetting(bIsOn, 30); }},
        {O::OPTION_KEY_ETC_EXP_PORTION_AUTO_USE, OptionRow::SWITCH, Say::StrongTeaByItself,
         [](auto& my) { return my.IsExpPotionAuto(); },
         [](auto& req, bool bIsOn) { req.ReqVDLAutoExpPostionSetting(bIsOn); }},
        {O::OPTION_KEY_ETC_ATKBUF_PORTION_AUTO_USE, OptionRow::SWITCH, Say::GingerFireByItself,
         [](auto& my) { return my.IsAtkBuffPotionAuto(); },
         [](auto& req, bool bIsOn) { req.ReqVDLAutoAtkBuffPostionSetting(bIsOn); }},
        {O::OPTION_KEY_ETC_AUTO_SAVE, OptionRow::SWITCH, Say::SaveByItself, [](auto& my) { return my.IsAutoSave(); },
         [](auto& req, bool bIsOn) { req.ReqVDLAutoSaveSetting(bIsOn); }},
    };
    const ServiceSettings& Service() const { return *GetWorld().Service<ServiceSettings>(); }

    void FrameWorkInit() override {
        SetTitle(Say::SettingsTitle);
        // Walks list and table side by side with no check for the table's end, so the list may not
        // be longer than kRowz. Both have eleven: items 00 to 09 and then AutoSave.
        for (auto* pOption = kRowz; auto& pRow : m_lstOption_Popup_ListItemz) pRow->m_pOption = pOption++;
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::OK, [this] {
            OptionValueMgr::Save();
            Hide();
        });
        m_pFrameWork_Button_TypeD_Save->Set(Say::SaveGame, [] { OpenPopup("UI_Save_Popup"); });
        SetButtonEvent(btn_Option_Account_Linked_Google, [] { _LoginMgr::Instance()->LoginStart_Google_Apple(true); });
        SetButtonEvent(btn_Option_Shortcuts_Achievemnets, [] {
            _gValueMgr::Instance()->m_bIsNeedAd_ApplicationPause = false;
            AchievementMgr::ShowAchievement();
        });
        // In the order of m_lstLinkz: more games, community, social. Each callback takes its own
        // copy of the address, since the array ends with this method.
        const std::string szAddressz[] = {Service().moreGamesAddress, StoredSettings().GetString("Links.Community"),
                                          StoredSettings().GetString("Links.Social")};
        for (size_t i = 0; auto& szAddress : szAddressz) {
            // A link without an address loses its button.
            SetActive(m_lstLinkz[i], !szAddress.empty());
            SetButtonEvent(m_lstLinkz[i++], [szAddress] { OpenUrl(szAddress); });
        }
    }
    void OnShow() override {
        constexpr size_t kKeepLevel = 3, kSmellingSalts = 6;
        // Asked at each showing: with a UI_BaseLobbyFrame present the level row shows and the
        // smelling salts row is hidden, and without one it is the other way round.
        const bool bIsOlderGame = UI_BaseLobbyFrame::Instance();
        SetActive(m_lstOption_Popup_ListItemz[kKeepLevel].pref(), bIsOlderGame);
        SetActive(m_lstOption_Popup_ListItemz[kSmellingSalts].pref(), !bIsOlderGame);
        ShowLanguages(false);
    }
    void ShowLanguages(bool bIsShown) {
        SetActive(trn_Option_Nation_Select, bIsShown);
        SetActive(trn_Option_OptionList, !bIsShown);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_UI_Option_Nation_Select_Open>(pThePacket)) ShowLanguages(true);
        // A change of language brings the list back too, without a press of OK.
        if (As<_Msg4Client_UI_Option_Nation_Select_Close>(pThePacket) || As<_Msg4Client_Change_Lan>(pThePacket))
            ShowLanguages(false);
        if (As<_Msg4Client_Login_Account_Link>(pThePacket)) m_bNeedRefresh = true; // the save popup has seen to it
        if (auto* p = As<SM_K7_Req_AccountLink>(pThePacket)) MSG_SM_K7_Req_AccountLink(p->nErrCode);
    }
    void MSG_SM_K7_Req_AccountLink(ERRCODE nCode) { // only a server of the older game sends it
        auto stayGuest = [] {
            _LoginMgr::StoreAutoCheck(_LoginMgr::kGuest);
            _LoginMgr::LogOut();
        };
        // Both callbacks are stayGuest, so either answer stores the guest login and logs the
        // player out.
        if (Int(nCode) == 9031)
            return UI_Common_Popup::SetPopup(Say::Lanternguard, Say::AccountHasAnotherGame, stayGuest, stayGuest);
        if (nCode != ERRCODE::SUCCESS) return UI_Common_Popup::Tell(Say::SignInDidNotWork);
        // StoreAutoCheck stores the kind of login, while m_nLoginType is what UpdateView_Main
        // reads to hide the sign-in button and change the account text.
        _LoginMgr::StoreAutoCheck(_LoginMgr::kAccount);
        _gValueMgr::Instance()->m_nLoginType = ENUM_LOGIN_TYPE::GOOGLE;
        m_bNeedRefresh = true;
        UI_Common_Popup::SetPopup(Say::OneMoreThing, Say::YourAccountIsLinked);
    }

    void UpdateView_Main() override {
        const bool bIsGuest = _gValueMgr::Instance()->m_nLoginType != ENUM_LOGIN_TYPE::GOOGLE;
        SetActive(btn_Option_Account_Linked_Google, bIsGuest);
        SetTexts({{lbl_Option_MemberID_Context, Say::YourNumber},
                  {lbl_Option_Account_State, bIsGuest ? Say::YouPlayAsGuest : Say::YouAreSignedIn},
                  {lbl_Option_Account_Linked, Say::SignIn},
                  {lbl_Option_Achievements, Say::Achievements},
                  {lbl_Option_Keep_Hint, Say::OnlyOKKeepsVolumes}});
        const int64_t nNumber = K7DAziMgr::pRequest()->nHeroNumber();
        // A number of 0 or below is shown as a dash.
        SetLabelText(lbl_Option_MemberID, nNumber > 0 ? Format("{0}", nNumber) : "–");
        SetLabelText(lbl_Option_Version_Value, Format("v0.8.{0}", _gValueMgr::Instance()->m_nLastestVersion));
        auto& szSupport = Service().supportAddress;
        // Without an address the whole line is blank, not a label with nothing behind it.
        SetPlainText(lbl_Option_Popup_CS_Email,
                     szSupport.empty() ? "" : Format("{0}: {1}", Lang(Say::WriteToUs), szSupport));
    }
};
WINDOW(UI_Option_Popup)
}
