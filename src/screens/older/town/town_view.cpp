/*
 * Draws the square into a texture for the town screen and turns taps on that picture into actions.
 * Two cameras share the texture, one for the players' layer and one for the backdrop. A tap
 * arrives as a viewport position, and a ray finds a player, a balloon or the ground; a hit on the
 * ground is posted as a press, which this class receives again in DoMsg to set the camera's goal
 * and the pointer. The sky is borrowed from the world while the view is shown, and must be given
 * back on hiding and on destruction.
 */
#include "town_view.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_town.h"
#include "app/messages/scenes.h"
#include "app/messages/windows.h"
#include "engine/motion/bodies.h"
#include "screens/older/common/glory_balloon.h"
#include "tables/realm_war.h"
#include "town_player.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// -- Coming and going

Routine UI_AirField_Base_RTT::Initialize() {
    m_pGloryBallon_Axis = LoadBalloon(trn_Object_GloryBallon_Axis, "UI_Object_GloryBallon_Axis", NATION::AXIS);
    m_pGloryBallon_Allies = LoadBalloon(trn_Object_GloryBallon_Allies, "UI_Object_GloryBallon_Allies", NATION::ALLI);
    co_await UI_Base::Initialize();
    SetActive(trn_Camera, true);
    FitTexture();
    Show(); // which announces it, and that puts up its sky
}

UI_Object_GloryBallon* UI_AirField_Base_RTT::LoadBalloon(Transform* pPlace, const char* szTemplate, NATION nSide) {
    auto* pBalloon = Town::Spawn<UI_Object_GloryBallon>(szTemplate, pPlace);
    if (pBalloon) pBalloon->SetNationCode(Int(nSide));
    AddSubUI(pBalloon, szTemplate);
    return pBalloon;
}

void UI_AirField_Base_RTT::InitSetting() {
    constexpr const char* kBackdrop = "TownBackdrop";
    SetLayer(Town::kLayer, true);
    // Has to follow the call above, which would otherwise put the backdrop on the players' layer
    // as well.
    SetLayer(kBackdrop, transform()->Find("Backdrop"), true);
    m_pModel_Camera = trn_AirField_Camera_Player->GetGameObject().Get<Camera>();
    // A mask has one bit for each layer: index 9 would give 1u << 9, or 512, and the camera then
    // draws that layer alone.
    m_pModel_Camera->cullingMask = 1u << Layer(Town::kLayer).index;
    trn_AirField_Camera_BG->GetGameObject().Get<Camera>()->cullingMask = 1u << Layer(kBackdrop).index;
    SetActive(trn_MovePointer, false);
}

void UI_AirField_Base_RTT::SetViewState(bool bTheValue) {
    // Read before the base changes it. Showing posts the call for the view, whose handler in DoMsg
    // calls Show again; that second time bWasShown is true, and the circle ends.
    const bool bWasShown = m_bIsShow;
    UI_Base::SetViewState(bTheValue);
    if (!m_bIsReady) return;
    SetActive(bTheValue);
    if (!bTheValue) return PutSkyBack();
    if (!bWasShown) Town::CallForView();
}
void UI_AirField_Base_RTT::OnDestroy() {
    PutSkyBack();
    UI_BaseRenderModel::OnDestroy();
}

void UI_AirField_Base_RTT::SetRenderSetting() {
    constexpr int32_t kMapIdx = 2;
    auto& stage = Stage::Of(GetWorld());
    // Kept only the first time. This method may run again while the town's sky is up, and would
    // then store that one as the sky to restore.
    if (!m_skyBefore) m_skyBefore = stage.sky;
    if (auto* pMap = Infoz<RTT_MapInfo>(kMapIdx)) stage.sky = ResourceMgr::GetResource<Material>(pMap->szSkyBoxName);
    if (auto* pBalloon = MyBalloon())
        Post<_Msg4Client_UI_AirField_GloryBallon_Info>(
            [&](auto& m) { m.pRenderTexture = pBalloon->GetRenderTexture(); });
}
void UI_AirField_Base_RTT::PutSkyBack() { // the world has but one
    // Taking the value out makes a second call harmless: destruction after hiding doesn't
    // overwrite a sky that someone has set since.
    if (auto sky = std::exchange(m_skyBefore, std::nullopt)) Stage::Of(GetWorld()).sky = *sky;
}

// The picture is remembered because FitTexture must hand it the new texture whenever the size
// changes.
void UI_AirField_Base_RTT::ShowOn(UITexture* pThePicture) { SetTexture(m_pPicture = pThePicture, GetRenderTexture()); }
void UI_AirField_Base_RTT::FitTexture() { // for its own cameras: the balloons below it keep their textures
    auto& pTexture = m_pRenderTexture;
    // Update asks this every frame, so a texture is made only at first and after a change of size.
    if (pTexture && pTexture->width == m_nTextureWidth() && pTexture->height == m_nTextureHeight()) return;
    pTexture = std::make_shared<Texture>(m_nTextureWidth(), m_nTextureHeight());
    for (auto* pCamera : trn_Camera->GetGameObject().GetInChildren<Camera>(true)) pCamera->target = pTexture;
    SetTexture(m_pPicture, pTexture);
}

// -- Following the player

void UI_AirField_Base_RTT::Update() {
    if (!m_bIsReady || !m_bIsShow) return;
    FitTexture();
    const float z = trn_AirField_Camera_Player->LocalPosition().z;
    // Within one unit of the goal the camera rests. Otherwise it covers a share of the gap that
    // grows with the frame's time: from 0 towards 40, if that is within reach, a frame of 0.02 s
    // gives 0.01 of the way, or 0.4 units.
    if (std::abs(z - m_vCameraTargetPos.z) <= 1) return;
    PlaceCameras(Lerp(z, std::clamp(m_vCameraTargetPos.z, -kCameraReach, kCameraReach), float(GetWorld().delta) / 2));
}
void UI_AirField_Base_RTT::PlaceCameras(float z) {
    const vec3 vPlayer = trn_AirField_Camera_Player->LocalPosition(), vBack = trn_AirField_Camera_BG->LocalPosition();
    trn_AirField_Camera_Player->SetLocalPosition({vPlayer.x, vPlayer.y, z});
    // The backdrop's camera moves along its own x, half as far again: z 10 puts it at 15.
    trn_AirField_Camera_BG->SetLocalPosition({z * 1.5f, vBack.y, vBack.z});
}

void UI_AirField_Base_RTT::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Msg_TownUserChange>(pThePacket))
        for (auto& pNew : p->listTownEnterPC) {
            if (!pNew || !pNew->pcinfo || !pNew->pos || !Town::IsMine(Town::PilotOf(pNew))) continue;
            m_vCameraTargetPos = Town::ConvertToGamePos(pNew->pos->x, pNew->pos->y);
            // The exchange returns false just once, so the cameras jump to the player's place at
            // his first arrival and glide in Update afterwards.
            if (!std::exchange(m_bInitPosition, true))
                PlaceCameras(std::clamp(m_vCameraTargetPos.z, -kCameraReach, kCameraReach));
        }
    if (auto* p = As<_Msg4Client_UI_AirField_OnPress>(pThePacket)) {
        m_vCameraTargetPos = Town::ConvertToGamePos(p->nX, p->nY);
        trn_MovePointer->SetLocalPosition(m_vCameraTargetPos);
        SetActive(trn_MovePointer, true);
    }
    if (auto* p = As<_Msg4Client_UI_AirField_Player_MoveFinish>(pThePacket); p && Town::IsMine(p->nPilotIdx))
        SetActive(trn_MovePointer, false);
    if (As<_Msg4Client_UI_AirField_OpenUserInfoPopup>(pThePacket)) m_bUserInfoView = true;
    if (As<_Msg4Client_UI_AirField_CloseUserInfoPopup>(pThePacket)) m_bUserInfoView = false;
    // What stands above is noted even before the view is ready; taps and switching have to wait
    // for it.
    if (!m_bIsReady) return;

    if (auto* p = As<_Msg4Client_UI_AirField_Touch>(pThePacket)) Touch(p->vTouchViewport);
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket))
        if (p->nButtonIdx == Town::kDonationGuideButton) TouchMyBalloon();
    if (As<_Msg4Client_Move_Lobby>(pThePacket) && m_bIsShow) Town::CallForView(); // what lay over it has closed
    if (auto* p = As<_Msg4Client_RTT_SetActive>(pThePacket)) {
        const bool bIsMeant = p->szRTTName == Town::kView;
        if (p->bIsEnable && bIsMeant) {
            SetRenderSetting();
            Show();
        }
        // Another view has been switched off by name. This turns off the scene's object without
        // passing through SetViewState.
        if (!p->bIsEnable && !bIsMeant && !p->szRTTName.empty()) SetActive(false);
    }
}

// -- Taps

void UI_AirField_Base_RTT::Touch(vec2 vViewport) {
    const auto& camera = *m_pModel_Camera;
    // The ray uses the camera's own mask and range, so it can't hit the backdrop, which lies on
    // another layer.
    const RayHit hit = Raycast(GetWorld(), camera.ViewportToRay(vViewport), camera.farClip, camera.cullingMask);
    if (!hit) return;
    auto& object = hit.collider->GetGameObject();
    if (auto* pPlayer = object.GetInParents<UI_AirField_Player>()) {
        // The record is copied into the callback, because the player may have left the square by
        // the time the popup is loaded.
        _UIMgr::LoadLobbyPopup("UI_AirField_UserInfomation_Popup", [pRecord = pPlayer->m_pTownPCInfo] {
            Post<_Msg4Client_UI_AirField_UserInfo_PopupOpen>([&](auto& msg) { msg.pTownPCInfo = pRecord; });
        });
    } else if (auto* pBalloon = object.GetInParents<UI_Object_GloryBallon>()) {
        // A tap on the other side's balloon ends here, without moving the player to the ground
        // behind it.
        if (pBalloon->GetNationCode() == Int(K7DAziMgr::GetNationCode())) TouchMyBalloon();
    } else {
        Post<_Msg4Client_UI_AirField_OnPress>([&](auto& msg) {
            // The reverse of ConvertToGamePos, hence the swapped axes. A hit at z 12.34 is sent as
            // x 123, the rest being cut off, and comes back as z 12.3.
            msg.nX = Town::ConvertToServer(hit.at.z);
            msg.nY = Town::ConvertToServer(hit.at.x);
        });
    }
}

UI_Object_GloryBallon* UI_AirField_Base_RTT::MyBalloon() const {
    return K7DAziMgr::bIsAxis() ? m_pGloryBallon_Axis : m_pGloryBallon_Allies;
}
void UI_AirField_Base_RTT::TouchMyBalloon() {
    if (auto* pBalloon = MyBalloon())
        Post<_Msg4Client_UI_AirField_GloryBallon_Touch>(
            [&](auto& m) { m.pRenderTexture = pBalloon->GetRenderTexture(); });
}
}
