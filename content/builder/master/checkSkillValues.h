#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for effects of skills that lack what they are about, such as a change of spheres to no element.
void checkSkillValues(const MasterSources& sources);

}
