// The lobby's screen for airplanes: hangar, factory and medals, a tab each.
#include "app/messages/older_lobby.h"
#include "app/messages/scenes.h"
#include "factory_tab.h"
#include "hangar_tab.h"
#include "medal_tab.h"
#include "screens/older/common/lobby_screen.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "texts/gear.h"
#include "texts/tips.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// Switches between three pages with the main tab widget: its callback turns a page on when the
// tab's index equals HANGAR, FACTORY or MEDAL and turns the others off. The lists are built by
// message. Choosing the hangar posts a request for its list, while the medal rows are built here,
// when _Msg4Client_Make_ScrollView comes and the medal tab is selected, and SetupListItem fills
// them from the medal sheet.
class UI_AirplaneStorage : public UI_BaseLobbyScreen {
    SUB(UI_AirplaneStorage_Hangar, m_pAirplaneStorage_Hangar);
    SUB(UI_AirplaneStorage_Factory, m_pAirplaneStorage_Factory);
    SUB(UI_AirplaneStorage_Medal, m_pAirplaneStorage_Medal);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab); // after the pages: as it appears, it hides all but one
    enum Tab { HANGAR, FACTORY, MEDAL };

public:
    void SelectMainTab(int32_t nTheMainTabIdx) override { m_pFrameWork_MainTab->SelectMainTab(nTheMainTabIdx, true); }
    // The tab goes back to HANGAR before the base call, so the screen doesn't reopen on the tab it
    // was left on. Until m_bIsReady the selection is skipped.
    void SetViewState(bool bTheValue) override {
        if (m_bIsReady && bTheValue) m_pFrameWork_MainTab->SelectMainTab(HANGAR, false);
        UI_BaseMain::SetViewState(bTheValue);
    }
    void Hide() override {
        UI_BaseMain::Hide();
        Post<_Msg4Client_Resource_Refresh>();
    }

private:
    void FrameWorkInit() override {
        m_pFrameWork_MainTab->SetActiveCount(4, 5);
        m_pFrameWork_MainTab->SetMainTabLabel(
            {Say::HeroesInStorage, Say::WorkshopInStorage, Say::MedalsInStorage, Say::Attic});
        m_pFrameWork_MainTab->SetCallBack([this](int32_t nTab) { OnCallback_FrameWork_MainTab(nTab); });
        m_pFrameWork_Tip->Set(Say::TipTitleHeroes, Say::TipHeroes);
        m_pFrameWork_Close->SetCallBack([this] {
            Post<_Msg4Client_Resource_Refresh>();
            Hide();
        });
        _UIMgr::LoadLobbyPopup("UI_Common_Reset_Item_Popup");
    }
    void FrameWorkSetting() override { m_pFrameWork_Title->SetTitleText(Say::HeroesInStorage); }
    // The name must match the one given to Restart in DoMsg, or a list still being built would go
    // on after the screen is hidden.
    void OnHide() override { StopRoutine("MakeScrollView_AirplaneStorage"); }

    void OnCallback_FrameWork_MainTab(int32_t nTab) {
        // A tab selected while the screen is hidden must neither open a page nor post anything.
        if (!m_bIsShow) return;
        Post<_Msg4Client_Hangar_RTT_Idle_Motion>();
        if (nTab == HANGAR) m_pAirplaneStorage_Hangar->m_pFrameWork_SubTab->SelectSubTab(0, false);
        m_pAirplaneStorage_Hangar->SetViewState(nTab == HANGAR);
        m_pAirplaneStorage_Factory->SetViewState(nTab == FACTORY);
        m_pAirplaneStorage_Medal->SetViewState(nTab == MEDAL);
        // Posted last, when the hangar page has already been switched on.
        if (nTab == HANGAR) Post<_Msg4Client_Make_ScrollView_Hangar>();
    }

    void DoMsg(const BasePacket* pThePacket) override {
        static constexpr std::pair<int32_t, int32_t> kGuidedTabs[] = {{2101, 1}, {1009, 2}, {1010, 3}, {6001, 4}};
        if (!m_bIsShow) return;
        if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket))
            for (auto [nButtonIdx, nTab] : kGuidedTabs)
                if (nButtonIdx == p->nButtonIdx) SelectMainTab(nTab);
        // The message doesn't say which list it means, so the selected tab decides.
        if (auto* p = As<_Msg4Client_Make_ScrollView>(pThePacket); p && m_pFrameWork_MainTab->m_nSelectedIdx == MEDAL) {
            auto& rows = m_pAirplaneStorage_Medal->lstListItemz;
            const auto nMedals = int32_t(Sheet<After_ItemInfoz_Medal>().size());
            Restart("MakeScrollView_AirplaneStorage",
                    MakeScrollView({{rows.begin(), rows.end()}, nMedals, p->onFinished, 5, MEDAL}));
        }
    }
    // nInfoOrderIdx is a position in the sheet, from 0 to nMedals - 1, not a medal's own index.
    // The cast holds only because the rows handed to MakeScrollView come from the medal page.
    void SetupListItem(UI_BaseItem& row, int32_t nInfoOrderIdx) override {
        static_cast<UI_AirplaneStorage_Medal_ListItem&>(row).SetMedalInfoz(
            Sheet<After_ItemInfoz_Medal>()[nInfoOrderIdx]);
    }
};
WINDOW(UI_AirplaneStorage)
}
