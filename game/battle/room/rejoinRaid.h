#pragma once

#include <functional>

namespace korvan {

enum class RejoinOutcome { RESUMED, FAILED, BOSS_DEFEATED, TIME_OVER };

// One attempt to bring the running raid battle back into its room after the connection was lost. A room that has gone
// is created anew from what the game server knows. With RESUMED the battle has caught up and no longer waits.
// A connection that is lost again as the room is created asks the player anew instead of reporting an outcome.
void rejoinRaid(std::function<void(RejoinOutcome)> onEnded);

}
