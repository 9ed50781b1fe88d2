// The tickets of a dungeon or a boss: how many, when the next comes back, and the button that buys one more.
#pragma once
#include "state/dungeon_data.h"
#include "ui/framework.h"

namespace KVR7 {

// What a door without tickets waits for, "Next in 00:12:00", or "" while there is one.
std::string WaitForTicket(TicketData&);

// Each second and after each purchase it redraws itself and its owner.
class UI_TicketBox : public UI_Base {
    BOUND(Transform, trn_Recover_Effect);
    BOUND(UILabel, lbl_Count, lbl_Count_Value, lbl_Recharge);
    SUB(UI_FrameWork_Button, m_pBuy);

public:
    // The first finds the tickets, or null; the second buys one, or tells why not.
    void Set(std::function<TicketData*()> tickets, std::function<bool()> buy);

private:
    void Redraw();
    void OnShow() override;
    void UpdateView_Main() override;
    std::function<TicketData*()> m_tickets;
};
}
