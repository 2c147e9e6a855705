/*
 * Runs the whole update of the master data: a local server hands out version archives,
 * StateUpdateMasterData downloads, unpacks and installs them, and the stored tables are read back.
 * The archives carry their version number in a packed table, a JSON table and the asset list, so
 * one look shows which version is in force and whether its parts belong together. The rule behind
 * most tests is that an update succeeds as a whole or leaves the tables, the recorded versions and
 * the asset list as they were. Damage, cut downloads, full disks, lost files and killed processes
 * are tried against it.
 */
#include "content/builder/Build.h"
#include "content/builder/assets/AssetList.h"
#include "content/builder/master/MasterArchive.h"
#include "desktop/Folders.h"
#include "engine/dispatch/Queue.h"
#include "engine/files/Files.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/master/MasterData.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/orders/HomeOrderMaster.h"
#include "game/master/schema/enemies_rows.h"
#include "game/title/steps/StateUpdateMasterData.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/Cipher.h"
#include "game/userdata/storage/LocalStorage.h"
#include "game/userdata/storage/PackedTable.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Device.h"
#include "tests/support/LocalServer.h"
#include "tests/support/LogCapture.h"

#include <csignal>
#include <sys/resource.h>

namespace {

using namespace korvan;
using namespace support;
using content::ArchiveEntries;
using testing::HasSubstr;
namespace files = engine::files;

// An archive in which one packed table, one JSON table and the asset list all tell the version.
ArchiveEntries entriesOf(int version)
{
    TempFolder sources;
    sources.write("home_order.json", fmt::format(R"([{{ "id": "1", "title": "{}" }}])", version));
    sources.write("gacha_ticket.json", fmt::format(R"([{{ "id": "1", "name": "{}" }}])", version));
    const content::TablePacker packer(desktop::projectFolder() / "game/master/schema");
    ArchiveEntries entries =
        content::packMasterTables(content::MasterSources::read(sources.path()), packer, sources.path());

    // packMasterTables gets the tables alone, so the asset list is added by hand. Its one entry
    // has the version as content, which makes the list differ between versions.
    content::AssetList assets;
    assets.add("version.txt", std::to_string(version));
    entries[ASSET_LIST_ENTRY_NAME] = assets.toBytes();
    return entries;
}

std::string archiveIn(const TempFolder& host, int version)
{
    // The server serves the host folder, so writing a file to this path publishes that version,
    // and writing it again replaces it.
    return host.path(fmt::format("masterdata/{}/masterdata.zip", version));
}

bool updateTo(long long version, std::string* failure = nullptr)
{
    // The number the game server would announce. It has to be set before update, which takes it
    // from there, and a new attempt each time starts without the state of the last one.
    AppDataVersion::setResponseMasterDataVersion(version);
    StateUpdateMasterData attempt;
    const bool isDone = attempt.update();
    if (failure)
        *failure = attempt.getFailure();
    return isDone;
}

void expectTablesOf(long long version)
{
    EXPECT_TRUE(MasterData::getInstance()->loadSucceeded());
    // Needed because an unknown home order is null and the next line reads from it. The ticket
    // needs no such check, as an unknown one is an empty object.
    ASSERT_TRUE(HomeOrderMaster::get("1"));
    EXPECT_EQ(HomeOrderMaster::get("1")->getTitle(), std::to_string(version));
    EXPECT_EQ(GachaTicketMaster::get("1")->getName(), std::to_string(version));
}

std::string jsonPath(const std::string& name)
{
    return LocalStorage::getInstance()->getJsonFilePath(name);
}

struct MasterUpdate : testing::Test {
    MasterUpdate()
    {
        // The host folder is declared after the server, but the body runs when all members exist.
        // Version 1 is published here and not yet installed, so tests that need it on the device
        // begin with updateTo(1).
        server.serveFolder(host.path());
        content::writeZip(archiveIn(host, 1), entriesOf(1));
    }

    // Tries version 2 on a device that has version 1.
    void expectRefusal(const std::string& reason)
    {
        // Remembered before the attempt, since the asset list is exchanged along with the tables
        // and must be the old one again after a refusal.
        const std::string assetVersion = AppDataVersion::getAutoAssetDataVersion();
        const auto assetList = files::read(AssetFileUtils::getNewDefinitionPath());
        std::string failure;
        EXPECT_FALSE(updateTo(2, &failure));
        EXPECT_THAT(failure, HasSubstr(reason));

        expectTablesOf(1);
        EXPECT_EQ(AppDataVersion::getMasterDataVersion(), 1);
        EXPECT_EQ(AppDataVersion::getAutoAssetDataVersion(), assetVersion);
        EXPECT_EQ(files::read(AssetFileUtils::getNewDefinitionPath()), assetList);
        // Neither the archive nor the folder it is unpacked to may stay behind, or half an update
        // would wait for the next attempt.
        EXPECT_FALSE(files::exists(jsonPath("masterdata.zip")) || files::exists(jsonPath("masterdata_staged")));
    }

    Device device;
    LocalServer server;
    TempFolder host;
    LogCapture log;
    MasterData* store = MasterData::getInstance();
};

TEST_F(MasterUpdate, FillsAnEmptyDeviceWithTheBuiltSample)
{
    // Starting on a device without tables isn't an error that throws; loadSucceeded tells of it.
    store->initAll(MasterData::ROW_CACHE_SIZE);
    EXPECT_FALSE(store->loadSucceeded());

    const auto builtHost = desktop::builtContentFolder() / "host";
    server.serveFolder(builtHost);
    // The version is the name of the folder under masterdata, so the content has to be built
    // before this test runs. Without it, value or at throws.
    AppDataVersion::setResponseMasterDataVersion(std::stoll(files::list(builtHost / "masterdata").value().at(0)));
    StateUpdateMasterData attempt;
    ASSERT_TRUE(attempt.update()) << attempt.getFailure();
    EXPECT_EQ(attempt.getType(), StateUpdateMasterData::UNPACK);
    EXPECT_EQ(attempt.getCurrent(), 182);
    EXPECT_EQ(attempt.getTotal(), 182);

    const auto sources = content::MasterSources::read(desktop::projectFolder() / "content/master");
    // The two sides must agree in both directions: a delivered table has rows, and one that isn't
    // delivered has none.
    for (const PackedTableInfo& table : PACKED_TABLES)
        EXPECT_EQ(PackedTables::getRows(table.getIndex()) != nullptr, table.isDelivered()) << table.type;
    for (const auto& [type, table] : sources.getTables()) {
        for (const auto& [id, row] : table) {
            // JSON rows are compared whole with their source. For packed rows it is checked that
            // each id can be found, not what the fields say.
            if (findJsonTable(type))
                EXPECT_TRUE(json_equal(store->findByIdentifier(type, id).get(), row.value.get())) << type << " " << id;
            else
                EXPECT_TRUE(PackedTables::find(findPackedTable(type)->getIndex(), id)) << type << " " << id;
        }
    }
}

TEST_F(MasterUpdate, MovesOnToANewerVersionWhileOldRowsStayReadable)
{
    ASSERT_TRUE(updateTo(1));
    // Held across the update and the release below, so its title "1" at the end shows that an
    // object keeps reading the table it came from.
    const auto held = HomeOrderMaster::get("1");
    const std::string firstAssets = AppDataVersion::getAutoAssetDataVersion();

    content::writeZip(archiveIn(host, 2), entriesOf(2));
    ASSERT_TRUE(updateTo(2));
    MasterData::releaseReplacedTables();

    expectTablesOf(2);
    EXPECT_EQ(held->getTitle(), "1");
    EXPECT_EQ(AppDataVersion::getMasterDataVersion(), 2);
    // An exact count, so it has to follow when a table is added to the delivery or taken out.
    EXPECT_EQ(files::list(jsonPath("2"))->size(), 107u + 74 + 14);
    EXPECT_FALSE(files::exists(jsonPath("1")) || files::exists(jsonPath("masterdata.zip")));

    // The asset version changes with the tables, and the asset side must already use it for its id
    // and its download addresses without a restart.
    const auto* assets = autoasset::AutoAsset::getInstance();
    EXPECT_NE(AppDataVersion::getAutoAssetDataVersion(), firstAssets);
    EXPECT_EQ(assets->getMasterUUID(autoasset::AutoAsset::MASTER_NEW), AppDataVersion::getAutoAssetDataVersion());
    EXPECT_THAT(assets->getUrlPrefix(), HasSubstr(AppDataVersion::getAutoAssetDataVersion()));
}

TEST_F(MasterUpdate, RefusesADamagedEntryAndNamesIt)
{
    ASSERT_TRUE(updateTo(1));
    // Makes an entry that decrypts well but has one byte near its start, a part of its length, off
    // by one. The last byte of the plain text tells how much padding follows the content, and this
    // is cut off so that it isn't encrypted again as content.
    auto withLength = [](int change) {
        return [change](std::string& bytes) {
            std::string plain = cipher::decrypt(bytes);
            plain[3] = static_cast<char>(plain[3] + change);
            bytes = cipher::encrypt(plain.substr(0, plain.size() - plain.back()));
        };
    };

    // Without a function, the entry is left out.
    const std::pair<const char*, std::function<void(std::string&)>> damages[] = {
        { "unit.dat", nullptr },
        { "race_database", nullptr },
        { "asset_master.bin", nullptr },
        { "home_order.dat", [](std::string& bytes) { bytes[20] ^= 4; } },
        { "home_order.dat", withLength(-1) },
        { "home_order.dat", withLength(+1) },
        { "quest.dat", [](std::string& bytes) { bytes = packedTable::pack("no table at all"); } },
        { "race_database", [](std::string& bytes) { bytes.clear(); } },
        { "gacha_ticket_database", [](std::string& bytes) { bytes[2 * 4096 - 20] ^= 1; } },
        { "asset_master.bin", [](std::string& bytes) { bytes.resize(50); } },
    };
    // Built once and copied for every damage, so each archive has exactly one fault.
    const ArchiveEntries sound = entriesOf(2);
    for (const auto& [name, damage] : damages) {
        SCOPED_TRACE(name);
        ArchiveEntries entries = sound;
        if (damage)
            damage(entries.at(name));
        else
            entries.erase(name);
        content::writeZip(archiveIn(host, 2), entries);
        // The message has to name the damaged entry. The refusal also leaves version 1 in force,
        // which the next round starts from.
        expectRefusal(name);
    }
}

TEST_F(MasterUpdate, RefusesAnArchiveThatDoesNotArriveWhole)
{
    ASSERT_TRUE(updateTo(1));
    // Version 2 hasn't been published yet, so the server has no such file.
    expectRefusal("can't be downloaded");

    content::writeZip(archiveIn(host, 2), entriesOf(2));
    // The connection breaks off once, on an archive that is fine by itself.
    server.script("masterdata/*", fault::cut(), 1);
    expectRefusal("can't be downloaded");

    std::string archive = content::readFile(archiveIn(host, 2));
    // Now the transfer is complete, but the file is half an archive, so the fault shows when it is
    // opened and no longer as a failed download.
    content::writeFile(archiveIn(host, 2), archive.substr(0, archive.size() / 2));
    expectRefusal("missing or damaged");

    // The variable still holds the whole archive. The first mention of the name is the one in
    // front of the entry's data; the name has 14 letters, so 30 bytes on is 16 past its end, and
    // one flipped bit there spoils this entry alone.
    archive[archive.find("home_order.dat") + 30] ^= 1;
    content::writeFile(archiveIn(host, 2), archive);
    expectRefusal("home_order.dat");
    EXPECT_FALSE(updateTo(-1));
}

TEST_F(MasterUpdate, TakesTheNewestVersionWhenTheAnnouncedOneIsGone)
{
    ASSERT_TRUE(updateTo(1));
    // While the announced version can be had, the server isn't asked for anything else.
    EXPECT_TRUE(server.arrivals("time").empty());
    content::writeZip(archiveIn(host, 3), entriesOf(3));
    server.game.setMasterVersion(3);
    // Version 2 was never published. Its absence makes the update ask the server, learn of 3 and
    // install that, and it still counts as a success.
    EXPECT_TRUE(updateTo(2));
    expectTablesOf(3);
    EXPECT_EQ(AppDataVersion::getMasterDataVersion(), 3);
}

TEST_F(MasterUpdate, KeepsTheOldTablesWhenTheDiskIsFull)
{
    ASSERT_TRUE(updateTo(1));
    ArchiveEntries entries = entriesOf(2);
    // 4 MiB once unpacked, but the added zeros shrink to little in the archive. So the archive
    // fits within the first limit below and the entry doesn't.
    entries["race_database"].resize(4 << 20);
    content::writeZip(archiveIn(host, 2), entries);

    // Writing beyond the limit would otherwise end the process by this signal. Ignored, the write
    // fails with an error, much as it does on a full disk.
    std::signal(SIGXFSZ, SIG_IGN);
    // With 1 MiB the download succeeds and unpacking fails at the large entry; with 20 KiB the
    // archive itself can't be stored. The limit is for the size of one file, not for all of them
    // together.
    for (auto [room, reason] : { std::pair(1 << 20, "race_database"), std::pair(20 << 10, "can't be downloaded") }) {
        const rlimit limit{ static_cast<rlim_t>(room), RLIM_INFINITY };
        ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &limit), 0);
        expectRefusal(reason);
    }
}

TEST_F(MasterUpdate, TakesTheAssetListBackWhenTheTablesCannotFollow)
{
    ASSERT_TRUE(updateTo(1));
    content::writeZip(archiveIn(host, 2), entriesOf(2));
    // Blocks the place where the folder of version 2 has to go. Everything before that step
    // succeeds, so expectRefusal shows that an asset list already exchanged is put back.
    files::write(jsonPath("2"), "a file in the folder's place");
    expectRefusal("moved into place");
}

TEST_F(MasterUpdate, MendsTheVersionInForceAndNeverEmptiesIt)
{
    ASSERT_TRUE(updateTo(1));
    files::write(jsonPath("1/home_order.dat"), "damaged");
    // Reads the files again as a new start would. The damage on disk is noticed, while the rows in
    // memory stay.
    store->initAll(MasterData::ROW_CACHE_SIZE);
    EXPECT_FALSE(store->loadSucceeded());
    EXPECT_TRUE(HomeOrderMaster::get("1")) << "a table that fails keeps its older rows";

    ASSERT_TRUE(updateTo(1));
    // The version in force is now broken on the server. A failed attempt to fetch it again may not
    // touch the sound files on the device, which the last initAll proves by reading them from
    // disk.
    content::writeZip(archiveIn(host, 1), { { "unit.dat", "damaged" } });
    EXPECT_FALSE(updateTo(1));
    store->initAll(MasterData::ROW_CACHE_SIZE);
    expectTablesOf(1);
}

TEST_F(MasterUpdate, ARowDatabaseThatIsLostOrDamagedIsMissedAtEveryLaterStart)
{
    constexpr size_t PAGE = 4096; // the second one ends with the only row
    const std::string path = jsonPath("1/gacha_ticket_database");
    // The last one hits the ten bytes from 8192 - 20 = 8172 on, inside the row, so the database
    // still opens and the row alone is unreadable.
    const std::pair<const char*, std::function<void(std::string&)>> harms[] = {
        { "cut", [](std::string& bytes) { bytes.resize(100); } },
        { "not a database", [](std::string& bytes) { bytes = std::string(8192, 'x'); } },
        { "a row that doesn't decrypt", [](std::string& bytes) { bytes.replace(2 * PAGE - 20, 10, "xxxxxxxxxx"); } },
    };
    const auto expectMissed = [&](const char* harm) {
        // Two starts, because the first could hide the loss from the second, for instance by
        // leaving an empty database where the lost one was.
        for (int start = 0; start < 2; ++start) {
            store->initAll(MasterData::ROW_CACHE_SIZE);
            EXPECT_FALSE(store->loadSucceeded()) << harm;
        }
        // Fetching the same version again mends the file, so each harm starts from a sound one.
        ASSERT_TRUE(updateTo(1)) << harm;
        expectTablesOf(1);
    };

    ASSERT_TRUE(updateTo(1));
    files::remove(path);
    expectMissed("lost");
    for (const auto& [name, harm] : harms) {
        std::string bytes = files::read(path).value();
        harm(bytes);
        files::write(path, bytes);
        expectMissed(name);
    }
}

TEST_F(MasterUpdate, NeverLeavesTheEngineThreadWithoutRows)
{
    ASSERT_TRUE(updateTo(1));
    content::writeZip(archiveIn(host, 2), entriesOf(2));

    std::atomic<bool> isOver = false;
    // The task refers to variables of this function, so the test may not leave before isOver is
    // set, which is the last thing the task does.
    engine::serialQueue("update").async([&] {
        updateTo(2);
        isOver = true;
    });
    int misses = 0;
    while (!isOver) {
        // Asks a packed and a JSON table in turn. A moment without rows shows as null in the first
        // and as an empty name in the second.
        misses += !HomeOrderMaster::get("1") || GachaTicketMaster::get("1")->getName().empty();
        // This thread plays the engine's part and runs whatever the update hands to the main
        // queue.
        engine::mainQueue().drain();
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    EXPECT_EQ(misses, 0);
    expectTablesOf(2);
}

TEST_F(MasterUpdate, CountsInPercentWhileItDownloads)
{
    StateUpdateMasterData attempt;
    std::atomic<int> current = -1;
    std::atomic<int> total = -1;
    // Looks at the attempt from the server's side, in the middle of the request and before the
    // answer goes out. The starting values of -1 would remain if the request never came.
    server.script("masterdata/*", [&](const auto&, const auto& usual) {
        current = attempt.getCurrent();
        total = attempt.getTotal();
        return usual();
    });
    AppDataVersion::setResponseMasterDataVersion(1);
    ASSERT_TRUE(attempt.update());
    EXPECT_EQ(current, 0) << "no length is known yet";
    EXPECT_EQ(total, 100);
}

TEST_F(MasterUpdate, LetsADeveloperAddRowsFromAFileOrTheServer)
{
    ASSERT_TRUE(updateTo(1));
    // Rows from a developer come as an object with the ids as keys, not as the list that the
    // sources use.
    host.write("rows.json", R"({ "2": { "name": "From a file" } })");
    host.write("broken.json", "{");
    EXPECT_TRUE(StateUpdateMasterData::processMasterDataFromFile("gacha_ticket", host.path("rows.json")));
    EXPECT_FALSE(StateUpdateMasterData::processMasterDataFromFile("gacha_ticket", host.path("broken.json")));

    server.script("static/masterdata/there.json", fault::answer(R"({ "3": { "name": "From the server" } })"));
    EXPECT_TRUE(StateUpdateMasterData::processEachMasterData({ { "gacha_ticket", "there.json" } }));
    // The file for chapter doesn't exist. The one for race does, but its turn never comes.
    EXPECT_FALSE(
        StateUpdateMasterData::processEachMasterData({ { "chapter", "gone.json" }, { "race", "there.json" } }));

    EXPECT_EQ(GachaTicketMaster::get("2")->getName(), "From a file");
    EXPECT_EQ(GachaTicketMaster::get("3")->getName(), "From the server");
    EXPECT_FALSE(store->findByIdentifier("race", "3")) << "the first failure ends it";
}

TEST_F(MasterUpdate, LetsADeveloperReplaceSingleTables)
{
    ASSERT_TRUE(updateTo(1));
    const content::TablePacker packer(desktop::projectFolder() / "game/master/schema");
    for (std::string type : { "enemy", "home_order" }) {
        const auto rows = content::parseSourceTable(R"([{ "id": "7" }])", type);
        host.write(type + ".dat", packedTable::pack(packer.pack(*findPackedTable(type), rows)));
    }
    host.write("gacha_ticket.json", R"({ "5": { "name": "Five" } })");
    // "../x" is a path and not the name of a table, so it is left out and the list below has three
    // entries instead of four.
    host.write(
        "replace_masterdata.json", R"({ "enemy": { "masterdata_type": "fbs" }, "../x": { "masterdata_type": "json" },
        "home_order": { "masterdata_type": "fbs" }, "gacha_ticket": { "masterdata_type": "json" } })");

    Deployment deployment = Deployment::current();
    deployment.masterReplacementUrl = server.contentUrl(".");
    Deployment::install(deployment);
    // First the list of replacements is fetched, then the store loads the tables named in it. The
    // second step has nothing to work with before the first.
    StateUpdateMasterData().loadReplaceMasterDataJson();
    store->loadReplacedMasterData();

    EXPECT_EQ(store->getReplacedList(false).size(), 3u);
    EXPECT_TRUE(rows::Enemy::find("7"));
    EXPECT_FALSE(HomeOrderMaster::get("7")) << "only a few packed tables can be replaced";
    // The JSON table is replaced whole: row "1" of the installed version is gone, unlike with the
    // added rows of the test above.
    ASSERT_EQ(GachaTicketMaster::getAll().size(), 1u);
    EXPECT_EQ(GachaTicketMaster::get("5")->getName(), "Five");
}

TEST(MasterUpdateKilled, LeavesOneWholeVersionForTheNextStart)
{
    // The phone's folder belongs to the parent process, so what a child has stored outlives it and
    // is found by the next one.
    TempFolder phone;
    TempFolder host;
    // Empty in the parent. Each child makes its own, so the parent never holds an open store or
    // server that a kill could leave in a strange state.
    std::optional<Device> device;
    std::optional<LocalServer> server;
    auto start = [&] {
        device.emplace(phone);
        server.emplace().serveFolder(host.path());
    };
    ASSERT_TRUE(runInChildProcess([&] {
        start();
        for (int version : { 1, 2 })
            content::writeZip(archiveIn(host, version), entriesOf(version));
        EXPECT_TRUE(updateTo(1));
    }));

    // Eight rounds, killed after 20, 130 and so on up to 790 ms, to hit different steps of an
    // update.
    for (int milliseconds = 20; milliseconds < 900; milliseconds += 110) {
        int round = milliseconds / 110;
        // Counting from round 0, the versions go 1, 1, 2, 2, 1, 1 and so on, so there are updates
        // to the version in force as well as to the other one. The first version depends on the
        // round, as 20 / 110 is 0, 130 / 110 is 1 and 240 / 110 is 2.
        auto updateAgain = [&] { EXPECT_TRUE(updateTo(1 + round++ / 2 % 2)); };
        ASSERT_TRUE(killChildProcessAfter(std::chrono::milliseconds(milliseconds), start, updateAgain));
        // The next start gets no server, so it has to manage with what is on the phone. Either
        // version may be there, but the recorded number must be that of the tables.
        ASSERT_TRUE(runInChildProcess([&] {
            device.emplace(phone);
            MasterData::getInstance()->initAll(MasterData::ROW_CACHE_SIZE);
            expectTablesOf(AppDataVersion::getMasterDataVersion());
        })) << "killed after "
            << milliseconds << " ms";
    }
}

}
