/*
 * Converts a distance into a share of the enemy's range, and that share into a position on a curve
 * and a colour for the shader.
 */
#include "game/battle/hud/distanceLook.h"

#include "game/base/BezierCurve.h"
#include "game/base/CubicSprine.h"
#include "game/master/enemies/EnemyMaster.h"

namespace korvan {

using engine::Point;

namespace {

constexpr Point PATH[] = { { 1080, 440 }, { 547, 465 }, { 618, 329 }, { 729, 295 } };
// How much of the path lies behind the enemy when it has come so much of the way.
constexpr float NEARNESS[] = { 0, 0.4f, 0.6f, 0.8f, 0.9f, 1 };
constexpr float SHARE_OF_PATH[] = { 0, 0.3f, 0.55f, 0.8f, 0.9f, 1 };

constexpr float NEAREST_HAZE = 160 / 255.f;
constexpr float FULL_BLACK_LEVEL = 30;
constexpr float FULL_FLATTENING = 125;

}

float getFarness(const EnemyMaster& enemy, float distance)
{
    const rows::Enemy row = enemy.getFbsEnemyMaster();
    const float span = row.max_distance() - row.min_distance();
    // With a range of 100 to 500, a distance of 300 gives 0.5. An empty or reversed range counts
    // as nearest, which also avoids dividing by zero. Distances outside the range give values
    // outside 0 to 1, so both functions below clamp.
    return span > 0 ? (distance - row.min_distance()) / span : 0;
}

Point getEnemyPositionFromDistance(float farness)
{
    static const BezierCurve<Point, 4> path(PATH);
    static const CubicSprine<float, 6> pace(NEARNESS, SHARE_OF_PATH);
    // The path runs from far to near, hence 1 - farness. A farness of 0.6 is a nearness of 0.4,
    // which the tables pair with 0.3 of the path.
    return path.getPoint(pace.calculate(std::clamp(1 - farness, 0.f, 1.f)));
}

engine::Color getEnemyContrastColorFromDistance(float farness)
{
    // At farness 0 the haze is 160/255, giving 18 and 78 after truncation; at 1 it gives 30 and
    // 125.
    const float haze = std::clamp(std::lerp(NEAREST_HAZE, 1.f, farness), 0.f, 1.f);
    return { 0, static_cast<uint8_t>(haze * FULL_BLACK_LEVEL), static_cast<uint8_t>(haze * FULL_FLATTENING) };
}

}
