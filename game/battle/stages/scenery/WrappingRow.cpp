/*
 * Scrolls the row by moving x and placing each copy from it, which is why the array is rotated at
 * a wrap: it has to stay in order from left to right.
 */
#include "game/battle/stages/scenery/WrappingRow.h"

namespace korvan {

engine::Node* WrappingRow::slide(float distance, float y)
{
    engine::Node* wrapped = nullptr;
    x -= distance;
    // The row keeps covering the left edge only while a call moves it by no more than one period.
    if (distance >= 0 && x + period < leftEdge) {
        x += period;
        wrapped = copies.front();
        std::ranges::rotate(copies, copies.begin() + 1);
    } else if (distance <= 0 && x > leftEdge) {
        x -= period;
        wrapped = copies.back();
        std::ranges::rotate(copies, copies.end() - 1);
    }

    for (size_t index = 0; index < copies.size(); ++index)
        copies[index]->setPosition({ x + period * static_cast<float>(index), y });
    return wrapped;
}

}
