// The lobby's ranking of everything: a tab for each kind of battle, and in it a column for each count to rank by.
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/msg_mgr.h"
#include "records/notices.h"
#include "screens/older/common/main_screen.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "texts/hud.h"
#include "texts/realm.h"
#include "texts/town.h"
#include "ui/popup.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// Place, name and level, and seven counts. The player's own line is one of these.
class UI_Ranking_ListItem : public UI_BaseItem {
    // Ten labels: place, name and level, then the seven counts in the order of Columns.
    BOUND_LIST(UILabel, m_lstColumnz, "lbl_Ranking_MyInfo0..9");

public:
    // The index of the first count among the labels and also among the column tabs; UI_Ranking
    // subtracts it to get from a tab to a count.
    static constexpr int32_t kFirstCount = 3;
    using Columns = std::array<RANKING_TAB, 7>;

    // Collects the texts first and writes them afterwards, so a missing part blanks only its own
    // labels. Without microPCInfo the place and the counts remain; without a battle record all
    // seven counts are blank, even the experience, which comes from the entry itself.
    void SetData(const _TotalRankPCInfo* pEntry, const Columns& columns) { // null: blank
        std::vector<std::string> texts;
        if (pEntry) {
            auto& pWho = pEntry->microPCInfo;
            texts = {Format("{0}", pEntry->nRanking), pWho ? pWho->szNickName : Text(),
                     pWho ? Format("{0}", pWho->nLevel) : ""};
            for (auto nColumn : columns) texts.push_back(pEntry->battleRecord ? Count(*pEntry, nColumn) : "");
        }
        // Pads with empty texts up to the number of labels. For a null entry this makes all of
        // them, so nothing of an earlier entry remains in the row.
        texts.resize(m_lstColumnz.size());
        for (size_t i = 0; i < texts.size(); ++i) SetPlainText(m_lstColumnz[i], texts[i]);
    }
    void SetRankingListInfoz(const _TotalRankPCInfo*, int32_t nTheInfoOrderIdx); // null hides it

private:
    // Turns one column into its text in two steps. The totals are answered from the whole record;
    // for the others the column's value first picks the record of one kind of battle and then the
    // field in it.
    static std::string Count(const _TotalRankPCInfo& entry, RANKING_TAB nColumn) {
        using enum RANKING_TAB;
        auto whole = [](int64_t n) { return Format("{0}", n); };
        // Rounds to two decimals: 2 / 3 becomes 67 / 100, which is 0.67.
        auto ratio = [](double f) { return Format("{0}", std::round(f * 100) / 100); };
        auto& all = *entry.battleRecord;
        switch (nColumn) {
        case TOTAL_KILL: return whole(all.nTotalKill());
        case TOTAL_DEATH: return whole(all.nTotalDeath());
        // Deaths count as at least 1, which avoids a division by zero: 5 kills without a death
        // give 5.
        case TOTAL_KD_RATIO: return ratio(double(all.nTotalKill()) / double(std::max<int64_t>(all.nTotalDeath(), 1)));
        case TOTAL_PLAYTIME: return whole(all.nTotalPlaySec);
        case TOTAL_EXP: return whole(entry.nExp);
        case TOTAL_MEDAL: return whole(all.nMedalCnt);
        case TOTAL_RVRJOIN: return whole(all.nRVRJoin());
        default: break;
        }
        // Relies on the order of RANKING_TAB: the realm war's values come first, then the
        // missions', then the duels', each kind starting with its KILL. The highest start has to
        // be tested first, since a duel's value is also above MISSION_KILL.
        const _BattleRecord* p = nColumn >= PVP_KILL       ? all.pvpRecord.get()
                                 : nColumn >= MISSION_KILL ? all.missionRecord.get()
                                                           : all.rvrRecord.get();
        // A player without a record for this kind of battle gets an empty text, not a zero.
        if (!p) return "";
        // The same count must have the same last two digits in every kind. PVP_ASSIST then lands
        // on the case of RVR_ASSIST and reads nAssist from the duels' record. The play time is
        // named after the missions, the only one of the three kinds with that column in kTabs.
        switch (Int(nColumn) % 100) { // the hundreds tell the kind of battle
        case Int(RVR_KILL) % 100: return whole(p->nKill);
        case Int(RVR_DEATH) % 100: return whole(p->nDeath);
        case Int(RVR_ASSIST) % 100: return whole(p->nAssist);
        case Int(RVR_KD_RATIO) % 100: return ratio(p->fKDRatio());
        case Int(MISSION_PLAYTIME) % 100: return whole(p->nPlaySec);
        case Int(RVR_WIN) % 100: return whole(p->nWin);
        case Int(RVR_LOSE) % 100: return whole(p->nLose);
        // Of the columns in kTabs only the three win ratios come here. A new kind of count needs a
        // case of its own, or it would be shown as a win ratio.
        default: return ratio(p->fWinRatio());
        }
    }
};
WINDOW(UI_Ranking_ListItem)

class UI_Ranking : public UI_BasePopup<UI_Ranking> {
    BOUND(UILabel, lbl_Ranking_NoRows);
    SUB_LIST(UI_Ranking_ListItem, m_lstRanking_ListItemz, "pref_Ranking_ListItem00..09");
    SUB(UI_Ranking_ListItem, m_pRankingMyInfo);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_ColumnTab);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

public:
    // Public because a row filled through SetRankingListInfoz has to ask which counts the chosen
    // tab shows.
    const UI_Ranking_ListItem::Columns& Columns() const { return kTabs[m_nMainSelectIdx].columns; }

private:
    using enum RANKING_TAB;
    static constexpr int32_t kFirstCount = UI_Ranking_ListItem::kFirstCount;
    // One entry for each main tab. The column and the label with the same index belong together,
    // and both appear under column tab kFirstCount + index.
    static constexpr struct {
        UI_Ranking_ListItem::Columns columns;
        int32_t nLabelz[7];
    } kTabs[] = {
        {{TOTAL_KILL, TOTAL_DEATH, TOTAL_KD_RATIO, TOTAL_PLAYTIME, TOTAL_EXP, TOTAL_MEDAL, TOTAL_RVRJOIN},
         {Say::HonourFelled, Say::HonourFalls, Say::HonourRatio, Say::HonourTimePlayed, Say::HonourExperience,
          Say::HonourMedals, Say::HonourRealmWars}},
        {{RVR_KILL, RVR_DEATH, RVR_ASSIST, RVR_KD_RATIO, RVR_WIN, RVR_LOSE, RVR_WIN_RATIO},
         {Say::HonourFelled, Say::HonourFalls, Say::HonourHelped, Say::HonourRatio, Say::BattleWon, Say::BattleLost,
          Say::BattlesWonOfAll}},
        {{PVP_KILL, PVP_DEATH, PVP_ASSIST, PVP_KD_RATIO, PVP_WIN, PVP_LOSE, PVP_WIN_RATIO},
         {Say::HonourFelled, Say::HonourFalls, Say::HonourHelped, Say::HonourRatio, Say::BattleWon, Say::BattleLost,
          Say::BattlesWonOfAll}},
        {{MISSION_KILL, MISSION_DEATH, MISSION_ASSIST, MISSION_PLAYTIME, MISSION_WIN, MISSION_LOSE, MISSION_WIN_RATIO},
         {Say::HonourFelled, Say::HonourFalls, Say::HonourHelped, Say::HonourTimePlayed, Say::MissionsWon,
          Say::MissionsLost, Say::MissionsWonOfAll}}};

    void FrameWorkInit() override {
        SetTitle(Say::Ranking);
        m_pFrameWork_MainTab->SetActiveCount(int32_t(std::size(kTabs)));
        // These names have to follow the order of kTabs, because the number of the tab is used as
        // the index into it.
        m_pFrameWork_MainTab->SetMainTabLabel(
            {Say::HonourInEverything, Say::HonourInRealmWar, Say::HonourInDuels, Say::HonourInMissions});
        m_pFrameWork_MainTab->SelectMainTab(0, false);
        m_pFrameWork_MainTab->SetCallBack([this](int32_t nTab) { OnCallback_FrameWork_MainTab(nTab); });

        // This kTabs is the tab widget's number of tabs, not the table above.
        m_pFrameWork_ColumnTab->SetActiveCount(UI_BaseTabs::kTabs);
        // Place, name and level are headings only: no ranking can be asked for by them, so the
        // first three can't be chosen.
        m_pFrameWork_ColumnTab->SetEnable({false, false, false, true, true, true, true, true, true, true});
        m_pFrameWork_ColumnTab->SetCallBack([this](int32_t) { Request(); });

        m_pFrameWork_PageButton->SetPageInfo(10, 9990, false);
        // Turning a page posts a message instead of asking directly. It comes back in DoMsg, which
        // calls Request() if the popup is shown; the page is then read from the button and not
        // from the message.
        m_pFrameWork_PageButton->SetCallBack([this](int32_t nPage) {
            Post<_Msg4Client_Raning_PageButton>([&](auto& msg) {
                msg.nMainSelectIdx = m_nMainSelectIdx;
                msg.nNowPage = nPage;
            });
        });
    }

    // The tab and the page are set before the column is chosen, because Request(), the callback of
    // the column tabs, reads both. A page kept from the tab before would otherwise go into the new
    // request.
    void OnCallback_FrameWork_MainTab(int32_t nTab) {
        m_nMainSelectIdx = nTab;
        m_pFrameWork_PageButton->SetNowPage(0, false);
        m_pFrameWork_ColumnTab->SelectMainTab(kFirstCount, true);
        RefreshUI();
    }

    void Request() {
        // Column tab 5 asks for Columns()[2]. A selection below kFirstCount gives a negative
        // number and sends nothing, which also keeps the index in range.
        if (const int32_t nCount = m_pFrameWork_ColumnTab->m_nSelectedIdx - kFirstCount; nCount >= 0)
            _MsgMgr::ReqTotalRanking(Columns()[nCount], m_pFrameWork_PageButton->nNowPage);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_Raning_PageButton>(pThePacket) && m_bIsShow) Request();
        auto* p = As<SM_K7_Req_TotalRanking>(pThePacket);
        // An answer is taken even while the popup is hidden, but not before it is ready or without
        // a list.
        if (!p || p->rankPCInfoz.isNull() || !m_bIsReady) return;
        m_pFrameWork_PageButton->nMaxPage = p->nLastPage;
        m_pFrameWork_PageButton->RefreshUI(true);
        // The player's own place is taken from the first page only, so turning pages leaves it
        // alone.
        if (p->nPage == 0) m_nMyRanking = p->nMyRanking;
        // The answer is filed by the column it names and not by the tab now open. One for RVR_WIN
        // goes to m_pagez[1] even if the player has moved on to the duels in the meantime.
        for (size_t i = 0; i < std::size(kTabs); ++i)
            if (std::ranges::count(kTabs[i].columns, p->nRankingTab)) m_pagez[i] = p->rankPCInfoz;
        m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        auto& tab = kTabs[m_nMainSelectIdx];
        // Three fixed headings and the seven of the tab make the ten labels of the column tabs.
        std::vector<Wording> labelz{Say::HonourPlace, Say::HonourName, Say::HonourLevel};
        labelz.insert(labelz.end(), std::begin(tab.nLabelz), std::end(tab.nLabelz));
        m_pFrameWork_ColumnTab->SetMainTabLabel(labelz);

        auto& page = m_pagez[m_nMainSelectIdx];
        // Draws the page last kept for this tab, so coming back to a tab shows its old rows until
        // the new answer arrives.
        m_lstRanking_ListItemz.Fill(page, [&](auto& row, auto& pEntry) { row.SetData(pEntry.get(), Columns()); });
        SetLabelText(lbl_Ranking_NoRows, page.empty() ? Lang(Say::NobodyOnListYet) : "");

        // The player's own line is put together here from the player's info and battle record;
        // only the place comes from the server. Without a battle record the whole line is blank,
        // the name included.
        auto pMine = Make<_TotalRankPCInfo>(*K7DAziMgr::pPCInfo(), K7DAziMgr::pUserData()->older->recordPilotBattle);
        pMine->nRanking = m_nMyRanking;
        m_pRankingMyInfo->SetData(pMine->battleRecord ? pMine.get() : nullptr, Columns());
    }

    // The own place is -1 until an answer for the first page has come.
    int32_t m_nMainSelectIdx = 0, m_nMyRanking = -1;
    List<Ptr<_TotalRankPCInfo>> m_pagez[std::size(kTabs)]; // the last that came for each tab
};
WINDOW(UI_Ranking)

void UI_Ranking_ListItem::SetRankingListInfoz(const _TotalRankPCInfo* pEntry, int32_t) {
    SetViewState(pEntry);
    // A row doesn't know which tab is open, so it gets the columns from the popup. Without a popup
    // its texts stay unchanged.
    if (pEntry && UI_Ranking::Instance()) SetData(pEntry, UI_Ranking::Instance()->Columns());
}
}
