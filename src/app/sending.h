// How requests go to the service.
#pragma once
#include "k7dazi_mgr.h"
#include "service/request.h"

namespace KVR7 {

// Ask(&Request::ReqPostBoxOpen, nThePostIdx): if there is a service.
void Ask(auto question, const auto&... args) {
    if (auto* pRequest = K7DAziMgr::pRequest()) std::invoke(question, *pRequest, args...);
}

// Send(&CM_K7_Req_FleetList::nPage, 1, &CM_K7_Req_FleetList::szKeyword, "owls"): a message with these members.
void Fill(auto&) {}
template <class M, class T> void Fill(M& msg, T M::*member, const auto& value, const auto&... more) {
    msg.*member = value;
    Fill(msg, more...);
}
template <class M, class T> void Send(T M::*member, const auto& value, const auto&... more) {
    Ask([&](Request& r) { r.Send<M>([&](M& msg) { Fill(msg, member, value, more...); }); });
}
template <class M> void Send() {
    Ask([](Request& r) { r.Send<M>(); });
}
}
