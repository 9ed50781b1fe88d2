// Messages of the older game's lobby, hangar, research and skill lab.
#pragma once
#include "app/client.h"
#include "core/enums.h"
#include "core/message.h"
#include "state/item_data.h"
#include <array>

namespace _Preset {
struct _PCSimpleInfo;
}
namespace InfozLib {
struct AirplaneTreeInfo;
struct After_ItemInfoz_Medal;
}

namespace KVR7 {

// -- The lobby and the party in it
struct _Msg4ClickedButton_Lobby : Message<999110> {
    // The default 0 is none of the three buttons, so a sender must choose one.
    int32_t nButton = 0; // 1 opens the menu of challenges, 2 closes it, 3: no longer inviting
};
struct _Msg4Lobby_ChangePlane : Message<999109> {
    int64_t nDBIdx = 0;
};
struct _Msg4Client_TurnOffLight_Lobby : Message<999132> {};
struct _Msg4Client_TakeOff_Motion : Message<999136> {};
struct _Msg4Client_UI_Party_Info : Message<999147> {
    List<Ptr<_PCSimpleInfo>> lstPCSimpleInfoz;
    // Four fixed places beside the list of any length. Places that are not filled stay null, so
    // check them one by one.
    std::array<Ptr<_PCSimpleInfo>, 4> PCSimpleInfoz;
};
struct _Msg4Client_Lobby_ExitParty_ChangePlane : Message<999149> {};

// -- The hangar, medals, tacticians
struct _Msg4Client_Hangar_UnequipAll : Message<991107> {};
struct _Msg4Client_Hangar_RTT_Idle_Motion : Message<999117> {};
struct _Msg4Client_Medal_Select : Message<991108> {
    // Null unless set; the row belongs to its table, not to the message.
    const After_ItemInfoz_Medal* pAfter_ItemInfoz_Medal = nullptr;
};
struct _Msg4Client_Tactician_Select : Message<991050> {
    int64_t nDBIdx = 0;
};
struct _Msgz4Client_UI_Command_Tactician_RTT : Message<991051> { // -1: the show is over
    // The default 0 is not the end of the show; -1 has to be set.
    int32_t nRTTAnimationPhase = 0;
};

// -- Research
struct _Msg4Client_AirplaneStorage_Factory_SelectListItem : Message<991102> {
    // Both rows are bare pointers that may be null, while the plane's data is a copy.
    const AirplaneInfo* pAirplaneInfo = nullptr;
    const AirplaneTreeInfo* pAirplaneTreeInfo = nullptr;
    PlaneData pPlaneData;
};
struct _Msg4Client_UI_AirplaneTree_Drag : Message<991106> {
    bool bIsDrag = false;
};

// -- The skill lab
struct _Msgz4Client_UI_AirplaneStorage_SkillLab_TreeChange : Message<991103> {
    int32_t nSelectedTapTypeIdx = 0;
};
struct _Msgz4Client_UI_AirplaneStorage_SkillLab_SelectListItem : Message<991104> {
    int32_t nSelectedSkillIdx = 0;
    SkillData pSkillData;
};
struct _Msgz4Client_UI_AirplaneStorage_SkillLab_DragItem : Message<991105> {
    bool bIsDrag = false;
    // The braces give the position with value 0, so the sender should name where the drag began.
    ITEM_EQUIPPOS nFromPos{};
    SkillData pSkillData;
};
// Has the same number as _Msg4Client_Hangar_UnequipAll. Tell the two apart by their C++ type, not
// by the number.
struct _Msg4Client_UI_SkillTree_Drag : Message<991107> {
    bool bIsDrag = false;
};
// Shares its number with _Msg4Client_Medal_Select, so here too the type decides.
struct _Msg4Client_UI_SkillLab_Equip : Message<991108> {
    ITEM_EQUIPPOS nTargetEquipPos{};
    // Names the player's skill by its 64-bit number, not by the table index that the list message
    // above carries.
    int64_t nSkillDBIdx = 0;
};

}
