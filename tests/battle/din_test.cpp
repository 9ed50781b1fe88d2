// What a fight sounds like beside its music, mixed as the speakers would.
#include "app/sound_mgr.h"
#include "fighter.h"
#include "sound.h"
#include <cmath>
#include <numbers>

namespace {

const std::filesystem::path kMade = CONTENT "/../sounds";

Sound Take(const std::string& szName, float fVolume) { // the first one; what is played most has several
    static std::map<std::string, Sound> all;
    Sound& take = all[szName];
    if (take.empty()) {
        take = ReadOgg(kMade / "effects" / (szName + ".ogg"));
        const double fLength = roles.GetSound(szName)->Length();
        take.resize(size_t(fLength * kRate) * 2);
    }
    Sound heard = take;
    Amplify(heard, 20 * std::log10(fVolume));
    return heard;
}

// In the octave around a pitch, for each 0.05 seconds, in dB.
std::vector<double> Strengths(const Sound& sound, double hertz) {
    const double turn = 2 * std::numbers::pi * hertz / kRate, a = std::sin(turn) / std::numbers::sqrt2 / 2;
    std::vector<double> found;
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0, sum = 0;
    constexpr size_t kStep = kRate / 20;
    for (size_t i = 0; i < sound.size() / 2; ++i) {
        const double x = sound[i * 2] + sound[i * 2 + 1];
        const double y = (a * (x - x2) + 2 * std::cos(turn) * y1 - (1 - a) * y2) / (1 + a);
        x2 = std::exchange(x1, x);
        y2 = std::exchange(y1, y);
        sum += y * y;
        if ((i + 1) % kStep == 0) found.push_back(10 * std::log10(std::exchange(sum, 0) / kStep + 1e-12));
    }
    return found;
}

class Din : public Fighter {
protected:
    void SetUp() override { Begin(), Grow(40), Strengthen(), Enter(); }

    struct Played {
        std::string szName;
        double fAt;
        float fVolume;
    };
    std::vector<Played> played;
    size_t nUnits = 0; // at most

    void Listen(double fSeconds) {
        constexpr double kApart = 0.05; // as the speakers keep equal ones
        const double fBegin = Clock::GameTime();
        std::map<std::string, double> last;
        auto listen = [&] {
            const double fNow = Clock::GameTime() - fBegin;
            for (auto& effect : std::exchange(SoundMgr::Instance()->soundEffectList, {})) {
                const std::string szName = effect.source.clip->name;
                if (last.contains(szName) && fNow - last[szName] < kApart) continue;
                last[szName] = fNow;
                played.push_back({szName, fNow, effect.source.volume});
            }
            nUnits = std::max(nUnits, Monsters().size() + 4); // with the hero and his mercenaries
            return false;
        };
        WaitUntil(listen, fSeconds);
    }
};

TEST_F(Din, EachSoundOfAFightIsHeardAndNoneDrownsTheMusic) {
    constexpr int kSeconds = 60;
    Listen(kSeconds);
    std::printf("units %zu\n", nUnits);

    Sound music = ReadOgg(kMade / "music/VDL_NormalStage_0.ogg");
    Amplify(music, 20 * std::log10(SoundMgr::Instance()->BackGroundMusicVolume));
    const double fMusic = Loudness(music);
    constexpr double kOctaves[] = {125, 250, 500, 1000, 2000, 4000, 8000};
    std::map<double, double> half; // the music is softer half of the time
    for (double fPitch : kOctaves) {
        auto all = Strengths(music, fPitch);
        std::ranges::nth_element(all, all.begin() + ptrdiff_t(all.size() / 2));
        half[fPitch] = all[all.size() / 2];
    }

    std::map<std::string, float> softest;
    Sound din(size_t(kSeconds + 5) * kRate * 2);
    for (auto& [szName, fAt, fVolume] : played) {
        const Sound take = Take(szName, fVolume);
        const size_t nAt = size_t(fAt * kRate) * 2;
        for (size_t i = 0; i < take.size() && nAt + i < din.size(); ++i) din[nAt + i] += take[i];
        auto& fSoftest = softest.try_emplace(szName, fVolume).first->second;
        fSoftest = std::min(fSoftest, fVolume);
    }
    for (auto& [szName, fVolume] : softest) {
        const Sound take = Take(szName, fVolume);
        double fOver = -100;
        for (double fPitch : kOctaves)
            fOver = std::max(fOver, std::ranges::max(Strengths(take, fPitch)) - half[fPitch]);
        std::printf("%s %.1f over, %.1f beside\n", szName.c_str(), fOver, Loudest(take) - fMusic);
        EXPECT_GT(fOver, 0) << szName << " can't be heard";
    }
    std::printf("all %.1f, peak %.1f\n", Loudest(din) - fMusic, Measure(din).peak);
    EXPECT_LE(Loudest(din), fMusic + 3);
    for (size_t i = 0; i < din.size(); ++i) din[i] += music[i % music.size()];
    EXPECT_LT(Measure(din).peak, 0) << "it cracks";
}

}
