/*
 * Builds one object template for each figure out of its family's bones, pieces and colours, and
 * prepares the movements of each family. The constructor reads the folder, fills in the families
 * that are like another, and only then makes movements and templates, since both need the
 * filled-in family. MakeFigure works on copies of the family's bones and colours, so what one
 * figure wears doesn't reach the next. PathOf finds a bone by its name, and the path it gives is
 * also the key for the shapes on that bone.
 */
#include "figures.h"

// The path of a bone among those of its family: "Hips/Chest/Head".
static std::string PathOf(const Json& bones, const std::string& name) {
    // Looks below a bone before it goes on to the next one, so of two bones with the same name the
    // first on this way counts.
    for (auto& [bone, about] : bones.items()) {
        if (bone == name) return bone;
        if (!about.contains("children")) continue;
        if (std::string path = PathOf(about["children"], name); !path.empty()) return bone + "/" + path;
    }
    return "";
}
static Json& BoneAt(Json& bones, const std::string& path) {
    Json* found = nullptr;
    Json* among = &bones;
    for (size_t at = 0; at < path.size();) {
        size_t slash = std::min(path.find('/', at), path.size());
        found = &(*among)[path.substr(at, slash - at)];
        // After the last step this leaves a null "children" at a bone that had none, which
        // update() in MakeFigure turns into an object. The path mustn't be empty, or found stays
        // null.
        among = &(*found)["children"];
        at = slash + 1;
    }
    return *found;
}

// Hangs over a head and tells the side. Scripts look for both among what is active, and then hide one.
static Json Marker(const char* color) {
    return {{"MeshRenderer",
             {{"material", "Plain"},
              {"parts", {{"", {std::string("turned ") + color + " 0 0 0.16 0.28 0 0.4 sides 4 shine"}}}}}}};
}

static Json MakeFigure(const std::string& name, const Json& figure, const Json& family) {
    Json bones = family.at("bones"), colors = family.at("colors"), shapes = Json::object();
    if (figure.contains("colors")) colors.update(figure["colors"]);
    auto wear = [&](const Json& piece) {
        for (auto& [bone, worn] : piece.items()) {
            std::string path = PathOf(bones, bone);
            if (path.empty()) throw std::runtime_error("no bone is called " + bone);
            // What hangs here is among the bones from now on, so a piece worn later can name it as
            // a bone.
            if (worn.is_object()) { // objects that hang on it
                BoneAt(bones, path)["children"].update(Paint(worn, colors));
            } else {
                for (auto& line : Paint(worn, colors)) shapes[path].push_back(line);
            }
        }
    };
    const Json& pieces = family.at("pieces");
    for (const std::string piece : figure.at("wears")) {
        if (!pieces.contains(piece)) throw std::runtime_error("no piece is called " + piece);
        wear(pieces[piece]);
    }
    if (figure.contains("own")) wear(figure["own"]);
    if (figure.contains("widths")) { // of single parts, without what hangs on them
        for (auto& [bone, width] : figure["widths"].items()) {
            Json& lines = shapes[PathOf(bones, bone)];
            std::string by;
            for (float factor : width) by += " " + std::to_string(factor);
            // The lines become a list that is used once, stretched: widths of 1.2 1 1.2 give "use
            // part by 1.200000 1.000000 1.200000". This has to follow all that is worn, as
            // push_back fails once the lines are an object.
            lines = {{"lists", {{"part", lines}}}, {"shapes", {"use part by" + by}}};
        }
    }

    const float size = figure.value("size", 1.f) * family.value("size", 1.f);
    const float height = figure.value("height", family.value("height", 2.f)) * size;
    // The division undoes the scale of "Anim" above it: at size 2 it lies at 0.025, which is 0.05
    // in the end.
    bones["Shadow"] = {{"at", {0, 0.05f / size, 0}},
                       {"turn", {90, 0, 0}},
                       {"scale", figure.value("shadow", family.value("shadow", 1.2f))},
                       {"MeshRenderer", {{"material", "Shadow"}, {"parts", {{"", {"picture #ffffff 1 1"}}}}}}};
    Json anim = {
        {"scale", size},
        {"Animator",
         {{"animations", {{"model", name}, {"motions", figure.at("family")}, {"pace", figure.value("pace", 1.f)}}}}},
        {"MeshRenderer", {{"material", "Figure_Hit_Shader"}, {"parts", shapes}}},
        {"children", bones}};
    // The pointer is beside "Anim" and not scaled with it, so the height has the size in it
    // already: 2 high at size 1.5 puts it at 3.4.
    Json point = {{"at", {0, height + 0.4f, 0}},
                  {"children", {{"Trn_Point_Blue", Marker("#58c8e0")}, {"Trn_Point_Red", Marker("#e05840")}}}};
    Json range = {{"SphereCollider", {{"radius", figure.value("reach", 3.5f)}, {"sensor", true}}}};
    return {
        {"children",
         {{"Trn_Model_Vehicle", {{"children", {{"Anim", anim}}}}},
          {"Trn_InGame_Pointer",
           {{"children",
             {{"Part_AttackRangeCheck", range}, {"Part_InGame_Pointer", {{"children", {{"Trn_Point", point}}}}}}}}}}}};
}

// Who lunges keeps the shadow below: it goes with the part that carries the others, but stays on the ground.
static Json WithShadow(Json motions) {
    for (auto& motion : motions) {
        Json& parts = motion.at("parts");
        for (const char* root : {"Hips move", "Body move"}) {
            if (!parts.contains(root)) continue;
            Json keys = parts[root];
            // Only the copy loses its third number; the root keeps its own keys and still goes up
            // and down.
            for (Json& key : keys) key.at(2) = 0;
            parts["Shadow move"] = keys;
        }
    }
    return motions;
}

Figures::Figures(const std::filesystem::path& folder) {
    Json all = ReadJsons(folder);
    for (auto& [family, about] : all.items()) { // what one doesn't say is as with the family that it is like
        if (!about.contains("like")) continue;
        Json merged = all.at(about["like"].get<std::string>());
        // Objects merge key by key, a list replaces the whole list, and null takes a key away.
        merged.merge_patch(about);
        about = merged;
    }
    for (auto& [family, about] : all.items())
        if (about.contains("motions")) motions[family] = WithShadow(about["motions"]);
    // By now a family has its movements, even borrowed ones, so whatever has none is a list of
    // figures.
    for (auto& [file, about] : all.items()) {
        if (about.contains("motions")) continue;
        for (auto& [name, figure] : about.items()) {
            try {
                templates[name] = MakeFigure(name, figure, all.at(figure.at("family").get<std::string>()));
            } catch (const std::exception& e) { throw std::runtime_error("figure " + name + ": " + e.what()); }
        }
    }
}
