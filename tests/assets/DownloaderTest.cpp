/*
 * Runs the downloader against a local server and checks that success means the whole, right file
 * at its path. ask() passes the checksum of the wanted contents and collects the answers in order,
 * and fetch() pumps until one has come. The last test uses the underlying request alone, which has
 * its result as soon as send() returns.
 */
#include "game/assets/download/AutoAssetFileDownloader.h"
#include "game/assets/download/FileDownloadHttpRequest.h"
#include "game/assets/list/CRC32.h"

#include "engine/files/Files.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Pump.h"
#include "tests/support/TempFolder.h"

#include <gmock/gmock.h>

using namespace korvan;
using namespace support;
using testing::ElementsAre;

namespace {

class DownloaderTest : public testing::Test {
protected:
    DownloaderTest()
    {
        host.write("assets/big", big);
        server.serveFolder(host.path());
        downloader.start();
    }

    void ask(const std::string& name, const std::string& path, const std::string& wanted)
    {
        // The checksum comes from what the test wants, not from what the host holds, so a mismatch
        // can be provoked.
        const uint32_t crc32 = autoasset::CRC32::crc32(wanted.data(), wanted.size());
        downloader.download(server.contentUrl("assets/" + name), path, crc32, [this](bool success) {
            EXPECT_TRUE(engine::isEngineThread());
            results.push_back(success);
        });
    }

    // False means either that the download failed or that no answer came while pumping.
    bool fetch(const std::string& name, const std::string& path, const std::string& wanted)
    {
        results.clear();
        ask(name, path, wanted);
        return pumpUntil([&] { return !results.empty(); }) && results.front();
    }

    const std::string big = std::string(300'000, 'x');
    TempFolder host;
    TempFolder device;
    LocalServer server;
    std::vector<bool> results;
    // Declared last and so destroyed first, while the results that its callbacks write to still
    // exist.
    AutoAssetFileDownloader downloader;
};

}

TEST_F(DownloaderTest, ReportsEveryWayAFileCanFailToArrive)
{
    // These folders don't exist yet, so the downloader has to create them.
    const std::string path = device.path("new/folder/big");
    for (const auto& misbehaviour :
        { fault::notFound(), fault::wrongBytes(), fault::cut(), fault::answer("gone", 404) }) {
        server.script("assets/big", misbehaviour, 1);
        EXPECT_FALSE(fetch("big", path, big));
    }
    // A plain file stands where the folder would have to be, so the path can't be created.
    EXPECT_FALSE(fetch("big", device.write("plain file", "") + "/big", big));
    server.goAway();
    EXPECT_FALSE(fetch("big", path, big));

    server.comeBack();
    EXPECT_TRUE(fetch("big", path, big));
    EXPECT_EQ(engine::files::read(path), big);
}

TEST_F(DownloaderTest, LetsASecondJobForOnePathFindTheFileDone)
{
    ask("big", device.path("big"), big);
    ask("big", device.path("big"), big);
    ASSERT_TRUE(pumpUntil([&] { return results.size() == 2; }));
    EXPECT_THAT(results, ElementsAre(true, true));
    // The second job finds a file with the right checksum at its path and sends no request.
    EXPECT_EQ(server.arrivals().size(), 1u);
}

TEST_F(DownloaderTest, DoesNotTakeAMissingFileForAnEmptyOne)
{
    host.write("assets/empty", "");
    // Checked as if it had no bytes, a missing file would match this checksum and nothing would be
    // created.
    EXPECT_TRUE(fetch("empty", device.path("empty"), ""));
    EXPECT_TRUE(engine::files::exists(device.path("empty")));
}

TEST_F(DownloaderTest, AFileRequestSucceedsOnlyWithTheWholeBodyInItsFile)
{
    const auto succeeds = [&](const std::string& path) {
        FileDownloadHttpRequest request(server.contentUrl("assets/big"), path);
        request.send();
        return request.isSuccess();
    };
    // The request doesn't create folders itself, unlike the downloader.
    EXPECT_FALSE(succeeds(device.path("no folder/big")));
    server.script("assets/big", fault::cut(), 1);
    EXPECT_FALSE(succeeds(device.path("big")));
    EXPECT_TRUE(succeeds(device.path("big")));
    EXPECT_EQ(engine::files::read(device.path("big")), big);
}
