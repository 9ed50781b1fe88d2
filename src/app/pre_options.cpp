/*
 * Writes this build's fixed settings to storage and reads them back, both driven by one table.
 * Reading fills in a fallback for what is absent or empty, so each key of the table ends up with a
 * value.
 */
#include "pre_options.h"
#include "core/text.h"
#include "engine/platform/log.h"

namespace KVR7 {

static constexpr struct {
    const char *szName, *szKey, *szValue;
    const char* szMissing; // taken when nothing is stored; null: always takes the value
} kPreOptions[] = {
    {"Login", PRE_OPTION_KEY_LOGIN, "GOOGLEPLAY", nullptr}, {"Server", PRE_OPTION_KEY_SERVER, "IDC1", "FRONT4"},
    {"Patch", PRE_OPTION_KEY_PATCH, "RELEASE", "DEV"},      {"Log", PRE_OPTION_KEY_LOG, "HIDE", "SHOW"},
    {"Script", PRE_OPTION_KEY_SCRIPT, "EDITOR", "DLL"},
};

void WritePreOptions(engine::Settings& settings) {
    for (auto& option : kPreOptions) {
        settings.SetString(option.szKey, option.szValue);
        engine::Log::Info(Format("{0} {1}", option.szName, option.szValue));
    }
    settings.Save();
}

PreOptions ReadPreOptions(const engine::Settings& settings) {
    PreOptions values;
    for (auto& option : kPreOptions) {
        auto& szValue = values[option.szKey] = option.szMissing ? settings.GetString(option.szKey) : option.szValue;
        if (!szValue.empty()) continue;
        // szMissing can't be null here: the one row without it took its non-empty szValue above
        // and went on to the next. A missing server gives "FRONT4", not the "IDC1" that
        // WritePreOptions stores.
        szValue = option.szMissing;
        engine::Log::Info(Format("Get {0} Type Error : Set {1}", option.szName, szValue));
    }
    return values;
}
}
