#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for a multi skill for oneself alone that steps to one for all. The others of a room only hear of a skill that
// does something for them, and would be a step behind.
void checkMultiSkills(const MasterSources& sources);

}
