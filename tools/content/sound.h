// What is heard, as numbers: measured as ears hear it, and packed as Ogg Vorbis.
#pragma once
#include <filesystem>
#include <vector>

constexpr int kRate = 44100; // samples a second, of each side

using Sound = std::vector<float>; // left and right by turns, from -1 to 1

// Loudness is measured in LUFS (EBU R 128), which count what ears hear; -18 is a piece of music.
struct Measures {
    double seconds = 0;
    double loudness = 0; // of the whole
    double range = 0;    // from its soft to its loud parts
    double peak = 0;     // of the curve through the samples, in dB: from 0 on it cracks
    double lost = 0;     // where nothing below 300 Hz is heard, as from a small laptop
};
Measures Measure(const Sound&);
double Loudness(const Sound&); // that alone, which is quicker
double Loudest(const Sound&);  // of any 0.4 seconds: how loud a short sound is

void Amplify(Sound&, double decibels);
void WriteOgg(const Sound&, const std::filesystem::path&);
Sound ReadOgg(const std::filesystem::path&);
