/*
 * Lists the player's units as materials and adds two rules of its own to the base class: the unit
 * being enhanced is labelled and veiled, and so is veiled whatever EnhanceUnitSelection finds of
 * no use.
 */
#include "game/screens/growth/enhancing/EnhanceMaterialUnitBoxLayer.h"

#include "game/master/owned/Unit2.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

// False while no base unit is set. Compares IDs and not pointers, so it still holds when the same
// unit has been read again as a new object.
bool isBaseUnit(const Unit2& unit)
{
    const auto& base = EnhanceUnitSelection::getInstance()->getBaseUnit();
    return base && base->getID() == unit.getID();
}

}

bool EnhanceMaterialUnitBoxLayer::init(const AssetToken& assets, FastScrollView* view)
{
    if (!UnitBoxControlLayer::init(assets, view, UserData::getInstance()->getUnitBox()))
        return false;
    setCheckable(true);
    setGrayoutWithParty(true);
    setGrayoutWithFavorite(true);
    return true;
}

void EnhanceMaterialUnitBoxLayer::updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit)
{
    // The base class goes first, so that its own choice of label cannot replace the one set here.
    UnitBoxControlLayer::updateEachNodeVisibility(index, node, unit);
    if (isBaseUnit(*unit))
        node->setCenterYellowLabelMode(UnitNode::CenterYellowLabelMode::BeingEnhanced);
}

bool EnhanceMaterialUnitBoxLayer::shouldShowGrayout(int index, const Unit& unit)
{
    return UnitBoxControlLayer::shouldShowGrayout(index, unit) || isBaseUnit(*unit)
        || !EnhanceUnitSelection::getInstance()->isOfUse(unit);
}

}
