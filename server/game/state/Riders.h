#pragma once

#include "server/game/Call.h"

namespace server {

// Turns the call's player into the sample rider that a row of data/riders.json describes.
void dressAsRider(Call& call, const Row& rider);

// A player as the lists of friends and supporters show one: name, level, last visit, leader and lent units.
Row describeLender(const Call& call, const Player& lender);

// For an entry of a list that has kept its "user_id" and "name" since a ride: the player's name may have changed.
void renewName(const Call& call, const Row& entry);

}
