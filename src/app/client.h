// The client's namespace, and what it builds on.
#pragma once

namespace _Preset {}
namespace engine {}

namespace KVR7 {
using namespace _Preset;
using namespace engine;
}
