/*
 * Opens zip files of assets and builds engine objects from them on demand. Opening reads
 * manifest.json into a table from name to description; Load looks a name up, follows one "same",
 * and returns the object that is still alive or has Content::Make build it by its kind. The table
 * keeps weak pointers, so whoever holds an asset decides how long it lives. Trouble travels as
 * exceptions, which Open and Load catch, log and turn into null. A material loads its texture
 * through the same Bundle, so one Load can run inside another.
 */
#include "assets.h"
#include "core/zip.h"
#include "engine/drawing/font.h"
#include "engine/motion/animation.h"
#include "engine/platform/beside.h"
#include "engine/platform/log.h"
#include "engine/platform/sound.h"
#include <nlohmann/json.hpp>
#include <set>

namespace engine {

using Json = nlohmann::ordered_json;

// Whatever reads JSON goes down by recursion, so its depth is checked first.
static Json Parse(const std::string& text) {
    int depth = 0;
    bool quoted = false;
    // Brackets count only outside strings. In {"a": "[\"["} the backslash skips the quote after
    // it, so the string goes on and the depth stays at 1.
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (c == '\\') ++i;
        if (c == '"') quoted = !quoted;
        if (!quoted) depth += (c == '{' || c == '[') - (c == '}' || c == ']');
        if (depth > 200) throw std::runtime_error("it is nested too deeply");
    }
    return Json::parse(text);
}

struct Bundle::Content {
    struct Entry {
        Json about;
        // Expires with the last user; the next Load then builds the asset anew.
        std::weak_ptr<Asset> loaded;
    };
    std::filesystem::path path;
    Zip files;
    std::map<std::string, Entry> assets;
    std::set<std::string> reported;
    // The manifest is read through files, so files must be ready before the body runs. Whatever
    // throws here ends in Open.
    explicit Content(const std::filesystem::path& path) : path(path), files(path) {
        Json manifest = Parse(Read("manifest.json"));
        for (Json& about : manifest.at("assets")) {
            std::string asset = about.at("name");
            // The name was copied out before this move empties the description. Of two entries
            // with one name the later wins.
            assets[asset].about = std::move(about);
        }
    }

    std::string Read(const std::string& file) const {
        std::optional<std::string> content = files.ReadText(file);
        if (!content) throw std::runtime_error("it lacks " + file);
        return std::move(*content);
    }
    std::shared_ptr<Asset> Make(Bundle&, const Json& about) const;
    std::shared_ptr<SoundClip> MakeMusic(const std::string& file) const {
        // The job gets copies of the path and the name, so it does not depend on this Content
        // still being there.
        return std::make_shared<SoundClip>(Beside([path = path, file] { // which opens it for itself
            std::optional<std::string> content = Zip(path).ReadText(file);
            if (!content) throw std::runtime_error("its bundle lacks " + file);
            return std::move(*content);
        }));
    }
};

namespace {

TexturePtr MakeTexture(const std::string& png, const Json& about) {
    auto texture = Texture::Read(png);
    if (!texture) throw std::runtime_error("its picture can't be read");
    texture->repeat = about.value("repeat", false);
    texture->border = about.value("border", 0);
    std::string fit = about.value("fit", "stretch");
    // An unknown word means stretch and is no error.
    texture->fit = fit == "whole" ? Texture::Whole : fit == "cover" ? Texture::Cover : Texture::Stretch;
    return texture;
}

std::shared_ptr<SpriteSheet> MakeSprites(const std::string& png, const Json& about) {
    auto sheet = std::make_shared<SpriteSheet>();
    // All sprites share this one texture, so the picture is read once and lives as long as one of
    // them. A sprite without a name is accepted, one without a coordinate fails the whole sheet.
    TexturePtr texture = MakeTexture(png, about);
    for (const Json& part : about.at("sprites")) {
        auto sprite = std::make_shared<Sprite>();
        sprite->name = part.value("name", "");
        sprite->texture = texture;
        sprite->rect = {part.at("x"), part.at("y"), part.at("width"), part.at("height")};
        sheet->sprites.push_back(sprite);
    }
    return sheet;
}

MaterialPtr MakeMaterial(const Json& json, Bundle& bundle) {
    auto material = std::make_shared<Material>();
    // A texture that can't be loaded is logged by Load itself; the material is still made, in
    // plain colour.
    if (json.contains("texture")) material->texture = bundle.Load<Texture>(json["texture"]);
    auto color = [&](const char* name, Color& out) {
        // A missing member leaves the default that Material or Sky already has.
        if (json.contains(name)) out = ReadColor(json[name].get<std::string>());
    };
    color("color", material->color);
    color("skyTop", material->sky.top);
    color("skyHorizon", material->sky.horizon);
    color("skyBottom", material->sky.bottom);
    material->tiling = json.value("tiling", 1.f);
    material->lit = json.value("lit", true);
    std::string blend = json.value("blend", "solid");
    material->blend = blend == "glow" ? Material::Glow : blend == "clear" ? Material::Clear : Material::Solid;
    if (json.contains("values")) material->values = json["values"].get<decltype(material->values)>();
    return material;
}

std::shared_ptr<ObjectTemplate> MakeObjectTemplate(const std::string& text) {
    auto made = std::make_shared<ObjectTemplate>();
    made->json = std::make_shared<const Json>(Parse(text));
    return made;
}

}

std::shared_ptr<Asset> Bundle::Content::Make(Bundle& bundle, const Json& about) const {
    std::string kind = about.at("kind");
    // This comes before anything is read, because a font described by "face" needs no "file". Null
    // becomes "it is damaged" in Load.
    if (kind == "font" && about.contains("face")) {
        auto font = std::make_shared<Font>();
        font->regular = FindFace(about["face"]);
        if (about.contains("boldFace")) font->bold = FindFace(about["boldFace"]);
        return font->regular ? font : nullptr;
    }
    // Has to come before Read, which would unpack the long file at once.
    if (kind == "music") return MakeMusic(about.at("file"));
    std::string file = Read(about.at("file"));
    if (kind == "texture") return MakeTexture(file, about);
    if (kind == "sprites") return MakeSprites(file, about);
    if (kind == "sound") return std::make_shared<SoundClip>(std::move(file), about.value("takes", 1));
    if (kind == "font") return ReadFont(std::move(file), about.contains("bold") ? Read(about["bold"]) : "");
    if (kind == "material") {
        Json json = Parse(file);
        // Load notes an asset only after Make is done, so a material that named itself as its
        // texture would be made again and again without end. A name that the bundle lacks passes
        // here and is reported by the inner Load.
        auto texture = json.contains("texture") ? assets.find(json["texture"].get<std::string>()) : assets.end();
        if (texture != assets.end() && texture->second.about.at("kind") == "material") // it could lead back here
            throw std::runtime_error("its texture is a material");
        return MakeMaterial(json, bundle);
    }
    if (kind == "template") return MakeObjectTemplate(file);
    if (kind == "animator") return std::make_shared<MotionSet>(Parse(file));
    if (kind != "text") throw std::runtime_error("nobody knows the kind " + kind);
    auto text = std::make_shared<TextAsset>();
    text->text = std::move(file);
    return text;
}

std::shared_ptr<Bundle> Bundle::Open(const std::filesystem::path& path) {
    try {
        if (!std::filesystem::is_regular_file(path)) throw std::runtime_error("there is no such file");
        auto bundle = std::make_shared<Bundle>();
        bundle->m_content = std::make_shared<Content>(path);
        return bundle;
    } catch (const std::exception& e) {
        Log::Warning("Bundle " + path.string() + " can't be opened: " + e.what());
        return nullptr;
    }
}

Bundle& Bundle::BuiltIn() {
    static Bundle bundle;
    return bundle;
}
void Bundle::OpenBuiltIn(const std::filesystem::path& path) {
    // The object behind BuiltIn() stays and only takes over the content, so references to it
    // remain good. A failed opening leaves the former content.
    if (auto bundle = Open(path)) BuiltIn() = *bundle;
}

// Asks the manifest only: true for further names too, and for assets that turn out to be damaged.
bool Bundle::Holds(const std::string& name) const { return m_content && m_content->assets.contains(name); }

std::shared_ptr<Asset> Bundle::Load(const std::string& name) {
    if (!m_content) return nullptr;
    try {
        auto found = m_content->assets.find(name);
        if (found == m_content->assets.end()) throw std::runtime_error("the bundle does not hold it");
        if (const Json& about = found->second.about; about.contains("same")) {
            // From here on found is the entry of the other name, so the weak pointer and the
            // asset's name below are shared by both. Only one step is taken: an entry reached this
            // way needs a kind of its own.
            found = m_content->assets.find(about["same"]);
            if (found == m_content->assets.end()) throw std::runtime_error("it is the name of nothing");
        }
        auto asset = found->second.loaded.lock();
        if (asset) return asset;
        asset = m_content->Make(*this, found->second.about);
        if (!asset) throw std::runtime_error("it is damaged");
        asset->name = found->second.about.at("name");
        found->second.loaded = asset;
        return asset;
    } catch (const std::exception& e) {
        // The set stops the repeated message, not the attempt: each later call tries again in
        // silence. It holds the name asked for, so an asset and its other name are logged
        // separately.
        if (m_content->reported.insert(name).second) {
            Log::Warning("Asset " + name + " of " + m_content->path.filename().string()
                         + " can't be loaded: " + e.what());
        }
        return nullptr;
    }
}

std::vector<std::string> Bundle::Names() const {
    std::vector<std::string> names;
    if (m_content) {
        // In alphabetical order, with the further names among them.
        for (auto& [name, entry] : m_content->assets) names.push_back(name);
    }
    return names;
}

}
