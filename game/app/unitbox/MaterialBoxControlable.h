#pragma once

#include "game/app/unitbox/BoxControlable.h"
#include "game/app/unitbox/UnitBoxFilterType.h"

namespace korvan {

// A list of material stacks, which can be filtered and has one order.
class MaterialBoxControlable : public BoxFilterable<MaterialBoxFilterType> {};

}
