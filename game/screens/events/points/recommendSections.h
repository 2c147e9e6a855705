#pragma once

#include <memory>
#include <vector>

namespace korvan {

class SectionMaster;

// Up to two open sections with quests that earn points in the running campaign. The special ones come first, and leave
// one place to an invasion.
std::vector<std::shared_ptr<SectionMaster>> recommendSectionsForPoints();

}
