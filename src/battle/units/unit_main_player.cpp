/*
 * Runs the player's own hero: its setup, its automatic fight and its answers to the room.
 * Initialize builds the figure, the skills and the cooldowns; the room's ready message then brings
 * the record and the stage, and Spawn puts the hero on the map. FrameMove picks a target and hands
 * it to Fight unless a pause is running. Those pauses are cooldowns in _CoolTimeMgr, started by
 * skills, poses and changes of place and updated by TickCoolTimes. DoMsg passes a message to
 * Unit_Hero and the flight code before its own branches look at it.
 */
#include "unit_main_player.h"
#include "app/cool_time_mgr.h"
#include "app/device.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/messages/tests.h"
#include "app/option_value_mgr.h"
#include "app/value_mgr.h"
#include "battle/camera.h"
#include "battle/hud_role.h"
#include "battle/map_mgr.h"
#include "battle/older/movement.h"
#include "battle/skills/skill_base.h"
#include "core/clock.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "effects.h"
#include "engine/drawing/stage.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/hits.h"
#include "records/item_messages.h"
#include "service/battle_questions.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/missions.h"
#include "ui/ui_mgr.h"
#include "unit_npc_vehicle.h"

namespace KVR7 {

std::string Unit_MainPlayer::m_szUnitName() const { return K7DAziMgr::pPCInfo()->szNickName; }
Skill_MainPlayer* Unit_MainPlayer::m_pSkill_MainPlayer() const {
    return dynamic_cast<Skill_MainPlayer*>(_pSkill_Base.get());
}

// -- Coming to the battle

void Unit_MainPlayer::Awake() {
    // Set before the base wakes, so that Instance() already answers during its Awake.
    m_pInstance = this;
    Unit_Hero::Awake();
}

void Unit_MainPlayer::SetMissionPCInfo(const Ptr<_MissionPCInfo>& pTheMissionPCInfo) {
    // Null goes to the base only, so K7DAziMgr keeps the last real record.
    if (pTheMissionPCInfo) K7DAziMgr::SetMissionPCInfo(pTheMissionPCInfo);
    Unit_Hero::SetMissionPCInfo(pTheMissionPCInfo);
}

Routine Unit_MainPlayer::Initialize() {
    // Returns only when the record has arrived and the spawn point was looked up, so everything
    // below can count on both steps being over.
    co_await SetUpFigure("[MainPlayer]{0}");
    _pSkill_Base = &GetGameObject().Add<Skill_MainPlayer>();
    _pSkill_Base->SetSkillInfo(this);
    m_pMainPlayerMove = &GetOrAdd<Move_MainPlayer>(GetGameObject());
    m_pMainPlayerMove->SetUnit(this);
    m_pMainPlayerMove->SetRotationCurrent();

    auto& coolTimes = *_CoolTimeMgr::Instance();
    // The last argument adds a cooldown as already full. FrameMove acts only while the three
    // pauses are full, so the hero would otherwise begin with a wait.
    coolTimes.AddCoolTime(m_szCoolTime_WarpStop, 2.5, true);
    coolTimes.AddCoolTime(m_szCoolTime_Skill_Attack, 2.5, true);
    coolTimes.AddCoolTime(m_szCoolTime_LevelUP, 4, true);
    coolTimes.AddCoolTime(UI_BaseInGameHud::m_szCoolTime_SpecialSkill_Gauge, 30, true);
    for (size_t nSlot = 0; nSlot < kSkillSlots; ++nSlot) SetSkillGauge(SkillPos(nSlot), true);
    // Started as a routine of its own because it never ends; awaiting it here would keep _bIsReady
    // from being set, and DoMsg ignores refreshed records until then.
    StartRoutine(TickCoolTimes());
    _bIsReady = true;
}

Routine Unit_MainPlayer::TickCoolTimes() {
    for (;;) {
        co_await Seconds(1);
        _CoolTimeMgr::Instance()->Update();
        _gValueMgr::Instance()->Update();
        if (auto* pHud = UI_BaseInGameHud::Instance(); pHud && pHud->m_bIsReady)
            Guard(pHud->name, [&] { pHud->OnSecond(); }); // the hero would stand still for good
    }
}

void Unit_MainPlayer::SetSkillGauge(ITEM_EQUIPPOS nThePos, bool bIsFull) {
    // The difference becomes unsigned, so one check covers both sides: a position just below
    // SKILL1 gives -1, which turns into a huge number and is refused like one beyond the last
    // slot.
    const auto nSlot = size_t(Int(nThePos) - Int(ITEM_EQUIPPOS::SKILL1));
    if (nSlot >= kSkillSlots) return;
    auto* szGauge = UI_BaseInGameHud::m_szCoolTime_Skill_Gaugez[nSlot];
    // The old gauge goes first because another skill can have another cooldown. If no skill is
    // equipped in the position, the slot is left without a gauge.
    _CoolTimeMgr::Instance()->DelCoolTime(szGauge);
    if (auto skill = K7DAziMgr::GetEquippedSkill(nThePos))
        _CoolTimeMgr::Instance()->AddCoolTime(szGauge, skill.nCoolTimeSec(), bIsFull);
}

// After the first time it gets up where it lies.
void Unit_MainPlayer::Spawn() {
    m_fSpawnTime = Clock::GameTime();
    m_bIsSpawn = true;
    // Uses the maximum from the record, so SetMissionPCInfo has to come before Spawn.
    SetHp(m_nMaxHp);
    // Clears the flag while reading it, so this block runs once. It has to be cleared before
    // ChangePositionMercenary below, because GetMercenaryPlace gives no place while it is set and
    // no map is known.
    if (std::exchange(m_bIsFirstSpawn, false)) {
        Enter(K7DAzi::Util::GetPlayerSpawnPosition(_gValueMgr::Instance()->m_nBattleStage), 1, 40);
        K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_CameraTarget>([&](auto& msg) { msg.pTarget = this; });
        K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_CameraView>(
            [](auto& msg) { msg.nViewType = InGameCamera_ViewType::RPG_Normal; });
        ChangePositionMercenary();
    }
    PlayIdle();
    Show();
    SetFlag(false);
}

void Unit_MainPlayer::MSGSM_VD_Msg_PlayerPositionChange(const SM_VD_Msg_PlayerPositionChange& msg) {
    m_nBattleMapIdx = msg.nBattleMapIdx;
    auto* pMap = Infoz<BattleMapInfo>(m_nBattleMapIdx);
    if (!pMap) return DebugEx::LogWarning("Err~~!! TempBattleMapInfo == null [{0}]", m_nBattleMapIdx);
    // A stage on the same map only moves the hero. If another map cannot be placed, the hero stays
    // where it is and nothing below happens.
    if (_gValueMgr::Instance()->m_szMapName != pMap->szMapName && !InGameMapMgr::PlaceMap(pMap->szMapName)) return;
    // Looks one stage ahead: during stage 12 it prepares the map of stage 13. After the last stage
    // there is no row and nothing is prepared.
    if (auto* pNext = Sheet<BattleStageInfo>().Find(K7DAziMgr::pUserData()->nBattleStage() + 1))
        InGameMapMgr::PrepareMap(pNext->nMapStageIdx, 3); // when this stage has begun
    auto& fog = Stage::Of(GetWorld()).fog;
    // The table has no alpha, so the present one is read back before the whole fog is replaced.
    fog = {true, {pMap->fFogR, pMap->fFogG, pMap->fFogB, fog.color.a}, float(pMap->nFogStart), float(pMap->nFogEnd)};

    // The hero moves first, since the places of its mercenaries are reckoned from its position.
    PlaceAtSpawnPoint(msg.szPositionName);
    PlayIdle();
    ChangePositionMercenary();
    Do_Fx("InGame_Effect_Spawn");
    // From here FrameMove holds the hero still until the 2.5 seconds set in Initialize have
    // passed.
    _CoolTimeMgr::Instance()->StartCoolTime(m_szCoolTime_WarpStop);
    K7DAziMgr::AddPacketReceive(Make<_Msg4Client_VDL_ShowTitle>());
    _gValueMgr::Instance()->DoBGM();
    if (auto* pHud = UI_BaseInGameHud::Instance(); pHud && pHud->m_bIsReady) pHud->UpdateView_Main();
}

// -- Fighting

void Unit_MainPlayer::FrameMove() {
    // Worked out anew from the health, so a hero whose health was restored acts again without
    // further notice.
    m_bIsLive = m_nNowHp > 0;
    if (!m_bIsLive) return;
    m_bIsWarpStop = !IsCoolTimeFull(m_szCoolTime_WarpStop);
    if (m_bIsWarpStop || !IsCoolTimeFull(m_szCoolTime_Skill_Attack) || !IsCoolTimeFull(m_szCoolTime_LevelUP)) return;

    auto& my = *K7DAziMgr::pUserData();
    // Chosen before the check below, so m_UnitTarget is already kept up to date while the hero
    // waits for its first start.
    m_UnitTarget = my.IsVDLPVPMode() ? GetNextNearestPlayerUnit(m_nTeam(), position()) : GetNextNearestTargetUnit();
    if (m_bIsFisrtEnter) return;

    auto* pMap = InGameMapMgr::Instance();
    Transform* pPost = nullptr;
    // In a dragon raid or a duel the hero fights from a fixed post of the map. Elsewhere, or
    // without a map, the post stays null and it walks up to its target.
    if (pMap && K7DAzi::Util::IsVDLDragonRaid())
        pPost = pMap->m_trn_Player_Battle_Position_DragonRaid;
    else if (pMap && K7DAzi::Util::IsVDLPVP())
        pPost = pMap->m_trn_Player_Battle_Position_PVP_My;
    Fight(m_UnitTarget, {.bAlwaysFaces = IsWizard(my.GetCharacterClass())}, pPost);
}

void Unit_MainPlayer::FrameMove_Wizard_Old(Unit_Base* TheUnit_Base) {
    Fight(TheUnit_Base,
          {.fCadence = 1.5, .fFarSpeed = 9, .bUsesWeapon = false, .bAlwaysFaces = true, .bStopsWithoutTarget = true},
          nullptr);
}

bool Unit_MainPlayer::DoSkillAttack(Unit_Base& TheToUnit) {
    // The guardian comes on top: its outcome is not asked, and a skill can follow in the same
    // call.
    DoGuardianAttack(TheToUnit);
    auto* pHud = UI_BaseInGameHud::Instance();
    // The lowest ready slot wins and only one is cast. If slots 0 and 2 are both full, 0 goes now
    // and 2 has to wait at least for the pause that this cast starts.
    for (size_t nSlot = 0; nSlot < kSkillSlots; ++nSlot) {
        auto* szGauge = UI_BaseInGameHud::m_szCoolTime_Skill_Gaugez[nSlot];
        // Without a HUD, or with automatic skills, a full gauge is enough; otherwise the player
        // must have clicked the slot. A click on a gauge that is still filling is not lost, since
        // the mark is cleared only at the cast.
        if (!IsCoolTimeFull(szGauge) || (pHud && !pHud->m_bAutoSkill && !pHud->m_bClicked_Skillz[nSlot])) continue;
        auto skill = K7DAziMgr::GetEquippedSkill(SkillPos(nSlot));
        if (!skill || !skill.infoSkill) continue;
        if (pHud) pHud->m_bClicked_Skillz[nSlot] = false;
        CastSkill(nSlot, *skill.infoSkill, TheToUnit);
        _CoolTimeMgr::Instance()->StartCoolTime(szGauge);
        // The slot's own gauge delays this skill alone, while this pause stops FrameMove
        // altogether, so no run or blow is ordered during the cast.
        _CoolTimeMgr::Instance()->StartCoolTime(m_szCoolTime_Skill_Attack);
        return true;
    }
    return false;
}

void Unit_MainPlayer::DoGuardianAttack(Unit_Base& TheToUnit) {
    constexpr int32_t kEffect = 113; // that all guardians share
    constexpr auto* szGauge = UI_BaseInGameHud::m_szCoolTime_SpecialSkill_Gauge;
    if (!IsCoolTimeFull(szGauge) || K7DAzi::Util::IsVDLPVP()) return;
    // Either the player has called the guardian or automatic time is left. A call made while the
    // gauge fills stays pending, because the flag is cleared only after the attack.
    if (!m_bIsGuardianAttack && K7DAziMgr::pUserData()->GetVDLGuardianAutoRemainSec() <= 0) return;
    m_pSkill_Base().DoSkillFx_To(kEffect, TheToUnit, ITEM_EQUIPPOS::GUARDIAN);
    PlayBattleSound(Format("Guardian_{0}", Dice::Show().Roll(0, 1)), TheToUnit.position(), 0.5f);
    m_bIsGuardianAttack = false;
    ShakeCamera();
    _CoolTimeMgr::Instance()->StartCoolTime(szGauge);
}

void Unit_MainPlayer::DoAnimEvent_Attack(int32_t nCode) {
    // Only the ordinary blows get their sound here; CastSkill has already played that of a skill.
    if (nCode >= 1 && nCode <= 3) PlayBattleSound(Format("knife_{0}", Dice::Show().Roll(3, 5)), kZero, 0.7f);
    Unit_Hero::DoAnimEvent_Attack(nCode);
}

// It turns to the player.
void Unit_MainPlayer::Pose(const std::string& szTrigger, const char* szPause) {
    // The pause starts even if the hero has fallen; only the pose is left out then.
    _CoolTimeMgr::Instance()->StartCoolTime(szPause);
    if (!m_bIsLive) return;
    StandStill();
    PlayAction(szTrigger);
    if (auto* pCamera = Camera::Main(GetWorld())) Face(pCamera->GetTransform().Position(), true);
}

// -- Being struck

// Only players and bosses make it flash.
void Unit_MainPlayer::OnHit(const _DmgInfo& damage) {
    m_nDmg = damage.nDmg;
    // A hit can come without an attacker's key, which must be ruled out before the key is read.
    if (auto& from = damage.fromKey; from && (from->bIsPilot() || K7DAzi::Util::IsBoss(*from)))
        DoAttacked(GetUnit(from), false);
    // TakeHit calls this last, after the new health and PlayDeath, so the flag already includes
    // this hit.
    if (auto* pHud = UI_BaseInGameHud::Instance(); pHud && !m_bIsLive) pHud->OnHeroFell();
}

void Unit_MainPlayer::SetDamaged(int32_t nTheDamage, ITEM_EQUIPPOS nTheItemEquipPos, bool) {
    // Announces the damage and nothing more; the health itself is set by TakeHit.
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_MainPlayer_Damaged>([&](auto& msg) {
        msg.nDamage = nTheDamage;
        msg.nItemEquipPos = nTheItemEquipPos;
    });
    DoVibrate();
}

void Unit_MainPlayer::DoVibrate() {
    // Keeps a burst of hits from becoming one long buzz: with hits at 10.0, 10.3 and 10.8 seconds
    // the device vibrates for the first and the last. The middle one does not restart the wait.
    if (Clock::GameTime() - m_fTime_Vibrate < 0.7) return;
    m_fTime_Vibrate = Clock::GameTime();
    if (OptionValueMgr::bUseVibration() && GetDevice().Vibrate) GetDevice().Vibrate();
}

// -- Mercenaries

Ptr<_EquippedItem> Unit_MainPlayer::GetEquipment() const { return K7DAziMgr::pPCInfo()->dicEquipped; }
bool Unit_MainPlayer::IsMercenaryDown(ITEM_EQUIPPOS nThePos) const {
    // Zero seconds left still counts as down. Only a negative value lets LoadMercenary fill the
    // slot.
    return K7DAzi::Util::GetRemainMercenaryRespawnSec(nThePos) >= 0;
}
void Unit_MainPlayer::OnMercenaryLoaded(Unit_Npc_Vehicle& mercenary) { mercenary.Do_Fx("InGame_Effect_Spawn"); }

// None before the room has named a map.
std::optional<vec3> Unit_MainPlayer::GetMercenaryPlace(size_t nSlot) const {
    // Distances along the hero's right: slot 0 stands 5 to the right, slot 1 5 to the left and
    // slot 2 10 to the right, beyond slot 0.
    static constexpr float kAside[] = {5, -5, 10};
    // With no place given, ChangePositionMercenary skips the unit: it is loaded already but not
    // spawned until a later call finds a place.
    if (m_nBattleMapIdx < 0 && m_bIsFirstSpawn) return {};
    return position() + right() * kAside[nSlot];
}

void Unit_MainPlayer::MSGSM_VD_Msg_MercenaryRespawn(const SM_VD_Msg_MercenaryRespawn& msg) {
    if (msg.nErrCode != ERRCODE::SUCCESS || msg.nPilotIdx != m_nPilotIdx()) return;
    for (auto& item : msg.mercenaryz)
        if (auto* pMercenary = item ? GetMercenary(item->nEquipPos) : nullptr) pMercenary->ReSpawn4Mercenary(*item);
    // The loop revives the units that still hold a slot; this fills the slots that had stayed
    // empty while their mercenaries were down, and gathers all at the hero's side.
    LoadMercenary();
}

// -- What the room says

void Unit_MainPlayer::DoMsg(const BasePacket* pThePacket) {
    if (!pThePacket) return;
    // Also takes null, so a message of another type simply counts as not succeeded and the chain
    // goes on.
    auto succeeded = [](auto* pMsg) { return pMsg && pMsg->nErrCode == ERRCODE::SUCCESS; };
    Unit_Hero::DoMsg(pThePacket);
    DoFlightMsg(pThePacket);

    if (auto info = FindReadyRecord(pThePacket, m_nPilotIdx())) {
        SetMissionPCInfo(info);
        m_bGameStart = true;
        // Has to be set before Spawn, which picks the first spawn position by the stage. The cast
        // is not checked, so FindReadyRecord must give a record only for this type of message.
        _gValueMgr::Instance()->m_nBattleStage = As<SM_K7_Req_MissionReady>(pThePacket)->MissionRoomInfo->nBattleStage;
        Spawn();
    } else if (auto* pRefresh = As<SM_K7_Msg_MissionUserRefresh>(pThePacket)) {
        if (!_bIsReady || !IsMe(pRefresh->missionPCInfo)) return;
        SetMissionPCInfo(pRefresh->missionPCInfo);
        m_dicWeaponLauncherz.clear();
    } else if (As<SM_VD_Msg_BattleStageChange>(pThePacket)) {
        DespawnNPC4NextStage();
    } else if (auto* pMove = As<SM_VD_Msg_PlayerPositionChange>(pThePacket)) {
        MSGSM_VD_Msg_PlayerPositionChange(*pMove);
    } else if (auto* pMercenaries = As<SM_VD_Msg_MercenaryRespawn>(pThePacket)) {
        MSGSM_VD_Msg_MercenaryRespawn(*pMercenaries);
    } else if (succeeded(As<SM_VD_Msg_MercenaryOpen>(pThePacket))) {
        LoadMercenary();
    } else if (auto* pEquip = As<SM_K7_Req_SkillEquip>(pThePacket)) {
        // Unlike at the start of the battle, the gauge begins empty, so a newly equipped skill has
        // to charge before its first use.
        SetSkillGauge(pEquip->nEquipPos, false);
    } else if (auto* pDuel = As<SM_VD_Req_PVPResult>(pThePacket);
               (succeeded(pDuel) && pDuel->bIsWin) || succeeded(As<SM_VD_Req_DungeonResult>(pThePacket))
               || succeeded(As<SM_VD_Msg_BattleStageBossClear>(pThePacket))) {
        // A duel also has to be won, while for a dungeon or a stage boss the success code is
        // enough.
        Pose("Victory", m_szCoolTime_Skill_Attack);
    } else if (succeeded(As<SM_VD_Msg_LevelUp>(pThePacket))) {
        Pose("LevelUp", m_szCoolTime_LevelUP);
    } else if (auto* pTest = As<_Msg4Client_VDL_AnimTest>(pThePacket)) {
        Pose(pTest->nAnim ? "LevelUp" : "Victory", m_szCoolTime_Skill_Attack);
    } else if (As<_Msg4Client_Test_Rigidbody_Addforce>(pThePacket) && m_Rigidbody) {
        m_Rigidbody->AddForce(kRight * 150.f);
    }
}
}
