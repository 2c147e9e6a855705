/*
 * Loads all tables of one version and answers row lookups on them. `initAll` runs in a fixed
 * order: JSON tables are bound to the version's folder, the row store starts afresh, packed tables
 * are read side by side, developers' replacements go on top, and the generation advances last. The
 * version is read again at several steps, so it must not change during a load, or tables of two
 * folders would mix.
 */
#include "game/master/MasterData.h"

#include "engine/dispatch/Group.h"
#include "game/master/store/MasterGeneration.h"
#include "game/master/store/MasterTables.h"
#include "game/master/store/SimpleDAO.h"
#include "game/net/DebugParameter.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

MasterData* MasterData::getInstance()
{
    // Made at the first call, under C++'s thread-safe initialisation of local statics, and never
    // destroyed.
    static MasterData* const instance = new MasterData;
    return instance;
}

MasterData::MasterData()
    : version(AppDataVersion::getMasterDataVersion())
{
}

std::string MasterData::getFolderOfVersion(long long number)
{
    return LocalStorage::getInstance()->getJsonFilePath(std::to_string(number));
}

void MasterData::initAll(long cacheSize)
{
    LocalStorage::createDirectory(getFolderOfVersion(version));
    const bool hasJsonTables = loadJsonTables(cacheSize);
    // `loadPackedTables` stands first so that `&&` cannot skip it: packed tables load even when a
    // JSON table is damaged. This assignment also overwrites whatever `loadMasterData` left in the
    // flag meanwhile.
    allTablesLoaded = loadPackedTables() && hasJsonTables;
    if (DebugParameter::getInstance()->isReplaceMasrerData())
        loadReplacedMasterData();
    MasterGeneration::advance();
}

// Answers with those of the delivered tables. The others are made here where they are missing, which waits for the
// disk: so side by side.
std::vector<std::shared_ptr<IDAOCreater>> MasterData::bindJsonTables()
{
    const std::string folder = getFolderOfVersion(version);
    engine::Group group;
    for (const JsonTableInfo& table : EMPTY_JSON_TABLES) {
        // Tasks register their tables while the loop below registers others, so `registerCreater`
        // is called from several threads at once and has to bear that.
        group.async([&] {
            if (version != 0) // before the first download nobody adds rows
                SimpleDAO(folder, table).createTable();
            registerCreater(table.type, std::make_shared<SimpleDAOCreater>(folder, table));
        });
    }

    std::vector<std::shared_ptr<IDAOCreater>> delivered;
    for (const JsonTableInfo& table : JSON_TABLES) {
        delivered.push_back(std::make_shared<SimpleDAOCreater>(folder, table));
        registerCreater(table.type, delivered.back());
    }
    // The tasks hold references to `folder`, so they must end before this method returns.
    group.wait();
    return delivered;
}

bool MasterData::loadJsonTables(long cacheSize)
{
    const auto delivered = bindJsonTables();
    // Taken only after the binding, so that readers don't wait for the tables being made on disk.
    // From here until the return, which includes the check of the delivered tables,
    // `findByIdentifier` and `findByType` wait.
    std::lock_guard lock(jsonTablesMutex);
    DataStore::initAll(cacheSize);
    return std::ranges::all_of(delivered, [](const auto& table) { return table->getDAOInstance()->isWhole(); });
}

JsonPtr MasterData::findByIdentifier(std::string_view type, std::string_view id) const
{
    // Shared, so lookups don't hold up one another, only a reload. A thread that holds the
    // exclusive lock of `loadJsonTables` must not come here, as it would wait for itself.
    std::shared_lock lock(jsonTablesMutex);
    return DataStore::findByIdentifier(type, id);
}

JsonPtr MasterData::findByType(std::string_view type) const
{
    std::shared_lock lock(jsonTablesMutex);
    return DataStore::findByType(type);
}

bool MasterData::loadPackedTables()
{
    // Atomic, as several tasks may clear it. It stands before the group because the tasks refer to
    // it.
    std::atomic<bool> allLoaded = true;
    engine::Group group;
    for (const PackedTableInfo& table : PACKED_TABLES) {
        // A table that isn't delivered is no failure: it leaves the result true.
        if (!table.isDelivered())
            continue;
        group.async([&] {
            if (!loadMasterData(table.type, table.fileName))
                allLoaded = false;
        });
    }
    group.wait();
    return allLoaded;
}

bool MasterData::loadMasterData(std::string_view type, std::string_view fileName)
{
    const PackedTableInfo* table = findPackedTable(type);
    auto buffer =
        table ? TableBuffer::load(*table, getFolderOfVersion(version) + "/" + std::string(fileName)) : nullptr;
    // An unknown type ends here too, having no buffer, so `table` is not null below. The flag is
    // cleared for callers other than `initAll`; a later success doesn't set it again.
    if (!buffer) {
        allTablesLoaded = false;
        return false;
    }
    PackedTables::replace(table->getIndex(), std::move(buffer));
    return true;
}

bool MasterData::verifyFbs(std::string_view type, const uint8_t* bytes, uint32_t length)
{
    const PackedTableInfo* table = findPackedTable(type);
    return table && TableBuffer::verify(*table, { bytes, length });
}

}
