/*
 * Loads a path template below the manager and sorts its points into two tables, one of spawn
 * points and one of patrol points, both keyed first by path and then by point number. Loading is a
 * routine spread over frames that raises the ready flag at its end; until then the lookups give
 * nothing. Names alone decide what an object is, so a renamed object in the template drops out
 * without a message.
 */
#include "path_mgr.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

// "PATH-7" gives {"path", "7"}; a name without a dash gives an empty second part.
std::pair<std::string, std::string> InGamePathMgr::KindAndNumber(const Transform& object) {
    auto pieces = Split(ToLower(object.GetGameObject().name), '-');
    return {pieces[0], pieces.size() > 1 ? pieces[1] : ""};
}

void InGamePathMgr::LoadPath(const std::string& szThePathName) {
    if (auto* p = Instance()) p->StartRoutine(p->Load(szThePathName));
}

Routine InGamePathMgr::Load(std::string szThePathName) {
    ResourceMgr::LoadPrefab(transform(), szThePathName);
    const auto objects = GetGameObject().GetInChildren<Transform>();
    // Copied into Refs because the loop waits a frame after a path: an object destroyed meanwhile
    // reads as null and is skipped.
    for (auto& pObject : std::vector<Ref<Transform>>(objects.begin(), objects.end())) {
        if (!pObject) continue;
        const auto [szKind, szId] = KindAndNumber(*pObject);
        if (szKind != "path") continue;
        const auto nIdx = szId == "alliance" || szId == "team1" ? PATH_INDEX_TEAM1
                          : szId == "axis" || szId == "team2"   ? PATH_INDEX_TEAM2
                                                                : ParseNumber<int32_t>(szId);
        // The first path of an index wins; a later one with the same index is passed over.
        if (nIdx && !m_dicPosz.contains(*nIdx)) AddPath(*nIdx, pObject->GetGameObject());
        co_await NextFrame();
    }
    m_bIsReady = true;
}

void InGamePathMgr::AddPath(int32_t nIdx, GameObject& path) {
    // Both entries are made here even if the path has no points, so the lookups know the path from
    // now on.
    auto &spawns = m_dicPosz[nIdx], &patrol = m_dicMidz[nIdx];
    for (auto* pPoint : path.GetInChildren<Transform>()) {
        const auto [szKind, szNumber] = KindAndNumber(*pPoint);
        auto* pPoints = szKind == "pos" ? &spawns : szKind == "mid" ? &patrol : nullptr;
        const auto nNumber = ParseNumber<int32_t>(szNumber);
        if (pPoints && nNumber && !pPoints->contains(*nNumber)) (*pPoints)[*nNumber] = pPoint;
    }
}

Transform* InGamePathMgr::GetPath(int32_t nTheIdx, int32_t nTheNum) {
    if (!CheckIsReady() || !Instance()->m_dicPosz.contains(nTheIdx)) return nullptr;
    auto& points = Instance()->m_dicPosz[nTheIdx];
    // A path with points 0 and 1 that is asked for 5 gives whichever stands first in the template,
    // not the lowest number. Without points it is null.
    return points.contains(nTheNum) || points.empty() ? points.get(nTheNum) : points.begin()->value;
}

void InGamePathMgr::GetPatrolPath(int32_t nTheIdx, std::vector<vec3>& lstThePatrol) {
    lstThePatrol.clear();
    if (!CheckIsReady() || !Instance()->m_dicMidz.contains(nTheIdx)) return;
    // Patrol order is the order in the template: "MID-2" standing before "MID-1" is visited first.
    for (auto& [nNumber, pPoint] : Instance()->m_dicMidz[nTheIdx])
        if (pPoint) lstThePatrol.push_back(pPoint->Position());
}
}
