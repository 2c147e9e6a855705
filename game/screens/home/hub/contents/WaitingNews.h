#pragma once

#include "game/screens/quest/MuseumStories.h"

namespace korvan {

// What waits for the player behind the smartphone button.
struct WaitingNews {
    // All but the stories, which only change on other screens.
    void recount();

    int mail = 0;
    int friends = 0;
    int unplayedMusic = 0;
    MuseumStories unitStories;
};

}
