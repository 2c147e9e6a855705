#pragma once

#include <string>
#include <vector>

namespace korvan {

class BikeQuest;

// What the one-line messages of a result say about the player.
namespace playerNews {

// What the level after `level` has raised, and that the stamina is full. A duel's bonus leaves out the decks.
std::vector<std::string> ofLevelUp(int level, bool tellsOfDecks = true);

// Empty unless the quest was cleared for the first time.
std::vector<std::string> ofFirstClear(const BikeQuest& quest);

}

}
