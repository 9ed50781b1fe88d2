/*
 * Opens and closes popups by name. Register enters each popup in a map owned by the world;
 * OpenPopup looks there first and then posts a message, which the popup of that name answers in
 * Receive once it is ready.
 */
#include "popup.h"
#include "app/messages/windows.h"

namespace KVR7 {

UI_BaseAnyPopup* UI_BaseAnyPopup::Find(std::string_view szName) {
    auto* pWorld = World::Current();
    if (!pWorld) return nullptr;
    auto& popups = pWorld->Own<Loaded>().popups;
    auto found = popups.find(szName);
    return found == popups.end() ? nullptr : found->second.get();
}

void OpenPopup(std::string_view szName, PopupValues values) {
    if (!WindowTable::Find(szName)) return DebugEx::LogWarning("There is no window {0}", szName);
    auto* pPopup = UI_BaseAnyPopup::Find(szName);
    if (!pPopup) return DebugEx::LogWarning("{0} is not loaded. Which frame has it among its POPUPS?", szName);
    if (!pPopup->m_bIsReady) return;
    Post<_Msg4Client_UI_Lobby_OpenPopup>([&](auto& msg) {
        msg.szPopupName = szName;
        msg.bIsOpen = values.bIsOpen;
        msg.bOption = values.bOption;
        msg.nValue_0 = values.nValue_0;
        msg.nValue_1 = values.nValue_1;
        msg.nValue_2 = values.nValue_2;
    });
}
bool IsPopupShown(std::string_view szName) {
    auto* pPopup = UI_BaseAnyPopup::Find(szName);
    return pPopup && pPopup->m_bIsShow;
}

bool UI_BaseAnyPopup::Register() {
    // This is the concrete class, not this base, so each kind of popup has its own entry and is
    // opened under that name.
    name = ClassName(typeid(*this));
    // Checked before the base wakes up, so a second popup of the class leaves the first one's
    // entry untouched.
    if (Find(name)) return false;
    GetWorld().Own<Loaded>().popups[name] = this;
    UI_Base::Awake();
    return true;
}

void UI_BaseAnyPopup::Show(bool bIsViewLobbyRTT) {
    UI_Base::Show(bIsViewLobbyRTT);
    Post<_Msg4Client_Managed_UI>([this](auto& msg) { msg.pTargetUI = this; });
}
void UI_BaseAnyPopup::SetViewState(bool bTheValue) {
    UI_Base::SetViewState(bTheValue);
    Bus().PostRefresh();
}

void UI_BaseAnyPopup::Receive(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Lobby_OpenPopup>(pThePacket); p && p->szPopupName == name && m_bIsReady)
        MSG_Msg4Client_UI_Lobby_OpenPopup(*p);
    // The base gets the packet whether or not the name matched.
    UI_Base::Receive(pThePacket);
}
void UI_BaseAnyPopup::MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) {
    if (msg.bIsOpen)
        Show();
    else
        Hide();
}
}
