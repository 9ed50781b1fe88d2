// Puts a battle on the screen: map, paths, frame and heroes. Then it makes the monsters that the room announces, and
// knows who is on the field.
#pragma once
#include "app/spawn_pool_mgr.h"
#include "core/values.h"
#include "ref_map.h"

namespace _Preset {
struct _MissionMakeObj;
struct _MissionPCInfo;
}
namespace InfozLib {
struct BaseMapInfo;
}

namespace KVR7 {
class UI_InGame_Frame;
class Unit_Base;
class Unit_Npc_Vehicle;

class ContentsLoader_InGame : public Custom_Behaviour {
public:
    static ContentsLoader_InGame* Instance() { return m_pInstance; }
    bool m_bIsReady = false;
    Ref<UI_InGame_Frame> m_pInGame_Frame;
    const BaseMapInfo* m_pBaseMapInfo = nullptr;
    int32_t m_nWaveIdx = -1; // of the latest monsters

    // In the order of their coming; one whose pool was destroyed reads as null. Monsters take themselves out.
    using Units = RefMap<int64_t, Unit_Base>;
    Units m_dicPlayerUnitz, m_dicNpcUnitz; // by pilot; by object key
    Unit_Base* GetPlayerUnit(int64_t nThePilotIdx) const;
    Unit_Base* GetNpcUnit(int64_t nTheObjKey) const;
    static std::vector<Unit_Base*> ListOf(const Units&); // those that exist

    void SpawnPlayer(const Ptr<_MissionPCInfo>&);                                      // unless that pilot has a unit
    void DespawnPlayer(int64_t nThePilotIdx) { m_dicPlayerUnitz.erase(nThePilotIdx); } // forgets it, no more
    void SpawnNpc(const Ptr<_MissionMakeObj>&);
    void DestroyNpc(int64_t nTheObjKey);
    Unit_Npc_Vehicle* SpawnMercenary(int32_t nTheAirplaneInfoIdx, ENUM_POOL_TYPE, Unit_Base* TheOwnerUnit4Mercenary);
    void UnloadContents() { StartRoutine(Unload()); } // m_bIsReady is cleared when all is gone

    void Awake() override { Add_Dele(); }
    void Start() override;
    void OnDestroy() override;
    void DoMsg(const BasePacket*) override;

private:
    Routine LoadInGame();
    Routine WaitForAll(Units);
    Routine Unload();
    void DestroyAll(Units&);
    static Unit_Npc_Vehicle* TakeFigure(const std::string& szPool, const std::string& szModel);
    static inline Ref<ContentsLoader_InGame> m_pInstance;
};
}
