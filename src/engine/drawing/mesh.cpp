/*
 * Builds meshes out of grids of points: a plate is one grid, a box six, a turned body one band for
 * each stretch of its profile, and a ball is a turned half circle. AddPatch lays out the points
 * and triangles, while the callers' functions decide where a point lies and which way its normal
 * looks. Patches share no vertices, so normals and texture positions can differ where they meet.
 */
#include "mesh.h"
#include <glm/geometric.hpp>
#include <numbers>

namespace engine {

// Adds a flat or bent patch: a grid of points with their normals.
static void AddPatch(Mesh& mesh, int columns, int rows, const std::function<Mesh::Vertex(float u, float v)>& point) {
    // Indices count from what the mesh already holds, so patches can be added one after another.
    uint32_t first = uint32_t(mesh.vertices.size());
    for (int row = 0; row <= rows; ++row) {
        for (int i = 0; i <= columns; ++i) mesh.vertices.push_back(point(float(i) / columns, float(row) / rows));
    }
    for (int row = 0; row < rows; ++row) {
        for (int i = 0; i < columns; ++i) {
            // Rows hold columns + 1 points: with 3 columns, b lies 4 after a, directly across the
            // cell.
            uint32_t a = first + row * (columns + 1) + i, b = a + columns + 1;
            for (uint32_t corner : {a, b, a + 1, a + 1, b, b + 1}) mesh.triangles.push_back(corner);
        }
    }
}

MeshPtr MakePlate() {
    auto mesh = std::make_shared<Mesh>();
    AddPatch(*mesh, 1, 1, [](float u, float v) {
        return Mesh::Vertex{{u - 0.5f, v - 0.5f, 0}, {0, 0, -1}, {u, 1 - v}};
    });
    return mesh;
}

MeshPtr MakeBox(float bevel) {
    auto mesh = std::make_shared<Mesh>();
    float flat = 0.5f - bevel;
    int steps = bevel > 0 ? 3 : 1; // per side: bevel, flat part, bevel
    for (int side = 0; side < 6; ++side) {
        int out = side / 2, right = (out + 1) % 3, up = (out + 2) % 3;
        float sign = side % 2 ? 1.f : -1.f;
        AddPatch(*mesh, steps, steps, [&](float u, float v) {
            vec3 p;
            p[out] = sign * 0.5f;
            // The sign mirrors one direction, so that opposite sides are wound alike as seen from
            // outside.
            p[right] = (u - 0.5f) * sign;
            p[up] = v - 0.5f;
            Mesh::Vertex vertex{p, {}, {u, 1 - v}};
            // With bevel 0.1 the grid lines move from 0.5 and 0.167 to 0.5 and 0.4. Clamping to
            // 0.4 gives the nearest point of an inner box, and each vertex is put 0.1 away from it
            // along the normal.
            if (bevel > 0) { // the grid lines lie at the edges of the flat part; the rim is rounded off
                for (int i : {right, up})
                    p[i] = std::abs(p[i]) > 0.4f ? std::copysign(0.5f, p[i]) : std::copysign(flat, p[i]);
                vec3 inner = glm::clamp(p, -flat, flat);
                vertex.normal = glm::normalize(p - inner);
                vertex.at = inner + vertex.normal * bevel;
            } else {
                vertex.normal[out] = sign;
            }
            return vertex;
        });
    }
    return mesh;
}

MeshPtr MakeTurned(const std::vector<vec2>& profile, int sides) {
    auto mesh = std::make_shared<Mesh>();
    int stretches = int(profile.size()) - 1;
    auto normal = [&](int stretch) {
        vec2 along = profile[stretch + 1] - profile[stretch];
        // A stretch going straight up, (0, 1), gives (1, 0), away from the axis; that is why the
        // profile must run from bottom to top.
        return glm::normalize(vec2(along.y, -along.x));
    };
    auto shared = [&](int stretch, int next) { // stretches that meet at a wide angle look like one bent surface
        // 0.7 is the cosine of about 45 degrees: a ball of 16 sides bends 22.5 degrees a stretch
        // and looks smooth, a right angle stays sharp.
        if (next < 0 || next >= stretches || glm::dot(normal(stretch), normal(next)) < 0.7f) return normal(stretch);
        return glm::normalize(normal(stretch) + normal(next));
    };
    for (int i = 0; i < stretches; ++i) {
        AddPatch(*mesh, sides, 1, [&](float u, float v) {
            float turn = u * 2 * std::numbers::pi_v<float>;
            vec3 away(std::cos(turn), 0, std::sin(turn));
            // With a single row v is exactly 0 or 1, so it picks the lower or upper end of the
            // stretch.
            vec2 p = profile[i + int(v)], out = shared(i, v > 0 ? i + 1 : i - 1);
            return Mesh::Vertex{
                away * p.x + vec3(0, p.y, 0), away * out.x + vec3(0, out.y, 0), {u, 1 - (i + v) / stretches}};
        });
    }
    return mesh;
}

MeshPtr MakeBall(int sides) {
    std::vector<vec2> profile;
    const int rows = sides / 2;
    for (int i = 0; i <= rows; ++i) {
        // Runs from -90 to 90 degrees, pole to pole, at radius 0.5.
        float lift = (float(i) / rows - 0.5f) * std::numbers::pi_v<float>;
        profile.push_back({std::cos(lift) / 2, std::sin(lift) / 2});
    }
    return MakeTurned(profile, sides);
}

}
