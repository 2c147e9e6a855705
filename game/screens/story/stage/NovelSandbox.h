#pragma once

#include "game/screens/story/stage/NovelLayout.h"
#include "game/screens/story/stage/NovelSandboxNode.h"

namespace korvan {

// One scene of a story before it is drawn: who stands where, and the camera that looks at them.
class NovelSandbox : public engine::Node {
public:
    NovelSandbox(const NovelLayout& layout, bool isSepia);

    const NovelLayout& getLayout() const { return layout; }

    // The character of a side, or null. One that is leaving is no longer active.
    NovelSandboxNode* getActiveNode(NovelSide side) const { return activeNodes[side]; }
    void releaseActiveNode(NovelSide side) { activeNodes[side] = nullptr; }
    NovelSandboxNode& getNewCharacterNode(NovelSide side, engine::Ref<engine::Sprite> picture);
    // Also for the shadow over it.
    NovelSandboxNode& getNewBackgroundNode(engine::Ref<engine::Sprite> picture);

    // The slow pan or zoom with which a scene opens.
    void runCamera(novel::Camera camera);
    // Ignored while one is under way.
    void playShake();

    // Places the node's picture as the camera sees the node: what is far away follows the camera less.
    void project(const NovelSandboxNode& node) const;

private:
    NovelSandboxNode& addNode(float cameraFactor, engine::Ref<engine::Sprite> picture);

    const NovelLayout& layout;
    bool isSepia;
    engine::Ref<Node> cameraNode = Node::create();
    BothSides<engine::Ref<NovelSandboxNode>> activeNodes;
};

}
