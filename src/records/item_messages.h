// Messages about items, equipment and skills.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Forward declarations are enough here because the messages hold these records only through Ptr.
// Code that looks inside one has to include its own header.
struct _EquippedItem;
struct _ItemInfo;
struct _ItemSellResult;
struct _List_ItemBase;
struct _MedalItemInfo;
struct _PlaneItemInfo;
struct _SkillItemInfo;
struct _TacticianItemInfo;

// What the hero's rules report.
MESSAGE(SM_K7_Msg_ItemRefresh, 411003) { Ptr<_List_ItemBase> FIELD(ItemList); }; // everything that has changed
// A reply's number is its request's plus one: CM_K7_Req_InventoryExtend is 502017 and this is
// 502018. The two SM_K7_Msg messages have no request of their own.
MESSAGE(SM_K7_Req_InventoryExtend, 502018) { ERRCODE FIELD(nErrCode); };
MESSAGE(SM_K7_Req_SkillUpgrade, 411027) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_SkillItemInfo>> FIELD(listSkillItemInfo);
};
MESSAGE(SM_K7_Req_SkillEquip, 411029) {
    ERRCODE FIELD(nErrCode);
    // One record, not a dictionary, in spite of the name.
    Ptr<_EquippedItem> FIELD(dicEquipped);
    ITEM_EQUIPPOS FIELD(nEquipPos);
};

// The rest belongs to the older game.

MESSAGE(CM_K7_Req_InventoryExtend, 502017) { bool FIELD(bIsUseItem); };
MESSAGE(CM_K7_Req_SkillUpgrade, 411026) {
    int64_t FIELD(nSkillDBIdx);
    int32_t FIELD(nUseSkillPoint);
};
MESSAGE(CM_K7_Req_SkillEquip, 411028) {
    int64_t FIELD(nSkillDBIdx);
    ITEM_EQUIPPOS FIELD(nEquipPos);
};
// Clears by tab and not by single skill, which is why the reply gives one refund and no skill
// records.
MESSAGE(CM_K7_Req_SkillInit, 411030) {
    SKILL_TAB_TYPE FIELD(nSkillTapType);
    bool FIELD(bIsUseItem);
};
MESSAGE(SM_K7_Req_SkillInit, 411031) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nRefundSkillPoint);
};

MESSAGE(CM_K7_Req_ItemList, 411000){};
// Carries five kinds only. Mercenaries, money and points have no list here, though _List_ItemBase
// has one for each.
MESSAGE(SM_K7_Req_ItemList, 411001) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_ItemInfo>> FIELD(ItemList);
    List<Ptr<_PlaneItemInfo>> FIELD(PlaneList);
    List<Ptr<_SkillItemInfo>> FIELD(SkillList);
    List<Ptr<_TacticianItemInfo>> FIELD(TacticianList);
    List<Ptr<_MedalItemInfo>> FIELD(MedalList);
};
MESSAGE(CM_K7_Req_ItemEquip, 411010) {
    // The nDBIdx of the record that the player owns, not its table row nInfoIdx.
    int64_t FIELD(nItemDBIdx);
    ITEM_EQUIPPOS FIELD(nEquipPos);
};
MESSAGE(SM_K7_Req_ItemEquip, 411011) {
    ERRCODE FIELD(nErrCode);
    Ptr<_EquippedItem> FIELD(dicEquipped);
};
MESSAGE(CM_K7_Req_ItemSell, 411300) { List<int64_t> FIELD(listSellItemDBIdxz); };
MESSAGE(SM_K7_Req_ItemSell, 411301) {
    ERRCODE FIELD(nErrCode);
    // Each result has an nErrCode of its own beside the one for the whole request, so read both:
    // single things can differ from the overall answer.
    List<Ptr<_ItemSellResult>> FIELD(listItemSellResult);
};
MESSAGE(CM_K7_Req_SpecialItemUse, 502001) { int64_t FIELD(nDBIdx); };
MESSAGE(SM_K7_Req_SpecialItemUse, 502002) { ERRCODE FIELD(nErrCode); };
// Describes the reward by type, table row and count. It holds no item record, so there is no
// nDBIdx to take from it.
MESSAGE(SM_K7_Msg_BoxItemOpen, 502004) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nBoxItemInfoIdx);
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nRewardInfoIdx, nRewardCnt);
};

MESSAGE(CM_K7_Req_ItemUpgrade, 411012) {
    int64_t FIELD(nItemDBIdx);
    // Numbers of items to spend, where the remodel requests have a plain yes or no.
    int32_t FIELDS(nUseProtectItemCnt, nUseStabilizerItemCnt);
};
// Only the outcome: the upgraded item itself is not in the reply. The same holds for build-up,
// sub-options and remodelling.
MESSAGE(SM_K7_Req_ItemUpgrade, 411013) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_ItemBuildUp, 411014) {
    int64_t FIELD(nItemDBIdx);
    int32_t FIELDS(nUseProtectItemCnt, nUseStabilizerItemCnt);
};
MESSAGE(SM_K7_Req_ItemBuildUp, 411015) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_ItemSubOptUpgrade, 411205) {
    int64_t FIELD(nItemDBIdx);
    // The first field is spelled nSutOptSlotIdx here but nSubOptSlotIdx in the renew request; use
    // each as it stands.
    int32_t FIELDS(nSutOptSlotIdx, nUseStabilizerItemCnt);
};
MESSAGE(SM_K7_Req_ItemSubOptUpgrade, 411206) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_ItemSubOptRenew, 502013) {
    int64_t FIELD(nDBIdx);
    int32_t FIELD(nSubOptSlotIdx); // -1: all
};
MESSAGE(SM_K7_Req_ItemSubOptRenew, 502014) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_K7_Req_PlaneEquip, 411018) { int64_t FIELD(nDBIdx); };
MESSAGE(SM_K7_Req_PlaneEquip, 411019) {
    ERRCODE FIELD(nErrCode);
    Ptr<_EquippedItem> FIELD(dicEquipped);
};
MESSAGE(CM_K7_Req_PlaneRemodel, 411020) {
    int64_t FIELD(nDBIdx);
    int32_t FIELD(nRemodelSlotIdx);
    bool FIELD(bUseKitItem);
};
MESSAGE(SM_K7_Req_PlaneRemodel, 411021) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_PlaneRemodelReset, 411022) {
    int64_t FIELD(nDBIdx);
    int32_t FIELD(nSlotIdx); // -1: all
    bool FIELD(bIsUseItem);
};
MESSAGE(SM_K7_Req_PlaneRemodelReset, 411023) { ERRCODE FIELD(nErrCode); };
// Names a table row, where the equip and remodel requests name an owned record by nDBIdx. The
// reply brings the record.
MESSAGE(CM_K7_Req_PlaneTreeMake, 411024) { int32_t FIELD(nPlaneInfoIdx); };
MESSAGE(SM_K7_Req_PlaneTreeMake, 411025) {
    ERRCODE FIELD(nErrCode);
    Ptr<_PlaneItemInfo> FIELD(planeItem);
};
// Works on a whole tab, so it names no plane, and the reply holds one sum of points.
MESSAGE(CM_K7_Req_PlaneTreeInit, 411040) {
    PLANE_TREE_TAB FIELD(nTreeTab);
    bool FIELD(bIsUseItem);
};
MESSAGE(SM_K7_Req_PlaneTreeInit, 411041) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nRefundTechPoint);
};

MESSAGE(CM_K7_Req_TacticianUpgrade, 411201) { int64_t FIELD(nTacticianDBIdx); };
MESSAGE(SM_K7_Req_TacticianUpgrade, 411202) {
    ERRCODE FIELD(nErrCode);
    // A single record, where the skill upgrade replies with a list.
    Ptr<_TacticianItemInfo> FIELD(tacticianItemInfo);
};
MESSAGE(CM_K7_Req_TacticianEquip, 411203) {
    int64_t FIELD(nTacticianDBIdx);
    ITEM_EQUIPPOS FIELD(nEquipPos);
};
MESSAGE(SM_K7_Req_TacticianEquip, 411204) {
    ERRCODE FIELD(nErrCode);
    Ptr<_EquippedItem> FIELD(dicEquipped);
};
// Medals are chosen by table row, unlike items, skills and tacticians, which are equipped by their
// nDBIdx.
MESSAGE(CM_K7_Req_MedalEquip, 411211) {
    int32_t FIELD(nInfoIdx);
    ITEM_EQUIPPOS FIELD(nEquipPos);
};
MESSAGE(SM_K7_Req_MedalEquip, 411212) {
    ERRCODE FIELD(nErrCode);
    Ptr<_EquippedItem> FIELD(dicEquipped);
};
MESSAGE(CM_K7_Req_UserMedalList, 811121) { int64_t FIELD(nPilotIdx); };
MESSAGE(SM_K7_Req_UserMedalList, 811122) {
    ERRCODE FIELD(nErrCode);
    // Repeats the pilot of the request, so that an answer can be matched to whoever was asked
    // about.
    int64_t FIELD(nPilotIdx);
    // Bare numbers, not _MedalItemInfo records as in the item list.
    List<int32_t> FIELD(nMedalIdxz);
};
}
