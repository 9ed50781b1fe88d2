// The client's namespace, and what it builds on.
#pragma once
#include <functional>

namespace _Preset {}
namespace InfozLib {}
namespace Link {}
namespace engine {}

namespace KVR7 {
using namespace _Preset;
using namespace InfozLib;
using namespace Link;
using namespace engine;

using Dele_VoidCallback = std::function<void()>;
}
