/*
 * Reads the JSON of the assets and expands the short forms in its texts. ReadJsons gathers a
 * folder through ReadJson, Paint walks a value down to its strings and has Painted put hex colours
 * in for names, and Names spells out numbered ranges.
 */
#include "text.h"
#include "engine/drawing/image.h"
#include <fstream>
#include <sstream>

Json ReadJson(const std::filesystem::path& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error("can't read " + path.string());
    try {
        return Json::parse(file, nullptr, true, true);
    } catch (const std::exception& e) { throw std::runtime_error(path.string() + ": " + e.what()); }
}

Json ReadJsons(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    // A folder is listed in no set order, and ordered_json keeps the order in which keys are
    // added, so sorting gives the same result everywhere.
    std::ranges::sort(files);
    Json all = Json::object();
    for (auto& file : files) all[file.stem().string()] = ReadJson(file);
    return all;
}

static std::string Hex(const engine::Color& color) {
    engine::Pixel p(color);
    char text[10];
    std::snprintf(text, sizeof text, p.a == 255 ? "#%02x%02x%02x" : "#%02x%02x%02x%02x", p.r, p.g, p.b, p.a);
    return text;
}

static std::string Painted(std::string text, const Json& colors) {
    for (size_t at; (at = text.find('$')) != text.npos;) {
        size_t end = text.find_first_of(" +-", at);
        if (end == text.npos) end = text.size();
        std::string name = text.substr(at + 1, end - at - 1);
        if (!colors.contains(name)) throw std::runtime_error("no colour is called " + name);
        engine::Color color = engine::ReadColor(colors[name].get<std::string>());
        // Each + or - goes 30% of the way that is left to a light or a dark colour: two of them
        // make 51%. Alpha stays as it was.
        for (; end < text.size() && text[end] != ' '; ++end) {
            engine::Color to =
                text[end] == '+' ? engine::Color(1, 0.95f, 0.85f, color.a) : engine::Color(0.1f, 0.06f, 0.14f, color.a);
            color += (to - color) * 0.3f;
        }
        text.replace(at, end - at, Hex(color));
    }
    return text;
}

Json Paint(const Json& json, const Json& colors) {
    if (json.is_string()) return Painted(json, colors);
    Json painted = json;
    if (json.is_structured())
        for (auto& [key, value] : json.items()) {
            // For a list, items() gives the index as a text, hence stoul.
            if (json.is_array())
                painted[std::stoul(key)] = Paint(value, colors);
            else
                painted[key] = Paint(value, colors);
        }
    return painted;
}

std::vector<std::string> Names(const std::string& text) {
    std::vector<std::string> names;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        const size_t dots = word.find("..");
        if (dots == word.npos) {
            names.push_back(word);
            continue;
        }
        // Finds where the number begins and so how many digits it is padded to: in Back_08..10 it
        // goes from 5 to 7, which is 2, so 8 becomes 08 while 10 stays as it is.
        const size_t digits = word.find_last_not_of("0123456789", dots - 1) + 1;
        for (int n = std::stoi(word.substr(digits)); n <= std::stoi(word.substr(dots + 2)); ++n) {
            std::string number = std::to_string(n);
            if (number.size() < dots - digits) number.insert(0, dots - digits - number.size(), '0');
            names.push_back(word.substr(0, digits) + number);
        }
    }
    return names;
}
