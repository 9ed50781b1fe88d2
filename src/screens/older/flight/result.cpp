// The end of an air combat: a short banner, or the whole ceremony.
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_main_player.h"
#include "cockpit.h"
#include "engine/platform/window.h"
#include "records/battle_room_messages.h"
#include "records/older/friends.h"
#include "result_panels.h"
#include "screens/older/common/friend_offer.h"
#include "screens/older/common/plane_row.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/areas.h"
#include "texts/account.h"
#include "texts/battle.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

// Waits for the mission's end, shows the banner of the outcome with its sound and effect, and then
// lets the others know by _Msg4Client_InGame_ShowResult. A defeat in the introduction gets no
// banner, and its message goes out at once.
class UI_InGame_BriefResult : public UI_Base {
    BOUND(Transform, trn_VictoryEffect, trn_DefeatEffect);
    BOUND(UILabel, lbl_BriefResult);
    BOUND(UITexture, txr_BriefResult);
    bool m_bShowBriefResult = false;

    void SetViewState(bool bTheValue) override { UI_Base::SetViewState(bTheValue && m_bShowBriefResult); }

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Msg_MissionEnd>(pThePacket);
        if (!p) return;
        // The introduction knows no teams, and passes over a defeat.
        const bool bIsIntro = K7DAziMgr::bIsIntro();
        const bool bIsVictory = bIsIntro ? _Preset::Util::IsSuccessWaveIdx(p->nWaveIdx)
                                         : IsVictoryWave(p->nWaveIdx, K7DAziMgr::GetMyTeam());
        m_bShowBriefResult = bIsVictory || !bIsIntro;
        if (!m_bShowBriefResult) return Announce(false);
        Show();
        SetTexture(txr_BriefResult, bIsVictory ? "TextImage01" : "TextImage02");
        SetTexts({{lbl_BriefResult, bIsVictory ? Say::BattleWon : Say::BattleLost}});
        GetWorld().routines.StartSingle(this, MissionResult(bIsVictory), "UI_InGame_BriefResult");
    }

    // The banner stays for three seconds; two more pass after Hide() before the effects go off and
    // the outcome is announced, five in all. The routine has to outlive the hiding, or Announce()
    // would not be reached.
    Routine MissionResult(bool bTheResult) {
        PlaySound(bTheResult ? "War_win" : "UI_rezult_lose");
        SetActive(bTheResult ? trn_DefeatEffect : trn_VictoryEffect, false);
        DoFx(bTheResult ? trn_VictoryEffect : trn_DefeatEffect);
        co_await Seconds(3);
        Hide();
        co_await Seconds(2);
        SetActive(trn_VictoryEffect, false);
        SetActive(trn_DefeatEffect, false);
        Announce(bTheResult);
    }
    static void Announce(bool bIsVictory) {
        Post<_Msg4Client_InGame_ShowResult>([=](auto& msg) {
            // The introduction is asked first, so it yields -1 even if bIsMission() were true as
            // well; a mission yields 0 and everything else 1.
            msg.nResultType = K7DAziMgr::bIsIntro() ? -1 : K7DAziMgr::bIsMission() ? 0 : 1;
            msg.bIsVictory = bIsVictory;
        });
    }
};

// Banner, best pilot, those who flew along, score card, lobby. The phases go over the bus: camera and units follow them.
class UI_InGame_Result : public UI_BaseCockpit {
    BOUND(Transform, trn_BriefResult, trn_Mission_Complete_Ani, trn_MVPInfo, trn_ResultScore, trn_Mvp_Effect,
          trn_Result_Exit, trn_Friend_Recommand);
    BOUND(UILabel, lbl_Mvp_Airplane, lbl_Mvp_Airplane_KillCount, lbl_Mvp_Airplane_Damage,
          lbl_Mvp_Airplane_KillCount_Value, lbl_Mvp_Airplane_Damage_Value, lbl_MVP_PilotName, lbl_ResultScore_Title,
          lbl_Result_Exit, lbl_Friend_Recommand_Title, lbl_Result_Text, lbl_Mission_Complete, lbl_MVP_Text);
    BOUND(UIButton, btn_Result_Panel);
    BOUND(UITexture, txr_Result_Text);
    BOUND(UIWidget, pref_Result_Fail_Notice);
    BOUND_LIST(UITexture, m_lstStarz, "txr_ResultScore_Star0..2");
    SUB_LIST(UI_Friend_Recommand_ListItem, m_lstFriend_Recommand, "pref_Friend_Recommand_ListItem00..04");
    SUB(UI_InGame_Result_Goal, m_pInGame_Result_Goal);
    SUB(UI_InGame_Result_Reward, m_pInGame_Result_Reward);
    SUB(UI_InGame_Result_PlayInfo, m_pInGame_Result_PlayInfo);
    Ref<UI_Base> m_pResult_Fail_Notice;

    // The numbers travel as nPhase, and ShowPhase() tests them as a range from BEST_PILOT to
    // SCORE_CARD, so a new phase has to lie between these two or widen that test.
    enum Phase : int32_t { BEST_PILOT, BACK_TO_PLAYER, SCORE_CARD };
    // m_bShowResult holds back every SetViewState(true) until the mission's end. m_bWaitClose is
    // set with it and makes clicks do nothing until DelayWaitCloseResult() lifts it.
    bool m_bShowResult = false, m_bWaitClose = false, m_bIsVictory = false;
    bool bIsPauseButton = false; // the player has left by the pause, and wants no result
    Ptr<_MissionClearRankInfo> m_pMissionClearRankInfo;
    Ptr<_MissionRecord> m_p_MissionRecord_MVP;
    int64_t m_nMVPPilotIdx = 0;
    // Looked up at BEST_PILOT from m_nMVPPilotIdx, and null if there is no such unit. The record
    // in m_p_MissionRecord_MVP is kept apart from it, so the figures can be drawn without the
    // unit.
    Ref<Unit_Base> m_pMvpPilot;
    List<Ptr<_FriendInfo>> m_lstFriendInfoz;       // whom the player follows
    List<Ptr<_MissionPCInfo>> m_lstMissionPCInfoz; // who flew along, and is not among them

    // -- Setting up

    Routine Initialize() override {
        // UpdateView_Main() uses the notice without a null check, so it is loaded and added before
        // the base sets itself up.
        m_pResult_Fail_Notice = ResourceMgr::LoadUIPrefab(pref_Result_Fail_Notice, "UI_Result_Fail_Notice");
        AddSubUI(m_pResult_Fail_Notice);
        co_await UI_Base::Initialize();
    }
    void InitSetting() override {
        SetButtonEvent(btn_Result_Panel, [this] { OnClick_Btn_Result_Panel(); });
        // Asked for early, since FollowCheck() takes the list as it stands at the mission's end.
        // If no answer has come by then, the list is empty and everybody who flew along is
        // suggested.
        _MsgMgr::ReqFriendList();
    }
    void SetViewState(bool bTheValue) override { UI_Base::SetViewState(bTheValue && m_bShowResult); }

    // -- Messages

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Msg_MissionEnd>(pThePacket); p && !bIsPauseButton) MSG_SM_K7_Msg_MissionEnd(*p);
        if (auto* p = As<SM_K7_Req_FriendList>(pThePacket)) m_lstFriendInfoz = p->listFollow;
        if (auto* p = As<_Msg4Client_InGame_FinishDirection>(pThePacket)) ShowPhase(p->nPhase);
        if (auto* p = As<_Msg4Client_InGame_DoPause_Check>(pThePacket)) bIsPauseButton = p->bDoPauseCheck;
        if (As<_Msg4Client_GO_TO_LOBBY>(pThePacket)) OnClick_Btn_Result_Panel();
    }

    void MSG_SM_K7_Msg_MissionEnd(const SM_K7_Msg_MissionEnd& msg) {
        m_pMissionClearRankInfo = msg.missionClearRankInfo;
        if (m_pMissionClearRankInfo)
            for (auto& [nPilotIdx, pRecord] : m_pMissionClearRankInfo->missionRecordz)
                if (pRecord && pRecord->nRank == 1) {
                    m_p_MissionRecord_MVP = pRecord;
                    m_nMVPPilotIdx = nPilotIdx;
                }
        m_bIsVictory = IsVictoryWave(msg.nWaveIdx, K7DAziMgr::GetMyTeam());
        PlaySound(m_bIsVictory ? "UI_missionsuccess" : "UI_rezult_lose");
        SetActive(trn_BriefResult, true);
        SetActive(trn_ResultScore, false);
        m_bShowResult = m_bWaitClose = true;
        Show();
        DoFx(trn_Mission_Complete_Ani); // the redraw takes it away unless a mission was won
        FollowCheck();
        StartRoutine(FinishDirection());
    }

    // With pilots 7, 8 and 9 in the mission, the player being 7 and following 8, only 9 is kept.
    // Empty entries in the friend list match nobody.
    void FollowCheck() {
        m_lstMissionPCInfoz.clear();
        for (auto& pPilot : K7DAziMgr::GetMissionPCInfoz()) {
            auto isHim = [&](auto& pFriend) { return pFriend && pFriend->nPilotIdx == pPilot->nPilotIdx; };
            if (pPilot->nPilotIdx != K7DAziMgr::GetMyPilotIdx() && std::ranges::none_of(m_lstFriendInfoz, isHim))
                m_lstMissionPCInfoz.push_back(pPilot);
        }
        if (m_bIsReady)
            m_lstFriend_Recommand.Fill(m_lstMissionPCInfoz, [](auto& row, auto& p) { row.SetRecommand_ListItem(p); });
    }

    // -- The ceremony

    Routine FinishDirection() {
        // Four seconds of banner, five with the best pilot, two back with the player, then the
        // score card: eleven seconds in all, or twenty-one when the question for a review adds its
        // ten.
        co_await Seconds(4);
        // pTarget is a bare pointer and is used up before the next co_await, so a unit that goes
        // away during a wait cannot leave this routine with a dangling one. Keep it so.
        auto* pTarget = CameraTarget();
        if (pTarget)
            Post<_Msg4Client_InGame_CameraTarget>([&](auto& msg) {
                msg.pTarget = pTarget;
                msg.Pos = pTarget->position();
            });
        PostPhase(BEST_PILOT, pTarget ? pTarget->m_nPilotIdx() : K7DAziMgr::GetMyPilotIdx());
        DoFx(trn_Mvp_Effect);
        if (IsReviewDue()) {
            AskForReview();
            co_await Seconds(10);
            UI_Common_Popup::SetHide();
        }
        co_await Seconds(5);
        // When a monster has won, this phase is left out and the two seconds pass without a change
        // of phase, so the camera is not called back to the player.
        if (!IsWonByMonster()) PostPhase(BACK_TO_PLAYER, K7DAziMgr::GetMyPilotIdx());
        if (!m_lstMissionPCInfoz.empty()) SetActive(trn_Friend_Recommand, true);
        co_await Seconds(2);
        PostPhase(SCORE_CARD, 0);
        Restart("DelayWaitCloseResult", DelayWaitCloseResult());
    }
    static void PostPhase(Phase nPhase, int64_t nFollowPilotIdx) {
        Post<_Msg4Client_InGame_FinishDirection>([=](auto& msg) {
            msg.nPhase = nPhase;
            msg.nFollowPilotIdx = nFollowPilotIdx;
        });
    }

    // The camera goes to the one that has beaten the player, and stays there.
    bool IsWonByMonster() const {
        // All three must hold: a defeat, a mission, and an index other than -1 for the winner.
        // After a victory, or outside a mission, CameraTarget() takes a pilot instead.
        return !m_bIsVictory && K7DAziMgr::bIsMission() && SceneMgr_InGame::nMVPPilotIndex() != -1;
    }
    Unit_Base* CameraTarget() const {
        if (!IsWonByMonster()) {
            auto* pPilot = AnyOf(SceneMgr_InGame::GetUserList());
            return pPilot ? pPilot : SceneMgr_InGame::pMainPlayer();
        }
        // The unit whose index is the winner's is preferred. If none has it, or the index is the
        // player's own, any monster serves. FinishDirection() tests the result for null before
        // using it.
        const auto monsters = SceneMgr_InGame::GetNPCList();
        const int64_t nWinner = SceneMgr_InGame::nMVPPilotIndex();
        auto winner = std::ranges::find(monsters, nWinner, &Unit_Base::m_nPilotIdx);
        return winner != monsters.end() && nWinner != K7DAziMgr::GetMyPilotIdx() ? *winner : AnyOf(monsters);
    }

    static bool IsReviewDue() { // early in the campaign, from the second mission on
        auto* pArea = Sheet<AreaInfoz_Origin>().Find(K7DAziMgr::m_nCurrentMissionIdx());
        // Act and area must be 0 and the stage at most 3: stage 3 still asks, stage 4 no longer
        // does. A mission without an entry in the sheet is not due either.
        if (!pArea || pArea->nActIdx_MK2 > 0 || pArea->nArea > 0 || pArea->nStage_MK2 > 3) return false;
        auto& user = *K7DAziMgr::pUserData();
        auto pMissions = user.older->recordPilotBattle ? user.older->recordPilotBattle->missionRecord : nullptr;
        return pMissions && pMissions->nPlayCnt() >= 2 && !user.IsReviewConfirm();
    }
    static void AskForReview() {
        // Goes out with the question, not with the answer, so it is sent whatever the player
        // chooses.
        _MsgMgr::ReqReviewConfirm();
        UI_Common_Popup::SetPopup(Say::AWordFromYou, Say::WouldYouTellOthers,
                                  [] { OpenUrl(_gValueMgr::Instance()->m_szInstallUrl); });
    }

    void ShowPhase(int32_t nPhase) {
        // A number outside the phases changes no panel and only shows the window again. The best
        // pilot's panel is for victories, and goes when the score card comes.
        if (nPhase >= BEST_PILOT && nPhase <= SCORE_CARD) {
            SetActive(trn_BriefResult, false);
            SetActive(trn_MVPInfo, m_bIsVictory && nPhase != SCORE_CARD);
            SetActive(trn_ResultScore, nPhase == SCORE_CARD);
        }
        if (nPhase == BEST_PILOT) m_pMvpPilot = SceneMgr_InGame::GetUser(m_nMVPPilotIdx);
        Show();
    }

    // Counted from the score card: after one second the window may be closed and the way out
    // appears, after four the next stage is offered if there is one, and after thirty-four the
    // window leaves by itself. After a defeat the offer is posted too, with bIsVictory false.
    Routine DelayWaitCloseResult() {
        co_await Seconds(1);
        m_bWaitClose = false;
        SetActive(trn_Result_Exit, true);
        co_await Seconds(3);
        if (K7DAziMgr::bIsMission()
            && InfozMgr::Instance().GetNextMissionInfo(K7DAziMgr::m_nCurrentMissionIdx(), K7DAziMgr::GetNationCode()))
            Post<_Msg4Client_UI_InGame_NextStage_Popup>([this](auto& msg) { msg.bIsVictory = m_bIsVictory; });
        co_await Seconds(30);
        OnClick_Btn_Result_Panel();
    }
    void OnClick_Btn_Result_Panel() {
        if (_gValueMgr::IsUIAnimationPlaying() || m_bWaitClose || !m_bIsReady) return;
        // Otherwise the routine would run on after the player has left, and could still offer the
        // next stage or load the lobby a second time.
        StopRoutine("DelayWaitCloseResult");
        Hide();
        SceneMgr_InGame::LoadLobbyScene();
    }

    // -- Drawing

    const char* ResultPicture() const { // "": a won mission has a banner of its own
        if (K7DAziMgr::bIsIntro()) return m_bIsVictory ? "TextImage01" : "TextImage02";
        if (K7DAziMgr::bIsPVP()) return m_bIsVictory ? "TextImage_PVP_Win" : "TextImage_PVP_Loss";
        if (K7DAziMgr::bIsMission()) return m_bIsVictory ? "" : "TextImage02";
        return m_bIsVictory ? "TextTexture_Success" : "TextTexture_Fail";
    }
    void UpdateView_Main() override {
        SetTexture(txr_Result_Text, ResultPicture());
        SetActive(trn_Mission_Complete_Ani, !*ResultPicture());
        m_pResult_Fail_Notice->SetViewState(!m_bIsVictory);
        m_pResult_Fail_Notice->RefreshUI(true);
        // FollowCheck() fills the rows in list order, so those past its end have nobody: with two
        // pilots, rows 2 to 4 of the five are hidden.
        for (size_t i = m_lstMissionPCInfoz.size(); i < m_lstFriend_Recommand.size(); ++i)
            m_lstFriend_Recommand[i]->Hide();
        SetTexts({{lbl_Result_Text, m_bIsVictory ? Say::BattleWon : Say::BattleLost},
                  {lbl_Mission_Complete, Say::MissionComplete},
                  {lbl_MVP_Text, Say::BestOfTheBattle},
                  {lbl_Friend_Recommand_Title, Say::FoughtBesideYou},
                  {lbl_Result_Exit, Say::LeaveBattle},
                  {lbl_Mvp_Airplane_KillCount, Say::FelledByBest},
                  {lbl_Mvp_Airplane_Damage, Say::DamageDone}});

        auto& pBest = m_p_MissionRecord_MVP;
        // Before BEST_PILOT, or without such a unit, the name and the airplane are blank, while
        // the figures below come from the record and fall back to 0.
        SetLabelText(lbl_Mvp_Airplane, m_pMvpPilot ? AirplaneName(m_pMvpPilot->m_pAirplaneInfo()) : "");
        SetPlainText(lbl_MVP_PilotName, m_pMvpPilot ? m_pMvpPilot->m_szUnitName() : "");
        SetLabelText(lbl_Mvp_Airplane_KillCount_Value, Amount(pBest ? pBest->nTotalKillCnt : 0));
        SetLabelText(lbl_Mvp_Airplane_Damage_Value, Amount(pBest ? pBest->nTotalAttackDmg : 0));

        SetLabelText(lbl_ResultScore_Title, CurrentMissionName());
        if (!m_pMissionClearRankInfo) return;
        for (size_t i = 0; bool bIsWon : StarsOf(*m_pMissionClearRankInfo))
            SetTexture(m_lstStarz[i++], bIsWon ? "Icon_Result_Star" : "Icon_Result_Star_Gray");
    }
};

WINDOW(UI_InGame_BriefResult)
WINDOW(UI_InGame_Result)
}
