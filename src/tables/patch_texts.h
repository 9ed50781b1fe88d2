// The texts of the patch screen. They are shown before there are any tables, so they come as a JSON list of their own
// and follow the device's language.
#pragma once
#include "enums.h"
#include "row.h"

namespace InfozLib {

class JsonInfozMgr {
public:
    // The stored option "KVR7.Option.ETC.Language", or with -1 what goes with the device's language ("English",
    // "ChineseSimplified" ...); an unknown one is logged and read as English.
    static COUNTRY GetLang(int32_t nStoredOption, std::string_view szSystemLanguage);
    static std::string_view GetCode(COUNTRY); // "zh-Hans"
    static std::string_view
    GetSystemLanguage(std::string_view szCode); // "ChineseSimplified"; "English" for unknown ones
    static void SetLang(COUNTRY nLang) { m_nLang = nLang; }

    static void ParsePatchViewStringInfoz(std::string_view json); // throws record::Error
    static Text GetPatchViewStringInfoz(int32_t nIdx);            // "" if unknown

private:
    static inline COUNTRY m_nLang = COUNTRY::US;
};

}
