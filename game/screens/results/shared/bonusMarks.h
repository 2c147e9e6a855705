#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// The marks of what raises a run's gains. When both a streak and a ticket do, they take turns in one place.
using BonusMarks = std::vector<engine::Node*>;
void showBonusMarks(const BonusMarks& ofStreak, bool hasStreak, const BonusMarks& ofTicket, bool hasTicket);

// Fades a mark in, which then comes and goes.
void blinkBonusMark(engine::Node* mark);

}
