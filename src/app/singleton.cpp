/*
 * Names manager types and finds the objects that managers live on.
 */
#include "singleton.h"
#include "spawn_pool_mgr.h"

namespace KVR7 {

std::string ClassName(const std::type_info& type) {
    auto szName = TypeName(type);
    // Without a colon rfind gives npos, and npos + 1 is 0: the whole name stays.
    return szName.substr(szName.rfind(':') + 1);
}

GameObject* NewManagerObject(const std::type_info& type, bool bNamed) {
    // The pools' own manager can't be drawn from a pool that it has yet to provide.
    if (type == typeid(SpawnPoolMgr)) return World::Current() ? &World::Current()->Create(ClassName(type)) : nullptr;
    auto* pTransform = SpawnPoolMgr::SpawnItem_EmptyGO(SpawnPoolMgr::m_szPoolName_Normal());
    if (!pTransform) return nullptr;
    if (bNamed) pTransform->GetGameObject().name = ClassName(type);
    return &pTransform->GetGameObject();
}
}
