/*
 * Plays the fight of the hero, his companions and the monsters frame by frame and reports the
 * hits. Hear keeps messages until the next Frame, which applies them before anybody moves. Units
 * that are near enough don't hit at once: attacks and skills put strikes with a time and a place
 * into m_strikes. When one is due, Land compares its place with where the units stand by then and
 * gathers hits, which Frame sends together. All times are reckoned from m_nNow, so Frame sets it
 * first.
 */
#include "fight.h"
#include "core/dice.h"
#include "core/text.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "service/request.h"
#include "state/user_data.h"
#include "tables/animations.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "tables/skills.h"

using namespace InfozLib;
using Pos = ITEM_EQUIPPOS;

namespace headless {

// How the units of the screen fight. Lengths are those of the maps, times milliseconds.
static constexpr float kWalk = 0.7f, kRun = 1.5f, kFar = 25;       // a frame's way; they run when somebody is far
static constexpr float kNear = 7, kMercenaryNear = 6.5f;           // near enough to attack
static constexpr float kSight = 27, kLeash = 10;                   // of monsters, of companions
// More than kNear, so a blow begun at a distance just under 7 still lands if its target has moved
// up to 1.5 away meanwhile.
static constexpr float kReach = 8.5f, kBossReach = 10;             // of a blow, up to the middle of whom it hits
static constexpr float kFireballReach = 7, kSkillReach = 35;       // round the target
static constexpr int64_t kCadence = 1100, kMercenaryCadence = 800; // between two attacks
static constexpr int64_t kFireballFlight = 800, kGuardianGauge = 30'000;
static constexpr int64_t kPause = 2500, kLongPause = 4000; // for a gesture; for a long one, or coming back

// Where waves come from: once round the clearing, and the boss near its middle.
static std::complex<float> PathPlace(int32_t nPath) {
    // Six steps of 1.05 radians make 6.3, about a full turn, so paths 1 to 6 lie evenly on the
    // circle.
    return nPath < 1 || nPath > 6 ? std::complex<float>(3, 3) : std::polar(12.5f, 1.05f * static_cast<float>(nPath));
}
static float Distance(const std::complex<float>& a, const std::complex<float>& b) {
    return std::sqrt(std::norm(a - b)); // std::abs minds numbers that no map has, and takes longer
}
// For mercenary positions alone: the result is used as an index unchecked, and a position before
// MERCENARY1 would wrap round to a huge one.
static size_t Slot(Pos mercenary) { return static_cast<size_t>(Int(mercenary) - Int(Pos::MERCENARY1)); }

// -- What happens around

void Fight::Hear(const Ptr<BasePacket>& msg) {
    // What is not listed here is dropped. A type added here needs its own branch in Apply as well,
    // or it falls into the last one there and makes the hero pause.
    switch (msg->CMD()) {
    case SM_K7_Msg_MissionRespawn::_CMD:
    case SM_VD_Msg_NpcDie::_CMD:
    case SM_VD_Msg_BattleStageChange::_CMD:
    case SM_VD_Msg_PlayerPositionChange::_CMD:
    case SM_VD_Msg_MercenaryRespawn::_CMD:
    case SM_VD_Msg_LevelUp::_CMD:
    case SM_VD_Msg_BattleStageBossClear::_CMD:
    case SM_VD_Req_DungeonResult::_CMD: m_heard.push_back(msg);
    }
}

// Pauses and gauges end at a full second.
int64_t Fight::After(int64_t nMilliSec) const { return (m_nNow + nMilliSec + 999) / 1000 * 1000; }

// Beside the hero at 5, -5, 10 and -10, so he must have his new place before this is called.
void Fight::PlaceMercenaries() {
    float fAside = 5;
    for (auto& mercenary : m_mercenaries) {
        mercenary.at = m_hero.at + fAside;
        fAside = fAside > 0 ? -fAside : 10;
    }
}

void Fight::Apply(const BasePacket& packet) {
    if (auto* came = As<SM_K7_Msg_MissionRespawn>(&packet)) {
        float fTurn = 0; // they stand round the first one
        for (auto& monster : came->NPCInfoz) {
            auto at = PathPlace(monster->nPathIdx);
            // The first stands on the place of its path, the next ones 3.2 away from theirs, a
            // quarter turn further each time.
            m_monsters.push_back({{fTurn > 0 ? at + std::polar(3.2f, fTurn) : at}, monster});
            fTurn += 1.57f;
        }
    } else if (auto* gone = As<SM_VD_Msg_NpcDie>(&packet)) {
        // Keys are compared by what they contain, not by their pointers.
        std::erase_if(m_monsters, [&](auto& monster) {
            return std::ranges::any_of(gone->dieNpcz, [&](auto& key) { return *key == *monster.key; });
        });
    } else if (As<SM_VD_Msg_BattleStageChange>(&packet)) {
        m_monsters.clear();
        // Strikes keep places of the stage that is left; they would hit whoever comes to stand
        // there in the new one.
        m_strikes.clear();
    } else if (As<SM_VD_Msg_PlayerPositionChange>(&packet)) {
        m_hero.at = {-3, -9};
        m_hero.nPauseEnd = After(kPause);
        // A companion who is still coming back keeps his longer pause.
        for (auto& mercenary : m_mercenaries) mercenary.nPauseEnd = std::max(mercenary.nPauseEnd, m_hero.nPauseEnd);
        PlaceMercenaries();
    } else if (auto* back = As<SM_VD_Msg_MercenaryRespawn>(&packet)) {
        for (auto& mercenary : back->mercenaryz)
            m_mercenaries[Slot(mercenary->nEquipPos)].nPauseEnd = After(kLongPause);
        PlaceMercenaries();
    } else { // something to be proud of
        m_hero.nPauseEnd = std::max(m_hero.nPauseEnd, After(As<SM_VD_Msg_LevelUp>(&packet) ? kLongPause : kPause));
    }
}

void Fight::Frame(int64_t nNow) {
    m_nNow = nNow;
    for (auto& msg : std::exchange(m_heard, {})) Apply(*msg);

    auto& me = *my.missionpcinfo;
    // The key is kept while the hero stays the same, as Attack recognizes him by this very
    // pointer.
    if (!m_me || m_me->nObjKey != me.nPilotIdx) m_me = Make<_MissionObjKey>(me);
    // Points into m_monsters, so it has to be found anew after the messages, which may have added
    // or removed monsters.
    m_pTarget = Nearest(m_hero.at);
    if (m_pTarget && !me.isDie() && nNow >= m_hero.nPauseEnd) MoveHero();
    for (auto& [pos, mercenary] : me.dicEquipped->dicEquippedMercenary)
        if (auto& unit = m_mercenaries[Slot(pos)]; !mercenary->isDie() && nNow >= unit.nPauseEnd)
            MoveMercenary(unit, pos, mercenary->nInfoIdx);
    // Monsters stand still while the hero is down, but companions go on, and strikes already begun
    // still land.
    if (!me.isDie())
        for (auto& monster : m_monsters) MoveMonster(monster);

    // Land adds to m_hits and leaves m_strikes alone, so the loop may run over it. The same test
    // then removes exactly those that have landed.
    for (auto& strike : m_strikes)
        if (nNow >= strike.nTime) Land(strike);
    std::erase_if(m_strikes, [&](auto& strike) { return nNow >= strike.nTime; });
    if (!m_hits.empty()) req.ReqHit(my.lastest_mission_id, std::exchange(m_hits, {}));
}

// -- Moving and attacking

// True: near enough already.
static bool Approach(std::complex<float>& at, const std::complex<float>& to, float fNear) {
    // From 7.0 with fNear 7 a step of 0.7 leads to 6.3, and the next call answers true. As fNear
    // is above 0, the division never meets a distance of 0.
    auto fWay = Distance(at, to);
    if (fWay < fNear) return true;
    at += (to - at) * ((fWay >= kFar ? kRun : kWalk) / fWay);
    return false;
}

// The monster given as last is passed over while another one lives, and is the answer if there is
// none.
const Fight::Monster* Fight::Nearest(const Place& at, const Monster* last) const {
    const Monster* nearest = nullptr;
    for (auto& monster : m_monsters)
        if (&monster != last && monster.key->IsAlive()
            && (!nearest || std::norm(monster.at - at) < std::norm(nearest->at - at)))
            nearest = &monster;
    return nearest ? nearest : last;
}

// Asking takes the turn: a yes at 10000 with a cadence of 1100 blocks the unit until 11100. So ask
// last, when the unit is near enough.
bool Fight::MayAttack(Unit& unit, int64_t nCadence) const {
    if (m_nNow < unit.nNextAttack) return false;
    unit.nNextAttack = m_nNow + nCadence;
    return true;
}

// The moments of an animation: "0.3,0.6".
static std::vector<int64_t> Moments(std::string_view szTimes) {
    std::vector<int64_t> all;
    for (auto& part : Split(szTimes, ','))
        if (auto fSec = ParseNumber<float>(part)) all.push_back(std::lround(*fSec * 1000));
    return all;
}

// One of three animations. What it would bring after the next attack has begun never comes.
void Fight::Attack(const Ptr<_MissionObjKey>& from, ITEM_EQUIPPOS nWith, int32_t nTheUnitIdx, const Place& at,
                   float fReach) {
    static constexpr std::pair<Text AnimInfo::*, Text AnimInfo::*> kClips[] = {
        {&AnimInfo::szTime_Attack01, &AnimInfo::szTime_Attack_FX01},
        {&AnimInfo::szTime_Attack02, &AnimInfo::szTime_Attack_FX02},
        {&AnimInfo::szTime_Attack03, &AnimInfo::szTime_Attack_FX03}};
    auto* unit = Infoz<AnimInfo>(nTheUnitIdx);
    if (!unit) return;
    auto& [szBlows, szFireballs] = kClips[Dice::Show().Roll(0, 2)];
    for (auto nMoment : Moments(unit->*szBlows))
        if (nMoment < kCadence) m_strikes.push_back({m_nNow + nMoment, from, nWith, at, fReach});
    // Companions attack with m_me too, so the position tells them from the hero. A fireball flies
    // to where the target stood when the attack began: with a moment of 400 it lands 1200 after
    // that.
    if (from == m_me && nWith == Pos::WEAPON_MISSILE)
        for (auto nMoment : Moments(unit->*szFireballs))
            if (nMoment < kCadence)
                m_strikes.push_back({m_nNow + nMoment + kFireballFlight, from, nWith, m_pTarget->at, kFireballReach});
}

void Fight::MoveHero() {
    // The guardian comes on top of the turn, while a skill takes the place of the plain attack.
    if (!Approach(m_hero.at, m_pTarget->at, kNear) || !MayAttack(m_hero, kCadence)) return;
    UseGuardian();
    if (!UseSkill()) Attack(m_me, Pos::WEAPON_MISSILE, my.missionpcinfo->nAirplaneInfoIdx, m_hero.at, kReach);
}

// They leave the hero's target to the hero, if there is another.
void Fight::MoveMercenary(Unit& mercenary, ITEM_EQUIPPOS nPos, int32_t nTheInfoIdx) {
    auto* info = Infoz<MercenaryInfo>(nTheInfoIdx);
    // The way back to the hero comes first. If a step towards a monster leads 10 or more away from
    // him, the next one goes back.
    if (!info || !Approach(mercenary.at, m_hero.at, kLeash)) return;
    auto* target = Nearest(mercenary.at, m_pTarget);
    if (target && Approach(mercenary.at, target->at, kMercenaryNear) && MayAttack(mercenary, kMercenaryCadence))
        Attack(m_me, nPos, info->nAirplaneInfoIdx, mercenary.at, kReach);
}

void Fight::MoveMonster(Monster& monster) {
    auto& key = *monster.key;
    if (!key.IsAlive() || Distance(monster.at, m_hero.at) > kSight) return;
    if (Approach(monster.at, m_hero.at, kNear) && MayAttack(monster, kCadence))
        Attack(monster.key, Pos::WEAPON_GUN, key.nObjectIdx, monster.at, key.IsBoss() ? kBossReach : kReach);
}

// -- Skills

void Fight::StartSkill(ITEM_EQUIPPOS nPos, int32_t nTheSkillInfoIdx) {
    auto* skill = Infoz<SkillInfo>(nTheSkillInfoIdx);
    auto nTime = m_nNow;
    // "0.5,0.3" strikes after 500 and 800, whereas Attack counts all its moments from the start.
    // An unknown skill brings no strikes, but its gauge starts again all the same.
    for (auto nMoment : skill ? Moments(skill->szTime_Attack01) : std::vector<int64_t>()) // each counts from the last
        m_strikes.push_back({nTime += nMoment, m_me, nPos, m_pTarget->at, kSkillReach});
}

void Fight::UseGuardian() {
    static constexpr int32_t kEffect = 113; // that all guardians share
    // The gauge stays as it is here, so the next attack tries again.
    if (m_nNow < m_nGuardianFull || my.GetVDLGuardianAutoRemainSec() < 1 || !my.pcinfo->equippedGuardian()) return;
    StartSkill(Pos::GUARDIAN, kEffect);
    m_nGuardianFull = After(kGuardianGauge);
}

bool Fight::UseSkill() {
    for (size_t i = 0; i < m_gauges.size(); ++i) {
        auto& gauge = m_gauges[i];
        auto nPos = Pos(Int(Pos::SKILL1) + static_cast<int32_t>(i));
        auto skill = my.GetEquippedSkill(nPos);
        auto restart = [&] { gauge = {skill.nInfoIdx(), After(int64_t{1000} * skill.nCoolTimeSec())}; };
        if (!skill) continue;
        // A skill new to its slot has to wait for a full gauge first: with 10 seconds, seen at
        // 5200, it is ready at 16000.
        if (gauge.nSkillInfoIdx != skill.nInfoIdx()) restart();
        if (m_nNow < gauge.nFull) continue;
        StartSkill(nPos, skill.nInfoIdx());
        restart();
        m_hero.nPauseEnd = After(kPause);
        // One skill a turn, and the lower slot goes first; the others keep their full gauges for
        // later turns.
        return true;
    }
    return false;
}

// -- Blows

void Fight::Land(const Strike& strike) {
    auto hit = [&](const Ptr<_MissionObjKey>& to, ITEM_EQUIPPOS nToMercenary = Pos::UNKNOWN) {
        auto info = Make<_HitInfo>();
        info->fromKey = strike.from;
        info->toKey = to;
        info->nWeaponEquipPos = strike.nWith;
        info->nDistance = 100;
        info->fromAltitude = info->toAltitude = ALTITUDE::MIDDLE;
        info->bIsCritical = true;
        // A hit on a companion carries the hero's key, and the position tells who is meant.
        info->bIsToMercenary = nToMercenary != Pos::UNKNOWN;
        info->nToMercenaryPos = nToMercenary;
        m_hits.push_back(info);
    };
    auto isNear = [&](const Unit& unit) { return Distance(unit.at, strike.at) <= strike.fReach; };
    // This must come before the cast below, which checks nothing: m_me is a plain key, without the
    // state of a monster.
    if (!strike.from->bIsNpc) {
        for (auto& monster : m_monsters)
            if (monster.key->IsAlive() && isNear(monster)) hit(monster.key);
        return;
    }
    // A monster that has died since it began its attack hits nobody.
    if (!static_cast<const _MissionMakeObj&>(*strike.from).IsAlive()) return;
    auto& me = *my.missionpcinfo;
    if (!me.isDie() && isNear(m_hero)) hit(m_me);
    for (auto& [pos, mercenary] : me.dicEquipped->dicEquippedMercenary)
        if (!mercenary->isDie() && isNear(m_mercenaries[Slot(pos)])) hit(m_me, pos);
}
}
