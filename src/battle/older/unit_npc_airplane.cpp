/*
 * Flies the computer's planes, from building their model and weapons to steering and firing.
 * InitializePassive() gathers the scene parts over several frames, while SetBattleSetupInfoSync()
 * supplies the record, path, mover and launchers; FrameMove() waits for the latter. In each frame
 * the unit's state decides m_vTargetPos, and the mover then heads there. Idle() patrols until it
 * has a target, and Chase() follows and attacks it until it is gone. Fighters and bombers share
 * this course but differ in prey, timing and aim.
 */
#include "unit_npc_airplane.h"
#include "app/debug_ex.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/markers.h"
#include "battle/models.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_main_player.h"
#include "core/clock.h"
#include "core/dice.h"
#include "geometry.h"
#include "impacts.h"
#include "launchers.h"
#include "movement.h"
#include "records/battle_participants.h"
#include "records/battle_room.h"
#include "records/combat_messages.h"
#include "tables/airplanes.h"

namespace KVR7 {

// -- Coming and going

Routine Unit_Npc_Airplane::InitializePassive() {
    m_bSpawnPosSetting = false;
    auto* pModel = GetTransform().Find("Trn_Model_Airplane/Model_Base");
    if (!pModel) DebugEx::LogWarning("ERR~~!! TempTrn == null [{0}]", GetGameObject().name);
    if (pModel && !m_pModel_Airplane()) m_pModel = &GetOrAdd<Model_Airplane>(pModel->GetGameObject());
    if (m_pModel) m_pModel->localRotation(Euler({0, 180, 0}));
    co_await NextFrame();

    auto* pMarker = GetTransform().Find("Trn_InGame_Pointer/Part_InGame_Pointer");
    if (pMarker && !m_pInGame_Pointer) m_pInGame_Pointer = &GetOrAdd<Part_InGame_Pointer>(pMarker->GetGameObject());
    co_await NextFrame();

    m_SphereCollider = &GetOrAdd<SphereCollider>(trn_Model_Airplane->GetGameObject());
    m_SphereCollider->trigger = true;
    // Idle() multiplies the hero's height by this, so planes spread out a little: with the hero at
    // 100 they seek heights from 100 to 102.
    m_fTargetPosweight = Dice::Battle().RollFloat(1, 1.02f);
    SetActive(m_pInGame_Pointer, false);
    _bIsReady = true;
}

// Without a path it begins where it stands.
void Unit_Npc_Airplane::SetBattleSetupInfoSync(int32_t nTheAirplaneInfoIdx, const Ptr<_MissionMakeObj>& obj,
                                               int32_t nTheMakeIdx) {
    m_nAirplaneInfoIdx = nTheAirplaneInfoIdx;
    m_MissionMakeObj = obj;
    SetNpcInfoz(obj, nTheMakeIdx);
    // Without a record the unit gets 100 points, and further down a missing airplane row gives
    // speed and turning of 0.
    m_nNowHp = m_nMaxHp = obj ? obj->nMaxHP : 100;
    SetLayer(Format("Team{0}", m_nTeam()).c_str(), true);

    // Set before TakePath(), so that the present pose stands if no path replaces it.
    m_vSpawnPos = position();
    m_qSpawnRot = rotation();
    TakePath();
    position(m_vTargetPos = m_vSpawnPos);
    rotation(m_qSpawnRot);

    auto* pRow = m_pAirplaneInfo();
    m_pNpcPlaneMove = &GetOrAdd<Move_Npc_Airplane>(GetGameObject());
    m_pNpcPlaneMove->SetUnit(this);
    m_pNpcPlaneMove->Initialize(pRow ? float(pRow->nSpeed) : 0, pRow ? float(pRow->nTurning) : 0);
    // Emptied first, so a unit set up again keeps no launcher of its former plane.
    m_dicWeaponLauncherz.clear();
    for (auto nPos : Launcher_Base::GetPositions()) Launcher_Base::Mount(*this, nPos);
    m_bSpawnPosSetting = m_bSetBattleSetupInfo = true;
}

Model_Airplane* Unit_Npc_Airplane::m_pModel_Airplane() const { return dynamic_cast<Model_Airplane*>(m_pModel.get()); }

void Unit_Npc_Airplane::Kill(bool bTheImmediately) {
    // A unit not ready or not spawned is left alone, so a second call after Despawn() shows no
    // second explosion if that clears m_bIsSpawn.
    if (!_bIsReady || !m_bIsSpawn) return;
    if (!bTheImmediately) ShowExplosion(*this);
    Despawn();
}

void Unit_Npc_Airplane::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_Side_Pointer>(pThePacket)) {
        SetActive(m_pInGame_Pointer, true);
    } else if (auto* pControl = As<SM_K7_Msg_NpcAIControl>(pThePacket); pControl && m_pMissionObjKey()) {
        // The list covers many npcs; only the entry with this unit's key sets its master.
        for (auto& pMaster : pControl->listNpcAIMaster)
            if (pMaster && pMaster->nNpcIdx == nObjKey()) m_nAIMaster = pMaster->nPilotIdx;
    } else if (FindReadyRecord(pThePacket, K7DAziMgr::GetMyPilotIdx())) {
        m_bGameStart = true;
        // The start of the game doesn't show a unit that hasn't spawned yet.
        SetActive(m_bIsSpawn);
    }
}

// -- In each frame

void Unit_Npc_Airplane::FrameMove() {
    if (!m_bSetBattleSetupInfo) return;
    if (m_fRangeCheckInterval < 0.2)
        m_fRangeCheckInterval += GetWorld().delta;
    else {
        m_fRangeCheckInterval = 0;
        CheckNpcAIRange(false);
    }
    // Both checks come before the target is chosen, so a state entered here already steers the
    // plane in this frame.
    CheckState_MapOut();
    CheckState_Stol();

    // A plane that is neither fighter nor bomber doesn't patrol or chase, and keeps its last
    // target position in those states.
    const bool bHasRole = IsFighter() || IsBomber();
    if (m_nUnitState == UNIT_STATE::MapOut)
        m_vTargetPos = {0, position().y, 0};
    else if (m_nUnitState == UNIT_STATE::Stol)
        m_vTargetPos = Flattened(position() + forward());
    else if (m_nUnitState == UNIT_STATE::Idle && bHasRole)
        Idle();
    else if (m_nUnitState == UNIT_STATE::Chase && bHasRole)
        Chase();

    if (m_bIsNotMove()) return;
    m_pNpcPlaneMove->SetTargetPosition(m_vTargetPos);
    m_pNpcPlaneMove->Move();
}

void Unit_Npc_Airplane::CheckNpcAIRange(bool bInit) {
    auto* pHero = SceneMgr_InGame::pMainPlayer();
    // A missing or dead hero counts as out of range.
    const bool bInRange = pHero && pHero->m_bIsLive && DistanceTo(*pHero) < m_fTargetSearchRange();
    // The new value is stored either way, but a message goes out only when it changed or bInit
    // asks for it.
    if (std::exchange(m_bUserInRange, bInRange) == bInRange && !bInit) return;
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_Npc_AI_Target>([&](auto& msg) {
        msg.nObjectKey = nObjKey();
        msg.bInRange = bInRange;
    });
}

void Unit_Npc_Airplane::CheckState_Stol() {
    auto* pModel = m_pModel_Airplane();
    // As with the hero, Stol isn't left while the model has m_bStolPlaying set.
    if (m_nUnitState != UNIT_STATE::Stol || !pModel || !pModel->m_bStolPlaying) Unit_Npc::CheckState_Stol();
}

// A fighter goes by the real time since its last look; a bomber counts down what it was given then.
bool Unit_Npc_Airplane::IsTargetRefreshDue(double fSeconds) {
    // One field holds a point in time for a fighter and the seconds left for a bomber, so the two
    // uses must not be mixed.
    const bool bIsDue = IsFighter() ? Clock::RealTime() - m_fTargetRefreshTime > fSeconds
                                    : (m_fTargetRefreshTime -= GetWorld().delta) <= 0;
    if (bIsDue) m_fTargetRefreshTime = IsFighter() ? Clock::RealTime() : fSeconds;
    return bIsDue;
}

// -- Without a target

void Unit_Npc_Airplane::Idle() {
    // The target is cleared in each idle frame. CheckAttackTarget() gets the first chance to set
    // one, and only if it doesn't is FindPrey() tried, about once a second.
    m_pAttackTarget = nullptr;
    if (m_bIsNotMove()) return;
    Patrol();
    if (m_bIsNotAttack()) return;
    CheckAttackTarget();
    if (!m_pAttackTarget && IsTargetRefreshDue(1)) m_pAttackTarget = FindPrey();
    if (m_pAttackTarget)
        m_nUnitState = UNIT_STATE::Chase;
    else if (auto* pHero = Unit_MainPlayer::Instance())
        m_vTargetPos.y = pHero->position().y * m_fTargetPosweight;
}

void Unit_Npc_Airplane::Patrol() {
    // The cast turns a negative index into a huge one, so this test catches it along with an empty
    // path.
    if (size_t(m_nPatrolIdx) >= m_dicPatrolPosz.size()) {
        if (!IsFighter())
            DebugEx::LogWarning("Unit_Npc_Airplane_Bomber  Idle_Bomber() - m_nPatrolIdx[{0}] is not contained",
                                m_nPatrolIdx);
    } else if (glm::distance(position(), m_dicPatrolPosz[size_t(m_nPatrolIdx)]) < 10) {
        // The last point leads back to the first: with three points, index 2 goes to 0.
        m_nPatrolIdx = (m_nPatrolIdx + 1) % int32_t(m_dicPatrolPosz.size());
        m_vTargetPos = m_dicPatrolPosz[size_t(m_nPatrolIdx)];
    }
}

bool Unit_Npc_Airplane::IsPrey(const Unit_Base& unit) const {
    auto* pNpc = dynamic_cast<const Unit_Npc*>(&unit);
    // A bomber takes any npc. A fighter takes npcs that are airplanes, and of the other units
    // those that aren't pilots.
    if (!IsFighter()) return pNpc;
    return pNpc ? pNpc->m_bIsAirplane() : !unit.bIsPilot();
}

Unit_Base* Unit_Npc_Airplane::FindPrey() const {
    Unit_Base* pNearest = nullptr;
    // Starts at the full search range and shrinks with each find, so the nearest is left at the
    // end. Of two equally near units the later one wins.
    float fNearest = m_fTargetSearchRange();
    for (auto& pUnit : GetUnitsInSphere(position(), fNearest, nTargetLayer()))
        if (IsPrey(*pUnit) && DistanceTo(*pUnit) <= fNearest) {
            pNearest = pUnit;
            fNearest = DistanceTo(*pUnit);
        }
    return pNearest;
}

// -- With one

void Unit_Npc_Airplane::Chase() {
    // A lost target costs this frame's attack; Idle() looks for a new one in the next.
    if (!m_pAttackTarget || !m_pAttackTarget->m_bIsLive) return void(m_nUnitState = UNIT_STATE::Idle);
    if (IsTargetRefreshDue(0.25)) {
        // A bomber follows at its own height, while a fighter aims 3 to 4 above a player or pilot.
        m_vTargetPos = m_pAttackTarget->position();
        if (!IsFighter())
            m_vTargetPos.y = position().y;
        else if (m_pAttackTarget->bIsMainPlayer() || m_pAttackTarget->bIsPilot())
            m_vTargetPos.y += Dice::Battle().RollFloat(3, 4);
    }
    if (IsFighter())
        Attack_Fighter();
    else
        Attack_Bomber();
}

// At whoever is before its nose, and ahead of him.
void Unit_Npc_Airplane::Attack_Fighter() {
    auto canAttack = [](auto& entry) { return entry.second && entry.second->m_bIsCanAttack(); };
    if (std::ranges::none_of(m_dicWeaponLauncherz, canAttack)) return;
    // The sphere reaches from 50 behind the plane to 150 ahead. The dot product then keeps only
    // units within about 11 degrees of its nose.
    auto units = GetUnitsInSphere(position() + forward() * 50.f, 100, nTargetLayer());
    std::erase_if(units, [&](auto& p) { return glm::dot(Normalized(p->position() - position()), forward()) < 0.98f; });
    if (units.empty()) return;

    // An empty list has returned above, so the roll has at least index 0. All launchers that are
    // ready fire at this one target.
    auto& target = *units[size_t(Dice::Battle().Roll(0, int32_t(units.size()) - 1))];
    for (auto& entry : m_dicWeaponLauncherz)
        if (canAttack(entry)) entry.second->Attack(target.position() + target.forward() * 20.f);
}

void Unit_Npc_Airplane::Attack_Bomber() {
    auto pLauncher = GetWeaponLauncher(ITEM_EQUIPPOS::WEAPON_BOMB);
    auto* pTarget = dynamic_cast<Unit_Npc*>(m_pAttackTarget.get());
    // Bombs are for npcs that aren't airplanes, although a bomber may chase one that is.
    if (!pLauncher || !pLauncher->m_bIsCanAttack() || !pTarget || pTarget->m_bIsAirplane()) return;
    const vec3 way = Flattened(pTarget->position() - position());
    // Height is left out of both tests: the target must be within 30 units over the ground and
    // about 18 degrees of the nose.
    if (glm::length(way) <= 30 && glm::dot(forward(), Normalized(way)) >= 0.95f)
        pLauncher->Attack(position() + forward() * 100.f);
}
}
