// make_content ASSETS CONTENT WINDOWS: makes the bundles that the game loads (CONTENT/res/*.gab) from the text files in
// ASSETS and the windows that make_layouts has made, and what it brings along (CONTENT/built_in.gab).
#include "atlas.h"
#include "bundle.h"
#include "core/files.h"
#include "figures.h"
#include "maps.h"
#include "pictures.h"
#include "portraits.h"
#include "sounds.h"
#include <iostream>

static void AddAll(BundleWriter& bundle, const Json& objects, const std::string& kind) {
    for (auto& [name, object] : objects.items()) bundle.AddJson(name, kind, object);
}

static void AddPictures(BundleWriter& bundle, const Json& pictures) {
    for (auto& [name, about] : pictures.items())
        bundle.Add(name, "texture", WritePng(PaintPicture(about)), {{"repeat", about.value("repeat", false)}});
}

static void AddIcons(BundleWriter& bundle, const Json& icons) {
    constexpr int kSize = 128;
    Photographer photographer(kSize);
    std::map<std::string, engine::Image> backs;
    for (auto& [name, paint] : icons.at("backs").items())
        backs[name] = PaintPicture({{"size", kSize}, {"paint", paint}});
    for (auto& [name, icon] : icons.at("icons").items()) {
        try {
            bool lies = icon.is_object();
            engine::Image image = photographer.TakeThing(
                {{"lists", icons.at("lists")}, {"shapes", lies ? icon.at("shapes") : icon}}, lies ? 0.62f : 0.92f);
            if (lies) image = LayOver(backs.at(icon.at("back")), image);
            bundle.Add(name, "texture", WritePng(image));
        } catch (const std::exception& e) { throw std::runtime_error("icon " + name + ": " + e.what()); }
    }
}

// The object templates of all windows, and what they look like.
static void AddWindows(BundleWriter& bundle, const Json& windows, const Json& fonts, const Json& widgets) {
    AddAll(bundle, windows, "template");
    for (auto& [name, font] : fonts.items()) bundle.Add(name, "font", "", font);
    const Atlas atlas = MakeAtlas(widgets);
    bundle.Add("Atlas_UI", "texture", WritePng(atlas.image));
    bundle.AddJson("Atlas_UI_Material", "material", {{"texture", "Atlas_UI"}, {"lit", false}});
    bundle.AddJson("Atlas_UI_TextAsset", "text",
                   {{"Atlas_UI", {{"Material", "Atlas_UI_Material"}, {"spriteList", atlas.sprites}}}});
}

static int Run(const std::filesystem::path& assets, const std::filesystem::path& content,
               const std::filesystem::path& windows) {
    std::map<std::string, BundleWriter> bundles;
    const Figures figures(assets / "figures");
    for (auto& [family, motions] : figures.motions) bundles["figures"].AddJson(family, "animator", motions);
    for (auto& [name, figure] : figures.templates) bundles["figures"].AddJson(name, "template", figure);
    for (auto& [name, map] : MakeMaps(assets / "maps")) bundles["maps"].AddJson(name, "template", map);

    const Json looks = ReadJsons(assets / "pictures"), objects = ReadJsons(assets / "objects"),
               sounds = ReadJsons(assets / "sounds");
    AddPictures(bundles["objects"], looks.at("textures"));
    AddIcons(bundles["icons"], looks.at("icons"));
    Photographer photographer(256);
    for (auto& [name, figure] : figures.templates)
        bundles["portraits"].Add("Portrait_" + name, "texture",
                                 WritePng(photographer.Take(name, figure, figures.motions, looks.at("materials"))));
    AddWindows(bundles["windows"], ReadJson(windows), ReadJson(assets / "fonts.json"), looks.at("widgets"));
    AddAll(bundles["objects"], looks.at("materials"), "material");
    for (auto& [file, templates] : objects.items()) AddAll(bundles["objects"], templates, "template");
    for (auto& [file, all] : sounds.items())
        for (auto& [name, sound] : all.items()) bundles[file].Add(name, "sound", MakeSound(sound));

    // Where each asset is, by its name in small letters.
    Json list = Json::object();
    for (auto& [name, bundle] : bundles) {
        bundle.Write(content / "res" / (name + ".gab"));
        for (auto& asset : bundle.Assets()) {
            std::string key = asset["name"];
            std::ranges::transform(key, key.begin(), [](unsigned char c) { return std::tolower(c); });
            if (list.contains(key)) throw std::runtime_error("two assets are called " + key);
            list[key] = name;
        }
    }
    WriteFile(content / "res" / "assets.json", list.dump(1));

    const Json own = ReadJson(assets / "built_in.json");
    BundleWriter builtIn;
    for (auto& [name, text] : own.at("texts").items())
        builtIn.Add(name, "text", text.is_string() ? text.get<std::string>() : text.dump());
    AddPictures(builtIn, own.at("pictures"));
    builtIn.Write(content / "built_in.gab");
    std::cout << list.size() << " assets in " << bundles.size() << " bundles.\n";
    return 0;
}

int main(int argc, char** argv) {
    if (argc != 4) {
        std::cerr << "usage: make_content ASSETS CONTENT WINDOWS\n";
        return 2;
    }
    try {
        return Run(argv[1], argv[2], argv[3]);
    } catch (const std::exception& e) {
        std::cerr << "make_content: " << e.what() << '\n';
        return 1;
    }
}
