// Windows that are asked for something from folders below their own: each derives from its role here.
#pragma once
#include "popup.h"

namespace KVR7 {

class UI_BaseLobbyFrame : public UI_BaseSingleObject<UI_BaseLobbyFrame> {
public:
    virtual void OpenLobbyUI(const std::string& szTheUIName, Dele_VoidCallback onFinished, bool bTheSpinner,
                             bool bTheShow) = 0;
    virtual void OpenLobbyPopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) = 0;
};

class UI_BaseInGameFrame : public UI_BaseSingleObject<UI_BaseInGameFrame> {
public:
    virtual void OpenInGamePopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) = 0;
};
}
