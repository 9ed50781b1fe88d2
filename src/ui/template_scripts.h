// Scripts of the folders above this one that templates may carry. Filled in before the resources load.
#pragma once
#include "engine/scene/registry.h"

namespace KVR7 {
inline std::function<void(engine::ComponentRegistry&)> AddTemplateScripts;
}
