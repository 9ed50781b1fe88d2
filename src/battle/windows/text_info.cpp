/*
 * Hands a fixed set of name plates to the units of the battle and shows a short-lived number for
 * each blow. Messages about units fill a map by key; a refresh picks units from that map, the most
 * relevant first, and gives one to each plate. From then on a plate follows its unit by itself in
 * LateUpdate. The numbers share neither map nor plates: a routine loads one, places it, waits and
 * gives it back.
 */
#include "text_info.h"
#include "app/messages/battle.h"
#include "app/spawn_pool_mgr.h"
#include "battle/models.h"
#include "battle/units/unit_base.h"
#include "battle/world_to_ui.h"
#include "damage_text.h"
#include "engine/motion/animation.h"
#include "records/hits.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// A name and a gauge in the colour of its unit's side, while that lives and is near the middle of the screen.
class UI_InGame_UnitName : public UI_Base {
    BOUND(Transform, trn_InGame_UnitInfo);
    BOUND(UILabel, lbl_InGame_UnitName);
    BOUND(UISprite, spr_Unit_HpGauge);

public:
    void SetTargetUnit(Unit_Base* pTheUnit) { m_pTarget = pTheUnit; }

    void LateUpdate() override {
        constexpr float SHOW_RANGE = 0.35f;
        const auto point =
            m_pTarget && m_pTarget->m_bIsLive ? ScreenPoint::Of(GetWorld(), FootOf(*m_pTarget)) : std::nullopt;
        // The distance is in fractions of the viewport, not in pixels. A point at x 0.8 and y 0.5
        // is 0.3 from the middle and shows; at x 0.9 it is 0.4 away and does not.
        const bool bShow = point && point->InView() && glm::distance(vec2(point->viewport), vec2(0.5f)) <= SHOW_RANGE;
        if (bShow != m_bIsShow) SetViewState(bShow);
        // The lines below use point and m_pTarget unchecked. They rely on the view state having
        // followed bShow, which needs both.
        if (!m_bIsShow) return;
        point->Place(*trn_InGame_UnitInfo);
        SetPlainText(lbl_InGame_UnitName, m_pTarget->m_szUnitName());
        // Units with such info give their health as a share of 1, the others as a count against
        // their maximum.
        if (m_pTarget->m_pMissionPCInfo())
            SetGauge(spr_Unit_HpGauge, m_pTarget->m_fRemainHp(), 1);
        else
            SetGauge(spr_Unit_HpGauge, m_pTarget->m_nNowHp, m_pTarget->m_nMaxHp);
        spr_Unit_HpGauge->color = m_pTarget->IsOnMySide() ? Color(0, 1, 0, 1) : Color(1, 0, 0, 1);
    }

private:
    // Below the figure, which lunges from where its unit stands.
    static vec3 FootOf(const Unit_Base& unit) {
        Transform* pShadow = unit.m_Animator ? unit.m_Animator->GetTransform().Find("Shadow") : nullptr;
        return pShadow ? pShadow->Position() : unit.position();
    }

    Ref<Unit_Base> m_pTarget;
};

WINDOW(UI_InGame_UnitName)
WINDOW(UI_InGame_TextInfo)

Routine UI_InGame_TextInfo::Initialize() {
    m_pInstance = this;
    AddUnitName(UNITNAME_MAX_COUNT);
    for (auto& pPlate : m_lstUnitNamez) co_await WaitFor(pPlate);
    co_await UI_Base::Initialize();
}

// -- Plates

void UI_InGame_TextInfo::AddUnitName(size_t nTheCnt) {
    while (nTheCnt--)
        if (auto* pPlate = ResourceMgr::LoadWindow<UI_InGame_UnitName>(trn_UIObj)) m_lstUnitNamez.push_back(pPlate);
}

// The key must come out the same when a unit appears and when it dies, or its entry stays behind.
// A mercenary's key holds that of its owner: the hero's at position 2 is "Mercenary_MainPC_2". One
// without an owner falls through to the NPC form.
std::string UI_InGame_TextInfo::KeyOf(const Unit_Base& unit) {
    if (unit.bIsMainPlayer()) return "MainPC"; // his number may come in mid-battle
    if (unit.bIsPilot()) return Format("Pilot_{0}", unit.m_nPilotIdx());
    if (unit.m_bIsMercenary && unit.m_OwnerUnit4Mercenary)
        return Format("Mercenary_{0}_{1}", KeyOf(*unit.m_OwnerUnit4Mercenary), unit.m_MercenaryPos);
    return Format("NPC_{0}", unit.nObjKey());
}

void UI_InGame_TextInfo::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_InGame_UnitState>(pThePacket); p && p->pUnit && !p->pUnit->bIsCheckPoint()) {
        auto& unit = *p->pUnit;
        // Without this transform CheckUnitName does not sort. The hero's own entry stays in the
        // map when he dies, unlike those of others.
        if (unit.bIsMainPlayer()) m_trnMainPlayerTransform = p->bIsLive ? unit.transform() : nullptr;
        m_dicUnitz.ForgetDestroyed();
        if (p->bIsLive)
            m_dicUnitz[KeyOf(unit)] = &unit;
        else if (!unit.bIsMainPlayer())
            m_dicUnitz.erase(KeyOf(unit));
        m_bNeedRefresh = true;
    }
    if (m_dicUnitz.size() > m_lstUnitNamez.size()) m_bNeedRefresh = true; // who deserves one changes as they move
}

void UI_InGame_TextInfo::CheckUnitName() {
    std::vector<Unit_Base*> units;
    for (auto& [szKey, pUnit] : m_dicUnitz)
        if (pUnit) units.push_back(pUnit);
    if (m_trnMainPlayerTransform && units.size() >= UNITNAME_MAX_COUNT)
        std::ranges::stable_sort(units, {}, [&](Unit_Base* pUnit) { // the living ahead of the hero, the nearest first
            const vec3 way = pUnit->position() - m_trnMainPlayerTransform->Position();
            // With a forward of length 1 this holds below 60 degrees. A unit 10 ahead and 10 to
            // the side gives 10 against about 7.1, so it counts as ahead.
            const bool bAhead = glm::dot(m_trnMainPlayerTransform->Forward(), way) > 0.5f * glm::length(way);
            // Pairs compare by group first, then by distance. The second and third group hold 0 as
            // distance, so the stable sort leaves them in the order of the map.
            return !pUnit->m_bIsLive ? std::pair(2, 0.f) : bAhead ? std::pair(0, glm::length(way)) : std::pair(1, 0.f);
        });
    // Cuts off the units beyond the last plate, or fills up with null, which takes the target from
    // spare plates and so hides them.
    units.resize(m_lstUnitNamez.size());
    for (size_t i = 0; i < units.size(); ++i) m_lstUnitNamez[i]->SetTargetUnit(units[i]);
}

// -- Numbers

void UI_InGame_TextInfo::ShowDamage(const Ptr<_DmgInfo>& pDamage, vec3 ThePos, bool bIsMainPlayer) {
    // Nobody's routine: the number goes back to its pool whatever ends meanwhile.
    if (auto* p = Instance())
        p->GetWorld().routines.Start(nullptr, p->Do_InGame_ShowDamage(pDamage, ThePos, bIsMainPlayer));
}

// The arguments come by value because the routine runs on after its caller has returned.
Routine UI_InGame_TextInfo::Do_InGame_ShowDamage(Ptr<_DmgInfo> The_DmgInfo, vec3 ThePos, bool bIsMainPlayer) {
    if (!The_DmgInfo) co_return;
    const Ref<UI_InGame_DamageText> pNumber =
        ResourceMgr::LoadPrefab<UI_InGame_DamageText>(nullptr, "UI_InGame_DamageText");
    if (!pNumber) co_return;
    Hang(pNumber->GetTransform(), _UIMgr::m_trnPanel_BackTile());
    pNumber->SetDamageText(true, ThePos, The_DmgInfo->nDmg, The_DmgInfo->nWeaponEquipPos, The_DmgInfo->bIsCritical,
                           bIsMainPlayer);
    co_await Seconds(0.7);
    // Checked again, as the number may have gone during the wait.
    if (pNumber) SpawnPoolMgr::DespawnItem(SpawnPoolMgr::m_szPoolName_Normal(), pNumber->transform());
}
}
