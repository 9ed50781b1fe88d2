/*
 * Answers assorted questions about the player's gear, the game tables, meshes and strings, and
 * spawns NPC planes from the pool. The player and table lookups depend on K7DAziMgr and give null
 * or an empty result where it has no data to offer. RowsWith does the filtering and sorting for
 * the three lists.
 */
#include "spare_lookups.h"
#include "core/util.h"
#include "engine/drawing/stage.h"
#include "k7dazi_mgr.h"
#include "records/equipment.h"
#include "records/pilot.h"
#include "spawn_pool_mgr.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "tables/areas.h"
#include "tables/global_value.h"
#include "tables/missions.h"

namespace KVR7 {

std::stack<int32_t> SpareLookups::ParseStringToIntStack(std::string_view szTheString,
                                                        std::string_view szTheSaparatorz) {
    std::stack<int32_t> numbers;
    // The last number ends on top: "1,2,3" split at commas pops as 3, 2, 1.
    for (int32_t n : K7DAziMgr::ParseStringToIntList(szTheString, szTheSaparatorz)) numbers.push(n);
    return numbers;
}
// Cuts between whole characters. Each is charged by GetByteCount, and the first that overdraws the
// budget is left out with all after it: at 2 apiece a budget of 5 goes 3, 1, -1 and keeps two.
std::string SpareLookups::TrimStringWithLengthOfByte(std::string_view sVal, int32_t iByteLength) {
    for (auto rest = sVal; !rest.empty();) {
        const auto letter = rest;
        TakeChar(rest);
        iByteLength -= _Preset::Util::GetByteCount(letter.substr(0, letter.size() - rest.size()));
        if (iByteLength < 0) return std::string(sVal.substr(0, sVal.size() - letter.size()));
    }
    return std::string(sVal);
}

Ptr<_ItemInfo> SpareLookups::GetEquipItemInfo(ITEM_EQUIPPOS nThePos) {
    auto* pc = K7DAziMgr::pPCInfo();
    return pc && pc->dicEquipped ? pc->dicEquipped->dicEquippedItem.get(nThePos) : nullptr;
}
MedalData SpareLookups::GetMyMedalItemData(int64_t nTheDBIdx) {
    return K7DAziMgr::pUserData() ? MedalData(K7DAziMgr::pUserData()->older->medalDic.get(nTheDBIdx)) : MedalData();
}

// The result holds pointers to the sheet's rows, not copies. Rows with equal keys come in no fixed
// order, as this sort isn't stable.
template <class Row> static std::vector<const Row*> RowsWith(auto wanted, auto order) {
    std::vector<const Row*> rows;
    if (K7DAziMgr::Instance())
        for (auto* row : Sheet<Row>())
            if (wanted(*row)) rows.push_back(row);
    std::ranges::sort(rows, {}, order);
    return rows;
}
std::vector<const ChallengeInfo*> SpareLookups::GetChallengeList() {
    return RowsWith<ChallengeInfo>([](auto& row) { return row.nIdx != 0; }, &ChallengeInfo::nIdx);
}
std::vector<const AreaInfoz_Origin*> SpareLookups::GetMissionActList(int32_t nTheActIdx) {
    return RowsWith<AreaInfoz_Origin>([&](auto& row) { return row.nActIdx == nTheActIdx; }, &AreaInfoz_Origin::nStage);
}
std::vector<const RaidInfo*> SpareLookups::GetRaidList() {
    return RowsWith<RaidInfo>([](auto& row) { return row.nIdx != 0; }, [](auto* row) { return row->nIdx; });
}

float SpareLookups::GetMeshBoundMax(GameObject* theGO) {
    float fMax = 1;
    if (!theGO) return fMax;
    for (auto* pRenderer : theGO->GetInChildren<MeshRenderer>(false))
        for (auto& part : pRenderer->parts) {
            if (!part.mesh || part.mesh->vertices.empty()) continue;
            // Starts from a real vertex, since zero would win over negative coordinates. The
            // corner joins the largest x, y and z of different vertices: (3,0,0) and (0,4,0) give
            // (3,4,0), length 5.
            vec3 corner = part.mesh->vertices[0].at;
            for (auto& vertex : part.mesh->vertices) corner = glm::max(corner, vertex.at);
            fMax = std::max(fMax, glm::length(corner));
        }
    return fMax;
}
void SpareLookups::LoadNPCPlane4GlobalPool() {
    for (auto& szIdx : Split(GlobalValue::szNPC_PlaneIdx4Pool, ',')) {
        auto* row = Infoz<AirplaneInfo>(ParseNumber<int32_t>(Trim(szIdx)).value_or(0));
        // SpawnItem runs for its effect inside the test, and just for a row that was found. Text
        // that is no number was looked up as index 0.
        if (row && !SpawnPoolMgr::SpawnItem(SpawnPoolMgr::m_szPoolName_Normal(), row->szModelFileName4Pool))
            DebugEx::LogWarning("Err~~!! Name : {0}", row->szModelFileName4Pool);
    }
}
}
