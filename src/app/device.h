// The machine the game runs on: its language, what a crash report tells of it, how it is held. The program provides one
// to its world; without it there are no sensors, and a report tells less.
#pragma once
#include "engine/platform/settings.h"
#include "engine/scene/maths.h"
#include <functional>

namespace KVR7 {

struct Device {
    static Device This(); // once there is a window, if there will be one

    std::string szLanguage = "English"; // "ChineseSimplified"
    std::string szSystem, szPlatform, szProcessor;
    int32_t nCores = 0, nMemory = 0; // in MB; 0 is unknown, here and below
    std::string szGraphics, szGraphicsVersion, szGraphicsApi;
    int32_t nShaderLevel = 0, nGraphicsMemory = 0; // 45 is 4.5; in MB
    int32_t nWidth = 0, nHeight = 0, nRefreshRate = 0;
    float fDPI = 0;
    int32_t nSDKLevel = 33; // what the system can do, as phones count it; a desktop keeps up with a recent one

    bool bHasGyroscope = false;
    engine::vec3 gravity = engine::kZero, acceleration = engine::kZero; // in multiples of the earth's
    std::function<void()> Vibrate;                                      // once, shortly
};
const Device& GetDevice(); // the world's

engine::Settings& StoredSettings(); // the world's; throws if it has none
}
