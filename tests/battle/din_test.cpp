// What a fight sounds like beside its music, mixed as the speakers would.
#include "app/roles.h"
#include "app/sound_mgr.h"
#include "fighter.h"
#include "sound.h"
#include <cmath>
#include <numbers>

namespace {

const std::filesystem::path kMade = CONTENT "/../sounds";

// Files are read once and kept at full volume; each call changes a copy. The logarithm turns a
// volume into decibels: 0.5 becomes about -6.
Sound Take(const std::string& szName, float fVolume) { // the first one; what is played most has several
    static std::map<std::string, Sound> all;
    Sound& take = all[szName];
    if (take.empty()) {
        take = ReadOgg(kMade / "effects" / (szName + ".ogg"));
        const double fLength = roles.GetSound(szName)->Length();
        // Cuts or pads the take to the length the game gives it. Doubling comes after rounding, so
        // that left and right stay paired.
        take.resize(size_t(fLength * kRate) * 2);
    }
    Sound heard = take;
    Amplify(heard, 20 * std::log10(fVolume));
    return heard;
}

// A band-pass filter of second order whose gain is 1 at the pitch itself; the root of 2 as its
// quality makes it about an octave wide.
std::vector<double> Around(double fPitch, std::vector<double> samples) { // what sounds there
    const double turn = 2 * std::numbers::pi * fPitch / kRate, a = std::sin(turn) / std::numbers::sqrt2 / 2;
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
    for (double& s : samples) {
        const double y = (a * (s - x2) + 2 * std::cos(turn) * y1 - (1 - a) * y2) / (1 + a);
        // The filter needs its last two inputs and outputs. They move on after y is computed, and
        // s is saved before it is overwritten.
        x2 = std::exchange(x1, s);
        y2 = std::exchange(y1, y);
        s = y;
    }
    return samples;
}

// In the octave around a pitch, for each 0.05 seconds, in dB.
std::vector<double> Strengths(const Sound& sound, double fPitch) {
    constexpr size_t kStep = kRate / 20;
    // Whole steps with one more at the end, so the sums below stay inside: 2.5 steps become 3, and
    // 2 become 3 with a silent one.
    std::vector<double> samples(sound.size() / 2 / kStep * kStep + kStep);
    for (size_t i = 0; i < sound.size(); ++i) samples[i / 2] += sound[i];
    // Twice through the filter, for steeper slopes towards the neighbouring octaves.
    samples = Around(fPitch, Around(fPitch, std::move(samples)));
    std::vector<double> found;
    for (size_t i = 0; i < samples.size(); i += kStep) {
        // Keeps the logarithm finite in silence, which comes out as -90 dB.
        double sum = 1e-9;
        for (size_t j = 0; j < kStep; ++j) sum += samples[i + j] * samples[i + j];
        found.push_back(10 * std::log10(sum));
    }
    return found;
}

class Din : public Fighter {
protected:
    void SetUp() override {
        Begin();
        Grow(30); // where many monsters come at once
        Strengthen();
        Enter();
    }

    struct Played {
        std::string szName;
        double fAt;
        float fVolume;
    };
    std::vector<Played> played;
    size_t nUnits = 0; // at most

    // Takes the effects out of the manager's list each time, so that none is counted twice. The
    // condition stays false, so the whole time is played.
    void Listen(double fSeconds) {
        constexpr double kApart = 0.05; // as the speakers keep equal ones
        const double fBegin = Clock::GameTime();
        std::map<std::string, double> last;
        auto listen = [&] {
            const double fNow = Clock::GameTime() - fBegin;
            for (auto& effect : std::exchange(SoundMgr::Instance()->soundEffectList, {})) {
                const std::string szName = effect.source.clip->name;
                // Compared with the last one kept, not the last one dropped: of equal sounds at 0,
                // 0.03 and 0.06 seconds, the first and the third remain.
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
    constexpr int kSeconds = 60, kFights = 2; // heard at once: about 20 units
    Listen(kSeconds * kFights);
    // Two fights are laid over each other, so 8 units at once suffice: four monsters besides the
    // hero's side.
    EXPECT_GE(nUnits * kFights, 16u);

    Sound music = ReadOgg(kMade / "music/VDL_NormalStage_0.ogg");
    Amplify(music, 20 * std::log10(SoundMgr::Instance()->BackGroundMusicVolume));
    const double fMusic = Loudness(music);
    constexpr double kOctaves[] = {125, 250, 500, 1000, 2000, 4000, 8000};
    std::map<double, double> half; // the music is softer half of the time
    for (double fPitch : kOctaves) {
        auto all = Strengths(music, fPitch);
        // Sorts just far enough to put the median in the middle.
        std::ranges::nth_element(all, all.begin() + ptrdiff_t(all.size() / 2));
        half[fPitch] = all[all.size() / 2];
    }

    std::map<std::string, float> softest;
    // Five seconds more than a fight, for sounds that begin near its end.
    Sound din(size_t(kSeconds + 5) * kRate * 2);
    for (auto& [szName, fAt, fVolume] : played) {
        const Sound take = Take(szName, fVolume);
        // Lays the second fight over the first: what began at 75 seconds is mixed in at 15.
        const size_t nAt = size_t(std::fmod(fAt, kSeconds) * kRate) * 2;
        for (size_t i = 0; i < take.size() && nAt + i < din.size(); ++i) din[nAt + i] += take[i];
        auto& fSoftest = softest.try_emplace(szName, fVolume).first->second;
        fSoftest = std::min(fSoftest, fVolume);
    }
    for (auto& [szName, fVolume] : softest) {
        const Sound take = Take(szName, fVolume);
        // One octave is enough to be heard: there the loudest moment must rise above the music's
        // median. Each sound is tried at the softest volume it was played with.
        double fOver = -100;
        for (double fPitch : kOctaves)
            fOver = std::max(fOver, std::ranges::max(Strengths(take, fPitch)) - half[fPitch]);
        EXPECT_GT(fOver, 0) << szName << " can't be heard";
    }
    EXPECT_LE(Loudest(din), fMusic + 3);
    // The music starts again when it is shorter than the fight.
    for (size_t i = 0; i < din.size(); ++i) din[i] += music[i % music.size()];
    EXPECT_LT(Measure(din).peak, 0) << "it cracks";
}

}
