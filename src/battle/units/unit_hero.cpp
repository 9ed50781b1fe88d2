/*
 * Takes a hero from its battle record to a body on the map, decides what it does in a fight and
 * applies what the room reports about it. SetMissionPCInfo stores the record for which SetUpFigure
 * waits; that routine then loads the model and looks up the spawn point. Fight chooses between
 * running, waiting, a skill and a blow, while hits are reported from the animation events through
 * AttackCheck. Damage to the hero itself comes back by DoMsg, which takes the new health from the
 * message. LoadMercenary keeps the mercenary slots in line with the equipment.
 */
#include "unit_hero.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/tests.h"
#include "battle/camera.h"
#include "battle/contents_loader.h"
#include "battle/models.h"
#include "battle/path_mgr.h"
#include "battle/position_pools.h"
#include "battle/skills/skill_base.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "effects.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "tables/airplanes.h"
#include "tables/progress.h"
#include "tables/skills.h"
#include "ui/resource_mgr.h"
#include "unit_npc_vehicle.h"

namespace KVR7 {

// -- Coming to the battle

void Unit_Hero::SetMissionPCInfo(const Ptr<_MissionPCInfo>& pTheMissionPCInfo) {
    // A null record is stored too, but the key, the layers and the maximum health then keep their
    // former values.
    _pMissionPCInfo = pTheMissionPCInfo;
    if (!_pMissionPCInfo) return;
    _pMissionObjKey = Make<_MissionObjKey>(_pMissionPCInfo->nPilotIdx, _pMissionPCInfo->nTeam, false);
    const Layer layer(Format("Team{0}", m_nTeam()).c_str());
    SetLayer(layer); // its collider is here
    SetLayer(layer, trn_Model_Airplane);
    m_nFinishPhase = -1;
    // Only the maximum changes here; the current health is left to SetUpFigure, Spawn and the
    // room's messages.
    m_nMaxHp = _pMissionPCInfo->nMaxHP;
}
Ptr<_MissionPCInfo> Unit_Hero::m_pMissionPCInfo() const { return _pMissionPCInfo; }
Model_Airplane* Unit_Hero::m_pModel_Airplane() const { return dynamic_cast<Model_Airplane*>(m_pModel.get()); }

std::string Unit_Hero::GetPoolName() const {
    return GetPoolType() == ENUM_POOL_TYPE::MINE ? SpawnPoolMgr::m_szPoolName_Mine()
                                                 : SpawnPoolMgr::m_szPoolName_InGame();
}

// The format is taken by value because the routine is suspended while it waits for the record, and
// a reference could outlive the caller's string.
Routine Unit_Hero::SetUpFigure(std::string szNameFormat) {
    while (!_pMissionPCInfo) co_await NextFrame();
    GetGameObject().name = Format(szNameFormat, _pMissionPCInfo->szNickName);
    auto figure = _pMissionPCInfo->equippedPlaneItem();
    m_nAirplaneInfoIdx = figure ? figure->nInfoIdx : -1;

    m_pModel = ResourceMgr::LoadPrefab<Model_Airplane>(trn_Model_Airplane, "Model_Base", GetPoolName());
    Transform* pFigure = nullptr;
    if (m_pModel && m_pAirplaneInfo()) {
        m_pModel->localPosition(kZero);
        m_pModel->localRotation(kNoRotation);
        pFigure = m_pModel->LoadModel(m_pAirplaneInfo()->szModelFileName, GetPoolName());
    }
    // Runs with a null figure as well, when the base model or the plane's table row was not found.
    SetUpBody(pFigure);
    m_nNowHp = m_nMaxHp;
    co_await SpawnPositionSetting();
}

Routine Unit_Hero::SpawnPositionSetting() {
    m_bSpawnPosSetting = false;
    while (!InGamePathMgr::CheckIsReady()) co_await NextFrame();
    const int32_t nNation = _pMissionPCInfo->nNationCode;
    // Nation 1 takes the path of team 1 and nation 0 that of team 2. Any other nation also looks
    // up team 2's path, but the condition below drops the point and the former spawn position
    // stays.
    const int32_t nPath = nNation == 1 ? InGamePathMgr::PATH_INDEX_TEAM1 : InGamePathMgr::PATH_INDEX_TEAM2;
    if (auto* pPoint = InGamePathMgr::GetPath(nPath, _pMissionPCInfo->nReapawnPos);
        pPoint && (nNation == 0 || nNation == 1)) {
        m_vSpawnPos = pPoint->Position();
        m_qSpawnRot = pPoint->Rotation();
    }
    // Set even if no point was found: it tells that the search is over, not that it succeeded.
    m_bSpawnPosSetting = true;
}

// Without such a point on the map it stays where it is.
void Unit_Hero::PlaceAtSpawnPoint(const std::string& szSpawnPosition) {
    auto* pPoint = Pool_SpawnPosMgr::GetSpawnPos(szSpawnPosition);
    if (!pPoint) DebugEx::LogWarning("ERR~~!! szTempPosnName == null [{0}]", szSpawnPosition);
    PlaceAt(pPoint ? pPoint->Position() : position());
    // The rotation comes from the path point that SpawnPositionSetting stored, not from the named
    // point.
    rotation(m_qSpawnRot);
}

void Unit_Hero::Enter(const std::string& szSpawnPosition, float fRadius, int32_t nPriority) {
    SetUpAgent(7, fRadius, nPriority);
    PlaceAtSpawnPoint(szSpawnPosition);
    m_nUnitState = UNIT_STATE::Idle;
    SendMsg_UnitState();
}

// -- Fighting

void Unit_Hero::Fight(Unit_Base* pTarget, const Style& style, const Transform* pPost) {
    // This comes before the post is looked at, so a hero without a target does not walk to its
    // post either.
    if (!pTarget) return style.bStopsWithoutTarget ? StandStill() : FinishRun();
    const vec3 place = pPost ? pPost->Position() : pTarget->position();
    // A post has to be reached within 2 units, a target within 7. With a target 6 units away the
    // hero stops and strikes; with a post 6 units away it still runs. At a post the distance to
    // the target is not asked.
    const bool bIsThere = glm::distance(position(), place) < (pPost ? 2 : 7);
    if (bIsThere || style.bAlwaysFaces) Face(pTarget->position());
    if (!bIsThere) return RunTo(place, style.fFarSpeed);

    StandStill();
    // No skill is tried before the cadence allows an attack, and a skill that was cast ends the
    // call, so that no ordinary blow starts on top of it.
    if (!IsAttackDue(style.fCadence) || (style.bUsesSkills && DoSkillAttack(*pTarget))) return;
    if (style.bUsesWeapon) PlayAttack(Dice::Show().Roll(1, 3));
}

bool Unit_Hero::IsWizard(VDL_CHARACTER_CLASS nClass) {
    using enum VDL_CHARACTER_CLASS;
    if (nClass != WARRIOR && nClass != PALADIN && nClass != WIZARD)
        DebugEx::LogWarning("ERR~~!! switch (K7DAziMgr.pUserData.GetCharacterClass()) [{0}]", Int(nClass));
    return nClass == WIZARD;
}

void Unit_Hero::CastSkill(size_t nSlot, const SkillInfo& skill, Unit_Base& target) {
    // One sound for each slot, so nSlot has to be 0 to 3. Starting the cooldowns is left to the
    // caller.
    static constexpr const char* kSounds[] = {"knife_2", "knife_0", "Skill_1", "knife_2"};
    m_pSkill_Base().DoSkillFx_To(skill.nIdx, target, SkillPos(nSlot));
    PlayBattleSound(kSounds[nSlot], target.position());
    PlayAction(skill.szSkill_Animation);
}

void Unit_Hero::DoAnimEvent_Attack(int32_t nCode) {
    // The clips are not in the order of the slots, hence the table: code 208 reads entry 7, which
    // is 2, and strikes as SkillPos(2), the third skill.
    static constexpr size_t kSlots[] = {1, 1, 1, 0, 0, 0, 1, 2, 2, 3, 2, 2, 0, 3, 3, 3}; // of the clips 201 to 216
    if (nCode >= 201 && nCode <= 216) {
        AttackCheck(SkillPos(kSlots[nCode - 201]), true);
        return ShakeCamera();
    }
    // An unknown code is only logged; it still strikes with the weapon and shows the sweep.
    if (nCode < 1 || nCode > 3) DebugEx::LogWarning("ERR~~!! switch (nTheintParameter) [{0}]", nCode);
    AttackCheck(ITEM_EQUIPPOS::WEAPON_MISSILE, true);
    if (auto* pSweep = SpawnEffect("InGame_Effect_Sweep", position())) { // no blade is as long as its reach
        pSweep->SetRotation(rotation());
        DespawnEffect(pSweep, 0.25f);
    }
}

// A wizard's ordinary blow.
void Unit_Hero::DoAnimEvent_FX(int32_t) {
    constexpr int32_t kFireball = 114;
    // Nothing is fired if the target or the projectile's origin is missing when the clip reaches
    // this event.
    if (m_UnitTarget && m_trnProjectile) m_pSkill_Base().DoSkillFx_Fire(kFireball, *m_trnProjectile, *m_UnitTarget, 2);
}

void Unit_Hero::AttackCheck(ITEM_EQUIPPOS TheEquipPos, bool bIsCritical) {
    // Goes by reach and not by m_UnitTarget, so one swing can report several enemies. Mercenaries
    // are passed over.
    for (auto& pEnemy : GetEnemiesInReach())
        if (!pEnemy->m_bIsMercenary) ReportHit(*pEnemy, TheEquipPos, bIsCritical);
}

void Unit_Hero::ShakeCamera() {
    if (auto* pCamera = Object_InGame_Camera::Instance()) pCamera->MSG_Msg4Client_Camera_Shake();
}

// -- Mercenaries

Ptr<_EquippedItem> Unit_Hero::GetEquipment() const { return _pMissionPCInfo ? _pMissionPCInfo->dicEquipped : nullptr; }

void Unit_Hero::LoadMercenary() {
    auto equipment = GetEquipment();
    // Without equipment no slot is touched, but the mercenaries already there are still called to
    // their places at the end.
    for (size_t nSlot = 0; equipment && nSlot < m_Mercenaryz.size(); ++nSlot) {
        const auto nPos = ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::MERCENARY1) + int32_t(nSlot));
        auto item = equipment->GetEquippedItem<_MercenaryItemInfo>(nPos);
        auto* pInfo = item ? Infoz<MercenaryInfo>(item->nInfoIdx) : nullptr;
        // An item without a table row ends the whole call, including the later slots and the
        // placing. An empty slot has no item and simply goes on.
        if (item && !pInfo) return DebugEx::LogWarning("ERR~~!! if (TempMercenaryInfo == null) [{0}]", item->nInfoIdx);

        // This must stay a reference: ReleaseMercenary empties the slot itself, the check after it
        // then sees null, and the replacement is spawned in the same pass.
        auto& pUnit = m_Mercenaryz[nSlot];
        if (pUnit && (!pInfo || pUnit->m_nAirplaneInfoIdx != pInfo->nAirplaneInfoIdx)) ReleaseMercenary(int32_t(nSlot));
        if (pUnit || !pInfo || IsMercenaryDown(nPos)) continue;
        pUnit = ContentsLoader_InGame::Instance()->SpawnMercenary(pInfo->nAirplaneInfoIdx, GetPoolType(), this);
        if (!pUnit) continue;
        pUnit->m_nTeam4Mercenary = m_nTeam();
        // GetMercenary finds a unit by this position, so hits and respawns addressed to the slot
        // depend on it.
        pUnit->m_MercenaryPos = nPos;
        pUnit->DoInitializePassive(int32_t(nSlot));
        pUnit->SetBattleSetupInfoSync(pInfo->nAirplaneInfoIdx, nullptr, 0);
        if (auto* pList = GetMercenaryList()) pList->push_back(pUnit);
        OnMercenaryLoaded(*pUnit);
    }
    ChangePositionMercenary();
}

// The fallen lie where they are.
void Unit_Hero::ChangePositionMercenary() {
    for (size_t nSlot = 0; nSlot < m_Mercenaryz.size(); ++nSlot) {
        auto& pUnit = m_Mercenaryz[nSlot];
        auto place = GetMercenaryPlace(nSlot);
        if (!pUnit || !place || pUnit->IsDying()) continue;
        // Spawn takes no arguments, so the place and the rotation have to be stored before it is
        // called.
        pUnit->m_vSpawnPos = *place;
        pUnit->m_qSpawnRot = rotation();
        pUnit->Spawn();
    }
}

void Unit_Hero::ReleaseMercenary(int32_t nSlot) {
    if (nSlot < 0 || nSlot > 2) return DebugEx::LogWarning("Err~~!! switch (nTheMercenarySlot) [{0}]", nSlot);
    // The slot is emptied first, and the list below is cleared of the unit before it returns to
    // the pool, so neither still leads to a pooled unit.
    Unit_Npc_Vehicle* pUnit = std::exchange(m_Mercenaryz[nSlot], nullptr);
    if (!pUnit) return DebugEx::LogWarning("Err~~!! m_Mercenary{0} == null [{1}]", nSlot + 1, nSlot);
    if (auto* pList = GetMercenaryList()) std::erase(*pList, pUnit);
    pUnit->ReturnToPool(GetPoolName());
}

Unit_Npc_Vehicle* Unit_Hero::GetMercenary(ITEM_EQUIPPOS nThePos) const {
    for (auto& pUnit : m_Mercenaryz)
        if (pUnit && pUnit->m_MercenaryPos == nThePos) return pUnit;
    return nullptr;
}

// -- What the room says

bool Unit_Hero::IsMe(const Ptr<_MissionObjKey>& key) const {
    // The index alone is not enough, the key must also be that of a pilot. A null key is nobody's.
    return key && key->bIsPilot() && key->nPilotIdx() == m_nPilotIdx();
}
bool Unit_Hero::IsMe(const Ptr<_MissionPCInfo>& info) const { return info && info->nPilotIdx == m_nPilotIdx(); }

void Unit_Hero::DoMsg(const BasePacket* pThePacket) {
    if (auto* pHits = As<SM_K7_Req_Hit>(pThePacket)) {
        for (auto& damage : pHits->listDmgInfo)
            if (damage && IsMe(damage->toKey)) TakeHit(damage);
    } else if (auto* pHeals = As<SM_K7_Msg_Heal>(pThePacket); pHeals && pHeals->nErrCode == ERRCODE::SUCCESS) {
        // A heal for a mercenary carries its owner's key, so without the last check it would
        // overwrite the hero's own health. The message holds the resulting health, not the amount
        // healed.
        for (auto& heal : pHeals->listHealInfo)
            if (heal && IsMe(heal->toKey) && !heal->bIsToMercenary) SetHp(heal->nNowHp);
    } else if (auto* pRevived = As<SM_K7_Msg_MissionUserRespawn>(pThePacket)) {
        for (auto& info : pRevived->missionPCInfoz)
            if (IsMe(info)) {
                // The new record goes first, so that Spawn already works with its maximum health.
                SetMissionPCInfo(info);
                return Spawn();
            }
    } else if (auto* pAdded = As<SM_K7_Msg_SkillEffectAdd>(pThePacket)) {
        MSG_SM_K7_Msg_SkillEffectAdd(*pAdded);
    } else if (auto* pEnded = As<SM_K7_Msg_SkillEffectDel>(pThePacket)) {
        if (pEnded->nErrCode != ERRCODE::SUCCESS || !IsMe(pEnded->objKey)) return;
        for (int32_t nInfoIdx : pEnded->listEffInfoIdx) {
            // The state is gone before OnSkillEffectDel runs, so an override sees the hero without
            // it.
            m_pSkill_Base().DelSkillState(nInfoIdx);
            OnSkillEffectDel(nInfoIdx);
        }
    } else if (auto* pTest = As<_Msg4Client_Test_Skill>(pThePacket)) {
        Log::Info(Format("pTheMsg  Skil Idx : {0}", pTest->nSkillIdx));
    }
}

void Unit_Hero::TakeHit(const Ptr<_DmgInfo>& damage) {
    // The key names the owner here as well. The hit goes to the unit in that position and leaves
    // the hero untouched; if nobody stands there, it is dropped.
    if (damage->bIsToMercenary) {
        if (auto* pMercenary = GetMercenary(damage->nToMercenaryPos)) pMercenary->DoHitMsg4Mercenary(damage);
        return;
    }
    SetDamaged(damage->nDmg, damage->nWeaponEquipPos, damage->bIsCritical);
    // The room's value is taken as it is, nothing is subtracted here. Death and OnHit follow,
    // since both depend on the new health.
    SetHp(damage->nNowHp);
    DoShowDamage(damage, bIsMainPlayer());
    if (!m_bIsLive) PlayDeath();
    OnHit(*damage);
}

void Unit_Hero::MSG_SM_K7_Msg_SkillEffectAdd(const SM_K7_Msg_SkillEffectAdd& msg) {
    if (msg.nErrCode != ERRCODE::SUCCESS) return;
    for (auto& effect : msg.listSkillEffect) {
        if (!effect || !(IsMe(effect->fromObjKey) || IsMe(effect->objKey))) continue;
        auto* pSkill = Infoz<SkillInfo>(effect->nInfoIdx);
        if (!pSkill) continue;
        // If one hero casts on another, the first plays the caster's sound and the second the
        // target's, and both add the state. A hero that casts on itself counts as the caster and
        // plays one sound.
        const bool bIsCaster = IsMe(effect->fromObjKey);
        if (!bIsCaster && bIsMainPlayer() && effect->nPeriodSec > 0)
            DebugEx::LogWarning("Main To 스킬 : {0}", effect->nInfoIdx);
        PlayBattleSound(bIsCaster ? pSkill->szFromSkillSound : pSkill->szToSkillSound, position());
        m_pSkill_Base().AddSkillState(effect->nInfoIdx, effect);
    }
}
}
