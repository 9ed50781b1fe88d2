// pack_tables TABLES                     checks a folder of text tables
// pack_tables TABLES CONTENT [FILE...]   checks it and writes the packs that the game loads, with these files in
// infoz.infoz
#include "check_tables.h"
#include "core/files.h"
#include "text_tables.h"
#include "write_packs.h"
#include <iostream>

static int Run(const std::vector<std::filesystem::path>& args) {
    auto& mgr = InfozMgr::Instance();
    Problems problems;
    ReadTextTables(mgr, args[0], problems);
    if (problems.lines().empty()) {
        mgr.Prepare();
        CheckTables(problems);
    }
    for (auto& line : problems.lines()) std::cerr << line << '\n';
    if (!problems.lines().empty()) {
        std::cerr << "Faults in the tables: " << problems.lines().size() << '\n';
        return 1;
    }
    size_t rows = 0, sheets = 0;
    for (auto& sheet : mgr.sheets())
        if (!std::string_view(sheet.info.name).starts_with("After_") && !sheet.items().empty())
            rows += sheet.items().size(), ++sheets;
    std::cout << sheets << " tables with " << rows << " rows are sound.\n";

    if (args.size() < 2) return 0;
    std::map<std::string, Bytes> others;
    for (size_t i = 2; i < args.size(); ++i) {
        auto bytes = ReadFile(args[i]);
        if (!bytes) throw std::runtime_error("can't read " + args[i].string());
        others[args[i].filename().string()] = *bytes;
    }
    WritePacks(args[0] / "packs.key", args[1], others);
    return 0;
}

int main(int argc, char** argv) {
    if (argc < 2) {
        std::cerr << "usage: pack_tables TABLES [CONTENT [FILE...]]\n";
        return 2;
    }
    try {
        return Run({argv + 1, argv + argc});
    } catch (const std::exception& e) {
        std::cerr << "pack_tables: " << e.what() << '\n';
        return 1;
    }
}
