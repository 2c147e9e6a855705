/*
 * Shows the material stacks as a grid in which the player chooses how many pieces of each to use.
 * A tap goes through onTapped to openSelector, which adds a piece if there is room and marks the
 * stack in currentIndex; the refresh then has getItem put plus and minus buttons on that cell,
 * while a curtain covers the others. A press on a button runs step, until closeSelector clears the
 * mark. The amounts are kept in quantities by unit master id, so they don't depend on a cell's
 * place, and changes are reported to the running scene.
 */
#include "game/ui/unitbox/MaterialBoxLayerBase.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/Resources.h"
#include "game/base/callIfSet.h"
#include "game/base/leadingNumber.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/unitbox/ControlableSceneBase.h"
#include "game/ui/unitbox/listenToCells.h"
#include "game/ui/widgets/UnitCountNode.h"
#include "game/userdata/UserData.h"

#include <numeric>

namespace korvan {

using namespace engine;

namespace {

constexpr float BOTTOM_OFFSET = 182; // the last row's buttons need room
constexpr float RIGHT_OVERHANG = 25; // so do those of the last column
constexpr int FIRST_CELL_TAG = 1000;

// The curtain lies between the two cell levels, so it covers the closed cells but not the open
// one.
constexpr int CELL_Z = 10000;
constexpr int CURTAIN_Z = 15000;
constexpr int OPEN_CELL_Z = 20000;
constexpr char CURTAIN_TIMER[] = "curtain";

constexpr float SELECTOR_MARGIN = 10;
constexpr float REVEAL_SECONDS = 0.05f;
// Longer than the 0.05 seconds of the scroll, so the buttons wake up only when it has ended.
constexpr float SECONDS_UNTIL_REVEALED = 0.2f;

// As the stacks are listed.
auto getDisplayOrder(const std::shared_ptr<Unit2>& unit)
{
    const UnitMaster& kind = *unit->getUnitMaster();
    // A tuple compares from left to right, so the race matters only between stacks of the same
    // element, and the unit's own id only within one race.
    return std::tuple(kind.getElement(), leadingNumber(kind.getRaceMasterId()), leadingNumber(unit->getUnitMasterId()));
}

}

void MaterialBoxLayerBase::getRequiredAssets(AssetNames& files)
{
    OwnedUnitGrid::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Image::MaterialBoxCurtain));
}

bool MaterialBoxLayerBase::init(const AssetToken& assets, FastScrollView* view, Units units)
{
    setOffsetRight(RIGHT_OVERHANG);
    build(assets, view, std::move(units), BOTTOM_OFFSET);
    view->setContentSize({ view->getContentSize().width + RIGHT_OVERHANG, view->getContentSize().height });
    addCurtain();
    listenToCells(*this,
        {
            .isListening = [this] { return getTouchEnabledForWhile(); },
            .onHeld = [this](int index) { return currentIndex == NONE && showDetails(index); },
            .onStrayed = [this] { resetCurrentIndex(); },
            .onTapped = [this](Point location) { onTapped(location); },
        });
    return true;
}

Ref<Node> MaterialBoxLayerBase::getItem(Node* reused, int index)
{
    Ref<UnitNode> cell = reused ? Ref(static_cast<UnitNode*>(reused)) : UnitNode::create(token);
    const Unit& unit = items[index];
    const auto stack = MaterialUnit::get(unit->getUnitMasterId());
    cell->setTag(FIRST_CELL_TAG + index);
    cell->setUnit(unit);
    cell->setPossessionCount(stack ? stack->getCount() : 0);
    cell->setVisibleCountSprite(getQuantity(unit));
    cell->setFavoriteSpriteVisibility(unit->getFavorite());
    cell->setPenetrationSpriteVisibility(getAddableCount(unit) < 1);
    cell->setLocalZOrder(index == currentIndex ? OPEN_CELL_Z : CELL_Z);
    if (index == currentIndex)
        showSelector(*cell, unit);
    return cell;
}

MaterialBoxLayerBase::Unit MaterialBoxLayerBase::findUnitByUnitMasterId(const std::string& id) const
{
    return findUnit(id, &Unit2::getUnitMasterId);
}

MaterialBoxLayerBase::Units MaterialBoxLayerBase::readOwnedUnits() const
{
    Units units;
    for (const auto& stack : UserData::getInstance()->getMaterialBox(true)) {
        if (auto unit = stack->getUnit())
            units.push_back(std::move(unit));
    }
    return units;
}

void MaterialBoxLayerBase::resetCurrentIndex()
{
    if (currentIndex != NONE)
        closeSelector(NONE);
}

void MaterialBoxLayerBase::addCurtain()
{
    curtain = AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::MaterialBoxCurtain));
    curtain->setAnchorPoint({ 0, 0.5f });
    curtain->setVisible(false);
    addChild(curtain, CURTAIN_Z);
}

void MaterialBoxLayerBase::setVisibleCurtain(bool visible)
{
    curtain->setVisible(visible);
    if (!visible)
        return unschedule(CURTAIN_TIMER);
    followWindowWithCurtain();
    scheduleEveryFrame(CURTAIN_TIMER, [this](float) { followWindowWithCurtain(); }, Phase::Bindings);
}

void MaterialBoxLayerBase::followWindowWithCurtain()
{
    // The layer moves under the window, so its offset is taken off again: with a window 800 high
    // and the layer at -300, the curtain's middle goes to 400 + 300 = 700.
    curtain->setPositionY(scroll->getContentSize().height / 2 - scroll->getScrollLayer()->getPositionY());
}

void MaterialBoxLayerBase::onTapped(Point location)
{
    // A callback may close the screen.
    const Ref<MaterialBoxLayerBase> self = this;
    const int index = getTouchedIndex(location);
    if (!checkable) {
        if (const Unit unit = findUnitByIndex(index))
            callIfSet(onUnitPressed, unit, false);
    } else if (currentIndex == NONE) {
        openSelector(index);
    } else if (!isOnSelector(location)) {
        resetCurrentIndex();
    }
}

void MaterialBoxLayerBase::openSelector(int index)
{
    const Unit unit = findUnitByIndex(index);
    if (!unit || isVeiledFavorite(unit))
        return;
    // With no room left, a stack that has pieces chosen still opens, so that they can be taken
    // away; one with none has nothing to offer.
    const int addable = getAddableCount(unit);
    if (addable < 1 && getQuantity(unit) < 1)
        return;

    MenuSound::play(MenuSound::DECIDE01);
    // Worked out before addPiece changes the counts. If only 1 piece can be added, the tap takes
    // it and no selector opens; with 3, one is normally added and the selector opens with 2 to go.
    const bool isLastPiece = addable == 1 || (addable > 1 && isNextEnhanceOverflow(unit));
    if (addable > 0)
        addPiece(unit);
    if (!isLastPiece) {
        currentIndex = index;
        setVisibleCurtain(true);
    }
    refresh();
}

void MaterialBoxLayerBase::showSelector(UnitNode& cell, const Unit& unit)
{
    removeSelector();
    openCell = &cell;
    cell.createCountNode(getQuantity(unit), getAddableCount(unit));
    UnitCountNode* selector = cell.getCountNode();
    selector->getPlusButton()->setResting(true);
    selector->getMinusButton()->setResting(true);
    selector->setOnPlusCallback([this](int) { step(true); });
    selector->setOnMinusCallback([this](int) { step(false); });
    cell.showCoutNode([this](Rect box) { revealSelector(box); });
}

void MaterialBoxLayerBase::removeSelector()
{
    if (openCell)
        std::exchange(openCell, nullptr)->removeCountNode();
}

void MaterialBoxLayerBase::revealSelector(const Rect& selector)
{
    const Rect window = scroll->getViewRect();
    // Up to 10 units may stick out before the list moves. With the window's top at 800 and the
    // selector's at 830, over is 20 and the distance -40, which brings the selector's top to 790,
    // 10 inside the window.
    const float over = selector.maxY() - SELECTOR_MARGIN - window.maxY();
    const float under = window.minY() - selector.minY() - SELECTOR_MARGIN;
    float distance = 0;
    if (over > 0)
        distance = -(over + 2 * SELECTOR_MARGIN);
    else if (under > 0)
        distance = under + 2 * SELECTOR_MARGIN;
    if (distance == 0)
        return enableSelector();

    callIfSet(willAutoScrollCallback);
    scroll->scrollToPoint({ 0, scroll->getScrollLayer()->getPositionY() + distance }, true, REVEAL_SECONDS);
    scheduleOnce("revealed", SECONDS_UNTIL_REVEALED, [this] {
        enableSelector();
        callIfSet(didAutoScrollCallback);
    });
}

void MaterialBoxLayerBase::enableSelector()
{
    if (!openCell)
        return;
    openCell->getCountNode()->getPlusButton()->setResting(false);
    openCell->getCountNode()->getMinusButton()->setResting(false);
}

void MaterialBoxLayerBase::closeSelector(int nextIndex)
{
    removeSelector();
    // Set before the refresh, because getItem would otherwise build the selector again on the same
    // cell.
    currentIndex = nextIndex;
    setVisibleCurtain(false);
    refresh();
}

bool MaterialBoxLayerBase::isOnButton(Point location) const
{
    const UnitCountNode* buttons = openCell ? openCell->getCountNode() : nullptr;
    return buttons
        && (buttons->getPlusButton()->getWorldBoundingBox().contains(location)
            || buttons->getMinusButton()->getWorldBoundingBox().contains(location));
}

// The open stack, the place below it that its buttons reach into, and their edges, which stand out on both sides.
bool MaterialBoxLayerBase::isOnSelector(Point location) const
{
    const Node* cell = getCell(currentIndex);
    if (!cell)
        return false;
    // y grows upwards, so the area is doubled downwards: a cell from 300 to 400 counts as 200 to
    // 400.
    Rect area = cell->getWorldBoundingBox();
    area.origin.y -= area.size.height;
    area.size.height *= 2;
    return area.contains(location) || isOnButton(location);
}

void MaterialBoxLayerBase::addPiece(const Unit& unit)
{
    checkUnit(unit);
    callIfSet(onCountPressed, unit, true);
}

void MaterialBoxLayerBase::step(bool up)
{
    const Unit unit = findUnitByIndex(currentIndex);
    if (!unit || (up ? getAddableCount(unit) : getQuantity(unit)) < 1)
        return;

    if (up) {
        addPiece(unit);
    } else {
        uncheckUnit(unit);
        callIfSet(onCountPressed, unit, false);
    }
    // A refresh here would rebuild the selector and put its buttons to rest, so only the number on
    // the open cell is changed.
    if (openCell)
        openCell->setVisibleCountSprite(getQuantity(unit));
    // Closes when the last possible piece was added or the last chosen one taken away. The mark
    // isn't NONE, so if the same touch still arrives as a tap, onTapped just clears it instead of
    // opening a stack.
    if ((up ? getAddableCount(unit) : getQuantity(unit)) < 1)
        closeSelector(CLOSED_UNDER_FINGER);
}

// The pieces that are chosen

int MaterialBoxLayerBase::getCheckCount() const
{
    return std::accumulate(
        quantities.begin(), quantities.end(), 0, [](int sum, const auto& chosen) { return sum + chosen.second; });
}

void MaterialBoxLayerBase::checkUnit(const Unit& unit)
{
    // The limits aren't checked here; openSelector and step ask getAddableCount first. A new id
    // starts from 0.
    ++quantities[unit->getUnitMasterId()];
    reportCheckCount();
}

void MaterialBoxLayerBase::uncheckUnit(const Unit& unit)
{
    // The entry stays in the map at 0, and getCheckedUnits leaves it out.
    if (getQuantity(unit) > 0)
        --quantities[unit->getUnitMasterId()];
    reportCheckCount();
}

void MaterialBoxLayerBase::clearCheck()
{
    // A maxCheckable set to anything else is lost here and has to be set again afterwards.
    maxCheckable = DEFAULT_MAX_CHECKABLE;
    quantities.clear();
    reportCheckCount();
    refresh();
}

void MaterialBoxLayerBase::setCheckedUnits(const Units& units)
{
    // Adds to what is already chosen, and a unit listed twice counts as two pieces.
    for (const Unit& unit : units)
        checkUnit(unit);
    refresh();
}

MaterialBoxLayerBase::Quantities MaterialBoxLayerBase::getCheckedUnits()
{
    // Must come first: afterwards a quantity above 0 belongs to a unit that can still be found, so
    // no null unit reaches getDisplayOrder.
    dropLostChecks();
    Quantities chosen;
    for (const auto& [id, quantity] : quantities) {
        if (quantity > 0)
            chosen.emplace_back(findUnitByUnitMasterId(id), quantity);
    }
    std::ranges::sort(chosen, std::less(), [](const auto& stack) { return getDisplayOrder(stack.first); });
    return chosen;
}

void MaterialBoxLayerBase::dropLostChecks()
{
    const int before = getCheckCount();
    for (auto& [id, quantity] : quantities) {
        const Unit unit = findUnitByUnitMasterId(id);
        const auto stack = unit && !isVeiledFavorite(unit) ? MaterialUnit::get(id) : nullptr;
        // With 5 chosen and 3 left in the stack, 3 remain; a stack that is gone or veiled goes to
        // 0.
        quantity = std::min(quantity, stack ? stack->getCount() : 0);
    }
    // Quantities can only shrink above, so an equal total means that none of them changed.
    if (getCheckCount() != before)
        reportCheckCount();
}

int MaterialBoxLayerBase::calcurateRestCount(const Unit& unit) const
{
    const auto stack = MaterialUnit::get(unit->getUnitMasterId());
    // The smaller of two rests: a stack of 5 with 2 chosen leaves 3, but with 9 of 10 pieces
    // chosen in all, only 1 can be added. The result can fall below 0, which getAddableCount cuts
    // off.
    return std::min((stack ? stack->getCount() : 0) - getQuantity(unit), maxCheckable - getCheckCount());
}

bool MaterialBoxLayerBase::isVeiledFavorite(const Unit& unit) const
{
    return grayoutWithFavorite && unit->getFavorite();
}

int MaterialBoxLayerBase::getAddableCount(const Unit& unit)
{
    return isVeiledFavorite(unit) || shouldShowGrayout(unit) ? 0 : std::max(calcurateRestCount(unit), 0);
}

int MaterialBoxLayerBase::getQuantity(const Unit& unit) const
{
    auto chosen = quantities.find(unit->getUnitMasterId());
    return chosen == quantities.end() ? 0 : chosen->second;
}

void MaterialBoxLayerBase::reportCheckCount() const
{
    if (auto* scene = runningSceneAs<ControlableSceneBase>())
        callIfSet(scene->getSelectedMaterialCountCallback(), getCheckCount());
}

}
