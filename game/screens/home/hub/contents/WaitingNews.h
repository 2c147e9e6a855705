#pragma once

#include <memory>
#include <vector>

namespace korvan {

class UnitNovelMaster;

// The units' stories that the museum lists.
struct MuseumStories {
    // Walks the whole table.
    static MuseumStories collect();

    std::vector<std::shared_ptr<UnitNovelMaster>> novels;
    int unread = 0;
};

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
