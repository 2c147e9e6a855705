#pragma once

#include "game/ui/unitbox/BoxControlable.h"
#include "game/ui/unitbox/UnitBoxFilterType.h"
#include "game/userdata/settings/UnitBoxSortType.h"

namespace korvan {

// A list of owned units that can be sorted and filtered.
class UnitBoxControlable : public BoxControlable<UnitBoxSortType, UnitBoxFilterType> {};

}
