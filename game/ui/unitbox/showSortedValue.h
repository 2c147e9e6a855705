#pragma once

#include "game/userdata/settings/UnitBoxSortType.h"

#include <memory>

namespace korvan {

class Unit2;
class UnitNode;

// Has a thumbnail blink the value that its list is sorted by. Orders without a value of their own show none.
void showSortedValue(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit, UnitBoxSortType type);
// Of a unit that the player hasn't gained, the profile book tells no more than its number.
void showSortedValue(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit, UnitProfileBoxSortType type);

}
