#include "music.h"
#include "synth.h"
#include <algorithm>
#include <sys/wait.h>
#include <spawn.h>
#include <stdexcept>
#include <unistd.h>

namespace {

constexpr double kLoudness = -18, kHighest = -1.5; // LUFS, dB

// abc2midi also succeeds with notes that it could not read, so what it says counts.
void MakeMidi(const std::filesystem::path& abc, const std::filesystem::path& midi) {
    const std::string command = "abc2midi \"$0\" -o \"$1\" 2>&1 | grep -E 'Error|Warning' >&2";
    const char* args[] = {"sh", "-c", command.c_str(), abc.c_str(), midi.c_str(), nullptr};
    pid_t child = 0;
    int status = 0;
    if (posix_spawnp(&child, "sh", nullptr, nullptr, const_cast<char**>(args), environ) || waitpid(child, &status, 0) < 0)
        throw std::runtime_error("can't start abc2midi");
    if (!std::filesystem::exists(midi) || WEXITSTATUS(status) == 0)
        throw std::runtime_error("abc2midi does not understand " + abc.string());
}

}

// The second of two rounds begins with what still rings from the first.
Sound PlayMusic(const std::filesystem::path& abc) {
    auto midi = std::filesystem::temp_directory_path() / (abc.stem().string() + "." + std::to_string(getpid()) + ".mid");
    MakeMidi(abc, midi);
    Synth synth(true);
    using Player = std::unique_ptr<fluid_player_t, decltype(&delete_fluid_player)>;
    Sound sound;
    auto play = [&] {
        constexpr int kBlock = 64, kEighth = 240; // notes begin with a block; the file ends a little after the last bar
        Player player{new_fluid_player(synth.get()), delete_fluid_player};
        fluid_player_add(player.get(), midi.c_str());
        fluid_player_play(player.get());
        do {
            sound.resize(sound.size() + kBlock * 2);
            float* block = &sound[sound.size() - kBlock * 2];
            fluid_synth_write_float(synth.get(), kBlock, block, 0, 2, block, 1, 2);
        } while (fluid_player_get_current_tick(player.get()) < fluid_player_get_total_ticks(player.get()) / kEighth * kEighth);
        return sound.size();
    };
    const size_t begin = play(), end = play();
    fprintf(stderr, "%zu %zu\n", begin, end);
    std::filesystem::remove(midi);
    return {sound.begin() + begin, sound.begin() + end};
}
