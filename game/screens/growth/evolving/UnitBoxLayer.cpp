/*
 * Keeps a list of units in the order last asked for. sortBy() remembers the type and direction, so
 * that readAgain() can restore the order and updateNodeLabel() can show the value that it goes by.
 */
#include "game/screens/growth/evolving/UnitBoxLayer.h"

#include "game/ui/unitbox/UnitSort.h"
#include "game/ui/unitbox/showSortedValue.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

bool UnitBoxLayer::init(const AssetToken& assets, FastScrollView* view, Units units)
{
    sortType = UserSettings::getDefaultSortType();
    isInReverse = UserSettings::isDefaultSortInReverse();
    return UnitBoxLayerBase::init(assets, view, std::move(units));
}

void UnitBoxLayer::readAgain()
{
    if (getShouldUpdateOnEnter()) {
        setData(calcBaseUnits());
        fitScrollSize();
        dropLostChecks();
    }
    UnitBoxLayerBase::readAgain();
    // Comes last, as fresh units arrive in the order of calcBaseUnits().
    sortBy(sortType, isInReverse);
}

void UnitBoxLayer::sortBy(UnitBoxSortType type, bool inReverse)
{
    sortType = type;
    isInReverse = inReverse;
    Units sorted = getItems();
    UnitSort::sort(sorted, type, inReverse);
    setData(std::move(sorted));
}

void UnitBoxLayer::updateNodeLabel(UnitNode* node, const Unit& unit)
{
    showSortedValue(*node, unit, sortType);
}

}
