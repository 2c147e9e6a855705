/*
 * Boots the real application against a local server and drives it by frames until a test has the
 * screen it wants. The constructor lays out server, package, settings and consent, and only then
 * launches, because the launch reads them. The reach methods build on each other: title, tap,
 * home, each ending in a wait that reports whether it got there. The destructor shuts down and
 * then judges the log and the fades.
 */
#include "tests/support/Game.h"

#include "desktop/Folders.h"
#include "desktop/pilot/Walk.h"
#include "engine/audio/AudioEngine.h"
#include "engine/files/Files.h"
#include "engine/settings/Settings.h"
#include "game/assets/AutoAsset.h"
#include "game/screens/home/HomeScene.h"
#include "game/title/SplashScene.h"
#include "game/title/scene/OpeningScene.h"
#include "game/userdata/settings/UserSettings.h"

namespace support {

using namespace engine;
using namespace korvan;

Game::Game(Size display)
    : Game(nullptr, display, "phone", "package")
{
}

Game::Game(const TempFolder& folder, Size display, const std::string& phone, const std::string& package)
    : Game(&folder, display, phone, package)
{
}

// Members are initialised in the order of their declaration: ownFolder starts empty, server fills
// it when no folder was given, and host then reads it. Declaring host before server would read an
// empty optional.
Game::Game(const TempFolder* folder, Size display, const std::string& phone, const std::string& package)
    : Stage(display)
    , server((folder ? *folder : ownFolder.emplace()).path("server.sqlite"))
    , host((folder ? *folder : *ownFolder).path(phone))
{
    server.serveFolder(desktop::builtContentFolder() / "host");
    files::setPackageFolder(desktop::builtContentFolder() / package);
    Settings::getInstance()->open(host.getDeviceRoot() + "/settings.sqlite");
    agreeToTerms(true);
    AudioEngine::start(AudioEngine::Output::SILENT);

    // The game's time starts at 0 and moves only with the frames, so a wait costs no real time on
    // this clock. Both callbacks share the value, which lives as long as either of them.
    auto clock = std::make_shared<std::atomic<double>>();
    host.setClock([clock] { return clock->load(); });
    follow([clock](float seconds) { *clock += seconds; });
    follow([this](float) { fades.look(); });

    application.initialize();
    if (!application.didFinishLaunching())
        throw std::runtime_error("The game didn't launch");
    step();
}

Game::~Game()
{
    close();
    server.behave();
    // The flag is shared with the callback, which may still run after a wait that timed out has
    // left this scope.
    auto isReset = std::make_shared<bool>(false);
    autoasset::AutoAsset::getInstance()->reset([isReset] { *isReset = true; });
    EXPECT_TRUE(waitUntil([&] { return *isReset && !hasBackgroundWork(); }));
    // The log is read last, so that complaints during the shutdown count too.
    EXPECT_EQ(log.linesWithout(allowed), std::vector<std::string>());
    EXPECT_EQ(fades.getLeftBehind(), std::set<std::string>()) << "stay while their ground fades";
}

void Game::agreeToTerms(bool agrees)
{
    UserSettings::setAgreedUser(agrees);
    UserSettings::setAgreedPrivacyPolicy(agrees);
}

testing::AssertionResult Game::walk(const std::string& name)
{
    // As ./play does, a walk starts on a device where nobody has been asked.
    if (runningSceneAs<SplashScene>())
        agreeToTerms(false);
    if (const std::string player = desktop::WalkHead::read(walkFile(name)).player; !player.empty())
        server.startAs(player);
    // The same seed for each walk makes the server's draws repeat.
    server.game.seed(1);
    return Stage::walk(name);
}

bool Game::reachTitle()
{
    // Past the splash nothing is skipped, so a call at the title just waits for its prompt.
    if (runningSceneAs<SplashScene>())
        SplashScene::goToOpeningScene();
    // The prompt's state can come while the scene is still fading in, so the transition must be
    // over as well.
    return waitUntil([this] {
        const bool isAtPrompt = title() && title()->getCurrentState() == TitleState::SHOW_START_BUTTON;
        return isAtPrompt && !Director::getInstance().isInTransition();
    });
}

void Game::tapToStart()
{
    tap(visibleSize().center());
}

bool Game::reachHome()
{
    if (!reachTitle())
        return false;
    tapToStart();
    return waitForHome();
}

bool Game::waitForHome()
{
    // A first start downloads all of the home, which is slow on a busy machine.
    return waitUntil([this] { return isAtHome(); }, 3 * PATIENCE);
}

bool Game::isAtHome() const
{
    return runningSceneAs<HomeScene>();
}

OpeningScene* Game::title() const
{
    return runningSceneAs<OpeningScene>();
}

void Game::settle()
{
    EXPECT_TRUE(waitUntil(isIdle));
}

}
