// How a battle of two sides stands: the strip with the clock, and the board with every player.
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_base.h"
#include "cockpit.h"
#include "records/battle_participants.h"
#include "records/battle_results.h"
#include "records/battle_room_messages.h"
#include "screens/older/common/mission_timer.h"
#include "screens/older/common/pilot.h"
#include "screens/older/common/plane_row.h"
#include "texts/arena.h"
#include "texts/battle.h"
#include "texts/realm.h"
#include "ui/framework.h"
#include "ui/widgets/counters.h"

namespace KVR7 {

// The player's team on the left. It hears nothing while hidden, and its numbers only move with its clock.
class UI_MatchScore : public UI_BaseCockpit {
    BOUND(UILabel, lbl_MatchScore_ScoreLeft, lbl_MatchScore_Timer, lbl_MatchScore_ScoreRight, lbl_MatchScore_Waiting);
    BOUND(UIButton, btn_MatchScore_RVR_Popup);
    BOUND(UITexture, txr_MatchScore_Timer_Icon);
    int32_t m_nScoreLeft = 0, m_nScoreRight = 0;
    MissionTimer m_timer;

    void InitSetting() override {
        SetButtonEvent(btn_MatchScore_RVR_Popup,
                       [] { Post<_Msg4Client_InGame_ScoreBoard_Activate>([](auto& msg) { msg.bActivate = true; }); });
        SetTexture(txr_MatchScore_Timer_Icon, "Icon_Mark05");
        // Drawn once here, since UpdateView_Main() writes the scores only while the clock runs;
        // without this the labels would keep their own text until then.
        ShowScores();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (!m_bIsShow) return;
        if (auto* p = As<SM_K7_Msg_MissionTimer>(pThePacket)) m_timer.Set(p->nTimerSec);
        if (auto* p = As<SM_K7_Msg_MissionBoard>(pThePacket))
            for (auto& pEntry : p->MissionBoardInfoz)
                if (pEntry) TakeScore(*pEntry);
    }
    // TK1 is team 1 and TK2 is team 2; other groups yield 0 and are passed over, as is every entry
    // while the player's own team is neither 1 nor 2. With the player in team 2, an entry of TK1
    // with 7 goes to the right.
    void TakeScore(const _MissionBoardInfo& entry) {
        const int32_t nTeam = entry.szTargetGroup == "TK1" ? 1 : entry.szTargetGroup == "TK2" ? 2 : 0;
        const int32_t nMyTeam = K7DAziMgr::GetMyTeam();
        if (nTeam && (nMyTeam == 1 || nMyTeam == 2)) (nTeam == nMyTeam ? m_nScoreLeft : m_nScoreRight) = entry.nNow;
    }

    // The clock and the wave index are asked in the redraw itself, and no message handled here
    // calls for one, so the strip has to be redrawn all the time.
    void OnShow() override { RedrawEveryFrame(); }
    void UpdateView_Main() override {
        const bool bWaits = (K7DAziMgr::bIsRVR() || K7DAziMgr::bIsPVP()) && SceneMgr_InGame::nWaveIdx() == 0;
        SetLabelText(lbl_MatchScore_Waiting, bWaits ? Lang(Say::WaitingForTheOthers) : "");
        SetLabelText(lbl_MatchScore_Timer, m_timer.str());
        // An entry that arrives after the clock has run out is stored but not drawn, so the last
        // scores seen with time left stay.
        if (m_timer.Left() > 0) ShowScores();
    }
    void ShowScores() {
        SetLabelText(lbl_MatchScore_ScoreLeft, m_nScoreLeft);
        SetLabelText(lbl_MatchScore_ScoreRight, m_nScoreRight);
    }
};

class UI_InGame_RVR_Popup_ListItem : public UI_BaseCockpit {
    BOUND(UILabel, lbl_RVR_ListItem_Level, lbl_RVR_ListItem_UserName, lbl_RVR_ListItem_PlaneName,
          lbl_RVR_ListItem_Death_Score, lbl_RVR_ListItem_Kill_Score);
    BOUND(UITexture, txr_RVR_ListItem_LevelIcon);
    SUB(UI_FrameWork_FlagIcon, m_pFrameWork_FlagIcon);

public:
    // The unit is set before the forced redraw, which reads it. A unit without a pilot's record
    // hides the row as well.
    void SetPlayer(Unit_Base* pTheUnit) { // null: it hides
        m_pUnit = pTheUnit;
        SetViewState(pTheUnit);
        RefreshUI(true);
    }

private:
    void DoMsg(const BasePacket*) override { m_bNeedRefresh = true; } // any may have changed its numbers
    void UpdateView_Main() override {
        auto pPilot = m_pUnit ? m_pUnit->m_pMissionPCInfo() : nullptr;
        if (!pPilot) return Hide();
        SetPlainText(lbl_RVR_ListItem_UserName, m_pUnit->m_szUnitName());
        SetLabelText(lbl_RVR_ListItem_PlaneName, AirplaneName(m_pAirplaneInfo = m_pUnit->m_pAirplaneInfo()));
        SetLabelText(lbl_RVR_ListItem_Level, Format("LV.{0}", pPilot->nLevel));
        SetTexture(txr_RVR_ListItem_LevelIcon, ClassIconOf(pPilot->nLevel));
        SetLabelText(lbl_RVR_ListItem_Kill_Score, Amount(pPilot->nKillCnt));
        // Falls are counted by respawns.
        SetLabelText(lbl_RVR_ListItem_Death_Score, Amount(pPilot->nRespawnCnt));
        m_pFrameWork_FlagIcon->SetFlagInfo(pPilot.get());
    }
    Ref<Unit_Base> m_pUnit;
};

class UI_InGame_ScoreSide : public UI_Base { // one half of a board
    BOUND(UILabel, lbl_Title, lbl_UserCount, lbl_TopInfo_NickName, lbl_TopInfo_Score_Kill, lbl_TopInfo_Score_Death);
    BOUND(UITexture, txr_Icon);
    SUB_LIST(UI_InGame_RVR_Popup_ListItem, m_lstUserList, "pref_InGame_RVR_Popup_ListItem00..05");

public:
    // With the players whose record has this value there.
    void Fill(int32_t nTitleIdx, const char* szIcon, int32_t _MissionPCInfo::*field, int32_t nValue) {
        auto players = SceneMgr_InGame::GetUserList();
        // The field is a pointer to a member of the record, so the same filter serves teams and
        // nations. Units marked bIsNpc() and those without a record are sorted out first, which
        // keeps the access behind them from meeting a null.
        std::erase_if(players, [=](auto* pUnit) {
            auto pPilot = pUnit->m_pMissionPCInfo();
            return pUnit->bIsNpc() || !pPilot || pPilot.get()->*field != nValue;
        });
        SetTexts({{lbl_Title, nTitleIdx},
                  {lbl_TopInfo_NickName, Say::ScoreName},
                  {lbl_TopInfo_Score_Kill, Say::ScoreFelled},
                  {lbl_TopInfo_Score_Death, Say::ScoreFalls}});
        SetTexture(txr_Icon, szIcon);
        SetLabelText(lbl_UserCount, Format("[{0}/5]", std::min(players.size(), m_lstUserList.size())));
        // Every row is set on every call: with four players, rows 4 and 5 get null and hide, so
        // nobody who left stays on the board.
        for (size_t i = 0; i < m_lstUserList.size(); ++i)
            m_lstUserList[i]->SetPlayer(i < players.size() ? players[i] : nullptr);
    }
};

// Only its activation opens it, and it says when it hides.
class UI_BaseScoreBoard : public UI_BaseMissionPanel {
protected:
    SUB(UI_InGame_ScoreSide, m_pInGame_ScoreSide_Blue);
    SUB(UI_InGame_ScoreSide, m_pInGame_ScoreSide_Red);

private:
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeA);
    bool m_bOpenScoreBoard = false;

    Routine Initialize() override {
        co_await UI_Base::Initialize();
        // A board begins closed. The call goes to the override below, so the closing is posted at
        // the start too.
        Hide();
    }
    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeA->Set(Say::CloseScores, [this] { Hide(); });
    }
    void Hide() override {
        UI_Base::Hide();
        Post<_Msg4Client_InGame_ScoreBoard_Activate>();
    }
    // A false clears the flag, so a later true opens nothing until an activation sets it again:
    // true and false leave false, and false and true stay false.
    void SetViewState(bool bTheValue) override { UI_Base::SetViewState(m_bOpenScoreBoard &= bTheValue); }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_InGame_ScoreBoard_Activate>(pThePacket); p && p->bActivate) {
            // SetViewState() lets nothing through while this is false, so it goes up before
            // Show().
            m_bOpenScoreBoard = true;
            Show();
        }
    }
};

// The colours are fixed to teams 1 and 2, whichever is the player's, unlike the strip, which keeps
// the player's team on the left.
class UI_InGame_PVP_Popup : public UI_BaseScoreBoard {
    void UpdateView_Main() override {
        m_pInGame_ScoreSide_Blue->Fill(Say::TeamBlue, "", &_MissionPCInfo::nTeam, 1);
        m_pInGame_ScoreSide_Red->Fill(Say::TeamRed, "", &_MissionPCInfo::nTeam, 2);
    }
};

class UI_InGame_RVR_Popup : public UI_BaseScoreBoard {
    void OnShow() override { RedrawEveryFrame(); } // at a front, players come and go
    void UpdateView_Main() override {
        // Sides go by nation here and not by team, through the same Fill().
        constexpr auto kNation = &_MissionPCInfo::nNationCode;
        m_pInGame_ScoreSide_Blue->Fill(Say::Lanterns, "Icon_RVR_BluePiont(L)", kNation, Int(NATION::ALLI));
        m_pInGame_ScoreSide_Red->Fill(Say::Shadows, "Icon_RVR_RedPiont(L)", kNation, Int(NATION::AXIS));
    }
};

WINDOW(UI_MatchScore)
WINDOW(UI_InGame_RVR_Popup_ListItem)
WINDOW(UI_InGame_ScoreSide)
WINDOW(UI_InGame_PVP_Popup)
WINDOW(UI_InGame_RVR_Popup)
}
