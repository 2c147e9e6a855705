#pragma once

#include <memory>
#include <string>

namespace korvan {

class Unit2;
class UnitNode;

// A unit of level 1 that stands for its kind.
std::shared_ptr<Unit2> makeDisplayUnit(const std::string& unitMasterId);

// One of the materials that something needs, with how many the player has. It is veiled unless one is to spare.
void showMaterial(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit, int owned, bool isToSpare);
void showNoMaterial(UnitNode& thumbnail);

}
