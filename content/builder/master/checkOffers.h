#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for the first offer that opens again in the moment in which it closes: its countdown would hurry for nothing.
void checkOffers(const MasterSources& sources);

}
