// What is said in the room of an air combat. Even the player's own line shows only when the room sends it back.
#include "app/msg_mgr.h"
#include "cockpit.h"
#include "core/result_codes.h"
#include "records/battle_room_messages.h"
#include "screens/older/common/chat.h"

namespace KVR7 {

class UI_BaseBattleChat : public UI_BaseCockpit { // four rows
protected:
    SUB_LIST(UI_AirField_Chatting_ListItem, m_lstListItemz, "pref_AirField_Chatting_ListItem00..03");

    void InitSetting() override {
        for (int32_t i = 0; auto& row : m_lstListItemz) row->SetListItemIdx(i++);
    }
};

class UI_InGame_Panel_PC : public UI_BaseBattleChat {}; // the rows' place on a desk's screen; it hears nothing

class UI_InGame_ChattingList : public UI_BaseBattleChat {
protected:
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Req_BattleChat>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            m_lstChatting_Info.Add(p->szNickName, p->szChat);
            m_bNeedRefresh = true;
        }
    }

private:
    void UpdateView_Main() override { UI_AirField_Chatting_ListItem::ShowLog(m_lstListItemz, m_lstChatting_Info); }
    static constexpr size_t MAX_SAVE_CHAT = 4;
    ChatLog m_lstChatting_Info{MAX_SAVE_CHAT};
};

class UI_InGame_Chat : public UI_InGame_ChattingList {
    SUB(UI_AirField_Chatting, m_pAirField_Chatting);

    void FrameWorkInit() override {
        m_pAirField_Chatting->SetSend([](const std::string& szChat) { _MsgMgr::ReqBattleChat(szChat); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<SM_K7_Msg_MissionEnd>(pThePacket)) Hide();
        UI_InGame_ChattingList::DoMsg(pThePacket);
    }
};

class UI_InGame_ChattingListItem : public UI_Base { // a plainer row, for its owner to write on
public:
    BOUND(UILabel, lbl_Chatting_UserName, lbl_Chatting_Message);
};

WINDOW(UI_InGame_Panel_PC)
WINDOW(UI_InGame_ChattingList)
WINDOW(UI_InGame_Chat)
WINDOW(UI_InGame_ChattingListItem)
}
