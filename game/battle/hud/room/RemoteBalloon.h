#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// The balloon beside another player's panel: a face that is ready, or that uses a skill. It drops in, and goes five
// seconds after it was last shown.
class RemoteBalloon {
public:
    enum class Kind { READY, READY_TO_TRANSFORM, UNIT_SKILL, AF_SKILL };

    // Gathers the balloon's parts from the panel's layout.
    RemoteBalloon(const AssetToken& token, LayoutLoaderNode& root);

    // The same kind for the same unit or artifact only stays longer.
    void show(Kind kind, int index, const std::string& picture, const std::string& skillName = "");
    void playThumbnailEffect();
    void update(float seconds);

private:
    AssetToken token;
    engine::Ref<LayoutLoaderNode> parts;
    std::optional<std::pair<Kind, int>> shown;
    ActionSlot dropIn;
    float secondsLeft = 0;
};

}
