// The assets that this build made, by their names.
#pragma once
#include "engine/assets/assets.h"
#include "engine/scene/template.h"
#include <fstream>
#include <nlohmann/json.hpp>

namespace engine {

struct Library {
    std::map<std::string, std::shared_ptr<Bundle>> bundles;
    nlohmann::json where = nlohmann::json::parse(std::ifstream(CONTENT "/res/assets.json"));
    ComponentRegistry registry;
    std::map<std::string, std::unique_ptr<Template>> templates;
    std::map<std::string, std::shared_ptr<Asset>> kept;

    Library() { AddSceneComponents(registry); }
    std::shared_ptr<Asset> Load(const std::string& name) {
        // The index where is keyed in lower case, but the bundle is asked with the name as given.
        // A name that the index lacks throws at where.at, before an empty entry can come into
        // bundles.
        std::string key = name;
        std::ranges::transform(key, key.begin(), [](unsigned char c) { return std::tolower(c); });
        auto& bundle = bundles[where.at(key)];
        if (!bundle) bundle = Bundle::Open(CONTENT "/res/" + where.at(key).get<std::string>() + ".gab");
        // The entry in kept holds a share of the asset until the Library goes.
        return kept[name] = bundle->Load(name);
    }
    const Template& Get(const std::string& name) {
        // Map nodes stay where they are, so made stays valid while MakeTemplate calls back into
        // Load, and the returned reference holds as long as the Library.
        auto& made = templates[name];
        if (!made)
            made = MakeTemplate(name, *std::dynamic_pointer_cast<ObjectTemplate>(Load(name))->json, registry,
                                [this](const std::string& asset) { return Load(asset); });
        return *made;
    }
    std::vector<std::string> Names(const std::string& beginning) const {
        std::vector<std::string> names;
        for (auto& name : Bundle::Open(CONTENT "/res/figures.gab")->Names())
            if (name.starts_with(beginning)) names.push_back(name);
        return names;
    }
};

}
