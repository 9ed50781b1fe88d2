// The tables as designers write them: one file a sheet, assets/tables/ItemInfo.table. docs/tables.md tells the form.
#pragma once
#include "problems.h"
#include "tables/infoz_mgr.h"
#include <filesystem>

using InfozLib::InfozMgr;

// Reads every "<Sheet>.table" of the folder into its sheet, and "older_<Sheet>.table" too: rows that only the older game has.
inline constexpr std::string_view kOlder = "older_";
void ReadTextTables(InfozMgr&, const std::filesystem::path& folder, Problems&);

// The same for one file whose text is given; `curves` are the named numbers that formulas can use.
using Curves = std::map<std::string, double, std::less<>>;
void ReadTextTable(InfozMgr&, std::string_view szSheet, std::string_view text, const Curves&, Problems&);
Curves ReadCurves(std::string_view text, Problems&);

// The lines that are neither empty nor comments, with their numbers in the file.
struct TableLine {
    int number;
    std::vector<std::string> cells;
};
std::vector<TableLine> TableLines(std::string_view text);
