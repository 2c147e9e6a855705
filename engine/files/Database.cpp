#include "engine/files/Database.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"

#include <sqlite3.h>

namespace engine {

namespace {
constexpr int BUSY_TIMEOUT_MILLISECONDS = 5000;

// SQLite binds NULL for a null pointer, which an empty view may hold.
const char* dataOf(std::string_view bytes)
{
    return bytes.empty() ? "" : bytes.data();
}
}

std::unique_ptr<Database> Database::open(const std::string& path)
{
    // Its memory statistics would put one process-wide lock around every allocation of every connection.
    [[maybe_unused]] static const int configured = sqlite3_config(SQLITE_CONFIG_MEMSTATUS, 0);

    sqlite3* connection = nullptr;
    int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    int result = sqlite3_open_v2(path.c_str(), &connection, flags, nullptr);
    auto database = std::make_unique<Database>(connection);
    if (result != SQLITE_OK)
        return nullptr;

    sqlite3_busy_timeout(connection, BUSY_TIMEOUT_MILLISECONDS);
    return database;
}

std::unique_ptr<Database> Database::openOrStartAnew(const std::string& path)
{
    auto database = open(path);
    if (!database || database->execute("SELECT 1 FROM sqlite_master LIMIT 1;"))
        return database;

    if (!database->isDamaged())
        return database;

    database.reset();
    return startAnew(path);
}

std::unique_ptr<Database> Database::startAnew(const std::string& path)
{
    logError("The database {} is damaged and starts anew", path);
    for (const char* ending : { "-journal", "-wal", "-shm", "" })
        files::remove(path + ending);
    return open(path);
}

Database::~Database()
{
    sqlite3_close(connection);
}

bool Database::execute(const std::string& sql)
{
    return sqlite3_exec(connection, sql.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK;
}

bool Database::isLocked() const
{
    return sqlite3_errcode(connection) == SQLITE_BUSY;
}

bool Database::isDamaged()
{
    bool hasFindings = false;
    auto noteFinding = [](void* found, int, char** columns, char**) {
        *static_cast<bool*>(found) |= columns[0] && std::string_view(columns[0]) != "ok";
        return 0;
    };
    int result = sqlite3_exec(connection, "PRAGMA quick_check(1);", noteFinding, &hasFindings, nullptr);
    return result == SQLITE_NOTADB || result == SQLITE_CORRUPT || (result == SQLITE_OK && hasFindings);
}

bool Database::inTransaction(const std::function<bool()>& work)
{
    if (!execute("BEGIN IMMEDIATE;"))
        return false;
    if (work() && execute("COMMIT;"))
        return true;

    execute("ROLLBACK;");
    return false;
}

Statement::Statement(Database& database, const std::string& sql)
{
    isSound = sqlite3_prepare_v2(database.connection, sql.c_str(), -1, &statement, nullptr) == SQLITE_OK;
}

Statement::~Statement()
{
    sqlite3_finalize(statement);
}

Statement& Statement::bindText(int parameter, std::string_view text)
{
    isSound = isSound
        && sqlite3_bind_text64(statement, parameter, dataOf(text), text.size(), SQLITE_STATIC, SQLITE_UTF8)
            == SQLITE_OK;
    return *this;
}

Statement& Statement::bindBlob(int parameter, std::string_view bytes)
{
    isSound =
        isSound && sqlite3_bind_blob64(statement, parameter, dataOf(bytes), bytes.size(), SQLITE_STATIC) == SQLITE_OK;
    return *this;
}

Statement& Statement::bindInteger(int parameter, int64_t number)
{
    isSound = isSound && sqlite3_bind_int64(statement, parameter, number) == SQLITE_OK;
    return *this;
}

bool Statement::run()
{
    return forEachRow([](const Statement&) { return true; });
}

bool Statement::forEachRow(const std::function<bool(const Statement&)>& visit)
{
    if (!isSound)
        return false;

    int result = sqlite3_step(statement);
    while (result == SQLITE_ROW && visit(*this))
        result = sqlite3_step(statement);
    sqlite3_reset(statement);
    return result == SQLITE_DONE;
}

bool Statement::isText(int column) const
{
    return sqlite3_column_type(statement, column) == SQLITE_TEXT;
}

bool Statement::isBlob(int column) const
{
    return sqlite3_column_type(statement, column) == SQLITE_BLOB;
}

std::string_view Statement::getBytes(int column) const
{
    auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
    return { bytes, static_cast<size_t>(sqlite3_column_bytes(statement, column)) };
}

int64_t Statement::getInteger(int column) const
{
    return sqlite3_column_int64(statement, column);
}

}
