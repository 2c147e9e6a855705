/*
 * Fills the list with the player's material stacks and answers two questions for each of them,
 * whether to veil it and whether another piece would reach the top level, from what
 * EnhanceUnitSelection holds.
 */
#include "game/screens/growth/enhancing/EnhanceMaterialBoxLayer.h"

#include "game/screens/growth/enhancing/prediction.h"
#include "game/userdata/UserData.h"

namespace korvan {

bool EnhanceMaterialBoxLayer::init(const AssetToken& assets, FastScrollView* view)
{
    if (!MaterialBoxControlLayer::init(assets, view, getUnits(UserData::getInstance()->getMaterialBox(true))))
        return false;
    setCheckable(true);
    setGrayoutWithFavorite(true);
    setShouldUpdateOnEnter(true);
    return true;
}

bool EnhanceMaterialBoxLayer::shouldShowGrayout(const Unit& unit)
{
    return !EnhanceUnitSelection::getInstance()->isOfUse(unit);
}

bool EnhanceMaterialBoxLayer::isNextEnhanceOverflow(const Unit& unit)
{
    const auto* selection = EnhanceUnitSelection::getInstance();
    if (!selection->getBaseUnit())
        return false;
    // Predicts the choice with this piece added. The top level is taken at the predicted limit
    // break rank, as the piece may raise that too. Reaching it is enough: level 50 of 50 gives
    // true.
    auto materials = selection->getTemporaryMaterialUnits();
    materials.push_back(unit);
    const enhancing::Standing after = predictEnhancement(materials).after;
    return after.level >= getReach(*selection->getBaseUnit()).getTopLevel(after.limitBreakRank);
}

}
