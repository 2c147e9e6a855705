#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for what nobody would get to, since the game opens it at the end of a quest that there isn't.
void checkGates(const MasterSources& sources);

}
