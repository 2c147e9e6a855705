#pragma once

#include "server/game/quests/Run.h"

// The decks with which quests were ridden: the player's own last ones, and those that have won, for all to see.
namespace server {

// A deck with its units, artifacts and bike, so that it can be shown without its owner's boxes.
Row describeParty(const Player& owner, const Row& deck);

// Notes that the run's deck goes into its quest.
void rememberDeck(const Call& call, const Run& run);

// The deck that the player last took into the quest, alone or in company; false when there is none.
Row recallDeck(const Player& player, const std::string& questId, bool isShared);

// Puts a won run's deck among the best of its quest.
void publishDeck(Call& call, const Run& run);

enum class PublishedDecks { ALONE, TOGETHER, FASTEST };

// The published decks of a quest at each difficulty, the quickest first: three riders, two parties, or the eleven of
// the ranking. Some sample riders have cleared every quest. One that can only be ridden alone has no parties.
korvan::JsonPtr listPublishedDecks(Call& call, const std::string& questId, PublishedDecks kind);

}
