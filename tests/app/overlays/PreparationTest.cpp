/*
 * Fetches the files of a screen from a local content host and checks what the player sees and can
 * do meanwhile. The fixture sets up the game with its list of files; a test then asks for four
 * pictures, and the screen opens with the token it is granted. In between, tests hold files back,
 * spoil them, stop the server, fill the device or change the scene. Most failures end in a dialog
 * with a retry. A good end also means that touches, power saving and the download layer are back
 * to normal.
 */
#include "desktop/Folders.h"
#include "engine/files/Files.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/input/Input.h"
#include "game/app/SceneBase.h"
#include "game/app/links/DavoziConnectDialog.h"
#include "game/app/loading/AssetDownloadLayer.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/app/web/YouTubeViewLayer.h"
#include "game/assets/AssetDelivery.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Lock.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Screen.h"

#include <gmock/gmock.h>

#include <semaphore>

namespace {

using namespace korvan;
using namespace support;
using autoasset::AutoAsset;

// Tests that spoil or hold back a file mostly pick tip_04, so the other three arrive as usual.
const AssetNames GALLERY = { "ui/tips/tip_01.png", "ui/tips/tip_02.png", "ui/tips/tip_03.png", "ui/tips/tip_04.png" };
constexpr char DOWNLOAD_FAILED[] = "The download didn't finish";

// A freshly installed game with the real package, and a sample screen whose pictures lie on the content host.
class Preparation : public testing::Test {
protected:
    // The order matters. The package must be set before delivery starts, and the list must lie at
    // its path before it is adopted, and be adopted before it is loaded. The master data version
    // is taken from the server, so that the two agree.
    Preparation()
    {
        const auto content = desktop::builtContentFolder();
        server.serveFolder(content / "host");
        engine::files::setPackageFolder(content / "package");
        EXPECT_TRUE(AssetDelivery::start("def"));
        EXPECT_TRUE(AssetFileUtils::copyFile(content / "asset_master.bin", AssetFileUtils::getNewDefinitionPath()));
        EXPECT_TRUE(AssetDelivery::adoptNewList() && AssetDelivery::loadDownloadedLists());
        AppDataVersion::setMasterDataVersion(server.game.getMasterVersion());
    }

    // If all files are already there, showGallery runs before this returns; otherwise it runs once
    // the last one has arrived.
    void openGallery(bool withLoadingLayer = true)
    {
        AssetFileUtils::prepareAssets(
            GALLERY, [this](const AssetToken& token) { showGallery(token); }, false, withLoadingLayer);
    }

    void showGallery(const AssetToken& token)
    {
        ++timesOpened;
        float x = 0;
        for (const std::string& name : GALLERY) {
            auto picture = screen.add(AssetFileUtils::getSprite(token, name));
            EXPECT_TRUE(picture->getTexture()) << name;
            // Puts the four centres at x = 148, 428, 708 and 988.
            picture->setPosition({ x + 148, 320 });
            x += 280;
        }
    }

    // Only a dialog on top counts. One that lies under a loading layer can't be answered, so the
    // wait goes on and fails in the end.
    void awaitDialog(std::string_view text)
    {
        ASSERT_TRUE(screen.waitUntil([&] {
            const auto* top = dynamic_cast<CommonDialog*>(SceneBase::getRunning()->getTopBackableLayer());
            return top && screen.shows(text);
        }));
        screen.wait(0.5f);
    }

    // The pause lets the old dialog go. Without it, a following awaitDialog could take the old one
    // for a new failure.
    void retry()
    {
        ASSERT_TRUE(screen.tapText("Retry"));
        screen.wait(0.5f);
    }

    // Meant for the first opening in a test. After it comes a further half second, so a second
    // opening would raise the count above 1. Touches, power saving and the layer are checked too,
    // as each of them is changed for the wait.
    void expectGalleryOpens()
    {
        ASSERT_TRUE(screen.waitUntil([&] { return timesOpened > 0; }));
        screen.wait(0.5f);
        EXPECT_EQ(timesOpened, 1);
        EXPECT_FALSE(SceneBase::getRunning()->isShowingDialog());
        EXPECT_FALSE(screen.findFront<AssetDownloadLayer>());
        EXPECT_TRUE(engine::Input::getInstance().isEnabled());
        EXPECT_THAT(powerSaving(), testing::Not(testing::HasSubstr("OFF")));
    }

    // The file arrives once the gate has been released.
    std::shared_ptr<std::binary_semaphore> holdBack(const std::string& name)
    {
        // The test and the server's script share the gate, so it lives as long as either needs it.
        // It starts at 0, which means closed.
        auto gate = std::make_shared<std::binary_semaphore>(0);
        server.script(pathOnHost(name), [gate](const auto&, const auto& usual) {
            // The limit of 20 seconds keeps the server from hanging when a test fails before it
            // releases the gate. The file is then sent all the same, so the result is ignored.
            std::ignore = gate->try_acquire_for(std::chrono::seconds(20));
            return usual();
        });
        return gate;
    }

    // What the host was last told.
    std::string powerSaving()
    {
        // Empty if the host was never told anything, which passes for "not OFF".
        const auto calls = screen.device.host.transcript("KorvanActivity.powerSavingMode");
        return calls.empty() ? "" : calls.back();
    }

    // The folder is named after the current list, so this needs the list to be loaded, as it is
    // after the constructor.
    std::string pathOnHost(const std::string& name) const
    {
        return "assets/" + AutoAsset::getInstance()->getMasterUUID(AutoAsset::MASTER_CURRENT) + "/" + name;
    }

    // Declared before the screen, so the server is built first and still there while the screen is
    // torn down.
    LocalServer server;
    Screen screen;
    int timesOpened = 0;
};

TEST_F(Preparation, ASlowDownloadShowsProgressThenTipsAndTheSecondTimeNothing)
{
    // With one of four files held back, progress gets past 60 but can't finish.
    const auto gate = holdBack("ui/tips/tip_04.png");
    openGallery();
    // The reference keeps the layer after it has left the scene, so its final progress of 100 can
    // still be read.
    engine::Ref<AssetDownloadLayer> layer = screen.findFront<AssetDownloadLayer>();
    ASSERT_TRUE(layer);
    EXPECT_FALSE(engine::Input::getInstance().isEnabled());
    EXPECT_THAT(powerSaving(), testing::HasSubstr("OFF"));

    ASSERT_TRUE(screen.waitUntil([&] { return layer->getProgress() > 60; }));
    screen.step(2);
    screen.savePicture("download-slow");
    // Long enough for the tips whether they are due after three seconds or after five, as they are
    // from 70 percent on.
    screen.wait(5.5f);
    screen.savePicture("download-slow-with-tip");
    EXPECT_EQ(timesOpened, 0);

    gate->release();
    expectGalleryOpens();
    EXPECT_EQ(layer->getProgress(), 100);
    screen.savePicture("download-done");

    // Everything is on the device now, so the gallery opens within the call and no layer appears.
    openGallery();
    EXPECT_EQ(timesOpened, 2);
    EXPECT_FALSE(screen.findFront<AssetDownloadLayer>());
}

// The keys also serve as names of tests and pictures, so they need to be plain letters or digits.
const std::map<std::string, server::Fault> FAULTS = {
    { "missing", fault::notFound() },
    { "wrong", fault::wrongBytes() },
    { "cut", fault::cut() },
};

class SpoiledFile : public Preparation, public testing::WithParamInterface<const char*> {};

TEST_P(SpoiledFile, AsksAgainUntilTheFileIsGood)
{
    screen.allowInLog("tip_04");
    server.script(pathOnHost("ui/tips/tip_04.png"), FAULTS.at(GetParam()));
    openGallery();
    awaitDialog(DOWNLOAD_FAILED);
    screen.savePicture(std::string("download-") + GetParam());

    // The back key must not close the dialog, or the retry that follows would find no button.
    screen.back();
    screen.wait(0.5f);
    retry();
    awaitDialog(DOWNLOAD_FAILED);
    EXPECT_EQ(timesOpened, 0);

    // The fault lasts until the server is told to behave, which is why the first retry failed
    // again.
    server.behave();
    retry();
    expectGalleryOpens();
    // One arrival after three attempts: the retries ask only for the bad file and keep the good
    // ones.
    EXPECT_EQ(server.arrivals(pathOnHost("ui/tips/tip_01.png")).size(), 1u);
}

INSTANTIATE_TEST_SUITE_P(Download, SpoiledFile, testing::Values("missing", "wrong", "cut"),
    [](const auto& fault) { return std::string(fault.param); });

TEST_F(Preparation, GoesOnWhenTheServerIsBack)
{
    // Matches all four pictures, since none can be fetched while the server is away.
    screen.allowInLog("tip_0");
    server.goAway();
    openGallery();
    awaitDialog(DOWNLOAD_FAILED);
    screen.savePicture("download-server-gone");

    server.comeBack();
    retry();
    expectGalleryOpens();
    screen.savePicture("download-server-back");
}

TEST_F(Preparation, TellsHowMuchRoomIsLacking)
{
    int64_t needed = 0;
    // With no free room the request can't start fetching and only tells how many bytes the gallery
    // needs.
    AutoAsset::getInstance()->setSystemFreeSizeCallback([] { return 0; });
    AutoAsset::getInstance()->requestAssets(GALLERY, autoasset::Dispatcher::PRIORITY_SCREEN, &needed);
    int64_t lacking = 3 << 20;
    // Reads lacking anew at each call, so changing the variable below changes the room on the
    // device. 3 << 20 bytes are 3.00 MB.
    AutoAsset::getInstance()->setSystemFreeSizeCallback([&] { return needed - lacking; });

    openGallery();
    awaitDialog("free 3.00 MB");
    screen.savePicture("download-no-room");
    // 1000 bytes are about 0.001 MB. The text rounds up to 0.01, so it never asks for 0.00 MB.
    lacking = 1000;
    retry();
    awaitDialog("free 0.01 MB");
    // Room for exactly the needed bytes is enough.
    lacking = 0;
    retry();
    expectGalleryOpens();
}

TEST_F(Preparation, ARetryThatFindsEverythingThereRestoresPowerSaving)
{
    screen.allowInLog("tip_04");
    server.script(pathOnHost("ui/tips/tip_04.png"), fault::notFound());
    openGallery();
    awaitDialog(DOWNLOAD_FAILED);

    server.behave();
    bool isFetched = false;
    // Another request without a layer fetches the missing file while the dialog waits. The retry
    // then has nothing to download but must still undo what the first attempt changed.
    AssetFileUtils::prepareAssets(GALLERY, [&](const AssetToken&) { isFetched = true; }, true, false);
    ASSERT_TRUE(screen.waitUntil([&] { return isFetched; }));
    retry();
    expectGalleryOpens();
}

TEST_F(Preparation, AnOpenScreenGetsMoreFilesForTheTokenThatItHas)
{
    AssetToken token;
    AssetFileUtils::prepareAssets({ "ui/tips/tip_01.png" }, [&](const AssetToken& granted) { token = granted; });
    ASSERT_TRUE(screen.waitUntil([&] { return token != nullptr; }));
    // Adds the other files to the token that is already held, so its callback brings no new one
    // and showGallery can use the old one for all four.
    AssetFileUtils::prepareMore(token, GALLERY, [&] { showGallery(token); });
    expectGalleryOpens();
}

TEST_F(Preparation, ARefusalLeavesItsDialogWithinReach)
{
    bool isReset = false;
    // After a reset there is no list, so the request is refused at once. The layer must go then,
    // or it would cover the dialog and its retry.
    AutoAsset::getInstance()->reset([&] { isReset = true; });
    ASSERT_TRUE(screen.waitUntil([&] { return isReset; }));
    openGallery();
    awaitDialog(DOWNLOAD_FAILED);
    EXPECT_FALSE(screen.findFront<AssetDownloadLayer>());

    // The retry can only succeed once the lists are loaded again.
    ASSERT_TRUE(AssetDelivery::loadDownloadedLists());
    retry();
    expectGalleryOpens();
}

TEST_F(Preparation, AScreenOpensOnlyWhileThePlayerWaitsForIt)
{
    // Each case names a file that none before it has fetched, as one already there would open at
    // once. A lost asker, another scene, closing or another opening frees the asker. A dialog, a
    // loading layer or a second download doesn't.
    const struct {
        const char* file;
        std::function<void(engine::Node& asker)> meanwhile;
        const char* outcome;
    } CASES[] = {
        { "ui/tips/tip_01.png", [](engine::Node&) {}, "opened" },
        { "ui/tips/tip_02.png", [](engine::Node& asker) { asker.removeFromParent(); }, "freed" },
        { "ui/tips/tip_03.png", [](engine::Node&) { showScreen(SceneBase::create()); }, "freed" },
        { "ui/tips/tip_04.png", [](engine::Node&) { closeEveryWay(); }, "freed" },
        { "ui/tips/tip_05.png", [](engine::Node&) { openScreen({}, [](const AssetToken&) {}); }, "freed" },
        { "ui/tips/tip_06.png", [](engine::Node&) { CommonDialog::create(nullptr, "The room is closed.")->show(); },
            "opened" },
        { "ui/tips/tip_07.png", [](engine::Node&) { LoadingLayer::create()->show(); }, "opened" },
        { "ui/tips/tip_09.png",
            [](engine::Node&) { AssetFileUtils::prepareAssets({ "ui/tips/tip_10.png" }, [](const AssetToken&) {}); },
            "opened" },
    };
    for (const auto& each : CASES) {
        screen.open(SceneBase::create());
        const auto asker = screen.add(engine::Node::create());
        std::string outcome;
        Lock lock;
        // The lock is held by the callback itself. It must come free in the end even when the
        // screen opens and that callback is never called, so openScreen has to let go of it.
        openScreen({ asker, [&, hold = lock.hold()] { outcome += "freed"; } }, { each.file },
            [&](const AssetToken&) { outcome += "opened"; });
        EXPECT_EQ(outcome, "");
        EXPECT_TRUE(lock.isHeld());
        each.meanwhile(*asker);
        ASSERT_TRUE(screen.waitUntil([&] { return !outcome.empty(); })) << each.file;
        EXPECT_EQ(outcome, each.outcome) << each.file;
        EXPECT_TRUE(screen.waitUntil([&] { return !lock.isHeld(); })) << each.file;
    }
}

TEST_F(Preparation, WhoAskedIsFreedAndThePlayerCanActWhenTheSceneHasGone)
{
    screen.allowInLog("tip_02");
    server.script(pathOnHost("ui/tips/tip_02.png"), fault::notFound());
    const struct {
        const char* file;
        std::function<void()> wait;
    } CASES[] = {
        { "ui/tips/tip_01.png", [] {} },
        { "ui/tips/tip_02.png", [this] { awaitDialog(DOWNLOAD_FAILED); } },
    };
    for (const auto& each : CASES) {
        bool isFree = false;
        // This asker has no node, only a callback, so the change of scene alone must free it. The
        // failure dialog doesn't, as the player may still retry.
        openScreen(Asker([&] { isFree = true; }), { each.file }, [](const AssetToken&) { ADD_FAILURE() << "opened"; });
        each.wait();
        EXPECT_FALSE(isFree);
        screen.open(SceneBase::create());
        // Touches and power saving must be back as soon as the scene has changed, while the asker
        // may hear of it a little later.
        EXPECT_TRUE(engine::Input::getInstance().isEnabled());
        EXPECT_THAT(powerSaving(), testing::Not(testing::HasSubstr("OFF")));
        EXPECT_TRUE(screen.waitUntil([&] { return isFree; })) << each.file;
    }
}

TEST_F(Preparation, WithoutALayerThePlayerPlaysOn)
{
    openGallery(false);
    EXPECT_FALSE(screen.findFront<AssetDownloadLayer>());
    EXPECT_TRUE(engine::Input::getInstance().isEnabled());
    expectGalleryOpens();
}

TEST_F(Preparation, TheBackKeyStaysBarredWhenAnotherPreparationEndsFirst)
{
    const auto gate = holdBack("ui/tips/tip_04.png");
    openGallery();
    // Does what another preparation would do at its end. Now the layer alone stands between the
    // back key and the end of the game.
    engine::Input::getInstance().setEnabled(true);
    screen.back();
    screen.step();
    EXPECT_FALSE(engine::Director::getInstance().hasEnded());
    EXPECT_TRUE(screen.findFront<AssetDownloadLayer>());

    gate->release();
    expectGalleryOpens();
}

TEST_F(Preparation, WhatThePlayerWaitsForComesAlsoDuringARide)
{
    // Nothing resumes the downloads afterwards, so the gallery must arrive in spite of the pause.
    AssetFileUtils::pauseAssetDownload();
    openGallery();
    expectGalleryOpens();
}

TEST_F(Preparation, HomeMusicThatArrivesLateGivesWayToMusicAskedForMeanwhile)
{
    BgmEngine* music = BgmEngine::getInstance();
    music->playDefaultBGM(false);
    ASSERT_TRUE(screen.findFront<AssetDownloadLayer>());
    // Asks for another track while the home music is still being fetched. The layer's end shows
    // that it has arrived, and three seconds later the later wish must still be playing.
    music->play(AutoAsset::getInstance()->getAssetPath(nullptr, "sound/bgm/korvan_bgm_loss.ogg"));
    ASSERT_TRUE(screen.waitUntil([&] { return !screen.findFront<AssetDownloadLayer>(); }));
    screen.wait(3);
    EXPECT_TRUE(music->isSameMusic("loss"));

    // The home music is on the device now and nothing else is asked for, so this time it plays.
    music->playDefaultBGM(false);
    screen.wait(3);
    EXPECT_TRUE(music->isSameMusic("menu_origin"));
}

// The maintenance page comes before any download. A file that the package lacks would show in the log.
TEST_F(Preparation, WhatOpensWithoutATokenIsInThePackage)
{
    WebViewLayer::create(nullptr)->show();
    YouTubeViewLayer::create(nullptr)->show();
    DavoziConnectDialog::create()->show();
    screen.add(RichLoadingLayer::create(nullptr));
    // Gives all four a frame, so that whatever they load in it can reach the log as well.
    screen.step();
    EXPECT_THAT(screen.log.lines(), testing::IsEmpty());
}

}
