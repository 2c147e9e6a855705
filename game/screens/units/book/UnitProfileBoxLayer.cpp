/*
 * Runs the grid of the profile book, from the list of units to the thumbnails and the touches on
 * them. init thins out the list, applies the saved filter and order, prepares the grid and then
 * hangs it into the scroll view. Cells are filled on demand in getItem, which may be given an old
 * cell to use again. A touch is turned into an index and then into a unit for the owner's
 * callbacks, though a tap passes tapHook first.
 */
#include "game/screens/units/book/UnitProfileBoxLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/Resources.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/listenToCells.h"
#include "game/ui/unitbox/showSortedValue.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float OFFSET = 10;
constexpr int FIRST_CELL_TAG = 100;
}

void UnitProfileBoxLayer::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Font::UI);
}

void UnitProfileBoxLayer::getRequiredContentAssets(AssetNames& files, const Units& units)
{
    for (const Unit& unit : units)
        UnitNode::getRequiredContentAssets(files, unit);
}

bool UnitProfileBoxLayer::init(const AssetToken& assets, FastScrollView* view, Units& units)
{
    token = assets;
    const auto transformed = UnitTransformationMaster::getAfterTransformationUnitIds();
    // `units` is the caller's own list, so these forms vanish there too. allUnits then takes over
    // what is left.
    std::erase_if(units, [&](const Unit& unit) { return transformed.contains(unit->getUnitMasterId()); });
    allUnits = units;

    setCascadeOpacityEnabled(true);
    setScroll(view);
    setOffsetX(OFFSET);
    setOffsetTop(OFFSET);
    setOffsetBottom(OFFSET);
    controlBy(UserSettings::getDefaultProfileFilterTypes(), UserSettings::getDefaultProfileSortType(),
        UserSettings::isDefaultProfileSortInReverse());
    prepare();

    // Without a callback the answer is false, so the touch is not used up and can still become a
    // tap.
    const auto hold = [this](int index) {
        if (!onUnitLongPressed)
            return false;
        return onUnitLongPressed(findUnitByIndex(index));
    };
    listenToCells(*this,
        {
            .onHeld = hold,
            .onTapped = [this](Point location) { onTapped(location); },
            .tapsMayStray = true,
        });
    view->getScrollLayer()->addChild(this);
    view->scrollToTop();
    return true;
}

void UnitProfileBoxLayer::setExtraFirstNode(Ref<Node> node)
{
    UnitThumbnailGrid::setExtraFirstNode(std::move(node));
    // The extra node changes the height of the content, so the size is fitted before the scroll to
    // the top that depends on it.
    fitScrollSize();
    scroll->scrollToTop();
}

Ref<Node> UnitProfileBoxLayer::getItem(Node* reused, int index)
{
    // Cells come from this method, so a reused one is known to be a UnitNode. It still shows its
    // former unit, which is why everything below is set anew.
    Ref<UnitNode> cell = reused ? Ref(static_cast<UnitNode*>(reused)) : UnitNode::create(token);
    const Unit& unit = items[index];
    // The tag follows the index, so cell 7 gets 107.
    cell->setTag(FIRST_CELL_TAG + index);
    cell->abilityLabelHidden = cell->showsOnlyWhatIsKnown = true;
    cell->setUnit(unit);
    // Virtual, so a derived grid can show more or less of a unit. This happens on reuse as well,
    // since another unit may have left the cell in a different state.
    updateEachNodeVisibility(index, cell, unit);
    // Hidden before showSortedValue runs, which comes last and has the final say on the value
    // shown.
    cell->setLevelLabelMode(UnitNode::LevelLabelMode::Hidden);
    showSortedValue(*cell, unit, sortType);
    return cell;
}

void UnitProfileBoxLayer::updateEachNodeVisibility(int, UnitNode* node, const Unit&)
{
    node->setProfileView();
}

void UnitProfileBoxLayer::onTapped(Point location)
{
    // A callback may close the screen.
    const Ref<UnitProfileBoxLayer> self = this;
    if (tapHook && tapHook(location))
        return;
    // A tap that hits no unit ends here without a callback or a refresh.
    if (const Unit unit = findUnitByIndex(getTouchedIndex(location))) {
        callIfSet(onUnitPressed, unit);
        // Runs after the callback, when `self` may be all that keeps this grid alive.
        refresh();
    }
}

}
