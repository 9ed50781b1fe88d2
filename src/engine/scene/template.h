// Objects as texts describe them. What begins with a small letter belongs to the object, the rest are its components:
//     {"layer": "MapGround", "tag": "Ground", "active": false, "at": [0, 1, 0], "turn": [45, 0, 0], "scale": 2,
//      "SphereCollider": {"radius": 3.5, "sensor": true},
//      "children": {"Trn_Point": {...}, ...}}
#pragma once
#include "registry.h"

namespace engine {

// Throws std::runtime_error that names what it can't read. What is wrong with the mesh of a place the log tells with
// the first copy.
std::unique_ptr<Template> MakeTemplate(const std::string& name, const nlohmann::ordered_json&, const ComponentRegistry&,
                                       const AssetFinder&);

// The components of this folder: cameras, meshes, colliders, agents, animators, particles.
void AddSceneComponents(ComponentRegistry&);
}
