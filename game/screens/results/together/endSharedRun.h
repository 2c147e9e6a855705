#pragma once

#include <functional>

namespace korvan {

struct SharedResult;

// The ways out of a shared run. All need BattleResultManager to know that its result is running.

// Leaves the room, and tells the server that the player is through. `onEnded` follows, whatever came of that.
void endSharedRun(const SharedResult& run, std::function<void()> onEnded);

// On to the scenes after a battle. What the room has gathered is forgotten.
void leaveSharedResult(const SharedResult& run);

// Both, with a word of excuse: for a run whose riders aren't known.
void skipSharedResult(const SharedResult& run);

}
