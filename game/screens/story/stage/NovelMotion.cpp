/*
 * Decides how a character enters or leaves and turns that into actions on its node. The scene's
 * layout and camera select a kind and an edge, getMotionAmount makes a signed distance of the
 * edge, and execute applies it. An entering node must already stand at its final place, because
 * execute moves it off the stage first and lets it slide back.
 */
#include "game/screens/story/stage/NovelMotion.h"

#include "engine/actions/Actions.h"
#include "engine/scene/View.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using Family = NovelLayout::Family;
using novel::Camera;
using enum NovelSide;

namespace {

constexpr float PAST_THE_EDGE = 50;

// The edge over which each character of a side-by-side scene enters, by novel::Camera. The fixed one has none.
constexpr BothSides<NovelSide> EDGES[] = { {}, { RIGHT, RIGHT }, { LEFT, LEFT }, { LEFT, RIGHT }, { RIGHT, LEFT } };

}

NovelMotion NovelMotion::atSceneStart(const NovelLayout& layout, Camera camera, NovelSide side)
{
    if (layout.family == Family::BATTLE_SMALL)
        return { Kind::ZOOM_IN };
    if (layout.family == Family::BATTLE)
        return enter(side);
    // With PAN_LEFT both characters come over the right edge, and with ZOOM_OUT each one crosses
    // from the opposite side. A fixed camera gives no motion, so they simply stand there.
    if (layout.family == Family::SIDE_BY_SIDE && camera != Camera::FIXED)
        return { Kind::ENTER, EDGES[static_cast<size_t>(camera)][side], side };
    return {};
}

NovelMotion NovelMotion::atSceneEnd(const NovelLayout& layout, Camera camera, NovelSide side)
{
    if (layout.family == Family::BATTLE_SMALL)
        return { Kind::ZOOM_OUT };
    return layout.family == Family::SIDE_BY_SIDE && camera == Camera::FIXED ? NovelMotion() : exit(side);
}

float NovelMotion::getMotionAmount(float width) const
{
    // Over its own edge a character needs only its width: one of 600 on the left starts 650
    // further left. Over the far edge it has to cross the screen.
    const float distance = (edge == side ? width : visibleSize().width) + PAST_THE_EDGE;
    return edge == LEFT ? distance : -distance;
}

void NovelMotion::execute(Node& node, float width, std::function<void()> done) const
{
    const Point way(getMotionAmount(width), 0);
    Ref<Action> motion;
    switch (kind) {
    case Kind::NONE: return;
    case Kind::ENTER:
        node.setPosition(node.getPosition() - way);
        motion = easeExponentialOut(moveBy(1, way));
        break;
    case Kind::EXIT: motion = easeExponentialIn(moveBy(0.5f, way * -1)); break;
    case Kind::ZOOM_IN:
        node.setScale(1, 0);
        motion = sequence({ delay(0.2f), scaleTo(0.2f, 1, 1) });
        break;
    case Kind::ZOOM_OUT:
        node.setScale(1, 1);
        motion = scaleTo(0.1f, 1, 0);
        break;
    }
    // `done` follows the motion in the same sequence, so it can remove the node without cutting
    // the motion short.
    node.runAction(sequence({ motion, call(std::move(done)) }));
}

}
