#pragma once

#include "game/userdata/duels/duelMedals.h"

#include <string>

namespace korvan {

// What a grade of a duel event asks for.
struct DuelGrade {
    DuelMedals full;
    bool isHighest = false;
};

// A grade outside the event's list takes the nearest. Without an event nothing is asked for.
DuelGrade findDuelGrade(const std::string& eventId, int grade);

}
