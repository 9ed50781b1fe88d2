/*
 * Fills the three panels of the score card from one message, the mission's end. The shared DoMsg()
 * stores the ranks and the player's own record, asks for a redraw and then calls OnMissionEnd(),
 * where a panel may take more from the message or show itself. Drawing reads only what was stored,
 * so each UpdateView_Main() has to bear missing ranks, and a missing record where it uses one.
 */
#include "result_panels.h"
#include "app/k7dazi_mgr.h"
#include "records/battle_room_messages.h"
#include "tables/items.h"
#include "texts/battle.h"

namespace KVR7 {
WINDOW(UI_InGame_Result_Goal)
WINDOW(UI_InGame_Result_PlayInfo)
WINDOW(UI_InGame_Result_Reward)

void UI_BaseResultPanel::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_K7_Msg_MissionEnd>(pThePacket);
    if (!p) return;
    m_p_MissionClearRankInfo = p->missionClearRankInfo;
    // The player may have no record among the ranks; m_p_MissionRecord then keeps what it had.
    if (m_p_MissionClearRankInfo)
        if (auto& pMine = m_p_MissionClearRankInfo->missionRecordz.get(K7DAziMgr::GetMyPilotIdx()))
            m_p_MissionRecord = pMine;
    m_bNeedRefresh = true;
    OnMissionEnd(*p);
}

void UI_InGame_Result_Goal::UpdateView_Main() {
    if (!m_p_MissionClearRankInfo) return Hide();
    auto& rank = *m_p_MissionClearRankInfo;
    for (size_t i = 0; bool bIsWon : StarsOf(rank)) SetActive(m_lstIconz[i++], bIsWon);
    SetTexts({{lbl_Goal_Title, Say::BattleGoals}, {lbl_Goal00_Title, Say::FinishIt}, {lbl_Goal01_Title, Say::Felled}});
    SetLabelText(lbl_Goal01_Value, Amount(m_p_MissionRecord ? m_p_MissionRecord->nTotalKillCnt : 0));
    if (!rank.bTimeStar && !rank.bRemainHPStar) return; // which of the two it was, only the star tells
    // The time star goes first: with both set, the time is shown. The value below follows the same
    // choice, in seconds or in percent.
    SetLabelText(lbl_Goal02_Title, Lang(rank.bTimeStar ? Say::BattleTime : Say::LifeLeft));
    SetLabelText(lbl_Goal02_Value, rank.bTimeStar ? rank.nClearSec : rank.nRemainHPPercent);
}

void UI_InGame_Result_PlayInfo::UpdateView_Main() {
    auto& pRank = m_p_MissionClearRankInfo;
    auto& pMine = m_p_MissionRecord;
    // Each row goes to the title, value and icon of the same number, so the six rows must stay in
    // step with widgets 00 to 05. A time of 125 seconds gives 125 / 60 = 2 and 125 % 60 = 5, hence
    // 2:05. Without ranks or a record, -1 takes the place of the figure.
    const struct {
        const char* szIcon;
        int32_t nTitleIdx;
        std::string szValue;
    } figures[] = {{"ClearTime", Say::BattleTime,
                    Format("{0}:{1:D2}", pRank ? pRank->nClearSec / 60 : -1, pRank ? pRank->nClearSec % 60 : -1)},
                   {"Kill", Say::Felled, Amount(pMine ? pMine->nTotalKillCnt : -1)},
                   {"Dmg", Say::DamageDone, Amount(pMine ? pMine->nTotalAttackDmg : -1)},
                   {"HP", Say::LifeLeft, Format("{0}%", pMine ? pMine->nRemainHPPercent() : -1)},
                   {"Recieve", Say::DamageSuffered, Amount(pMine ? pMine->nTotalAttackedDmg : -1)},
                   {"Hit", Say::TimesHit, Amount(pMine ? pMine->nTotalAttackedCnt : -1)}};
    for (size_t i = 0; i < std::size(figures); ++i) {
        SetTexture(m_lstIconz[i], Format("Icon_ResultInfo_{0}", figures[i].szIcon));
        SetLabelText(m_lstTitlez[i], Lang(figures[i].nTitleIdx));
        SetLabelText(m_lstValuez[i], figures[i].szValue);
    }
}

void UI_InGame_Result_Reward::OnMissionEnd(const SM_K7_Msg_MissionEnd& msg) {
    // Taken from the message itself, so both amounts are known even when it brings no ranks.
    m_nRewardGhem = msg.nRewardGhem;
    m_nRewardExp = msg.nRewardExp;
    Show();
}
void UI_InGame_Result_Reward::UpdateView_Main() {
    SetTexts({{lbl_Reward_Gem_Text, Say::BattleGlimmer},
              {lbl_Reward_Exp_Text, Say::BattleExperience},
              {lbl_Reward_Item_Text, Say::BattleGear}});
    SetLabelText(lbl_Reward_Gem_Value, Amount(m_nRewardGhem));
    SetLabelText(lbl_Reward_Exp_Value, Amount(m_nRewardExp));
    std::vector<const ItemInfo*> items; // each pilot's first
    if (m_p_MissionClearRankInfo)
        for (auto& [nPilotIdx, pReward] : m_p_MissionClearRankInfo->battleRewardz)
            if (pReward) items.push_back(Sheet<ItemInfo>().Find(pReward->nItemInfoIdx()));
    m_pFrameWork_IconSlotz.Fill(items, [](auto& slot, auto* pItem) { slot.SetItemIcon(pItem); });
}
}
