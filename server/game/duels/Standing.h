#pragma once

#include "game/userdata/duels/duelMedals.h"
#include "server/game/Call.h"

// Where a player stands among the duellists: the one row of "dp_status".
namespace server {

constexpr char STANDING[] = "dp_status";

// The row of "death_party" whose duels are ridden now; else the first.
Row findDuelEvent(const Call& call);

// A new duellist begins at grade 0. A sample rider's standing is always the same.
Row getStanding(const Call& call, const Player& player);

korvan::DuelMedals getMedals(const Row& standing);

// The row of a grade. One outside the list takes the nearest.
Row findGrade(const Call& call, const Row& event, int grade);
korvan::DuelMedals getFullMedals(const Row& gradeRow);

// Enters the end of a duel, and moves the player up when the medals are full and the next grade is open. Returns the
// ids of the rewards that this has brought.
std::vector<std::string> enterResult(Call& call, const Row& event, const korvan::DuelMedals& medals, bool isWin);

// Pays every reward of a reached grade that the player hasn't had. Returns their ids.
std::vector<std::string> payReachedGrades(Call& call, const Row& event);

// The step of a table of streaks that so many wins in a row have reached; false below the first.
Row findStreakStep(const Row& streaks, int wins);

}
