#include "input_mgr.h"
#include "device.h"
#include "option_value_mgr.h"

namespace KVR7 {

void InputMgr::LateUpdate() {
    constexpr float kRest = -0.75f, kSideways = 1.25f; // how a hand holds the device; how far it has to turn
    if (OptionValueMgr::bControlJoyStick()) return;
    auto& device = GetDevice();
    const float z = device.bHasGyroscope ? device.gravity.z : device.acceleration.z;
    Vertical = (z - kRest) / (z >= kRest ? -kRest : 1 + kRest);
    Horizontal = std::clamp(device.acceleration.x * kSideways, -1.f, 1.f);
}
}
