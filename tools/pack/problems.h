// What is wrong with the tables, in the order found. Each line names the sheet, the row and the column.
#pragma once
#include <string>
#include <vector>

class Problems {
public:
    void Add(std::string_view where, std::string_view what) {
        m_lines.push_back(std::string(where) + ": " + std::string(what));
    }
    const std::vector<std::string>& lines() const { return m_lines; }

private:
    std::vector<std::string> m_lines;
};
