/*
 * Pins the numeric helpers at their edges: spline knots, curve ends, random bounds and conversions
 * beyond the integer limits.
 */
#include "game/base/BezierCurve.h"
#include "game/base/CubicSprine.h"
#include "game/base/Random.h"
#include "game/base/saturatingInt.h"

#include <gtest/gtest.h>

#include <climits>
#include <set>

using namespace korvan;

TEST(CubicSprine, MeetsItsKnotsWithoutAKinkAndIsZeroOutside)
{
    const float knots[] = { 0, 0.4f, 0.6f, 0.8f, 0.9f, 1 };
    const float values[] = { 0.15f, 0.3f, 0.45f, 0.68f, 0.85f, 1 };
    const CubicSprine<float, 6> spline(knots, values);
    for (int i = 0; i < 6; ++i)
        EXPECT_NEAR(spline.calculate(knots[i]), values[i], 1e-5);

    constexpr float STEP = 0.001f;
    // Compares the rise just after a knot with the rise just before it. The two end knots are left
    // out, having a curve on one side only.
    for (int i = 1; i < 5; ++i)
        EXPECT_NEAR(spline.calculate(knots[i] + STEP) - values[i], values[i] - spline.calculate(knots[i] - STEP), 2e-5);
    EXPECT_EQ(spline.calculate(1.01f), 0);
}

TEST(BezierCurve, WeighsItsPointsOneThreeThreeOneInTheMiddle)
{
    const float points[] = { 8, 80, 800, 8000 };
    const BezierCurve<float, 4> curve(points);
    EXPECT_FLOAT_EQ(curve.getPoint(0), 8);
    // (8 + 3 * 80 + 3 * 800 + 8000) / 8 = 1331.
    EXPECT_FLOAT_EQ(curve.getPoint(0.5f), 1331);
    EXPECT_FLOAT_EQ(curve.getPoint(1), 8000);
}

TEST(Random, DrawsBothEndsInEitherOrder)
{
    std::set<int> drawn;
    for (int i = 0; i < 200; ++i)
        drawn.insert(Random::getInstance()->getRandomInt(1, -1));
    EXPECT_EQ(drawn, (std::set{ -1, 0, 1 }));
}

TEST(Random, CoversTheWholeIntRangeAndDrawsNothingForOneValue)
{
    Random random({ 123456789, 362436069, 521288629, 88675123 });
    // Must not use up a number: the next line expects the first one that these seeds yield, added
    // to INT_MIN.
    EXPECT_EQ(random.getRandomInt(5, 5), 5);
    EXPECT_EQ(random.getRandomInt(INT_MIN, INT_MAX), INT_MIN + 3701687786LL);
}

TEST(SaturatingInt, CutsTheFractionAndStopsAtTheLimits)
{
    // 2147483520 is the largest float below 2^31. The next one, 2^31 itself, is already one more
    // than INT_MAX.
    const std::pair<float, int> CASES[] = { { 2.9f, 2 }, { -2.9f, -2 }, { 2147483520.f, 2147483520 },
        { 2147483648.f, INT_MAX }, { -3e9f, INT_MIN }, { INFINITY, INT_MAX }, { NAN, 0 } };
    for (auto [number, expected] : CASES)
        EXPECT_EQ(korvan::saturatingInt(number), expected) << number;
    EXPECT_EQ(korvan::saturatingInt<long long>(3e9), 3'000'000'000);
}
