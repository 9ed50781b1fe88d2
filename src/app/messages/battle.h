// Messages between units, camera and the windows above a battle.
#pragma once
#include "app/client.h"
#include "core/enums.h"
#include "core/message.h"
#include "engine/scene/maths.h"
#include "engine/scene/object.h"
#include "state/item_data.h"
#include "state/older_lobby_lists.h"

namespace KVR7 {
class Unit_Base;

// -- Units
struct _Msg4Client_InGame_UnitState : Message<992003> { // it came or went
    // The unit may go while the message waits in the queue, so look at the reference before using
    // it.
    Ref<Unit_Base> pUnit;
    bool bIsLive = false, bIsTarget = false;

    // Of the unit; -1 once it is gone. Templates, because units are declared further up.
    template <class Unit = Unit_Base> int64_t nPilotIdx() const {
        // The copy into Ref<Unit> makes the lines below depend on the template parameter. They are
        // compiled where the method is used, and there the unit must be fully declared.
        Ref<Unit> unit = pUnit;
        return unit ? unit->m_nPilotIdx() : -1;
    }
    template <class Unit = Unit_Base> int64_t nObjKey() const {
        Ref<Unit> unit = pUnit;
        return unit ? unit->nObjKey() : -1;
    }
};
struct _Msg4Client_InGame_AttackRangeCheck : Message<992002> { // who is in reach
    // Entries can become empty before the message is delivered; check each one.
    std::vector<Ref<Unit_Base>> lstTargetz;
};
struct _Msg4Client_InGame_Npc_AI_Target : Message<992012> { // a monster sees the player, or no longer does
    bool bInRange = false;
    // A key, not a reference, so it can still be compared after the monster is gone.
    int64_t nObjectKey = 0;
};
struct _Msg4Client_Side_Pointer : Message<999105> {
    bool bShow = false;
};
struct _Msg4AttackFromShip : Message<999106> {};

// -- The player's hero
struct _Msg4Client_InGame_MainPlayerHp : Message<992004> {
    // Both start at 0, so check the maximum before dividing by it.
    int32_t nNowHp = 0, nMaxHp = 0;
    float fHpPercent = 0;
};
struct _Msg4Client_InGame_MainPlayer_Damaged : Message<992005> {
    int32_t nDamage = 0;
    // The braces give the enumerator with value 0, whereas the item messages start at NOT_EQUIPPED
    // by name.
    ITEM_EQUIPPOS nItemEquipPos{};
};
struct _Msg4Client_InGame_MainPlayer_Event : Message<992008> { // a new state
    bool bIsBoost = false;
    int32_t nEventType = 0;
};
struct _Msg4Client_InGame_MainPlayer_SkillUse : Message<992016> { // a skill starts or ends
    bool bSkillStart = false;
};
struct _Msg4Client_InGame_MainPlayer_AutoPlay : Message<992014> {
    bool bDoAuto = false;
};
struct _Msg4Client_InGame_TouchDrag : Message<992015> {
    float fDirection_X = 0, fDirection_Y = 0;
};
struct _Msg4Client_InGame_GuideArrow_Target : Message<992013> {
    // Left unset, the reference is empty and names no target.
    Ref<Unit_Base> pTargetUnit;
};
struct _Msg4Client_InGame_Minimap_Touch : Message<992020> { // go there
    // The default is a position like any other, so the receiver can't tell an unset mark from one
    // at kZero.
    vec3 vMarkedPos = kZero;
};
struct _Msg4Client_InGame_TargetMove_Finish : Message<992019> {};

// -- The camera
ENUM(InGameCamera_ViewType, None = -1, Normal = 0, Bomb = 1, Special = 2, Freeze = 3, High = 4, High_2 = 5,
     Observer = 6, Ground_NPC_4Result = 7, Auto_Have_Target = 8, RPG_Normal = 9);
struct _Msg4Client_InGame_CameraView : Message<992007> {
    // The braces give 0, which is Normal. None is -1 and must be set by name.
    InGameCamera_ViewType nViewType{};
    bool bPosFixed = false;
    // kZero alone does not show whether a position was given; bPosFixed goes with it for that.
    vec3 vFixedPos = kZero;
    int64_t nPilotIdx = 0;
};
struct _Msg4Client_InGame_CameraTarget : Message<992006> {
    // Empty once the target is gone, while Pos keeps the value it was sent with.
    Ref<Unit_Base> pTarget;
    vec3 Pos = kZero;
};
struct _Msg4Client_InGame_CameraPos : Message<992021> {
    int32_t nPosIdx = 0;
};
struct _Msg4Client_Camera_Shake : Message<999215> {};

// -- What is shown above it
struct _Msg4Client_VDL_ShowTitle : Message<999243> {}; // the name of the stage
struct _Msg4Client_InGame_Hit_Marker : Message<999209> {};
struct _Msg4Client_InGame_Crosshair_Active : Message<992017> {
    bool bActive = false;
};
struct _Msg4Client_InGame_Minimap_Activate : Message<992018> {
    bool bActivate = false;
};
struct _Msg4Client_InGame_ScoreBoard_Activate : Message<992023> {
    bool bActivate = false;
    // Held by value: the message keeps its own node data while it waits.
    RVRNodeData pRVRNodeData;
};
struct _Msg4Client_SetBombingTargetGuage : Message<999103> {
    float fGuageFillAmount = 0;
    // The sender supplies the finished text; nothing here ties it to the fill amount.
    std::string szGuageValue;
    NATION nNation{};
};
struct _Msg4Client_InGame_Gain : Message<999140> { // a thing was found
    int32_t nItemInfo = 0;
};
struct _Msg4Client_VDL_Potion_Use : Message<999246> {};
struct _Msg4Client_CoolTime : Message<999142> {
    // True unless the sender clears it, unlike most flags here.
    bool CoolTimeTest = true;
};

// -- Skills, changed without leaving the battle
struct _Msg4Client_VDL_SkillSlot_Select : Message<999228> {
    // -1 stands for no skill. The row pointer below is then free to be null, so test it before
    // use.
    int32_t nSkillInfoIdx = -1;
    const SkillInfo* m_SkillInfo = nullptr;
    SkillData m_SkillData;
};
struct _Msg4Client_VDL_SkillUpgrade_FX : Message<999241> {
    int64_t nDBIdx = 0;
};
struct _Msg4Client_VDL_SkillBuy_FX : Message<999242> {};

// -- Pause and end
struct _Msg4Client_InGame_DoPause : Message<998005> {};
struct _Msg4Client_InGame_DoPause_Check : Message<999155> { // the player leaves from the pause
    bool bDoPauseCheck = false;
};
struct _Msg4Client_InGame_ShowChoice : Message<992010> {
    // Text A belongs to key A and text B to key B; fill them in pairs.
    std::string szInfoA;
    int32_t nKeyA = 0;
    std::string szInfoB;
    int32_t nKeyB = 0;
};
struct _Msg4Client_InGame_ShowResult : Message<992009> {
    int32_t nResultType = 0;
    // Starts as a defeat, while the two messages for the next stage below start as a victory. Set
    // it explicitly in all three.
    bool bIsVictory = false;
};
struct _Msg4Client_InGame_FinishDirection : Message<992022> {
    int32_t nPhase = 0;
    int64_t nFollowPilotIdx = 0;
};
struct _Msg4Client_UI_InGame_NextStage_Popup : Message<999197> {
    bool bIsVictory = true;
};
struct _Msg4Client_GO_NextMission : Message<999198> {
    bool bIsVictory = true;
};
struct _Msg4Client_GO_TO_LOBBY : Message<999199> {};

}
