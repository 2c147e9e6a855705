#pragma once

#include "desktop/host/Host.h"
#include "game/base/Json.h"
#include "tests/support/TempFolder.h"

#include <optional>

namespace support {

// A phone on which the game has just started: its folders, the host, the settings, the local storage, the app data and
// the user data, with the built content as its package. One at a time.
//
//     Device device;
//     device.signIn(R"({ "level": 12 })");
//     device.update("quest_book", R"([{ "a": "cleared", "b": "10604" }])");
//     EXPECT_TRUE(UserData::getInstance()->isChapter1Cleared());
//
// A LocalServer may come before or after it. Master tables come from Masters.
class Device {
    std::optional<TempFolder> ownFolder;

public:
    static constexpr char PLAYER_ID[] = "100000001";

    // A new phone.
    Device();

    // The phone that lives in this folder, with all that earlier starts have left there.
    explicit Device(const TempFolder& folder);

    // Gives the phone a player of level 1, as a login does; `fields` adds to the player's row or overrides it.
    // A phone that has registered keeps its id.
    void signIn(std::string_view fields = "{}");

    // Stores a row, or an array of rows, as the server's section of that name does.
    void update(const std::string& section, std::string_view rows);

    // Applies the sections of a whole answer. True when all were sound.
    bool receive(std::string_view answer);

    // Stores one row directly.
    void put(std::string_view type, std::string_view identifier, std::string_view row);

    desktop::Host host;

private:
    void start();
};

// The JSON in a test's text. Throws when it holds none.
korvan::JsonPtr parseJson(std::string_view text);

}
