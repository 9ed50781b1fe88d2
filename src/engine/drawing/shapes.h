// Meshes from text: a list of shapes, a line each.
//     box #803020 1 2 0.5 round 0.1      width, height, depth; its edges are rounded off by so much
//     ball #803020 1 1 1                 the same three
//     turned #803020 0.5 0 0.4 1 0 1.2   a profile turned round the y axis: radius and height, from the bottom up
//     plate #803020 0.1 0 0 1 0 1 2      an outline of x and y, counter-clockwise, and how thick it is
//     picture #ffffff 1 1                a flat one that shows the material's texture, facing -z: width, height
//     ground #405030 #506030 60 2        mottled in two colours: how wide and deep; the size of its cells
//     use lamp                           another list, by its name in "lists"
//     light #ffb060 8                    shines on what is nearer than this; is nothing to be seen itself
// After each may stand:
//     at 0 1 0, turn 0 90 0, by 1 1 1    where, turned by which angles, how much larger
//     drop                               as high as the ground, which comes before it, is there
//     twin                               and once more, mirrored on the other side of x
//     sides 8                            of what is round
//     shine                              it needs no light
//     path #605040 3 -20 0 20 5 ...      on the ground: how wide and where along, x and z
//     hills 30 4                         beyond this distance from the middle the ground rises, up to so much
//     hidden                             the ground is only there for what drops onto it
// Several lists come as {"lists": {"lamp": [...], ...}, "shapes": [...]}.
#pragma once
#include "draw.h"
#include <nlohmann/json_fwd.hpp>

namespace engine {

MeshPtr MakeMesh(const nlohmann::ordered_json&); // throws std::runtime_error that names the line it can't read
}
