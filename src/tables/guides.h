// Guides, tips and the intro.
#pragma once
#include "row.h"

namespace InfozLib {

RECORD(TipInfo) { int32_t FIELDS(nIdx, nStringInfozIdx, nTipShowTiming); };

// The characters that stand beside a text.
RECORD(NpcRenderTextureInfo) {
    int32_t FIELDS(nIdx, nPos);
    Text FIELD(szBackground);
    int32_t FIELD(nNpcIdx); // their model
};

// What a guide says.
RECORD(GuideChat) {
    int32_t FIELD(nGuideSubIdx); // 0 to 6
    int32_t FIELDS(nIdx, nGuideChatIdx);
    int32_t FIELD(nGuideIdx); // NpcRenderTextureInfo
};
// By guide, then line.
RECORD(After_GuideChatz) { Dict<int32_t, Ptr<GuideChat>> FIELD(_data); };

// Offers that a guide makes.
RECORD(GuidePopupInfo) {
    int32_t FIELD(nTitleIdx);
    int32_t FIELD(nGuideType); // 2
    int32_t FIELDS(nDescIdx, nMaxBuyPerDay, nTargetUIKey);
    int32_t FIELD(nApply); // 1: made
    int32_t FIELDS(nBuyShopListInfozIdx, nMaxShowPerDay, nGuideIdx, nUseItemInfozIdx);
    float FIELD(fPercent); // chance, as a fraction
    int32_t FIELD(nIdx);
};

// Steps of the tutorial.
RECORD(UIGuideInfo) {
    int32_t FIELD(nIdx);
    int32_t FIELD(nFingerDirection); // 1 from the left above, 2 from the right above, 3 plain, 4 from the right
    Text FIELD(szSeqNextGuideUI);
    int32_t FIELD(nView);          // UIVIEW
    int32_t FIELD(nButtonClicked); // the button that a tap stands for
    int32_t FIELDS(nNpcTalkIdx, nBeforeActIdx, nBeforeAreaStageIdx, nNextLinkGuide);
    Text FIELD(szBeforeGuideIdx);
    int32_t FIELD(nIsBeforeClear); // as in ContentOpenInfo
    bool FIELD(bIsNPCLeft);
    int32_t FIELD(nBeforeAreaIdx);
};
// By view.
RECORD(After_UIGuideInfoz) { List<Ptr<UIGuideInfo>> FIELD(_data); };

// The story at the start: lines and sounds play in the order of their numbers, each as long as from fScriptStart to
// fScriptEnd.

RECORD(VDLIntroInfo) {
    float FIELD(fScriptEnd);
    int32_t FIELD(nScriptIdx);
    Text FIELD(szPortrait); // the one shown meanwhile
    bool FIELD(bIsShow);
    float FIELD(fScriptStart);
    int32_t FIELD(nIdx);
};

RECORD(VDLIntroSFXInfo) {
    float FIELD(fScriptEnd);
    bool FIELD(bIsBGM);
    Text FIELD(szSFXName);
    float FIELDS(fVolume, fScriptStart);
    int32_t FIELD(nIdx);
};

// The older intro. The first row of a step also sets its scene.
RECORD(IntroSettingInfo) {
    int32_t FIELD(nNarrationStartTriggerIdx);
    Text FIELD(szPrefabName); // the step: "Intro_Scene09"
    int32_t FIELDS(nFogEnd, nNarrationIdx, nFogStart, nIntroStep);
    Text FIELD(szFadeTexture);
    float FIELD(fFogR);
    int32_t FIELD(nExitTriggerIdx);
    Text FIELD(szSkyBoxName);
    int32_t FIELD(nNextStep);
    float FIELD(fFogG);
    int32_t FIELD(nIdx);
    float FIELD(fFogB);
    int32_t FIELDS(nNarrationFinishTriggerIdx, nNarrationPos);
};
// By step.
RECORD(After_IntroSettingInfoz) { List<Ptr<IntroSettingInfo>> FIELD(_data); };

}
