#include "pre_options.h"
#include "core/text.h"
#include "engine/log.h"

namespace KVR7 {

static constexpr struct {
    const char *szName, *szKey, *szValue;
    const char* szMissing; // taken when nothing is stored; null: always takes the value
} kPreOptions[] = {
    {"Login", "_KVR7_LOGIN_", "GOOGLEPLAY", nullptr}, {"Server", "_KVR7_SERVER_", "IDC1", "FRONT4"},
    {"Patch", "_KVR7_PATCH_", "RELEASE", "DEV"},      {"Log", "_KVR7_LOG_", "HIDE", "SHOW"},
    {"Script", "_KVR7_SCRIPT_", "EDITOR", "DLL"},
};

void WritePreOptions(engine::Settings& settings) {
    for (auto& option : kPreOptions) {
        settings.SetString(option.szKey, option.szValue);
        engine::Log::Info(Format("{0} {1}", option.szName, option.szValue));
    }
    settings.Save();
}

std::map<std::string, std::string, std::less<>> ReadPreOptions(const engine::Settings& settings) {
    std::map<std::string, std::string, std::less<>> values;
    for (auto& option : kPreOptions) {
        auto& szValue = values[option.szKey] = option.szMissing ? settings.GetString(option.szKey) : option.szValue;
        if (!szValue.empty()) continue;
        szValue = option.szMissing;
        engine::Log::Info(Format("Get {0} Type Error : Set {1}", option.szName, szValue));
    }
    return values;
}
}
