#include "content/builder/Steps.h"
#include "content/builder/master/JsonKeys.h"
#include "content/builder/master/MasterArchive.h"
#include "content/builder/master/References.h"
#include "content/builder/master/checkNotices.h"
#include "content/builder/master/checkOffers.h"
#include "content/builder/master/checkPercentages.h"
#include "content/builder/master/checkPortraits.h"
#include "content/builder/master/checkQuests.h"
#include "content/builder/master/checkRoad.h"
#include "content/builder/master/checkStories.h"
#include "content/builder/master/checkUnitLevels.h"
#include "engine/base/Calendar.h"
#include "game/base/Deployment.h"
#include "game/userdata/storage/PackedTable.h"

#include <algorithm>

namespace content {

namespace {

namespace fs = std::filesystem;

long long findLatestVersion(const Path& versions)
{
    long long latest = 0;
    for (const auto& entry : fs::directory_iterator(versions))
        latest = std::max(latest, std::atoll(entry.path().filename().c_str()));
    return latest;
}

// An archive that differs from the last one gets a new version, so that the local server has its players fetch it.
// The version is the time, because a player's device outlives the build folder.
void publish(const Path& archive, const Path& versions)
{
    fs::create_directories(versions);
    const long long latest = findLatestVersion(versions);
    const Path published = versions / std::to_string(latest) / korvan::MASTER_ARCHIVE_NAME;
    if (fs::exists(published) && readFile(published) == readFile(archive))
        return;

    const long long next = std::max<long long>(latest + 1, engine::secondsSince1970());
    writeFile(versions / std::to_string(next) / korvan::MASTER_ARCHIVE_NAME, readFile(archive));
    fs::remove_all(published.parent_path());
}

// For the server, which reads the rows, and for tests, which need each table at once in the form that the game has.
void writeTables(const MasterSources& sources, ArchiveEntries& entries, const Path& folder)
{
    fs::remove_all(folder);
    for (const auto& [type, table] : sources.getTables())
        writeFile(folder / (type + ".json"), korvan::json::dump(toRowObject(table)));
    for (const korvan::PackedTableInfo& table : korvan::PACKED_TABLES) {
        if (!table.isDelivered())
            continue;
        const auto bytes = korvan::packedTable::unpack(entries[std::string(table.fileName)]);
        writeFile(folder / table.fileName, { reinterpret_cast<const char*>(bytes.data()), bytes.size() });
    }
}

}

void buildMasterArchive(Build& build)
{
    const Path folder = build.getSourceFolder() / "master";
    const Path project = build.getSourceFolder() / "..";
    if (!korvan::Deployment::load(project / "server/deployment.json"))
        throw std::runtime_error("server/deployment.json, which has the tables' key, can't be read");

    checkStories(build);
    const MasterSources sources = MasterSources::read(folder);
    const Path scratch = build.getOutputFolder() / "master";
    ArchiveEntries entries = packMasterTables(sources, TablePacker(project / "game/master/schema"), scratch);
    JsonKeys(readLines(folder / "keys.txt")).check(sources);
    const References::HasFile hasFile = [&](const std::string& name) {
        return build.has(name) || exists(build.getSourceFolder() / "host" / name);
    };
    References(readLines(folder / "references.txt")).check(sources, hasFile);
    checkPortraits(sources, hasFile);
    checkNotices(sources, hasFile);
    checkQuests(sources);
    checkOffers(sources);
    checkUnitLevels(sources);
    checkPercentages(sources);
    checkRoad(sources.getTable("stage_parts"));
    entries[korvan::ASSET_LIST_ENTRY_NAME] = readFile(build.getOutputFolder() / korvan::ASSET_LIST_ENTRY_NAME);

    writeZip(scratch / korvan::MASTER_ARCHIVE_NAME, entries);
    publish(scratch / korvan::MASTER_ARCHIVE_NAME, build.getOutputFolder() / "host/masterdata");
    writeTables(sources, entries, build.getOutputFolder() / "tables");
}

}
