// What is heard, as numbers: measured as ears hear it, and packed as Ogg Vorbis.
#pragma once
#include <filesystem>
#include <vector>

constexpr int kRate = 44100; // samples a second

// Left and right by turns, from -1 to 1.
using Sound = std::vector<float>;

struct Measures {
    double seconds = 0;
    double loudness = 0; // of all of it, in LUFS
    double loudest = 0;  // of any 0.4 seconds
    double range = 0;    // between its soft and its loud parts, in LU
    double peak = 0;     // of the curve through the samples, in dB below full
    double small = 0;    // LU that are lost where nothing below 300 Hz is heard, as from a small laptop
};
Measures Measure(const Sound&);

void Amplify(Sound&, double decibels);
void WriteOgg(const Sound&, const std::filesystem::path&);
Sound ReadSound(const std::filesystem::path&);
