#pragma once

#include "game/screens/gacha/loop/GachaEvent.h"
#include "game/screens/gacha/loop/GachaRenderableNode.h"

namespace korvan {

// What each event does to the state of the gacha screens, and to the sounds.
class GachaEventController {
public:
    explicit GachaEventController(GachaState state)
        : state(std::make_shared<GachaState>(std::move(state)))
    {
    }

    // The node must live as long as the controller.
    void addRenderableNode(GachaRenderableNode* node) { nodes.push_back(node); }

    // The nodes are shown the new state only when its `state` is another: they do nothing twice.
    void invoke(const GachaEvent& event);

    const GachaStatePtr& getState() const { return state; }

private:
    void playTapSound(GachaEvent::Event event) const;
    void playMusic(GachaEvent::Event event) const;

    GachaStatePtr state;
    std::vector<GachaRenderableNode*> nodes;
};

}
