/*
 * Turns the tilt of the device into two flight axes once a frame.
 */
#include "older_input_mgr.h"
#include "device.h"
#include "option_value_mgr.h"

namespace KVR7 {

void InputMgr::Start() {
    for (int32_t n = 0; n < 10; ++n) m_pLoggerMsgz.emplace_back(Make<_Msg4Client_UI_Logger_Update>())->nLogIdx = n;
}

void InputMgr::LateUpdate() {
    constexpr float kRest = -0.75f, kSideways = 1.25f; // how a hand holds the device; how far it has to turn
    if (OptionValueMgr::bControlJoyStick()) return;
    auto& device = GetDevice();
    const float z = device.bHasGyroscope ? device.gravity.z : device.acceleration.z;
    // Each side of the rest has its own divisor: z of -0.75 gives 0, 0 gives 1, -1 gives -1.
    Vertical = (z - kRest) / (z >= kRest ? -kRest : 1 + kRest);
    Horizontal = std::clamp(device.acceleration.x * kSideways, -1.f, 1.f);
}
}
