#pragma once

#include "game/assets/AssetToken.h"

namespace engine {
class Node;
class Sprite;
}

namespace korvan {

class BikeFaceNode;

// Who stands beside the party's HP bar: the heroine, whose face tells how the party is, or in a room the leading unit.
// With it goes the red light that warns of low HP.
class LeaderPanel {
public:
    LeaderPanel(
        const AssetToken& token, engine::Node* holder, engine::Node* danger, const std::string& riderKey, bool isMulti);

    // Poison and a death timer are read from the party's buffs.
    void showStatus(bool isDying);
    // After a transformation or a swap. Nothing in a solo run.
    void updateTopLeaderFace();

    engine::Node* getDanger() const { return danger; }

private:
    AssetToken token;
    engine::Node* holder;
    engine::Node* danger;
    BikeFaceNode* heroine;
    engine::Sprite* leader = nullptr;
};

}
