// The root of the lobby's windows: it loads each by its name when it is first wanted, and opens it.
#include "app/k7dazi_mgr.h"
#include "app/value_mgr.h"
#include "lobby.h"
#include "scenes/older/lobby_scene.h"
#include "screens/older/common/main_screen.h"
#include "state/data.h"
#include "state/user_data.h"
#include "texts/common.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/loading.h"
#include "ui/resource_mgr.h"
#include "ui/roles.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// There are two ways in. A message names a main screen, which LoadUI opens by the rule in its row;
// a call to OpenLobbyPopup or OpenLobbyUI names a smaller window, which Open shows or hides before
// it runs the caller's callback. Both share Load, the spinner and m_bIsLoading, and both are
// routines that go on over several frames, so whatever they use must outlive the call that started
// them.
class UI_Lobby_Frame : public UI_BaseLobbyFrame {
    BOUND(Transform, trn_Lobby_Panel_DragItem);
    SUB(UI_Loading_Spinner, m_pLoading_Spinner);

    // How ShowScreen brings up a window once it is loaded, and which tab it then stands on.
    enum class Rule {
        ITSELF, // it shows itself when it is loaded
        SHOW,
        ANNOUNCE, // a popup that waits to be called
        FIRST_TAB,
        MISSION_TAB, // where the player has left the missions
        SAME_TAB,    // or else the row's
        // The tab named in the message, at each opening and not just the first.
        ASKED_TAB,
    };
    struct Screen {
        std::string_view szClass;
        Rule nRule;
        // Read for SAME_TAB only, when the window's tab bar has nothing selected or there is no
        // bar.
        int32_t nTab;
        // Has the town behind the screen switched off once the screen is up. Screens that leave it
        // false open over the lobby.
        bool bCoversTown;
    };
    // Names are compared without regard to case. The text of szClass also serves as the key of
    // m_dicWindowz, so it has to last as long as the frame, as literals do.
    static constexpr Screen kScreens[] = {
        {"UI_AirField", Rule::ITSELF, 0, true},    {"UI_AirplaneStorage", Rule::FIRST_TAB, 0, true},
        {"UI_Challenge", Rule::SAME_TAB, 0, true}, {"UI_Command", Rule::ITSELF, 0, true},
        {"UI_Friend", Rule::SAME_TAB, 3, true},    {"UI_Mission", Rule::MISSION_TAB, 0, true},
        {"UI_PVP", Rule::SAME_TAB, 0, true},       {"UI_Quest", Rule::SAME_TAB, 1, true},
        {"UI_Raid", Rule::SAME_TAB, 0, true},      {"UI_RVR", Rule::SAME_TAB, 0, true},
        {"UI_Shop", Rule::ASKED_TAB, 0, true},     {"UI_Trafficker", Rule::SAME_TAB, 0, true},
        {"UI_WeaponLab", Rule::ANNOUNCE, 0, true}, {"UI_Wing_M", Rule::SAME_TAB, 0, true},
        {"UI_Gift", Rule::SHOW, 0, false},         {"UI_7Day_Event", Rule::ITSELF, 0, false},
        {"UI_Ranking", Rule::ANNOUNCE, 0, false},
    };
    // A popup has to be listed here to be found by OpenLobbyPopup. Names are compared by keyOf, so
    // two entries that shorten to the same key would both lead to the first.
    static constexpr std::string_view kPopups[] = {"UI_Mission_Popup",
                                                   "UI_Raid_Popup",
                                                   "UI_RVR_Popup",
                                                   "UI_AirplaneStorage_Factory_Popup",
                                                   "UI_Common_Reset_Item_Popup",
                                                   "UI_FrameWork_Item_Buy_Popup",
                                                   "UI_WeaponLab_Upgrade_Popup",
                                                   "UI_WeaponLabResult_Popup",
                                                   "UI_Command_Tactician_Popup",
                                                   "UI_QuestResult_Popup",
                                                   "UI_Purchase_Popup",
                                                   "UI_Trafficker_Popup",
                                                   "UI_SkyGacha_Popup",
                                                   "UI_Option_Popup",
                                                   "UI_Chatting_Popup",
                                                   "UI_Tip_Popup",
                                                   "UI_ItemUse_Popup",
                                                   "UI_ItemSell_Popup",
                                                   "UI_ItemSell_Notice_Popup",
                                                   "UI_Command_Supplies_Popup",
                                                   "UI_AirField_Sales_Popup",
                                                   "UI_AirField_Sales_Display_Popup",
                                                   "UI_AirField_UserShop_Popup",
                                                   "UI_AirField_UserInfo_Popup",
                                                   "UI_BuyResult_Popup",
                                                   "UI_Sales_Popup",
                                                   "UI_RandomBox_Popup",
                                                   "UI_Lobby_ADReward_Popup",
                                                   "UI_Wing_Mark_Change_Popup",
                                                   "UI_RVR_Ranking_Popup",
                                                   "UI_AirField_Ranking_Popup",
                                                   "UI_AirField_GloryBalloon_Popup",
                                                   "UI_AirField_Channel_Select_popup",
                                                   "UI_Wing_Donate_Popup",
                                                   "UI_Wing_Base_War_Popup",
                                                   "UI_Common_Member_Detail_Popup",
                                                   "UI_Lobby_Party_Invite_Popup",
                                                   "UI_AirField_UserInfomation_Popup",
                                                   "UI_Name_Change_Popup",
                                                   "UI_Event",
                                                   "UI_StayConnected_Detail_Popup"};
    // Loaded and hidden before the lobby appears. ShowLobby only looks for UI_Lobby_Party_Info and
    // never loads it, so that entry has to stay.
    static constexpr std::string_view kLoadedAtOnce[] = {"UI_WeaponLab",
                                                         "UI_AirplaneStorage",
                                                         "UI_Gift",
                                                         "UI_Wing_M",
                                                         "UI_Mission",
                                                         "UI_Event",
                                                         "UI_Lobby_Party_Info",
                                                         "UI_Chatting_Popup",
                                                         "UI_Option_Popup",
                                                         "UI_Lobby_Party_Invite_Popup",
                                                         "UI_AirField_UserInfo_Popup",
                                                         "UI_FrameWork_Item_Buy_Popup",
                                                         "UI_Purchase_Popup",
                                                         "UI_BuyResult_Popup",
                                                         "UI_Lobby_ADReward_Popup",
                                                         "UI_Tip_Popup",
                                                         "UI_Trafficker_Popup",
                                                         "UI_Sales_Popup"};

    // The keys are views and own no text. A value is null when the name was only looked up or its
    // window has ended, so each use tests it.
    std::map<std::string_view, Ref<UI_Base>> m_dicWindowz; // that it has loaded, by class; most screens end when closed
    // The same window as the map's UI_Lobby entry, kept with its own type. Loops over the map
    // therefore reach the lobby too.
    Ref<UI_Lobby> m_pLobby;

    // -- Loading

    UI_Base* Find(std::string_view szClass) {
        if (UI_Base* pShared = UI_BaseAnyPopup::Find(szClass)) return pShared; // whoever has loaded it
        // A name not seen before gets an empty entry here, so even a mere lookup needs a name
        // whose text stays alive.
        return m_dicWindowz[szClass];
    }
    // They lie beside the frame's own contents: the battle uses some of the popups when the lobby is out of sight.
    UI_Base* Load(std::string_view szClass) {
        // A window that is still there is handed back, so asking twice does not make two.
        if (auto* pWindow = Find(szClass)) return pWindow;
        return m_dicWindowz[szClass] = ResourceMgr::LoadWindow(transform(), std::string(szClass));
    }

    Routine Initialize() override {
        // All loads are started first and waited for further down, so the windows can get ready
        // side by side.
        for (auto szClass : kLoadedAtOnce) Load(szClass);
        // The cast is not checked: the window loaded under this name must be a UI_Lobby.
        m_pLobby = static_cast<UI_Lobby*>(Load("UI_Lobby"));
        co_await UI_Base::Initialize();
        // Held back until the windows below have come up; the last line of this routine sets it
        // for good.
        m_bIsReady = false;
        co_await WaitFor(m_pLobby.get());
        for (auto szClass : kLoadedAtOnce) {
            // Held by a Ref because the wait spans frames, and tested afterwards in case the
            // window did not last that long.
            Ref pWindow = Find(szClass);
            co_await WaitFor(pWindow);
            // UI_Event is left alone, since the line after the loop opens or closes it by the
            // player's choice for the day.
            if (pWindow && szClass != "UI_Event") pWindow->SetViewState(false);
        }
        OpenPopup("UI_Event", {.bIsOpen = !K7DAziMgr::pUserData()->IsEventPopupDailyClose()});
        // The lobby is shown before the root object is switched on, so the root does not appear
        // empty.
        ShowLobby();
        SetActive(trn_UIObj, true);
        m_bIsReady = m_bIsShow = true;
    }
    void InitSetting() override {
        // NGUI moves an item under the UIDragDropRoot while it is dragged, which frees it from the
        // clipping of the list it came from.
        trn_Lobby_Panel_DragItem->GetGameObject().Add<UIDragDropRoot>();
        m_pLoading_Spinner->GetGameObject().Add<UIPanel>(); // so that it is lifted over what is open
        m_pLoading_Spinner->SetTargetIdx(2);
        m_pLoading_Spinner->SetBGActive(true);
        K7DAziMgr::BlockMessage(false);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_Lobby_Open_UI>(pThePacket)) MSG_Msg4Client_Lobby_Open_UI(*p);
        // On the way to another scene the windows are hidden but stay loaded, since some popups
        // are used there too. The spinner goes as well, in case a load was under way.
        if (auto* p = As<_Msg4Client_SceneChange>(pThePacket); p && p->nSceneIdx != SceneMgr_Lobby::nSceneIdx) {
            for (auto& [szClass, pWindow] : m_dicWindowz)
                if (pWindow) pWindow->SetViewState(false);
            SetEnableSpinner(false);
        }
    }

    // -- For the scene

    void ShowLobby() override {
        if (m_pLobby) {
            m_pLobby->Show();
            Bus().PostRefresh();
        }
        // The party's panel is brought in line each time the lobby is shown: visible in a
        // formation, hidden outside one.
        if (auto* pParty = Find("UI_Lobby_Party_Info"))
            pParty->SetViewState(K7DAziMgr::pData()->formationdata.isFormation());
    }
    void Main_Town_RTT_Active(bool bIsActive) override {
        // The scene may ask before the lobby has loaded its town, in which case nothing happens.
        if (m_pLobby && m_pLobby->m_pMain_Town_RTT) m_pLobby->m_pMain_Town_RTT->SetViewState(bIsActive);
    }
    void SetEnableSpinner(bool bIsShow) override {
        if (m_pLoading_Spinner) {
            if (bIsShow)
                m_pLoading_Spinner->Show();
            else
                m_pLoading_Spinner->Hide();
        }
    }

    // -- Main screens

    void MSG_Msg4Client_Lobby_Open_UI(const _Msg4Client_Lobby_Open_UI& msg) {
        // A request during a load is dropped, not queued, so a quick second tap opens nothing
        // more.
        if (m_bIsLoading) return;
        const std::string szName = ToLower(msg.szUIName);
        if (auto& party = K7DAziMgr::pData()->formationdata; party.isFormation()) { // it only goes to battle, as one
            // In a party only missions and raids can be opened, and only by its leader. If the
            // leader is not known, the second check lets the request through.
            if (szName != "ui_mission" && szName != "ui_raid")
                return UI_Common_Popup::SetPopup(Say::NotNowTitle, Say::NotWithOthers);
            if (auto pMaster = party.GetMaster(); pMaster && pMaster->nPilotIdx != K7DAziMgr::pPCInfo()->nPilotIdx)
                return UI_Common_Popup::SetPopup(Say::NotNowTitle, Say::LeaderOpensThatDoor);
        }
        auto* pScreen = std::ranges::find(kScreens, szName, [](auto& row) { return ToLower(row.szClass); });
        // An unknown name is logged and goes no further. m_bIsLoading has not been set yet, so the
        // next request is still heard.
        if (pScreen == std::end(kScreens))
            return DebugEx::LogError("Err MSG_Msg4Client_Lobby_Open_UI 없음: {0}", msg.szUIName);
        StartRoutine(LoadUI(*pScreen, msg.nMainTabIdx));
    }

    // The row is taken by value, so the routine has its own copy after each co_await and does not
    // depend on the caller's.
    Routine LoadUI(Screen screen, int32_t nTheMainTabIdx) {
        m_bIsLoading = true;
        SetEnableSpinner(true);
        // Gives the spinner a frame to be drawn before the load begins.
        co_await NextFrame();
        // Must be asked before Load, which would make the answer false for a new window too.
        const bool bIsNew = !Find(screen.szClass);
        Ref pWindow = Load(screen.szClass);
        co_await WaitFor(pWindow);
        if (pWindow) {
            // A new window gets the asked tab before it is shown. For UI_Ranking, which is only
            // announced afterwards, this is the one place where tab 3 of the bottom strip takes
            // effect.
            if (bIsNew) SelectMainTab(*pWindow, nTheMainTabIdx);
            ShowScreen(*pWindow, screen, nTheMainTabIdx);
        }
        co_await NextFrame();
        // From here on the steps run even if no window came, or the spinner would stay and
        // m_bIsLoading would block all later screens.
        SetEnableSpinner(false);
        // Posted after the screen is up, so that the town does not vanish with nothing yet in
        // front of it.
        if (screen.bCoversTown) Post<_Msg4Client_RTT_SetActive>([](auto& msg) { msg.bIsEnable = false; });
        m_bIsLoading = false;
    }

    static void SelectMainTab(UI_Base& window, int32_t nTheMainTabIdx) {
        // A window without main tabs is not a UI_BaseMain and is left as it is.
        if (auto* pMain = dynamic_cast<UI_BaseMain*>(&window)) pMain->SelectMainTab(nTheMainTabIdx);
    }
    static void ShowScreen(UI_Base& window, const Screen& screen, int32_t nTheMainTabIdx) {
        if (screen.nRule == Rule::ITSELF) return;
        if (screen.nRule == Rule::ANNOUNCE) return OpenPopup(screen.szClass);
        // The window may still be hidden here, so inactive children are searched as well;
        // otherwise its tab bar would be missed.
        const auto bars = window.GetGameObject().GetInChildren<UI_FrameWork_MainTab>(true);
        auto* pTabs = bars.empty() ? nullptr : bars.front();
        // The marker moves first: the tabs tell their screen of it as they appear, so the page follows.
        if (pTabs && screen.nRule == Rule::FIRST_TAB) pTabs->SelectMainTab(0, false);
        if (pTabs && screen.nRule == Rule::MISSION_TAB)
            pTabs->SelectMainTab(_gValueMgr::Instance()->m_nMainTabIdx, false);
        window.Show(true);
        if (screen.nRule == Rule::ASKED_TAB) SelectMainTab(window, nTheMainTabIdx);
        // If the player left UI_Friend on tab 1, it opens on 1 again; with nothing selected it
        // opens on 3, from its row. The tab in the message plays no part here.
        if (screen.nRule == Rule::SAME_TAB)
            SelectMainTab(window, pTabs && pTabs->m_nSelectedIdx != -1 ? pTabs->m_nSelectedIdx : screen.nTab);
    }

    // -- Popups, and the menu of the airfield

    void OpenLobbyPopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) override {
        // UI_Raid_Popup becomes raid_popup and then raid, so callers may leave out either end of
        // the name. The size tests keep a bare ui_ or _popup from shrinking to nothing.
        constexpr auto keyOf = [](std::string_view szName) {
            std::string szKey = ToLower(szName);
            if (szKey.size() > 3 && szKey.starts_with("ui_")) szKey.erase(0, 3);
            if (szKey.size() > 6 && szKey.ends_with("_popup")) szKey.resize(szKey.size() - 6);
            return szKey;
        };
        auto* pClass = std::ranges::find(kPopups, keyOf(szPopupName), keyOf);
        SceneMgr_Lobby::SetEnableSpinner(true);
        // A name that is not listed becomes "", so the caller's callback still runs although no
        // window opens.
        StartRoutine(Open(pClass == std::end(kPopups) ? "" : *pClass, std::move(onFinished), bShow));
    }
    void OpenLobbyUI(const std::string& szTheUIName, Dele_VoidCallback onFinished, bool bTheSpinner,
                     bool bTheShow) override {
        constexpr std::string_view kMenu = "UI_AirField_UnitMenu";
        // The spinner is optional at the start, but Open switches it off at the end in either
        // case.
        if (bTheSpinner) SetEnableSpinner(true);
        StartRoutine(Open(ToLower(szTheUIName) == ToLower(kMenu) ? kMenu : "", std::move(onFinished), bTheShow));
    }

    // The view is copied into the routine but its text is not, so szClass has to point at lasting
    // text such as a row of kPopups. It may also become a key of the map.
    Routine Open(std::string_view szClass, Dele_VoidCallback onFinished, bool bShow) { // "": none, but all else happens
        // Keeps main screens from opening until this is done; MSG_Msg4Client_Lobby_Open_UI tests
        // it.
        m_bIsLoading = true;
        co_await NextFrame();
        Ref<UI_Base> pWindow = szClass.empty() ? nullptr : Load(szClass);
        co_await WaitFor(pWindow);
        if (pWindow) {
            // With bShow false the window is loaded but left hidden, ready for a later call.
            if (bShow)
                pWindow->Show();
            else
                pWindow->Hide();
        }
        co_await NextFrame();
        SetEnableSpinner(false);
        m_bIsLoading = false;
        // Comes last, when the window is loaded and the flag is down again, so the callback may
        // post to that window or ask for another screen. The lobby's gift list relies on this.
        if (onFinished) onFinished();
    }
};
WINDOW(UI_Lobby_Frame)
}
