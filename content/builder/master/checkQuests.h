#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for all quests that would never start, for want of a stage, a road, an enemy or one of that one's forms.
void checkQuests(const MasterSources& sources);

}
