// The languages, one file each: assets/texts/german.table. A line names the row of the English text, the English that was
// translated, and the translation. docs/tables.md tells how to translate.
#pragma once
#include "problems.h"
#include "tables/infoz_mgr.h"
#include "tables/strings.h"
#include <filesystem>

// What a translator has to look at: a text that the language lacks, or whose English was another one, or none, when the line
// was written.
struct ToTranslate {
    std::string szRow; // "1000023" of StringInfo, "NickName 3" of NickNameStringInfo
    std::string szWas, szEnglish;
    bool bIsMissing = false;
};

// Puts the texts of a language, a row of LanguageInfo, beside the English ones of the manager.
std::vector<ToTranslate> ReadLanguage(InfozLib::InfozMgr&, const std::filesystem::path& assets,
                                      const InfozLib::LanguageInfo&, Problems&);

// All of LanguageInfo. Each must have all texts but those that only the older game shows.
void ReadLanguages(InfozLib::InfozMgr&, const std::filesystem::path& assets, Problems&);
