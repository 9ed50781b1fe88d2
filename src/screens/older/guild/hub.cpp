// The guild's main screen. It has two faces: one to join or found a guild, and one for its members.
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "joining.h"
#include "records/older/guild_messages.h"
#include "texts/guild.h"

namespace KVR7 {

// Switches the guild screen between its outsider and member pages under one row of tabs. Which tab
// list applies is decided anew from IsRegistered() at each use, so the chosen index can mean
// another page as soon as the player joins or leaves. After such a change the hubs go back to the
// first tab. UI_Wing_M loads missing pages on demand and lays out the list of the chosen page,
// while UI_Wing loads both sets at the start.
class UI_BaseWingHub : public UI_BaseSocialScreen {
protected:
    static constexpr TabPages::Tab kOutsiderTabs[] = {{Say::JoinGuildTab, "UI_Wing_Join"},
                                                      {Say::FoundGuild, "UI_Wing_Created"}};
    BOUND(Transform, trn_Pages);
    TabPages m_pages;

    virtual TabPages::Tabs MemberTabs() const = 0;
    virtual void OnCallback_FrameWork_MainTab(int32_t nTheSelectIdx) = 0;
    TabPages::Tabs Tabs() const { return IsRegistered() ? MemberTabs() : kOutsiderTabs; }
    int32_t Tab() const { return m_pFrameWork_MainTab->m_nSelectedIdx; }
    // Index 1, for example, gives "UI_Wing_Member" to a member and "UI_Wing_Created" to an
    // outsider. The name must therefore be asked for again after anything that may change
    // membership.
    std::string_view ChosenPage() const { return TabPages::PageOf(Tabs(), Tab()); }

    void FrameWorkInit() override {
        m_pFrameWork_NpcStanding->SetViewInfo(13);
        m_pFrameWork_Tip->Set(Say::Guild, Say::AboutGuild);
        m_pFrameWork_MainTab->SetCallBack([this](int32_t nIdx) { OnCallback_FrameWork_MainTab(nIdx); });
        m_pFrameWork_MainTab->SetActiveCount(int32_t(MemberTabs().size()), 3);
        m_pFrameWork_MainTab->SelectMainTab(0, false);
    }
    void FrameWorkSetting() override {
        m_pFrameWork_Title->SetTitleText(Say::Guild);
        m_pFrameWork_MainTab->SetMainTabLabel(TabPages::Labels(Tabs()));
    }
};

// The lobby's. It loads a page when it is first wanted, and scrolls the lists of its pages. The chosen page stays
// shown under it while it is closed.
class UI_Wing_M : public UI_BaseWingHub {
    static constexpr TabPages::Tab kMemberTabs[] = {{Say::GuildHall, "UI_Wing_Base_M"},
                                                    {Say::GuildMembers, "UI_Wing_Member"},
                                                    {Say::GuildStore, "UI_Wing_Base_Shop_M"}};
    TabPages::Tabs MemberTabs() const override { return kMemberTabs; }

    Routine Initialize() override {
        // Loads the pages of the face that applies now. Those of the other face come through
        // LoadChosenPage once the player has joined or left.
        co_await m_pages.Load(trn_Pages, Tabs());
        co_await UI_Base::Initialize();
        _MsgMgr::ReqSaleEventList();
        m_pages.ShowOnly(ChosenPage());
        Show(true);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (!m_bIsReady) return;
        auto* pMade = As<SM_K7_Req_FleetMake>(pThePacket);
        if ((pMade && pMade->nErrCode == ERRCODE::SUCCESS) || As<SM_K7_Req_FleetLeave>(pThePacket)
            || As<_Msgz4Client_UI_Wing_Refresh>(pThePacket)) {
            // Labels come first, because membership may have changed and the tabs still carry the
            // names of the other face. Selecting the first tab then shows its page.
            FrameWorkSetting();
            m_pFrameWork_MainTab->SelectMainTab(0, true);
        }
        if (auto* p = As<_Msg4Client_Make_ScrollView>(pThePacket)) StartRoutine(MakeScrollView_Wing_M(p->onFinished));
    }

    void OnCallback_FrameWork_MainTab(int32_t nTheSelectIdx) override {
        if (auto* pPage = m_pages.Find(ChosenPage())) {
            // Must run before ShowOnly below. Once the page is shown, m_bIsShow could no longer
            // tell a fresh opening from a repeated choice, and the list would not start over.
            if (auto* pJoin = dynamic_cast<UI_Wing_Join*>(pPage); pJoin && !pJoin->m_bIsShow) pJoin->Rewind();
            if (Tab() == 0) AskForOwnWing();
            if (Tab() == 1 && IsRegistered()) _MsgMgr::ReqFleetMemberList(OwnFleetIdx());
        } else if (!ChosenPage().empty()) {
            StartRoutine(LoadChosenPage());
        }
        // While a page is still loading, this hides the previous one. LoadChosenPage calls it
        // again when the new page is there.
        m_pages.ShowOnly(ChosenPage());
        if (nTheSelectIdx == 1)
            Post<_Msg4Client_RTT_SetActive>([](auto& msg) { msg.szRTTName = "UI_Potrait_Airplane_RTT"; });
    }
    Routine LoadChosenPage() {
        // Takes just the chosen entry: index 1 gives a span holding only the second tab. The
        // caller has checked that the page name isn't empty, which keeps the index within the
        // list.
        co_await m_pages.Load(trn_Pages, Tabs().subspan(size_t(Tab()), 1));
        // Asks for the chosen page again instead of remembering the loaded one, since the player
        // may have changed tabs during the load.
        m_pages.ShowOnly(ChosenPage());
    }

    // -- The list of the chosen page
    Routine MakeScrollView_Wing_M(Dele_VoidCallback onFinished) {
        co_await NextFrame();
        // Looked up after the wait, so a tab changed in between counts. If the page isn't ready or
        // has no list, the routine ends without calling onFinished.
        auto* pPage = m_pages.Find(ChosenPage());
        if (!pPage || !pPage->m_bIsReady) co_return;
        const auto lists = pPage->GetGameObject().GetInChildren<UI_BaseWingList>(true);
        if (lists.empty()) co_return;
        auto setup = lists[0]->Listing();
        setup.m_onSetupFinished = std::move(onFinished);
        // Gives each list a number of its own across both faces. Members use 0 to 2; outsiders are
        // moved up by the three member tabs, so joining is 3 and founding is 4.
        setup.m_nSelectedMainTabIdx = IsRegistered() ? Tab() : int32_t(std::size(kMemberTabs)) + Tab();
        co_await MakeScrollView(std::move(setup));
    }
    void SetupListItem(UI_BaseItem& row, int32_t nInfoOrderIdx) override {
        // The row finds its list through its parents, so it must stay somewhere beneath a
        // UI_BaseWingList. If ten entries were laid out and three remain, rows 0 to 2 are filled
        // and the rest hide.
        auto& list = *row.GetGameObject().GetInParents<UI_BaseWingList>();
        if (nInfoOrderIdx < list.Listing().m_nInfoCount) // it may have shrunk since it was laid out
            list.SetupListItem(row, nInfoOrderIdx);
        else
            row.Hide();
    }
};
WINDOW(UI_Wing_M)

// The one before it. It loads all at once, and scrolls nothing.
class UI_Wing : public UI_BaseWingHub {
    static constexpr TabPages::Tab kMemberTabs[] = {{Say::GuildHall, "UI_Wing_Base"},
                                                    {Say::GuildMembers, "UI_Wing_Member"}};
    TabPages::Tabs MemberTabs() const override { return kMemberTabs; }

    Routine Initialize() override {
        // Both faces are loaded before the screen opens, so the tab callback can simply show a
        // page without checking whether it exists.
        co_await m_pages.Load(trn_Pages, kMemberTabs);
        co_await m_pages.Load(trn_Pages, kOutsiderTabs);
        co_await UI_Base::Initialize();
        Show(true);
    }
    void OnShow() override { AskForOwnWing(); }
    void OnHide() override { m_pages.ShowOnly(""); }
    void OnCallback_FrameWork_MainTab(int32_t) override { m_pages.ShowOnly(ChosenPage()); }

    void DoMsg(const BasePacket* pThePacket) override {
        // Any message marks the screen for redrawing, even before it is ready. Only the refresh
        // message, which UI_Wing_Join posts after a successful join, also returns it to the first
        // tab.
        m_bNeedRefresh = true;
        if (!m_bIsReady || !As<_Msgz4Client_UI_Wing_Refresh>(pThePacket)) return;
        m_pFrameWork_MainTab->SelectMainTab(0, false);
        Show();
    }
};
WINDOW(UI_Wing)
}
