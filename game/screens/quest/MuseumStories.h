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

}
