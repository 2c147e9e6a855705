/*
 * Sends a running game to the background and back through the application's own callbacks, and
 * checks what the player finds on return: frames, sound, session, clock, back key and the question
 * about maintenance. The fixture gives each test a fresh game with a scripted server, and most
 * tests first bring it to the screen they need. The last two tests leave the background alone.
 * They download files again and check that the caches in memory give up the replaced copy, and the
 * first of them also checks that the other copies stay.
 */
#include "desktop/pilot/shortcuts.h"
#include "engine/audio/AudioEngine.h"
#include "engine/files/Files.h"
#include "engine/graphics/TextureCache.h"
#include "engine/particles/ParticleDefinition.h"
#include "engine/timeline/TimelineCache.h"
#include "game/app/SceneBase.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/scene/BikeScene.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/startRun.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Ears.h"
#include "tests/support/Game.h"
#include "tests/support/HeldAnswer.h"

namespace {

using namespace engine;
using namespace korvan;
using namespace support;
using autoasset::AutoAsset;

constexpr char MAINTENANCE_FILE[] = "maintenance/maintenance.json";

// Keeps the callbacks in the order they came, each with a trailing space, so a doubled or swapped
// call changes the text. Frames are counted only after scheduleUpdate.
struct WatchingScene : SceneBase {
    void willResignActive() override { story += "left "; }
    void didBecomeActive() override { story += "back "; }
    void update(float) override { ++frames; }

    std::string story;
    int frames = 0;
};

class AppDelegateTest : public testing::Test {
protected:
    // Takes one frame while away, then lets the game settle, so that a caller can count the
    // server's arrivals straight after it.
    void leaveAndReturn()
    {
        game.application.didEnterBackground();
        game.step();
        game.application.willEnterForeground();
        game.settle();
    }

    AssetToken download(const AssetNames& names)
    {
        // The callback writes into this local, so the method waits for the token before it
        // returns. If none comes in time, the expectation fails and the caller gets null.
        AssetToken granted;
        AssetFileUtils::prepareAssets(names, [&](AssetToken token) { granted = std::move(token); });
        EXPECT_TRUE(game.waitUntil([&] { return granted != nullptr; }));
        return granted;
    }

    Game game;
};

TEST_F(AppDelegateTest, InTheBackgroundFramesAndSoundStandStillAndTheSessionIsNew)
{
    ASSERT_TRUE(game.reachHome());
    game.settle();
    auto scene = game.open(create<WatchingScene>());
    scene->scheduleUpdate();
    game.wait(2);
    Time::getInstance()->setServerTime("1781100000");
    // Read before leaving, because the expected session id is the player's ID followed by this
    // time: player "42" leaving at 1781100000 would get "421781100000".
    const long leavingTime = Time::getInstance()->getCurrentTime(true);
    auto isAudible = [&] {
        // Lets a fade run out before the recording starts. Otherwise the tail of a sound that is
        // being faded would count as audible.
        AudioEngine::update(support::FADE_SECONDS);
        AudioEngine::startRecording();
        AudioEngine::update(1);
        return recording::peakOf(AudioEngine::takeRecording()) > 0;
    };

    game.application.didEnterBackground();
    // Reset only after the game has left, so that frames drawn before do not count.
    scene->frames = 0;
    game.step(5);
    EXPECT_EQ(scene->frames, 0);
    EXPECT_FALSE(isAudible());
    EXPECT_EQ(HttpHeaderUtil::getSessionId(), UserData::getInstance()->getID() + std::to_string(leavingTime));

    game.application.willEnterForeground();
    game.step(5);
    // Exactly five for five steps: the frames missed in the background are not made up for.
    EXPECT_EQ(scene->frames, 5);
    EXPECT_TRUE(isAudible());
    EXPECT_EQ(scene->story, "left back ");
}

TEST_F(AppDelegateTest, ComingBackAsksAboutMaintenanceExceptOnTheSplashAndTheTitle)
{
    // Nothing has been reached yet, so this first return happens on the splash.
    leaveAndReturn();
    EXPECT_TRUE(game.server.arrivals(MAINTENANCE_FILE).empty());

    ASSERT_TRUE(game.reachTitle());
    game.settle();
    // The title may ask about maintenance by itself, so the return is measured against this count
    // and not against zero.
    const size_t askedByTitle = game.server.arrivals(MAINTENANCE_FILE).size();
    leaveAndReturn();
    EXPECT_EQ(game.server.arrivals(MAINTENANCE_FILE).size(), askedByTitle);

    ASSERT_TRUE(game.reachHome());
    game.server.script(MAINTENANCE_FILE, fault::answer(R"({ "valid": true })"));
    leaveAndReturn();
    EXPECT_TRUE(game.waitUntil([&] { return game.findFront<WebViewLayer>() != nullptr; }));
}

// It is paid for, and the page of a maintenance leads to the title.
TEST_F(AppDelegateTest, ComingBackInAMaintenanceLeadsNobodyAwayFromARunThatIsNotSaved)
{
    game.server.startAs("veteran");
    ASSERT_TRUE(game.reachHome());
    UserSettings::setStoryReplay(true);
    game.server.script(MAINTENANCE_FILE, fault::answer(R"({ "valid": true })"));
    // Waits for the scene, leaves and returns on it, and is true if no web page has come to the
    // front. The scene has to be found first, or the return would be tried on the one before it.
    const auto staysIn = [&](const auto& findScene) {
        EXPECT_TRUE(game.waitUntil([&] { return findScene() != nullptr; }));
        leaveAndReturn();
        return !game.findFront<WebViewLayer>();
    };

    startRun({ desktop::requestQuest(game, "10101") });
    EXPECT_TRUE(staysIn(runningSceneAs<NovelPlaybackScene>));
    startRun({ desktop::requestQuest(game, "410201") }); // a ranking's
    EXPECT_TRUE(staysIn(runningSceneAs<BikeLoadingScene>));
    // The same run goes on from its loading scene to the battle, so these two checks have to stand
    // in this order.
    EXPECT_TRUE(staysIn(runningSceneAs<BikeScene>));

    // Now the page itself fails. On other scenes that ends in the dialog that asks for a restart,
    // which must not come up over the run either.
    game.server.script("maintenance/html/index.html", fault::status(500));
    leaveAndReturn();
    EXPECT_FALSE(game.shows(tableText("dialog_error_unknown_needs_restart"))) << "which would lose it too";
}

// On a line that swallows everything, a question about maintenance is given up only after half a minute.
TEST_F(AppDelegateTest, ComingBackHoldsUpNothingThatThePlayerAsksFor)
{
    ASSERT_TRUE(game.reachHome());
    game.settle();
    HeldAnswer maintenance(game.server, MAINTENANCE_FILE);
    game.application.didEnterBackground();
    game.application.willEnterForeground();
    // The request below proves something only while the question is already under way and
    // unanswered.
    ASSERT_TRUE(game.waitUntil([&] { return maintenance.isAsked(); }));

    bool isAnswered = false;
    // Serves for success and failure alike, as only the arrival of some answer matters here.
    const auto onAnswer = [&](GameServerRequest&) { isAnswered = true; };
    HttpClient::getInstance()->send(std::make_shared<GameServerRequest>("time"), onAnswer, onAnswer);
    // Shorter than the half minute above, so a request that queued behind the question would come
    // too late.
    EXPECT_TRUE(game.waitUntil([&] { return isAnswered; }, std::chrono::seconds(20)));
}

TEST_F(AppDelegateTest, AfterANightInTheBackgroundTheClockIsRightAtOnce)
{
    const long evening = Time::now();
    game.application.didEnterBackground();
    // The clock jumps to eight hours, and seven are demanded: the hour between leaves room for
    // what the clock already showed in the evening. No frame runs before the check, so the return
    // itself has to set the time right.
    game.host.setClock([] { return 8. * Time::HOUR; });
    game.application.willEnterForeground();
    EXPECT_GE(Time::now(), evening + 7 * Time::HOUR);
}

TEST_F(AppDelegateTest, LeavingGivesTheHomeItsBackKeyAgain)
{
    ASSERT_TRUE(game.reachHome());
    auto* home = runningSceneAs<HomeScene>();
    home->setAndroidBackKeyEnabled(false);
    game.application.didEnterBackground();
    // Checked before the return, since leaving alone has to switch the key on.
    EXPECT_TRUE(home->getIsAndroidBackKeyEnabled());
    game.application.willEnterForeground();
}

TEST_F(AppDelegateTest, AFileThatIsDownloadedAgainLeavesItsCacheAndTheOthersStay)
{
    using Cached = std::function<std::shared_ptr<const void>(const std::string& path)>;
    // Wraps the counted texture in a shared_ptr whose deleter holds the reference and deletes
    // nothing. That way all three caches can be compared by address.
    const Cached texture = [](const std::string& path) {
        Ref<Texture> loaded = TextureCache::getInstance().load(path);
        return std::shared_ptr<const void>(loaded.get(), [loaded](const void*) {});
    };
    const std::pair<std::string, Cached> files[] = {
        { "ui/tips/tip_01.png", texture },
        { "ui/warp/warp.qav", [](auto& path) { return QAV::TimelineCache::getInstance().load(path); } },
        { "samples/gallery.textures/gallery.json.txt",
            [](auto& path) { return LayoutLoader::getInstance()->readJson(path); } },
    };
    ASSERT_TRUE(game.reachHome());
    game.settle();
    const AssetToken token = download({ files[0].first, files[1].first, files[2].first });
    auto loadAll = [&] {
        std::map<std::string, std::shared_ptr<const void>> copies;
        for (auto& [name, cached] : files)
            copies[name] = cached(AutoAsset::getInstance()->getAssetPath(token, name));
        return copies;
    };

    for (auto& [replaced, cached] : files) {
        // These copies stay alive through the comparison, so a newly loaded object cannot turn up
        // at an old address and pass for the same one.
        auto before = loadAll();
        AutoAsset::getInstance()->forgetDownloads({ replaced });
        download({ replaced });
        for (auto& [name, copy] : loadAll()) {
            EXPECT_TRUE(copy) << name;
            // The address must differ for the replaced file and for no other: after tip_01.png is
            // replaced, the timeline and the layout still have to be the objects loaded before.
            EXPECT_EQ(copy != before[name], name == replaced) << name << " after " << replaced;
        }
    }
}

TEST_F(AppDelegateTest, ParticlesFlyAsTheirLastDownloadSays)
{
    constexpr std::string_view OLDER = "<plist><dict><key>maxParticles</key><real>1</real>"
                                       "<key>particleLifespan</key><real>9999</real></dict></plist>";
    const std::string name = Resources::getPath(Resources::Particle::DeathPartyButterflyEmitter1);
    ASSERT_TRUE(game.reachHome());
    game.settle();
    const std::string path = assetPath(download({ name }), name);
    // Overwrites the downloaded file in place, so that the first load finds a life of 9999. A
    // definition kept from that load would show 9999 again after the new download.
    ASSERT_TRUE(files::write(path, OLDER));
    const auto getLife = [&] { return ParticleDefinition::load(path)->life.middle; };
    ASSERT_EQ(getLife(), 9999);

    AutoAsset::getInstance()->forgetDownloads({ name });
    download({ name });
    EXPECT_LT(getLife(), 9999);
}

}
