// The save in the cloud beside the one that is played. It also links a guest's heroes to an account, wherever he asked.
// Opened with bOption, as before a hero is chosen, it only fetches.
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "heroes.h"
#include "platform/login_mgr.h"
#include "records/hero_messages.h"
#include "service/request.h"
#include "state/user_data.h"
#include "texts/account.h"
#include "ui/common_popup.h"

namespace KVR7 {

class UI_Save_Popup : public UI_BasePopup<UI_Save_Popup> {
    BOUND(Transform, trn_Save_Slot_Google_Login);
    BOUND(UILabel, lbl_Save_Character_Info, lbl_Now_Character_Info, lbl_Save_Slot_Google_Time, lbl_Save_State,
          lbl_Save_Slot_Google_Login_Context, lbl_Save_Slot_Google_Login, lbl_Now_Empty);
    BOUND(UIButton, btn_Save_Slot_Google_Login);
    SUB_LIST(UI_HeroCard, m_lstSave_Characterz, "pref_Save_Character01..03");
    SUB_LIST(UI_HeroCard, m_lstNow_Characterz, "pref_Now_Character01..03");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Load);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Save);

    static constexpr int32_t kTitle = Say::OneMoreThing; // of its messages
    bool m_bIsButtonOne = false, m_bIsAsking = false;
    int32_t m_nQuestion = 0;                              // asked if the cloud turns out to hold heroes; 0: nothing
    Ptr<_VDL_SaveFileData> m_VDL_SaveFileData4FromServer; // as it was fetched; null until the account answers
    std::vector<HeroSummary> m_cloudHeroes;
    int64_t m_nCloudEpoch = 0;
    static _gValueMgr& Values() { return *_gValueMgr::Instance(); }

    void FrameWorkInit() override {
        SetTitle(Say::SavedGame);
        SetButtonEvent(btn_Save_Slot_Google_Login, [] { _LoginMgr::Instance()->LoginStart_Google_Apple(true); });
        m_pFrameWork_Button_TypeD_Load->Set(Say::FetchGame, [this] { AskToLoad(); });
        m_pFrameWork_Button_TypeD_Save->Set(Say::SaveGame, [this] { AskToSave(); });
    }
    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        m_bIsButtonOne = msg.bOption;
        AskCloud(); // a guest may have automatic copies there
        Show();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_Login_Account_Link>(pThePacket)) Link(p->m_nLoginCheck);
        if (auto* p = As<SM_VD_Req_LoadUserData>(pThePacket)) OnCloudAnswer(*p);
        auto* p = As<SM_VD_Req_SaveUserDataToServer>(pThePacket);
        if (p && p->nErrCode == ERRCODE::SUCCESS) m_nQuestion = 0;        // what lies there now is his own
        if (p && p->nErrCode == ERRCODE::ACCOUNTLINK_FAIL_BEFORE_PILOT) { // of another device
            m_nQuestion = Say::GameOfAnotherDevice;
            AskCloud();
        } else if (p && p->nErrCode == ERRCODE::ACCOUNTLINK_FAIL) { // which nobody can read
            UI_Common_Popup::SetPopup(kTitle, Say::CopyCannotBeRead,
                                      [] { K7DAziMgr::pRequest()->ReqVDLSaveUserData(false); });
        } else if (p && p->bIsAutoSave) {
            if (m_bIsShow && p->nErrCode == ERRCODE::SUCCESS) AskCloud(); // the fight goes on behind this window
        } else if (p) {
            const bool bIsSaved = p->nErrCode == ERRCODE::SUCCESS;
            UI_Common_Popup::SetPopup(kTitle, bIsSaved ? Say::WrittenDownSafely : Say::GameNotSavedToAccount);
            if (!bIsSaved) return;
            Note(*p->saveFileData);
            AskCloud(); // the answer holds the living save, which is not what lies there
        }
    }

    void AskCloud() {
        auto& me = *_MsgMgr::Instance();
        m_bIsAsking = true;
        m_VDL_SaveFileData4FromServer = nullptr;
        K7DAziMgr::pRequest()->ReqVDLLoadUserDataFromServer(me.m_szAppName, me.m_szChannelName, me.m_szUserID, false);
    }
    void OnCloudAnswer(const SM_VD_Req_LoadUserData& msg) {
        m_bIsAsking = false;
        m_bNeedRefresh = true;
        if (!msg.saveFileData) return;
        Note(*(m_VDL_SaveFileData4FromServer = msg.saveFileData));
        const int32_t nQuestion = std::exchange(m_nQuestion, 0);
        if (!nQuestion || m_cloudHeroes.empty()) return;
        m_bIsButtonOne = !K7DAziMgr::pUserData()->bIsLogin;
        Show();
        UI_Common_Popup::SetPopup(kTitle, nQuestion); // other heroes than here: only the player can choose
    }
    void Note(const _VDL_SaveFileData& file) {
        m_cloudHeroes = HeroSummary::Of(&file);
        m_nCloudEpoch = file.nLastUpdateServerEpoch;
        m_bNeedRefresh = true;
    }

    // The next start goes by the account only once the save has been written for it.
    void Link(int32_t nLoginCheck) {
        auto& pc = *K7DAziMgr::pPCInfo();
        m_bNeedRefresh = true;
        if (_MsgMgr::ReqAccountLink(Text(pc.szChannelName), Text(pc.szAppName), Values().m_szID4AccountLink)
            != ERRCODE::SUCCESS) {
            Values().m_bIsLoginGoogle = false;
            _LoginMgr::LogOut();
            return UI_Common_Popup::Tell(Say::SignInDidNotWork);
        }
        _LoginMgr::StoreAutoCheck(nLoginCheck);
        Values().m_nLoginType = ENUM_LOGIN_TYPE::GOOGLE;
        UI_Common_Popup::SetPopup(kTitle, Say::YourAccountIsLinked);
        m_nQuestion = Say::AccountHoldsGameAlready;
        m_cloudHeroes.clear(); // those were the guest's
        AskCloud();
    }

    void AskToLoad() {
        auto pFile = m_VDL_SaveFileData4FromServer;
        if (!pFile || pFile->saveSlotz.empty()) return UI_Common_Popup::SetPopup(kTitle, WhyNothingIsThere());
        UI_Common_Popup::SetPopup(kTitle, Say::FetchTheSavedGame, [pFile] {
            // Written or not, the hero who was played is no longer saved: the game ends here, by any key.
            const bool bIsWritten = K7DAziMgr::pRequest()->ReqVDLApplyUserDataFromServer(pFile) == ERRCODE::SUCCESS;
            UI_Common_Popup::SetPopup(kTitle, bIsWritten ? Say::YourGameIsHere : Say::GameNotWritten, {},
                                      [] { World::Current()->quit = true; });
        });
    }
    void AskToSave() {
        if (!HasCopies()) return UI_Common_Popup::SetPopup(kTitle, Say::SignInBeforeSaving);
        if (m_bIsAsking) return UI_Common_Popup::SetPopup(kTitle, Say::LookingForYourGame); // it may find another
        // If a game lies there that he has not seen, the web refuses, and this window shows it.
        auto save = [pSeen = m_VDL_SaveFileData4FromServer] {
            K7DAziMgr::pRequest()->ReqVDLSaveOver(pSeen ? pSeen->nLastUpdateServerEpoch : 0);
        };
        if (MayHoldAnotherGame())
            UI_Common_Popup::SetPopup(kTitle, Say::SaveOverGameInAccount, save);
        else
            save();
    }
    bool MayHoldAnotherGame() const {
        return !m_cloudHeroes.empty()
               && (!K7DAziMgr::pRequest()->IsCopyOurs()
                   || m_nCloudEpoch != K7DAziMgr::pUserData()->_saveFileData->nLastUpdateServerEpoch);
    }
    int32_t WhyNothingIsThere() const {
        return m_bIsAsking                     ? Say::LookingForYourGame
               : m_VDL_SaveFileData4FromServer ? Say::NoSavedGameFound
                                               : Say::AccountDoesNotAnswer;
    }
    bool HasCopies() const { return Values().m_bIsLoginGoogle || !m_cloudHeroes.empty(); }

    void UpdateView_Main() override {
        const auto heroes = HeroSummary::Of(K7DAziMgr::pUserData()->_saveFileData.get());
        m_lstNow_Characterz.Fill(heroes, UI_HeroCard::Draw);
        m_lstSave_Characterz.Fill(m_cloudHeroes, UI_HeroCard::Draw);
        m_pFrameWork_Button_TypeD_Save->SetViewState(!m_bIsButtonOne);
        m_pFrameWork_Button_TypeD_Save->SetQuiet(!HasCopies()); // signing in comes first
        SetActive(trn_Save_Slot_Google_Login, !HasCopies());
        SetTexts({{lbl_Save_Character_Info, Say::SavedHeroes},
                  {lbl_Now_Character_Info, Say::HeroesHereAndNow},
                  {lbl_Save_Slot_Google_Login_Context, Say::SignInForSecondCopy},
                  {lbl_Save_Slot_Google_Login, Say::SignIn},
                  {lbl_Save_State, HasCopies() && m_cloudHeroes.empty() ? WhyNothingIsThere() : -1},
                  {lbl_Now_Empty, heroes.empty() ? Say::NobodyHasSetOutYet : -1}});

        SetLabelText(lbl_Save_Slot_Google_Time, m_nCloudEpoch > 0
                                                    ? DateText(m_nCloudEpoch) + Format(":{0:D2}", m_nCloudEpoch % 60)
                                                    : std::string(Lang(Say::AccountOnThisComputer)));
    }
};
WINDOW(UI_Save_Popup)
}
