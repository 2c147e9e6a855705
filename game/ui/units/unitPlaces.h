#pragma once

#include "game/assets/AssetToken.h"

#include <memory>
#include <vector>

namespace engine {
class Node;
}

namespace korvan {

class Unit2;

// The ten places for thumbnails, tagged 20 to 29, in the dialogs about spending units.
constexpr int FIRST_UNIT_PLACE = 20;
constexpr int UNIT_PLACE_COUNT = 10;

// From the first place on, with their levels, which tell equal units apart. Those beyond the last place are left out.
void showInUnitPlaces(engine::Node* content, const AssetToken& token, const std::vector<std::shared_ptr<Unit2>>& units);
void getUnitPlaceAssets(AssetNames& files, const std::vector<std::shared_ptr<Unit2>>& units);

}
