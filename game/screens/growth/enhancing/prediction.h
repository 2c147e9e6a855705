#pragma once

#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"

namespace korvan {

class MonthlyTicket;

// What an enhancement would do, by the rules that the server goes by. Only its luck is left out.
struct Prediction {
    enhancing::Standing before;
    enhancing::Standing after;
    enhancing::Gains gains;
    int price = 0;
    int copies = 0; // materials that break the unit's limit

    bool isInVain() const { return after == before; }
};

// For the unit in the selection.
Prediction predictEnhancement(const EnhanceUnitSelection::Units& materials);

enhancing::Reach getReach(const Unit2& unit);
enhancing::Standing getStanding(const Unit2& unit);

// The player is in the lesson about enhancing, which lends its units.
bool isEnhanceLesson();
// The monthly ticket that helps now; null without one, and in the lesson.
std::shared_ptr<MonthlyTicket> getHelpingTicket(long now);

}
