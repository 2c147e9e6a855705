/*
 * Offers the player's units for one slot and works out who may take it. readAgain takes a copy of
 * the deck, the cost that is left and the units that break a rule; sorting, marks and canTakeSlot
 * all work from these. They hold only until the next readAgain, so a change to the deck shows
 * after that.
 */
#include "game/screens/decks/editor/UnitBoxOrganizationLayer.h"

#include "game/master/owned/Unit2.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

namespace korvan {

bool UnitBoxOrganizationLayer::init(
    const AssetToken& assets, FastScrollView* view, const UnitOrganizationSelectParams& filled)
{
    // Set before the base's init, so that an override called from there already knows its slot.
    place = filled;
    setShouldUpdateOnEnter(true);
    return UnitBoxControlLayer::init(assets, view, UserData::getInstance()->getUnitBox());
}

void UnitBoxOrganizationLayer::readAgain()
{
    readDeck();
    UnitBoxControlLayer::readAgain();
    // Judged against the deck just read. Without a checker the set stays empty and nobody is
    // barred.
    if (place.deckRuleChecker)
        ruleBreakers = place.deckRuleChecker->findUnfitUnits(deck, place.slot, allUnits);
    refresh();
}

// Without a box the deck is empty, and without a level the budget is 0. With a limit of 100,
// others at 30 and 20 and a unit of 25 in the slot, 50 is left: the 25 isn't taken off, as that
// unit would make way.
void UnitBoxOrganizationLayer::readDeck()
{
    const auto box = DeckBox::get();
    deck = box ? box->getDeckByIndex(place.deckIndex) : Deck();
    const auto level = UserData::getInstance()->getUserInfoLevelMaster();
    affordableCost = level ? level->getMaxCost() : 0;
    for (const auto& [slot, unitId] : deck) {
        if (const auto member = deck.getUnit(unitId); member && slot != place.slot)
            affordableCost -= member->getUnitMaster()->getCost();
    }
}

void UnitBoxOrganizationLayer::showChoice()
{
    UnitBoxControlLayer::showChoice();
    Units units = getItems();
    // Units outside the deck share the highest key, and the stable sort keeps them in the order
    // the base gave them.
    std::ranges::stable_sort(units, {}, [this](const Unit& unit) {
        const int slot = findSlotOf(unit);
        return slot == NOT_IN_DECK ? std::numeric_limits<int>::max() : slot;
    });
    setData(std::move(units));
}

int UnitBoxOrganizationLayer::findSlotOf(const Unit& unit) const
{
    int found = NOT_IN_DECK;
    for (const auto& [slot, unitId] : deck)
        found = unitId == unit->getID() ? slot : found;
    return found;
}

// A unit of the deck only changes places, which adds no cost. For others the limit itself still
// fits: with 50 left, 50 passes and 51 doesn't.
bool UnitBoxOrganizationLayer::isTooCostly(const Unit& unit) const
{
    return findSlotOf(unit) == NOT_IN_DECK && unit->getUnitMaster()->getCost() > affordableCost;
}

bool UnitBoxOrganizationLayer::canTakeSlot(const Unit& unit) const
{
    const int slot = findSlotOf(unit);
    // Moving the leader into a filled slot is a swap and brings a new leader; into an empty one it
    // would leave the leader's slot bare.
    const bool leavesNoLeader = slot == Deck::LEADER && deck.getUnitId(place.slot).empty();
    return slot != place.slot && !leavesNoLeader && !isTooCostly(unit);
}

void UnitBoxOrganizationLayer::updateEachNodeVisibility(int, UnitNode* node, const Unit& unit)
{
    using Mark = UnitNode::CenterYellowLabelMode;
    node->setFavoriteSpriteVisibility(unit->getFavorite());
    // The first match wins, so a unit of the deck that also breaks a rule is marked as in the
    // deck. The veil below still covers it.
    node->setCenterYellowLabelMode(findSlotOf(unit) != NOT_IN_DECK ? Mark::InADeck
            : isTooCostly(unit)                                    ? Mark::TooCostly
            : ruleBreakers.contains(unit->getID())                 ? Mark::Barred
                                                                   : Mark::Hidden);
    node->setPenetrationSpriteVisibility(!canTakeSlot(unit) || ruleBreakers.contains(unit->getID()));
    if (getVisibleMultiSkillIconWithExistMultiSkill())
        node->setMultiSkillIconSpriteVisible();
}

}
