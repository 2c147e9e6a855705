#pragma once

#include "game/ui/unitbox/BoxControlable.h"
#include "game/ui/unitbox/UnitBoxFilterType.h"
#include "game/userdata/settings/UnitBoxSortType.h"

namespace korvan {

// The profile book's list.
class UnitProfileBoxControlable : public BoxControlable<UnitProfileBoxSortType, UnitProfileBoxFilterType> {};

}
