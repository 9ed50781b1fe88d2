/*
 * Keeps the patch screen's texts in memory and picks one by country. ParsePatchViewStringInfoz
 * fills s_texts, SetLang sets the country, and GetPatchViewStringInfoz reads both. GetLang only
 * returns its choice, so that choice has to go through SetLang to take effect.
 */
#include "patch_texts.h"
#include "core/record_forms.h"
#include "infoz_mgr.h"
#include "strings.h"

namespace InfozLib {

static constexpr COUNTRY kIndia = COUNTRY(31); // came last, but CNT keeps its number

// Which text a country reads, the code of that language, and its name as devices say it. All others read English.
static constexpr struct {
    COUNTRY country;
    // Points to a column of the row, so one table entry can pick the text out of any
    // PatchViewStringInfo.
    Text BaseStringInfo::*text;
    // An empty name marks a country that shares another's language. It must stand below the named
    // one, because searches by code stop at the first match: "es" has to meet ES before PE.
    std::string_view szCode, szSystemLanguage;
} kCountries[] = {
    {COUNTRY::US, &BaseStringInfo::szString_ENG, "en", "English"},
    {COUNTRY::DE, &BaseStringInfo::szString_GER, "de", "German"},
    {COUNTRY::RU, &BaseStringInfo::szString_RUS, "ru", "Russian"},
    {COUNTRY::FR, &BaseStringInfo::szString_FRA, "fr", "French"},
    {COUNTRY::ES, &BaseStringInfo::szString_ESP, "es", "Spanish"},
    {COUNTRY::PE, &BaseStringInfo::szString_ESP, "es", ""},
    {COUNTRY::MX, &BaseStringInfo::szString_ESP, "es", ""},
    {COUNTRY::PL, &BaseStringInfo::szString_POL, "pl", "Polish"},
    {COUNTRY::NL, &BaseStringInfo::szString_NED, "nl", "Dutch"},
    {COUNTRY::TR, &BaseStringInfo::szString_TUR, "tr", "Turkish"},
    {COUNTRY::PT, &BaseStringInfo::szString_POR, "pt", "Portuguese"},
    {COUNTRY::BR, &BaseStringInfo::szString_POR, "pt", ""},
    {COUNTRY::KR, &BaseStringInfo::szString_KOR, "ko", "Korean"},
    {COUNTRY::JP, &BaseStringInfo::szString_JPN, "ja", "Japanese"},
    {COUNTRY::TW, &BaseStringInfo::szString_TWN, "zh-Hant", "ChineseTraditional"},
    {COUNTRY::CN, &BaseStringInfo::szString_CHN, "zh-Hans", "ChineseSimplified"},
    {COUNTRY::ID, &BaseStringInfo::szString_INA, "id", "Indonesian"},
    {COUNTRY::MY, &BaseStringInfo::szString_INA, "id", ""},
    {COUNTRY::TH, &BaseStringInfo::szString_THA, "th", "Thai"},
    {COUNTRY::VN, &BaseStringInfo::szString_VIE, "vi", "Vietnamese"},
    {COUNTRY::PH, &BaseStringInfo::szString_PHI, "fil", "Filipino"},
    {COUNTRY::IT, &BaseStringInfo::szString_ITA, "it", "Italian"},
    {COUNTRY::SE, &BaseStringInfo::szString_SWE, "sv", "Swedish"},
    {COUNTRY::FI, &BaseStringInfo::szString_FIN, "fi", "Finnish"},
    {COUNTRY::HU, &BaseStringInfo::szString_HUN, "hu", "Hungarian"},
    {COUNTRY::AE, &BaseStringInfo::szString_RAU, "ar", "Arabic"},
    {COUNTRY::IR, &BaseStringInfo::szString_IRI, "fa", "Persian"},
    {kIndia, &BaseStringInfo::szString_IND, "hi", "Hindi"},
};

static std::unordered_map<int32_t, Ptr<PatchViewStringInfo>> s_texts;

COUNTRY JsonInfozMgr::GetLang(int32_t nStoredOption, std::string_view szSystemLanguage) {
    // Any other stored number is taken as it is, even for a country that kCountries lacks; that
    // one then reads English.
    if (nStoredOption != -1) return COUNTRY(nStoredOption);
    // Without the check for an empty name, a device that reports none would match PE, the first
    // entry with "".
    for (auto& c : kCountries)
        if (c.szSystemLanguage == szSystemLanguage && !szSystemLanguage.empty()) return c.country;
    InfozMgr::Log("No texts for the device's language " + std::string(szSystemLanguage));
    return COUNTRY::US;
}

// The way back can lose the country: MX gives "es", which GetSystemLanguage turns into "Spanish",
// and GetLang reads that as ES.
std::string_view JsonInfozMgr::GetCode(COUNTRY nLang) {
    auto* c = std::ranges::find(kCountries, nLang, [](auto& each) { return each.country; });
    return c == std::end(kCountries) ? "en" : c->szCode;
}
std::string_view JsonInfozMgr::GetSystemLanguage(std::string_view szCode) {
    auto* c = std::ranges::find(kCountries, szCode, [](auto& each) { return each.szCode; });
    return c == std::end(kCountries) ? "English" : c->szSystemLanguage;
}

void JsonInfozMgr::ParsePatchViewStringInfoz(std::string_view json) {
    auto root = record::ParseJson(json);
    auto* list = root.as<record::Nodes>();
    if (!list) throw record::Error("the texts of the patch screen are no JSON list");
    // Filled apart from s_texts, so an error thrown halfway leaves the earlier texts in use.
    decltype(s_texts) texts;
    for (auto& node : *list) {
        auto text = Make<PatchViewStringInfo>();
        record::FromNode(record::InfoOf<PatchViewStringInfo>(), *text, node);
        // If two rows share an nIdx, the later one wins.
        texts[text->nIdx] = text;
    }
    s_texts = std::move(texts);
}

Text JsonInfozMgr::GetPatchViewStringInfoz(int32_t nIdx) {
    auto i = s_texts.find(nIdx);
    if (i == s_texts.end()) return "";
    auto& row = *i->second;
    // An empty text doesn't end the search, but each country is listed once, so MX without a
    // Spanish text falls through to English.
    for (auto& c : kCountries)
        if (c.country == m_nLang && !(row.*c.text).empty()) return row.*c.text;
    return row.szString_ENG;
}

}
