#pragma once

#include "engine/scene/Node.h"
#include "game/screens/story/stage/NovelLayout.h"

namespace korvan {

// How a character comes onto the stage or leaves it.
struct NovelMotion {
    enum class Kind { NONE, ENTER, EXIT, ZOOM_IN, ZOOM_OUT };

    // In the middle of a scene, characters slide over their own edge.
    static NovelMotion enter(NovelSide side) { return { Kind::ENTER, side, side }; }
    static NovelMotion exit(NovelSide side) { return { Kind::EXIT, side, side }; }
    // At its start and its end, layout and camera decide.
    static NovelMotion atSceneStart(const NovelLayout& layout, novel::Camera camera, NovelSide side);
    static NovelMotion atSceneEnd(const NovelLayout& layout, novel::Camera camera, NovelSide side);

    // `width` is that of the node's picture. Without a kind nothing moves, and `done` isn't called.
    void execute(engine::Node& node, float width, std::function<void()> done = {}) const;
    // How far to the right the node moves when it enters.
    float getMotionAmount(float width) const;

    Kind kind = Kind::NONE;
    NovelSide edge = NovelSide::LEFT; // of the screen
    NovelSide side = NovelSide::LEFT; // of the character
};

}
