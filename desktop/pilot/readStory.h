#pragma once

#include "desktop/pilot/Pilot.h"

namespace desktop {

// Waits for a story and taps through it: to its end, or until a line that holds `text` stands complete.
[[nodiscard]] bool readStory(Pilot& pilot, std::string_view text = "");

}
