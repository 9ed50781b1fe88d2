// The sights, the marks on a target and the views of bombing, each over a running battle.
#include "airfield.h"
#include "battle/hud_role.h"
#include "battle/older/projectiles.h"
#include "engine/drawing/stage.h"
#include "engine/ui/screen.h"
#include "records/battle_room_messages.h"
#include "screens/older/flight/bombing_camera.h"
#include "screens/older/flight/gun_sights.h"
#include "tables/realm_war.h"
#include "texts/realm.h"

// Runs over a real battle with the hero parked at the origin, so that places on the screen can be
// worked out from the camera.
class Aiming : public Airfield {
protected:
    void SetUp() override {
        Airfield::SetUp();
        Park(hero(), kZero);
        Wait(3); // the camera follows
    }
    // Turns a place on the screen into one in the world: 0.5, 0.5 is the middle of the view and
    // fDepth the distance ahead of the camera. A negative depth lies behind it.
    static vec3 InView(vec2 viewport, float fDepth) {
        return Camera::Main(world())->ViewportToWorld({viewport, fDepth});
    }
    vec2 UnitsOf(std::string_view path) { return Screen::Of(world()).Root()->ToLocal(Find(path).transform.Position()); }
    template <class M> void Tell(auto fill) {
        Post<M>(fill);
        Wait();
    }
    void View(InGameCamera_ViewType nType) { // the camera is not to hear of it
        _Msg4Client_InGame_CameraView msg;
        msg.nViewType = nType;
        static_cast<UI_Base*>(world().Find<UI_Crosshair>())->DoMsg(&msg);
        Wait();
    }
};

TEST_F(Aiming, TheSightSwaysShowsTheHeatAndFlashesAtAHit) {
    auto& sight = Load<UI_Crosshair>();
    auto& gun = Arm<Launcher_Gun>();
    gun.m_fCoolingTime = gun.m_fCooling = 1000;
    View(InGameCamera_ViewType::Normal);
    EXPECT_FALSE(sight.m_bIsShow);
    Tell<_Msg4Client_InGame_Crosshair_Active>([](auto& msg) { msg.bActive = true; });
    // A roll of 350 degrees is the same as 10 the other way and moves the sight 20 units aside,
    // rather than by an amount that grows with 350.
    hero().rotation(Euler({0, 0, 350}));
    Wait();
    EXPECT_NEAR(UnitsOf("UI_Crosshair/trn_Sight").x, 20, 0.1);

    auto& gauge = *Find("txr_Crosshair_Aim1_HeatGauge").Get<UITexture>();
    // The gauge shows the spent share of 50 rounds: 40 left fill 0.2 of it, 15 left fill 0.7 and 7
    // left fill 0.86. The green part of the colour falls on the way from 1 over 0.6 to 0.
    for (auto [nLeft, fGreen] : {std::pair(40, 1.f), {7, 0.f}, {15, 0.6f}}) {
        gun._nMagazineCnt = nLeft;
        Wait();
        EXPECT_NEAR(*gauge.fillAmount, 1 - nLeft / 50., 0.001);
        EXPECT_EQ(gauge.color->g, fGreen) << nLeft;
    }
    // The second hit comes while the marker of the first may still stand. Half a second after it
    // the marker must be there, and 0.3 seconds later gone.
    for (int i = 0; i < 2; ++i) {
        Post<_Msg4Client_InGame_Hit_Marker>();
        Wait(0.5);
    }
    EXPECT_TRUE(Sees("trn_Hit_Marker"));
    Picture("flight_sight");
    Wait(0.3);
    EXPECT_FALSE(Sees("trn_Hit_Marker"));
    ExpectFlawless("UI_Crosshair");
    gun.m_bIsOverHeat = true;
    EXPECT_TRUE(WaitUntil([&] { return gauge.color->a < 0.7f; }, 1)) << "it blinks";

    hero().rotation(kNoRotation);
    View(InGameCamera_ViewType::Bomb);
    EXPECT_FALSE(Sees("trn_NormalMode"));
    ExpectFlawless("UI_Crosshair", "flight_bomb_sight");
    // The place where a bomb would fall is turned back into a place on the screen, and has to lie
    // in the middle, under the sight.
    const vec3 seen = Camera::Main(world())->WorldToViewport(sight.GetBombDropPos());
    EXPECT_LT(glm::distance(vec2(seen), vec2(0.5f)), 0.01);

    // The large map hides the sight, and closing it brings the sight back without another order.
    for (bool bMap : {true, false}) {
        Tell<_Msg4Client_InGame_Minimap_Activate>([&](auto& msg) { msg.bActivate = bMap; });
        EXPECT_EQ(sight.m_bIsShow, !bMap);
    }
    // After the end of the mission the sight must stay hidden, even when it is told to be active.
    SM_K7_Msg_MissionEnd end;
    static_cast<UI_Base&>(sight).DoMsg(&end);
    Tell<_Msg4Client_InGame_Crosshair_Active>([](auto& msg) { msg.bActive = true; });
    EXPECT_FALSE(sight.m_bIsShow);
}

TEST_F(Aiming, MarksLieOnALivingTargetWhileItIsInTheirView) {
    auto& mark = Load<UI_InGame_AimingMark>();
    auto& lock = Load<UI_InGame_LockOn>();
    auto& target = *monsters[0];
    // The target is given anew after each move, to the mark and the lock alike.
    auto aim = [&](vec3 place) {
        Park(target, place);
        mark.SetTargetUnit(&target);
        lock.SetTargetUnit(&target);
        Wait();
    };
    // The mark allows a little room past the edge, so 1.02 still has it and 1.06 does not, and a
    // target behind the camera never has it. The lock is narrower: the middle of the view is not
    // enough at depths 4 and 281, while a target near the middle at 18 is locked.
    const struct {
        vec2 viewport;
        float fDepth;
        bool bMarked, bLocked;
    } kPlaces[] = {{{0.75f, 0.5f}, 100, true, false}, {{0.5f, 0.5f}, 4, true, false},
                   {{0.5f, 0.5f}, 281, true, false},  {{1.02f, 0.5f}, 50, true, false},
                   {{1.06f, 0.5f}, 50, false, false}, {{0.5f, 0.5f}, -20, false, false},
                   {{0.6f, 0.55f}, 18, true, true}};
    for (auto& [viewport, fDepth, bMarked, bLocked] : kPlaces) {
        aim(InView(viewport, fDepth));
        EXPECT_EQ(std::pair(mark.m_bIsShow, lock.m_bIsShow), std::pair(bMarked, bLocked))
            << viewport.x << " " << fDepth;
    }
    // The last place is 0.1 and 0.05 from the middle of the view. On a screen of 1600 by 900 units
    // that makes 160 and 45.
    for (auto* szPath : {"txr_AimingMark", "trn_LockOn"}) EXPECT_LT(glm::distance(UnitsOf(szPath), {160, 45}), 1);
    EXPECT_THAT(Flaws("UI_InGame_LockOn"), IsEmpty());
    EXPECT_THAT(Flaws("UI_InGame_AimingMark"), IsEmpty());
    Picture("flight_marks");

    // Life alone does not bring the marks back: after the target's death they stay away until it
    // is set as the target again.
    for (bool bLives : {false, true}) {
        target.m_bIsLive = bLives;
        Wait();
        EXPECT_FALSE(mark.m_bIsShow || lock.m_bIsShow);
    }
}

TEST_F(Aiming, TheInsetShowsWhereABombStruckForTwoSeconds) {
    auto& inset = static_cast<UI_BaseBombingView&>(Load("UI_InGame_Bombing_RTT"));
    auto& camera = *Load<Object_InGame_Camera_Bombing>().m_Camera();
    Park(*monsters[0], {4, 0, 6});
    auto& bomb = SceneMgr_InGame::SpawnWeaponItem(WeaponKind::Bomb, true, 0)->GetGameObject().Add<Bomb>();
    // The bomb starts three units above the parked monster, so it strikes almost at once.
    bomb.position({4, 3, 6});
    bomb.Fire(&hero());
    ASSERT_TRUE(WaitUntil([&] { return inset.m_bIsShow; }, 1));
    // The camera stands 15 units from the bomb along each axis.
    EXPECT_LT(glm::distance(camera.GetTransform().Position(), bomb.position() + 15.f), 0.05);
    Wait(0.2);
    EXPECT_TRUE(camera.Working());
    EXPECT_THAT(Flaws("UI_InGame_Bombing_RTT"), IsEmpty());
    Picture("flight_inset");

    Wait(1.3);
    // A second strike moves the camera to 6 units from the new place, but does not start the two
    // seconds again: 1.5 have passed, and 0.6 later the view is gone.
    inset.StartShowMain({100, 0, 50}, false);
    EXPECT_LT(glm::distance(camera.GetTransform().Position(), {106, 6, 56}), 0.05);
    Wait(0.6);
    EXPECT_FALSE(inset.m_bIsShow || camera.Working());
}

TEST_F(Aiming, TheRaidsPanelShowsItsClockAndTheBuildingsThatCanFall) {
    Load("UI_InGame_RVRBombing");
    Tell<SM_K7_Msg_MissionTimer>([](auto& msg) { msg.nTimerSec = 127; });
    // After 1.2 seconds 125.8 of the 127 are left, shown as the whole seconds 2:05.
    Wait(1.2);
    EXPECT_EQ(TextOf("UI_InGame_RVRBombing"), "02:05 | " + Lang(Say::WaitingForTheOthers));

    auto& node = InfozMgr::Instance().Add<RVRNodeInfo>(7);
    K7DAziMgr::nRVRIdx(7);
    // Counts the gauges in view, from 0 to 2. The types of war are written to the node before the
    // message, since the panel reads them when the wave begins.
    auto gaugesIn = [&](int32_t nWarType, int32_t nBaseWarType) {
        node.nWarType = nWarType;
        node.nBaseWarType = nBaseWarType;
        Tell<SM_K7_Msg_MissionRespawn>([](auto& msg) { msg.nWaveIdx = 1; });
        return Sees("txr_RVRBombing_Building_GaugeL") + Sees("txr_RVRBombing_Building_GaugeR");
    };
    EXPECT_EQ(gaugesIn(3, 1), 0);
    // With these types one building can fall, unless the node belongs to the middle nation; then
    // there is none.
    EXPECT_EQ(gaugesIn(1, 0), K7DAziMgr::nRVROwnerNation() == NATION::MIDDLE ? 0 : 1);
    EXPECT_EQ(gaugesIn(4, 1), 2);
    EXPECT_FALSE(Sees("lbl_MatchScore_Waiting"));

    // Three nations report but the panel has two scores, so the middle one's 10% must not replace
    // either of the others.
    for (auto& side : {std::pair(NATION::AXIS, 70), {NATION::ALLI, 40}, {NATION::MIDDLE, 10}})
        Tell<_Msg4Client_SetBombingTargetGuage>([&](auto& msg) {
            msg.nNation = side.first;
            msg.fGuageFillAmount = float(side.second) / 100;
            msg.szGuageValue = Format("{0}%", side.second);
        });
    EXPECT_EQ(TextOf("lbl_MatchScore_ScoreLeft") + TextOf("lbl_MatchScore_ScoreRight"), "70%40%");
    UI_BaseInGameHud::Instance()->Hide(); // that of the road
    ExpectFlawless("UI_InGame_RVRBombing", "flight_raid");
    Tap("btn_MatchScore_RVR_Popup");
    EXPECT_TRUE(Last<_Msg4Client_InGame_ScoreBoard_Activate>()->bActivate);
}
