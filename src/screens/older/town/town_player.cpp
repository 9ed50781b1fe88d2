/*
 * Turns messages about a pilot's position into flight across the square. DoMsg passes each new
 * destination to HeadFor, which only stores it; LateUpdate compares it with the target of the last
 * leg and starts a routine when they differ. The routine lays a Bezier curve, lets Step advance
 * along it once a frame, and announces the finish. m_bNowMoving keeps legs from overlapping:
 * LateUpdate raises it and the routine must lower it, or he would never start again.
 */
#include "town_player.h"
#include "app/messages/older_town.h"
#include "app/messages/windows.h"
#include "engine/motion/bodies.h"
#include "records/chat.h"

namespace KVR7 {

void UI_AirField_Player::Awake() {
    UI_Base::Awake();
    m_pSphereCollider = trn_Airplane_Flying->GetGameObject().Get<SphereCollider>();
    if (auto* pFigure = ResourceMgr::LoadPrefab(trn_Airplane_Flying, "Monster_Wickeater"))
        SetActive(pFigure->transform.Find("Trn_InGame_Pointer"), false);
    // The camera for the players draws just this layer, and the ray of a tap uses the same mask.
    SetLayer(Town::kLayer, true);
}
Routine UI_AirField_Player::Initialize() {
    co_await UI_Base::Initialize();
    Show();
}

void UI_AirField_Player::SetMoveMode(int32_t nModeModeidx) {
    if (m_pSphereCollider) m_pSphereCollider->enabled = nModeModeidx == 0;
}

void UI_AirField_Player::DoMsg(const BasePacket* pThePacket) {
    // The two sides agree in two cases: the town's view is switched on, or another view is
    // switched off. The first shows him, the second hides him; the other two combinations change
    // nothing.
    if (auto* p = As<_Msg4Client_RTT_SetActive>(pThePacket); p && p->bIsEnable == (p->szRTTName == Town::kView))
        SetActive(p->bIsEnable);
    if (auto* p = As<_Msg4Client_AirField_Minimap_Touch>(pThePacket)) m_bMiniMapTouch = p->bIsMapTouch;
    if (!GetPCSimpleInfo()) return;

    const int64_t nPilotIdx = GetPilotIdx();
    // The player's own moves are left out here, because his plane already set off at the press
    // handled below.
    if (auto* p = As<SM_K7_Req_TownMove>(pThePacket); p && p->pos && p->nPilotIdx == nPilotIdx)
        if (!Town::IsMine(nPilotIdx)) HeadFor(p->pos->x, p->pos->y, true);
    if (auto* p = As<_Msg4Client_UI_AirField_OnPress>(pThePacket); p && Town::IsMine(nPilotIdx))
        HeadFor(p->nX, p->nY, true);
    if (auto* p = As<SM_K7_Msg_TownPosSync>(pThePacket))
        for (auto& pAt : p->listTownPosz)
            if (pAt && pAt->pos && pAt->nPilotIdx == nPilotIdx) HeadFor(pAt->pos->x, pAt->pos->y, false);
    if (auto* p = As<SM_K7_Msg_TownUserChange>(pThePacket)) {
        for (auto& pChanged : p->listTownChangePC)
            if (pChanged && pChanged->pcinfo && Town::PilotOf(pChanged) == nPilotIdx) m_pTownPCInfo = pChanged;
        if (p->listTownExitPC.contains(nPilotIdx)) Hide();
    }
    if (auto* p = As<SM_K7_Req_Chat>(pThePacket); p && p->pcinfo && p->pcinfo->nPilotIdx == nPilotIdx)
        DebugEx::Log("[{0}({1})]{2}", p->pcinfo->szNickName, nPilotIdx, p->szChat);
}

void UI_AirField_Player::HeadFor(int32_t nTheX, int32_t nTheY, bool bWithSound) {
    if (bWithSound) PlaySound("UI_PlaneMove");
    // A sent position of x 50 and y 30 becomes (3, 110, 5), with m_fInitHeight added to the 110.
    m_vTownPos = Town::ConvertToGamePos(nTheX, nTheY) + kUp * m_fInitHeight;
}

// -- Legs. A destination that comes during one waits for its end

void UI_AirField_Player::LateUpdate() {
    if (!m_bIsReady || m_bNowMoving || m_vTownPos == m_vTargetPos) return;
    m_bNowMoving = true;
    // The new leg begins where the last one was meant to end, so m_vTargetPos must be read before
    // it is overwritten.
    m_vPrePos = std::exchange(m_vTargetPos, m_vTownPos);
    m_fBezierCurveValue = 0;
    if (m_nMovingType == 3)
        StartRoutine(Moving_Type3());
    else
        StartRoutine(Moving_Straight(m_nMovingType == 0 ? 2.f : m_nMovingType == 1 ? 1.5f : 1.f, m_nMovingType == 0));
}

// The curve's parameter grows with the time, unless that would take him farther than the limit in this frame.
void UI_AirField_Player::Step(float fStepLimit, bool bTurns) {
    float& t = m_fBezierCurveValue;
    const float fNext = std::min(t + float(GetWorld().delta), 1.f);
    const float fWay = glm::distance(m_BezierCurve.GetPoint(t), m_BezierCurve.GetPoint(fNext));
    // With t at 0.5 and a frame of 0.02 s, fNext is 0.52. If that part is 4 units long and the
    // limit is 2, only half of it is taken and t becomes 0.51. The division is reached only when
    // fWay exceeds the limit, so never with zero.
    t = fWay > fStepLimit ? t + (fNext - t) * fStepLimit / fWay : fNext;
    trn_Airplane_Flying->SetPosition(m_BezierCurve.GetPoint(t));
    const vec3 heading = m_BezierCurve.GetVelocity(t) * vec3(1, 0, 1); // level also on the first leg, which climbs
    if (bTurns) trn_Airplane_Flying->SetRotation(LookRotation(heading));
}

Routine UI_AirField_Player::Moving_Straight(float fStepLimit, bool bTurns) {
    const vec3 way = m_vTargetPos - m_vPrePos;
    // Inner points at about a third and two thirds of the way make the curve a straight line flown
    // at nearly even speed.
    m_BezierCurve.points = {m_vPrePos, m_vPrePos + way * 0.333f, m_vPrePos + way * 0.666f, m_vTargetPos};
    co_await NextFrame();
    while (m_fBezierCurveValue < 1) {
        Step(fStepLimit, bTurns);
        co_await NextFrame();
    }
    m_bNowMoving = false;
    if (bTurns)
        m_bMiniMapTouch = false;
    else
        trn_Airplane_Flying->SetRotation(kNoRotation);
    co_await NextFrame();
    AnnounceFinish();
}

Routine UI_AirField_Player::Moving_Type3() {
    constexpr float kStepLimit = 2;
    constexpr vec3 kRunUp{0, 0, 20};
    constexpr auto offStage = [](vec3 v) { return vec3(kOffStage, v.y, v.z); };
    // From (0, 110, 0) the points are (0, 110, 0), (0, 110, 20), (80, 110, 20) and (80, 110, 0):
    // he starts forward, then swings out to the side.
    m_BezierCurve.points = {m_vPrePos, m_vPrePos + kRunUp, offStage(m_vPrePos + kRunUp), offStage(m_vPrePos)};
    co_await NextFrame();
    while (m_fBezierCurveValue < 1 && trn_Airplane_Flying->Position().x <= kOutOfSight) {
        Step(kStepLimit, true);
        co_await NextFrame();
    }

    // Reads the destination anew while he is away. One that came during the first half is thus
    // served by this return, and LateUpdate sees no difference that would call for another leg.
    const vec3 to = m_vTargetPos = m_vTownPos;
    trn_Airplane_Flying->SetPosition(to + kRight * kOffStage);
    m_BezierCurve.points = {offStage(to), offStage(to - kRunUp), to - kRunUp, to};
    // Must go back to zero for the second curve, since the first may have ended at 1 and the loop
    // below would then not run.
    m_fBezierCurveValue = 0;
    co_await NextFrame();
    float fLow = 0, fHigh = 1; // he skips what nobody would see; without such a part he takes the whole way
    for (int32_t nProbe = 0; nProbe < 16 && m_fBezierCurveValue == 0; ++nProbe) {
        const float fMiddle = (fLow + fHigh) / 2;
        (m_BezierCurve.GetPoint(fMiddle).x > kOutOfSight ? m_fBezierCurveValue : nProbe % 2 ? fLow : fHigh) = fMiddle;
    }
    while (m_fBezierCurveValue < 1) {
        Step(kStepLimit, true);
        co_await NextFrame();
    }
    m_bNowMoving = false;
    trn_Airplane_Flying->SetRotation(kNoRotation);
    AnnounceFinish();
}

void UI_AirField_Player::AnnounceFinish() {
    if (!GetPCSimpleInfo()) return;
    Post<_Msg4Client_UI_AirField_Player_MoveFinish>([this](auto& msg) { msg.nPilotIdx = GetPilotIdx(); });
}
}
