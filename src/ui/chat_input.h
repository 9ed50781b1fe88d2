// What every chat box has: a line to type in, and the latest lines that were said.
#pragma once
#include "core/enums.h"
#include "ui_base.h"
#include <deque>

namespace KVR7 {

// The button and the return key empty the input and hand over its text. A banned word gets a message box instead.
using Dele_SendChat = std::function<void(const std::string& szChat)>;
UIInput& SetUpChatInput(Transform& trnInput, UILabel*, UIButton& btnSend, Dele_SendChat);

struct Chatting_Info {
    std::string szNickName, szChat;
    double fTimeChecker = 0; // when it came, in real time
    CHAT_TYPE nChatType{};   // without one it has no colour
};

class ChatLog : public std::deque<Chatting_Info> { // the newest first
public:
    explicit ChatLog(size_t nKept) : m_nKept(nKept) {}
    void Add(std::string_view szNickName, std::string_view szChat, CHAT_TYPE = {});

private:
    size_t m_nKept;
};
}
