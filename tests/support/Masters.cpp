#include "tests/support/Masters.h"

#include "content/builder/master/TablePacker.h"
#include "desktop/Folders.h"
#include "game/master/MasterData.h"
#include "game/master/store/MasterGeneration.h"
#include "game/userdata/rows/DatabaseDAO.h"
#include "game/userdata/rows/RowChanges.h"

namespace support {

using namespace korvan;

namespace {

// Gives a type its cache in the row store, and no file.
class NoDatabase : public IDAOCreater, DatabaseDAO {
public:
    NoDatabase()
        : DatabaseDAO(FullPath{ ":memory:" }, Connection::PerOperation)
    {
    }

    DatabaseDAO* getDAOInstance() override { return this; }
    std::string getTableName() const override { return "none"; }
};

// A packed table can't be changed, only packed anew, so its source rows are kept.
std::map<std::string_view, content::SourceTable> packedRows;
bool isLoaded = false;

void pack(const PackedTableInfo& table)
{
    static const content::TablePacker packer(desktop::projectFolder() / "game/master/schema");
    const std::string bytes = packer.pack(table, packedRows[table.type]);
    PackedTables::replace(table.getIndex(), TableBuffer::create(table, { bytes.begin(), bytes.end() }));
}

void load(const content::MasterSources& sources)
{
    MasterData* store = MasterData::getInstance();
    for (const JsonTableInfo& table : JSON_TABLES)
        store->registerCreater(table.type, std::make_shared<NoDatabase>());
    store->DataStore::initAll(MasterData::ROW_CACHE_SIZE);
    for (const JsonTableInfo& table : JSON_TABLES)
        store->putObjectAsRowAndResizeOnCache(table.type, content::toRowObject(sources.getTable(table.type)));

    for (const PackedTableInfo& table : PACKED_TABLES) {
        packedRows[table.type] = sources.getTable(table.type);
        if (table.isDelivered())
            pack(table);
    }
    isLoaded = true;
}

}

void Masters::loadSample()
{
    load(content::MasterSources::read(desktop::projectFolder() / "content/master"));
}

void Masters::loadEmpty()
{
    load({});
}

void Masters::put(std::string_view type, std::string_view rows)
{
    if (!isLoaded)
        loadEmpty();

    content::SourceTable added = content::parseSourceTable(rows, std::string(type));
    if (findJsonTable(type)) {
        MasterData::getInstance()->putObjectAsRowAndResizeOnCache(type, content::toRowObject(added));
        MasterGeneration::advance();
    } else if (const PackedTableInfo* table = findPackedTable(type)) {
        added.merge(packedRows[table->type]);
        packedRows[table->type] = std::move(added);
        pack(*table);
    } else {
        throw std::invalid_argument("no master table " + std::string(type));
    }
}

void Masters::thinOut(size_t every, size_t first)
{
    static const auto sources = content::MasterSources::read(desktop::projectFolder() / "content/master");
    size_t row = first;
    const auto isTaken = [&](const auto&) { return row++ % every == 0; };

    for (const JsonTableInfo& table : JSON_TABLES) {
        RowChanges taken;
        for (const auto& source : sources.getTable(table.type)) {
            if (isTaken(source))
                taken.remove(source.first);
        }
        MasterData::getInstance()->apply(table.type, taken);
    }
    for (const PackedTableInfo& table : PACKED_TABLES) {
        packedRows[table.type] = sources.getTable(table.type);
        std::erase_if(packedRows[table.type], isTaken);
        if (table.isDelivered())
            pack(table);
    }
    MasterGeneration::advance();
}

}
