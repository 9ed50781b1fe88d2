/*
 * Moves two things separately: the rig, which LateUpdate sets anew behind and above an anchor each
 * frame, and the camera inside it, which glides to one of the places in m_lstPosz. Initialize
 * prepares both and sets m_bIsReady, before which LateUpdate does nothing. Messages choose the
 * target, the place and the shake. The target only switches following on; the anchor comes from
 * the kind of battle, and is the hero unless it is a dragon raid or PVP.
 */
#include "camera.h"
#include "app/k7dazi_mgr.h"
#include "app/sound_mgr.h"
#include "app/value_mgr.h"
#include "battle/older/special_motion.h"
#include "engine/drawing/stage.h"
#include "engine/motion/animation.h"
#include "map_mgr.h"
#include "scene_in_game.h"
#include "service/battle_questions.h"
#include "units/unit_main_player.h"
#include "units/unit_npc.h"

namespace KVR7 {

void Object_InGame_Camera::Awake() {
    ScriptMatching::Awake();
    Add_Dele();
}

Routine Object_InGame_Camera::Initialize() {
    m_pInstance = this;
    SetUpCamera();
    SoundMgr::SetLocalListener(true);
    co_await NextFrame();
    SetCameraPos(kZero);
    // The rotation jumps to that of the first place at once, while the position gets there through
    // the glide begun below.
    trn_MainCamera->SetRotation(m_lstPosz[0]->Rotation());
    CameraPosSet(0);
    if (auto players = GetGameObject().GetInChildren<ClipPlayer>(); !players.empty()) m_pShakeAnim = players[0];
    m_bIsReady = true;
}

void Object_InGame_Camera::SetUpCamera() {
    auto& camera = *trn_MainCamera->GetGameObject().Get<Camera>();
    const Rect safe = _gValueMgr::Instance()->m_RectSafeArea();
    const vec2 screen = GetWorld().screen;
    // The viewport is in shares of the screen, not pixels: a safe area as large as the screen
    // gives 0, 0, 1, 1.
    camera.viewport = {safe.x / screen.x, safe.y / screen.y, safe.width / screen.x, safe.height / screen.y};
    // Takes only the UI layer's bit out of the mask; the other layers stay as they were set.
    camera.cullingMask &= ~(1u << GetWorld().Layer("UI"));
}

void Object_InGame_Camera::OnDestroy() {
    SoundMgr::SetLocalListener(false);
    ScriptMatching::OnDestroy();
}

// Late, when the hero has made this frame's step: else he would tremble against the ground.
void Object_InGame_Camera::LateUpdate() {
    if (!m_bIsReady || !m_pCameraTarget) return;
    // exchange sets the flag and returns its old value, so the comparison is made on the first
    // followed frame and not again. The flag lives in _gValueMgr and so outlasts this camera.
    if (auto* pValues = _gValueMgr::Instance(); !std::exchange(pValues->m_bIsCheckBoostFX, true))
        pValues->m_bISBoostFXShow = pValues->m_fFPS >= 30;
    // Overwrites on each followed frame what DoMsg noted.
    m_nViewType = InGameCamera_ViewType::RPG_Normal;
    auto* pHero = Unit_MainPlayer::Instance();
    auto* pMap = InGameMapMgr::Instance();
    if (!pHero || !pMap) return;
    struct View {
        Transform* pAnchor;
        float fHeight;
    };
    // The dragon raid is asked about first and wins if both questions are true. The number is the
    // extra height handed to Follow.
    const View view = K7DAzi::Util::IsVDLDragonRaid() ? View{pMap->m_trn_Player_Battle_Position_DragonRaid, 18}
                      : K7DAzi::Util::IsVDLPVP()      ? View{pMap->m_trn_PVP_Camera_Position, 9}
                                                      : View{pHero->transform(), 8};
    if (view.pAnchor) Follow(view.pAnchor->Position(), view.fHeight);
}

void Object_InGame_Camera::Follow(vec3 vAnchor, float fHeight) {
    constexpr float camXAngle = 45, kDistance = 8;
    const vec3 vHeading = forward();
    // Only the heading of the rig is kept; its pitch is forced to 45 degrees and its roll to 0, so
    // no tilt can build up over the frames.
    rotation(Euler({camXAngle, glm::degrees(std::atan2(vHeading.x, vHeading.z)), 0}));
    // Stepping back 8 along a view 45 degrees down gives about 5.66 behind and 5.66 up. With the
    // hero's height of 8 the rig stands some 13.66 above him.
    position(vAnchor - forward() * kDistance + kUp * fHeight);
    // The first place is turned to the anchor each frame, so a glide to it ends with the anchor in
    // the middle.
    m_lstPosz[0]->LookAt(vAnchor);
}

void Object_InGame_Camera::DoMsg(const BasePacket* pThePacket) {
    // A dead or missing target is ignored and the former one stays.
    if (auto* p = As<_Msg4Client_InGame_CameraTarget>(pThePacket); p && p->pTarget && p->pTarget->m_bIsLive) {
        m_pCameraTarget = p->pTarget;
        auto* pNpc = dynamic_cast<Unit_Npc*>(p->pTarget.get());
        if (pNpc && (pNpc->m_bIsBuilding() || pNpc->m_bIsShip() || pNpc->m_bIsVehicle()))
            m_nViewType = InGameCamera_ViewType::Ground_NPC_4Result;
    }
    if (auto* p = As<_Msg4Client_InGame_CameraView>(pThePacket)) {
        m_nViewType = p->nViewType;
        if (p->nPilotIdx == K7DAziMgr::GetMyPilotIdx())
            if (auto* pCutIn = GetWorld().Find<SpecialMotion>()) pCutIn->Camera_Play(transform());
    }
    if (auto* p = As<_Msg4Client_InGame_MainPlayer_AutoPlay>(pThePacket)) {
        m_nViewType = p->bDoAuto ? InGameCamera_ViewType::Observer : InGameCamera_ViewType::Normal;
        CameraPosSet(0);
    }
    if (auto* p = As<_Msg4Client_InGame_CameraPos>(pThePacket)) CameraPosSet(p->nPosIdx);
    if (auto* p = As<_Msg4Client_InGame_FinishDirection>(pThePacket)) {
        if (p->nPhase == 0) CameraPosSet(4);
        if (p->nPhase == 1) m_pCameraTarget = SceneMgr_InGame::pMainPlayer();
    }
    if (As<_Msg4Client_Camera_Shake>(pThePacket)) MSG_Msg4Client_Camera_Shake();
}

void Object_InGame_Camera::MSG_Msg4Client_Camera_Shake(const _Msg4Client_Camera_Shake*) {
    if (m_pShakeAnim) m_pShakeAnim->Play();
}

void Object_InGame_Camera::SetCameraPos(vec3 v3ThePos) {
    // Positions count from m_vCameraInitPos: zero puts the camera at -21, 17, -21 in the rig.
    trn_MainCamera->SetLocalPosition(v3ThePos + m_vCameraInitPos);
}
void Object_InGame_Camera::CameraPosSet(int32_t nThePosIdx) {
    // An index without a place is ignored, so a message with a wrong number leaves the camera
    // alone.
    if (nThePosIdx >= 0 && nThePosIdx < std::ssize(m_lstPosz)) CameraPosSet(m_lstPosz[size_t(nThePosIdx)].get());
}
void Object_InGame_Camera::CameraPosSet(Transform* trnTheTarget) {
    Restart("Object_InGame_Camera:CameraPosSet", Glide(trnTheTarget));
}

// In the rig's own space, so that a shake is neither smoothed away nor kept at the end.
Routine Object_InGame_Camera::Glide(Ref<Transform> trnTheTarget) {
    // t grows by a quarter per second and reaches 1 after four. Each step starts from where the
    // camera is now, so it closes in faster than evenly: with steps of half a second t is 0.125,
    // then 0.25, and 0.875 * 0.75, about 66 percent of the way, is left. The last step has t at
    // exactly 1 and lands on the place. The target is tested again after each frame, as it may be
    // gone by then.
    for (float t = 0; trnTheTarget && t < 1;) {
        t = std::min(1.f, t + float(GetWorld().delta) * 0.25f);
        auto& camera = *trn_MainCamera;
        camera.SetLocalPosition(Lerp(camera.LocalPosition(), GetTransform().ToLocal(trnTheTarget->Position()), t));
        camera.SetRotation(glm::slerp(camera.Rotation(), trnTheTarget->Rotation(), t));
        co_await NextFrame();
    }
}
}
