/*
 * Holds the table that says how each kind of trap looks, arms, moves, sounds and collides, along
 * with the paths it refers to and the test for touching the bike. A path turns the seconds left
 * until the base reaches the bike into an offset from that base. Every path gives zero at 0
 * seconds, so the trap is at its base just as that meets the bike. BikeTrapNode calls them with
 * negative times too, once the base has passed.
 */
#include "game/battle/stages/traps/TrapKinds.h"

#include <numbers>

namespace korvan {

using engine::Point;

namespace {

constexpr float PI = std::numbers::pi_v<float>;
constexpr float EASE_SECONDS = 0.5f;

Point still(float)
{
    return {};
}

// In a straight line, from so many degrees above the road ahead.
template <int POINTS_PER_SECOND, int DEGREES>
Point flying(float secondsLeft)
{
    // With 250 points a second, 30 degrees and 2 seconds left, the offset is 433 ahead and 250 up.
    // At 90 degrees the trap comes straight down.
    constexpr float ANGLE = DEGREES * PI / 180;
    return Point(std::cos(ANGLE), std::sin(ANGLE)) * (POINTS_PER_SECOND * secondsLeft);
}

// From 1 to 0 in the last half second, and ever more slowly.
float easeOf(float secondsLeft)
{
    // The clamp keeps it at 1 before the last half second and at 0 after the end. Halfway, at 0.25
    // seconds, only 0.03 is left, so nearly all of the movement happens early.
    return std::pow(std::clamp(secondsLeft / EASE_SECONDS, 0.f, 1.f), 5.f);
}

Point surging(float secondsLeft)
{
    constexpr float DEPTH = 350;
    // Stays 350 below until half a second is left, is 11 below at 0.25 seconds, and then stays at
    // the base.
    return { 0, -DEPTH * easeOf(secondsLeft) };
}

Point bobbing(float secondsLeft)
{
    constexpr float AMPLITUDE = 100;
    constexpr float PERIOD = 1.5f;
    // Lowest, 100 below the base, with 0.375 seconds left, and on its way through the base at 0.
    return { 0, -AMPLITUDE * std::sin(2 * PI * secondsLeft / PERIOD) };
}

// Falls, and comes to rest.
Point settling(float secondsLeft)
{
    constexpr float POINTS_PER_SECOND = 350;
    constexpr float EASE_HEIGHT = 50;
    // Both parts meet at a height of 50 with half a second left. With 1 second left it is 175 + 50
    // = 225 up.
    return { 0, POINTS_PER_SECOND * std::max(secondsLeft - EASE_SECONDS, 0.f) + EASE_HEIGHT * easeOf(secondsLeft) };
}

using Type = TrapMaster::Type;
using File = Resources::QAV;
using Sound = TrapKind::Sound;
using enum BikeAssetFeature::Feature;
using enum TrapKind::Nature;

constexpr TrapKind::Arming AT_ONCE;
// Greatest distances from the cell to the bike at which the trap arms. A limit that isn't named
// keeps its default, and activateIfDue checks both.
constexpr TrapKind::Arming FAR{ .points = 750 };
constexpr TrapKind::Arming NEAR{ .points = 500 };
// Shares its length with easeOf, so a surging trap appears at its full depth just as the rise
// begins. Changing one without the other would make it start partway or wait in view.
constexpr TrapKind::Arming LATE{ .seconds = EASE_SECONDS };

// Boxes are relative to the position of the trap: this one reaches 75 to either side and 130 down.
// A row that gives a radius instead is tested as a circle, and the beam and the field need no
// shape, as their classes override meet.
constexpr TrapKind::Shape SPOUT{ .box = { -75, -130, 150, 130 } };
constexpr TrapKind::Shape THORN{ .box = { -10, 80, 20, 40 } };
constexpr TrapKind::Shape CLUB{ .box = { 0, -56, 955, 112 } };

// clang-format off
constexpr TrapKind KINDS[] = {
    // type                      file                 feature          arms     offset       path             sound                shape
    { Type::FIRE,                File::TrapFire2,     TRAP_FIRE,       AT_ONCE, { 0, 25 },   flying<250, 0>,  Sound::FIRE,         { 30 } },
    { Type::FIRE_ALT,            File::TrapFire2,     TRAP_FIRE,       AT_ONCE, { 0, 25 },   flying<250, 30>, Sound::FIRE,         { 30 }, PLAIN, -30 },
    { Type::WATER,               File::TrapWater2,    TRAP_WATER,      FAR,     { 50, 150 }, still,           Sound::WATER,        SPOUT,  STOMPABLE },
    { Type::WATER_ALT,           File::TrapWater2,    TRAP_WATER,      LATE,    { 50, 150 }, surging,         Sound::WATER,        SPOUT,  STOMPABLE },
    { Type::FOREST,              File::TrapForest2,   TRAP_FOREST,     FAR,     {},          still,           Sound::FOREST,       THORN },
    { Type::FOREST_ALT,          File::TrapForest2,   TRAP_FOREST,     NEAR,    {},          still,           Sound::FOREST,       THORN },
    { Type::LIGHT,               File::TrapLight2,    TRAP_LIGHT,      FAR,     { 25, 50 },  still,           Sound::LIGHT,        { 35 } },
    { Type::LIGHT_ALT,           File::TrapLight2,    TRAP_LIGHT,      FAR,     { 25, 50 },  bobbing,         Sound::LIGHT,        { 35 } },
    { Type::DARK,                File::TrapDark2,     TRAP_DARK,       AT_ONCE, { 25, 50 },  flying<350, 90>, Sound::DARK,         { 35 } },
    { Type::DARK_ALT,            File::TrapDark2,     TRAP_DARK,       AT_ONCE, { 25, 50 },  settling,        Sound::DARK,         { 35 } },
    { Type::LASER,               File::TrapLaser,     TRAP_LASER,      FAR,     { 0, 50 },   still,           Sound::LASER,        {},     BEAM },
    { Type::GRAVITATIONAL_FIELD, File::Gravity,       TRAP_GRAVITY,    AT_ONCE, { 25, 25 },  still,           std::nullopt,        {},     FIELD },
    { Type::WHISKERTON_FIRE,     File::TrapNeko,      TRAP_WHISKERTON, AT_ONCE, { 0, 25 },   flying<250, 0>,  Sound::ENEMY_SPAWN,  { 30 } },
    { Type::WHISKERTON_WATER,    File::TrapNekoUFO,   TRAP_WHISKERTON, FAR,     { 50, 150 }, still,           Sound::ENEMY_SPAWN,  SPOUT,  STOMPABLE },
    { Type::WHISKERTON_FOREST,   File::TrapTankNeko,  TRAP_WHISKERTON, FAR,     {},          still,           Sound::ENEMY_ATTACK, THORN,  LURKING },
    { Type::WHISKERTON_CLUB,     File::TrapNekoLaser, TRAP_WHISKERTON, AT_ONCE, { 0, 25 },   flying<250, 0>,  Sound::ENEMY_SPAWN,  CLUB },
    { Type::RUBBLE,              File::TrapRubble,    TRAP_RUBBLE,     AT_ONCE, { 0, 25 },   flying<500, 35>, Sound::RUBBLE,       { 45 }, TUMBLING },
    { Type::MORROWGILD_FOREST,   File::CfaTrapStone,  TRAP_MORROWGILD, FAR,     {},          still,           Sound::FOREST,       THORN },
};
// clang-format on

}

std::span<const TrapKind> TrapKind::getAll()
{
    // The table lasts as long as the program, so traps can keep pointers to their rows.
    return KINDS;
}

const TrapKind* TrapKind::find(TrapMaster::Type type)
{
    const TrapKind* kind = std::ranges::find(KINDS, type, &TrapKind::type);
    return kind == std::end(KINDS) ? nullptr : kind;
}

bool touchesBike(const engine::Rect& box, Point bike)
{
    // The nearest point of the box is the bike itself when that is inside, which gives a distance
    // of 0. For a box from 0 to 20 across and 80 to 120 up, a bike at -30, 100 is measured from 0,
    // 100 and is 30 away.
    const Point nearest{ std::clamp(bike.x, box.minX(), box.maxX()), std::clamp(bike.y, box.minY(), box.maxY()) };
    return nearest.distanceTo(bike) <= BIKE_RADIUS;
}

}
