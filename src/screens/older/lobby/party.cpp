// The party of up to four pilots: who is in it, and who could be invited.
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "records/older/friends.h"
#include "screens/older/common/main_screen.h"
#include "screens/older/common/pilot.h"
#include "screens/older/common/plane_gauges.h"
#include "state/data.h"
#include "tables/airplanes.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {

// -- Its members

class UI_Lobby_Party_Info_ListItem : public UI_Base {
    BOUND(Transform, trn_Lobby_Party_Player_Host);
    BOUND(UILabel, lbl_Status_ATK, lbl_Status_DEF, lbl_Lobby_Party_PlayerName, lbl_Lobby_Party_PlayerLevel);
    BOUND(UITexture, txr_Lobby_Party_PlayerClass);
    SUB(UI_FrameWork_Gauge, m_pFrameWork_Gauge_ATK);
    SUB(UI_FrameWork_Gauge, m_pFrameWork_Gauge_DEF);
    // Null means that this place in the party is free.
    Ptr<_PCSimpleInfo> m_pPCSimpleInfo;

public:
    void SetLobbyPartyInfo(const Ptr<_PCSimpleInfo>& pTheMember) { m_pPCSimpleInfo = pTheMember; }
    // A row without a member stays hidden whatever is asked of it. UpdateView_Main relies on this,
    // as it reads the member without a test.
    void SetViewState(bool bTheValue) override { UI_Base::SetViewState(bTheValue && m_pPCSimpleInfo); }

private:
    void DoMsg(const BasePacket* pThePacket) override {
        // Both messages just mark the row as stale; their contents are not read here, and the
        // drawing is left to the next refresh.
        if (As<SM_K7_Msg_FormationPilotRefresh>(pThePacket) || As<SM_K7_Req_FormationInviteAccept>(pThePacket))
            m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        auto& member = *m_pPCSimpleInfo;
        const auto pMaster = K7DAziMgr::pData()->formationdata.GetMaster();
        // The host is known by pilot number, not by pointer, because the two records may be
        // different objects. With no master the mark stays off.
        SetActive(trn_Lobby_Party_Player_Host, pMaster && pMaster->nPilotIdx == member.nPilotIdx);
        SetTexts({{lbl_Status_ATK, Say::PartyAttack}, {lbl_Status_DEF, Say::PartyDefence}});
        SetPlainText(lbl_Lobby_Party_PlayerName, member.szNickName);
        SetLabelText(lbl_Lobby_Party_PlayerLevel, Format("LV.{0}", member.nLevel));
        SetTexture(txr_Lobby_Party_PlayerClass, ClassIconOf(member.nLevel));
        ShowStats(member.equippedPlaneItem().get());
    }
    void ShowStats(const _PlaneItemInfo* pPlane) { // a remodel that is not known leaves the gauges as they are
        PlaneStats stats(pPlane ? Sheet<AirplaneInfo>().Find(pPlane->nInfoIdx) : nullptr);
        if (pPlane)
            for (auto& [nSlot, pSlot] : pPlane->PlaneRemodelSlotz) {
                auto* pRemodel = pSlot ? Sheet<AirplaneRemodelInfo>().Find(pSlot->nPlaneRemodelInfoIdx) : nullptr;
                if (!pRemodel) return;
                stats.Add(*pRemodel);
            }
        // The gauges are touched after the whole sum is made, so a half-added plane is not shown.
        stats.ATK.ShowOn(*m_pFrameWork_Gauge_ATK);
        stats.DEF.ShowOn(*m_pFrameWork_Gauge_DEF);
    }
};
WINDOW(UI_Lobby_Party_Info_ListItem)

class UI_Lobby_Party_Info : public UI_Base { // a tap on it offers to leave
    BOUND(Transform, trn_Lobby_Party_Exit);
    BOUND(UILabel, lbl_Lobby_Party_Exit);
    BOUND(UIButton, btn_Lobby_Player_Info);
    SUB_LIST(UI_Lobby_Party_Info_ListItem, m_lstPartyListItemz, "pref_Lobby_Party_Info_List_01..04");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeF_Cancel);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeA_Exit);

    static bool IsInParty() { return K7DAziMgr::pData()->formationdata.isFormation(); }

    void FrameWorkInit() override {
        // Outside a party the same tap closes the panel instead of opening it.
        SetButtonEvent(btn_Lobby_Player_Info, [this] { SetActive(trn_Lobby_Party_Exit, IsInParty()); });
        m_pFrameWork_Button_TypeF_Cancel->Set(Say::Cancel, [this] { SetActive(trn_Lobby_Party_Exit, false); });
        // The panel goes away at once, without waiting for the service to answer the request to
        // leave.
        m_pFrameWork_Button_TypeA_Exit->Set(Say::LeaveParty, [this] {
            _MsgMgr::ReqFormationLeave();
            Post<_Msg4Client_Lobby_ExitParty_ChangePlane>();
            Hide();
        });
    }
    void UpdateView_Main() override { SetTexts({{lbl_Lobby_Party_Exit, Say::LeaveTheParty}}); }
    // Closes the question along with the window, so that it is not still open at the next showing.
    void OnHide() override { SetActive(trn_Lobby_Party_Exit, false); }
    void DoMsg(const BasePacket* pThePacket) override {
        // A list that comes before the window is ready is dropped, as its rows may not be there to
        // take it.
        if (auto* p = As<_Msg4Client_UI_Party_Info>(pThePacket); p && m_bIsReady) {
            // Rows take the pilots by position, so the message must hold an entry for each row; a
            // null entry marks a free place.
            for (size_t i = 0; auto& pRow : m_lstPartyListItemz) pRow->SetLobbyPartyInfo(p->PCSimpleInfoz[i++]);
            SetViewState(IsInParty()); // the town also tells of a party that has just ended
            Bus().PostRefresh();
        }
        // Covers a party that ends by a change of its pilots, with no new list sent to this
        // window.
        if (As<SM_K7_Msg_FormationPilotRefresh>(pThePacket) && !IsInParty()) Hide();
    }
};
WINDOW(UI_Lobby_Party_Info)

// -- Invitations

class UI_Lobby_Party_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_Airplane_Name);
    SUB(UI_PilotLine, m_pPilotLine);
    SUB(UI_FrameWork_Button, m_pLobby_Player_Invite);
    Ptr<_PCSimpleInfo> m_pFriendInfo;

public:
    // Stores the pilot for the button and the refresh, and hands the same pointer to the line in
    // one step.
    void SetItemData(const Ptr<_PCSimpleInfo>& pThePilot) { m_pPilotLine->SetPilot(m_pFriendInfo = pThePilot); }

private:
    // Needs a pilot: UpdateView_Main leaves early on null before it asks this.
    bool IsOfOurSide() const { return m_pFriendInfo->nNationCode == Int(K7DAziMgr::GetNationCode()); }

    void FrameWorkInit() override {
        m_pPilotLine->m_szLevelFormat = "LV.{0}";
        m_pPilotLine->m_bShowLastLogin = false;
        // The handler reads the pilot at the moment of the tap, so a row that was given to
        // somebody else while scrolling invites the one it shows now. The side is tested here as
        // well as in UpdateView_Main.
        m_pLobby_Player_Invite->Set(Say::Invite, [this] {
            if (IsOfOurSide())
                _MsgMgr::ReqFormationInvite(*m_pFriendInfo);
            else
                UI_Common_Popup::SetPopup(Say::AMessage, Say::OnTheOtherSide);
        });
    }
    void UpdateView_Main() override {
        // A row that has been given nobody hides itself, and the lines below may then read the
        // pilot freely.
        if (!m_pFriendInfo) return Hide();
        const auto pPlane = m_pFriendInfo->equippedPlaneItem();
        auto* pRow = pPlane ? Sheet<AirplaneInfo>().Find(pPlane->nInfoIdx) : nullptr;
        // A pilot without a plane, or with one the table does not know, gets a blank name rather
        // than that of the row's previous pilot.
        SetLabelText(lbl_Airplane_Name, pRow ? Lang(pRow->nAirplaneNameIdx) : "");
        // An invitation needs both: the pilot is online and of our nation.
        m_pLobby_Player_Invite->SetEnabled(m_pFriendInfo->bIsLogin && IsOfOurSide());
    }
};
WINDOW(UI_Lobby_Party_ListItem)

// The two tabs and their list, of the popup and of the screen.
class UI_Lobby_Party_Invite_ScrollView : public UI_Base {
    BOUND(Transform, trn_Party_Player_Select, trn_Party_Friend_Select);
    BOUND(UILabel, lbl_Party_Player, lbl_Party_Friend, lbl_Party_Empty);
    BOUND(UIButton, btn_Party_Player, btn_Party_Friend);
    SUB_LIST(UI_Lobby_Party_ListItem, m_lstParty_ListItem, "pref_Lobby_Party_ListItem0..11");

public:
    enum Tab { FRIENDS, RECOMMENDED };
    void Begin(Tab nTheTab) { // with nobody, until the answers come
        m_lstFriend.clear();
        m_lstRecommandFriend.clear();
        // Asks for friends whichever tab is chosen; recommendations have to be requested by the
        // caller, as the popup does after this call.
        _MsgMgr::ReqFriendList();
        Select(nTheTab);
    }
    // Takes away the button of the town tab but leaves the selection alone, which starts as
    // RECOMMENDED. The caller must still begin with FRIENDS.
    void KeepToFriends() { SetActive(btn_Party_Player, false); }

private:
    Tab m_nSelectedIdx = RECOMMENDED;
    List<Ptr<_FriendInfo>> m_lstFriend, m_lstRecommandFriend;
    Ref<UI_ScrollViewInfo> m_ScrollViewMain;
    // Chosen anew at each call, so an answer for the tab that is not open is stored without
    // disturbing the open one.
    auto& m_lstPartyInviteList() const { return m_nSelectedIdx == FRIENDS ? m_lstFriend : m_lstRecommandFriend; }

    void Select(Tab nTheTab) {
        m_nSelectedIdx = nTheTab;
        RefreshUI(true);
    }
    void InitSetting() override {
        SetButtonEvent(btn_Party_Player, [this] { Select(RECOMMENDED); });
        SetButtonEvent(btn_Party_Friend, [this] { Select(FRIENDS); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Req_FriendList>(pThePacket)) {
            TakeMutualFriends(*p);
            m_bNeedRefresh = true;
        }
        // An empty answer is passed over and the earlier recommendations stay, whereas an empty
        // friend list does replace the old one.
        if (auto* p = As<SM_K7_Req_RecommendFriend>(pThePacket); p && !p->recommendFriendz.empty()) {
            m_lstRecommandFriend = p->recommendFriendz;
            m_bNeedRefresh = true;
        }
        // While hidden the request is ignored, and its callback is not passed on.
        if (auto* p = As<_Msg4Client_Make_ScrollView_Party_Invite>(pThePacket); p && m_bIsShow) Build(p->onFinished);
    }
    void TakeMutualFriends(const SM_K7_Req_FriendList& msg) {
        m_lstFriend.clear();
        for (auto& pFollower : msg.listFollower) {
            // A friend is somebody found in both lists: followers A, B, C and followed B, D leave
            // just B. Null entries on either side match nobody. The result keeps the followers'
            // order but takes the records of the followed.
            auto isHim = [&](auto& p) { return p && pFollower && p->nPilotIdx == pFollower->nPilotIdx; };
            if (auto found = std::ranges::find_if(msg.listFollow, isHim); found != msg.listFollow.end())
                m_lstFriend.push_back(*found);
        }
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Party_Player, Say::InTown}, {lbl_Party_Friend, Say::Friends}});
        SetActive(trn_Party_Player_Select, m_nSelectedIdx == RECOMMENDED);
        SetActive(trn_Party_Friend_Select, m_nSelectedIdx == FRIENDS);
        // The label is written in both cases, because an old notice would otherwise stay above a
        // list that has since filled.
        SetLabelText(lbl_Party_Empty, m_lstPartyInviteList().empty() ? Lang(Say::NobodyIsAround) : "");
        Build({});
    }
    void Build(Dele_VoidCallback onFinished) {
        const UI_ScrollViewSetupInfo setup{{m_lstParty_ListItem.begin(), m_lstParty_ListItem.end()},
                                           int32_t(m_lstPartyInviteList().size()),
                                           std::move(onFinished)};
        // The scroll view is made once, on the first build, and kept; later builds hand it a new
        // setup with the present count.
        if (!m_ScrollViewMain) m_ScrollViewMain = UI_ScrollViewInfo::Make(setup);
        m_ScrollViewMain->Build(setup, [this](UI_BaseItem& row, int32_t i) {
            // The number is tested against the list as it stands at the call, and one beyond its
            // end leaves the row untouched.
            if (auto& pilots = m_lstPartyInviteList(); i < std::ssize(pilots))
                static_cast<UI_Lobby_Party_ListItem&>(row).SetItemData(pilots[i]);
        });
    }
    void OnHide() override { // the lobby brings its left menu back
        Post<_Msg4ClickedButton_Lobby>([](auto& msg) { msg.nButton = 3; });
    }
};
WINDOW(UI_Lobby_Party_Invite_ScrollView)

class UI_Lobby_Party_Invite_Popup : public UI_BasePopup<UI_Lobby_Party_Invite_Popup> {
    SUB(UI_Lobby_Party_Invite_ScrollView, m_pScrollView);

    void FrameWorkInit() override {
        SetTitle(Say::Party);
        m_pScrollView->Begin(m_pScrollView->RECOMMENDED);
    }
    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        if (!msg.bIsOpen) return Hide();
        // Emptying comes before the request and before showing, so the window does not open on the
        // pilots of last time.
        m_pScrollView->Begin(m_pScrollView->RECOMMENDED);
        _MsgMgr::ReqRecommendFriend();
        Show();
    }
};
WINDOW(UI_Lobby_Party_Invite_Popup)

class UI_Lobby_Party_Invite : public UI_BaseMain { // friends only; no frame loads it
    SUB(UI_Lobby_Party_Invite_ScrollView, m_pScrollView);
    SUB(UI_FrameWork_Close, m_pFrameWork_Close);

public:
    void SetInvite() { _MsgMgr::ReqFriendList(); }

private:
    Routine Initialize() override {
        co_await UI_BaseMain::Initialize();
        // The town tab is taken away before the list begins, and the window shows last, when its
        // one tab is already chosen.
        m_pScrollView->KeepToFriends();
        m_pScrollView->Begin(m_pScrollView->FRIENDS);
        Show();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // This just asks for the friends again; the answer is taken in by the scroll view, which
        // listens for it itself.
        if (auto* p = As<_Msg4Client_Lobby_Open_UI>(pThePacket); p && p->szUIName == "UI_Lobby_Party_Invite")
            SetInvite();
    }
};
WINDOW(UI_Lobby_Party_Invite)
}
