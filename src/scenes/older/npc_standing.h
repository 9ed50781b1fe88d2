// The guide who stands beside a lobby screen and talks, over the player's resources.
#pragma once
#include "ui/widgets/counters.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {
class UI_FrameWork_NpcStanding;

// Draws one of the guides at a time, for whichever panel shows its texture.
class UI_NPC_RTT : public UI_BaseSingleObject<UI_NPC_RTT, UI_ModelView> {
public:
    // clang-format off
    enum NpcRenderModel : int32_t {
        Dummy = -1, General_00, General_01, Operater, Singer, Assist, // these five serve a nation
        Common_Traffiker = 100, Common_Singer_00, Common_Engineer, Common_Pilot, Common_Officer, Common_Bartender,
        Common_Officer_Pub
    };
    // clang-format on
    int32_t m_nNowNpcIdx = Dummy, m_nPreNpcIdx = Dummy;
    void SetNpcActive(int32_t nTheNpcIdx, bool bTheActive); // one without a figure is ignored
    void RevertToPreNpc();
    std::vector<Ref<UI_FrameWork_NpcStanding>> m_lstPanelz; // that are shown; the last has the guide

private:
    int32_t m_nTextureWidth() const override { return 510; }
    int32_t m_nTextureHeight() const override { return 1024; }
    void InitSetting() override;
    const char* FigureOf(int32_t nTheNpcIdx) const; // null: none
    int32_t m_nNationCode = -1;
};

class UI_FrameWork_NpcStanding : public UI_Base {
    BOUND(UILabel, lbl_GuideChat);
    BOUND(UITexture, txr_NpcRenderTexture, txr_Background);
    SUB(UI_MyResources_N, m_pMyResources_N);

public:
    void SetViewInfo(int32_t nTheGuideIdx); // a row of "NpcRenderTextureInfo"
    void RequestModelSetActive(bool);
    void OnDestroy() override;

private:
    Routine Initialize() override;
    void OnShow() override;
    void OnHide() override;
    void UpdateView_Main() override;
    void NextLine();
    int32_t m_nInfozIdx = -1, m_nGuideMsgIdx = 0;
};
}
