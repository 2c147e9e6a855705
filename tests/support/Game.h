#pragma once

#include "desktop/host/Host.h"
#include "game/app/AppDelegate.h"
#include "tests/support/FadeWatch.h"
#include "tests/support/LocalServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

namespace korvan {
class OpeningScene;
}

namespace support {

// The whole game as ./play runs it, launched and showing its splash: the real application, package and openers, with
// the local server and the built content behind it. A warning or error in the log fails the test, and so does a picture
// that stays while its ground fades.
//
//     Game game;
//     game.server.editPlayer(...);
//     ASSERT_TRUE(game.reachHome());
//
// A process has one launch. A restart is a Game in a child process (ChildProcess.h), and then one on the same folder.
class Game : public Stage {
    std::optional<TempFolder> ownFolder;

public:
    // On a new phone.
    explicit Game(engine::Size display = NORMAL_DISPLAY);

    // On a phone that lives in this folder, with the players that the server has kept there. Several phones can share
    // the server, one after another. The package "package-full" brings every file along.
    explicit Game(const TempFolder& folder, engine::Size display = NORMAL_DISPLAY, const std::string& phone = "phone",
        const std::string& package = "package");
    ~Game() override;

    // Whether this device's player has accepted the terms of use. In a test they have, until it says otherwise.
    static void agreeToTerms(bool agrees);

    // As the player whom the walk names, unless the device has one already.
    testing::AssertionResult walk(const std::string& name);

    // Cuts the splash short, and waits for the title's start prompt.
    [[nodiscard]] bool reachTitle();
    void tapToStart();

    // Both of these, and then frames until the start-up has handed over and the home scene is running.
    [[nodiscard]] bool reachHome();
    [[nodiscard]] bool waitForHome();
    bool isAtHome() const;

    // Null while another scene runs.
    korvan::OpeningScene* title() const;

    // Runs frames until no request or other background work is left.
    void settle();

    // Lets the log complain in lines that hold this text; "" allows everything.
    void allowInLog(std::string text) { allowed.push_back(std::move(text)); }

    LogCapture log;
    LocalServer server;
    desktop::Host host;
    korvan::AppDelegate application;

private:
    Game(const TempFolder* folder, engine::Size display, const std::string& phone, const std::string& package);

    std::vector<std::string> allowed;
    FadeWatch fades;
};

}
