// The battle host: a battle server inside the program. The service hands it the player's requests; it runs them on a
// room and answers through the callbacks, before the request returns. The same service calls OnTimer each frame.
#pragma once
#include "core/bytes.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "mission_mgr.h"
#include "state/locator.h"
#include <unordered_map>

namespace InfozLib {
struct ItemInfo;
}

namespace _MissionLib {

struct NpcKill {
    Ptr<_MissionRoomInfo> room;
    int64_t nPilotIdx;
    WaveStep waveInfo;
    int32_t nObjectIdx, nKillCnt, nRewardGhem, nRewardExp;
};

class Linker final : public Link::BattleHost {
public:
    Linker();
    Linker(const Linker&) = delete;
    ~Linker() override;

    // What the service hears of. Without a callback nothing happens.
    std::function<void(const Pilot& receiver, const Ptr<BasePacket>&)> m_fnOutputPacket; // an answer
    std::function<void(std::string_view)> m_fnOnLog;
    std::function<void(const NpcKill&)> NpcKillHandler;
    std::function<void(const Ptr<_MissionRoomInfo>&, int32_t nBattleStage)> m_fnOnBattleStageChange;
    std::function<void(const Ptr<_BattleEndSync>&)> m_fnOnMissionEnd;
    Event<const Ptr<_MissionRoomInfo>&, int64_t /*nPilotIdx*/, const InfozLib::ItemInfo&, int32_t /*nCnt*/>
        DropItemHandler;
    Event<const Ptr<_MissionRoomInfo>&, int32_t /*nDungeonIdx*/, const Ptr<_VDL_DungeonCurrentRecord>&>
        VDLDungeonResultHandler, VDLBossDungeonResultHandler;
    // Hears of an exception that nobody catches, on any thread, just before the program ends of it.
    void SetExceptionHandler(std::function<void(const std::exception&)>);

    // Ways out that a server's rooms took, and ours don't.
    std::function<void(const Pilot& receiver, const Ptr<BasePacket>&)> m_fnOutput;
    std::function<void(const Pilot& receiver, int32_t nCMD, const Bytes&)> m_fnOutputBinary;
    std::function<void(int32_t nExp)> m_fnOnAddExp;
    void OutputMsg(const Pilot& receiver, const Ptr<BasePacket>&) const;
    void OutputBinary(const Pilot& receiver, int32_t nTheCMD, const Bytes&) const;
    void OnAddExp(int32_t nTheExp) const;

    void Input(const Pilot& sender, const Ptr<BasePacket>&);
    using Handler = std::function<void(const Pilot& sender, const BasePacket&)>;
    void SetHandler(int32_t nTheCMD, Handler handler) { m_msgmap[nTheCMD] = std::move(handler); }
    bool Handles(int32_t nTheCMD) const { return m_msgmap.contains(nTheCMD); }
    void OnTimer();

    // Installs a room for play without a server; all others go. The record stays the caller's, too.
    std::shared_ptr<MissionRoom> AddMissionRoom(const Ptr<_MissionRoomInfo>&, bool bIsLocalPlay);
    std::shared_ptr<MissionRoom> GetMissionRoom() const { return missionMgr.GetMissionRoom(m_strRoomID); } // or null
    MissionMgr missionMgr{*this};
    Text m_strRoomID; // the current room: the last one in which the player was ready

    // Questions about the current room
    bool CanStartRun() const; // see the room's
    bool IsVDLPVPBattle() const override;
    VDL_BATTLE_MODE GetVDLCurrentBattleMode() const override;
    int32_t GetVDLCurrentDungeonIdx() const override;
    int32_t GetRemainMissionTimerSec() const override;
    Ptr<_VDL_DungeonCurrentRecord> GetCurrentDungeonRecord() const override;
    void OnLevelUp(int64_t nThePilotIdx) override;
    bool GetBossDungeonBossRemainHP(int32_t& nOutNowHP, int32_t& nOutMaxHP) const; // false: there is no such boss

    template <class... A> void OutputLog(std::string_view pattern, const A&... args) const {
        if (m_fnOnLog) m_fnOnLog(Format(pattern, args...));
    }

private:
    std::unordered_map<int32_t, Handler> m_msgmap;
    int64_t m_lBeforeTimerTick = 0;
    std::function<void(const std::exception&)> m_fnOnExceptionHandler;
};

// A new message with a result code.
template <class M> Ptr<M> Answer(ERRCODE nErrCode = ERRCODE::SUCCESS) {
    auto msg = Make<M>();
    msg->nErrCode = nErrCode;
    return msg;
}

// Any one of a list that is not empty.
const auto& DrawOne(const auto& list) {
    return list[static_cast<size_t>(Dice::Battle().Roll(0, static_cast<int32_t>(list.size()) - 1))];
}

// A callback that may be missing.
void Tell(const auto& callback, auto&&... args) {
    if (callback) callback(args...);
}
}
