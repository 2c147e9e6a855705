#pragma once

#include "game/ui/menu/rows/MenuItemInvasionQuestImageNode.h"

namespace korvan {

// Says on a section's banner whether its first quest is new, cleared, or cleared at every difficulty.
void showInvasionMarks(MenuItemQuestImageNode& banner, const SectionMaster& section);

}
