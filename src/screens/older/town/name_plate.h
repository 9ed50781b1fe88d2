// What floats over a player: name, level and medal, what he has just said, and the sign of his stall.
#pragma once
#include "town.h"

namespace engine {
class Camera;
}

namespace KVR7 {
class UI_AirField_Player;

class UI_AirField_PlayerName : public UI_Base {
    BOUND(Transform, trn_Plate, trn_Speech);
    BOUND(UILabel, lbl_AirField_PlayerName, lbl_AirField_PlayerLevel, lbl_AirField_Medal_Title, lbl_AirField_Title);
    BOUND(UIButton, btn_AirField_UserShop);
    BOUND(UITexture, txr_AirField_Medal, txr_AirField_SalesIcon, txr_AirField_SalesBG);

public:
    void SetTargetModel(UI_AirField_Player*, Camera* pTheCamera); // without a camera it keeps the one it has
    static std::string GetEquipIconName(std::string_view szTheItemType);
    void LateUpdate() override;

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void SetChat();
    void OnClick_Btn_AirField_UserShop();

    Ref<UI_AirField_Player> m_pAirField_Player;
    Ref<Camera> m_pCamera;
    Ptr<_TownPCInfo> m_pTownPCInfo;
    int64_t m_nFrame = 0;
    std::map<int64_t, std::string> m_dicSpeechz; // by the frame in which it was said
};
}
