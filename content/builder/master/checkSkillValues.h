#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for skills that the game carries out, but to which nothing comes for want of a value: a change of spheres to
// no element, a heal of 0, a buff that is over at once.
void checkSkillValues(const MasterSources& sources);

}
