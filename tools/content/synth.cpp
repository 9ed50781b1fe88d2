/*
 * Sets up a FluidSynth synthesizer with one sound font and lets Play append what it renders to a
 * Sound. Notes are sent to the synth through get(), between calls of Play.
 */
#include "synth.h"
#include <stdexcept>
#include <string>

static fluid_settings_t* Settings(bool hall) {
    auto* settings = new_fluid_settings();
    fluid_settings_setnum(settings, "synth.sample-rate", kRate);
    fluid_settings_setnum(settings, "synth.gain", 0.5);
    fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1); // few of the font's instruments play
    fluid_settings_setint(settings, "synth.lock-memory", 0);
    fluid_settings_setint(settings, "synth.chorus.active", 0);
    fluid_settings_setint(settings, "synth.reverb.active", hall);
    fluid_settings_setnum(settings, "synth.reverb.room-size", 0.75);
    fluid_settings_setnum(settings, "synth.reverb.damp", 0.35);
    fluid_settings_setnum(settings, "synth.reverb.width", 0.9);
    fluid_settings_setnum(settings, "synth.reverb.level", 0.7);
    fluid_settings_setstr(settings, "player.timing-source", "sample");
    fluid_settings_setint(settings, "player.reset-synth", 0); // what still rings goes on into the next round
    return settings;
}

// The synth is made from the settings and freed before them, because members go in the reverse of
// the order they are declared in.
Synth::Synth(bool hall)
    : m_settings(Settings(hall), delete_fluid_settings),
      m_synth(new_fluid_synth(m_settings.get()), delete_fluid_synth) {
    constexpr char kFont[] = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3";
    if (fluid_synth_sfload(get(), kFont, 1) == FLUID_FAILED)
        throw std::runtime_error(std::string("can't read ") + kFont + ", which tools/setup installs");
}

void Synth::Play(Sound& sound, size_t n) {
    const size_t from = sound.size();
    // Grows the buffer before taking pointers into it, as growing may move it. Left and right then
    // go to every second float, starting at 0 and at 1.
    sound.resize(from + n * 2);
    fluid_synth_write_float(get(), int(n), &sound[from], 0, 2, &sound[from], 1, 2);
}
