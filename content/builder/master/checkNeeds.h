#pragma once

#include "content/builder/master/MasterSources.h"
#include "content/builder/source/Line.h"

namespace content {

class JsonKeys;
class TablePacker;

// Throws for all rows without a column that they need, as content/master/needs.txt declares it. The keys and the packer
// know which columns there are.
void checkNeeds(
    const MasterSources& sources, const std::vector<Line>& needs, const JsonKeys& keys, const TablePacker& packer);

}
