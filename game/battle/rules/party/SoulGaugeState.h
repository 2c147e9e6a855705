#pragma once

namespace korvan {

// The round of the soul gauge, from empty through a transformation and back. A saved run holds its number.
enum class SoulGaugeState { CHARGING, READY, QUEUED, TRANSFORMED, FINISHING };

}
