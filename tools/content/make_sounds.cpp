// make_sounds PIECE.abc FILE.ogg     plays a piece of music
// make_sounds EFFECTS.json FOLDER    makes all short sounds
// make_sounds FILE.ogg...            measures what has been made
// Nothing of the game is needed here, so that the build can do it while it compiles.
#include "effects.h"
#include "music.h"
#include <cstdio>
#include <fstream>
#include <iostream>

static void Print(const std::string& file) {
    const Measures m = Measure(ReadOgg(file));
    std::printf("%s: %.1f s, %.1f LUFS, range %.1f, peak %.1f dB, %.1f lost below 300 Hz\n", file.c_str(), m.seconds,
                m.loudness, m.range, m.peak, m.lost);
}

int main(int argc, char** argv) {
    const std::vector<std::string> args(argv + 1, argv + argc);
    if (args.empty()) {
        std::cerr << "usage: make_sounds PIECE.abc FILE.ogg | EFFECTS.json FOLDER | FILE.ogg...\n";
        return 2;
    }
    try {
        if (args[0].ends_with(".abc")) {
            WriteOgg(PlayMusic(args.at(0)), args.at(1));
        } else if (args[0].ends_with(".json")) {
            std::ifstream effects(args[0]);
            std::filesystem::create_directories(args.at(1));
            MakeEffects(nlohmann::ordered_json::parse(effects, nullptr, true, true), args[1]);
        } else {
            for (auto& file : args) Print(file);
        }
        return 0;
    } catch (const std::exception& e) {
        std::cerr << "make_sounds: " << args[0] << ": " << e.what() << '\n';
        return 1;
    }
}
