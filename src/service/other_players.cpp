// What other players wrote of themselves. The web passes it on unread, so this is the one place where it is checked:
// rooms, units and windows rely on a record as they do on the player's own.
#include "request.h"
#include "state/user_data.h"

namespace Link {

// There is a hero, and everything is where it says it is, at a place for things of its kind.
static bool IsSound(const _EquippedItem& worn) {
    using enum ITEM_EQUIPPOS;
    _EquippedItem blank; // knows where the slots are
    auto isKnown = [](ITEM_EQUIPPOS pos) { return pos > UNKNOWN && !EnumName(pos).empty(); };
    auto isAt = [](ITEM_EQUIPPOS pos, const auto& thing) { return !thing || thing->nEquipPos == pos; };
    for (auto& [pos, item] : worn.dicEquippedItem)
        if (!isKnown(pos) || !isAt(pos, item)) return false;
    for (auto& [pos, skill] : worn.dicEquippedSkill)
        if (!isKnown(pos) || !isAt(pos, skill)) return false;
    for (auto& [pos, mercenary] : worn.dicEquippedMercenary)
        if (pos < MERCENARY1 || pos > MERCENARY3 || !isAt(pos, mercenary)) return false;
    for (auto& [pos, slot] : worn.dicEquipItemSlot)
        if (!blank.GetEquipSlot(pos) || !isAt(pos, slot->equippedItem)) return false;
    for (auto& [pos, slot] : worn.dicSkillSlot)
        if (!blank.GetSkillSlot(pos) || !isAt(pos, slot->equippedSkill)) return false;
    return bool(worn.planeItem);
}

template <class R> Ptr<R> Request::ReadPlayer(const record::Node& row) const {
    auto player = ReadRecord<R>(row.Find("userData"));
    if (!player || player->nPilotIdx < 1 || record::DropNulls(record::InfoOf<R>(), *player)) return nullptr;
    if constexpr (requires { player->dicEquipped; })
        if (!player->dicEquipped || !IsSound(*player->dicEquipped)) return nullptr;
    if (player->nPilotIdx == nHeroNumber()) player->nPilotIdx = my.nPilotIdx(); // see TakeNumber
    return player;
}
template Ptr<_PCSimpleInfo> Request::ReadPlayer(const record::Node&) const;
template Ptr<_MissionPCInfo> Request::ReadPlayer(const record::Node&) const;
template Ptr<_RankPCInfo> Request::ReadPlayer(const record::Node&) const;
}
