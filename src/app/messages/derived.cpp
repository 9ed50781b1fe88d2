// What some messages tell of the things they carry.
#include "contents.h"
#include "core/util.h"
#include "items.h"
#include "records/post.h"
#include "tables/quests.h"

namespace KVR7 {

void _Msg4Client_MyItemSlot_Select::SelectListUpdate(int64_t nTheDBIdx) {
    // The overloads for things pass -1 when there is nothing to toggle.
    if (nTheDBIdx == -1) return;
    // Starting from {5, 7}, a 7 leaves {5}; another 7 puts it back at the end.
    if (auto* i = std::ranges::find(lstDBIdxz, nTheDBIdx); i != lstDBIdxz.end())
        lstDBIdxz.erase(i);
    else
        lstDBIdxz.push_back(nTheDBIdx);
}
void _Msg4Client_MyItemSlot_Select::SelectListUpdate(const Ptr<_PostBoxInfo>& pThePost) {
    // Replaces the whole list instead of toggling; a null mail leaves it alone.
    if (pThePost) lstDBIdxz = pThePost->nDBIdxz;
}

bool _Msg4Client_EquipSlot_Select::bIsItemSlot() const {
    using enum ITEM_EQUIPPOS;
    auto between = [&](auto first, auto last) { return nItemEquipPos >= first && nItemEquipPos <= last; };
    // The ranges rely on the order of the enumerators in ITEM_EQUIPPOS, so a new one placed inside
    // a range counts as an item slot.
    return between(WEAPON_GUN, WEAPON_CANNON) || between(WEAPON_ROCKET, WEAPON_TORPEDO) || between(ARMOR, PROP)
           || between(DECAL1, DECAL4);
}

int32_t _Msg4Client_Quest_ListItem_Select::nDBIdx() const { return pQuestSetupInfo ? pQuestSetupInfo->nIdx : -1; }

}
