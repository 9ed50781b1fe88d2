// The whole game without a window: the real tables, a clock that moves when told, seeded dice, and a game that keeps what
// it hears and its save.
#pragma once
#include "core/codes.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "records/battle_room_messages.h"
#include "service/linker.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/packer_mgr.h"
#include <gmock/gmock.h>

using namespace Link;
using namespace InfozLib;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using Pos = ITEM_EQUIPPOS;

namespace _Preset {
// googletest finds this by argument-dependent lookup, so it must stand in the namespace of
// ERRCODE; a failed comparison then shows the name of the code instead of a bare number.
inline void PrintTo(ERRCODE nErrCode, std::ostream* out) { *out << EnumName(nErrCode); }
}

struct Handler : IEventHandler {
    void OnRecvUnhandledMsg(const Ptr<_PacketBox>& box) override { messages.push_back(box->packet); }
    void PacketLog(bool bIsSend, const Ptr<_PacketBox>& box) override {
        if (bIsSend) sent.push_back(box->packet);
    }
    // A full disk throws before anything is stored, so save and nSaves still tell of the last
    // write that succeeded.
    void OnLocalSave(const Text&, const Bytes& image) override {
        if (bIsDiskFull) throw std::runtime_error("the disk is full");
        save = image;
        ++nSaves;
    }
    void OnSaveFailed() override { ++nFailuresTold; }
    void OnSaveRefused(const Text&, const Bytes& image) override { refused = image; }
    void OnError(int32_t, const std::string&) override { ++nErrors; }
    void OnException(const std::exception& e) override { exceptions.push_back(e.what()); }

    // The whole list is walked so that the latest match wins. The result is null if there is none,
    // and it points into a packet that messages owns, so don't keep it past a clear().
    template <class M> const M* Last() const {
        const M* last = nullptr;
        for (auto& msg : messages)
            if (auto* m = As<M>(msg.get())) last = m;
        return last;
    }
    // Nothing saved yet means no file at all, not an empty one; so it is at the first sign-in.
    std::optional<Bytes> File() const { return save.empty() ? std::nullopt : std::optional(save); }
    std::vector<int32_t> Commands() const {
        std::vector<int32_t> commands;
        for (auto& msg : messages) commands.push_back(msg->CMD());
        return commands;
    }
    std::vector<Ptr<BasePacket>> messages, sent; // sent: to a server that there is not
    Bytes save, refused;
    int nSaves = 0, nErrors = 0, nFailuresTold = 0;
    bool bIsDiskFull = false;
    std::vector<std::string> exceptions;
};

class Game : public testing::Test {
protected:
    // The dice are seeded before the service exists, so whatever is rolled at sign-in is the same
    // for each test.
    Game() {
        Dice::SeedAll(1);
        SignIn();
    }
    // The service goes while the handler and the settings it was given are still alive.
    ~Game() override { service.reset(); }

    // The tables are read once: every test finds them as they are, and changes nothing in them.
    static void SetUpTestSuite() {
        if (Sheet<ItemInfo>().empty()) LoadTables(PackerMgr(CONTENT));
    }

    // As if the game were started again.
    ERRCODE SignIn(const char* szLoginKey = "u1") {
        service.reset();
        // The handler outlives the service, so the save it holds is what the new one gets to load;
        // its messages and counters carry over too.
        service.emplace(handler, settings);
        Ptr<_VDL_SaveFileData> heroes;
        auto result = req().ReqVDLSaveDataLoad("002", "QORV", szLoginKey, handler.File(), heroes);
        slots = heroes->saveSlotz;
        return result;
    }
    ERRCODE MakeHero(const char* szNickName = "Anna", int32_t nClass = 0) {
        return req().ReqVDLMakeCharacter(szNickName, nClass);
    }
    void Play(double fSeconds) {
        // Half a second a tick, and a part of a tick counts as a whole one: 2 gives four ticks,
        // 0.7 gives two. Time moved by clock.Advance alone runs no timer.
        for (; fSeconds > 0; fSeconds -= 0.5) {
            clock.Advance(0.5);
            service->OnTimer();
        }
    }
    // Into the battle, and striking at whoever comes.
    void StartBattle() {
        req().Send<CM_K7_Req_MissionStart>([](auto& msg) {
            msg.szClassifiedMissionIdx = "Mission-01-00-00-0001";
            msg.bIsSoloPlay = true;
        });
        // Joining and readiness name the mission by its id, so it is read after the start has gone
        // out, not before.
        req().Send<CM_K7_Req_MissionJoin>([&](auto& msg) { msg._id = my().lastest_mission_id; });
        req().Send<CM_K7_Req_MissionReady>([&](auto& msg) { msg._id = my().lastest_mission_id; });
    }
    void Fight(double fSeconds) {
        for (; fSeconds > 0; fSeconds -= 0.5) {
            // Targets are sought in all the respawn messages still in the list, at most three
            // living ones a swing. A test that clears messages in mid-battle loses the monsters
            // that came before.
            List<Ptr<_HitInfo>> hits;
            for (auto& msg : handler.messages)
                if (auto* came = As<SM_K7_Msg_MissionRespawn>(msg.get()))
                    for (auto& monster : came->NPCInfoz)
                        if (monster->IsAlive() && hits.size() < 3) {
                            auto hit = Make<_HitInfo>();
                            hit->fromKey = Make<_MissionObjKey>(*my().missionpcinfo);
                            hit->toKey = monster;
                            hit->nWeaponEquipPos = Pos::WEAPON01;
                            hits.push_back(hit);
                        }
            req().ReqHit(my().lastest_mission_id, hits);
            Play(0.5);
        }
    }
    Request& req() { return service->req; }
    UserData& my() { return *service->data._mydata; }
    int32_t Cnt(ITEMIDX item) { return my().GetItemCnt(Int(item)); }
    void Give(ITEMIDX item, int32_t nCnt) { my().AddItem(Int(item), 1, 1, nCnt, {}, false); }

    // The division cuts 1'700'000'000 down to its UTC midnight, 1'699'920'000; three hours more
    // and the offset of nine make twelve.
    ManualClock clock{1'700'000'000 / 86400 * 86400 + 3 * 3600, 9}; // noon, far in the east
    ServiceSettings settings;
    Handler handler;
    std::optional<Linker> service;
    List<Ptr<_VDL_SaveData>> slots;
};
