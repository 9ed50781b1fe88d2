/*
 * Collects assets in memory and writes them as one zip: numbered files, and a manifest.json that
 * maps the names to them.
 */
#include "bundle.h"
#include "core/files.h"
#include "core/zip.h"

void BundleWriter::Add(const std::string& name, const std::string& kind, std::string_view bytes, const Json& more) {
    std::string file = "file" + std::to_string(m_files.size());
    Json about = {{"name", name}, {"kind", kind}, {"file", file}};
    // Members of more replace those of the same key above.
    about.update(more);
    // Comes before the bytes are stored, so a name used twice throws and leaves no file behind.
    List(about);
    m_files[file] = Bytes(bytes.begin(), bytes.end());
}

void BundleWriter::List(const Json& about) {
    for (auto& other : m_assets)
        if (other["name"] == about["name"]) throw std::runtime_error("two assets are called " + about["name"].dump());
    m_assets.push_back(about);
}

void BundleWriter::Write(const std::filesystem::path& path) const {
    auto files = m_files;
    std::string manifest = Json{{"assets", m_assets}}.dump();
    files["manifest.json"] = Bytes(manifest.begin(), manifest.end());
    std::filesystem::create_directories(path.parent_path());
    WriteFile(path, MakeZip(files));
}
