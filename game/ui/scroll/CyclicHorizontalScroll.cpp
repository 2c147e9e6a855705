/*
 * Lays pages side by side, shifts them all together and carries those that leave one end round to
 * the other. A drag goes through moveEachNode, which moves and wraps at once and takes the page
 * over the window's centre as current; a swipe, an arrow or the end of a touch goes through
 * moveToNode, which runs one tagged action on the row. That tag is what isGliding looks for, and
 * it blocks a second glide. The flag settled links touch and glide: it tells whether a swipe has
 * dealt with the touch, and later whether the closing glide is done.
 */
#include "game/ui/scroll/CyclicHorizontalScroll.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/fingers.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int GLIDE_ACTION = 1;
constexpr float GLIDE_EASING = 1.5f;

float halfWidthOf(const Node& page)
{
    return page.getContentSize().width / 2;
}

}

CyclicHorizontalScroll::CyclicHorizontalScroll()
{
    setCascadeOpacityEnabled(true);
    setIgnoreAnchorForPosition(false);
    setDirection(SwipeGesture::RIGHT | SwipeGesture::LEFT);
    setTarget([this](const SwipeGesture& swipe) { didRecognizeGesture(swipe); });
}

void CyclicHorizontalScroll::spanDisplay()
{
    setVisibleSize({ visibleSize().width, getContentSize().height });
    // Moves left from wherever the row stands now, so a second call would shift it again.
    setPositionX(getPositionX() - ScreenResolution::getOffsetXForSuperWideScreen());
}

void CyclicHorizontalScroll::addChildWithIndex(Ref<Node> page, int index)
{
    addChildWithIndex(page, page->getLocalZOrder(), index);
}

void CyclicHorizontalScroll::addChildWithIndex(Ref<Node> page, int zOrder, int index)
{
    addChildWithIndex(page, zOrder, page->getTag(), index);
}

void CyclicHorizontalScroll::addChildWithIndex(Ref<Node> page, int zOrder, int tag, int index)
{
    page->setIgnoreAnchorForPosition(false);
    page->setAnchorPoint(ANCHOR_CENTER);
    // A new number yields a null entry here and nothing is removed. A page added again under its
    // own number leaves its parent first, and the Refs keep it alive meanwhile.
    if (Ref<Node> replaced = std::exchange(nodes[index], page))
        removeChild(replaced);
    addChild(page, zOrder, tag);
}

void CyclicHorizontalScroll::removeAllChildren()
{
    stopPages();
    // The map is emptied before the pages go, and the exchanged copy holds them until the loop
    // ends. Each page loses its own children too, so a page used again comes back bare.
    for (auto& [index, page] : std::exchange(nodes, {})) {
        page->removeAllChildren();
        page->removeFromParent();
    }
    currentNodeIndex = touchedNodeIndex = 0;
    nodesWidth = 0;
    dragged = false;
}

void CyclicHorizontalScroll::setUpNodes()
{
    nodesWidth = calcNodesWidth();
    if (nodes.empty())
        return;
    stopPages();
    if (!getCurrentNode())
        currentNodeIndex = nodes.begin()->first;

    float left = 0;
    for (auto& [index, page] : nodes) {
        page->setPosition({ left + halfWidthOf(*page), getContentSize().height / 2 });
        left += page->getContentSize().width;
    }
    // With a window of 300 and three pages of 300, the centres start at 150, 450 and 750. If page
    // 1 is current, the shift is -300 and they end at -150, 150 and 450.
    moveEachNode(getWindowWidth() / 2 - getCurrentNode()->getPositionX());
    updateTouchableFrame();
}

Node* CyclicHorizontalScroll::getNodeByIndex(int index) const
{
    auto found = nodes.find(index);
    return found == nodes.end() ? nullptr : found->second.get();
}

bool CyclicHorizontalScroll::checkChildrenIndex() const
{
    // The keys are sorted and unique, so the two ends prove there is no gap: 0, 1, 3 fails because
    // the last key isn't 2.
    return nodes.empty() || (nodes.begin()->first == 0 && nodes.rbegin()->first == getNodeCount() - 1);
}

bool CyclicHorizontalScroll::checkChildrenWidth() const
{
    // A page that wraps must fit into what the row has beyond the window. Two pages of 300 pass in
    // a window of 300; two of 200 fail, as only 100 is left over.
    float widestAllowed = calcNodesWidth() - getWindowWidth();
    auto isTooWide = [=](auto& page) { return page.second->getContentSize().width > widestAllowed; };
    return nodes.size() == 1 || std::ranges::none_of(nodes, isTooWide);
}

bool CyclicHorizontalScroll::getDeckRuleStatusByCurrentNodeIndex() const
{
    auto found = deckRuleStatus.find(currentNodeIndex);
    return found == deckRuleStatus.end() || found->second;
}

void CyclicHorizontalScroll::setArrows(Node* previous, Node* next, ArrowCallback onTouched)
{
    previousArrow = previous;
    nextArrow = next;
    onArrowTouched = onTouched ? std::move(onTouched) : [this](bool isNext) {
        if (isNext ? goNextNode() : goPrevNode())
            MenuSound::play(MenuSound::DECIDE01);
    };
    UIUtil::runSwingRepeatedly(previous, false);
    UIUtil::runSwingRepeatedly(next, true);
}

// False when the touch is on neither.
bool CyclicHorizontalScroll::touchArrow(Point location) const
{
    for (const auto& arrow : { previousArrow, nextArrow }) {
        if (arrow && arrow->isVisibleInTree() && arrow->getWorldBoundingBox().contains(location)) {
            onArrowTouched(arrow == nextArrow);
            return true;
        }
    }
    return false;
}

void CyclicHorizontalScroll::moveEachNode(float shift)
{
    if (!isCyclic)
        shift = limitToEnds(shift);
    for (auto& [index, page] : nodes) {
        float x = page->getPositionX() + shift;
        x += getWrap(*page, x);
        page->setPositionX(x);
        page->setVisible(isInWindow(*page, x));
        // At exactly half a page's width neither neighbour qualifies, and the old index stays.
        if (std::abs(x - getWindowWidth() / 2) < halfWidthOf(*page))
            currentNodeIndex = index;
    }
}

bool CyclicHorizontalScroll::moveToNode(int index)
{
    Node* target = getNodeByIndex(index);
    if (isGliding() || !target)
        return false;

    float shift = getWindowWidth() / 2 - target->getPositionX();
    // A shift of 150 in a window of 300 takes half of baseDuration. The lower bound of 1 avoids a
    // division by zero.
    float seconds = baseDuration * std::abs(shift) / std::max(getWindowWidth(), 1.f);
    stopPages();
    std::vector<Ref<Action>> moves;
    for (auto& [number, page] : nodes) {
        // Pages are wrapped by where they will end, before the glide starts, so none has to jump
        // on the way.
        page->setPositionX(page->getPositionX() + getWrap(*page, page->getPositionX() + shift));
        if (isInWindow(*page, page->getPositionX() + shift))
            page->setVisible(true);
        moves.push_back(actions::on(page, actions::easeOut(actions::moveBy(seconds, { shift, 0 }), GLIDE_EASING)));
    }
    auto rest = actions::after(seconds, [this, index] { finishGlide(index); });
    runAction(actions::sequence({ actions::parallel(std::move(moves)), rest }), GLIDE_ACTION);

    currentNodeIndex = index;
    // The index is already the new one here, and the glide is already running, so a moveToNode
    // from inside the callback returns false.
    callIfSet(onFinishMoveToCallback, index);
    return true;
}

// `side` is 1 for the right and -1 for the left.
bool CyclicHorizontalScroll::goToNeighbor(int index, int side)
{
    Node* neighbor = getNodeByIndex(index);
    if (isGliding() || !neighbor || !getCurrentNode())
        return false;
    // The neighbour's number went round the end, as from the last page to 0, so the row glides
    // back to the current page instead.
    if (!isCyclic && index != currentNodeIndex + side)
        return goCurrentNode();

    // Puts the neighbour on the side it should come from. With two pages of 300 at 150 and 450,
    // going back moves the second to -150, and the row then glides right.
    if ((neighbor->getPositionX() - getCurrentNode()->getPositionX()) * static_cast<float>(side) < 0)
        neighbor->setPositionX(neighbor->getPositionX() + nodesWidth * static_cast<float>(side));
    return moveToNode(index);
}

// The follow-up is a glide of no length, which wraps the pages where they have come to rest.
void CyclicHorizontalScroll::finishGlide(int index)
{
    // This runs from within the tagged action, which must go first, or isGliding would make
    // moveToNode refuse.
    stopActionByTag(GLIDE_ACTION);
    if (!std::exchange(settled, true))
        moveToNode(index);
}

bool CyclicHorizontalScroll::isGliding() const
{
    return getActionByTag(GLIDE_ACTION);
}

void CyclicHorizontalScroll::stopPages()
{
    stopActionByTag(GLIDE_ACTION);
    for (auto& [index, page] : nodes)
        page->stopAllActions();
}

float CyclicHorizontalScroll::calcNodesWidth() const
{
    float width = 0;
    for (auto& [index, page] : nodes)
        width += page->getContentSize().width;
    return width;
}

// A row that is narrower than the window keeps to the left.
float CyclicHorizontalScroll::limitToEnds(float shift) const
{
    if (nodes.empty())
        return shift;
    const Node& first = *nodes.begin()->second;
    const Node& last = *nodes.rbegin()->second;
    // Keeps the last page's right edge from coming inside the window. The line below does the same
    // for the first page's left edge and has the final say.
    shift = std::max(shift, getWindowWidth() - last.getPositionX() - halfWidthOf(last));
    return std::min(shift, halfWidthOf(first) - first.getPositionX());
}

// What takes a page at `x` round to the other end of the row; 0 when it may stay. Whole points decide, so that rounding
// doesn't send a page round that stands right at an end.
float CyclicHorizontalScroll::getWrap(const Node& page, float x) const
{
    if (!isCyclic)
        return 0;
    // With a row of 900, a window of 300 and a page 300 wide, x = 760 puts the right edge at 910,
    // so the page goes to -140. At x = -460 the left edge, -610, is below -600, and the page goes
    // to 440.
    float wrap = std::trunc(nodesWidth) < std::trunc(x + halfWidthOf(page)) ? -nodesWidth : 0;
    return std::trunc(x + wrap - halfWidthOf(page)) < std::trunc(getWindowWidth() - nodesWidth) ? wrap + nodesWidth
                                                                                                : wrap;
}

bool CyclicHorizontalScroll::isInWindow(const Node& page, float x) const
{
    return x + halfWidthOf(page) >= 0 && x - halfWidthOf(page) <= getWindowWidth();
}

void CyclicHorizontalScroll::onEnterTransitionDidFinish()
{
    SwipeGestureRecognizer::onEnterTransitionDidFinish();
    setUpNodes();
}

void CyclicHorizontalScroll::visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved)
{
    if (!isVisible())
        return;
    // The bounding box is in the parent's coordinates, hence the parent's transform.
    renderer.pushClip(parentToWorld.apply(getBoundingBox()));
    SwipeGestureRecognizer::visit(renderer, parentToWorld, parentMoved);
    renderer.popClip();
}

bool CyclicHorizontalScroll::onTouchBegan(const Touch& touch)
{
    updateTouchableFrame();
    if (touchArrow(touch.location) || !isPositionBetweenBounds(touch.location))
        return false;
    // Works on a copy, so the filter may replace itself through setOnTouchBegin while it runs.
    if (TouchFilter filter = onTouchBegin; filter && filter(touch))
        return false;
    if (!SwipeGestureRecognizer::onTouchBegan(touch))
        return false;
    stopPages();
    dragged = false;
    settled = false;
    touchedNodeIndex = currentNodeIndex;
    touchedNodeX = getCurrentNode() ? getCurrentNode()->getPositionX() : 0;
    return true;
}

void CyclicHorizontalScroll::onTouchMoved(const Touch& touch)
{
    if (!isCyclic)
        return;
    callIfSet(onTouchMove, touch);
    moveEachNode(touch.getDelta().x);
    touchedNodeX += touch.getDelta().x;
    // Once set, this holds until the touch ends, even if the finger returns to its start.
    dragged |= std::abs(touch.location.x - touch.startLocation.x) >= SHORTEST_DRAG;
}

void CyclicHorizontalScroll::onTouchEnded(const Touch& touch)
{
    // Comes first, so that a swipe recognized here has set settled before settleAfterTouch reads
    // it.
    SwipeGestureRecognizer::onTouchEnded(touch);
    callIfSet(onTouchEnd, touch);
    settleAfterTouch();
}

void CyclicHorizontalScroll::onTouchCancelled(const Touch& touch)
{
    SwipeGestureRecognizer::onTouchCancelled(touch);
    dragged = true;
    callIfSet(onTouchEnd, touch);
    settleAfterTouch();
}

// A swipe turns one page, however far the finger has dragged the row.
void CyclicHorizontalScroll::didRecognizeGesture(const SwipeGesture& swipe)
{
    settled = true;
    // The drag may have made the neighbour current already. Dragging page 0 left by 200 in a
    // window of 300 makes page 1 current; without this reset a left swipe would go on to page 2.
    currentNodeIndex = touchedNodeIndex;
    if (Node* touched = getCurrentNode())
        touched->setPositionX(touchedNodeX);
    if (swipe.direction == SwipeGesture::LEFT)
        goNextNode();
    else
        goPrevNode();
}

void CyclicHorizontalScroll::settleAfterTouch()
{
    // Cleared only after onTouchEnd has been called, since that callback may ask isMoving to tell
    // a tap from a drag.
    dragged = false;
    if (!std::exchange(settled, false))
        goCurrentNode();
}

}
