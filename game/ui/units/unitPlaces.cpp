/*
 * Puts thumbnails of units into the tagged places of a dialog, and gathers the files that they
 * need. Both functions accept null entries in the list.
 */
#include "game/ui/units/unitPlaces.h"

#include "game/master/owned/Unit2.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

namespace {
constexpr int THUMBNAIL_Z = 10;
}

void showInUnitPlaces(engine::Node* content, const AssetToken& token, const std::vector<std::shared_ptr<Unit2>>& units)
{
    // With 12 units, indexes 0 to 9 go to the tags 20 to 29 and the last two are dropped. A null
    // unit still takes up its place.
    for (int index = 0; index < std::min<int>(UNIT_PLACE_COUNT, std::ssize(units)); ++index) {
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setUnit(units[index]);
        if (units[index] && !units[index]->isMaterialUnit()) // the pieces of a stack are all alike
            thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
        childOf(content, FIRST_UNIT_PLACE + index)->addChild(thumbnail, THUMBNAIL_Z);
    }
}

void getUnitPlaceAssets(AssetNames& files, const std::vector<std::shared_ptr<Unit2>>& units)
{
    for (const auto& unit : units) {
        if (unit)
            UnitNode::getRequiredContentAssets(files, unit);
    }
}

}
