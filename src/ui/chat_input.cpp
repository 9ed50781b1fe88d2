/*
 * Wires a line of typed text to its sender and keeps the latest lines of a chat. The button and
 * the return key run the same closure, which checks the text before handing it over.
 */
#include "chat_input.h"
#include "app/value_mgr.h"
#include "common_popup.h"
#include "core/clock.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "texts/account.h"

namespace KVR7 {

// The closure refers to the input, so the button must not fire once the input is gone.
UIInput& SetUpChatInput(Transform& trnInput, UILabel* pLabel, UIButton& btnSend, Dele_SendChat send) {
    auto& input = *trnInput.GetGameObject().Get<UIInput>();
    auto submit = [&input, send] {
        const std::string szChat = input.Value();
        // While an animation plays, the text stays in the box for another try.
        if (_gValueMgr::IsUIAnimationPlaying() || szChat.empty()) return;
        // Emptied before the check, so a refused text is gone as well; szChat is a copy and keeps
        // it.
        input.Set("");
        if (K7DAzi::Util::CheckProhibitionChat(szChat))
            send(szChat);
        else
            UI_Common_Popup::Tell(Say::NotInFrontOfLanterns);
    };
    pLabel->supportEncoding = false;
    input.SetLabel(pLabel);
    input.characterLimit = GlobalValue::nMaxChatInputLength;
    input.onReturnKey = OnReturnKey::Submit;
    input.onSubmit.Set(submit);
    btnSend.onClick.Set(submit);
    return input;
}

void ChatLog::Add(std::string_view szNickName, std::string_view szChat, CHAT_TYPE nChatType) {
    push_front({std::string(szNickName), std::string(szChat), Clock::RealTime(), nChatType});
    // With m_nKept at 3, a fourth line drops the oldest, at the back.
    if (size() > m_nKept) pop_back();
}
}
