#pragma once

#include <functional>

namespace engine {
class Node;
}

namespace korvan {

// Shows something of the player's data and keeps it true: runs `show` at once, and again before the next picture
// whenever any row has changed, for as long as the node lives. A node that is off the stage catches up as it returns.
// One `show` for each node: a later one takes its place.
//
//     followUserData(*label, [label] { label->setString(std::to_string(UserData::getInstance()->getKioku())); });
void followUserData(engine::Node& node, std::function<void()> show);

}
