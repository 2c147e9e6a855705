#include "engine/input/Trail.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {
constexpr double SPAN = 1.0 / 60;
constexpr double TOLERANCE = 0.001; // hosts count in whole milliseconds
constexpr double LONGEST_HOOK = 0.03;

bool isBack(Point way, Point before)
{
    return way.x * before.x + way.y * before.y < 0;
}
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

    lastWays.push_back({ lastWay, seconds });
    while (lastWays.front().seconds < seconds - LONGEST_HOOK)
        lastWays.pop_front();
    return lastWay;
}

// A finger that only slows down means to stop.
Point Trail::end(Point way, double seconds) const
{
    Point fastest;
    for (const Move& each : lastWays) {
        if (each.seconds >= seconds - LONGEST_HOOK && each.way.length() > fastest.length())
            fastest = each.way;
    }
    const bool hooks = isBack(way, fastest) || (!moves.empty() && isBack(moves.back().way, fastest));
    return hooks ? fastest : lastWay + way;
}

}
