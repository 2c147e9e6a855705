#pragma once

#include "server/game/Tables.h"

namespace server {

// A quest and where it hangs in the tree of scenarios. The three rows are false for a quest that no menu lists.
struct QuestPlace {
    Row quest;
    Row section;
    Row chapter;
    Row scenario;

    // Whether it hangs in the menu of quest memories, which offers played quests again.
    bool isMemory() const;
};

// In the order of the menus.
std::vector<QuestPlace> listQuests(Tables& tables);

// A quest may hang in several sections; this takes the one that is named, when it is among them, and else no memory if
// it can.
QuestPlace findQuest(Tables& tables, const std::string& questId, const std::string& sectionId = "");

}
