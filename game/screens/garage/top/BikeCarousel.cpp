/*
 * Moves a row of bikes by arrows, by swipes or by a knob on a bar. All of it hangs on position, a
 * fraction counted in bikes, from which place() derives the nodes, arrows, page number and knob.
 * Arrows and swipes set a target through glideTo(), update() carries position there, and rest()
 * ends the movement and calls onTurned. The bar skips the glide: it places the row directly and
 * calls onTurned whenever another bike comes to the middle. show() has to supply the bikes first.
 */
#include "game/screens/garage/top/BikeCarousel.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/bikes/BikeBox.h"

#include <algorithm>
#include <cmath>

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    PAGE = 1,
    PAGE_BACKING = 2,
    KNOB = 4,
    PREVIOUS = 14,
    MIDDLE = 22,
    TOUCH_AREA = 24,
    BAR = 25,
    ROW = 27,
    NEXT = 36,
    LEFT_OF_MIDDLE = 102,
};

constexpr float LARGE = 1.3f;
constexpr float SMALL = 0.8f;
constexpr int BIKES_ON_EACH_SIDE = 3; // one of them waits outside the screen
constexpr float GLIDE_SECONDS = 0.3f;
constexpr float LEAST_SWIPE = 0.2f; // of the way to the next bike
constexpr float BEYOND_BAR = 0.1f; // of its length: so far from either end a finger still means it
constexpr float KNOB_GRIPPED = 1.5f;
constexpr float FADE_SECONDS = 0.2f;

float middleOf(Node* node)
{
    return node->getPositionX() + node->getContentSize().width / 2;
}

}

bool BikeCarousel::init(const AssetToken& granted, LayoutLoaderNode& root)
{
    token = granted;
    layout = &root;
    pageLabel = root.child<Label>(PAGE);
    UIUtil::runSwingRepeatedly(root.child(PREVIOUS), false);
    UIUtil::runSwingRepeatedly(root.child(NEXT), true);
    root.onTap(PREVIOUS, [this] { turn(-1); });
    root.onTap(NEXT, [this] { turn(1); });
    for (const int tag : { PREVIOUS, NEXT })
        root.child<Button>(tag)->enableDoubleTapPrevension(false);
    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch); },
        .onMoved = [this](const Touch& touch) { moveTouch(touch); },
        .onEnded = [this](const Touch& touch) { endTouch(touch); },
        .onCancelled = [this](const Touch& touch) { endTouch(touch); },
    });
    scheduleUpdate();
    return true;
}

void BikeCarousel::show(const Bikes& newBikes, int index)
{
    bikes = newBikes;
    layout->child(ROW)->removeAllChildren();
    shown.clear();
    // A glide or grip that began with the old bikes would move the new row to a place that may not
    // exist.
    isGliding = false;
    grip = Grip::None;
    layout->setChildrenVisible({ KNOB, BAR }, bikes.size() > 1);
    layout->hideChildren({ PAGE, PAGE_BACKING });
    // Keeps the index within the row: of 5 bikes, index 7 becomes 4. For an empty row the upper
    // limit is 0 and not -1, as clamp needs its limits in order.
    restingIndex = std::clamp<float>(index, 0, std::max<float>(bikes.size(), 1) - 1);
    place(restingIndex);
}

int BikeCarousel::getCenterIndex() const
{
    // The nearest bike counts as the centre; halfway between two it is the later one, so 1.5 gives
    // 2.
    return static_cast<int>(std::lround(position));
}

void BikeCarousel::turn(int step)
{
    // A press during a movement is dropped, so quick presses don't add up.
    if (isMoving() || (isTurnable && !isTurnable()))
        return;
    showPage(true);
    glideTo(restingIndex + step);
}

void BikeCarousel::glideTo(float index)
{
    // Starts from where the row stands, which after a swipe lies between two bikes.
    glideStart = position;
    glideSeconds = 0;
    // A step beyond either end leads back to the last bike there.
    restingIndex = std::clamp<float>(index, 0, bikes.size() - 1);
    isGliding = true;
}

void BikeCarousel::rest(float index)
{
    isGliding = false;
    restingIndex = index;
    // Comes before onTurned, so that whoever listens already finds the new centre.
    place(index);
    showPage(false);
    callIfSet(onTurned);
}

void BikeCarousel::update(float seconds)
{
    if (!isGliding)
        return;
    // Halfway through the 0.3 seconds, a glide from 2 to 3 stands at 2.5. The last step goes
    // through rest(), which places the row exactly on its target however long the frame was.
    glideSeconds += seconds;
    if (glideSeconds < GLIDE_SECONDS)
        place(std::lerp(glideStart, restingIndex, glideSeconds / GLIDE_SECONDS));
    else
        rest(restingIndex);
}

void BikeCarousel::place(float index)
{
    position = index;
    // New nodes have to be there before the loop, which gives them their position and scale in the
    // same call.
    addMissingBikes();
    const float middle = middleOf(layout->child(MIDDLE));
    for (const auto& [bike, node] : shown) {
        const float distance = static_cast<float>(bike) - position;
        node->setPosition({ middle + distance * getSpacing(), layout->child(MIDDLE)->getPositionY() });
        // The middle bike has scale 1.3, one halfway to its neighbour's place 1.05, and any a full
        // place or more away 0.8.
        node->setScale(std::lerp(LARGE, SMALL, std::min(std::abs(distance), 1.0f)));
    }
    layout->child(PREVIOUS)->setVisible(getCenterIndex() > 0);
    layout->child(NEXT)->setVisible(getCenterIndex() + 1 < std::ssize(bikes));
    pageLabel->setString(tableText("common_number4", getCenterIndex() + 1, bikes.size()));
    for (const int tag : { PAGE, PAGE_BACKING, KNOB })
        layout->child(tag)->setPositionX(getKnobX(position));
}

float BikeCarousel::getSpacing() const
{
    return middleOf(layout->child(MIDDLE)) - middleOf(layout->child(LEFT_OF_MIDDLE));
}

void BikeCarousel::addMissingBikes()
{
    const int center = getCenterIndex();
    // Only bikes near the centre have nodes: with centre 5 those are 2 to 8. The node leaves the
    // row together with its entry, or it would stay there without being moved.
    std::erase_if(shown, [&](const auto& entry) {
        const bool isFar = std::abs(entry.first - center) > BIKES_ON_EACH_SIDE;
        if (isFar)
            entry.second->removeFromParent();
        return isFar;
    });
    // For an empty row this is -1, so the loop doesn't run.
    const int last = std::min<int>(center + BIKES_ON_EACH_SIDE, bikes.size() - 1);
    for (int index = std::max(center - BIKES_ON_EACH_SIDE, 0); index <= last; ++index) {
        const auto& skin = bikes[index]->getBikeSkinMaster();
        // A bike without a skin leaves its place in the row empty; the others keep their index.
        if (shown.contains(index) || !skin)
            continue;
        shown[index] = layout->child(ROW)->add(BikeDisplayNode::create(token, skin));
        shown[index]->setQavVisiblity(true, true, false, true);
    }
}

// The page's number comes with a touch and fades after it.
void BikeCarousel::showPage(bool visible)
{
    for (const int tag : { PAGE, PAGE_BACKING }) {
        Node* node = layout->child(tag);
        // A fade out still running would otherwise go on hiding the number under a new touch.
        node->stopAllActions();
        // Undoes the hiding in show(); after that only the opacity changes.
        node->setVisible(true);
        if (visible)
            node->setOpacity(255);
        else
            node->runAction(actions::fadeOut(FADE_SECONDS));
    }
    Node* knob = layout->child(KNOB);
    knob->stopAllActions();
    knob->runAction(actions::scaleTo(visible ? 0 : FADE_SECONDS, visible ? KNOB_GRIPPED : 1));
}

// The bar

float BikeCarousel::getKnobX(float index) const
{
    const Rect bar = layout->child(BAR)->getBoundingBox();
    // Half the knob's width is kept free at both ends, so that the knob never sticks out of the
    // bar.
    const float inset = layout->child(KNOB)->getContentSize().width / 2;
    // With 5 bikes, index 1 is a quarter of the way. A lone bike would divide by zero.
    const float share = bikes.size() > 1 ? index / (bikes.size() - 1) : 0;
    return std::lerp(bar.minX() + inset, bar.maxX() - inset, share);
}

float BikeCarousel::getIndexAt(Point location) const
{
    // The reverse of getKnobX(): with 5 bikes, a finger halfway gives 2, and one beyond an end
    // gives that end's bike. It needs at least two bikes, which beginTouch() makes sure of.
    const float start = getKnobX(0);
    const float end = getKnobX(bikes.size() - 1);
    const float share = (layout->convertToNodeSpace(location).x - start) / (end - start);
    return std::clamp(share, 0.0f, 1.0f) * (bikes.size() - 1);
}

void BikeCarousel::placeByBar(float index)
{
    const int before = getCenterIndex();
    place(index);
    // A drag reports many places between two bikes, so only a change of the middle one is passed
    // on.
    if (getCenterIndex() != before)
        callIfSet(onTurned);
}

// The finger

// It takes up a bike that still glides where it is.
bool BikeCarousel::beginTouch(const Touch& touch)
{
    // A second finger is ignored while the first one holds the row or the knob.
    if (bikes.size() < 2 || grip != Grip::None || (isTurnable && !isTurnable()))
        return false;
    const Rect bar = layout->child(BAR)->getWorldBoundingBox();
    // On a bar 400 wide, a touch up to 40 beyond either end still counts. Above and below, it is
    // half the knob's height.
    const Point reach(BEYOND_BAR * bar.size.width, layout->child(KNOB)->getContentSize().height / 2);
    const bool isOnBar = Rect(bar.origin - reach, Size(bar.size.width + 2 * reach.x, bar.size.height + 2 * reach.y))
                             .contains(touch.location);
    if (!isOnBar && !layout->child(TOUCH_AREA)->getWorldBoundingBox().contains(touch.location))
        return false;

    isGliding = false;
    grip = isOnBar ? Grip::Bar : Grip::Row;
    // May lie between two bikes when a glide was caught; moveTouch() adds the swipe to it, so the
    // row doesn't jump.
    grippedPosition = position;
    showPage(true);
    // A tap goes to a whole bike, while a later drag follows the finger in between.
    if (isOnBar)
        placeByBar(std::round(getIndexAt(touch.location)));
    return true;
}

void BikeCarousel::moveTouch(const Touch& touch)
{
    if (grip == Grip::Bar)
        placeByBar(getIndexAt(touch.location));
    else if (grip == Grip::Row)
        place(std::clamp<float>(grippedPosition + getSwipe(touch), 0, bikes.size() - 1));
}

// A swipe turns it by one bike, however long it was, or not at all.
void BikeCarousel::endTouch(const Touch& touch)
{
    // The grip is gone before rest() calls onTurned, so a listener doesn't find the row still
    // held.
    const Grip released = std::exchange(grip, Grip::None);
    if (released == Grip::Bar)
        return rest(std::round(position));
    if (released == Grip::None)
        return;
    const float swipe = getSwipe(touch);
    // Counted from restingIndex and not from position: resting at 2, a swipe of 0.7 leads to 3,
    // and one of 0.1 back to 2. If a glide was caught on its way, its target counts as the start.
    glideTo(restingIndex + (std::abs(swipe) < LEAST_SWIPE ? 0.0f : std::copysign(1.0f, swipe)));
    showPage(false);
}

// In bikes.
float BikeCarousel::getSwipe(const Touch& touch) const
{
    // A finger moving left gives a positive value, towards the next bike. With a spacing of 200,
    // 100 to the left is 0.5, and beyond one bike it is cut off.
    return std::clamp((touch.startLocation.x - touch.location.x) / getSpacing(), -1.0f, 1.0f);
}

}
