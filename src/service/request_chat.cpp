// Chat. There is no server that would carry it to others; in a battle the player sees their own lines.
#include "core/result_codes.h"
#include "developer_words.h"
#include "records/chat.h"
#include "state/user_data.h"

namespace Link {

static std::string TrimEnd(std::string_view text) {
    return std::string(text.substr(0, text.find_last_not_of(" \t\r\n") + 1)); // npos + 1 is 0
}

bool Request::IsDeveloperWord(const std::string& szChat) {
    return settings.bDeveloper
           && DeveloperWord{*this, host, my, std::string(settings.homeFolder), Split(szChat, ' ')}.Do();
}

void Request::ReqChat(std::string_view szTheChat, CHAT_TYPE nTheChatType) {
    auto szChat = TrimEnd(szTheChat);
    if (szChat.empty() || IsDeveloperWord(szChat)) return;
    Send<CM_K7_Req_Chat>([&](auto& msg) {
        msg.szChat = szChat;
        msg.nChatType = nTheChatType;
    });
}

// In battle, one word gives the gear that the hero's class begins with, ten times over, and is said all the same.
void Request::ReqBattleChat(std::string_view szTheChat) {
    auto szChat = TrimEnd(szTheChat);
    if (szChat.empty()) return;
    if (settings.bDeveloper && Split(szChat, ' ')[0] == "::dummyitemmake") {
        for (int i = 0; i < 10; ++i) my.AddDefaultItem(my.GetCharacterClass());
        my.Report();
    } else if (IsDeveloperWord(szChat)) {
        return;
    }
    Send<CM_K7_Req_BattleChat>([&](auto& msg) { msg.szChat = szChat; });
}

void Request::ReqWhisperList(const Ptr<_MicroPCInfo>& partner) {
    auto* held = data.chattingData.GetWhisperData(partner->nPilotIdx);
    if (!held || held->empty()) return Send<CM_K7_Req_WhisperList>([&](auto& msg) { msg.toPilotInfo = partner; });
    Answer<SM_K7_Req_WhisperList>(ERRCODE::SUCCESS, [&](auto& msg) {
        msg.toPilotInfo = partner;
        for (auto& line : *held) msg.whisperz.push_back(line.whisperInfo);
    });
}
}
