/*
 * Supplies the filterable material list with its units, its saved filter and its text for an empty
 * box, and closes an open stack before the filter is applied again.
 */
#include "game/ui/unitbox/MaterialBoxControlLayer.h"

#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void MaterialBoxControlLayer::getRequiredContentAssets(AssetNames& files, const Stacks& stacks)
{
    for (const auto& stack : stacks)
        UnitNode::getRequiredContentAssets(files, stack->getUnit());
}

MaterialBoxLayerBase::Units MaterialBoxControlLayer::getUnits(const Stacks& stacks)
{
    Units units;
    for (const auto& stack : stacks) {
        if (auto unit = stack->getUnit(); unit && stack->getCount() > 0)
            units.push_back(std::move(unit));
    }
    return units;
}

bool MaterialBoxControlLayer::init(const AssetToken& assets, FastScrollView* view, Units units)
{
    // Copied before units is moved into the base below; showChoice filters from this full list
    // each time.
    allUnits = units;
    emptyBoxText = "unit_no_material";
    filterTypes = UserSettings::getDefaultMaterialFilterTypes();
    return MaterialBoxLayerBase::init(assets, view, std::move(units));
}

// The open stack may come to another place, or be left out.
void MaterialBoxControlLayer::showChoice()
{
    // currentIndex is a position in the old list, so it has to be cleared before the base puts in
    // the new one.
    resetCurrentIndex();
    ControlableUnitGrid::showChoice();
}

}
