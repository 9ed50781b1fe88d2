/*
 * Turns the designers' text tables into rows of the manager's sheets. A text is cut into lines and
 * cells by TableLines and Cells; ReadTextTable takes the first line as column names, and a
 * RowMaker fills each new row from its cells, calculating formulas on the way. Curves are read
 * before all tables, because any formula may name them. Faults are collected with their place and
 * reading goes on, so one run shows many of them.
 */
#include "text_tables.h"
#include "core/files.h"
#include "core/numbers.h"
#include "core/text.h"
#include "formula.h"

namespace fs = std::filesystem;

namespace {

using Line = TableLine;

// "a | b \| c | " has the cells "a", "b | c" and "". In a cell "\n" starts a new line.
std::vector<std::string> Cells(std::string_view line) {
    // There is always at least one cell, so cells[0] exists for every line.
    std::vector<std::string> cells(1);
    size_t kept = 0; // blanks behind this place are padding
    // For a cell of blanks only, npos + 1 is 0 and kept decides alone.
    auto trim = [&] { cells.back().resize(std::max(kept, cells.back().find_last_not_of(" \t") + 1)); };
    for (size_t i = 0; i < line.size(); ++i) {
        auto& cell = cells.back();
        if (line[i] == '|') {
            trim();
            cells.emplace_back();
            kept = 0;
        } else if (line[i] == '\\' && i + 1 < line.size()) {
            // An unknown pair such as "\x" keeps its backslash. One at the very end of the line is
            // an ordinary character.
            char c = line[++i];
            if (c == 'n')
                cell += '\n';
            else if (c == '|' || c == '\\' || c == ' ')
                cell += c;
            else
                (cell += '\\') += c;
            kept = cell.size();
        } else if (!cell.empty() || !isspace(static_cast<unsigned char>(line[i])))
            cell += line[i];
    }
    trim();
    return cells;
}

// A file that can't be read counts as empty, so a folder without curves.table merely has no
// curves.
std::string ReadText(const fs::path& path) {
    auto bytes = ReadFile(path);
    return bytes ? std::string(ByteView(*bytes).text()) : "";
}

// One row of a sheet while it is being made. A formula can name other columns of its row, whatever their order.
class RowMaker {
public:
    // Keeps references only: columns, line and curves must outlive it. The line must have no more
    // cells than there are columns, as both are reached by the same index.
    RowMaker(const std::vector<std::string>& columns, const Line& line, const Curves& curves, int32_t n,
             bool bIsOneOfMany)
        : m_columns(columns), m_line(line), m_curves(curves), m_n(n), m_bIsOneOfMany(bIsOneOfMany) {}

    // An empty cell leaves what create() has put there. A column that the class lacks is skipped,
    // but formulas and texts can still name it. An error costs only its own column; the others are
    // filled all the same.
    void Fill(const record::Info& info, Record& row,
              const std::function<void(std::string_view, std::string_view)>& problem) {
        for (size_t i = 0; i < m_line.cells.size(); ++i) {
            auto& cell = m_line.cells[i];
            auto* member = info.Find(m_columns[i]);
            if (cell.empty() || !member) continue;
            try {
                Set(*member->type, record::At(row, *member), i);
            } catch (const record::Error& e) { problem(m_columns[i], e.what()); }
        }
    }

private:
    bool IsFormula(size_t i) const { return m_line.cells[i].starts_with('='); }

    // The value of a cell for formulas, with empty as 0. A formula that names another column comes
    // back here for that cell, which is why the order of columns doesn't matter. "=60 + 20*n" in
    // row 3 gives 120.
    double Number(size_t column) {
        auto& cell = m_line.cells[column];
        if (cell.empty()) return 0;
        if (!IsFormula(column)) {
            if (auto x = ParseNumber<double>(cell)) return *x;
            throw record::Error("\"" + cell + "\" is no number");
        }
        // Columns that name each other in a circle would recurse without end. The limit also
        // refuses an honest chain of more than 50 formulas.
        if (++m_depth > 50) throw record::Error("the formula needs itself: " + cell);
        auto x = Calculate(std::string_view(cell).substr(1), [&](std::string_view name) -> std::optional<double> {
            // First n, then the columns, then the curves: a column hides a curve of the same name.
            if (name == "n") return m_n;
            for (size_t i = 0; i < m_line.cells.size(); ++i)
                if (m_columns[i] == name) return Number(i);
            auto i = m_curves.find(name);
            return i != m_curves.end() ? std::optional(i->second) : std::nullopt;
        });
        --m_depth;
        // Catches what Calculate lets through, such as 1/0 or sqrt(-1).
        if (!std::isfinite(x)) throw record::Error("no number comes out of " + cell);
        return x;
    }

    template <class I> I Whole(size_t column) {
        auto& cell = m_line.cells[column];
        if (IsFormula(column)) {
            auto x = Round<int64_t>(Number(column));
            if (x == I(x)) return I(x);
        } else if (auto x = ParseNumber<I>(cell)) {
            return *x;
        }
        throw record::Error("\"" + cell + "\" is no whole number that fits");
    }

    // `to` must point at a member of just this type, since the casts trust type.kind. A Decimal
    // gets only its low part and so takes whole numbers within int32_t.
    void Set(const record::Type& type, void* to, size_t column) {
        auto& cell = m_line.cells[column];
        switch (type.kind) {
        case record::Kind::Bool:
            if (cell != "1" && cell != "0" && cell != "true" && cell != "false")
                throw record::Error("\"" + cell + "\" is neither true nor false");
            *static_cast<bool*>(to) = cell == "1" || cell == "true";
            break;
        case record::Kind::Int32: *static_cast<int32_t*>(to) = Whole<int32_t>(column); break;
        case record::Kind::Int64: *static_cast<int64_t*>(to) = Whole<int64_t>(column); break;
        case record::Kind::Decimal: static_cast<Decimal*>(to)->low = uint32_t(Whole<int32_t>(column)); break;
        case record::Kind::Float: *static_cast<float*>(to) = float(Number(column)); break;
        case record::Kind::Text: *static_cast<Text*>(to) = TextOf(column); break;
        default: throw record::Error("a table can't fill this column");
        }
    }

    // Only rows made from a range calculate a text that starts with "="; elsewhere it stays as
    // written.
    Text TextOf(size_t column) {
        auto text = m_line.cells[column];
        if (m_bIsOneOfMany && IsFormula(column)) return Format("{0:0.######}", Number(column));
        auto insert = [&](const std::string& szName, const std::string& szValue) {
            // Goes on behind the inserted value, or a cell that contains its own name in braces
            // would be replaced for ever.
            for (size_t at = 0; (at = text.find(szName, at)) != text.npos; at += szValue.size())
                text.replace(at, szName.size(), szValue);
        };
        if (text.find('{') == text.npos) return text;
        // Inserts the cells as they are written, not the results of their formulas. Braces that
        // name no column, like "{0}", stay for the game.
        for (size_t i = 0; i < m_columns.size(); ++i) insert("{" + m_columns[i] + "}", m_line.cells[i]);
        if (m_bIsOneOfMany) insert("{n}", std::to_string(m_n));
        return text;
    }

    const std::vector<std::string>& m_columns;
    const Line& m_line;
    const Curves& m_curves;
    const int32_t m_n; // the row's number
    const bool m_bIsOneOfMany;
    int m_depth = 0;
};

// A column that no class has: only other cells of the row name it, or tools/name_texts.
bool IsOwnOfTable(std::string_view szColumn) {
    // An empty name passes too, so a "|" at the end of the column line is no fault.
    return szColumn.find_first_not_of("abcdefghijklmnopqrstuvwxyz") == szColumn.npos;
}

// "1..100"; none for anything else
std::optional<std::pair<int32_t, int32_t>> RangeOf(const std::string& cell) {
    // Doesn't compare the ends: "5..3" comes back as it is, and ReadTextTable refuses it.
    auto dots = cell.find("..");
    if (dots == cell.npos) return {};
    auto from = ParseNumber<int32_t>(Trim(std::string_view(cell).substr(0, dots)));
    auto to = ParseNumber<int32_t>(Trim(std::string_view(cell).substr(dots + 2)));
    return from && to ? std::optional(std::pair(*from, *to)) : std::nullopt;
}

}

std::vector<TableLine> TableLines(std::string_view text) {
    std::vector<Line> lines;
    int number = 0;
    for (auto& s : Split(text, '\n')) {
        // Counts skipped lines as well, so that problems name the line an editor shows.
        ++number;
        auto line = Trim(s);
        if (!line.empty() && line[0] != '#') lines.push_back({number, Cells(line)});
    }
    return lines;
}

// Goes through the lines once, so a curve can name only those above it. A line with a fault is
// reported and left out. The "=" before the formula is optional here.
Curves ReadCurves(std::string_view text, Problems& problems) {
    Curves curves;
    auto lines = TableLines(text);
    if (!lines.empty()) lines.erase(lines.begin()); // the column names
    for (auto& [number, cells] : lines) {
        try {
            if (cells.size() < 2) throw record::Error("a name and a number belong here");
            auto formula = std::string_view(cells[1]);
            if (formula.starts_with('=')) formula.remove_prefix(1);
            // The right side is calculated first: a formula that throws leaves no entry behind.
            curves[cells[0]] = Calculate(formula, [&](std::string_view name) -> std::optional<double> {
                auto i = curves.find(name);
                return i != curves.end() ? std::optional(i->second) : std::nullopt;
            });
        } catch (const record::Error& e) { problems.Add("curves, line " + std::to_string(number), e.what()); }
    }
    return curves;
}

// "older_ItemInfo" fills the same sheet as "ItemInfo", and problems name it with its prefix. A
// sheet needs a column nIdx in its class, though the table needn't have one.
void ReadTextTable(InfozMgr& mgr, std::string_view szSheet, std::string_view text, const Curves& curves,
                   Problems& problems) {
    auto* info = InfozMgr::Class(szSheet.starts_with(kOlder) ? szSheet.substr(kOlder.size()) : szSheet);
    auto* nIdx = info ? info->Find("nIdx") : nullptr;
    if (!nIdx || szSheet.starts_with("After_")) return problems.Add(szSheet, "there is no such table");
    auto& sheet = mgr.SheetOf(*info);
    sheet.from = InfozLib::SheetData::From::Tables;
    auto lines = TableLines(text);
    if (lines.empty()) return problems.Add(szSheet, "the line with the column names is missing");
    auto columns = lines[0].cells;
    lines.erase(lines.begin());
    for (auto& c : columns)
        if (!info->Find(c) && !IsOwnOfTable(c)) problems.Add(szSheet, "there is no column " + c);

    int32_t next = 1;                               // rows without a number of their own are counted
    std::vector<std::string> usual(columns.size()); // what the last line "*" has put into cells that stay empty
    for (auto& line : lines) {
        auto where = std::string(szSheet) + ", line " + std::to_string(line.number);
        if (line.cells.size() > columns.size()) {
            problems.Add(where, "more cells than columns");
            continue;
        }
        // Short lines are filled up with empty cells, so every column has a cell from here on.
        line.cells.resize(columns.size());
        // Each "*" line replaces the one before completely. Its first cell is cleared, or the "*"
        // would be handed on to rows without a number.
        if (line.cells[0] == "*") {
            usual = line.cells;
            usual[0].clear();
            continue;
        }
        for (size_t i = 0; i < columns.size(); ++i)
            if (line.cells[i].empty()) line.cells[i] = usual[i];
        auto range = RangeOf(line.cells[0]);
        // With nIdx as first column, the first cells "10", "" and "" make the rows 10, 11 and 12.
        const int32_t nOwn = columns[0] == "nIdx" ? ParseNumber<int32_t>(line.cells[0]).value_or(next) : next;
        auto [from, to] = range.value_or(std::pair(nOwn, nOwn));
        // Bounds what a slip of the pen can create: 1..1000000 is the longest range from 1.
        if (to < from || to - from >= 1'000'000) {
            problems.Add(where, "this is no range: " + line.cells[0]);
            continue;
        }
        for (auto n = from; n <= to; ++n) {
            Ptr<Record> row(info->create());
            // Each row of a range sees its own number in the first cell, not "1..100". This must
            // come before Fill, as the maker only refers to the line.
            if (range) line.cells[0] = std::to_string(n);
            RowMaker maker(columns, line, curves, n, range.has_value());
            auto& number = *static_cast<int32_t*>(record::At(*row, *nIdx));
            // Just the default: Fill overwrites it if the table has a column nIdx with something
            // in it, wherever that column stands. So the key is made only after Fill.
            number = next;
            maker.Fill(*info, *row, [&](std::string_view column, std::string_view what) {
                problems.Add(range ? where + " (row " + std::to_string(n) + ")" : where,
                             std::string(column) + ": " + std::string(what));
            });
            auto key = sheet.RowKey(number);
            // Also finds a number that is both in a table and in its older_ one, as they share the
            // sheet.
            if (sheet.Find(key)) problems.Add(where, "there is a row " + std::to_string(number) + " already");
            sheet.Put(key, row);
            next = number + 1;
        }
    }
}

void ReadTextTables(InfozMgr& mgr, const fs::path& folder, Problems& problems) {
    std::vector<fs::path> files;
    for (auto& file : fs::directory_iterator(folder))
        if (file.path().extension() == ".table" && file.path().stem() != "curves") files.push_back(file.path());
    // A folder is listed in no fixed order; sorted, the same tables give the same problems in the
    // same order.
    std::sort(files.begin(), files.end());
    auto curves = ReadCurves(ReadText(folder / "curves.table"), problems);
    for (auto& file : files) ReadTextTable(mgr, file.stem().string(), ReadText(file), curves, problems);
}
