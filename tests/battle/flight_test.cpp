// The air combat of the older game, over the real battle: flying, firing, hitting.
#include "airfield.h"
#include "app/messages/battle.h"
#include "app/option_value_mgr.h"
#include "battle/older/geometry.h"
#include "battle/older/movement.h"
#include "battle/older/projectiles.h"
#include "battle/older/unit_npc_airplane.h"
#include "battle/units/effects.h"
#include "battle/units/unit_npc_vehicle.h"
#include "core/dice.h"
#include "engine/motion/animation.h"
#include "engine/scene/registry.h"
#include "records/battle_participants.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "tables/skills.h"
#include "texts/common.h"
#include "ui/resource_mgr.h"
#include "ui/template_scripts.h"

using Pos = ITEM_EQUIPPOS;

// Steps movers by hand, fires pooled projectiles from chosen places, and reads the outcome from
// component state or from the messages gathered in heard. A test usually parks its targets first,
// then fires, waits with Bursts or Returns, and asks TakeHits last. Spent shots and effects are
// switched off rather than destroyed, so a reference to one can still be read after its end.
class Flight : public Airfield {
protected:
    // The options sit in a static manager and are not put back here, so a test whose numbers
    // depend on them has to set both before it steers.
    static void Controls(bool bStick, bool bLevels) {
        OptionValueMgr::SetOptionValue(OptionValueMgr::OPTION_KEY_CONTROL_JOYSTICK, bStick);
        OptionValueMgr::SetOptionValue(OptionValueMgr::OPTION_KEY_CONTROL_LEVELING, bLevels);
    }
    // Returns the hero's own mover, the one Steer acts on. The speed of 400 given here becomes 400
    // * 0.1 * 0.75 = 30 units a second.
    static Move_MainPlayer& TakeOff(vec3 degrees = kZero) {
        Park(hero(), kSky, degrees);
        hero().m_pMainPlayerMove->Initialize(400, 100);
        return *hero().m_pMainPlayerMove;
    }
    // Gives the stick's position again before each Move, so one call stands for a stick held still
    // over that time. The vertical value comes first; a negative one lifts the nose, and a
    // positive horizontal one turns right.
    void Steer(double seconds, float fVertical, float fHorizontal) {
        auto& move = *hero().m_pMainPlayerMove;
        During(seconds, [&] {
            move.SetRotation(fVertical, fHorizontal);
            move.Move();
        });
    }

    // Walks the whole scene afresh on each call and returns a snapshot. Without the argument,
    // objects waiting switched off in a pool are left out, so an empty result means that nothing
    // is still flying or showing. T may be a base class, as in All<WeaponBase>.
    template <class T> static std::vector<T*> All(bool bInPoolToo = false) {
        std::vector<T*> all;
        for (auto* pRoot : world().Roots())
            for (auto* p : pRoot->GetGameObject().GetInChildren<T>(bInPoolToo)) all.push_back(p);
        return all;
    }
    // The look and the behaviour are chosen apart: the pooled object gives the look, and T is
    // added only if that object doesn't carry it yet, so a reused look brings its old component
    // along. Place and heading must be set before Fire. It returns WeaponBase& whatever T is,
    // which gives each instantiation the same function type and lets them share a table.
    template <class T> static WeaponBase& Shoot(WeaponKind nLook, vec3 from, vec3 degrees, Unit_Base& by) {
        auto& shot = GetOrAdd<T>(SceneMgr_InGame::SpawnWeaponItem(nLook, true, 0)->GetGameObject());
        shot.position(from);
        shot.rotation(Euler(degrees));
        shot.Fire(&by);
        return shot;
    }
    // False means that the time ran out, which is also the outcome for a shot that went back to
    // its pool without bursting.
    bool Bursts(const WeaponBase& shot, double seconds = 20) {
        return WaitUntil([&] { return shot.m_nWeaponState == WeaponState::Explosion; }, seconds);
    }
    // Takes a plain Component, so it serves effects as well as shots. It says only that the thing
    // was switched off, not whether it hit or burst before.
    bool Returns(const Component& thing, double seconds = 30) {
        return WaitUntil([&] { return !thing.GetGameObject().Active(); }, seconds);
    }
    // Empties heard as it reads, so a second call reports only what came after the first; messages
    // of other kinds are dropped with it. The result has one entry for each damage record, so one
    // message about two victims gives two.
    std::vector<Pos> TakeHits() { // that the room has answered
        Wait();
        std::vector<Pos> all;
        for (auto& pMsg : std::exchange(heard, {}))
            if (auto* pHits = As<SM_K7_Req_Hit>(pMsg.get()))
                for (auto& pHit : pHits->listDmgInfo) all.push_back(pHit->nWeaponEquipPos);
        return all;
    }

    // Builds a computer's airplane from a new table row that has just the given role and weapon
    // switched on. The order matters: the row is filled and the dice are loaded before the setup
    // call, and the patrol points are set before Spawn. The caller must Kill the plane if a later
    // one in the same test is to be watched alone.
    Unit_Npc_Airplane& Airplane(bool AirplaneInfo::*bRole, bool AirplaneInfo::*bWeapon, int32_t nTeam, vec3 place) {
        auto& row = InfozMgr::Instance().Add<AirplaneInfo>(++m_nLastRow);
        row.*bRole = row.*bWeapon = true;
        row.nAirplaneNameIdx = Say::Lanternguard;
        row.nSpeed = 250;
        row.nTurning = 200;
        auto& frame = *ResourceMgr::LoadPrefab(nullptr, "Unit_Frame_Airplane");
        ResourceMgr::LoadPrefab(frame.transform.Find("Trn_Model_Airplane"), "Model_Base")->name = "Model_Base";
        frame.transform.SetPosition(place);
        auto obj = Make<_MissionMakeObj>();
        obj->nTeam = nTeam;
        obj->nObjectType = 10;
        obj->nMaxHP = 100;
        obj->nPathIdx = -1;

        auto& plane = frame.Add<Unit_Npc_Airplane>();
        plane.DoInitializePassive();
        Dice::Battle().Answer({1, 1, 1, 1, 1}); // the most exact of pilots
        plane.SetBattleSetupInfoSync(row.nIdx, obj, 900);
        // The first point is the starting place itself, so a plane that heads for index 2 has
        // already dealt with the point 100 ahead.
        plane.m_dicPatrolPosz = {place, place + kForward * 100.f, place + vec3(-100, 0, 100)};
        Wait();
        plane.Spawn();
        plane.m_bGameStart = true;
        return plane;
    }
    // Counted up before use, so the first airplane gets row 990001. Row 990000 stays free for the
    // test that adds it by hand.
    int32_t m_nLastRow = 990'000;
};

// -- Flying

TEST_F(Flight, ThePlaneBanksTurnsAndLevelsAgain) {
    Controls(true, true);
    auto& move = TakeOff();
    Steer(1, 0, 0);
    EXPECT_NEAR(move.m_fSpeed(), 400 * 0.1 * 0.75, 0.01);
    EXPECT_NEAR(hero().position().z, 31, 1) << "with a push at the start";

    Steer(1, 0, 1);
    EXPECT_GT(hero().forward().x, 0.3) << "to the right";
    Steer(2, 0, 1);
    // Full stick settles at a bank of 1 radian; below, a quarter of the stick to the left gives
    // only 0.15 and not 0.25.
    EXPECT_NEAR(move.GetBankAngle(), -1, 0.02);
    Steer(4, 0, -0.25f);
    EXPECT_NEAR(move.GetBankAngle(), 0.15, 0.02) << "small moves of the stick count less";
    Steer(5, -1, 0);
    EXPECT_NEAR(NoseDownAngle(hero().forward()), -0.9, 0.04);
    Steer(5, 0, 0);
    EXPECT_NEAR(move.GetBankAngle(), 0, 0.02);
    EXPECT_NEAR(NoseDownAngle(hero().forward()), 0, 0.04);

    move.SetSpeed(700);
    move.SetBoost(true);
    Steer(0.2, 0, 0);
    // Speed above 600 counts half: 700 gives 600 * 0.1 + 100 * 0.05 = 65, times 0.75 is 48.75, and
    // the boost doubles that to 97.5.
    EXPECT_NEAR(move.m_fSpeed(), (600 * 0.1 + 100 * 0.05) * 0.75 * 2, 0.01);
}

// With levelling off, a centred stick keeps the pitch, and a pushed one adds to it for as long as
// it is held.
TEST_F(Flight, WithoutLevellingThePlaneHoldsItsPitch) {
    Controls(true, false);
    auto& move = TakeOff({-20, 0, 0});
    Steer(3, 0, 0);
    EXPECT_NEAR(NoseDownAngle(hero().forward()), glm::radians(-20.f), 0.01);
    Steer(0.5, 1, 0);
    // From -0.349 radians, half a second of full stick adds 0.5 * 0.9 * 1.6 = 0.72, which leaves
    // the nose about 0.371 down.
    EXPECT_NEAR(move.m_fVerticalValue, glm::radians(-20.f) + 0.5 * 0.9 * 1.6, 0.01);

    Controls(false, true); // tilted: forwards and backwards have boundaries of their own
    // Here the tilt sets a pitch to settle at, so four seconds are enough to reach it from the
    // pair before. The answer is not in proportion: 0.4 gives 0.3, while -0.6 the other way gives
    // only -0.3.
    for (auto [fTilt, fPitch] : {std::pair(0.4f, 0.3f), {-0.6f, -0.3f}, {0.7f, 0.65f}}) {
        Steer(4, fTilt, 0);
        EXPECT_NEAR(NoseDownAngle(hero().forward()), fPitch, 0.02) << fTilt;
    }
}

// The target lies behind and to the left, so the short turn is a left one.
TEST_F(Flight, ThePlaneFindsAPointBehindIt) {
    Controls(true, true);
    auto& move = TakeOff();
    move.SetFollowTargetMode(true);
    const vec3 target{-150, 90, -300};
    // The second argument false forces the turn to the right, seen as a negative bank. The loop
    // below leaves the argument out and gives the target again before each step.
    move.SetTargetPosition(target, false);
    move.Move();
    EXPECT_LT(move.GetBankAngle(), 0) << "the long way round, as told";
    EXPECT_TRUE(WaitUntil(
        [&] {
            move.SetTargetPosition(target);
            move.Move();
            return glm::distance(hero().position(), target) < 20;
        },
        25));
}

// The report is given once. The plane spends about a second sliding into the reported place and
// heading, then goes on at the reported speed: 100 plus nearly 5 * 10 gives about 148.
TEST_F(Flight, AnotherPlayersPlaneBlendsToItsReportAndFliesOn) {
    auto& move = world().Create("plane").Add<Move_Player>();
    move.Initialize(0, 0);
    auto report = Make<_MovingInfo>();
    // A quaternion and its negative are the same rotation. A blend that didn't allow for the sign
    // would not pass through 45 degrees at half time.
    const quat east = -Euler({0, 90, 0}); // the same turn, written the other way
    report->fPosX = 100;
    report->fSpeed = 10;
    report->fRotY = east.y;
    report->fRotW = east.w;
    move.SetFollowInfo(report);
    During(0.5, [&] { move.Move(); });
    EXPECT_NEAR(EulerAngles(move.rotation()).y, 45, 5);
    During(0.5, [&] { move.Move(); });
    EXPECT_NEAR(move.position().x, 100, 5);
    During(5, [&] { move.Move(); });
    EXPECT_NEAR(move.position().x, 148, 6);
}

// Both the start, 30 up, and the target, 100 up, lie off the water, yet the height must come out
// as 0: only the flat part of the way to the target may steer the ship.
TEST_F(Flight, AShipHeelsRoundAndStaysOnTheSea) {
    auto& ship = world().Create("ship").Add<Move_Npc_Ship>();
    ship.position(kSea + kUp * 30.f);
    ship.Initialize(80, 0);
    During(8, [&] {
        ship.SetTargetPosition(kSea + vec3(300, 100, 0));
        ship.Move();
    });
    EXPECT_TRUE(ship.m_bTurning);
    EXPECT_GT(ship.forward().x, 0.5);
    EXPECT_NEAR(ship.position().y, 0, 0.01);
    EXPECT_GT(glm::distance(ship.position(), kSea), 15);
}

// -- Projectiles

TEST_F(Flight, EachProjectileHitsOnceEndsInItsPoolAndDoesTheSameAgain) {
    using K = WeaponKind;
    // Each row pairs a projectile with a target it can reach in its own way. The missile's target
    // is well off the line of fire, so it has to steer; the bomb's is on the ground ahead; the
    // torpedo starts 20 above the sea and has to drop in before it runs.
    const struct {
        decltype(&Shoot<Bullet>) shoot;
        K nLook;
        Pos nPos;
        vec3 from, target;
    } kShots[] = {{Shoot<Bullet>, K::Bullet, Pos::WEAPON_GUN, kSky, {0, 50, 200}},
                  {Shoot<BackgunBullet>, K::BackgunBullet, Pos::WEAPON_BACKGUN1, kSky, {0, 50, 50}},
                  {Shoot<Cannon>, K::Cannon, Pos::WEAPON_CANNON, kSky, {0, 50, 25}},
                  {Shoot<Rocket>, K::Bullet, Pos::WEAPON_ROCKET, kSky, {0, 50, 60}},
                  {Shoot<Missile>, K::Cannon, Pos::WEAPON_MISSILE, kSky, {28, 60, 70}},
                  {Shoot<Airmine>, K::Airmine, Pos::WEAPON_AIRMINE, kSky, {0, 50, 20}},
                  {Shoot<Bomb>, K::Bomb, Pos::WEAPON_BOMB, kSky, {0, 0, 22}},
                  {Shoot<Torpedo>, K::Torpedo, Pos::WEAPON_TORPEDO, kSea + kUp * 20.f, kSea + vec3(25, 0, 150)}};
    for (auto& [shoot, nLook, nPos, from, target] : kShots) {
        SCOPED_TRACE(Format("{0}", nPos));
        Park(*monsters[0], target);
        std::vector<std::pair<WeaponBase*, vec3>> ends;
        // The second round must get the same pooled object and end in the same spot. Whatever the
        // first flight left behind in the component, such as speed, timers or a target already
        // hit, would show as another end or a missing hit.
        for (int i = 0; i < 2; ++i) {
            auto& shot = shoot(nLook, from, kZero, hero());
            ASSERT_TRUE(Bursts(shot));
            // At the burst the effect takes over from the body; both hang on the same pooled
            // object, so both have to be set right again for the next shot.
            EXPECT_TRUE(shot.trn_Effect->GetGameObject().Active() && !shot.trn_Projectile->GetGameObject().Active());
            ends.push_back({&shot, shot.position()});
            ASSERT_TRUE(Returns(shot));
            EXPECT_TRUE(Last<_Msg4Client_InGame_Hit_Marker>());
            EXPECT_THAT(TakeHits(), ElementsAre(nPos));
        }
        EXPECT_EQ(ends[0].first, ends[1].first);
        EXPECT_LT(glm::distance(ends[0].second, ends[1].second), 0.01);
    }
}

// The three shots before the first TakeHits are judged together: two come from a monster, and one
// from the hero at a monster that dodges. One empty list covers them all.
TEST_F(Flight, OnlyTheHerosShotsCountAndNotOnWhoDodges) {
    Park(*monsters[0], {0, 50, 60});
    auto& monsters_shot = Shoot<Bullet>(WeaponKind::Bullet, {0, 50, 60}, {0, 180, 0}, *monsters[0]);
    EXPECT_FALSE(Bursts(monsters_shot, 2.2)) << "it flies through him";
    // A missing burst alone could mean a bullet still on its way, so this checks that its flight
    // is over.
    EXPECT_FALSE(monsters_shot.GetGameObject().Active());
    EXPECT_TRUE(Returns(Shoot<Rocket>(WeaponKind::Cannon, {0, 50, 60}, {0, 180, 0}, *monsters[0])));
    monsters[0]->m_bAvoid = true;
    EXPECT_TRUE(Returns(Shoot<Bullet>(WeaponKind::Bullet, kSky, kZero, hero())));
    EXPECT_THAT(TakeHits(), IsEmpty());

    monsters[0]->m_bAvoid = false;
    // Two units beside the first monster: near enough for one explosion to reach both, while a
    // bullet stops at whichever it meets first.
    Park(*monsters[1], {2, 50, 60});
    EXPECT_TRUE(Returns(Shoot<Bullet>(WeaponKind::Bullet, kSky, kZero, hero())));
    EXPECT_EQ(TakeHits().size(), 1u) << "a bullet ends at the first";
    EXPECT_TRUE(Returns(Shoot<Rocket>(WeaponKind::Cannon, kSky, kZero, hero())));
    EXPECT_EQ(TakeHits().size(), 2u) << "an explosion takes all";
}

TEST_F(Flight, WithLuckAndTheOptionABulletPiercesAndAShotIsFree) {
    for (auto nOption : {IDX_ITEMSUBOPT::PIERCING_SHOT, IDX_ITEMSUBOPT::WEAPON_COOLDOWN}) {
        auto& row = InfozMgr::Instance().Add<ItemSubOptInfo>(Int(nOption));
        row.fMinValue = row.fMaxValue = 2; // counts as 1.5
    }
    Park(*monsters[0], {0, 50, 60});
    Park(*monsters[1], {0, 50, 120});
    auto& gun = Arm<Launcher_Gun>();
    for (auto [fLuck, nHits] : {std::pair(1.6, 2u), {1.4, 1u}}) {
        // Answers are used up in the order the shot asks for them, so a new roll anywhere in the
        // firing code shifts the list and has to be added here too.
        Dice::Battle().Answer({fLuck, 0, 0, 0, 100, fLuck}); // free, the spread, no critical, piercing
        gun.Attack(monsters[0]->position());
        EXPECT_EQ(gun.m_nMagazineCnt(), fLuck > 1.5 ? 50 : 49);
        Wait(4);
        EXPECT_EQ(TakeHits().size(), nHits);
    }
}

// A shot moves in steps and could skip past the surface between two of them, so several heights
// are tried, and the end must lie at height 0 rather than at the last step below it.
TEST_F(Flight, NothingPassesThroughTheGround) {
    for (float fHeight : {20.f, 33.3f, 50.f, 100.f}) {
        SCOPED_TRACE(fHeight);
        auto& bomb = Shoot<Bomb>(WeaponKind::Bomb, kUp * fHeight, kZero, hero());
        ASSERT_TRUE(Bursts(bomb));
        EXPECT_NEAR(bomb.position().y, 0, 0.01);

        for (auto [place, szLook] : {std::pair(kZero, "Trn_Ground"), {kSea, "Trn_Water"}}) {
            // At 50 degrees down from a height of 100 the path is 100 / sin 50, about 131 units,
            // and it must be flown within 1.2 seconds.
            ASSERT_TRUE(Returns(Shoot<Bullet>(WeaponKind::Bullet, place + kUp * fHeight, {50, 0, 0}, hero()), 1.2));
            auto splashes = All<Effect_GroundSplash>();
            ASSERT_EQ(splashes.size(), 1u);
            EXPECT_NEAR(splashes[0]->position().y, 0, 0.01);
            EXPECT_TRUE(splashes[0]->GetTransform().Find(szLook)->GetGameObject().Active());
            // The splash has to be gone before the next shot, or the count of exactly one would
            // fail there.
            EXPECT_TRUE(Returns(*splashes[0], 2.1));
        }
    }
    EXPECT_TRUE(Returns(Shoot<Bomb>(WeaponKind::Bomb, {0, 50, 5000}, kZero, hero()))) << "beside the map";
}

// Headings off the axes are included because levelling out must take away the pitch and leave the
// heading alone. Between 0 and -3 counts as running depth.
TEST_F(Flight, ATorpedoRunsLevelOnAnyHeadingAndIsADudOnLand) {
    for (float fHeading : {0.f, 100.f, 180.f, 250.f}) {
        auto& torpedo = Shoot<Torpedo>(WeaponKind::Torpedo, kSea + kUp * 20.f, {0, fHeading, 0}, hero());
        Wait(6);
        EXPECT_TRUE(static_cast<Torpedo&>(torpedo).m_bIsWaterMoving) << fHeading;
        EXPECT_NEAR(torpedo.position().y, -1.5, 1.5) << fHeading;
        EXPECT_NEAR(torpedo.forward().y, 0, 0.001) << fHeading;
    }
    auto& dud = Shoot<Torpedo>(WeaponKind::Torpedo, kSky, kZero, hero());
    ASSERT_TRUE(Bursts(dud, 5));
    // The dud still passes through the Explosion state, which ends it, but shows nothing. The long
    // wait after it also lets the four torpedoes at sea run out.
    EXPECT_FALSE(dud.trn_Effect->GetGameObject().Active());
    Wait(20);
    EXPECT_THAT(All<WeaponBase>(), IsEmpty());
}

// The ranges are worked out when asked, so the same two mines change once the battle type does.
// For the monster's hit range that is 10 * 0.75 = 7.5, then halved to 3.75.
TEST_F(Flight, RangesShrinkBetweenPlayersAndForTheComputer) {
    auto& heros = Shoot<Airmine>(WeaponKind::Airmine, kSea + kSky, kZero, hero());
    auto& monsters_mine = Shoot<Airmine>(WeaponKind::Airmine, kSea + kSky, kZero, *monsters[0]);
    auto ranges = [&] {
        return std::vector{heros.m_fHitRange(), heros.m_fExplosionRange(), monsters_mine.m_fHitRange()};
    };
    EXPECT_THAT(ranges(), ElementsAre(10, 20, 7.5));
    K7DAziMgr::m_pMissionRoomInfo()->nBattleType = BATTLE_TYPE::RVR;
    EXPECT_THAT(ranges(), ElementsAre(5, 10, 3.75));
}

// The bomb starts right at the monster. Its skill is set after Fire, which works because no time
// passes before the wait for the burst. Skills 42, 43 and 45 hide the effect, 44 does not, and the
// hit counts either way.
TEST_F(Flight, TheBombsOfAPatternHitUnseen) {
    Park(*monsters[0], kSky);
    for (auto [nSkill, bIsSeen] : {std::pair(42, false), {43, false}, {44, true}, {45, false}}) {
        InfozMgr::Instance().Add<SkillInfo>(nSkill);
        auto& bomb = Shoot<Bomb>(WeaponKind::Bomb, kSky, kZero, hero());
        bomb.m_nSkillInfoIdx = nSkill;
        ASSERT_TRUE(Bursts(bomb));
        EXPECT_EQ(bomb.trn_Effect->GetGameObject().Active(), bIsSeen) << nSkill;
        EXPECT_THAT(TakeHits(), ElementsAre(Pos::WEAPON_BOMB)) << nSkill;
    }
}

// Here the registry adds components by name, in place of the GetOrAdd in Shoot, and they must work
// just the same on a pooled object.
TEST_F(Flight, ATemplateCanCarryWhatNoCodeAdds) {
    ComponentRegistry registry;
    AddTemplateScripts(registry);
    auto& look = SceneMgr_InGame::SpawnWeaponItem(WeaponKind::Cannon, true, 0)->GetGameObject();
    auto* pMissile = dynamic_cast<Missile*>(registry.AddTo(look, "Missile"));
    ASSERT_TRUE(pMissile);
    pMissile->position(kSky);
    pMissile->Fire(&hero());
    EXPECT_TRUE(Returns(*pMissile));

    auto& splash = SpawnEffect("Effect_GroundSplash", kZero, false)->GetGameObject();
    auto* pDust = dynamic_cast<Effect_GroundDust*>(registry.AddTo(splash, "Effect_GroundDust"));
    ASSERT_TRUE(pDust);
    pDust->ActiveEffect(Surface::Ground);
    // Together the two waits bracket the dust's life: still there after 2.9 seconds, gone by 3.1.
    EXPECT_FALSE(Returns(*pDust, 2.9));
    EXPECT_TRUE(Returns(*pDust, 0.2));
}

TEST_F(Flight, AClipEndsItsExplosionEarly) {
    const_cast<AirplaneInfo*>(monsters[0]->m_pAirplaneInfo())->szDieMotionFileName = "Effect_InGame_Ghem";
    ShowExplosion(*monsters[0]);
    auto& explosion = *All<Effect_Explosion>().at(0);
    EXPECT_TRUE(explosion.GetGameObject().Get<ClipPlayer>()->IsPlaying()) << "it lies on a part";
    // Order matters: the event that must be ignored goes first, while the explosion is still
    // showing, and CallTrigger then switches it off.
    for (std::string szEvent : {"Footstep", "CallTrigger"}) {
        explosion.GetGameObject().Call(&Component::OnAnimationEvent, {.function = szEvent});
        EXPECT_EQ(explosion.m_pExplosion->GetGameObject().Active(), szEvent != "CallTrigger");
    }
}

// The keeper outlives the wreck it clears, between 29 and 31 seconds. The pool then hands out the
// same object for a new use, and a keeper that still held on to it would switch that off as well.
TEST_F(Flight, AWreckIsClearedAwayOnce) {
    auto* pWreck = SpawnEffect("EmptyGO", kZero);
    world().Create("keeper").Add<BrokenAirplane>().SetStartPos(kZero, pWreck);
    EXPECT_FALSE(Returns(*pWreck, 29));
    EXPECT_TRUE(Returns(*pWreck, 2));
    ASSERT_EQ(SpawnEffect("EmptyGO", kZero), pWreck);
    EXPECT_FALSE(Returns(*pWreck, 1));
}

// -- Launchers

TEST_F(Flight, TheHeroFiresWhatHisPlaneCarriesAndHeHasEquipped) {
    auto& plane = const_cast<AirplaneInfo&>(*hero().m_pAirplaneInfo());
    plane.bIsGun = plane.bIsCannon = plane.bIsAirMine = plane.bIsTorpedo = plane.bIsRocket = plane.bIsMissile = true;
    const auto kEquipped = {Pos::WEAPON_GUN,     Pos::WEAPON_CANNON, Pos::WEAPON_AIRMINE,
                            Pos::WEAPON_TORPEDO, Pos::WEAPON_ROCKET, Pos::WEAPON_BOMB};
    for (auto nPos : kEquipped) {
        auto item = hero().m_pMissionPCInfo()->dicEquipped->dicEquippedItem[nPos] = Make<_ItemInfo>();
        item->nDBIdx = item->nInfoIdx = item->nCnt = 1;
    }
    hero().SetWeapon();
    EXPECT_EQ(hero().m_dicWeaponLauncherz.size(), 5u) << "neither bombs nor missiles";
    // The gun's bullets are made in advance, switched off, as many as its magazine holds.
    EXPECT_EQ(All<Bullet>(true).size(), 50u);
    EXPECT_THAT(All<WeaponBase>(), IsEmpty()) << "they wait in the pool";

    Park(*monsters[0], {0, 50, 18});
    for (auto& [nPos, pLauncher] : hero().m_dicWeaponLauncherz) pLauncher->Attack(monsters[0]->position());
    EXPECT_EQ(hero().GetWeaponLauncher(Pos::WEAPON_ROCKET)->m_nMagazineCnt(), 3);
    Wait(14);
    // The shots take different times to arrive, so the order is left open, but each slot must
    // appear just once. The rocket isn't among the hits.
    EXPECT_THAT(TakeHits(), testing::UnorderedElementsAre(Pos::WEAPON_GUN, Pos::WEAPON_CANNON, Pos::WEAPON_AIRMINE,
                                                          Pos::WEAPON_TORPEDO));
    EXPECT_EQ(hero().GetWeaponLauncher(Pos::WEAPON_ROCKET)->m_nMagazineCnt(), 6) << "half as many again";
    EXPECT_THAT(All<WeaponBase>(), IsEmpty());
}

// The monster gets its gun by a second setup with a row that allows one. Its magazine holds 10,
// and the lock set by the last shot opens only when all 10 are back.
TEST_F(Flight, AnEmptiedGunIsLockedUntilItIsFull) {
    auto& monster = static_cast<Unit_Npc_Vehicle&>(*monsters[0]);
    EXPECT_FALSE(monster.CheckWeaponEquiped(Pos::WEAPON_GUN));
    InfozMgr::Instance().Add<AirplaneInfo>(990'000).bIsGun = true;
    monster.SetBattleSetupInfoSync(990'000, monster.m_MissionMakeObj, monster.m_nMakeIdx);
    auto& gun = *monster.GetWeaponLauncher(Pos::WEAPON_GUN);
    gun.m_fCoolingTime = gun.m_fCooling = 3; // or it reloads faster than it fires

    gun.Attack(kSky);
    gun.Attack(kSky);
    EXPECT_EQ(gun.m_nMagazineCnt(), 9) << "not twice in one interval";
    // Tries on every check and leaves it to the gun to refuse shots between intervals. The limit
    // of 2.9 seconds stays below the cooling time of 3, so no reload comes in between.
    ASSERT_TRUE(WaitUntil(
        [&] {
            gun.Attack(kSky);
            return gun.m_bIsOverHeat;
        },
        2.9));
    EXPECT_EQ(gun.m_fHeating(), 1);
    ASSERT_TRUE(WaitUntil([&] { return gun.m_bIsCanAttack(); }));
    EXPECT_EQ(gun.m_nMagazineCnt(), 10);

    K7DAziMgr::bIsIntro(true);
    gun.Attack(kSky);
    EXPECT_EQ(gun.m_nMagazineCnt(), 10) << "the story's shots are free";
    // The free shot still starts the firing interval, so the gun can't fire again at once.
    EXPECT_FALSE(gun.m_bIsCanAttack());
}

// Nothing calls Attack here: the launcher looks for targets itself, muzzle by muzzle. The first
// place is about 40 degrees off the muzzle that points back and 130 off the one that points right,
// so neither fires.
TEST_F(Flight, EachMuzzleOfTheRearGunFiresItsBurstsAndRests) {
    auto& gun = Arm<Launcher_Backgun>();
    for (float fHeading : {180.f, 90.f}) {
        auto& muzzle = world().Create("BACKGUN", hero().transform()).transform;
        muzzle.SetRotation(Euler({0, fHeading, 0}));
        muzzle.SetPosition(kSky);
        gun.m_lstMuzzlez.push_back(&muzzle);
    }
    Park(*monsters[0], kSky + vec3(-25, 0, -30));
    Wait(1);
    EXPECT_THAT(All<BackgunBullet>(), IsEmpty()) << "too far to the side";

    Park(*monsters[0], kSky + vec3(0, 0, -12));
    Park(*monsters[1], kSky + vec3(12, 0, 0));
    for (int i = 0; i < 2; ++i) {
        // Firing and resting alternate in a cycle of about 4.8 seconds. With one monster straight
        // before each muzzle, a burst brings 12 hits from each, and the 2.2 seconds after it bring
        // none. The second round shows that the cycle repeats.
        Wait(2.6);
        EXPECT_NEAR(double(TakeHits().size()), 2 * 12, 2);
        Wait(2.2);
        EXPECT_THAT(TakeHits(), IsEmpty());
    }
}

// Five attacks give several patterns, told apart by the skill index on each bomb; -1 marks one
// dropped singly. Skill 44 has no row here and drops nothing. The counts see only bombs still
// active, so the drop starts 150 up.
TEST_F(Flight, TheHerosBombsComeInPatternsUntilTheLauncherEnds) {
    Park(hero(), {0, 150, 0});
    for (int32_t nSkill : {42, 43, 45}) InfozMgr::Instance().Add<SkillInfo>(nSkill);
    auto& launcher = Arm<Launcher_Bomb>();
    auto dropped = [](int32_t nSkill) { return std::ranges::count(All<Bomb>(), nSkill, &Bomb::m_nSkillInfoIdx); };
    for (int i = 0; i < 5; ++i) {
        launcher.Attack();
        Wait(1.6);
    }
    EXPECT_NEAR(double(dropped(42)), 11, 1);
    EXPECT_THAT((std::vector{dropped(43), dropped(44), dropped(45), dropped(-1)}), ElementsAre(5, 0, 2, 1));

    // Without its launcher a pattern must not go on dropping, and the bombs already falling still
    // have to find their own way back to the pool.
    world().Destroy(&launcher);
    Wait(16);
    EXPECT_THAT(All<Bomb>(), IsEmpty());

    Arm<Launcher_Bomb>(*monsters[0]).Attack();
    EXPECT_EQ(dropped(-1), 1);
}

// -- The computer's airplanes

TEST_F(Flight, AFighterPatrolsChasesFiresAndExplodes) {
    Park(hero(), {400, 50, 400});
    auto& fighter = Airplane(&AirplaneInfo::bIsFighterAttack, &AirplaneInfo::bIsGun, 2, {-100, 50, -100});
    ASSERT_TRUE(WaitUntil([&] { return fighter.m_nPatrolIdx == 2; }, 10));
    EXPECT_FALSE(Last<_Msg4Client_InGame_Npc_AI_Target>());

    Park(hero(), fighter.position() + vec3(60, 0, 110));
    Wait(1.2);
    EXPECT_EQ(fighter.m_nUnitState, Unit_Base::UNIT_STATE::Chase);
    ASSERT_TRUE(Last<_Msg4Client_InGame_Npc_AI_Target>());
    EXPECT_TRUE(Last<_Msg4Client_InGame_Npc_AI_Target>()->bInRange);
    EXPECT_TRUE(WaitUntil([] { return !All<Bullet>().empty(); }, 20));
    Wait(2);
    EXPECT_THAT(TakeHits(), IsEmpty());

    EXPECT_FALSE(Last<_Msg4Client_InGame_Hit_Marker>());
    EXPECT_TRUE(Bursts(Shoot<Cannon>(WeaponKind::Cannon, fighter.position(), kZero, hero()), 0.5)) << "he can hit it";
    Wait();
    EXPECT_TRUE(Last<_Msg4Client_InGame_Hit_Marker>());

    fighter.SetHp(0);
    Wait(1);
    EXPECT_FALSE(fighter.GetGameObject().Active());
    ASSERT_EQ(All<Effect_Explosion>().size(), 1u);
    EXPECT_TRUE(Returns(*All<Effect_Explosion>()[0], 9.2));
}

// Type 10 is also what the computer's airplanes carry, so the bomber leaves such a target alone;
// with type 20 the same monster is bombed. The type is set before the plane is made, and the idle
// bomber is removed so that a bomb can only be the second one's.
TEST_F(Flight, ABomberBombsWhatDoesNotFly) {
    Park(*monsters[0], {0, 0, 100});
    auto bombs = [] { return !All<Bomb>().empty(); };
    auto send = [&](int32_t nTargetsType) {
        monsters[0]->m_MissionMakeObj->nObjectType = nTargetsType;
        return &Airplane(&AirplaneInfo::bIsBomberHeavy, &AirplaneInfo::bIsBomb, 1, kSky);
    };
    auto* pIdle = send(10);
    EXPECT_FALSE(WaitUntil(bombs, 10));
    pIdle->Kill(true);

    auto& bomber = *send(20);
    ASSERT_TRUE(WaitUntil(bombs, 10));
    // Measured in the flat, because the bomber stays high above its target on the ground.
    EXPECT_LE(glm::length(Flattened(bomber.position() - monsters[0]->position())), 30);
}

// Too high leads to Stol and too far out to MapOut; from both the plane must find its own way back
// to Idle. Kill(true) removes it without an explosion, as the last line checks.
TEST_F(Flight, AnAirplaneComesBackFromAboveAndBeyondTheField) {
    using enum Unit_Base::UNIT_STATE;
    for (auto [place, nState] : {std::pair(vec3(-300, 220, 0), Stol), {vec3(0, 50, 520), MapOut}}) {
        auto& plane = Airplane(&AirplaneInfo::bIsAWACSHeal, &AirplaneInfo::bIsGun, 2, place);
        Wait();
        EXPECT_EQ(plane.m_nUnitState, nState);
        EXPECT_TRUE(WaitUntil([&] { return plane.m_nUnitState == Idle; }, 20));
        plane.Kill(true);
    }
    EXPECT_THAT(All<Effect_Explosion>(), IsEmpty());
}
