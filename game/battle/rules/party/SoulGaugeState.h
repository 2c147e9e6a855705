#pragma once

namespace korvan {

// The round of the soul gauge, from empty through a transformation and back.
enum class SoulGaugeState { CHARGING, READY, QUEUED, TRANSFORMED, FINISHING };

}
