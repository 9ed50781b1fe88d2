/*
 * Keeps chat lines by channel and whispers by partner, and turns system lines into readable text.
 * A chat line is filed both under its own channel and under ALL, which is what the search for a
 * nickname goes through. Whispers come either as a whole conversation or one at a time, and both
 * ways end in the same list.
 */
#include "chatting_data.h"
#include "core/record_forms.h"
#include "core/text.h"
#include "post_data.h"
#include "user_data.h"

namespace Link {

void ChattingData::AddChattingData(const Ptr<_Chatting_Info>& line) {
    GetChattingList(line->nChatType).push_back(line);
    GetChattingList(CHAT_TYPE::ALL).push_back(line);
}

List<Ptr<_Chatting_Info>> ChattingData::GetChattingData(CHAT_TYPE nTheChatType, bool bIsSysMsgUse) const {
    // Looked up with find, as operator[] in GetChattingList() would add an empty channel.
    auto held = _chattingDataz.find(nTheChatType);
    if (held == _chattingDataz.end()) return {};
    auto lines = held->second;
    if (!bIsSysMsgUse) EraseIf(lines, [](auto& line) { return line->nChatType == CHAT_TYPE::SYSTEM; });
    return lines;
}

int64_t ChattingData::GetPilotIdx(std::string_view szTheNickName) const {
    // The first match in order of arrival wins; lines without a sender's record are passed over.
    for (auto& line : GetChattingData(CHAT_TYPE::ALL, false))
        if (line->fromPCinfo && line->szNickName() == szTheNickName) return line->fromPCinfo->nPilotIdx;
    return -1;
}

void ChattingData::AddWhisperList(const Ptr<_MicroPCInfo>& partner, const List<Ptr<_Whisper_Info>>& whisperz) {
    // Even an empty conversation leaves an entry, so GetWhisperData() then returns an empty list
    // instead of null.
    auto& held = _whisperDataz[partner->nPilotIdx];
    held.clear();
    for (auto& whisper : whisperz)
        held.push_back(
            {whisper, whisper->nFromPilotIdx == _::mydata->nPilotIdx() ? Make<_MicroPCInfo>(*_::mypcinfo()) : partner});
}

void ChattingData::AddWhisperData(const Ptr<_MicroPCInfo>& sender, const Ptr<_Whisper_Info>& whisper) {
    auto nMe = _::mydata->nPilotIdx();
    // If this player is 7, a whisper from 7 to 9 and one from 9 to 7 both go under 9. One that
    // does not involve 7 goes under -1.
    auto nPartner = whisper->nFromPilotIdx == nMe ? whisper->nToPilotIdx
                    : whisper->nToPilotIdx == nMe ? whisper->nFromPilotIdx
                                                  : -1;
    _whisperDataz[nPartner].push_back({whisper, sender});
}

const std::vector<_Whisper_InfoEX>* ChattingData::GetWhisperData(int64_t nThePilotIdx) const {
    auto held = _whisperDataz.find(nThePilotIdx);
    return held != _whisperDataz.end() ? &held->second : nullptr;
}

std::string ChattingData::ConvertSystemChat(CHAT_TYPE nTheChatType, std::string_view szTheChat) try {
    if (nTheChatType != CHAT_TYPE::SYSTEM) return std::string(szTheChat);
    auto line = record::ParseJson(szTheChat);
    auto memo = Make<_PostMemoData>(); // a mail's text is filled in the same way
    auto& paramz = memo->memoParamz;
    if (auto* values = line.as<record::Nodes>())
        for (auto& value : *values) {
            auto* text = value.as<std::string>();
            paramz.push_back(text ? *text : record::ToJson(value));
        }
    auto nStringInfoIdx = paramz.empty() ? std::nullopt : ParseNumber<int32_t>(paramz[0]);
    if (!nStringInfoIdx) return "";
    memo->nPostMemoIdx = *nStringInfoIdx;
    // The row number has to go, or it would fill {0} in place of "Ann".
    paramz.erase(paramz.begin());
    return PostDataMgr::ConvertPostMemoData(memo);
} catch (const record::Error&) { // lines come from the web
    return "";
}
}
