#pragma once

namespace korvan {

// What leader skills have made of a player's chain limit, as the other players are told.
enum class MaxChainLimitType { NORMAL, RAISED, LOWERED };

}
