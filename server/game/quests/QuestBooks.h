#pragma once

#include "server/game/Call.h"
#include "server/game/quests/QuestTree.h"

// A player's progress, a book for each quest. A quest is open exactly when it has one.
namespace server {

// The keys of a row of "quest_book", and the values of its status.
namespace book {
constexpr char STATUS[] = "a";
constexpr char QUEST_ID[] = "b";
constexpr char MISSIONS[] = "c";
constexpr char LIMIT_TYPE[] = "d";
constexpr char PLAYS_LEFT[] = "e";
constexpr char COUNTED_AT[] = "f";
constexpr char OPENED_COUNT[] = "g"; // with a key, on the day of the last time
constexpr char OPENED_AT[] = "h";
constexpr char MEMORY_STATUS[] = "i"; // of the quest as a memory, which is cleared apart

constexpr char NOT_PLAYED[] = "not_played";
constexpr char PLAYED[] = "played";
constexpr char CLEARED[] = "cleared";
}

Row findBook(const Player& player, const std::string& questId);
bool isCleared(const Player& player, const std::string& questId);
// In this place of the tree: as a memory, or as the quest itself.
bool isCleared(const Player& player, const QuestPlace& place);

// Gives the quest a book, and sends it, unless it has one.
Row openQuest(Call& call, const std::string& questId);

// Opens every quest of a released scenario whose earlier quests are all cleared.
void openReachedQuests(Call& call);

// Whether the quest, its section and its scenario are all within their schedules.
bool isInSeason(const Call& call, const QuestPlace& place);

// Whether the player has opened the quest less than an hour ago, with a key or with gems.
bool isOpenedByKey(const Call& call, const std::string& questId);

// Whether nobody can open the quest any more, by its hour, with a key or with gems.
bool isClosedForGood(const Call& call, const QuestPlace& place);

// Raises the status in this place to PLAYED or CLEARED, if the quest has a book; it never falls.
void markBook(Call& call, const QuestPlace& place, std::string_view status);

// Whether the quest's limit, if one is in force, leaves a play in this window of its schedule.
bool hasPlayLeft(const Call& call, const Row& quest);

// Uses plays up, or gives them back, when the limit counts this `occasion`: "start" or "clear".
void countPlay(Call& call, const Row& quest, std::string_view occasion, int plays = 1);

}
