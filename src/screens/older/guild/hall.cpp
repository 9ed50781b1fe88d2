// A member's first page, which has tabs of its own.
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "records/account_messages.h"
#include "records/older/guild_messages.h"
#include "screens/older/common/wing_header.h"
#include "social.h"
#include "texts/guild.h"

namespace KVR7 {

// Gives a guild's hall its own row of tabs and shows the page of the chosen one. The base loads
// the pages, labels the tabs and routes each choice to a virtual callback, while the two halls
// derived from it supply the tab list and react to messages. A page is shown only while the hall
// is open and the player is in a guild; otherwise an empty name hides them. The older hall also
// sends the level-up request that its growth page asks for.
class UI_BaseWingHall : public UI_Base {
protected:
    BOUND(Transform, trn_Pages);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab); // tells of its choice whenever it is shown

    virtual TabPages::Tabs Tabs() const = 0;
    virtual void OnCallback_FrameWork_MainTab(int32_t nTheSelectIdx) {
        m_pages.ShowOnly(m_bIsShow && IsRegistered() ? TabPages::PageOf(Tabs(), nTheSelectIdx) : "");
    }

private:
    TabPages m_pages;

    Routine Initialize() override {
        // The pages are loaded before the base initialises, so that a tab chosen during the setup
        // already has its page.
        co_await m_pages.Load(trn_Pages, Tabs());
        co_await UI_Base::Initialize();
    }
    void InitSetting() override {
        // The lambda calls the virtual method, so a derived hall's override runs and can add its
        // own requests.
        m_pFrameWork_MainTab->SetCallBack([this](int32_t nIdx) { OnCallback_FrameWork_MainTab(nIdx); });
        m_pFrameWork_MainTab->SetMainTabLabel(TabPages::Labels(Tabs()));
    }
    // Nothing here brings the page back on reopening. That is left to the tab strip, which repeats
    // its choice when shown.
    void OnHide() override { m_pages.ShowOnly(""); }
};

class UI_Wing_Base_M : public UI_BaseWingHall {
    // These values index kTabs, so both must keep the same order.
    enum Tab { SUPPLY, GROWTH, MANAGEMENT };
    static constexpr TabPages::Tab kTabs[] = {{Say::GuildSupplies, "UI_Wing_Base_Supply_M"},
                                              {Say::GuildGrowth, "UI_Wing_Growth_M"},
                                              {Say::GuildAffairs, "UI_Wing_Management"}};
    TabPages::Tabs Tabs() const override { return kTabs; }

    void FrameWorkInit() override {
        m_pFrameWork_MainTab->SetActiveCount(4, 6);
        m_pFrameWork_MainTab->SelectMainTab(SUPPLY, true);
    }
    void OnCallback_FrameWork_MainTab(int32_t nTheSelectIdx) override {
        UI_BaseWingHall::OnCallback_FrameWork_MainTab(nTheSelectIdx);
        // Each choice of this tab asks for the members afresh. Without a guild there is no list to
        // ask for.
        if (nTheSelectIdx == MANAGEMENT && IsRegistered()) _MsgMgr::ReqFleetMemberList(OwnFleetIdx());
        // Posted for every choice, not just for GROWTH, so that leaving that tab switches the
        // model view off again.
        Post<_Msg4Client_RTT_SetActive>([&](auto& msg) {
            msg.bIsEnable = nTheSelectIdx == GROWTH;
            if (msg.bIsEnable) msg.szRTTName = "UI_Wing_Growth_RTT";
        });
    }
    void DoMsg(const BasePacket* p) override {
        if (As<SM_K7_Msg_PilotRefresh>(p) || As<SM_K7_Req_FleetMemberList>(p) || As<SM_K7_Req_FleetInfo>(p)
            || As<SM_K7_Req_FleetInfoEdit>(p))
            m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        // The strip is touched only when membership has changed. Showing it repeats its choice,
        // which opens the page and may send requests, so doing this on each refresh would repeat
        // them. A player who has just joined gets the page this way.
        if (m_pFrameWork_MainTab->m_bIsShow != IsRegistered()) m_pFrameWork_MainTab->SetViewState(IsRegistered());
    }
};
WINDOW(UI_Wing_Base_M)

// The older hub's. It shows the guild above its tabs, and asks for the growth that its page wants.
class UI_Wing_Base : public UI_BaseWingHall {
    BOUND(UILabel, lbl_Wing_Gift_Text, lbl_Wing_Dues_Text);
    BOUND(UIButton, btn_Wing_Gift, btn_Wing_Dues);
    SUB(UI_WingHeader, m_pWingHeader);
    SUB(UI_WingScores, m_pWingScores);
    SUB(UI_Flash, m_pWing_Upgrade_Effect);
    Ptr<_FleetInfo> m_pFleetInfo;

    static constexpr TabPages::Tab kTabs[] = {{Say::GuildStore, "UI_Wing_Base_Shop"},
                                              {Say::GuildGrowth, "UI_Wing_Base_Growth"},
                                              {Say::GuildSupplies, "UI_Wing_Base_Supply"},
                                              {Say::GuildCraftsTab, "UI_Wing_Base_Skill"},
                                              {Say::GuildWarTab, "UI_Wing_Base_War"}};
    TabPages::Tabs Tabs() const override { return kTabs; }

    void FrameWorkInit() override {
        m_pFrameWork_MainTab->SetActiveCount(5);
        // Index 4 is the last entry of kTabs, so this hall opens on the guild war page.
        m_pFrameWork_MainTab->SelectMainTab(4, true);
        SetButtonEnable(btn_Wing_Gift, false); // it leads nowhere, as the next
        SetButtonEnable(btn_Wing_Dues, false);
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (TakeWing(pThePacket, m_pFleetInfo)) {
            m_bNeedRefresh = true;
            // The level-up answer itself brings the changed guild, so the effect plays only if
            // TakeWing accepted that message.
            if (m_bIsReady && As<SM_K7_Req_FleetLevelUp>(pThePacket)) m_pWing_Upgrade_Effect->Play();
        }
        // A wish that arrives before the hall is ready, or while the effect still plays, is
        // dropped and not kept for later. The player has to press again.
        if (As<_Msgz4Client_UI_Wing_Upgrade>(pThePacket) && m_bIsReady && !m_pWing_Upgrade_Effect->m_bShowEffect)
            _MsgMgr::ReqFleetLevelUp();
    }
    void UpdateView_Main() override {
        m_pWingHeader->SetWing(m_pFleetInfo);
        m_pWingScores->SetWing(m_pFleetInfo);
        SetTexts({{lbl_Wing_Gift_Text, Say::GuildGift}, {lbl_Wing_Dues_Text, Say::GuildDues}});
    }
};
WINDOW(UI_Wing_Base)
}
