#pragma once

#include "desktop/pilot/Pilot.h"

#include <optional>
#include <string>

namespace desktop {

// The first lines of a walk: "player NAME" is what a new player starts as, and "awaits WALK" or "joins WALK" says that
// somebody else has to play that one at the same time.
struct WalkHead {
    std::string player;
    std::string partner;

    static WalkHead read(const std::filesystem::path& file);
};

// Plays a walk: a text file of touches, waits and what must then be seen, one a line (docs/testing.md lists them).
// Pictures go into `pictureFolder`. Answers with the first line that failed, and why; with nothing when all held.
std::optional<std::string> playWalk(
    const std::filesystem::path& file, Pilot& pilot, const std::filesystem::path& pictureFolder);

}
