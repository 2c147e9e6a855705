#pragma once

#include <memory>

namespace korvan {

class Unit2;
class UnitNode;

// A unit that may come out of an evolution: of a kind that the player has never met, only the rarity and the elements.
// False for one of those.
bool showKnownUnit(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit);

}
