/*
 * Sends what the player asks for and runs what has to happen regularly. A packet goes to the
 * battle host if that handles its command, and is otherwise mostly just logged; the older wire, if
 * someone listens, hears of it afterwards. Questions to the web are answered in callbacks, which
 * set the clock, the bosses and the news. OnTimer drives this: the web first, then, after login,
 * the host, saving and the player's own timers, and last what needs to be online.
 */
#include "request.h"
#include "battle_rules/linker.h"
#include "core/cipher.h"
#include "game_server/json.h"
#include "older_wire.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/notices.h"
#include "state/hot_time_reward.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/global_value.h"

namespace Link {

Request::Request(IEventHandler& theEvt, _MissionLib::Linker& theHost, Data& theData, const ServiceSettings& theSettings)
    : evt(theEvt), host(theHost), data(theData), my(*theData._mydata), settings(theSettings), web(theSettings) {
    // These callbacks hold this, so the object must stay where it is for as long as web can call
    // them.
    web.OnError = [this](int32_t nCode, const std::string& szMsg) {
        evt.OnError(nCode, szMsg);
        // The quotes are part of the search, so a longer word that merely contains this one
        // doesn't count. The game is told of the error before the number is checked.
        if (szMsg.find("\"fail_hero\"") != szMsg.npos) CheckNumber();
    };
    web.OnException = [this](const std::exception& e) { evt.OnException(e); };
    SetMyVersion(InfozLib::GlobalValue::nMajorVersion);
    my._saveFileData = Make<_SaveFile>();
}

void Request::SetMyVersion(int32_t nTheVersion) { web.SetVersion(m_nVersion = nTheVersion); }
void Request::Connect(const std::string& strTheIP, int32_t nThePort) {
    if (!strTheIP.empty()) web.SetAddress(Format("{0}:{1}", strTheIP, nThePort));
}

void Request::SendMsg(const Ptr<BasePacket>& msg) {
    const int32_t nCMD = msg->CMD();
    if (nCMD == CM_K7_Req_MissionStart::_CMD) TakeNumber();
    // Chat is for other players, and the host only hears a developer's words in it. Who is near the player it is told,
    // though it makes nothing of it but a line in the log.
    if ((host.Handles(nCMD) && nCMD != CM_K7_Req_Chat::_CMD) || nCMD == CM_K7_Req_NpcAIRange::_CMD)
        Guard([&] { host.Input(my.missionpcinfo, msg); });
    else
        evt.PacketLog(true, Make<_PacketBox>(msg));
    if (OlderWire::OnSent) OlderWire::OnSent(msg);
}

// Goes straight to the game: no handler of PacketReceiver runs, so none brings the player's state
// up to date.
void Request::SendToLogic(Ptr<BasePacket> msg) { evt.OnRecvUnhandledMsg(Make<_PacketBox>(msg)); }

void Request::OnTimer() {
    // Stands before the login check, so the web is served without a login too.
    web.Drain();
    if (!my.bIsLogin) return;
    Guard([&] { host.OnTimer(); });
    if (m_bSaveWaits && m_saveTimer.isExpire()) SaveDataWrite();
    Guard([&] {
        my.CheckRecommendAutoEquipWait();
        OnTimer_AutoPotion();
        data.hotTimeReward.OnTimer_CheckReward();
        my.CheckMembershipReward();
    });
    if (!IsOnline()) return;
    if (blocker.Set("ReqVDLSync", 10'000)) ReqVDLSync();
    OnTimer_Season();
    ReqVDLGetPilotIdx();
    MoveFormerAccounts();
    GetEventList();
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
    // 120 hits leave as 50, 50 and 20; an empty list sends nothing.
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

// -- The web

void Request::ReqVDLSync() {
    web.Get("sync", {}, [this](const WebReply& reply) {
        if (!reply.isSuccess()) return;
        if (auto nTime = NumberIn(reply.res, "time"); nTime > 0 && nTime < Clock::kYear9999) {
            // Older servers only tell what the clock on their wall shows. Then ours has to be right.
            auto nNow = reply.res.Find("zone") ? nTime : Clock::Utc().seconds;
            // With a zone both values are taken as sent. Without one, a wall clock at 46800 while
            // UTC is 36000 gives 36000 as the time and 10800, three hours, as the zone. A missing
            // or zero time doesn't get here, and the clock is left alone.
            K7DAzi::Util::SetServerTime(nNow, NumberIn(reply.res, "zone", nTime - nNow));
        }
        if (auto* bosses = reply.res.Find("worldboss")) SetWorldBosses(*bosses);

        // News are told once.
        auto& scrollz = ListIn(reply.res, "scrnoti");
        auto nLimitVersion = NumberIn(reply.res, "limitver");
        auto szMaintenance = TextIn(reply.res, "mtsch");
        auto szNews = record::ToJson(record::Nodes{scrollz, nLimitVersion, szMaintenance});
        // Stores the new text and compares it with the former one. A change in any of the three
        // tells all of them again; if nothing changed the callback ends here, so steps for every
        // sync belong above.
        if (std::exchange(m_szNews, szNews) == szNews) return;
        List<Text> noticez;
        for (auto& notice : scrollz) noticez.push_back(notice.as<std::string>() ? *notice.as<std::string>() : "");
        SendLocalScrollNotice(noticez);
        // A limit of 12 is announced to version 11 but not to 12; a missing one counts as 0.
        if (nLimitVersion > m_nVersion) SendLocalSimpleNoti(SIMPLENOTI::LIMITVERSION);
        if (!szMaintenance.empty()) SendLocalSimpleNoti(SIMPLENOTI::MAINTENANCE, szMaintenance);
    });
}

void Request::ReqExceptionSave(const Text& szTheLog) {
    std::string_view all = szTheLog, rest = all;
    // Counts characters, not bytes, so the cut doesn't fall inside one: of 1500 the first 1000 go
    // out, and a shorter log goes whole.
    for (int i = 0; i < 1000 && !rest.empty(); ++i) TakeChar(rest);
    ReqLogSave(std::string(all.substr(0, all.size() - rest.size())));
}

void Request::ReqLogSave(const Text& szTheLog) {
    if (!settings.bSendLogs || settings.logAddress.empty()) return;
    std::string ascii; // the digest is of the plain Latin form
    for (std::string_view rest = szTheLog; !rest.empty();) {
        auto c = TakeChar(rest);
        // A character outside ASCII becomes one question mark, however many bytes it had: "né"
        // gives "n?".
        ascii += c < 0x80 ? static_cast<char>(c) : '?';
    }
    auto hash = cipher::Hex(cipher::Md5(ascii));
    std::ranges::transform(hash, hash.begin(), [](char c) { return c >= 'a' ? static_cast<char>(c - 'a' + 'A') : c; });
    // The message goes out unchanged, so whoever compares the digest must put in the question
    // marks first.
    web.Report(std::string(settings.logAddress), {{"pilotidx", nHeroNumber()},
                                                  {"nickname", std::string(my.pcinfo->szNickName)},
                                                  {"hash", hash},
                                                  {"message", std::string(szTheLog)}});
}
}
