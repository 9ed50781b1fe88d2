// Where units may appear on the present map, and a store of agents. Without their manager they hold nothing.
#pragma once
#include "app/singleton.h"
#include "engine/motion/paths.h"
#include <map>
#include <span>

namespace KVR7 {

class Pool_SpawnPosMgr : public Static_Singleton_GameObj<Pool_SpawnPosMgr> {
public:
    static void MakeSpwanPosMgr(std::span<Transform* const>); // anew, of those with "Spawn_Position" in their names
    static Transform* GetSpawnPos(std::string_view szTheName);
    static void CleanAll() { MakeSpwanPosMgr({}); }

private:
    std::map<std::string, Ref<Transform>, std::less<>> m_dicSpawnPosz;
};

class Pool_AgentMgr : public Static_Singleton_GameObj<Pool_AgentMgr> { // what it holds or gives is switched off
public:
    static void MakeAgentPool(std::span<NavAgent* const>);
    static void Push(NavAgent*);
    static NavAgent* Pop();
    static void CleanAll() { MakeAgentPool({}); }

private:
    std::vector<Ref<NavAgent>> m_PoolAgentz;
};
}
