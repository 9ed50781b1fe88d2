// The player's options: three volumes and eleven switches. Changes act at once and last beyond this run once saved.
#pragma once
#include "singleton.h"

namespace KVR7 {

// Each static call goes through Instance(), so the first one loads the stored values. If a world
// was current then, the object is released with it and the next call loads again; changes not
// passed to Save() by then are lost.
class OptionValueMgr : public CSingletonBase_Not_EngineComponent<OptionValueMgr> {
public:
    // These texts are also the names in storage. Changing one leaves the player's stored value
    // behind under the former name, and the option begins again from its first-start value. A new
    // key also needs a row in kOptions, or SetOptionValue refuses it.
    static constexpr const char *OPTION_KEY_VOLUME_MASTER = "KVR7.Option.Volume.Master",
                                *OPTION_KEY_VOLUME_BGM = "KVR7.Option.Volume.BGM",
                                *OPTION_KEY_VOLUME_EFFECT = "KVR7.Option.Volume.Effect",
                                *OPTION_KEY_CONTROL_REVERSE = "KVR7.Option.Control.Reverse",
                                *OPTION_KEY_CONTROL_LEVELING = "KVR7.Option.Control.Leveling",
                                *OPTION_KEY_CONTROL_JOYSTICK = "KVR7.Option.Control.JoyStick",
                                *OPTION_KEY_ETC_VIBRATION = "KVR7.Option.ETC.Vibration",
                                *OPTION_KEY_ETC_NOTI = "KVR7.Option.ETC.Noti",
                                *OPTION_KEY_ETC_SYSMSG = "KVR7.Option.ETC.SYSMSG",
                                *OPTION_KEY_ETC_HP_PORTION_AUTO_USE = "KVR7.Option.ETC.HP_PORTION_AUTO_USE",
                                *OPTION_KEY_ETC_EXP_PORTION_AUTO_USE = "KVR7.Option.ETC.EXP_PORTION_AUTO_USE",
                                *OPTION_KEY_ETC_ATKBUF_PORTION_AUTO_USE = "KVR7.Option.ETC.ATKBUF_PORTION_AUTO_USE",
                                *OPTION_KEY_ETC_MERCENARY_RESURRECTION_POTION_AUTO_USE =
                                    "KVR7.Option.ETC.MERCENARY_RESURRECTION_POTION_AUTO_USE",
                                *OPTION_KEY_ETC_AUTO_SAVE = "KVR7.Option.ETC.AUTO_SAVE";
    // Not an option of this list: the language that the player has chosen, a row of "LanguageInfo".
    static constexpr const char* OPTION_KEY_ETC_LANGUAGE = "KVR7.Option.ETC.Language";

    OptionValueMgr();
    // Writes all values, changed or not, then saves the settings themselves. Setting an option
    // changes memory only.
    static void Save();

    // By key; an unknown one reads as 0 and can't be set, which is logged. A switch is on above 0.5.
    static float GetOptionValue(std::string_view szTheKey);
    // Volumes are not clamped. Setting one also has SoundMgr work out its own volumes anew.
    static void SetOptionValue(std::string_view szTheKey, float fTheValue);
    static bool IsOn(std::string_view szTheKey);

    // The three are independent here; SoundMgr multiplies the other two by the master. On the
    // first start music gets 0.3 * 1 = 0.3 and effects 0.4 * 1 = 0.4.
    static float fMasterVolume() { return GetOptionValue(OPTION_KEY_VOLUME_MASTER); }
    static float fBGMVolume() { return GetOptionValue(OPTION_KEY_VOLUME_BGM); }
    static float fEffectVolume() { return GetOptionValue(OPTION_KEY_VOLUME_EFFECT); }
    static bool bIsSoundEnable() { return IsOn(OPTION_KEY_VOLUME_MASTER); }
    static bool bIsBGMEnable() { return IsOn(OPTION_KEY_VOLUME_BGM); }
    static bool bIsEffectEnable() { return IsOn(OPTION_KEY_VOLUME_EFFECT); }

    // Until the player changes them these start as kOptions says: reverse and vibration off, the
    // other four of this group on.
    static bool bControlReverse() { return IsOn(OPTION_KEY_CONTROL_REVERSE); }
    static bool bControlLeveling() { return IsOn(OPTION_KEY_CONTROL_LEVELING); }
    static bool bControlJoyStick() { return IsOn(OPTION_KEY_CONTROL_JOYSTICK); }
    static bool bUseVibration() { return IsOn(OPTION_KEY_ETC_VIBRATION); }
    static bool bIsNotiEnable() { return IsOn(OPTION_KEY_ETC_NOTI); }
    static bool bIsSysMsg() { return IsOn(OPTION_KEY_ETC_SYSMSG); }

    // Copies of what the hero's save says; the battle sets them.
    static bool bIsHpPortionAutoUse() { return IsOn(OPTION_KEY_ETC_HP_PORTION_AUTO_USE); }
    static bool bIsEXPPortionAutoUse() { return IsOn(OPTION_KEY_ETC_EXP_PORTION_AUTO_USE); }
    static bool bIsATKBUFPortionAutoUse() { return IsOn(OPTION_KEY_ETC_ATKBUF_PORTION_AUTO_USE); }
    static bool bIsMercenary_Resurrection_PotionAutoUse() {
        return IsOn(OPTION_KEY_ETC_MERCENARY_RESURRECTION_POTION_AUTO_USE);
    }
    static bool bIsAutoSave() { return IsOn(OPTION_KEY_ETC_AUTO_SAVE); }
    // Same name as the getter: an argument makes it a set. The bool arrives as 1 or 0, clear of
    // the 0.5 threshold on either side.
    static void bIsHpPortionAutoUse(bool b) { SetOptionValue(OPTION_KEY_ETC_HP_PORTION_AUTO_USE, b); }
    static void bIsEXPPortionAutoUse(bool b) { SetOptionValue(OPTION_KEY_ETC_EXP_PORTION_AUTO_USE, b); }
    static void bIsATKBUFPortionAutoUse(bool b) { SetOptionValue(OPTION_KEY_ETC_ATKBUF_PORTION_AUTO_USE, b); }
    static void bIsAutoSave(bool b) { SetOptionValue(OPTION_KEY_ETC_AUTO_SAVE, b); }

private:
    // std::less<> lets find() take a string_view without building a std::string. The constructor
    // puts in each key of kOptions, and SetOptionValue adds no others.
    std::map<std::string, float, std::less<>> m_dicOptionValuez;
};
}
