// The text files of assets: JSON with comments.
#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

Json ReadJson(const std::filesystem::path&);         // throws std::runtime_error that names the file
Json ReadJsons(const std::filesystem::path& folder); // all of a folder, by their names without ".json"

// Puts colours in for their names in the texts of a list: "$coat", and "$coat-" or "$coat+" for a darker or lighter
// one.
Json Paint(const Json& texts, const Json& colors);

// "Back_A Back_08..10" are Back_A, Back_08, Back_09 and Back_10.
std::vector<std::string> Names(const std::string& text);
