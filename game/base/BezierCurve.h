#pragma once

#include <algorithm>
#include <array>

namespace korvan {

// The Bezier curve of N control points: from the first (t = 0) to the last (t = 1), drawn toward the others.
template <class Point, int N>
class BezierCurve {
public:
    explicit BezierCurve(const Point* controlPoints) { std::copy_n(controlPoints, N, points.begin()); }

    Point getPoint(float t) const
    {
        auto between = points;
        for (int count = N - 1; count > 0; --count) {
            for (int i = 0; i < count; ++i)
                between[i] = between[i] * (1 - t) + between[i + 1] * t;
        }
        return between.front();
    }

private:
    std::array<Point, N> points;
};

}
