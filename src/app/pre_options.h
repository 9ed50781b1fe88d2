// Settings that say how this build behaves: how players sign in, which servers it means, how patches come, what is
// logged, where scripts come from. Each start writes them, so they can be seen but not changed there.
#pragma once
#include "engine/platform/settings.h"

namespace KVR7 {

constexpr const char *PRE_OPTION_KEY_LOGIN = "_KVR7_LOGIN_", *PRE_OPTION_KEY_SERVER = "_KVR7_SERVER_",
                     *PRE_OPTION_KEY_PATCH = "_KVR7_PATCH_", *PRE_OPTION_KEY_LOG = "_KVR7_LOG_",
                     *PRE_OPTION_KEY_SCRIPT = "_KVR7_SCRIPT_";
using PreOptions = std::map<std::string, std::string, std::less<>>; // by key

void WritePreOptions(engine::Settings&);
PreOptions ReadPreOptions(const engine::Settings&);

}
