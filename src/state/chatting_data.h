// What was said since the game started, by channel and by whisper partner.
#pragma once
#include "locator.h"
#include "records/chat.h"
#include <map>

namespace Link {

struct _Whisper_InfoEX {
    Ptr<_Whisper_Info> whisperInfo;
    Ptr<_MicroPCInfo> fromPCInfo;
};

class ChattingData {
public:
    void AddChattingData(const Ptr<_Chatting_Info>&);
    List<Ptr<_Chatting_Info>> GetChattingData(CHAT_TYPE, bool bIsSysMsgUse) const; // with or without system lines
    List<Ptr<_Chatting_Info>>& GetChattingList(CHAT_TYPE nTheChatType) { return _chattingDataz[nTheChatType]; }
    int64_t GetPilotIdx(std::string_view szTheNickName) const; // of somebody who has said something; -1: nobody

    // A conversation, by the other player's number.
    void AddWhisperList(const Ptr<_MicroPCInfo>& partner, const List<Ptr<_Whisper_Info>>&); // replaces what was held
    void AddWhisperData(const Ptr<_MicroPCInfo>& sender, const Ptr<_Whisper_Info>&);
    const std::vector<_Whisper_InfoEX>* GetWhisperData(int64_t nThePilotIdx) const; // or null

    // System lines arrive as [row of the string table, what fills its {0}, {1} ...]. Others stay as they are.
    static std::string ConvertSystemChat(CHAT_TYPE, std::string_view szTheChat);

private:
    std::map<CHAT_TYPE, List<Ptr<_Chatting_Info>>> _chattingDataz; // ALL has every line
    std::map<int64_t, std::vector<_Whisper_InfoEX>> _whisperDataz;
};
}
