// texts ASSETS german         lists what the language lacks, and what has changed in English since it was translated
// texts ASSETS --start FILE   writes the words of the start screen in all languages, which the program brings along
#include "core/files.h"
#include "core/record_forms.h"
#include "languages.h"
#include "text_tables.h"
#include <iostream>

using namespace InfozLib;

static void Print(const std::filesystem::path& assets, const LanguageInfo& language, Problems& problems) {
    auto list = ReadLanguage(InfozMgr::Instance(), assets, language, problems);
    for (auto& text : list)
        if (text.szWas.empty())
            std::cout << text.szRow << " is new:\n    " << text.szEnglish << '\n';
        else
            std::cout << text.szRow << " has changed:\n  - " << text.szWas << "\n  + " << text.szEnglish << '\n';
    std::cout << language.szImgName << ": " << list.size() << " texts to look at.\n";
}

static void WriteStartTexts(const std::filesystem::path& assets, const std::filesystem::path& file,
                            Problems& problems) {
    ReadLanguages(InfozMgr::Instance(), assets, problems);
    record::Nodes texts;
    for (auto* text : Sheet<PatchViewStringInfo>())
        texts.push_back(record::ToNode(record::InfoOf<PatchViewStringInfo>(), *text));
    const std::string json = record::ToJson(record::Node(std::move(texts)));
    const auto known = ReadFile(file); // a new file makes a new bundle
    if (!known || ByteView(*known).text() != json) WriteFile(file, json);
}

int main(int argc, char** argv) {
    const std::vector<std::string> args(argv + 1, argv + argc);
    Problems problems;
    const LanguageInfo* pLanguage = nullptr;
    if (!args.empty()) ReadTextTables(InfozMgr::Instance(), args[0] + "/tables", problems);
    for (auto* language : Sheet<LanguageInfo>())
        if (args.size() == 2 && language->szLangFileName == args[1]) pLanguage = language;
    if (pLanguage)
        Print(args[0], *pLanguage, problems);
    else if (args.size() == 3 && args[1] == "--start")
        WriteStartTexts(args[0], args[2], problems);
    else {
        std::cerr << "usage: texts ASSETS LANGUAGE, one of\n";
        for (auto* language : Sheet<LanguageInfo>()) std::cerr << "    " << language->szLangFileName << '\n';
        return 2;
    }
    for (auto& line : problems.lines()) std::cerr << line << '\n';
    return problems.lines().empty() ? 0 : 1;
}
