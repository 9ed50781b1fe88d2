// The tables as designers write them: one file a sheet, assets/tables/ItemInfo.table. docs/tables.md tells the form.
#pragma once
#include "tables/infoz_mgr.h"
#include <filesystem>

using InfozLib::InfozMgr;

// What is wrong with the tables, in the order found.
class Problems {
public:
    void Add(std::string_view where, std::string_view what) {
        m_lines.push_back(std::string(where) + ": " + std::string(what));
    }
    const std::vector<std::string>& lines() const { return m_lines; }

private:
    std::vector<std::string> m_lines;
};

// Reads every "<Sheet>.table" of the folder into its sheet.
void ReadTextTables(InfozMgr&, const std::filesystem::path& folder, Problems&);

// The same for one file whose text is given; `curves` are the named numbers that formulas can use.
using Curves = std::map<std::string, double, std::less<>>;
void ReadTextTable(InfozMgr&, std::string_view szSheet, std::string_view text, const Curves&, Problems&);
Curves ReadCurves(std::string_view text, Problems&);
