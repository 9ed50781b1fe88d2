// The players of a room along the top of the screen, for the older game's battles. No frame loads them.
#include "app/k7dazi_mgr.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_base.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "sub_options.h"
#include "tables/airplanes.h"
#include "tables/progress.h"
#include "texts/hud.h"

namespace KVR7 {

// One player of a list. Each refresh reads name, plane and health from the unit itself, so they
// need no message; only the bearer of the flag is learned from one. The lists call SetPlayer again
// at each of their own refreshes.
class UI_UserList_Top_ListItem : public UI_Base {
    BOUND(Transform, trn_UserInfo_ListItem_Flag_Axis, trn_UserInfo_ListItem_Flag_Alliance);
    BOUND(UILabel, lbl_UserInfo_ListItem_Name, lbl_UserInfo_ListItem_Connecting);
    BOUND(UISprite, spr_UserInfo_ListItem_HpGauge, spr_UserInfo_ListItem_Back);
    BOUND(UITexture, txr_UserInfo_ListItem_Level, txr_UserInfo_ListItem_Plane);
    SUB(UI_UserInfo_SubOpt_PVE, m_pUserInfo_SubOpt_PVE);
    SUB(UI_UserInfo_SubOpt_PVP, m_pUserInfo_SubOpt_PVP);

public:
    // Leaves m_pSubOpt_Player as it was: a row that is filled only through this overload shows no
    // equipment icons.
    void SetPlayer(Unit_Base* pUnit, int32_t nTeam) { // 0: of none yet
        m_pUnit = pUnit;
        m_nTeam = nTeam;
        SetViewState(pUnit);
        RefreshUI(true);
    }
    void SetPlayer(Unit_Base* pUnit) { // also with what his equipment gives him
        // Must be set before the call below, which redraws the row and hands this record to the
        // icon rows.
        m_pSubOpt_Player = pUnit ? pUnit->m_pMissionPCInfo() : nullptr;
        SetPlayer(pUnit, pUnit ? pUnit->m_nTeam() : 0);
    }

private:
    static constexpr Color COLOR_HP_FULL{0.3f, 1, 0, 1}, COLOR_HP_MIDDLE{1, 0.6f, 0, 1}, COLOR_HP_LOW{1, 0.3f, 0, 1},
        COLOR_TEAM_NONE{0.64f, 0.64f, 0.64f, 0.75f}, COLOR_TEAM_ALLY{0.4f, 0.52f, 0.2f, 0.75f},
        COLOR_TEAM_ENEMY{0.8f, 0.08f, 0.08f, 0.75f};
    Ref<Unit_Base> m_pUnit;
    Ptr<_MissionPCInfo> m_pSubOpt_Player;
    int32_t m_nTeam = 0;
    std::optional<int64_t> m_nFlatHavePilotIdx; // -1 is a hero who has no number yet

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Msg_FlagUser>(pThePacket)) {
            m_nFlatHavePilotIdx = p->nFlatHavePilotIdx;
            m_bNeedRefresh = true;
        }
    }
    void UpdateView_Main() override {
        if (!m_pUnit) return Hide();
        const auto pPlayer = m_pUnit->m_pMissionPCInfo();
        // An empty optional equals no number, so nobody bears the flag before the first message
        // about it.
        const bool bHasFlag = pPlayer && pPlayer->nPilotIdx == m_nFlatHavePilotIdx;
        SetActive(trn_UserInfo_ListItem_Flag_Alliance, bHasFlag && K7DAziMgr::bIsAlli());
        SetActive(trn_UserInfo_ListItem_Flag_Axis, bHasFlag && K7DAziMgr::bIsAxis());
        SetLabelText(lbl_UserInfo_ListItem_Connecting, pPlayer && !pPlayer->isReady ? Lang(Say::Connecting) : "");
        SetPlainText(lbl_UserInfo_ListItem_Name, m_pUnit->m_szUnitName());
        // The icons count from zero: class 1 takes "ic_level00", class 12 "ic_level11". Without a
        // level record the former icon stays.
        if (auto* pLevel = pPlayer ? Infoz<LevelInfo>(pPlayer->nLevel) : nullptr)
            SetTexture(txr_UserInfo_ListItem_Level, Format("ic_level{0:D2}", pLevel->nClass - 1));
        SetTexture(txr_UserInfo_ListItem_Plane, K7DAziMgr::GetAirplaneIconPath(m_pUnit->m_pAirplaneInfo()));

        const float fLife = m_pUnit->m_fRemainHp();
        SetGauge(spr_UserInfo_ListItem_HpGauge, fLife, 1);
        // The bounds belong to the higher band: exactly 0.3 is already middle, exactly 0.6 already
        // full.
        spr_UserInfo_ListItem_HpGauge->color = fLife < 0.3f   ? COLOR_HP_LOW
                                               : fLife < 0.6f ? COLOR_HP_MIDDLE
                                                              : COLOR_HP_FULL;
        spr_UserInfo_ListItem_Back->color = m_nTeam == 0                        ? COLOR_TEAM_NONE
                                            : m_nTeam == K7DAziMgr::GetMyTeam() ? COLOR_TEAM_ALLY
                                                                                : COLOR_TEAM_ENEMY;
        // One of the two icon rows always gets null and hides, so the kind of battle decides which
        // one is seen.
        const bool bAgainstPlayers = K7DAziMgr::bIsPVP() || K7DAziMgr::bIsRVR() || K7DAziMgr::bIsGuildWar();
        m_pUserInfo_SubOpt_PVP->SetPlayer(bAgainstPlayers ? m_pSubOpt_Player : nullptr);
        m_pUserInfo_SubOpt_PVE->SetPlayer(bAgainstPlayers ? nullptr : m_pSubOpt_Player);
    }
};
WINDOW(UI_UserList_Top_ListItem)

// Follows the room at every fixed step, until the mission ends.
class UI_BaseUserList : public UI_Base {
protected:
    using Rows = SubList<UI_UserList_Top_ListItem>;
    using Units = std::vector<Unit_Base*>;

    void OnShow() override {
        // This polling is what brings in newcomers and changed health, since the list itself
        // listens only for the end of the mission.
        Every(0.02, [this] { RefreshUI(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<SM_K7_Msg_MissionEnd>(pThePacket)) Hide();
    }

    static Units SortedPlayers() { // the player, his team, the others
        Units units = SceneMgr_InGame::GetUserList();
        // False sorts before true: the player has (false, false), his team (false, true), the
        // others (true, true). The sort is stable, so within a group the order of GetUserList
        // stays and rows do not swap places between two refreshes.
        std::ranges::stable_sort(units, {}, [](Unit_Base* p) {
            return std::pair(p->m_nTeam() != K7DAziMgr::GetMyTeam(), p->m_nPilotIdx() != K7DAziMgr::GetMyPilotIdx());
        });
        return units;
    }
    // Null past the end is what hides the spare rows.
    static Unit_Base* At(const Units& units, size_t i) { return i < units.size() ? units[i] : nullptr; }

    // Side by side from fFrom to the right edge of what is around them, in shares of its width.
    static void Spread(const Rows& rows, size_t nUsed, float fFrom, float fNarrowest) {
        constexpr float ITEM_WIDTH_MAX = 0.33f;
        // From 0 with 0.166 as the narrowest, one player gets 0.33 instead of the whole width,
        // four get 0.25 each. With nobody there the narrowest width is taken, which avoids a
        // division by zero.
        const float fWidth = nUsed ? std::clamp((1 - fFrom) / float(nUsed), fNarrowest, ITEM_WIDTH_MAX) : fNarrowest;
        for (float fLeft = fFrom; auto& row : rows) {
            auto& place = *row.pref();
            auto* pStrip = place.GetTransform().Parent();
            place.bottomAnchor = Anchor{pStrip, 0};
            place.topAnchor = Anchor{pStrip, 1};
            place.leftAnchor = Anchor{pStrip, fLeft};
            // Moves fLeft on, so the right edge of this row is the left edge of the next. Hidden
            // rows are placed too.
            place.rightAnchor = Anchor{pStrip, fLeft += fWidth};
        }
    }
};

class UI_UserList_Top_Cooperation : public UI_BaseUserList {
    SUB_LIST(UI_UserList_Top_ListItem, m_lstUserList, "pref_UserInfo_ListItem0..5");

    void UpdateView_Main() override {
        const Units units = SortedPlayers();
        for (size_t i = 0; i < m_lstUserList.size(); ++i) m_lstUserList[i]->SetPlayer(At(units, i));
        // Six rows of 0.166 come to 0.996, so a full list still fits.
        Spread(m_lstUserList, units.size(), 0, 0.166f);
    }
};
WINDOW(UI_UserList_Top_Cooperation)

// In wave 0 the players gather, and there are no teams yet.
class UI_UserList_Top_PVP : public UI_BaseUserList {
    SUB_LIST(UI_UserList_Top_ListItem, m_pListItem1, "pref_UserInfo_ListItem10..13");
    SUB_LIST(UI_UserList_Top_ListItem, m_pListItem2, "pref_UserInfo_ListItem20..23");
    BOUND_LIST(UILabel, m_lstTeamz, "lbl_PVPList_Team1..2");
    BOUND_LIST(UISprite, m_lstBarz, "spr_PVPList_Team1_Bar spr_PVPList_Team2_Bar");
    BOUND_LIST(UISprite, m_lstGradationz, "spr_PVPList_Team1_Gradation spr_PVPList_Team2_Gradation");

    void UpdateView_Main() override {
        const bool bGathers = SceneMgr_InGame::nWaveIdx() == 0;
        Units sides[2];
        // While the players gather, the first side is filled up before the second: six players
        // stand as four and two. Later team 1 goes to the first side and any other number to the
        // second.
        for (auto* pUnit : SceneMgr_InGame::GetUserList())
            sides[bGathers ? sides[0].size() >= m_pListItem1.size() : pUnit->m_nTeam() != 1].push_back(pUnit);
        for (size_t nSide : {0u, 1u}) {
            const auto nTeam = int32_t(nSide) + 1;
            // Compares only whether each is team 1, in line with the split above. For a player of
            // team 2 the first side gives true == false, so it is red, and the second false ==
            // false, so it is green.
            const bool bIsAlly = (nTeam == 1) == (K7DAziMgr::GetMyTeam() == 1);
            const vec3 color = bGathers ? vec3(0.4f) : bIsAlly ? vec3(0.4f, 1, 0) : vec3(1, 0, 0);
            SetLabelText(m_lstTeamz[nSide], bGathers ? "" : Lang(Say::TeamNumber, nTeam));
            m_lstBarz[nSide]->color = Color(color, 0.4f);
            m_lstGradationz[nSide]->color = Color(color, bGathers ? 0.4f : 0.2f);
            auto& rows = nSide ? m_pListItem2 : m_pListItem1;
            // Team 0 while they gather gives the rows their neutral backing.
            for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetPlayer(At(sides[nSide], i), bGathers ? 0 : nTeam);
            // The rows begin at a fifth of the width, and four of 0.2 reach exactly to the right
            // edge. Three get about 0.267 each.
            Spread(rows, sides[nSide].size(), 0.2f, 0.2f);
        }
    }
};
WINDOW(UI_UserList_Top_PVP)

class UI_UserList_Top_PVPSide : public UI_BaseUserList {
    SUB_LIST(UI_UserList_Top_ListItem, m_lstUserList, "pref_UserInfo_ListItem10..15 pref_UserInfo_ListItem20..25");
    // Paired with m_lstUserList by index, so both name lists must keep the same order and length.
    BOUND_LIST(UISprite, m_lstTeamColor, "spr_UserInfor_TeamColor10..15 spr_UserInfor_TeamColor20..25");

    void UpdateView_Main() override {
        constexpr Color kWhite{1, 1, 1, 1}, kGreen{0, 1, 0, 1}, kRed{1, 0, 0, 1};
        // Wave 0 counts as gathering only in PVP; other kinds of battle show team colours from the
        // start.
        const bool bGathers = K7DAziMgr::bIsPVP() && SceneMgr_InGame::nWaveIdx() == 0;
        const Units units = SortedPlayers();
        // The sorted players run through both blocks of rows without a break: with three on the
        // player's team, the first opponent takes the fourth row of the first block.
        for (size_t i = 0; i < m_lstUserList.size(); ++i) {
            auto* pUnit = At(units, i);
            // While they gather, the overload with team 0 keeps the backing neutral and fetches no
            // equipment. Afterwards the other one reads the team and the equipment from the unit.
            if (bGathers)
                m_lstUserList[i]->SetPlayer(pUnit, 0);
            else
                m_lstUserList[i]->SetPlayer(pUnit);
            SetActive(m_lstTeamColor[i], pUnit != nullptr);
            if (!pUnit) continue;
            m_lstTeamColor[i]->color = bGathers ? kWhite : pUnit->m_nTeam() == K7DAziMgr::GetMyTeam() ? kGreen : kRed;
        }
    }
};
WINDOW(UI_UserList_Top_PVPSide)
}
