#pragma once

#include <memory>
#include <vector>

namespace korvan {

class GameServerRequest;
class Unit2;

// Names the units that a growing one uses up: single units by their ids, pieces of a stack by their number.
void addUsedUnits(GameServerRequest& request, const std::vector<std::shared_ptr<Unit2>>& units);

}
