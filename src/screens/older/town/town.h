// What the town's windows share: its people, its measures, and the ways to its popups.
#pragma once
#include "records/older/town.h"
#include "records/pilot.h"
#include "screens/older/common/lobby_popups.h"
#include "tables/items.h"
#include "ui/resource_mgr.h"
#include "ui/ui_base.h"

namespace KVR7::Town {

inline constexpr const char* kView = "UI_AirField_Base_RTT";
inline constexpr const char* kLayer = "Town"; // of all that stands on the square
inline constexpr int32_t kDonationGuideButton = 5001;

// Positions are sent in tenths of a unit. Their x runs along the scene's z, their y along its x.
inline vec3 ConvertToGamePos(int32_t nTheX, int32_t nTheY) { return {float(nTheY) * 0.1f, 110, float(nTheX) * 0.1f}; }
inline int32_t ConvertToServer(float fTheUnits) { return int32_t(fTheUnits * 10); }

int64_t PilotOf(const Ptr<_TownPCInfo>&);                                   // -1: nobody
Ptr<_TownPCInfo> Find(const List<Ptr<_TownPCInfo>>&, int64_t nThePilotIdx); // the first; null: he is not among them
inline bool HasStall(const Ptr<_TownPCInfo>& p) { return p && !p->szShopName.empty(); }
bool IsMine(int64_t nThePilotIdx);
std::string ChannelName(int32_t nTheTownNum);
const ItemInfo* MedalOf(const _PCSimpleInfo&); // null: he wears none
void VisitStall(int64_t nThePilotIdx);         // asks for it; it opens with the answer

void CallForView(); // switches the square and its players on, if the town is open

// An object of the scene, with its script. Null: there is no such template.
template <class T> T* Spawn(const std::string& szTemplate, Transform* pParent = nullptr) {
    auto* pObject = ResourceMgr::LoadPrefab(pParent, szTemplate);
    return pObject ? &pObject->template Add<T>() : nullptr;
}
}
