// The field of an air combat from above: small in a corner, and large to choose a place on.
#pragma once
#include "app/messages/battle.h"
#include "battle/ref_map.h"
#include "cockpit.h"
#include "ui/popup.h"

namespace KVR7 {

class UI_InGame_RadarMarker : public UI_Base { // a blip
    BOUND(Transform, trn_RadarMarker);
    BOUND(UISprite, spr_RadarMarker, spr_MarkerGlow);

public:
    void SetMarkerInfo(Unit_Base& unit, vec3 vTheTargetPos, bool bTheIsEnemy);
    bool m_bIsMySkill = false; // the latest effect of a skill came from its unit

private:
    void DoMsg(const BasePacket*) override;
    Ref<Unit_Base> m_pUnit;
};

// What both maps know and draw. They learn of units only as these report themselves.
class RadarMap {
public:
    static constexpr float kFieldSize = 1200; // around the world's origin; x to the right and z upwards
    static std::string PictureName();
    void SetUp(UIWidget& picture, Transform& trnMarkerz) {
        m_pPicture = &picture;
        m_trnMarkerz = &trnMarkerz;
    }
    vec3 ToMap(vec3 vWorldPos) const; // from the picture's middle; what is outside the field lies outside of it
    vec3 ToWorld(vec2 place, float fHeight) const;

    void AddUnitState(const _Msg4Client_InGame_UnitState&);
    void DrawMarkers();
    void DrawMyPlane(Transform& icon, Transform& holder) const; // turns the one, moves the other
    Ref<Transform> m_trnMainPlayerTransform;                    // null unless the hero lives

private:
    vec2 Size() const { return {*m_pPicture->width, *m_pPicture->height}; }
    Ref<UIWidget> m_pPicture;
    Ref<Transform> m_trnMarkerz;
    RefMap<int64_t, Unit_Base> m_dicPlayerz, m_dicNpcz;
    std::vector<Ref<UI_InGame_RadarMarker>> m_lstMarkerz; // it only grows
};

class UI_InGame_RadarPanel : public UI_BaseMissionPanel {
    BOUND(Transform, trn_Radar_Markerz, trn_Altimeter_Bar);
    BOUND(UIButton, btn_Radar);
    BOUND(UITexture, txr_Radar_Minimap, txr_Radar_Location, txr_Radar_PlaneIcon, txr_Altimeter);
    BOUND(UISprite, spr_HpGauge);

    void InitSetting() override;
    static void OnClick_Btn_Radar();
    void DoMsg(const BasePacket*) override;
    void OnShow() override { RedrawEveryFrame(); }
    void UpdateView_Main() override;
    void Altimeter();
    void HpGauge();
    RadarMap m_map;
    float m_fHpGaugeValue = 0;
};

// Only its activation opens it. Whenever it hides it says so, and those that made room for it come back.
class UI_InGame_Minimap : public UI_BasePopup<UI_InGame_Minimap> {
    BOUND(Transform, trn_Minimap_MainPlayer, trn_Minimap_Npcz, trn_Minimap_Marker);
    BOUND(UILabel, lbl_Minimap_Title, lbl_Minimap_MainPlayer_Name);
    BOUND(UIButton, btn_Minimap);
    BOUND(UITexture, txr_Minimap_Texture, txr_Minimap_PlaneIcon);

public:
    void Show(bool = false) override;
    void Hide() override;
    void SetViewState(bool) override;
    void OnDestroy() override;

private:
    Routine Initialize() override;
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void OnShow() override;
    void UpdateView_Main() override;
    void OnClick_Btn_Minimap();
    void SetTargetMove(bool);
    RadarMap m_map;
    Ref<GameObject> m_goTerrainPointer;
    bool m_bOpenMinimap = false;
};
}
