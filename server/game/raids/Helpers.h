#pragma once

#include "server/game/raids/Raid.h"

// The sample riders in the raids. Some call for rescue themselves; others answer a call, and then strike as time goes
// by.
namespace server {

constexpr std::string_view RESCUE_TARGETS[] = { "both", "friend", "not_friend" };

// The host calls: from now on others see the raid, and sample riders help in it.
void callForRescue(Call& call, const Raid& raid, const std::string& target);

// Whether the host calls players such as the call's. Whoever has been told of a call may follow it, also after the two
// have become friends, or a later call was for others.
bool isCalledTo(const Call& call, const Raid& raid);

// What they have done since they were last asked. They rest while a player rides, as the boss's HP is in the hands of
// the riders' room then.
void letHelpersStrike(Call& call, const Raid& raid);

// The raids in which the call's player is asked to help and hasn't yet: those of other players, and always three of
// sample riders. One of these has just begun, one is nearly won, and one is full.
std::vector<Raid> findCalls(Call& call);

}
