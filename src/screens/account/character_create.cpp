// A new hero: a class and a name.
#include "app/k7dazi_mgr.h"
#include "app/messages/scenes.h"
#include "app/value_mgr.h"
#include "heroes.h"
#include "service/request.h"
#include "state/user_data.h"
#include "state/util.h"
#include "texts/account.h"
#include "ui/framework.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

// Two messages open and close this screen, and m_nSelectedCharacterIdx decides what it draws. That
// index runs through the buttons, markers, names and HeroClass::All() alike, so all of them must
// keep one order: warrior, paladin, wizard.
class UI_Character_Create : public UI_Base {
    BOUND_LIST(UIButton, m_lstClassz, "btn_Character_Warrior btn_Character_Paladin btn_Character_Wizard");
    BOUND_LIST(Transform, m_lstMarkerz,
               "trn_Character_Select_Warrior trn_Character_Select_Paladin trn_Character_Select_Wizard");
    BOUND_LIST(UILabel, m_lstClassNamez, "lbl_Character_Warrior lbl_Character_Paladin lbl_Character_Wizard");
    BOUND_LIST(UILabel, m_lstStatNamez, "lbl_Status_ATK lbl_Status_DEF lbl_Status_HP");
    BOUND_LIST(UILabel, m_lstStatValuez, "lbl_Gauge_ATK lbl_Gauge_DEF lbl_Gauge_HP");
    BOUND_LIST(UISprite, m_lstGaugez, "spr_Gauge_ATK spr_Gauge_DEF spr_Gauge_HP");
    BOUND(UILabel, lbl_Character_Create_Title, lbl_Character_Type_Name, lbl_Character_Type_Desc, lbl_Nickname,
          lbl_Nickname_Text);
    BOUND(UIButton, btn_Character_Create_Back, btn_Nickname_Random);
    BOUND(UISprite, spr_NicKname_Bar);
    SUB(UI_ModelView, m_pCharacter_Create_RTT);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

    int32_t m_nSelectedCharacterIdx = 0;
    // The bar's object must carry a UIInput, since the pointer is dereferenced at once.
    UIInput& Field() const { return *spr_NicKname_Bar->GetGameObject().Get<UIInput>(); }

    void InitSetting() override {
        // Each handler keeps its own copy of the counter, 0 to 2, because i is gone by the time a
        // button is tapped.
        for (int32_t i = 0; auto& pButton : m_lstClassz) SetButtonEvent(pButton, [this, n = i++] { Select(n); });
        SetButtonEvent(btn_Character_Create_Back, [] {
            // At 0 the selection screen would answer the message below by sending the player to
            // the story instead of showing itself.
            _gValueMgr::Instance()->m_nIsFirstLogin = 1;
            Post<_Msg4Client_UI_Character_Select>();
        });
        auto roll = [this] { Field().Set(K7DAzi::Util::GetRandomNickName()); };
        SetButtonEvent(btn_Nickname_Random, roll);
        Field().SetLabel(lbl_Nickname_Text);
        Field().characterLimit = kLongestTypedName;
        // The field starts with a rolled name, so a player who types nothing still has something
        // to send.
        roll();
        SetInputSubmit(&Field(), [this] { Create(); });
        m_pFrameWork_Button_TypeD->Set(Say::SetOutAsHero, [this] { Create(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_MOVE_UI_Character_Create>(pThePacket)) {
            // Only the class goes back to the first. The name stays as it was, because a new one
            // is rolled just at setup and by its button.
            m_nSelectedCharacterIdx = 0;
            Show();
        }
        if (As<_Msg4Client_UI_Character_Select>(pThePacket)) Hide();
    }

    void Select(int32_t nClass) {
        m_nSelectedCharacterIdx = nClass;
        // The refresh comes before the trigger because drawing sets the model, and the attack is
        // meant for the newly chosen class.
        RefreshUI();
        m_pCharacter_Create_RTT->SetTrigger("Attack_01");
    }
    void Create() {
        if (K7DAziMgr::pUserData()->bIsLogin) return; // a second tap, while the scene is changing
        // The class goes out as its place in the list, 0 to 2, not as its nInfoIdx.
        Succeeded(K7DAziMgr::pRequest()->ReqVDLMakeCharacter(Field().Value(), m_nSelectedCharacterIdx));
    }

    void UpdateView_Main() override {
        const auto classes = HeroClass::All();
        for (int32_t i = 0; auto& heroClass : classes) {
            SetActive(m_lstMarkerz[i], i == m_nSelectedCharacterIdx);
            // The counter steps here, after the marker above has used it; swapped, the markers
            // would be one place off.
            SetTexts({{m_lstClassNamez[i++], heroClass.nNameIdx}});
        }
        auto& chosen = classes[m_nSelectedCharacterIdx];
        SetTexts({{lbl_Character_Create_Title, Say::WhoTakesTheLantern},
                  {lbl_Nickname, Say::WhatShallWeCallYou},
                  {lbl_Character_Type_Name, chosen.nNameIdx},
                  {lbl_Character_Type_Desc, chosen.nDescIdx}});
        // The shares stand in the order of the three label lists, and the texts for defence and
        // health must follow HeroStatAttack directly. A share of 0.85 is written as 85 and fills
        // the gauge to 0.85 of 1.
        for (int32_t i = 0; float fShare : {chosen.fAtk, chosen.fDef, chosen.fHp}) {
            SetTexts({{m_lstStatNamez[i], Say::HeroStatAttack + i}});
            SetLabelText(m_lstStatValuez[i], int32_t(std::lround(fShare * 100)));
            SetGauge(m_lstGaugez[i++], fShare, 1);
        }
        m_pCharacter_Create_RTT->SetModel(chosen.Model());
    }
};
WINDOW(UI_Character_Create)
}
