#include "packet_receiver.h"
#include "records/battle_room_messages.h"

namespace Link {
namespace {

void OnRecv(PacketReceiver& r, const SM_K7_Req_MissionStart& msg) {
    if (msg.nErrCode != ERRCODE::SUCCESS || !msg.MissionRoomInfo) return;
    r.req.m_bIsMissionSoloPlay = msg.bIsSoloPlay;
    r.my.UpdateQuestDoList(msg.listQuestDo);
    if (msg.MissionRoomInfo->szClassifiedMissionIdx.starts_with("Intro"))
        r.my.RefreshIntroPCInfo();
    else
        r.my.RefreshMissionPCInfo();
    if (msg.bIsSoloPlay) r.host.AddMissionRoom(msg.MissionRoomInfo, true)->m_eventSync = msg.eventSync;
    r.my.lastest_mission_id = msg.MissionRoomInfo->_id;
}

struct Handler {
    int32_t nCmd;
    void (*handle)(PacketReceiver&, const BasePacket&);
};
template <class M> constexpr Handler Handles() {
    return {M::_CMD, [](PacketReceiver& r, const BasePacket& packet) {
                if (auto* msg = As<M>(&packet)) OnRecv(r, *msg);
            }};
}
constexpr Handler kHandlers[] = {
    Handles<SM_K7_Req_MissionStart>(),
};
}

void PacketReceiver::OnRecv(const Ptr<_PacketBox>& box) {
    evt.PacketLog(false, box);
    auto handler = std::ranges::find(kHandlers, box->nCmd, &Handler::nCmd);
    if (handler != std::end(kHandlers) && box->packet) handler->handle(*this, *box->packet);
    evt.OnRecvUnhandledMsg(box);
}
}
