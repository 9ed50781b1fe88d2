// What is seen while something loads: the busy mark, and the panel with a tip and a gauge.
#pragma once
#include "popup.h"
#include "texts/common.h"

namespace KVR7 {

// Anybody can show the one with a given number, by _Msg4Client_Loading_Spinner_SetActive.
class UI_Loading_Spinner : public UI_Base {
    BOUND(UISprite, spr_Background);

public:
    int32_t m_nTargetIdx = -1;
    void SetTargetIdx(int32_t nTheTargetIdx) { m_nTargetIdx = nTheTargetIdx; }
    void SetBGActive(bool bTheActive) { SetActive(spr_Background, bTheActive); }
    void Show(bool = false) override; // as the top window

private:
    void InitSetting() override { SetBGActive(false); }
    void DoMsg(const BasePacket*) override;
};

class UI_Loading_Tip : public UI_BaseSingleObject<UI_Loading_Tip> {
    BOUND(Transform, trn_ProgressBar_Gauge_Bakground);
    BOUND(UILabel, lbl_LodingTip_Text, lbl_Loading_Gauge, lbl_Loding_Notice);
    BOUND(UITexture, txr_LodingTip_Logo);
    BOUND(UISprite, spr_Loading_Progress_Gauge);

public:
    void SetTipText(const std::string& strTheTipText);
    // From 0 to 1. Each step but 0 brings the next notice; with a second argument those of another series.
    void SetProgress_Gauge(float fTheGauge) { Step(fTheGauge, Say::FillingTheOil); }
    void SetProgress_Gauge(float fTheGauge, int32_t) { Step(fTheGauge, Say::FillingTheOilAgain); }

private:
    void InitSetting() override { SetLabelText(lbl_LodingTip_Text, ""); }
    void OnShow() override { SetActive(trn_ProgressBar_Gauge_Bakground, false); }
    void Step(float fTheGauge, int32_t nTheFirstNotice);
    int32_t m_nLoadingTipIdx = -1;
};
}
