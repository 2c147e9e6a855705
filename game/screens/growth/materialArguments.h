#pragma once

#include <memory>
#include <vector>

namespace korvan {

class GameServerRequest;
class Unit2;

// Names the units that a call uses up: single units by their ids, pieces of a stack by their number.
void addMaterialArguments(GameServerRequest& request, const std::vector<std::shared_ptr<Unit2>>& materials);

}
