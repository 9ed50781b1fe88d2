// Bundles: zip files `<name>.gab` that hold assets, listed in their manifest.json by name, kind and file.
//   {"assets": [{"name": "Slot_Helmet", "kind": "texture", "file": "slot_helmet.png"}, ...]}
// Kinds: texture, sprites, text, font, sound, material, animator, template.
#pragma once
#include "asset.h"
#include "draw.h"
#include <filesystem>
#include <map>
#include <nlohmann/json_fwd.hpp>

namespace engine {

struct TextAsset : Asset { // also any bytes
    std::string text;
};
struct Sprite : Asset { // a part of a picture
    TexturePtr texture;
    Rect rect; // in pixels, from the top left corner
};
using SpritePtr = std::shared_ptr<Sprite>;
struct SpriteSheet : Asset {
    std::vector<SpritePtr> sprites;
};
struct Description : Asset { // told as JSON; members keep their order
    std::shared_ptr<const nlohmann::ordered_json> json;
};
struct ObjectTemplate : Description {};
struct AnimatorController : Description {};

class Bundle {
public:
    // Null when there is no such file or it is no bundle; says so in the log.
    static std::shared_ptr<Bundle> Open(const std::filesystem::path&);
    ~Bundle();
    bool Holds(const std::string& name) const;
    // The same asset while anybody keeps it. Null when the bundle lacks it or it is broken, which is logged once.
    std::shared_ptr<Asset> Load(const std::string& name);
    template <class T> std::shared_ptr<T> Load(const std::string& name) {
        return std::dynamic_pointer_cast<T>(Load(name));
    }
    std::vector<std::string> Names() const;

private:
    Bundle();
    struct Entry;
    struct Content;
    std::unique_ptr<Content> m_content;
};

// What the program brings along, by path ("Local/BlackTile"). Null, and a line in the log, when it is missing.
class BuiltIn {
public:
    static void Open(const std::filesystem::path&); // the bundle that holds it
    static std::shared_ptr<Asset> Load(const std::string& path);
    template <class T> static std::shared_ptr<T> Load(const std::string& path) {
        return std::dynamic_pointer_cast<T>(Load(path));
    }
};

}
