/*
 * Lists the units and material pieces that have an evolution open to them. readAgain() renews the
 * snapshot in EvolveUnitSelection and gathers the candidates into baseUnits; showChoice() then
 * filters, sorts and divides a copy of them, so that baseUnits keeps what a filter hides. The
 * snapshot has to be renewed before the rows are divided, since canEvolve() judges by it.
 */
#include "game/screens/growth/evolving/EvolveUnitSetLayer.h"

#include "game/app/renewAfterRefetches.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/screens/growth/evolving/EvolveUnitSelection.h"
#include "game/screens/growth/evolving/EvolveUnitSetNode.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/ScrollMemory.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/UnitFilter.h"
#include "game/ui/unitbox/UnitSort.h"
#include "game/ui/units/showMaterial.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

// Makes a unit that the player doesn't own, of the kind that the lesson evolves, at the maximum
// level that its master gives.
std::shared_ptr<Unit2> makeLentUnit(const UnitEvolveMaster& lesson)
{
    const int level = lesson.getBeforeUnitMaster()->getMaxLevel(0);
    return std::make_shared<Unit2>(lesson.getBeforeUnitMasterID(), level, 1, 0);
}

}

void EvolveUnitSetLayer::getRequiredAssets(AssetNames& files)
{
    EvolveUnitSetNode::getRequiredAssets(files);
}

void EvolveUnitSetLayer::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<UnitEvolveMaster>& lesson)
{
    // A set, because evolutions can share a material and a material can itself be among the owned
    // kinds: each kind is asked for once.
    std::set<std::string> shown;
    const auto addRow = [&shown](const UnitEvolveMaster& evolution) {
        const auto materials = evolution.getMaterialUnitMasterIDList();
        shown.insert(evolution.getBeforeUnitMasterID());
        shown.insert(materials.begin(), materials.end());
    };
    for (const auto& [kind, count] : UserData::getInstance()->getUnitCounts()) {
        if (const auto evolution = UnitEvolveMaster::get(kind))
            addRow(*evolution);
    }
    // The unit of a lesson is lent, so the player's counts may lack its kind.
    if (lesson)
        addRow(*lesson);
    for (const std::string& kind : shown)
        UnitNode::getRequiredContentAssets(files, makeDisplayUnit(kind));
}

bool EvolveUnitSetLayer::init(const AssetToken& granted, FastScrollView* view)
{
    sortType = UserSettings::getDefaultSortType();
    isInReverse = UserSettings::isDefaultSortInReverse();
    filterTypes = UserSettings::getDefaultFilterTypes();
    // Starts without rows; onEnter() reads the box and fills them, in the order and with the
    // filter set above.
    build(granted, view, {});
    renewAfterRefetches(*this, token, [this] { keepPlace(*scroll, [this] { readAgain(); }); }, nullptr);
    return true;
}

void EvolveUnitSetLayer::onEnter()
{
    EvolutionList::onEnter();
    keepPlace(*scroll, [this] { readAgain(); }); // the player may have changed the box on another screen
    // Only the first entry goes to the top. Later ones keep the place, as the flag is cleared in
    // the same step that reads it.
    if (std::exchange(isFresh, false))
        scroll->scrollToTop();
}

void EvolveUnitSetLayer::readAgain()
{
    // The lent unit isn't in the box, so reading again would put the player's own units in its
    // place.
    if (isTutorialMode)
        return;
    EvolveUnitSelection::getInstance()->clear();
    baseUnits = findCandidates();
    showChoice();
}

EvolveUnitSetLayer::Units EvolveUnitSetLayer::findCandidates()
{
    Units found = UserData::getInstance()->getUnitBox();
    std::erase_if(found, [](const Unit& unit) { return !unit->hasAvailableEvolutionTable(); });
    for (const auto& stack : UserData::getInstance()->getMaterialBox(false)) {
        const Unit piece = stack->getUnit();
        if (piece && piece->hasAvailableEvolutionTable())
            found.insert(found.end(), stack->getCount(), piece);
    }
    return found;
}

void EvolveUnitSetLayer::showChoice()
{
    const auto decks = DeckBox::get();
    // Without decks no unit counts as a member of one.
    deckUnitIds = decks ? decks->getUnitIds() : std::set<std::string>();

    Units shown = baseUnits;
    UnitFilter::filter(shown, filterTypes);
    UnitSort::sort(shown, sortType, isInReverse);
    const auto& selection = *EvolveUnitSelection::getInstance();
    // Stable, so that both groups keep the sorted order: A, b, C, d, where only the capitals can
    // evolve, becomes A, C, b, d.
    std::ranges::stable_partition(shown, [&](const Unit& unit) { return selection.canEvolve(unit); });
    setData(std::move(shown));
    fitScrollSize();
    if (onControlCallback)
        onControlCallback();
}

void EvolveUnitSetLayer::filterBy(const FilterTypes& types)
{
    UnitBoxControlable::filterBy(types);
    scroll->scrollToTop();
}

void EvolveUnitSetLayer::addTutorialUnits(const UnitEvolveMaster& lesson)
{
    isTutorialMode = true;
    baseUnits = { makeLentUnit(lesson) };
    // Replaces the filter and order that init() took from the player's settings.
    controlBy({}, UnitBoxSortType::ACQUIRE, false);
    scroll->scrollToTop();
    scroll->setEnableScroll(false);
}

EvolveUnit EvolveUnitSetLayer::getCandidate(const Unit& unit) const
{
    return { unit, deckUnitIds.contains(unit->getID()) };
}

void EvolveUnitSetLayer::onTargetPressed(const Unit& unit)
{
    onEvolveUnitPressed(getCandidate(unit));
}

Ref<Node> EvolveUnitSetLayer::getItem(Node* reused, int index)
{
    // Gives null for a missing node as well as for one of another type, and a new row is made in
    // both cases.
    Ref<EvolveUnitSetNode> row = dynamic_cast<EvolveUnitSetNode*>(reused);
    if (!row)
        row = make<EvolveUnitSetNode>(token);
    row->setUnit(getCandidate(items[index]));
    // Has to follow setUnit(), as it reads the unit back from the thumbnail.
    row->setSortType(sortType);
    return row;
}

}
