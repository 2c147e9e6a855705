#pragma once

namespace korvan {

// Whether an effect helps or harms whoever carries it.
enum class BuffType { BUFF, DEBUFF, OTHER };

}
