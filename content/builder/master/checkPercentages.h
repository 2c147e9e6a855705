#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for the first share of less than one percent, which somebody wrote in another unit than its table's.
void checkPercentages(const MasterSources& sources);

}
