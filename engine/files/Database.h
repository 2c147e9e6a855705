#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

// An open SQLite file, for one thread at a time. A file locked by another connection is waited for a few seconds.
class Database {
public:
    // Makes the file when it is missing. Null when it can't be opened.
    static std::unique_ptr<Database> open(const std::string& path);

    // The same, but a file that is no database any more is replaced by an empty one, so that it can't block for ever.
    static std::unique_ptr<Database> openOrStartAnew(const std::string& path);

    // Replaces a damaged file, which must be closed, by an empty one.
    static std::unique_ptr<Database> startAnew(const std::string& path);

    explicit Database(sqlite3* connection)
        : connection(connection)
    {
    }
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;
    ~Database();

    bool execute(const std::string& sql);

    // Whether the last call has failed because another connection holds the file.
    bool isLocked() const;

    // Reads the whole file, so it is for after a failure. A file that is only locked or unreadable isn't damaged.
    bool isDamaged();

    // Keeps all that `work` did when it answers true and the disk takes it, and nothing otherwise.
    bool inTransaction(const std::function<bool()>& work);

private:
    friend class Statement;

    sqlite3* connection;
};

// One prepared statement. If it can't be prepared or a value can't be bound, running it fails.
class Statement {
public:
    Statement(Database& database, const std::string& sql);
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;
    ~Statement();

    // Parameters count from 1. Bytes aren't copied: they must last until the statement has run.
    Statement& bindText(int parameter, std::string_view text);
    Statement& bindBlob(int parameter, std::string_view bytes);
    Statement& bindInteger(int parameter, int64_t number);

    // Runs to the end and is ready to be bound and run again.
    bool run();

    // The same, showing each row to `visit`. False also when `visit` answers false, which ends the walk.
    bool forEachRow(const std::function<bool(const Statement&)>& visit);

    // Columns of the row being visited count from 0. The bytes last until the next row.
    bool isText(int column) const;
    bool isBlob(int column) const;
    std::string_view getBytes(int column) const;
    int64_t getInteger(int column) const;

private:
    sqlite3_stmt* statement = nullptr;
    bool isSound;
};

}
