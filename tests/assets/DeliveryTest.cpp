/*
 * Follows asset files from a published list to a readable path, against a host whose answers can
 * be scripted. A test packs what the application brings, launches, applies a list with publish()
 * and update(), asks for names, and compares what the token resolves with what the host was asked
 * for. A token covers just the files of its request, while a null token sees the packaged version.
 * fetched() empties its record as it reports, so a bare call discards the transfers of the setup.
 */
#include "tests/assets/AssetWorld.h"

#include "engine/dispatch/Queue.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "game/assets/TokenInstance.h"
#include "game/userdata/storage/LocalStorage.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/LogCapture.h"

#include <atomic>

using namespace korvan;
using namespace support;
using namespace std::chrono_literals;
using autoasset::AutoAsset;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

using DeliveryTest = AssetWorld;

TEST(TextureEnvironment, FollowsTheCompressedTexturesThatTheDriverNames)
{
    // PVRTC wins when a driver names ATC too, and ETC1 alone leaves the default. Names count only
    // as whole words: in the last row both known names are parts of longer ones, so the answer
    // stays "def".
    const std::pair<const char*, const char*> CASES[] = {
        { "", "def" },
        { "GL_OES_depth24 GL_OES_compressed_ETC1_RGB8_texture", "def" },
        { "GL_OES_depth24 GL_IMG_texture_compression_pvrtc GL_OES_rgb8_rgba8", "pvr" },
        { "GL_AMD_compressed_ATC_texture GL_OES_depth24", "ktx" },
        { "GL_OES_depth24 GL_ATI_texture_compression_atitc", "ktx" },
        { "GL_AMD_compressed_ATC_texture GL_IMG_texture_compression_pvrtc", "pvr" },
        { "GL_IMG_texture_compression_pvrtc2 MY_GL_AMD_compressed_ATC_texture", "def" },
    };
    for (const auto& [extensions, environment] : CASES)
        EXPECT_EQ(AssetDelivery::chooseTextureEnvironment(extensions), environment) << extensions;
}

TEST_F(DeliveryTest, ResolvesPackagedFilesAndFailsRequestsBeforeAListHasArrived)
{
    pack({ { "logo", "packaged" } });
    launch();
    EXPECT_EQ(assets().getAssetPath(nullptr, "logo"), "preload/files/logo");
    EXPECT_TRUE(assets().requestAssets({}, Priority::PRIORITY_SCREEN));

    std::vector<bool> answers;
    const auto onDone = [&](bool success, auto) { answers.push_back(success); };
    // Without a list a request fails even for a name that the package holds. The callback runs
    // inside the call, since the answer is checked without any pumping.
    EXPECT_FALSE(assets().requestAssets({ "logo" }, Priority::PRIORITY_SCREEN, nullptr, {}, onDone));
    EXPECT_THAT(answers, ElementsAre(false));
}

TEST_F(DeliveryTest, DownloadsWhatThePackageLacksAndGrantsOnlyWhatWasAskedFor)
{
    pack({ { "same", "1" }, { "changed", "old" }, { "unasked", "1" } });
    launch();
    ASSERT_TRUE(
        update(publish({ { "same", "1" }, { "changed", "new!" }, { "ui/added", "more" }, { "unasked", "1" } })));
    std::vector<std::string> announced;
    // Reading the path inside the callback demands that the file is already in place when it is
    // announced.
    assets().setFileDownloadedCallback(
        [&](auto&, const std::string& path) { announced.push_back(*engine::files::read(path)); });

    LogCapture log;
    std::vector<float> progress;
    const auto token = obtain({ "same", "changed", "ui/added", "typo" }, [&](float done) { progress.push_back(done); });
    EXPECT_THAT(fetched(), UnorderedElementsAre("changed", "added"));
    EXPECT_THAT(announced, UnorderedElementsAre("new!", "more"));
    // Two of the four names need a transfer, which gives 1/2 and 2/2, and a last report repeats
    // 1.0. The unlisted name is logged but doesn't fail the request.
    EXPECT_THAT(progress, ElementsAre(0.5f, 1.0f, 1.0f));
    EXPECT_EQ(assets().getAssetPath(token, "same"), "preload/files/same");
    EXPECT_EQ(read(token, "changed"), "new!");
    EXPECT_EQ(read(nullptr, "changed"), "old");
    // The package holds this file unchanged, yet the token has no path for it because the request
    // didn't name it.
    EXPECT_EQ(assets().getAssetPath(token, "unasked"), "");
    EXPECT_THAT(log.lines(), ElementsAre("Asset file typo cannot be found in asset master", "## NOT FOUND ## unasked"));
    EXPECT_TRUE(assets().requestAssets({ "changed", "ui/added" }, Priority::PRIORITY_SCREEN));
}

TEST_F(DeliveryTest, ReportsAShortageButNotForFilesThatLieInStorageUnrecorded)
{
    launch();
    ASSERT_TRUE(update(publish({ { "a", std::string(100, 'a') } })));
    assets().setSystemFreeSizeCallback([] { return 90; });
    int64_t shortage = 0;
    // 100 bytes are needed and 90 are free, so 10 are short. The caller learns this from the empty
    // token and the number, and the completion callback must stay silent.
    EXPECT_FALSE(assets().requestAssets({ "a" }, Priority::PRIORITY_SCREEN, &shortage, {}, [](bool, auto) { FAIL(); }));
    EXPECT_EQ(shortage, 10);

    // The contents match the list although no download put them there. Nothing has to be
    // transferred, so even a negative free size causes no shortage.
    engine::files::write(AssetFileUtils::getAutoAssetFilePath() + "a", std::string(100, 'a'));
    assets().setSystemFreeSizeCallback([] { return -10; }); // less is free than downloads must leave
    EXPECT_TRUE(obtain({ "a" }));
    EXPECT_THAT(fetched(), IsEmpty());
}

TEST_F(DeliveryTest, AScreenTakesOverWhatLiesWholeInStorageWithoutAWait)
{
    launch();
    ASSERT_TRUE(update(publish({ { "whole", "new" }, { "half", "new" }, { "older", "new" } })));
    // One file matches, one is a byte short, and "older" has the right three bytes of length but
    // other contents, so comparing sizes alone would let it pass.
    for (auto [name, bytes] : { std::pair("whole", "new"), std::pair("half", "ne"), std::pair("older", "old") })
        engine::files::write(AssetFileUtils::getAutoAssetFilePath() + name, bytes);
    std::vector<std::string> announced;
    assets().setFileDownloadedCallback([&](const std::string& name, auto&) { announced.push_back(name); });

    bool isPreloaded = false;
    // The preload isn't waited for, so the screen asks for a file that another job wants too. It
    // must get its token from the call, and the preload must still get its own answer.
    assets().requestAssets(
        { "whole" }, Priority::PRIORITY_PRELOAD, nullptr, {}, [&](bool success, auto) { isPreloaded = success; });
    EXPECT_TRUE(assets().requestAssets({ "whole" }, Priority::PRIORITY_SCREEN));
    EXPECT_TRUE(pumpUntil([&] { return isPreloaded; }));
    EXPECT_THAT(announced, ElementsAre("whole")) << "or the screen's pictures would leave their cache";

    const auto token = obtain({ "whole", "half", "older" });
    EXPECT_THAT(fetched(), UnorderedElementsAre("half", "older"));
    EXPECT_EQ(read(token, "half") + read(token, "older"), "newnew");
}

TEST_F(DeliveryTest, LeavesRoomForWhatTheGameWritesItself)
{
    launch();
    ASSERT_TRUE(update(publish({ { "a", std::string(100, 'a') } })));
    int64_t shortage = 0;
    // The room kept for the game's own files is taken off first: OWN_ROOM + 90 leaves 90 for
    // downloads, so 100 bytes are 10 short.
    device->host.answer("KorvanActivity.getAvailableSize", LocalStorage::OWN_ROOM + 90);
    EXPECT_FALSE(assets().requestAssets({ "a" }, Priority::PRIORITY_SCREEN, &shortage));
    EXPECT_EQ(shortage, 10);
}

TEST_F(DeliveryTest, RetriesABadLineAndRecoversWhenTheServerIsBack)
{
    launch();
    ASSERT_TRUE(update(publish({ { "a", "first file" }, { "b", "second file" } })));
    // Each fault applies to one request, so the first two attempts fail and the third, the last
    // that a file gets, succeeds.
    server.script("assets/*", fault::cut(), 1);
    server.script("assets/*", fault::wrongBytes(), 1);
    EXPECT_EQ(read(obtain({ "a" }), "a"), "first file");

    server.goAway();
    // A request that fails must leave the file neither available nor barred from the later
    // request.
    EXPECT_FALSE(obtain({ "b" }));
    EXPECT_FALSE(assets().getFileAvailable("b"));
    server.comeBack();
    EXPECT_EQ(read(obtain({ "b" }), "b"), "second file");
}

TEST_F(DeliveryTest, RunsSixTransfersAtOnceUrgentFirstAndASharedFileOnce)
{
    Files files = { { "urgent", "!" } };
    AssetNames background;
    for (int number = 0; number < 20; ++number)
        files[*background.insert(std::to_string(number)).first] = "later";
    launch();
    ASSERT_TRUE(update(publish(files)));

    // The host answers as many requests as the test has let through.
    static std::atomic<int> arrived = 0;
    // Request n is held until letThrough reaches n. The handler sleeps outside the test's thread,
    // and static counters stay valid however long it runs.
    static std::atomic<int> letThrough = 0;
    static std::atomic<int> placeOfUrgent = 0;
    server.script("assets/*", [](const server::Request& request, const auto& usual) {
        const int place = ++arrived;
        if (request.path.ends_with("urgent"))
            placeOfUrgent = place;
        while (place > letThrough)
            std::this_thread::sleep_for(1ms);
        return usual();
    });
    assets().requestAssets(background, Priority::PRIORITY_PRELOAD);
    assets().requestAssets({ "urgent" }, Priority::PRIORITY_SCREEN);
    EXPECT_TRUE(pumpUntil([] { return arrived >= 6; }));
    // Gives a seventh request time to show itself if the limit didn't hold.
    std::this_thread::sleep_for(100ms);
    EXPECT_EQ(arrived, 6);
    // One answer frees one slot. Fourteen background files were queued before the urgent one, yet
    // it must arrive seventh.
    letThrough = 1;
    EXPECT_TRUE(pumpUntil([] { return arrived >= 7; }));
    EXPECT_EQ(placeOfUrgent, 7);

    letThrough = 100;
    background.insert("urgent");
    // Joins the transfers that are queued or running: 20 background files and the urgent one make
    // 21 requests, though every name has been asked for twice.
    EXPECT_TRUE(obtain(background));
    EXPECT_EQ(arrived, 21);
}

TEST_F(DeliveryTest, FinishesAResetWhilePausedAndMakesOldTokensStale)
{
    launch();
    ASSERT_TRUE(update(publish({ { "a", "1" }, { "b", "2" } })));
    const auto oldToken = obtain({ "a" });

    std::vector<std::string> heard;
    AssetFileUtils::pauseAssetDownload();
    // A preload doesn't start while paused, so this job is still open when the reset begins. The
    // reset has to fail it before reporting its own end.
    assets().requestAssets({ "b" }, Priority::PRIORITY_PRELOAD, nullptr, {},
        [&](bool success, auto) { heard.push_back(success ? "granted" : "failed"); });
    assets().reset([&] { heard.push_back("reset"); });
    ASSERT_TRUE(pumpUntil([&] { return heard.size() == 2; }));
    EXPECT_THAT(heard, ElementsAre("failed", "reset"));
    EXPECT_FALSE(assets().getMasterLoaded(AutoAsset::MASTER_CURRENT));

    // The reset drops the lists from memory but leaves the files on the device, so "a" isn't
    // fetched twice. The token from before the reset resolves nothing, even with the same list
    // loaded again.
    ASSERT_TRUE(AssetDelivery::loadDownloadedLists());
    EXPECT_EQ(assets().getAssetPath(oldToken, "a"), "");
    EXPECT_EQ(read(obtain({ "a", "b" }), "b"), "2");
    EXPECT_THAT(fetched(), ElementsAre("a", "b"));
}

TEST_F(DeliveryTest, ATokenOutlivesAnUpdateOnceItsFilesAreThereInTheNewVersion)
{
    const auto links = [](content::AssetList& list) { list.related["sheet"] = { "picture" }; };
    launch();
    ASSERT_TRUE(update(publish({ { "same", "1" }, { "sheet", "old" }, { "dropped", "3" } })));
    const auto token = obtain({ "same", "sheet", "dropped" });
    fetched();

    bool isReset = false;
    assets().reset([&] { isReset = true; });
    ASSERT_TRUE(pumpUntil([&] { return isReset; }));
    ASSERT_TRUE(update(publish({ { "same", "1" }, { "sheet", "new" }, { "picture", "4" } }, links)));
    // The order matters: files in use are first completed under the new list, and then
    // renewTokens() lets the living tokens resolve against it. The token also gains "picture",
    // which the sheet now needs.
    ASSERT_TRUE(obtain(assets().getFilesInUse()));
    assets().renewTokens();

    EXPECT_THAT(fetched(), UnorderedElementsAre("sheet", "picture"));
    EXPECT_EQ(read(token, "same") + read(token, "sheet") + read(token, "picture"), "1new4");
    EXPECT_EQ(assets().getAssetPath(token, "dropped"), "");
}

TEST_F(DeliveryTest, AnUpdateKeepsWhatIsStillGoodAndFetchesOnlyTheRest)
{
    const auto links = [](content::AssetList& list) {
        // The lock ties the font to its pages: all come from the package or all from storage.
        // "sky" has no file of its own and stands for one of two variants.
        list.files["font"].localLock = true;
        list.related = { { "font", { "page1", "page2" } }, { "layout", { "sky" } } };
        list.variants["sky"] = { { "ktx", "sky.ktx" }, { "pvr", "sky.pvr" } };
    };
    Files files = { { "font", "f" }, { "page1", "1" }, { "page2", "2" } };
    pack(files);
    files.insert({ { "kept", "k" }, { "changed", "c" }, { "removed", "r" }, { "layout", "l" }, { "sky.ktx", "K" },
        { "sky.pvr", "P" } });
    launch();
    ASSERT_TRUE(update(publish(files, links)));
    // This device takes the pvr variant, so sky.ktx isn't fetched. The font and its pages match
    // the package and need no transfer.
    EXPECT_EQ(read(obtain({ "font", "kept", "changed", "removed", "layout" }), "sky"), "P");
    EXPECT_THAT(fetched(), UnorderedElementsAre("kept", "changed", "removed", "layout", "sky.pvr"));
    EXPECT_TRUE(assets().getFileAvailable("sky"));
    EXPECT_THAT(
        AssetFileUtils::expandAssetFiles({ "layout", "unlisted" }), ElementsAre("layout", "sky.pvr", "unlisted"));

    files.erase("removed");
    for (const char* name : { "changed", "page2", "sky.pvr", "sky.ktx" })
        files[name] += " again";
    ASSERT_TRUE(update(publish(files, links)));
    // The update itself deletes files whose contents changed or that left the list, before
    // anything new is requested.
    EXPECT_THAT(*engine::files::list(AssetFileUtils::getAutoAssetFilePath()), ElementsAre("kept", "layout"));

    const auto token = obtain({ "font", "kept", "changed", "layout" });
    // Of the font's files only page2 changed, but the lock allows no mix. The font and page1 are
    // downloaded too, though the package holds the same bytes, and page1 then resolves to storage.
    EXPECT_THAT(fetched(), UnorderedElementsAre("changed", "sky.pvr", "font", "page1", "page2"));
    EXPECT_EQ(read(token, "sky"), "P again");
    EXPECT_EQ(assets().getAssetPath(token, "page1"), AssetFileUtils::getAutoAssetFilePath() + "page1");
}

TEST_F(DeliveryTest, ANewApplicationDeletesWhatItBringsOrNoLongerKnows)
{
    const auto lock = [](content::AssetList& list) {
        list.files["font"].localLock = true;
        list.related = { { "font", { "page1", "page2" } } };
    };
    Files files = { { "font", "f" }, { "page1", "1" }, { "page2", "2" }, { "kept", "k" }, { "brought", "b" } };
    for (int number = 0; number < 500; ++number)
        files["old/" + std::to_string(number)] = "o";
    const std::string oldList = publish(files, lock);
    // The old version runs in a child process, so that only what lies on the device reaches the
    // later starts, and no state in memory.
    ASSERT_TRUE(runInChildProcess([&] {
        launch();
        ASSERT_TRUE(update(oldList));
        AssetNames names;
        for (const auto& [name, bytes] : files)
            names.insert(name);
        ASSERT_TRUE(obtain(names));
    }));

    std::erase_if(files, [](const auto& file) { return file.first.starts_with("old/"); });
    const std::string newList = publish(files, lock);
    pack({ { "page1", "1" }, { "brought", "b" } });
    deviceFolder.write("assets/asset_master_new.bin", newList);
    engine::files::remove(deviceFolder.path("assets/asset_master.bin")); // as a new application does at first
    // Killing the start after different times interrupts the cleaning at different points, and the
    // 500 old files give it work. The next start must be able to finish what a killed one leaves.
    for (int microseconds : { 100, 1000, 3000 }) {
        const std::chrono::microseconds lifetime(microseconds);
        ASSERT_TRUE(killChildProcessAfter(lifetime, [&] { launch(); }, AssetDelivery::loadDownloadedLists));
    }

    launch();
    ASSERT_TRUE(AssetDelivery::loadDownloadedLists());
    const std::string storage = AssetFileUtils::getAutoAssetFilePath();
    // "brought" is gone because the package has it now. page1 stays although it is packaged too,
    // since the font and page2 exist only in storage and the lock needs all three together. The
    // old files' empty folder remains.
    EXPECT_THAT(*engine::files::list(storage), ElementsAre("font", "kept", "old", "page1", "page2"));
    EXPECT_THAT(*engine::files::list(storage + "old"), IsEmpty());
    fetched();
    const auto token = assets().requestAssets({ "font", "kept", "brought" }, Priority::PRIORITY_SCREEN);
    EXPECT_EQ(read(token, "font") + read(token, "kept") + read(token, "brought"), "fkb");
    EXPECT_THAT(fetched(), IsEmpty());
}

TEST_F(DeliveryTest, AFileThatArrivesAfterAnUpgradeIsNotTakenForTheNewVersion)
{
    launch();
    ASSERT_TRUE(update(publish({ { "a", "old" } })));
    // Nothing waits for this transfer, so it may still run when the second list is applied. "old"
    // and "new" are equally long, so late bytes can't be told apart by size.
    assets().requestAssets({ "a" }, Priority::PRIORITY_PRELOAD);
    ASSERT_TRUE(update(publish({ { "a", "new" } })));
    EXPECT_EQ(read(obtain({ "a" }), "a"), "new");
}

TEST_F(DeliveryTest, DeletesADamagedListSoThatTheNextStartFetchesItAgain)
{
    launch();
    const std::string list = publish({ { "a", "1" } });
    // A cut list can't be read. If it stayed on the device, a later start would come upon it
    // again.
    EXPECT_FALSE(update(list.substr(0, 100)));
    EXPECT_FALSE(engine::files::exists(AssetFileUtils::getNewDefinitionPath()));

    engine::files::write(AssetFileUtils::getCurrentDefinitionPath(), list.substr(0, 100));
    EXPECT_FALSE(AssetDelivery::loadDownloadedLists());
    EXPECT_FALSE(engine::files::exists(AssetFileUtils::getCurrentDefinitionPath()));
}

TEST_F(DeliveryTest, WhatThePhoneHasCleanedAwayIsFetchedAgainForWhoWaits)
{
    launch();
    ASSERT_TRUE(update(publish({ { "lost", "1" }, { "kept", "2" } })));
    const auto inUse = obtain({ "lost", "kept" });
    fetched();
    // The file vanishes while a token covers it and nobody tells the delivery. The next request
    // has to notice, and fetch this one file alone.
    engine::files::remove(assets().getAssetPath(inUse, "lost"));
    EXPECT_EQ(read(obtain({ "lost", "kept" }), "lost"), "1");
    EXPECT_THAT(fetched(), ElementsAre("lost"));
}

TEST_F(DeliveryTest, AFileThatIsDamagedOnTheHostIsFetchedOnceAndThenOnlyForWhoWaits)
{
    launch();
    ASSERT_TRUE(update(publish({ { "a", "whole" } })));
    server.script("assets/*", fault::wrongBytes(), 1);
    int failures = 0;
    const auto countFailure = [&](bool succeeded, auto) { failures += !succeeded; };
    // Both preloads fail, but just the first reaches the host: a preload neither retries a damaged
    // file nor asks for it again later. A request that someone waits for does, and by then the
    // host's answer is good.
    for (int start = 1; start <= 2; ++start) {
        assets().requestAssets({ "a" }, Priority::PRIORITY_PRELOAD, nullptr, {}, countFailure);
        EXPECT_TRUE(pumpUntil([&] { return failures == start; }));
    }
    EXPECT_THAT(fetched(), ElementsAre("a"));
    EXPECT_EQ(read(obtain({ "a" }), "a"), "whole");
}

TEST_F(DeliveryTest, AFileThatProvesLostOrDamagedIsFetchedAgainWithWhatItNeeds)
{
    launch();
    const auto links = [](content::AssetList& list) { list.related = { { "sheet", { "lost", "intact" } } }; };
    ASSERT_TRUE(update(publish({ { "sheet", "whole" }, { "lost", "1" }, { "intact", "2" } }, links)));
    const auto inUse = obtain({ "sheet" });
    fetched();
    engine::files::write(assets().getAssetPath(inUse, "sheet"), "wh");
    engine::files::remove(assets().getAssetPath(inUse, "lost"));

    EXPECT_FALSE(engine::SpriteFrameCache::getInstance().addSheet(assets().getAssetPath(inUse, "sheet")));
    // Lets work that the failed load has put on the main queue run before the files are asked for
    // again.
    engine::mainQueue().drain();
    EXPECT_EQ(read(inUse, "intact"), "2");
    EXPECT_EQ(read(obtain({ "sheet" }), "sheet"), "whole");
    // The request names the sheet alone, but its related files are checked with it, so "lost"
    // returns and "intact" is left as it is.
    EXPECT_THAT(fetched(), UnorderedElementsAre("sheet", "lost"));
}
