// What a fight sounds like beside its music, mixed as the speakers would.
#include "app/sound_mgr.h"
#include "fighter.h"
#include "sound.h"
#include <cmath>

namespace {

const std::filesystem::path kMade = CONTENT "/../sounds";

class Din : public Fighter {
protected:
    void SetUp() override {}
    struct Played {
        std::string szName;
        double fAt;
        float fVolume;
    };
    std::vector<Played> played;

    void Listen(double seconds) {
        const double fBegin = Clock::GameTime();
        WaitUntil([&] {
            auto& effects = SoundMgr::Instance()->soundEffectList;
            for (auto& effect : effects)
                played.push_back({effect.source.clip->name, Clock::GameTime() - fBegin, effect.source.volume});
            effects.clear();
            return false;
        }, seconds);
    }
};

TEST_F(Din, OfManyUnitsLeavesTheMusicInFront) {
    Begin(), Grow(40), Strengthen(), Enter();
    size_t nMost = 0;
    for (int i = 0; i < 60; ++i) {
        Listen(1);
        nMost = std::max(nMost, Monsters().size());
    }
    std::map<std::string, std::vector<float>> volumes;
    for (auto& p : played) volumes[p.szName].push_back(p.fVolume);
    std::printf("most %zu\n", nMost);
    for (auto& [name, v] : volumes) {
        std::ranges::sort(v);
        const double clip = Loudest(ReadOgg(kMade / "effects" / (name + ".ogg")));
        std::printf("%s %zu times, %.3f..%.3f: %.1f LUFS\n", name.c_str(), v.size(), v[0], v.back(), clip + 20 * std::log10(v[v.size() / 2]));
    }
}

}
