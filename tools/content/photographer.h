// Pictures of things, figures and scenes, taken with the game's own renderer. What to take stands in a picture's text:
//     "thing": [shapes]                    from the front, on nothing; "share": how much of the picture it fills
//     "figure": "Hero_Warrior"             whole, on nothing; "share" likewise
//     "face": "Hero_Warrior"               head and shoulders, on nothing
//     "map": "Map_Arena", "cast": [...]    "camera": the point that it looks at, then how steeply, which way and from
//                                          how far; "sky": its colour above and at the horizon
// After the name of a figure may stand "at 3 0" (x and z), "turn 40" and "pose Attack_01 0.3" (seconds).
#pragma once
#include "engine/image.h"
#include "text.h"
#include <glm/vec2.hpp>

class Photographer {
public:
    // The lists that things use, and the folder with the bundles of figures, maps and materials.
    Photographer(Json things, std::filesystem::path bundles);
    ~Photographer();
    engine::Image Take(const Json& picture, glm::ivec2 size); // empty when it asks for none

private:
    struct Studio;
    struct Set;
    Json m_things;
    std::filesystem::path m_bundles;
    std::unique_ptr<Studio> m_studio;
};
