#pragma once

#include <memory>

namespace korvan {

class StageMaster;
class StagePartsMaster;

// The stage that a battle of the quest rides on: an enemy that the bike has caught up with may have one of its own.
struct StageChoice {
    std::shared_ptr<StageMaster> stage; // null when there is no such battle
    bool isClose = false;
};

StageChoice chooseStage(int battle);

// The piece of road that a fever rides on now. Draws one of the level; -1 is none in particular.
std::shared_ptr<StagePartsMaster> chooseFeverTile(int level);

}
