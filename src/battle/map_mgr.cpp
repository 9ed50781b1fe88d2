/*
 * Keeps one pooled map hanging under the manager's object and binds the fixed posts in it to
 * fields by the names of their objects. PlaceMap swaps maps: the old one goes back to the pool,
 * the new one is hung up, MakeTrn binds its posts, and the spawn point pools are built from its
 * transforms. PrepareMap does the slow work in advance in a coroutine and leaves the current map
 * alone. PlaceMap writes the current map and its name to _gValueMgr, and PrepareMap compares with
 * that name.
 */
#include "map_mgr.h"
#include "app/spawn_pool_mgr.h"
#include "app/value_mgr.h"
#include "engine/motion/paths.h"
#include "models.h"
#include "position_pools.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

void InGameMapMgr::Init() {
    m_bIsReady = false;
    Pool_SpawnPosMgr::CreateInstance();
    // The table holds the addresses of this object's own fields, so a new post needs both a field
    // and an entry here. This assignment replaces the whole table and must come before the
    // numbered names are added.
    m_dicAnchorz = {{"Trn_Player_Spawn_Position_DragonRaid", &m_trn_Player_Spawn_Position_DragonRaid},
                    {"Trn_Player_Battle_Position_DragonRaid", &m_trn_Player_Battle_Position_DragonRaid},
                    {"Trn_Boss_Spawn_Position_DragonRaid", &m_trn_Boss_Spawn_Position_DragonRaid},
                    {"Trn_Boss_Battle_Position_DragonRaid", &m_trn_Boss_Battle_Position_DragonRaid},
                    {"Trn_Player_Spawn_Position_PVP_My", &m_trn_Player_Spawn_Position_PVP_My},
                    {"Trn_Player_Battle_Position_PVP_My", &m_trn_Player_Battle_Position_PVP_My},
                    {"Trn_Player_Spawn_Position_PVP_Enemy", &m_trn_Player_Spawn_Position_PVP_Enemy},
                    {"Trn_Player_Battle_Position_PVP_Enemy", &m_trn_Player_Battle_Position_PVP_Enemy},
                    {"Trn_PVP_Camera_Position", &m_trn_PVP_Camera_Position}};
    // Names count from 01 while the fields count from 0: the first of m_trn_World is bound to
    // "Trn_World_01", the seventh to "Trn_World_07".
    auto numbered = [this](const char* szName, std::span<Ref<Transform>> fields) {
        for (size_t i = 0; i < fields.size(); ++i) m_dicAnchorz[Format(szName, i + 1)] = &fields[i];
    };
    numbered("Trn_Mercenary{0:D2}_Battle_Position_DragonRaid", m_trn_Mercenary_Battle_Position_DragonRaid);
    numbered("Trn_Mercenary{0:D2}_Battle_Position_PVP_My", m_trn_Mercenary_Battle_Position_PVP_My);
    numbered("Trn_Mercenary{0:D2}_Battle_Position_PVP_Enemy", m_trn_Mercenary_Battle_Position_PVP_Enemy);
    numbered("Trn_World_{0:D2}", m_trn_World);
    numbered("Trn_World_Raid_{0:D2}", m_trn_World_Raid);
}

// The old map leaves before the new one is taken, so after a false return no map is placed.
bool InGameMapMgr::PlaceMap(const std::string& szTheMapName) {
    if (!Instance()) return false;
    auto& values = *_gValueMgr::Instance();
    SpawnPoolMgr::DespawnItem(SpawnPoolMgr::m_szPoolName_Normal(), values.m_trnMap);
    values.m_trnMap = SpawnPoolMgr::SpawnItem(SpawnPoolMgr::m_szPoolName_Normal(), szTheMapName);
    values.m_szMapName = szTheMapName;
    if (!values.m_trnMap) {
        DebugEx::LogWarning("ERR~~!! TempTrn == null [{0}]", szTheMapName);
        return false;
    }
    // Hang first: MakeTrn searches below the manager's object and would not find the posts of a
    // map that is not there yet.
    Hang(*values.m_trnMap, Instance()->transform());
    MakeTrn();
    Pool_SpawnPosMgr::MakeSpwanPosMgr(values.m_trnMap->GetGameObject().GetInChildren<Transform>());
    return true;
}

void InGameMapMgr::PrepareMap(int32_t nTheBattleMapIdx, double fTheSeconds) {
    // The name is passed by value and nothing is captured, because the coroutine goes on after
    // PrepareMap has returned.
    auto prepare = [](std::string szName, double fSeconds) -> Routine {
        co_await Seconds(fSeconds);
        ResourceMgr::GetTemplate(szName);
        co_await Seconds(0.1);
        // Checked after the waits, since the manager may have gone by now or this very map may
        // have become the current one.
        if (!Instance() || _gValueMgr::Instance()->m_szMapName == szName) co_return;
        Transform* pMap = SpawnPoolMgr::SpawnItem(SpawnPoolMgr::m_szPoolName_Normal(), szName);
        if (!pMap) co_return;
        Hang(*pMap, Instance()->transform());
        // The ground is measured while the map hangs exactly where PlaceMap would put it; then the
        // map goes back to the pool.
        for (auto* pGround : pMap->GetGameObject().GetInChildren<Ground>()) pGround->Measure();
        SpawnPoolMgr::DespawnItem(SpawnPoolMgr::m_szPoolName_Normal(), pMap);
    };
    auto* pPlace = Infoz<BattleMapInfo>(nTheBattleMapIdx);
    if (Instance() && pPlace) Instance()->StartRoutine(prepare(pPlace->szMapName, fTheSeconds));
}

void InGameMapMgr::LoadMap(const std::string& szTheMapName) {
    if (!Instance()) return;
    ResourceMgr::LoadPrefab(Instance()->transform(), szTheMapName);
    m_bIsReady = true;
}

// Objects whose names are not in the table are passed over. If two share a name, the one found
// last is bound.
void InGameMapMgr::MakeTrn() {
    auto* p = Instance();
    if (!p) return;
    for (auto* pPlace : p->GetGameObject().GetInChildren<Transform>())
        if (auto field = p->m_dicAnchorz.find(pPlace->GetGameObject().name); field != p->m_dicAnchorz.end())
            *field->second = pPlace;
}

// Raid roots share the prefix: "Trn_World_03" turns that root on, and both "Trn_World_01" and
// "Trn_World_Raid_01" off. A name outside the table turns them all off.
void InGameMapMgr::ToggleTrn(std::string_view szTheTrnName) {
    auto* p = Instance();
    if (!p) return;
    MakeTrn();
    for (auto& [szName, pField] : p->m_dicAnchorz)
        if (szName.starts_with("Trn_World_")) p->SetActive(pField->get(), szName == szTheTrnName);
}
}
