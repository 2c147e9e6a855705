#pragma once

#include "game/userdata/UserDataTypes.h"

#include <string_view>

namespace korvan {

// The rows of each ranking and league have a type, and a file, of their own: it is named after them, and comes up with
// them.
inline bool isOfRankings(std::string_view name)
{
    return name.starts_with(UserDataTypes::TYPE_RANKING_DETAIL_PREFIX)
        || name.starts_with(UserDataTypes::TYPE_RANKING_TOP_DETAIL_PREFIX)
        || name.starts_with(UserDataTypes::TYPE_LEAGUE_PREFIX);
}

}
