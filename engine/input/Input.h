#pragma once

#include "engine/input/Listener.h"
#include "engine/input/Trail.h"

#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace engine {

// Takes the host's touches and keys and hands them to the running scene's listeners at the start of a frame. Keys reach
// hidden nodes too; a touch, only what can be seen where it comes down.
class Input {
public:
    enum class TouchPhase { Began, Moved, Ended, Cancelled };

    static Input& getInstance();

    // For the host, on the engine thread. Locations are world points. `seconds` is when it happened, by any clock; left
    // out, it is as late as the frame.
    void postTouch(TouchPhase phase, int id, Point location, std::optional<double> seconds = std::nullopt);
    void postKey(Key key);
    void postText(std::string text);
    void cancelAllTouches();

    // Off, no touch or key reaches anybody. A plain switch, not a counter.
    void setEnabled(bool enable) { enabled = enable; }
    bool isEnabled() const { return enabled; }

    // Off, a second finger is ignored while one is down.
    void setMultiTouchEnabled(bool enable) { multiTouchEnabled = enable; }

    // Whether a finger, a key or a text is being delivered just now, so that what happens is its doing.
    bool isDispatching() const { return scene; }

    // When the touch that is being delivered happened, by the host's clock.
    double getTouchTime() const { return touchTime; }

    // Where the last touch came down; while one begins, the one before it.
    Point getLastStart() const { return lastStart; }

    // How far the finger whose touch is being delivered went in the last 1/60 s of its movement, however many moves
    // were reported: its speed when it leaves. The small hook back of a thumb that lifts doesn't count.
    Point getLastWay() const { return lastWay; }

    // A listener without a node, asked before all others until it is removed.
    Ref<Listener> addWatcher(InputHandlers handlers);

    // Removes the watchers and every listener below `root`.
    void removeAllListeners(Node* root);

    // For the director. Without a scene, as during a transition, new input is dropped.
    // A finger goes down or up at most once a frame, so that an update sees every tap.
    void dispatch(Node* scene);
    // The scene is being left: what hasn't been delivered waits for the next frame.
    void stopDispatch() { scene = nullptr; }

private:
    struct TouchEvent {
        TouchPhase phase;
        int id;
        Point location;
        double seconds;
    };
    using Event = std::variant<TouchEvent, Key, std::string>;

    struct Claim {
        Ref<Listener> listener;
        WeakRef<Node> node;
        bool hasNode;
        int interruptions;
    };

    struct Finger {
        Touch touch;
        Trail trail;
        std::vector<Claim> claims;
    };

    struct Placed {
        Listener* listener;
        float globalZ;
    };

    using TouchHandler = std::function<void(const Touch&)> InputHandlers::*;

    bool mustWait(const Event& event) const;
    void handle(const TouchEvent& event);
    void handle(Key key);
    void handle(const std::string& text);
    void begin(const TouchEvent& event);
    void finish(int id, TouchHandler handler);
    void cancelLostClaims();
    bool isKept(const Claim& claim) const;
    static void tell(const Claim& claim, TouchHandler handler, const Touch& touch);

    void askFrontToBack(const std::function<bool(Listener&)>& isHandled);
    void findListeners();
    std::vector<const Node*> findClosedWindows(Point location);
    void collectListeners(Node& node, std::optional<float> imposedZ);

    std::deque<Event> events;
    std::map<int, Finger> fingers;
    double touchTime = 0;
    Point lastStart;
    Point lastWay;
    std::map<int, uint64_t> lastChanges; // the frame in which each finger last went down or up
    std::vector<Ref<Listener>> watchers;

    Node* scene = nullptr; // only during a dispatch
    std::vector<Placed> backToFront; // valid while the tree's revision stays, as are the windows
    std::vector<const Node*> windows;
    uint64_t collectedRevision = 0;

    bool enabled = true;
    bool multiTouchEnabled = true;
};

}
