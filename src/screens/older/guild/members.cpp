// Who is in the guild, the chosen one of them, and what has lately happened.
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "core/older_enums.h"
#include "core/result_codes.h"
#include "records/older/guild_messages.h"
#include "screens/older/common/pilot.h"
#include "social.h"
#include "texts/guild.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// A row of the member list. A tap is told to all by a posted message, so rows, window and detail
// popup learn of the choice in the same way.
class UI_Wing_Member_ListView_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Wing_Member_VIP, trn_Wing_Member_Select);
    BOUND(UILabel, lbl_Wing_Member_MemberType, lbl_Wing_Member_Information_Text, lbl_Wing_Member_Information_Value);
    BOUND(UIButton, btn_Wing_Member_ListView_ListItem);
    BOUND(UITexture, txr_Wing_MemberL_Listview_VIP);
    SUB(UI_PilotLine, m_pPilotLine);
    Ptr<_FleetMemberInfo> m_pFleetMemberInfo;
    // Each row keeps the chosen pilot, even when it shows someone else, because scrolling may
    // later give it that member. The -1 stands for no choice so far.
    int64_t m_nSelectedPilotIdx = -1;

public:
    static constexpr const char* kDetailPopup = "UI_Common_Member_Detail_Popup";
    // Also used by UI_Wing_Member to choose the player's own entry, so a tap and the first choice
    // take the same path.
    static void Select(const Ptr<_FleetMemberInfo>& pMember) {
        Post<_Msgz4Client_UI_Wing_Member_Select_ListItem>([&](auto& msg) { msg.pSelectedFleetMemberInfo = pMember; });
    }
    void SetMemberInfo(const Ptr<_FleetMemberInfo>& pTheMemberInfo) { // null hides it
        m_pFleetMemberInfo = pTheMemberInfo;
        RefreshUI(true);
    }

private:
    void FrameWorkInit() override {
        m_pPilotLine->m_szLevelFormat = "Lv{0}";
        SetButtonEvent(btn_Wing_Member_ListView_ListItem, [this] {
            if (!m_pFleetMemberInfo) return;
            // The record is copied into the callback, because the row may show another member by
            // the time the popup is loaded.
            _UIMgr::LoadLobbyPopup(kDetailPopup, [pMember = m_pFleetMemberInfo] {
                Select(pMember); // a popup that was only now loaded has missed it
                OpenPopup(kDetailPopup);
            });
            // Posted at once as well, so that the marker and the window do not wait for the load.
            Select(m_pFleetMemberInfo);
        });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msgz4Client_UI_Wing_Member_Select_ListItem>(pThePacket); p && p->pSelectedFleetMemberInfo) {
            m_nSelectedPilotIdx = p->pSelectedFleetMemberInfo->nPilotIdx();
            m_bNeedRefresh = true;
        }
        // The answer brings a new record, which replaces the one this row shows.
        // UI_Wing_Member_ListView does the same for its stored list.
        if (auto* p = As<SM_K7_Req_FleetMemberTypeSet>(pThePacket); p && p->fleetMemberInfo && m_pFleetMemberInfo)
            if (p->fleetMemberInfo->nPilotIdx() == m_pFleetMemberInfo->nPilotIdx()) {
                m_pFleetMemberInfo = p->fleetMemberInfo;
                m_bNeedRefresh = true;
            }
    }

    void UpdateView_Main() override {
        if (!m_pFleetMemberInfo) return Hide();
        auto& member = *m_pFleetMemberInfo;
        // Compared by pilot index and not by pointer, since a new list or rank change brings other
        // records for the same people.
        SetActive(trn_Wing_Member_Select, member.nPilotIdx() == m_nSelectedPilotIdx);
        // Despite its name this part depends on rank: it is shown for the head and the deputies.
        // The badge below follows isFleetVIP instead.
        SetActive(trn_Wing_Member_VIP,
                  member.nMemberType == FLEET_MEMBERTYPE::MASTER || member.nMemberType == FLEET_MEMBERTYPE::SUBMASTER);
        m_pPilotLine->SetPilot(member.simplePCInfo);
        SetPlainText(lbl_Wing_Member_MemberType, RankTag(member.nMemberType));
        SetTexture(txr_Wing_MemberL_Listview_VIP, VipBadge(member.isFleetVIP));
        SetTexts({{lbl_Wing_Member_Information_Text, Say::GuildPoints}});
        SetLabelText(lbl_Wing_Member_Information_Value, Amount(member.nFleetPoint));
    }
};
WINDOW(UI_Wing_Member_ListView_ListItem)

class UI_Wing_Member_ListView : public UI_BaseWingList { // the most points first
    SUB_LIST(UI_Wing_Member_ListView_ListItem, m_lstMemberz, "pref_Wing_Member_ListView_ListItem00..19");
    std::vector<Ptr<_FleetMemberInfo>> m_lstMemberInfoz;

public:
    UI_ScrollViewSetupInfo Listing() const override { return ListOf(m_lstMemberz, m_lstMemberInfoz); }
    void SetupListItem(UI_BaseItem& row, int32_t i) override {
        static_cast<UI_Wing_Member_ListView_ListItem&>(row).SetMemberInfo(m_lstMemberInfoz[i]);
    }

private:
    // Only the rows are emptied; the stored list stays until an answer replaces it. UI_Wing_Member
    // sends the request in its own OnShow.
    void OnShow() override {
        for (auto& pRow : m_lstMemberz) pRow->SetMemberInfo(nullptr); // until the list that was asked for comes
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Req_FleetMemberList>(pThePacket); p && !p->listFleetMember.isNull()) {
            m_lstMemberInfoz.assign(p->listFleetMember.begin(), p->listFleetMember.end());
            // Empty entries have to go before the sort, which reads the points of each, and the
            // loop over ranks below also relies on their absence.
            std::erase_if(m_lstMemberInfoz, [](auto& pMember) { return !pMember; });
            // Highest points first, and equals keep the order in which they arrived: 50, 80, 80
            // becomes 80, 80, 50 with the first 80 still ahead.
            std::ranges::stable_sort(m_lstMemberInfoz, std::greater(), [](auto& m) { return m->nFleetPoint; });
            AskForLayout();
        }
        if (auto* p = As<SM_K7_Req_FleetMemberTypeSet>(pThePacket); p && p->fleetMemberInfo)
            for (auto& pMember : m_lstMemberInfoz) // or scrolling would bring his old rank back
                if (pMember->nPilotIdx() == p->fleetMemberInfo->nPilotIdx()) pMember = p->fleetMemberInfo;
    }
};
WINDOW(UI_Wing_Member_ListView)

class UI_Wing_Member_UserLog_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_Wing_LogList_Log);

public:
    void SetHistory(const Ptr<_FleetHistory>& p) { SetPlainText(lbl_Wing_LogList_Log, p ? TextOf(*p) : ""); }

private:
    static std::string TextOf(const _FleetHistory& line) {
        // Type 1 is joining, 3 is taking something from the guild and 2 a change of rank. Any
        // other type gives an empty line.
        const std::string &szWho = line.szNickName(), &szRaid = line.szClassfiedIdx();
        if (line.nHistoryType == 1) return Lang(Say::JoinedGuild, szWho);
        if (line.nHistoryType == 3) return Lang(Say::TookFromGuild, szWho, szRaid);
        if (line.nHistoryType != 2) return "";
        // A change to NONE reads as leaving and one to MEMBER has its own sentence. Other ranks
        // are named by their enum name, or by number if they have none, so an unnamed 9 appears as
        // "9".
        const FLEET_MEMBERTYPE nType = line.nMemberType();
        if (nType == FLEET_MEMBERTYPE::MEMBER) return Lang(Say::IsMemberNow, szWho);
        if (nType == FLEET_MEMBERTYPE::NONE) return Lang(Say::LeftGuild, szWho);
        const std::string szType(EnumName(nType));
        return Lang(Say::HasNewRank, szWho, szType.empty() ? std::to_string(Int(nType)) : szType);
    }
};
WINDOW(UI_Wing_Member_UserLog_ListItem)

class UI_Wing_Member : public UI_Base {
    BOUND(UILabel, lbl_Wing_Detail_UserScore, lbl_Wing_Detail_UserScoreValue);
    BOUND(UILabel, lbl_Wing_Secession_Text);
    BOUND(UIButton, btn_Wing_Secession);
    BOUND(UITexture, txr_Wing_Member_VIP);
    SUB(UI_Wing_Member_ListView, m_pWing_Member_ListView);
    SUB(UI_PilotLine, m_pPilotLine);
    SUB(UI_PilotEquipment, m_pPilotEquipment);
    SUB_LIST(UI_Wing_Member_UserLog_ListItem, m_pListItemz, "pref_Wing_Member_UserLog_ListItem00..07");
    Ptr<_FleetMemberInfo> m_pFleetMemberInfo; // the chosen one
    List<Ptr<_FleetHistory>> m_lstFleetHistory;

    void InitSetting() override {
        // Loaded ahead without a callback, so it does not open here. A later tap asks for it again
        // and opens it.
        _UIMgr::LoadLobbyPopup(UI_Wing_Member_ListView_ListItem::kDetailPopup);
        m_pPilotLine->m_szLevelFormat = "Lv{0}";
        m_pPilotLine->m_bShowLastLogin = false;
        SetButtonEvent(btn_Wing_Secession, [] {
            // The request is passed as the callback of the question, so it is not sent by the tap
            // on the button itself.
            UI_Common_Popup::SetPopup(Say::LeaveGuild, Say::LeaveTheGuildQuestion, _MsgMgr::ReqFleetLeave);
        });
        _MsgMgr::ReqFleetMemberList(OwnFleetIdx());
        AskForOwnWing();
    }
    void OnShow() override { _MsgMgr::ReqFleetMemberList(OwnFleetIdx()); }

    void DoMsg(const BasePacket* pThePacket) override {
        // The player's own entry is chosen only while nobody is, so the list requested at each
        // showing does not take away a choice made by hand.
        if (auto* p = As<SM_K7_Req_FleetMemberList>(pThePacket); p && !m_pFleetMemberInfo) SelectOwnEntry(*p);
        // The history comes with the guild info and not with the member list. A failed answer
        // leaves the old lines standing.
        if (auto* p = As<SM_K7_Req_FleetInfo>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            m_lstFleetHistory = p->listFleetHistory;
            m_bNeedRefresh = true;
        }
        if (auto* p = As<_Msgz4Client_UI_Wing_Member_Select_ListItem>(pThePacket)) {
            // A choice from SelectOwnEntry also arrives here, since that method only posts it and
            // sets nothing itself.
            m_pFleetMemberInfo = p->pSelectedFleetMemberInfo;
            m_bNeedRefresh = true;
        }
        if (As<SM_K7_Req_FleetLeave>(pThePacket)) Hide();
    }
    static void SelectOwnEntry(const SM_K7_Req_FleetMemberList& msg) {
        if (msg.nErrCode != ERRCODE::SUCCESS)
            return DebugEx::LogError("Err - SM_K7_Req_FleetMemberList : {0}", EnumName(msg.nErrCode));
        // If the player is not in the list nothing is posted, the choice stays empty and the next
        // list is searched again.
        for (auto& pMember : msg.listFleetMember)
            if (pMember && pMember->nPilotIdx() == K7DAziMgr::GetMyPilotIdx())
                return UI_Wing_Member_ListView_ListItem::Select(pMember);
    }

    void UpdateView_Main() override {
        const auto pPilot = m_pFleetMemberInfo ? m_pFleetMemberInfo->simplePCInfo : nullptr;
        m_pPilotLine->SetPilot(pPilot);
        m_pPilotEquipment->SetPilot(pPilot);
        // The badge shows the player's own standing, while the pilot, equipment and points are
        // those of the chosen member. It stays without VIP until the player's own info is there.
        SetTexture(txr_Wing_Member_VIP, VipBadge(K7DAziMgr::pPCInfo() && K7DAziMgr::pPCInfo()->isFleetVIP()));
        // With nobody chosen the points read as 0, and the pilot parts above are given null.
        SetLabelText(lbl_Wing_Detail_UserScoreValue, Amount(m_pFleetMemberInfo ? m_pFleetMemberInfo->nFleetPoint : 0));
        SetTexts({{lbl_Wing_Detail_UserScore, Say::GuildPoints}, {lbl_Wing_Secession_Text, Say::LeaveGuild}});
        m_pListItemz.Fill(m_lstFleetHistory, [](auto& row, auto& pLine) { row.SetHistory(pLine); });
    }
};
WINDOW(UI_Wing_Member)
}
