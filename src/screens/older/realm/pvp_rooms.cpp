// The lobby's three rooms for duels: who is in each, and what a win there pays.
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/older_enums.h"
#include "fighters.h"
#include "scenes/older/lobby_scene.h"
#include "scenes/older/npc_standing.h"
#include "screens/older/common/lobby_screen.h"
#include "state/data.h"
#include "tables/pvp.h"
#include "texts/arena.h"
#include "texts/quests.h"
#include "texts/realm.h"
#include "texts/town.h"

namespace KVR7 {

// The players of one room. The room is only pointed to and is read again at each refresh, so it
// must live until SetInfo gives another.
class UI_PVP_ListItem_Member : public UI_Base {
    BOUND(UILabel, lbl_PVP_MixedList_User, lbl_PVP_MixedList_UserLimit);
    SUB_LIST(UI_PVP_ListItem_PlayerInfo, m_lstAllyPlayerInfoz, "pref_PVP_ListItem_PlayerInfo00..11");

public:
    void SetInfo(const PVPRoomData* pTheRoom) {
        m_pPVPRoomData = pTheRoom;
        RefreshUI(true);
    }

private:
    void UpdateView_Main() override {
        // Without a room the old texts stay; the card around it is hidden in that case.
        if (!m_pPVPRoomData) return;
        const auto players = UI_PVP_ListItem_PlayerInfo::Present(m_pPVPRoomData->listUser());
        UI_PVP_ListItem_PlayerInfo::Fill(m_lstAllyPlayerInfoz, players);
        SetTexts({{lbl_PVP_MixedList_User, Say::InTheRoom}});
        SetLabelText(lbl_PVP_MixedList_UserLimit,
                     Format("{0} / 10", std::min(players.size(), m_lstAllyPlayerInfoz.size())));
    }
    const PVPRoomData* m_pPVPRoomData = nullptr;
};
WINDOW(UI_PVP_ListItem_Member)

class UI_PVP_ListItem_Reward : public UI_Base { // the same in every room
    BOUND(UILabel, lbl_PVP_Reward_Ranking, lbl_PVP_Reward_EXP, lbl_PVP_Reward_Ghem);
    BOUND_LIST(UILabel, m_lstBandz, "lbl_PVP_Reward_Ranking_1..6");
    BOUND_LIST(UILabel, m_lstExpz, "lbl_PVP_Reward_Ranking_1..6_Exp_Value");
    BOUND_LIST(UILabel, m_lstGhemz, "lbl_PVP_Reward_Ranking_1..6_Ghem_Value");

    void UpdateView_Main() override {
        SetTexts({{lbl_PVP_Reward_Ranking, Say::DuelPlace},
                  {lbl_PVP_Reward_EXP, Say::DuelExperience},
                  {lbl_PVP_Reward_Ghem, Say::DuelGlimmer}});
        for (int32_t i = 0; i < std::ssize(m_lstBandz); ++i) {
            // The texts for the six bands must have consecutive numbers, starting at FirstInDuels.
            SetTexts({{m_lstBandz[i], Say::FirstInDuels + i}});
            // Rows count from 0 and places from 1, so the third place reads row 2. A missing row
            // empties both of its figures.
            auto* pReward = Sheet<PVPRewardInfo>().Find(i);
            SetLabelText(m_lstExpz[i], pReward ? Format("{0}", pReward->nWinExp) : "");
            SetLabelText(m_lstGhemz[i], pReward ? Format("{0}", pReward->nWinGhem) : "");
        }
    }
};
WINDOW(UI_PVP_ListItem_Reward)

class UI_PVP_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_PVP_Header_Title, lbl_PVP_Map_LV, lbl_PVP_Map_Name, lbl_EnterWar_Text);
    BOUND(UIButton, btn_EnterPVP, btn_PVP_Info);
    BOUND(UITexture, txr_PVP_Map_Texture);
    SUB(UI_PVP_ListItem_Reward, m_pPVP_ListItem_Reward);
    SUB(UI_PVP_ListItem_Member, m_pPVP_ListItem_Member);

public:
    void SetInfo(const PVPRoomData* pTheRoom) { // null hides it
        m_pPVPRoomData = pTheRoom;
        // The member list gets the room before the card refreshes, because the card's refresh
        // refreshes that list as well.
        m_pPVP_ListItem_Member->SetInfo(pTheRoom);
        // With null the old index remains, which does no more than wait behind a hidden card.
        if (pTheRoom) m_nListItemIdx = pTheRoom->nIdx();
        SetViewState(pTheRoom);
        RefreshUI(true);
    }

private:
    void InitSetting() override {
        // Reads the index when pressed and not when set up, so one handler serves whichever room
        // the card shows.
        SetButtonEvent(btn_EnterPVP, [this] { SceneMgr_Lobby::StartPVP(m_nListItemIdx); });
        SetButtonEvent(btn_PVP_Info, [this] {
            // The choice belongs to the card and not to the room: SetInfo leaves it alone, so news
            // of the rooms does not switch the view back.
            m_bIsRewardView = !m_bIsRewardView;
            RefreshUI();
        });
    }

    void UpdateView_Main() override {
        if (!m_pPVPRoomData) return;
        auto* pRow = Sheet<PVPRoomInfo>().Find(m_nListItemIdx);
        // A state without a name in the enum shows as its bare number.
        const auto szState = EnumName(m_pPVPRoomData->nState());
        // The index is padded to two digits: room 3 takes PVPTexture_03_A.
        SetTexture(txr_PVP_Map_Texture, Format("PVPTexture_{0:D2}_A", m_nListItemIdx));
        SetLabelText(lbl_PVP_Map_Name,
                     szState.empty() ? Format("{0}", Int(m_pPVPRoomData->nState())) : std::string(szState));
        SetLabelText(lbl_PVP_Map_LV, pRow ? Lang(Say::RoomForLevels, pRow->nMinLevel, pRow->nMaxLevel) : "");
        // A room that the table does not know loses its title along with its levels.
        SetLabelText(lbl_PVP_Header_Title, pRow ? m_pPVPRoomData->szName() : Text());
        SetTexts({{lbl_EnterWar_Text, Say::EnterChallenge}});
        // Rewards and members share the card, and exactly one of them is visible. Both are
        // refreshed regardless, so the hidden one is up to date when the player switches.
        m_pPVP_ListItem_Reward->SetViewState(m_bIsRewardView);
        m_pPVP_ListItem_Reward->RefreshUI(true);
        m_pPVP_ListItem_Member->SetViewState(!m_bIsRewardView);
        m_pPVP_ListItem_Member->RefreshUI(true);
    }

    const PVPRoomData* m_pPVPRoomData = nullptr;
    bool m_bIsRewardView = false;
};
WINDOW(UI_PVP_ListItem)

class UI_PVP : public UI_BaseLobbyScreen {
    BOUND(UILabel, lbl_PVP_NoRooms);
    SUB_LIST(UI_PVP_ListItem, m_lstListItemz, "pref_PVP_ListItem00..02");
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding);
    SUB(UI_FrameWork_MyLevelInfo, m_pFrameWork_MyLevelInfo);
    SUB(UI_FrameWork_MyResource, m_pFrameWork_MyResource_Fuel);

    Routine Initialize() override {
        // The screen may show itself only after the base class has finished its own setup.
        co_await UI_BaseMain::Initialize();
        Show();
        // While the adviser is hidden, UpdateView_Main shows the level and the fuel in panels of
        // their own.
        m_pFrameWork_NpcStanding->SetViewState(false); // until the next showing
    }
    void FrameWorkInit() override {
        m_pFrameWork_Tip->Set(Say::DuelRooms, Say::AboutDuelRooms);
        m_pFrameWork_NpcStanding->SetViewInfo(10);
        m_pFrameWork_MyResource_Fuel->SetResourceType(UI_FrameWork_MyResource::FUEL);
    }
    // Every showing asks with true and every hiding with false, so the two calls have to stay a
    // pair.
    void OnShow() override { _MsgMgr::ReqPVPRoomList(true); }
    void OnHide() override { _MsgMgr::ReqPVPRoomList(false); }

    void DoMsg(const BasePacket* pThePacket) override {
        // The rooms are not taken from the message; UpdateView_Main reads them from the shared
        // player data.
        if (As<SM_K7_Req_PVPRoomList>(pThePacket) || As<SM_K7_Msg_PVPRoomRefresh>(pThePacket)) m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        auto& rooms = K7DAziMgr::pData()->pvplistdata;
        m_pFrameWork_Title->SetTitleText(Say::Duel);
        // The cards take the rooms by position, while each card gets its index from the room
        // itself. A position without a room gives null and hides its card.
        for (int32_t i = 0; auto& pCard : m_lstListItemz) pCard->SetInfo(rooms.GetRoom(i++));
        SetLabelText(lbl_PVP_NoRooms, rooms.pvpRoomDic.empty() ? Lang(Say::NoRoomForDuels) : "");
        // The adviser brings these two along, in the same corner.
        SetActive(m_pFrameWork_MyLevelInfo.pref(), !m_pFrameWork_NpcStanding->m_bIsShow);
        SetActive(m_pFrameWork_MyResource_Fuel.pref(), !m_pFrameWork_NpcStanding->m_bIsShow);
    }
};
WINDOW(UI_PVP)
}
