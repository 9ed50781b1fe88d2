/*
 * Small lookups and one message for the town's windows, all without state of their own: they
 * search the lists, the user data and the item table afresh at each call.
 */
#include "town.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/windows.h"
#include "records/equipment.h"
#include "tables/infoz_mgr.h"
#include "texts/town.h"

namespace KVR7::Town {

int64_t PilotOf(const Ptr<_TownPCInfo>& p) { return p && p->pcinfo ? p->pcinfo->nPilotIdx : -1; }
Ptr<_TownPCInfo> Find(const List<Ptr<_TownPCInfo>>& playerz, int64_t nThePilotIdx) {
    for (auto& p : playerz)
        if (p && p->pcinfo && p->pcinfo->nPilotIdx == nThePilotIdx) return p;
    return nullptr;
}
bool IsMine(int64_t nThePilotIdx) { return nThePilotIdx == K7DAziMgr::GetMyPilotIdx(); }
std::string ChannelName(int32_t nTheTownNum) { return Format("{0} {1}", Lang(Say::TownSquare), nTheTownNum); }
void CallForView() {
    // Sets the name alone; the enable flag keeps the message's default.
    Post<_Msg4Client_RTT_SetActive>([](auto& msg) { msg.szRTTName = kView; });
}
const ItemInfo* MedalOf(const _PCSimpleInfo& pilot) {
    const auto pWorn = pilot.equippedMedal();
    return pWorn ? Sheet<ItemInfo>().Find(pWorn->nInfoIdx) : nullptr;
}
}
