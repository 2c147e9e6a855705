#pragma once

#include "game/battle/rules/state/MaxChainLimitType.h"

#include <array>

namespace engine {
class Label;
class Node;
}

namespace korvan {

// A chain count in one of three styles, for a normal, a raised and a lowered limit. It blinks after a fall.
class ChainStyles {
public:
    struct Tags {
        std::array<int, 3> labels, icons; // by MaxChainLimitType
        int raisedMark, loweredMark;
    };

    // Finds its nodes among the group's children, and hides them.
    ChainStyles(engine::Node* group, const Tags& tags);

    // Scales all three labels, and moves them by that much.
    void adjustLabels(float scale, float x, float y);

    // Both calls are cheap when nothing has changed. A type that doesn't exist counts as normal.
    void show(MaxChainLimitType type, int chain, bool showsIcon = true);
    void update(float seconds);

    int getChain() const { return shownChain; } // -1 at first
    engine::Label* getLabel(MaxChainLimitType type) const;
    bool isBlinkedOut() const;

private:
    std::array<engine::Label*, 3> labels;
    std::array<engine::Node*, 3> icons;
    engine::Node* raisedMark;
    engine::Node* loweredMark;
    engine::Label* shownLabel = nullptr;
    int shownChain = -1;
    float blinkTime;
};

}
