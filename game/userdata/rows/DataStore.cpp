/*
 * Holds the rows of each type in a cache, backed by a database table. A type gets its Table when
 * it is registered, a cache limit from `initEach` and its rows from `load`; until then it has no
 * DAO and `withLoadedTable` turns work away. Lookups read the cache without the writer mutex,
 * while row writes run inside `withLoadedTable`, which holds that mutex and then raises
 * `revision`. Single writes fill the cache before the database, but `apply` waits for the database
 * first.
 */
#include "game/userdata/rows/DataStore.h"

#include "engine/dispatch/Group.h"
#include "game/userdata/rows/DatabaseDAO.h"
#include "game/userdata/rows/JsonCache.h"

#include <algorithm>

namespace korvan {

namespace {
bool isRow(const json_t* value)
{
    return json_is_object(value) || json_is_array(value);
}

// Jansson refuses a null `rows` and leaves `into` alone, so a type with nothing to give is passed
// over. A key that is already there gets the later value.
void merge(const JsonPtr& into, const JsonPtr& rows)
{
    json_object_update(into.get(), rows.get());
}
}

// All that belongs to one type. Readers touch only the flags and the cache, which guards itself.
struct DataStore::Table {
    Table()
    {
        cache.setEntryRemovedCallback([this](bool evicted, auto&&...) {
            if (evicted)
                hasLostRows = true;
        });
    }

    // Adds to the cache without emptying it: a stored row replaces the cached one of the same
    // identifier, and other cached rows stay. Without a creator the type keeps what it has.
    void load()
    {
        std::lock_guard lock(writerMutex);
        if (!creater)
            return;

        dao = { creater, creater->getDAOInstance() };
        dao->forEachRow([this](std::string_view identifier, JsonPtr row) { cache.putAndResize(identifier, row); });
        hasLostRows = false;
    }

    // The cache stays locked for the whole batch, so that no reader sees half of it. Changes are
    // taken in order: a put of "7" followed by its removal leaves no "7".
    void applyToCache(const RowChanges& batch)
    {
        auto lock = cache.lock();
        if (batch.removesAllFirst)
            forgetRows();
        for (const auto& [identifier, row] : batch.changes) {
            if (row)
                cache.putAndResize(identifier, row);
            else
                cache.remove(identifier);
        }
    }

    // For when the database loses them too.
    void forgetRows()
    {
        // No size is as low as -1, so everything goes. The flag is cleared afterwards, since the
        // trim itself may report lost rows.
        cache.trimToSize(-1);
        hasLostRows = false;
    }

    std::atomic<bool> isRegistered = false;
    std::atomic<bool> hasCache = false;
    std::atomic<bool> hasLostRows = false; // the database holds rows that the cache has evicted
    JsonCache cache{ 0 };

    // Recursive, because a thread that holds it through `lockType` goes on to call writes that
    // lock it again, as `changeRow` does.
    std::recursive_mutex writerMutex;
    std::shared_ptr<IDAOCreater> creater;
    std::shared_ptr<DatabaseDAO> dao; // null until loaded; keeps the creator that owns it alive
};

DataStore::DataStore() = default;
DataStore::~DataStore() = default;

// A null creator unregisters the type, but a DAO that is already loaded goes on working.
void DataStore::registerCreater(std::string_view type, std::shared_ptr<IDAOCreater> creater)
{
    Table& table = findOrAddTable(type);
    std::lock_guard lock(table.writerMutex);
    table.isRegistered = creater != nullptr;
    table.creater = std::move(creater);
}

bool DataStore::isRegistered(std::string_view type) const
{
    Table* table = findTable(type);
    return table && table->isRegistered;
}

// The caches must be set up before the loads that fill them, and `isInitialized` turns true only
// after both.
void DataStore::initAll(long cacheLimit)
{
    prepareInitialize();
    for (const std::string& type : getTypes())
        initEach(type, cacheLimit);
    reloadDataToCache();
    cleanInitialize();
}

void DataStore::initEach(std::string_view type, long cacheLimit)
{
    Table& table = findOrAddTable(type);
    // The first call sets the limit. Later ones ignore `cacheLimit` and only empty the cache: 1000
    // and then 2000 leaves the limit that the cache had by then.
    if (table.hasCache.exchange(true))
        table.cache.trimToSize(-1);
    else
        table.cache.resize(cacheLimit);
}

void DataStore::reloadDataToCache()
{
    engine::Group loads;
    // `type` is captured by value, because the list it comes from is gone before `wait` returns.
    for (const std::string& type : getTypes())
        loads.async([this, type] { reloadDataToCacheByType(type); });
    loads.wait();
}

void DataStore::reloadDataToCacheByType(std::string_view type)
{
    if (Table* table = findTable(type))
        table->load();
    ++revision;
}

JsonPtr DataStore::findByIdentifier(std::string_view type, std::string_view identifier) const
{
    return findByIdentifierFromCache(type, identifier);
}

JsonPtr DataStore::findByIdentifierFromCache(std::string_view type, std::string_view identifier) const
{
    Table* table = findTable(type);
    JsonPtr row = table ? table->cache.get(identifier) : nullptr;
    // A cached JSON null counts as no row. `putAndResizeOnCache` lets one in, as it doesn't check
    // what it stores.
    return json_is_null(row.get()) ? nullptr : row;
}

JsonPtr DataStore::findByIdentifierFromDB(std::string_view type, std::string_view identifier) const
{
    return withLoadedTable(type, [&](Table& table) { return table.dao->findByIdentifier(identifier); });
}

// A miss is final as long as the cache has lost nothing, and costs no disk access. After a loss
// the database is asked, which may wait for the type's writer; the row found isn't put back into
// the cache.
JsonPtr DataStore::findEvenIfEvicted(std::string_view type, std::string_view identifier) const
{
    if (JsonPtr row = findByIdentifierFromCache(type, identifier))
        return row;

    Table* table = findTable(type);
    return table && table->hasLostRows ? findByIdentifierFromDB(type, identifier) : nullptr;
}

JsonPtr DataStore::findByTypeFromCache(std::string_view type) const
{
    Table* table = findTable(type);
    return table && table->hasCache ? table->cache.getAllKeyValue() : nullptr;
}

JsonPtr DataStore::findByTypeFromDB(std::string_view type) const
{
    return withLoadedTable(type, [](Table& table) { return table.dao->findAll(); });
}

// The highest identifier, and so the newest row, comes first: a list doesn't change with what was used last.
std::vector<JsonPtr> DataStore::findRows(std::string_view type) const
{
    Table* table = findTable(type);
    if (!table)
        return {};

    std::vector<std::pair<std::string_view, const JsonPtr*>> found; // quicker to sort than the rows themselves
    const auto lock = table->cache.lock(); // it holds what they point to
    found.reserve(table->cache.getCount());
    table->cache.forEach(
        [&](const std::string& identifier, const JsonPtr& row) { found.emplace_back(identifier, &row); });
    // Longer identifiers are greater, then the text decides, so numbers sort by value: "10" comes
    // before "9", where plain text would put "9" first.
    std::ranges::sort(
        found, std::greater(), [](const auto& entry) { return std::pair(entry.first.size(), entry.first); });

    std::vector<JsonPtr> rows;
    rows.reserve(found.size());
    for (const auto& [identifier, row] : found)
        rows.push_back(*row);
    return rows;
}

std::vector<JsonPtr> DataStore::findRowsLatestFirst(std::string_view type) const
{
    std::vector<JsonPtr> rows;
    if (Table* table = findTable(type))
        table->cache.forEach([&](const std::string&, const JsonPtr& row) { rows.push_back(row); });
    return rows;
}

// Goes by what the database holds: a cached row wins over its stored one, which may be older, but
// a row that is only cached is left out.
JsonPtr DataStore::findAll()
{
    JsonPtr all = json::object();
    for (const std::string& type : getTypes()) {
        // Without the lock a row could be deleted between the read and the `put`, which would
        // bring it back to the cache.
        auto lock = lockType(type);
        JsonCache& cache = findTable(type)->cache;
        for (auto [identifier, stored] : json::members(findByTypeFromDB(type))) {
            JsonPtr cached = cache.get(identifier);
            if (!cached)
                cache.put(identifier, json::share(stored));
            json::set(all, identifier, cached ? cached.get() : stored);
        }
    }
    return all;
}

JsonPtr DataStore::findAllFromCache() const
{
    JsonPtr all = json::object();
    for (const std::string& type : getTypes())
        merge(all, findByTypeFromCache(type));
    return all;
}

JsonPtr DataStore::findAllFromDB() const
{
    JsonPtr all = json::object();
    for (const std::string& type : getTypes()) {
        JsonPtr rows = findByTypeFromDB(type);
        // Null from a loaded type means that its read failed, and a partial result would look
        // complete. A type that isn't loaded is just skipped.
        if (!rows && isLoaded(type))
            return nullptr;
        merge(all, rows);
    }
    return all;
}

int DataStore::getNumberOfIdentifier(std::string_view type) const
{
    Table* table = findTable(type);
    return table ? static_cast<int>(table->cache.getCount()) : 0;
}

// Counts by way of `findAll`, so it reads the databases and fills the caches. An identifier that
// two types share counts once.
int DataStore::getNumberOfIdentifier()
{
    return static_cast<int>(json_object_size(findAll().get()));
}

bool DataStore::insertOrUpdateAndResize(std::string_view type, std::string_view identifier, const JsonPtr& row)
{
    return writeRow(type, identifier, row, Write::InsertOrUpdate, Room::Grow);
}

bool DataStore::insertAndResize(std::string_view type, std::string_view identifier, const JsonPtr& row)
{
    return writeRow(type, identifier, row, Write::Insert, Room::Grow);
}

bool DataStore::updateAndResize(std::string_view type, std::string_view identifier, const JsonPtr& row)
{
    return writeRow(type, identifier, row, Write::Update, Room::Grow);
}

bool DataStore::insertObjectAsRowAndResize(std::string_view type, const JsonPtr& rows)
{
    return withLoadedTable(type,
        [&](Table& table) { return putObjectAsRowAndResizeOnCache(type, rows) && table.dao->insertObjectAsRow(rows); });
}

bool DataStore::insertOrUpdate(std::string_view type, std::string_view identifier, const JsonPtr& row)
{
    return writeRow(type, identifier, row, Write::InsertOrUpdate, Room::Evict);
}

bool DataStore::insert(std::string_view type, std::string_view identifier, const JsonPtr& row)
{
    return writeRow(type, identifier, row, Write::Insert, Room::Evict);
}

bool DataStore::update(std::string_view type, std::string_view identifier, const JsonPtr& row)
{
    return writeRow(type, identifier, row, Write::Update, Room::Evict);
}

bool DataStore::insertObjectAsRow(std::string_view type, const JsonPtr& rows)
{
    return withLoadedTable(type, [&](Table& table) {
        for (auto [identifier, row] : json::members(rows)) {
            if (!isRow(row))
                return false;
            table.cache.put(identifier, json::share(row));
        }
        return table.dao->insertObjectAsRow(rows);
    });
}

// The lock spans reading, changing and storing, so no other writer's change gets lost in between.
// `change` works on a deep copy since readers may hold the old row. It runs even for a type that
// isn't loaded, though nothing is stored then.
bool DataStore::changeRow(
    std::string_view type, std::string_view identifier, const std::function<void(json_t*)>& change)
{
    auto lock = lockType(type);
    JsonPtr old = findEvenIfEvicted(type, identifier);
    JsonPtr row = old ? json::deepCopy(old.get()) : json::object();
    change(row.get());
    return insertOrUpdateAndResize(type, identifier, row);
}

// All rows are checked before anything is written. The database goes first, as it can fail: the
// cache then still shows the old rows, and readers never see a batch that wasn't stored.
bool DataStore::apply(std::string_view type, const RowChanges& batch)
{
    auto isSound = [](const RowChanges::Change& change) { return !change.row || isRow(change.row.get()); };
    return std::ranges::all_of(batch.changes, isSound) && withLoadedTable(type, [&](Table& table) {
        if (!batch.isEmpty() && !table.dao->apply(batch))
            return false;
        table.applyToCache(batch);
        return true;
    });
}

bool DataStore::putAndResizeOnCache(std::string_view type, std::string_view identifier, const JsonPtr& row)
{
    return withLoadedTable(type, [&](Table& table) {
        table.cache.putAndResize(identifier, row);
        return true;
    });
}

bool DataStore::putObjectAsRowAndResizeOnCache(std::string_view type, const JsonPtr& rows)
{
    return json_is_object(rows.get()) && withLoadedTable(type, [&](Table& table) {
        for (auto [identifier, row] : json::members(rows))
            table.cache.putAndResize(identifier, json::share(row));
        return true;
    });
}

bool DataStore::deleteByIdentifier(std::string_view type, std::string_view identifier)
{
    return withLoadedTable(type, [&](Table& table) {
        table.cache.remove(identifier);
        return table.dao->deleteByIdentifier(identifier);
    });
}

bool DataStore::deleteByType(std::string_view type)
{
    return withLoadedTable(type, [](Table& table) {
        table.forgetRows();
        return table.dao->deleteAll();
    });
}

// The Table itself stays in the map, since other threads may hold a pointer to it. If the drop
// fails, the type remains registered and loaded, with an empty cache.
bool DataStore::dropTableByType(std::string_view type)
{
    return withLoadedTable(type, [](Table& table) {
        table.forgetRows();
        if (!table.dao->dropTable())
            return false;
        table.isRegistered = false;
        table.creater.reset();
        table.dao.reset();
        return true;
    });
}

void DataStore::reset()
{
    engine::Group deletions;
    for (const std::string& type : getTypes())
        deletions.async([this, type] { deleteByType(type); });
    deletions.wait();
}

// `hasLostRows` isn't cleared as in `forgetRows`, because the database still has these rows and
// `findEvenIfEvicted` must be able to fetch them.
void DataStore::clearAllCache()
{
    for (const std::string& type : getTypes())
        findTable(type)->cache.trimToSize(-1);
    ++revision;
}

bool DataStore::dumpCacheToDatabase()
{
    return saveCaches(false);
}

bool DataStore::syncCacheToDatabase()
{
    return saveCaches(true);
}

bool DataStore::syncDatabaseToCache()
{
    // The clearing has to come first: `load` only adds, so a row that isn't stored would stay
    // cached.
    clearAllCache();
    reloadDataToCache();
    return true;
}

std::string DataStore::getDatabasePathForType(std::string_view type) const
{
    return withLoadedTable(type, [](Table& table) { return table.dao->getDatabasePath(); });
}

long DataStore::getCachedSize(std::string_view type) const
{
    Table* table = findTable(type);
    return table ? table->cache.getTotalSize() : 0;
}

long DataStore::getAllCachedSize() const
{
    long size = 0;
    for (const std::string& type : getTypes())
        size += getCachedSize(type);
    return size;
}

long DataStore::getMaxCacheSize(std::string_view type) const
{
    Table* table = findTable(type);
    return table ? table->cache.getMaxSize() : 0;
}

void DataStore::resizeCache(std::string_view type, long limit)
{
    if (Table* table = findTable(type); table && table->hasCache)
        table->cache.resize(limit);
}

std::unique_lock<std::recursive_mutex> DataStore::lockType(std::string_view type) const
{
    Table* table = findTable(type);
    return table ? std::unique_lock(table->writerMutex) : std::unique_lock<std::recursive_mutex>();
}

DataStore::Table* DataStore::findTable(std::string_view type) const
{
    std::shared_lock lock(tablesMutex);
    auto found = tables.find(type);
    return found == tables.end() ? nullptr : found->second.get();
}

DataStore::Table& DataStore::findOrAddTable(std::string_view type)
{
    std::unique_lock lock(tablesMutex);
    auto& table = tables[std::string(type)];
    if (!table)
        table = std::make_unique<Table>();
    return *table;
}

// Copies the names so that callers can loop without the lock; `initEach` takes it exclusively
// inside such a loop. The map keeps them sorted, which settles who wins in `findAll`.
std::vector<std::string> DataStore::getTypes() const
{
    std::shared_lock lock(tablesMutex);
    std::vector<std::string> types;
    for (const auto& [type, table] : tables)
        types.push_back(type);
    return types;
}

bool DataStore::isLoaded(std::string_view type) const
{
    return withLoadedTable(type, [](Table&) { return true; });
}

template <class Work>
std::invoke_result_t<Work, DataStore::Table&> DataStore::withLoadedTable(std::string_view type, Work work) const
{
    Table* table = findTable(type);
    if (!table)
        return {};

    // Taken before the look at `dao`, which `load` and `dropTableByType` change under the same
    // mutex.
    std::lock_guard lock(table->writerMutex);
    if (!table->dao)
        return {};
    return work(*table);
}

template <class Work>
std::invoke_result_t<Work, DataStore::Table&> DataStore::withLoadedTable(std::string_view type, Work work)
{
    // `as_const` picks the const overload; without it this function would call itself forever. The
    // revision rises after the work, even if that failed, since the cache may have changed all the
    // same.
    auto result = std::as_const(*this).withLoadedTable(type, std::move(work));
    ++revision;
    return result;
}

bool DataStore::writeRow(std::string_view type, std::string_view identifier, const JsonPtr& row, Write write, Room room)
{
    return isRow(row.get()) && withLoadedTable(type, [&](Table& table) {
        // Looks only at the cache, so an evicted row is refused even if the database has it.
        if (write == Write::Update && !table.cache.get(identifier))
            return false;

        if (room == Room::Grow)
            table.cache.putAndResize(identifier, row);
        else
            table.cache.put(identifier, row);

        // Not the database's `update`: a cached row may never have been stored.
        return write == Write::Insert ? table.dao->insert(identifier, row) : table.dao->insertOrUpdate(identifier, row);
    });
}

// Hands the whole cache to the DAO as one batch, which leaves rows alone that are already stored.
// With `removesOthers`, stored rows that aren't cached go.
bool DataStore::saveCaches(bool removesOthers)
{
    auto save = [removesOthers](Table& table) {
        RowChanges cached{ .removesAllFirst = removesOthers, .changes = {} };
        table.cache.forEach([&](const std::string& identifier, const JsonPtr& row) { cached.put(identifier, row); });
        return table.dao->apply(cached);
    };
    // A type that isn't loaded passes as saved. The first failure ends the walk, and types that
    // sort later aren't tried.
    return std::ranges::all_of(getTypes(), [&](auto& type) { return !isLoaded(type) || withLoadedTable(type, save); });
}

}
