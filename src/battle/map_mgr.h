// Holds the map of the battle, and knows the posts on it where fights of fixed places are fought.
#pragma once
#include "app/singleton.h"
#include <array>

namespace KVR7 {

class InGameMapMgr : public Static_Singleton_GameObj<InGameMapMgr> {
public:
    // Makes this the map: the one before goes back to its pool, posts and spawn points are those of the new one, and
    // _gValueMgr knows it. False, and logged: there is none of this name.
    static bool PlaceMap(const std::string& szTheMapName);
    // For a place of BattleMapInfo where the hero will soon be: to load its map and to measure its ground costs frames
    // that are better spent before, after these seconds.
    static void PrepareMap(int32_t nTheBattleMapIdx, double fTheSeconds = 0.5);
    static void LoadMap(const std::string& szTheMapName); // a copy that belongs to no pool, and nothing is bound
    static void MakeTrn();                                // binds what is there; what is not keeps its last
    static void ToggleTrn(std::string_view szTheTrnName); // of the world roots, only this one stays

    // Each is the object that is called like it: "Trn_PVP_Camera_Position". Null: no map had it yet.
    Ref<Transform> m_trn_Player_Spawn_Position_DragonRaid, m_trn_Player_Battle_Position_DragonRaid;
    Ref<Transform> m_trn_Boss_Spawn_Position_DragonRaid, m_trn_Boss_Battle_Position_DragonRaid;
    Ref<Transform> m_trn_Player_Spawn_Position_PVP_My, m_trn_Player_Battle_Position_PVP_My;
    Ref<Transform> m_trn_Player_Spawn_Position_PVP_Enemy, m_trn_Player_Battle_Position_PVP_Enemy;
    Ref<Transform> m_trn_PVP_Camera_Position;
    using Posts = std::array<Ref<Transform>, 3>; // "Trn_Mercenary01_Battle_Position_PVP_My" is the first of its three
    Posts m_trn_Mercenary_Battle_Position_DragonRaid;
    Posts m_trn_Mercenary_Battle_Position_PVP_My, m_trn_Mercenary_Battle_Position_PVP_Enemy;
    std::array<Ref<Transform>, 7> m_trn_World;
    std::array<Ref<Transform>, 5> m_trn_World_Raid;

private:
    void Init() override;
    std::map<std::string, Ref<Transform>*, std::less<>> m_dicAnchorz; // the fields by the names of their objects
};
}
