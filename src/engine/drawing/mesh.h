// Simple bodies to build figures and maps from. All are closed, centred on the origin and lie within a cube of size 1.
#pragma once
#include "draw.h"

namespace engine {

MeshPtr MakeBox(float bevel = 0);
// A profile of (radius, height) points from bottom to top, turned round the y axis: cylinders, cones, vases.
MeshPtr MakeTurned(const std::vector<vec2>& profile, int sides = 16);
MeshPtr MakeBall(int sides = 16);
MeshPtr MakePlate(); // flat, in the xy plane, facing -z: towards a camera that looks along +z

}
