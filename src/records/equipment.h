// What a hero wears, and the slots it is worn in.
#pragma once
#include "core/enums.h"
#include "core/message.h"
#include "items.h"

namespace _Preset {

struct _ItemInfo;
struct _ItemSetInfo;
struct _MedalItemInfo;
struct _MercenaryItemInfo;
struct _PlaneItemInfo;
struct _SkillItemInfo;
struct _TacticianItemInfo;
struct _VDLEquipSlot;
struct _VDLSkillSlot;

RECORD(_EquippedItem) {
    Ptr<_PlaneItemInfo> FIELD(planeItem, "pl");
    Dict<int32_t, Ptr<_ItemInfo>> FIELD(dicEquippedItem, "it");
    Dict<int32_t, Ptr<_SkillItemInfo>> FIELD(dicEquippedSkill, "sk");
    Ptr<_TacticianItemInfo> FIELD(tacticianItem, "ta");
    Ptr<_MedalItemInfo> FIELD(medalItem, "me");
    Ptr<_SkillItemInfo> FIELD(fleetSkill, "fs");
    Dict<int32_t, Ptr<_ItemSetInfo>> FIELD(dicItemSetInfo, "is");
    Dict<int32_t, Ptr<_MercenaryItemInfo>> FIELD(dicEquippedMercenary, "mc");
    Dict<int32_t, Ptr<_VDLEquipSlot>> FIELD(dicEquipItemSlot, "sl");
    Dict<int32_t, Ptr<_VDLSkillSlot>> FIELD(dicSkillSlot);
};

RECORD(_VDLEquipSlot, _BaseItemInfo) {
    UNSTORED(nDBIdx);
    UNSTORED(nInfoIdx);
    UNSTORED(nState);
    int32_t FIELDS(nUpgrade, nBuildUp);
    Ptr<_ItemInfo> FIELD(equippedItem);
    int32_t FIELD(nPromotion);
};

RECORD(_VDLSkillSlot, _BaseItemInfo) {
    UNSTORED(nDBIdx);
    UNSTORED(nInfoIdx);
    UNSTORED(nState);
    int32_t FIELD(nUpgrade);
    Ptr<_SkillItemInfo> FIELD(equippedSkill);
    int32_t FIELD(nPromotion);
};

}
