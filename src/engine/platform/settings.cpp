#include "settings.h"
#include "core/files.h"
#include "core/record_forms.h"
#include "log.h"

namespace engine {

Settings::Settings(std::filesystem::path file) : m_file(std::move(file)) {
    if (m_file.empty()) return;
    Guard("settings " + m_file.string(), [&] {
        auto text = ReadFile(m_file);
        if (!text) return;
        auto stored = record::ParseJson(ByteView(*text).text());
        if (auto* fields = stored.as<record::Fields>())
            for (auto& [key, value] : *fields) {
                if (auto* n = value.as<int64_t>()) SetInt(key, int32_t(*n));
                if (auto* f = value.as<double>()) SetFloat(key, float(*f));
                if (auto* s = value.as<std::string>()) SetString(key, *s);
            }
    });
}

bool Settings::Save() const {
    if (m_file.empty()) return true;
    record::Fields fields;
    for (auto& [key, value] : m_values) {
        if (auto* n = std::get_if<int32_t>(&value)) fields.emplace_back(key, int64_t(*n));
        if (auto* f = std::get_if<float>(&value)) fields.emplace_back(key, double(*f));
        if (auto* s = std::get_if<std::string>(&value)) fields.emplace_back(key, *s);
    }
    return Guard("settings " + m_file.string(),
                 [&] { WriteFile(m_file, record::ToJson(record::Node(std::move(fields))), Readers::Owner); });
}
}
