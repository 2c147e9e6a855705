#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for all stages on which the road would end, and all fevers that would never come.
void checkStages(const MasterSources& sources);

}
