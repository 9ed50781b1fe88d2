// Objects that are used again instead of being made anew, in pools by name. A pool owns all that it ever made.
#pragma once
#include "scene.h"
#include <map>

namespace engine {

class Pools {
public:
    explicit Pools(World& world) : m_world(world) {}

    bool Has(const std::string& pool) const { return m_pools.contains(pool); }
    void Create(const std::string& pool, GameObject& holder); // the holder goes with the pool
    // Active and at the origin, in all else as its last user left it. New ones are named "Template(Clone)001".
    // Null without such a pool.
    GameObject* Spawn(const std::string& pool, const Template&);
    void Despawn(const std::string& pool, GameObject*, double seconds = 0); // inactive until it is used again
    void DespawnAll(const std::string& pool);
    void Destroy(const std::string& pool);
    void DestroyAll();

private:
    struct Item {
        Ref<GameObject> object;
        Ref<const Template> made;
        bool out = true;
        Task despawn{};
    };
    struct Pool {
        Ref<GameObject> holder;
        std::vector<Item> items;
    };
    void Back(Pool&, Item&);
    World& m_world;
    std::map<std::string, Pool> m_pools;
};
}
