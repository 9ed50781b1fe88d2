// The one place through which the game creates and recycles objects: units, effects, windows, managers. Spawned objects
// are as their last user left them, so each user sets up what it needs. The first manager of all.
#pragma once
#include "engine/scene/pool.h"
#include "singleton.h"

namespace KVR7 {

enum class ENUM_POOL_TYPE : int32_t { NORMAL, MINE, INGAME, NPC };

class SpawnPoolMgr : public Static_Singleton_GameObj<SpawnPoolMgr> {
public:
    // The pools. Those of the battle and of its monsters are destroyed with each stage. Empty without a manager.
    static std::string m_szPoolName_Normal() { return Instance() ? "Normal" : ""; }
    static std::string m_szPoolName_Mine() { return Instance() ? "Mine" : ""; }
    static std::string m_szPoolName_InGame() { return Instance() ? "InGame_0" : ""; }
    static std::string m_szPoolName_NPC() { return Instance() ? "NPC_0" : ""; }

    // A pool comes with its first spawn. Null without a manager and for what can't be made; a pool remembers such
    // names and does not try them again.
    static Transform* SpawnItem_EmptyGO(const std::string& szThePoolName);
    static Transform* SpawnItem(const std::string& szThePoolName, const std::string& szTheResName,
                                bool bIsAddDespawnList = false);
    // The first template given for a name counts.
    static Transform* SpawnItem(const std::string& szThePoolName, const std::string& szTheResName, const Template*,
                                bool bIsAddDespawnList = false);
    static void DespawnItem(const std::string& szThePoolName, Transform*, float fTheSeconds = 0);
    static void DespawnAll(const std::string& szThePoolName);
    static void CreatePool(const std::string& szThePoolName);
    static void DestroyPool(const std::string& szThePoolName);

    // Where templates come from; null for a name that is none.
    static inline std::function<const Template*(const std::string& szTheResName)> GetTemplate;

protected:
    void Init() override;
    void OnDestroy() override;

private:
    Transform* Spawn(const std::string& szThePoolName, const Template*);
    std::optional<Pools> m_pools;
    Template m_EmptyGO;
    std::map<std::string, std::map<std::string, Ref<const Template>>> m_dicSpwanTrnz; // by pool and name
};
}
