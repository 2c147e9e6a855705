#pragma once

#include "desktop/pilot/Pilot.h"

#include <optional>
#include <string>

namespace desktop {

// Plays a walk: a text file of touches, waits and what must then be seen, one a line (docs/testing.md lists them).
// Pictures go into `pictureFolder`. Answers with the first line that failed, and why; with nothing when all held.
std::optional<std::string> playWalk(
    const std::filesystem::path& file, Pilot& pilot, const std::filesystem::path& pictureFolder);

}
