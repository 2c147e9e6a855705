#pragma once

#include "desktop/pilot/Pilot.h"

#include <optional>
#include <string>

namespace desktop {

// What the first line, "player NAME", wants a new player to start as; "" when it says nothing.
std::string readWalksPlayer(const std::filesystem::path& file);

// Plays a walk: a text file of touches, waits and what must then be seen, one a line (docs/testing.md lists them).
// Pictures go into `pictureFolder`. Answers with the first line that failed, and why; with nothing when all held.
std::optional<std::string> playWalk(
    const std::filesystem::path& file, Pilot& pilot, const std::filesystem::path& pictureFolder);

}
