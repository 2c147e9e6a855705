#pragma once

#include <memory>
#include <string>

namespace korvan {

class Unit2;

// A kind of unit as the profile book shows it: at its best once the player has met it.
std::shared_ptr<Unit2> createBookUnit(const std::string& unitMasterId);

}
