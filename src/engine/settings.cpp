/*
 * Keeps settings as typed values by key and stores them as JSON. The constructor loads what the
 * file holds, and Save writes the present values back.
 */
#include "settings.h"
#include "core/record_forms.h"
#include "log.h"
#include <fstream>
#include <sstream>

namespace engine {

Settings::Settings(std::filesystem::path file) : m_file(std::move(file)) {
    std::ifstream in(m_file, std::ios::binary);
    // No file means no stored settings, which is no error.
    if (!in) return;
    std::ostringstream text;
    text << in.rdbuf();
    Guard("settings " + m_file.string(), [&] {
        auto stored = record::ParseJson(text.view());
        if (auto* fields = stored.as<record::Fields>())
            for (auto& [key, value] : *fields) {
                if (auto* n = value.as<int64_t>()) SetInt(key, int32_t(*n));
                if (auto* f = value.as<double>()) SetFloat(key, float(*f));
                if (auto* s = value.as<std::string>()) SetString(key, *s);
            }
    });
}

bool Settings::Save() const {
    // Without a path the settings live in memory only, and Save counts as done.
    if (m_file.empty()) return true;
    record::Fields fields;
    for (auto& [key, value] : m_values) {
        if (auto* n = std::get_if<int32_t>(&value)) fields.emplace_back(key, int64_t(*n));
        if (auto* f = std::get_if<float>(&value)) fields.emplace_back(key, double(*f));
        if (auto* s = std::get_if<std::string>(&value)) fields.emplace_back(key, *s);
    }
    return Guard("settings " + m_file.string(), [&] {
        // Written beside the old file and renamed over it at the end, so a failed write leaves the
        // old settings whole.
        auto fresh = m_file;
        fresh += ".new";
        if (m_file.has_parent_path()) std::filesystem::create_directories(m_file.parent_path());
        std::ofstream out(fresh, std::ios::binary);
        out << record::ToJson(record::Node(std::move(fields)));
        // Closing flushes the last bytes, so the check below sees their errors too.
        out.close();
        if (!out) throw std::runtime_error("could not be written");
        std::filesystem::rename(fresh, m_file);
    });
}
}
