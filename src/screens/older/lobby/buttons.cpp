/*
 * Fills the lobby's round buttons with a picture, a caption and an action, and keeps their locks
 * in step with the content gates. A tap or a guide step ends in the stored callback; for a screen,
 * that callback posts a message with the window's name and the lobby's frame opens it. The
 * fold-out menu, the button that folds it and the bottom strip are all built on this one button.
 * Locks are worked out from the gates again when certain messages arrive, so a lock lifted for the
 * guide can come back at a later check.
 */
#include "buttons.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/messages/older_lobby.h"
#include "app/messages/scenes.h"
#include "app/messages/tests.h"
#include "app/messages/windows.h"
#include "app/value_mgr.h"
#include "records/battle_room_messages.h"
#include "records/notices.h"
#include "service/older_guides.h"
#include "state/util.h"
#include "texts/contents.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "texts/town.h"

namespace KVR7 {
WINDOW(UI_Lobby_Button)
WINDOW(UI_MainButton_Challenge_Menu)
WINDOW(UI_Lobby_Challenge_Button)
WINDOW(UI_Lobby_Bottom_Buttons)

void OpenLobbyScreen(std::string_view szClass, int32_t nTheMainTabIdx) {
    // The lambda refers to the arguments instead of copying them, so it is good only while this
    // call lasts.
    Post<_Msg4Client_Lobby_Open_UI>([&](auto& msg) {
        msg.szUIName = szClass;
        msg.nMainTabIdx = nTheMainTabIdx;
    });
}

// -- One button

void UI_Lobby_Button::InitSetting() {
    SetButtonEvent(btn_Open, [this] { Press(); });
    SetButtonEvent(btn_Disabled, [this] { SetActive(trn_Disable_Hint, !trn_Disable_Hint->GetGameObject().Active()); });
    // Off until SetHint asks for it, so a locked button without a hint has nothing to tap. SetHint
    // must run after this, or its button would be switched off again.
    SetActive(btn_Disabled, false);
}
void UI_Lobby_Button::Set(std::string_view szThePicture, int32_t nTheTextIdx, Dele_VoidCallback callback) {
    SetTexture(txr_Image, szThePicture);
    m_nTextIdx = nTheTextIdx;
    m_callback = std::move(callback);
}
// szClass comes by value and is copied into the callback, since the tap may come long after the
// caller's string is gone.
void UI_Lobby_Button::SetScreen(std::string_view szThePicture, int32_t nTheTextIdx, std::string szClass,
                                int32_t nTheMainTabIdx) {
    Set(szThePicture, nTheTextIdx, [=] { OpenLobbyScreen(szClass, nTheMainTabIdx); });
}
void UI_Lobby_Button::SetHint(int32_t nTheHintIdx) {
    m_nHintIdx = nTheHintIdx;
    SetActive(btn_Disabled, true);
}
void UI_Lobby_Button::Press() const {
    // A press during a UI animation is dropped, not kept for later. The lock is not looked at
    // here.
    if (m_callback && !_gValueMgr::IsUIAnimationPlaying()) m_callback();
}
void UI_Lobby_Button::UpdateView_Main() {
    SetTexts({{lbl_Text, m_nTextIdx}});
    if (m_nHintIdx != -1) SetTexts({{lbl_Disable_Hint, m_nHintIdx}});
    // A hint opened during the lock would otherwise stay on screen once the button works.
    if (!m_bLocked) SetActive(trn_Disable_Hint, false);
}

// -- The menu of challenges

struct ChallengeEntry {
    const char *szScreen, *szPicture;
    int32_t nTextIdx, nHintIdx;
    CONTENTOPEN_IDX nGate;
    int32_t nGuideButtonIdx, nUIGuideIdx;
};
// Rows pair with m_lstButtonz by position, so their order must match its prefab list: raid,
// challenge, PVP. A hint of -1 means none.
constexpr ChallengeEntry kChallengeEntries[] = {
    {"UI_Raid", "Btn_Raid", Say::Raid, -1, CONTENTOPEN_IDX::RAID, 1011, 22},
    {"UI_Challenge", "Btn_challenge_00", Say::ChallengeButton, Say::ChallengeNotOpenYet, CONTENTOPEN_IDX::CHALLENGE,
     1012, 23},
    {"UI_PVP", "Btn_PVP", Say::Duel, Say::DuelsNotOpenYet, CONTENTOPEN_IDX::PVP, 1013, 24},
};

bool UI_MainButton_Challenge_Menu::IsAnyOpen() {
    return std::ranges::any_of(kChallengeEntries, [](auto& e) { return K7DAziMgr::m_pContentMgr()->IsOpen(e.nGate); });
}
// True for 22, 23 and 24. The starting value 0 of m_nUIGuideIdx matches no row, so before the
// first guide step the locks simply follow the gates.
bool UI_MainButton_Challenge_Menu::IsOfferedBy(int32_t nTheUIGuideIdx) {
    return std::ranges::count(kChallengeEntries, nTheUIGuideIdx, &ChallengeEntry::nUIGuideIdx);
}

void UI_MainButton_Challenge_Menu::FrameWorkInit() {
    for (size_t i = 0; auto& entry : kChallengeEntries) {
        auto& pButton = m_lstButtonz[i++];
        pButton->SetScreen(entry.szPicture, entry.nTextIdx, entry.szScreen);
        if (entry.nHintIdx != -1) pButton->SetHint(entry.nHintIdx);
    }
    CheckButtonLockMain();
}
void UI_MainButton_Challenge_Menu::CheckButtonLockMain() {
    for (size_t i = 0; auto& entry : kChallengeEntries)
        m_lstButtonz[i++]->SetLocked(!K7DAziMgr::m_pContentMgr()->IsOpen(entry.nGate));
}
void UI_MainButton_Challenge_Menu::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsReady) return;
    if (auto* p = As<SM_K7_Msg_UIGuide>(pThePacket)) {
        // Step 23, say, lifts the lock of the second button even if its gate is shut. The step is
        // kept so that the check on clicks below knows not to lock it again.
        m_nUIGuideIdx = p->nUIGuideIdx;
        for (size_t i = 0; i < m_lstButtonz.size(); ++i)
            if (kChallengeEntries[i].nUIGuideIdx == m_nUIGuideIdx) m_lstButtonz[i]->SetLocked(false);
    }
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket))
        for (size_t i = 0; i < m_lstButtonz.size(); ++i)
            if (kChallengeEntries[i].nGuideButtonIdx == p->nButtonIdx) m_lstButtonz[i]->Press();
    // Unfolding the menu posts this message too. Without the test on the guide step, the button
    // just unlocked for the guide would lock again as the menu opens.
    if (As<_Msg4ClickedButton_Lobby>(pThePacket) && !IsOfferedBy(m_nUIGuideIdx)) CheckButtonLockMain();
    if (As<_Msg4Client_Test_All_Menu_Open>(pThePacket)) CheckButtonLockMain();
}

void UI_Lobby_Challenge_Button::FrameWorkInit() {
    m_pChallenge_Menu->Set("Btn_challenge", Say::ChallengeMenu, [this] {
        SetOpened(!m_bIsOpenedChallenge_Menu);
        Post<_Msg4ClickedButton_Lobby>([](auto& msg) { msg.nButton = 1; });
    });
    m_pChallenge_Menu->SetHint(Say::ChallengesNotOpenYet);
    SetOpened(false);
}
// Flag and visibility change together here, because the next tap decides by the flag alone.
void UI_Lobby_Challenge_Button::SetOpened(bool bIsOpened) {
    m_bIsOpenedChallenge_Menu = bIsOpened;
    SetActive(m_pMainButton_Challenge_Menu.pref(), bIsOpened);
}
void UI_Lobby_Challenge_Button::DoMsg(const BasePacket* pThePacket) {
    // The button's own taps send 1, so they do not fold in what they have just opened.
    if (auto* p = As<_Msg4ClickedButton_Lobby>(pThePacket); p && p->nButton == 2) SetOpened(false);
}

// -- The strip at the bottom

void UI_Lobby_Bottom_Buttons::FrameWorkInit() {
    m_pHangar->SetScreen("btn_hangar", Say::HeroesButton, "UI_AirplaneStorage");
    m_pFriend->SetScreen("btn_friend", Say::Friends, "UI_Friend");
    m_pWeaponLab->SetScreen("btn_Laboratory", Say::WorkshopButton, "UI_WeaponLab");
    // The tab number rides along in the message. The frame uses it when it first loads UI_Ranking;
    // later openings do not pass it on.
    m_pEtc->SetScreen("btn_etc", Say::MoreButton, "UI_Ranking", 3);
    m_pQuest->SetScreen("mainframe_quest", Say::QuestsButton, "UI_Quest", 1);
    m_pWeaponLab->SetHint(Say::WorkshopNotOpenYet);
    m_pQuest->SetHint(Say::QuestsNotOpenYet);
    m_pQuest->m_pCommon_Notice->SetUINotiType(5);
    // Comes after captions and hints are set, because SetLocked also refreshes the button.
    CheckButtonLockMain();
}
void UI_Lobby_Bottom_Buttons::CheckButtonLockMain() {
    auto& gates = *K7DAziMgr::m_pContentMgr();
    m_pChallenge_Button->CheckLock();
    m_pWeaponLab->SetLocked(!gates.IsOpen(CONTENTOPEN_IDX::WEAPONLAB));
    m_pQuest->SetLocked(!gates.IsOpen(CONTENTOPEN_IDX::QUEST));
}
void UI_Lobby_Bottom_Buttons::OnShow() {
    // The label holds a countdown, which would stand still without a regular redraw.
    Every(1, [this] { UpdateView_Main(); });
}
void UI_Lobby_Bottom_Buttons::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsReady) return;
    if (As<SM_K7_Msg_MissionEnd>(pThePacket) || As<SM_K7_Req_UIGuideViewSync>(pThePacket)
        || As<_Msg4ClickedButton_Lobby>(pThePacket) || As<_Msg4Client_Test_All_Menu_Open>(pThePacket)
        || As<_Msg4Client_Quest_LockOn>(pThePacket))
        CheckButtonLockMain();
    // Only the picture of the lock goes. m_bLocked stays as the gate left it, and button 1008
    // below still gets in through Press.
    if (auto* p = As<SM_K7_Msg_UIGuide>(pThePacket); p && p->nUIGuideIdx == 18) m_pWeaponLab->HideLockIcon();
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket)) {
        if (p->nButtonIdx == 1001 || p->nButtonIdx == 1004) m_pHangar->Press();
        if (p->nButtonIdx == 1008) m_pWeaponLab->Press();
    }
}
void UI_Lobby_Bottom_Buttons::UpdateView_Main() { // the event that makes upgrades easier
    float fBoost = 1;
    const bool bIsOn = K7DAzi::Util::IsUpgradeTimeNow(fBoost);
    const int64_t s = bIsOn ? K7DAzi::Util::GetUpgradeEndTimeRemainSec() : K7DAzi::Util::GetUpgradeStartTimeRemainSec();
    SetActive(trn_WeaponLab_Upgrade_Event, bIsOn);
    // With 3725 seconds left the text gets 1, 2 and 5: hours, minutes and seconds. Below zero the
    // label is emptied.
    SetLabelText(lbl_WeaponLab_EventTime,
                 s < 0 ? "" : Lang(bIsOn ? Say::LuckyHourLeft : Say::LuckyHourIn, s / 3600, s % 3600 / 60, s % 60));
}

// -- A menu of one entry, which no screen places

class UI_Bottom_Etc_Menu : public UI_Base {
    SUB(UI_Lobby_Button, m_pRanking);
    void FrameWorkInit() override { m_pRanking->SetScreen("UI_Lobby_Ranking", Say::Ranking, "UI_Ranking", 3); }
};
WINDOW(UI_Bottom_Etc_Menu)
}
