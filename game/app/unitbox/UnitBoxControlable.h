#pragma once

#include "game/app/unitbox/BoxControlable.h"
#include "game/app/unitbox/UnitBoxFilterType.h"
#include "game/app/unitbox/UnitBoxSortType.h"

namespace korvan {

// A list of owned units that can be sorted and filtered.
class UnitBoxControlable : public BoxControlable<UnitBoxSortType, UnitBoxFilterType> {};

}
