/*
 * Fills the two-button boss menu and opens the window of the boss that is tapped. One index joins
 * a row of kBosses to its button, name, lock, stage text and dot. A change of the player's
 * position only asks for a refresh, and UpdateView_Main then reads locks and dots anew.
 */
#include "boss_menu.h"
#include "app/k7dazi_mgr.h"
#include "records/hero_messages.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/dungeons.h"
#include "texts/hud.h"
#include "ui/popup.h"

namespace KVR7 {
WINDOW(UI_InGame_BossMenu)

void UI_InGame_BossMenu::InitSetting() {
    for (size_t i = 0; i < std::size(kBosses); ++i)
        SetButtonEvent(m_lstButtonz[i], [this, i] { OnClick_Btn_Boss(kBosses[i]); });
}

void UI_InGame_BossMenu::OnClick_Btn_Boss(const Boss& boss) {
    auto* pInfo = Infoz<BossDungeonInfo>(boss.nBossDungeonInfoIdx);
    if (!pInfo) return DebugEx::LogWarning("ERR~~!! if (tempBossDungeonInfo == null) {0}", boss.szLogName);
    // Too low a stage ends the tap without a word; a stage equal to the limit passes.
    if (K7DAziMgr::pUserData()->nBattleStage() < pInfo->nLimitBattleStage) return;
    OpenPopup(boss.szPopup);
    Hide();
}

void UI_InGame_BossMenu::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_VD_Msg_PlayerPositionChange>(pThePacket)) m_bNeedRefresh = true;
}

void UI_InGame_BossMenu::UpdateView_Main() {
    for (size_t i = 0; auto& boss : kBosses) {
        SetLabelText(m_lstNamez[i], Lang(boss.nNameIdx));
        SetLabelText(m_lstLock_Stagez[i], Lang(Say::OpensAtStage, K7DAzi::Util::GetSystemOpenStage(boss.nPos)));
        SetButtonLockOn(m_lstButtonz[i], m_lstLockz[i], !K7DAzi::Util::IsSystemOpen(boss.nPos));
        // The index steps on only here, after the other lists have used it.
        m_lstCommon_Noticez[i++]->SetDot(K7DAzi::Util::IsVDLUINoti(boss.nPos));
    }
}
}
