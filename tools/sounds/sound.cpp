/*
 * Measures, scales, writes and reads sound held as interleaved stereo floats. Measure sends the
 * sound through Listen twice, whole and with the bass taken out by WithoutBass, and the gap
 * between the two loudness values becomes `small`. Listen and WriteOgg both go through the samples
 * in steps of kStep, and Open gives WriteOgg and ReadSound a file that closes itself.
 */
#include "sound.h"
#include <algorithm>
#include <cmath>
#include <ebur128.h>
#include <memory>
#include <numbers>
#include <sndfile.h>
#include <stdexcept>

namespace {

constexpr int kSides = 2;
// Counts floats, not frames: 44100 / 10 * 2 = 8820, an even number, so no step parts a left sample
// from its right one.
constexpr size_t kStep = kRate / 10 * kSides; // a tenth of a second

Measures Listen(const Sound& sound) {
    struct End {
        void operator()(ebur128_state* s) const { ebur128_destroy(&s); }
    };
    std::unique_ptr<ebur128_state, End> ear{
        ebur128_init(kSides, kRate, EBUR128_MODE_I | EBUR128_MODE_LRA | EBUR128_MODE_TRUE_PEAK)};
    Measures found{.seconds = double(sound.size()) / kSides / kRate, .loudest = -100};
    // The momentary value looks back over 0.4 s, so asking after each tenth lets the windows
    // overlap and keeps a short loud spot from falling between them.
    auto hear = [&](const float* samples, size_t n) {
        double now = 0;
        ebur128_add_frames_float(ear.get(), samples, n / kSides);
        ebur128_loudness_momentary(ear.get(), &now);
        found.loudest = std::max(found.loudest, now);
    };
    for (size_t i = 0; i < sound.size(); i += kStep) hear(&sound[i], std::min(kStep, sound.size() - i));
    ebur128_loudness_global(ear.get(), &found.loudness);
    ebur128_loudness_range(ear.get(), &found.range);
    // Keeps the logarithm finite: silence comes out as 20 * log10(1e-9) = -180 dB.
    double peak = 1e-9;
    for (unsigned side = 0; side < kSides; ++side) {
        double its = 0;
        ebur128_true_peak(ear.get(), side, &its);
        peak = std::max(peak, its);
    }
    found.peak = 20 * std::log10(peak);
    return found;
}

// Twice 12 dB an octave, like the box of a small speaker.
Sound WithoutBass(Sound sound) {
    const double w = 2 * std::numbers::pi * 300 / kRate, c = std::cos(w);
    for (double q : {0.5412, 1.3066}) {
        const double alpha = std::sin(w) / 2 / q, a0 = 1 + alpha;
        for (int side = 0; side < kSides; ++side) {
            // Each side has its own past, starting from silence; x1 and x2 hold the input because
            // sound[i] is overwritten with the output.
            double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
            for (size_t i = side; i < sound.size(); i += kSides) {
                const double x = sound[i], y = ((1 + c) * (x / 2 - x1 + x2 / 2) + 2 * c * y1 - (1 - alpha) * y2) / a0;
                x2 = x1;
                x1 = x;
                y2 = y1;
                y1 = y;
                sound[i] = float(y);
            }
        }
    }
    return sound;
}

std::shared_ptr<SNDFILE> Open(const std::filesystem::path& file, int mode, SF_INFO& info) {
    SNDFILE* opened = sf_open(file.c_str(), mode, &info);
    if (!opened) throw std::runtime_error("can't open " + file.string() + ": " + sf_strerror(nullptr));
    return {opened, sf_close};
}

}

Measures Measure(const Sound& sound) {
    Measures found = Listen(sound);
    // With -16 LUFS for the whole and -19 without bass, this is 3.
    found.small = found.loudness - Listen(WithoutBass(sound)).loudness;
    return found;
}

void Amplify(Sound& sound, double decibels) {
    const float factor = float(std::pow(10, decibels / 20));
    for (float& s : sound) s *= factor;
}

void WriteOgg(const Sound& sound, const std::filesystem::path& path) {
    SF_INFO info{.samplerate = kRate, .channels = kSides, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    auto file = Open(path, SFM_WRITE, info);
    double quality = 0.2; // of 1: about 90,000 bits a second
    // Has to come before the first write, while the encoder can still be set.
    sf_command(file.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    for (size_t i = 0; i < sound.size(); i += kStep) { // it takes only little at once
        const auto n = sf_count_t(std::min(kStep, sound.size() - i));
        if (sf_write_float(file.get(), &sound[i], n) != n) throw std::runtime_error("can't write " + path.string());
    }
}

Sound ReadSound(const std::filesystem::path& path) {
    SF_INFO info{};
    auto file = Open(path, SFM_READ, info);
    if (info.samplerate != kRate || info.channels != kSides)
        throw std::runtime_error(path.string() + " is not in stereo with 44,100 samples a second");
    Sound sound(size_t(info.frames * kSides));
    // Cut to the samples really read, should they be fewer than info.frames told.
    sound.resize(size_t(sf_read_float(file.get(), sound.data(), sf_count_t(sound.size()))));
    return sound;
}
