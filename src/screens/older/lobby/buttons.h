// The lobby's round buttons, and the menus that are made of them.
#pragma once
#include "ui/framework.h"

namespace KVR7 {

void OpenLobbyScreen(std::string_view szClass, int32_t nTheMainTabIdx = 0); // asks the frame for it

// A picture over a caption, with a red dot. While it is locked, a tap shows or hides its hint, if it has one.
class UI_Lobby_Button : public UI_Base {
    BOUND(Transform, trn_Disable, trn_Disable_Hint);
    BOUND(UILabel, lbl_Text, lbl_Disable_Hint);
    BOUND(UIButton, btn_Open, btn_Disabled);
    BOUND(UITexture, txr_Image, txr_Lock);

public:
    SUB(UI_Common_Notice, m_pCommon_Notice);
    void Set(std::string_view szThePicture, int32_t nTheTextIdx, Dele_VoidCallback);
    void SetScreen(std::string_view szThePicture, int32_t nTheTextIdx, std::string szClass, int32_t nTheMainTabIdx = 0);
    void SetHint(int32_t nTheHintIdx);
    void SetLocked(bool bLocked) {
        SetButtonLockOn(btn_Open, trn_Disable, bLocked);
        m_bLocked = bLocked;
        RefreshUI(true);
    }
    void HideLockIcon() { SetActive(txr_Lock, false); }
    void Press() const; // for the tutorial, which no lock stops

private:
    void InitSetting() override;
    void UpdateView_Main() override;
    Dele_VoidCallback m_callback;
    int32_t m_nTextIdx = -1, m_nHintIdx = -1;
    bool m_bLocked = false;
};

// Raids, challenges and duels.
class UI_MainButton_Challenge_Menu : public UI_Base {
    SUB_LIST(UI_Lobby_Button, m_lstButtonz, "pref_Raid pref_Challenge pref_PVP");

public:
    static bool IsAnyOpen();
    static bool IsOfferedBy(int32_t nTheUIGuideIdx); // this step of the tutorial unlocks one of the three

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void CheckButtonLockMain();
    int32_t m_nUIGuideIdx = 0;
};

// The button that folds that menu out and in. The lobby has one, and its strip another.
class UI_Lobby_Challenge_Button : public UI_Base {
    SUB(UI_Lobby_Button, m_pChallenge_Menu);
    SUB(UI_MainButton_Challenge_Menu, m_pMainButton_Challenge_Menu);

public:
    void CheckLock() { m_pChallenge_Menu->SetLocked(!UI_MainButton_Challenge_Menu::IsAnyOpen()); }
    void Unfold() {
        m_bIsOpenedChallenge_Menu = false;
        m_pChallenge_Menu->Press();
    }

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void SetOpened(bool);
    bool m_bIsOpenedChallenge_Menu = false;
};

class UI_Lobby_Bottom_Buttons : public UI_Base {
    BOUND(Transform, trn_WeaponLab_Upgrade_Event);
    BOUND(UILabel, lbl_WeaponLab_EventTime);
    SUB(UI_Lobby_Button, m_pHangar);
    SUB(UI_Lobby_Button, m_pFriend);
    SUB(UI_Lobby_Button, m_pWeaponLab);
    SUB(UI_Lobby_Button, m_pEtc);
    SUB(UI_Lobby_Button, m_pQuest);
    SUB(UI_Lobby_Challenge_Button, m_pChallenge_Button);

    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void CheckButtonLockMain();
};
}
