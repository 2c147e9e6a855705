#pragma once

#include <algorithm>

namespace korvan {

// With that many units, or artifacts, nothing more can be drawn. Gems and tickets may be spent beyond the box's size.
constexpr long limitOfDraws(long boxSize, bool isPaid)
{
    constexpr long PAID_BOX_SIZE = 1900;
    return isPaid ? std::max(PAID_BOX_SIZE, boxSize) : boxSize;
}

}
