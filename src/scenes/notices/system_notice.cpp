/*
 * Holds one reward row and stays out of sight until a stage message names the stage of that row.
 * The base class then shows it, and its button or a delay hides it again.
 */
#include "system_notice.h"
#include "app/debug_ex.h"
#include "records/hero_messages.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "tables/strings.h"
#include "texts/common.h"

namespace KVR7 {
WINDOW(UI_System_Notice)

void UI_System_Notice::SetData(int32_t nTheSystemOpenRewardInfoIdx) {
    m_SystemOpenRewardInfo = Infoz<SystemOpenRewardInfo>(nTheSystemOpenRewardInfoIdx);
    if (!m_SystemOpenRewardInfo)
        DebugEx::LogWarning("ERR~~!! m_SystemOpenRewardInfo == null [{0}]", nTheSystemOpenRewardInfoIdx);
    RefreshUI(true);
}

// A host that asks to show it is ignored; only the wish to hide goes through.
void UI_System_Notice::SetViewState(bool bTheValue) {
    if (!bTheValue) UI_Base::SetViewState(false);
}

void UI_System_Notice::FrameWorkInit() {
    m_pFrameWork_Button_TypeD->Set(Say::OK, [this] { Hide(); });
}

void UI_System_Notice::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_VD_Msg_SytemOpenNoti>(pThePacket);
    // Without a row from SetData every message ends here.
    if (!p || !m_SystemOpenRewardInfo || m_SystemOpenRewardInfo->nStage != p->nBattleStage) return;
    // Calls the base directly, because the override above drops true.
    UI_Base::SetViewState(true);
    After(10, [this] { Hide(); });
}

void UI_System_Notice::UpdateView_Main() {
    if (!m_SystemOpenRewardInfo) return;
    auto& row = *m_SystemOpenRewardInfo;
    // An empty title is only logged; the texts are set all the same.
    if (Lang(row.nNoticeTitleIdx).empty())
        DebugEx::LogWarning("ERR~~!! pTempBaseStringInfo == null [{0}]", row.nNoticeTitleIdx);
    SetTexts({{lbl_System_Notice, row.nNoticeTitleIdx}, {lbl_System_Notice_Context, row.nNoticeDescIdx}});
    SetActive(trn_Notice_NPC_Left, row.bIsNPCDirection_Left);
    SetActive(trn_Notice_NPC_Right, !row.bIsNPCDirection_Left);
}
}
