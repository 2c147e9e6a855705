#pragma once

#include "game/battle/rules/actions/BikeBattleActionQueue.h"

namespace korvan {

class SoulGaugeController;

struct CheckedAction {
    BikeBattleActionQueue::Action action; // null when there is nothing to show
    BikeBattleActionQueue::Actions chain; // the effects that were cleared for play along with it
};

// What is to be played for the queue's next action. A skill is a chain of actions, and the battle may have changed
// since it was tapped: so the whole chain is tested first. Effects whose conditions fail leave the queue, and a skill
// of which nothing can run is given back to its owner and shown as failed.
CheckedAction checkAction(const BikeBattleActionQueue::Action& action, const SoulGaugeController& soulGauge);

}
