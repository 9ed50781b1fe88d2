/*
 * Draws the units around the player on two maps that work alike. Each has its own RadarMap, which
 * gathers units from state messages and, at each redraw, puts markers from a pool in their places.
 * The radar panel adds height and hit points; pressing it loads the large map and then activates
 * it. A press on the large map is turned back into a place in the world, marked and sent out, and
 * the marks go when the move is reported finished.
 */
#include "radar.h"
#include "app/k7dazi_mgr.h"
#include "battle/units/unit_base.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "screens/older/common/map_view.h"
#include "skill_source.h"
#include "tables/missions.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_InGame_RadarMarker)
WINDOW(UI_InGame_RadarPanel)
WINDOW(UI_InGame_Minimap)

// -- Blips

void UI_InGame_RadarMarker::SetMarkerInfo(Unit_Base& unit, vec3 vTheTargetPos, bool bTheIsEnemy) {
    m_pUnit = &unit;
    trn_RadarMarker->SetLocalPosition(vTheTargetPos);
    // Enmity is asked first, so a hostile NPC is red; green is left for the other NPCs and blue
    // for players who aren't enemies.
    const Color color = bTheIsEnemy ? Color(1, 0, 0, 1) : unit.bIsNpc() ? Color(0, 1, 0, 1) : Color(0, 0, 1, 1);
    spr_RadarMarker->color = color;
    spr_MarkerGlow->color = color;
    if (!m_bIsShow) Show();
}

void UI_InGame_RadarMarker::DoMsg(const BasePacket* pThePacket) {
    // A message that gives no answer about this unit leaves the last answer standing.
    m_bIsMySkill = IsSkillOf(m_pUnit, pThePacket).value_or(m_bIsMySkill);
}

// -- What both maps do

std::string RadarMap::PictureName() {
    auto* pMap = K7DAziMgr::m_pBaseMapInfo();
    const std::string szOwn = "MiniMapImg_" + (pMap ? std::string(pMap->szMapObjName) : "");
    return ResourceMgr::GetResource<Texture>(szOwn, false) ? szOwn : "Default_Minimap";
}

// The field spans -600 to 600 on both axes. On a picture of 300 by 300, the point x 600, z -300
// lands at (150, -75). The height is dropped.
vec3 RadarMap::ToMap(vec3 vWorldPos) const { return {vec2(vWorldPos.x, vWorldPos.z) / kFieldSize * Size(), 0}; }
// Undoes ToMap: on the same picture (150, -75) gives x 600, z -300. The height is lost on the map,
// so the caller supplies it. The picture's width and height mustn't be 0.
vec3 RadarMap::ToWorld(vec2 place, float fHeight) const {
    const vec2 at = place / Size() * kFieldSize;
    return {at.x, fHeight, at.y};
}

void RadarMap::AddUnitState(const _Msg4Client_InGame_UnitState& msg) {
    Unit_Base* pUnit = msg.pUnit;
    if (!pUnit) return;
    // Asked before bIsPilot, so that the player's own plane gets no blip among the others. Its
    // fall clears the transform, which hides its icon.
    if (pUnit->bIsMainPlayer()) {
        m_trnMainPlayerTransform = msg.bIsLive ? pUnit->transform() : nullptr;
    } else if (pUnit->bIsPilot() || pUnit->bIsNpc()) {
        auto& known = pUnit->bIsPilot() ? m_dicPlayerz : m_dicNpcz;
        // Destroyed units go first, because a key that is still known doesn't get its new unit
        // below.
        known.ForgetDestroyed();
        if (!msg.bIsLive)
            known.erase(pUnit->nObjKey());
        else if (!known.contains(pUnit->nObjKey()))
            known[pUnit->nObjKey()] = pUnit;
    }
}

void RadarMap::DrawMarkers() {
    // Each missing marker is tried once. If a window fails to load, the pool stays short, some
    // units go without a blip, and the next redraw tries again.
    for (size_t n = m_lstMarkerz.size(); n < m_dicPlayerz.size() + m_dicNpcz.size(); ++n)
        if (auto* pMarker = ResourceMgr::LoadWindow<UI_InGame_RadarMarker>(m_trnMarkerz))
            m_lstMarkerz.push_back(pMarker);

    const int32_t nMyTeam = K7DAziMgr::GetMyTeam();
    auto next = m_lstMarkerz.begin();
    for (auto* pKnown : {&m_dicPlayerz, &m_dicNpcz})
        for (auto& [nKey, pUnit] : *pKnown) {
            if (!pUnit || next == m_lstMarkerz.end()) continue;
            // Team 0 is never an enemy: with the player in team 1, a unit of team 2 is hostile and
            // one of team 0 isn't.
            const bool bIsEnemy = pUnit->m_nTeam() != 0 && pUnit->m_nTeam() != nMyTeam;
            (*next++)->SetMarkerInfo(*pUnit, ToMap(pUnit->position()), bIsEnemy);
        }
    // Markers aren't tied to units: with five markers and three units, the last two are hidden and
    // kept for later.
    for (; next != m_lstMarkerz.end(); ++next) (*next)->Hide();
}

void RadarMap::DrawMyPlane(Transform& icon, Transform& holder) const {
    icon.GetGameObject().SetActive(bool(m_trnMainPlayerTransform));
    if (!m_trnMainPlayerTransform) return;
    // The y part is set to 0, so that climbing or diving doesn't count towards the heading.
    TurnIcon(icon, -ConvertAngle(kForward, m_trnMainPlayerTransform->Forward() * vec3(1, 0, 1)));
    holder.SetLocalPosition(ToMap(m_trnMainPlayerTransform->Position()));
}

// -- The radar

void UI_InGame_RadarPanel::InitSetting() {
    SetButtonEvent(btn_Radar, OnClick_Btn_Radar);
    SetTexture(txr_Radar_Minimap, RadarMap::PictureName());
    SetTexture(txr_Radar_Location, "Radar_location");
    SetTexture(txr_Radar_PlaneIcon, "rader_player_plan");
    SetTexture(txr_Altimeter, "Radar_Altimeter");
    m_map.SetUp(*txr_Radar_Minimap, *trn_Radar_Markerz);
}

void UI_InGame_RadarPanel::OnClick_Btn_Radar() {
    _UIMgr::LoadInGamePopup("UI_InGame_Minimap", [] {
        OpenPopup("UI_InGame_Minimap");
        // The map's Show does nothing until this message has set its flag, so the window has to be
        // loaded first in order to receive it.
        Post<_Msg4Client_InGame_Minimap_Activate>([](auto& msg) { msg.bActivate = true; });
    });
}

void UI_InGame_RadarPanel::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_InGame_MainPlayerHp>(pThePacket)) m_fHpGaugeValue = p->fHpPercent;
    if (auto* p = As<_Msg4Client_InGame_UnitState>(pThePacket)) m_map.AddUnitState(*p);
}

void UI_InGame_RadarPanel::UpdateView_Main() {
    m_map.DrawMarkers();
    m_map.DrawMyPlane(txr_Radar_PlaneIcon->GetTransform(), txr_Radar_PlaneIcon->GetTransform());
    Altimeter();
    HpGauge();
}

void UI_InGame_RadarPanel::Altimeter() {
    auto& pPlane = m_map.m_trnMainPlayerTransform;
    SetActive(trn_Altimeter_Bar, bool(pPlane));
    if (!pPlane) return;
    vec3 at = trn_Altimeter_Bar->LocalPosition();
    // Height 100 puts the bar at 0 and height 150 at 60. Below about 8 and above about 192 it
    // stays at the ends.
    at.y = std::clamp(pPlane->Position().y * 1.2f - 120, -110.f, 110.f);
    trn_Altimeter_Bar->SetLocalPosition(at);
}

void UI_InGame_RadarPanel::HpGauge() {
    constexpr float PERCENT_HP_MIDDLE = 0.6f, PERCENT_HP_LOW = 0.3f;
    constexpr Color COLOR_HP_FULL(0.3f, 1, 0, 1), COLOR_HP_MIDDLE(1, 0.6f, 0, 1), COLOR_HP_LOW(1, 0.3f, 0, 1);
    spr_HpGauge->fillAmount = m_fHpGaugeValue;
    // A value exactly on a limit gets the better colour: 0.3 is still middle and 0.6 is full.
    spr_HpGauge->color = m_fHpGaugeValue < PERCENT_HP_LOW      ? COLOR_HP_LOW
                         : m_fHpGaugeValue < PERCENT_HP_MIDDLE ? COLOR_HP_MIDDLE
                                                               : COLOR_HP_FULL;
}

// -- The large map

Routine UI_InGame_Minimap::Initialize() {
    co_await UI_Base::Initialize();
    Hide();
}

void UI_InGame_Minimap::InitSetting() {
    SetButtonEvent(btn_Minimap, [this] { OnClick_Btn_Minimap(); });
    SetTexture(txr_Minimap_Texture, RadarMap::PictureName());
    SetTexture(txr_Minimap_PlaneIcon, "rader_player_plan");
    m_map.SetUp(*txr_Minimap_Texture, *trn_Minimap_Npcz);
    m_goTerrainPointer = MakeTerrainPointer();
    SetTargetMove(false);
    m_bOpenMinimap = false;
}

void UI_InGame_Minimap::OnDestroy() {
    // The window had this object made for itself, so it has to destroy it too.
    if (m_goTerrainPointer) GetWorld().Destroy(m_goTerrainPointer);
    UI_BasePopup::OnDestroy();
}

void UI_InGame_Minimap::Show(bool) {
    if (m_bOpenMinimap) UI_BasePopup::Show();
}
void UI_InGame_Minimap::Hide() {
    UI_BasePopup::Hide();
    Post<_Msg4Client_InGame_Minimap_Activate>();
}
// A true can't open the map, while a false shuts it until the next activation.
void UI_InGame_Minimap::SetViewState(bool bTheValue) { UI_BasePopup::SetViewState(m_bOpenMinimap &= bTheValue); }

void UI_InGame_Minimap::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Msg_MissionEnd>(pThePacket)) Hide();
    if (auto* p = As<_Msg4Client_InGame_UnitState>(pThePacket); p && p->pUnit) {
        m_map.AddUnitState(*p);
        if (p->bIsLive && p->pUnit->bIsMainPlayer())
            SetPlainText(lbl_Minimap_MainPlayer_Name, p->pUnit->m_szUnitName());
    }
    if (auto* p = As<_Msg4Client_InGame_Minimap_Activate>(pThePacket); p && p->bActivate) {
        SetLabelText(lbl_Minimap_Title, CurrentMissionName());
        // Set before Show, which would otherwise return without doing anything.
        m_bOpenMinimap = true;
        Show();
    }
    if (As<_Msg4Client_InGame_Minimap_Touch>(pThePacket)) SetTargetMove(true);
    if (As<_Msg4Client_InGame_TargetMove_Finish>(pThePacket)) SetTargetMove(false);
}

void UI_InGame_Minimap::OnShow() {
    Every(0, [this] { RefreshUI(); });
}
void UI_InGame_Minimap::UpdateView_Main() {
    m_map.DrawMarkers();
    m_map.DrawMyPlane(txr_Minimap_PlaneIcon->GetTransform(), *trn_Minimap_MainPlayer);
}

void UI_InGame_Minimap::OnClick_Btn_Minimap() {
    constexpr float kFlyingHeight = 100;
    // On a picture 600 wide, a place 150 to the right of the middle becomes x 300. The height of
    // 100 is the middle of the altimeter.
    const vec3 vMarkedPos = m_map.ToWorld(MarkPointer(*trn_Minimap_Marker), kFlyingHeight);
    if (m_goTerrainPointer) m_goTerrainPointer->transform.SetPosition(vMarkedPos);
    SetTargetMove(true);
    Post<_Msg4Client_InGame_Minimap_Touch>([&](auto& msg) { msg.vMarkedPos = vMarkedPos; });
}
void UI_InGame_Minimap::SetTargetMove(bool bTheValue) {
    SetActive(m_goTerrainPointer, bTheValue);
    SetActive(trn_Minimap_Marker, bTheValue);
}
}
