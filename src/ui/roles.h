// Windows that are asked for something from folders below their own: each derives from its role here.
#pragma once
#include "popup.h"

namespace KVR7 {

class UI_BaseLobbyFrame : public UI_BaseSingleObject<UI_BaseLobbyFrame> {
public:
    virtual void OpenLobbyUI(const std::string& szTheUIName, Dele_VoidCallback onFinished, bool bTheSpinner,
                             bool bTheShow) = 0;
    virtual void OpenLobbyPopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) = 0;

    // For the lobby scene
    virtual void Main_Town_RTT_Active(bool) = 0; // the town and whoever stands in it
    virtual void SetEnableSpinner(bool bIsShow) = 0;
    virtual void ShowLobby() = 0; // its main screen, and the screens that were open
    bool m_bIsLoading = false;
};

class UI_BaseInGameFrame : public UI_BaseSingleObject<UI_BaseInGameFrame> {
public:
    virtual void OpenInGamePopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) = 0;
};
}
