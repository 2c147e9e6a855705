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
    bindJsonTables();
    loadJsonTables(cacheSize);
    loadPackedTables();
    if (DebugParameter::getInstance()->isReplaceMasrerData())
        loadReplacedMasterData();
    MasterGeneration::advance();
}

// A creator makes its file when that is missing, which waits for the disk: so side by side.
void MasterData::bindJsonTables()
{
    const std::string folder = getFolderOfVersion(version);
    engine::Group group;
    for (auto tables : { JSON_TABLES, EMPTY_JSON_TABLES }) {
        for (const JsonTableInfo& table : tables)
            group.async([&] { registerCreater(table.type, std::make_shared<SimpleDAOCreater>(folder, table)); });
    }
    group.wait();
}

void MasterData::loadJsonTables(long cacheSize)
{
    std::lock_guard lock(jsonTablesMutex);
    DataStore::initAll(cacheSize);
}

JsonPtr MasterData::findByIdentifier(std::string_view type, std::string_view id) const
{
    std::shared_lock lock(jsonTablesMutex);
    return DataStore::findByIdentifier(type, id);
}

JsonPtr MasterData::findByType(std::string_view type) const
{
    std::shared_lock lock(jsonTablesMutex);
    return DataStore::findByType(type);
}

void MasterData::loadPackedTables()
{
    std::atomic<bool> allLoaded = true;
    engine::Group group;
    for (const PackedTableInfo& table : PACKED_TABLES) {
        if (!table.isDelivered())
            continue;
        group.async([&] {
            if (!loadMasterData(table.type, table.fileName))
                allLoaded = false;
        });
    }
    group.wait();
    allTablesLoaded = allLoaded.load();
}

bool MasterData::loadMasterData(std::string_view type, std::string_view fileName)
{
    const PackedTableInfo* table = findPackedTable(type);
    auto buffer =
        table ? TableBuffer::load(*table, getFolderOfVersion(version) + "/" + std::string(fileName)) : nullptr;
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
