#pragma once

#include "server/game/raids/Raid.h"

// What a boss brings along: effects for the units of a race, rarity or element. The battle knows some of them; those
// that change a reward are the server's.
namespace server {

class Run;

korvan::JsonPtr drawAttributes(Call& call, const Row& spot);

// An attribute that the ride's deck has a unit for is in force for the member from then on.
void bringIntoForce(Call& call, const Raid& raid, const Run& run);

// As the lists show them to a member; false for somebody who isn't one.
korvan::JsonPtr describeAttributes(const Raid& raid, const Row& member);

// By how much the attributes of a type raise what the member gets.
double getAttributeWeight(Call& call, const Row& member, std::string_view type);

}
