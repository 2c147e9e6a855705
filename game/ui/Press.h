#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// A finger that came down on something: it holds when it rests for half a second, and taps when it is lifted. One that
// strays does neither.
class Press {
public:
    // The node waits for the hold under the timer's name, so that it ends with the node.
    explicit Press(engine::Node& node, std::string_view timer = "hold")
        : node(node)
        , timer(timer)
    {
    }

    // `onHeld` may be empty. Where it gives true, lifting the finger afterwards is no tap.
    void begin(std::function<bool()> onHeld);
    // True when the finger strays just now.
    bool move(const engine::Touch& touch);
    // As if it had strayed.
    void spoil();
    void stopWaitingForHold() { node.unschedule(timer); }
    // The finger is gone. True for a tap.
    bool end();

    bool isDown() const { return down; }
    bool isUsedUp() const { return usedUp; } // by holding

private:
    engine::Node& node;
    std::string_view timer;
    bool down = false;
    bool strayed = false;
    bool usedUp = false;
};

}
