#pragma once

#include "engine/base/Geometry.h"

#include <deque>

namespace engine {

// The last moves of a finger, from which its speed is told. Some displays report 60 moves a second, others more and
// shorter ones, or several at once.
class Trail {
public:
    // A finger that has come down at this time, by any clock.
    explicit Trail(double seconds = 0)
        : lastTime(seconds)
    {
    }

    // Adds a move that ends at this time, and returns how far the finger has gone in the 1/60 s up to there.
    Point follow(Point way, double seconds);

    // The same for the way to where the finger is lifted, which belongs to its last move, however long it rested since.
    // The small hook back that a thumb often ends with isn't meant: it leaves as fast as it was before.
    Point end(Point way, double seconds) const;

private:
    struct Move {
        Point way;
        double seconds;
    };

    std::deque<Move> moves;
    std::deque<Move> lastWays; // those returned lately, each with when it ended
    Point lastWay;
    double lastTime;
};

}
