/*
 * Keeps a tree of nodes and draws it, redoing little for what hasn't changed. Setters raise flags
 * for a changed place or look, and the next visit uses them as it walks down from the parent.
 * Resting subtrees may be repeated from the last frame's quads instead of being visited. Entering
 * and leaving the stage also run down the tree and switch actions, timers and listeners with them.
 * Hooks may add or remove nodes during such walks, which therefore hold references and check each
 * child again.
 */
#include "engine/scene/Node.h"

#include "engine/dispatch/Queue.h"
#include "engine/frame/Scheduler.h"
#include "engine/graphics/Renderer.h"

#include <algorithm>
#include <array>
#include <memory_resource>
#include <numbers>

namespace engine {

namespace {

constexpr std::string_view UPDATE = "update";

// Rises when the tree, its order or its listeners change, so a reader can tell by comparison
// whether anything it remembers is out of date. It also supplies the arrival numbers of children,
// and so must never go back.
uint64_t treeRevision = 1;
std::atomic<int> liveNodes = 0;

// Calls for each child that still is one when its turn comes, since hooks add and remove nodes.
void forEachChild(Node& parent, const std::function<void(Node&)>& call)
{
    // A few are listed on the stack, so that pooled nodes come and go without an allocation.
    std::array<std::byte, 8 * sizeof(Ref<Node>)> room;
    std::pmr::monotonic_buffer_resource memory(room.data(), room.size());
    // The copied list holds a reference to each child, so one that an earlier call removed still
    // exists when it is asked for its parent.
    for (auto& child : std::pmr::vector<Ref<Node>>(parent.getChildren().begin(), parent.getChildren().end(), &memory)) {
        if (child->getParent() == &parent)
            call(*child);
    }
}

}

Node::Node()
{
    ++liveNodes;
    // A new node isn't on the stage, so its actions and timers begin paused.
    applyPauses();
}

Node::~Node()
{
    removeAllListeners();
    // Children may be held elsewhere and live on; they mustn't keep a pointer to a parent that is
    // gone.
    for (auto& child : children)
        child->parent = nullptr;
    --liveNodes;
}

// The last reference may be let go on any thread, but the destructor changes listeners and the
// shared revision, so it is left to the engine thread.
void Node::dispose() const
{
    if (isEngineThread())
        delete this;
    else
        engineQueue().async([this] { delete this; });
}

void Node::addChild(Ref<Node> child)
{
    if (!child)
        return;
    Ref<Node> self(this);
    // Only detached, not cleaned up, so a child that moves to another parent keeps its actions and
    // timers.
    child->detachFromParent();
    if (child->onStage)
        child->onExit(); // a stencil is on the stage without a parent

    // The order holds while each new child is at or above the last one: after 0 and 5, another 5
    // keeps it and a 3 breaks it. An order broken earlier stays broken until the next sort.
    childrenAreSorted &= children.empty() || children.back()->localZOrder <= child->localZOrder;
    children.push_back(child);
    child->arrival = ++treeRevision;
    child->setParent(this);
    Node& added = *child;
    // The types must match exactly, so a derived class can't rest until it names itself in
    // `getRestingType`. A constructor couldn't ask this, since the full type isn't there yet.
    child->canRest = typeid(added) == added.getRestingType();
    child->markMoved();
    markChanged();
    child->refreshTint();

    if (onStage)
        child->onEnter();
    // A child that comes after the transition gets the second hook at once. The checks are needed
    // because its enter hook may have taken it off again or already led here.
    if (hasFinishedEntering && child->onStage && !child->hasFinishedEntering)
        child->onEnterTransitionDidFinish();
}

void Node::addChild(Ref<Node> child, int z)
{
    if (child)
        child->setLocalZOrder(z);
    addChild(std::move(child));
}

void Node::addChild(Ref<Node> child, int z, int childTag)
{
    if (child)
        child->setTag(childTag);
    addChild(std::move(child), z);
}

void Node::removeFromParent()
{
    if (!parent)
        return;
    Ref<Node> self(this);
    detachFromParent();
    cleanUp();
}

void Node::detachFromParent()
{
    if (!parent)
        return;
    Ref<Node> self(this);
    // The visit in progress holds only a plain pointer to the child that it draws, so the node
    // must outlive the frame.
    if (Renderer::isDrawing())
        Scheduler::getInstance().keepUntilFrameEnds(self);
    // An exit hook may remove this same node. The inner call then skips the exit and completes the
    // removal, and the outer one finds no parent below.
    if (onStage && !std::exchange(isLeaving, true)) {
        onExit();
        isLeaving = false;
    }
    if (!parent)
        return; // the exit hook has removed it

    Node* formerParent = parent;
    std::erase(parent->children, self);
    parent->markChanged();
    ++treeRevision;
    setParent(nullptr);
    // Comes after the parent is cleared, so that the tint is worked out without the parent's
    // share.
    refreshTint();
    formerParent->onChildRemoved(*this);
}

void Node::removeChild(Node* child)
{
    if (child && child->parent == this)
        child->removeFromParent();
}

void Node::removeChildByTag(int childTag)
{
    removeChild(getChildByTag(childTag));
}

void Node::removeAllChildren()
{
    forEachChild(*this, &Node::removeFromParent);
}

Node* Node::getChildByTag(int childTag) const
{
    for (auto& child : children) {
        if (child->tag == childTag)
            return child;
    }
    return nullptr;
}

void Node::forEachInSubtree(const std::function<void(Node&)>& call)
{
    Ref<Node> self(this);
    call(*this);
    forEachChild(*this, [&](Node& child) { child.forEachInSubtree(call); });
}

void Node::setParent(Node* newParent)
{
    parent = newParent;
}

void Node::setLocalZOrder(int z)
{
    if (std::exchange(localZOrder, z) == z || !parent)
        return;
    // Sorting waits for the next visit, so many changes in one frame cost a single sort. Until
    // then the list is in its old order.
    parent->childrenAreSorted = false;
    parent->markChanged();
    ++treeRevision;
}

void Node::setGlobalZOrder(float z)
{
    globalZOrder = z;
    markMoved();
    ++treeRevision;
}

void Node::setPosition(Point newPosition)
{
    if (std::exchange(position, newPosition) != newPosition)
        markMoved();
}

void Node::nudgeTo(Point newPosition)
{
    // Adds up the ways gone by such moves: from (10, 0) to (12, 0) it grows by (2, 0). It needs
    // the old position, so it comes before the move.
    nudges += newPosition - getPosition();
    setPosition(newPosition);
}

void Node::setAnchorPoint(Point anchor)
{
    anchorPoint = anchor;
    markMoved();
}

void Node::setIgnoreAnchorForPosition(bool ignore)
{
    ignoresAnchor = ignore;
    markMoved();
}

void Node::setContentSize(Size size)
{
    if (std::exchange(contentSize, size) != size)
        markMoved();
}

void Node::setScale(float x, float y)
{
    scale = { x, y };
    markMoved();
}

void Node::setRotation(float degrees)
{
    rotation = degrees;
    markMoved();
}

const Transform& Node::getNodeToParentTransform() const
{
    if (!nodeToParentIsStale)
        return nodeToParent;

    Transform turned{ scale.x, 0, 0, scale.y };
    if (rotation != 0) {
        float radians = rotation * std::numbers::pi_v<float> / 180;
        float sine = std::sin(radians);
        float cosine = std::cos(radians);
        turned = { cosine * scale.x, -sine * scale.x, sine * scale.y, cosine * scale.y };
    }

    Point anchor{ anchorPoint.x * contentSize.width, anchorPoint.y * contentSize.height };
    // The anchor stays in place under scale and rotation. A node of 100 by 50 with a centred
    // anchor, at (200, 100) and scale 2, has its origin at (200, 100) - (100, 50) = (100, 50). If
    // the anchor is ignored for the position, that becomes (250, 125) - (100, 50) = (150, 75).
    Point origin = (ignoresAnchor ? position + anchor : position) - turned.apply(anchor);
    nodeToParent = { turned.a, turned.b, turned.c, turned.d, origin.x, origin.y };
    nodeToParentIsStale = false;
    return nodeToParent;
}

// Climbs to the root each time, and so is right between frames too, when `nodeToWorld` may still
// be that of the last visit.
Transform Node::getNodeToWorldTransform() const
{
    return parent ? parent->getNodeToWorldTransform() * getNodeToParentTransform() : getNodeToParentTransform();
}

void Node::markMoved()
{
    hasMoved = true;
    nodeToParentIsStale = true;
    markChanged();
}

void Node::markChanged()
{
    // The climb can stop at the first node that isn't resting, because a node rests only if all
    // its children do; those above it are awake already.
    for (Node* node = this; node && node->isResting; node = node->parent)
        node->isResting = false;
}

void Node::setVisible(bool isVisible)
{
    // A hidden node isn't visited, and so misses the moves of its parents.
    if (std::exchange(visible, isVisible) != isVisible)
        markMoved();
}

bool Node::isVisibleInTree() const
{
    return visible && (!parent || parent->isVisibleInTree());
}

void Node::setOpacity(int newOpacity)
{
    opacity = static_cast<uint8_t>(std::clamp(newOpacity, 0, 255));
    refreshTint();
}

void Node::setColor(Color newColor)
{
    color = newColor;
    refreshTint();
}

void Node::setCascadeOpacityEnabled(bool enable)
{
    cascadesOpacity = enable;
    for (auto& child : children)
        child->refreshTint();
}

void Node::setCascadeColorEnabled(bool enable)
{
    cascadesColor = enable;
    for (auto& child : children)
        child->refreshTint();
}

void Node::setProgram(Program* newProgram)
{
    program = newProgram;
    markChanged();
}

void Node::setBlend(Blend newBlend)
{
    blend = newBlend;
    markChanged();
}

void Node::refreshTint()
{
    uint8_t newOpacity = parent && parent->cascadesOpacity ? modulate(opacity, parent->displayedTint.a) : opacity;
    Color newColor = parent && parent->cascadesColor ? modulate(color, parent->displayedTint.rgb()) : color;
    // An unchanged tint ends the descent here, since nothing below can differ. That is why the two
    // cascade setters refresh the children directly: the node's own tint stays the same when they
    // are called.
    if (withAlpha(newColor, newOpacity) == displayedTint)
        return;

    displayedTint = withAlpha(newColor, newOpacity);
    markChanged();
    onTintChanged();
    if (!cascadesOpacity && !cascadesColor)
        return;
    for (auto& child : children)
        child->refreshTint();
}

void Node::onEnter()
{
    onStage = true;
    ++treeRevision;
    setPaused(false);
    // A node added under a paused subtree begins with its listeners paused. The flag of a parent
    // that has no parent itself isn't taken over.
    pausesNewListeners = parent && parent->parent && parent->pausesNewListeners;
    // Set directly, because `setListenersPaused` would count it as an interruption.
    listenersPaused = pausesNewListeners;
    forEachChild(*this, [this](Node& child) {
        // This node is asked as well, since one child's hook may take the whole parent off the
        // stage.
        if (onStage && !child.onStage)
            child.onEnter();
    });
}

void Node::onEnterTransitionDidFinish()
{
    hasFinishedEntering = true;
    forEachChild(*this, [](Node& child) {
        if (child.onStage && !child.hasFinishedEntering)
            child.onEnterTransitionDidFinish();
    });
}

void Node::onExit()
{
    // Cleared before anything else, so that a child added by an exit hook further down isn't made
    // to enter.
    onStage = false;
    hasFinishedEntering = false;
    setPaused(true);
    forEachChild(*this, [](Node& child) {
        if (child.onStage)
            child.onExit();
    });
}

void Node::cleanUp()
{
    // Actions and timers may hold the last references to this node, and letting them go mustn't
    // destroy it halfway through.
    Ref<Node> self(this);
    stopAllActions();
    unscheduleAll();
    forEachChild(*this, &Node::cleanUp);
}

Action* Node::runAction(Ref<Action> action)
{
    runningActions.add(action);
    return action;
}

Action* Node::runAction(Ref<Action> action, int actionTag)
{
    action->setTag(actionTag);
    return runAction(std::move(action));
}

void Node::stopActionByTag(int actionTag)
{
    // Several actions may share a tag, so it searches again until none is left.
    while (Action* action = getActionByTag(actionTag))
        runningActions.stop(action);
}

void Node::update(float) {}

void Node::scheduleUpdate(int priority)
{
    agenda.everyFrame(UPDATE, [this](float seconds) { update(seconds); }, Phase::Updates, priority);
}

void Node::unscheduleUpdate()
{
    agenda.cancel(UPDATE);
}

void Node::schedule(std::string_view name, float interval, std::function<void()> call)
{
    agenda.every(name, interval, std::move(call));
}

void Node::scheduleOnce(std::string_view name, float delay, std::function<void()> call)
{
    agenda.once(name, delay, std::move(call));
}

void Node::scheduleEveryFrame(std::string_view name, std::function<void(float)> step, Phase phase)
{
    agenda.everyFrame(name, std::move(step), phase);
}

Ref<Listener> Node::addListener(InputHandlers handlers)
{
    auto listener = make<Listener>(std::move(handlers));
    // A plain pointer, which is why the destructor removes all listeners before the node goes.
    listener->node = this;
    listeners.push_back(listener);
    ++treeRevision;
    return listener;
}

void Node::removeAllListeners()
{
    // The list is emptied first, so that removing a listener can't change the list being walked.
    for (auto& listener : std::exchange(listeners, {}))
        listener->remove();
}

void Node::forgetListener(Listener* listener)
{
    // Keeps the listener alive when the list held the last reference to it.
    Ref<Listener> held(listener);
    std::erase(listeners, held);
    ++treeRevision;
}

void Node::setActionsPaused(bool pause)
{
    actionsPaused = pause;
    applyPauses();
}

void Node::setTimersPaused(bool pause)
{
    timersPaused = pause;
    applyPauses();
}

void Node::setListenersPaused(bool pause)
{
    listenersPaused = pause;
    // Pausing adds 1 and resuming adds 0, so a changed count shows that there was a pause even
    // after it has ended.
    for (auto& listener : listeners)
        listener->interruptions += pause;
}

void Node::setPaused(bool pause)
{
    setActionsPaused(pause);
    setTimersPaused(pause);
    setListenersPaused(pause);
}

void Node::setListenersPausedInSubtree(bool pause)
{
    setListenersPaused(pause);
    // Remembered for nodes that enter later, which read it in `onEnter`.
    pausesNewListeners = pause;
    for (auto& child : children)
        child->setListenersPausedInSubtree(pause);
}

void Node::applyPauses()
{
    // Being off the stage outweighs the node's own flags: resuming actions there has no effect
    // until it enters.
    runningActions.setPaused(actionsPaused || !onStage);
    agenda.setPaused(timersPaused || !onStage);
}

void Node::visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved)
{
    if (visible)
        return visitSelfAndChildren(renderer, placeInWorld(parentToWorld, parentMoved));

    // A hidden node records an empty run of quads at the current place. Its neighbours' runs then
    // still meet, and all can be repeated in one piece.
    isResting = canRest;
    drawnInPass = renderer.getPassNumber();
    firstQuad = renderer.getQuadCount();
    quadCount = 0;
}

void Node::visitElsewhere(Renderer& renderer, const Transform& parentToWorld)
{
    visit(renderer, parentToWorld, true);
    // The node now holds a place that its own parent didn't give it, so its next ordinary visit
    // must work it out anew.
    markMoved();
}

void Node::draw(Renderer&, const Transform&, bool) {}

bool Node::placeInWorld(const Transform& parentToWorld, bool parentMoved)
{
    if (!hasMoved && !parentMoved)
        return false;
    // The true returned after this makes the children place themselves anew as well, even those
    // that haven't moved.
    nodeToWorld = parentToWorld * getNodeToParentTransform();
    hasMoved = false;
    return true;
}

void Node::visitSelfAndChildren(Renderer& renderer, bool moved)
{
    sortChildren();
    isResting = canRest;
    drawnInPass = renderer.getPassNumber();
    firstQuad = renderer.getQuadCount();

    // Children below zero are drawn first, then the node, then the rest: with -1, 0 and 2, the
    // node comes between -1 and 0.
    size_t firstInFront = children.empty() ? 0 : visitChildren(renderer, 0, true, moved);
    draw(renderer, nodeToWorld, moved);
    if (!children.empty())
        visitChildren(renderer, firstInFront, false, moved);
    // Counts the quads of the whole subtree, so that one range covers all of it when it is
    // repeated.
    quadCount = renderer.getQuadCount() - firstQuad;
}

// Returns the index at which it stopped.
size_t Node::visitChildren(Renderer& renderer, size_t next, bool onlyBehind, bool moved)
{
    while (next < children.size() && (!onlyBehind || children[next]->localZOrder < 0)) {
        // If this node has moved, the old quads of its children are in the wrong place and can't
        // be repeated.
        size_t repeated = moved || !children[next]->isResting ? 0 : repeatRestingChildren(renderer, next, onlyBehind);
        if (repeated > 0) {
            next += repeated;
            continue;
        }
        Node* child = children[next];
        child->visit(renderer, nodeToWorld, moved);
        if (next < children.size() && children[next] == child) { // else its drawing has removed it
            isResting &= child->isResting;
            ++next;
        }
    }
    return next;
}

// Repeats in one piece all children from `first` on whose quads of the last frame lie side by side, and counts them.
size_t Node::repeatRestingChildren(Renderer& renderer, size_t first, bool onlyBehind)
{
    std::optional<uint32_t> repeatable = renderer.getRepeatablePass();
    if (!repeatable)
        return 0;

    uint32_t lastPass = *repeatable;
    uint32_t pass = renderer.getPassNumber();
    uint32_t start = children[first]->firstQuad;
    // May wrap below zero, which does no harm in unsigned sums: from 100 to 80 the shift is 2^32 -
    // 20, and 100 plus that gives 80 again.
    uint32_t shift = renderer.getQuadCount() - start;
    uint32_t end = start;
    size_t count = 0;
    for (Node* child : std::span(children).subspan(first)) {
        // Each run must begin where the last one ended: 4 quads at 100 and 6 at 104 are repeated
        // as 10 from 100, but one at 112 ends the piece.
        if (!child->isResting || child->drawnInPass != lastPass || child->firstQuad != end
            || (onlyBehind && child->localZOrder >= 0))
            break;
        // Only these children are stamped, not the nodes below them. Those keep an older pass
        // number, and so are drawn afresh when their parent is next visited.
        child->drawnInPass = pass;
        child->firstQuad += shift;
        end += child->quadCount;
        ++count;
    }
    renderer.repeat(start, end - start);
    return count;
}

void Node::sortChildren()
{
    if (childrenAreSorted)
        return;
    // This sort doesn't keep the order of equals, so the arrival number decides between children
    // with the same z: the later one is drawn on top.
    std::ranges::sort(
        children, {}, [](const Ref<Node>& child) { return std::pair(child->localZOrder, child->arrival); });
    childrenAreSorted = true;
}

uint64_t Node::getTreeRevision()
{
    return treeRevision;
}

int Node::getLiveCount()
{
    return liveNodes;
}

}
