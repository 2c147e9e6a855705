#pragma once

#include "game/screens/home/HomeScene.h"

// Builds at once the stack of menus that a player opens on the way to a quest, for those who come back from one. The
// arrival goes on underneath.
namespace korvan::questMenus {

void openSpecialSections(HomeScene& home);
// Does nothing for a scenario that has its quests elsewhere.
void openQuestList(HomeScene& home, const HomeArrival::QuestList& list);

}
