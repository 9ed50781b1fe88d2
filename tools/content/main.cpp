// make_content ASSETS CONTENT BUNDLE [MADE]     makes one of the bundles that the game loads (CONTENT/res/BUNDLE.gab)
//                                               from the texts in ASSETS; "windows", "effects" and "music" from what
//                                               make_layouts and make_sounds have made
// make_content ASSETS CONTENT built_in          what the game brings along (CONTENT/built_in.gab)
// make_content ASSETS CONTENT list BUNDLE...    tells in CONTENT/res/assets.json which of them holds which asset
#include "atlas.h"
#include "core/files.h"
#include "engine/assets/assets.h"
#include "figures.h"
#include "maps.h"
#include <iostream>
#include <span>

using std::filesystem::path;

static void AddAll(BundleWriter& bundle, const Json& objects, const std::string& kind) {
    // One key can stand for several names, and then each of them gets the whole object.
    for (auto& [names, object] : objects.items())
        for (auto& name : Names(names)) bundle.AddJson(name, kind, object);
}

// The object templates of all windows, and what they look like.
static void AddWindows(BundleWriter& bundle, const Json& windows, const Json& fonts, const Atlas& atlas) {
    AddAll(bundle, windows, "template");
    for (auto& [name, font] : fonts.items()) bundle.Add(name, "font", "", font);
    // Picture and sprite list come from the same atlas, as the sprites are places in that very
    // picture. The three assets find each other by name: the text names the material, and the
    // material names the texture.
    bundle.Add("Atlas_UI", "texture", WritePng(atlas.image));
    bundle.AddJson("Atlas_UI_Material", "material", {{"texture", "Atlas_UI"}, {"lit", false}});
    bundle.AddJson("Atlas_UI_TextAsset", "text",
                   {{"Atlas_UI", {{"Material", "Atlas_UI_Material"}, {"spriteList", atlas.sprites}}}});
}

static Json Portraits(const Figures& figures) {
    Json portraits;
    // Only the names of the templates matter here: Hero_Warrior gives "Portrait_Hero_Warrior",
    // also known as "plane_icon_Hero_Warrior".
    for (auto& [name, figure] : figures.templates)
        portraits["Portrait_" + name] = {{"like", "portrait"}, {"face", name}, {"also", "plane_icon_" + name}};
    return portraits;
}

static void AddSound(BundleWriter& bundle, const std::string& kind, const path& file,
                     const std::vector<std::string>& names, const Json& more = Json::object()) {
    const auto ogg = ReadFile(file);
    // The sounds have to be made before the bundle; a missing one stops it here instead of staying
    // silent in the game.
    if (!ogg) throw std::runtime_error("can't read " + file.string());
    bundle.Add(names.at(0), kind, ByteView(*ogg).text(), more);
    // The bytes go in once, under the first name; the others are added as names for that one.
    for (size_t i = 1; i < names.size(); ++i) bundle.AddName(names[i], names[0]);
}

static BundleWriter MakeBundle(const std::string& name, const path& assets, const path& res, const path& made) {
    BundleWriter bundle;
    Pictures pictures(assets / "pictures", res);
    // What "made" is depends on the bundle: a folder of sounds for "effects" and "music", a JSON
    // file for "windows" and "built_in". The others don't look at it.
    if (name == "figures") {
        const Figures figures(assets / "figures");
        AddAll(bundle, figures.motions, "animator");
        AddAll(bundle, figures.templates, "template");
    } else if (name == "maps") {
        AddAll(bundle, MakeMaps(assets / "maps"), "template");
    } else if (name == "materials") {
        pictures.Add(bundle, pictures.File("textures"));
        AddAll(bundle, ReadJson(assets / "pictures" / "materials.json"), "material");
    } else if (name == "objects") {
        for (auto& templates : ReadJsons(assets / "objects")) AddAll(bundle, templates, "template");
    } else if (name == "effects") {
        const Json effects = ReadJson(assets / "sounds" / "effects.json");
        // The file is called after the first name of the key. Its takes follow each other in it,
        // so their number goes along: takes of 0, 2 and -2 give 3, and an effect without any
        // counts as 1.
        for (auto& [key, effect] : effects.items())
            AddSound(bundle, "sound", made / (Names(key)[0] + ".ogg"), Names(key),
                     {{"takes", effect.value("takes", Json{0}).size()}});
    } else if (name == "music") {
        const Json more = ReadJson(assets / "sounds" / "music.json"); // names
        // The pieces in the assets decide what goes in, not the sounds that have been made. The
        // stem is the first name, because the sound is called after it; music.json can add more,
        // parted by spaces.
        for (auto& piece : std::filesystem::directory_iterator(assets / "sounds" / "music")) {
            const std::string file = piece.path().stem().string();
            AddSound(bundle, "music", made / (file + ".ogg"), Names(file + ' ' + more.value(file, "")));
        }
    } else if (name == "windows") {
        AddWindows(bundle, ReadJson(made), ReadJson(assets / "fonts.json"), MakeAtlas(pictures));
    } else if (name == "built_in") {
        const Json own = ReadJson(assets / "built_in.json");
        for (auto& [asset, text] : own.at("texts").items()) bundle.Add(asset, "text", text.get<std::string>());
        // Reading and dumping it again takes out the line breaks and indents, and text that isn't
        // JSON fails here.
        bundle.Add("PatchViewStringInfoz", "text", ReadJson(made).dump());
        pictures.Add(bundle, own.at("pictures"));
    } else {
        // Any name without a branch of its own ends here, and is taken for that of a file of
        // pictures.
        pictures.Add(bundle, name == "portraits" ? Portraits(Figures(assets / "figures")) : pictures.File(name));
    }
    return bundle;
}

// Where each asset is, by its name in small letters.
static void WriteList(const path& res, std::span<const std::string> bundles) {
    nlohmann::json list;
    for (auto& name : bundles) {
        // The bundles are read back from the disk, so they have to be written before the list is.
        auto bundle = engine::Bundle::Open(res / (name + ".gab"));
        if (!bundle) throw std::runtime_error("can't read the bundle " + name);
        for (std::string key : bundle->Names()) {
            // tolower needs the unsigned char, as a negative value is undefined for it.
            std::ranges::transform(key, key.begin(), [](unsigned char c) { return std::tolower(c); });
            // Names that differ only in capitals, such as "Icon" and "icon", are the same key
            // here, also within one bundle.
            if (list.contains(key))
                throw std::runtime_error("two assets are called " + key + ", in " + name + " and " + list[key].dump());
            list[key] = name;
        }
    }
    // Written last, so a clash or an unreadable bundle leaves the former list as it was.
    WriteFile(res / "assets.json", list.dump(1));
}

int main(int argc, char** argv) {
    const std::vector<std::string> args(argv + 1, argv + argc);
    if (args.size() < 3) {
        std::cerr << "usage: make_content ASSETS CONTENT BUNDLE [MADE] | ASSETS CONTENT list BUNDLE...\n";
        return 2;
    }
    try {
        const path content = args[1], res = content / "res";
        const std::string& name = args[2];
        // MADE is whatever comes last. Without it that is the bundle's own name, which doesn't
        // matter to those that never read it.
        if (name == "list")
            WriteList(res, std::span(args).subspan(3));
        else
            MakeBundle(name, args[0], res, args.back()).Write((name == "built_in" ? content : res) / (name + ".gab"));
        return 0;
    } catch (const std::exception& e) {
        // Whatever was thrown on the way ends as one message and status 1; wrong usage has 2.
        std::cerr << "make_content: " << e.what() << '\n';
        return 1;
    }
}
