/*
 * Reads the settings over the constructor's defaults, so a field that the file leaves out keeps
 * its value. An error in the file is thrown again with the path in front.
 */
#include "settings.h"
#include "core/files.h"
#include "core/record_forms.h"
#include "core/record_tables.h"

namespace Link {

RECORD_TABLES(ServiceSettings);

ServiceSettings::ServiceSettings() : gameId("vdl"), webSeconds(10), saveSeconds(10) {}

ServiceSettings ReadSettings(const std::filesystem::path& file) {
    ServiceSettings settings;
    try {
        if (auto text = ReadFile(file))
            record::FromNode(record::InfoOf<ServiceSettings>(), settings, record::ParseJson(ByteView(*text).text()));
    } catch (const record::Error& e) { throw record::Error(file.string() + ": " + e.what()); }
    return settings;
}
}
