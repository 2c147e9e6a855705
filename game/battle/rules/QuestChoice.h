#pragma once

#include "game/battle/rules/RaidChoice.h"
#include "game/master/story/QuestPlace.h"

#include <optional>

namespace korvan {

class QuestMaster;
class QuestSupporter;

// A quest that the player has picked from a list, on its way through the screens that lead to its start.
struct QuestChoice : QuestPlace {
    std::shared_ptr<QuestMaster> quest;
    int stamina = 0; // what it costs now
    std::shared_ptr<QuestSupporter> supporter; // null without one
    std::optional<RaidChoice> raid;
};

}
