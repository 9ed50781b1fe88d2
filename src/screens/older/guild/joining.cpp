/*
 * Collects the guilds a player can join, page by page, and handles the answer to a request to
 * join. Filling a row also reports its position, and that is what triggers the request for the
 * next page. Answers are merged into one list without doubles, after which a new layout is asked
 * for. A search empties the list and starts it again with a keyword.
 */
#include "joining.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/older/guild_messages.h"
#include "service/request.h"
#include "texts/guild.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_Wing_Join_ListItem)
WINDOW(UI_Wing_Join)

// -- One guild

void UI_Wing_Join_ListItem::FrameWorkInit() {
    m_pWingHeader->m_szLevelFormat = "Lv.{0}";
    SetButtonEvent(btn_WingJoin, [this] {
        // The key is the same for every row, so quick presses on two different guilds count as a
        // double press too.
        if (DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_Secession"))
            _MsgMgr::ReqFleetJoin(m_pFleetInfo->fleetInfo().nFleetIdx);
    });
}
void UI_Wing_Join_ListItem::SetWingInfo(const Ptr<_FleetInfo>& pTheFleetInfo) {
    // Stored before Show(), because OnShow() looks at it and hides a row without a guild.
    m_pFleetInfo = pTheFleetInfo;
    Show();
    RefreshUI(true);
}
void UI_Wing_Join_ListItem::OnShow() {
    if (!m_pFleetInfo) Hide();
}
void UI_Wing_Join_ListItem::UpdateView_Main() {
    // Ranks 1 to 3 get a picture and later ones a number: rank 2 uses "RVR_reward_2", rank 7 shows
    // "7". A rank of 0 shows neither.
    const int32_t nRank = m_pFleetInfo->fleetPointInfo().nRank_FleetPoint;
    SetTexture(txr_Wing_Join_Rank_Number, nRank >= 1 && nRank < 4 ? Format("RVR_reward_{0}", nRank) : "");
    SetLabelText(lbl_Wing_Join_Rank_Nember, nRank >= 4 ? std::to_string(nRank) : "");
    m_pWingHeader->SetWing(m_pFleetInfo);
    SetPlainText(lbl_Wing_Join_Message, m_pFleetInfo->fleetInfo().szGreeting);
    SetTexts({{lbl_Wing_Join_Text, Say::JoinGuild}});
}

// -- The list

void UI_Wing_Join::InitSetting() {
    for (int32_t nPage : {0, 1}) _MsgMgr::ReqFleetList(nPage);
}
void UI_Wing_Join::Rewind() {
    m_lstItemDataz.clear();
    m_nSelectedListItemIdx = 1;
    for (int32_t nPage : {0, 1, 2}) _MsgMgr::ReqFleetList(nPage);
}
void UI_Wing_Join::UpdateView_Main() {
    SetLabelText(lbl_Empty, m_lstItemDataz.empty() ? Lang(Say::NoGuildAnsweredYet) : "");
}

void UI_Wing_Join::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Req_FleetList>(pThePacket); p && !p->listFleetInfo.empty()) {
        if (p->nErrCode == ERRCODE::SUCCESS)
            Gather(p->listFleetInfo);
        else
            UI_Common_Popup::Tell(Say::GuildsNotListed);
    }
    if (auto* p = As<SM_K7_Req_FleetJoin>(pThePacket)) OnJoinAnswer(p->nErrCode);
    if (auto* p = As<_Msg4Client_FleetSearch>(pThePacket)) {
        m_lstItemDataz.clear();
        // Adds nothing, but redraws and asks for a layout, so the old rows go before the answer
        // arrives.
        Gather({});
        K7DAziMgr::pRequest()->Send<CM_K7_Req_FleetList>([&](auto& msg) {
            msg.nPage = 0;
            msg.szKeyword = p->szFleetSearchText;
        });
    }
}
// Skips null entries and guilds whose number is already held, so a page may be asked for twice.
// The entry that came first stays, and new ones follow in order of arrival.
void UI_Wing_Join::Gather(const List<Ptr<_FleetInfo>>& wings) {
    auto numberOf = [](const Ptr<_FleetInfo>& pWing) { return pWing->fleetInfo().nFleetIdx; };
    for (auto& pWing : wings)
        if (pWing && std::ranges::find(m_lstItemDataz, numberOf(pWing), numberOf) == m_lstItemDataz.end())
            m_lstItemDataz.push_back(pWing);
    m_bNeedRefresh = true;
    AskForLayout();
}
void UI_Wing_Join::OnJoinAnswer(ERRCODE nCode) {
    using enum ERRCODE;
    if (nCode == SUCCESS) {
        Post<_Msgz4Client_UI_Wing_Refresh>();
        return Hide();
    }
    TellByCode(nCode,
               {{FLEETJOIN_FAIL_ALREADY_MEMBER, Say::YouHaveAGuild},
                {FLEETJOIN_FAIL_WRONG_FLEET, Say::GuildIsGone},
                {FLEETJOIN_FAIL_FULL, Say::GuildIsFull},
                {FLEETJOIN_FAIL_CLOSED, Say::GuildTakesNobodyIn}},
               Say::CouldNotJoinGuild);
}

void UI_Wing_Join::SetupListItem(UI_BaseItem& row, int32_t i) {
    static_cast<UI_Wing_Join_ListItem&>(row).SetWingInfo(m_lstItemDataz[i]);
    SelectedListItem(i);
    // With 6 entries, the last is row 5 and the loop reports rows 6 to 17. Together with row 4
    // this asks for pages 2 to 5, enough to go on filling a short list without scrolling.
    if (i + 1 == std::ssize(m_lstItemDataz)) // the rows that stay empty want entries too
        while (++i < std::ssize(m_pListItemz)) SelectedListItem(i);
}
void UI_Wing_Join::SelectedListItem(int32_t nTheSelectedListItemIdx) {
    constexpr int32_t kRowsPerRequest = 4;
    // The whole division groups rows by four. Starting from 1, row 4 gives 1 and asks for page 2;
    // rows 5 to 7 still give 1 and no longer match, until row 8 asks for page 3.
    if (nTheSelectedListItemIdx / kRowsPerRequest == m_nSelectedListItemIdx)
        _MsgMgr::ReqFleetList(++m_nSelectedListItemIdx);
}
}
