/*
 * Makes the templates of the maps, and one for the paths of the waves, from lists of props and
 * places. MakeMap writes the ground as a line of text, then scatters each thing by chance: Measure
 * tells how much room it takes, and isFree whether a spot is still open. What finds a place
 * becomes a "use" line in one of two meshes, and its lamps become lights and halos. Chance hangs
 * on a seed and on the order of the rolls, so another roll in between moves all that follows.
 */
#include "maps.h"
#include "core/dice.h"
#include "engine/drawing/shapes.h"
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <sstream>

using engine::vec2;
using engine::vec3;

namespace {

// For whatever a map does not colour itself.
const Json kColors = {{"leaf", "#5c8a50"},  {"wood", "#7a5a42"},  {"brass", "#d8a048"},    {"flame", "#ffc068"},
                      {"stone", "#7c7c88"}, {"bloom", "#d87a6a"}, {"snow", "#ecf0f4"},     {"metal", "#6c6c78"},
                      {"ember", "#ff8a3a"}, {"cloth", "#8c4c54"}, {"door", "#a84a3c"},     {"roof", "#5c4c5c"},
                      {"honey", "#e8a838"}, {"ice", "#b8e4f8"},   {"lamplight", "#ffc068"}};

// What scattering has to know of a thing, in its own measures before it is turned, sized and
// placed.
struct Thing {
    float radius = 0, height = 0;
    struct Light {
        vec3 at;
        // The reach stays text, since it is only handed on to another line.
        std::string color, reach;
    };
    std::vector<Light> lights;
};

// The list has to exist, which MakeMap checks before. Building the mesh also counts what the thing
// takes from other lists.
Thing Measure(const Json& lists, const std::string& name) {
    Thing thing;
    auto mesh = engine::MakeMesh({{"lists", lists}, {"shapes", {"use " + name}}});
    for (auto& v : mesh->vertices) {
        // Measured from the thing's origin and not from its middle, as it is turned round that
        // point.
        thing.radius = std::max(thing.radius, glm::length(vec2(v.at.x, v.at.z)));
        thing.height = std::max(thing.height, v.at.y);
    }
    for (const std::string line : lists[name]) {
        std::istringstream words(line);
        std::string kind, at;
        Thing::Light light;
        // Reads "light COLOR REACH at X Y Z". Other lines may fail halfway, which does no harm as
        // their kind drops them. Lights within a list that this one uses aren't found.
        words >> kind >> light.color >> light.reach >> at >> light.at.x >> light.at.y >> light.at.z;
        if (kind == "light") thing.lights.push_back(light);
    }
    return thing;
}

Json Place(vec3 at, float turn = 0) { return {{"at", {at.x, at.y, at.z}}, {"turn", {0, turn, 0}}}; }

// A picture that always faces the camera: the glow around a lamp.
Json Halo(vec3 at, const std::string& color, float size) {
    Json halo = Place(at);
    halo["scale"] = size;
    // The added digits are the alpha: #ffc068 becomes #ffc06870, 112 of 255. So the colour has to
    // come with six digits.
    halo["MeshRenderer"] = {
        {"material", "Glow"}, {"facing", true}, {"color", color + "70"}, {"parts", {{"", {"picture #ffffff 1 1"}}}}};
    return halo;
}

Json MakeMap(const Json& map, const Json& props, const Json& places, int nSeed) {
    Json colors = kColors;
    if (map.contains("colors")) colors.update(map["colors"]);
    const Json lists = Paint(props, colors);
    // A map with a "floor" is flat: it needs no hills and no road, and its water isn't looked at.
    const bool roofed = map.contains("floor");
    const std::vector<float> road = places.at("road");

    auto way = [&](const std::string& color, const char* width, const char* where) {
        std::string line = " path " + color + width;
        for (float number : places.at(where)) line += " " + std::to_string(number);
        return line;
    };
    // The 120 is also the size of the box that "Ground" collides with below.
    std::string ground = "ground " + map.at(roofed ? "floor" : "ground").get<std::string>() + " 120 1.5";
    if (!roofed) {
        ground += " hills 30 " + std::to_string(map.at("hills").get<float>()) + way(map.at("road"), " 4", "road");
        if (map.contains("water")) ground += way(map["water"], " 16", "water");
    }
    // Nobody has to walk round grass, so what is low grows in a mesh of its own.
    Json shapes = {ground}, plants = {ground + " hidden"}, used = Json::object(), children = Json::object();

    Dice dice(nSeed);
    std::vector<std::pair<vec2, float>> taken; // places and how far from them all is full
    for (const Json& wave : places.at("paths")) taken.push_back({{wave.at(0), wave.at(1)}, 5.f});
    // The middles of the waves' paths come first in the list, so this number is enough to skip
    // them for low things.
    const size_t nWaves = taken.size();
    auto isFree = [&](vec2 at, float radius, bool low) {
        // The road is a flat list of x and z, and i is the end of a stretch: six numbers give two
        // stretches, at 2 and 4.
        for (size_t i = 2; i + 1 < road.size() && !roofed; i += 2) { // the road stays clear
            vec2 from(road[i - 2], road[i - 1]), along = vec2(road[i], road[i + 1]) - from;
            // The nearest point of the stretch, held between its ends. Two points in a row have to
            // differ, as the length divides.
            float t = std::clamp(glm::dot(at - from, along) / glm::dot(along, along), 0.f, 1.f);
            // 2 is half the width of 4 that the road is painted with.
            if (glm::distance(at, from + along * t) < 2 + radius) return false;
        }
        return std::none_of(taken.begin() + (low ? nWaves : 0), taken.end(),
                            [&](auto& o) { return glm::distance(o.first, at) < o.second + radius; });
    };
    for (const Json& about : map.at("things")) {
        const std::string thing = about.at(0);
        if (!lists.contains(thing)) throw std::runtime_error("nothing is called " + thing);
        used.update({{thing, lists[thing]}});
        const Thing measures = Measure(lists, thing);
        // Thirty tries for each one wanted, so 10 get 300 between them. A crowded map ends up with
        // fewer instead of looking for room forever.
        for (int left = about.at(1), tries = left * 30; left > 0 && tries > 0; --tries) {
            float turn = dice.RollFloat(0, 360), away = dice.RollFloat(about.at(2), about.at(3)),
                  size = dice.RollFloat(0.85f, 1.2f);
            vec2 at = vec2(std::sin(glm::radians(turn)), std::cos(glm::radians(turn))) * away;
            // A bit less than the real radius, so neighbours may touch: 2 at size 1 counts as 1.6.
            float radius = measures.radius * size * 0.8f;
            // Taken before the size, so all of one kind go into the same mesh. Whatever bears a
            // light is never low.
            const bool low = measures.height < 1 && measures.lights.empty();
            if (!isFree(at, radius, low)) continue;
            taken.push_back({at, radius});
            --left;
            // Half a turn on from its direction it looks back at the middle, give or take 50
            // degrees.
            float faces = turn + 180 + dice.RollFloat(-50, 50);
            std::ostringstream line;
            line << "use " << thing << " at " << at.x << " 0 " << at.y << " turn 0 " << faces << " 0 by " << size
                 << " drop";
            (low ? plants : shapes).push_back(line.str());
            for (auto& light : measures.lights) {
                // The light goes the way of its thing: sized, then turned, then moved.
                vec3 place = vec3(at.x, 0, at.y) + engine::Euler({0, faces, 0}) * (light.at * size);
                children["Light_" + std::to_string(children.size())] = Halo(place, light.color, 5);
                std::ostringstream shine;
                shine << "light " << light.color << ' ' << light.reach << " at " << place.x << ' ' << place.y << ' '
                      << place.z;
                plants.push_back(shine.str());
            }
        }
    }
    for (auto& [thing, lines] : used.items()) // lists that others use
        for (const std::string line : Json(lines))
            if (line.starts_with("use ")) {
                // From "use lamp at 0 1 0" this takes "lamp". If nothing follows the name, the
                // rest of the line is taken.
                std::string other = line.substr(4, line.find(' ', 4) - 4);
                used.update({{other, lists.at(other)}});
            }

    // The box is 1 thick and its centre 0.5 down, so its top is flat at 0, whatever the hills look
    // like.
    children["Ground"] = {
        {"layer", "MapGround"},
        {"tag", "Ground"},
        {"Ground", Json::object()},
        {"BoxCollider", {{"size", {120, 1, 120}}, {"center", {0, -0.5, 0}}}},
        {"MeshRenderer", {{"material", "Plain"}, {"parts", {{"", {{"lists", used}, {"shapes", shapes}}}}}}}};
    // These begin with the same ground, hidden, so that both meshes know the same hills.
    children["Plants"] = {
        {"MeshRenderer", {{"material", "Plain"}, {"parts", {{"", {{"lists", used}, {"shapes", plants}}}}}}}};
    children["Sun"] = {{"turn", {52, 10, 0}}, {"Sunlight", {{"color", map.at("sun")}, {"ambient", map.at("shade")}}}};
    children["Fireflies"] = {{"at", {0, 2.5, 0}},
                             {"ParticleSystem",
                              {{"material", "Glow"},
                               {"loop", true},
                               {"playOnAwake", true},
                               {"rate", 7},
                               {"life", {3, 6}},
                               {"speed", {0.2, 0.7}},
                               {"size", {0.2, 0.42}},
                               {"spread", {44, 3, 44}},
                               {"fadeIn", 0.4},
                               {"color", "#ffd880"},
                               {"endColor", "#ffb04000"}}}};
    // The map's own group comes second and replaces posts of the same name. Without one, "all" is
    // simply done twice. A post is x, z and its turn.
    for (const std::string& group : {std::string("all"), map.value("posts", std::string("all"))})
        for (auto& [post, at] : places.at("posts").at(group).items())
            children[post] = Place({at.at(0), 0, at.at(1)}, at.at(2));
    return {{"children", children}};
}

Json MakePaths(const Json& paths) {
    Json children = Json::object();
    for (auto& [path, middle] : paths.items()) {
        Json points = Json::object();
        for (int i = 0; i < 5; ++i) { // the first in the middle, the others round it
            // Quarter turns: POS-1 is at x 3.2, POS-2 at z -3.2, POS-3 at x -3.2 and POS-4 at z
            // 3.2.
            float turn = i * glm::radians(90.f), away = i ? 3.2f : 0;
            points["POS-" + std::to_string(i)] = Place({std::sin(turn) * away, 0, std::cos(turn) * away});
        }
        float x = middle.at(0), z = middle.at(1);
        // Turns the path to the middle of the map: at x 10, z 0 that is -90 degrees. The points
        // are its children and turn with it.
        children[path] = Place({x, 0, z}, glm::degrees(std::atan2(-x, -z)));
        children[path]["children"] = points;
    }
    return {{"children", children}};
}

}

std::map<std::string, Json> MakeMaps(const std::filesystem::path& folder) {
    const Json props = ReadJson(folder / "props.json"), places = ReadJson(folder / "places.json");
    std::map<std::string, Json> made{{"Battle_Paths", MakePaths(places.at("paths"))}};
    const Json maps = ReadJson(folder / "maps.json");
    for (auto& [name, map] : maps.items()) {
        try {
            // The seed is how many templates there are so far: 1 for the first map, as the paths
            // are in already. A map put before others gives those another seed, and so another
            // look.
            made[name] = MakeMap(map, props, places, int(made.size()));
        } catch (const std::exception& e) { throw std::runtime_error("map " + name + ": " + e.what()); }
    }
    return made;
}
