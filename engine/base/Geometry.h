/*
 * Gives the float geometry of the plane: points, sizes, upright rectangles and the affine maps
 * that move them. A Rect is an origin with a Size, and its far edges are computed from both when
 * asked for. A Transform maps points and rectangles, joins with another by multiplication and can
 * be inverted to lead a mapped point back. All of them are plain values, and nearly everything is
 * constexpr.
 */
#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

// A position or a distance in points. In the scene, y runs up.
struct Point {
    float x = 0;
    float y = 0;

    constexpr Point() = default;
    // Takes each coordinate in a number type of its own and casts it, so that ints and doubles fit
    // between braces, where narrowing would otherwise be an error.
    template <class X, class Y>
    constexpr Point(X x, Y y)
        : x(static_cast<float>(x))
        , y(static_cast<float>(y))
    {
    }

    constexpr Point operator+(Point other) const { return { x + other.x, y + other.y }; }
    constexpr Point operator-(Point other) const { return { x - other.x, y - other.y }; }
    constexpr Point operator-() const { return { -x, -y }; }
    constexpr Point operator*(float factor) const { return { x * factor, y * factor }; }
    constexpr Point operator/(float divisor) const { return { x / divisor, y / divisor }; }
    constexpr Point& operator+=(Point other) { return *this = *this + other; }
    constexpr Point& operator-=(Point other) { return *this = *this - other; }
    constexpr bool operator==(const Point&) const = default;

    float length() const { return std::hypot(x, y); }
    float distanceTo(Point other) const { return (*this - other).length(); }
};

inline constexpr Point ANCHOR_CENTER{ 0.5, 0.5 };

struct Size {
    float width = 0;
    float height = 0;

    constexpr Size() = default;
    template <class Width, class Height>
    constexpr Size(Width width, Height height)
        : width(static_cast<float>(width))
        , height(static_cast<float>(height))
    {
    }

    constexpr Size operator*(float factor) const { return { width * factor, height * factor }; }
    constexpr Size operator/(float divisor) const { return { width / divisor, height / divisor }; }
    constexpr bool operator==(const Size&) const = default;

    constexpr Point center() const { return { width / 2, height / 2 }; }
    // A negative side counts as empty too, not only a zero one.
    constexpr bool isEmpty() const { return width <= 0 || height <= 0; }
};

struct Rect {
    Point origin;
    Size size;

    constexpr Rect() = default;
    constexpr Rect(Point origin, Size size)
        : origin(origin)
        , size(size)
    {
    }
    template <class X, class Y, class Width, class Height>
    constexpr Rect(X x, Y y, Width width, Height height)
        : origin(x, y)
        , size(width, height)
    {
    }

    constexpr bool operator==(const Rect&) const = default;

    constexpr float minX() const { return origin.x; }
    constexpr float minY() const { return origin.y; }
    constexpr float maxX() const { return origin.x + size.width; }
    constexpr float maxY() const { return origin.y + size.height; }
    constexpr Point center() const { return origin + size.center(); }

    // Edges count as inside.
    constexpr bool contains(Point point) const
    {
        return point.x >= minX() && point.x <= maxX() && point.y >= minY() && point.y <= maxY();
    }

    constexpr bool intersects(const Rect& other) const
    {
        // Rectangles that merely touch count as intersecting, although their intersection is then
        // empty.
        return minX() <= other.maxX() && other.minX() <= maxX() && minY() <= other.maxY() && other.minY() <= maxY();
    }

    // The shared part; without width or height when there is none.
    constexpr Rect intersection(const Rect& other) const
    {
        Point low{ std::max(minX(), other.minX()), std::max(minY(), other.minY()) };
        Point high{ std::min(maxX(), other.maxX()), std::min(maxY(), other.maxY()) };
        // Apart, the rectangles would give a negative size, so it stops at 0: with x from 0 to 10
        // and from 20 to 30, low is 20, high is 10 and the width 0 instead of -10.
        return { low, Size{ std::max(high.x - low.x, 0.f), std::max(high.y - low.y, 0.f) } };
    }
};

// An affine map of the plane: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    constexpr bool operator==(const Transform&) const = default;

    constexpr Point apply(Point point) const
    {
        return { a * point.x + c * point.y + tx, b * point.x + d * point.y + ty };
    }

    // The smallest upright box around the mapped rectangle.
    constexpr Rect apply(const Rect& rect) const
    {
        Point corner = apply(rect.origin);
        // The two sides that leave the origin, mapped without tx and ty, since the mapped corner
        // already contains the shift.
        Point across{ a * rect.size.width, b * rect.size.width };
        Point up{ c * rect.size.height, d * rect.size.height };
        // Each mapped corner is the first one plus neither, one or both sides, so the negative
        // parts add up to the lowest offset and the positive ones to the highest. A quarter turn
        // (a 0, b 1, c -1, d 0) of a 4 by 2 rectangle has the sides (0, 4) and (-2, 0), so low is
        // (-2, 0), high is (0, 4) and the box 2 by 4.
        Point low{ std::min(across.x, 0.f) + std::min(up.x, 0.f), std::min(across.y, 0.f) + std::min(up.y, 0.f) };
        Point high{ std::max(across.x, 0.f) + std::max(up.x, 0.f), std::max(across.y, 0.f) + std::max(up.y, 0.f) };
        return { corner + low, Size{ high.x - low.x, high.y - low.y } };
    }

    // First `inner`, then this.
    constexpr Transform operator*(const Transform& inner) const
    {
        // The shift of `inner` goes through this map's factors before its own is added, so
        // swapping the two maps generally gives another result.
        return { a * inner.a + c * inner.b, b * inner.a + d * inner.b, a * inner.c + c * inner.d,
            b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty };
    }

    // A map that flattens the plane has no inverse; it sends every point far away, where nothing is hit.
    constexpr Transform inverted() const
    {
        constexpr float FAR_AWAY = -1e9f;
        float determinant = a * d - b * c;
        if (determinant == 0)
            return { 0, 0, 0, 0, FAR_AWAY, FAR_AWAY };
        // The new shift is the old one, negated and sent through the inverted factors. Doubling
        // and then moving by 10 in x has the determinant 4, which gives a = 2 / 4 = 0.5 and tx =
        // -20 / 4 = -5: 2 maps to 14, and 14 back to 2.
        return { d / determinant, -b / determinant, -c / determinant, a / determinant, (c * ty - d * tx) / determinant,
            (b * tx - a * ty) / determinant };
    }
};

}
