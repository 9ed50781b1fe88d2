// Short sounds from a few words (assets/sounds/effects.json): tones that sound together.
//     "harp A4 0.6"              what sounds (an instrument, "drum", "soft", "sine" or "air"), its pitch, seconds.
//                                A pitch is a note (A4, C#5) or hertz; that of a drum says which one it is
//     "at 0.1"                   begins later
//     "to 220"                   slides to another pitch; instruments don't
//     "rise 0.05", "fade 0.25"   takes this long to come and to go
//     "loud 0.5"                 beside the other tones
// How loud the whole is, its "level" says: the loudest 0.4 seconds in LUFS. Its "takes" are semitones up or down: each
// time that it is played another one is heard.
#pragma once
#include "sound.h"
#include <nlohmann/json.hpp>

void MakeEffects(const nlohmann::ordered_json& effects, const std::filesystem::path& folder); // takes follow each other
