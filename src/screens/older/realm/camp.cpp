// The last step in making a pilot: the choice of a side.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "state/data.h"
#include "texts/account.h"
#include "texts/realm.h"
#include "ui/common_popup.h"

namespace KVR7 {

// Waits hidden until the check of the nickname succeeds, then offers both sides. A confirmed
// choice goes out as a message, and the answer to the pilot's creation closes the screen.
class UI_Camp : public UI_Base {
    BOUND(UILabel, lbl_Camp_Title_Text);
    BOUND(UILabel, lbl_Camp_Allies_Header, lbl_Camp_Join_AlliesJoin, lbl_Camp_Infor_AlliesRVR);
    BOUND(UILabel, lbl_Camp_Axis_Header, lbl_Camp_Join_AxisJoin, lbl_Camp_Infor_AxisRVR);
    BOUND(UILabel, lbl_Camp_Infor_AlliesRVRPercent, lbl_Camp_Infor_AxisRVRPercent);
    BOUND(UIButton, btn_Camp_Allies_Join, btn_Camp_Axis_Join);

    void InitSetting() override {
        SetButtonEvent(btn_Camp_Allies_Join, [this] { AskToJoin(NATION::ALLI, Say::StandWithTheLanterns); });
        SetButtonEvent(btn_Camp_Axis_Join, [this] { AskToJoin(NATION::AXIS, Say::StandWithTheShadows); });
        // Read here and not in UpdateView_Main, so a refresh repeats the same shares.
        K7DAziMgr::pData()->rvrlistdata.GetNationPercent(m_fAlliesPercent, m_fAxisPercent);
    }

    void AskToJoin(NATION nNation, int32_t nQuestionIdx) {
        if (m_bBlockInput) return;
        // The popup keeps the callback, and WhileAlive binds it to the life of this screen, whose
        // members it uses.
        UI_Common_Popup::SetPopup(UI_Common_Popup::kUsualTitle, nQuestionIdx, WhileAlive([this, nNation] {
                                      Post<_Msg4Client_UI_Login_Nation>([&](auto& msg) { msg.nNation = nNation; });
                                      // Set only on confirmation: whoever turns the question down
                                      // can still press either button.
                                      m_bBlockInput = true;
                                  }));
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Req_NickNameCheck>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) Show();
        // Whatever its code, the answer releases the buttons and hides the screen; the code itself
        // goes to the error popup, whose callback ends the program.
        if (auto* p = As<SM_K7_CreateUserInfo>(pThePacket)) {
            UI_Common_Popup::SetErrorPopup(p->nErrCode, {}, [] { World::Current()->quit = true; });
            m_bBlockInput = false;
            Hide();
        }
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_Camp_Title_Text, Say::ChooseASide},
                  {lbl_Camp_Allies_Header, Say::CampOfLanterns},
                  {lbl_Camp_Join_AlliesJoin, Say::JoinLanterns},
                  {lbl_Camp_Infor_AlliesRVR, Say::PlacesHeld},
                  {lbl_Camp_Axis_Header, Say::CampOfShadows},
                  {lbl_Camp_Join_AxisJoin, Say::JoinShadows},
                  {lbl_Camp_Infor_AxisRVR, Say::PlacesHeld}});
        // The figure must already be in percent, as the sign is only text behind it: 62.5 shows as
        // 62.5%.
        SetLabelText(lbl_Camp_Infor_AlliesRVRPercent, Format("{0:0.0}%", m_fAlliesPercent));
        SetLabelText(lbl_Camp_Infor_AxisRVRPercent, Format("{0:0.0}%", m_fAxisPercent));
    }

    float m_fAlliesPercent = 0, m_fAxisPercent = 0;
    bool m_bBlockInput = false; // a side is chosen, and the pilot is being made
};
WINDOW(UI_Camp)
}
