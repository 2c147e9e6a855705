#pragma once

#include "server/game/Call.h"

namespace server {

// A deck as the records of a duel show it: its party, and what that adds up to without artifacts.
Row describeDuelDeck(const Call& call, const Player& owner, const Row& deck);

}
