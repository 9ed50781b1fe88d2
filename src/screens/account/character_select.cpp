// The heroes of the save: one of them goes on, or a new one is made.
#include "app/device.h"
#include "app/k7dazi_mgr.h"
#include "app/sound_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "heroes.h"
#include "records/hero_messages.h"
#include "records/save.h"
#include "service/request.h"
#include "state/user_data.h"
#include "state/util.h"
#include "texts/account.h"
#include "texts/hud.h"
#include "ui/common_popup.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

// Draws the heroes of m_VDL_SaveFileData, which comes with the message that opens the screen or
// from a save offered in a popup. GoOn sends the chosen slot as a request; once bIsLogin is set,
// both a second tap and a late offer are dropped.
class UI_Character_Select : public UI_Base {
    BOUND(Transform, trn_Character_Info);
    BOUND_LIST(Transform, m_lstMarkerz, "trn_Character_Select_01..03");
    BOUND_LIST(UIButton, m_lstSlotz, "btn_Character_01..03");
    BOUND_LIST(UIButton, m_lstCreatez, "btn_Character_Create01..03");
    BOUND_LIST(UILabel, m_lstCreateTextz, "lbl_Character_Create01..03");
    BOUND(UIButton, btn_Character_Load_Google);
    BOUND(UILabel, lbl_Character_Title, lbl_Character_Load_Google, lbl_Character_Class, lbl_Character_BattlePower,
          lbl_Character_BattlePower_Value, lbl_Character_Stage, lbl_Character_Stage_Value);
    SUB_LIST(UI_HeroCard, m_lstCardz, "pref_HeroCard01..03");
    SUB(UI_ModelView, m_pCharacter_Select_RTT);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

    // Null until a message or an accepted offer brings a file; drawing and GoOn both allow for
    // that.
    Ptr<_VDL_SaveFileData> m_VDL_SaveFileData;
    size_t m_nSelectedCharacterIdx = 0;
    // True while the player is over at the creation screen, so that an accepted save knows it must
    // call this screen back.
    bool m_bIsCreating = false;
    static bool IsChosen() { return K7DAziMgr::pUserData()->bIsLogin; }

    void InitSetting() override {
        for (size_t i = 0; i < m_lstSlotz.size(); ++i) {
            SetButtonEvent(m_lstSlotz[i], [this, i] { Select(i); });
            SetButtonEvent(m_lstCreatez[i], [] { Post<_Msg4Client_MOVE_UI_Character_Create>(); });
        }
        SetButtonEvent(btn_Character_Load_Google, [] { OpenPopup("UI_Save_Popup", {.bOption = true}); });
        m_pFrameWork_Button_TypeD->Set(Say::GoOnWithHero, [this] { GoOn(); });
        _gValueMgr::Instance()->m_nIsFirstLogin = StoredSettings().GetInt("002VDL.Login.First"); // the terms store it
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_UI_Character_Select>(pThePacket)) MSG_Msg4Client_UI_Character_Select(*p);
        if (auto* p = As<SM_VD_Req_LoadUserDataInLoginStep>(pThePacket)) OfferCloudSave(*p);
        if (As<_Msg4Client_MOVE_UI_Character_Create>(pThePacket)) {
            m_bIsCreating = true;
            Hide();
        }
    }
    void MSG_Msg4Client_UI_Character_Select(const _Msg4Client_UI_Character_Select& msg) {
        m_bIsCreating = false;
        // A message without data leaves the file already held in place, so its heroes are not
        // lost.
        if (msg.bIsHaveData) m_VDL_SaveFileData = msg.m_VDL_SaveFileData;
        // On a first run the value is 0 and the message does not come from the story, so the story
        // is called and this screen stays hidden. When the story ends it sends the same message
        // with bIsFromIntroScene set, which gets past this test and avoids a circle.
        if (_gValueMgr::Instance()->m_nIsFirstLogin == 0 && !msg.bIsFromIntroScene) {
            Post<_Msg4Client_VDL_Move_UI_Intro_Scene>();
            return Hide();
        }
        // From here on, later messages in this run skip the story.
        _gValueMgr::Instance()->m_nIsFirstLogin = 1;
        SoundMgr::Instance()->playBGM("BGM_Enemy_1");
        Show();
        Select(0);
    }

    void OfferCloudSave(const SM_VD_Req_LoadUserDataInLoginStep& msg) {
        auto pFile = msg.saveFileData;
        // An offer is made only for a load that worked, with at least one hero in it, and before
        // the player has gone on with one.
        if (msg.nErrCode != ERRCODE::SUCCESS || !pFile || pFile->saveSlotz.empty() || IsChosen()) return;
        UI_Common_Popup::SetPopup(Say::OneMoreThing, Say::GoOnWithSavedGame, WhileAlive([this, pFile] {
                                      // Asked again, because the player may have gone on with a
                                      // hero while the question stood open.
                                      if (IsChosen()) return;
                                      Succeeded(K7DAziMgr::pRequest()->ReqVDLApplyUserDataFromServer(
                                          pFile)); // unwritten, it can still be played
                                      // Both holders must name the same file, or this screen and
                                      // the readers of the shared value would go on with different
                                      // saves.
                                      _gValueMgr::Instance()->m_VDL_SaveFileData4Now = m_VDL_SaveFileData = pFile;
                                      if (m_bIsCreating) Post<_Msg4Client_UI_Character_Select>();
                                      // The slot chosen before may not exist in the new file, so
                                      // the choice goes back to the first.
                                      Select(0);
                                  }));
    }

    void Select(size_t nSlot) {
        m_nSelectedCharacterIdx = nSlot;
        RefreshUI();
    }
    void GoOn() {
        // Without a file the button does nothing; a file without heroes leads to the creation
        // screen instead.
        if (!m_VDL_SaveFileData || IsChosen()) return;
        auto& slotz = m_VDL_SaveFileData->saveSlotz;
        if (slotz.empty()) return Post<_Msg4Client_MOVE_UI_Character_Create>();
        // The index must lie within slotz. Select(0) after a new file, and slot buttons that show
        // only for heroes there are, keep it there.
        Succeeded(K7DAziMgr::pRequest()->ReqVDLSelectCharacter(slotz[m_nSelectedCharacterIdx]));
    }

    void UpdateView_Main() override {
        const auto heroes = HeroSummary::Of(m_VDL_SaveFileData.get());
        m_lstCardz.Fill(heroes, UI_HeroCard::Draw);
        // With two heroes, places 0 and 1 show their slots and place 2 shows its button for a new
        // hero.
        for (size_t i = 0; i < m_lstSlotz.size(); ++i) {
            SetActive(m_lstSlotz[i], i < heroes.size());
            SetActive(m_lstMarkerz[i], i == m_nSelectedCharacterIdx);
            SetActive(m_lstCreatez[i], i >= heroes.size());
            SetTexts({{m_lstCreateTextz[i], Say::ANewHero}});
        }
        SetTexts({{lbl_Character_Title, Say::WhoWalksTonight},
                  {lbl_Character_Load_Google, Say::FetchASavedGame},
                  {lbl_Character_BattlePower, Say::HeroPower},
                  {lbl_Character_Stage, Say::StageOfHero}});

        // Null when there are no heroes, but also when the chosen one wears no item that belongs
        // to a class. The model then falls back to the first class, while the class label stays
        // empty.
        auto* pClass = heroes.empty() ? nullptr : heroes[m_nSelectedCharacterIdx].pClass;
        m_pCharacter_Select_RTT->SetModel((pClass ? *pClass : HeroClass::All()[0]).Model());
        SetActive(trn_Character_Info, !heroes.empty());
        // Must come before the slot is read: with no heroes the file itself may be null. Past this
        // point the index serves both lists, since the summaries keep the order of the slots.
        if (heroes.empty()) return;
        auto& pc = *m_VDL_SaveFileData->saveSlotz[m_nSelectedCharacterIdx]->pcinfo;
        SetLabelText(lbl_Character_Class, pClass ? Lang(pClass->nNameIdx) : "");
        SetLabelText(lbl_Character_Stage_Value, pc.nBattleStage);
        SetLabelText(lbl_Character_BattlePower_Value, Amount(K7DAzi::Util::GetVDLTotalPower(&pc)));
    }
};
WINDOW(UI_Character_Select)
}
