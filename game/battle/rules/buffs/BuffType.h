#pragma once

namespace korvan {

// Whether an effect helps or harms whoever carries it. A saved run holds its number.
enum class BuffType { BUFF, DEBUFF, OTHER };

}
