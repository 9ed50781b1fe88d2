// Instruments: those of the sound font that tools/setup installs, by their General MIDI numbers.
#pragma once
#include "sound.h"
#include <fluidsynth.h>
#include <memory>

class Synth {
public:
    explicit Synth(bool hall);   // with what a room adds
    void Play(Sound&, size_t n); // adds n samples of each side
    fluid_synth_t* get() const { return m_synth.get(); }

private:
    std::unique_ptr<fluid_settings_t, decltype(&delete_fluid_settings)> m_settings;
    std::unique_ptr<fluid_synth_t, decltype(&delete_fluid_synth)> m_synth;
};
