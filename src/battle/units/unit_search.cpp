/*
 * Units find each other here: the nearest opponent, the owner of a key, or whoever stands in a
 * sphere. The first two go through the loader's dictionaries and the hero's mercenary lists, the
 * sphere through the colliders of the world. Both searches for the nearest also store their result
 * as this unit's target, null included, so a call is more than a question. DespawnNPC4NextStage
 * empties part of those collections when the hero moves on.
 */
#include "app/spawn_pool_mgr.h"
#include "battle/contents_loader.h"
#include "records/battle_room.h"
#include "unit_main_player.h"

namespace KVR7 {

// Of the living that are offered, the nearest; among equals the first.
struct NearestUnit {
    vec3 from;
    Unit_Base* pUnit = nullptr;
    float fDistance = 0;
    void Offer(Unit_Base* pOther, int32_t nMySide) {
        if (!pOther || !pOther->m_bIsLive || pOther->nSide() == nMySide) return;
        const float fOther = glm::distance(from, pOther->position());
        // fDistance means nothing until pUnit is set, so the first candidate gets in whatever its
        // distance.
        if (!pUnit || fOther < fDistance) {
            pUnit = pOther;
            fDistance = fOther;
        }
    }
};

// Mercenaries leave the hero's target to the hero. Those of its side take it when no other is left.
Unit_Base* Unit_Base::GetNextNearestTargetUnit() {
    auto* pLoader = ContentsLoader_InGame::Instance();
    auto* pHero = Unit_MainPlayer::Instance();
    if (!pLoader || !pHero) return m_TargetUnit_Base = nullptr;

    NearestUnit nearest{position()};
    Unit_Base* pSpared = nullptr;
    for (auto& [nKey, pMonster] : pLoader->m_dicNpcUnitz) {
        // With the hero's target at 10 and another monster at 40, a mercenary takes the one at 40.
        // Once that is dead, it gets the hero's target through pSpared.
        if (m_bIsMercenary && pMonster && pMonster->m_bIsLive && pMonster.get() == pHero->m_UnitTarget.get())
            pSpared = pMonster;
        else
            nearest.Offer(pMonster, nSide());
    }
    // Both lists are offered whole, since Offer drops those of this unit's side, and with them the
    // unit itself.
    for (auto& pMercenary : pHero->m_lstMercenaryUnit_MainPlayerz) nearest.Offer(pMercenary, nSide());
    for (auto& pMercenary : pHero->m_lstMercenaryUnit_OtherPlayerz) nearest.Offer(pMercenary, nSide());
    return m_TargetUnit_Base = !nearest.pUnit && IsOnMySide() ? pSpared : nearest.pUnit;
}

// Side and place come from the caller and may differ from the unit's own, yet the result becomes
// this unit's target.
Unit_Base* Unit_Base::GetNextNearestPlayerUnit(int32_t nTheMyTeam, vec3 TheMyPos) {
    NearestUnit nearest{TheMyPos};
    if (auto* pLoader = ContentsLoader_InGame::Instance())
        for (auto& [nPilotIdx, pPlayer] : pLoader->m_dicPlayerUnitz) nearest.Offer(pPlayer, nTheMyTeam);
    return m_TargetUnit_Base = nearest.pUnit;
}

Unit_Base* Unit_Base::GetNPCUnit(int64_t nTheObjKey) {
    auto* pLoader = ContentsLoader_InGame::Instance();
    auto* pUnit = pLoader ? pLoader->GetNpcUnit(nTheObjKey) : nullptr;
    // A dead unit that is still in the dictionary counts as absent, so callers have one case to
    // handle: null.
    return pUnit && pUnit->m_bIsLive ? pUnit : nullptr;
}
Unit_Base* Unit_Base::GetPlayerUnit(int64_t nTheObjKey) {
    auto* pLoader = ContentsLoader_InGame::Instance();
    auto* pUnit = pLoader ? pLoader->GetPlayerUnit(nTheObjKey) : nullptr;
    return pUnit && pUnit->m_bIsLive ? pUnit : nullptr;
}
Unit_Base* Unit_Base::GetUnit(const Ptr<_MissionObjKey>& key) {
    if (!key) return nullptr;
    return key->bIsNpc ? GetNPCUnit(key->nObjKey) : GetPlayerUnit(key->nObjKey);
}

// A unit comes once for each of its colliders.
std::vector<Ref<Unit_Base>> Unit_Base::GetUnitsInSphere(vec3 center, float fRadius, uint32_t nLayers) const {
    // Room for every collider of the world means that none found can be cut off. The list then
    // shrinks to the number that OverlapSphere reports.
    std::vector<Ref<Collider>> colliders(GetWorld().All<Collider>().size());
    colliders.resize(OverlapSphere(GetWorld(), center, fRadius, colliders, nLayers));
    std::vector<Ref<Unit_Base>> units;
    for (auto& pCollider : colliders)
        if (auto* pUnit = pCollider->GetGameObject().GetInParents<Unit_Base>()) units.push_back(pUnit);
    return units;
}

void Unit_Base::GetPlayerInCollision(vec3 ThePos, float fTheRadius, List<Ptr<_MissionObjKey>>& lstTheObjKeyz,
                                     bool bIsMyTeam) const {
    // Keys are added to what the list already holds, and a pilot with two colliders in the sphere
    // adds its key twice.
    for (auto& pUnit : GetUnitsInSphere(ThePos, fTheRadius, bIsMyTeam ? nMyTeamLayer() : nTargetLayer()))
        if (pUnit->bIsPilot()) lstTheObjKeyz.push_back(pUnit->m_pMissionObjKey());
}

void Unit_Base::DespawnNPC4NextStage() {
    World::Current()->routines.Stop("DoDropItem"); // what fell in this frame would hang in the air of the next place
    SpawnPoolMgr::DestroyPool(SpawnPoolMgr::m_szPoolName_InGame());
    SpawnPoolMgr::DestroyPool(SpawnPoolMgr::m_szPoolName_NPC());
    // The entries go with the pools, or the next search would still walk over units of the place
    // left behind. The list m_lstMercenaryUnit_MainPlayerz is not touched.
    if (auto* pLoader = ContentsLoader_InGame::Instance()) pLoader->m_dicNpcUnitz.clear();
    if (auto* pHero = Unit_MainPlayer::Instance()) pHero->m_lstMercenaryUnit_OtherPlayerz.clear();
}
}
