/*
 * Draws a ticket count through two functions handed to Set, so the box itself knows neither the
 * dungeon nor the boss it serves. Set must come before the box is shown: the view calls m_tickets
 * without testing that it holds a function.
 */
#include "ticket_box.h"
#include "app/k7dazi_mgr.h"
#include "texts/contents.h"

namespace KVR7 {
WINDOW(UI_TicketBox)

std::string WaitForTicket(TicketData& tickets) {
    return tickets.nRemainTicket() > 0 ? "" : Lang(Say::NextTicketIn, ClockText(tickets.nRemainTicketFreeChargeSec()));
}

void UI_TicketBox::Set(std::function<TicketData*()> tickets, std::function<bool()> buy) {
    m_tickets = std::move(tickets);
    m_pBuy->Set(Say::OneMoreTicket, [this, buy = std::move(buy)] {
        if (buy()) Celebrate(trn_Recover_Effect);
        Redraw();
    });
}

void UI_TicketBox::OnShow() {
    Every(1, [this] { Redraw(); });
}
void UI_TicketBox::Redraw() {
    RefreshUI();
    m_pOwner->RefreshUI();
}

void UI_TicketBox::UpdateView_Main() {
    auto* pTickets = m_tickets();
    if (!pTickets) return;
    SetTexts({{lbl_Count, Say::Tickets}});
    SetLabelText(lbl_Count_Value, Lang(Say::TicketsOfMost, pTickets->nRemainTicket(), pTickets->nMaxTicketCnt()));
    // Below zero means no ticket is due and the box says all are there; zero still shows as a
    // clock.
    const int32_t nSeconds = pTickets->nRemainTicketFreeChargeSec();
    SetLabelText(lbl_Recharge, nSeconds < 0 ? Lang(Say::AllTicketsHere) : Lang(Say::NextTicketIn, ClockText(nSeconds)));
    m_pBuy->SetPrice("Icon_Cash", pTickets->nTicketPrice(), K7DAziMgr::GetMyCash());
}
}
