/*
 * Draws the mark over a unit's head and turns the guide arrow to the nearest target, both anew in
 * each LateUpdate. SetTarget gives a mark its record and starts SetColor, which waits for
 * Initialize and then picks the parts by team. From then on LateUpdate scales the mark, or moves a
 * side mark to the edge of the screen for an enemy out of view. The arrow collects its targets
 * from unit state messages, and ChooseTarget sends a packet when the choice changes.
 */
#include "markers.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "engine/drawing/stage.h"
#include "records/battle_participants.h"
#include "tables/airplanes.h"
#include "tables/missions.h"
#include "units/unit_base.h"
#include "world_to_ui.h"

namespace KVR7 {

// -- The mark over a head

Part_InGame_Pointer::Part_InGame_Pointer() = default;
Part_InGame_Pointer::~Part_InGame_Pointer() = default;

Routine Part_InGame_Pointer::Initialize() {
    co_await NextFrame();
    m_bIsReady = true;
}

// For a mark without a record: LateUpdate returns early then and leaves this setting as it is.
void Part_InGame_Pointer::SetFlag(bool bVisible, bool bIsAlly) {
    SetActive(trn_Point, bVisible);
    SetActive(trn_Point_Blue, bVisible && bIsAlly);
    SetActive(trn_Point_Red, bVisible && !bIsAlly);
}

// Only one of the two records is set at a time. SetColor tells a pilot from a unit of the battle
// setup by which one it finds.
void Part_InGame_Pointer::SetTarget(const Ptr<_MissionPCInfo>& pTheMissionPCInfo) {
    m_pMissionPCInfo = pTheMissionPCInfo;
    m_pBaseBattleSetupInfo = nullptr;
    Restart("SetColor", SetColor());
}
// The row is kept as a plain pointer, so it must live as long as this mark uses it.
void Part_InGame_Pointer::SetTarget(const BaseBattleSetupInfo* pTheBaseBattleSetupInfo) {
    m_pMissionPCInfo = nullptr;
    m_pBaseBattleSetupInfo = pTheBaseBattleSetupInfo;
    Restart("SetColor", SetColor());
}

Routine Part_InGame_Pointer::SetColor() {
    while (!m_bIsReady) co_await NextFrame();
    SetActive(trn_Point, m_bIsShow = true);
    co_await Seconds(1.5);
    // Read after the pause, so that the record held now decides, not the one held at the start.
    auto* pRow = m_pBaseBattleSetupInfo;
    if (!pRow && !m_pMissionPCInfo) co_return;
    const int32_t nTeam = pRow ? pRow->nTeam : m_pMissionPCInfo->nTeam;
    const bool bMine = nTeam == K7DAziMgr::GetMyTeam();
    // With my team as 1, a setup row of team 1 is green, a pilot of team 1 blue, and anything of
    // team 2 red. Team 0 gets no colour unless it is mine.
    const bool bGreen = bMine && pRow, bBlue = bMine && !pRow, bRed = !bMine && nTeam != 0;
    // The battle goes on when this one falls.
    const bool bSub =
        pRow && (pRow->nIsNextWaveKey != -1 || (!pRow->szNextMakeStepIdxz.empty() && pRow->szNextMakeStepIdxz != "-"));
    // The plane is looked up only for a unit with a successor, so the bomber mark also needs bSub.
    // A step list of "-" counts as empty.
    auto* pPlane = bSub ? Infoz<AirplaneInfo>(pRow->nObjectIdx) : nullptr;
    const bool bBomb = pPlane && (pPlane->bIsBomberDive || pPlane->bIsBomberHeavy || pPlane->bIsBomberTorpedo);

    SetActive(trn_Point_Red_Flag, false); // the flags first: they may be the points
    SetActive(trn_Point_Blue_Flag, false);
    SetActive(trn_Point_Green, bGreen);
    SetActive(trn_SubPoint_Green, bGreen && bSub);
    SetActive(trn_Point_Blue, bBlue);
    SetActive(trn_SubPoint_Blue, bBlue && bSub);
    SetActive(trn_Point_Red, bRed);
    SetActive(trn_SubPoint_Red, bRed && bSub && !bBomb);
    SetActive(trn_SubPoint_RedBomb, bRed && bBomb);
    m_bUseSidePoint = bRed;
    if (trn_SidePoint_Red) SetLayer("UI", trn_SidePoint_Red.get());
}

void Part_InGame_Pointer::LateUpdate() {
    // The scale is the distance times 0.02: 100 units away gives 2, and from 400 units on it stays
    // at 8.
    constexpr float TARGET_DISTANCE_WEIGHT = 0.02f, POINTER_HIDE_DISTANCE = 1;
    constexpr float POINTER_SCALE_MIN = 0.02f, POINTER_SCALE_MAX = 8;
    if (!m_bIsReady || (!m_pMissionPCInfo && !m_pBaseBattleSetupInfo)) return;
    const auto point = ScreenPoint::Of(GetWorld(), position());
    if (!point) return;
    const bool bInView = point->InView(0.05f);
    // Measured from the camera, not from the hero: a mark within 1 unit of the lens is hidden.
    const float fDistance = glm::distance(Camera::Main(GetWorld())->GetTransform().Position(), position());
    m_bIsShow = bInView && fDistance > POINTER_HIDE_DISTANCE;
    SetActive(trn_Point, m_bIsShow);
    SetActive(trn_SidePoint, !bInView && m_bUseSidePoint);
    if (!bInView && trn_SidePoint) PlaceSidePoint(point->viewport);
    if (!m_bIsShow || !trn_Point) return;
    // As large on the screen, however far away.
    trn_Point->SetLocalScale(
        vec3(std::clamp(fDistance * TARGET_DISTANCE_WEIGHT, POINTER_SCALE_MIN, POINTER_SCALE_MAX)));
    // Set in world space in each frame, so the mark does not turn with the unit.
    trn_Point->SetRotation(kNoRotation);
    // The height follows this object's own scale: 0.8 above the centre plus half the scale, so a
    // scale of 2 gives 1.8.
    trn_Point->SetLocalPosition({0, 0.5f * localScale().x + 0.8f, 0});
}

// Between the top and bottom edges x snaps to the nearer side: 0.7 becomes 1 and 0.3 becomes 0.
// Above or below the screen x is kept. A point behind the camera is projected mirrored, so its
// direction is reversed.
void Part_InGame_Pointer::PlaceSidePoint(vec3 vScreenPos) {
    if (vScreenPos.y > 0 && vScreenPos.y < 1) vScreenPos.x = vScreenPos.x > 0.5f ? 1 : 0;
    const vec2 units = ScreenPoint{vScreenPos}.InUnits(GetWorld()) * (vScreenPos.z > 0 ? 1.f : -1.f);
    PlaceOnScreen(*trn_SidePoint, units);
    trn_SidePoint->SetRotation(Euler({0, 0, -glm::degrees(std::atan2(units.x, units.y))})); // its top points outwards
}

// -- The arrow

void Part_InGame_GuideArrow::Awake() {
    ScriptMatching::Awake();
    Add_Dele();
}

Routine Part_InGame_GuideArrow::Initialize() {
    SetActive(trn_ViewState, m_bIsShow);
    co_await NextFrame();
    m_bIsReady = true;
}

// A unit that is no longer live is dropped before anything else is asked about it. A target
// already in the table stays, while an entry that reads as null is filled again.
void Part_InGame_GuideArrow::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_InGame_FinishDirection>(pThePacket)) SetActive(trn_GuideArrow, false);
    auto* p = As<_Msg4Client_InGame_UnitState>(pThePacket);
    if (!p || !p->pUnit) return;
    auto& unit = *p->pUnit;
    if (!p->bIsLive)
        m_dicUnitz.erase(unit.nObjKey());
    else if (unit.bIsMainPlayer())
        m_trnMainPlayerTransform = unit.transform();
    else if (p->bIsTarget && (unit.bIsNpc() || unit.bIsCheckPoint()) && !m_dicUnitz.get(unit.nObjKey()))
        m_dicUnitz[unit.nObjKey()] = &unit;
}

void Part_InGame_GuideArrow::LateUpdate() {
    // Must come first: it sets both m_bIsShow and the position that the arrow looks at.
    ChooseTarget();
    SetActive(trn_ViewState, m_bIsShow);
    if (m_bIsShow && trn_GuideArrow) trn_GuideArrow->LookAt(m_vTargetPos);
}

void Part_InGame_GuideArrow::ChooseTarget() {
    if (!m_trnMainPlayerTransform || m_dicUnitz.empty()) {
        m_bIsShow = false;
        return;
    }
    // Emptied for the new search, with the old target kept aside for the comparison at the end.
    const Unit_Base* pBefore = std::exchange(m_pTargetUnit, nullptr);
    // Also the range: targets farther than 999 are not considered. At equal distances the later
    // entry wins.
    float fBest = 999;
    for (auto& [nKey, pUnit] : m_dicUnitz) {
        if (!pUnit) continue;
        const float fDistance = glm::distance(m_trnMainPlayerTransform->Position(), pUnit->position());
        if (fDistance > fBest) continue;
        fBest = fDistance;
        m_pTargetUnit = pUnit;
        // The nearest is found by position, but the arrow aims at the unit's own guide point.
        m_vTargetPos = pUnit->vGuidTargetPos();
        m_bIsShow = true;
    }
    // Also sent with null, when the search has found no target in range after there was one.
    if (m_pTargetUnit != pBefore)
        K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_GuideArrow_Target>(
            [this](auto& msg) { msg.pTargetUnit = m_pTargetUnit; });
}
}
