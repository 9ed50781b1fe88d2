/*
 * Takes monsters and mercenaries through a battle: set-up, the hunt from frame to frame, the blow,
 * the hit, the fall and the way back to the pool. Spawn puts a prepared unit on the field, and
 * FrameMove then chooses between standing, running and striking. The room's messages arrive in
 * DoMsg, and damage goes through TakeHit to Despawn, which starts the DoKill routine. The handle
 * of that routine is shared state: IsDying reads it, and whoever revives a falling unit has to
 * stop it first, or the fall would still run to its end.
 */
#include "unit_npc_vehicle.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/messages/tests.h"
#include "battle/contents_loader.h"
#include "battle/hud_role.h"
#include "battle/map_mgr.h"
#include "battle/markers.h"
#include "battle/older/launchers.h"
#include "battle/older/movement.h"
#include "battle/path_mgr.h"
#include "battle/relays.h"
#include "core/clock.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "effects.h"
#include "engine/drawing/stage.h"
#include "engine/motion/paths.h"
#include "formulas/npc_calc.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/hits.h"
#include "service/battle_questions.h"
#include "state/user_data.h"
#include "unit_main_player.h"

namespace KVR7 {

// -- Coming to the battle

void Unit_Npc_Vehicle::DoInitializePassive(int32_t nTheMercenaryNum) {
    m_nMercenaryNum = nTheMercenaryNum;
    _pMissionObjKey = nullptr;
    Restart("InitializePassive", InitializePassive());
}

Routine Unit_Npc_Vehicle::InitializePassive() {
    m_bSpawnPosSetting = false;
    // What follows reads the owner, the mercenary's place and the info index one frame later, so a
    // caller may still set them after DoInitializePassive within the same frame.
    co_await NextFrame();
    SetUpBody(transform());
    if (m_bIsMercenary)
        _CoolTimeMgr::Instance()->AddCoolTime(m_szRespawnKey = m_szCoolTime_ReSpawn4Mercenary(), 4, true);
    if (m_bIsBonusMercenary()) _CoolTimeMgr::Instance()->AddCoolTime(m_szCoolTime_BonusMercenary_Drop(), 3, true);
    _bIsReady = true;
}

void Unit_Npc_Vehicle::SetBattleSetupInfoSync(int32_t nTheAirplaneInfoIdx, const Ptr<_MissionMakeObj>& obj,
                                              int32_t nTheMakeIdx) {
    m_nAirplaneInfoIdx = nTheAirplaneInfoIdx;
    // The record and the make index have to be in place before TakePath below, which looks up the
    // path with both.
    m_MissionMakeObj = obj;
    m_nMakeIdx = nTheMakeIdx;
    auto* pHud = UI_BaseInGameHud::Instance();
    if (pHud && obj && obj->IsBoss() && K7DAzi::Util::IsVDLDragonRaid() && m_pAirplaneInfo())
        pHud->SetDragonRaidBoss(*m_pAirplaneInfo());

    if (auto* pMarker = GetTransform().Find("Trn_InGame_Pointer/Part_InGame_Pointer"))
        m_pInGame_Pointer = &GetOrAdd<Part_InGame_Pointer>(pMarker->GetGameObject());
    // Written straight to the fields, which passes by SetHp and its gauge message. For a monster
    // the figure holds only until the respawn message brings the room's own; without a record it
    // is 100.
    m_nNowHp = m_nMaxHp =
        obj ? _MissionLib::NpcCalc::GetHP(obj->nObjectIdx, obj->nNPCGradeInfoIdx, obj->nTeam, K7DAziMgr::nBattleType(),
                                          K7DAziMgr::GetMissionPlayUserCnt(), m_nWavePlayCnt)
            : 100;
    Launcher_Base::Mount(*this, ITEM_EQUIPPOS::WEAPON_GUN);
    TakePath();
    // Raised whatever TakePath answers, so a unit without a round counts as placed too.
    m_bSpawnPosSetting = true;
}

Routine Unit_Npc_Vehicle::SpawnPositionSetting() {
    while (!InGamePathMgr::CheckIsReady()) co_await NextFrame();
    TakePath();
    while (!m_pNpcVehicleMove || m_pNpcVehicleMove->m_bPathFinding) co_await NextFrame();
    m_bSpawnPosSetting = true;
}

void Unit_Npc_Vehicle::Spawn() {
    // This replaces the base's Spawn and does not call it: there is no test for a unit that is
    // already out, and the health is left alone. Whoever calls it sets the health, as the respawn
    // message and the test message do right afterwards.
    _bIsReady = m_bIsSpawn = m_bIsLive = true;
    Show();
    const bool bIsBoss = m_MissionMakeObj && m_MissionMakeObj->IsBoss();
    SetUpAgent(m_bIsMercenary ? 6.6f : 6, bIsBoss ? 2.5f : 1.5f, m_bIsMercenary ? 50 : bIsBoss ? 30 : 55);
    m_Rigidbody->mass = bIsBoss ? 12 : 3; // lighter ones are driven to the edge of the map, blow by blow
    PlaceAt(m_vSpawnPos);
    rotation(m_qSpawnRot);
    ShowPointer(true);
    SetFlag(m_bIsMercenary);
    DoInit();
    InitChangeMaterial();
    Restart("Resize", Resize(0, 1, bIsBoss ? 0.6f : 0.25f));
    if (!m_bIsMercenary)
        DespawnEffect(SpawnEffect(bIsBoss ? "InGame_Effect_Appear_Boss" : "InGame_Effect_Appear", position(), false),
                      2);
}

// Nobody comes or goes from one frame to the next. Only the figure changes: body and reach are there at once.
Routine Unit_Npc_Vehicle::Resize(float fFrom, float fTo, float fSeconds) {
    // The first pass draws the starting size at once. Smoothstep holds t within 0 and 1, so a long
    // last frame still ends exactly on fTo. Growing from 0 to 1, a quarter of the time gives a
    // size of about 0.16 and half of it 0.5. The floor of 0.01 keeps the scale from reaching zero,
    // also at the end of shrinking. The loop ends early if the figure is gone.
    for (float t = 0; trn_Model_Vehicle; t += float(GetWorld().delta) / fSeconds) {
        trn_Model_Vehicle->SetLocalScale(vec3(std::max(Lerp(fFrom, fTo, glm::smoothstep(0.f, 1.f, t)), 0.01f)));
        if (t >= 1) break;
        co_await NextFrame();
    }
}

void Unit_Npc_Vehicle::DoInit() {
    SetMaterialValue("M413_Hit", "_Toggle_Hit", 0);
    SetMaterialValue("M413_Hit", "_Shader_Switch", 0);
    SetMaterialValue("M413_Hit", "_Dissolve_Slider", 1);
}

void Unit_Npc_Vehicle::ShowPointer(bool bVisible) {
    if (!m_pInGame_Pointer) return;
    // Hiding only passes the flag on; the pointer object itself is not switched off here.
    if (bVisible) SetActive(m_pInGame_Pointer, true);
    m_pInGame_Pointer->SetFlag(bVisible, m_bIsMercenary);
}

// The loader has made this unit a moment ago, from the same message.
void Unit_Npc_Vehicle::MSG_SM_K7_Msg_MissionRespawn(const SM_K7_Msg_MissionRespawn& msg) {
    if (m_bIsMercenary || nObjKey() == -1) return;
    // Set before the search, so the wave starts the game also for a monster that is not in its
    // list.
    m_bGameStart = true;
    auto* pEntry = std::ranges::find_if(msg.NPCInfoz, [&](auto& obj) { return obj && obj->nObjKey == nObjKey(); });
    if (pEntry == msg.NPCInfoz.end()) return;
    if (IsDying()) return GiveUpKey(); // the room has a new monster of this key, and the loader a new unit

    auto& units = ContentsLoader_InGame::Instance()->m_dicNpcUnitz;
    // Enters itself only where the key finds no unit, so one that is already listed is not pushed
    // out.
    if (!GetNPCUnit(nObjKey())) units[nObjKey()] = this;
    SetLayer(Format("Team{0}", m_nTeam()).c_str(), transform(), true);
    m_nMaxHp = (*pEntry)->nMaxHP;
    Spawn((*pEntry)->nWavePlayCnt);
    // Comes after Spawn, which does not touch the health. It also runs through Unit_Npc::SetHp, so
    // the gauge of a realm war is brought up to date.
    SetHp((*pEntry)->nNowHP);
}

void Unit_Npc_Vehicle::ReSpawn4Mercenary(const _MercenaryItemInfo& item) {
    // Has to come first: a DoKill still under way would go on to shrink the revived unit and
    // release it.
    GetWorld().routines.Stop(m_CrtDoKill);
    m_nMaxHp = item.nMaxHp;
    SetHp(item.nNowHP);
    // DoKill switched the agent off.
    if (m_Agent) m_Agent->enabled = true;
    ForgetReach();
    // Until this cool time is full again, IsMercenaryAwake answers false and the unit stands
    // still.
    _CoolTimeMgr::Instance()->StartCoolTime(m_szRespawnKey);
    PlayIdle();
    Restart("Resize", Resize(0, 1, 0.25f));
    Do_Fx("InGame_Effect_Spawn");
}

std::string Unit_Npc_Vehicle::m_szCoolTime_ReSpawn4Mercenary() const {
    return Format("m_szCoolTime_ReSpawn4Mercenary_{0}_{1}",
                  m_OwnerUnit4Mercenary ? m_OwnerUnit4Mercenary->nObjKey() : -1, m_MercenaryPos);
}
std::string Unit_Npc_Vehicle::m_szCoolTime_BonusMercenary_Drop() const {
    // The key holds nothing but the info index, so units of the same index share one cool time.
    return Format("m_szCoolTime_BonusMercenary_Drop_{0}", m_nAirplaneInfoIdx);
}

// -- Fighting

void Unit_Npc_Vehicle::FrameMove() {
    if (!m_bIsLive) return StandStill();
    auto* pHero = Unit_MainPlayer::Instance();
    // This test also guards what comes below: IsMercenaryAwake and both FrameMove variants use the
    // hero without asking whether there is one.
    if (!pHero || pHero->m_bIsFisrtEnter) return StandStill(); // nobody begins before the hero may
    if (!m_bIsMercenary) return FrameMove_Normal();
    if (!IsMercenaryAwake()) return StandStill();
    if (m_bIsBonusMercenary() && IsCoolTimeFull(m_szCoolTime_BonusMercenary_Drop())) {
        StartRoutine(DoDropItem(Dice::Show().Roll(3, 9), 0, true), "DoDropItem");
        _CoolTimeMgr::Instance()->StartCoolTime(m_szCoolTime_BonusMercenary_Drop());
    }
    FrameMove_Mercenary();
}

bool Unit_Npc_Vehicle::IsMercenaryAwake() const {
    // The hero's warp stop holds back only mercenaries on the hero's side; those of the other side
    // go on.
    return !(IsOnMySide() && Unit_MainPlayer::Instance()->m_bIsWarpStop) && IsCoolTimeFull(m_szRespawnKey);
}

Transform* Unit_Npc_Vehicle::GetTargetPos4DragonRaid_PVP() const {
    auto* pMap = InGameMapMgr::Instance();
    const bool bIsRaid = K7DAzi::Util::IsVDLDragonRaid();
    if (!pMap) return nullptr;
    // Of the monsters, only those of a dragon raid have a post, and they share the same one.
    if (!m_bIsMercenary) return bIsRaid ? pMap->m_trn_Boss_Battle_Position_DragonRaid.get() : nullptr;
    if (!bIsRaid && !K7DAzi::Util::IsVDLPVP()) return nullptr;
    auto& posts = bIsRaid        ? pMap->m_trn_Mercenary_Battle_Position_DragonRaid
                  : IsOnMySide() ? pMap->m_trn_Mercenary_Battle_Position_PVP_My
                                 : pMap->m_trn_Mercenary_Battle_Position_PVP_Enemy;
    // The cast turns a number of -1 into a huge one, so it fails this test just like a number past
    // the end.
    if (size_t(m_nMercenaryNum) < posts.size()) return posts[m_nMercenaryNum];
    DebugEx::LogWarning("ERR~~!! GetTargetPos4DragonRaid_PVP [{0}]", m_nMercenaryNum);
    return posts[0];
}

void Unit_Npc_Vehicle::FrameMove_Normal() {
    auto& hero = *Unit_MainPlayer::Instance();
    auto* pPost = GetTargetPos4DragonRaid_PVP();
    const vec3 place = pPost ? pPost->Position() : hero.position();
    const float fDistance = glm::distance(position(), place);
    Face(hero.position());
    // Without a post the distance to the hero decides: beyond 27 it gives up the run, from 7 to 27
    // it comes closer, and below 7 it stands and strikes. At 12 it runs, at 30 it does not. With a
    // post it runs there from any distance of 2 or more, and strikes only once it has arrived.
    if (!pPost && fDistance > 27) return FinishRun();
    if (fDistance >= (pPost ? 2 : 7)) return RunTo(place, 15);
    StandStill();
    if (IsAttackDue(1.1)) PlayAttack(Dice::Show().Roll(1, 3));
}

void Unit_Npc_Vehicle::FrameMove_Mercenary() {
    auto& hero = *Unit_MainPlayer::Instance();
    auto* pPost = GetTargetPos4DragonRaid_PVP();
    // The post comes before any enemy: a mercenary more than 2 away from it goes back without
    // looking for a target.
    if (pPost && glm::distance(position(), pPost->Position()) > 2) return RunTo(pPost->Position());
    // The distance is taken to the main hero, whoever the owner is. At 12 it only runs after the
    // hero; at 20 one of the hero's own also has the hero call ChangePositionMercenary.
    if (!pPost && DistanceTo(hero) > 10) {
        RunTo(hero.position());
        if (DistanceTo(hero) > 18 && m_OwnerUnit4Mercenary.get() == &hero) hero.ChangePositionMercenary();
        return;
    }

    m_UnitTarget = GetNextNearestPlayerUnit(m_nTeam4Mercenary, position());
    if (!m_UnitTarget) m_UnitTarget = GetNextNearestTargetUnit();
    if (!m_UnitTarget) return StandStill();
    // With a post it does not chase: it turns to the target and strikes from where it stands.
    if (!pPost && DistanceTo(*m_UnitTarget) >= 6.5f) return RunTo(m_UnitTarget->position());
    Face(m_UnitTarget->position());
    StandStill();
    if (!IsAttackDue(0.8)) return;
    const int32_t nPick = Dice::Show().Roll(1, 4);
    // Four results fall on three attacks: 4 counts as 1, so attack 1 has two of the four chances
    // and attacks 2 and 3 have one each.
    PlayAttack(nPick == 4 ? 1 : nPick);
}

// Only monsters hurt mercenaries.
void Unit_Npc_Vehicle::DoAnimEvent_Attack(int32_t) {
    // A mercenary's blow is reported under its own place, a monster's under the gun that was
    // mounted at set-up.
    for (auto& pEnemy : GetEnemiesInReach())
        if (!m_bIsMercenary || !pEnemy->m_bIsMercenary)
            ReportHit(*pEnemy, m_bIsMercenary ? m_MercenaryPos : ITEM_EQUIPPOS::WEAPON_GUN, true);
}

// -- Being struck, and falling

// The room tells of a kill before it answers the hit. One that it sends away gets only the answer, and drops nothing.
void Unit_Npc_Vehicle::TakeHit(const Ptr<_DmgInfo>& damage) {
    // The record is read only for monsters. The test for a mercenary has to stay in front of it,
    // since one may have been set up without a record.
    DoAttacked(GetUnit(damage->fromKey), !m_bIsMercenary && !m_MissionMakeObj->IsNotMovedBackNpc());
    DoShowDamage(damage, m_bIsMercenary && IsOnMySide());
    // An answer that comes late must not give a falling unit its health back, so the room's figure
    // counts only while it is not dying.
    SetHp(IsDying() ? 0 : damage->nNowHp);
    if (!m_bIsLive) Despawn();
}

void Unit_Npc_Vehicle::DoHitMsg4Mercenary(const Ptr<_DmgInfo>& damage) {
    if (m_bIsMercenary) TakeHit(damage);
}

void Unit_Npc_Vehicle::MSGSM_VD_Msg_NpcDie(const SM_VD_Msg_NpcDie& msg) {
    // Despawn clears m_bIsLive, so a second notice of the same death brings no second drop.
    if (msg.nErrCode != ERRCODE::SUCCESS || !m_bIsLive) return;
    if (std::ranges::none_of(msg.dieNpcz, [&](auto& key) { return IsMe(key); })) return;
    auto& dice = Dice::Show();
    const bool bIsBoss = K7DAzi::Util::IsBoss(*m_MissionMakeObj);
    const int32_t nGhemCnt = bIsBoss ? dice.Roll(6, 8) : dice.Roll(1, 2);
    const int32_t nStarCnt = bIsBoss ? dice.Roll(6, 9) : dice.Roll(1, 3);
    // A common monster's cry follows the last digit of the stage: stage 37 plays NPC_death_7. A
    // boss draws its cry by dice.
    const int32_t nCry = bIsBoss ? dice.Roll(0, 10) : K7DAziMgr::pUserData()->nBattleStage() % 10;
    StartRoutine(DoDropItem(nGhemCnt, nStarCnt, false), "DoDropItem");
    PlayBattleSound(Format("NPC_death_{0}", nCry), kZero, bIsBoss ? 1 : 0.25f);
    Despawn();
}

void Unit_Npc_Vehicle::Despawn() {
    // Leaves m_bIsSpawn set, because DoKill ends at once without it. The base's Despawn, which
    // clears it, runs later in ReturnToPool.
    m_bIsLive = m_bAttacked = false;
    // The death notice and the answer to the hit can both lead here. The test keeps a second call
    // from starting another fall and overwriting the handle of the first.
    if (!IsDying()) m_CrtDoKill = StartRoutine(DoKill(), "DoKill");
}

Routine Unit_Npc_Vehicle::DoKill() {
    if (!_bIsReady || !m_bIsSpawn) co_return;
    ShowPointer(false);
    PlayDeath();
    m_Agent->enabled = false;
    SetMaterialValue("M413_Hit", "_Shader_Switch", 0);
    co_await Seconds(0.7); // it has come to lie
    // The body lies for up to 3.4 seconds more, or until somebody needs the spot. With the waits
    // before and after, the whole fall takes about 4.5 seconds at most and 1.1 at least.
    co_await Until([this, fEnd = Clock::GameTime() + 3.4] { return Clock::GameTime() >= fEnd || IsStoodIn(); });
    Restart("Resize", Resize(1, 0, 0.35f));
    // A little longer than the 0.35 seconds of shrinking, so the figure is small before it is
    // taken away.
    co_await Seconds(0.4);

    if (auto* pOwner = dynamic_cast<Unit_Hero*>(m_OwnerUnit4Mercenary.get())) {
        pOwner->ReleaseMercenary(m_nMercenaryNum);
    } else {
        // Before the return, because ReturnToPool carries over the key that it finds.
        GiveUpKey();
        ReturnToPool(SpawnPoolMgr::m_szPoolName_NPC());
    }
}

// Where somebody else stands or appears, the fallen make room.
bool Unit_Npc_Vehicle::IsStoodIn() const {
    return std::ranges::any_of(GetWorld().All<NavAgent>(), [this](NavAgent* pAgent) {
        // The fallen unit does not count itself, since Despawn has cleared its m_bIsLive. Those
        // who merely run past do not count either. An agent with a radius of 1.5 claims the spot
        // from less than 2.3 away.
        auto* pUnit = pAgent->Working() ? pAgent->GetGameObject().Get<Unit_Base>() : nullptr;
        return pUnit && pUnit->m_bIsLive && !pUnit->IsRunning() && DistanceTo(*pUnit) < pAgent->radius + 0.8f;
    });
}

void Unit_Npc_Vehicle::GiveUpKey() {
    auto* pLoader = ContentsLoader_InGame::Instance();
    // The entry may already belong to a newer unit with the same key, so it is erased only if it
    // still points here.
    if (pLoader && pLoader->GetNpcUnit(nObjKey()) == this) pLoader->m_dicNpcUnitz.erase(nObjKey());
    _pMissionObjKey = Make<_MissionObjKey>(int64_t{-1}, m_nTeam(), true);
}

// It still hears the bus there, so it must answer to no key.
void Unit_Npc_Vehicle::ReturnToPool(const std::string& szThePoolName) {
    GetWorld().routines.Stop(m_CrtDoKill);
    StandStill();
    // The base's Despawn clears the key, and a cleared key is made anew for the next who asks.
    // Putting the old one back keeps a key of -1 in force while the unit is pooled.
    auto key = _pMissionObjKey;
    Unit_Npc::Despawn();
    _pMissionObjKey = key;
    SpawnPoolMgr::DespawnItem(szThePoolName, transform());
}

Routine Unit_Npc_Vehicle::DoDropItem(int32_t nGhemCnt, int32_t nStarCnt, bool bIsBonusMercenary) {
    // One item a frame, ghems before stars: with 2 and 3, passes 0 and 1 give ghems and passes 2
    // to 4 give stars. If an effect cannot be had, the rest of the drop is given up.
    for (int32_t i = 0; i < nGhemCnt + nStarCnt; ++i) {
        co_await NextFrame();
        const char* szName = i >= nGhemCnt       ? "Effect_InGame_Star"
                             : bIsBonusMercenary ? "Effect_InGame_Mercenary_Ghem"
                                                 : "Effect_InGame_Ghem";
        auto* pItem = SpawnEffect(szName, position(), false);
        if (!pItem) {
            DebugEx::LogWarning("ERR trnTempEffect == null {0}", szName);
            break;
        }
        if (i < nGhemCnt) PlayBattleSound("ring_1", position(), 0.25f);
        auto& drop = GetOrAdd<DropItem>(pItem->GetGameObject());
        // The routine is started on the item and not on this unit, which may be back in its pool
        // before the item has finished moving.
        drop.StartRoutine(drop.DoMoveItem(true, position(), pItem, bIsBonusMercenary), "DoMoveItem");
    }
}

Routine Unit_Npc_Vehicle::ChangeMaterial_New() {
    auto tint = [this](Color color) {
        // Looked up anew for each tint, as the figure may have changed during the second between
        // them.
        if (auto* pRenderer = m_Animator ? m_Animator->GetGameObject().Get<MeshRenderer>() : nullptr)
            pRenderer->color = color;
    };
    tint({1, 0, 0, 1});
    co_await Seconds(1);
    tint({1, 1, 1, 1});
}

void Unit_Npc_Vehicle::OnDestroy() {
    if (m_bIsMercenary) _CoolTimeMgr::Instance()->DelCoolTime(m_szRespawnKey);
    Unit_Npc::OnDestroy();
}

// -- What the room says

bool Unit_Npc_Vehicle::IsMe(const Ptr<_MissionObjKey>& key) const {
    // A unit that gave up its key has -1 and must not match another -1. The test of bIsNpc keeps
    // out a player's key with the same number.
    return key && key->bIsNpc && nObjKey() != -1 && key->nObjKey == nObjKey();
}

void Unit_Npc_Vehicle::DoMsg(const BasePacket* pThePacket) {
    if (!pThePacket) return;
    if (auto* pHits = As<SM_K7_Req_Hit>(pThePacket)) {
        // One message can carry hits on several units, so all entries are looked through. Those on
        // mercenaries are left to DoHitMsg4Mercenary.
        for (auto& damage : pHits->listDmgInfo)
            if (damage && IsMe(damage->toKey) && !damage->bIsToMercenary) TakeHit(damage);
    } else if (auto* pDeaths = As<SM_VD_Msg_NpcDie>(pThePacket)) {
        MSGSM_VD_Msg_NpcDie(*pDeaths);
    } else if (auto* pWave = As<SM_K7_Msg_MissionRespawn>(pThePacket)) {
        MSG_SM_K7_Msg_MissionRespawn(*pWave);
    } else if (FindReadyRecord(pThePacket, K7DAziMgr::GetMyPilotIdx())) {
        m_bGameStart = true;
        // A unit that has not spawned yet is kept inactive, although the game has begun.
        SetActive(m_bIsSpawn);
    } else if (As<SM_VD_Msg_PlayerPositionChange>(pThePacket)) {
        ForgetReach();
    } else if (As<_Msg4Client_Side_Pointer>(pThePacket)) {
        SetActive(m_pInGame_Pointer, true);
    } else if (m_bIsSpawn) {
        DoTestMsg(pThePacket);
    }
}

void Unit_Npc_Vehicle::DoTestMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_Test_Rigidbody_Addforce>(pThePacket)) {
        DoAttacked(Unit_MainPlayer::Instance(), true);
        StartFlash();
    } else if (As<_Msg4Client_Test_Change_Material>(pThePacket)) {
        StartFlash();
    } else if (As<_Msg4Client_Test_KILL>(pThePacket)) {
        Despawn();
    } else if (As<_Msg4Client_Test_DropItem>(pThePacket) && m_bIsLive) {
        StartRoutine(DoDropItem(1, 0, false));
    } else if (As<_Msg4Client_TEST_Respawn>(pThePacket)) {
        // As in ReSpawn4Mercenary, the fall has to be stopped before the unit is put back.
        GetWorld().routines.Stop(m_CrtDoKill);
        Spawn(1);
        SetHp(100);
        PlayIdle();
    }
}
}
