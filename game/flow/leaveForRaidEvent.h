#pragma once

#include <functional>

namespace korvan {

// From a raid's battle to the event that the player has entered last, or home when that has gone. `onLeft` follows the
// change of scenes.
void leaveForRaidEvent(std::function<void()> onLeft = {});

}
