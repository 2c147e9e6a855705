#pragma once

#include "engine/base/Geometry.h"
#include "game/screens/story/script/NovelWords.h"

#include <array>

namespace korvan {

enum class NovelSide { LEFT, RIGHT };

// One value for each side of the stage.
template <class Value>
struct BothSides {
    Value left{};
    Value right{};

    Value& operator[](NovelSide side) { return side == NovelSide::LEFT ? left : right; }
    const Value& operator[](NovelSide side) const { return side == NovelSide::LEFT ? left : right; }
};

// Where the characters of a scene stand, and how they follow the camera.
struct NovelLayout {
    enum class Family { SIDE_BY_SIDE, OVER_SHOULDER, OVER_SHOULDER_REVERSE, BATTLE, BATTLE_SMALL, ENEMY };

    static constexpr float BACKGROUND_CAMERA_FACTOR = 0.25f;

    static const NovelLayout& of(novel::Layout layout);
    static bool isSepia(novel::Layout layout);
    static bool hasFilm(novel::Layout layout);

    engine::Point getPosition(NovelSide side) const;
    engine::Point getAnchorPoint(NovelSide side) const { return { side == NovelSide::LEFT ? 0 : 1, anchorY }; }
    // The point about which the camera zooms.
    engine::Point getFocus() const;

    Family family;
    BothSides<float> cameraFactors; // 1 moves with the camera, 0 stands still
    BothSides<int> zOrders;
    float outset; // how far beyond its edge of the design area a character's anchor lies
    float belowTop; // and how far below the top of the screen
    float anchorY = 0;
};

}
