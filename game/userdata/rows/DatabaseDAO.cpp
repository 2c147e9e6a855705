/*
 * Stores JSON rows as encrypted blobs in one table of a database file. Each operation on the table
 * passes its work to `use`, which lets in one caller at a time, opens the file, makes the table if
 * it may be missing and runs changes in a transaction. Batches go through `apply`: `lastRowsOf`
 * settles repeated identifiers, `encoded` makes the blobs before the mutex is taken, and
 * `removeReplaced` leaves only those rows for `insertRows` that the table lacks.
 */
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
    // Names can't be bound as parameters. A quote inside one is doubled as SQL asks: a"b becomes
    // "a""b".
    for (char letter : name)
        text.append(letter == '"' ? 2 : 1, letter);
    return text + '"';
}

// Harmless to repeat, which `use` relies on. The table doesn't force identifiers to be unique, so
// `insert` can add a second row with the same one.
bool create(Database& database, const std::string& table)
{
    return database.execute("CREATE TABLE IF NOT EXISTS " + table
        + " (_id INTEGER PRIMARY KEY AUTOINCREMENT, identifier TEXT not null, json_value BLOB not null);");
}

// A row on its way in or out. A null `value` means a removal in a batch, or a blob that couldn't
// be decoded after reading.
struct StoredRow {
    std::string identifier;
    JsonPtr value;
    std::string encrypted = {};
    bool isInTable = false;
};

// Turning rows to and from text is most of the work, and a few types hold most of the rows, so a long table is shared
// out over the cores.
void forEachSideBySide(std::span<StoredRow> rows, void (*work)(StoredRow&))
{
    constexpr size_t ROWS_AT_A_TIME = 256;
    engine::Group helpers;
    // 600 rows give two helpers 256 each and leave 88 to the calling thread; up to 256 need no
    // helper. `[=]` copies the span, so moving `rows` on doesn't shift a helper's share.
    for (; rows.size() > ROWS_AT_A_TIME; rows = rows.subspan(ROWS_AT_A_TIME))
        helpers.async([=] { std::ranges::for_each(rows.first(ROWS_AT_A_TIME), work); });
    std::ranges::for_each(rows, work);
    helpers.wait();
}

std::vector<StoredRow> encoded(std::vector<StoredRow> rows)
{
    forEachSideBySide(rows, [](StoredRow& row) { row.encrypted = DatabaseDAO::getEncryptedString(row.value.get()); });
    return rows;
}

void decode(StoredRow& row)
{
    row.value = DatabaseDAO::getDecryptedString(row.encrypted);
}

// An empty blob is refused, and the false makes the whole operation fail. Both the INSERT and the
// UPDATE number their parameters to suit: ?1 is the identifier, ?2 the blob.
bool runWithRow(Statement& statement, const StoredRow& row)
{
    return !row.encrypted.empty() && statement.bindText(1, row.identifier).bindBlob(2, row.encrypted).run();
}

bool insertRows(std::span<const StoredRow> rows, Database& database, const std::string& table)
{
    Statement insert(database, "INSERT INTO " + table + " (identifier, json_value) VALUES (?1, ?2);");
    return std::ranges::all_of(rows, [&](const StoredRow& row) { return runWithRow(insert, row); });
}

// One for each identifier that the batch names, by the last word on it. A row that is removed has no value.
std::vector<StoredRow> lastRowsOf(const RowChanges& batch)
{
    std::unordered_map<std::string_view, const RowChanges::Change*> last(batch.changes.size());
    for (const auto& change : batch.changes)
        last[change.identifier] = &change;

    std::vector<StoredRow> rows;
    rows.reserve(last.size());
    for (const auto& change : batch.changes) {
        // Only the change that the map points to survives. Put A, put B, remove A gives B and then
        // A without a value.
        if (last[change.identifier] == &change)
            rows.push_back({ change.identifier, change.row });
    }
    return rows;
}

// Removes what these rows replace, and strikes those off the list that the table has already: a batch that changes
// nothing doesn't wait for the disk. The table has no index, so one walk finds them all.
bool removeReplaced(std::vector<StoredRow>& rows, bool replacesAll, Database& database, const std::string& table)
{
    std::unordered_map<std::string_view, StoredRow*> named; // an empty table needs none
    std::vector<int64_t> replaced;
    Statement walk(database, "SELECT _id, identifier, json_value FROM " + table + ";");
    const bool isWalked = walk.forEachRow([&](const Statement& stored) {
        // Filled at the first stored row. It points into `rows`, which mustn't grow or shrink
        // until the walk is over.
        if (named.empty()) {
            for (StoredRow& row : rows)
                named[row.identifier] = &row;
        }
        const auto found = named.find(stored.getBytes(1));
        StoredRow* row = found == named.end() ? nullptr : found->second;
        // Blobs are compared, not JSON. With A=1 and B=2 stored, a batch of A=1 and B=3 keeps A,
        // deletes the old B and inserts only the new one. `isInTable` lets just one stored row
        // match, so duplicates of it are deleted.
        if (row && row->value && !row->isInTable && row->encrypted == stored.getBytes(2))
            row->isInTable = true;
        else if (row || replacesAll)
            replaced.push_back(stored.getInteger(0));
        return true;
    });
    std::erase_if(rows, [](const StoredRow& row) { return !row.value || row.isInTable; });

    Statement remove(database, "DELETE FROM " + table + " WHERE _id = ?;");
    return isWalked
        && std::ranges::all_of(replaced, [&](int64_t number) { return remove.bindInteger(1, number).run(); });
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

// The table's name comes from a virtual method, hence the local subclass. An earlier file is
// removed before the first operation opens it, so only `rows` end up in there.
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

// `AddRows` makes sure that the file is created; with another purpose `use` may return early when
// there is none.
bool DatabaseDAO::createTable()
{
    return use(Purpose::AddRows, create);
}

bool DatabaseDAO::dropTable()
{
    return use(Purpose::Remove,
        [](Database& file, auto& table) { return file.execute("DROP TABLE IF EXISTS " + table + ";"); });
}

bool DatabaseDAO::insert(std::string_view identifier, const JsonPtr& value)
{
    const auto rows = encoded({ { std::string(identifier), value } });
    return !identifier.empty()
        && use(Purpose::AddRows, [&](Database& file, auto& table) { return insertRows(rows, file, table); });
}

bool DatabaseDAO::insertObjectAsRow(const JsonPtr& object)
{
    std::vector<StoredRow> rows;
    for (auto [identifier, value] : json::members(object))
        rows.push_back({ std::string(identifier), json::share(value) });

    rows = encoded(std::move(rows));
    return json_is_object(object.get())
        && use(Purpose::AddRows, [&](Database& file, auto& table) { return insertRows(rows, file, table); });
}

// Passed as `Remove` since it adds no row: where the file doesn't exist, `use` may return without
// making it.
bool DatabaseDAO::update(std::string_view identifier, const JsonPtr& value)
{
    return !identifier.empty() && use(Purpose::Remove, [&](Database& file, auto& table) {
        Statement statement(file, "UPDATE " + table + " SET json_value = ?2 WHERE identifier = ?1;");
        return runWithRow(statement, { std::string(identifier), value, getEncryptedString(value.get()) });
    });
}

bool DatabaseDAO::deleteByIdentifier(std::string_view identifier)
{
    return !identifier.empty() && use(Purpose::Remove, [&](Database& file, auto& table) {
        return Statement(file, "DELETE FROM " + table + " WHERE identifier = ?;").bindText(1, identifier).run();
    });
}

// In a batch a null value stands for a removal, so it is refused here.
bool DatabaseDAO::insertOrUpdate(std::string_view identifier, const JsonPtr& value)
{
    RowChanges changes;
    changes.put(std::string(identifier), value);
    return value && apply(changes);
}

bool DatabaseDAO::deleteAll()
{
    return use(Purpose::Remove,
        [](Database& file, auto& table) { return file.execute("DROP TABLE " + table + ";") && create(file, table); });
}

bool DatabaseDAO::apply(const RowChanges& batch)
{
    std::vector<StoredRow> rows = encoded(lastRowsOf(batch));
    // A batch that only removes needn't create a missing file. One empty identifier refuses the
    // whole batch before the file is touched.
    const bool addsRows = std::ranges::any_of(rows, [](const StoredRow& row) { return row.value != nullptr; });
    return std::ranges::none_of(rows, &std::string::empty, &StoredRow::identifier)
        && use(addsRows ? Purpose::AddRows : Purpose::Remove, [&](Database& file, auto& table) {
               return removeReplaced(rows, batch.removesAllFirst, file, table) && insertRows(rows, file, table);
           });
}

JsonPtr DatabaseDAO::findByIdentifier(std::string_view identifier)
{
    JsonPtr found;
    bool isRead = !identifier.empty() && use(Purpose::Read, [&](Database& file, auto& table) {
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

// An empty object means that there are no rows to give, null that the read failed:
// `DataStore::findAllFromDB` relies on the difference.
JsonPtr DatabaseDAO::findAll()
{
    JsonPtr rows = json::object();
    bool isRead = forEachRow([&](std::string_view identifier, JsonPtr row) { json::set(rows, identifier, row); });
    return isRead ? rows : nullptr;
}

// Rows are collected inside `use`, then decoded and visited after it has returned, so other
// callers don't wait for that and `visit` may use this object again.
bool DatabaseDAO::forEachRow(const std::function<void(std::string_view, JsonPtr)>& visit)
{
    std::vector<StoredRow> rows;
    bool isRead = use(Purpose::Read, [&](Database& file, auto& table) {
        return Statement(file, "SELECT identifier, json_value FROM " + table + ";").forEachRow([&](auto& row) {
            if (!row.isText(0) || !row.isBlob(1))
                return false;
            rows.push_back({ std::string(row.getBytes(0)), nullptr, std::string(row.getBytes(1)) });
            return true;
        });
    });
    if (isRead)
        forEachSideBySide(rows, decode);
    // Set before the early return, so a failed read counts as not whole. A row that can't be
    // decoded also clears it, but is merely skipped below and the result is still true.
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
    return use(Purpose::Read, [&](Database& file, auto& table) {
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
    // With no file there is nothing to read or remove: that is success without running `work`, and
    // no empty file is made. This holds only where a new file may be started.
    if (purpose != Purpose::AddRows && !database && startsAnew() && !engine::files::exists(databasePath))
        return true;

    if (!database)
        open();
    // The table of a new file comes in the transaction of its first row, so that it waits for the disk only once.
    const auto workOnTable = [&] {
        const std::string table = quoted(getTableName());
        return (!mayLackTable || create(*database, table)) && work(*database, table);
    };
    bool isDone = database && (purpose == Purpose::Read ? workOnTable() : database->inTransaction(workOnTable));
    // One success proves that the table is there, so later calls on this connection skip the
    // creation.
    mayLackTable = mayLackTable && !isDone;
    // Even if a damaged file is replaced here, this operation has failed; the next one finds the
    // new file.
    if (!isDone && database && startsAnew())
        startAnewIfDamaged();
    if (connection == Connection::PerOperation)
        database.reset();
    return isDone;
}

void DatabaseDAO::open()
{
    if (connection == Connection::KeptOpen)
        engine::files::createDirectories(engine::files::folderOf(databasePath));
    database = startsAnew() ? Database::openOrStartAnew(databasePath) : Database::open(databasePath);
    mayLackTable = startsAnew();
}

void DatabaseDAO::startAnewIfDamaged()
{
    if (!database->isDamaged())
        return;

    // The old connection is closed before the file is replaced. The new file has no table yet, and
    // the earlier rows are gone.
    database.reset();
    database = Database::startAnew(databasePath);
    mayLackTable = true;
}

}
