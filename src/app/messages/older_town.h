// Messages of the older game's town, where players meet and trade.
#pragma once
#include "app/client.h"
#include "core/message.h"
#include "engine/scene/maths.h"
#include "engine/scene/object.h"
#include "records/items.h"
#include <memory>

namespace _Preset {
// These are only declared, which is enough for the Ptr fields below; code that looks inside one
// needs its definition included. They stand in _Preset but are named without it further down,
// which relies on a using from an included header.
struct _PCSimpleInfo;
struct _TownPCInfo;
struct _UserShopItem;
}
namespace engine {
struct Texture;
}

namespace KVR7 {
class UI_AirField_Player;

// -- Walking about
struct _Msg4Client_UI_AirField_Touch : Message<991704> { // where in the picture
    vec3 vTouchViewport = kZero;
};
struct _Msg4Client_UI_AirField_OnPress : Message<991702> { // where on the ground: its z and x, in tenths
    int32_t nX = 0, nY = 0;
};
struct _Msg4Client_UI_AirField_Player_MoveFinish : Message<991710> {
    int64_t nPilotIdx = 0;
};
struct _Msg4Client_AirField_MoveModeChange : Message<999150> {
    int32_t nMoveModeChangeIdx = 0;
};
struct _Msg4Client_AirField_Minimap_Touch : Message<999141> {
    vec3 vMarkedPos = kZero;
    bool bIsMapTouch = false;
};
struct _Msg4Client_AirField_UnitState : Message<999138> {
    // Handlers hear the message a frame after it was posted and the player can be gone by then, so
    // go through nPilotIdx(), which checks.
    Ref<UI_AirField_Player> m_pAirField_player;
    // A template only so that the body is checked when somebody calls it: GetPilotIdx() then
    // depends on Player, and this header gets by with UI_AirField_Player merely declared. The
    // caller must have the full class included. As a plain method it would not compile here.
    template <class Player = UI_AirField_Player> int64_t nPilotIdx() const { // -1 once the player is gone
        Ref<Player> player = m_pAirField_player;
        return player ? player->GetPilotIdx() : -1;
    }
};

// -- Other players
struct _Msg4Client_UI_AirField_UserInfo_PopupOpen : Message<999151> {
    Ptr<_TownPCInfo> pTownPCInfo;
};
struct _Msg4Client_UI_AirField_User_ListItem : Message<999152> {
    List<Ptr<_TownPCInfo>> lstTownPCInfo;
};
struct _Msg4Client_UI_AirField_User_Select_ListItem : Message<999153> {
    Ptr<_TownPCInfo> pTownPCInfo;
    int32_t nSelectedIdx = 0;
};
struct _Msg4Client_UI_AirField_OpenUserInfoPopup : Message<991700> {
    Ptr<_PCSimpleInfo> pPCSimpleInfo;
    std::string szNickName;
    int64_t nPilotIdx = 0;
};
struct _Msg4Client_UI_AirField_CloseUserInfoPopup : Message<991701> {};
struct _Msg4Client_UI_AirField_UnitMenu_Open : Message<991708> {
    Ptr<_TownPCInfo> pTownPCInfo;
    vec3 vTouchPos = kZero;
};

// -- Shops of players
struct _Msg4Client_UI_AirField_Display_Sales_Open : Message<991705> { // the player is about to offer this
    int32_t nSlotIdx = 0;
    Ptr<_ItemInfo> pItemInfo;
    int64_t nPrice = 0;
    int32_t nCount = 1;
    // Read from the item at each call, not kept in the message. Without an item it is -1, even if
    // a price and a count are set.
    int64_t nDBIdx() const { return pItemInfo ? pItemInfo->nDBIdx : -1; }
};
// The same fields as the opening message, but a type and number of its own, so a handler that asks
// for one does not get the other.
struct _Msg4Client_UI_AirField_Display_Sales_Close : Message<991706> {
    int32_t nSlotIdx = 0;
    Ptr<_ItemInfo> pItemInfo;
    int64_t nPrice = 0;
    int32_t nCount = 1;
    int64_t nDBIdx() const { return pItemInfo ? pItemInfo->nDBIdx : -1; }
};
struct _Msg4Client_AirField_Sales_Close : Message<999213> {};
struct _Msg4Client_UI_AirField_UserShop_SelectItem : Message<991709> {
    int32_t nSlotIdx = 0;
    Ptr<_UserShopItem> pUserShopItem;
};

// -- The balloon, and other towns
struct _Msg4Client_UI_AirField_GloryBallon_Touch : Message<991707> {
    // A shared owner: the texture lives at least as long as the message, even if its maker lets go
    // of it before the handlers have run.
    std::shared_ptr<Texture> pRenderTexture;
};
struct _Msg4Client_UI_AirField_GloryBallon_Info : Message<999154> {
    std::shared_ptr<Texture> pRenderTexture;
};
struct _Msg4Client_Make_ScrollView_UI_AirField_Channel_Select_popup : Message<999181> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_UI_AirField_Channel_Select_popup_Close : Message<999183> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_TownChange_Clear : Message<999182> {
    Dele_VoidCallback onFinished;
};

}
