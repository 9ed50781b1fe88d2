// Who is in a battle of the older game: one player's row, and the six rows of one side.
#pragma once
#include "records/pilot.h"
#include "ui/widgets/counters.h"

namespace KVR7 {

// Class, level, name and airplane. Its look UI_RVR_Popup_ListItem adds the flag and the airplane's name.
class UI_PVP_ListItem_PlayerInfo : public UI_Base {
    BOUND(UILabel, lbl_PlayerInfo_LV, lbl_PlayerInfo_NickName, lbl_PlayerInfo_PlaneName);
    BOUND(UITexture, txr_PlayerInfo_Icon, txr_PlayerInfo_Plane, txr_PlayerInfo_Flag);

public:
    void SetPlayInfo(const _MicroPCInfo&);
    using Players = std::vector<Ptr<_MicroPCInfo>>;
    static Players Present(const List<Ptr<_PCSimpleInfo>>&); // those that are not null
    static Players Present(const List<Ptr<_MicroPCInfo>>&);
    static void Fill(const SubList<UI_PVP_ListItem_PlayerInfo>& rows, const Players&); // as many as there are rows
};

class UI_BattleSide : public UI_Base {
    BOUND(UILabel, lbl_Side_Title, lbl_Side_UserCount);
    BOUND(UITexture, txr_Side_Icon);
    SUB_LIST(UI_PVP_ListItem_PlayerInfo, m_lstPlayerz, "pref_Side_Player0..5");

public:
    static constexpr size_t kRows = 6;
    void SetSide(std::string_view szTitle, std::string_view szIcon, const std::string& szCount,
                 UI_PVP_ListItem_PlayerInfo::Players);

private:
    void UpdateView_Main() override { UI_PVP_ListItem_PlayerInfo::Fill(m_lstPlayerz, m_players); }
    UI_PVP_ListItem_PlayerInfo::Players m_players;
};

std::string AirplaneName(int32_t nTheAirplaneInfoIdx); // "" for a number that the tables do not know
std::string AirplaneIcon(int32_t nTheAirplaneInfoIdx);
}
