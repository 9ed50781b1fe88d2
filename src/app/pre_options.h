// Settings that say how this build behaves: how players sign in, which servers it means, how patches come, what is
// logged, where scripts come from. Each start writes them, so they can be seen but not changed there.
#pragma once
#include "engine/settings.h"

namespace KVR7 {

void WritePreOptions(engine::Settings&);
std::map<std::string, std::string, std::less<>> ReadPreOptions(const engine::Settings&); // by key

}
