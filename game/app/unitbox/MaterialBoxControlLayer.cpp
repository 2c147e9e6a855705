/*
 * Keeps the full list of stacks apart from the filtered one that the grid shows. Each filtering
 * copies allUnits, thins out the copy and hands it to the base class, so a wider filter brings
 * stacks back. On entering, the list is read anew if the screen wants that, then filtered, and the
 * scroll height is fitted to the result.
 */
#include "game/app/unitbox/MaterialBoxControlLayer.h"

#include "game/app/unitbox/UnitFilter.h"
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
        // A stack may have run out or have no unit; either way it gets no cell.
        if (auto unit = stack->getUnit(); unit && stack->getCount() > 0)
            units.push_back(std::move(unit));
    }
    return units;
}

bool MaterialBoxControlLayer::init(const AssetToken& assets, FastScrollView* view, VerticalScrollBar* bar, Units units)
{
    // Copied before the list is moved into the base class below. The stored filter is only noted
    // here; onEnter applies it.
    allUnits = units;
    scrollBar = bar;
    filterTypes = UserSettings::getDefaultMaterialFilterTypes();
    return MaterialBoxLayerBase::init(assets, view, std::move(units));
}

void MaterialBoxControlLayer::onEnter()
{
    if (getShouldUpdateOnEnter()) {
        allUnits = calcBaseUnits();
        // Only after allUnits is renewed, since a choice counts as lost when its id isn't found
        // there.
        dropLostChecks();
    }
    controlBy(filterTypes);
    fitScrolling();
    MaterialBoxLayerBase::onEnter();
}

// Takes the types by value, as onEnter passes the very member that is assigned here.
void MaterialBoxControlLayer::controlBy(FilterTypes types)
{
    Units shown = allUnits;
    UnitFilter::filter(shown, types);
    filterTypes = std::move(types);
    setData(std::move(shown));
}

void MaterialBoxControlLayer::filterBy(const FilterTypes& types)
{
    MaterialBoxControlable::filterBy(types);
    fitScrolling();
    scroll->scrollToTop();
}

MaterialBoxLayerBase::Unit MaterialBoxControlLayer::findUnitByUnitMasterId(const std::string& id) const
{
    // Searching the full list keeps the choice of a stack that the filter hides.
    auto unit = std::ranges::find(allUnits, id, &Unit2::getUnitMasterId);
    return unit == allUnits.end() ? nullptr : *unit;
}

void MaterialBoxControlLayer::fitScrolling()
{
    fitScrollSize();
    if (scrollBar)
        scrollBar->setScrollHeight(getContentSize().height);
}

}
