/*
 * A unit answers here to being hit: it is pushed and flashes, a number rises over it, and
 * short-lived effects appear at its place. DoAttacked brings the push and the flash, DoShowDamage
 * the number and the effects, and neither calls the other. The flash is a routine that drives one
 * material value up and then hands it back as zero.
 */
#include "app/k7dazi_mgr.h"
#include "battle/windows/text_info.h"
#include "effects.h"
#include "engine/drawing/stage.h"
#include "engine/motion/bodies.h"
#include "records/hits.h"
#include "records/items.h"
#include "records/pilot.h"
#include "tables/skills.h"
#include "unit_base.h"

namespace KVR7 {

void Unit_Base::SetDamaged(const Ptr<_MissionObjKey>&, int32_t nTheDamage, ITEM_EQUIPPOS nThePos, bool bIsCritical) {
    SetDamaged(nTheDamage, nThePos, bIsCritical);
}

void Unit_Base::DoAttacked(Unit_Base* TheFromUnit, bool bIsAddForce) {
    if (!m_Rigidbody || !TheFromUnit) return;
    m_bAttacked = true;
    const vec3 away = (position() - TheFromUnit->position()) * vec3(1, 0, 1); // the fallen would leave the ground
    // A unit on the same spot, or straight above, leaves a zero vector, and normalizing that would
    // give the body NaN. An offset of (3, 5, 4) becomes (3, 0, 4) with length 5, so the force is
    // (180, 0, 240).
    if (bIsAddForce && away != kZero) m_Rigidbody->AddForce(glm::normalize(away) * 300.f);
    if (!m_bIsMercenary || !IsOnMySide()) StartFlash();
}

// -- The flash

void Unit_Base::StartFlash() {
    // A blow during a flash does not restart it, or rapid fire would keep throwing the value back
    // to its beginning.
    if (!GetWorld().routines.Running(m_CrtChangeMaterial))
        m_CrtChangeMaterial = StartRoutine(ChangeMaterial(), "ChangeMaterial");
}

Routine Unit_Base::ChangeMaterial() {
    co_await NextFrame();
    // At 60 frames a second fTime grows by 0.25 a frame, so the value goes 0.55, 0.7, 0.85, 1 and
    // the loop ends after four steps.
    for (float fTime = 0, fFlash = 0; fFlash < 0.9f;) {
        fTime += float(GetWorld().delta) * 15;
        fFlash = Lerp(0.4f, 1.f, fTime);
        SetMaterialValue("Hit_Shader", "_FlashAmount", fFlash);
        co_await NextFrame();
    }
    InitChangeMaterial();
}

void Unit_Base::InitChangeMaterial() { SetMaterialValue("Hit_Shader", "_FlashAmount", 0); }

void Unit_Base::SetMaterialValue(std::string_view szMaterial, const std::string& szValue, float fValue) {
    // The shared material is read for its name, of which a part is enough. The value goes into the
    // renderer's own material, so that others with the same shared one do not flash too.
    for (auto* pRenderer : GetGameObject().GetInChildren<MeshRenderer>())
        if (pRenderer->sharedMaterial && pRenderer->sharedMaterial->name.find(szMaterial) != std::string::npos)
            pRenderer->OwnMaterial().values[szValue] = fValue;
}

// -- Numbers and effects

void Unit_Base::DoShowDamage(const Ptr<_DmgInfo>& The_DmgInfo, bool bIsMainPlayer) {
    m_nLastDamagedType = The_DmgInfo->nWeaponEquipPos;
    UI_InGame_TextInfo::ShowDamage(The_DmgInfo, position(), bIsMainPlayer);
    DoDamageFX(*The_DmgInfo);
}

void Unit_Base::DoDamageFX(const _DmgInfo& The_DmgInfo) {
    auto show = [&](const std::string& szName, float fSeconds) {
        auto* pEffect = SpawnEffect(szName, position());
        if (!pEffect) DebugEx::LogWarning("ERR~~!! if (trnTempFX == null)");
        DespawnEffect(pEffect, fSeconds);
    };
    const auto nWith = The_DmgInfo.nWeaponEquipPos;
    // The comparison needs SKILL1 to SKILL4 to stay neighbours in the enum.
    if (nWith >= ITEM_EQUIPPOS::SKILL1 && nWith <= ITEM_EQUIPPOS::SKILL4) show("InGame_Effect_Hit", 0.5f);
    if (nWith != ITEM_EQUIPPOS::GUARDIAN) return;
    auto guardian = K7DAziMgr::pPCInfo()->equippedGuardian();
    if (auto* pSkill = guardian ? Infoz<SkillInfo>(guardian->nInfoIdx) : nullptr)
        show(pSkill->szToAttackedPrefabName, 3.5f);
}

void Unit_Base::Do_Fx(const std::string& szTheFXName) {
    auto* pEffect = SpawnEffect(szTheFXName, position());
    if (!pEffect) return DebugEx::LogWarning("ERR~~!! if (trnTempFx == null) [{0}]", szTheFXName);
    pEffect->SetParent(transform());
    pEffect->SetLocalRotation(kNoRotation);
    DespawnEffect(pEffect, 5);
}
}
