/*
 * Both functions have a popup loaded through _UIMgr and open it in the callback that they pass
 * along: the first by its class name, the second by a message that carries the pilot.
 */
#include "lobby_popups.h"
#include "app/messages/older_town.h"
#include "ui/popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

void AskForPopup(const std::string& szClass) {
    _UIMgr::LoadLobbyPopup(szClass, [szClass] { OpenPopup(szClass); });
}

void OpenProfile(const Ptr<_PCSimpleInfo>& pThePilot) {
    if (!pThePilot) return;
    const auto open = [pThePilot] {
        Post<_Msg4Client_UI_AirField_OpenUserInfoPopup>([&](auto& msg) {
            msg.pPCSimpleInfo = pThePilot;
            msg.nPilotIdx = pThePilot->nPilotIdx;
        });
    };
    _UIMgr::LoadLobbyPopup("UI_AirField_UserInfo_Popup", open, false); // shown sooner, it would show the one before
}
}
