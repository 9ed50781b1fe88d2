// Challenges: three rows of stages, each fought from its first to its last.
#include "app/messages/contents.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "records/battle_results.h"
#include "records/older/quests.h"
#include "scenes/older/lobby_scene.h"
#include "sortie.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/missions.h"
#include "tables/strings.h"
#include "texts/quests.h"
#include "texts/town.h"

namespace KVR7 {

// -- The choice

class UI_Challenge_ListView_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Challenge_Button_Enable);
    BOUND(UILabel, lbl_Challenge_Header_Title, lbl_Challenge_Middle_LimitLevel, lbl_EnterChallenge_Text);
    BOUND(UILabel, lbl_Challenge_SpecialReward, lbl_Challenge_Special_Reward_Context);
    BOUND(UIButton, btn_EnterChallenge, btn_EnterChallenge01);
    BOUND(UITexture, txr_Challenge_ListItem_Texture, txr_Challenge_Middle_Texture);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    // Set by the list before the card is drawn. It belongs to the sheet; null makes the card hide
    // itself.
    const ChallengeInfo* m_pChallengeInfo = nullptr;

private:
    void InitSetting() override {
        SetButtonEvent(btn_EnterChallenge, [this] { Enter(); });
        SetButtonEvent(btn_EnterChallenge01,
                       [this] { Enter(); }); // the whole card: it tells why the button is disabled
    }
    // Shared by the small button and the whole card, so the level has to be checked here too: the
    // card still takes presses while the small button is disabled.
    void Enter() {
        if (!m_pChallengeInfo || !Admits(m_pChallengeInfo->nMinLV)) return;
        // Stored before the message goes out, so that whoever handles the message or starts the
        // fight later finds the new choice.
        _gValueMgr::Instance()->m_nCurrentChallengeIdx = m_pChallengeInfo->nIdx;
        // Two classes act on this: UI_Challenge_DetailView takes over the index, and UI_Challenge
        // swaps the cards for the stages.
        Post<_Msg4Client_UI_Challenge_Select>([this](auto& msg) { msg.nChallengeIdx = m_pChallengeInfo->nIdx; });
    }
    void UpdateView_Main() override {
        if (!m_pChallengeInfo) return Hide();
        auto& challenge = *m_pChallengeInfo;
        // The limit is inclusive: with nMinLV at 10, a player of level 10 gets the button and one
        // of level 9 does not.
        SetButtonEnable(btn_EnterChallenge, trn_Challenge_Button_Enable, MyLevel() >= challenge.nMinLV);
        SetLabelText(lbl_Challenge_Header_Title, TextOfRow<ChallengeNameStringInfo>(challenge.nNameIdx));
        SetTexture(txr_Challenge_ListItem_Texture, challenge.szBGTexture);
        SetTexture(txr_Challenge_Middle_Texture, challenge.szMainTexture);
        SetLabelText(lbl_Challenge_Middle_LimitLevel, Lang(Say::EntryFromLevel, challenge.nMinLV));
        SetTexts({{lbl_EnterChallenge_Text, Say::EnterChallenge},
                  {lbl_Challenge_SpecialReward, Say::SpecialReward},
                  {lbl_Challenge_Special_Reward_Context, Say::ForClearingLastStage}});
        // The prize belongs to the challenge as a whole and is looked up by its index; the rewards
        // of single stages are shown in the detail view.
        ShowPrize(m_pFrameWork_IconSlot, InfozMgr::Instance().GetChallengeFixReward(challenge.nIdx));
    }
};
WINDOW(UI_Challenge_ListView_ListItem)

class UI_Challenge_ListView : public UI_Base {
    BOUND(UILabel, lbl_Challenge_None);
    SUB_LIST(UI_Challenge_ListView_ListItem, m_lstChallenge_ListView_ListItemz, "pref_Challenge_ListItem00..02");

    void FrameWorkInit() override {
        // The cards take rows 1, 2 and 3 by index, not the first three of the sheet. A missing row
        // leaves null, and that card hides itself. A fourth challenge would need another card.
        for (int32_t nIdx = 1; auto& pCard : m_lstChallenge_ListView_ListItemz)
            pCard->m_pChallengeInfo = Sheet<ChallengeInfo>().Find(nIdx++);
    }
    void UpdateView_Main() override {
        // The empty text matters: it wipes the notice when there are challenges, as the label
        // itself is not hidden.
        SetLabelText(lbl_Challenge_None, Sheet<ChallengeInfo>().empty() ? Lang(Say::NoChallengeIssued) : "");
    }
};
WINDOW(UI_Challenge_ListView)

// -- The stages of one

class UI_Challenge_DetailView_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Challenge_DetailView_Select);
    BOUND(UILabel, lbl_Challenge_DetailView_Number, lbl_Challenge_DetailView_Title,
          lbl_Challenge_DetailView_RewardItem);
    BOUND(UILabel, lbl_Challenge_DetailView_Ghem, lbl_Challenge_DetailView_GhemValue);
    BOUND(UILabel, lbl_Challenge_DetailView_EXP, lbl_Challenge_DetailView_EXPValue);
    BOUND(UITexture, txr_Challenge_DetailView_BackTexture, txr_Challenge_DetailView_Lock);
    BOUND(UITexture, txr_Challenge_DetailView_Clear);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot_RwardItem);

public:
    void SetStage(const ChallengeStageInfo* pStage, int32_t nNowStageIdx) { // null hides it
        // Shows the first row with the same szChallengeClassfiedIdx and not always the row that
        // was passed in. Texts, rewards and stage number all come from that first row.
        m_pChallengeStageInfo = pStage ? FirstOfItsName(pStage) : nullptr;
        m_nNowStageIdx = nNowStageIdx;
        SetViewState(pStage);
        // The current stage has to be stored before this, since UpdateView_Main compares with it
        // to choose between the three marks.
        RefreshUI(true);
    }

private:
    // Searches the sheet from the front, so among rows that share the name the earliest wins. The
    // row itself is returned only if nothing in the sheet matches.
    static const ChallengeStageInfo* FirstOfItsName(const ChallengeStageInfo* pStage) {
        for (auto* pRow : Sheet<ChallengeStageInfo>())
            if (pRow->szChallengeClassfiedIdx == pStage->szChallengeClassfiedIdx) return pRow;
        return pStage;
    }
    void UpdateView_Main() override {
        if (!m_pChallengeStageInfo) return Hide();
        auto& stage = *m_pChallengeStageInfo;
        SetLabelText(lbl_Challenge_DetailView_Number, stage.nStage);
        SetLabelText(lbl_Challenge_DetailView_Title,
                     TextOfRow<MissionName>(K7DAziMgr::bIsAxis() ? stage.nNameIdx_Axis : stage.nNameIdx_Alliance));
        SetTexts({{lbl_Challenge_DetailView_Ghem, Say::GlimmerWon},
                  {lbl_Challenge_DetailView_EXP, Say::ExperienceWon},
                  {lbl_Challenge_DetailView_RewardItem, Say::GearToWin}});
        SetLabelText(lbl_Challenge_DetailView_GhemValue, Amount(stage.nSuccessGhem));
        SetLabelText(lbl_Challenge_DetailView_EXPValue, Amount(stage.nSuccessExp));
        // Exactly one of the three marks shows. With m_nNowStageIdx at 4, stages 1 to 3 are clear,
        // 4 is selected and those from 5 on are locked.
        SetActive(trn_Challenge_DetailView_Select, stage.nStage == m_nNowStageIdx);
        SetActive(txr_Challenge_DetailView_Lock, stage.nStage > m_nNowStageIdx);
        SetActive(txr_Challenge_DetailView_Clear, stage.nStage < m_nNowStageIdx);
        SetTexture(txr_Challenge_DetailView_BackTexture, stage.szTexture);
        m_pFrameWork_IconSlot_RwardItem->SetItemIcon(stage.nRewardItemInfoIdx);
    }
    const ChallengeStageInfo* m_pChallengeStageInfo = nullptr;
    // Starts at 1, the same value a challenge without progress gives: no stage cleared, plus one.
    int32_t m_nNowStageIdx = 1;
};
WINDOW(UI_Challenge_DetailView_ListItem)

class UI_Challenge_DetailView : public UI_Base {
    BOUND(Transform, trn_BattleChallenge_On, trn_Abled_Challenge_Reset);
    BOUND(UILabel, lbl_Challenge_Bar_NowTitle, lbl_BattleChallenge_Text, lbl_Challenge_Reset, lbl_Challenge_Back);
    BOUND(UIButton, btn_BattleChallenge, btn_Challenge_Reset, btn_Challenge_Back);
    SUB_LIST(UI_Challenge_DetailView_ListItem, m_pListItemz, "pref_Challenge_DetailView_ListItem00..09");

    // Null when nothing is recorded for this challenge, which the callers read as no stage
    // cleared. It is looked up afresh on each call, so a reset or a new play state is seen at
    // once.
    Ptr<_ChallengePlay> Progress() const { return K7DAziMgr::pUserData()->older->challengedic.get(m_nChallengeIdx); }

    void InitSetting() override {
        // No index is handed over from this view; the card's Enter has left the chosen one in
        // _gValueMgr.
        SetButtonEvent(btn_BattleChallenge, SceneMgr_Lobby::StartChallenge);
        SetButtonEvent(btn_Challenge_Reset, [this] {
            // Without progress there is nothing to reset, and no request is sent.
            if (auto pPlay = Progress()) _MsgMgr::ReqChallengeReset(pPlay->nChallengeIdx);
        });
        // Closing goes through a message because UI_Challenge decides which of its two views is
        // shown. Hiding this one alone would leave the screen empty.
        SetButtonEvent(btn_Challenge_Back, [] { Post<_Msg4Client_UI_Challenge_DetailView_Close>(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // Arrives also while this view is still hidden, so the stages already belong to the right
        // challenge when UI_Challenge shows it.
        if (auto* p = As<_Msg4Client_UI_Challenge_Select>(pThePacket)) {
            m_nChallengeIdx = p->nChallengeIdx;
            m_bNeedRefresh = true;
        }
        // Once the reset is answered the player returns to the choice of challenges, rather than
        // staying on the stages.
        if (As<SM_K7_Req_ChallengeReset>(pThePacket)) Post<_Msg4Client_UI_Challenge_DetailView_Close>();
        if (As<SM_K7_Req_ChallengePlayState>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        auto* pChallenge = Sheet<ChallengeInfo>().Find(m_nChallengeIdx);
        auto* pStages = Sheet<After_ChallengeStageInfoz>().Find(m_nChallengeIdx);
        // A challenge without stages counts as 0. That disables the fight button and, further
        // down, keeps pStages from being used while it is null.
        const int32_t nStages = pStages ? int32_t(pStages->_data.size()) : 0;
        const int32_t nCleared = Progress() ? Progress()->nLastClearStage : 0;
        SetLabelText(lbl_Challenge_Bar_NowTitle,
                     TextOfRow<ChallengeNameStringInfo>(pChallenge ? pChallenge->nNameIdx : -1));
        SetTexts({{lbl_Challenge_Back, Say::BackFromChallenge},
                  {lbl_BattleChallenge_Text, Say::EnterChallenge},
                  {lbl_Challenge_Reset, Say::StartOver}});
        // With 7 stages, 7 cleared turns the fight off and leaves only the reset; 0 cleared does
        // the opposite.
        SetButtonEnable(btn_BattleChallenge, trn_BattleChallenge_On, nCleared < nStages);
        SetButtonEnable(btn_Challenge_Reset, trn_Abled_Challenge_Reset, nCleared > 0);
        // Stages are keyed from 1, hence the increment before the comparison. With 7 stages and 3
        // cleared, rows 1 to 7 get a stage, rows 8 to 10 get null and hide, and 4 is passed to
        // each as the current one. Stages past the tenth would have no row.
        for (int32_t nStage = 0; auto& pRow : m_pListItemz)
            pRow->SetStage(++nStage <= nStages ? pStages->_data.get(nStage).get() : nullptr, nCleared + 1);
    }
    int32_t m_nChallengeIdx = -1;
};
WINDOW(UI_Challenge_DetailView)

// -- The screen

class UI_Challenge : public UI_BaseSortieScreen {
    SUB(UI_Challenge_ListView, m_pChallenge_ListView);
    SUB(UI_Challenge_DetailView, m_pChallenge_DetailView);

public:
    void Hide() override { // from the stages it only goes back to the choice
        // The message comes back as Select(-1), so a second Hide finds -1 and really closes the
        // screen.
        if (m_nSelectedChallengeIdx != -1)
            Post<_Msg4Client_UI_Challenge_DetailView_Close>();
        else
            UI_BaseMain::Hide();
    }

private:
    void FrameWorkInit() override {
        m_pFrameWork_Tip->Set(Say::ChallengeTitle, Say::AboutChallenges);
        m_pFrameWork_NpcStanding->SetViewInfo(1);
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_UI_Challenge_Select>(pThePacket)) Select(p->nChallengeIdx);
        if (As<_Msg4Client_UI_Challenge_DetailView_Close>(pThePacket)) Select(-1);
        ComparePressedPrize(*this, pThePacket);
    }
    // The choice is stored even while the screen is hidden, and OnShow applies it later. While
    // visible, OnShow is called by hand to swap the views, and the refresh then fills the one that
    // has appeared.
    void Select(int32_t nChallengeIdx) {
        m_nSelectedChallengeIdx = nChallengeIdx;
        if (m_bIsShow) {
            OnShow();
            Bus().PostRefresh();
        }
    }
    void OnShow() override {
        // The two conditions are opposites, so one view is always shown and never both.
        m_pChallenge_ListView->SetViewState(m_nSelectedChallengeIdx == -1);
        m_pChallenge_DetailView->SetViewState(m_nSelectedChallengeIdx != -1);
    }
    void UpdateView_Main() override { m_pFrameWork_Title->SetTitleText(Say::ChallengeTitle); }
    // -1 stands for the choice of challenges; any other value is the challenge whose stages are
    // open.
    int32_t m_nSelectedChallengeIdx = -1;
};
WINDOW(UI_Challenge)
}
