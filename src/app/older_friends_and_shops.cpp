/*
 * Keeps lists of other pilots by pilot number, and the goods of a player's shop by slot. A member
 * pointer tells Add, Replace, Remove and Has which list is meant, so Replace can empty a list and
 * refill it through the checks in Add.
 */
#include "core/clock.h"
#include "k7dazi_mgr.h"
#include "records/older/friends.h"
#include "records/older/town.h"

namespace KVR7 {

// A pilot already in the list keeps the old record; null and the player's own number are passed
// over.
void K7DAziMgr::Add(Friends K7DAziMgr::*friends, const Ptr<_FriendInfo>& pTheFriend) {
    auto* p = Instance();
    if (p && pTheFriend && pTheFriend->nPilotIdx != GetMyPilotIdx() && !(p->*friends).contains(pTheFriend->nPilotIdx))
        (p->*friends)[pTheFriend->nPilotIdx] = pTheFriend;
}
void K7DAziMgr::Replace(Friends K7DAziMgr::*friends, const List<Ptr<_FriendInfo>>& lstTheFriendz) {
    // An empty list leaves the old entries standing, so it can't be used to clear them.
    if (lstTheFriendz.empty()) return;
    Set(friends, {});
    for (auto& pFriend : lstTheFriendz) Add(friends, pFriend);
}
void K7DAziMgr::Remove(Friends K7DAziMgr::*friends, int64_t nThePilotIdx) {
    if (auto* p = Instance()) (p->*friends).erase(nThePilotIdx);
}
List<Ptr<_FriendInfo>> K7DAziMgr::GetFollowList() { return ListOf(&K7DAziMgr::m_dicFollowz); }
List<Ptr<_FriendInfo>> K7DAziMgr::GetFollowerList() { return ListOf(&K7DAziMgr::m_dicFollowerz); }
bool K7DAziMgr::Has(Friends K7DAziMgr::*friends, const Ptr<_FriendInfo>& pTheFriend) {
    return pTheFriend && View(friends).contains(pTheFriend->nPilotIdx);
}
void K7DAziMgr::SetFriendFuelSendTime(int64_t nThePilotIdx) {
    if (auto pFriend = View(&K7DAziMgr::m_dicFollowz).get(nThePilotIdx))
        pFriend->nLastFuelSendEpoch = _Preset::Util::NowUnixTime();
}

void K7DAziMgr::SetUserShopList(const Ptr<_UserShopInfo>& pTheShop) {
    Goods goods;
    if (pTheShop)
        for (auto& [nDBIdx, pItem] : pTheShop->sellItemz)
            if (pItem) goods[pItem->nSlotIdx] = pItem;
    // Stored even when there is no shop, which leaves no goods of the last one behind.
    Set(&K7DAziMgr::m_dicUserShopItemz, goods);
}
bool K7DAziMgr::CheckUserShopRegistered(int64_t nTheDBIdx) {
    return std::ranges::any_of(GetUserShopItemList(), [&](auto& item) {
        return item.value->itemInfo && item.value->itemInfo->nDBIdx == nTheDBIdx;
    });
}
}
