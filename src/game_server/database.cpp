/*
 * Ask() is the path all statements here take: it prepares the SQL once, keeps it in m_statements
 * under its text, binds, steps and collects the rows. Number() and Do() call it and read one fact
 * from the outcome, and Together() sets a transaction around such calls. Since the text is the
 * key, changing values belong in the parameters, or the map grows with each new text. The
 * statements are declared after m_db, so they are finalized before it closes.
 */
#include "database.h"
#include "json.h"
#include <sqlite3.h>

using namespace record;

Database::Database(const std::filesystem::path& file) : m_db(nullptr, sqlite3_close) {
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    sqlite3* db = nullptr;
    int result = sqlite3_open(file.c_str(), &db);
    // Even a failed open usually leaves a handle that must be closed, and Check() reads its
    // message from there.
    m_db.reset(db);
    Check(result);
    using std::filesystem::perms;
    std::error_code inMemory;
    permissions(file, perms::owner_read | perms::owner_write, inMemory); // its journals take that over
    sqlite3_busy_timeout(db, 5000);
    // A power cut may cost the last moments, never the file, and the disk can rest.
    Ask("PRAGMA journal_mode = WAL");
    Ask("PRAGMA synchronous = NORMAL");
    if (auto flaw = TextIn(Ask("PRAGMA quick_check(1)").at(0), "quick_check"); flaw != "ok")
        throw DamagedDatabase("database: " + flaw);
}

void Database::Check(int result) const {
    if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
    auto reason = std::string("database: ") + sqlite3_errmsg(m_db.get());
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) throw DamagedDatabase(reason);
    throw std::runtime_error(reason);
}

Nodes Database::Ask(const std::string& sql, const Nodes& values) {
    auto known = m_statements.find(sql);
    if (known == m_statements.end()) {
        sqlite3_stmt* made = nullptr;
        Check(sqlite3_prepare_v2(m_db.get(), sql.c_str(), -1, &made, nullptr));
        known = m_statements.emplace(sql, decltype(m_statements)::mapped_type(made, sqlite3_finalize)).first;
    }
    auto* statement = known->second.get();
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> free(statement, sqlite3_reset); // at the end, for the next

    // SQLite counts parameters from 1, the values count from 0. Too few values throw out of at().
    for (int i = 0; i < sqlite3_bind_parameter_count(statement); ++i) {
        auto& value = values.at(size_t(i));
        if (auto* n = value.as<int64_t>())
            Check(sqlite3_bind_int64(statement, i + 1, *n));
        else if (auto* s = value.as<std::string>())
            Check(sqlite3_bind_text64(statement, i + 1, s->data(), s->size(), SQLITE_TRANSIENT, SQLITE_UTF8));
        else
            Check(sqlite3_bind_null(statement, i + 1));
    }

    Nodes rows;
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        Fields row;
        for (int i = 0; i < sqlite3_column_count(statement); ++i) {
            // Stays null for NULL; a fraction arrives as text.
            Node value;
            if (sqlite3_column_type(statement, i) == SQLITE_INTEGER)
                value = int64_t(sqlite3_column_int64(statement, i));
            else if (auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, i)))
                value = std::string(text, size_t(sqlite3_column_bytes(statement, i)));
            row.emplace_back(sqlite3_column_name(statement, i), std::move(value));
        }
        rows.push_back(std::move(row));
    }
    Check(result);
    return rows;
}

int64_t Database::Number(const std::string& sql, const Nodes& values, int64_t missing) {
    auto rows = Ask(sql, values);
    auto* n = rows.empty() ? nullptr : rows[0].as<Fields>()->at(0).second.as<int64_t>();
    return n ? *n : missing;
}

bool Database::Do(const std::string& sql, const Nodes& values) {
    Ask(sql, values);
    // An INSERT OR IGNORE that was ignored counts 0. Statements that write no rows leave the count
    // of an earlier one.
    return sqlite3_changes(m_db.get()) > 0;
}

void Database::Together(const std::function<void()>& work) {
    // Takes the write lock now, so waiting for it happens before any work. It stands outside the
    // try and can't be nested.
    Ask("BEGIN IMMEDIATE");
    try {
        work();
        Ask("COMMIT");
    } catch (...) {
        // After some errors SQLite has already rolled back; another ROLLBACK would fail and hide
        // the first exception.
        if (!sqlite3_get_autocommit(m_db.get())) Ask("ROLLBACK");
        throw;
    }
}
