// Another name, for one Fresh Ink.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "heroes.h"
#include "records/account_messages.h"
#include "service/request.h"
#include "texts/account.h"
#include "ui/common_popup.h"

namespace KVR7 {

// Lets the player type a name, try it out and send it to the service. Check and apply both pass
// the typed text through NameRefusal, but check writes the verdict into the state label, while
// apply shows a refusal in a popup and sends the request when there is none. The label is drawn
// from m_nStateIdx, so SetState stores the index and then refreshes. A message opens the popup,
// and a successful change closes it.
class UI_Name_Change_Popup : public UI_BasePopup<UI_Name_Change_Popup> {
    BOUND(UILabel, lbl_Name_Text, lbl_Name_Noti, lbl_Name_State);
    BOUND(UISprite, spr_Name_Bar);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Check);

    int32_t m_nStateIdx = -1; // what the last check said
    UIInput& Field() const { return *spr_Name_Bar->GetGameObject().Get<UIInput>(); }

    void FrameWorkInit() override {
        SetTitle(Say::ANewName);
        Field().SetLabel(lbl_Name_Text);
        Field().characterLimit = kLongestTypedName;
        // A verdict belongs to the text it was given for, so an edit sets it back to -1, which
        // stands for no verdict.
        Field().onChange.Set([this] { SetState(-1); });
        m_pFrameWork_Button_TypeD_Apply->Set(Say::ThatIsMe, [this] { Apply(); });
        m_pFrameWork_Button_TypeD_Cancel->Set(Say::BackFromName, [this] { Hide(); });
        m_pFrameWork_Button_TypeC_Check->Set(Say::WillItDo, [this] {
            const int32_t nRefusal = NameRefusal(Field().Value(), true);
            // NameRefusal gives 0 for a name without objection, otherwise the index of the text
            // that says why.
            SetState(nRefusal ? nRefusal : Say::ThatNameWillDo);
        });
    }
    void OnShow() override {
        Field().Set("");
        m_nStateIdx = -1;
    }
    void SetState(int32_t nTextIdx) {
        m_nStateIdx = nTextIdx;
        RefreshUI();
    }

    void Apply() {
        const auto szName = Field().Value();
        // Asked again here, because the player may apply without checking first, or edit after the
        // check.
        if (const int32_t nRefusal = NameRefusal(szName, true)) return UI_Common_Popup::Refuse(nRefusal);
        if (!Succeeded(K7DAziMgr::pRequest()->ReqNickNameChange(szName))) return;
        UI_Common_Popup::Tell(Say::AGoodName);
        Hide();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_UI_Name_Change_Popup>(pThePacket)) Show();
        if (auto* p = As<SM_K7_Req_NickNameCheck>(pThePacket))
            SetState(p->nErrCode == ERRCODE::SUCCESS ? Say::ThatNameWillDo : Say::NameWontDo);
        if (auto* p = As<SM_K7_Req_NickNameChange>(pThePacket); p && Succeeded(p->nErrCode)) Hide();
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Name_Noti, Say::WhatShallWeCallYou}, {lbl_Name_State, m_nStateIdx}});
    }
};
WINDOW(UI_Name_Change_Popup)
}
