// What the battle host answers to the player alone, and what servers of the older game told: first the handler of the
// message, which keeps the state up to date, then the game.
#pragma once
#include "battle_rules/linker.h"
#include "older_guides.h"
#include "request.h"

namespace Link {

class PacketReceiver {
public:
    PacketReceiver(IEventHandler& theEvt, Request& theReq, _MissionLib::Linker& theHost, Data& theData,
                   UIGuideMgr& theGuides)
        : evt(theEvt), req(theReq), host(theHost), data(theData), my(*theData._mydata), uiguide(theGuides) {}
    void OnRecv(const Ptr<_PacketBox>&);

    // For the handlers
    IEventHandler& evt;
    Request& req;
    _MissionLib::Linker& host;
    Data& data;
    UserData& my;
    UIGuideMgr& uiguide;
};
}
