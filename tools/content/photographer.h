// Pictures of things, figures and scenes, taken with the game's own renderer. What to take stands in a picture's text:
//     "thing": [shapes]                    from the front, on nothing; "share": how much of the picture it fills
//     "figure": "Hero_Warrior"             whole, on nothing; "share" likewise
//     "face": "Hero_Warrior"               head and shoulders, on nothing
//     "map": "Map_Arena", "cast": [...]    "camera": the point that it looks at, then how steeply, which way and from
//                                          how far; "haze": the colour that the distance fades into
// After the name of a figure may stand "at 3 0" (x and z), "turn 40" and "pose Attack_01 0.3" (seconds).
#pragma once
#include "engine/drawing/image.h"
#include "text.h"

class Photographer {
public:
    // The lists that things use, and the folder with the bundles of figures, maps and materials.
    Photographer(Json things, std::filesystem::path bundles);
    ~Photographer();
    // As large as what is painted so far, which is the sky of a scene. Empty when the picture asks for none.
    engine::Image Take(const Json& picture, const engine::Image& paint);

private:
    struct Studio;
    struct Set;
    Json m_things;
    std::filesystem::path m_bundles;
    std::unique_ptr<Studio> m_studio;
};
