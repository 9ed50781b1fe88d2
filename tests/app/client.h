// The client without a window: settings in memory, a clock that moves when told, the real tables and service, and a
// trace instead of the rooms above.
#pragma once
#include "app/k7dazi_mgr.h"
#include "app/neighbours.h"
#include "app/roles.h"
#include "app/spawn_pool_mgr.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "engine/platform/input.h"
#include "engine/platform/settings.h"
#include "engine/scene/app.h"
#include "tables/packer_mgr.h"
#include <gmock/gmock.h>
#include <unistd.h>

using namespace KVR7;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Client : testing::Test {
    ManualClock clock{1'700'000'000};
    engine::Settings settings;
    engine::Input input;
    engine::Speakers speakers;
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / Format("client.{0}", getpid());
    std::optional<PackerMgr> packs;
    std::optional<engine::App> app;

    Client() {
        neighbours = {};
        roles = {};
        MakeWorld();
    }
    void MakeWorld() {
        app.emplace();
        app->world.Provide(settings);
        app->world.Provide(input);
        app->world.Provide(speakers);
        app->At(Phase::Input, [this](double) { input.NextFrame(); });
    }
    ~Client() override {
        app.reset();
        neighbours = {};
        roles = {};
        std::filesystem::remove_all(folder);
    }
    void ProvidePacks() { app->world.Provide(packs.emplace(CONTENT, folder)); }
    void Step(double seconds = 0.02, int frames = 1) {
        for (; frames; --frames) {
            clock.Advance(seconds);
            app->Step(seconds);
        }
    }
    // As after the start, but with nothing else of it.
    void MakeBridge() {
        ProvidePacks();
        SpawnPoolMgr::CreateInstance();
        K7DAziMgr::Load();
        for (int i = 0; i < 5 && !K7DAziMgr::IsLoaded(); ++i) Step();
        ASSERT_TRUE(K7DAziMgr::IsLoaded());
        Step(); // its first messages
    }
};

// Hears the bus.
struct Recorder {
    std::vector<Ptr<BasePacket>> heard; // null for the refresh tick
    Recorder() { Bus().Add(Delegate()); }
    ~Recorder() { Bus().Remove(Delegate()); }
    void DoMsg(const BasePacket* p) { heard.emplace_back(const_cast<BasePacket*>(p)); }
    template <class M> const M* Last() const {
        const M* last = nullptr;
        for (auto& msg : heard)
            if (auto* m = As<M>(msg.get())) last = m;
        return last;
    }

private:
    DoMsg_Delegate Delegate() { return DoMsg_Delegate::Of<&Recorder::DoMsg>(*this); }
};
