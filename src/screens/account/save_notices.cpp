// Two notices about saving, each with a box to tick.
#include "app/k7dazi_mgr.h"
#include "app/messages/scenes.h"
#include "app/option_value_mgr.h"
#include "service/request.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/hud.h"
#include "texts/quests.h"
#include "ui/popup.h"

namespace KVR7 {

// The base of a notice with one text, one tick box and an OK button. A derived class hands its
// wording and starting state to the constructor and gets the final tick in Confirm.
class UI_BaseCheckNotice : public UI_BaseAnyPopup {
    BOUND(Transform, trn_Check);
    BOUND(UILabel, lbl_Context, lbl_CheckBox);
    BOUND(UIButton, btn_Check);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply);

public:
    struct Notice {
        int32_t nTitleIdx, nTextIdx, nCaptionIdx;
        // bIsCheck is the living state of the box, flipped in place by each click. With
        // bMustCheck, OK stays disabled until the box is ticked: {false, true} opens with OK off,
        // {true, false} opens ticked and OK works either way.
        bool bIsCheck, bMustCheck;
    };
    explicit UI_BaseCheckNotice(Notice notice) : m_notice(notice) {}
    void Awake() override { Register(); }

private:
    virtual void Confirm(bool bIsCheck) = 0;
    void FrameWorkInit() override {
        SetTitle(m_notice.nTitleIdx);
        SetButtonEvent(btn_Check, [this] {
            m_notice.bIsCheck = !m_notice.bIsCheck;
            RefreshUI();
        });
        m_pFrameWork_Button_TypeD_Apply->Set(Say::OK, [this] {
            Confirm(m_notice.bIsCheck);
            Hide();
        });
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Context, m_notice.nTextIdx}, {lbl_CheckBox, m_notice.nCaptionIdx}});
        SetActive(trn_Check, m_notice.bIsCheck);
        m_pFrameWork_Button_TypeD_Apply->SetEnabled(m_notice.bIsCheck || !m_notice.bMustCheck);
    }
    Notice m_notice;
};

// Between the terms and the story. There is no way round it.
class UI_Save_Notice_Popup : public UI_BaseCheckNotice {
public:
    UI_Save_Notice_Popup()
        : UI_BaseCheckNotice({Say::BeforeYouSetOut, Say::GameIsSavedAsYouWalk, Say::IHaveReadThat, false, true}) {}

private:
    // The argument can be ignored, because bMustCheck lets OK be pressed only while the box is
    // ticked.
    void Confirm(bool) override { Post<_Msg4Client_UI_Condition_Popup_OK>(); }
};
WINDOW(UI_Save_Notice_Popup)

// At the tenth stage.
class UI_AutoSave_Notice_Popup : public UI_BaseCheckNotice {
public:
    UI_AutoSave_Notice_Popup()
        : UI_BaseCheckNotice({Say::ASecondCopy, Say::ShallISaveByMyself, Say::YesSaveByItself, true, false}) {}

private:
    void Confirm(bool bIsAutoSave) override {
        // An unticked box also counts as an answer, so false is passed on just as true is. The
        // option is set before OptionValueMgr::Save, so that the new choice is the one saved.
        OptionValueMgr::bIsAutoSave(bIsAutoSave);
        K7DAziMgr::pRequest()->ReqVDLAutoSaveSetting(bIsAutoSave);
        OptionValueMgr::Save();
    }
};
WINDOW(UI_AutoSave_Notice_Popup)
}
