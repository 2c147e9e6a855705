#pragma once

#include <concepts>
#include <limits>

namespace korvan {

// Cuts the fraction off, as a cast does, but is defined for every number: what is too large for the integer gives its
// limit, and what is no number gives 0.
template <std::signed_integral Integer = int, std::floating_point Real>
constexpr Integer saturatingInt(Real number)
{
    using Limits = std::numeric_limits<Integer>;
    if (number != number)
        return 0;
    if (number >= static_cast<Real>(Limits::max()))
        return Limits::max();
    if (number <= static_cast<Real>(Limits::min()))
        return Limits::min();
    return static_cast<Integer>(number);
}

}
