/*
 * Keeps the enemies in range and draws the mission board with its countdown. The marker replaces
 * its targets with each range message. The board stores what the timer and board messages bring
 * and hands it to its rows: the entries once per new board, the time left at every timer update. A
 * row shows either an entry or the countdown, and hides when it has neither.
 */
#include "targets.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/contents_loader.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_base.h"
#include "records/battle_room_messages.h"
#include "service/battle_questions.h"
#include "texts/battle.h"

namespace KVR7 {
WINDOW(UI_InGame_Marker)
WINDOW(UI_InGame_SidePoint)
WINDOW(UI_TargetList_Check)
WINDOW(UI_InGame_TargetList_ListItem)
WINDOW(UI_InGame_TargetList)

// -- In range

void UI_InGame_Marker::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_InGame_AttackRangeCheck>(pThePacket);
    if (!p) return;
    m_lstTargetUnitz = p->lstTargetz;
    // Filtered only when the message arrives: a unit that dies afterwards stays in the list until
    // the next one.
    std::erase_if(m_lstTargetUnitz, [](auto& pUnit) {
        return !pUnit || !pUnit->m_bIsLive || pUnit->m_nTeam() == K7DAziMgr::GetMyTeam();
    });
}

// -- A row of the board

void UI_InGame_TargetList_ListItem::SetTargetInfo(const Ptr<_MissionBoardInfo>& pTheMissionBoardInfo) {
    m_pMissionBoardInfo = pTheMissionBoardInfo;
    // The time wins over the entry in UpdateView_Main, so it must go before an entry can show.
    m_fTheTimeSec.reset();
    Redraw();
}
void UI_InGame_TargetList_ListItem::SetTargetInfo(double fTheTimeSec) {
    m_fTheTimeSec = fTheTimeSec;
    Redraw();
}
void UI_InGame_TargetList_ListItem::Redraw() {
    // A row that got null has hidden itself, so it must be shown again before it is drawn.
    if (!m_bIsShow) Show();
    RefreshUI();
}

void UI_InGame_TargetList_ListItem::UpdateView_Main() {
    auto* pEntry = m_fTheTimeSec ? nullptr : m_pMissionBoardInfo.get();
    if (!pEntry && !m_fTheTimeSec) return Hide();
    SetActive(trn_TaregetList_Ally, pEntry && pEntry->nTeam == K7DAziMgr::GetMyTeam());
    SetActive(trn_TaregetList_Enemy, pEntry && pEntry->nTeam != K7DAziMgr::GetMyTeam());
    SetActive(spr_Target_Gauge, pEntry && pEntry->bUseHpValue);
    m_pTargetList_Check->SetViewState(pEntry && pEntry->nNow == 0);
    if (!pEntry) {
        SetLabelText(lbl_Target_Name, Lang(Say::BattleTimeLeft));
        return SetLabelText(lbl_Target_Value, MinutesSeconds(*m_fTheTimeSec));
    }
    SetLabelText(lbl_Target_Name, TargetName());
    // With nNow 3 and nMax 10 this reads "3/10", or just "3" for hit points, where the gauge shows
    // the share.
    SetLabelText(lbl_Target_Value, Format(pEntry->bUseHpValue ? "{0}" : "{0}/{1}", pEntry->nNow, pEntry->nMax));
    SetGauge(spr_Target_Gauge, pEntry->nNow, pEntry->nMax);
}

std::string UI_InGame_TargetList_ListItem::TargetName() const {
    if (m_pMissionBoardInfo->szTargetGroup == "TK1") return Lang(Say::FelledByUs);
    if (m_pMissionBoardInfo->szTargetGroup == "TK2") return Lang(Say::FelledByThem);
    auto pRoom = K7DAziMgr::m_pMissionRoomInfo();
    auto* pLoader = SceneMgr_InGame::m_pContentsLoader();
    return pRoom && pLoader ? K7DAzi::Util::GetBoardString(*pRoom, pLoader->m_nWaveIdx, *m_pMissionBoardInfo) : "";
}

// -- The board

void UI_InGame_TargetList::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Msg_MissionTimer>(pThePacket)) {
        m_timer.Set(p->nTimerSec);
        // Zero ends the countdown. The first row returns to the entries with the next board.
        m_bUseTimer = p->nTimerSec > 0;
    }
    if (auto* p = As<SM_K7_Msg_MissionBoard>(pThePacket); p && !p->MissionBoardInfoz.empty()) {
        m_lstTargetInfoz = p->MissionBoardInfoz;
        m_bUpdateList_Target = m_bNeedRefresh = true;
    }
}

void UI_InGame_TargetList::OnShow() {
    Every(0, [this] { TimerUpdate(); });
}
void UI_InGame_TargetList::TimerUpdate() {
    if (m_bUseTimer) m_lstTargetListz[0]->SetTargetInfo(m_timer.Left());
}

void UI_InGame_TargetList::UpdateView_Main() {
    SetTexts({{lbl_TargetList_Title, Say::ToDo}});
    TimerUpdate();
    // Entries are handed out once per board message; other refreshes touch only the title and the
    // countdown.
    if (!std::exchange(m_bUpdateList_Target, false)) return;
    // Under a countdown entry 0 goes to row 1, so five rows hold four entries. Rows past the last
    // entry get null and hide.
    for (size_t nRow = m_bUseTimer ? 1 : 0, i = 0; nRow < m_lstTargetListz.size(); ++nRow, ++i) {
        if (i >= m_lstTargetInfoz.size())
            m_lstTargetListz[nRow]->SetTargetInfo(nullptr);
        else if (m_lstTargetInfoz[i] || !m_bUseTimer) // under a countdown, a gap leaves its row as it is
            m_lstTargetListz[nRow]->SetTargetInfo(m_lstTargetInfoz[i]);
    }
}
}
