// The pieces of which the older screens make their chat corners. What was said is shown as it stands, never as markup.
#pragma once
#include "records/chat.h"
#include "texts/town.h"
#include "ui/chat_input.h"
#include "ui/widgets/counters.h"

namespace KVR7 {

ENUM(ENUM_CHAT_TYPE, CHAT_TYPE_NORMAL, CHAT_TYPE_WHISPER);

// The input bar. It speaks in the normal channel until it is told otherwise.
class UI_AirField_Chatting : public UI_Base {
    BOUND(Transform, trn_Chatting_Input);
    BOUND(UILabel, lbl_Chatting_Send, lbl_Chatting_Text);
    BOUND(UIButton, btn_Chatting_Send);

public:
    void SetPCSimpleInfo(const Ptr<_PCSimpleInfo>&, ENUM_CHAT_TYPE); // a whisper to nobody is not sent
    void SetSend(Dele_SendChat send) { m_send = std::move(send); }   // as _MsgMgr::ReqBattleChat

private:
    void InitSetting() override;
    void OnShow() override;
    void UpdateView_Main() override { SetTexts({{lbl_Chatting_Send, Say::SendChat}}); }
    static void SayAloud(const std::string& szChat);
    Dele_SendChat m_send = SayAloud;
    Ref<UIInput> m_pChatting_Input;
};

// One line: who, and what in the colour of its channel. Without a line it is blank.
class UI_BaseChatRow : public UI_BaseItem {
    BOUND(Transform, trn_Chatting_Line);
    BOUND(UILabel, lbl_Chatting_UserName, lbl_Chatting_Message);
    SUB(UI_FrameWork_FlagIcon, m_pFrameWork_FlagIcon);

protected:
    void SetLine(std::optional<Chatting_Info>);
    bool m_bColorsName = false;

private:
    void UpdateView_Main() override;
    std::optional<Chatting_Info> m_line;
};

class UI_AirField_Chatting_ListItem : public UI_BaseChatRow {
public:
    void SetChattingInfo(const Chatting_Info* p) { SetLine(p ? std::optional(*p) : std::nullopt); }
    static void ShowLog(const SubList<UI_AirField_Chatting_ListItem>& rows, const ChatLog&); // the newest on top
};

class UI_Chatting_Popup_ListItem : public UI_BaseChatRow {
public:
    UI_Chatting_Popup_ListItem() { m_bColorsName = true; }
    void SetChattingInfo(const _Chatting_Info*);
    // The last nLines that the channel's history holds, the oldest on top.
    // False: nothing has been said.
    static bool ShowHistory(const SubList<UI_Chatting_Popup_ListItem>& rows, CHAT_TYPE, size_t nLines);
};

// The last five lines of all channels.
class UI_AirField_ChattingList : public UI_Base {
    SUB_LIST(UI_AirField_Chatting_ListItem, m_lstListItemz, "pref_AirField_Chatting_ListItem0..4");
    static constexpr size_t MAX_SAVE_CHAT = 5;

    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override { UI_AirField_Chatting_ListItem::ShowLog(m_lstListItemz, m_lstChatting_Info); }
    ChatLog m_lstChatting_Info{MAX_SAVE_CHAT};
};
}
