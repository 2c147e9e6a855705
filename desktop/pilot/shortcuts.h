// Ways past the screens that a walk or a developer isn't there to see. Each is false when it doesn't get through.
#pragma once

#include "desktop/pilot/Pilot.h"

namespace korvan {
class BikeQuest;
}

namespace desktop {

// From the splash or the title to whatever follows the start-up.
[[nodiscard]] bool enterGame(Pilot& pilot);

// Asks the server for a run with the current deck. Null when it refuses.
std::shared_ptr<korvan::BikeQuest> requestQuest(Pilot& pilot, const std::string& questId);

// The same, and then through the loading scene to the battle's first frame.
[[nodiscard]] bool startQuest(Pilot& pilot, const std::string& questId);

// Taps through the result of a won run, declining what it offers, until the battle is left.
[[nodiscard]] bool leaveResult(Pilot& pilot);

}
