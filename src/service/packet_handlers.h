// A handler of each message that comes back to the player: OnRecv(R&, const SM_K7_Login&), and its row in a table.
#pragma once
#include "packet_receiver.h"
#include <span>

namespace Link {

using R = PacketReceiver;

constexpr bool IsDone(ERRCODE nErrCode) { return nErrCode == ERRCODE::SUCCESS; }

struct Handler {
    int32_t nCmd;
    void (*handle)(R&, BasePacket&);
};
void DropMissing(const record::Info&, BasePacket&); // entries without a record, from the message's lists
template <class M> constexpr Handler Handles() {
    return {M::_CMD, [](R& r, BasePacket& packet) {
                if (!As<M>(&packet)) return;
                DropMissing(record::InfoOf<M>(), packet); // neither the rules nor the windows expect any
                OnRecv(r, static_cast<M&>(packet));
            }};
}
// Only the result matters.
template <class M, void (IEventHandler::*report)(ERRCODE)> constexpr Handler Reports() {
    return {M::_CMD, [](R& r, BasePacket& packet) {
                if (auto* msg = As<M>(&packet)) (r.evt.*report)(msg->nErrCode);
            }};
}

void SetEquipped(R&, const Ptr<_EquippedItem>&); // all that the hero wears
std::span<const Handler> OlderHandlers();        // older_packet_handlers.cpp
}
