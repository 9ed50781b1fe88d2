// A hero in the older game's lobby, with all its gates open and the board of events closed.
#pragma once
#include "app/messages/windows.h"
#include "older.h"
#include "scenes/older/lobby_scene.h"
#include "service/older_guides.h"
#include "ui/roles.h"
#include "ui/ui_mgr.h"

class InLobby : public Older {
protected:
    void SetUp() override {
        Begin();
        Enter();
    }
    void Enter(bool bAllOpen = true) { // after Begin; a fixture with rows of its own adds them between the two
        K7DAziMgr::m_pContentMgr()->SetIsAllOpen(bAllOpen);
        _UIMgr::ActiveBlind(false); // as after signing in
        Post<_Msg4Client_SceneChange>([](auto& msg) { msg.nSceneIdx = ENUM_SCENE_MGR::SCENE_MGR_LOBBY; });
        Wait();
        ASSERT_TRUE(WaitUntil(SceneMgr_Lobby::CheckIsReady, 10));
        OpenPopup("UI_Event", {.bIsOpen = false});
        Wait(0.6);
    }

    void OpenScreen(const std::string& szClass, int32_t nTab = 0) {
        Post<_Msg4Client_Lobby_Open_UI>([&](auto& msg) {
            msg.szUIName = szClass;
            msg.nMainTabIdx = nTab;
        });
        WaitForFrame();
    }
    void LoadPopup(const std::string& szClass, bool bShow = false) { // then it is ready for its message
        _UIMgr::LoadLobbyPopup(szClass, {}, bShow);
        WaitForFrame();
    }
    void WaitForFrame() { // also after a tap that opens something through it
        Wait();
        EXPECT_TRUE(WaitUntil([] { return !UI_BaseLobbyFrame::Instance()->m_bIsLoading; }, 5));
        Wait(0.6); // the back key rests after the spinner
    }
};
