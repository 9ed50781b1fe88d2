// Messages of the developers' console, and some that are left of earlier tests.
#pragma once
#include "app/client.h"
#include "core/enumeration.h"
#include "core/message.h"

namespace KVR7 {

// -- The log on the screen
struct _Msg4Client_UI_Logger_Show : Message<999000> {
    bool bLoggerShow = false;
};
struct _Msg4Client_UI_Logger_Update : Message<999001> {
    int32_t nLogIdx = 0;
    std::string szLog;
};

// -- Battles
struct _Msg4Client_TestMission_Start : Message<999900> {};
struct _Msg4Client_Test_PlayerSpawn : Message<999232> {};
struct _Msg4Client_Test_Skill : Message<999102> {
    int32_t nSkillIdx = 0;
};
// Takes a skill number like _Msg4Client_Test_Skill, but it is a separate type, so handling one
// does not handle the other.
struct _Msg4Client_VDL_SkillTest : Message<999239> {
    int32_t nSkillInfoIdx = 0;
};
struct _Msg4Client_VDL_AnimTest : Message<999240> { // 0: "Victory", else "LevelUp"
    // Left unset it is 0 and so means "Victory"; 1, 7 or -1 would all mean "LevelUp".
    int32_t nAnim = 0;
};
// Shares 999235 with _Msg4Client_PVP_Result_Popup_Toggle_Attack_Heal in spare_messages.h; a
// handler has to ask for the type before it reads szCmd.
struct _Msg4Client_Test_CoolTimeMgr : Message<999235> { // "Add" or "ReStartAll"
    std::string szCmd;
};
// Begins with _Msg4Test, as _Msg4Test_ChangePlaneMotion does, so a search for _Msg4Client finds
// neither.
struct _Msg4Test_ScreenEffect : Message<999107> {};
struct _Msg4Client_SPECIALMOTION_RESULT : Message<999160> {
    int32_t nMotionKey = 0;
};

// All monsters at once
struct _Msg4Client_TEST_Respawn : Message<999227> {};
// None of these messages has a field for a target, so a listener cannot pick out a single monster
// by what it hears.
struct _Msg4Client_Test_KILL : Message<999218> {};
struct _Msg4Client_Test_DropItem : Message<999219> {};
struct _Msg4Client_Test_Rigidbody_Addforce : Message<999216> {};
struct _Msg4Client_Test_Change_Material : Message<999217> {};
struct _Msg4Client_Test_Unit_FX : Message<999178> {};

// -- The lobby and its windows
struct _Msg4Client_UserLevel : Message<999139> {
    // A plain number in spite of its p: it holds the level itself, not a pointer to it.
    int32_t pUserLevel = 0;
    bool LevelTest = false;
};
struct _Msg4Client_SetMissionAct : Message<999104> {
    int32_t nSelectTab = 0;
};
struct _Msg4Client_Test_All_Menu_Open : Message<999122> {};
struct _Msg4Client_Test_PopUP : Message<999161> {};
struct _Msg4Client_Test_PostBox : Message<999187> {
    bool bRead = false;
};
struct _Msg4Client_Test_BuyPopup : Message<999248> {
    // Starts at -1, so a message that was left as it was made can be told from one that asks for
    // type 0.
    int32_t nType = -1;
};
ENUM(ENUM_FX_TYPE, FX_TYPE_DUMMY, FX_TYPE_DONATE);
struct _Msg4Client_Test_FX : Message<999164> {
    ENUM_FX_TYPE nFX{};
};
struct _Msg4Test_ChangePlaneMotion : Message<999110> {
    int32_t nMotion = 0;
};
struct _Msg4Client_Test_Have_Plane : Message<999116> {};
struct _Msg4Client_Test_Decal : Message<999114> {};
struct _Msg4Client_Test_Ani_001 : Message<999123> {};
struct _Msg4Client_Test_Scale : Message<999148> {};

// -- Scenes, the bus, stores
struct _Msg4Client_Test_Dele_Check : Message<999206> {}; // lists who hears messages
struct _Msg4Client_Test_AchievementMgr : Message<999203> {
    int32_t nOption = 0;
};
struct _Msg4Client_Test_OneStore_Init : Message<999220> {};
struct _Msg4Client_Test_OneStore_IAP : Message<999221> {
    std::string szOneStoreIAPKey;
};

}
