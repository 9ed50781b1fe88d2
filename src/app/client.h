// The client's namespace, and what it builds on.
#pragma once
#include <functional>

namespace _Preset {}
namespace InfozLib {
template <class> class Sheet;
}
namespace Link {}
namespace engine {}

namespace KVR7 {
using namespace _Preset;
using namespace InfozLib;
using namespace Link;
using namespace engine;
using InfozLib::Sheet; // the engine has something of that name, too

using Dele_VoidCallback = std::function<void()>;
}
