// Players follow one another, each on his own; two who both do are friends.
#include "records/older/friends.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "screens/older/common/pilot.h"
#include "social.h"
#include "tables/global_value.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/guild.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// One player in a list, with the buttons to follow him, let him go, see his details or send him
// fuel. The row only sends requests. The follow lists are changed by UI_Friend when the answers
// come, and the row reads its state from K7DAziMgr at each refresh.
class UI_Friend_ListView_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Friend_Relation_Recommand, trn_Friend_ListItem_SendOil_Time);
    BOUND(UILabel, lbl_Friend_Relation, lbl_Friend_Recommand, lbl_Friend_Follow_Text, lbl_Friend_Release_Text);
    BOUND(UILabel, lbl_Friend_ListItem_Sendoil_Time);
    BOUND(UIButton, btn_Friend_Follow, btn_Friend_Release, btn_Friend_ListItem_Detail);
    SUB(UI_PilotLine, m_pPilotLine);
    SUB(UI_PilotEquipment, m_pPilotEquipment);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeA); // sends fuel
    SUB(UI_Flash, m_pFriend_ListItem_SendOil_Effect);
    Ptr<_FriendInfo> m_pFriendInfo;
    bool m_bIsRecommended = false; // the tab of the recommended is chosen

public:
    void SetFriendInfo(const Ptr<_FriendInfo>& pTheFriendInfo) { // null hides it
        // Must be set before Show, because OnShow looks at it and hides the row again when it is
        // null.
        m_pFriendInfo = pTheFriendInfo;
        Show();
        RefreshUI(true);
    }
    void SetRecommanInfo() { Hide(); }

private:
    void FrameWorkInit() override {
        SetButtonEvent(btn_Friend_Follow, [this] {
            // A tap that AddButtonTick turns down sends nothing.
            if (DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_Friend_Follow"))
                _MsgMgr::ReqFriendFollow(m_pFriendInfo->nPilotIdx);
        });
        SetButtonEvent(btn_Friend_Release, [this] {
            if (!DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_Friend_Release")) return;
            // The number is copied when the popup opens: the row may be given another player
            // before the answer, and the request must still name the one who was tapped.
            UI_Common_Popup::SetPopup(Say::OneMoreThing, Say::StopFollowing, [nPilotIdx = m_pFriendInfo->nPilotIdx] {
                _MsgMgr::ReqFriendFollowEnd(nPilotIdx);
            });
        });
        SetButtonEvent(btn_Friend_ListItem_Detail, [this] {
            constexpr const char* kPopup = "UI_Common_Member_Detail_Popup";
            // Holds the player as he was at the tap, since loading ends later and the row may have
            // changed by then.
            _UIMgr::LoadLobbyPopup(kPopup, [pFriend = m_pFriendInfo] { // not before, or a new popup would miss him
                Post<_Msgz4Client_UI_Friend_ListView_ListItem>([&](auto& msg) { msg.pFriendInfo = pFriend; });
                OpenPopup(kPopup);
            });
        });
        m_pFrameWork_Button_TypeA->Set("", [this] {
            if (!DoubleButtonCheckMgr::AddButtonTick("OnCallback_FrameWork_Button_TypeA")) return;
            _MsgMgr::ReqFriendFuelSend(m_pFriendInfo->nPilotIdx);
            UI_Common_Popup::Tell(Say::FuelSent);
        });
    }
    void OnShow() override {
        if (!m_pFriendInfo) Hide();
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // Until the row is ready, messages are dropped, as the handlers below use its bound parts.
        if (!m_bIsReady) return;
        if (As<SM_K7_Req_FriendFollow>(pThePacket) || As<SM_K7_Req_FriendFollowEnd>(pThePacket)) m_bNeedRefresh = true;
        if (auto* p = As<_Msg4Client_UI_Friend_Select_MainTab>(pThePacket)) {
            // Tab 0 is RECOMMENDED in UI_Friend::Tab; the two must change together.
            m_bIsRecommended = p->nSelectTab == 0;
            m_bNeedRefresh = true;
        }
        // UI_Friend posts this at each choice of a tab, so that a running effect does not carry
        // over to the players of the next one.
        if (As<_Msg4Client_UI_Friend_Close_Effect>(pThePacket)) m_pFriend_ListItem_SendOil_Effect->Stop();
        // One answer can name several pilots, and the sending time is noted for each of them. The
        // refresh then works out the waiting time anew.
        if (auto* p = As<SM_K7_Req_FriendFuelSend>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            m_pFriend_ListItem_SendOil_Effect->Play();
            for (int64_t nPilotIdx : p->nSuccessPilotIdxz) K7DAziMgr::SetFriendFuelSendTime(nPilotIdx);
            m_bNeedRefresh = true;
        }
    }

    void UpdateView_Main() override {
        const bool bFollow = K7DAziMgr::CheckFollow(m_pFriendInfo), bFollower = K7DAziMgr::CheckFollower(m_pFriendInfo);
        m_pPilotLine->SetPilot(m_pFriendInfo);
        m_pPilotEquipment->SetPilot(m_pFriendInfo);
        SetTexts({{lbl_Friend_Follow_Text, Say::FollowTab}, {lbl_Friend_Release_Text, Say::LetGo}});
        SetTexts({{lbl_Friend_Recommand, Say::SuggestedFriends}});
        // Both ways makes them friends; one way names the side that follows; neither leaves the
        // label empty.
        SetLabelText(lbl_Friend_Relation, bFollow     ? Lang(bFollower ? Say::Friends : Say::FollowTab)
                                          : bFollower ? Lang(Say::Followers)
                                                      : "");
        SetActive(trn_Friend_Relation_Recommand, m_bIsRecommended);
        SetActive(btn_Friend_Follow, !bFollow);
        SetActive(btn_Friend_Release, bFollow);

        const int32_t nRemain = m_pFriendInfo->GetNextFuelSendRemainSec(GlobalValue::nFriend_Gift_Fuel_Interval);
        SetLabelText(lbl_Friend_ListItem_Sendoil_Time, HoursMinutesSeconds(nRemain));
        // For a followed player the clock and the button take turns: with 1 second left the clock
        // still shows and the button is off, at 0 the clock goes and the button works. The tab of
        // the recommended keeps the button off in any case.
        SetActive(trn_Friend_ListItem_SendOil_Time, bFollow && nRemain >= 1);
        m_pFrameWork_Button_TypeA->SetEnabled(bFollow && nRemain < 1 && !m_bIsRecommended);
    }
};
WINDOW(UI_Friend_ListView_ListItem)

// Those of a recommendation whom the player does not follow yet. Null: it is another message, or recommends nobody.
List<Ptr<_FriendInfo>> RecommendedStrangers(const BasePacket* pThePacket) {
    List<Ptr<_FriendInfo>> strangers;
    auto* p = As<SM_K7_Req_RecommendFriend>(pThePacket);
    if (!p || p->recommendFriendz.empty()) return strangers;
    // Turns the null list into an empty one. If all the recommended are followed already, the
    // caller thus gets an empty list to show, not null, which would mean that there was no
    // recommendation.
    strangers.clear();
    for (auto& pPlayer : p->recommendFriendz)
        if (pPlayer && !K7DAziMgr::CheckFollow(pPlayer)) strangers.push_back(pPlayer);
    return strangers;
}

// Holds the players of the chosen tab, but does not lay them out itself. It posts a request, which
// UI_Friend answers by taking Listing() and building the scroll view; the rows are then filled
// through SetupListItem.
class UI_Friend_ListView : public UI_BaseWingList {
    BOUND(UILabel, lbl_Empty);
    SUB_LIST(UI_Friend_ListView_ListItem, m_lstFriend_ListItem, "pref_Friend_ListView_ListItem00..09");
    List<Ptr<_FriendInfo>> m_lstFriendz;

public:
    void SetFriendList(const List<Ptr<_FriendInfo>>& friends) { // and shows itself
        // Stored before the request is posted, because the screen reads the number of rows from it
        // through Listing().
        m_lstFriendz = friends;
        MakeScrollView(TapType::FRIEND);
        Show();
    }
    static void MakeScrollView(TapType nType, Dele_VoidCallback onFinished = {}) { // the screen lays out FRIEND only
        Post<_Msg4Client_Make_ScrollView_Firend>([&](auto& msg) {
            msg.pType = nType;
            msg.onFinished = onFinished;
        });
    }
    UI_ScrollViewSetupInfo Listing() const override { return ListOf(m_lstFriend_ListItem, m_lstFriendz); }
    void SetupListItem(UI_BaseItem& row, int32_t i) override {
        // An index past the end gives null, which hides the row. The cast holds because Listing
        // offers only rows of this type.
        static_cast<UI_Friend_ListView_ListItem&>(row).SetFriendInfo(i < std::ssize(m_lstFriendz) ? m_lstFriendz[i]
                                                                                                  : nullptr);
    }

private:
    void UpdateView_Main() override { SetLabelText(lbl_Empty, m_lstFriendz.empty() ? Lang(Say::NobodyHereYet) : ""); }
};
WINDOW(UI_Friend_ListView)

class UI_Friend_SearchView : public UI_Base {
    BOUND(Transform, trn_Friend_Search_Bar, trn_Friend_Search_Panel);
    BOUND(UILabel, lbl_Friend_Search_Text, lbl_Friend_Search);
    BOUND(UIButton, btn_Friend_Search);
    BOUND(UITexture, txr_Friend_Search_BG);
    Ref<UIInput> m_pFriend_Search_Bar;

public:
    void ActiveSearchPanel(bool bTheValue) { SetActive(trn_Friend_Search_Panel, bTheValue); } // the bar lies on it
    void SetBackgroundTexture(std::string_view szName) { SetTexture(txr_Friend_Search_BG, szName); }

private:
    void InitSetting() override {
        m_pFriend_Search_Bar = &PlainInput(trn_Friend_Search_Bar->GetGameObject(), lbl_Friend_Search_Text);
        m_pFriend_Search_Bar->characterLimit = GlobalValue::nMaxNickNameLen;
        // Typing must refresh the view, since UpdateView_Main decides there whether the search
        // button works.
        m_pFriend_Search_Bar->onChange.Set([this] { RefreshUI(); });
        SetButtonEvent(btn_Friend_Search, [this] {
            const std::string szName = m_pFriend_Search_Bar->Value();
            // The player's own name is turned down here, without asking the server.
            if (szName == K7DAziMgr::pPCInfo()->szNickName)
                return UI_Common_Popup::SetPopup(Say::OneMoment, Say::ThatIsYou);
            _MsgMgr::ReqFriendSearch(szName);
        });
    }
    void OnShow() override { m_pFriend_Search_Bar->Set("", false); }
    void UpdateView_Main() override {
        // The length is counted in bytes, so a letter that takes three bytes in UTF-8 counts as
        // three. Both bounds are allowed.
        const auto nBytes = std::ssize(m_pFriend_Search_Bar->Value());
        SetButtonEnable(btn_Friend_Search,
                        nBytes >= GlobalValue::nMinNickNameLen && nBytes <= GlobalValue::nMaxNickNameLen);
        SetTexts({{lbl_Friend_Search, Say::Search}});
    }
};
WINDOW(UI_Friend_SearchView)

class UI_Friend : public UI_BaseSocialScreen {
    SUB(UI_Friend_ListView, m_pFriend_ListView);
    SUB(UI_Friend_SearchView, m_pFriend_SearchView);
    // The order is that of the labels in FrameWorkInit, and the rows rely on RECOMMENDED being 0.
    enum Tab { RECOMMENDED, FOLLOWED, FOLLOWERS, SEARCH };
    bool m_bHasFound = false; // a search or a recommendation has been answered

    Routine Initialize() override {
        co_await UI_Base::Initialize();
        // Shown only once the base has finished its own setup, because OnShow already uses the
        // tabs and the list.
        Show(true);
    }
    void FrameWorkInit() override {
        m_pFrameWork_NpcStanding->SetViewInfo(17);
        m_pFrameWork_Tip->Set(Say::Friends, Say::AboutFriends);
        m_pFrameWork_MainTab->SetCallBack([this](int32_t) { OnCallback_FrameWork_MainTab(); });
        m_pFrameWork_MainTab->SetActiveCount(4);
        m_pFrameWork_MainTab->SetMainTabLabel({Say::SuggestedFriends, Say::FollowTab, Say::Followers, Say::Search});
        m_pFrameWork_MainTab->SelectMainTab(RECOMMENDED, false);
    }
    void FrameWorkSetting() override { m_pFrameWork_Title->SetTitleText(Say::Friends); }
    void OnShow() override {
        _MsgMgr::ReqFriendList();
        _MsgMgr::ReqRecommendFriend();
        OnCallback_FrameWork_MainTab(); // the list and the search have appeared with it
    }

    void OnCallback_FrameWork_MainTab() {
        const int32_t nTab = m_pFrameWork_MainTab->m_nSelectedIdx;
        // Posted before the list is filled, so that the rows hear which tab they belong to.
        Post<_Msg4Client_UI_Friend_Select_MainTab>([&](auto& msg) { msg.nSelectTab = nTab; });
        Post<_Msg4Client_UI_Friend_Close_Effect>();
        m_pFriend_SearchView->ActiveSearchPanel(nTab == SEARCH);
        if (nTab == FOLLOWED) return m_pFriend_ListView->SetFriendList(K7DAziMgr::GetFollowList());
        if (nTab == FOLLOWERS) return m_pFriend_ListView->SetFriendList(K7DAziMgr::GetFollowerList());
        // The search begins with an empty list, whose label says that nobody is here, until an
        // answer fills it.
        if (nTab == SEARCH) return m_pFriend_ListView->SetFriendList({});
        // The recommended are kept nowhere, and the list may hold another tab's players by now, so
        // they are asked for again.
        if (nTab == RECOMMENDED && m_bHasFound) return _MsgMgr::ReqRecommendFriend();
        // Reached on the recommended tab before anything was found: the list stays hidden until
        // ShowFound brings it back.
        m_pFriend_ListView->Hide();
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (!m_bIsReady) return;
        if (auto* p = As<SM_K7_Req_FriendList>(pThePacket)) {
            // Both lists are replaced before the tab is chosen again, since that reads them back
            // from K7DAziMgr.
            K7DAziMgr::SetFollowList(p->listFollow);
            K7DAziMgr::SetFollowerList(p->listFollower);
            OnCallback_FrameWork_MainTab();
        }
        if (auto* p = As<SM_K7_Req_FriendFollow>(pThePacket); p && p->friendInfo)
            if (!K7DAziMgr::CheckFollow(p->friendInfo)) {
                K7DAziMgr::AddFollow(p->friendInfo);
                OnCallback_FrameWork_MainTab();
            }
        if (auto* p = As<SM_K7_Req_FriendFollowEnd>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            K7DAziMgr::RemoveFollow(p->nFollowEndPilotIdx);
            OnCallback_FrameWork_MainTab();
        }
        if (auto* p = As<SM_K7_Req_FriendSearch>(pThePacket)) ShowFound(p->listSearchList);
        // Runs for every message: for all but a recommendation the result is null, and ShowFound
        // ignores it.
        ShowFound(RecommendedStrangers(pThePacket));

        if (auto* p = As<_Msg4Client_Make_ScrollView_Firend>(pThePacket); p && p->pType == TapType::FRIEND) {
            auto setup = m_pFriend_ListView->Listing();
            // The caller's callback travels in the message and is handed on with the setup, to be
            // called when the layout is done.
            setup.m_onSetupFinished = p->onFinished;
            Restart("MakeScrollView", MakeScrollView(std::move(setup)));
        }
    }
    void ShowFound(const List<Ptr<_FriendInfo>>& players) {
        if (players.isNull()) return;
        m_bHasFound = true;
        m_pFriend_ListView->SetFriendList(players);
    }
    // The screen holds no players itself, so it passes the row on to the list view that does.
    void SetupListItem(UI_BaseItem& row, int32_t i) override { m_pFriend_ListView->SetupListItem(row, i); }
};
WINDOW(UI_Friend)

// The first five of a recommendation. No screen places it.
class UI_Friend_Recommand : public UI_Base {
    SUB_LIST(UI_Friend_ListView_ListItem, m_lstFriend_Recommand_ListItem, "pref_Friend_ListView_ListItem00..04");
    Ref<UI_ScrollViewInfo> m_pScrollView;

    void InitSetting() override { _MsgMgr::ReqRecommendFriend(); }
    void DoMsg(const BasePacket* pThePacket) override {
        const auto strangers = RecommendedStrangers(pThePacket);
        // Null means that the message was no recommendation. An empty list goes on and shows the
        // view without players.
        if (strangers.isNull() || !m_bIsReady) return;
        Show();
        auto& rows = m_lstFriend_Recommand_ListItem;
        // Never more rows than players: eight strangers fill the five rows, three fill only three.
        // This also keeps the index below within the list.
        const UI_ScrollViewSetupInfo setup{{rows.begin(), rows.end()},
                                           int32_t(std::min(rows.size(), strangers.size()))};
        // Made with the first recommendation and only built anew with later ones.
        if (!m_pScrollView) m_pScrollView = UI_ScrollViewInfo::Make(setup);
        // The list is captured by value, as the callback may outlive this call and its local list.
        m_pScrollView->Build(setup, [strangers](UI_BaseItem& row, int32_t i) {
            static_cast<UI_Friend_ListView_ListItem&>(row).SetFriendInfo(strangers[i]);
        });
    }
};
WINDOW(UI_Friend_Recommand)
}
