/*
 * Measures how loud stereo sounds are, changes their loudness, and reads and writes them as Ogg
 * Vorbis. The measuring functions pass their samples through Hear, which feeds them to libebur128
 * in short steps and hands back its state to be asked. Samples lie left, right, left, right, at
 * kRate; ReadOgg turns away files of another form, since the rest relies on that.
 */
#include "sound.h"
#include <algorithm>
#include <cmath>
#include <ebur128.h>
#include <functional>
#include <memory>
#include <numbers>
#include <sndfile.h>
#include <stdexcept>
#include <utility>

namespace {

// Counts samples of both sides, so a step holds whole pairs. At a rate of 48000 it would be 2400 *
// 2 = 4800.
constexpr size_t kSides = 2, kStep = kRate / 20 * kSides; // heard, read and written in steps of 0.05 seconds

struct End {
    void operator()(ebur128_state* ear) const { ebur128_destroy(&ear); }
    void operator()(SNDFILE* file) const { sf_close(file); }
};
using Ear = std::unique_ptr<ebur128_state, End>;

// The mode must include what the caller asks for later. The last step may be shorter than the
// others.
Ear Hear(const Sound& sound, int mode, const std::function<void(ebur128_state*)>& afterStep = {}) {
    Ear ear{ebur128_init(kSides, kRate, mode)};
    for (size_t i = 0; i < sound.size(); i += kStep) {
        ebur128_add_frames_float(ear.get(), &sound[i], std::min(kStep, sound.size() - i) / kSides);
        if (afterStep) afterStep(ear.get());
    }
    return ear;
}

Sound WithoutBass(Sound sound) { // 24 dB an octave less below 300 Hz: two filters, one behind the other
    const double turn = 2 * std::numbers::pi * 300 / kRate, c = std::cos(turn);
    // The two sharpnesses make a Butterworth filter of the fourth order: their product, 0.707, is
    // the level left at 300 Hz, 3 dB down.
    for (double sharpness : {0.5412, 1.3066}) {
        const double a = std::sin(turn) / 2 / sharpness;
        for (size_t side = 0; side < kSides; ++side) {
            double x1 = 0, x2 = 0, y1 = 0, y2 = 0; // what came in and went out before
            for (size_t i = side; i < sound.size(); i += kSides) {
                const double x = sound[i];
                // A steady input cancels out: x / 2 - x + x / 2 = 0.
                const double y = ((1 + c) * (x / 2 - x1 + x2 / 2) + 2 * c * y1 - (1 - a) * y2) / (1 + a);
                x2 = std::exchange(x1, x);
                y2 = std::exchange(y1, y);
                sound[i] = float(y);
            }
        }
    }
    return sound;
}

std::unique_ptr<SNDFILE, End> Open(const std::filesystem::path& path, int mode, SF_INFO& info) {
    std::unique_ptr<SNDFILE, End> file{sf_open(path.c_str(), mode, &info)};
    if (!file) throw std::runtime_error("can't open " + path.string() + ": " + sf_strerror(nullptr));
    return file;
}

}

Measures Measure(const Sound& sound) {
    Measures found{.seconds = double(sound.size() / kSides) / kRate};
    const Ear ear = Hear(sound, EBUR128_MODE_I | EBUR128_MODE_LRA | EBUR128_MODE_TRUE_PEAK);
    ebur128_loudness_global(ear.get(), &found.loudness);
    ebur128_loudness_range(ear.get(), &found.range);
    double left = 0, right = 0;
    ebur128_true_peak(ear.get(), 0, &left);
    ebur128_true_peak(ear.get(), 1, &right);
    // Full scale is 0 dB, half of it about -6. The floor keeps silence from the logarithm of zero
    // and gives -180.
    found.peak = 20 * std::log10(std::max({left, right, 1e-9}));
    found.lost = found.loudness - Loudness(WithoutBass(sound));
    return found;
}

double Loudness(const Sound& sound) {
    double found = 0;
    ebur128_loudness_global(Hear(sound, EBUR128_MODE_I).get(), &found);
    return found;
}

double Loudest(const Sound& sound) {
    double found = -100;
    Hear(sound, EBUR128_MODE_M, [&](ebur128_state* ear) {
        double now = 0;
        // Covers the last 0.4 seconds, so the stretches overlap and a short burst is caught
        // wherever it falls.
        ebur128_loudness_momentary(ear, &now);
        found = std::max(found, now);
    });
    return found;
}

void Amplify(Sound& sound, double decibels) {
    const float factor = float(std::pow(10, decibels / 20));
    for (float& s : sound) s *= factor;
}

void WriteOgg(const Sound& sound, const std::filesystem::path& path) {
    SF_INFO info{.samplerate = kRate, .channels = kSides, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    const auto file = Open(path, SFM_WRITE, info);
    double quality = 0.2; // 80,000 bits a second
    // Has to come before the first samples, as the encoder is set up with it.
    sf_command(file.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    for (size_t i = 0; i < sound.size(); i += kStep) {
        const auto n = sf_count_t(std::min(kStep, sound.size() - i));
        if (sf_write_float(file.get(), &sound[i], n) != n) throw std::runtime_error("can't write " + path.string());
    }
}

Sound ReadOgg(const std::filesystem::path& path) {
    SF_INFO info{};
    const auto file = Open(path, SFM_READ, info);
    if (info.samplerate != kRate || info.channels != int(kSides))
        throw std::runtime_error(path.string() + " has another form than the game's sounds");
    Sound sound(size_t(info.frames) * kSides);
    // The file may yield fewer samples than it announces; the sound ends with those read.
    sound.resize(size_t(sf_read_float(file.get(), sound.data(), sf_count_t(sound.size()))));
    return sound;
}
