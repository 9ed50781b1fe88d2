// Messages about windows: which one is open, popups by name and by kind, and the lists inside them.
#pragma once
#include "app/client.h"
#include "core/enums.h"
#include "core/message.h"
#include "engine/scene/object.h"
#include "records/items.h"
#include "state/shop_data.h"

namespace InfozLib {
struct After_ShopListInfoz;
struct AreaInfoz_Origin;
struct RaidInfo;
}

namespace KVR7 {
class UI_Base;

// -- The open window
struct _Msg4Client_Managed_UI : Message<991900> { // it has just opened, above the one before
    Ref<UI_Base> pTargetUI;
};
struct _Msg4Client_Set_UI_Blind : Message<991901> { // darkens what lies below; 0 or less: nothing
    int32_t nSortOrder = 0;
};
struct _Msg4Client_Lobby_Open_UI : Message<991902> { // a main screen, by class name
    std::string szUIName;
    int32_t nMainTabIdx = 0;
};
struct _Msg4Client_Loading_Spinner_SetActive : Message<990019> {
    int32_t nTargetIdx = 0;
    bool bActive = false;
};
struct _Msg4Client_UI_FrameWork_SubTab_Select : Message<991001> {
    int32_t nUIIdx = 0, nTabIdx = 0;
};
struct _Msg4Client_RTT_SetActive : Message<999137> { // models in windows: shows this one, or hides all but this one
    bool bIsEnable = true;
    std::string szRTTName;
};

// -- Popups by class name: the one that is meant acts
struct _Msg4Client_UI_Lobby_OpenPopup : Message<991903> { // bIsOpen false closes it; the rest is the popup's own
    std::string szPopupName;
    bool bIsOpen = true, bOption = false;
    int32_t nValue_0 = -1, nValue_1 = -1, nValue_2 = -1;
};
struct _Msg4Client_UI_Lobby_ClosePopup : Message<999226> {
    std::string szPopupName;
    bool bOption = false;
};
struct _Msg4Client_UI_Lobby_ADReward_Popup : Message<999202> {
    std::string szPopupName;
    bool bOption = false;
};

// -- Popups with a message of their own, which their SetPopup posts
struct _Msg4Client_UI_Common_Popup : Message<991904> {
    std::string szTitle, szContext;
    std::string szApply, szCancel; // what the two buttons say, if it is not the usual
    bool bIsQuit = false;
    Dele_VoidCallback deleCallback_Apply;
    Dele_VoidCallback deleCallback_Cancel;
};
struct _Msg4Client_UI_Tip_Popup : Message<991905> {
    std::string szTitle, szContext;
};
ENUM(ENUM_VACATION_TYPE, VACATION_TYPE_DUMMY, VACATION_TYPE_DISCONNECT, VACATION_TYPE_DOUBLE_LOGIN,
     VACATION_TYPE_SERVER_NOT_OPEN);
struct _Msg4Client_UI_Disconnect_Popup : Message<991906> {
    Dele_VoidCallback deleTheCallback_Apply;
    ENUM_VACATION_TYPE m_Vacation_Type{};
    int32_t m_nTempTitle = -1, m_nTempContext = -1;
};
struct _Msg4Client_UI_Name_Change_Popup : Message<999167> {};
struct _Msg4Client_UI_Common_Reset_Item_Popup : Message<999166> { // of a skill tree or a tree of airplanes
    bool bIsSkillTree = false, bIsResetAll = false;
    SKILL_TAB_TYPE nTheSKILL_TAB_TYPE{};
    PLANE_TREE_TAB nThePLANE_TREE_TAB{};
};
struct _Msg4Client_UI_Wing_Donate_Popup : Message<999168> {};
struct _Msg4Client_UI_Mission_Popup : Message<991912> {
    const AreaInfoz_Origin* pAreaInfoz_Origin = nullptr;
};
struct _Msg4Client_UI_Raid_Popup : Message<991912> {
    const RaidInfo* pRaidInfo = nullptr;
};
struct _Msg4Client_UI_AirplaneStorage_Factory_Popup : Message<991907> {};

// -- Popups of the shop, and of what was bought or given
struct _Msg4Client_UI_Purchase_Popup : Message<991909> {
    const After_ShopListInfoz* pAfter_ShopListInfoz = nullptr;
    int32_t nShopType = 0, nListType = 0;
    Link::ShopData ShopData{nullptr};
};
struct _Msg4Client_UI_Buy_Popup : Message<999247> {
    const After_ShopListInfoz* pAfter_ShopListInfoz = nullptr;
    int32_t nShopType = 0, nListType = 0;
    Link::ShopData ShopData{nullptr};
};
struct _Msg4Client_UI_Trafficker_Popup : Message<991910> {
    const After_ShopListInfoz* pAfter_ShopListInfoz = nullptr;
};
struct _Msg4Client_UI_SkyGacha_Popup : Message<991911> {
    int32_t nListIdx = 0;
    List<Ptr<_BaseItemInfo>> lstItemInfoz;
};
struct _Msg4Client_UI_Command_Supplies_Popup : Message<991914> {
    List<Ptr<_BaseItemInfo>> lstRewardItemz;
    int64_t nRewardGhem = 0;
};
struct _Msg4Client_UI_RandomBox_Popup : Message<999201> {
    int64_t nDBIdx = -1;
};
struct _Msg4Client_UI_FrameWork_Item_Buy_InGame_Popup : Message<999206> {
    int32_t nShopListInfoIdx = -1;
};

// -- Long lists, built over several frames; onFinished runs when one stands
struct _Msg4Client_Make_ScrollView : Message<991918> { // whose screen is open builds its own
    Dele_VoidCallback onFinished;
    int32_t nTabIdx = -1;
};
ENUM(PopupType, NONE, GHEM, CASH, RANK, DONATERANK, GuildMark, AIRFIELDUSER, AIRFIELDMEDAL);
struct _Msg4Client_Make_ScrollView_Popup : Message<991919> {
    Dele_VoidCallback onFinished;
    PopupType pType{};
};
struct _Msg4Client_Make_ScrollView_Lobby : Message<999111> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_Make_ScrollView_Hangar : Message<999113> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_Make_ScrollView_Hangar_TabFilter1 : Message<999133> {
    Dele_VoidCallback onFinished;
    int32_t m_nSelectedTabIdx = -1;
};
struct _Msg4Client_Make_ScrollView_Hangar_TabFilter2 : Message<999134> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_Make_ScrollView_Hangar_TabFilter3 : Message<999135> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_Make_ScrollView_PlaneAll : Message<999211> {
    int32_t nSelectedTabIdx = -1;
    Dele_VoidCallback onFinished;
};
ENUM(TapType, NONE, FRIEND, RECOMMAND);
struct _Msg4Client_Make_ScrollView_Firend : Message<999143> {
    Dele_VoidCallback onFinished;
    TapType pType{};
};
struct _Msg4Client_Make_ScrollView_Party_Invite : Message<999146> {
    Dele_VoidCallback onFinished;
};

}
