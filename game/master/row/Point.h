#pragma once

#include "engine/base/Geometry.h"

#include <vector>

namespace korvan {

// A point that a row holds as a list of numbers. One that is missing counts as 0.
template <class Number>
engine::Point pointOf(std::vector<Number> numbers)
{
    numbers.resize(2);
    return { static_cast<float>(numbers[0]), static_cast<float>(numbers[1]) };
}

}
