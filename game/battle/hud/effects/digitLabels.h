#pragma once

#include <algorithm>
#include <string_view>

namespace korvan {

// The label at which a digit movie shows the digit of that place value: 1, 10 or 100.
constexpr std::string_view getDigitLabel(int number, int placeValue = 1)
{
    constexpr std::string_view LABELS[] = { "num_0", "num_1", "num_2", "num_3", "num_4", "num_5", "num_6", "num_7",
        "num_8", "num_9" };
    return LABELS[std::max(number, 0) / placeValue % 10];
}

}
