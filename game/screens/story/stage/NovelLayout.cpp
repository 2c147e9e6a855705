/*
 * Turns a layout word into numbers in two steps: LOOKS, indexed by novel::Layout, gives its
 * family, sepia tint and film, and LAYOUTS, indexed by that family, gives camera factors, depths
 * and distances. Several words thus share one family, as TUTORIAL does with BATTLE. Both tables
 * must keep the order of their enumerations, or a layout would silently get another one's values.
 */
#include "game/screens/story/stage/NovelLayout.h"

#include "game/ui/ScreenResolution.h"

namespace korvan {

using namespace engine;
using novel::Layout;
using enum NovelLayout::Family;

namespace {

constexpr float FOCUS_INSET = 250;
// On a screen as high as the design area this puts the anchor 250 below the bottom edge: height -
// (height + 250) = -250.
constexpr float STANDING = ScreenResolution::WIDE_SCREEN_HEIGHT + 250;

// clang-format off
constexpr NovelLayout LAYOUTS[] = {
    // family                camera factors   z         outset  below top
    { SIDE_BY_SIDE,          { 0.75f, 0.75f }, { 3, 3 }, 250,    STANDING },
    { OVER_SHOULDER,         { 0.75f, 0.4f },  { 3, 2 }, 250,    STANDING },
    { OVER_SHOULDER_REVERSE, { 0.4f, 0.75f },  { 2, 3 }, 250,    STANDING },
    { BATTLE,                { 0.75f, 0.75f }, { 3, 3 }, 0,      260 },
    { BATTLE_SMALL,          { 0.75f, 0.75f }, { 3, 3 }, 62,     141, 0.5f },
    { ENEMY,                 { 0.75f, 0.75f }, { 3, 3 }, 0,      260 },
};
// clang-format on

struct Look {
    NovelLayout::Family family;
    bool isSepia = false;
    bool hasFilm = true;
};

// In the order of novel::Layout.
constexpr Look LOOKS[] = {
    { SIDE_BY_SIDE },
    { SIDE_BY_SIDE, true },
    { SIDE_BY_SIDE, false, false },
    { OVER_SHOULDER },
    { OVER_SHOULDER, true },
    { OVER_SHOULDER, false, false },
    { OVER_SHOULDER_REVERSE },
    { OVER_SHOULDER_REVERSE, true },
    { OVER_SHOULDER_REVERSE, false, false },
    { BATTLE },
    { BATTLE_SMALL },
    { BATTLE },
    { ENEMY },
};

const Look& lookOf(Layout layout)
{
    return LOOKS[static_cast<size_t>(layout)];
}

}

const NovelLayout& NovelLayout::of(Layout layout)
{
    return LAYOUTS[static_cast<size_t>(lookOf(layout).family)];
}

bool NovelLayout::isSepia(Layout layout)
{
    return lookOf(layout).isSepia;
}

bool NovelLayout::hasFilm(Layout layout)
{
    return lookOf(layout).hasFilm;
}

Point NovelLayout::getPosition(NovelSide side) const
{
    // Measured from the middle of the screen, so that a wider display doesn't pull the two
    // characters apart.
    const float fromCenter = ScreenResolution::WIDE_SCREEN_WIDTH / 2 + outset;
    const Size screen = visibleSize();
    return { screen.width / 2 + (side == NovelSide::LEFT ? -fromCenter : fromCenter), screen.height - belowTop };
}

Point NovelLayout::getFocus() const
{
    const Point center = visibleSize().center();
    // The zoom is centred near the character with the camera factor 0.4, who stands on the right
    // here and on the left in the reverse family.
    if (family == OVER_SHOULDER)
        return { visibleSize().width - FOCUS_INSET, center.y };
    return family == OVER_SHOULDER_REVERSE ? Point(FOCUS_INSET, center.y) : center;
}

}
