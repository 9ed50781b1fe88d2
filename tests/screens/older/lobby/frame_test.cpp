#include "lobby.h"

TEST_F(InLobby, APopupOpensUnderAnyFormOfItsName) {
    for (auto* szName : {"UI_Option_Popup", "ui_option_popup", "Option_Popup", "OPTION"}) {
        LoadPopup(szName, true);
        EXPECT_TRUE(Sees("UI_Option_Popup")) << szName;
        Back();
    }
    for (auto* szName : {"UI_", "_POPUP", "UI_Cash_Popup"}) {
        bool bFinished = false;
        _UIMgr::LoadLobbyPopup(szName, [&] { bFinished = true; });
        WaitForFrame();
        EXPECT_TRUE(bFinished && !_UIMgr::m_pNowOpenUI()) << szName;
    }
    OpenScreen("ui_gift");
    EXPECT_TRUE(Sees("UI_Gift"));
}
