#pragma once

#include "game/app/unitbox/BoxControlable.h"
#include "game/app/unitbox/UnitBoxFilterType.h"
#include "game/app/unitbox/UnitBoxSortType.h"

namespace korvan {

// The profile book's list.
class UnitProfileBoxControlable : public BoxControlable<UnitProfileBoxSortType, UnitProfileBoxFilterType> {};

}
