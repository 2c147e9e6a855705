#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for a draw without a price, and for pools that publish other rates than those by which the server draws.
void checkGachas(const MasterSources& sources);

}
