/*
 * Joins the battle host, the player's data and the requests into one service. The constructor
 * hangs handlers on the host: its packets go to the receiver like any other answer, its kills,
 * drops and stage changes go into the player's data, and its results become requests. It also sets
 * the globals through which other code reaches the service, and the destructor clears them again.
 * As those globals are shared, only one Linker can be in use at a time.
 */
#include "linker.h"
#include "core/codes.h"
#include "core/numbers.h"
#include "developer_words.h"
#include "older_missions.h"
#include "older_wire.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/hero_messages.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "web_home.h"

namespace Link {

// Applied to a kill's experience while a potion lasts, and cut to a whole number: 10 becomes 13.
static constexpr float kExpPotionBoost = 1.35f;

static void OnNpcKill(UserData& my, RequestBase& req, const _MissionLib::NpcKill& kill) {
    // Comes before the check of whose kill it was, so kills by others in the room count for quests
    // too. Experience and ghem are only for the player's own.
    CountQuestKills(my, kill.nObjectIdx, kill.nKillCnt);
    if (kill.nPilotIdx != my.nPilotIdx()) return;
    auto nExp = kill.nRewardExp;
    if (my.GetExpPotionRemainSec() > 0) nExp = Trunc(kExpPotionBoost * static_cast<float>(nExp));
    my.AddExpApplyBoost(nExp, true, true);
    // Mercenaries get the potion's extra but not what AddExpApplyBoost puts on top, since nExp
    // itself is not changed by that call.
    my.AddMercenaryExp(nExp);
    my.AddGhem(kill.nRewardGhem, true);
    if (!my.notiFlagData->bIsMercenarySlotBuy && !my.pcinfo->nMercenarySlotBuyCnt && !my.GetMercenarySlotFreeSec()) {
        my.notiFlagData->bIsMercenarySlotBuy = true; // the offer is made once
        req.SendLocalSimpleNoti(SIMPLENOTI::MERCENARYSLOT_BUY_POPUP);
    }
    req.SendLocalPilotRefresh();
    req.LocalSave(); // a crash costs no more than the time between two saves
}

static void ObeyDevelopers(_MissionLib::Linker& host, Request& req, UserData& my) {
    host.SetHandler(CM_K7_Req_Cheat_MissionEnd::_CMD, [&](auto&, const BasePacket& packet) {
        auto* msg = As<CM_K7_Req_Cheat_MissionEnd>(&packet);
        auto room = msg ? host.missionMgr.GetMissionRoom(msg->_id) : nullptr;
        if (!room) return host.OutputLog("[_MissionLib] OnRecvCM_K7_Req_Cheat_MissionEnd() GetMissionRoomInfo fail");
        // Only a mission still under way can be won, so a second request doesn't end it twice.
        if (room->IsDoing()) room->StartWave(MISSION_WAVEIDX::SUCCESS);
    });
    host.SetHandler(CM_K7_Req_Chat::_CMD, [&](auto&, const BasePacket& packet) {
        auto* msg = As<CM_K7_Req_Chat>(&packet);
        // The whole line must equal the word, so only words without numbers can be listed here.
        // The folder is left empty, so no files are written.
        for (auto* szWord : {"::nohit", "::missionhp1", "::missionwin", "::missionlose"})
            if (msg && msg->szChat == szWord) DeveloperWord{req, host, my, {}, {szWord}}.Do();
    });
}

// Members are built in the order of the class, not of this list: uiguide stands before recv there
// because recv takes a reference to it.
Linker::Linker(IEventHandler& theEvt, ServiceSettings settings)
    : evt(theEvt), home(StartHomeServer(settings, evt)), req(evt, boxlinker, data, settings),
      recv(evt, req, boxlinker, data, uiguide) {
    _::req = &req;
    _::boxlinker = &boxlinker;
    OlderWire::Receive = [this](auto& msg) { recv.OnRecv(Make<_PacketBox>(msg)); };

    boxlinker.m_fnOnLog = [this](std::string_view line) { evt.OnLog(line); };
    boxlinker.m_fnOutputPacket = [this](const _MissionLib::Pilot&, const Ptr<BasePacket>& msg) {
        recv.OnRecv(Make<_PacketBox>(msg));
    };
    boxlinker.NpcKillHandler = [this](const _MissionLib::NpcKill& kill) { OnNpcKill(*data._mydata, req, kill); };
    boxlinker.DropItemHandler.Add([this](auto&, int64_t nPilotIdx, const InfozLib::ItemInfo& item, int32_t nCnt) {
        // Drops for other pilots in the room are not the player's to keep.
        if (nPilotIdx != data._mydata->nPilotIdx()) return;
        data._mydata->AddItem(item.nIdx, 1, 1, nCnt, {}, !item.bIsCntCombine); // a dungeon's result counts its stacks
    });
    boxlinker.m_fnOnBattleStageChange = [this](auto&, int32_t nBattleStage) {
        data._mydata->OnBattleStageChange(nBattleStage);
    };
    boxlinker.VDLDungeonResultHandler.Add(
        [this](auto&, int32_t nDungeonIdx, auto& run) { req.ReqVDLUpdateDungeonResult(nDungeonIdx, *run); });
    boxlinker.VDLBossDungeonResultHandler.Add(
        [this](auto&, int32_t, auto& run) { req.ReqVDLUpdateDragonRaidResult(*run); });
    boxlinker.m_fnOnMissionEnd = [this](auto& end) { ReportMissionEnd(req, *data._mydata, end); };
    boxlinker.SetExceptionHandler([this](const std::exception& e) { evt.OnException(e); });
    if (settings.bDeveloper) ObeyDevelopers(boxlinker, req, *data._mydata);
}

// Nothing is sent while no place has changed, so it may be called often. Otherwise the change is
// dressed up as a server's refresh, with the time that the states count from.
void Linker::OnRVRViewTimer() {
    auto changed = data.rvrlistdata.OnTimer();
    if (changed.empty()) return;
    req.Answer<SM_K7_Msg_RVRNodeRefresh>(ERRCODE::SUCCESS, [&](auto& msg) {
        msg.listRVRNodeInfo = changed;
        msg.nBaseUpdateTime = data.rvrlistdata.nBaseUpdateTime;
    });
}

// The globals and the Receive callback refer to this object, so they must go before its members
// do.
Linker::~Linker() {
    _::req = nullptr;
    _::boxlinker = nullptr;
    OlderWire::Receive = {};
}
}
