/*
 * Kills a child process in the middle of its asset downloads and inspects the device folder from
 * the parent, over and over on the same folder. The parent publishes versions and remembers their
 * contents by list uuid; the child loads the list, obtains its files and reads them back. As the
 * folder carries over, each life starts from what the killed ones left. A last life runs to its
 * end and has to succeed from there.
 */
#include "tests/assets/AssetWorld.h"

#include "game/assets/LocalState.h"
#include "tests/support/ChildProcess.h"

#include <random>

using namespace korvan;
using namespace support;

namespace {

constexpr int LIVES = 100;
constexpr int FILE_COUNT = 24;

// The game is killed again and again while it upgrades its list and downloads; the test looks at what it left.
class SuddenDeathTest : public AssetWorld {
protected:
    // A third of the files change from one version to the next.
    void publishVersion(int version)
    {
        // The number at the end moves on every third version: from version 0 to 1, file2 goes from
        // 0 to 1 and file5 from 1 to 2, while file0 and file1 stay.
        for (int number = 0; number < FILE_COUNT; ++number)
            wanted["file" + std::to_string(number)] =
                std::string(20'000, 'a' + number) + std::to_string((version + number) / 3);
        const std::string list = publish(wanted);
        uuid = autoasset::Reader::fromBytes(list)->getUUID();
        versions[uuid] = wanted;
        deviceFolder.write("assets/asset_master_new.bin", list);
    }

    // Each life asks the host under a name of its own, so that a late request isn't blamed on the next.
    void live(const std::string& life)
    {
        ASSERT_TRUE(AssetDelivery::loadDownloadedLists());
        assets().setUrlPrefix(server.contentUrl("assets/" + life));
        AssetNames names;
        for (const auto& [name, bytes] : wanted)
            names.insert(name);
        const auto token = obtain(names);
        for (const auto& [name, bytes] : wanted)
            ASSERT_TRUE(read(token, name) == bytes) << name;
    }

    bool isStored(const std::string& name, const std::string& bytes) const
    {
        return engine::files::read(deviceFolder.path("assets/files/" + name)) == bytes;
    }

    AssetNames findIntact() const
    {
        AssetNames intact;
        for (const auto& [name, bytes] : wanted) {
            if (isStored(name, bytes))
                intact.insert(name);
        }
        return intact;
    }

    void expectOnlyIntactFilesRecorded()
    {
        // The state may name the old list or the new one, depending on when the kill came, so the
        // bytes are held against the version it names.
        const autoasset::LocalState state(deviceFolder.path("assets/localstate.bin"));
        for (const auto& [name, bytes] : versions[state.getCurrentUUID()])
            EXPECT_TRUE(!state.fileExists(name) || isStored(name, bytes)) << name;
    }

    Files wanted;
    std::string uuid;
    std::map<std::string, Files> versions;
};

}

TEST_F(SuddenDeathTest, NeverLeavesADamagedFileRecordedNorFetchesAGoodOneAgain)
{
    std::mt19937 random(5);
    int cutShort = 0;
    for (int number = 0; number < LIVES; ++number) {
        const std::string life = "life" + std::to_string(number);
        SCOPED_TRACE(life);
        if (number % 2 == 0)
            publishVersion(number / 2);
        std::filesystem::create_directory_symlink(uuid, host.path("assets/" + life));
        // Taken after publishing, so a file that the new version changes doesn't count as intact
        // and may be fetched.
        const AssetNames intact = findIntact();

        // From 200 to 51,200 microseconds in nine doublings, to hit early and late steps alike.
        const std::chrono::microseconds lifetime(200 << random() % 9);
        ASSERT_TRUE(killChildProcessAfter(lifetime, [&] { launch(); }, [&] { live(life); }));

        expectOnlyIntactFilesRecorded();
        for (const auto& arrival : server.arrivals("assets/" + life + "/*"))
            EXPECT_FALSE(intact.contains(std::filesystem::path(arrival.path).filename())) << arrival.path;
        // At least one life has to end with files lacking, or no kill would have interrupted
        // anything.
        cutShort += findIntact().size() < wanted.size();
    }
    EXPECT_GT(cutShort, 0);
    EXPECT_TRUE(runInChildProcess([&] {
        launch();
        live(uuid);
    }));
}
