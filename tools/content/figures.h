// Figures: families of them, and who belongs to which (assets/figures). A family has bones, movements and pieces to
// wear; a figure picks pieces, colours and a size. Out come object templates as the game's scripts expect them.
#pragma once
#include "text.h"

struct Figures {
    explicit Figures(const std::filesystem::path& folder);
    std::map<std::string, Json> templates; // by model: "Hero_Warrior"
    std::map<std::string, Json> motions;   // by family
};
