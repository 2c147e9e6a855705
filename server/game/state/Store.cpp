/*
 * Holds JSON records in memory between two commits, over one SQLite table. `touch` is the way to
 * every record: it reads one at first use and keeps its stored text beside the parsed form.
 * Callers change that form in place, and `commit` compares its text with the stored one to find
 * what to write. Both `commit` and `rollBack` end by forgetting everything, so rows obtained
 * earlier must not be used for changes afterwards.
 */
#include "server/game/state/Store.h"

#include <algorithm>
#include <stdexcept>

namespace server {

namespace fs = std::filesystem;
using engine::Database;
using engine::Statement;

namespace {

// SQLite's page sizes are multiples of this, and so is the size of a whole file. One of 8000 bytes
// leaves 320 over and has been cut; an empty one passes as new.
constexpr uintmax_t SMALLEST_PAGE = 512;

// The lock is taken with the first access and held for as long as the server runs.
constexpr char TAKE_LOCK[] = "PRAGMA busy_timeout = 0; PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE; COMMIT;";
constexpr char SET_UP[] = "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;"
                          "CREATE TABLE IF NOT EXISTS records (kind TEXT, id TEXT, body TEXT, PRIMARY KEY (kind, id));";

bool findsNothing(Database& database, const std::string& query)
{
    // The callback stops at the first row, which makes the result false. A query that fails gives
    // false too, so a true answer means it ran and found no row.
    return Statement(database, query).forEachRow([](const Statement&) { return false; });
}

bool holdsSoundRecords(Database& database)
{
    // A new file has no tables yet, so it passes before the records are asked for.
    return findsNothing(database, "SELECT 1 FROM sqlite_master")
        || (!database.isDamaged() && findsNothing(database, "SELECT 1 FROM records WHERE NOT json_valid(body)"));
}

// SQLite takes what is missing of a last page for zeros.
bool isCutOff(const fs::path& file)
{
    return fs::is_regular_file(file) && fs::file_size(file) % SMALLEST_PAGE != 0;
}

std::unique_ptr<Database> openState(const fs::path& file)
{
    auto failure = [&](const char* why) { return std::runtime_error("The state file " + file.string() + why); };
    if (isCutOff(file))
        throw failure(" is damaged");

    // `absolute` also keeps a file that is really named ":memory:" from being taken for SQLite's
    // database in memory.
    auto database = Database::open(file.empty() ? ":memory:" : absolute(file).string());
    if (!database)
        throw failure(" can't be opened");
    const bool hasLock = database->execute(TAKE_LOCK);
    if (!hasLock && database->isLocked())
        throw failure(" is in use by another server");
    // Without the lock the records aren't read, and only damage that SQLite itself has reported
    // counts.
    if (hasLock ? !holdsSoundRecords(*database) : database->isDamaged())
        throw failure(" is damaged");
    // The first statement that changes the file, hence after all checks: a refused file stays as
    // it was.
    if (!hasLock || !database->execute(SET_UP))
        throw failure(" can't be written");
    return database;
}

}

Store::Store(const fs::path& file)
    : database(openState(file))
{
}

Row Store::find(const std::string& kind, const std::string& id)
{
    return touch(kind, id).record;
}

Row Store::open(const std::string& kind, const std::string& id)
{
    Row& record = touch(kind, id).record;
    // A record that is opened and left empty is still saved, since "{}" differs from the "" of a
    // missing one.
    if (!record)
        record = json::object();
    return record;
}

void Store::remove(const std::string& kind, const std::string& id)
{
    // The entry stays, without a record, which tells `commit` to delete the stored one.
    touch(kind, id).record = {};
}

std::vector<Row> Store::all(const std::string& kind)
{
    Statement select(*database, "SELECT id FROM records WHERE kind = ?");
    hasReadFailed |= !select.bindText(1, kind).forEachRow([&](const Statement& row) {
        // Records already touched keep their changes. The result is then taken from `touched`, so
        // it has those made in this call and lacks those removed.
        touch(kind, std::string(row.getBytes(0)));
        return true;
    });

    std::vector<Row> records;
    for (const auto& [key, each] : touched) {
        if (key.first == kind && each.record)
            records.push_back(each.record);
    }
    return records;
}

int64_t Store::count(const std::string& counter)
{
    const Row record = open("counter", counter);
    // The counter is a record like others, so a call that is rolled back gives its number back.
    record.set("last", record.integer64("last") + 1);
    return record.integer64("last");
}

bool Store::hasChanged() const
{
    return std::ranges::any_of(
        touched, [](const auto& each) { return json::dump(each.second.record) != each.second.storedText; });
}

bool Store::commit()
{
    // After a failed read a record looks as if it were missing, and writing could replace good
    // data with an empty start. So nothing is written at all.
    const bool isSaved = !hasReadFailed && database->inTransaction([this] {
        for (const auto& [key, each] : touched) {
            const std::string text = json::dump(each.record);
            if (text != each.storedText && !write(key, text))
                return false;
        }
        return true;
    });
    rollBack();
    return isSaved;
}

void Store::rollBack()
{
    touched.clear();
    hasReadFailed = false;
}

Store::Touched& Store::touch(const std::string& kind, const std::string& id)
{
    // References into a std::map stay valid when others are added, so callers may hold an entry
    // while more are touched.
    auto [place, isNew] = touched.try_emplace({ kind, id });
    Touched& entry = place->second;
    if (!isNew)
        return entry;

    Statement select(*database, "SELECT body FROM records WHERE kind = ? AND id = ?");
    hasReadFailed |= !select.bindText(1, kind).bindText(2, id).forEachRow([&](const Statement& row) {
        entry.storedText = row.getBytes(0);
        entry.record = json::parse(entry.storedText);
        // A body that can't be parsed counts as a failed read. No row at all is no failure, and
        // leaves the entry empty.
        return entry.record != nullptr;
    });
    return entry;
}

bool Store::write(const Key& key, const std::string& text)
{
    // Empty text stands for no record, as in `storedText`.
    if (text.empty()) {
        Statement erase(*database, "DELETE FROM records WHERE kind = ? AND id = ?");
        return erase.bindText(1, key.first).bindText(2, key.second).run();
    }
    Statement put(*database, "INSERT INTO records VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET body = excluded.body");
    return put.bindText(1, key.first).bindText(2, key.second).bindText(3, text).run();
}

}
