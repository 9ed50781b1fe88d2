// Messages of the screens for quests, missions, events, mail, friends, rankings, the arena, bosses, mercenaries and the
// shop. Mostly a row or a tab tells what the player has chosen, and the screen shows it.
#pragma once
#include "app/client.h"
#include "core/message.h"
#include "state/boss_dungeon_data.h"
#include "state/event_list.h"
#include "state/item_data.h"

namespace _Preset {
struct _PCSimpleInfo;
struct _PostBoxInfo;
}
namespace InfozLib {
struct QuestSetupInfo;
}

namespace KVR7 {

// -- Quests
struct _Msg4Client_Quest_Npc_Select : Message<991030> {
    int32_t nQuestRecvIdx = 0, nGuideChatIdx = 0;
};
struct _Msg4Client_Quest_ListItem_Select : Message<991031> {
    const QuestSetupInfo* pQuestSetupInfo = nullptr;
    int32_t nItemIdx = 0;
    int32_t nDBIdx() const; // the quest's number; -1: none
};
struct _Msg4Client_Quest_LockOn : Message<999210> {};

// -- Missions and challenges
struct _Msg4Client_Mission_SelectTab : Message<999112> {
    int32_t m_nSelectedMainTabIdx = 0, m_nSelectedSubTabIdx = 0;
};
struct _Msg4Client_Mission_MoveNextPreviousSubTab : Message<999112> {
    int32_t nSubTabIdx = 0;
};
struct _Msg4Client_UI_Challenge_Select : Message<991500> {
    int32_t nChallengeIdx = 0;
};
struct _Msg4Client_UI_Challenge_DetailView_Close : Message<991501> {};

// -- Events
struct _Msg4Client_UI_Event : Message<999171> { // opens at this event, by EVENT_MANUAL_KEY
    int32_t nEVENT_MANUAL_KEY = -1;
};
struct _Msg4Client_UI_Event_Popup_Close : Message<999175> {};
struct _Msg4Client_UI_Event_UpdateView : Message<999179> {};
struct _Msg4Client_Select_Event_Slot : Message<999173> {
    EventBaseData m_pEventBaseData;
    int32_t m_nEventIdx = -1;
};
ENUM(ENUM_BUTTON_TYPE, BUTTON_TYPE_DUMMY, BUTTON_TYPE_CONFIRM, BUTTON_TYPE_CANCEL);
struct _Msg4Client_UI_Event_Slot_Button : Message<999174> {
    ENUM_BUTTON_TYPE nButtonType{};
};
struct _Msg4Client_UI_StayConnected_Detail_Popup : Message<999196> {};

// -- Mail and friends
struct _Msg4Client_Gift_Thumb_Select : Message<999204> {
    Ptr<_PostBoxInfo> p_PostBoxInfo;
};
struct _Msg4Client_Gift_Select_Fisrt : Message<999205> {
    int64_t nPostIdx = 0;
};
struct _Msg4Client_UI_Friend_Select_MainTab : Message<999207> {
    int32_t nSelectTab = -1;
};
struct _Msg4Client_UI_Friend_Close_Effect : Message<999177> {
    std::string szMsg;
};
struct _Msgz4Client_UI_Friend_ListView_ListItem : Message<999145> {
    Ptr<_PCSimpleInfo> pFriendInfo;
};

// -- Rankings, the arena, bosses
struct _Msg4Client_Raning_PageButton : Message<999200> {
    int32_t nMainSelectIdx = 0, nNowPage = 0;
};
struct _Msg4Client_WorldBoss_Slot_Select : Message<999233> {
    std::optional<WorldBossNpcData> m_WorldBossNpcData;
};

// -- Mercenaries and the guardian
struct _Msg4Client_VDL_Select_MercenarySlot : Message<999230> {
    MercenaryData m_SelectedMercenaryData, m_HaveMercenaryData;
    const MercenaryInfo* m_MercenaryInfo = nullptr;
    int32_t m_nSlotIdx = -1;
};
struct _Msg4Client_MercenarySlot : Message<999249> {}; // a slot for a skill was bought
struct _Msg4Client_UI_MercenaryUI_Reflesh : Message<999251> {};
struct _Msg4Client_VDL_Select_SpecialSkillSlot : Message<999245> {
    SkillData m_SkillData;
    int32_t m_nSlotIdx = -1;
};

// -- The shop
struct _Msg4Client_UI_Purchase_Popup_SelectItem : Message<991400> {
    const ShopListInfo* pShopListInfo = nullptr;
};
struct _Msg4Client_UI_Purchase_Popup_Close : Message<999214> {
    bool bIsCash = false;
    int32_t nIdx = 0;
};
struct _Msg4Client_UI_Sales_Popup_Open : Message<991401> { // an offer that may fit the moment
    int32_t nGuidePopupInfoIdx = 0;
};

}
