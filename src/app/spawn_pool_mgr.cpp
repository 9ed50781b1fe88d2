/*
 * Hands out scene objects from named pools, all reached through static calls that look up the
 * single manager first and do nothing without it. A spawn by name finds its template in
 * m_dicSpwanTrnz, or asks GetTemplate once, then goes through Spawn, which makes the pool if
 * needed. Init must have run before, because it fills m_pools.
 */
#include "spawn_pool_mgr.h"

namespace KVR7 {

void SpawnPoolMgr::Init() {
    m_pools.emplace(GetWorld());
    m_EmptyGO.name = "EmptyGO";
    m_EmptyGO.build = [](GameObject&) {};
    m_bIsReady = true;
}
void SpawnPoolMgr::OnDestroy() {
    if (m_pools) m_pools->DestroyAll();
}

void SpawnPoolMgr::CreatePool(const std::string& szThePoolName) {
    auto* pMgr = Instance();
    // An existing pool is kept, so Spawn can call this each time.
    if (!pMgr || pMgr->m_pools->Has(szThePoolName)) return;
    pMgr->m_pools->Create(szThePoolName, pMgr->GetWorld().Create("Pool_" + szThePoolName, pMgr->transform()));
}

Transform* SpawnPoolMgr::Spawn(const std::string& szThePoolName, const Template* pTheTemplate) {
    // Tested before CreatePool, so a name without a template leaves no empty pool object in the
    // scene.
    if (!pTheTemplate) return nullptr;
    CreatePool(szThePoolName);
    return &m_pools->Spawn(szThePoolName, *pTheTemplate)->transform;
}
Transform* SpawnPoolMgr::SpawnItem_EmptyGO(const std::string& szThePoolName) {
    auto* pMgr = Instance();
    return pMgr ? pMgr->Spawn(szThePoolName, &pMgr->m_EmptyGO) : nullptr;
}
Transform* SpawnPoolMgr::SpawnItem(const std::string& szThePoolName, const std::string& szTheResName, bool) {
    auto* pMgr = Instance();
    if (!pMgr) return nullptr;
    // The entry is made before the template is known, and a null stays in it. GetTemplate must
    // therefore be set before the first spawn by name: a name asked for earlier stays null for
    // that pool, even when a template is passed for it later. DestroyPool does not clear these
    // entries.
    auto [i, bNew] = pMgr->m_dicSpwanTrnz[szThePoolName].try_emplace(szTheResName);
    if (bNew && GetTemplate) i->second = GetTemplate(szTheResName);
    return pMgr->Spawn(szThePoolName, i->second);
}
Transform* SpawnPoolMgr::SpawnItem(const std::string& szThePoolName, const std::string& szTheResName,
                                   const Template* pTheTemplate, bool) {
    auto* pMgr = Instance();
    if (!pMgr) return nullptr;
    auto i = pMgr->m_dicSpwanTrnz[szThePoolName].try_emplace(szTheResName, pTheTemplate).first;
    return pMgr->Spawn(szThePoolName, i->second);
}

void SpawnPoolMgr::DespawnItem(const std::string& szThePoolName, Transform* pTheItem, float fTheSeconds) {
    if (auto* pMgr = Instance(); pMgr && pTheItem)
        pMgr->m_pools->Despawn(szThePoolName, &pTheItem->GetGameObject(), fTheSeconds);
}
void SpawnPoolMgr::DespawnAll(const std::string& szThePoolName) {
    auto* pMgr = Instance();
    if (!pMgr) return;
    if (!pMgr->m_pools->Has(szThePoolName)) DebugEx::LogWarning("There is no pool {0}", szThePoolName);
    pMgr->m_pools->DespawnAll(szThePoolName);
}
void SpawnPoolMgr::DestroyPool(const std::string& szThePoolName) {
    if (auto* pMgr = Instance()) pMgr->m_pools->Destroy(szThePoolName);
}
}
