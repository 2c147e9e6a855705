#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for what nobody would get to: a quest that no section lists, and all that the game opens at the end of a quest
// that there isn't.
void checkGates(const MasterSources& sources);

}
