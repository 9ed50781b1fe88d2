/*
 * Loads the options listed in one table, answers questions about them and changes them. The
 * constructor fills the map from the stored settings, the getters and SetOptionValue work on that
 * map alone, and Save carries it back to storage. The table decides which keys exist and which of
 * them are volumes.
 */
#include "option_value_mgr.h"
#include "device.h"
#include "sound_mgr.h"

namespace KVR7 {

using Options = OptionValueMgr;
static constexpr struct {
    const char* szKey;
    float fFirst; // at the first start
    bool bIsVolume = false;
} kOptions[] = {
    {Options::OPTION_KEY_VOLUME_MASTER, 1, true},
    {Options::OPTION_KEY_VOLUME_BGM, 0.3f, true},
    {Options::OPTION_KEY_VOLUME_EFFECT, 0.4f, true},
    {Options::OPTION_KEY_CONTROL_REVERSE, 0},
    {Options::OPTION_KEY_CONTROL_LEVELING, 1},
    {Options::OPTION_KEY_CONTROL_JOYSTICK, 1},
    {Options::OPTION_KEY_ETC_VIBRATION, 0},
    {Options::OPTION_KEY_ETC_NOTI, 1},
    {Options::OPTION_KEY_ETC_SYSMSG, 1},
    {Options::OPTION_KEY_ETC_HP_PORTION_AUTO_USE, 1},
    {Options::OPTION_KEY_ETC_EXP_PORTION_AUTO_USE, 1},
    {Options::OPTION_KEY_ETC_ATKBUF_PORTION_AUTO_USE, 1},
    {Options::OPTION_KEY_ETC_MERCENARY_RESURRECTION_POTION_AUTO_USE, 1},
    {Options::OPTION_KEY_ETC_AUTO_SAVE, 0},
};

OptionValueMgr::OptionValueMgr() {
    // Must not call Instance(): the singleton's pointer is still null while this runs, so that
    // would construct another one without end.
    for (auto& option : kOptions)
        m_dicOptionValuez[option.szKey] = StoredSettings().GetFloat(option.szKey, option.fFirst);
}
void OptionValueMgr::Save() {
    for (auto& [szKey, fValue] : Instance()->m_dicOptionValuez) StoredSettings().SetFloat(szKey, fValue);
    StoredSettings().Save();
}

float OptionValueMgr::GetOptionValue(std::string_view szTheKey) {
    auto& values = Instance()->m_dicOptionValuez;
    auto i = values.find(szTheKey);
    // Drops the sign, which IsOn keeps: -0.8 reads as 0.8 here and as off there.
    return i == values.end() ? 0 : std::abs(i->second);
}
bool OptionValueMgr::IsOn(std::string_view szTheKey) {
    auto& values = Instance()->m_dicOptionValuez;
    auto i = values.find(szTheKey);
    return i != values.end() && i->second > 0.5f;
}

void OptionValueMgr::SetOptionValue(std::string_view szTheKey, float fTheValue) {
    auto* option = std::ranges::find(kOptions, szTheKey, [](auto& o) { return std::string_view(o.szKey); });
    if (option == std::end(kOptions)) return DebugEx::LogWarning("ERR~~!! SetOptionValue [{0}]", szTheKey);
    // A volume is kept as given, a switch as exactly 0 or 1: 0.7 becomes 1, 0.5 becomes 0.
    Instance()->m_dicOptionValuez[option->szKey] = option->bIsVolume ? fTheValue : fTheValue > 0.5f;
    // ApplyOptions reads the volumes back from the map, so the new one has to be in it first.
    if (auto* pSound = option->bIsVolume ? SoundMgr::Instance() : nullptr) pSound->ApplyOptions();
    if (szTheKey == OPTION_KEY_ETC_VIBRATION && bUseVibration() && GetDevice().Vibrate) GetDevice().Vibrate();
}
}
