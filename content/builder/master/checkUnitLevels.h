#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for the first row that gives or lends a unit at a level that the unit doesn't have.
void checkUnitLevels(const MasterSources& sources);

}
