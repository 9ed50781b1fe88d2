// The rankings that the web keeps: by power, by stage, and in each dungeon.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "opponents.h"
#include "records/hero_messages.h"
#include "service/request.h"
#include "state/user_data.h"
#include "tables/dungeons.h"
#include "texts/account.h"
#include "texts/arena.h"
#include "texts/common.h"
#include "texts/hud.h"
#include "texts/tips.h"
#include "ui/popup.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// A row of the list. It writes its labels as soon as it is given a rank and keeps no copy, so it
// has to be given the rank again whenever that changes.
class UI_Ranking_Popup_ListItem : public UI_Base {
    BOUND(Transform, trn_Mine);
    BOUND(UILabel, lbl_Ranking_PlayerLevel, lbl_Ranking_PlayerNickName, lbl_Ranking_RankingPoint,
          lbl_Ranking_RankingPoint_Value);
    BOUND(UITexture, txr_Ranking_Player_Portait);
    SUB(UI_PlaceMark, m_pPlaceMark);

public:
    void Set_RankPCInfo(const _RankPCInfo& rank) {
        m_pPlaceMark->SetRank(rank.nRanking);
        SetTexture(txr_Ranking_Player_Portait, PortraitOf(rank.nPlaneInfoIdx));
        SetPlainText(lbl_Ranking_PlayerNickName, rank.szNickName);
        SetLabelText(lbl_Ranking_PlayerLevel, Lang(Say::LevelNumber, rank.nLevel));
        SetLabelText(lbl_Ranking_RankingPoint, Lang(Say::Tally));
        SetLabelText(lbl_Ranking_RankingPoint_Value, Amount(rank.nPoint));
        // Compared by number and not by name. Set for both outcomes, because rows are used again
        // for other players when the page turns.
        SetActive(trn_Mine, rank.nPilotIdx == K7DAziMgr::pRequest()->nHeroNumber());
    }
};
WINDOW(UI_Ranking_Popup_ListItem)

class UI_Ranking_Popup : public UI_BasePopup<UI_Ranking_Popup> {
    BOUND(UILabel, lbl_Ranking_PlayerInfo, lbl_Ranking_PlayerLevel, lbl_Ranking_PlayerNickName,
          lbl_Ranking_Player_Ranking, lbl_Ranking_RankingPoint, lbl_Ranking_RankingPoint_Value);
    BOUND(UITexture, txr_Ranking_Player_Portait);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_RankingPages, m_pRankingPages);
    SUB_LIST(UI_Ranking_Popup_ListItem, m_lstRanking_Popupz, "pref_Ranking_Popup_ListItem00..02");

    // Ties a label to the ranking it asks for. An index of 0 means that no dungeon is needed, so
    // such a tab is never dropped.
    struct Tab {
        int32_t nLabel;
        VDL_RANKING_TYPE nType;
        int32_t nDungeonIdx = 0; // no tab for a dungeon that there is not
    };
    using enum VDL_RANKING_TYPE;
    // Three to a page, as many as there are list items in the window; 99 places make 33 full
    // pages.
    static constexpr int32_t m_nPageItemCnt = 3, kPlaces = 99;
    static std::vector<Tab> Tabs() {
        std::vector<Tab> tabs{{Say::RankingOfPower, POWER_WORLD},     {Say::RankingOfStages, BATTLE_STAGE},
                              {Say::RankingOfCellar, DUNGEON_1, 1},   {Say::RankingOfMill, DUNGEON_2, 2},
                              {Say::RankingOfHives, DUNGEON_3, 3},    {Say::RankingOfFourthDoor, DUNGEON_4, 4},
                              {Say::RankingOfFifthDoor, DUNGEON_5, 5}};
        // Later tabs move up when one is dropped: without dungeon 4 the fifth stands at index 5
        // and not 6. So a tab's number must be looked up in this list and not be turned into a
        // type by counting.
        std::erase_if(tabs, [](auto& tab) { return tab.nDungeonIdx && !Sheet<DungeonInfo>().Find(tab.nDungeonIdx); });
        return tabs;
    }

    void FrameWorkInit() override {
        SetTitle(Say::Ranking);
        m_pFrameWork_Tip->Set(Say::TipTitleRanking, Say::TipRanking);
        std::vector<Wording> labels;
        for (auto& tab : Tabs()) labels.push_back(tab.nLabel);
        m_pFrameWork_MainTab->SetActiveCount(int32_t(labels.size()));
        m_pFrameWork_MainTab->SetMainTabLabel(labels);
        // Chosen before the callback is set, so this first choice asks for nothing. It agrees with
        // the starting value of m_SelectedVDL_RANKING_TYPE.
        m_pFrameWork_MainTab->SelectMainTab(0, false);
        m_pFrameWork_MainTab->SetCallBack([this](int32_t nTab) {
            const auto nType = Tabs().at(nTab).nType;
            // Stores the new type and compares it with the old one in a single step. Pressing the
            // tab already open changes nothing and keeps the page; another tab drops the old
            // answer first and then goes back to the start.
            if (std::exchange(m_SelectedVDL_RANKING_TYPE, nType) == nType) return;
            m_SM_VD_Req_Ranking = nullptr;
            m_pRankingPages->Rewind();
        });
        // Asks for the chosen ranking as it is at the time of the call, so changing tabs needs no
        // new callback.
        m_pRankingPages->Set(m_nPageItemCnt, kPlaces, [this](int32_t nPage) {
            K7DAziMgr::pRequest()->ReqVDLRanking(m_SelectedVDL_RANKING_TYPE, nPage, m_nPageItemCnt);
        });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_VD_Req_Ranking>(pThePacket);
        // An answer may come after the tab was changed, so its type must match the chosen one.
        // Take() stands last because it receives the rows: it must not see those of a failed
        // answer or of another ranking. Only an answer it accepts is kept for the player's own
        // line.
        if (p && m_bIsReady && p->nErrCode == ERRCODE::SUCCESS && p->nRankingType == m_SelectedVDL_RANKING_TYPE
            && m_pRankingPages->Take(p->nPage, p->rankingz))
            m_SM_VD_Req_Ranking = Keep(*p);
    }

    void UpdateView_Main() override {
        auto& me = *K7DAziMgr::pUserData()->pcinfo;
        SetTexts({{lbl_Ranking_PlayerInfo, Say::ThisPlayer}, {lbl_Ranking_RankingPoint, Say::Tally}});
        SetTexture(txr_Ranking_Player_Portait, PortraitOf(me.equippedCharacter()));
        SetPlainText(lbl_Ranking_PlayerNickName, me.szNickName);
        SetLabelText(lbl_Ranking_PlayerLevel, Lang(Say::LevelNumber, me.nLevel));
        // Until an answer is kept the place is blank and the tally is a question mark. After that
        // a place below 1 reads as not ranked yet, and 12 as place 12. Name, level and portrait
        // come from the hero's own data and need no answer.
        auto& p = m_SM_VD_Req_Ranking;
        SetLabelText(lbl_Ranking_Player_Ranking, !p               ? ""
                                                 : p->nMyRank < 1 ? Lang(Say::NotInRankingYet)
                                                                  : Lang(Say::PlaceInRanking, p->nMyRank));
        SetLabelText(lbl_Ranking_RankingPoint_Value, p ? Amount(p->nMyPoint) : "?");
        m_lstRanking_Popupz.Fill(m_pRankingPages->rankz(), [](auto& row, auto& pRank) { row.Set_RankPCInfo(*pRank); });
    }

    // Must be the type of the first tab, which FrameWorkInit() selects without the callback.
    VDL_RANKING_TYPE m_SelectedVDL_RANKING_TYPE = POWER_WORLD;
    Ptr<SM_VD_Req_Ranking> m_SM_VD_Req_Ranking; // the latest of that ranking
};
WINDOW(UI_Ranking_Popup)
}
