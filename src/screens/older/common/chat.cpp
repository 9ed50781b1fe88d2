/*
 * Carries typed text to the chat requests and shows what was said as coloured lines. The input bar
 * hands its text to a replaceable function, m_send, which starts out as the normal channel. Of the
 * two lists, the short one collects chat packets itself while it is ready, and the popup rereads
 * the channel's stored history at each redraw. Both draw through the same base row.
 */
#include "chat.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "app/option_value_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "state/chatting_data.h"
#include "texts/realm.h"
#include "texts/town.h"
#include "ui/popup.h"
#include "ui/widgets/tabs.h"
#include "verbatim.h"

namespace KVR7 {

// -- The input bar

WINDOW(UI_AirField_Chatting)

void UI_AirField_Chatting::InitSetting() {
    // The lambda looks up m_send when something is sent, so a later SetSend takes effect without
    // setting up the input again.
    m_pChatting_Input = &SetUpChatInput(*trn_Chatting_Input, lbl_Chatting_Text, *btn_Chatting_Send,
                                        [this](const std::string& szChat) { m_send(szChat); });
}

void UI_AirField_Chatting::OnShow() {
    m_pChatting_Input->Set("    ");
    Bus().PostRefresh();
}

void UI_AirField_Chatting::SayAloud(const std::string& szChat) { _MsgMgr::ReqChat(szChat, CHAT_TYPE::NORMAL); }

void UI_AirField_Chatting::SetPCSimpleInfo(const Ptr<_PCSimpleInfo>& pTo, ENUM_CHAT_TYPE TheChatType) {
    // Any type but a whisper goes back to the normal channel and ignores the player given. For a
    // whisper the function keeps its own copy of the pointer, and drops the text if it is null.
    if (TheChatType != ENUM_CHAT_TYPE::CHAT_TYPE_WHISPER) return SetSend(SayAloud);
    SetSend([pTo](const std::string& szChat) {
        if (pTo) _MsgMgr::ReqWhisper(szChat, pTo->szNickName, pTo->nPilotIdx, pTo->nNationCode);
    });
}

// -- Lines

WINDOW(UI_AirField_Chatting_ListItem)
WINDOW(UI_Chatting_Popup_ListItem)
WINDOW(UI_AirField_ChattingList)

void UI_BaseChatRow::SetLine(std::optional<Chatting_Info> line) {
    m_line = std::move(line);
    RefreshUI(true);
}

void UI_BaseChatRow::UpdateView_Main() {
    SetActive(trn_Chatting_Line, m_line.has_value());
    // The old texts stay in the labels, but their parent has just been hidden.
    if (!m_line) return;
    const CHAT_TYPE nType = m_line->nChatType;
    auto write = [this](UILabel* pLabel, std::string_view szText, CHAT_TYPE nColor) {
        // The text is made verbatim first and coloured afterwards; the other way round, the colour
        // codes would count as part of what was said.
        SetLabelText(pLabel, _gValueMgr::FormatChatColor(Verbatim(szText), nColor));
    };
    write(lbl_Chatting_UserName, m_line->szNickName, m_bColorsName ? nType : CHAT_TYPE{});
    write(lbl_Chatting_Message, ChattingData::ConvertSystemChat(nType, m_line->szChat), nType);
}

void UI_AirField_Chatting_ListItem::ShowLog(const SubList<UI_AirField_Chatting_ListItem>& rows, const ChatLog& log) {
    // Rows beyond the end of the log get null and turn blank, so no older line stays behind.
    for (size_t i = 0; i < rows.size(); ++i)
        if (rows[i]) rows[i]->SetChattingInfo(i < log.size() ? &log[i] : nullptr);
}

void UI_Chatting_Popup_ListItem::SetChattingInfo(const _Chatting_Info* p) {
    if (!p) return SetLine({});
    // Copies the texts out of the record, so the row does not depend on it afterwards.
    SetLine(Chatting_Info{std::string(p->szNickName()), std::string(p->szChat), 0, p->nChatType});
}

bool UI_Chatting_Popup_ListItem::ShowHistory(const SubList<UI_Chatting_Popup_ListItem>& rows, CHAT_TYPE nChannel,
                                             size_t nLines) {
    // The system channel shows its messages even if the option for them is off.
    const bool bWithSystem = nChannel == CHAT_TYPE::SYSTEM || OptionValueMgr::bIsSysMsg();
    const auto linez = K7DAziMgr::pChattingData()->GetChattingData(nChannel, bWithSystem);
    // Begins so that the newest lines fit: of 11 lines with 8 wanted it starts at 3. With only 3
    // lines the minimum keeps the unsigned difference at 0, and the rows after the third turn
    // blank.
    for (size_t i = linez.size() - std::min(nLines, linez.size()); auto& pRow : rows)
        pRow->SetChattingInfo(i < linez.size() ? linez[i++].get() : nullptr);
    return !linez.empty();
}

void UI_AirField_ChattingList::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Req_Chat>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS && m_bIsReady) {
        m_lstChatting_Info.Add(p->szNickName(), p->szChat, p->nChatType);
        m_bNeedRefresh = true;
    }
}

// -- The popup with all channels

class UI_Chatting_Popup : public UI_BasePopup<UI_Chatting_Popup> {
    SUB_LIST(UI_Chatting_Popup_ListItem, m_lstListItemz, "pref_Chatting_Popup_ListItem00..07");
    SUB(UI_FrameWork_SubTab, m_pFrameWork_SubTab_Chatting);
    SUB(UI_AirField_Chatting, m_pAirField_Chatting);

    static constexpr size_t MAX_CHAT_SLOT = 8;
    // The order is that of the tabs, and m_nSelectedTabIdx is an index into it. Labels and tab
    // count are both made from this table.
    static constexpr struct {
        int32_t nLabel;
        CHAT_TYPE nChannel;
    } kTabs[] = {{Say::AllChat, CHAT_TYPE::ALL},     {Say::TownChat, CHAT_TYPE::NORMAL},
                 {Say::GuildChat, CHAT_TYPE::FLEET}, {Say::NewsChat, CHAT_TYPE::SYSTEM},
                 {Say::RealmWar, CHAT_TYPE::RVR},    {Say::PartyChat, CHAT_TYPE::FORMATION}};
    int32_t m_nSelectedTabIdx = 0;
    CHAT_TYPE Channel() const { return kTabs[m_nSelectedTabIdx].nChannel; }

    void FrameWorkInit() override {
        std::vector<Wording> labelz;
        for (auto& tab : kTabs) labelz.emplace_back(tab.nLabel);
        m_pFrameWork_SubTab_Chatting->SetSubTabActive(int32_t(labelz.size()));
        m_pFrameWork_SubTab_Chatting->SetSubTabLabel(labelz);
        m_pFrameWork_SubTab_Chatting->SetCallBack([this](int32_t nTab) { OnCallback_FrameWork_SubTab(nTab); });
        m_pAirField_Chatting->SetSend([this](const std::string& szChat) {
            // News can only be read. "All" is a view and no channel to speak in, so what is typed
            // there goes out as normal chat.
            if (Channel() == CHAT_TYPE::SYSTEM) return;
            _MsgMgr::ReqChat(szChat, Channel() == CHAT_TYPE::ALL ? CHAT_TYPE::NORMAL : Channel());
        });
        SetTitle(Say::Talk);
    }

    void OnShow() override { m_pFrameWork_SubTab_Chatting->SelectSubTab(0, true); }

    void OnCallback_FrameWork_SubTab(int32_t nSelectTab) {
        // A tab chosen during an animation is dropped before the selection changes.
        if (_gValueMgr::IsUIAnimationPlaying()) return;
        const bool bIsKnown = nSelectTab >= 0 && nSelectTab < std::ssize(kTabs);
        if (!bIsKnown) DebugEx::LogError("ERR~~!! nSelectTab 없어!! : {0}", nSelectTab);
        // Channel() indexes the table unchecked, so an unknown tab must become 0 here.
        m_nSelectedTabIdx = bIsKnown ? nSelectTab : 0;
        RefreshUI();
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // The packet only triggers the redraw; the lines themselves come from the stored history.
        if (auto* p = As<SM_K7_Req_Chat>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        SetActive(m_pAirField_Chatting.pref(), Channel() != CHAT_TYPE::SYSTEM);
        UI_Chatting_Popup_ListItem::ShowHistory(m_lstListItemz, Channel(), MAX_CHAT_SLOT);
    }
};
WINDOW(UI_Chatting_Popup)
}
