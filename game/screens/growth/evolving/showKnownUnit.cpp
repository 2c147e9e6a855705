/*
 * Fills a thumbnail with a unit whose kind is in the UnitBook, or else with a few hints about it.
 */
#include "game/screens/growth/evolving/showKnownUnit.h"

#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitBook.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

bool showKnownUnit(UnitNode& thumbnail, const std::shared_ptr<Unit2>& unit)
{
    const bool isKnown = UnitBook::get(unit->getUnitMasterId()) != nullptr;
    // Clears the frame that an unknown unit may have left, since the known branch sets none.
    thumbnail.resetElementFrameSprite();
    thumbnail.setUnit(isKnown ? unit : nullptr);
    thumbnail.setUnknownSpriteVisibility(!isKnown);
    if (!isKnown) {
        thumbnail.setRarity(unit->getUnitMaster()->getRarity());
        thumbnail.setPenetrationSpriteVisibilityFromUnit(true, unit);
        thumbnail.setElementFrameSprite(unit);
    }
    return isKnown;
}

}
