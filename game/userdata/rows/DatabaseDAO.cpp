#include "game/userdata/rows/DatabaseDAO.h"

#include "engine/files/Database.h"
#include "engine/files/Files.h"
#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>
#include <unordered_map>

namespace korvan {

using engine::Database;
using engine::Statement;

namespace {
std::string pathOf(const std::string& name)
{
    return LocalStorage::getInstance()->getJsonFilePath(name + "_database");
}

std::string quoted(const std::string& name)
{
    std::string text = "\"";
    for (char letter : name)
        text.append(letter == '"' ? 2 : 1, letter);
    return text + '"';
}

bool create(Database& database, const std::string& table)
{
    return database.execute("CREATE TABLE IF NOT EXISTS " + table
        + " (_id INTEGER PRIMARY KEY AUTOINCREMENT, identifier TEXT not null, json_value BLOB not null);");
}

bool dropAndCreate(Database& database, const std::string& table)
{
    return database.execute("DROP TABLE " + table + ";") && create(database, table);
}

Statement prepareInsert(Database& database, const std::string& table)
{
    return { database, "INSERT INTO " + table + " (identifier, json_value) VALUES (?1, ?2);" };
}

bool runWithRow(Statement& statement, std::string_view identifier, const json_t* value)
{
    std::string encrypted = DatabaseDAO::getEncryptedString(value);
    return !encrypted.empty() && statement.bindText(1, identifier).bindBlob(2, encrypted).run();
}

using LastChanges = std::unordered_map<std::string_view, const RowChanges::Change*>;

// The table has no index, so one walk finds the rows of all identifiers.
bool removeRowsOf(const LastChanges& changed, Database& database, const std::string& table)
{
    std::vector<int64_t> rowNumbers;
    bool isListed = Statement(database, "SELECT _id, identifier FROM " + table + ";").forEachRow([&](auto& row) {
        if (changed.contains(row.getBytes(1)))
            rowNumbers.push_back(row.getInteger(0));
        return true;
    });

    Statement remove(database, "DELETE FROM " + table + " WHERE _id = ?;");
    return isListed
        && std::ranges::all_of(rowNumbers, [&](int64_t number) { return remove.bindInteger(1, number).run(); });
}
}

DatabaseDAO::DatabaseDAO(FullPath path, Connection connection)
    : databasePath(std::move(path.text))
    , connection(connection)
{
}

DatabaseDAO::DatabaseDAO(const std::string& name, Connection connection)
    : DatabaseDAO(FullPath{ pathOf(name) }, connection)
{
}

DatabaseDAO::DatabaseDAO(long version, const std::string& name)
    : DatabaseDAO(std::to_string(version) + "/" + name)
{
}

DatabaseDAO::~DatabaseDAO() = default;

bool DatabaseDAO::writeDatabase(const std::string& path, const std::string& tableName, const JsonPtr& rows)
{
    struct FileAtPath : DatabaseDAO {
        FileAtPath(const std::string& path, const std::string& table)
            : DatabaseDAO(FullPath{ path }, Connection::KeptOpen)
            , table(table)
        {
        }
        std::string getTableName() const override { return table; }
        std::string table;
    };

    FileAtPath file(path, tableName);
    return engine::files::remove(path) && file.createTable() && file.insertObjectAsRow(rows);
}

bool DatabaseDAO::createTable()
{
    return use(create);
}

bool DatabaseDAO::dropTable()
{
    return useInTransaction(
        [](Database& file, auto& table) { return file.execute("DROP TABLE IF EXISTS " + table + ";"); });
}

bool DatabaseDAO::insert(std::string_view identifier, const JsonPtr& value)
{
    return !identifier.empty() && value && useInTransaction([&](Database& file, auto& table) {
        Statement statement = prepareInsert(file, table);
        return runWithRow(statement, identifier, value.get());
    });
}

bool DatabaseDAO::insertObjectAsRow(const JsonPtr& rows)
{
    return json_is_object(rows.get()) && useInTransaction([&](Database& file, auto& table) {
        Statement statement = prepareInsert(file, table);
        for (auto [identifier, value] : json::members(rows)) {
            if (!runWithRow(statement, identifier, value))
                return false;
        }
        return true;
    });
}

bool DatabaseDAO::update(std::string_view identifier, const JsonPtr& value)
{
    return !identifier.empty() && value && useInTransaction([&](Database& file, auto& table) {
        Statement statement(file, "UPDATE " + table + " SET json_value = ?2 WHERE identifier = ?1;");
        return runWithRow(statement, identifier, value.get());
    });
}

bool DatabaseDAO::deleteByIdentifier(std::string_view identifier)
{
    return !identifier.empty() && useInTransaction([&](Database& file, auto& table) {
        return Statement(file, "DELETE FROM " + table + " WHERE identifier = ?;").bindText(1, identifier).run();
    });
}

bool DatabaseDAO::insertOrUpdate(std::string_view identifier, const JsonPtr& value)
{
    RowChanges changes;
    changes.put(std::string(identifier), value);
    return value && apply(changes);
}

bool DatabaseDAO::deleteAll()
{
    return useInTransaction(dropAndCreate);
}

bool DatabaseDAO::apply(const RowChanges& batch)
{
    LastChanges last(batch.changes.size());
    for (const auto& change : batch.changes)
        last[change.identifier] = &change;

    return !last.contains("") && useInTransaction([&](Database& file, auto& table) {
        if (!(batch.removesAllFirst ? dropAndCreate(file, table) : removeRowsOf(last, file, table)))
            return false;

        bool hasRepeats = last.size() != batch.changes.size();
        Statement statement = prepareInsert(file, table);
        return std::ranges::all_of(batch.changes, [&](const RowChanges::Change& change) {
            bool isOverruled = hasRepeats && last[change.identifier] != &change;
            return isOverruled || !change.row || runWithRow(statement, change.identifier, change.row.get());
        });
    });
}

JsonPtr DatabaseDAO::findByIdentifier(std::string_view identifier)
{
    JsonPtr found;
    bool isRead = !identifier.empty() && use([&](Database& file, auto& table) {
        Statement statement(file, "SELECT json_value FROM " + table + " WHERE identifier = ?;");
        return statement.bindText(1, identifier).forEachRow([&](const Statement& row) {
            if (!row.isBlob(0))
                return false;
            found = getDecryptedString(row.getBytes(0));
            return true;
        });
    });
    return isRead ? found : nullptr;
}

JsonPtr DatabaseDAO::findAll()
{
    JsonPtr rows = json::object();
    bool isRead = forEachRow([&](std::string_view identifier, JsonPtr row) { json::set(rows, identifier, row); });
    return isRead ? rows : nullptr;
}

bool DatabaseDAO::forEachRow(const std::function<void(std::string_view, JsonPtr)>& visit)
{
    return use([&](Database& file, auto& table) {
        return Statement(file, "SELECT identifier, json_value FROM " + table + ";").forEachRow([&](auto& row) {
            if (!row.isText(0) || !row.isBlob(1))
                return false;
            if (JsonPtr value = getDecryptedString(row.getBytes(1)))
                visit(row.getBytes(0), std::move(value));
            return true;
        });
    });
}

bool DatabaseDAO::getAllIdentifier(std::vector<std::string>& identifiers)
{
    return use([&](Database& file, auto& table) {
        return Statement(file, "SELECT identifier FROM " + table + ";").forEachRow([&](const Statement& row) {
            if (!row.isText(0))
                return false;
            identifiers.emplace_back(row.getBytes(0));
            return true;
        });
    });
}

std::string DatabaseDAO::getEncryptedString(const json_t* value)
{
    return LocalStorage::getEncryptedString(json::dump(value));
}

JsonPtr DatabaseDAO::getDecryptedString(std::string_view encrypted)
{
    return json::parse(LocalStorage::getDecryptedString(encrypted));
}

bool DatabaseDAO::use(const Work& work)
{
    std::lock_guard lock(mutex);
    if (!database && connection == Connection::KeptOpen)
        engine::files::createDirectories(engine::files::folderOf(databasePath));
    if (!database)
        database =
            connection == Connection::KeptOpen ? Database::openOrStartAnew(databasePath) : Database::open(databasePath);

    bool isDone = database && work(*database, quoted(getTableName()));
    if (connection == Connection::PerOperation)
        database.reset();
    return isDone;
}

bool DatabaseDAO::useInTransaction(const Work& work)
{
    return use([&](Database& file, auto& table) { return file.inTransaction([&] { return work(file, table); }); });
}

}
