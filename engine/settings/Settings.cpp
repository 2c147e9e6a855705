/*
 * Keeps a map in memory in step with an SQLite table. A write goes through `change`, which updates
 * the map, notes the key in `unsaved` and lets `saveUnsaved` bring the table up to date. What
 * fails stays noted and is tried again by the next write or `flush`. Readers lock only the map,
 * and that lock isn't held while a write runs its SQL.
 */
#include "engine/settings/Settings.h"

#include "engine/files/Database.h"
#include "engine/files/Files.h"

#include <charconv>

namespace engine {

namespace {
// With a write-ahead log, a durable write costs one sync instead of three.
constexpr const char* SET_UP = "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;"
                               "CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value BLOB NOT NULL)"
                               " WITHOUT ROWID;";

std::unique_ptr<Database> openSettingsFile(const std::string& path)
{
    files::createDirectories(files::folderOf(path));
    auto database = Database::open(path);
    if (database && database->isDamaged()) {
        // Lets go of the damaged database before `startAnew` works on the same path.
        database.reset();
        database = Database::startAnew(path);
    }
    return database && database->execute(SET_UP) ? std::move(database) : nullptr;
}
}

Settings* Settings::getInstance()
{
    static auto* instance = new Settings;
    return instance;
}

Settings::Settings() = default;
Settings::~Settings() = default;

bool Settings::open(const std::string& path)
{
    std::scoped_lock lock(diskMutex, valuesMutex);
    values.clear();
    unsaved.clear();
    database.reset();
    database = openSettingsFile(path);
    if (!database)
        return false;

    return Statement(*database, "SELECT key, value FROM settings;").forEachRow([this](const Statement& row) {
        values.emplace(row.getBytes(0), row.getBytes(1));
        return true;
    });
}

bool Settings::getBool(const std::string& key, bool fallback) const
{
    return getInt(key, fallback) != 0;
}

int Settings::getInt(const std::string& key, int fallback) const
{
    int number = fallback;
    // On text that is no number, or one too large for an int, `from_chars` leaves `number` alone,
    // so the fallback stands. It stops at the first other character: "12ab" gives 12.
    if (auto text = find(key))
        std::from_chars(text->data(), text->data() + text->size(), number);
    return number;
}

std::string Settings::getString(const std::string& key, const std::string& fallback) const
{
    return find(key).value_or(fallback);
}

std::vector<std::string> Settings::findKeys(std::string_view beginning) const
{
    std::lock_guard lock(valuesMutex);
    std::vector<std::string> keys;
    for (const auto& [key, value] : values) {
        if (key.starts_with(beginning))
            keys.push_back(key);
    }
    return keys;
}

bool Settings::flush()
{
    std::lock_guard lock(diskMutex);
    return saveUnsaved();
}

std::optional<std::string> Settings::find(const std::string& key) const
{
    std::lock_guard lock(valuesMutex);
    auto found = values.find(key);
    return found == values.end() ? std::nullopt : std::optional(found->second);
}

bool Settings::change(const std::string& key, const std::optional<std::string>& value)
{
    std::lock_guard lock(diskMutex);
    // `find` takes `valuesMutex` itself, so it must run before the lock below. `diskMutex` keeps
    // other writers out in between. An equal value adds nothing to `unsaved`, but the save below
    // still retries older entries, and the result covers those too.
    if (find(key) != value) {
        unsaved[key] = value;
        std::lock_guard valuesLock(valuesMutex);
        if (value)
            values[key] = *value;
        else
            values.erase(key);
    }
    return saveUnsaved();
}

// The caller holds `diskMutex`. A null value in `unsaved` stands for a removal.
bool Settings::saveUnsaved()
{
    if (!database)
        return unsaved.empty();

    // An entry goes only when its statement has succeeded, so one failure doesn't hold up the
    // other keys.
    std::erase_if(unsaved, [this](const auto& entry) {
        const auto& [key, value] = entry;
        if (!value)
            return Statement(*database, "DELETE FROM settings WHERE key = ?;").bindText(1, key).run();
        return Statement(*database, "REPLACE INTO settings VALUES (?, ?);").bindText(1, key).bindBlob(2, *value).run();
    });
    return unsaved.empty();
}

}
