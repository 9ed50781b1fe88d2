// Messages that nobody posts.
#pragma once
#include "app/client.h"
#include "core/enums.h"
#include "core/message.h"
#include "engine/scene/maths.h"
#include "engine/scene/object.h"
#include "records/items.h"

namespace InfozLib {
// Named below without InfozLib, so one of the included headers has to bring that namespace in.
struct SkillInfo;
}

namespace KVR7 {
class Unit_Base;

struct _Msg4Client_Skill_AnimEvent : Message<999222> {
    Ref<Unit_Base> m_FromUnit;
    // A bare pointer that the message does not own: what it points at has to outlive the time
    // between posting and hearing.
    const SkillInfo* pSkillInfo = nullptr;
};
struct _Msg4Client_InGame_ShowDamage : Message<992011> {
    bool bIsDamage = true;
    int32_t nDamageHeal = 0;
    ITEM_EQUIPPOS nWeaponEquipPos{};
    vec3 vPosition = kZero;
    bool bIsCritical = false;
};
// Shares 999235 with _Msg4Client_Test_CoolTimeMgr in tests.h, so the number alone does not tell
// the two apart.
struct _Msg4Client_PVP_Result_Popup_Toggle_Attack_Heal : Message<999235> {
    bool m_bIsDamage = false;
};
struct _Msg4Client_UI_Mission_Cleared_Notice : Message<991600> {
    int32_t nAreaInfoIdx = 0;
};
struct _Msg4Client_VDL_Select_1st_MercenarySlot : Message<999231> { // by its row
    int64_t m_nMercenaryInfoIdx = -1;
};
struct _Msg4Client_UI_WeaponLabResult_Popup : Message<991917> {
    Ptr<_ItemInfo> pItemInfo;
    bool bIsSuccess = false;
};
// The prefix is _Msgz4Client here, so a search for _Msg4Client misses this one, and
// _Msgz4Client_UI_Wing_MemberList_PageNumber below as well.
struct _Msgz4Client_UI_AirplaneStorage_Hangar_SelectItem : Message<991106> {
    ITEM_EQUIPPOS nItemEquipPos{};
    int64_t nItemDBIdx = 0;
};
struct _Msg4Client_UI_BuyResult_Popup : Message<991913> {
    List<Ptr<_BaseItemInfo>> lstBaseItemInfoz;
    bool bIsGacha = false, bIsSupply = false;
};
struct _Msg4Client_UI_FrameWork_Item_Buy_Popup : Message<999188> {
    int32_t nShopListInfoIdx = -1;
};
struct _Msgz4Client_UI_Wing_MemberList_PageNumber : Message<991201> {
    int32_t nPageNumber = 0;
};
struct _Msg4Client_Test_Button_Diable : Message<999120> {
    int32_t nButtonIdx = 0;
};
// Carries the same list as _Msg4Client_Tutorial_Guide_SubUI in scenes.h, under a type and number
// of its own, so a handler of that one does not react to this.
struct _Msg4Client_Test_Guide : Message<999127> {
    std::vector<int32_t> stkSubUIIdxz;
};
struct _Msg4Client_Make_ScrollView_UI_Event_Popup : Message<999172> {
    Dele_VoidCallback onFinished;
};
// The four ranking messages differ in nothing but type and number: the type itself says which list
// is meant.
struct _Msg4Client_Make_ScrollView_UI_Ranking_List_All : Message<999189> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_Make_ScrollView_UI_Ranking_List_Mission : Message<999190> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_Make_ScrollView_UI_Ranking_List_PVP : Message<999191> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_Make_ScrollView_UI_Ranking_List_RVR : Message<999192> {
    Dele_VoidCallback onFinished;
};
}
