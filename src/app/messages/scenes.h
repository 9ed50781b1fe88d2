// Messages about scenes, signing in, the intro and the application as a whole.
//
// A client message is a plain struct that never leaves the program. Whoever makes it posts it; everybody hears it, the
// same object, in the next frame. Some numbers stand for two messages, so handlers ask for the type: As<...>(message).
#pragma once
#include "app/client.h"
#include "core/enums.h"
#include "core/message.h"
#include "tables/enums.h"

namespace _Preset {
struct _VDL_SaveFileData;
}

namespace KVR7 {

// -- Scenes
ENUM(ENUM_SCENE_MGR, SCENE_MGR_DUMMY, SCENE_MGR_INTRO, SCENE_MGR_LOBBY, SCENE_MGR_IN_GAME, SCENE_MGR_SELECT_SERVER);
// The options are the new scene's. Those of the lobby name the screen to open and its mission or challenge.
struct _Msg4Client_SceneChange : Message<999100> {
    ENUM_SCENE_MGR nSceneIdx{};
    int32_t nOptionValue1 = 0, nOptionValue2 = 0;
};
struct _Msg4Client_Enable_EscapeButton : Message<999101> { // the back key does something; not while a scene loads
    bool bEnabled = false;
};
struct _Msg4Client_Move_Lobby : Message<999121> {};        // from a main screen back to the lobby
struct _Msg4Client_Close_All_Close : Message<999124> {};   // all open windows are forgotten
struct _Msg4Client_Refresh_FitAnchor : Message<999252> {}; // the screen was turned

// -- Signing in and choosing a hero
struct _Msg4Client_Show_UI_AccountLogin : Message<999212> {};
struct _Msg4Client_Login_Account_Link : Message<999210> { // the platform knows the player: their save can be linked
    int32_t m_nLoginCheck = 0;
};
struct _Msg4Client_UI_Character_Select : Message<999224> {
    bool bIsHaveData = false, bIsFromIntroScene = false;
    Ptr<_VDL_SaveFileData> m_VDL_SaveFileData;
};
struct _Msg4Client_MOVE_UI_Character_Create : Message<999225> {
    Ptr<_VDL_SaveFileData> m_VDL_SaveFileData;
};
struct _Msg4Client_VDL_Move_UI_Intro_Scene : Message<999236> {}; // from the choice of a hero
struct _Msg4Client_VDL_Exit_UI_Intro_Scene : Message<999237> {};
struct _Msg4Client_UI_Condition_Popup_OK : Message<999250> {};
struct _Msg4Client_Show_UI_Login : Message<990010> {};
struct _Msg4Client_UI_Login_Nation : Message<990013> { // the player has chosen a side
    NATION nNation{};
};

// -- The story before the first battle
struct _Msg4Client_Intro_State : Message<990014> { // -1 ends it, 100 starts its battle
    int32_t nIntroStep = 0;
};
struct _Msg4Client_Intro_Trigger : Message<990015> { // a scene is at a point where it ends, or the narrator begins
    int32_t nIntroStep = 0, nTriggerIdx = 0;
    bool bNarrationStart = false;
    int32_t nNarrationIdx = 0, nNarrationPos = 0, nNarrationFinishTriggerIdx = 0;
};
struct _Msg4Client_UI_Intro_WingPopup_Open : Message<990016> {
    int32_t nIntroStep = 0, nTriggerIdx = 0;
};

// -- Language
struct _Msg4Client_Load_LanInfoz : Message<999195> { // the player wants it
    std::string szLanInfozFileName;
    int32_t nLang = 0;
};
struct _Msg4Client_Change_Lan : Message<999165> { // it is there: texts are drawn anew
    LANG nLang{};
};
struct _Msg4Client_UI_Option_Nation_Select_Open : Message<999194> {};
struct _Msg4Client_UI_Option_Nation_Select_Close : Message<999193> {};

// -- Notices, guides, advertisements
struct _Msg4Client_CheckNotice : Message<999128> { // red dots are looked at again
    int32_t nNoti = -1;
};
struct _Msg4Client_Resource_Refresh : Message<999131> {}; // ghem, cash and the like
struct _Msg4Client_UI_Common_Broadcast : Message<999002> {
    std::string szNotice;
    bool bRVRStart = false;
};
struct _Msg4Client_UI_Chat_ReOpen : Message<999202> { // fills the lobby's chat lines anew
    int64_t nDBIdx = -1;
};
struct _Msg4Client_Tutorial_Guide_ButtonClicked : Message<999119> {
    int32_t nButtonIdx = 0; // as if the button that the guide points at were pressed
};
struct _Msg4Client_UI_Lobby_Tutorial_GuideDirection : Message<999156> { // -1: the player skips it
    int32_t nPhase = 0;
};
struct _Msg4Client_Tutorial_Guide_SubUI : Message<999126> {
    std::vector<int32_t> stkSubUIIdxz;
};
ENUM(ENUM_AD_CMD, DUMMY, ADMOB_INTERSTITIAL, ADMOB_REWARDEDVIDEO, ADMOB_BANNER_AD, MINTEGRAL_REWARDEDVIDEO,
     VIDEO_ADS_REWARDEDVIDEO, CNT);
struct _Msg4Client_AD : Message<999201> {
    ENUM_AD_CMD nAdCmd{};
};
struct _Msg4Client_Log_Msg : Message<999176> {
    std::string szMsg;
};

}
