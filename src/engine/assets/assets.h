// Bundles: zip files that hold assets and tell about them in manifest.json:
//     {"assets": [{"name": "Slot_Helmet", "kind": "texture", "file": "slot_helmet.png"}, ...]}
// kind        file, and more members
// texture     PNG or JPEG; "repeat": true, "border": pixels, "fit": "stretch", "whole" or "cover" (draw.h)
// sprites     PNG; "sprites": [{"name": ..., "x": ..., "y": ..., "width": ..., "height": ...}, ...] from the top left
// text        any bytes
// font        a font file, "bold": another; or instead of files "face" and "boldFace": names of installed ones
// sound       WAV or OGG
// music       the same, but long: it is fetched beside the game's frames
// material    JSON: "texture": an asset's name, "color": "#rrggbbaa", "tiling", "lit", "blend": "solid", "clear" or
//             "glow", "values": {"_FlashAmount": 0, ...}; "skyTop", "skyHorizon", "skyBottom"; each may be missing
// animator    JSON: how the parts of a kind of figures move; animation.h
// template    JSON: an object with all below; template.h
// {"name": "Slot_Hat", "same": "Slot_Helmet"} is one more name for an asset: both load the one object, which bears the
// name of the latter.
#pragma once
#include "engine/drawing/draw.h"
#include <nlohmann/json_fwd.hpp>

namespace engine {

struct TextAsset : Asset {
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
struct ObjectTemplate : Asset {
    std::shared_ptr<const nlohmann::ordered_json> json;
};

class Bundle {
public:
    // Null when the file is missing or damaged, which is logged.
    static std::shared_ptr<Bundle> Open(const std::filesystem::path&);
    // What the program brings along, by path: "Local/BlackTile". Holds nothing before it is opened.
    static Bundle& BuiltIn();
    static void OpenBuiltIn(const std::filesystem::path&);

    bool Holds(const std::string& name) const; // names are exact
    // The same object for as long as anybody keeps it. Null, logged once, when it is missing or damaged.
    std::shared_ptr<Asset> Load(const std::string& name);
    template <class T> std::shared_ptr<T> Load(const std::string& name) { // null also when it is of another kind
        return std::dynamic_pointer_cast<T>(Load(name));
    }
    std::vector<std::string> Names() const;

private:
    struct Content;
    std::shared_ptr<Content> m_content;
};

}
