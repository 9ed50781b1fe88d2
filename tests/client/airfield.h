// The battle's scene made fit for the air combat of the older game: wide ground, a sea east of it, a hero who hangs in
// the air, and monsters that stay where they are put.
#pragma once
#include "battle/older/launchers.h"
#include "engine/motion/paths.h"
#include "fighter.h"
#include "records/battle_room.h"

class Airfield : public Fighter {
protected:
    static constexpr vec3 kSky{0, 50, 0}, kSea{1500, 0, 0};

    void SetUp() override {
        Fighter::SetUp();
        ASSERT_TRUE(WaitUntil([] { return Monsters().size() >= 2; }));
        Wait(1);
        for (auto* pUnit : monsters = Monsters()) {
            pUnit->SetHp(pUnit->m_MissionMakeObj->nNowHP = pUnit->m_MissionMakeObj->nMaxHP = 1'000'000'000);
            Park(*pUnit, {-900, 0, -900});
        }
        Park(hero(), kSky);
        Lay("Ground", kZero, 1000);
        Lay("Water", kSea, 1000);
        Wait();
        heard.clear();
    }
    static World& world() { return *World::Current(); }
    static void Park(Unit_Base& unit, vec3 place, vec3 degrees = kZero) {
        unit.enabled = unit.m_Agent->enabled = false;
        unit.m_Rigidbody->isKinematic = true;
        unit.PlaceAt(place);
        unit.rotation(Euler(degrees));
    }
    static void Lay(const std::string& szTag, vec3 middle, float fWidth) { // one unit thick, as the maps' own
        auto& ground = world().Create(szTag);
        ground.tag = szTag;
        ground.layer = world().Layer("MapGround");
        ground.transform.SetPosition(middle - kUp * 0.5f);
        ground.Add<BoxCollider>().size = {fWidth, 1, fWidth};
    }
    template <class L> static L& Arm(Unit_Base& unit = hero()) {
        auto& launcher = unit.GetGameObject().Add<L>();
        launcher.SetAttacker(&unit);
        unit.m_dicWeaponLauncherz[launcher.m_nEquipPos()] = &launcher;
        return launcher;
    }
    void During(double seconds, const std::function<void()>& step) { // after each frame
        for (long i = std::lround(seconds / fFrame); i > 0; --i) {
            Frame();
            step();
        }
    }

    std::vector<Unit_Base*> monsters;
};
