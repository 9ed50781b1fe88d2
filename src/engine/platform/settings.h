// Stored settings: whole numbers, fractions and texts by name. Changes last beyond this run once saved.
#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <variant>

namespace engine {

class Settings {
public:
    explicit Settings(std::filesystem::path file = {}); // no file: kept in memory only

    // The given value stands in for a missing setting and for one of another kind.
    int32_t GetInt(const std::string& key, int32_t missing = 0) const { return Get(key, missing); }
    float GetFloat(const std::string& key, float missing = 0) const { return Get(key, missing); }
    std::string GetString(const std::string& key, std::string missing = {}) const { return Get(key, missing); }
    void SetInt(const std::string& key, int32_t value) { m_values[key] = value; }
    void SetFloat(const std::string& key, float value) { m_values[key] = value; }
    void SetString(const std::string& key, std::string value) { m_values[key] = std::move(value); }
    bool Has(const std::string& key) const { return m_values.contains(key); }
    void Remove(const std::string& key) { m_values.erase(key); }
    bool Save() const; // whole or not at all; a failure is logged

private:
    template <class T> T Get(const std::string& key, T missing) const {
        auto i = m_values.find(key);
        auto* value = i == m_values.end() ? nullptr : std::get_if<T>(&i->second);
        return value ? *value : missing;
    }
    std::filesystem::path m_file;
    std::map<std::string, std::variant<int32_t, float, std::string>> m_values;
};
}
