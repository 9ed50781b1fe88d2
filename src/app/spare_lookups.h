// Look-ups that no screen makes.
#pragma once
#include "app/client.h"
#include "engine/scene/scene.h"
#include "state/item_data.h"
#include <stack>

namespace InfozLib {
struct AreaInfoz_Origin;
struct ChallengeInfo;
struct RaidInfo;
}

namespace KVR7 {

struct SpareLookups {
    static std::stack<int32_t> ParseStringToIntStack(std::string_view szTheString, std::string_view szTheSaparatorz);
    static std::string TrimStringWithLengthOfByte(std::string_view sVal, int32_t iByteLength); // whole letters

    static Ptr<_ItemInfo> GetEquipItemInfo(ITEM_EQUIPPOS);
    static MedalData GetMyMedalItemData(int64_t nTheDBIdx);

    // In the order of their numbers or stages
    static std::vector<const ChallengeInfo*> GetChallengeList();
    static std::vector<const AreaInfoz_Origin*> GetMissionActList(int32_t nTheActIdx);
    static std::vector<const RaidInfo*> GetRaidList();

    static float GetMeshBoundMax(GameObject*); // how far the upper corner of a mesh below it reaches; at least 1
    static void LoadNPCPlane4GlobalPool();     // makes models of monsters in advance
};
}
