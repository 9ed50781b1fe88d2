/*
 * Gives out inactive objects again when the same template is asked for, and makes a new one only
 * when none is free. Spawn marks an item as out and Back marks it as in. A delayed Despawn is a
 * routine that calls Despawn again, so its task is stopped whenever the item comes back or its
 * pool goes.
 */
#include "pool.h"
#include "core/text.h"

namespace engine {

void Pools::Create(const std::string& pool, GameObject& holder) { m_pools[pool].holder = &holder; }

GameObject* Pools::Spawn(const std::string& name, const Template& made) {
    auto found = m_pools.find(name);
    if (found == m_pools.end()) return nullptr;
    auto& pool = found->second;
    // Objects destroyed elsewhere read as null here; dropping them first lets the loop below
    // dereference each item.
    std::erase_if(pool.items, [](auto& item) { return !item.object; });

    int nHeld = 0;
    for (auto& item : pool.items) {
        if (item.made != &made) continue;
        ++nHeld;
        if (item.out) continue;
        item.out = true;
        auto& o = *item.object;
        o.transform.SetPosition(kZero);
        o.transform.SetRotation(kNoRotation);
        o.SetActive(true);
        return &o;
    }
    auto& o = m_world.Instantiate(made, pool.holder ? &pool.holder->transform : nullptr);
    // With two of this template held and both out, the new one ends in "003".
    o.name += Format("{0:D3}", nHeld + 1);
    pool.items.push_back({&o, &made});
    return &o;
}

void Pools::Back(Pool& pool, Item& item) {
    // Stopped even for an item that is in already: an old timer must not take the object from its
    // next user.
    m_world.routines.Stop(item.despawn);
    if (!item.object || !std::exchange(item.out, false)) return;
    item.object->SetActive(false);
    item.object->transform.SetParent(pool.holder ? &pool.holder->transform : nullptr, false); // keeps its own scale
}

void Pools::Despawn(const std::string& name, GameObject* o, double seconds) {
    auto found = m_pools.find(name);
    if (!o || found == m_pools.end()) return;
    auto& pool = found->second;
    auto item = std::ranges::find(pool.items, o, [](auto& i) { return i.object.get(); });
    if (item == pool.items.end() || !item->out) return;
    // A new delay replaces the old one.
    m_world.routines.Stop(item->despawn);
    if (seconds <= 0) return Back(pool, *item);
    // The name is copied into the routine, which outlives the caller's string.
    constexpr auto later = [](Pools& pools, std::string name, Ref<GameObject> o, double seconds) -> Routine {
        co_await Seconds(seconds);
        pools.Despawn(name, o);
    };
    item->despawn = m_world.routines.Start(nullptr, later(*this, name, o, seconds));
}

void Pools::DespawnAll(const std::string& name) {
    if (auto found = m_pools.find(name); found != m_pools.end())
        for (auto& item : found->second.items) Back(found->second, item);
}

void Pools::Destroy(const std::string& name) {
    auto pool = m_pools.extract(name);
    if (!pool) return;
    for (auto& item : pool.mapped().items) {
        m_world.routines.Stop(item.despawn);
        m_world.Destroy(item.object);
    }
    m_world.Destroy(pool.mapped().holder);
}
void Pools::DestroyAll() {
    while (!m_pools.empty()) Destroy(std::string(m_pools.begin()->first));
}
}
