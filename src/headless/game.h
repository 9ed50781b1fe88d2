// The whole game in one process and without a window: the rules, their clock, the save, the units' fight and a player
// who taps. A frame is a tenth of a second, however fast they follow each other. One at a time.
#pragma once
#include "core/clock.h"
#include "fight.h"
#include "player.h"
#include "service/linker.h"
#include <filesystem>

namespace headless {

struct Settings {
    std::string szName;                        // of the hero; empty: any
    std::optional<VDL_CHARACTER_CLASS> nClass; // none: any
    uint64_t nSeed = 1;                        // of all chance
    std::filesystem::path save;                // its file; empty: nothing is kept
    int32_t saveSeconds = 10;                  // between two saves, on the game's own clock
};

// How the hero stands when a stage was passed.
RECORD(Report) {
    int32_t FIELD(stage);
    int64_t FIELD(time); // seconds of play since the run began
    int32_t FIELD(level);
    int64_t FIELDS(power, exp, ghem);
    int32_t FIELDS(items, deaths); // what is in the pack; defeats since the report before
};

class Game : public Link::IEventHandler {
public:
    explicit Game(const Settings&); // goes on with a hero of the save, or makes one; throws if it can't
    void Frame();
    std::function<void(const Report&)> OnStage;

    bool Save() { return service->req.SaveDataWrite(); }
    int64_t nPlayedSec() const { return m_nTime / 1000; }
    Link::Linker& Service() { return *service; }
    Link::UserData& my() { return *service->data._mydata; }

    void OnRecvUnhandledMsg(const Ptr<_PacketBox>&) override;
    void OnLocalSave(const Text& szLoginKey, const Bytes&) override;
    void OnException(const std::exception&) override;

private:
    void SignIn(const Settings&);
    void StartBattle();
    Report MakeReport(int32_t nTheStage);

    ManualClock clock;
    const std::filesystem::path m_save; // empty: none
    std::optional<Link::Linker> service;
    std::optional<Fight> fight;
    std::optional<Player> player;
    int64_t m_nTime = 0; // of play, in milliseconds
    int32_t m_nPassed = 0, m_nDeaths = 0;
    bool m_bIsNextStage = false, m_bWasDead = false;
};
}
