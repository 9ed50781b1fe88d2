// Writes the bundles that the game asks for its assets (src/engine/assets/assets.h).
#pragma once
#include "core/bytes.h"
#include "text.h"
#include <map>

class BundleWriter {
public:
    void Add(const std::string& name, const std::string& kind, std::string_view bytes,
             const Json& more = Json::object());
    void AddJson(const std::string& name, const std::string& kind, const Json& json) { Add(name, kind, json.dump()); }
    // Gives an asset another name. The entry carries no bytes, just a reference in "same", and
    // whether that asset exists is not looked up here.
    void AddName(const std::string& name, const std::string& asset) { List({{"name", name}, {"same", asset}}); }
    void Write(const std::filesystem::path&) const;

private:
    // Add and AddName both pass through here, which keeps names unique among them.
    void List(const Json& about);
    Json m_assets = Json::array();
    std::map<std::string, Bytes> m_files;
};
