// All that the game plays, measured: nobody has to hear a piece to know that it is as loud as its neighbours.
#include "effects.h"
#include "music.h"
#include <cmath>
#include <fstream>
#include <future>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <unistd.h>

using namespace testing;

static const std::filesystem::path kMade = CONTENT "/../sounds";

TEST(Heard, MusicIsLongAndEvenAndEndsWhereItBegins) {
    std::vector<std::future<void>> all;
    for (auto& entry : std::filesystem::directory_iterator(kMade / "music"))
        all.push_back(std::async(std::launch::async, [file = entry.path()] {
            const Sound sound = ReadOgg(file);
            const Measures measures = Measure(sound);
            const std::string about = file.stem().string();
            EXPECT_GE(measures.seconds, 60) << about;
            EXPECT_NEAR(measures.loudness, -18, 0.3) << about;
            EXPECT_LE(measures.peak, -1) << about;
            EXPECT_LE(measures.lost, 3) << about;
            // From the last sample to the first it is no farther than between others nearby. Packing moves each a little.
            constexpr float kPacked = 0.01f;
            for (size_t side = 0; side < 2; ++side) {
                // The two sides alternate, so the next sample of the same side is two further on.
                // The remainder leads from the end back to the start: with 8 samples, 6 is
                // followed by 0.
                auto step = [&](size_t i) { return std::abs(sound[(i + 2) % sound.size()] - sound[i % sound.size()]); };
                const size_t nLast = sound.size() - 2 + side;
                float farthest = 0;
                // Looks at the steps just before and just after the seam, but leaves out the seam
                // itself.
                for (size_t i = 2; i < kRate / 5; i += 2)
                    farthest = std::max({farthest, step(nLast - i), step(nLast + i)});
                EXPECT_LE(step(nLast), farthest + kPacked) << about << " clicks";
            }
        }));
    // An empty folder would otherwise pass without a single measurement.
    EXPECT_FALSE(all.empty());
    EXPECT_LT(std::filesystem::file_size(CONTENT "/res/music.gab")
                  + std::filesystem::file_size(CONTENT "/res/effects.gab"),
              12'000'000);
}

TEST(Heard, EachTakeOfAShortSoundHasItsLevel) {
    std::ifstream file(TEST_DATA "/../../assets/sounds/effects.json");
    // The last argument lets the file have comments; the one before makes broken JSON throw.
    const auto effects = nlohmann::ordered_json::parse(file, nullptr, true, true);
    for (auto& [names, effect] : effects.items()) {
        // A key may hold several names with spaces between them; the file is called after the
        // first. Without a space, find gives npos and substr takes the whole key.
        const Sound sound = ReadOgg(kMade / "effects" / (names.substr(0, names.find(' ')) + ".ogg"));
        // Takes follow each other in one file and are equally long: of 600 samples in three takes,
        // the second has 200 to 399.
        const size_t nTakes = effect.contains("takes") ? effect["takes"].size() : 1, nSamples = sound.size() / nTakes;
        for (size_t i = 0; i < nTakes; ++i) {
            const Sound take(sound.begin() + ptrdiff_t(i * nSamples), sound.begin() + ptrdiff_t((i + 1) * nSamples));
            EXPECT_NEAR(Loudest(take), effect["level"].get<double>(), 1) << names << ", take " << i;
        }
        EXPECT_LE(Measure(sound).peak, 0) << names;
    }
}

TEST(Heard, TakesOfADrumDiffer) { // most of a blow is a drum, and there are hundreds in ten minutes
    // The process number keeps test runs at the same time out of each other's folder.
    const auto folder = std::filesystem::path(TempDir()) / ("drum" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    MakeEffects({{"drum", {{"level", -14}, {"takes", {0, -2, 2}}, {"tones", {"drum 64 0.2"}}}}}, folder);
    const Sound sound = ReadOgg(folder / "drum.ogg");
    std::filesystem::remove_all(folder);
    const size_t nSamples = sound.size() / 3;
    for (size_t nTake : {1, 2}) {
        double all = 0, other = 0;
        for (size_t i = 0; i < nSamples; ++i) {
            all += std::pow(sound[i], 2);
            // Compares the energy of the difference with that of the first take. The same take at
            // 0.8 of its strength would give only 0.04 of it, while unrelated noise of equal
            // strength gives about twice as much. Being louder or softer is therefore not enough.
            other += std::pow(sound[i] - sound[nTake * nSamples + i], 2);
        }
        EXPECT_GT(other, all) << "take " << nTake;
    }
}
