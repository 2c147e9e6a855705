#pragma once

#include "game/battle/rules/BattleRecords.h"

namespace korvan {

class SoulGaugeController;

// What the action turns its unit into: its other form, or the one that it had before. Null for a unit that has none.
std::shared_ptr<BikeUnit> findOtherForm(const BikeBattleAction& action);

// Puts that form in the unit's place, with its gauge and what it has queued, and starts or ends the transformation.
void changeForm(const BikeBattleAction& action, const SoulGaugeController& soulGauge);

}
