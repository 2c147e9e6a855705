/*
 * Keeps a scene's characters and backgrounds as nodes in stage coordinates, next to a camera node
 * that is moved and scaled by actions. Neither the camera nor the actions touch the pictures:
 * project combines a node's own place with the camera's present state and writes the result to the
 * picture. It has to run again whenever one of them has changed.
 */
#include "game/screens/story/stage/NovelSandbox.h"

#include "engine/actions/Actions.h"
#include "engine/scene/View.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr int SHAKE = 1;
constexpr float CAMERA_SECONDS = 8;

// Where the camera begins, by novel::Camera. It ends in the middle, at scale 1.
struct CameraStart {
    float offset;
    float scale;
};
constexpr CameraStart CAMERA_STARTS[] = { { 0, 1 }, { 300, 1 }, { -300, 1 }, { 0, 1 / 1.4f }, { 0, 1.4f } };

}

NovelSandbox::NovelSandbox(const NovelLayout& layout, bool isSepia)
    : layout(layout)
    , isSepia(isSepia)
{
    cameraNode->setPosition(visibleSize().center());
    addChild(cameraNode);
}

NovelSandboxNode& NovelSandbox::addNode(float cameraFactor, Ref<Sprite> picture)
{
    auto node = make<NovelSandboxNode>(cameraFactor, isSepia);
    node->setVisualRepresentation(std::move(picture));
    addChild(node);
    return *node;
}

NovelSandboxNode& NovelSandbox::getNewCharacterNode(NovelSide side, Ref<Sprite> picture)
{
    NovelSandboxNode& node = addNode(layout.cameraFactors[side], std::move(picture));
    node.setAnchorPoint(layout.getAnchorPoint(side));
    node.setPosition(layout.getPosition(side));
    node.setLocalZOrder(layout.zOrders[side]);
    // A side has one active node, so whoever was active there before is no longer reachable
    // through getActiveNode.
    activeNodes[side] = &node;
    return node;
}

NovelSandboxNode& NovelSandbox::getNewBackgroundNode(Ref<Sprite> picture)
{
    NovelSandboxNode& node = addNode(NovelLayout::BACKGROUND_CAMERA_FACTOR, std::move(picture));
    node.setAnchorPoint(ANCHOR_CENTER);
    node.setPosition(visibleSize().center());
    return node;
}

void NovelSandbox::runCamera(novel::Camera camera)
{
    if (camera == novel::Camera::FIXED)
        return;
    const auto [offset, scale] = CAMERA_STARTS[static_cast<size_t>(camera)];
    // The camera jumps to its start and the move takes back the same offset, so it comes to rest
    // in the middle.
    cameraNode->setPositionX(cameraNode->getPositionX() + offset);
    cameraNode->setScale(scale);
    cameraNode->runAction(
        easeExponentialOut(parallel({ moveBy(CAMERA_SECONDS, { -offset, 0 }), scaleTo(CAMERA_SECONDS, 1) })));
}

void NovelSandbox::playShake()
{
    if (cameraNode->getActionByTag(SHAKE))
        return;
    // The moves add up to zero, 50 - 100 + 50, so the five swings, 0.8 seconds in all, leave no
    // offset behind.
    auto swing = sequence({ moveBy(0.04f, { 50, 0 }), moveBy(0.08f, { -100, 0 }), moveBy(0.04f, { 50, 0 }) });
    cameraNode->runAction(repeat(swing, 5), SHAKE);
}

void NovelSandbox::project(const NovelSandboxNode& node) const
{
    const float factor = node.getCameraFactor();
    const float zoom = cameraNode->getScale();
    const float pan = cameraNode->getPositionX() - visibleSize().center().x;
    // A picture grows by its factor's share of the zoom: at 1.4 a background with 0.25 is drawn at
    // 0.4 * 0.25 + 1 = 1.1.
    const float growth = (zoom - 1) * factor + 1;
    const Point focus = layout.getFocus();

    Sprite& picture = node.getVisualRepresentation();
    // A pan of 300 shifts a background with factor 0.25 by -225, but a character with 0.75 only by
    // -75.
    picture.setPosition(focus - (focus - node.getPosition()) * zoom + Point((factor - 1) * pan, 0));
    picture.setAnchorPoint(node.getAnchorPoint());
    picture.setScale(node.getScaleX() * growth, node.getScaleY() * growth);
    picture.setOpacity(node.getOpacity());
    picture.setLocalZOrder(node.getLocalZOrder());
}

}
