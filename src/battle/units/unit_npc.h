// A unit that the battle room makes: what its record says of it, and where on the map's paths it begins.
#pragma once
#include "unit_base.h"

namespace KVR7 {

class Unit_Npc : public Unit_Base {
public:
    bool bIsNpc() const override { return true; }
    int32_t nGroupIdx() const override;
    std::string m_szUnitName() const override;
    bool m_bIsNotAttack() const { return HasSubOption("NA"); }
    bool m_bIsNotMove() const { return HasSubOption("NM"); }
    bool m_bIsAirplane() const { return IsOfType(10); }
    bool m_bIsVehicle() const { return IsOfType(20); }
    bool m_bIsShip() const { return IsOfType(30); }
    bool m_bIsBuilding() const { return IsOfType(40); }
    virtual float m_fTargetSearchRange() const { return 100; }

    void SetNpcInfoz(const Ptr<_MissionMakeObj>&, int32_t nTheMakeIdx); // reads the record that it was set up with
    void CheckAttackTarget();
    void Spawn(int32_t nTheWavePlayCnt);
    void Spawn() override;
    void Despawn() override;
    void SetHp(int32_t nTheHp) override;
    virtual Routine SpawnPositionSetting();

    std::vector<int32_t> m_lstTargetGroup; // -1: the players
    Ref<Unit_Base> m_pAttackTarget;
    std::vector<vec3> m_dicPatrolPosz; // the path's round, moved to begin where it spawns
    int32_t m_nPatrolIdx = 0, m_nWavePlayCnt = 0;
    bool m_bSpawnPosSetting = false;

protected:
    bool TakePath(); // true: it has a round to walk
    Weapon GetWeapon(ITEM_EQUIPPOS) const override;

private:
    bool IsOfType(int32_t nTheObjectType) const;
    void SendMsg_BombingTargetGuage() const;
};
}
