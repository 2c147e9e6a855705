#pragma once

#include "game/screens/events/decks/InvasionInfoSceneParams.h"

namespace korvan {

using QuestDecks = InvasionInfoSceneParams::Decks;

// The examples under a quest: one deck, and one party in the order of its seats. A player who has cleared the quest
// gets those of the highest difficulty that has any, anyone else those of the lowest.
QuestDecks chooseSoloDeck(const InvasionInfoSceneParams& quest, bool isCleared);
QuestDecks chooseParty(const InvasionInfoSceneParams& quest, bool isCleared);

// The parties of one difficulty. In each, whoever did the most damage gets the damage rank 1.
std::vector<QuestDecks> listParties(const QuestDecks& decks, int difficulty);

}
