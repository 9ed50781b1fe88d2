/*
 * Draws the sight of the hero's plane and keeps two marks on their targets. Camera messages choose
 * between the gun and the bomb sight, and each LateUpdate sets the height and redraws with the
 * roll and heat read from the hero. After the mission has ended the sight takes no messages but
 * hit markers. The marks turn their target's world position into a screen point at each redraw,
 * and hide when the target is dead or out of their view limits.
 */
#include "gun_sights.h"
#include "app/k7dazi_mgr.h"
#include "app/older_input_mgr.h"
#include "battle/older/impacts.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_main_player.h"
#include "battle/world_to_ui.h"
#include "engine/drawing/stage.h"
#include "engine/ui/screen.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "skill_source.h"
#include "tables/airplanes.h"

namespace KVR7 {

// -- The sight

WINDOW(UI_Crosshair)

void UI_Crosshair::InitSetting() {
    // The tween must be found before HeatGauge is called below, since that switches it on or off.
    twnColor = txr_Crosshair_Aim1_HeatGauge->GetGameObject().Get<TweenColor>();
    twnColor->from = errorColor;
    twnColor->to = Color(vec3(errorColor), 0.5f);
    HeatGauge(0, false);
}

void UI_Crosshair::DoMsg(const BasePacket* pThePacket) {
    // Stands before the check for the finished mission, so a hit reported after the end still runs
    // the marker routine.
    if (As<_Msg4Client_InGame_Hit_Marker>(pThePacket)) Restart("ShowHitMarker", ShowHitMarker());
    if (m_bInGameFinish) return;

    if (As<SM_K7_Msg_MissionEnd>(pThePacket)) {
        m_bInGameFinish = true;
        Hide();
    } else if (auto* pView = As<_Msg4Client_InGame_CameraView>(pThePacket)) {
        nModeType = pView->nViewType;
    } else if (auto* pSight = As<_Msg4Client_InGame_Crosshair_Active>(pThePacket)) {
        SetViewState(pSight->bActive);
    } else if (auto* pMap = As<_Msg4Client_InGame_Minimap_Activate>(pThePacket)) {
        SetViewState(!pMap->bActivate);
    }
}

// Restarted by each hit, so the marker goes out 0.7 seconds after the latest one.
Routine UI_Crosshair::ShowHitMarker() {
    SetActive(trn_Hit_Marker, true);
    co_await Seconds(0.7);
    SetActive(trn_Hit_Marker, false);
}

// The gun's sight trails after the stick.
void UI_Crosshair::LateUpdate() {
    if (!m_bIsShow) return;
    // The trailing covers a share of the gap equal to the frame time: at full input the goal is
    // 20, so a frame of 0.02 seconds moves the sight from 0 to 0.4. Other view types keep the last
    // height.
    if (nModeType == InGameCamera_ViewType::Bomb)
        m_fVertical = trn_BombMode->Position().y;
    else if (nModeType == InGameCamera_ViewType::Normal)
        m_fVertical =
            Lerp(m_fVertical, InputMgr::Instance()->Vertical * m_fCrosshair_Vertical, float(GetWorld().delta));
    RefreshUI();
}

void UI_Crosshair::UpdateView_Main() {
    const bool bIsGun = nModeType == InGameCamera_ViewType::Normal, bIsBomb = nModeType == InGameCamera_ViewType::Bomb;
    SetActive(trn_NormalMode, bIsGun);
    SetActive(trn_BombMode, bIsBomb);
    auto* pHero = SceneMgr_InGame::pMainPlayer();
    if (!pHero || !(bIsGun || bIsBomb)) return;

    // Brings the roll into -180 to 180. A roll of 350 becomes -10, which shifts the sight by 20
    // units rather than -700.
    const float fRoll = std::remainder(EulerAngles(pHero->rotation()).z, 360.f);
    PlaceOnScreen(*trn_Sight, {-fRoll * m_fCrosshair_Horizontal, bIsGun ? m_fVertical : 0});
    if (bIsGun) HeatGauge(pHero->m_fHeating(), pHero->m_bIsOverHeat());
}

void UI_Crosshair::HeatGauge(float fHeating, bool bIsOverHeat) {
    SetGauge(txr_Crosshair_Aim1_HeatGauge, fHeating, 1);
    twnColor->enabled = bIsOverHeat;
    // When overheated, the colour is left to the tween. Otherwise the limits are exclusive: 0.7
    // gives the warning colour, and 0.6 still the default.
    if (!bIsOverHeat)
        txr_Crosshair_Aim1_HeatGauge->color = fHeating > 0.8f   ? errorColor
                                              : fHeating > 0.6f ? warningColor
                                                                : defaultColor;
}

vec3 UI_Crosshair::GetBombDropPos() const {
    auto& screen = Screen::Of(GetWorld());
    auto* pCamera = Camera::Main(GetWorld());
    if (!pCamera || !screen.Root()) return kZero;
    const vec2 units = screen.Root()->ToLocal(txr_Crosshair_Aim2->GetTransform().Position());
    // Units count from the middle of the screen, while the viewport runs from 0 to 1. With a width
    // of 1280, x = 320 gives 0.25 + 0.5 = 0.75.
    const vec2 viewport = units / vec2(screen.Area().width, screen.Area().height) + 0.5f;
    const auto ground = FindGround(pCamera->ViewportToRay(viewport), 300);
    return ground ? ground.at : kZero;
}

// -- The marks

WINDOW(UI_InGame_AimingMark)

void UI_InGame_AimingMark::UpdateView_Main() {
    if (!m_pTarget || !m_pTarget->m_bIsLive) return Hide();
    // Without a screen point the mark is neither moved nor hidden.
    if (auto point = ScreenPoint::Of(GetWorld(), m_pTarget->position())) {
        if (point->InView(0.05f))
            point->Place(txr_AimingMark->GetTransform());
        else
            Hide();
    }
}

WINDOW(UI_InGame_LockOn)

Routine UI_InGame_LockOn::_SetTargetUnit(Ref<Unit_Base> pTheUnit) {
    while (!m_bIsReady) co_await NextFrame();
    m_pTarget = pTheUnit;
    // A null target hides the mark.
    SetViewState(m_pTarget);
}

void UI_InGame_LockOn::SetData(int32_t nTheAirplaneInfoIdx) {
    m_pAirplaneInfo = Infoz<AirplaneInfo>(nTheAirplaneInfoIdx);
    if (m_pAirplaneInfo) m_bNeedRefresh = true;
}

void UI_InGame_LockOn::DoMsg(const BasePacket* pThePacket) {
    // A message that gives no answer leaves the earlier value standing.
    m_bIsMySkill = IsSkillOf(m_pTarget, pThePacket).value_or(m_bIsMySkill);
}

void UI_InGame_LockOn::UpdateView_Main() {
    if (!m_pTarget || !m_pTarget->m_bIsLive) return Hide();
    const auto point = ScreenPoint::Of(GetWorld(), m_pTarget->position());
    if (!point) return;
    const float fDistance = glm::distance(Camera::Main(GetWorld())->GetTransform().Position(), m_pTarget->position());
    // Measured from the middle of the viewport: (0.6, 0.6) is about 0.14 away and passes, (0.7,
    // 0.6) is about 0.22 away and fails.
    const bool bIsAimedAt = point->InView() && glm::distance(vec2(point->viewport), vec2(0.5f)) <= SHOW_RANGE;
    if (!bIsAimedAt || fDistance < SHOW_DISTANCE_NEAR || fDistance > SHOW_DISTANCE_FAR) return Hide();
    trn_LockOn->SetLocalScale(vec3(std::clamp(1 - 0.001f * fDistance, 0.2f, 0.5f)));
    point->Place(*trn_LockOn);
}
}
