// Guides, tips and the intro.
#pragma once
#include "row.h"

namespace InfozLib {

struct GuideChat;
struct UIGuideInfo;

RECORD(TipInfo) { int32_t FIELDS(nIdx, nStringInfozIdx, nTipShowTiming); };

RECORD(UIGuideInfo) {
    int32_t FIELDS(nIdx, nFingerDirection);
    Text FIELD(szSeqNextGuideUI);
    int32_t FIELDS(nView, nButtonClicked, nNpcTalkIdx, nBeforeActIdx, nBeforeAreaStageIdx, nNextLinkGuide);
    Text FIELD(szBeforeGuideIdx);
    int32_t FIELD(nIsBeforeClear);
    bool FIELD(bIsNPCLeft);
    int32_t FIELD(nBeforeAreaIdx);
};

RECORD(GuideChat) { int32_t FIELDS(nGuideSubIdx, nIdx, nGuideChatIdx, nGuideIdx); };

RECORD(GuidePopupInfo) {
    int32_t FIELDS(nTitleIdx, nGuideType, nDescIdx, nMaxBuyPerDay, nTargetUIKey, nApply, nBuyShopListInfozIdx);
    int32_t FIELDS(nMaxShowPerDay, nGuideIdx, nUseItemInfozIdx);
    float FIELD(fPercent);
    int32_t FIELD(nIdx);
};

RECORD(After_GuideChatz) { Dict<int32_t, Ptr<GuideChat>> FIELD(_data); };

RECORD(After_UIGuideInfoz) { List<Ptr<UIGuideInfo>> FIELD(_data); };

}
