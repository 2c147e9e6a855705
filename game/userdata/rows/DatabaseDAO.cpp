#include "game/userdata/rows/DatabaseDAO.h"

#include "engine/dispatch/Group.h"
#include "engine/files/Database.h"
#include "engine/files/Files.h"
#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>
#include <span>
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

struct StoredRow {
    std::string identifier;
    JsonPtr value;
    std::string encrypted = {};
};

// Turning rows to and from text is most of the work, and a few types hold most of the rows, so a long table is shared
// out over the cores.
void forEachSideBySide(std::span<StoredRow> rows, void (*work)(StoredRow&))
{
    constexpr size_t ROWS_AT_A_TIME = 256;
    engine::Group helpers;
    for (; rows.size() > ROWS_AT_A_TIME; rows = rows.subspan(ROWS_AT_A_TIME))
        helpers.async([=] { std::ranges::for_each(rows.first(ROWS_AT_A_TIME), work); });
    std::ranges::for_each(rows, work);
    helpers.wait();
}

void encode(StoredRow& row)
{
    row.encrypted = DatabaseDAO::getEncryptedString(row.value.get());
}

void decode(StoredRow& row)
{
    row.value = DatabaseDAO::getDecryptedString(row.encrypted);
}

bool runWithRow(Statement& statement, const StoredRow& row)
{
    return !row.encrypted.empty() && statement.bindText(1, row.identifier).bindBlob(2, row.encrypted).run();
}

bool insertRows(std::vector<StoredRow> rows, Database& database, const std::string& table)
{
    forEachSideBySide(rows, encode);
    Statement insert(database, "INSERT INTO " + table + " (identifier, json_value) VALUES (?1, ?2);");
    return std::ranges::all_of(rows, [&](const StoredRow& row) { return runWithRow(insert, row); });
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
    return use(Purpose::AddRows, create);
}

bool DatabaseDAO::dropTable()
{
    return useInTransaction(Purpose::ReadOrRemove,
        [](Database& file, auto& table) { return file.execute("DROP TABLE IF EXISTS " + table + ";"); });
}

bool DatabaseDAO::insert(std::string_view identifier, const JsonPtr& value)
{
    return !identifier.empty() && useInTransaction(Purpose::AddRows, [&](Database& file, auto& table) {
        return insertRows({ { std::string(identifier), value } }, file, table);
    });
}

bool DatabaseDAO::insertObjectAsRow(const JsonPtr& object)
{
    std::vector<StoredRow> rows;
    for (auto [identifier, value] : json::members(object))
        rows.push_back({ std::string(identifier), json::share(value) });

    return json_is_object(object.get()) && useInTransaction(Purpose::AddRows, [&](Database& file, auto& table) {
        return insertRows(std::move(rows), file, table);
    });
}

bool DatabaseDAO::update(std::string_view identifier, const JsonPtr& value)
{
    return !identifier.empty() && useInTransaction(Purpose::ReadOrRemove, [&](Database& file, auto& table) {
        Statement statement(file, "UPDATE " + table + " SET json_value = ?2 WHERE identifier = ?1;");
        return runWithRow(statement, { std::string(identifier), value, getEncryptedString(value.get()) });
    });
}

bool DatabaseDAO::deleteByIdentifier(std::string_view identifier)
{
    return !identifier.empty() && useInTransaction(Purpose::ReadOrRemove, [&](Database& file, auto& table) {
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
    return useInTransaction(Purpose::ReadOrRemove, dropAndCreate);
}

bool DatabaseDAO::apply(const RowChanges& batch)
{
    LastChanges last(batch.changes.size());
    for (const auto& change : batch.changes)
        last[change.identifier] = &change;

    std::vector<StoredRow> rows;
    rows.reserve(last.size());
    for (const auto& change : batch.changes) {
        if (change.row && last[change.identifier] == &change)
            rows.push_back({ change.identifier, change.row });
    }

    Purpose purpose = rows.empty() ? Purpose::ReadOrRemove : Purpose::AddRows;
    return !last.contains("") && useInTransaction(purpose, [&](Database& file, auto& table) {
        bool isCleared = batch.removesAllFirst ? dropAndCreate(file, table) : removeRowsOf(last, file, table);
        return isCleared && insertRows(std::move(rows), file, table);
    });
}

JsonPtr DatabaseDAO::findByIdentifier(std::string_view identifier)
{
    JsonPtr found;
    bool isRead = !identifier.empty() && use(Purpose::ReadOrRemove, [&](Database& file, auto& table) {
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
    std::vector<StoredRow> rows;
    bool isRead = use(Purpose::ReadOrRemove, [&](Database& file, auto& table) {
        return Statement(file, "SELECT identifier, json_value FROM " + table + ";").forEachRow([&](auto& row) {
            if (!row.isText(0) || !row.isBlob(1))
                return false;
            rows.push_back({ std::string(row.getBytes(0)), nullptr, std::string(row.getBytes(1)) });
            return true;
        });
    });
    if (isRead)
        forEachSideBySide(rows, decode);
    whole = isRead && std::ranges::all_of(rows, [](const StoredRow& row) { return row.value != nullptr; });
    if (!isRead)
        return false;

    for (StoredRow& row : rows) {
        if (row.value)
            visit(row.identifier, std::move(row.value));
    }
    return true;
}

bool DatabaseDAO::getAllIdentifier(std::vector<std::string>& identifiers)
{
    return use(Purpose::ReadOrRemove, [&](Database& file, auto& table) {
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

bool DatabaseDAO::use(Purpose purpose, const Work& work)
{
    std::lock_guard lock(mutex);
    if (purpose == Purpose::ReadOrRemove && !database && startsAnew() && !engine::files::exists(databasePath))
        return true;

    if (!database)
        open();
    bool isDone = database && work(*database, quoted(getTableName()));
    if (!isDone && database && startsAnew())
        startAnewIfDamaged();
    if (connection == Connection::PerOperation)
        database.reset();
    return isDone;
}

bool DatabaseDAO::useInTransaction(Purpose purpose, const Work& work)
{
    return use(
        purpose, [&](Database& file, auto& table) { return file.inTransaction([&] { return work(file, table); }); });
}

void DatabaseDAO::open()
{
    if (connection == Connection::KeptOpen)
        engine::files::createDirectories(engine::files::folderOf(databasePath));
    database = startsAnew() ? Database::openOrStartAnew(databasePath) : Database::open(databasePath);
    if (database && startsAnew())
        create(*database, quoted(getTableName()));
}

void DatabaseDAO::startAnewIfDamaged()
{
    if (!database->isDamaged())
        return;

    database.reset();
    database = Database::startAnew(databasePath);
    if (database)
        create(*database, quoted(getTableName()));
}

}
