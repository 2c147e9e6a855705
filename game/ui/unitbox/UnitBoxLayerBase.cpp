/*
 * Draws owned units as cells with their marks and turns taps into ticks and callbacks. A tap goes
 * from listenToCells to onTapped, which asks about transparency and veil just as the drawing does,
 * and then hands the unit to a callback, tapVeiledUnit or tapUnit. Ticks are unit ids in
 * checkedUnitIds; whatever changes them reports the new count to the running scene. Membership in
 * decks comes from a set that is read at init and at each readAgain, not from the deck box itself.
 */
#include "game/ui/unitbox/UnitBoxLayerBase.h"

#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/ControlableSceneBase.h"
#include "game/ui/unitbox/listenToCells.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float BOTTOM_OFFSET = 92;
constexpr int FIRST_CELL_TAG = 100;
}

void UnitBoxLayerBase::getRequiredContentAssets(AssetNames& files, const Units& units)
{
    for (const Unit& unit : units) {
        UnitNode::getRequiredContentAssets(files, unit);
        UnitVoiceEngine::getRequiredContentAssets(files, unit);
    }
}

bool UnitBoxLayerBase::init(const AssetToken& assets, FastScrollView* view, Units units)
{
    // Must come before build, since cells ask isInDeck for their label.
    readDecks();
    build(assets, view, std::move(units), BOTTOM_OFFSET);
    listenToCells(*this,
        {
            .isListening = [this] { return getTouchEnabledForWhile(); },
            .onHeld = [this](int index) { return showDetails(index); },
            .onTapped = [this](Point location) { onTapped(location); },
        });
    return true;
}

void UnitBoxLayerBase::setExtraFirstNode(Ref<Node> node)
{
    OwnedUnitGrid::setExtraFirstNode(std::move(node));
    // The extra node changes how much there is to scroll, so the size is fitted before the view
    // goes to its top.
    fitScrollSize();
    scroll->scrollToTop();
}

void UnitBoxLayerBase::setCheckExtraNodePressed(std::function<bool(Point, Node*)> test)
{
    checkExtraNodePressed = std::move(test);
}

Ref<Node> UnitBoxLayerBase::getItem(Node* reused, int index)
{
    Ref<UnitNode> cell = reused ? Ref(static_cast<UnitNode*>(reused)) : UnitNode::create(token);
    const Unit& unit = items[index];
    // Tags follow the position in the list: index 0 gets 100, index 7 gets 107.
    cell->setTag(FIRST_CELL_TAG + index);
    cell->setUnit(unit);
    updateEachNodeVisibility(index, cell, unit);
    cell->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    updateNodeLabel(cell, unit);
    cell->setVisibleCheckMark(isChecked(unit));
    return cell;
}

void UnitBoxLayerBase::updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit)
{
    using Mark = UnitNode::CenterYellowLabelMode;
    node->setFavoriteSpriteVisibility(unit->getFavorite());
    node->setCenterYellowLabelMode(isInDeck(unit) ? Mark::InADeck : Mark::Hidden);
    node->setPenetrationSpriteVisibility(shouldShowGrayout(index, unit));
    node->setTransparent(shouldShowTransparent(unit));
    if (showsMultiSkillIcons)
        node->setMultiSkillIconSpriteVisible();
}

bool UnitBoxLayerBase::shouldShowGrayout(int, const Unit& unit)
{
    // One reason is enough for the veil. A ticked unit is veiled by its own tick, which is why
    // unticking happens in tapVeiledUnit. With a limit of ten, the tenth tick veils the whole
    // list, and taking one away opens the units that no other reason veils.
    return (grayoutWithFavorite && unit->getFavorite()) //
        || (grayoutWithParty && isInDeck(unit)) //
        || (grayoutWithLevelMax && unit->isLevelAndSkillLevelMax()) //
        || isChecked(unit) || getCheckCount() >= maxCheckable //
        || (grayoutWithCannotWakeupAbility && !unit->canWakeupAbility())
        || (grayoutWithCannotMultiEvolve && !unit->canMultiEvolve());
}

UnitBoxLayerBase::Unit UnitBoxLayerBase::findUnitByUnitId(const std::string& id) const
{
    return findUnit(id, &Unit2::getID);
}

UnitBoxLayerBase::Units UnitBoxLayerBase::readOwnedUnits() const
{
    return UserData::getInstance()->getUnitBox();
}

bool UnitBoxLayerBase::isInDeck(const Unit& unit) const
{
    return unitIdsInDecks.contains(unit->getID());
}

void UnitBoxLayerBase::readDecks()
{
    auto decks = UserData::getInstance()->getDeckBox();
    // Without a deck box the set is empty, and no unit counts as being in a deck.
    unitIdsInDecks = decks ? decks->getUnitIds() : std::set<std::string>();
}

void UnitBoxLayerBase::onTapped(Point location)
{
    // A callback may close the screen.
    const Ref<UnitBoxLayerBase> self = this;
    // A tap outside the visible part of the list skips this test, even if the extra node has been
    // scrolled to that place.
    if (getExtraFirstNode() && checkExtraNodePressed && scroll->getViewRect().contains(location)
        && checkExtraNodePressed(location, getExtraFirstNode()))
        return;

    const int index = getTouchedIndex(location);
    const Unit unit = findUnitByIndex(index);
    if (!unit)
        return;
    // Transparency is asked first, so a unit that is both transparent and veiled gets only this
    // callback and keeps any tick it has.
    if (shouldShowTransparent(unit))
        callIfSet(onTransparentUnitPressed, unit);
    else if (shouldShowGrayout(index, unit))
        tapVeiledUnit(unit);
    else
        tapUnit(unit);
}

void UnitBoxLayerBase::tapVeiledUnit(const Unit& unit)
{
    // A unit that is veiled for another reason is only reported. A ticked one loses its tick,
    // whatever else veils it.
    if (!isChecked(unit))
        return callIfSet(onGrayUnitPressed, unit);

    MenuSound::play(MenuSound::CANCEL);
    uncheckUnit(unit);
    // The tick is already gone here, so a callback that asks for the count gets the new one: two
    // after the third was taken away.
    callIfSet(onUnitPressed, unit, false);
    refresh();
}

// A list with a veil of its own may leave units open when no more can be ticked.
void UnitBoxLayerBase::tapUnit(const Unit& unit)
{
    if (checkable && getCheckCount() >= maxCheckable)
        return callIfSet(onUnitPressed, unit, false);
    if (checkable) {
        MenuSound::play(MenuSound::DECIDE01);
        checkUnit(unit);
    }
    // Where units can't be checked, this is all that a tap does apart from the refresh. Otherwise
    // the tick is already set when the callback runs.
    callIfSet(onUnitPressed, unit, true);
    refresh();
}

// The ticks

void UnitBoxLayerBase::checkUnit(const Unit& unit)
{
    // A unit that is ticked already keeps its place in the order, and the count is reported all
    // the same. The limit isn't tested here but in tapUnit.
    if (!isChecked(unit))
        checkedUnitIds.push_back(unit->getID());
    reportCheckCount();
}

void UnitBoxLayerBase::uncheckUnit(const Unit& unit)
{
    std::erase(checkedUnitIds, unit->getID());
    reportCheckCount();
}

void UnitBoxLayerBase::clearCheck()
{
    maxCheckable = DEFAULT_MAX_CHECKABLE;
    checkedUnitIds.clear();
    reportCheckCount();
    refresh();
}

void UnitBoxLayerBase::setCheckedUnits(const Units& units)
{
    // Ticks that are already there stay, and the new ones follow them. The count is reported once
    // for each unit, while the cells are refreshed once at the end.
    for (const Unit& unit : units)
        checkUnit(unit);
    refresh();
}

UnitBoxLayerBase::Units UnitBoxLayerBase::getCheckedUnits()
{
    // Ids without a unit have to go first, or the search below would put nulls into the result.
    dropLostChecks();
    Units units;
    for (const std::string& id : checkedUnitIds)
        units.push_back(findUnitByUnitId(id));
    return units;
}

void UnitBoxLayerBase::dropLostChecks()
{
    const auto isLost = [this](const std::string& id) {
        // The search covers units that a filter hides, so filtering alone costs no unit its tick.
        const Unit unit = findUnitByUnitId(id);
        return !unit || (grayoutWithFavorite && unit->getFavorite());
    };
    if (std::erase_if(checkedUnitIds, isLost) > 0)
        reportCheckCount();
}

bool UnitBoxLayerBase::isChecked(const Unit& unit) const
{
    return std::ranges::find(checkedUnitIds, unit->getID()) != checkedUnitIds.end();
}

void UnitBoxLayerBase::reportCheckCount() const
{
    // The count goes to whichever scene is running; if that isn't a ControlableSceneBase, nothing
    // is reported.
    if (auto* scene = runningSceneAs<ControlableSceneBase>())
        callIfSet(scene->getSelectedUnitCountCallback(), getCheckCount());
}

}
