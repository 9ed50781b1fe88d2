// The player's airplanes in a line, to choose one.
#pragma once
#include "screens/older/common/plane_row.h"
#include "screens/older/common/recycled_list.h"

namespace KVR7 {

// Keeps up to eight row widgets and one scroll view that outlives single builds; showing and
// hiding switch whether build requests are heeded.
class UI_Lobby_Bottom_AirplaneList : public UI_Base {
    SUB_LIST(UI_Bottom_AirplaneList_ListItem, m_lstListItemz, "pref_Bottom_AirplaneList_ListItem0..7");

    void FrameWorkInit() override;
    void OnShow() override { m_bListenMsg = true; }
    void OnHide() override { m_bListenMsg = false; }
    void DoMsg(const BasePacket*) override;
    void MakeScrollView_Lobby(Dele_VoidCallback onFinished);
    Ref<UI_ScrollViewInfo> m_ScrollViewMain;
    // True from the start, so a request that comes before the first OnShow isn't lost for that
    // reason.
    bool m_bListenMsg = true;
};
}
