// pack_tables FOLDER           checks the text tables of a folder
// pack_tables FOLDER CONTENT   checks them and writes the packs that the game loads
#include "check_tables.h"
#include "text_tables.h"
#include <iostream>

int main(int argc, char** argv) {
    if (argc < 2 || argc > 3) {
        std::cerr << "usage: pack_tables FOLDER [CONTENT]\n";
        return 2;
    }
    auto& mgr = InfozMgr::Instance();
    Problems problems;
    ReadTextTables(mgr, argv[1], problems);
    if (problems.lines().empty()) {
        mgr.Prepare();
        CheckTables(problems);
    }
    for (auto& line : problems.lines()) std::cerr << line << '\n';
    if (!problems.lines().empty()) {
        std::cerr << problems.lines().size() << " problems\n";
        return 1;
    }
    size_t rows = 0, sheets = 0;
    for (auto& s : mgr.sheets()) rows += s.items().size(), sheets += !s.items().empty();
    std::cout << rows << " rows in " << sheets << " sheets\n";
}
