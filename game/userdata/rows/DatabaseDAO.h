#pragma once

#include "game/userdata/rows/RowChanges.h"

#include <atomic>
#include <functional>
#include <mutex>

namespace engine {
class Database;
}

namespace korvan {

// The rows of one type in one SQLite file: an identifier and an encrypted JSON value each. Identifiers needn't be
// unique; of several rows with one identifier, readers see the last. Every operation is one transaction, and any
// thread may call it.
class DatabaseDAO {
public:
    static constexpr char KEY_IDENTIFIER[] = "identifier";
    static constexpr char KEY_JSON_VALUE[] = "json_value";

    // A file that is replaced or rarely used is closed after each operation.
    enum class Connection { PerOperation, KeptOpen };

    // The file is `name` + "_database" in the JSON directory, or in its sub-directory for a version.
    explicit DatabaseDAO(const std::string& name, Connection connection = Connection::PerOperation);
    DatabaseDAO(long version, const std::string& name);
    virtual ~DatabaseDAO();

    // For tools: makes the file at `path` hold exactly these rows (an object, identifier to row).
    static bool writeDatabase(const std::string& path, const std::string& tableName, const JsonPtr& rows);

    virtual std::string getTableName() const = 0;
    const std::string& getDatabasePath() const { return databasePath; }

    bool createTable();
    bool dropTable();

    // These two only add, also where the identifier is there already.
    bool insert(std::string_view identifier, const JsonPtr& value);
    bool insertObjectAsRow(const JsonPtr& rows);

    // True also when no row has the identifier.
    bool update(std::string_view identifier, const JsonPtr& value);
    bool deleteByIdentifier(std::string_view identifier);

    bool insertOrUpdate(std::string_view identifier, const JsonPtr& value);
    bool deleteAll();

    // Leaves at most one row for each identifier that the changes name. Rows that are there already stay untouched.
    bool apply(const RowChanges& changes);

    // A value that isn't an object or array, or doesn't decrypt, counts as missing.
    JsonPtr findByIdentifier(std::string_view identifier);
    JsonPtr findAll();
    bool forEachRow(const std::function<void(std::string_view identifier, JsonPtr row)>& visit);
    // Whether the last `forEachRow` or `findAll` has found the table and missed none of its rows.
    bool isWhole() const { return whole; }

    // Appends, duplicates included.
    bool getAllIdentifier(std::vector<std::string>& identifiers);

    static std::string getEncryptedString(const json_t* value);
    static JsonPtr getDecryptedString(std::string_view encrypted);

protected:
    struct FullPath {
        std::string text;
    };
    DatabaseDAO(FullPath path, Connection connection);

    // For rows that the server sends again. A file comes with its first row, so most of a new player's aren't there
    // yet. The operation that meets damage in one fails, and the next finds an empty table.
    virtual bool startsAnew() const { return false; }

private:
    using Work = std::function<bool(engine::Database&, const std::string& table)>;
    enum class Purpose { Read, Remove, AddRows };
    bool use(Purpose purpose, const Work& work);
    void open();
    void startAnewIfDamaged();

    const std::string databasePath;
    const Connection connection;
    std::atomic<bool> whole = false;
    std::mutex mutex;
    std::unique_ptr<engine::Database> database;
    bool mayLackTable = false;
};

}
