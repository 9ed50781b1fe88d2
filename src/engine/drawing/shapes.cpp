/*
 * Builds one mesh from JSON lists of short text lines, each naming a shape, a light, the ground or
 * another list to insert. Line splits the text, Builder works out the line's placement and makes
 * the shape, and Append moves it into place, colours it and joins it to the result. Lines run in
 * order and share the ground's height, so a ground line must come before those that drop onto it.
 * Lights are only collected on the way and are baked into the vertex colours once all shapes
 * exist. Errors are thrown with the offending line in front.
 */
#include "shapes.h"
#include "mesh.h"
#include <charconv>
#include <glm/geometric.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/matrix.hpp>
#include <nlohmann/json.hpp>

namespace engine {

using Json = nlohmann::ordered_json;

namespace {

// Far beyond any real mesh, and still made in a moment.
constexpr size_t kMostLetters = 20'000, kMostLines = 200'000, kMostVertices = 2'000'000, kMostLights = 500;
constexpr size_t kMap = 200'000; // vertices: room for one, so that it is not copied again and again as it grows
// Cells are counted along one side of the ground: 1000 already make 1001 * 1001 vertices, about a
// million.
constexpr float kMostCells = 1000, kMostSides = 200;

// "box #ff8040 1 2 1 at 0 3 0 twin" gives kind box, one word, the numbers 1 2 1, and the options
// at, with 0 3 0, and twin, with nothing. Options that no code looks for are ignored without an
// error.
struct Line { // "kind word 1 2 3 option 4 5 ..."
    std::string kind;
    std::vector<std::string> words;
    std::vector<float> numbers;
    struct Option {
        std::string name;
        std::vector<std::string> words;
        std::vector<float> numbers;
    };
    std::vector<Option> options;

    explicit Line(const std::string& text) {
        if (text.size() > kMostLetters) throw std::runtime_error("the line is too long");
        // Null until the first option; up to then words and numbers belong to the line itself.
        // Adding an option may move the others in memory, but the pointer is set anew each time.
        Option* option = nullptr;
        size_t at = 0;
        while ((at = text.find_first_not_of(' ', at)) != text.npos) {
            std::string word = text.substr(at, text.find(' ', at) - at);
            at += word.size();
            float number;
            // Only a word that is a number to its last letter counts as one: "2x", "nan" or a
            // value too large for a float becomes an option name instead.
            auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
            if (kind.empty())
                kind = word;
            else if (error == std::errc() && end == word.data() + word.size() && std::isfinite(number))
                (option ? option->numbers : numbers).push_back(number);
            else if (word[0] == '#' || (kind == "use" && words.empty()))
                (option ? option->words : words).push_back(word);
            else
                option = &options.emplace_back(Option{word, {}, {}});
        }
    }
    // Gives the first option of that name; paths, which may occur several times, are gone through
    // one by one elsewhere.
    const Option* Find(std::string_view name) const {
        auto found = std::ranges::find(options, name, &Option::name);
        return found == options.end() ? nullptr : &*found;
    }
};

vec3 Three(const std::vector<float>& numbers) {
    if (numbers.size() != 3) throw std::runtime_error("three numbers are needed");
    return {numbers[0], numbers[1], numbers[2]};
}

// A box whose edges are rounded off evenly, however long its sides are.
MeshPtr RoundBox(vec3 size, float round) {
    // The bevel of 0.1 only serves to get the grid and its normals; the real rounding is worked
    // out below.
    auto mesh = MakeBox(round > 0 ? 0.1f : 0);
    // More than half the shortest side would turn the inner box inside out.
    round = std::min({round, size.x / 2, size.y / 2, size.z / 2});
    for (Mesh::Vertex& v : mesh->vertices) {
        // The sign picks a corner of the inner box, and the normal leads out from it. For size 2 1
        // 1 and round 0.1 that corner is 0.9, 0.4, 0.4. No coordinate of the bevelled box is 0, so
        // every sign is 1 or -1.
        v.at = round > 0 ? glm::sign(v.at) * (size / 2.f - round) + v.normal * round : v.at * size;
    }
    return mesh;
}

// Both faces are fans of triangles round the average of the outline's points, so that middle must
// see every edge directly. The points must run anticlockwise, with x to the right and y up, for
// the rim's normals to look outwards, and neighbours must differ to give an edge a direction.
MeshPtr Plate(float thick, const std::vector<vec2>& outline) {
    auto mesh = std::make_shared<Mesh>();
    vec2 middle(0);
    for (vec2 p : outline) middle += p / float(outline.size());
    uint32_t n = uint32_t(outline.size());
    for (float side : {-1.f, 1.f}) {
        uint32_t first = uint32_t(mesh->vertices.size());
        mesh->vertices.push_back({vec3(middle, side * thick / 2), {0, 0, side}, {0.5f, 0.5f}});
        for (vec2 p : outline) mesh->vertices.push_back({vec3(p, side * thick / 2), {0, 0, side}, {0.5f, 0.5f}});
        for (uint32_t i = 0; i < n; ++i) {
            for (uint32_t corner : {first, first + 1 + i, first + 1 + (i + 1) % n}) mesh->triangles.push_back(corner);
        }
    }
    for (uint32_t i = 0; i < n; ++i) {
        vec2 from = outline[i], to = outline[(i + 1) % n], out = glm::normalize(vec2(to.y - from.y, from.x - to.x));
        // Each edge gets four vertices of its own, as the faces need other normals at the same
        // places.
        uint32_t first = uint32_t(mesh->vertices.size());
        for (vec2 p : {from, to})
            for (float side : {-1.f, 1.f}) mesh->vertices.push_back({vec3(p, side * thick / 2), vec3(out, 0), {0, 0}});
        for (uint32_t corner : {0, 1, 2, 2, 1, 3}) mesh->triangles.push_back(first + corner);
    }
    return mesh;
}

// Even noise between 0 and 1, in waves of length 1.
float Noise(vec2 p) {
    // The value depends on the cell alone, so the same file gives the same ground on every call.
    auto at = [](vec2 cell) {
        float value = std::sin(glm::dot(cell, vec2(12.99f, 78.23f))) * 43758.55f;
        return value - std::floor(value);
    };
    vec2 cell = glm::floor(p), t = p - cell;
    // Flattens the blend towards the cell's borders, so that no creases show there: 0.25 becomes
    // 0.156, 0.5 stays 0.5.
    t = t * t * (3.f - 2.f * t);
    float low = glm::mix(at(cell), at(cell + vec2(1, 0)), t.x);
    return glm::mix(low, glm::mix(at(cell + vec2(0, 1)), at(cell + vec2(1, 1)), t.x), t.y);
}

float DistanceTo(vec2 p, const std::vector<vec2>& way) {
    float nearest = 1e9f;
    for (size_t i = 1; i < way.size(); ++i) {
        vec2 along = way[i] - way[i - 1];
        // Clamping keeps the nearest point on the stretch: from (0, 0) to (4, 0), the point (6, 0)
        // gives 1.5, cut to 1, and a distance of 2.
        float t = std::clamp(glm::dot(p - way[i - 1], along) / glm::dot(along, along), 0.f, 1.f);
        nearest = std::min(nearest, glm::distance(p, way[i - 1] + along * t));
    }
    return nearest;
}

using Height = std::function<float(vec2)>;

Height HeightOf(const Line& ground) {
    const Line::Option* hills = ground.Find("hills");
    if (!hills) return [](vec2) { return 0.f; };
    if (hills->numbers.size() != 2) throw std::runtime_error("hills need two numbers");
    // The numbers are copied, because the function is kept after the line it came from is gone.
    return [from = hills->numbers[0], high = hills->numbers[1]](vec2 p) {
        // Flat up to the first number from the origin, then rising over 15 units: with "hills 20
        // 3" a point at 27.5 has half the rise, 1.5, times 0.4 to 1.4 by noise.
        float beyond = std::max(glm::length(p) - from, 0.f) / 15;
        if (beyond == 0) return 0.f;
        return high * std::min(beyond, 1.f) * (0.4f + Noise(p / 9.f));
    };
}

struct Way {
    Color color;
    float wide;
    std::vector<vec2> places;
};

Way WayOf(const Line::Option& path) {
    if (path.words.empty() || path.numbers.size() < 5)
        throw std::runtime_error("a path needs a colour, a width and two places");
    Way way{ReadColor(path.words[0]), path.numbers[0], {}};
    // Number 0 is the width; places follow in pairs, and a single number left at the end is passed
    // over.
    for (size_t i = 1; i + 1 < path.numbers.size(); i += 2)
        way.places.push_back({path.numbers[i], path.numbers[i + 1]});
    return way;
}

MeshPtr GroundMesh(const Line& line, const Height& height) {
    if (line.words.size() != 2 || line.numbers.size() != 2)
        throw std::runtime_error("two colours and two numbers are needed");
    auto mesh = std::make_shared<Mesh>();
    const Color colors[] = {ReadColor(line.words[0]), ReadColor(line.words[1])};
    const float size = line.numbers[0], cell = line.numbers[1];
    // Checked before anything is reserved; the test of cell comes first, so that the division has
    // a divisor above 0.
    if (cell <= 0 || size < cell || size / cell > kMostCells) throw std::runtime_error("too many cells, or none");
    const int n = int(size / cell);
    std::vector<Way> ways;
    for (const Line::Option& option : line.options)
        if (option.name == "path") ways.push_back(WayOf(option));
    mesh->vertices.reserve(size_t(n + 1) * size_t(n + 1));
    mesh->triangles.reserve(6 * size_t(n) * size_t(n));
    for (int row = 0; row <= n; ++row) {
        for (int i = 0; i <= n; ++i) {
            vec2 p = vec2(i, row) * cell - size / 2;
            // The two heights are 1 unit apart, so their difference is the slope itself.
            float slopeX = height(p + vec2(0.5f, 0)) - height(p - vec2(0.5f, 0));
            float slopeZ = height(p + vec2(0, 0.5f)) - height(p - vec2(0, 0.5f));
            // Broad patches and fine grain: the weights add up to 1, so the mix stays between the
            // two colours.
            Color color = glm::mix(colors[0], colors[1], Noise(p / 4.f) * 0.7f + Noise(p / 1.3f) * 0.3f);
            for (const Way& way : ways) {
                // Above 0 inside the path, below 0 outside. Noise lets the half width vary from
                // 0.8 to 1.3 times its nominal value, for a ragged border.
                float edge = way.wide / 2 * (0.8f + 0.5f * Noise(p / 2.f)) - DistanceTo(p, way.places);
                // The border fades over one cell: half the colour at edge 0, all of it from half a
                // cell inwards. Later paths cover earlier ones.
                color = glm::mix(color, way.color, std::clamp(edge / cell + 0.5f, 0.f, 1.f));
            }
            mesh->vertices.push_back({{p.x, height(p), p.y}, glm::normalize(vec3(-slopeX, 1, -slopeZ)), {0, 0}, color});
        }
    }
    for (int row = 0; row < n; ++row) {
        for (int i = 0; i < n; ++i) {
            uint32_t a = uint32_t(row * (n + 1) + i), b = a + uint32_t(n) + 1;
            for (uint32_t corner : {a, b, a + 1, a + 1, b, b + 1}) mesh->triangles.push_back(corner);
        }
    }
    return mesh;
}

// What is below is a little darker and cooler: a round look without a round light.
void Shade(Mesh& mesh, const Color& color, bool shines) {
    float low = 1e9f, high = -1e9f;
    for (const Mesh::Vertex& v : mesh.vertices) {
        low = std::min(low, v.at.y);
        high = std::max(high, v.at.y);
    }
    for (Mesh::Vertex& v : mesh.vertices) {
        // A shape without height counts as all top, which also avoids dividing by 0.
        float up = high > low ? (v.at.y - low) / (high - low) : 1;
        vec3 shade = shines ? vec3(1) : glm::mix(vec3(0.72f, 0.72f, 0.82f), vec3(1.02f), up);
        // Alpha serves as a mark here: 0 tells the light pass in Builder to leave the vertex as it
        // is.
        v.color = Color(vec3(color) * shade, shines ? 0 : 1);
    }
}

struct Light {
    vec3 at, color;
    float reach;
};

class Builder {
public:
    // Accepts a bare list of lines, or an object with "shapes" and, if wanted, named "lists"; an
    // object without "shapes" throws.
    explicit Builder(const Json& json) : m_lists(json.is_object() ? json.value("lists", Json()) : Json()) {
        Add(json.is_object() ? json.at("shapes") : json, mat4(1), 0);
        for (Mesh::Vertex& v : m_mesh->vertices) { // what shines by itself gets no more
            vec3 bright(0);
            // Runs after all lines are added, so a light also reaches shapes named before it.
            // Strength falls with the square: at half the reach 0.25 is left. Surfaces turned away
            // still get 0.2 of it, those facing the light all.
            for (const Light& light : m_lights) {
                vec3 towards = light.at - v.at;
                float near = std::max(1 - glm::length(towards) / light.reach, 0.f);
                if (near > 0)
                    bright += light.color * near * near * (0.6f + 0.4f * glm::dot(glm::normalize(towards), v.normal));
            }
            bright = glm::min(bright, 1.f);
            vec3 color(v.color.r, v.color.g, v.color.b);
            // The stored parts run from 0 to 255 and are brought back to 0 to 1. The added 0.16
            // brightens even black, which multiplying alone could not.
            if (v.color.a) v.color = Color(color / 255.f * (1.f + 0.9f * bright) + bright * 0.16f, v.color.a / 255.f);
        }
    }
    MeshPtr m_mesh = std::make_shared<Mesh>();

private:
    void Add(const Json& list, const mat4& place, int nDepth) {
        // The top list has depth 0. A list that uses itself would never end, so nesting beyond 8
        // is refused, whether it goes in a circle or not.
        if (nDepth > 8) throw std::runtime_error("shapes use themselves");
        for (const Json& text : list) {
            try {
                // An entry that is no string throws here as well. Errors inside a used list pass
                // through here once for each level, so the message shows the whole chain of lines.
                AddLine(Line(text), place, nDepth);
            } catch (const std::exception& e) { throw std::runtime_error(text.dump() + ": " + e.what()); }
        }
    }

    void AddLine(const Line& line, const mat4& outer, int nDepth) {
        // Counts lines each time they are used, not as written, which stops small lists that use
        // one another many times over. The check comes before the line's work, so one line may
        // still go past the limit.
        if (++m_nLines > kMostLines || m_mesh->vertices.size() > kMostVertices || m_lights.size() > kMostLights)
            throw std::runtime_error("the mesh is too large");
        // The order is fixed, whatever the order in the text: points are scaled first, then
        // turned, then moved. Otherwise "at" would be stretched and swung round as well.
        mat4 place(1);
        if (auto* at = line.Find("at")) place = glm::translate(place, Three(at->numbers));
        // Adds the ground's height at the line's own x and z, before the outer placement applies;
        // without an earlier ground line that height is 0.
        if (line.Find("drop")) place[3].y += m_height({place[3].x, place[3].z});
        if (auto* turn = line.Find("turn")) place = place * glm::mat4_cast(Euler(Three(turn->numbers)));
        if (auto* by = line.Find("by"))
            place = glm::scale(place, by->numbers.size() == 1 ? vec3(by->numbers[0]) : Three(by->numbers));
        AddAt(line, outer * place, nDepth);
        // The mirror is applied after the line's own placement, so the place is mirrored too: an
        // arm at x = 2 gets a partner at -2.
        if (line.Find("twin")) AddAt(line, outer * glm::scale(mat4(1), {-1, 1, 1}) * place, nDepth);
    }

    void AddAt(const Line& line, const mat4& place, int nDepth) {
        if (line.kind == "use") {
            // The name must be known to exist before the lookup below, since a constant JSON
            // object can't add a missing key.
            if (line.words.empty() || !m_lists.contains(line.words[0])) throw std::runtime_error("no such list");
            return Add(m_lists[line.words[0]], place, nDepth + 1);
        }
        if (line.kind == "ground") {
            // Set before the mesh is made and kept for later drops; a further ground line replaces
            // it. With "hidden" only the heights count.
            m_height = HeightOf(line);
            if (!line.Find("hidden")) Append(*GroundMesh(line, m_height), place);
            return;
        }
        if (line.words.size() != 1) throw std::runtime_error("a colour is needed");
        Color color = ReadColor(line.words[0]);
        if (line.kind == "light") {
            if (line.numbers.size() != 1) throw std::runtime_error("a reach is needed");
            // Only the origin of the placement is used, so scaling moves a light but does not
            // change its reach.
            m_lights.push_back({vec3(place[3]), vec3(color), line.numbers[0]});
            return;
        }
        MeshPtr mesh = Shape(line);
        // Shading is handed over as a function because it needs the heights after the move.
        Append(*mesh, place, [&](Mesh& m) { Shade(m, color, line.Find("shine") || line.kind == "picture"); });
    }

    static MeshPtr Shape(const Line& line) {
        const Line::Option *sides = line.Find("sides"), *round = line.Find("round");
        float asked = sides && !sides->numbers.empty() ? sides->numbers[0] : 10;
        // Tested while still a float, so the conversion below can't overflow; 6.9 then becomes 6.
        if (asked < 2 || asked > kMostSides) throw std::runtime_error("too many sides, or too few");
        int nSides = int(asked);
        std::vector<vec2> points;
        // Starts at 1 for a plate, whose first number is its thickness, and at 0 for the others.
        for (size_t i = line.kind == "plate"; i + 1 < line.numbers.size(); i += 2)
            points.push_back({line.numbers[i], line.numbers[i + 1]});
        if (line.kind == "box")
            return RoundBox(Three(line.numbers), round && !round->numbers.empty() ? round->numbers[0] : 0);
        if (line.kind == "picture" && !points.empty()) {
            MeshPtr plate = MakePlate();
            for (Mesh::Vertex& v : plate->vertices) v.at *= vec3(points[0], 1);
            return plate;
        }
        // A turned body needs two points and a plate three; with fewer, they fall through to the
        // error below.
        if (line.kind == "turned" && points.size() > 1) return MakeTurned(points, nSides);
        if (line.kind == "plate" && points.size() > 2) return Plate(line.numbers[0], points);
        if (line.kind != "ball") throw std::runtime_error("no such shape, or too few numbers");
        MeshPtr ball = MakeBall(nSides);
        for (Mesh::Vertex& v : ball->vertices) {
            v.at *= Three(line.numbers);
            // Normals are divided where places are multiplied, which keeps them upright on a
            // stretched ball. A size of 0 has no such normal.
            v.normal = glm::normalize(v.normal / Three(line.numbers));
        }
        return ball;
    }

    // Changes the given mesh itself, so callers pass one made just for this.
    void Append(Mesh& moved, const mat4& place, const std::function<void(Mesh&)>& paint = {}) {
        // The inverse transpose keeps normals at right angles to the surface when the scale is
        // uneven; it needs a scale other than 0 on each axis.
        glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(place)));
        for (Mesh::Vertex& v : moved.vertices) {
            v.at = vec3(place * vec4(v.at, 1));
            v.normal = glm::normalize(turn * v.normal);
        }
        if (paint) paint(moved);
        uint32_t first = uint32_t(m_mesh->vertices.size());
        // Past 4000 vertices room for a whole map is taken at once; later calls change nothing
        // while that room suffices.
        if (first > kMap / 50) { // no figure is so large
            m_mesh->vertices.reserve(kMap);
            m_mesh->triangles.reserve(6 * kMap);
        }
        m_mesh->vertices.insert(m_mesh->vertices.end(), moved.vertices.begin(), moved.vertices.end());
        // The shape's corners count from 0, so they move up by the number of vertices that were
        // there before it.
        for (uint32_t& corner : moved.triangles) corner += first;
        m_mesh->triangles.insert(m_mesh->triangles.end(), moved.triangles.begin(), moved.triangles.end());
    }

    const Json m_lists;
    Height m_height = [](vec2) { return 0.f; };
    std::vector<Light> m_lights;
    size_t m_nLines = 0;
};

}

// The builder is gone after this line; the shared pointer keeps the mesh alive.
MeshPtr MakeMesh(const Json& json) { return Builder(json).m_mesh; }
}
