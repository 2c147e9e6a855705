/*
 * Sets up a unit's thumbnail as a material with a count, or as an empty place. Both functions set
 * the unit, the label mode and the penetration sprite, so these don't linger from the other state.
 */
#include "game/ui/units/showMaterial.h"

#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

std::shared_ptr<Unit2> makeDisplayUnit(const std::string& unitMasterId)
{
    return std::make_shared<Unit2>(unitMasterId, 1, 1, 0);
}

void showMaterial(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit, int owned, bool isToSpare)
{
    thumbnail.setUnit(unit);
    // The level label is borrowed for the number owned, so its text comes from here and not from
    // the unit's level.
    thumbnail.setLevelLabelMode(UnitNode::LevelLabelMode::Custom);
    thumbnail.setCustomLevelLabelString(tableText("unit_unit_thumbnail.has_count", owned));
    thumbnail.setLevelLabelColor(isToSpare ? engine::Color::WHITE : ColorUtil::disabledStringColor());
    thumbnail.setPenetrationSpriteVisibility(!isToSpare);
}

void showNoMaterial(UnitNode& thumbnail)
{
    // The marks are switched off one by one, apart from the unit itself.
    thumbnail.setPenetrationSpriteVisibility(false);
    thumbnail.setFavoriteSpriteVisibility(false);
    thumbnail.setUnit(nullptr);
    thumbnail.setLevelLabelMode(UnitNode::LevelLabelMode::Hidden);
}

}
