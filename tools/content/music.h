// Music, from ABC notation (assets/sounds/music; docs/content.md tells how to write it).
#pragma once
#include "sound.h"

Sound PlayMusic(const std::filesystem::path& abc); // its end leads to its beginning, with all that still rings
