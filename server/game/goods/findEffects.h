#pragma once

#include "server/game/Row.h"
#include "server/game/Tables.h"

namespace server {

// What the awake abilities of a unit do of one type, such as "buff_max_hp": the numbers of each effect, at its
// ability's level.
std::vector<Row> findEffects(Tables& tables, const Row& owned, const Row& kind, std::string_view type);

}
