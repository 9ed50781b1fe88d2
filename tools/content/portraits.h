// Pictures of figures and things, taken with the game's own renderer.
#pragma once
#include "engine/image.h"
#include "text.h"

class Photographer {
public:
    explicit Photographer(int size);
    ~Photographer();
    // A figure's template, and the movements by the names that it knows them by.
    engine::Image Take(const std::string& name, const Json& figure, const std::map<std::string, Json>& motions,
                       const Json& materials);
    engine::Image TakeThing(const Json& shapes,
                            float share); // from the front, on nothing; how much of the picture it fills

private:
    struct Studio;
    std::unique_ptr<Studio> m_studio;
};
