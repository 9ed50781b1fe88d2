/*
 * Fills the rows of players in a battle and the heading of a side. Present brings both kinds of
 * received list into one form and drops the nulls. Fill relies on that, since it dereferences each
 * entry. A side keeps its players and hands them to its rows when it refreshes.
 */
#include "fighters.h"
#include "app/k7dazi_mgr.h"
#include "screens/older/common/pilot.h"
#include "screens/older/common/plane_row.h"
#include "tables/airplanes.h"

namespace KVR7 {
WINDOW(UI_PVP_ListItem_PlayerInfo)
WINDOW(UI_BattleSide)

std::string AirplaneName(int32_t nTheAirplaneInfoIdx) {
    return AirplaneName(Sheet<AirplaneInfo>().Find(nTheAirplaneInfoIdx));
}
std::string AirplaneIcon(int32_t nTheAirplaneInfoIdx) {
    return K7DAziMgr::GetAirplaneIconPath(Sheet<AirplaneInfo>().Find(nTheAirplaneInfoIdx));
}

void UI_PVP_ListItem_PlayerInfo::SetPlayInfo(const _MicroPCInfo& player) {
    SetPlainText(lbl_PlayerInfo_NickName, player.szNickName);
    SetLabelText(lbl_PlayerInfo_LV, Format("Lv{0}", player.nLevel));
    SetLabelText(lbl_PlayerInfo_PlaneName, AirplaneName(player.nPlaneInfoIdx));
    SetTexture(txr_PlayerInfo_Icon, ClassIconOf(player.nLevel));
    SetTexture(txr_PlayerInfo_Plane, AirplaneIcon(player.nPlaneInfoIdx));
    SetTexture(txr_PlayerInfo_Flag, UI_FrameWork_FlagIcon::FlagOf(Int(player.nNationCode)));
}

auto UI_PVP_ListItem_PlayerInfo::Present(const List<Ptr<_PCSimpleInfo>>& listed) -> Players {
    Players players;
    for (auto& pPlayer : listed)
        if (pPlayer) players.push_back(Make<_MicroPCInfo>(*pPlayer));
    return players;
}
auto UI_PVP_ListItem_PlayerInfo::Present(const List<Ptr<_MicroPCInfo>>& listed) -> Players {
    // Copies the pointers, not the records; the nulls are erased from the copy and the received
    // list stays as it was.
    Players players(listed.begin(), listed.end());
    std::erase(players, nullptr);
    return players;
}

void UI_PVP_ListItem_PlayerInfo::Fill(const SubList<UI_PVP_ListItem_PlayerInfo>& rows, const Players& players) {
    rows.Fill(players, [](auto& row, auto& pPlayer) { row.SetPlayInfo(*pPlayer); });
}

void UI_BattleSide::SetSide(std::string_view szTitle, std::string_view szIcon, const std::string& szCount,
                            UI_PVP_ListItem_PlayerInfo::Players players) {
    SetPlainText(lbl_Side_Title, szTitle);
    SetTexture(txr_Side_Icon, szIcon);
    SetLabelText(lbl_Side_UserCount, szCount);
    // Has to be stored before the refresh, because UpdateView_Main fills the rows from it.
    m_players = std::move(players);
    RefreshUI(true);
}
}
