/*
 * Queues what the host posts and delivers it from `dispatch`, which first cancels the claims that
 * were lost since the last frame. A touch that begins asks the listeners front to back and records
 * a claim for each one that accepts; its moves and its end then go to those claims without asking
 * again. Keys and texts take the same walk but leave no claim. A handler may end the dispatch by
 * clearing `scene`, so the loops look at it again between calls.
 */
#include "engine/input/Input.h"

#include "engine/frame/Scheduler.h"
#include "engine/scene/Node.h"
#include "engine/scene/Window.h"

#include <algorithm>

namespace engine {

namespace {
// Handlers are called through a copy, since they may replace themselves.
template <class Handler, class Argument>
bool ask(Handler handler, const Argument& argument)
{
    // An unset handler counts as a no, and the search goes on behind it.
    return handler && handler(argument);
}

// Transparent nodes can be seen. What lies in a closed window can't be touched.
bool canBeSeen(const Node* node, const std::vector<const Node*>& closed)
{
    if (node && !node->isVisibleInTree())
        return false;
    // Starts at the parent, so a closed window's own listeners still hear a touch beside it; only
    // the nodes below it are shut out.
    for (const Node* above = node ? node->getParent() : nullptr; above && !closed.empty(); above = above->getParent()) {
        if (std::ranges::find(closed, above) != closed.end())
            return false;
    }
    return true;
}
}

Input& Input::getInstance()
{
    static auto* input = new Input;
    return *input;
}

void Input::postTouch(TouchPhase phase, int id, Point location, std::optional<double> seconds)
{
    events.emplace_back(
        TouchEvent{ phase, id, location, seconds.value_or(Scheduler::getInstance().getSecondsPlayed()) });
}

void Input::postKey(Key key)
{
    events.emplace_back(key);
}

void Input::postText(std::string text)
{
    events.emplace_back(std::move(text));
}

void Input::cancelAllTouches()
{
    // Waiting keys and texts are dropped as well. The cancels are queued like other touches, so
    // listeners hear of them from a dispatch and not from inside this call.
    events.clear();
    for (auto& [id, finger] : fingers)
        postTouch(TouchPhase::Cancelled, id, finger.touch.location);
}

Ref<Listener> Input::addWatcher(InputHandlers handlers)
{
    return watchers.emplace_back(make<Listener>(std::move(handlers)));
}

void Input::removeAllListeners(Node* root)
{
    // Marking each one as removed also silences it in a round that is under way, which goes
    // through its own copies.
    for (auto& watcher : std::exchange(watchers, {}))
        watcher->remove();
    if (root)
        root->forEachInSubtree([](Node& node) { node.removeAllListeners(); });
}

void Input::dispatch(Node* runningScene)
{
    scene = runningScene;
    std::erase_if(watchers, [](const Ref<Listener>& watcher) { return watcher->removed; });
    cancelLostClaims();
    // Without a running scene both sides are null, so the queue is still emptied, though nobody
    // hears it. An event that must wait holds back everything behind it, which keeps the order.
    while (scene == runningScene && !events.empty() && !mustWait(events.front())) {
        Event event = std::move(events.front());
        // Taken out before it is handled, because a handler may call `cancelAllTouches` and clear
        // the queue.
        events.pop_front();
        std::visit([this](const auto& content) { handle(content); }, event);
    }
    scene = nullptr;
}

bool Input::mustWait(const Event& event) const
{
    auto* touch = std::get_if<TouchEvent>(&event);
    if (!touch || touch->phase == TouchPhase::Moved)
        return false;
    // A finger that went down in frame 10 and is already reported up stays in the queue until
    // frame 11.
    auto change = lastChanges.find(touch->id);
    return change != lastChanges.end() && change->second == Scheduler::getInstance().getFrame();
}

void Input::handle(const TouchEvent& event)
{
    touchTime = event.seconds;
    if (event.phase == TouchPhase::Began)
        return begin(event);

    auto finger = fingers.find(event.id);
    if (finger == fingers.end())
        return;
    Touch& touch = finger->second.touch;
    touch.previousLocation = std::exchange(touch.location, event.location);
    Trail& trail = finger->second.trail;
    const Point way = touch.getDelta();
    // Set before any handler runs, so that `getLastWay` already includes this event.
    lastWay = event.phase == TouchPhase::Moved ? trail.follow(way, event.seconds) : trail.end(way, event.seconds);

    if (event.phase == TouchPhase::Ended)
        return finish(event.id, &InputHandlers::onEnded);
    if (event.phase == TouchPhase::Cancelled)
        return finish(event.id, &InputHandlers::onCancelled);
    // A lost claim is passed over here; its cancel comes with the next dispatch or when the finger
    // lifts.
    for (const Claim& claim : finger->second.claims) {
        if (isKept(claim))
            tell(claim, &InputHandlers::onMoved, touch);
    }
}

void Input::handle(Key key)
{
    askFrontToBack([key](Listener& listener) { return ask(listener.handlers.onKey, key); });
}

void Input::handle(const std::string& text)
{
    askFrontToBack([&text](Listener& listener) { return ask(listener.handlers.onText, text); });
}

void Input::begin(const TouchEvent& event)
{
    const auto [phase, id, location, seconds] = event;
    // A finger reported down twice has its earlier touch cancelled. This must precede the
    // multi-touch check, or its own old entry would get the new touch refused.
    finish(id, &InputHandlers::onCancelled);
    if (!multiTouchEnabled && !fingers.empty())
        return;

    Finger& finger = fingers[id];
    finger.touch = { id, location, location, location };
    finger.trail = Trail(seconds);
    lastChanges[id] = Scheduler::getInstance().getFrame();

    const auto closed = findClosedWindows(location);
    bool hasControl = false;
    askFrontToBack([&](Listener& listener) {
        if ((hasControl && listener.handlers.isControl) || !canBeSeen(listener.node, closed))
            return false;
        Node* node = listener.node;
        // Read before the call: a handler may disable or remove its own listener, and the claim
        // must then be seen as lost.
        int interruptions = listener.interruptions;
        if (!ask(listener.handlers.onBegan, finger.touch))
            return false;
        finger.claims.push_back({ &listener, node, node != nullptr, interruptions });
        hasControl |= listener.handlers.isControl;
        return listener.handlers.swallows;
    });
    lastStart = location;
}

void Input::finish(int id, TouchHandler handler)
{
    // Taken out before the handlers run, so that one which calls `cancelAllTouches` queues no
    // second ending for this finger.
    auto lifted = fingers.extract(id);
    if (!lifted)
        return;
    lastChanges[id] = Scheduler::getInstance().getFrame();
    for (const Claim& claim : lifted.mapped().claims)
        tell(claim, isKept(claim) ? handler : &InputHandlers::onCancelled, lifted.mapped().touch);
}

void Input::cancelLostClaims()
{
    for (auto& [id, finger] : fingers) {
        for (auto claim = finger.claims.begin(); claim != finger.claims.end();) {
            if (isKept(*claim)) {
                ++claim;
                continue;
            }
            tell(*claim, &InputHandlers::onCancelled, finger.touch);
            claim = finger.claims.erase(claim);
        }
    }
}

bool Input::isKept(const Claim& claim) const
{
    // The count finds a listener that was disabled and enabled again in between: a claim made at 2
    // is lost once the count is 3, though the listener is listening.
    const Listener& listener = *claim.listener;
    return enabled && scene && listener.isListening() && listener.interruptions == claim.interruptions
        && (!listener.node || listener.node->isVisibleInTree());
}

void Input::tell(const Claim& claim, TouchHandler handler, const Touch& touch)
{
    Ref<Node> node = claim.node.lock();
    // `hasNode` tells a node that has died from a watcher that never had one. A listener removed
    // from a living node still gets its cancel, a removed watcher doesn't.
    if (claim.hasNode ? !node : claim.listener->removed)
        return;
    if (auto call = claim.listener->handlers.*handler)
        call(touch);
}

void Input::findListeners()
{
    if (collectedRevision == Node::getTreeRevision())
        return;
    backToFront.clear();
    windows.clear();
    collectListeners(*scene, std::nullopt);
    // Must be stable, so that equal values keep the order of drawing: A, B and C with 0, 1 and 0
    // become A, C, B, and B is asked first.
    std::ranges::stable_sort(backToFront, {}, &Placed::globalZ);
    collectedRevision = Node::getTreeRevision();
}

std::vector<const Node*> Input::findClosedWindows(Point location)
{
    std::vector<const Node*> closed;
    if (!scene)
        return closed;
    findListeners();
    std::ranges::copy_if(windows, std::back_inserter(closed), [=](const Node* window) {
        return !window->getWorldBoundingBox().contains(location) || dynamic_cast<const Window*>(window)->isRushing();
    });
    return closed;
}

void Input::askFrontToBack(const std::function<bool(Listener&)>& isHandled)
{
    if (!scene)
        return;
    findListeners();
    // Holds references of its own, since a handler may remove listeners or change the tree while
    // the round goes on.
    std::vector<Ref<Listener>> asked = watchers;
    for (auto placed = backToFront.rbegin(); placed != backToFront.rend(); ++placed)
        asked.emplace_back(placed->listener);
    for (auto& listener : asked) {
        if (!enabled || !scene || !listener->isListening())
            continue;
        // Keeps the node alive while its handler runs, even if that takes it out of the tree.
        Ref<Node> held(listener->node);
        if (isHandled(*listener))
            return;
    }
}

void Input::collectListeners(Node& node, std::optional<float> imposedZ)
{
    // The outermost node that imposes its order wins: below one with 5, a child that imposes 9
    // still counts as 5.
    if (!imposedZ && node.imposesGlobalZOrder())
        imposedZ = node.getGlobalZOrder();
    if (dynamic_cast<const Window*>(&node))
        windows.push_back(&node);
    // The first loop stops at the first child that isn't negative, so it relies on this sorting.
    // Negative children lie behind the node's own listeners, the others in front.
    node.sortChildren();
    auto& children = node.getChildren();
    auto child = children.begin();
    for (; child != children.end() && (*child)->getLocalZOrder() < 0; ++child)
        collectListeners(**child, imposedZ);
    for (auto& listener : node.getListeners())
        backToFront.push_back({ listener, imposedZ.value_or(node.getGlobalZOrder()) });
    for (; child != children.end(); ++child)
        collectListeners(**child, imposedZ);
}

}
