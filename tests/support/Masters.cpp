/*
 * Fills the game's master tables straight from the built sample content or with no rows, and lets
 * a test alter them. Tables come in two kinds: JSON tables live as rows in the MasterData store
 * and can be changed there, while packed tables are swapped whole for newly packed bytes. For the
 * packed kind, the source rows of altered tables are kept between calls, so that one change builds
 * on the last. A new load forgets these rows.
 */
#include "tests/support/Masters.h"

#include "content/builder/master/TablePacker.h"
#include "desktop/Folders.h"
#include "engine/files/Files.h"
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

// Tells put whether a load is still needed, and whether a packed table's first change starts from
// the sample's rows or from none.
enum class Loaded { NOTHING, NO_ROWS, SAMPLE };
Loaded loaded = Loaded::NOTHING;

// A packed table can't be changed, only packed anew, so the rows of those that a test has changed are kept.
std::map<std::string_view, content::SourceTable> changedRows;

// The builder's tables are read far sooner than their sources.
std::string readBuilt(const std::string& fileName)
{
    return engine::files::read(desktop::builtContentFolder() / "tables" / fileName).value_or("");
}

JsonPtr readSampleObject(std::string_view type)
{
    return json::parse(readBuilt(std::string(type) + ".json"));
}

content::SourceTable readSampleRows(std::string_view type)
{
    const std::string file(type);
    content::SourceTable table;
    for (auto [id, row] : json::members(readSampleObject(type)))
        table[std::string(id)] = { json::share(row), file };
    return table;
}

void replace(const PackedTableInfo& table, const std::string& bytes)
{
    PackedTables::replace(table.getIndex(), TableBuffer::create(table, { bytes.begin(), bytes.end() }));
}

void pack(const PackedTableInfo& table, const content::SourceTable& rows)
{
    // The packer is made on first use and shared by later calls, so the schema folder is handed
    // over just once.
    static const content::TablePacker packer(desktop::projectFolder() / "game/master/schema");
    replace(table, packer.pack(table, rows));
}

void load(Loaded what)
{
    loaded = what;
    // Kept rows belong to the previous load; left here, they would come back with the next put.
    changedRows.clear();
    MasterData* store = MasterData::getInstance();
    for (const JsonTableInfo& table : JSON_TABLES)
        store->registerCreater(table.type, std::make_shared<NoDatabase>());
    store->DataStore::initAll(MasterData::ROW_CACHE_SIZE);

    const bool hasRows = what == Loaded::SAMPLE;
    for (const JsonTableInfo& table : JSON_TABLES)
        store->putObjectAsRowAndResizeOnCache(table.type, hasRows ? readSampleObject(table.type) : json::object());
    // The sample's packed files are used as built, which spares packing them. An empty load has no
    // such files, so empty tables are packed here. Tables that aren't delivered are passed over.
    for (const PackedTableInfo& table : PACKED_TABLES) {
        if (table.isDelivered() && hasRows)
            replace(table, readBuilt(std::string(table.fileName)));
        else if (table.isDelivered())
            pack(table, {});
    }
}

}

void Masters::loadSample()
{
    load(Loaded::SAMPLE);
}

void Masters::loadEmpty()
{
    load(Loaded::NO_ROWS);
}

void Masters::put(std::string_view type, std::string_view rows)
{
    if (loaded == Loaded::NOTHING)
        loadEmpty();

    content::SourceTable added = content::parseSourceTable(rows, std::string(type));
    if (findJsonTable(type)) {
        MasterData::getInstance()->putObjectAsRowAndResizeOnCache(type, content::toRowObject(added));
        MasterGeneration::advance();
    } else if (const PackedTableInfo* table = findPackedTable(type)) {
        // Packing replaces the whole table, so the first change to a sample table must begin with
        // all of its rows, or those not mentioned would vanish.
        auto [changed, isFirst] = changedRows.try_emplace(table->type);
        if (isFirst && loaded == Loaded::SAMPLE)
            changed->second = readSampleRows(table->type);
        // Merging moves over only the ids that the new rows lack, so new rows win. With 1 and 2
        // kept and 2 and 3 added, the result is the old 1 and the new 2 and 3.
        added.merge(changed->second);
        changed->second = std::move(added);
        pack(*table, changed->second);
    } else {
        throw std::invalid_argument("no master table " + std::string(type));
    }
}

void Masters::thinOut(size_t every, size_t first)
{
    // The count runs on from table to table, so short tables lose rows too. With every = 3 and
    // first = 1, the third row goes, then the sixth; with first = 0 the very first goes. `every`
    // must not be 0.
    size_t row = first;
    const auto isTaken = [&](const auto&) { return row++ % every == 0; };

    for (const JsonTableInfo& table : JSON_TABLES) {
        RowChanges taken;
        for (const auto& source : readSampleRows(table.type)) {
            if (isTaken(source))
                taken.remove(source.first);
        }
        MasterData::getInstance()->apply(table.type, taken);
    }
    for (const PackedTableInfo& table : PACKED_TABLES) {
        // Starts again from the sample, dropping earlier changes to this table, and keeps the
        // thinned rows so that a later put doesn't bring the removed ones back.
        content::SourceTable& rows = changedRows[table.type] = readSampleRows(table.type);
        std::erase_if(rows, isTaken);
        if (table.isDelivered())
            pack(table, rows);
    }
    MasterGeneration::advance();
}

}
