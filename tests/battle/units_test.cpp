// Single rules of the units, on a road where nobody acts unless the test lets him.
#include "app/cool_time_mgr.h"
#include "battle/contents_loader.h"
#include "battle/hud_role.h"
#include "battle/older/movement.h"
#include "battle/older/special_motion.h"
#include "battle/relays.h"
#include "battle/skills/skill_base.h"
#include "battle/spare/mission_branch.h"
#include "battle/spare/unit_glow_outline.h"
#include "battle/units/unit_npc_vehicle.h"
#include "battle_rules/mission_room.h"
#include "engine/drawing/stage.h"
#include "fighter.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "service/battle_questions.h"
#include "tables/animations.h"
#include "tables/missions.h"
#include "tables/skills.h"

using Pos = ITEM_EQUIPPOS;

// Begins with a strengthened hero, at least three monsters and his mercenaries, all parked far
// from each other with their scripts off. A test places those it needs, calls their methods by
// hand or enables them again, and reads the result from the units or from the messages in heard.
class Units : public Fighter {
protected:
    void SetUp() override {
        Begin();
        Grow(30);
        Strengthen();
        LoadScene();
        ASSERT_TRUE(WaitUntil([] { return Monsters().size() >= 3; }));
        for (auto* pUnit : Monsters()) {
            monsters.push_back(static_cast<Unit_Npc_Vehicle*>(pUnit));
            // Both the record and the unit get the same life, so high that no blow fells a monster
            // unless a test lowers it first.
            pUnit->SetHp(pUnit->m_MissionMakeObj->nNowHP = pUnit->m_MissionMakeObj->nMaxHP = 1'000'000'000);
            // The monster is already in the list when its size is read, so the places are -70,
            // -80, -90 and so on.
            Park(*pUnit, {-60 - 10 * float(monsters.size()), 0, 0});
        }
        for (auto& pMercenary : hero().m_Mercenaryz) Park(*pMercenary, {200, 0, 0});
        Park(hero(), kZero);
        Wait(4); // until all pauses are over
        heard.clear();
    }
    // It stays exactly there, on the map or not, and decides nothing.
    static void Park(Unit_Base& unit, vec3 place) {
        // The agent and the physics have to be off before the unit is placed, or they could move
        // it away again.
        unit.enabled = unit.m_Agent->enabled = false;
        unit.m_Rigidbody->isKinematic = true;
        unit.PlaceAt(place);
    }
    // All are placed before the one wait, so the units notice the new order as a whole. An empty
    // list merely lets that time pass.
    void Arrange(std::initializer_list<std::pair<Unit_Base*, vec3>> places) {
        for (auto& [pUnit, place] : places) Park(*pUnit, place);
        Wait();
    }
    static Unit_Npc_Vehicle* Mercenary(size_t nSlot) { return hero().m_Mercenaryz[nSlot]; }
    // The wait lets messages on their way arrive. The exchange then empties heard, so a call
    // returns the blows since the last call and none of them twice.
    std::vector<Ptr<_DmgInfo>> TakeBlows() {
        Wait();
        std::vector<Ptr<_DmgInfo>> all;
        for (auto& pMsg : std::exchange(heard, {}))
            if (auto* pHits = As<SM_K7_Req_Hit>(pMsg.get()))
                all.insert(all.end(), pHits->listDmgInfo.begin(), pHits->listDmgInfo.end());
        return all;
    }
    static size_t Drops() {
        size_t n = 0;
        for (auto* pRoot : World::Current()->Roots()) n += pRoot->GetGameObject().GetInChildren<DropItem>().size();
        return n;
    }
    // Tables are shared by all tests of the program.
    template <class T> static auto Change(const T& value, T to) {
        auto* p = const_cast<T*>(&value);
        // The pointer is null, yet a shared_ptr made with a deleter runs it when the last copy
        // goes, and that puts the old value back. The caller has to keep the result in a variable;
        // dropped at once, it would undo the change at once.
        return std::shared_ptr<void>(nullptr, [p, old = std::exchange(*p, to)](void*) { *p = old; });
    }
    std::vector<Unit_Npc_Vehicle*> monsters;
};

// -- Whom they go for

TEST_F(Units, TheHeroAttacksWithinSevenAndHurriesFromAfar) {
    hero().m_bIsFisrtEnter = false;
    // He hurries at 25 and walks at 24.9. At exactly 7 he still walks, without an attack
    // animation; the attack begins below that, as 6.99 shows.
    for (auto [fDistance, fSpeed] : {std::pair{25.f, 15.f}, {24.9f, 7.f}, {7.f, 7.f}}) {
        Arrange({{monsters[0], {fDistance, 0, 0}}});
        hero().Update();
        EXPECT_TRUE(hero().IsRunning());
        EXPECT_EQ(hero().m_Agent->speed, fSpeed);
        EXPECT_EQ(hero().m_szCurrentAnimKey, "");
    }
    Arrange({{monsters[0], {6.99f, 0, 0}}});
    hero().Update();
    EXPECT_FALSE(hero().IsRunning());
    EXPECT_NE(hero().m_szCurrentAnimKey, "");
}

TEST_F(Units, AMercenaryLeavesTheHerosTargetUntilItIsTheLast) {
    // From the mercenary the monsters are 3, 9 and 9 away. The nearest is the hero's own target
    // and is passed over, and of the two equals the first in the list wins.
    Arrange({{Mercenary(0), kZero}, {monsters[0], {3, 0, 0}}, {monsters[1], {0, 0, 9}}, {monsters[2], {0, 0, -9}}});
    hero().m_UnitTarget = monsters[0];
    EXPECT_EQ(Mercenary(0)->GetNextNearestTargetUnit(), monsters[1]) << "the first of two equals";
    for (auto* pMonster : monsters) pMonster->m_bIsLive = pMonster == monsters[0];
    EXPECT_EQ(Mercenary(0)->GetNextNearestTargetUnit(), monsters[0]);
    // In team 3 the living monster is no longer a choice. The other two mercenaries are marked
    // dead so that they cannot be one either, and the answer is null.
    Mercenary(0)->m_nTeam4Mercenary = 3;
    Mercenary(1)->m_bIsLive = Mercenary(2)->m_bIsLive = false;
    EXPECT_EQ(Mercenary(0)->GetNextNearestTargetUnit(), nullptr);
}

TEST_F(Units, AMercenaryWalksBackOrIsFetchedButTheFallenLie) {
    // The number counts from one: 2 fells the mercenary in slot 1.
    Cheat("::mcdie 2");
    Arrange({{Mercenary(0), {0, 0, 10.5f}}});
    hero().m_bIsWarpStop = hero().m_bIsFisrtEnter = false;
    // The places beside the hero turn with him. Without rotation they lie on the x axis and can be
    // compared exactly.
    hero().rotation(kNoRotation);
    Mercenary(0)->Update();
    EXPECT_TRUE(Mercenary(0)->IsRunning());
    EXPECT_EQ(Mercenary(2)->position().x, 200);

    // At 10.5 he walked back; at 18.5 he is fetched. His Update alone brings all living
    // mercenaries along, slot 0 to 5 and slot 2 to 10, but not the fallen one.
    Arrange({{Mercenary(0), {0, 0, 18.5f}}});
    Mercenary(0)->Update();
    EXPECT_EQ(Mercenary(0)->position(), vec3(5, 0, 0));
    EXPECT_EQ(Mercenary(2)->position(), vec3(10, 0, 0));
    EXPECT_FALSE(Mercenary(1)->m_bIsLive);

    Wait(5);
    hero().LoadMercenary();
    EXPECT_FALSE(Mercenary(1)) << "before the room has brought it back";
    ASSERT_TRUE(WaitUntil([] { return Mercenary(1); }, 200));
    EXPECT_TRUE(Mercenary(1)->m_bIsLive);
}

TEST_F(Units, TheFallenMakeRoomForWhoStandsThere) {
    auto &alone = *monsters[0], &below = *monsters[1];
    // One falls 20 away and the other 1 away from the hero. After half a second the near one is
    // still seen falling; after one and a half it has made room, while the far one still lies
    // there.
    Arrange({{&alone, {20, 0, 0}}, {&below, {0, 0, 1}}});
    hero().m_Agent->enabled = true;
    for (auto* pFallen : {&alone, &below}) pFallen->Despawn();
    Wait(0.5);
    EXPECT_TRUE(below.IsDying()) << "it is seen to fall";
    Wait(1);
    EXPECT_TRUE(alone.IsDying());
    EXPECT_FALSE(below.IsDying());
}

TEST_F(Units, AMercenaryBetweenTheHeroAndAWallGoesRoundTheOpenSide) {
    auto& runner = *Mercenary(0);
    auto stand = [&](Unit_Base& unit, vec3 place) {
        unit.m_Agent->enabled = true;
        unit.PlaceAt(place);
        Wait();
    };
    stand(runner, kZero);
    // Steps of 0.1 along x lead to the first point that is closed to the runner's agent. He is
    // then put 0.3 before it, with the hero on his other side and the monster 12 ahead, so the
    // straight way is narrow.
    vec3 wall = runner.position();
    while (Stage::Of(runner.GetWorld()).paths.IsOpen(*runner.m_Agent, wall)) wall.x += 0.1f;
    stand(runner, wall - kRight * 0.3f);
    stand(hero(), runner.position() + vec3(-1.5f, 0, 2.25f)); // they touch
    Arrange({{monsters[0], runner.position() + kForward * 12.f}});

    hero().m_bIsWarpStop = hero().m_bIsFisrtEnter = false;
    runner.enabled = true;
    double fTreads = 0, fLongest = 0;
    EXPECT_TRUE(WaitUntil(
        [&, at = kZero]() mutable {
            // The exchange returns the place of the last call and stores the present one, so fWay
            // is the way of one frame.
            const float fWay = glm::distance(runner.position(), std::exchange(at, runner.position()));
            // Running at less than 0.3 per second counts as treading on the spot. A frame of real
            // movement sets the count back to zero, and fLongest keeps the longest stretch.
            fTreads = runner.IsRunning() && fWay < 0.3f * float(fFrame) ? fTreads + fFrame : 0;
            fLongest = std::max(fLongest, fTreads);
            return runner.m_UnitTarget && !runner.IsRunning();
        },
        5));
    EXPECT_LT(fLongest, 0.5) << "seconds on the spot";
}

// -- Blows

TEST_F(Units, ClipsGetEachOfTheirMomentsOnce) {
    auto& info = *Infoz<AnimInfo>(hero().m_nAirplaneInfoIdx);
    auto& clip = **std::ranges::find(hero().m_Animator->Clips(), std::string(info.szAnimName_Attack01), &Asset::name);
    // The list keeps all three changes alive to the end of the test. The clip's events are emptied
    // because SetUp may have filled them, and the special motion is given the clip of the attack,
    // so two motions share one clip.
    [[maybe_unused]] auto undo = {Change(clip.events, {}), Change(info.szTime_Attack01, Text("0.2,0.45")),
                                  Change(info.szAnimName_Special05, info.szAnimName_Attack01)};
    hero().SetAnimationEvent();
    // The second call must add nothing: there are still two moments for the attack and one for the
    // special motion.
    hero().SetAnimationEvent();
    std::vector<std::pair<int, float>> events;
    for (auto& event : clip.events) events.emplace_back(event.value, event.time);
    EXPECT_THAT(events, ElementsAre(std::pair(1, 0.2f), std::pair(1, 0.45f), std::pair(101, 9.f)));
}

TEST_F(Units, TheHeroHitsTheLivingMonstersInReachAndNoMercenary) {
    // Only the monster at 8 is both alive and in reach. The one at 4 is marked dead, the one at 9
    // is too far, and the mercenary at 2 must not be hit even in another team.
    Arrange({{monsters[0], {8, 0, 0}}, {monsters[1], {0, 0, 4}}, {monsters[2], {0, 0, -9}}, {Mercenary(0), {2, 0, 0}}});
    monsters[1]->m_bIsLive = false;
    Mercenary(0)->m_nTeam4Mercenary = 2;
    hero().PlaceAt(kZero); // who stays in reach is found again
    Wait();
    for (auto [nCode, nWith] : {std::pair{1, Pos::WEAPON_MISSILE}, {213, Pos::SKILL1}, {207, Pos::SKILL2}}) {
        hero().DoAnimEvent_Attack(nCode);
        auto blows = TakeBlows();
        ASSERT_EQ(blows.size(), 1u) << nCode;
        EXPECT_EQ(blows[0]->toKey->nObjKey, monsters[0]->nObjKey());
        EXPECT_EQ(blows[0]->nWeaponEquipPos, nWith);
    }
}

TEST_F(Units, AMonsterHitsMercenariesUnderTheKeyOfTheHero) {
    Arrange(
        {{monsters[0], {5, 0, 0}}, {monsters[1], {6, 0, 0}}, {Mercenary(0), {4, 0, 3}}, {Mercenary(1), {4, 0, -3}}});
    monsters[0]->DoAnimEvent_Attack(1);
    std::vector<int> hit;
    for (auto& blow : TakeBlows()) {
        EXPECT_EQ(*blow->toKey, *hero().m_pMissionObjKey());
        // All these blows carry the hero's key, so the position is what tells his mercenaries
        // apart; 0 stands for the hero himself here. The second monster is in reach too and must
        // not appear.
        hit.push_back(blow->bIsToMercenary ? Int(blow->nToMercenaryPos) : 0);
    }
    EXPECT_THAT(hit, testing::UnorderedElementsAre(0, 91, 92));
}

TEST_F(Units, AHitFlashesOnce) {
    fFrame = 1. / 60;
    auto& material = monsters[0]->m_Animator->GetGameObject().Get<MeshRenderer>()->OwnMaterial();
    // At 60 frames a second the flash grows by 0.15 a frame to 1 and then drops to 0. A new hit
    // comes before every frame, and if it started the flash again the value would stay at 0.55.
    for (float fFlash : {0.55f, 0.7f, 0.85f, 1.f, 0.f}) {
        monsters[0]->DoAttacked(&hero(), false);
        Frame();
        EXPECT_NEAR(material.Get("_FlashAmount"), fFlash, 0.001f);
    }
}

// -- Falling

TEST_F(Units, AMonsterFallsDropsAndIsUsedAgain) {
    auto& monster = *monsters[0];
    const auto nKey = monster.nObjKey();
    auto record = monster.m_MissionMakeObj;
    // This takes back the great life from SetUp, so that the hero's blows can fell the monster.
    record->nNowHP = 1;
    record->nNowDef = 0;
    Arrange({{&monster, {5, 0, 0}}});
    while (record->IsAlive()) hero().DoAnimEvent_Attack(1);
    // The sum is read before the drops have reached the hero. Later it must have grown by at least
    // one for each of them.
    const auto nGhem = my().nGhem();
    Wait(1);
    const size_t nDrops = Drops();
    EXPECT_THAT(nDrops, testing::AllOf(testing::Ge(2u), testing::Le(5u)));
    EXPECT_TRUE(monster.IsDying());

    // By now the fall is over: the key is no longer found, the unit has given it up, and the
    // hero's collider has forgotten it.
    Wait(3.7);
    EXPECT_FALSE(ContentsLoader_InGame::Instance()->GetNpcUnit(nKey));
    EXPECT_EQ(monster.nObjKey(), -1);
    EXPECT_THAT(hero().m_ColliderCheck->m_lstTargetz, IsEmpty());
    EXPECT_TRUE(WaitUntil([] { return !Drops(); }, 5));
    EXPECT_GE(my().nGhem(), nGhem + int64_t(nDrops));

    // The same record brings back the same object, which shows that the unit was kept for use and
    // not destroyed.
    ContentsLoader_InGame::Instance()->SpawnNpc(record);
    EXPECT_EQ(Unit_Base::GetNPCUnit(nKey), &monster);
}

TEST_F(Units, NoDropIsLeftHangingWhenThePlaceChanges) {
    auto record = monsters[0]->m_MissionMakeObj;
    record->nNowHP = 1;
    record->nNowDef = 0;
    Arrange({{monsters[0], {5, 0, 0}}});
    while (record->IsAlive()) hero().DoAnimEvent_Attack(1);
    // Stopping at exactly one drop leaves others still to fall. The despawn has to remove the one
    // that lies there and also stop those to come.
    ASSERT_TRUE(WaitUntil([] { return Drops() == 1; }, 1)); // the next one falls in the next frame
    Unit_Base::DespawnNPC4NextStage();
    Wait(0.5);
    EXPECT_EQ(Drops(), 0u);
}

TEST_F(Units, AMonsterThatTheRoomSendsAwayGoesWithoutDrops) {
    Post<SM_K7_Req_Hit>([&](auto& msg) {
        msg.listDmgInfo = {Make<_DmgInfo>()};
        // A blow whose sender and receiver are the same monster is how the room sends it away. It
        // falls like any other and is switched off within 5 seconds, but leaves no drops.
        msg.listDmgInfo[0]->fromKey = msg.listDmgInfo[0]->toKey = monsters[0]->m_pMissionObjKey();
    });
    Wait(1);
    EXPECT_EQ(Drops(), 0u);
    Wait(4);
    EXPECT_FALSE(monsters[0]->GetGameObject().Active());
}

TEST_F(Units, AKeyThatComesBackWhileItsMonsterFallsGoesToTheNewOne) {
    const auto nKey = monsters[0]->nObjKey();
    monsters[0]->Despawn();
    Post<SM_K7_Msg_MissionRespawn>([&](auto& msg) { msg.NPCInfoz = {monsters[0]->m_MissionMakeObj}; });
    // In this time the old monster finishes its fall. Its clean-up must not remove the key, which
    // by then belongs to the new unit; the old one stays dead, so the unit found is another.
    Wait(5);
    EXPECT_FALSE(monsters[0]->m_bIsLive);
    EXPECT_THAT(Unit_Base::GetNPCUnit(nKey), testing::NotNull());
}

TEST_F(Units, TheHeroFallsAndComesBack) {
    auto& me = *my().missionpcinfo;
    me.nNowHP = 1;
    me.nNowDef = 0;
    Arrange({{monsters[0], {5, 0, 0}}});
    while (!me.isDie()) monsters[0]->DoAnimEvent_Attack(1);
    Wait();
    EXPECT_FALSE(hero().m_bIsLive);
    // SetUp has parked the hero with script and agent off, and he needs both to come back by
    // himself.
    hero().enabled = hero().m_Agent->enabled = true;
    hero().m_bIsFisrtEnter = false;
    ASSERT_TRUE(WaitUntil([] { return hero().m_bIsLive; }, 10));
    EXPECT_EQ(hero().m_nNowHp, my().missionpcinfo->nMaxHP);
    EXPECT_TRUE(WaitUntil([&] { return Last<SM_VD_Msg_NpcDie>(); }));
}

TEST_F(Units, AMercenarysHealIsNotTheHeros) {
    Post<SM_K7_Msg_Heal>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        // Both entries carry the hero's key, and the one with 5 is marked as a mercenary's. It
        // comes last, so without a look at the mark the hero would end at 5 and not at 77.
        for (int32_t nHp : {77, 5}) {
            auto heal = Make<_HealInfo>();
            heal->toKey = hero().m_pMissionObjKey();
            heal->nNowHp = nHp;
            heal->bIsToMercenary = nHp == 5;
            msg.listHealInfo.push_back(heal);
        }
    });
    Wait();
    EXPECT_EQ(hero().m_nNowHp, 77);
}

// -- Skills

TEST_F(Units, ASkillHitsAtItsMomentsThoseWhoWereNearAtFirst) {
    auto& skill = *K7DAziMgr::GetEquippedSkill(Pos::SKILL1).infoSkill;
    // The x is no number and is skipped, which leaves two moments for blows.
    auto undo = Change(skill.szTime_Attack01, Text("0.5,x,0.7"));
    Arrange({{monsters[0], {5, 0, 0}}, {monsters[1], {30, 0, 0}}, {monsters[2], {60, 0, 0}}});
    hero().m_pSkill_Base().DoSkillFx_To(skill.nIdx, *monsters[0], Pos::SKILL1);
    // This wait lets the skill choose its targets before they move. Afterwards the one from 30
    // stands at 60 and the one from 60 at 6, yet the blows go to those who were near at the start.
    Arrange({});
    Arrange({{monsters[1], {60, 0, 0}}, {monsters[2], {6, 0, 0}}});
    EXPECT_THAT(TakeBlows(), IsEmpty());
    for (double fWait : {0.2, 0.6}) {
        Wait(fWait);
        std::set<int64_t> hit;
        // The insert fails for a key that is already there, so no monster may be hit twice at one
        // moment.
        for (auto& blow : TakeBlows()) EXPECT_TRUE(hit.insert(blow->toKey->nObjKey).second);
        EXPECT_EQ(hit, (std::set{monsters[0]->nObjKey(), monsters[1]->nObjKey()}));
    }
}

TEST_F(Units, TheGuardianComesWhenCalledAndASkillMakesAPause) {
    hero().m_bIsFisrtEnter = false;
    hero().m_bIsGuardianAttack = true;
    Arrange({{monsters[0], {5, 0, 0}}});
    ASSERT_TRUE(WaitUntil([] {
        return _CoolTimeMgr::Instance()->GetCoolTime(UI_BaseInGameHud::m_szCoolTime_Skill_Gaugez[0])->m_fFillRate()
               == 1;
    }));
    hero().enabled = true;
    Wait();
    // The tick changes when a new animation starts. It must stand still for 2 seconds after the
    // skill and have moved on after 3.7.
    const double fTick = hero().m_fAnimTick;
    EXPECT_EQ(hero().m_szCurrentAnimKey, K7DAziMgr::GetEquippedSkill(Pos::SKILL1).infoSkill->szSkill_Animation);
    Wait(2);
    EXPECT_EQ(hero().m_fAnimTick, fTick);
    Wait(1.7);
    EXPECT_GT(hero().m_fAnimTick, fTick);
    std::set<Pos> with;
    for (auto& blow : TakeBlows()) with.insert(blow->nWeaponEquipPos);
    EXPECT_THAT(with, testing::IsSupersetOf({Pos::SKILL1, Pos::GUARDIAN}));
    EXPECT_FALSE(hero().m_bIsGuardianAttack);
}

TEST_F(Units, WithoutAutoSkillOnlyTheSkillThatWasAskedForIsUsed) {
    auto& hud = *Ref<UI_BaseInGameHud>(UI_BaseInGameHud::Instance());
    hud.m_bAutoSkill = hero().m_bIsFisrtEnter = false;
    // With full gauges a skill that stays unused does so because nobody asked for it, not because
    // it was not ready.
    Wait(40); // all gauges are full
    hud.m_bClicked_Skillz[1] = true;
    Arrange({{monsters[0], {5, 0, 0}}});
    hero().enabled = true;
    Wait(8);
    std::set<Pos> with;
    for (auto& blow : TakeBlows()) with.insert(blow->nWeaponEquipPos);
    // The guardian strikes without being asked, so its blows say nothing about the choice of
    // skills.
    with.erase(Pos::GUARDIAN);
    EXPECT_THAT(with, ElementsAre(Pos::WEAPON_MISSILE, Pos::SKILL2));
    EXPECT_FALSE(hud.m_bClicked_Skillz[1]);
}

TEST_F(Units, TheEndOfALastingEffectStartsTheCooldownOfItsSlot) {
    auto& skills = hero().m_pSkill_Base();
    auto skill = K7DAziMgr::GetEquippedSkill(Pos::SKILL1);
    auto undo = Change(
        Infoz<After_SkillUpgradez>(std::to_string(skill.infoSkill->nSkillUpgradeInfoIdx), skill.skillInfo->nUpgrade)
            ->nCoolTimeSec,
        10);
    EXPECT_EQ(skills.fSkill1_CoolTime(), 0);
    skills.DelSkillState(skill.nInfoIdx());
    // With a cooldown of 10 seconds the share is the time left divided by 10: 5 seconds give 0.5.
    // Past the end the share stays at 0, while the timer runs on to -5.
    for (auto [fShare, fLeft] : {std::pair{1.f, 10.f}, {0.5f, 5.f}, {0.f, 0.f}, {0.f, -5.f}}) {
        EXPECT_NEAR(skills.fSkill1_CoolTime(), fShare, 0.02);
        EXPECT_NEAR(skills.fSkill1_CoolTimer(), fLeft, 0.2);
        Wait(5);
    }
}

// -- What only the older game uses

TEST_F(Units, OptionsAndTargetGroupsAreReadFromTheRecord) {
    auto& monster = *monsters[0];
    // Options are put in capitals, but blanks and doubles stay. Among the target groups P in
    // either case becomes -1, the x is skipped, and a group named twice is kept once.
    monster.m_MissionMakeObj->szSubKeyOption = " na,NA,nm";
    monster.m_MissionMakeObj->szTargetGroup = "2,P,x,2,p";
    monster.SetNpcInfoz(monster.m_MissionMakeObj, monster.m_nMakeIdx);
    EXPECT_THAT(monster.m_lstSubOptionz, ElementsAre(" NA", "NA", "NM"));
    EXPECT_THAT(monster.m_lstTargetGroup, ElementsAre(2, -1));
}

TEST_F(Units, AVehicleIsPlacedWhenItsMovementHasFoundTheWay) {
    auto& unit = *monsters[0];
    unit.m_bSpawnPosSetting = false;
    unit.StartRoutine(unit.SpawnPositionSetting(), "SpawnPositionSetting");
    Wait();
    EXPECT_FALSE(unit.m_bSpawnPosSetting);
    // The routine has been waiting for this pointer; before it is set the unit does not count as
    // placed.
    unit.m_pNpcVehicleMove = &unit.GetGameObject().Add<Move_Npc_Vehicle>();
    Wait();
    EXPECT_TRUE(unit.m_bSpawnPosSetting);
}

TEST_F(Units, APlaneLeavesTheFieldLaterThanItReturns) {
    using enum Unit_Base::UNIT_STATE;
    // The state carries over from row to row, so the order matters. He is out beyond 500 and back
    // at 494, but not yet at 495. Stol begins at 200 and ends at 190, but not yet at 191. While
    // one state lasts the other does not replace it, as (495, 300) and (600, 191) show.
    const std::pair<vec3, Unit_Base::UNIT_STATE> kWay[] = {
        {{500, 0, 0}, Idle}, {{0, 0, -501}, MapOut}, {{495, 300, 0}, MapOut}, {{494, 0, 0}, Idle},
        {{0, 200, 0}, Stol}, {{600, 191, 0}, Stol},  {{0, 190, 0}, Idle}};
    for (auto& [place, nState] : kWay) {
        hero().position(place);
        hero().CheckState_MapOut();
        hero().CheckState_Stol();
        EXPECT_EQ(hero().m_nUnitState, nState) << place.x << " " << place.y;
    }
}

TEST_F(Units, ACutInCarriesItsTargetTheWayItHeads) {
    auto& world = hero().GetWorld();
    auto& cutIn = world.Create("CutIn");
    auto& path = world.Create("Trn_UnitPos", &cutIn.transform);
    for (float z : {0.f, 10.f}) world.Create("Point", &path.transform).transform.SetLocalPosition({0, 0, z});
    auto& motion = cutIn.Add<SpecialMotion>();
    ASSERT_TRUE(WaitUntil([&] { return motion.m_bIsReady; }, 1));
    // Only the turn of 90 degrees counts, which makes the 10 along z a 10 along x. If the tilt of
    // 30 counted too, x would end at about 8.66.
    hero().rotation(Euler({30, 90, 0}));
    motion.Play(hero().transform());
    ASSERT_TRUE(WaitUntil([&] { return !motion.m_bIsPlaying(); }, 5));
    EXPECT_LT(glm::distance(hero().position(), vec3(10, 0, 0)), 0.01f);
}

TEST_F(Units, ABranchIsOfferedOnce) {
    auto& branch = hero().GetWorld().Create("Branch").Add<MissionBranch>();
    // The branch needs both options of its wave: after the first row it is not ready, after the
    // second it is.
    for (int32_t nOption : {1, 2}) {
        BaseBattleSetupInfo row;
        row.nWaveIdx = 7;
        row.nKeyOption = nOption;
        row.nIsNextWaveKey = 10 * nOption;
        row.nObjectIdx = -1;
        branch.SetInfoz(row);
        EXPECT_EQ(branch.isReady(), nOption == 2);
    }
    // Two attacks in the same wave must bring one choice. Key B comes from the second row, and an
    // object index that is not found is shown as a text.
    for (int i = 0; i < 2; ++i) Post<SM_K7_Req_AttackUser2NPC>([](auto& msg) { msg.nWaveIdx = 7; });
    Wait();
    ASSERT_EQ(std::ranges::count(heard, _Msg4Client_InGame_ShowChoice::_CMD, &BasePacket::CMD), 1);
    EXPECT_EQ(Last<_Msg4Client_InGame_ShowChoice>()->nKeyB, 20);
    EXPECT_EQ(Last<_Msg4Client_InGame_ShowChoice>()->szInfoA, "Not found index : -1");
}

TEST_F(Units, UnitsGlowInTheColourOfTheirSide) {
    auto& glow = Camera::Main(hero().GetWorld())->GetGameObject().Add<Unit_GlowOutLine>();
    Arrange({{monsters[0], {5, 0, 0}}});
    // The hero reports twice but is listed once. His renderer goes to m_lstRendererNpcz and the
    // monster's to m_lstRendererEnemyz.
    for (Unit_Base* pUnit : std::vector<Unit_Base*>{&hero(), monsters[0], &hero()}) pUnit->SendMsg_UnitState();
    Wait();
    EXPECT_EQ(glow.m_lstUnitz.size(), 2u);
    EXPECT_TRUE(glow.m_lstRendererNpcz.at(0)->GetTransform().IsWithin(hero().GetTransform()));
    EXPECT_TRUE(glow.m_lstRendererEnemyz.at(0)->GetTransform().IsWithin(monsters[0]->GetTransform()));
    UI_BaseAnyPopup::Find("UI_Event")->Hide();
    Wait(1);
    Picture("unit_glow");
}
