// What scripts ask for by name: pictures, sounds, fonts, materials, templates.
#pragma once
#include <memory>
#include <string>

namespace engine {

struct Asset {
    std::string name;
    virtual ~Asset() = default;
};

}
