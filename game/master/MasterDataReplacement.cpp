/*
 * Lets developers put their own files in the place of single master tables. A list file maps each
 * table's type to a kind, and that kind decides the way: "json" rows go into the row store, "fbs"
 * files become packed tables. Each file is read and checked before the old rows are touched. The
 * list is kept once it has entries, so later changes to it are seen only with `reload`.
 */
#include "game/master/MasterData.h"

#include "engine/files/Files.h"
#include "game/master/store/MasterGeneration.h"
#include "game/master/store/MasterTables.h"
#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>

namespace korvan {

namespace {

// The only packed types that an "fbs" entry can replace; for others the entry is passed over. A
// type added here must have a packed table, as `replacePackedTable` uses the lookup's result
// without a null check.
constexpr std::string_view REPLACEABLE_PACKED_TYPES[] = { MasterTypes::TYPE_NOVEL, MasterTypes::TYPE_STAGE,
    MasterTypes::TYPE_STAGE_PARTS, MasterTypes::TYPE_STAGE_FEVER, MasterTypes::TYPE_ENEMY,
    MasterTypes::TYPE_ENEMY_SKILL, MasterTypes::TYPE_ENEMY_SKILL_FLOW };

JsonPtr readReplacement(const std::string& fileName)
{
    // A file that can't be read is parsed as empty text, so callers must expect a result that is
    // no JSON object.
    return json::parse(engine::files::read(MasterData::getReplacementPath(fileName)).value_or(""));
}

void replacePackedTable(const std::string& type)
{
    if (std::ranges::count(REPLACEABLE_PACKED_TYPES, type) == 0)
        return;

    const PackedTableInfo& table = *findPackedTable(type);
    if (auto buffer = TableBuffer::load(table, MasterData::getReplacementPath(type + ".dat")))
        PackedTables::replace(table.getIndex(), std::move(buffer));
}

}

std::string MasterData::getReplacementPath(const std::string& fileName)
{
    return LocalStorage::getInstance()->getJsonFilePath("replaced/" + fileName);
}

std::map<std::string, std::string> MasterData::getReplacedList(bool reload)
{
    // An empty list counts as not yet read, so without a list file each call tries the disk again.
    if (!reload && !replacedList.empty())
        return replacedList;

    // The names become paths, so only those of real tables are taken.
    for (auto [type, entry] : json::members(readReplacement(REPLACEMENT_LIST_NAME))) {
        // Null also when the entry is no JSON object; such an entry is skipped.
        json_t* kind = json_object_get(entry, "masterdata_type");
        if (kind && (findPackedTable(type) || findJsonTable(type)))
            replacedList[std::string(type)] = json::text(kind);
    }
    return replacedList;
}

void MasterData::loadReplacedMasterData()
{
    for (const auto& [type, kind] : getReplacedList(false)) {
        if (kind == "fbs")
            replacePackedTable(type);
        // The check for an object comes before `deleteByType`, so a bad file leaves the existing
        // rows alone.
        if (JsonPtr rows = kind == "json" ? readReplacement(type + ".json") : nullptr; json_is_object(rows.get())) {
            deleteByType(type);
            insertObjectAsRowAndResize(type, rows);
        }
    }
    // Advanced here as well as in `initAll`, since this method is public and can run without it.
    MasterGeneration::advance();
}

}
