/*
 * Adds sorting, filters and an optional rental slot to the grid of owned units. init takes order
 * and filters from the player's settings before the base builds the grid. Later, readAgain
 * refreshes the lent unit's id, then the shown list, then the base's decks. allUnits holds the
 * whole list, while the grid's items are what is shown at the moment.
 */
#include "game/ui/unitbox/UnitBoxControlLayer.h"

#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/showSortedValue.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/RentalUnit.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {
constexpr int FIRST_DUMMY_NUMBER = 100;
}

void UnitBoxControlLayer::getRequiredContentAssets(AssetNames& files, const Units& units)
{
    for (const Unit& unit : units)
        UnitNode::getRequiredContentAssets(files, unit);
}

bool UnitBoxControlLayer::init(const AssetToken& assets, FastScrollView* view, Units units, RentalSlot slot)
{
    rentalSlot = slot;
    // Read before the grid is built, because updateEachNodeVisibility compares each unit with
    // lentUnitId.
    readLentUnit();
    allUnits = units;
    emptyBoxText = slot ? "unit_none_for_slot" : "";
    sortType = UserSettings::getDefaultSortType();
    isInReverse = UserSettings::isDefaultSortInReverse();
    filterTypes = UserSettings::getDefaultFilterTypes();
    return UnitBoxLayerBase::init(assets, view, std::move(units));
}

void UnitBoxControlLayer::readAgain()
{
    readLentUnit();
    showAgain();
    UnitBoxLayerBase::readAgain();
}

void UnitBoxControlLayer::addTutorialUnits(const Units& units)
{
    filterBy({});
    Units shown = getItems();
    for (const Unit& unit : units) {
        // The number follows the size of allUnits, which grows with each turn: with 30 units
        // listed, the first gets dummy130 and the next dummy131. The id is set on the caller's
        // unit itself.
        unit->setID("dummy" + std::to_string(FIRST_DUMMY_NUMBER + allUnits.size()));
        allUnits.push_back(unit);
        shown.push_back(unit);
    }
    setData(std::move(shown));
    fitScrollSize();
}

void UnitBoxControlLayer::updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit)
{
    using Mark = UnitNode::CenterYellowLabelMode;
    UnitBoxLayerBase::updateEachNodeVisibility(index, node, unit);
    if (!rentalSlot)
        return;
    const bool isLent = unit->getID() == lentUnitId;
    // With a slot, this replaces the label and veil that the base has just set, so decks and ticks
    // don't show.
    node->setCenterYellowLabelMode(isLent ? Mark::InADeck : Mark::Hidden);
    node->setPenetrationSpriteVisibility(isLent);
}

void UnitBoxControlLayer::updateNodeLabel(UnitNode* node, const Unit& unit)
{
    showSortedValue(*node, unit, sortType);
}

void UnitBoxControlLayer::readLentUnit()
{
    // The record is null without a slot, so rentalSlot is dereferenced below only when it has a
    // value.
    const auto record = rentalSlot ? UserData::getInstance()->getRentalUnit() : nullptr;
    const Unit lent = record ? record->getRentalUnit(*rentalSlot) : nullptr;
    lentUnitId = lent ? lent->getID() : "";
}

}
