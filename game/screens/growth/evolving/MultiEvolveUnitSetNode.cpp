/*
 * Shows one form with its materials and price. The thumbnail stands for the grown unit, while the
 * favourite mark and the materials go by the unit that evolves.
 */
#include "game/screens/growth/evolving/MultiEvolveUnitSetNode.h"

#include "game/assets/assetPath.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMultiEvolveMaster.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSelection.h"
#include "game/screens/growth/evolving/showKnownUnit.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

void MultiEvolveUnitSetNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::MutationUnitSet);
}

MultiEvolveUnitSetNode::MultiEvolveUnitSetNode(const AssetToken& token)
    : EvolutionRowNode(token, Resources::Layout::MutationUnitSet, {})
    , thumbnail(addThumbnail(getBaseUnitNode()))
{
}

void MultiEvolveUnitSetNode::setUnit(const MultiEvolveUnit& candidate)
{
    const Unit& evolving = candidate.getBaseUnit();
    const bool isKnown = showKnownUnit(*thumbnail, candidate.getAfterUnit());
    if (isKnown)
        thumbnail->setPenetrationSpriteVisibility(!candidate.isEvolvable);
    // Set for unknown forms too, so that a reused row loses the mark of the form it showed before.
    thumbnail->setFavoriteSpriteVisibility(isKnown && evolving->getFavorite());
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);

    const auto& evolution = *candidate.getMultiEvolveMaster();
    const auto& selection = *MultiEvolveUnitSelection::getInstance();
    // With 3 owned of the kind that the form leads to, the row counts 2, and only 1 if the
    // evolving unit is of that kind as well.
    showMaterials(evolution.getMaterialUnitMasterIDList(), selection.findMaterials(evolving, evolution),
        [&](const std::string& kind) {
            // One that it would become counts as spoken for.
            return selection.getUnitCount(kind, *evolving) - (kind == evolution.getId() ? 1 : 0);
        });
    showPrice(evolution.getSc1());
}

}
