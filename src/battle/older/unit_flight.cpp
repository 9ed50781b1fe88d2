// What units keep of the air combat of the older game. Nothing on the road calls it.
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "app/older_input_mgr.h"
#include "app/sound_mgr.h"
#include "battle/markers.h"
#include "battle/models.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_main_player.h"
#include "battle/units/unit_npc.h"
#include "battle/units/unit_player.h"
#include "core/dice.h"
#include "core/numbers.h"
#include "formulas/item_calc_origin.h"
#include "impacts.h"
#include "launchers.h"
#include "movement.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "tables/airplanes.h"
#include "tables/skills.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

// -- Planes and their weapons

bool Unit_Base::IsFighter() const {
    // A unit without an airplane row has no role: this test and the two below all answer false for
    // it.
    auto* p = m_pAirplaneInfo();
    return p && (p->bIsFighterSpeed || p->bIsFighterAttack);
}
bool Unit_Base::IsBomber() const {
    auto* p = m_pAirplaneInfo();
    return p && (p->bIsBomberHeavy || p->bIsBomberDive || p->bIsBomberTorpedo);
}
bool Unit_Base::IsAWACS() const {
    auto* p = m_pAirplaneInfo();
    return p && (p->bIsAWACSAttack || p->bIsAWACSHeal);
}

// Gives an empty Ref where no launcher is mounted, so callers test the result before they use it.
Ref<Launcher_Base> Unit_Base::GetWeaponLauncher(ITEM_EQUIPPOS nThePos) const {
    auto found = m_dicWeaponLauncherz.find(nThePos);
    return found != m_dicWeaponLauncherz.end() ? found->second : Ref<Launcher_Base>();
}
bool Unit_Base::CheckWeaponEquiped(ITEM_EQUIPPOS nThePos) const { return GetWeaponLauncher(nThePos); }

// One row for each weapon position, with separate figures for the hero, other players and npcs.
// The three GetWeapon() overrides below differ in which column they take.
struct UnitWeapons {
    ITEM_EQUIPPOS nPos;
    Unit_Base::Weapon mainPlayer, player, npc;

    static UnitWeapons At(ITEM_EQUIPPOS nThePos) {
        using enum ITEM_EQUIPPOS;
        static constexpr UnitWeapons kAll[] = {{WEAPON_GUN, {50, 0.17f, 0.15f}, {50, 0.17f, 0.15f}, {10, 0.2f, 0.15f}},
                                               {WEAPON_BACKGUN1, {40, 0.3f, 0.3f}, {40, 0.3f, 0.3f}, {10, 0.35f, 0.5f}},
                                               {WEAPON_BACKGUN2, {40, 0.3f, 0.3f}, {40, 0.3f, 0.3f}, {10, 0.35f, 0.5f}},
                                               {WEAPON_CANNON, {30, 0.35f, 0.2f}, {30, 0.3f, 0.2f}, {30, 0.3f, 0.2f}},
                                               {WEAPON_ROCKET, {4, 1, 3.1f}, {4, 1, 2}, {4, 6, 8}},
                                               {WEAPON_MISSILE, {5, 1, 3.1f}, {5, 1, 2}, {5, 7, 9}},
                                               {WEAPON_AIRMINE, {5, 1.5f, 3.6f}, {5, 1.5f, 2.5f}, {5, 1.5f, 3}},
                                               {WEAPON_BOMB, {5, 1.5f, 3.4f}, {5, 1.5f, 2.5f}, {5, 1.5f, 3}},
                                               {WEAPON_TORPEDO, {5, 1.5f, 3.3f}, {5, 1.5f, 2.5f}, {5, 1.5f, 3}}};
        // A position missing from the table gets a default row instead of an error.
        // GetWeaponDamage() notices this by comparing the row's nPos with the position it asked
        // for.
        auto* pRow = std::ranges::find(kAll, nThePos, &UnitWeapons::nPos);
        return pRow != std::end(kAll) ? *pRow : UnitWeapons{};
    }
};

Unit_Base::Weapon Unit_Npc::GetWeapon(ITEM_EQUIPPOS nThePos) const { return UnitWeapons::At(nThePos).npc; }
Unit_Base::Weapon Unit_Player::GetWeapon(ITEM_EQUIPPOS nThePos) const { return UnitWeapons::At(nThePos).player; }
Unit_Base::Weapon Unit_MainPlayer::GetWeapon(ITEM_EQUIPPOS nThePos) const {
    auto weapon = UnitWeapons::At(nThePos).mainPlayer;
    // Only the hero's magazine grows with his equipment. The comparison relies on the order of
    // ITEM_EQUIPPOS: a position placed after WEAPON_ROCKET in the enum takes part in the bonus.
    if (nThePos >= ITEM_EQUIPPOS::WEAPON_ROCKET && _pMissionPCInfo)
        weapon.nMagazine = Trunc(float(weapon.nMagazine)
                                 * _MissionLib::ItemCalc_Origin::CalcItemSubOptValue(_pMissionPCInfo->dicEquipped,
                                                                                     IDX_ITEMSUBOPT::BOMB_BUFF));
    return weapon;
}

int32_t Unit_MainPlayer::GetWeaponDamage(ITEM_EQUIPPOS nThePos) const {
    auto weapon = _pMissionPCInfo ? _pMissionPCInfo->GetEquippedItem<_ItemInfo>(nThePos) : nullptr;
    // No record, no item at this position or no row in the table all mean 0 damage.
    if (!weapon || UnitWeapons::At(nThePos).nPos != nThePos) return 0;
    const bool bIsBackGun = nThePos == ITEM_EQUIPPOS::WEAPON_BACKGUN1 || nThePos == ITEM_EQUIPPOS::WEAPON_BACKGUN2;
    return Trunc(_MissionLib::ItemCalc_Origin::GetAttack(_pMissionPCInfo->equippedPlaneItem(), weapon, bIsBackGun)
                 * 1.5);
}

void Unit_MainPlayer::SetWeapon() {
    // Positions where the hero has no item stay without a launcher, so GetWeaponLauncher() finds
    // none there unless something else mounted it. Mount() may also give null.
    for (auto nPos : Launcher_Base::GetPositions())
        if (_pMissionPCInfo && _pMissionPCInfo->GetEquippedItem<_ItemInfo>(nPos))
            if (auto* pLauncher = Launcher_Base::Mount(*this, nPos)) pLauncher->Firing_Main_4Init();
}

// Only the launcher at WEAPON_GUN counts for heat. Without one the gun reads as cold here and as
// not overheated below.
float Unit_MainPlayer::m_fHeating() const {
    auto pGun = GetWeaponLauncher(ITEM_EQUIPPOS::WEAPON_GUN);
    return pGun ? pGun->m_fHeating() : 0;
}
bool Unit_MainPlayer::m_bIsOverHeat() const {
    auto pGun = GetWeaponLauncher(ITEM_EQUIPPOS::WEAPON_GUN);
    return pGun && pGun->m_bIsOverHeat;
}

float Unit_MainPlayer::GetSubOptValue(IDX_ITEMSUBOPT nTheOptIdx) {
    // Being static, this goes through Instance(). With no hero or no record it gives 1, which
    // changes nothing when used as a factor.
    auto info = Instance() ? Instance()->_pMissionPCInfo : nullptr;
    return info ? _MissionLib::ItemCalc_Origin::CalcItemSubOptValue(info->dicEquipped, nTheOptIdx) : 1;
}
float Unit_MainPlayer::GetCappedSubOptValue(IDX_ITEMSUBOPT nTheOptIdx) {
    // Keeps the factor between no effect and half as much again: 0.8 becomes 1, 1.2 stays, 1.7
    // becomes 1.5.
    return std::clamp(GetSubOptValue(nTheOptIdx), 1.f, 1.5f);
}
bool Unit_MainPlayer::RollSubOpt(IDX_ITEMSUBOPT nTheOptIdx) {
    const float fValue = GetCappedSubOptValue(nTheOptIdx);
    return fValue != 1 && fValue < Dice::Battle().RollFloat(1, 2);
}

Ptr<_SkillItemInfo> Unit_MainPlayer::GetEquipped_SkillItemInfo(ITEM_EQUIPPOS nThePos) const {
    if (_pMissionPCInfo && nThePos == ITEM_EQUIPPOS::SKILL1) return _pMissionPCInfo->equippedSkill1();
    if (_pMissionPCInfo && nThePos == ITEM_EQUIPPOS::SKILL2) return _pMissionPCInfo->equippedSkill2();
    return nullptr;
}
const SkillInfo* Unit_MainPlayer::GetEquippedSkillInfo(ITEM_EQUIPPOS nThePos) const {
    // Goes in two steps, from the position to the equipped item and from its nInfoIdx to the table
    // row. A position other than SKILL1 and SKILL2 ends at the first step with null.
    auto item = GetEquipped_SkillItemInfo(nThePos);
    return item ? Infoz<SkillInfo>(item->nInfoIdx) : nullptr;
}

// -- States

// It comes back a little further inside than it left, here and below.
void Unit_Base::CheckState_MapOut() {
    // The field is a square around the origin, so the larger of the two distances decides. At x
    // -501 and z 20, fOut is 501 and the unit changes to MapOut; it must come under 495 to return.
    // The gap stops it from flipping between states at the edge.
    const float fOut = std::max(std::abs(position().x), std::abs(position().z));
    if (m_nUnitState == UNIT_STATE::MapOut) {
        if (fOut < 495) ChangeUnitState(m_nPreState);
    } else if (m_nUnitState != UNIT_STATE::Stol && fOut > 500) {
        ChangeUnitState(UNIT_STATE::MapOut);
    }
}
void Unit_Base::CheckState_Stol() {
    // Enters at a height of 200 and leaves at 190, so at 195 a unit keeps whichever state it has.
    // MapOut and Stol shut each other out: neither check starts its state while the other one
    // holds.
    if (m_nUnitState == UNIT_STATE::Stol) {
        if (position().y <= 190) ChangeUnitState(m_nPreState);
    } else if (m_nUnitState != UNIT_STATE::MapOut && position().y >= 200) {
        ChangeUnitState(UNIT_STATE::Stol);
    }
}
void Unit_MainPlayer::CheckState_Stol() {
    auto* pModel = m_pModel_Airplane();
    // While the model still has m_bStolPlaying set, the hero stays in Stol even below 190. The
    // height is looked at again once that flag is down.
    if (m_nUnitState != UNIT_STATE::Stol || !pModel || !pModel->m_bStolPlaying) Unit_Base::CheckState_Stol();
}

// Tells the rest of the game of boost and state together. It reads m_nUnitState itself, so a new
// state must be set before the call.
void Unit_MainPlayer::SendMsg_Event(bool bIsBoost) const {
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_MainPlayer_Event>([&](auto& msg) {
        msg.bIsBoost = bIsBoost;
        msg.nEventType = int32_t(m_nUnitState);
    });
}
void Unit_MainPlayer::ChangeUnitState(UNIT_STATE nTheState) {
    // Asking for the present state again sends nothing, which lets the checks above run in each
    // frame.
    if (nTheState == m_nUnitState) return;
    Unit_Base::ChangeUnitState(nTheState);
    SendMsg_Event(m_bIsBoost);
}
void Unit_MainPlayer::SetBoost(bool bTheValue) {
    // The message carries the state as well, so an unchanged boost is still sent once if the state
    // has changed since the last SetBoost(). After a change from Idle to Stol, the first
    // SetBoost(false) sends and the second stays quiet.
    if (m_bIsBoost == bTheValue && m_nUnitState4SendedMsg == m_nUnitState) return;
    m_bIsBoost = bTheValue;
    m_nUnitState4SendedMsg = m_nUnitState;
    SendMsg_Event(bTheValue);
}

// After a monster's hit, shots miss it for a moment.
void Unit_MainPlayer::SetDamaged(const Ptr<_MissionObjKey>& pTheAttacker, int32_t nTheDamage, ITEM_EQUIPPOS nThePos,
                                 bool bIsCritical) {
    // A null attacker or another player leaves m_bAvoid alone.
    if (pTheAttacker && pTheAttacker->bIsNpc) {
        m_bAvoid = true;
        StartRoutine(AvoidFinish());
    }
    SetDamaged(nTheDamage, nThePos, bIsCritical);
}
Routine Unit_MainPlayer::AvoidFinish() {
    co_await Seconds(0.2);
    m_bAvoid = false;
}

// -- The hero in the air

void Unit_MainPlayer::SendMovingInfo() {
    // The time is added before either test, so it also counts in frames that send nothing. At 60
    // frames a second six frames make 0.1 and seven make 0.117, so each seventh frame sends.
    // m_bSendNow skips the wait once and starts it afresh.
    if ((m_fMovingInfoInterval += GetWorld().delta) < 0.11111 && !m_bSendNow) return;
    m_fMovingInfoInterval = 0;
    m_bSendNow = false;
    auto info = Make<_MovingInfo>();
    const vec3 at = position();
    const quat turn = rotation();
    info->bIsPlayer = true;
    info->nPilotIdx = m_nPilotIdx();
    info->fPosX = at.x;
    info->fPosY = at.y;
    info->fPosZ = at.z;
    info->fRotX = turn.x;
    info->fRotY = turn.y;
    info->fRotZ = turn.z;
    info->fRotW = turn.w;
    info->fSpeed = m_pMainPlayerMove->m_fSpeed();
    info->bAttack1 = m_bAttack1;
    info->bAttack2 = m_bAttack2;
    info->bAttack3 = m_bAttack3;
    // The map is keyed by pilot index, the same key by which Unit_Player::DoFlightMsg() looks up
    // its own entry.
    _MsgMgr::Send_CM_K7_Msg_MovingInfo({{m_nPilotIdx(), info}});
}

bool Unit_MainPlayer::GroundingCheck() {
    // True comes only in a frame that has just measured the ground, so false can also mean that
    // the wait is still on.
    if (m_fGroundingInterval > 0) {
        m_fGroundingInterval -= GetWorld().delta;
        return false;
    }
    // Looks along the plane's own belly, not straight down, and at most 50 away. A miss keeps the
    // old height and starts no wait, so the next frame looks again.
    auto ground = FindGround({position(), -up()}, 50);
    if (!ground) return false;
    // The height is the vertical difference, whatever the bank: a plane at 80 over a hit at 50 is
    // 30 up.
    m_fHeightFromLand = position().y - ground.at.y;
    m_fGroundingInterval = 0.3;
    return true;
}

// It bounces off what it would meet within three frames.
void Unit_MainPlayer::CheckCroundCrash() {
    if (m_fGroundCrashInterval > 0) return void(m_fGroundCrashInterval -= GetWorld().delta);
    // At speed 60 and 60 frames a second this is 3 units. A hit below then lifts the plane by 9
    // and one ahead throws it back by 18.
    const float fWay = m_pMainPlayerMove->m_fSpeed() * 3 * float(GetWorld().delta);
    auto bounce = [&](vec3 direction, float fBack, double fPause) {
        auto ground = FindGround({position(), direction}, fWay);
        if (!ground) return false;
        position(position() - direction * fWay * fBack);
        m_fGroundCrashInterval = fPause;
        DoEffect_GroundCrash(ground);
        return true;
    };
    // Both looks are made in each check, and the second starts from where the first has left the
    // plane. Joining them with || would drop the look ahead after a hit below.
    const bool bBelow = bounce(-kUp, 3, 0.2), bAhead = bounce(forward(), 6, 0);
    if (!bBelow && !bAhead) return;
    SoundMgr::PlaySoundEffect("air_crash", transform(), SoundMgr::Instance()->SoundEffectVolume);
    // The bump is handed to the scene as a hit record marked as ground, under the hero's own key.
    auto bump = Make<_HitInfo>();
    bump->SetIsGroundBump(m_pMissionObjKey());
    SceneMgr_InGame::AddHitInfo(bump);
    DoVibrate();
    SetBoost(false);
}

void Unit_MainPlayer::DoEffect_GroundCrash(const RayHit& ground) {
    // The crash position is kept only when a splash was shown; otherwise the former one stays.
    if (ShowSplash(SurfaceOf(ground), position())) m_v3GroundCrashPos = ground.at;
}

// Once a second. Without a target it heads for the middle of the field.
bool Unit_MainPlayer::IsTargetRefreshDue() {
    // The timer runs down only through this call, so it has to be made in each frame. The two
    // movements below put it first in their conditions for that reason: behind the test for a
    // target, the wait would stand still without one.
    if ((m_fAutoTargetRefresh -= GetWorld().delta) >= 0) return false;
    m_fAutoTargetRefresh = 1;
    m_vTargetPos = {0, position().y, 0};
    return true;
}
void Unit_MainPlayer::FlyToTargetPos() {
    m_pMainPlayerMove->SetFollowTargetMode(true);
    m_pMainPlayerMove->SetTargetPosition(m_vTargetPos);
}

void Unit_MainPlayer::Movement_Auto_Bomber() {
    if (IsTargetRefreshDue() && m_pTargetUnit) {
        // Aims 22 units ahead of the target along its heading.
        m_vTargetPos = m_pTargetUnit->vGuidTargetPos() + m_pTargetUnit->forward() * 22.f;
        m_vTargetPos.y = std::max(m_vTargetPos.y, m_fHeightFromLand + 70);
        // After 30 looks with a target, the next one waits 10 seconds instead of 1. The plane
        // meanwhile flies on to the point it last chose, and the count starts again.
        if (++nCheckTargetRefresh == 30) {
            m_fAutoTargetRefresh = 10;
            nCheckTargetRefresh = 0;
        }
        SetBoost(DistanceTo(*m_pTargetUnit) > 50);
    }
    FlyToTargetPos();
}

void Unit_MainPlayer::Movement_Auto_4_Squadron_Flight() {
    // Follows one unit ahead of the leader. Without a leader the default from IsTargetRefreshDue()
    // stands.
    if (auto& pLeader = m_pTargetUnit4_Squadron_Flight; IsTargetRefreshDue() && pLeader)
        m_vTargetPos = pLeader->vGuidTargetPos() + pLeader->forward();
    FlyToTargetPos();
    if (InputMgr::Instance()->m_Button03) _MsgMgr::ReqSkillEffectPassiveStop_Squadron();
}

void Unit_MainPlayer::DoFlightMsg(const BasePacket* pThePacket) {
    if (auto* pArrow = As<_Msg4Client_InGame_GuideArrow_Target>(pThePacket)) {
        // Movement_Auto_Bomber() takes its target from here; null sends it to the middle of the
        // field.
        m_pTargetUnit = pArrow->pTargetUnit;
    } else if (auto* pAuto = As<_Msg4Client_InGame_MainPlayer_AutoPlay>(pThePacket)) {
        m_bDoAutoPlay = pAuto->bDoAuto;
        // Switching auto play on or off puts the next choice of target 2 seconds away and drops
        // any boost.
        m_fAutoTargetRefresh = 2;
        m_bPressBoost = false;
        SetBoost(false);
    } else if (auto* pSkill = As<_Msg4Client_InGame_MainPlayer_SkillUse>(pThePacket)) {
        // The collider is off for as long as the skill runs, and the state goes from SpecialMove
        // to Idle when it ends.
        if (m_SphereCollider) m_SphereCollider->enabled = !pSkill->bSkillStart;
        ChangeUnitState(pSkill->bSkillStart ? UNIT_STATE::SpecialMove : UNIT_STATE::Idle);
        if (!pSkill->bSkillStart && m_pMainPlayerMove) m_pMainPlayerMove->SetRotationCurrent();
    } else if (As<_Msg4Client_InGame_TargetMove_Finish>(pThePacket)) {
        m_bDoAutoMoving = false;
    } else if (auto* pTouch = As<_Msg4Client_InGame_Minimap_Touch>(pThePacket)) {
        m_bDoAutoMoving = true;
        m_vTargetPos = pTouch->vMarkedPos;
    } else if (auto* pGuide = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket)) {
        // Maps the guide's button to m_nPressButton: 9004 gives 1, which also sets m_Button00
        // below. An index not listed, such as 9003, leaves the former value in place.
        static constexpr std::pair<int32_t, int32_t> kButtons[] = {{0, 0}, {9002, 3}, {9004, 1}, {9005, 4}};
        for (auto [nButtonIdx, nPressed] : kButtons)
            if (pGuide->nButtonIdx == nButtonIdx) m_nPressButton = nPressed;
        if (pGuide->nButtonIdx == 9003) SetBoost(true);
        if (m_nPressButton == 1) InputMgr::Instance()->m_Button00 = true;
    }
}

// -- The flag of a realm war

void Unit_Hero::ShowRVRFlag(std::optional<NATION> nNation) {
    // The flag is loaded when a nation is first to be shown and is reused afterwards. Hiding a
    // flag that was never loaded does nothing.
    if (!m_goRVRFlag && nNation) m_goRVRFlag = ResourceMgr::LoadPrefab(trn_Model_Airplane, "Ingame_RVR_Flag_Target");
    if (!m_goRVRFlag) return;
    auto& flag = m_goRVRFlag->transform;
    // An empty nNation equals neither side, so both particles go off along with the flag.
    SetActive(flag.Find("Non_RVR_Flag_Particle/RVR_Flag_Particle_Axis"), nNation == NATION::AXIS);
    SetActive(flag.Find("Non_RVR_Flag_Particle/RVR_Flag_Particle_Aliies"), nNation == NATION::ALLI);
    m_goRVRFlag->SetActive(nNation.has_value());
}

void Unit_MainPlayer::EnableRVRFlag(bool bEnabled) {
    // The hero's side comes from K7DAziMgr, while other players take theirs from nNationCode in
    // their record.
    ShowRVRFlag(bEnabled ? std::optional(K7DAziMgr::bIsAxis() ? NATION::AXIS : NATION::ALLI) : std::nullopt);
}

// -- Other players in the air

void Unit_Player::DoFlightMsg(const BasePacket* pThePacket) {
    if (auto* pFlag = As<SM_K7_Msg_FlagUser>(pThePacket); pFlag && _pMissionPCInfo) {
        // The message names one holder, and each player compares it with himself. A new holder
        // thus also takes the flag off the former one.
        const bool bHolds = pFlag->nFlatHavePilotIdx == m_nPilotIdx();
        ShowRVRFlag(bHolds ? std::optional(NATION(_pMissionPCInfo->nNationCode)) : std::nullopt);
    } else if (auto* pMoves = As<CM_K7_Msg_MovingInfo>(pThePacket)) {
        auto& info = pMoves->MovingInfo.get(m_nPilotIdx());
        // Movement is dropped before the unit is ready, when the message has no entry for this
        // pilot, and once the finish has begun. The last keeps late packets from pulling planes
        // out of formation.
        if (!_bIsReady || !info || m_nFinishPhase >= 0) return;
        m_pPlayerMove->SetFollowInfo(info);
        // The first entry puts the plane straight at its place, so that it doesn't glide in from
        // where it was created. Later ones only update what m_pPlayerMove follows. The flag is
        // true once this is done.
        if (!std::exchange(m_bNeedInitMoving, true)) {
            position(m_pPlayerMove->m_vFollowPos);
            rotation(m_pPlayerMove->m_qFollowRotation);
        }
        m_bAttack1 = info->bAttack1;
        m_bAttack2 = info->bAttack2;
        m_bAttack3 = info->bAttack3;
    } else if (auto* pFinish = As<_Msg4Client_InGame_FinishDirection>(pThePacket)) {
        m_nFinishPhase = pFinish->nPhase;
        // Units of the other team leave at any phase; those of the hero's team line up in phase 0
        // only.
        if (m_nTeam() != K7DAziMgr::GetMyTeam())
            Despawn();
        else if (m_nFinishPhase == 0)
            SetFinishDirection(pFinish->nFollowPilotIdx == m_nPilotIdx());
    }
}

// The winners fly in formation behind their best.
void Unit_Player::SetFinishDirection(bool bTheMVP) {
    auto& dice = Dice::Show();
    SetHp(m_nMaxHp);
    Show();
    // The best stands at height 100 on the middle line. The others get random places 5 to 10
    // behind, up to 4 to one side and within 1 of that height.
    position(bTheMVP ? vec3{0, 100, 0} : vec3{dice.RollFloat(0, 4), dice.RollFloat(99, 101), dice.RollFloat(-10, -5)});
    rotation(kNoRotation);
    m_nUnitState = UNIT_STATE::Idle;
    SetActive(m_pInGame_Pointer, false);
}
}
