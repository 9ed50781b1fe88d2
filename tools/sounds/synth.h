// Instruments, from the sound font that tools/setup installs.
#pragma once
#include <fluidsynth.h>
#include <memory>

class Synth {
public:
    explicit Synth(bool hall);
    fluid_synth_t* get() const { return m_synth.get(); }

private:
    std::unique_ptr<fluid_settings_t, decltype(&delete_fluid_settings)> m_settings;
    std::unique_ptr<fluid_synth_t, decltype(&delete_fluid_synth)> m_synth;
};
