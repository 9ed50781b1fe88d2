#include "music.h"
#include "synth.h"
#include <algorithm>
#include <cstdlib>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using Path = std::filesystem::path;

constexpr size_t kBlock = 64; // notes begin with one

// abc2midi succeeds also with what it could not read, so what it says of that is a failure.
void MakeMidi(const Path& abc, const Path& midi) {
    constexpr char kScript[] = "said=$(abc2midi \"$0\" -o \"$1\") || exit 1\n"
                               "! printf '%s\\n' \"$said\" | grep -E 'Error|Warning' >&2";
    const char* args[] = {"sh", "-c", kScript, abc.c_str(), midi.c_str(), nullptr};
    pid_t child = 0;
    int status = 1;
    const bool started = posix_spawnp(&child, "sh", nullptr, nullptr, const_cast<char**>(args), environ) == 0;
    if (!started || waitpid(child, &status, 0) != child || status != 0)
        throw std::runtime_error("abc2midi can't read it");
}

void PlayRound(Synth& synth, const Path& midi, Sound& sound, bool onlyEnd) {
    constexpr int kEighth = 240, kEnd = 40 * kEighth; // ticks: a piece ends with a bar, its file a little later
    std::unique_ptr<fluid_player_t, decltype(&delete_fluid_player)> player{new_fluid_player(synth.get()),
                                                                           delete_fluid_player};
    fluid_player_add(player.get(), midi.c_str());
    fluid_player_play(player.get());
    int end = 0;
    do {
        synth.Play(sound, kBlock);
        if (end == 0) {
            end = fluid_player_get_total_ticks(player.get()) / kEighth * kEighth;
            if (onlyEnd) fluid_player_seek(player.get(), std::max(end - kEnd, 0));
        }
    } while (fluid_player_get_current_tick(player.get()) < end);
}

}

// The second round begins with what still rings from the first, of which the end is enough.
Sound PlayMusic(const Path& abc) {
    const Path midi =
        std::filesystem::temp_directory_path() / (abc.stem().string() + std::to_string(getpid()) + ".mid");
    MakeMidi(abc, midi);
    Synth synth(true);
    Sound sound;
    PlayRound(synth, midi, sound, true);
    const size_t begin = sound.size();
    PlayRound(synth, midi, sound, false);
    std::filesystem::remove(midi);

    // Notes may begin a moment late, so the last moments turn into those that came before the second round.
    constexpr size_t kBlend = kRate / 100 * 2;
    Sound round(sound.begin() + ptrdiff_t(begin), sound.end());
    for (size_t i = 0; i < kBlend; ++i) {
        float& s = round[round.size() - kBlend + i];
        s += (sound[begin - kBlend + i] - s) * float(i / 2 + 1) / (kBlend / 2);
    }
    Amplify(round, -18 - Loudness(round));
    return round;
}
