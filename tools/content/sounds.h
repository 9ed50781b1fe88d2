// Sounds from a few words (assets/sounds): a list of tones that sound together.
//     "sine 880 0.3"             wave (sine, soft, square, saw, noise), pitch in hertz or as a note (A4, C#5), seconds
//     "at 0.1"                   begins later
//     "to 220"                   slides to another pitch
//     "rise 0.05", "fade 0.25"   takes this long to come and to go
//     "loud 0.5"
// Music is {"beat": 0.4, "voices": [{"tone": "soft fade 0.6 loud 0.3", "notes": "A4 . C5 E5 - - | ..."}]}: a note a
// beat, "-" holds the last one, "." is silence, "A4+C5" sounds together. It ends where it begins, to be played in a
// loop.
#pragma once
#include "text.h"

std::string MakeSound(const Json&); // a WAV file
