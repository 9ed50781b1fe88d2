#include "patch_texts.h"
#include "core/record_forms.h"
#include "infoz_mgr.h"
#include "strings.h"

namespace InfozLib {

static constexpr COUNTRY kIndia = COUNTRY(31); // behind CNT, whose value others know

// Which text a country reads, and the device language that stands for it. All others read English.
static constexpr struct {
    COUNTRY country;
    Text BaseStringInfo::*text;
    std::string_view szSystemLanguage;
} kCountries[] = {
    {COUNTRY::US, &BaseStringInfo::szString_ENG, "English"},
    {COUNTRY::DE, &BaseStringInfo::szString_GER, "German"},
    {COUNTRY::RU, &BaseStringInfo::szString_RUS, "Russian"},
    {COUNTRY::FR, &BaseStringInfo::szString_FRA, "French"},
    {COUNTRY::ES, &BaseStringInfo::szString_ESP, "Spanish"},
    {COUNTRY::PE, &BaseStringInfo::szString_ESP, ""},
    {COUNTRY::MX, &BaseStringInfo::szString_ESP, ""},
    {COUNTRY::PL, &BaseStringInfo::szString_POL, "Polish"},
    {COUNTRY::NL, &BaseStringInfo::szString_NED, "Dutch"},
    {COUNTRY::TR, &BaseStringInfo::szString_TUR, "Turkish"},
    {COUNTRY::PT, &BaseStringInfo::szString_POR, "Portuguese"},
    {COUNTRY::BR, &BaseStringInfo::szString_POR, ""},
    {COUNTRY::KR, &BaseStringInfo::szString_KOR, "Korean"},
    {COUNTRY::JP, &BaseStringInfo::szString_JPN, "Japanese"},
    {COUNTRY::TW, &BaseStringInfo::szString_TWN, "ChineseTraditional"},
    {COUNTRY::CN, &BaseStringInfo::szString_CHN, "ChineseSimplified"},
    {COUNTRY::ID, &BaseStringInfo::szString_INA, "Indonesian"},
    {COUNTRY::MY, &BaseStringInfo::szString_INA, ""},
    {COUNTRY::TH, &BaseStringInfo::szString_THA, "Thai"},
    {COUNTRY::VN, &BaseStringInfo::szString_VIE, "Vietnamese"},
    {COUNTRY::PH, &BaseStringInfo::szString_PHI, "Filipino"},
    {COUNTRY::IT, &BaseStringInfo::szString_ITA, "Italian"},
    {COUNTRY::SE, &BaseStringInfo::szString_SWE, "Swedish"},
    {COUNTRY::FI, &BaseStringInfo::szString_FIN, "Finnish"},
    {COUNTRY::HU, &BaseStringInfo::szString_HUN, "Hungarian"},
    {COUNTRY::AE, &BaseStringInfo::szString_RAU, "Arabic"},
    {COUNTRY::IR, &BaseStringInfo::szString_IRI, "Persian"},
    {kIndia, &BaseStringInfo::szString_IND, "Hindi"},
};

static std::unordered_map<int32_t, Ptr<PatchViewStringInfo>> s_texts;

COUNTRY JsonInfozMgr::GetLang(int32_t nStoredOption, std::string_view szSystemLanguage) {
    if (nStoredOption != -1) return COUNTRY(nStoredOption);
    for (auto& c : kCountries)
        if (c.szSystemLanguage == szSystemLanguage && !szSystemLanguage.empty()) return c.country;
    InfozMgr::Log("No texts for the device's language " + std::string(szSystemLanguage));
    return COUNTRY::US;
}

void JsonInfozMgr::ParsePatchViewStringInfoz(std::string_view json) {
    auto root = record::ParseJson(json);
    auto* list = root.as<record::Nodes>();
    if (!list) throw record::Error("the texts of the patch screen are no JSON list");
    decltype(s_texts) texts;
    for (auto& node : *list) {
        auto text = Make<PatchViewStringInfo>();
        record::FromNode(record::InfoOf<PatchViewStringInfo>(), *text, node);
        texts[text->nIdx] = text;
    }
    s_texts = std::move(texts);
}

Text JsonInfozMgr::GetPatchViewStringInfoz(int32_t nIdx) {
    auto i = s_texts.find(nIdx);
    if (i == s_texts.end()) return "";
    auto& row = *i->second;
    for (auto& c : kCountries)
        if (c.country == m_nLang && !(row.*c.text).empty()) return row.*c.text;
    return row.szString_ENG;
}

}
