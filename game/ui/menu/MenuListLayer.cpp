/*
 * Stacks rows from the top down inside a scroll view and turns touches on them into selections and
 * long presses. updateList swaps the rows and lays them out, which has an effect only once
 * setupScroll has set the view. beginTouch stores pressedIndex, and the long press and endTouch
 * both read it. A selection then locks out new touches for a second.
 */
#include "game/ui/menu/MenuListLayer.h"

#include "engine/text/Label.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/UIUtil.h"
#include "game/ui/menu/rows/MenuItemNode.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/ScrollMemory.h"

#include <ranges>

namespace korvan {

using namespace engine;

namespace {

constexpr int LIST_TAG = 1000;

constexpr float HELP_HEIGHT = 57;
constexpr float HELP_Y = 41;
constexpr float HELP_SCALE = 11.f / 19;

constexpr float SELECTION_LOCK_SECONDS = 1;
constexpr char UNLOCK_TIMER[] = "updateEnableItem";

}

void MenuListLayer::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Font::UI));
}

bool MenuListLayer::init(const AssetToken& grant)
{
    token = grant;

    helpLabel = add(Label::create());
    helpLabel->setBitmapFont(
        autoasset::AutoAsset::getInstance()->getAssetPath(token, Resources::getPath(Resources::Font::UI)));
    helpLabel->setScale(HELP_SCALE);
    helpLabel->setVisible(false);

    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch); },
        .onMoved = [this](const Touch& touch) { press.move(touch); },
        .onEnded = [this](const Touch& touch) { endTouch(touch); },
        .onCancelled = [this](const Touch&) { press.end(); },
    });
    return true;
}

void MenuListLayer::onEnter()
{
    ColorLayer::onEnter();
    // A press or a lock left over from an earlier stay on the stage would make beginTouch refuse
    // every touch.
    press.end();
    unschedule(UNLOCK_TIMER);
    selectionLocked = false;
}

void MenuListLayer::setupScroll(FastScrollView* view)
{
    scrollView = view;
    view->getScrollLayer()->addChild(this, 1, LIST_TAG);
}

void MenuListLayer::updateList(Nodes nodes, bool scrollsToTop)
{
    // pressedIndex refers to the old rows, so a finger that is still down must not choose one of
    // the new ones.
    press.spoil();
    // What runs in a row goes on when the row is listed again, now or later.
    for (auto& earlier : std::exchange(items, std::move(nodes)))
        earlier->detachFromParent();
    for (auto& item : items | std::views::reverse) {
        if (!anchorBottomLeft)
            item->setAnchorPoint(ANCHOR_CENTER);
        // A node that is in the list twice has a parent by its second turn and is not added again.
        if (!item->getParent())
            addChild(item);
    }
    updateItemsPosition(scrollsToTop);
}

void MenuListLayer::setHelpMessage(const std::string& message)
{
    helpLabel->setString(message);
    helpLabel->setVisible(!message.empty());
    updateItemsPosition(true);
}

float MenuListLayer::roomFor(const Node* node) const
{
    // The gap is counted with each node, and a null node takes up neither height nor gap.
    return node ? node->getContentSize().height + margins.between : 0;
}

float MenuListLayer::roomFor(std::span<const Ref<Node>> nodes) const
{
    float height = 0;
    for (auto& node : nodes)
        height += roomFor(node);
    return height;
}

float MenuListLayer::getBottomMargin() const
{
    // roomFor counts a gap for each row, one more than there are spaces between them, so one is
    // taken off. Three rows of 100 with gaps of 4 and a bottom margin of 10 need 312 + 6 = 318.
    return margins.bottom - margins.between + (helpLabel->isVisible() ? HELP_HEIGHT : 0);
}

void MenuListLayer::updateItemsPosition(bool scrollsToTop)
{
    if (!scrollView)
        return;

    // A list that is shorter than the view hangs from its top.
    Size view = scrollView->getContentSize();
    float needed = margins.top + roomFor(topMargin) + roomFor(items) + getBottomMargin();
    scrollContentSize = { view.width, std::max(needed, view.height) };

    float middle = view.width / 2;
    // Positions grow upwards, so `bottom` starts near the full height and sinks by the room of
    // each row.
    float bottom = scrollContentSize.height - margins.top - roomFor(topMargin);
    if (topMargin) {
        topMargin->setAnchorPoint({ 0.5, 0 });
        topMargin->setPosition({ middle, bottom });
        if (topMargin->getParent() != this)
            addChild(topMargin);
    }
    for (int index = 0; auto& item : items) {
        bottom -= roomFor(item);
        // With `bottom` at 286, a row 100 high is placed at 286 by its corner, or at 336 by its
        // centre.
        item->setPosition(
            anchorBottomLeft ? Point(0, bottom) : Point(middle, bottom + item->getContentSize().height / 2));
        item->setLocalZOrder(index++);
    }
    helpLabel->setPosition({ middle, HELP_Y });

    const auto resize = [this] { scrollView->setScrollSize(scrollContentSize); };
    if (scrollsToTop) {
        resize();
        scrollView->scrollToTop();
    } else if (scrollView->getScrollSize().height != scrollContentSize.height) // else it may go on gliding
        keepPlace(*scrollView, resize);
}

void MenuListLayer::scrollToIndex(int index, bool animated)
{
    if (items.empty())
        return;

    float offset = helpLabel->isVisible() ? HELP_HEIGHT : 0;
    // Adds up the rows below the wanted one, which brings its lower edge to the bottom of the
    // view. Two rows of 100 below it, with gaps of 4, give 208. The clamp turns an index past the
    // end into no rows and a negative one into all of them.
    offset += roomFor(std::span(items).subspan(std::clamp<long>(index + 1L, 0, std::ssize(items))));
    if (offset > 0)
        offset += margins.bottom - margins.between;
    // Stops at the top of the list, so the first rows do not get pulled down with empty space
    // above them.
    offset = std::min(offset, scrollContentSize.height - scrollView->getContentSize().height);
    scrollView->scrollToPoint({ 0, -offset }, animated);
}

int MenuListLayer::getTouchedIndex(Point location) const
{
    // Rows that are scrolled out of the view still have a place on the screen, so the view itself
    // is tested first.
    if (!scrollView || !UIUtil::containLocation(scrollView, location))
        return NONE;
    auto hit = std::ranges::find_if(items, [&](auto& item) { return UIUtil::containLocation(item, location); });
    return hit == items.end() ? NONE : static_cast<int>(hit - items.begin());
}

bool MenuListLayer::beginTouch(const Touch& touch)
{
    // While one finger is down, a second one is refused, as there is only one pressedIndex.
    if (!touchEnabledForWhile || selectionLocked || press.isDown())
        return false;
    pressedIndex = getTouchedIndex(touch.location);
    if (pressedIndex == NONE)
        return false;

    press.begin([this] {
        // The reference keeps the row alive if the callback rebuilds the list.
        Ref<Node> item = items[pressedIndex];
        return onLongPressedCallback && onLongPressedCallback(pressedIndex, item.get());
    });
    return true;
}

void MenuListLayer::endTouch(const Touch& touch)
{
    // The release only has to be on some row; the one that was pressed is chosen.
    if (!press.end() || getTouchedIndex(touch.location) == NONE)
        return;

    Ref<Node> item = items[pressedIndex];
    auto* row = dynamic_cast<MenuItemNode*>(item.get());
    bool isLocked = row && row->isLocked();
    // A locked row without a message, or an open one without a callback, has nothing to do and so
    // does not lock the list.
    if (isLocked ? row->getLockedMessage().empty() : !onSelectedCallback)
        return;

    // Locked before the callback runs, so a quick second tap cannot select again while the first
    // is being answered.
    lockSelection();
    if (!isLocked)
        return callIfSet(onSelectedCallback, pressedIndex, item.get(), touch.location);
    MenuSound::play(MenuSound::LOCKED);
    row->showLockedMessage();
}

void MenuListLayer::lockSelection()
{
    selectionLocked = true;
    // onEnter cancels this timer by the same name.
    scheduleOnce(UNLOCK_TIMER, SELECTION_LOCK_SECONDS, [this] { selectionLocked = false; });
}

}
