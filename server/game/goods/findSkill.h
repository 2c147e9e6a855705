#pragma once

#include "server/game/Row.h"
#include "server/game/Tables.h"

namespace server {

// The skill of a unit: its kind's, unless an awake ability has put another into its place.
Row findSkill(Tables& tables, const Row& owned, const Row& kind);

}
