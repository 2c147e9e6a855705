#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class BikeHudLayer;

// What greets each rise of the chain: a wave from its medal, the heroine's call and, solo, the attack bonus.
class ChainCheer {
public:
    ChainCheer(const AssetToken& token, engine::Node& layer);

    void update(const BikeHudLayer& hud, float seconds);

    // In per cent; nothing while a leader skill replaces it.
    static std::optional<int> getAttackBonus();

private:
    void cheer(const BikeHudLayer& hud);

    AssetToken token;
    bool isMulti;
    int lastChain;
    // Either may be missing.
    engine::Ref<engine::QAVNode> plain, enhanced;
};

}
