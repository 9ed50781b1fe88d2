// What blows, heals and skills do.
#include "battle.h"
#include "tables/airplanes.h"

// Stages single blows, heals and skill effects between one hero and one monster, and compares the
// life and shield that remain with numbers worked out by hand. The constructor cuts the first step
// to one monster, starts the room and lets the calm pass, so a test finds its target in monster.
// The helpers write the strength of a blow into the tables and script the dice before they strike,
// which leaves one possible outcome. Life, shield and table edits carry over from blow to blow
// within a test, and later expectations build on them.
class Hits : public Battle {
protected:
    Hits() {
        mission._data["nWaveIdx1001"]["nIdx1"]->nMakeCnt = 1;
        Start();
        // A tick is 501 ms and the calm lasts a second, so the monster of wave 1001 comes with the
        // second tick, at 1002 ms. After a single tick there would be nothing for at(0) to return.
        Tick(2);
        monster = Monsters().at(0);
    }
    // No critical blow, none avoided, nothing of its power lost.
    static void Plain() {
        // For a hero's blow the scripted rolls are used in the order critical, loss of power,
        // avoidance. A low roll makes a blow critical or avoided, so 10000 rules both out, and 0
        // keeps the full power.
        Dice::SeedAll(1);
        Dice::Battle().Answer({10000, 0, 10000});
    }
    static void Set(_MissionMakeObj& target, int32_t nHP, int32_t nDef) {
        target.nNowHP = nHP;
        target.nNowDef = nDef;
    }
    // The hero strikes with 50 at a weight of 1, so f = 20 needs a weight of 0.4. The row stays
    // changed, and later blows have the same power until the next call.
    void SetPower(float f) { tables.Edit<ItemTypeWeightInfo>(11)->fMainOptWeight = f / 50; }
    Ptr<_DmgInfo> HitMonster(float fPower) {
        SetPower(fPower);
        Plain();
        return Hit(MyKey(), monster);
    }
    // The attack is written into the row of stage 1, so this sets the power only while the room
    // plays that stage. nPower is what the blow has before the hero's own protection and shield
    // take their part.
    Ptr<_DmgInfo> HitMe(int32_t nPower) {
        tables.Edit<BattleStageInfo>(1)->nNPC_Atk = nPower;
        Plain();
        return Hit(monster, MyKey(), Pos::UNKNOWN);
    }
    // Levels 1 and 5 get the same value and duration, so the result does not depend on which of
    // the two a skill is used at.
    void AddSkill(IDX_SKILLINFO skill, float fValue, int32_t nSec) {
        auto& info = tables.Add<SkillInfo>(Int(skill));
        info.nSkillUpgradeInfoIdx = Int(skill);
        auto& levels = tables.Add<After_SkillUpgradez>(std::to_string(Int(skill)))._data;
        for (int32_t nLevel : {1, 5}) {
            auto& level = levels[nLevel] = Make<SkillUpgrade>();
            level->fApplyValue0 = fValue;
            level->nPeriodTimeSec = nSec;
        }
    }
    Monster monster;
};

TEST_F(Hits, AShieldTakesUpTo60Percent) {
    // The shield takes 60 percent, rounded to the nearest whole number, but no more than it has,
    // and life pays the rest. A blow of 30 would put 18 on the shield; it has 10, so life loses
    // 20. A blow of 7 gives 4.2, so the shield loses 4 and life 3. A blow of 1 gives 0.6, which
    // rounds up, and life loses nothing.
    struct {
        float fPower;
        int32_t nHP, nDef, nNowHP, nNowDef;
    } cases[] = {
        {30, 1000, 10, 980, 0},   {100, 1000, 500, 960, 440}, {100, 1000, 50, 950, 0},  {1, 1000, 500, 1000, 499},
        {2, 1000, 500, 999, 499}, {3, 1000, 500, 999, 498},   {4, 1000, 500, 998, 498}, {7, 1000, 500, 997, 496},
    };
    for (auto& c : cases) {
        Set(*monster, c.nHP, c.nDef);
        auto damage = HitMonster(c.fPower);
        // nDmg is the whole blow, shield and life together, not the loss of life.
        EXPECT_EQ(damage->nDmg, c.fPower);
        EXPECT_EQ(damage->nNowHp, c.nNowHP) << c.fPower;
        EXPECT_EQ(damage->nNowDef, c.nNowDef) << c.fPower;
    }
}

TEST_F(Hits, AMonsterDiesOnce) {
    // The monster starts with 100 life and 10 shield. The shield takes its 10, life the other 50;
    // the second 60 then meets no shield and stops at 0 instead of going to -10.
    EXPECT_EQ(HitMonster(60)->nNowHp, 50);
    auto damage = HitMonster(60);
    EXPECT_EQ(damage->nNowHp, 0);
    EXPECT_EQ(service.All<SM_VD_Msg_NpcDie>().size(), 1);
    // A blow at a dead monster gives no damage record, which is what keeps the kill from being
    // counted and paid a second time.
    EXPECT_EQ(HitMonster(60), nullptr);
    EXPECT_EQ(kills.size(), 1);
    EXPECT_EQ(my.battleRecord->nKillMonster, 1);
}

TEST_F(Hits, CriticalAndAvoided) {
    GlobalValue::nCriticalBaseMin = GlobalValue::nCriticalBaseMax = 10;
    // Without a shield the whole power of 20 comes off life: 100 - 20 = 80, the same as for a blow
    // that is not critical.
    monster->nNowDef = 0;
    SetPower(20);
    Dice::Battle().Answer({1, 0, 10000}); // critical; all its power; not avoided
    auto damage = Hit(MyKey(), monster);
    EXPECT_TRUE(damage->bIsCritical);
    EXPECT_EQ(damage->nNowHp, 80); // it only looks better
    Dice::Battle().Answer({10000, 0, 1});
    damage = Hit(MyKey(), monster);
    EXPECT_TRUE(damage->bIsAvoid);
    EXPECT_EQ(damage->nDmg, 0);
    EXPECT_EQ(damage->nNowHp, 80);

    me->nNowDef = 0;
    tables.Edit<BattleStageInfo>(1)->nNPC_Atk = 100;
    // A monster's critical blow takes a fourth roll, for avoiding the critical part. Here the
    // plain 100 is avoided and the added tenth, 10, gets through: 1000 - 10 = 990.
    Dice::Battle().Answer({1, 0, 1, 10000}); // a critical blow, which the hero avoids, but not what is critical in it
    damage = Hit(monster, MyKey(), Pos::UNKNOWN);
    EXPECT_TRUE(damage->bIsCritical && damage->bIsAvoid);
    EXPECT_EQ(me->nNowHP, 990);
}

TEST_F(Hits, AnAttackPotionAddsAFifthToEachBlow) {
    EXPECT_EQ(HitMonster(50)->nDmg, 50);
    // The potion counts by the clock, which stands still here, so its end 60 seconds ahead is
    // enough. The first blow left 60 life, and 50 * 1.2 = 60 is reported in full.
    my.potionSaveData->nAtkBuffPotionEndEpoch = Clock::Utc().seconds + 60;
    EXPECT_EQ(HitMonster(50)->nDmg, 60);
}

TEST_F(Hits, LampsBringCriticalHitsAndTakeOffDamage) {
    auto& tier = tables.Add<EquipSlotMinUpgradeSubOptInfo>(3);
    tier.nCriticalValue = 20;
    tier.nAntiDemageValue = 10;
    me->nNowDef = 0;
    // The monster has to live through three strikes, so they are kept at 1 each.
    SetPower(1);
    auto strike = [&](double fRoll) { // of 10,000; his own 5 percent are there without lamps
        Dice::Battle().Answer({fRoll, 0, 10000});
        return Hit(MyKey(), monster)->bIsCritical;
    };
    // His own 5 percent reach up to a roll of 500. With the 20 of the tier it is 25 percent, or
    // 2500, so 2400 becomes critical and 2600 still does not.
    EXPECT_FALSE(strike(2400));
    HitMe(100);
    EXPECT_EQ(me->nNowHP, 900);
    // The row of the tier is there from the start but has no effect until the slots listed in posz
    // stand at 30. From then on a blow of 100 loses 10 percent: 900 - 90 = 810.
    for (auto& [code, bit, pos] : VDL_ITEM_TYPE::posz) my.pcinfo->GetEquipSlot(pos)->nUpgrade = 30;
    EXPECT_TRUE(strike(2400));
    EXPECT_FALSE(strike(2600));
    HitMe(100);
    EXPECT_EQ(me->nNowHP, 810);
}

TEST_F(Hits, ProtectionOfTheHero) {
    EXPECT_EQ(me->nMaxHP, 1000);
    EXPECT_EQ(me->nMaxDef, 500);
    me->nNowDef = 0;
    tables.Edit<ItemInfo>(13)->fEffect_Deffence = 0.5f;
    // nDmg still shows the 100 that were sent, while the item halves what is felt: 1000 - 50 =
    // 950.
    EXPECT_EQ(HitMe(100)->nDmg, 100);
    EXPECT_EQ(me->nNowHP, 950);
    me->nNowDef = 500;
    // Protection comes before the shield. The 100 become 50, of which the shield takes 30 and life
    // 20, so life goes from 950 to 930.
    HitMe(100);
    EXPECT_EQ(me->nNowHP, 930);
    EXPECT_EQ(me->nNowDef, 470);

    room->m_bIsNoHit = true;
    EXPECT_EQ(HitMe(100), nullptr);
    // In such a room the power of 1 does not matter: the blow counts as the monster's whole life
    // of 100. The shield takes its 10, life loses 90, and 10 are left.
    EXPECT_EQ(HitMonster(1)->nNowHp, 10); // the shield still takes its share of all its life
}

TEST_F(Hits, AMonstersBlowThatIsAvoidedIsNotCritical) {
    GlobalValue::nCriticalBaseMin = GlobalValue::nCriticalBaseMax = 100;
    // With the critical bases at 100, a critical part would show clearly. They are set back to 0
    // before the checks, because the outcome is already fixed in the record.
    auto damage = Hit(monster, monster);
    GlobalValue::nCriticalBaseMin = GlobalValue::nCriticalBaseMax = 0;
    EXPECT_TRUE(damage->bIsAvoid);
    EXPECT_FALSE(damage->bIsCritical);
}

TEST_F(Hits, AnAirplaneDoesMoreToSomeKinds) {
    auto& weights = tables.Add<After_AttackWeightInfoz>("8")._data["00-00-08"] = Make<AttackWeightInfo>();
    weights->fAttack2Ship = 3;
    // The class is changed in the wave's living step, so the monster that already flies counts as
    // a ship from here on.
    room->GetWaveInfo(room->nWaveIdx())->get("nIdx1")->nClass = PLANE_CLASS::SHIP_TRANSPORT;
    AirplaneInfo bomber;
    bomber.nClass = 8;
    _HitInfo hit;
    hit.fromKey = MyKey();
    hit.toKey = monster;
    hit.nWeaponEquipPos = Pos::WEAPON_TORPEDO;
    Plain();
    // The airplane is handed straight to the room, since the weight is looked up by its class 8.
    // The usual 50 times 3 gives 150.
    EXPECT_EQ(room->Hit(hit, &bomber)->nDmg, 150);
}

TEST_F(Hits, EffectsThatWorkWhileTheyLast) {
    using enum IDX_SKILLINFO;
    // One effect at a time: the old ones are cleared first, so the timer's result comes from the
    // effect under test. nFrom is the pilot who caused it, by default the hero himself.
    auto put = [&](IDX_SKILLINFO skill, float fValue, int64_t nFrom = 7) {
        me->dicSkillEffect.clear();
        auto& effect = me->dicSkillEffect[Int(skill)] = Make<_SkillEffect>();
        effect->objKey = MyKey();
        effect->fromObjKey = Make<_MissionObjKey>(nFrom, 1, false);
        effect->fValue = fValue;
        effect->nPeriodSec = 10;
        effect->nEndTick = Global::GetTickCount() + 10'000;
    };
    // Life is set anew before the timer runs, so the cases do not build on each other.
    auto from = [&](int32_t nHP) {
        me->nNowHP = nHP;
        room->OnTimer_UserInGameSkillEffect();
        return me->nNowHP;
    };
    put(FIRST_AID, 0.5f);
    // FIRST_AID works below half of the 1000 life: 499 gains 50, 500 gains nothing. REPAIR, next,
    // still helps at exactly 500.
    EXPECT_EQ(from(499), 549);
    EXPECT_EQ(from(500), 500);
    put(REPAIR, 1.25f);
    EXPECT_EQ(from(500), 750);
    // Eleven seconds pass the effect's ten, and it stops healing although its record was not
    // removed by hand.
    clock.Advance(11);
    EXPECT_EQ(from(500), 500);

    float fValue;
    put(WARDEN, 2);
    from(299);
    // WARDEN counts below 30 percent of life: at 299 the check succeeds and fills fValue, at 300
    // it fails.
    EXPECT_TRUE(room->SkillEffectCheck(7, WARDEN, fValue) && fValue == 2);
    from(300);
    EXPECT_FALSE(room->SkillEffectCheck(7, WARDEN, fValue));

    auto other = Make<_MissionPCInfo>();
    other->nPilotIdx = 8;
    other->dicEquipped = Make<_EquippedItem>();
    room->AddPC(other);
    // The flame burns only while the pilot who lit it has FLAME equipped, which is why pilot 8
    // must be in the room. It takes 25 percent of the full life, 250, stops at 0, and the kill
    // goes to pilot 8.
    put(STATE_FLAME, 25, 8);
    EXPECT_EQ(from(500), 500); // the other one lacks the skill
    auto skill = Make<_SkillItemInfo>();
    skill->Init();
    skill->nInfoIdx = Int(FLAME);
    other->dicEquipped->Add(Pos::SKILL1, skill);
    EXPECT_EQ(from(500), 250);
    EXPECT_EQ(from(100), 0);
    EXPECT_EQ(other->nKillCnt, 1);
    EXPECT_EQ(service.Last<SM_K7_Req_Hit>()->listDmgInfo[0]->nNowHp, 0);
}

TEST_F(Hits, ConversionHealsInsteadOfHarming) {
    AddSkill(IDX_SKILLINFO::DEMAGE_CONVERSION, 1, 10);
    room->SkillUse(7, Int(IDX_SKILLINFO::DEMAGE_CONVERSION), {});
    me->nNowHP = 500;
    HitMe(100);
    // The blow of 100 turns into a heal of 50, and neither life nor shield is charged for it.
    EXPECT_EQ(me->nNowHP, 550);
    EXPECT_EQ(service.Last<SM_K7_Msg_Heal>()->listHealInfo[0]->nHeal, 50);
    // The effect lasts 10 seconds; 21 ticks are about 10.5, enough for the room to drop it and
    // report it. After that the same blow costs the full 100: 550 - 100 = 450.
    Tick(21);
    EXPECT_THAT(service.Last<SM_K7_Msg_SkillEffectDel>()->listEffInfoIdx, ElementsAre(20));
    me->nNowDef = 0;
    HitMe(100);
    EXPECT_EQ(me->nNowHP, 450);
}

TEST_F(Hits, SkillsWakeWhenLittleLifeIsLeft) {
    AddSkill(IDX_SKILLINFO::WARDEN, 0.5f, 30);
    auto skill = Make<_SkillItemInfo>();
    skill->Init();
    skill->nInfoIdx = Int(IDX_SKILLINFO::WARDEN);
    me->dicEquipped->Add(Pos::SKILL1, skill);
    me->nNowDef = 0;
    // The limit is 300, 30 percent of 1000. The first 60 leave 340 and nothing happens, the second
    // leave 280 and wake the skill, the third is halved to 30 and leaves 250.
    me->nNowHP = 400;
    HitMe(60);
    EXPECT_FALSE(service.Last<SM_K7_Msg_SkillEffectAdd>());
    HitMe(60);
    EXPECT_TRUE(service.Last<SM_K7_Msg_SkillEffectAdd>());
    HitMe(60); // it halves the damage, and is not woken twice
    EXPECT_FALSE(service.Last<SM_K7_Msg_SkillEffectAdd>());
    EXPECT_EQ(me->nNowHP, 250);
}

TEST_F(Hits, Potions) {
    GlobalValue::fPotionHealPercentSec = 0.25f;
    me->nNowHP = 900;
    me->nNowDef = 100;
    EXPECT_TRUE(room->AddPotionUseStack(7, 1));
    service.messages.clear();
    Tick();
    // A quarter of 1000 is 250: 100 fill the life, and the other 150 go to the shield.
    EXPECT_EQ(me->nNowHP, 1000);
    EXPECT_EQ(me->nNowDef, 250); // what is too much for the life mends the shield
    EXPECT_EQ(service.Last<SM_K7_Msg_Heal>()->listHealInfo[0]->nHeal, 250);

    GlobalValue::fPotionHealPercentSec = 0.02f;
    me->nNowHP = 100;
    me->nNowDef = 0;
    for (int i = 0; i < 3; ++i) room->AddPotionUseStack(7, 1);
    Tick();
    // Exact arithmetic would give 180 and a life of 280; the rounded float falls just short and is
    // cut to 179.
    EXPECT_EQ(me->nNowHP, 279); // three at once: nine times 2 percent, in single precision
    Tick();
    EXPECT_EQ(me->nNowHP, 279); // drunk up
    me->nNowHP = 1000;
    me->nNowDef = 500;
    // With life and shield both full a potion is refused, so none is wasted.
    EXPECT_FALSE(room->AddPotionUseStack(7, 1));

    my.pcinfo->nPotionAutoUseHPCfg = 30;
    me->nNowDef = 0;
    // The limit of 30 percent is compared with the life after the blow: 900 is well above 300, but
    // 350 - 100 = 250 is below it and one potion is drunk.
    HitMe(100);
    EXPECT_EQ(service.nPotions, 0);
    me->nNowHP = 350;
    HitMe(100);
    EXPECT_EQ(service.nPotions, 1);
}

TEST_F(Hits, MercenariesFightFallAndComeBack) {
    auto mercenary = Hire(tables.Add<MercenaryInfo>(100163));
    EXPECT_EQ(mercenary->nNowHP, 100);

    monster->nNowDef = 0;
    // A mercenary's blow takes two rolls, power and avoidance; there is none for a critical hit.
    Dice::Battle().Answer({0, 10000});
    EXPECT_EQ(Hit(MyKey(), monster, Pos::MERCENARY2)->nNowHp, 80);
    tables.Edit<BattleStageInfo>(1)->nNPC_Atk = 200;
    // The blow names the hero's key together with the place of the mercenary, who takes it all, so
    // the hero keeps his 1000.
    auto damage = Hit(monster, MyKey(), Pos::UNKNOWN, Pos::MERCENARY2);
    EXPECT_EQ(damage->nNowHp, 0);
    EXPECT_EQ(damage->nToMercenaryPos, Pos::MERCENARY2);
    EXPECT_EQ(me->nNowHP, 1000);
    // He lies for ten seconds: after 19 ticks, about 9.5 seconds, he is still down, and the next
    // tick passes ten.
    Tick(19);
    EXPECT_TRUE(mercenary->isDie());
    service.messages.clear();
    Tick();
    EXPECT_EQ(mercenary->nNowHP, 100);
    EXPECT_EQ(service.Last<SM_VD_Msg_MercenaryRespawn>()->mercenaryz[0], mercenary);

    // Smelling salts bring him back sooner, and are used up.
    const int32_t nSalts = Int(ITEMIDX::MERCENARY_RESPAWN_POTION);
    tables.Add<ItemInfo>(nSalts).bIsCntCombine = true;
    my.AddItem(nSalts, 1, 1, 5);
    my.potionSaveData->bIsMercenaryRespawnPotionAuto = true;
    Hit(monster, MyKey(), Pos::UNKNOWN, Pos::MERCENARY2);
    EXPECT_TRUE(mercenary->isDie());
    // Twelve ticks are about 6 seconds, too few for the usual return, so it must be the salts that
    // raised him.
    Tick(12);
    EXPECT_FALSE(mercenary->isDie());
    EXPECT_EQ(my.GetItemCnt(nSalts), 4);
}

TEST_F(Hits, ACompanionHelpsAgainstTheBossOfAStage) {
    auto& info = tables.Add<MercenaryInfo>(100163);
    info.fFieldBossAtkBonus = 2;
    Hire(info);
    EXPECT_EQ(HitMonster(50)->nDmg, 50);
    // The bonus depends on the wave: the same 50 stays 50 against an ordinary monster and doubles
    // in the boss wave. The monster must be fetched again, since the old one does not belong to
    // this wave.
    room->StartWave(1099);
    monster = Monsters().at(0);
    EXPECT_EQ(HitMonster(50)->nDmg, 100);
}

TEST_F(Hits, ACheckPointCountsBlowsAndMendsOthers) {
    auto& point = AddStep(1002, 1, MISSION_OBJECT::CHECKPONT, 1, 0);
    point.nMaxHP = 3;
    point.fHPChange = 0.1f;
    point.szHPChangeTargetGroup = "5";
    AddStep(1002, 2, MISSION_OBJECT::PLANE, 1, 0).nGroupIdx = 5;
    // The constructor has already started a room, so another start is needed once the steps are in
    // place.
    Start();
    room->StartWave(1002);
    auto monsters = Monsters();
    ASSERT_EQ(monsters.size(), 2);
    monsters[1]->nNowHP = 50;
    // A power of 500 would destroy anything counted by damage; the check point loses one of its 3
    // per blow. Each blow also gives group 5 a tenth of its full life: 50 + 10 = 60.
    SetPower(500);
    EXPECT_EQ(Hit(MyKey(), monsters[0])->nNowHp, 2);
    EXPECT_EQ(monsters[1]->nNowHP, 60);
}

TEST_F(Hits, BurningMonstersDieOnce) {
    tables.Add<SkillInfo>(201).nSkillWeightIdx = 1;
    tables.Add<SkillWeightInfo>(1).fAtkWeight = 1;
    auto skill = Make<_SkillItemInfo>();
    skill->Init();
    skill->nInfoIdx = 201;
    me->dicEquipped->Add(Pos::SKILL1, skill); // 1000 strong: burns 100 a second
    room->VDLSkillUse(7, Pos::SKILL1);
    // 150 life last for two burns of 100, the second of which stops at 0. A third message, or a
    // second death, would mean the fire goes on after the monster is dead.
    monster->nNowHP = 150;
    monster->nNowDef = 0;
    service.messages.clear();
    Tick(3); // now, and once more than a second later
    EXPECT_TRUE(monster->IsAlive() == false);
    EXPECT_EQ(service.All<SM_K7_Req_Hit>().size(), 2);
    EXPECT_EQ(service.All<SM_VD_Msg_NpcDie>().size(), 1);
    EXPECT_TRUE(kills.empty()); // nobody's
}

TEST_F(Hits, OnlyWhatIsThereIsHit) {
    std::vector<std::string> lines;
    host.m_fnOnLog = [&](auto line) { lines.emplace_back(line); };
    EXPECT_EQ(Hit(MyKey(), Make<_MissionObjKey>(1001, 1, 9, 2)), nullptr);
    // The number is put together from the key: wave 1001, step 0001, object 009. Nine is more than
    // the step has made.
    EXPECT_THAT(lines, ElementsAre("Wrong Objectidx 10010001009"));
    // Pilot 9 is not in the room. A striker who is dead, or no striker at all, is turned away in
    // the same manner, with no damage record.
    EXPECT_EQ(Hit(Make<_MissionObjKey>(9, 1, false), monster), nullptr);
    me->nNowHP = 0;
    EXPECT_EQ(Hit(MyKey(), monster), nullptr);
    EXPECT_EQ(Hit(nullptr, monster), nullptr);
}
