// Maps: the ground of a clearing, and things scattered around it (assets/maps).
#pragma once
#include "text.h"

// Object templates by name, the paths of the waves among them.
std::map<std::string, Json> MakeMaps(const std::filesystem::path& folder);
