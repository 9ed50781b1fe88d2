/*
 * Keeps two stores that are filled from lists handed in: spawn places found by name, and
 * navigation agents lent out one at a time. Both hold weak references, so an object destroyed
 * elsewhere reads as null.
 */
#include "position_pools.h"

namespace KVR7 {

void Pool_SpawnPosMgr::MakeSpwanPosMgr(std::span<Transform* const> all) {
    auto* p = Instance();
    if (!p) return;
    p->m_dicSpawnPosz.clear();
    // The whole object name is the key; of two places with the same name the first stays.
    for (auto* pPlace : all)
        if (auto& szName = pPlace->GetGameObject().name; szName.find("Spawn_Position") != szName.npos)
            p->m_dicSpawnPosz.try_emplace(szName, pPlace);
}
Transform* Pool_SpawnPosMgr::GetSpawnPos(std::string_view szTheName) {
    auto* p = Instance();
    if (!p) return nullptr;
    auto found = p->m_dicSpawnPosz.find(szTheName);
    return found == p->m_dicSpawnPosz.end() ? nullptr : found->second.get();
}

void Pool_AgentMgr::MakeAgentPool(std::span<NavAgent* const> all) {
    if (auto* p = Instance()) p->m_PoolAgentz.clear();
    for (auto* pAgent : all) Push(pAgent);
}
void Pool_AgentMgr::Push(NavAgent* pAgent) {
    if (!Instance() || !pAgent) return;
    pAgent->enabled = false;
    Instance()->m_PoolAgentz.push_back(pAgent);
}
NavAgent* Pool_AgentMgr::Pop() {
    auto* p = Instance();
    if (!p || p->m_PoolAgentz.empty()) return nullptr;
    // The agent stored last goes out first, still switched off, so the taker must enable it.
    NavAgent* pAgent = p->m_PoolAgentz.back();
    p->m_PoolAgentz.pop_back();
    if (pAgent) pAgent->enabled = false;
    return pAgent;
}
}
