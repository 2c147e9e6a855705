#pragma once

#include "server/game/Call.h"
#include "server/game/goods/Goods.h"

namespace server {

class Run;

// Who may call a path.
enum class Access {
    CurrentPlayer, // a registered player whose client and master data are up to date
    Player, // a registered player
    Device, // a device, which proves itself by the key in "token", whoever has played on it so far
    Anyone,
};

struct Path {
    std::string_view name;
    void (*answer)(Call&) = nullptr; // null: the file data/answers/<name>.json is the answer
    Access access = Access::CurrentPlayer;
};

// What one file of paths/ brings: its paths, and its share in the calls that belong to many areas. The file
// paths/Shop.cpp defines `Area areaOfShop()`, and the build finds it by that name.
struct Area {
    std::vector<Path> paths;

    // In "user_data", before all of the player's sections are sent.
    void (*onUserData)(Call&) = nullptr;

    // For each file of data/players that a player is made from, to read the area's own keys.
    void (*onStarterFile)(Call&, const Row& file) = nullptr;

    // When a run is drawn, before its `stamina` is taken; and when it has ended and, if it was won, is paid.
    void (*onQuestStart)(Call&, Run&) = nullptr;
    void (*onQuestEnd)(Call&, Run&) = nullptr;

    // After every area's `onQuestEnd`, to count what the player has by then.
    void (*onQuestPaid)(Call&) = nullptr;

    // When a call for Access::CurrentPlayer has been answered, to add what has happened meanwhile. "user_data" is for
    // outdated clients too, and has `onUserData`. This follows nearly all others, so it must cost nothing to a player
    // whom it doesn't concern.
    void (*onAnswer)(Call&) = nullptr;

    // When a player has finished a lesson, a row of "tutorial_content", for the first time.
    void (*onLessonEnd)(Call&, const Row& lesson) = nullptr;
};

// In the order of their files' names. The build writes this function (cmake/ServerAreas.cmake).
const std::vector<Area>& getAreas();

template <class Hook, class... Arguments>
void tellAreas(Hook Area::* hook, Arguments&... arguments)
{
    for (const Area& area : getAreas()) {
        if (area.*hook)
            (area.*hook)(arguments...);
    }
}

}
