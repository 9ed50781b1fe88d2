/*
 * Fires the weapons of a unit and keeps their magazines and timers, led by one table of kinds.
 * Mount finds the row, adds the launcher to the unit and calls SetAttacker, which loads it and
 * makes it ready; before that, Update does nothing. Attack spends a shot and calls Firing_Main,
 * from which Launch takes a projectile, points it and fires it for the attacker. Update reloads
 * and counts the timers down. The rear gun goes around Attack and the magazine and runs on timers
 * of its own, while bomb patterns go on as routines after the shot that began them.
 */
#include "launchers.h"
#include "app/k7dazi_mgr.h"
#include "app/sound_mgr.h"
#include "battle/skills/skill_base.h"
#include "battle/units/effects.h"
#include "battle/units/unit_main_player.h"
#include "core/dice.h"
#include "core/numbers.h"
#include "geometry.h"
#include "projectiles.h"
#include "tables/airplanes.h"
#include "tables/enums.h"

namespace KVR7 {

// One row of the table. The function pointers hide the concrete component types, so that
// Launcher_Base can add a launcher or a projectile which it knows only by its row.
struct Launcher_Base::Kind {
    enum Aim { AtTarget, Ahead, Upwards };
    ITEM_EQUIPPOS nPos;
    // Points at the flag in the airplane's row that says whether it carries this weapon; Mount
    // reads it.
    bool AirplaneInfo::*bIsCarried;
    Launcher_Base& (*addLauncher)(GameObject&);
    WeaponKind nProjectile;
    WeaponBase& (*addProjectile)(GameObject&); // null: it fires nothing
    Aim nAim;
    float fPilotsSpread, fSpread; // how far it may miss on each axis: another player's; anybody else's
    float fMagazineFactor;        // it reloads up to so many times what it began with
    bool m_bEnableOverHeat;
    int32_t nPrepared;

    template <class T> static Launcher_Base& L(GameObject& object) { return GetOrAdd<T>(object); }
    template <class T> static WeaponBase& P(GameObject& object) { return GetOrAdd<T>(object); }
};

// The array is static because launchers hold a reference to their row for as long as they live.
std::span<const Launcher_Base::Kind> Launcher_Base::Kinds() {
    using enum ITEM_EQUIPPOS;
    using enum Kind::Aim;
    using A = AirplaneInfo;
    using K = Kind;
    using W = WeaponKind;
    // clang-format off
    static constexpr Kind kAll[] = {
        {WEAPON_GUN,      &A::bIsGun,      K::L<Launcher_Gun>,     W::Bullet,        K::P<Bullet>,        AtTarget, 0.3f, 2, 1,    true,  50},
        {WEAPON_BOMB,     &A::bIsBomb,     K::L<Launcher_Bomb>,    W::Bomb,          K::P<Bomb>,          Ahead,    0,    0, 1.5f, false, 5},
        {WEAPON_CANNON,   &A::bIsCannon,   K::L<Launcher_Cannon>,  W::Cannon,        K::P<Cannon>,        AtTarget, 0.5f, 2, 1,    false, 15},
        {WEAPON_MISSILE,  &A::bIsMissile,  K::L<Launcher_Missile>, W::None,          nullptr,             Ahead,    0,    0, 1.5f, false, 0},
        {WEAPON_ROCKET,   &A::bIsRocket,   K::L<Launcher_Rocket>,  W::None,          nullptr,             Ahead,    0,    0, 1.5f, false, 0},
        {WEAPON_BACKGUN1, &A::bIsBackGun1, K::L<Launcher_Backgun>, W::BackgunBullet, K::P<BackgunBullet>, AtTarget, 2,    4, 1,    true,  50},
        {WEAPON_AIRMINE,  &A::bIsAirMine,  K::L<Launcher_Airmine>, W::Airmine,       K::P<Airmine>,       Upwards,  0,    0, 1,    false, 5},
        {WEAPON_TORPEDO,  &A::bIsTorpedo,  K::L<Launcher_Torpedo>, W::Torpedo,       K::P<Torpedo>,       Ahead,    0,    0, 1,    false, 5}};
    // clang-format on
    return kAll;
}

// The position must have a row, since the result of the search is dereferenced unchecked.
// WEAPON_BACKGUN2 and WEAPON_HEAVYCANNON, for instance, have none; GetPositions lists those that
// do.
const Launcher_Base::Kind& Launcher_Base::KindOf(ITEM_EQUIPPOS nThePos) {
    return *std::ranges::find(Kinds(), nThePos, &Kind::nPos);
}

// -- Getting ready

Launcher_Base::Launcher_Base(ITEM_EQUIPPOS nThePos) : m_kind(KindOf(nThePos)) {}
ITEM_EQUIPPOS Launcher_Base::m_nEquipPos() const { return m_kind.nPos; }

std::vector<ITEM_EQUIPPOS> Launcher_Base::GetPositions() {
    std::vector<ITEM_EQUIPPOS> all;
    for (auto& kind : Kinds()) all.push_back(kind.nPos);
    return all;
}

Launcher_Base* Launcher_Base::Mount(Unit_Base& unit, ITEM_EQUIPPOS nThePos) {
    auto& kind = KindOf(nThePos);
    auto* pRow = unit.m_pAirplaneInfo();
    // A unit without a row is treated like one without the weapon, and nothing is added to it.
    if (!pRow || !(pRow->*kind.bIsCarried)) return nullptr;
    auto& launcher = kind.addLauncher(unit.GetGameObject());
    unit.m_dicWeaponLauncherz[nThePos] = &launcher;
    launcher.SetAttacker(&unit);
    return &launcher;
}

// Null only takes the attacker away and leaves the rest as it was, even m_bIsReady; so Attack and
// Launch test the attacker themselves.
void Launcher_Base::SetAttacker(Unit_Base* pTheAttaker) {
    m_pAttacker = pTheAttaker;
    if (!m_pAttacker) return;
    // It starts with what the unit gives, which may be less than it can reload to: 4 bombs at a
    // factor of 1.5 start as 4 and grow to 6.
    _nMagazineMax = _nMagazineCnt = m_pAttacker->GetWeaponMagazine(m_kind.nPos);
    m_fInterval = 0;
    m_fIntervalTime = m_pAttacker->GetWeaponInterval(m_kind.nPos);
    m_fCoolingTime = m_fCooling = m_pAttacker->GetWeaponCooling(m_kind.nPos);
    // Muzzles have to be added after this call, or they are lost.
    m_lstMuzzlez.clear();
    m_bIsReady = true;
}

void Launcher_Base::Firing_Main_4Init() {
    std::vector<WeaponBase*> prepared; // all at once, or the pool would hand out the same one again
    for (int32_t i = 0; i < m_kind.nPrepared; ++i)
        if (auto* pProjectile = TakeProjectile(false)) prepared.push_back(pProjectile);
    for (auto* pProjectile : prepared) DespawnEffect(pProjectile->transform());
}

// -- The magazine

int32_t Launcher_Base::m_nMagazineMax() const { return Trunc(float(_nMagazineMax) * m_kind.fMagazineFactor); }

// Measured against the reloadable maximum, so a launcher that starts with 4 of 6 already shows
// 0.33. A maximum of 0 would divide by zero and counts as no heat.
float Launcher_Base::m_fHeating() const {
    return m_nMagazineMax() == 0 ? 0 : 1 - float(_nMagazineCnt) / float(m_nMagazineMax());
}

void Launcher_Base::Update() {
    if (!m_bIsReady) return;
    ReLoad();
    // A shot sets this to 2. The second Update without another shot brings it to 0, and the
    // closing sound is played once.
    if (m_nAttackAgain > 0 && --m_nAttackAgain == 0) FinishAttackSound();
    if (m_fSoundDelay > 0) m_fSoundDelay -= dt();
    if (m_fInterval > 0) m_fInterval -= dt();
}

void Launcher_Base::ReLoad() {
    // The timer runs only while something is missing. One shot at most comes back in a frame, and
    // time beyond the reload is not carried over.
    if (_nMagazineCnt < m_nMagazineMax() && (m_fCooling -= dt()) <= 0) {
        m_fCooling = m_fCoolingTime;
        ++_nMagazineCnt;
    }
    // Overheating ends here and not at the first reloaded shot: 50 shots at 0.1 seconds each keep
    // the weapon locked for about 5 seconds.
    if (_nMagazineCnt < m_nMagazineMax()) return;
    _nMagazineCnt = m_nMagazineMax();
    m_bIsOverHeat = false;
}

// Reads the attacker without a test, so Attack has to check it first. Outside the intro only the
// hero rolls for a free shot.
bool Launcher_Base::IsShotFree() const {
    return K7DAziMgr::bIsIntro()
           || (m_pAttacker->bIsMainPlayer() && Unit_MainPlayer::RollSubOpt(IDX_ITEMSUBOPT::WEAPON_COOLDOWN));
}

// -- Firing

void Launcher_Base::Attack() {
    if (!m_pAttacker || !m_bIsCanAttack()) return;
    // A free shot leaves the count alone and so cannot overheat the weapon. The last paid shot
    // takes the count from 1 to 0 and is still fired; the lock holds from the next one.
    if (!IsShotFree() && --_nMagazineCnt < 1 && m_kind.m_bEnableOverHeat) m_bIsOverHeat = true;
    m_nAttackAgain = 2;
    m_fInterval = m_fIntervalTime;
    if (m_pAttacker->bIsMainPlayer()) m_fInterval *= Unit_MainPlayer::GetSubOptValue(IDX_ITEMSUBOPT::RELOAD_BUFF);
    Firing_Main(-1);
}

// Each call moves on to the next muzzle: three of them are used as 0, 1, 2, 0. An entry that has
// become null gives way to the launcher's own place.
Transform& Launcher_Base::GetLaunchLocation() {
    Transform* pMuzzle = m_lstMuzzlez.empty() ? nullptr : m_lstMuzzlez[m_nMuzzleIdx++ % m_lstMuzzlez.size()].get();
    return pMuzzle ? *pMuzzle : GetTransform();
}

// Each axis is rolled by itself: a spread of 0.3 puts the shot somewhere in a cube 0.6 wide around
// the point. An attacker without a mission key does not scatter.
vec3 Launcher_Base::Scattered(vec3 point) const {
    if (!m_pAttacker || !m_pAttacker->m_pMissionObjKey()) return point;
    const float fSpread = m_pAttacker->bIsPilot() ? m_kind.fPilotsSpread : m_kind.fSpread;
    for (int i = 0; i < 3; ++i) point[i] += Dice::Battle().RollFloat(-fSpread, fSpread);
    return point;
}

// Null if the kind has no projectile or none could be spawned, and callers must expect both.
WeaponBase* Launcher_Base::TakeProjectile(bool bThePlayer) const {
    auto* pObject =
        m_kind.addProjectile ? SceneMgr_InGame::SpawnWeaponItem(m_kind.nProjectile, bThePlayer, 0) : nullptr;
    return pObject ? &m_kind.addProjectile(pObject->GetGameObject()) : nullptr;
}

bool Launcher_Base::Launch(int32_t nTheSkillInfoIdx) {
    const vec3 at = m_kind.nAim == Kind::AtTarget ? Scattered(m_vTargetPos)
                                                  : position() + (m_kind.nAim == Kind::Ahead ? forward() : up());
    return Launch(GetLaunchLocation().Position(), at, nTheSkillInfoIdx);
}

// Other players' shots have a look of their own; of mines, the hero's have.
bool Launcher_Base::Launch(vec3 from, vec3 at, int32_t nTheSkillInfoIdx) {
    if (!m_pAttacker) return false;
    const bool bIsMine = m_kind.nProjectile == WeaponKind::Airmine;
    auto* pProjectile = TakeProjectile(bIsMine ? m_pAttacker->bIsMainPlayer() : m_pAttacker->bIsPilot());
    if (!pProjectile) return false;
    // Place, direction and skill are set before Fire, so that the projectile does not start with
    // what an earlier shot left in it.
    pProjectile->position(from);
    pProjectile->GetTransform().LookAt(at);
    pProjectile->m_nSkillInfoIdx = nTheSkillInfoIdx;
    pProjectile->Fire(m_pAttacker);
    return true;
}

// -- The gun

void Launcher_Gun::Firing_Main(int32_t nTheSkillInfoIdx) {
    // The shot comes first and the sound is optional: at ten shots a second about one in five is
    // heard. Without a projectile there is no sound either.
    if (!Launch(nTheSkillInfoIdx) || m_fSoundDelay > 0) return;
    m_fSoundDelay = 0.5f;
    if (m_pAttacker->bIsMainPlayer())
        Play(m_bAttackAgain() ? "VULCAN-EDIT-Loof" : "VULCAN-EDIT");
    else
        Play(Format("gunhit_hard{0}", Dice::Show().Roll(1, 6)));
}

void Launcher_Gun::Play(const std::string& szSound) {
    if (auto* pSounds = SoundMgr::Instance())
        SoundMgr::PlaySoundEffect(szSound, transform(), pSounds->SoundEffectVolume);
}

// -- The rear gun

Launcher_Backgun::Drill Launcher_Backgun::GetDrill() const {
    // In the order of Drill's fields. The computer's gunners see 20 far within about 18 degrees of
    // the muzzle's line (cosine 0.95), players' 35 far within about 26 (0.9).
    return m_pAttacker->bIsNpc() ? Drill{20, 0.95f, 1.5f, 0.2f, 5} : Drill{35, 0.9f, 2, 0.15f, 3};
}

// The base Update is not called, so neither reloading nor the firing interval runs here. Muzzles
// arrive after mounting; when their number changes, all gunners start afresh.
void Launcher_Backgun::Update() {
    if (!m_bIsReady || !m_pAttacker) return;
    if (m_lstGunnerz.size() != m_lstMuzzlez.size()) m_lstGunnerz.assign(m_lstMuzzlez.size(), Gunner());
    for (size_t i = 0; i < m_lstMuzzlez.size(); ++i)
        if (m_lstMuzzlez[i]) CheckAttack(*m_lstMuzzlez[i], m_lstGunnerz[i]);
}

// The timers tell the state: a burst while fTime runs, then a rest while fCoolTime runs, and with
// both spent the search for a target. Assigning a whole Gunner clears the other fields, so a rest
// forgets the target, and a burst starts with an interval of 0 and fires at once.
void Launcher_Backgun::CheckAttack(const Transform& muzzle, Gunner& gunner) {
    if (gunner.fTime > 0) {
        if ((gunner.fTime -= dt()) > 0) return Firing(muzzle, gunner);
        gunner = {.fCoolTime = GetDrill().m_fAttackCoolTime};
    } else if (gunner.fCoolTime > 0) {
        gunner.fCoolTime -= dt();
    } else if (auto* pTarget = FindTarget(muzzle)) {
        gunner = {.pTarget = pTarget, .fTime = GetDrill().m_fAttackTime};
        Firing(muzzle, gunner);
    }
}

Transform* Launcher_Backgun::FindTarget(const Transform& muzzle) {
    const auto drill = GetDrill();
    // Room for every collider there is, so that the search cannot run out of space; the second
    // resize cuts the list to those found.
    m_pColliderz.resize(GetWorld().All<Collider>().size());
    // The sphere's centre lies one range ahead, so it begins at the muzzle and ends at twice the
    // range: 40 ahead for a range of 20.
    m_pColliderz.resize(OverlapSphere(GetWorld(), muzzle.Position() + muzzle.Forward() * drill.m_fDetectRange,
                                      drill.m_fDetectRange, m_pColliderz, m_pAttacker->nTargetLayer()));
    for (auto& pCollider : m_pColliderz) {
        auto& target = pCollider->GetTransform();
        // The first collider inside the cone is taken, not the nearest.
        if (glm::dot(Normalized(target.Position() - muzzle.Position()), muzzle.Forward()) >= drill.m_fAttackAngle)
            return &target;
    }
    return nullptr;
}

void Launcher_Backgun::Firing(const Transform& muzzle, Gunner& gunner) {
    if ((gunner.fInterval -= dt()) >= 0) return;
    gunner.fInterval = GetDrill().m_fAttackInterval;
    const vec3 from = muzzle.Position();
    // The target may vanish during a burst; the gunner then fires straight ahead until its time is
    // up.
    const vec3 way = gunner.pTarget ? Normalized(gunner.pTarget->Position() - from) : muzzle.Forward();
    // Scattering a point 10 away makes the error an angle that does not depend on the target's
    // distance: a spread of 4 is up to about 22 degrees on one axis.
    Launch(from, Scattered(from + way * 10.f), -1);
}

// -- Bombs

// Which patterns have begun, the hero's skills remember: a new launcher goes on where the last one was.
void Launcher_Bomb::Firing_Main(int32_t) {
    using enum IDX_SKILLINFO;
    // The count in Firing_Skill climbs from 0 and does not meet -1, so such a pattern goes on
    // until its routine is stopped.
    constexpr int32_t kEndless = -1;
    const struct {
        int32_t nMark;
        IDX_SKILLINFO nSkill;
        int32_t nBombs;
        float fPause;
    } patterns[] = {{1024, CARPET_BOMBING, kEndless, m_fIntervalTime * 0.5f},
                    {2048, INTENSIVE_BOMBING, 5, 0.2f},
                    {4096, DIVE_BOMBING, 0, 0},
                    {8192, EXTENDED_BOMBING, 2, 0.3f}};
    // Takes the first pattern whose mark is not yet set, so the order of the table is the order of
    // the hero's shots. For other attackers each row is skipped, which leads to the single bomb.
    for (auto& [nMark, nSkill, nBombs, fPause] : patterns) {
        if (!m_pAttacker->bIsMainPlayer() || m_pAttacker->m_pSkill_Base().IsSkillDoing(nMark)) continue;
        GetWorld().routines.StartSingle(this, Firing_Skill(Int(nSkill), nBombs, fPause),
                                        Format("Firing_Skill{0}_{1}", Int(nSkill), nSkill));
        return m_pAttacker->m_pSkill_Base().AddSkillDoing(nMark);
    }
    Launch(-1);
}

// Drops its bombs through Launch, so they cost no magazine beyond the shot that began the pattern.
// Five bombs with a pause of 0.2 take about 0.8 seconds from first to last; with 0 bombs none is
// dropped.
Routine Launcher_Bomb::Firing_Skill(int32_t nTheSkillInfoIdx, int32_t nBombs, float fPause) {
    co_await NextFrame();
    for (int64_t nDropped = 0; nDropped != nBombs; ++nDropped) {
        Launch(nTheSkillInfoIdx);
        co_await Seconds(fPause);
    }
}
}
