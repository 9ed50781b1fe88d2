/*
 * Lays a glowing shell over each unit that a unit state message announces. DoMsg lets a unit
 * through once, SetRenderObject picks its colour and adds the shells, and Swollen supplies their
 * meshes. The shells are listed by side so that OnDestroy can remove them.
 */
#include "unit_glow_outline.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/units/unit_base.h"

namespace KVR7 {

void Unit_GlowOutLine::DoMsg(const BasePacket* pThePacket) {
    auto* pMsg = As<_Msg4Client_InGame_UnitState>(pThePacket);
    // The message can come again for the same unit, which would otherwise get a second shell.
    if (!pMsg || !pMsg->pUnit || std::ranges::count(m_lstUnitz, pMsg->pUnit.get(), &Ref<Unit_Base>::get)) return;
    m_lstUnitz.push_back(pMsg->pUnit);
    SetRenderObject(*pMsg->pUnit);
}

// The glow is a slightly larger copy of the figure on the same bones, so it moves and hides with it.
void Unit_GlowOutLine::SetRenderObject(Unit_Base& unit) {
    const bool bIsEnemy = unit.m_nTeam() != K7DAziMgr::GetMyTeam();
    auto& group = bIsEnemy ? m_lstRendererEnemyz : unit.bIsPilot() ? m_lstRenderePilotz : m_lstRendererNpcz;
    auto pMaterial = std::make_shared<Material>();
    pMaterial->color = bIsEnemy ? Color{1, 0, 0, 1} : unit.bIsPilot() ? Color{0, 0, 1, 1} : Color{0, 1, 0, 1};
    pMaterial->blend = Material::Glow;
    pMaterial->lit = false;
    for (auto* pFigure : unit.GetGameObject().GetInChildren<MeshRenderer>(true)) {
        // Shells blend as Glow, so this also keeps them from being copied in turn.
        if (!pFigure->sharedMaterial || pFigure->sharedMaterial->blend != Material::Solid) continue;
        auto& glow = pFigure->GetGameObject().Add<MeshRenderer>();
        glow.sharedMaterial = pMaterial;
        glow.color.a = 0.3f;
        for (auto& part : pFigure->parts)
            if (part.mesh) glow.parts.push_back({Swollen(part.mesh), part.at});
        group.push_back(&glow);
    }
}

MeshPtr Unit_GlowOutLine::Swollen(const MeshPtr& pMesh) {
    // A reference into the map, so filling it below stores the mesh for the next figure that uses
    // the same one.
    auto& pSwollen = m_dicSwollenz[pMesh];
    if (pSwollen) return pSwollen;
    pSwollen = std::make_shared<Mesh>();
    pSwollen->triangles = pMesh->triangles;
    // The order of the vertices stays, so the copied triangles still fit. A vertex at height 1
    // whose normal points straight up moves to 1.06.
    for (auto& vertex : pMesh->vertices)
        pSwollen->vertices.push_back({vertex.at + vertex.normal * 0.06f, vertex.normal});
    return pSwollen;
}

void Unit_GlowOutLine::OnDestroy() {
    Del_Dele();
    // The shells sit on the units' objects and would outlive this script.
    for (auto* pGroup : {&m_lstRendererEnemyz, &m_lstRenderePilotz, &m_lstRendererNpcz})
        for (auto& pGlow : *pGroup) GetWorld().Destroy(pGlow.get());
}
}
