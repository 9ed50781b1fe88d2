#include "linker.h"
#include "core/codes.h"
#include "core/numbers.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"
#include "tables/items.h"
#include "web_home.h"

namespace Link {

static constexpr float kExpPotionBoost = 1.35f;

static void OnNpcKill(UserData& my, RequestBase& req, const _MissionLib::NpcKill& kill) {
    if (kill.nPilotIdx != my.nPilotIdx()) return;
    auto nExp = kill.nRewardExp;
    if (my.GetExpPotionRemainSec() > 0) nExp = Trunc(kExpPotionBoost * static_cast<float>(nExp));
    my.AddExpApplyBoost(nExp, true, true);
    my.AddMercenaryExp(nExp);
    my.AddGhem(kill.nRewardGhem, true);
    if (!my.notiFlagData->bIsMercenarySlotBuy && !my.pcinfo->nMercenarySlotBuyCnt && !my.GetMercenarySlotFreeSec()) {
        my.notiFlagData->bIsMercenarySlotBuy = true; // the offer is made once
        req.SendLocalSimpleNoti(SIMPLENOTI::MERCENARYSLOT_BUY_POPUP);
    }
    req.SendLocalPilotRefresh();
    req.LocalSave(); // a crash costs no more than the time between two saves
}

// The game plays without it, too, so nobody needs to hear more than the log.
static std::unique_ptr<GameServer> StartHome(IEventHandler& evt, ServiceSettings& settings) try {
    return StartHomeServer(settings);
} catch (const std::exception& e) {
    evt.OnLog(e.what());
    return nullptr;
}

Linker::Linker(IEventHandler& theEvt, ServiceSettings settings)
    : evt(theEvt), home(StartHome(evt, settings)), req(evt, boxlinker, data, settings),
      recv(evt, req, boxlinker, data) {
    _::req = &req;
    _::boxlinker = &boxlinker;

    boxlinker.m_fnOnLog = [this](std::string_view line) { evt.OnLog(line); };
    boxlinker.m_fnOutputPacket = [this](const _MissionLib::Pilot&, const Ptr<BasePacket>& msg) {
        recv.OnRecv(Make<_PacketBox>(msg));
    };
    boxlinker.NpcKillHandler = [this](const _MissionLib::NpcKill& kill) { OnNpcKill(*data._mydata, req, kill); };
    boxlinker.DropItemHandler = [this](auto&, int64_t nPilotIdx, const InfozLib::ItemInfo& item, int32_t nCnt) {
        if (nPilotIdx == data._mydata->nPilotIdx()) data._mydata->AddItem(item.nIdx, 1, 1, nCnt);
    };
    boxlinker.m_fnOnBattleStageChange = [this](auto&, int32_t nBattleStage) {
        data._mydata->OnBattleStageChange(nBattleStage);
    };
    boxlinker.VDLDungeonResultHandler = [this](auto&, int32_t nDungeonIdx, auto& run) {
        req.ReqVDLUpdateDungeonResult(nDungeonIdx, *run);
    };
    boxlinker.VDLBossDungeonResultHandler = [this](auto&, int32_t, auto& run) {
        req.ReqVDLUpdateDragonRaidResult(*run);
    };
    if (settings.bDeveloper)
        boxlinker.SetHandler(CM_K7_Req_Cheat_MissionEnd::_CMD, [this](auto&, const BasePacket& packet) {
            auto* msg = As<CM_K7_Req_Cheat_MissionEnd>(&packet);
            auto room = msg ? boxlinker.missionMgr.GetMissionRoom(msg->_id) : nullptr;
            if (room && room->IsDoing()) room->StartWave(MISSION_WAVEIDX::SUCCESS);
        });
}

Linker::~Linker() {
    _::req = nullptr;
    _::boxlinker = nullptr;
}
}
