/*
 * Builds a battle in stages and takes it down again. Start runs LoadInGame, which brings up the
 * map and path managers, the battle window, the scenery and the pilots, waits for each unit, and
 * sets m_bIsReady last. Meanwhile and afterwards DoMsg adds the monsters of each wave and removes
 * other pilots when the stage changes. Units are kept by pilot index or object key in two
 * containers, and their objects come from the pools of SpawnPoolMgr. Mercenaries are only returned
 * to the caller and stand in neither container.
 */
#include "contents_loader.h"
#include "app/k7dazi_mgr.h"
#include "engine/drawing/stage.h"
#include "map_mgr.h"
#include "path_mgr.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"
#include "tables/airplanes.h"
#include "tables/missions.h"
#include "ui/loading.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"
#include "units/unit_main_player.h"
#include "units/unit_npc_vehicle.h"
#include "units/unit_player.h"
#include "windows/frame.h"

namespace KVR7 {

// -- The battle as a whole

void ContentsLoader_InGame::Start() {
    m_pInstance = this;
    StartRoutine(LoadInGame(), "LoadInGame");
}

Routine ContentsLoader_InGame::LoadInGame() {
    auto progress = [](float fShare) { UI_Loading_Tip::Instance()->SetProgress_Gauge(fShare); };
    m_pBaseMapInfo = Infoz<MissionInfo>(1); // whatever the mission: the room tells the hero where he really is
    if (!m_pBaseMapInfo) DebugEx::LogWarning("ERR~~!! TempMissionInfo == null [{0}]", 1);
    // Both managers must exist before PlaceMap and LoadPath are called further down. The frames in
    // between spread the work.
    InGameMapMgr::CreateInstance();
    co_await NextFrame();
    InGamePathMgr::CreateInstance();
    co_await NextFrame();

    progress(0.45f);
    m_pInGame_Frame = ResourceMgr::LoadWindow<UI_InGame_Frame>(_UIMgr::GetTransform());
    co_await NextFrame();
    if (auto* pMap = m_pBaseMapInfo) {
        auto& stage = Stage::Of(GetWorld());
        // The fog takes colour and range from the row but keeps the alpha the stage already has.
        stage.fog = {true, Color(pMap->fFogR, pMap->fFogG, pMap->fFogB, stage.fog.color.a), float(pMap->nFogStart),
                     float(pMap->nFogEnd)};
        stage.sky = ResourceMgr::GetResource<Material>(pMap->szSkyBoxName);
        co_await NextFrame();
        InGameMapMgr::PlaceMap(std::string(pMap->szMapObjName));
    }
    InGamePathMgr::LoadPath(m_pBaseMapInfo ? std::string(m_pBaseMapInfo->szPathName) : "");
    co_await Until(InGamePathMgr::CheckIsReady);

    progress(0.77f);
    for (auto& pPilot : K7DAziMgr::GetMissionPCInfoz()) SpawnPlayer(pPilot);
    co_await NextFrame();
    // The pilots come before the monsters, and both before LoadMercenary, so the hero fetches his
    // mercenary only when the units known by then are ready.
    co_await WaitForAll(m_dicPlayerUnitz);
    progress(0.8f);
    for (auto& [nKey, pUnit] : m_dicNpcUnitz) DebugEx::LogWarning("Log m_dicNpcUnitz [{0}]", nKey);
    co_await WaitForAll(m_dicNpcUnitz);
    progress(0.85f);
    if (auto* pHero = Unit_MainPlayer::Instance()) pHero->LoadMercenary(); // there is none without a room
    co_await WaitingUI(m_pInGame_Frame);                                   // it could not be shown before
    progress(0.9f);
    m_bIsReady = true;
}

// Taken by value on purpose: a wave that arrives during a wait changes m_dicNpcUnitz, which would
// upset a loop over the container itself. Units added after the copy are not waited for.
Routine ContentsLoader_InGame::WaitForAll(Units units) {
    for (auto& entry : units) co_await WaitingUnit(entry.value);
}

// Takes the battle down in steps with a frame between them: first paths and map, then the units,
// then the window. m_bIsReady stays true until the end, so it can't be used to tell that unloading
// has begun.
Routine ContentsLoader_InGame::Unload() {
    DebugEx::LogWarning("Log ~~!! Unload()");
    InGamePathMgr::DestroyInstance();
    InGameMapMgr::DestroyInstance();
    co_await NextFrame();
    DestroyAll(m_dicPlayerUnitz);
    DestroyAll(m_dicNpcUnitz);
    co_await NextFrame();
    DestroyScript(m_pInGame_Frame);
    co_await NextFrame();
    m_bIsReady = false;
}

void ContentsLoader_InGame::DestroyAll(Units& units) {
    // The container is emptied before the first script is destroyed, so a look-up made during the
    // destruction finds no unit that is half gone.
    for (auto& [nKey, pUnit] : std::exchange(units, {})) DestroyScript(pUnit);
}

// Also a scene that is left without unloading leaves nothing of its battle behind.
void ContentsLoader_InGame::OnDestroy() {
    // First of all, so that LoadInGame can't wake up again and go on building while its managers
    // and window are taken away.
    GetWorld().routines.Stop(*this);
    InGamePathMgr::DestroyInstance();
    InGameMapMgr::DestroyInstance();
    DestroyScript(m_pInGame_Frame);
    // Pilots, monsters and the hero come from these three pools. The Normal pool is left out and
    // outlives the battle.
    for (auto& szPool :
         {SpawnPoolMgr::m_szPoolName_Mine(), SpawnPoolMgr::m_szPoolName_InGame(), SpawnPoolMgr::m_szPoolName_NPC()})
        SpawnPoolMgr::DestroyPool(szPool);
}

void ContentsLoader_InGame::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Msg_MissionRespawn>(pThePacket)) {
        m_nWaveIdx = p->nWaveIdx;
        for (auto& pMonster : p->NPCInfoz) SpawnNpc(pMonster);
    }
    // Everyone but the hero leaves, and so do entries whose unit is gone. The loop walks a copy,
    // so that DespawnPlayer may take entries out of the real container.
    if (As<SM_VD_Msg_BattleStageChange>(pThePacket))
        for (auto& [nPilotIdx, pUnit] : Units(m_dicPlayerUnitz))
            if (!pUnit || !pUnit->bIsMainPlayer()) DespawnPlayer(nPilotIdx);
}

// -- Who is on the field

Unit_Base* ContentsLoader_InGame::GetPlayerUnit(int64_t nThePilotIdx) const {
    return m_dicPlayerUnitz.get(nThePilotIdx);
}
Unit_Base* ContentsLoader_InGame::GetNpcUnit(int64_t nTheObjKey) const { return m_dicNpcUnitz.get(nTheObjKey); }
std::vector<Unit_Base*> ContentsLoader_InGame::ListOf(const Units& units) {
    std::vector<Unit_Base*> all;
    // An entry can outlive its unit, so empty ones are left out and callers need not test for
    // null.
    for (auto& [nKey, pUnit] : units)
        if (pUnit) all.push_back(pUnit);
    return all;
}

void ContentsLoader_InGame::SpawnPlayer(const Ptr<_MissionPCInfo>& pPilot) {
    // A pilot who is already on the field is not made twice, so the same list may be worked
    // through again.
    if (!pPilot || GetPlayerUnit(pPilot->nPilotIdx)) return;
    constexpr const char* kFrame = "Unit_Frame_Airplane";
    Unit_Hero* pUnit;
    // Own pilot and others share one prefab name; the script type and the pool make the
    // difference. The index must match GetMyPilotIdx() exactly for the hero to appear.
    if (pPilot->nPilotIdx == K7DAziMgr::GetMyPilotIdx())
        pUnit = ResourceMgr::LoadPrefab<Unit_MainPlayer>(nullptr, kFrame, SpawnPoolMgr::m_szPoolName_Mine());
    else
        pUnit = ResourceMgr::LoadPrefab<Unit_Player>(nullptr, kFrame, SpawnPoolMgr::m_szPoolName_InGame());
    if (pUnit) {
        pUnit->SetMissionPCInfo(pPilot);
        m_dicPlayerUnitz[pPilot->nPilotIdx] = pUnit;
    }
    K7DAziMgr::AddRefreshPacket();
}

Unit_Npc_Vehicle* ContentsLoader_InGame::TakeFigure(const std::string& szPool, const std::string& szModel) {
    auto* pFigure = SpawnPoolMgr::SpawnItem(szPool, szModel);
    if (!pFigure) return nullptr;
    auto* pUnit = pFigure->GetGameObject().Get<Unit_Npc_Vehicle>();
    // A recycled figure still carries the script from its last use. Adding it only when it is
    // missing keeps a figure from ending up with two.
    return pUnit ? pUnit : &pFigure->GetGameObject().Add<Unit_Npc_Vehicle>();
}

void ContentsLoader_InGame::SpawnNpc(const Ptr<_MissionMakeObj>& pMonster) {
    if (!pMonster) return;
    auto* pRow = Infoz<AirplaneInfo>(pMonster->nObjectIdx);
    // Without a row there is no model name to ask the pool for, so the monster is skipped and the
    // rest of the wave still appears.
    if (!pRow) return DebugEx::LogWarning("ERR~~!! pTempAirplaneInfo == null [{0}]", pMonster->nObjectIdx);
    auto* pUnit = TakeFigure(SpawnPoolMgr::m_szPoolName_NPC(), std::string(pRow->szModelFileName4Pool));
    if (!pUnit) return DebugEx::LogWarning("Err~~!! Name : {0}", pRow->szModelFileName4Pool);
    pUnit->DoInitializePassive(-1);
    // The figure may come from an earlier life, so it gets the new monster's data before its key
    // is read and before Spawn() is called.
    pUnit->SetBattleSetupInfoSync(pMonster->nObjectIdx, pMonster, pMonster->nMakeIdx());
    pUnit->SetNpcInfoz(pMonster, pMonster->nMakeIdx());
    if (!GetNpcUnit(pUnit->nObjKey())) m_dicNpcUnitz[pUnit->nObjKey()] = pUnit;
    pUnit->Spawn();
}

void ContentsLoader_InGame::DestroyNpc(int64_t nTheObjKey) {
    // The unit must be looked up before its entry is erased, as the key is the only way to it
    // here.
    DestroyScript(GetNpcUnit(nTheObjKey));
    m_dicNpcUnitz.erase(nTheObjKey);
}

Unit_Npc_Vehicle* ContentsLoader_InGame::SpawnMercenary(int32_t nTheAirplaneInfoIdx, ENUM_POOL_TYPE ThePoolType,
                                                        Unit_Base* TheOwnerUnit4Mercenary) {
    auto* pRow = Infoz<AirplaneInfo>(nTheAirplaneInfoIdx);
    if (!pRow) {
        DebugEx::LogWarning("ERR~~!! SpawnMercenary pTempAirplaneInfo == null [{0}]", nTheAirplaneInfoIdx);
        return nullptr;
    }
    // Indexed by ENUM_POOL_TYPE, so the rows must keep its order: NORMAL is 0, MINE 1, INGAME 2
    // and NPC 3. A new type needs a row at its own number.
    const std::pair<const char*, std::string> pools[] = {{"NORMAL", SpawnPoolMgr::m_szPoolName_Normal()},
                                                         {"MINE", SpawnPoolMgr::m_szPoolName_Mine()},
                                                         {"INGAME", SpawnPoolMgr::m_szPoolName_InGame()},
                                                         {"NPC", SpawnPoolMgr::m_szPoolName_NPC()}};
    // The cast to an unsigned type catches negative values too: -1 becomes a huge number and, like
    // 4, falls back to INGAME, row 2.
    if (size_t(ThePoolType) >= std::size(pools)) {
        DebugEx::LogWarning("ERR!!! switch (ThePoolType) [{0}]", int32_t(ThePoolType));
        ThePoolType = ENUM_POOL_TYPE::INGAME;
    }
    auto& [szType, szPool] = pools[size_t(ThePoolType)];
    auto* pUnit = TakeFigure(szPool, std::string(pRow->szModelFileName));
    if (!pUnit) {
        DebugEx::LogWarning("Err~~!! TempTrn == null ThePoolType : [{0}]", szType);
        return nullptr;
    }
    // A figure from the pool may have the ending already; without the test the name would grow
    // with each reuse.
    if (auto& szName = pUnit->GetGameObject().name; !szName.ends_with("_Mercenary")) szName += "_Mercenary";
    // The flags are set by hand because a mercenary does not go through the steps of SpawnNpc: no
    // _MissionMakeObj describes it. They and the owner are set before DoInitializePassive runs.
    pUnit->m_bIsMercenary = pUnit->m_bGameStart = pUnit->_bIsReady = true;
    pUnit->m_OwnerUnit4Mercenary = TheOwnerUnit4Mercenary;
    pUnit->DoInitializePassive(-1);
    return pUnit;
}
}
