// SQLite, as far as the server needs it. Its errors are std::runtime_error.
#pragma once
#include "core/record_forms.h"
#include <filesystem>
#include <functional>
#include <map>

struct sqlite3;
struct sqlite3_stmt;

struct DamagedDatabase : std::runtime_error {
    using runtime_error::runtime_error;
};

class Database {
public:
    explicit Database(const std::filesystem::path&); // ":memory:" keeps it in memory

    // Runs one statement with values for its question marks. Each row becomes an object whose members are named like
    // the columns, so what the game asks for can go out as it comes.
    record::Nodes Ask(const std::string& sql, const record::Nodes& values = {});
    int64_t Number(const std::string& sql, const record::Nodes& values = {}, int64_t missing = 0); // the first value
    bool Do(const std::string& sql, const record::Nodes& values = {}); // whether it changed anything

    void Together(const std::function<void()>& work); // all of it stays or, if it throws, nothing

private:
    void Check(int result) const;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> m_db;
    std::map<std::string, std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>> m_statements;
};
