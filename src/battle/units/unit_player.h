// The copy of another player's hero: the opponent in the arena, or an ally against a boss. Nobody steers it.
#pragma once
#include "unit_hero.h"

namespace KVR7 {
class Move_Player;

class Unit_Player : public Unit_Hero {
public:
    bool bIsPilot() const override { return true; }
    std::string m_szUnitName() const override;
    int32_t nUserLevel() const override;
    std::string m_szCoolTime_Skill_Gauge(size_t nSlot) const;

    void SetMissionPCInfo(const Ptr<_MissionPCInfo>&) override;
    void Spawn() override;
    void Despawn() override;
    void Kill(bool bTheImmediately) override;
    void DoMsg(const BasePacket*) override;

    Ref<Move_Player> m_pPlayerMove;

private:
    Routine Initialize() override;
    void FrameMove() override;
    bool DoSkillAttack(Unit_Base& TheToUnit) override;
    const SkillInfo* GetSkill(size_t nSlot) const;
    void AddCoolTime();
    void DelCoolTime();
    void OnSkillEffectDel(int32_t nInfoIdx) override;
    ENUM_POOL_TYPE GetPoolType() const override { return ENUM_POOL_TYPE::INGAME; }
    std::optional<vec3> GetMercenaryPlace(size_t nSlot) const override;
    std::vector<Ref<Unit_Base>>* GetMercenaryList() override;

    // older/unit_flight.cpp
    Weapon GetWeapon(ITEM_EQUIPPOS) const override;
    void DoFlightMsg(const BasePacket*);
    void SetFinishDirection(bool bTheMVP);
    bool m_bNeedInitMoving = false; // a first report of its movement has placed it
};
}
