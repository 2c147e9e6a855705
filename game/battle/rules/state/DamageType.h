#pragma once

namespace korvan {

// Where damage that is reported to the room came from.
enum class DamageType { ATTACK, DEBUFF };

}
