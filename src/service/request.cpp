#include "request.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "state/hot_time_reward.h"
#include "tables/global_value.h"

namespace Link {

// What the battle host is for. Everything else would go to a server.
static constexpr int32_t kBattleRequests[] = {415000, 415014, 415016, 415112, 415114, 415116, 415118, 415018, 415100,
                                              415110, 415999, 415120, 415198, 415800, 415301, 415201, 415205, 415137,
                                              900003, 415231, 415237, 415243, 415023, 415249, 415251};

Request::Request(IEventHandler& theEvt, _MissionLib::Linker& theHost, Data& theData, const ServiceSettings& theSettings)
    : evt(theEvt), host(theHost), data(theData), my(*theData._mydata), settings(theSettings), web(theSettings) {
    web.OnError = [this](int32_t nCode, const std::string& szMsg) { evt.OnError(nCode, szMsg); };
    web.OnException = [this](const std::exception& e) { evt.OnException(e); };
    SetMyVersion(InfozLib::GlobalValue::nMajorVersion);
}

void Request::SetMyVersion(int32_t nTheVersion) { web.SetVersion(nTheVersion); }

void Request::SendMsg(const Ptr<BasePacket>& msg) {
    if (std::ranges::find(kBattleRequests, msg->CMD()) != std::end(kBattleRequests))
        host.Input(my.missionpcinfo, msg);
    else
        evt.PacketLog(true, Make<_PacketBox>(msg));
}

void Request::SendToLogic(Ptr<BasePacket> msg) { evt.OnRecvUnhandledMsg(Make<_PacketBox>(msg)); }

void Request::OnTimer() {
    web.Drain();
    if (!my.bIsLogin) return;
    host.OnTimer();
    my.CheckRecommendAutoEquipWait();
    if (m_bSaveWaits && m_saveTimer.isExpire()) SaveDataWrite();
    OnTimer_AutoPotion();
    data.hotTimeReward.OnTimer_CheckReward();
    my.CheckMembershipReward();
}

// -- Battles

void Request::ReqIntroMissionStart() {
    Send<CM_K7_Req_MissionStart>([](auto& msg) {
        msg.szClassifiedMissionIdx = "Intro-00-00-00-0000";
        msg.bIsSoloPlay = true;
    });
}
void Request::ReqIntroMissionEnd() {
    if (auto room = host.missionMgr.GetMissionRoom(my.lastest_mission_id)) room->DelPC(my.missionpcinfo, false);
}

void Request::ReqMissionPCInfoRefresh2MissionLib(const Ptr<_MissionPCInfo>& pilot) {
    Send<SM_K7_Msg_MissionUserRefresh>([&](auto& msg) { msg.missionPCInfo = pilot; });
}

void Request::ReqHit(const Text& szTheRoom_id, const List<Ptr<_HitInfo>>& hits) {
    static constexpr size_t kMost = 50; // at once
    for (size_t i = 0; i < hits.size(); i += kMost)
        Send<CM_K7_Req_Hit>([&](auto& msg) {
            msg._id = szTheRoom_id;
            msg.listHitInfo = {hits.begin() + i, hits.begin() + std::min(i + kMost, hits.size())};
        });
}

void Request::ReqSkillUse(const Text& szTheRoom_id, int32_t nTheSkillInfoIdx,
                          const List<Ptr<_MissionObjKey>>& targetz) {
    Send<CM_K7_Req_SkillUse>([&](auto& msg) {
        msg._id = szTheRoom_id;
        msg.nSkillInfoIdx = nTheSkillInfoIdx;
        msg.listTargetObjKey = targetz;
    });
}

void Request::ReqSkillEffectPassiveStop(const Text& szTheRoom_id, int32_t nTheSkillEffectIdx) {
    Send<CM_K7_Msg_SkillEffectDel>([&](auto& msg) {
        msg._id = szTheRoom_id;
        msg.nSkillEffectIdx = nTheSkillEffectIdx;
    });
}
}
