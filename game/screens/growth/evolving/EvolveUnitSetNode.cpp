/*
 * Fills one row with a candidate, the materials of its evolution and the price. A row may be
 * reused for another unit, so setUnit() sets each mark to shown or hidden instead of only turning
 * it on. The materials and their counts come from the snapshot in EvolveUnitSelection, not
 * straight from the box.
 */
#include "game/screens/growth/evolving/EvolveUnitSetNode.h"

#include "game/assets/assetPath.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/screens/growth/evolving/EvolveUnitSelection.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/showSortedValue.h"

namespace korvan {

void EvolveUnitSetNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::EvolveUnitSet);
}

EvolveUnitSetNode::EvolveUnitSetNode(const AssetToken& token)
    : EvolutionRowNode(token, Resources::Layout::EvolveUnitSet, {})
    , thumbnail(addThumbnail(getBaseUnitNode()))
{
}

void EvolveUnitSetNode::setUnit(const EvolveUnit& candidate)
{
    using enum UnitNode::CenterYellowLabelMode;
    const Unit& unit = candidate.getBaseUnit();
    thumbnail->setUnit(unit);
    thumbnail->setFavoriteSpriteVisibility(unit->getFavorite());
    thumbnail->setPenetrationSpriteVisibility(!candidate.isEvolvable);
    thumbnail->setCenterYellowLabelMode(candidate.isInDeck ? InADeck : Hidden);

    const auto& evolution = *candidate.getEvolveMaster();
    const auto& selection = *EvolveUnitSelection::getInstance();
    // The counts leave out the unit of this row, which can't be a material for itself.
    showMaterials(evolution.getMaterialUnitMasterIDList(), selection.findMaterials(unit),
        [&](const std::string& kind) { return selection.getUnitCount(kind, *unit); });
    showPrice(evolution.getSc1());
}

void EvolveUnitSetNode::setSortType(UnitBoxSortType type)
{
    // Set first, so that a reused row doesn't keep the label mode of an earlier order.
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    showSortedValue(*thumbnail, thumbnail->getUnit(), type);
}

}
