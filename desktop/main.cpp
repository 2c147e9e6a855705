#include "desktop/DeviceLock.h"
#include "desktop/Exit.h"
#include "desktop/Folders.h"
#include "desktop/Session.h"
#include "desktop/host/Host.h"
#include "engine/audio/AudioEngine.h"
#include "engine/base/Calendar.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/settings/Settings.h"
#include "game/app/AppDelegate.h"
#include "game/base/Deployment.h"
#include "game/platform/host/ActivityEntries.h"

#include <fmt/format.h>

using namespace desktop;

namespace {

bool installDeployment(const std::string& server)
{
    auto deployment = korvan::Deployment::read(projectFolder() / "server/deployment.json");
    if (!deployment) {
        fmt::print(stderr, "server/deployment.json is missing or unusable.\n");
        return false;
    }
    if (!server.empty())
        deployment->gameHost = deployment->contentHost = deployment->relayHost = server;
    korvan::Deployment::install(*deployment);
    return true;
}

Options withDefaultFolders(Options options)
{
    if (options.device.empty())
        options.device = projectFolder() / "build/play/device";
    if (options.pictures.empty())
        options.pictures = projectFolder() / "build/play/pictures";
    options.device = std::filesystem::absolute(options.device);
    return options;
}

// What the phone's activity does before it starts the game.
void prepareDevice(Host& host, bool hasSpeakers)
{
    engine::files::setPackageFolder(builtContentFolder() / "package");
    if (!engine::Settings::getInstance()->open(host.getDeviceRoot() + "/settings.sqlite"))
        engine::logError("The device's settings can't be opened, so changes to them last only as long as this run");
    if (!hasSpeakers)
        engine::AudioEngine::start(engine::AudioEngine::Output::SILENT);
    callNative(KORVAN_ACTIVITY_ENTRY(setupLocalStorage), nullptr, nullptr);
}

}

int main(int count, char** words)
{
    if (count > 1 && std::string_view(words[1]) == "--help") {
        fmt::print("{}", engine::files::read(projectFolder() / "desktop/usage.txt").value_or(""));
        return 0;
    }
    auto given = Options::read({ words + 1, words + count });
    if (!given || !installDeployment(given->server))
        return 2;
    Options options = withDefaultFolders(*given);
    if (!options.walk.empty())
        engine::beginAtFixedNoon();
    const DeviceLock lock(options.device);
    if (!lock.isHeld()) {
        fmt::print(stderr, "The device folder {} is in use, or can't be written. See ./play --help.\n", options.device);
        return 1;
    }

    korvan::AppDelegate game;
    Session session(options, game);
    if (!session.openScreen())
        return 1;

    Host host(options.device);
    if (options.usesBrowser)
        host.useBrowser();
    prepareDevice(host, session.hasWindow());
    exitProcess(session.play() ? 0 : 1);
}
