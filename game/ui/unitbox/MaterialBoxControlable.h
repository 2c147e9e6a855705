#pragma once

#include "game/ui/unitbox/BoxControlable.h"
#include "game/ui/unitbox/UnitBoxFilterType.h"

namespace korvan {

// A list of material stacks, which can be filtered and has one order.
class MaterialBoxControlable : public BoxFilterable<MaterialBoxFilterType> {};

}
