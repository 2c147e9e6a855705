#include "engine/input/Trail.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {
constexpr double SPAN = 1.0 / 60;
constexpr double TOLERANCE = 0.001; // hosts count in whole milliseconds
}

Point Trail::follow(Point way, double seconds)
{
    // A finger that rests reports nothing, so a move took no longer than this.
    moves.push_back({ way, std::clamp(seconds - std::exchange(lastTime, seconds), 0.0, SPAN) });

    lastWay = {};
    double missing = SPAN;
    auto move = moves.rbegin();
    for (; move != moves.rend() && missing > TOLERANCE; ++move) {
        lastWay += move->seconds > missing ? move->way * static_cast<float>(missing / move->seconds) : move->way;
        missing -= move->seconds;
    }
    moves.erase(moves.begin(), move.base());
    return lastWay;
}

}
