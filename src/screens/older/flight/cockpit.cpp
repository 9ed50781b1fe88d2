/*
 * Gives the air combat windows their common footing. A window is handed an airplane index, keeps
 * the row found for it and can redraw itself each frame. Mission panels also watch the packets
 * passing through Receive. The free functions judge waves, name the mission and pick a unit.
 */
#include "cockpit.h"
#include "app/k7dazi_mgr.h"
#include "core/dice.h"
#include "records/battle_room_messages.h"
#include "tables/airplanes.h"
#include "tables/areas.h"
#include "tables/strings.h"

namespace KVR7 {

void UI_BaseCockpit::SetData(int32_t nTheAirplaneInfoIdx) {
    // An unknown index replaces the earlier row with null and asks for no refresh.
    m_pAirplaneInfo = Sheet<AirplaneInfo>().Find(nTheAirplaneInfoIdx);
    if (m_pAirplaneInfo)
        m_bNeedRefresh = true;
    else
        DebugEx::LogError("ERR~~!! UI_Bottom_AirplaneList_ListItem SetData nTheAirplaneInfoIdx {0}",
                          nTheAirplaneInfoIdx);
}

void UI_BaseCockpit::RedrawEveryFrame() {
    Every(0, [this] { RefreshUI(); });
}

void UI_BaseMissionPanel::Receive(const BasePacket* pThePacket) {
    if (As<SM_K7_Msg_MissionEnd>(pThePacket)) Hide();
    UI_BaseCockpit::Receive(pThePacket);
}

// The last two digits name the team that has won; 0: all have.
bool IsVictoryWave(int32_t nTheEndWaveIdx, int32_t nTheTeam) {
    // 1203 % 100 is 3, so only team 3 can win with that wave.
    const int32_t nWinnerTeam = nTheEndWaveIdx % 100;
    return _Preset::Util::IsSuccessWaveIdx(nTheEndWaveIdx) && (nWinnerTeam == 0 || nWinnerTeam == nTheTeam);
}

std::string CurrentMissionName() {
    auto* pArea = Sheet<After_AreaInfoz_Origin>().Find(K7DAziMgr::GetMissionRoomClassifiedIdx());
    if (!pArea || !(K7DAziMgr::bIsAxis() || K7DAziMgr::bIsAlli())) return {};
    auto* pName = Sheet<MissionName>().Find(K7DAziMgr::bIsAxis() ? pArea->nNameIdx_Axis : pArea->nNameIdx_Alliance);
    return pName ? std::string(K7DAziMgr::GetLangString(pName)) : "";
}

Unit_Base* AnyOf(const std::vector<Unit_Base*>& units) {
    // The empty case must go first, or the upper bound would be -1.
    return units.empty() ? nullptr : units[size_t(Dice::Show().Roll(0, int32_t(units.size()) - 1))];
}
}
