/*
 * Puts each language's translations into its own column of the text rows, beside the English.
 * ReadLanguages goes through the rows of LanguageInfo, and ReadLanguage reads the file of one:
 * first it places the lines of the file, then it searches all sheets of texts for rows still
 * without a translation. The tables must have been read before, as each line is looked up by its
 * row and compared with the English there. Faults go to Problems, while texts that need a
 * translator are returned.
 */
#include "languages.h"
#include "core/files.h"
#include "core/numbers.h"
#include "core/record_forms.h"
#include "core/text.h"
#include "text_tables.h"
#include <set>

using namespace InfozLib;
namespace fs = std::filesystem;

namespace {

// Its rows go by their numbers, those of NickNameStringInfo by "NickName 3".
constexpr std::string_view kSheet = "StringInfo";

// Null if the class has no column for the language. In() follows the pointer unchecked, so
// ReadLanguage asks here before it uses In().
auto* ColumnOf(LANG lang) { return record::InfoOf<BaseStringInfo>().Find("szString_" + std::string(EnumName(lang))); }
Text& In(BaseStringInfo& texts, LANG lang) { return *static_cast<Text*>(record::At(texts, *ColumnOf(lang))); }

// "NickName 3" is split at its last blank into row 3 of NickNameStringInfo. "1000023" has no
// blank, so the word is empty and the sheet is StringInfo; there blank + 1 wraps round from npos
// to 0 and the whole of szRow is the number. Null if the sheet is unknown or holds no texts, or
// the number can't be read.
BaseStringInfo* Find(InfozMgr& mgr, std::string_view szRow) {
    const size_t blank = szRow.rfind(' ');
    const std::string_view szWord = blank == szRow.npos ? "" : szRow.substr(0, blank);
    auto* info = InfozMgr::Class(std::string(szWord) + std::string(kSheet));
    if (!info || !IsText(*info)) return nullptr;
    const auto nIdx = ParseNumber<int32_t>(szRow.substr(blank + 1));
    return nIdx ? static_cast<BaseStringInfo*>(mgr.SheetOf(*info).Find(*nIdx)) : nullptr;
}

// What the game reads in a text besides its words: "{0}" and "{1:D2}", new lines, colours like "[ffd070]" and "[-]".
std::vector<std::string> Marks(std::string_view text) {
    std::vector<std::string> marks;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\n') marks.push_back("\\n");
        if (text[i] != '{' && text[i] != '[') continue;
        // A bracket that is never closed takes the rest of the text as its mark, so a lost "}"
        // shows up as a difference.
        const size_t end = text.find(text[i] == '{' ? '}' : ']', i);
        marks.emplace_back(text.substr(i, end == text.npos ? end : end + 1 - i));
    }
    // Sorted, "{0} of {1}" and "{1} von {0}" have equal marks. Repeated marks stay, so their count
    // must agree too.
    std::ranges::sort(marks); // other languages have another order
    return marks;
}

// The first cells of older_StringInfo.table, in the form of ToTranslate::szRow. The line with the
// column names gets in as well, but is no row's number. Without the file the set is empty and no
// text is excused.
std::set<std::string> OlderTexts(const fs::path& assets) {
    std::set<std::string> rows;
    const auto bytes = ReadFile(assets / "tables" / (std::string(kOlder) + std::string(kSheet) + ".table"));
    if (bytes)
        for (auto& line : TableLines(ByteView(*bytes).text())) rows.insert(line.cells[0]);
    return rows;
}

}

// The result has first the lines whose English differs, in the order of the file, then the missing
// texts, sheet by sheet.
std::vector<ToTranslate> ReadLanguage(InfozMgr& mgr, const fs::path& assets, const LanguageInfo& language,
                                      Problems& problems) {
    const LANG lang = LANG(language.nLangEnumIdx);
    // English is the source and needs no file. A number that LANG has no name for is passed over
    // without a problem.
    if (lang == LANG::ENG || EnumName(lang).empty()) return {};
    if (!ColumnOf(lang)) {
        problems.Add(Format("LanguageInfo, row {0}, nLangEnumIdx", language.nIdx),
                     "texts have no column szString_" + std::string(EnumName(lang)));
        return {};
    }
    const std::string szFile = std::string(language.szLangFileName) + ".table";
    const auto bytes = ReadFile(assets / "texts" / szFile);
    if (!bytes) {
        problems.Add("LanguageInfo", "there is no file texts/" + szFile);
        return {};
    }
    std::vector<ToTranslate> found;
    auto lines = TableLines(ByteView(*bytes).text());
    if (!lines.empty()) lines.erase(lines.begin()); // the column names
    // Gathered before the lines are placed, because a row's line with its English may come after
    // the one without.
    std::set<std::string> translated;
    for (auto& [number, cells] : lines)
        if (cells.size() == 3 && !cells[1].empty()) translated.insert(cells[0]);
    for (auto& [number, cells] : lines) {
        const std::string where = szFile + ", line " + std::to_string(number);
        if (cells.size() != 3) {
            problems.Add(where, "a row, its English and its translation belong here");
            continue;
        }
        if (cells[1].empty() && translated.contains(cells[0])) continue; // git has merged one branch's with another's
        if (record::Utf8(cells[2]) != cells[2]) problems.Add(where, "is no UTF-8: how does the editor save it?");
        auto* pTexts = Find(mgr, cells[0]);
        if (!pTexts || pTexts->szString_ENG.empty()) {
            problems.Add(where, "there is no English text " + cells[0]);
            continue;
        }
        const std::string szEnglish(pTexts->szString_ENG);
        if (!In(*pTexts, lang).empty()) problems.Add(where, cells[0] + " has its text already");
        // The old translation is still put in below; a changed English text only asks for a look
        // and is no problem.
        if (cells[1] != szEnglish) found.push_back({cells[0], cells[1], szEnglish});
        if (!cells[2].empty() && Marks(cells[2]) != Marks(szEnglish))
            problems.Add(where, "has other {}, new lines or [] than the English text");
        In(*pTexts, lang) = cells[2];
    }
    // Must come after the lines are placed: whatever is still empty now is missing, be it without
    // a line or with an empty translation.
    const auto older = OlderTexts(assets);
    for (auto& sheet : mgr.sheets()) {
        if (!IsText(sheet.info)) continue;
        const std::string_view szSheet = sheet.info.name;
        // The reverse of Find: NickNameStringInfo gives "NickName" and the row "NickName 3",
        // StringInfo gives "" and the bare number.
        const std::string szWord(szSheet.substr(0, szSheet.size() - kSheet.size()));
        for (auto& [key, row] : sheet.items()) {
            auto& texts = static_cast<BaseStringInfo&>(*row);
            const std::string szNumber = std::to_string(texts.nIdx);
            const std::string szRow = szWord.empty() ? szNumber : szWord + " " + szNumber;
            if (!texts.szString_ENG.empty() && In(texts, lang).empty() && !older.contains(szRow))
                found.push_back({szRow, "", std::string(texts.szString_ENG), true});
        }
    }
    return found;
}

void ReadLanguages(InfozMgr& mgr, const fs::path& assets, Problems& problems) {
    // Only missing texts become problems here. Changed ones are dropped, so a new English wording
    // doesn't keep the packs from being written.
    for (auto* language : Sheet<LanguageInfo>())
        for (auto& text : ReadLanguage(mgr, assets, *language, problems))
            if (text.bIsMissing)
                problems.Add(std::string(language->szLangFileName) + ".table",
                             "lacks " + text.szRow + ", \"" + text.szEnglish + "\"");
}
