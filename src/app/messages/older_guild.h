// Messages of the older game's guilds and of the realm war.
#pragma once
#include "app/client.h"
#include "core/message.h"
#include "state/older_lobby_lists.h"

namespace _Preset {
// Declared only, which is enough for the pointers below. Code that reads the record must include
// its definition.
struct _RankPCInfo;
}
namespace InfozLib {
struct ItemInfo;
}

namespace KVR7 {

// -- Guilds
struct _Msg4Client_FleetSearch : Message<999159> {
    bool bIsFleetSearch = false;
    std::string szFleetSearchText;
};
struct _Msgz4Client_UI_Wing_Create_Select_ListItem : Message<991203> {
    int32_t nSelectedIdx = 0;
};
struct _Msgz4Client_UI_Wing_Refresh : Message<991204> {}; // the player is in a new one
struct _Msgz4Client_UI_Wing_Upgrade : Message<991205> {};
struct _Msg4Client_Wing_MarkChange_Popup : Message<999129> {
    Ptr<_FleetInfo> m_pFleetInfo;
};
struct _Msg4Client_Wing_MarkChange : Message<999130> {
    // A bare pointer that starts as null; the message does not own the item's row.
    const ItemInfo* pItemInfo = nullptr;
};
struct _Msg4Client_Wing_War_Popup : Message<999144> {
    // The node's table row comes as a pointer and may be null, its current data by value.
    const FleetWarNodeInfo* m_WarNodeInfo = nullptr;
    FleetWarNodeData m_pFleetWarNodeData{};
};

// -- Their members
struct _Msgz4Client_UI_Wing_Member_Select_ListItem : Message<991202> {
    Ptr<_FleetMemberInfo> pSelectedFleetMemberInfo;
    bool bIsFleet = false;
};
struct _Msg4Client_Change_Guild_Member : Message<999169> {};
struct _Msg4Client_Guild_Whisper : Message<999162> {
    // False unless set, so a message meant to open must say so.
    bool bIsOpen = false;
};
struct _Msg4Client_Guild_Gift : Message<999163> {
    bool bIsOpen = false;
};

// -- Their skills
struct _Msgz4Client_UI_Wing_Base_Skill_SelectListItem : Message<991200> {
    int32_t nSelectedSkillIdx = 0;
};
// NONE comes first and so has the value 0, which makes it the default of the braces below.
ENUM(ENUM_SELECT_SLOT_GUILD_SKILL, ENUM_SELECT_SLOT_GUILD_SKILL_NONE, ENUM_SELECT_SLOT_GUILD_SKILL_TREE,
     ENUM_SELECT_SLOT_GUILD_EQUIP_SKILL, ENUM_SELECT_SLOT_GUILD_SELECTED_SKILL);
struct _Msg4SelectedGuildSkillSlot : Message<999108> {
    ENUM_SELECT_SLOT_GUILD_SKILL m_EnumSelectedSlot{};
};

// -- The realm war. Each map hears of its own RVR_AREA only.
struct _Msg4Client_UI_RVR_SelectNodeItem : Message<991300> {
    // The bus brings this to all maps, so the sender must fill in the area for the right one to
    // react.
    int32_t nAreaIdx = 0, nTargetNodeIdx = 0;
};
struct _Msg4Client_UI_RVR_MovePlane : Message<991301> {
    // Both nodes are numbered within the same area.
    int32_t nAreaIdx = 0, nFromIdx = 0, nToIdx = 0;
};
struct _Msg4Client_UI_RVR_Popup_Open : Message<991302> {
    // A copy, so the popup shows the node as it was when the message was made.
    RVRNodeData pRVRNodeData;
};
struct _Msg4Client_RVRRanking_NationChange : Message<999125> {
    Ptr<_RankPCInfo> p_RankPCInfo;
};

}
