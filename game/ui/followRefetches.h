#pragma once

#include <functional>

namespace engine {
class Node;
}

namespace korvan {

// Runs `reload` whenever all of the player's data has been fetched anew after a lost answer, for as long as the node
// lives. A node that is off the stage catches up as it returns. For a screen that holds more than rows: the list of a
// call of its own, or a choice among things that may have gone. One `reload` for each node.
//
//     followRefetches(*this, [this] { requestList(); });
void followRefetches(engine::Node& node, std::function<void()> reload);

}
