#pragma once

#include "game/userdata/rows/IDAOCreater.h"
#include "game/userdata/rows/RowChanges.h"

#include <atomic>
#include <functional>
#include <map>
#include <mutex>
#include <shared_mutex>

namespace korvan {

// JSON rows by type and identifier. Each type has a database file and a cache: reads come from the cache, writes go to
// both. A subclass registers a creator for each type and then calls `initAll`.
//
// Rows are shared between threads and never changed in place: store a changed copy, or use `changeRow`. Any thread may
// call anything. Writers of one type take turns; readers never wait for the disk. A type that isn't loaded gives false
// or null.
class DataStore {
public:
    DataStore();
    virtual ~DataStore();

    // Takes effect at the type's next load.
    void registerCreater(std::string_view type, std::shared_ptr<IDAOCreater> creater);
    bool isRegistered(std::string_view type) const;
    std::vector<std::string> getTypes() const;

    // Empties the caches and loads all types side by side. Caches start at `cacheLimit` bytes and grow as they load.
    virtual void initAll(long cacheLimit);
    void prepareInitialize() { initialized = false; }
    void cleanInitialize()
    {
        initialized = true;
        ++revision;
    }
    bool isInitialized() const { return initialized; }

    // A type registered later needs `initEach`, then `reloadDataToCacheByType`.
    void initEach(std::string_view type, long cacheLimit);
    void reloadDataToCache();
    void reloadDataToCacheByType(std::string_view type);

    JsonPtr findByIdentifier(std::string_view type, std::string_view identifier) const;
    JsonPtr findByIdentifierFromCache(std::string_view type, std::string_view identifier) const;
    JsonPtr findByIdentifierFromDB(std::string_view type, std::string_view identifier) const;

    // From the cache; from the database only if the cache has lost rows since it was loaded.
    JsonPtr findEvenIfEvicted(std::string_view type, std::string_view identifier) const;

    // An object, identifier to row. From the cache, the most recently used row comes first.
    JsonPtr findByType(std::string_view type) const { return findByTypeFromCache(type); }
    JsonPtr findByTypeFromCache(std::string_view type) const;
    JsonPtr findByTypeFromDB(std::string_view type) const;

    // The rows of `findByType` without their identifiers, which is much cheaper.
    std::vector<JsonPtr> findRows(std::string_view type) const;
    // The most recently used first: for rows that have no order of their own.
    std::vector<JsonPtr> findRowsLatestFirst(std::string_view type) const;

    // One object over all types; where two share an identifier, the type that sorts last wins.
    JsonPtr findAll();
    JsonPtr findAllFromCache() const;
    JsonPtr findAllFromDB() const;

    int getNumberOfIdentifier(std::string_view type) const;
    int getNumberOfIdentifier();

    // Another number after every change, as soon as readers see it. Cheap enough to be asked at every frame.
    uint64_t getRevision() const { return revision; }

    // The writes to use: they grow the cache. A row is an object or an array. `insert` only adds, and `update` refuses
    // a row that isn't cached. When the disk fails, the cache has the row all the same.
    bool insertOrUpdateAndResize(std::string_view type, std::string_view identifier, const JsonPtr& row);
    bool insertAndResize(std::string_view type, std::string_view identifier, const JsonPtr& row);
    bool updateAndResize(std::string_view type, std::string_view identifier, const JsonPtr& row);
    bool insertObjectAsRowAndResize(std::string_view type, const JsonPtr& rows);

    // The same within the cache's limit: they evict other rows, which readers then miss.
    bool insertOrUpdate(std::string_view type, std::string_view identifier, const JsonPtr& row);
    bool insert(std::string_view type, std::string_view identifier, const JsonPtr& row);
    bool update(std::string_view type, std::string_view identifier, const JsonPtr& row);
    bool insertObjectAsRow(std::string_view type, const JsonPtr& rows);

    // Lets `change` work on a copy of the row, or on an empty object, and stores it, with no write in between.
    bool changeRow(std::string_view type, std::string_view identifier, const std::function<void(json_t*)>& change);

    // Keeps other writers of a type out, for a decision that spans several calls. Holds nothing for an unknown type.
    [[nodiscard]] std::unique_lock<std::recursive_mutex> lockType(std::string_view type) const;

    // All of the changes or none, on the disk and for readers. Grows the cache.
    bool apply(std::string_view type, const RowChanges& changes);

    // For this run only: the database isn't touched.
    bool putAndResizeOnCache(std::string_view type, std::string_view identifier, const JsonPtr& row);
    bool putObjectAsRowAndResizeOnCache(std::string_view type, const JsonPtr& rows);

    bool deleteByIdentifier(std::string_view type, std::string_view identifier);
    bool deleteByType(std::string_view type);

    // Removes the table and unregisters the type.
    bool dropTableByType(std::string_view type);

    // Empties every type.
    void reset();

    void clearAllCache();
    bool dumpCacheToDatabase(); // the tables gain the cached rows
    bool syncCacheToDatabase(); // the tables hold the cached rows and no others
    bool syncDatabaseToCache(); // the caches hold the stored rows and no others

    std::string getDatabasePathForType(std::string_view type) const;
    long getCachedSize(std::string_view type) const;
    long getAllCachedSize() const;
    long getMaxCacheSize(std::string_view type) const;
    void resizeCache(std::string_view type, long limit);

private:
    struct Table;
    enum class Write { Insert, Update, InsertOrUpdate };
    enum class Room { Evict, Grow };

    Table* findTable(std::string_view type) const;
    Table& findOrAddTable(std::string_view type);
    bool isLoaded(std::string_view type) const;

    // Runs `work` as the type's only writer; false, null or "" when the type isn't loaded.
    template <class Work>
    std::invoke_result_t<Work, Table&> withLoadedTable(std::string_view type, Work work) const;
    // The one that functions get which aren't const: whatever they do makes a new revision.
    template <class Work>
    std::invoke_result_t<Work, Table&> withLoadedTable(std::string_view type, Work work);

    bool writeRow(std::string_view type, std::string_view identifier, const JsonPtr& row, Write write, Room room);
    bool saveCaches(bool removesOthers);

    mutable std::shared_mutex tablesMutex;
    std::map<std::string, std::unique_ptr<Table>, std::less<>> tables; // only ever added to, so a Table* stays valid
    std::atomic<bool> initialized = false;
    std::atomic<uint64_t> revision = 0;
};

}
