// What lies over the square to get about with: its map, the switch between looking and walking, and the bottom bar.
#pragma once
#include "town.h"

namespace KVR7 {

class UI_AirField_Minimap : public UI_Base {
    BOUND(Transform, trn_AirField_Minimap_Player, trn_Minimap_Marker);
    BOUND(UILabel, lbl_Minimap_MainPlayer_Name);
    BOUND(UIButton, btn_AirField_Minimap);
    BOUND(UITexture, txr_AirField_Minimap, txr_Minimap_PlaneIcon);

public:
    void LateUpdate() override { MyPlaneIcon(); }
    void OnDestroy() override;

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void MyPlaneIcon();
    void OnClick_Btn_AirField_Minimap();

    Ref<Transform> m_trnMainPlayerTransform;
    Ref<GameObject> m_goTerrainPointer;
    float m_fTextureWidth = 0, m_fTextureHeight = 0;
    vec3 m_vMarkedPos = kZero;
};

class UI_AirField_MoveMode : public UI_Base {
    BOUND(Transform, trn_AirField_MoveMode, trn_AirField_NormalMode);
    BOUND(UILabel, lbl_AirField_MoveMode, lbl_AirField_NormalMode);
    BOUND(UIButton, btn_AirField_MoveMode);

    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void Announce();
    int32_t nMoveModeChangeIdx = 0; // 1: every tap is a step
};

class UI_AirField_Bottom_Button : public UI_Base {
    BOUND(UIButton, btn_AirField_Ranking, btn_AirField_Channel, btn_AirField_MyInfo, btn_AirField_Sales);
    BOUND(UILabel, lbl_AirField_Ranking_Text, lbl_AiField_Channel_Text, lbl_AiField_MyInfo_Text,
          lbl_AiField_Sales_Text);

public:
    void SetPlayerInfo(const Ptr<_PCSimpleInfo>& pThePilot) { m_pPCsimpleInfo = pThePilot; }

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    Ptr<_PCSimpleInfo> m_pPCsimpleInfo; // the player's own, once he stands on the square
};
}
