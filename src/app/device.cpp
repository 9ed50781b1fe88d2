/*
 * Gathers what the system, the processor list, OpenGL and SDL tell about the machine into a
 * Device, and finds the one the world holds. A source that is missing leaves its fields at their
 * defaults. Graphics and screen need a current GL context and started SDL video, so This() gives
 * less before there is a window.
 */
#include "device.h"
#include "core/text.h"
#include "engine/scene/scene.h"
#include "tables/patch_texts.h"
#include <SDL2/SDL.h>
#include <epoxy/gl.h>
#include <fstream>
#include <sys/utsname.h>
#include <thread>
#include <unistd.h>

namespace KVR7 {
namespace {

std::string Language() {
    // The usual precedence of locale variables: the first that is set and not empty decides, even
    // if a later one names another language.
    for (auto* szName : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        std::string_view szLocale = getenv(szName) ? getenv(szName) : "";
        if (szLocale.empty()) continue;
        auto szCode = szLocale.substr(0, szLocale.find_first_of("_.@")); // of "de_DE.UTF-8"
        // The region is already cut from szCode, so the whole locale is asked: "zh_TW.UTF-8"
        // becomes zh-Hant, "zh_CN.UTF-8" zh-Hans.
        if (szCode == "zh")
            szCode = szLocale.starts_with("zh_TW") || szLocale.starts_with("zh_HK") ? "zh-Hant" : "zh-Hans";
        if (szCode == "tl") szCode = "fil"; // an older name
        if (szCode == "ms") szCode = "id";  // Malaysia reads the Indonesian texts
        return std::string(InfozLib::JsonInfozMgr::GetSystemLanguage(szCode));
    }
    return "English";
}

std::string Processor() {
    std::ifstream file("/proc/cpuinfo");
    for (std::string line; std::getline(file, line);)
        if (line.starts_with("model name")) return std::string(Trim(line.substr(line.find(':') + 1)));
    return "";
}

void ReadGraphics(Device& device) {
    if (!SDL_GL_GetCurrentContext()) return;
    auto get = [](GLenum name) { return std::string(reinterpret_cast<const char*>(glGetString(name))); };
    device.szGraphics = get(GL_RENDERER);
    device.szGraphicsVersion = get(GL_VERSION);
    device.szGraphicsApi = "OpenGL";
    // Version 4.50 is reported as 450, which makes 45.
    device.nShaderLevel = epoxy_glsl_version() / 10;
}

void ReadScreen(Device& device) {
    SDL_DisplayMode mode;
    // SDL answers 0 on success, so a nonzero result leaves the size unknown.
    if (!SDL_WasInit(SDL_INIT_VIDEO) || SDL_GetDesktopDisplayMode(0, &mode)) return;
    device.nWidth = mode.w;
    device.nHeight = mode.h;
    device.nRefreshRate = mode.refresh_rate;
    if (SDL_GetDisplayDPI(0, &device.fDPI, nullptr, nullptr)) device.fDPI = 0;
}
}

Device Device::This() {
    Device device;
    device.szLanguage = Language();
    utsname system;
    if (!uname(&system)) {
        device.szSystem = Format("{0} {1} {2}", system.sysname, system.release, system.machine);
        device.szPlatform = system.sysname;
    }
    device.szProcessor = Processor();
    device.nCores = int32_t(std::thread::hardware_concurrency());
    // Dividing first keeps the numbers small and gives MB: 4194304 pages of 4096 bytes are 4096 *
    // 4 = 16384. A page count of -1, for a failure, becomes 0 and so unknown.
    device.nMemory = int32_t(sysconf(_SC_PHYS_PAGES) / 1024 * (sysconf(_SC_PAGESIZE) / 1024));
    ReadGraphics(device);
    ReadScreen(device);
    return device;
}

const Device& GetDevice() {
    static const Device unknown;
    auto* pWorld = engine::World::Current();
    auto* pDevice = pWorld ? pWorld->Service<Device>() : nullptr;
    return pDevice ? *pDevice : unknown;
}

engine::Settings& StoredSettings() {
    auto* pWorld = engine::World::Current();
    auto* pSettings = pWorld ? pWorld->Service<engine::Settings>() : nullptr;
    if (!pSettings) throw std::runtime_error("the program has no stored settings");
    return *pSettings;
}
}
