#pragma once

#include "content/builder/master/MasterSources.h"
#include "content/builder/source/Line.h"

namespace content {

// Throws for all rows without a column that they need, as content/master/needs.txt declares it.
void checkNeeds(const MasterSources& sources, const std::vector<Line>& needs);

}
