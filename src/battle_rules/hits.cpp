// What blows do. The units report them; hit points change only here.
#include "core/codes.h"
#include "core/dice.h"
#include "core/numbers.h"
#include "formulas/item_calc_origin.h"
#include "formulas/item_calc_vdl.h"
#include "formulas/npc_calc.h"
#include "linker.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "tables/infoz_mgr.h"
#include "tables/skills.h"

namespace _MissionLib {

// A blow, from who strikes to what it did.
struct Blow {
    // Held by reference, so a Blow must not outlive the hit it describes. Hit builds one on its
    // stack, hands it through the steps below, and drops it at the end.
    const _HitInfo& hit;
    const InfozLib::AirplaneInfo* airplane; // of the attacker, if its kind counts
    Pilot attacker;                         // null: a monster
    int32_t nPower = 0;                     // in the end the damage that the game shows
    int32_t nDirect = 0;                    // goes past all boosts
    int32_t nCritical = 0;
    bool bIsCritical = false, bIsAvoid = false;
    int32_t nNowHP = -1, nNowDef = 0; // the target's, afterwards; -1: nothing was hit
};

// The int32_t becomes a float on the way, so above 16,777,216 the lowest digits of n can already
// be lost before the product is cut down.
static int32_t Times(float f, int32_t n) { return Trunc(f * static_cast<float>(n)); }

// Takes the hits one after the other, so a later one already meets the hit points that an earlier
// one left. Hits without a result add no entry; the list returned can be shorter than the one
// given, and entries must not be matched by index.
List<Ptr<_DmgInfo>> MissionRoom::Hit(const List<Ptr<_HitInfo>>& hits) {
    List<Ptr<_DmgInfo>> damages;
    if (!IsDoing() || isAttackBlock()) return damages;
    for (auto& hit : hits)
        if (hit && hit->fromKey && hit->toKey)
            if (auto damage = Hit(*hit)) damages.push_back(damage);
    return damages;
}

// Runs a blow in four steps: how hard it is, what it does to the target, which states it leaves,
// and the report. Null means that there is nothing to show, not that nothing happened: HitStates
// has run by then.
Ptr<_DmgInfo> MissionRoom::Hit(const _HitInfo& hit, const InfozLib::AirplaneInfo* attacking) {
    Blow blow{hit, attacking};
    if (hit.fromKey->bIsPilot()) {
        blow.attacker = GetPC(hit.fromKey->nPilotIdx());
        // UserPower reads the class weight from the equipped plane without asking again, so a
        // pilot without one has to be turned away here.
        if (!blow.attacker || blow.attacker->isDie() || !blow.attacker->equippedPlaneItem()) return nullptr;
        UserPower(blow);
    } else {
        auto monster = GetNPCInfo(*hit.fromKey);
        if (!monster) return nullptr;
        NpcPower(blow, *monster);
    }

    // The three targets are told apart in this order. A key that is no monster's names a pilot,
    // and bIsToMercenary then tells whether the pilot or one of the pilot's mercenaries is meant.
    if (hit.toKey->bIsNpc)
        Hit2Npc(blow);
    else if (hit.bIsToMercenary)
        Hit2Mercenary(blow);
    else
        Hit2User(blow);
    // Has to follow the target's step, since the flame from items is a share of the final nPower.
    if (blow.attacker) HitStates(blow);
    // An avoided blow is reported even with a power of 0, so that the game can show the miss. Any
    // other blow of 0 is dropped.
    if (blow.nNowHP == -1 || (blow.nPower == 0 && !blow.bIsAvoid)) return nullptr;

    auto damage = Make<_DmgInfo>();
    damage->fromKey = hit.fromKey;
    damage->toKey = hit.toKey;
    damage->nWeaponEquipPos = hit.nWeaponEquipPos;
    // For a player this is the power before defence and shield, so it can be more than the hit
    // points that were lost.
    damage->nDmg = blow.nPower;
    damage->nNowHp = blow.nNowHP;
    damage->nNowDef = blow.nNowDef;
    damage->bIsCritical = blow.bIsCritical;
    damage->bIsAvoid = blow.bIsAvoid;
    damage->bIsToMercenary = hit.bIsToMercenary;
    damage->nToMercenaryPos = hit.nToMercenaryPos;
    return damage;
}

// -- How hard a blow is

void MissionRoom::UserPower(Blow& blow) {
    auto& hit = blow.hit;
    auto& attacker = *blow.attacker;
    auto& equipped = attacker.dicEquipped;
    auto* me = Link::_::mydata;
    bool bIsMe = IsMe(attacker.nPilotIdx);
    auto nPos = hit.nWeaponEquipPos;

    // What makes blows and skills of the game's own player harder, and nobody else's.
    float fHarder = bIsMe && me->GetAtkBuffPotionRemainSec() > 0 ? 1.2f : 1;
    // The factors multiply: a potion's 1.2 and a dungeon value of 1.5 make 1.8.
    if (bIsMe && isVDLDungeon()) fHarder *= me->GetDungeonAttackBuffValue();

    // A tenth of the attacker's own full hit points, whatever it carries: 5000 give 500. The boss
    // bonus and the random spread below still apply.
    if (hit.IsGroundBump())
        blow.nPower = Times(0.1f, attacker.nMaxHP);
    else if (hit.IsSkillHit()) {
        // For a skill nPos is a skill slot. When nothing is found there the power stays 0, and Hit
        // reports nothing unless the target avoids.
        if (auto slot = attacker.GetEquippedItem<_VDLSkillSlot>(nPos))
            blow.nPower = ItemCalc_VDL::GetSkillAtk(slot->equippedSkill, slot->equippedSkill->nUpgrade);
        // Skills take fHarder here and weapons take it through boost below; bumps, guardians and
        // mercenaries go without.
        blow.nPower = Times(fHarder, blow.nPower);
    } else if (hit.IsGuardianHit()) {
        if (auto guardian = attacker.equippedGuardian())
            blow.nPower = ItemCalc_VDL::GetGuardianAtk(guardian->nInfoIdx, me ? me->nGuardianLevel() : 1);
    } else if (hit.IsMercenaryHit())
        blow.nPower = ItemCalc_VDL::GetMercenaryAtk(attacker.GetEquippedItem<_MercenaryItemInfo>(nPos));
    else {
        OptPowerz powerz;
        ItemCalc_VDL::TryGetOptPowerz(equipped, powerz);
        auto nAtk = ItemCalc_VDL::GetAtk(powerz);
        // The bonus from the upgrades of the slots is known for the game's own player alone;
        // everybody else gets 0.
        blow.bIsCritical =
            ItemCalc_VDL::CheckCritical(equipped, bIsMe ? me->GetEquipSlotMinUpgradeSubOption().nCriticalValue : 0);
        // The critical part is kept beside nPower and is taken from the bare attack, before
        // skills, items, class and promotion. With a weight of 0.5 and an attack of 200 it is 100.
        if (blow.bIsCritical) blow.nCritical = Times(ItemCalc_VDL::GetCriticalWeight(equipped), nAtk);

        float fAtk, fDef, fHP;
        ItemCalc_VDL::TryGetPormotionWeight(attacker.nPromotion, fAtk, fDef, fHP);
        // One chain of factors: skills 1.1, items 1.2, attack 1000, class 1 and promotion 1.5 give
        // 1980. Direct attack is left out of this chain and meets nothing but the boosts below.
        float fPower = ItemCalc_Origin::CalcSkillAttackBoost(attacker) * ItemCalc_Origin::CalcItemAttackBoost(attacker)
                       * static_cast<float>(nAtk)
                       * ItemCalc_VDL::CharacterClassAtkWeight(attacker.equippedPlaneItem()->nInfoIdx) * fAtk;
        float fDirect = static_cast<float>(ItemCalc_VDL::GetDirectAtk(powerz));
        auto boost = [&](float f) {
            fPower *= f;
            fDirect *= f;
        };
        if (bIsMe && isVDLPVPBattle()) boost(me->GetPVPAttackBuffValue());
        boost(fHarder);
        // Adding a half rounds to the nearest number, so 99.6 becomes 100. Direct attack is cut
        // down instead, and 99.6 becomes 99.
        blow.nPower = Trunc(fPower + 0.5f);
        blow.nDirect = Trunc(fDirect);
    }

    // Applies to every kind of hit above, bumps and mercenaries too, but not to nCritical.
    if (isVDLWorldBossDungeon() || isVDLFieldBoss()) {
        float f = isVDLFieldBoss() ? ItemCalc_VDL::CalcFieldBossAtkBonus(equipped)
                                   : ItemCalc_VDL::CalcWorldBossAtkBonus(equipped);
        blow.nPower = Times(f, blow.nPower);
        blow.nDirect = Times(f, blow.nDirect);
    }
    // Comes last and touches nPower alone; the direct and critical parts keep their exact values.
    blow.nPower = ItemCalc_VDL::ApplyRandPowerRange(blow.nPower, 10);
}

// In a field battle the strength follows the current stage, with a table of its own for the field
// boss. Elsewhere the monster's own grade decides.
void MissionRoom::NpcPower(Blow& blow, const _MissionMakeObj& monster) {
    // Outside of the stages a monster's grade is the stage that it is as strong as.
    blow.nPower = !isVDLFieldBattle()     ? NpcCalc_VDL::GetFieldNpcAtk(monster.nNPCGradeInfoIdx)
                  : monster.IsFieldBoss() ? NpcCalc_VDL::GetFieldBossNpcAtk(GetNowbattleStage())
                                          : NpcCalc_VDL::GetFieldNpcAtk(GetNowbattleStage());
    bool bIsCritical = NpcCalc_VDL::CheckCritical();
    blow.nPower = ItemCalc_VDL::ApplyRandPowerRange(blow.nPower, 10);
    // Taken after the spread, so it is a tenth of the blow as it lands: 250 give 25. A blow of 7
    // gives 0, and the next line then takes the critical mark away.
    if (bIsCritical) blow.nCritical = Times(0.1f, blow.nPower);
    blow.bIsCritical = blow.nCritical > 0;
}

// -- What it does

// A shield takes up to 60 percent of a blow, until it is gone.
void MissionRoom::ApplyDemage(int32_t nThePower, int32_t& nHP, int32_t& nDef) {
    // With a blow of 100, a shield of 200 soaks 60 and 40 reach the hit points. A shield of 50
    // soaks its 50, is gone, and lets the other 50 through.
    auto nSoaked = nDef > 0 ? std::min(nDef, Round(static_cast<float>(nThePower) * 0.6f)) : 0;
    nDef -= nSoaked;
    nHP = std::max(0, nHP - std::max(0, nThePower - nSoaked));
}

void MissionRoom::Hit2Npc(Blow& blow) {
    blow.nPower = Sum(blow.nPower, blow.nDirect); // a critical blow does no more to monsters, it only looks better
    auto monster = GetNPCInfo(*blow.hit.toKey);
    // Leaves nNowHP at -1, which Hit takes as nothing hit. Several hits on one monster in the same
    // list can end here once it has fallen.
    if (!monster || !monster->IsAlive()) return;
    auto step = GetWaveStep(*monster);
    // Read before the returns below, so that a blow that ends there is reported with the hit
    // points unchanged.
    blow.nNowHP = monster->nNowHP;
    blow.nNowDef = monster->nNowDef;
    if (blow.attacker && monster->bIsHiddinObj) return;
    bool bIsCheckPoint = step->Is(MISSION_OBJECT::CHECKPONT);
    // A checkpoint takes 1 in place of the blow's real power, and the else keeps it from avoiding.
    if (bIsCheckPoint)
        blow.nPower = 1;
    else if (NpcCalc_VDL::CheckAvoid()) {
        blow.bIsAvoid = true;
        blow.nPower = 0;
        if (!blow.attacker) blow.bIsCritical = false; // a player's still looks it
        return;
    }
    if (blow.airplane) {
        auto szWeapon = ItemCalc_Origin::Equippos2ItemType(blow.hit.nWeaponEquipPos);
        blow.nPower =
            Times(ItemCalc_Origin::GetTargetWeight(blow.airplane->nClass, szWeapon, step->nClass), blow.nPower);
    }

    auto nBefore = monster->nNowHP;
    // With m_bIsNoHit set the blow equals the hit points that are left, which fells a monster
    // without a shield. A shield still takes its share: of 300 left, a shield of 1000 soaks 180
    // and 120 are lost.
    ApplyDemage(m_bIsNoHit ? nBefore : blow.nPower, monster->nNowHP, monster->nNowDef);
    // What was really lost, without the shield's share or any excess: 30 hit points struck for 100
    // give 30. The boss total and the mission board count this; the attacker's records count the
    // full nPower.
    auto nLost = nBefore - monster->nNowHP;
    if (!monster->IsAlive())
        OnNPCDie(monster, blow.attacker);
    else if (bIsCheckPoint)
        HPChangeTrigger(*step, monster);
    if (isVDLBossDungeon() && monster->IsBossDungeonBoss()) _nBossDungeonAtk += nLost;

    if (blow.attacker) {
        auto nPilotIdx = blow.attacker->nPilotIdx;
        auto record = GetRecord(nPilotIdx);
        record->nTotalAttackDmg = Sum(record->nTotalAttackDmg, blow.nPower);
        ++record->nTotalAttackCnt;
        // Ten points for each blow, however hard. GetAggroData gives null for a monster that this
        // blow has killed.
        if (auto aggro = GetAggroData(*monster, nPilotIdx)) aggro->AddAggroPoint(10);
        auto& nTotal = monster->dicHitUserz[nPilotIdx];
        nTotal = Sum(nTotal, blow.nPower);
        if ((isVDLDungeon() || isVDLDragonRaid()) && !IsGoingBack())
            m_currentDungeonRecord->nTotalAttackDemage += blow.nPower;
    }
    SetMissionBoard(monster->nGroupIdx, -nLost, true);
    blow.nNowHP = monster->nNowHP;
    blow.nNowDef = monster->nNowDef;
}

// Both factors are inverse ones, so protection in the tables is below 1.
float MissionRoom::CalcDefenceBoost(const _MissionPCInfo& target) {
    auto nLessPercent =
        IsMe(target.nPilotIdx) ? Link::_::mydata->GetEquipSlotMinUpgradeSubOption().nAntiDemageValue : 0;
    // A factor on the damage, smaller for better protection: 20 percent less with boosts of 1.25
    // and 1 gives 0.8 / 1.25 = 0.64, so 1000 become 640.
    return (1 - 0.01f * static_cast<float>(nLessPercent))
           / (ItemCalc_Origin::CalcSkillDefenceBoost(target) * ItemCalc_Origin::CalcItemDefenceBoost(target));
}

void MissionRoom::Hit2User(Blow& blow) {
    // The same m_bIsNoHit that fells monsters shields players: without a target nNowHP stays -1
    // and Hit reports nothing.
    auto target = m_bIsNoHit ? nullptr : GetPC(blow.hit.toKey->nPilotIdx());
    if (!target || target->isDie()) return;
    if (ItemCalc_VDL::CheckAvoid(target->dicEquipped)) {
        blow.bIsAvoid = true;
        blow.nPower = blow.nDirect = 0; // what is critical in it still hits
    }
    if (blow.nCritical > 0 && ItemCalc_VDL::CheckAntiCritical(target->dicEquipped)) blow.nCritical = 0;
    // Set anew, because the target may just have cancelled the critical part, or it was 0 from the
    // start.
    blow.bIsCritical = blow.nCritical > 0;
    // A blow of 100 with 20 direct and 50 critical makes 170; when avoided, the 50 are left.
    blow.nPower = Sum(Sum(blow.nPower, blow.nDirect), blow.nCritical);
    AddPVPRecord(blow); // before anybody falls: that makes the result, and the last blow belongs in it

    // Kept apart from nPower, which goes on to the report and the flame without the defence.
    auto nDamage = Times(CalcDefenceBoost(*target), blow.nPower);
    // Turns the whole blow into healing: of 400 after defence, 200 are given back and none are
    // lost. Setting nDamage to 0 keeps it out of the totals below, though the blow is still
    // counted.
    if (SkillEffectGet(target, IDX_SKILLINFO::DEMAGE_CONVERSION, true)) {
        if (auto heal = UserHeal(target, Times(0.5f, nDamage), Make<_MissionObjKey>(*target)))
            SendBroadcast_HealInfo({heal});
        nDamage = 0;
    } else {
        ApplyDemage(nDamage, target->nNowHP, target->nNowDef);
        if (target->isDie())
            OnUserDie(target, blow.attacker);
        else
            CheckSurvivalSkill(target);
        if (blow.attacker) {
            auto& nTotal = target->dicHitUserz[blow.attacker->nPilotIdx];
            nTotal = Sum(nTotal, nDamage);
        }
    }

    auto record = GetRecord(target->nPilotIdx);
    record->nTotalAttackedDmg = Sum(record->nTotalAttackedDmg, nDamage);
    ++record->nTotalAttackedCnt;
    record->nMaxHP = target->nMaxHP;
    record->nRemainHP = target->nNowHP;
    // Stands before the two lines that read the target's state, so that the report has whatever
    // this changes.
    CheckPotionAutoUse(*target);
    blow.nNowHP = target->nNowHP;
    blow.nNowDef = target->nNowDef;
}

// Mercenaries have no avoidance, no critical defence and no defence boost here; a shield is all
// that softens the blow.
void MissionRoom::Hit2Mercenary(Blow& blow) {
    AddPVPRecord(blow);
    blow.nNowHP = 0; // what can't be found is dead
    auto owner = GetPC(blow.hit.toKey->nPilotIdx());
    auto mercenary = owner ? owner->GetEquippedItem<_MercenaryItemInfo>(blow.hit.nToMercenaryPos) : nullptr;
    if (!mercenary || mercenary->isDie()) return;
    ApplyDemage(Sum(Sum(blow.nPower, blow.nDirect), blow.nCritical), mercenary->nNowHP, mercenary->nNowDef);
    if (mercenary->isDie()) OnMercenaryDie(owner, mercenary);
    blow.nNowHP = mercenary->nNowHP;
    blow.nNowDef = mercenary->nNowDef;
}

// In the arena the game shows who did how much.
void MissionRoom::AddPVPRecord(const Blow& blow) {
    if (!isVDLPVPBattle() || !blow.attacker) return;
    // A mercenary's blows are booked under its own position, all others of the pilot under
    // CHARACTER.
    auto nPos = blow.hit.IsMercenaryHit() ? blow.hit.nWeaponEquipPos : ITEM_EQUIPPOS::CHARACTER;
    // The key names the pilot for mercenaries too, so a blow on the own player's mercenary counts
    // as the enemy's.
    if (IsMe(blow.hit.toKey->nPilotIdx()))
        m_currendPVPRecord->AddEnemyAtk(nPos, blow.nPower);
    else
        m_currendPVPRecord->AddMyAtk(nPos, blow.nPower);
}

// -- What follows from a blow

// Skills that start by themselves when there is little life left.
void MissionRoom::CheckSurvivalSkill(const Pilot& pilot) {
    using enum IDX_SKILLINFO;
    if (pilot->fNowHpRatio() >= 0.3f) return;
    // Starts at most one skill per call. The list is in order of preference, and the first one
    // equipped ends the search, even if no level is found for it. Nothing starts while any skill
    // of the second group is awake.
    auto wake = [&](std::initializer_list<IDX_SKILLINFO> skills, auto... unlessOneIsAwake) {
        if ((SkillEffectGet(pilot, unlessOneIsAwake, true) || ...)) return;
        for (auto skill : skills)
            if (auto item = pilot->isSkillEquipped(Int(skill))) {
                if (auto* level = GetSkillInfo(item->nInfoIdx, item->nUpgrade))
                    SkillEffectAdd(pilot, pilot->nPilotIdx, skill, level->fApplyValue0, level->nPeriodTimeSec);
                return;
            }
    };
    // Both are named as blockers, so one kind of first aid keeps the other from starting.
    wake({FIRST_AID, FLEET_FIRST_AID}, FIRST_AID, FLEET_FIRST_AID);
    wake({WARDEN}, WARDEN);
    wake({WRATH, FLEET_WRATH}, WRATH); // the wrath of a fleet lasts as long as the blows do
}

// Effects of the one who struck that harm another player for a time.
void MissionRoom::HitStates(const Blow& blow) {
    using Skill = IDX_SKILLINFO;
    auto& attacker = blow.attacker;
    auto own = [&](Skill skill) { return SkillEffectGet(attacker, skill, true); };
    // Looked up before the target, because the effect is used up at the end even when no player
    // was hit.
    auto missile = blow.hit.nWeaponEquipPos == ITEM_EQUIPPOS::WEAPON_MISSILE ? own(Skill::DERANGE_SHOT) : nullptr;

    auto target = blow.hit.toKey->bIsPilot() && !blow.hit.bIsToMercenary && !blow.hit.IsGroundBump()
                      ? GetPC(blow.hit.toKey->nPilotIdx())
                      : nullptr;
    if (target) {
        auto add = [&](Skill state, float fValue, float fSec) {
            SkillEffectAdd(target, attacker->nPilotIdx, state, fValue, Trunc(fSec));
        };
        // In these states the 1 just marks them as on; the value of the attacker's effect is the
        // number of seconds.
        if (missile) add(Skill::STATE_NOBOOST, 1, missile->fValue);
        if (auto effect = own(Skill::SHOOTER)) add(Skill::STATE_NOBACKGUN, 1, effect->fValue);
        if (auto effect = own(Skill::ELECTRONIC_INTERFERENCE)) add(Skill::STATE_INTERFERENCE, 1, effect->fValue);
        auto flame = own(Skill::FLAME);
        if (!flame) flame = own(Skill::FLEET_FLAME);
        if (flame) {
            // The strength comes from the running effect, but the duration from the attacker's own
            // equipped skill. Someone who merely shares a fleet's flame without either skill sets
            // nobody on fire.
            auto skill = attacker->isSkillEquipped(Int(Skill::FLAME));
            if (!skill) skill = attacker->isSkillEquipped(Int(Skill::FLEET_FLAME));
            if (auto* level = skill ? GetSkillInfo(skill->nInfoIdx, skill->nUpgrade) : nullptr)
                add(Skill::STATE_FLAME, flame->fValue, level->fApplyValue1);
        }
        float fDmg;
        int32_t nSec, nPercent;
        // A second source of flame, independent of the skill. Its damage is a share of the blow:
        // 0.1 of 500 makes 50 for nSec seconds.
        if (ItemCalc_Origin::TryCalcItemSubOptFlame(attacker->dicEquipped, fDmg, nSec, nPercent)
            && Dice::Battle().Roll(0, 100) < nPercent)
            add(Skill::STATE_FLAME, fDmg * static_cast<float>(blow.nPower), static_cast<float>(nSec));
        if (auto effect = own(Skill::TARGETING)) add(Skill::STATE_SKULLMARK, 1, effect->fValue);
    }
    if (missile) SkillEffectDel(attacker, Skill::DERANGE_SHOT, true); // one missile uses it up
}

// Makes the entry on a pilot's first blow, so callers need to check for null only because of dead
// monsters.
Ptr<_AggroData> MissionRoom::GetAggroData(_MissionMakeObj& monster, int64_t nThePilotIdx) {
    if (!monster.IsAlive()) return nullptr;
    auto& data = monster.dicAggroData[nThePilotIdx];
    if (!data) {
        data = Make<_AggroData>();
        data->nPilotIdx = nThePilotIdx;
    }
    return data;
}

// Some things mend others when they are hit, or die, or all the time.
void MissionRoom::HPChangeTrigger(const _MissionWaveInfo& step, const Monster& hit) {
    if (step.fHPChange <= 0) return;
    List<Ptr<_HealInfo>> heals;
    for (auto nGroup : InfozLib::InfozMgr::TryStingToIntList(step.szHPChangeTargetGroup)) {
        auto group = GetWaveObjInfoByGroupIdx(nGroup);
        if (!group) continue;
        for (auto& [key, monster] : group->MakeObjz) {
            // Below 1 it is a share of each monster's full hit points, from 1 on a fixed number:
            // 0.25 of 2000 heals 500, while 30 heals 30.
            auto nHeal = step.fHPChange < 1 ? Times(step.fHPChange, monster->nMaxHP) : Trunc(step.fHPChange);
            if (auto heal = NpcHeal(monster, nHeal, hit)) heals.push_back(heal);
        }
    }
    SendBroadcast_HealInfo(heals);
}
}
