#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for the first piece of road that can't be ridden, or on which a battle would never go on.
void checkRoad(const SourceTable& stageParts);

}
