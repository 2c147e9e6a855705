#pragma once

#include "engine/base/Ref.h"
#include "engine/input/Touch.h"

#include <functional>
#include <string_view>

namespace engine {

class Node;

// Keys are reported when they are released.
enum class Key { Back, Backspace, Enter };

// What a listener does with the input; leave out what it doesn't need. A listener never outlives its node's last
// call, so its handlers may capture that node's `this`.
struct InputHandlers {
    // A claimed touch goes no further back.
    bool swallows = false;
    // Among controls only the front one that claims a touch gets it; other listeners still see it.
    bool isControl = false;

    // True claims the touch: only then do the other three follow, and exactly one of the last two.
    std::function<bool(const Touch&)> onBegan;
    std::function<void(const Touch&)> onMoved;
    std::function<void(const Touch&)> onEnded;
    // Also comes when the listener was disabled, paused, removed, hidden or left the stage while it held the touch.
    std::function<void(const Touch&)> onCancelled;

    // True keeps a key or typed text from the listeners behind.
    std::function<bool(Key)> onKey;
    std::function<bool(std::string_view utf8)> onText;
};

// A node's ear for touches and keys, made by `Node::addListener`. Listeners are asked front to back in the order of
// drawing; those of hidden nodes, only for keys. Its handlers may be replaced at any time, even from inside themselves.
class Listener : public RefCounted {
public:
    explicit Listener(InputHandlers handlers);

    // Unlike a pause of its node, this lasts until it is undone.
    void setEnabled(bool enable);
    bool isEnabled() const { return enabled; }

    // For good.
    void remove();

    InputHandlers handlers;

private:
    friend class Input;
    friend class Node;

    bool isListening() const;

    Node* node = nullptr;
    int interruptions = 0; // lets a claim notice a pause that has ended again
    bool enabled = true;
    bool removed = false;
};

}
