#pragma once

#include "game/battle/hud/panel/ChainStyles.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// The medal between the two HP bars: the party's chain, its lock and its guard, as BikeState has them.
class ChainPanel {
public:
    ChainPanel(LayoutLoaderNode& root, bool isMulti);

    void update(float seconds);

    // Of the number, in the centre panel.
    engine::Point getChainPoint() const;

private:
    void updateChainGuard();
    void runChainGuardBreak();

    engine::Node* group;
    ChainStyles styles;
    bool isMulti;
    std::vector<engine::Node*> lockParts;
    engine::Node* guard;
    engine::Node* guardShine;
    ActionSlot shineAction;
    int guardCount = 0;
};

}
