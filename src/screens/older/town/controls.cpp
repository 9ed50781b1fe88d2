/*
 * Gives the player three controls over the square: a map, a switch between two modes and a bar
 * that opens popups. They reach the rest of the town by posting messages rather than by calling
 * it. The map learns of the player's airplane from a unit state message, then follows its
 * transform after each frame's updates. A tap on it is turned into a point in the world, posted as
 * a touch, and picked up again by the map's own DoMsg, which passes it on as a press.
 */
#include "controls.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_town.h"
#include "app/messages/scenes.h"
#include "core/result_codes.h"
#include "screens/older/common/map_view.h"
#include "texts/town.h"
#include "town_player.h"

namespace KVR7 {
WINDOW(UI_AirField_Minimap)
WINDOW(UI_AirField_MoveMode)
WINDOW(UI_AirField_Bottom_Button)

// -- The map. Icon and marker count from points below it, which its layout provides

void UI_AirField_Minimap::InitSetting() {
    SetButtonEvent(btn_AirField_Minimap, [this] { OnClick_Btn_AirField_Minimap(); });
    // The icon and the tap both use these two sizes, so a change to either shifts both
    // conversions. A map 500 wide counts as 550.
    m_fTextureWidth = float(*txr_AirField_Minimap->width + 50);
    m_fTextureHeight = float(*txr_AirField_Minimap->height);
    m_goTerrainPointer = MakeTerrainPointer();
    SetLayer(Town::kLayer, m_goTerrainPointer.get(), true);
    SetActive(trn_Minimap_Marker, false);
    SetLabelText(lbl_Minimap_MainPlayer_Name, "");
}
void UI_AirField_Minimap::OnDestroy() {
    // The pointer is an object of the world, made in InitSetting, so it is destroyed here, before
    // the base class cleans up.
    GetWorld().Destroy(m_goTerrainPointer.get());
    UI_Base::OnDestroy();
}

void UI_AirField_Minimap::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Req_TownEnter>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        if (auto pMine = Town::Find(p->listTownPC, K7DAziMgr::GetMyPilotIdx()))
            SetPlainText(lbl_Minimap_MainPlayer_Name, pMine->pcinfo->szNickName);
    // It keeps the transform, not a position, so one message is enough for MyPlaneIcon to follow
    // the airplane from then on.
    if (auto* p = As<_Msg4Client_AirField_UnitState>(pThePacket); p && p->m_pAirField_player && m_bIsReady)
        if (Town::IsMine(p->nPilotIdx())) m_trnMainPlayerTransform = p->m_pAirField_player->GetModelPosition();
    if (As<_Msg4Client_AirField_Minimap_Touch>(pThePacket)) {
        // The point is ten times too far out, so it is in tenths as it stands.
        Post<_Msg4Client_UI_AirField_OnPress>([this](auto& msg) {
            // The axes change places: nX takes the world's z and nY its x. The cast drops the
            // fraction, so x 3.7 and z -45.2 become nY 3 and nX -45.
            msg.nX = int32_t(m_vMarkedPos.z);
            msg.nY = int32_t(m_vMarkedPos.x);
        });
        SetActive(trn_Minimap_Marker, false);
        SetActive(m_goTerrainPointer, false);
    }
}

void UI_AirField_Minimap::MyPlaneIcon() {
    if (!m_bIsShow) return;
    // Until a unit state has brought the player's transform, the icon stays hidden and nothing
    // below runs.
    SetActive(trn_AirField_Minimap_Player, m_trnMainPlayerTransform);
    if (!m_trnMainPlayerTransform) return;
    const vec3 ahead = m_trnMainPlayerTransform->Forward(), at = m_trnMainPlayerTransform->Position();
    // The sign of x is turned round here as it is in v below, where a larger x gives a smaller
    // value.
    TurnIcon(txr_Minimap_PlaneIcon->GetTransform(), ConvertAngle(kRight, {-ahead.x, 0, ahead.z}));
    // z from -130 to 130 becomes u from 0 to 1, and x from 10.5 down to -10.5 becomes v from 0 to
    // 1. At the middle of both, the icon stands at -10 across and 2.5 heights up.
    const float u = (at.z + 130) / 260, v = (10.5f - at.x) / 21;
    trn_AirField_Minimap_Player->SetLocalPosition({(u - 0.5f) * m_fTextureWidth - 10, (v + 2) * m_fTextureHeight, 0});
}

void UI_AirField_Minimap::OnClick_Btn_AirField_Minimap() {
    const float W = m_fTextureWidth, H = m_fTextureHeight;
    const vec2 at = MarkPointer(*trn_Minimap_Marker);
    // A marker at twice the height gives x = 0.5 * 260 - 130 = 0; at one and a half heights it
    // gives 130. The 20 is a fixed height above the ground plane's zero.
    m_vMarkedPos = {(2.5f * H - at.y) / H * 260 - 130, 20, (at.x + 0.15f * W) / H * 650 - 400};
    if (m_goTerrainPointer) m_goTerrainPointer->transform.SetPosition(m_vMarkedPos);
    SetActive(m_goTerrainPointer, true);
    // m_vMarkedPos has to be set before this post, as DoMsg reads the member when the touch comes
    // back.
    Post<_Msg4Client_AirField_Minimap_Touch>([this](auto& m) {
        m.vMarkedPos = m_vMarkedPos;
        m.bIsMapTouch = true;
    });
}

// -- Looking or walking

void UI_AirField_MoveMode::InitSetting() {
    SetButtonEvent(btn_AirField_MoveMode, [this] {
        // Flips between 0 and 1, the two values that UpdateView_Main tests for, so one of the two
        // signs is on.
        nMoveModeChangeIdx = !nMoveModeChangeIdx;
        Announce();
        RefreshUI();
    });
}
void UI_AirField_MoveMode::DoMsg(const BasePacket* pThePacket) { // for those who have just come
    if (auto* p = As<SM_K7_Msg_TownUserChange>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) Announce();
}
// Sends the mode itself and not a flip, so a repeated announcement leaves a listener in the same
// mode.
void UI_AirField_MoveMode::Announce() {
    Post<_Msg4Client_AirField_MoveModeChange>([this](auto& msg) { msg.nMoveModeChangeIdx = nMoveModeChangeIdx; });
}
void UI_AirField_MoveMode::UpdateView_Main() {
    SetTexts({{lbl_AirField_MoveMode, Say::Walk}, {lbl_AirField_NormalMode, Say::Look}});
    SetActive(trn_AirField_MoveMode, nMoveModeChangeIdx == 1);
    SetActive(trn_AirField_NormalMode, nMoveModeChangeIdx == 0);
}

// -- The bar

void UI_AirField_Bottom_Button::InitSetting() {
    SetButtonEvent(btn_AirField_Ranking, [] { AskForPopup("UI_AirField_Ranking_Popup"); });
    SetButtonEvent(btn_AirField_Channel, [] { AskForPopup("UI_AirField_Channel_Select_popup"); });
    // The member is read at the click, so a profile handed over by SetPlayerInfo after this setup
    // is the one that opens.
    SetButtonEvent(btn_AirField_MyInfo, [this] { OpenProfile(m_pPCsimpleInfo); });
    SetButtonEvent(btn_AirField_Sales, [] { AskForPopup("UI_AirField_Sales_Popup"); });
}
void UI_AirField_Bottom_Button::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket);
    // Runs the ranking button's own handler, so the guide and a real click take the same path.
    if (p && p->nButtonIdx == Town::kDonationGuideButton) btn_AirField_Ranking->onClick();
}
void UI_AirField_Bottom_Button::UpdateView_Main() {
    SetTexts({{lbl_AirField_Ranking_Text, Say::GiversRanking},
              {lbl_AiField_Channel_Text, Say::SquareNumber},
              {lbl_AiField_MyInfo_Text, Say::Profile},
              {lbl_AiField_Sales_Text, Say::MyStall}});
}
}
