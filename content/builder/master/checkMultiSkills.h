#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for multi skills that step to one for oneself alone, and the reverse. The others of a room only hear of a
// skill that does something for them, and would be a step behind.
void checkMultiSkills(const MasterSources& sources);

}
