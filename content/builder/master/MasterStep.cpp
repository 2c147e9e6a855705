/*
 * Builds the master archive: reads the sources, packs and checks them, then writes the zip,
 * publishes it under a version and lays out the single tables. Nothing is written for players
 * until packing and checks have both reported. The deployment has to be loaded first, as packing
 * needs its key, and the asset list must already be in the output folder.
 */
#include "content/builder/Steps.h"
#include "content/builder/master/JsonKeys.h"
#include "content/builder/master/MasterArchive.h"
#include "content/builder/master/References.h"
#include "content/builder/master/checkEvents.h"
#include "content/builder/master/checkGachas.h"
#include "content/builder/master/checkGates.h"
#include "content/builder/master/checkLessons.h"
#include "content/builder/master/checkMultiSkills.h"
#include "content/builder/master/checkNeeds.h"
#include "content/builder/master/checkNotices.h"
#include "content/builder/master/checkOffers.h"
#include "content/builder/master/checkPercentages.h"
#include "content/builder/master/checkPortraits.h"
#include "content/builder/master/checkQuests.h"
#include "content/builder/master/checkRoad.h"
#include "content/builder/master/checkSignIn.h"
#include "content/builder/master/checkStages.h"
#include "content/builder/master/checkStories.h"
#include "content/builder/master/checkUnitLevels.h"
#include "content/builder/master/checkWords.h"
#include "content/builder/source/Faults.h"
#include "engine/base/Calendar.h"
#include "game/base/Deployment.h"
#include "game/base/SourceFile.h"
#include "game/base/leadingNumber.h"
#include "game/userdata/storage/PackedTable.h"

#include <fmt/format.h>

#include <algorithm>

namespace content {

namespace {

namespace fs = std::filesystem;

// The versions are folders named by number; with none there the answer is 0.
long long findLatestVersion(const Path& versions)
{
    long long latest = 0;
    for (const auto& entry : fs::directory_iterator(versions))
        latest = std::max(latest, korvan::leadingNumber<long long>(entry.path().filename()));
    return latest;
}

// An archive that differs from the last one gets a new version, so that the local server has its players fetch it.
// The version is the time, because a player's device outlives the build folder.
void publish(const Path& archive, const Path& versions)
{
    // Listing a folder that doesn't exist throws, so it is made before the search.
    fs::create_directories(versions);
    const long long latest = findLatestVersion(versions);
    const Path published = versions / std::to_string(latest) / korvan::MASTER_ARCHIVE_NAME;
    // Comparing bytes is enough, as equal entries give equal archives. On the first build there is
    // no version 0 to compare with, and the archive is published.
    if (fs::exists(published) && readFile(published) == readFile(archive))
        return;

    // Must grow even if the clock went back: after version 1000, a clock at 900 gives 1001.
    const long long next = std::max<long long>(latest + 1, engine::secondsSince1970());
    writeFile(versions / std::to_string(next) / korvan::MASTER_ARCHIVE_NAME, readFile(archive));
    // The old version goes after the new one is written, so a failed write leaves it in place.
    fs::remove_all(published.parent_path());
}

// For the server, which reads the rows, and for tests, which need each table at once in the form that the game has.
void writeTables(const MasterSources& sources, ArchiveEntries& entries, const Path& folder)
{
    // Cleared first, or a table whose source is gone would linger from the last build.
    fs::remove_all(folder);
    for (const auto& [type, table] : sources.getTables())
        writeFile(folder / (type + ".json"), korvan::json::dump(toRowObject(table)));
    for (const korvan::PackedTableInfo& table : korvan::PACKED_TABLES) {
        if (!table.isDelivered())
            continue;
        // Unpacked from the very bytes that go into the archive, not made anew from the rows.
        const auto bytes = korvan::packedTable::unpack(entries[std::string(table.fileName)]);
        writeFile(folder / table.fileName, { reinterpret_cast<const char*>(bytes.data()), bytes.size() });
    }
}

// For the key of the tables.
void loadDeployment(const Path& file)
{
    korvan::sourceFile::readJson(file);
    if (!korvan::Deployment::load(file))
        throw std::runtime_error(
            fmt::format("{}: the scheme must be http or https, aes_key and aes_iv need 16 characters, "
                        "and both hosts, client_key and response_salt any",
                file.string()));
}

void checkRows(const Build& build, const MasterSources& sources, const TablePacker& packer)
{
    const Path folder = build.getSourceFolder() / "master";
    // A file may be one that the build knows or one that lies ready in the source's "host" folder.
    const References::HasFile hasFile = [&](const std::string& name) {
        return build.has(name) || exists(build.getSourceFolder() / "host" / name);
    };
    const JsonKeys keys(readLines(folder / "keys.txt"));
    Faults names;
    // Gathered one by one, so that a fault in one check doesn't keep the next from running. The
    // key check itself stops at its first fault.
    names.gather([&] { keys.check(sources); });
    const References references(readLines(folder / "references.txt"));
    names.gather([&] { references.check(sources, hasFile); });
    names.gather([&] {
        references.checkServerData(sources, hasFile, (build.getSourceFolder() / "../server/data").lexically_normal());
    });
    names.gather([&] { checkPortraits(sources, hasFile); });
    names.gather([&] { checkNotices(sources, hasFile); });
    names.gather([&] { checkWords(sources); });
    names.report();

    // From here on every name leads somewhere.
    Faults rules;
    // The braces want functions of one type, so a check that takes more than the sources is called
    // on its own below.
    for (const auto check : { checkQuests, checkEvents, checkOffers, checkGachas, checkGates, checkLessons,
             checkMultiSkills, checkSignIn, checkStages, checkUnitLevels, checkPercentages })
        rules.gather([&] { check(sources); });
    rules.gather([&] { checkNeeds(sources, readLines(folder / "needs.txt"), keys, packer); });
    rules.gather([&] { checkRoad(sources.getTable("stage_parts")); });
    rules.report();
}

}

void buildMasterArchive(Build& build)
{
    const Path folder = build.getSourceFolder() / "master";
    const Path project = (build.getSourceFolder() / "..").lexically_normal();
    loadDeployment(project / "server/deployment.json");
    checkStories(build);
    const MasterSources sources = MasterSources::read(folder);
    const TablePacker packer(project / "game/master/schema");
    const Path scratch = build.getOutputFolder() / "master";
    ArchiveEntries entries;
    Faults faults;
    // Packing and checking are gathered together, so one run can show the faults of both.
    faults.gather([&] { entries = packMasterTables(sources, packer, scratch); });
    faults.gather([&] { checkRows(build, sources, packer); });
    faults.report();
    // Packing replaces the whole map, so an entry added before it would be lost.
    entries[korvan::ASSET_LIST_ENTRY_NAME] = readFile(build.getOutputFolder() / korvan::ASSET_LIST_ENTRY_NAME);

    writeZip(scratch / korvan::MASTER_ARCHIVE_NAME, entries);
    // Reads the finished zip back from the scratch folder, so it has to follow writeZip.
    publish(scratch / korvan::MASTER_ARCHIVE_NAME, build.getOutputFolder() / "host/masterdata");
    writeTables(sources, entries, build.getOutputFolder() / "tables");
}

}
