// pack_tables ASSETS                     checks the tables and the languages
// pack_tables ASSETS CONTENT [FILE...]   checks them and writes the packs that the game loads, with these files in
//                                        infoz.infoz. assets.json, the content tool's list of what is in which bundle,
//                                        becomes the sheet After_AssetBundleList.
#include "check_tables.h"
#include "core/files.h"
#include "core/record_forms.h"
#include "languages.h"
#include "tables/settings.h"
#include "text_tables.h"
#include "write_packs.h"
#include <iostream>

using namespace InfozLib;

// For files that must be there: the exception ends the run in main with 1.
static Bytes Read(const std::filesystem::path& file) {
    auto bytes = ReadFile(file);
    if (!bytes) throw std::runtime_error("can't read " + file.string());
    return *bytes;
}

static void AddAssetBundles(const std::filesystem::path& list) {
    auto bytes = Read(list);
    auto json = record::ParseJson(ByteView(bytes).text());
    for (auto& [asset, bundle] : *json.as<record::Fields>())
        InfozMgr::Instance().Add<After_AssetBundleList>(asset).szName = *bundle.as<std::string>();
}

// The tables come first, since they bring LanguageInfo and the English rows that ReadLanguages
// needs. Nothing is written before all problems are known; a single one makes the result 1.
static int Run(const std::vector<std::filesystem::path>& args) {
    auto& mgr = InfozMgr::Instance();
    Problems problems;
    ReadTextTables(mgr, args[0] / "tables", problems);
    ReadLanguages(mgr, args[0], problems);
    std::map<std::string, Bytes> others;
    // From 2 on, behind ASSETS and CONTENT. Files are kept by their bare name, so of two with the
    // same name in different folders the later one stays.
    for (size_t i = 2; i < args.size(); ++i)
        if (args[i].filename() == "assets.json")
            AddAssetBundles(args[i]);
        else
            others[args[i].filename().string()] = Read(args[i]);
    // Prepare and the checks across sheets run only on tables that were read without a problem.
    if (problems.lines().empty()) {
        mgr.Prepare();
        CheckTables(problems);
    }
    for (auto& line : problems.lines()) std::cerr << line << '\n';
    if (!problems.lines().empty()) {
        std::cerr << "Faults in the tables: " << problems.lines().size() << '\n';
        return 1;
    }
    // Counts just what tables can fill: ReadTextTable refuses sheets named After_.
    size_t rows = 0, sheets = 0;
    for (auto& sheet : mgr.sheets())
        if (!std::string_view(sheet.info.name).starts_with("After_") && !sheet.items().empty()) {
            rows += sheet.items().size();
            ++sheets;
        }
    std::cout << sheets << " tables with " << rows << " rows are sound.\n";

    // Without CONTENT it was only a check.
    if (args.size() < 2) return 0;
    WritePacks(args[0] / "tables" / "packs.key", args[1], others);
    return 0;
}

// Ends with 0 if all went well, 1 for faults in the tables or an exception, 2 for a call without
// arguments.
int main(int argc, char** argv) {
    if (argc < 2) {
        std::cerr << "usage: pack_tables ASSETS [CONTENT [FILE...]]\n";
        return 2;
    }
    try {
        return Run({argv + 1, argv + argc});
    } catch (const std::exception& e) {
        std::cerr << "pack_tables: " << e.what() << '\n';
        return 1;
    }
}
