// The lobby's own screen: who the player is and what he has, the ways to all other screens, and the town behind them.
#pragma once
#include "airplane_list.h"
#include "airplane_views.h"
#include "banner.h"
#include "buttons.h"
#include "screens/older/common/chat.h"
#include "screens/older/common/plane_gauges.h"
#include "tutorial.h"

namespace _Preset {
// The class below takes these two only by reference, so their names are enough and the header need
// not pull in their definitions.
struct SM_K7_Msg_FormationInvite;
struct SM_K7_Msg_UIGuide;
}

namespace KVR7 {
// A name is enough for the SUB below; code that uses its members needs the full class.
class UI_Lobby_StayConnected;

// A buff that an advertisement pays for.
class UI_Lobby_Buff : public UI_Base {
    BOUND(Transform, trn_Lobby_Buff_Time);
    BOUND(UILabel, lbl_Lobby_Buff_Time);
    BOUND(UISprite, spr_Lobby_Buff_CoolTime);

public:
    // Public because UI_Lobby gives it its picture, its caption and the advertisement to play.
    SUB(UI_Lobby_Button, m_pButton);
    void SetState(int32_t nBuffSec, int32_t nCoolTimeSec, bool bIsCanClick);
};

// Holds widgets and sub windows but no copy of the player's data: what it shows is read from the
// managers at each redraw. A change to that data therefore needs a refresh, not a new field here.
class UI_Lobby : public UI_Base {
    // The top bar
    BOUND(UILabel, lbl_TobBar_NickName, lbl_TobBar_MedalName, lbl_TopBar_Level, lbl_TobBar_Fuel,
          lbl_TobBar_Fuel_ChargeTime, lbl_TobBar_Cash, lbl_TobBar_Ghem);
    BOUND(UIButton, btn_Lobby_Thumbnail, btn_CashAdd, btn_GhemAdd, btn_TopBar_Chating, btn_Siren);
    BOUND(UITexture, txr_Classes_Texture, txr_Lobby_MedalIcon);
    SUB(UI_FrameWork_FlagIcon, m_pFrameWork_FlagIcon);
    SUB(UI_Lobby_Button, m_pShop);
    SUB(UI_Lobby_Button, m_pOption);
    // The two sides
    BOUND(Transform, trn_Lobby_Left_Menu, trn_Airfield_Event);
    SUB(UI_Lobby_Button, m_pGift);
    SUB(UI_Lobby_Button, m_p7DayEvent);
    SUB(UI_Lobby_Button, m_pParty);
    SUB(UI_Lobby_StayConnected, m_pLobby_StayConnected);
    SUB(UI_Lobby_Banner, m_pLobby_Banner);
    SUB(UI_Lobby_Button, m_pShareMovie);
    SUB(UI_Lobby_Button, m_pSkyGacha);
    // Its lock follows the BLACKMARKET gate, and it is the one button set up by this class itself
    // that has a hint.
    SUB(UI_Lobby_Button, m_pTrafficker);
    SUB(UI_Lobby_Button, m_pAirField);
    SUB(UI_Lobby_Button, m_pWing);
    BOUND(UIButton, btn_Lobby_Chatting);
    BOUND(UILabel, lbl_Chatting_Hint);
    // Four rows, 00 to 03. Their number is also the number of chat lines asked for, so a longer
    // list here makes a longer preview.
    SUB_LIST(UI_Chatting_Popup_ListItem, m_lstChatz, "pref_Chatting_Popup_ListItem00..03");
    // Advertisements
    BOUND(Transform, trn_Lobby_MovieAD);
    BOUND(UILabel, lbl_AD_Reward_Time_Value, lbl_AD_Reward_Cost_Value);
    BOUND(UIButton, btn_AD_Reward, btn_AD_Reward_List);
    BOUND(UITexture, txr_AD_Reward_Icon);
    BOUND(UISprite, spr_AD_Button_CoolTime);
    SUB(UI_Common_Notice, m_pCommon_Notice_AD_Reward);
    SUB(UI_Lobby_Buff, m_pLobby_Buff_Atk);
    SUB(UI_Lobby_Buff, m_pLobby_Buff_Ghem);
    // The button for idle fingers
    BOUND(Transform, trn_Effect_Spark_Viewmode, trn_ViewMode_TouchEffect);
    BOUND(UILabel, lbl_ViewMode_Level, lbl_ViewMode_Step);
    // Its position is published in InitSetting, so moving it in code after that leaves the stored
    // one behind.
    BOUND(UIButton, btn_Lobby_ViewModePlay);
    BOUND(UISprite, spr_Effect_Gauge_Viewmode);
    // The airplane in use
    BOUND(Transform, trn_AirPlane_Info);
    BOUND(UILabel, lbl_Hangar_PlaneName);
    BOUND(UIButton, btn_Lobby_Status, btn_Lobby_Airplane_Status_Close);
    SUB(UI_Plane_Gauges, m_pPlane_Gauges);
    // The bottom
    BOUND(Transform, trn_Bottom_Menu_Select, trn_AirPlane_List_Select, trn_RVR_Time_Start, trn_RVR_Time_Remaing);
    BOUND(UILabel, lbl_Bottom_Menu_Text, lbl_Airplane_List_Text, lbl_RVR_Time_Start, lbl_RVR_Time_Remaining,
          lbl_RVR_Time_Remaining_Start);
    BOUND(UIButton, btn_Bottom_Menu, btn_Bottom_Airplane_List_Menu);
    // Shares its place with m_pLobby_Bottom_AirplaneList. Both are switched through
    // ShowBottomMenu, which keeps them from showing together.
    SUB(UI_Lobby_Bottom_Buttons, m_pLobby_Bottom_Buttons);
    SUB(UI_Lobby_Bottom_AirplaneList, m_pLobby_Bottom_AirplaneList);
    // Shown below level 9 only, as decided once in Initialize; a player who reaches that level
    // keeps it until the lobby is set up again or other code hides it.
    SUB(UI_Lobby_GuideMission, m_pLobby_GuideMission);
    // Apart from the one inside the bottom strip, and with its own opened flag. The guide unfolds
    // this one.
    SUB(UI_Lobby_Challenge_Button, m_pChallenge_Button);
    SUB(UI_Lobby_Button, m_pRVR);
    SUB(UI_Lobby_Button, m_pMission);

public:
    // Null until Initialize has begun, so whoever reaches for it from outside has to test it
    // first, as the frame does.
    Ref<UI_Main_Town_RTT> m_pMain_Town_RTT; // shown, hidden and ended with the lobby
    void DoFX_Idle_Click();                 // sparks under the finger

private:
    // -- lobby.cpp
    Routine Initialize() override;
    void InitSetting() override;
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void MSG_SM_K7_Msg_FormationInvite(const SM_K7_Msg_FormationInvite&);
    // Called from DoMsg once the screen is ready, for failed guide messages too; it checks the
    // result code itself.
    void MSG_SM_K7_Msg_UIGuide(const SM_K7_Msg_UIGuide&);
    void CheckButtonLockMain();
    void ShowBottomMenu(bool); // false: the airplanes in its place
    void ShowStatus(bool);
    void DoInsertChat();

    // -- lobby_timers.cpp: they go on while it is hidden
    void StartTimers();
    // Off when a screen takes the place of the town, on again when the player is back in the
    // lobby.
    void SetVoices(bool bIsOn);
    Routine Timer_ETC_1Sec();
    Routine Timer_PlaySFX_Lobby_Voice();
    Routine Alivecheck();
    // This and the two below run at each UpdateView_Main, so they must bear being called again
    // with nothing changed.
    void UpdateAds();
    void UpdateIdleGauge();
    void UpdateClocks();
    void OnClick_Btn_Lobby_ViewModePlay();
};
}
