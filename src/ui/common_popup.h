// The message box: a title, a text, and one button or two. It holds one message at a time, and the last one wins.
#pragma once
#include "app/messages/scenes.h"
#include "app/messages/windows.h"
#include "popup.h"
#include "texts/common.h"

namespace KVR7 {

class UI_Common_Popup : public UI_BasePopup<UI_Common_Popup> {
    BOUND(Transform, trn_Common_MoreGame);
    BOUND(UILabel, lbl_ContextBar_Text, lbl_Common_MoreGame);
    BOUND(UIButton, btn_Common_MoreGame);
    BOUND(UITexture, txr_Common_NPC_Texture);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

public:
    static constexpr int32_t kUsualTitle = Say::Lanternguard, kQuitQuestion = Say::LeaveTheRoadToday;
    // With something to apply it asks; without, it has one button, which runs the other callback.
    static void SetPopup(const Wording& title, const Wording& context, Dele_VoidCallback deleTheCallback_Apply = {},
                         Dele_VoidCallback deleTheCallback_Cancel = {}, bool bIsQuit = false); // it offers other games
    static void Tell(const Wording& context) { SetPopup(kUsualTitle, context); }
    static void Refuse(const Wording& context); // what the player wanted: he also hears it
    static void SetErrorPopup(ERRCODE, Dele_VoidCallback deleTheCallback_Apply = {},
                              Dele_VoidCallback deleTheCallback_Cancel = {});
    // A question that the game does not go on without. The back key gives the first answer.
    struct Choice {
        Wording caption;
        Dele_VoidCallback act;
    };
    static void Choose(const Wording& context, Choice first, Choice second);
    static void SetHide(); // as by its cancel button

    void OnBackKey() override;

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnHide() override;
    void Answer(bool bIsApply);
    Ptr<_Msg4Client_UI_Common_Popup> m_pMessage; // that waits for its answer
    Ptr<_Msg4Client_UI_Common_Popup> m_pCovered; // a notice that the game does not go on without; it comes back
};

// The purse is short. From the fourth time in a run on, every other one opens the store instead of the message.
enum class Currency { GHEM, CASH };
void TellShortage(Currency, int32_t nTheTextIdx);
void OpenStore(Currency, bool bIsNotMuch);        // true: because the purse is short
void OfferInLobby(int32_t nTheGuidePopupInfoIdx); // only the older game's lobby loads the offer. None: he hears so
}
